using Climbrace.Game.App;

namespace Climbrace.Game.Tests.Content;

/// <summary>Whether the shipped sheets, pictures and sounds fit together and the game can be played with them. Run it after every change of them.</summary>
public sealed class ContentTests(GameContent content) : IClassFixture<GameContent>
{
    [Fact]
    public void EveryTableLoadsWithoutAnErrorLine()
    {
        using var host = TestHost.Start();
        foreach (var job in GamePatchManager.cDataTableJobs)
            job.vOnLoadCSVDelegate();
        Assert.DoesNotContain(host.Lines, line => line.Level > LogSeverity.Info);
    }

    public static TheoryData<string> Rules => [.. AllRules.Keys];

    private static readonly Dictionary<string, Func<GameContent, IEnumerable<string>>> AllRules = new()
    {
        ["the sheets are there and end their lines"] = FormRules.Files,
        ["cells are what their column says"] = FormRules.Cells,
        ["settings are what their row says"] = FormRules.Settings,
        ["keys stand once"] = ReferenceRules.Keys,
        ["named rows exist"] = ReferenceRules.Rows,
        ["the tuning values fit each other"] = CourseRules.Tuning,
        ["courses have something for every height"] = CourseRules.Bands,
        ["every character can climb every course"] = CourseRules.Jumps,
        ["maps follow each other"] = CourseRules.Maps,
        ["maps admit characters"] = CourseRules.Admission,
        ["characters have what the race asks of them"] = CharacterRules.Characters,
        ["skills are known"] = CharacterRules.Skills,
        ["upgrades get dearer and show"] = CharacterRules.Upgrades,
        ["accessories can be drawn and made"] = CharacterRules.Accessories,
        ["boxes hold something"] = EconomyRules.Boxes,
        ["the shop sells what exists, without a money loop"] = EconomyRules.Shop,
        ["quests and leagues are complete"] = EconomyRules.Quests,
        ["the tutorial names known actions"] = EconomyRules.Tutorial,
        ["emoticons and countries are complete"] = EconomyRules.SmallSheets,
        ["addresses, hours and colours are sound"] = EconomyRules.Settings,
        ["every text that is asked for exists"] = TextRules.Keys,
        ["texts are in their language, with all placeholders"] = TextRules.Languages,
        ["named pictures and sounds exist"] = FileRules.PicturesAndSounds,
        ["named templates exist"] = FileRules.NamedTemplates,
    };

    [Theory]
    [MemberData(nameof(Rules))]
    public void ContentKeepsItsRules(string rule) => Assert.Empty(AllRules[rule](content));
}
