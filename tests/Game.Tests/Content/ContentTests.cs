/*
 * Runs the content rules of this namespace against the shipped data. One fact runs the load
 * delegate of each table job and inspects the log; one theory runs once per entry of a dictionary
 * that maps a readable rule name to a rule method. Such a method receives the shared GameContent
 * and returns one message per violation, so an empty sequence means success. A new rule takes
 * effect once it has an entry in the dictionary.
 */
using Climbrace.Game.App;

namespace Climbrace.Game.Tests.Content;

/// <summary>
/// Checks that the shipped sheets, images and sounds are consistent and playable. Run these tests after every content
/// change.
/// </summary>
public sealed class ContentTests(GameContent content) : IClassFixture<GameContent>
{
    [Fact]
    public void EveryTableLoadsWithoutErrors()
    {
        // The host comes first because its Lines are what the assertion reads after the delegates
        // have run.
        using var host = TestHost.Start();
        foreach (var job in GamePatchManager.cDataTableJobs)
            job.vOnLoadCSVDelegate();
        // Loading counts as failed when a line is more severe than Info, so a warning fails the
        // test too.
        Assert.DoesNotContain(host.Lines, line => line.Level > LogSeverity.Info);
    }

    /// <summary>
    /// Hands only the names to the theory, which looks the method up again, so a failed test case
    /// shows the broken rule in words.
    /// </summary>
    public static TheoryData<string> Rules => [.. AllRules.Keys];

    /// <summary>
    /// The keys double as test case names and must be unique, as Add throws on a duplicate.
    /// </summary>
    private static readonly Dictionary<string, Func<GameContent, IEnumerable<string>>> AllRules = new()
    {
        ["all sheets exist and use CR LF"] = FormatRules.Files,
        ["cells match their column types"] = FormatRules.Cells,
        ["settings match their row types"] = FormatRules.Settings,
        ["keys are unique"] = ReferenceRules.Keys,
        ["referenced rows exist"] = ReferenceRules.Rows,
        ["the tuning values are consistent"] = CourseRules.Tuning,
        ["balance rows cover every height"] = CourseRules.Bands,
        ["every character can climb every course"] = CourseRules.Jumps,
        ["maps form a progression"] = CourseRules.Maps,
        ["maps allow usable characters"] = CourseRules.CharacterLimits,
        ["characters have the skills and stats a race needs"] = CharacterRules.Characters,
        ["skills are valid"] = CharacterRules.Skills,
        ["upgrade prices and gauges increase"] = CharacterRules.Upgrades,
        ["accessories can be rolled and crafted"] = CharacterRules.Accessories,
        ["boxes contain rewards"] = EconomyRules.Boxes,
        ["the shop sells what exists, without a money loop"] = EconomyRules.Shop,
        ["quests and leagues are complete"] = EconomyRules.Quests,
        ["the tutorial names known actions"] = EconomyRules.Tutorial,
        ["emoticons and countries are complete"] = EconomyRules.SmallSheets,
        ["URLs, hours and colours are valid"] = EconomyRules.Settings,
        ["every referenced text exists"] = TextRules.Keys,
        ["texts are translated and keep their placeholders"] = TextRules.Languages,
        ["referenced images and sounds exist"] = FileRules.ImagesAndSounds,
        ["referenced templates exist"] = FileRules.NamedTemplates,
    };

    [Theory]
    [MemberData(nameof(Rules))]
    public void ContentSatisfiesRule(string rule) => Assert.Empty(AllRules[rule](content));
}
