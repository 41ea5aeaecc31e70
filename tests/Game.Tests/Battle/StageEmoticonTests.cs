/*
 * Tests the emoticon list of the battle UI: choosing by hand, opening during slow motion, a bot's
 * random answers and the league mode that shows none. Start prepares a race whose only player is
 * also the controlled one, then returns it with the emoticon manager. Tests act through taps or
 * direct calls, let the host run, and read the result with Playing, which lists the running
 * animations as text. Each test disposes the race it received.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class StageEmoticonTests
{
    /// <summary>Returns the given percentage rolls in order, and the minimum for any other range.</summary>
    private sealed class Draws(params int[] numbers) : Random
    {
        /// <summary>
        /// Counts the percentage rolls used. A roll beyond the given numbers throws, so an
        /// unexpected extra draw fails the test.
        /// </summary>
        private int _next;
        public override int Next(int minValue, int maxValue) => maxValue == 100 ? numbers[_next++] : minValue;
    }

    private static (RaceWithView, StageEmoticonMgr) Start(
        RaceWithView.Role role = RaceWithView.Role.Own,
        params (string Sheet, int Row, string Column, string Cell)[] cells)
    {
        var race = RaceWithView.Start(role, cells: cells);
        GameManager.main.vUserData.SetTutorialWinCount(9);
        // The view serves as both the controlled player and the sole entry in the player list.
        race.Stage.aPlayers = [race.Stage.aControlPlayer = race.View];
        race.Protocol.Begin();
        race.Host.Step();
        // Prefabs are created only after the players are assigned and a frame has run.
        race.Stage.vUi.vEmoticonMgr.PreCreatePrefabs();
        return (race, race.Stage.vUi.vEmoticonMgr);
    }

    /// <summary>
    /// Gives "player:emoticon" pairs separated by spaces, such as "0:3", or an empty string when
    /// nothing plays. A pool entry counts only if all its items are active and in the "Play" state.
    /// </summary>
    private static string Playing(StageEmoticonMgr manager) => string.Join(" ",
        from entry in manager.aDictEmotionPool
        where entry.Value.All(item => item.vEmoticonAnim is { IsActiveAndEnabled: true, CurrentState: "Play" })
        select $"{entry.Key.Player}:{entry.Key.Emoticon}");

    [Fact]
    public void AChosenEmoticonIsSentAndShownBriefly()
    {
        var (race, manager) = Start();
        using var _ = race;
        race.Host.Tap(manager.Object.FindDescendant("Open")!);
        race.Host.Run(.5);
        race.Host.Tap(manager.Object.FindDescendant("Emoticon3")!);
        race.Host.Run(.1);
        Assert.Equal(3, Assert.Single(race.Protocol.Emoticons));
        // Choosing an emoticon also closes the list.
        Assert.Equal(("0:3", false), (Playing(manager), manager.aIsOpen));
        race.Host.Run(3);
        Assert.Equal("", Playing(manager));

        // Player 1 is not in this race and -1 is no valid index, so both calls must log an error.
        manager.ShowEmoticon(1, 5);
        manager.ShowEmoticon(-1, 0);
        Assert.Equal(2, race.Host.Lines.Count(line => line.Text.EndsWith("Emoticon Error")));
    }

    [Fact]
    public void TheListOpensDuringASlowMotionPass()
    {
        var (race, manager) = Start();
        using var _ = race;
        manager.OnEventSlow(false); // an ordinary landing
        race.Host.Run(1);
        manager.OnEventSlow(true);
        race.Host.Run(2);
        Assert.True(manager.aIsOpen, "the player is still in the air");
        // One landing leaves the list open for at least the next second. After the second landing
        // it is still open at 0.4 seconds and closed at 0.6.
        manager.OnEventSlow(false);
        race.Host.Run(1);
        manager.OnEventSlow(false);
        race.Host.Run(.4);
        Assert.True(manager.aIsOpen);
        race.Host.Run(.2);
        Assert.False(manager.aIsOpen);

        // Opened by hand this time, so the landing that follows must not start the closing delay.
        manager.OnClickOpenEmoticonList();
        manager.OnEventSlow(false);
        race.Host.Run(2);
        Assert.True(manager.aIsOpen, "a list opened by hand stays open");
    }

    /// <summary>The first roll decides whether the bot reacts; emoticon 0 then needs under 40, 3 under 60.</summary>
    [Theory]
    [InlineData(new[] { 51 }, "")]
    [InlineData(new[] { 50, 39 }, "0:0")]
    [InlineData(new[] { 0, 40, 59 }, "0:3")]
    [InlineData(new[] { 0, 40, 60 }, "")]
    public void ABotAnswersByTheOddsOfItsSheet(int[] draws, string shown)
    {
        const string sheet = "Matching_EmoticonCSV";
        var (race, manager) = Start(
            RaceWithView.Role.Bot,
            (sheet, 0, "Emoticon_01", "0"), (sheet, 0, "Emoticon_02", "0"),
            (sheet, 0, "Emoticon_03", "0.2"), (sheet, 0, "Emoticon_04", "0"));
        using var _ = race;
        // Replaced only after Start, so draws made during setup cannot use up the listed numbers.
        race.Host.Random = new Draws(draws);
        manager.CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType.PlayStart, race.Player, null);
        // The answer is delayed, so the host must run before the animation can be seen.
        race.Host.Run(.6);
        Assert.Equal(shown, Playing(manager));
    }

    [Fact]
    public void ALeagueMatchHasNoEmoticons()
    {
        var (race, manager) = Start();
        using var _ = race;
        // Changed after setup, so the manager must look at the mode when it is called. Player 0
        // and emoticon 0 are valid, which leaves the mode as the reason nothing shows.
        GameManager.main.aMatchMode = MatchMode.Ranking;
        manager.ShowEmoticon(0, 0);
        manager.OnEventSlow(true);
        race.Host.Run(.1);
        Assert.Equal(("", false), (Playing(manager), manager.aIsOpen));
    }
}
