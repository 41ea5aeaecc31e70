/*
 * Starts the reward sequence directly with Opening.StartBoxEffect and checks the order of rewards,
 * the length of a reveal, the layout of the summary and the moment at which the result action
 * runs. The constructor enters the lobby anew for each test case, since xUnit creates an instance
 * per case. The inherited AdvanceOpening moves the sequence on by one step and FinishOpening takes
 * it to its end, while Accessories builds the reward list that a server reply would carry.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.Economy;

namespace Climbrace.Journey.Tests.Economy;

/// <summary>The sequence that presents the rewards of boxes, draws, packages and gifts.</summary>
public sealed class BoxOpeningTests : RewardTest
{
    private const int NormalRing = 2000006;

    public BoxOpeningTests() => Client.EnterLobby();

    [Fact]
    public void RewardsAppearInOrderAndOnlyTheFirstHasThePrompt()
    {
        const int unknownAccessory = 42;
        // The unknown ID stands before the ring, yet only three rewards are expected: an accessory
        // that the client does not know must be passed over without stopping those after it.
        Opening.StartBoxEffect(pBoxPrefab: 5, pGold: 1200, pCrystal: 300, Accessories(unknownAccessory, NormalRing));

        List<(string, bool)> shown = [];
        for (int i = 0; i < 3; i++)
        {
            Driver.WaitUntil(() => Opening.aCanClick);
            shown.Add(($"{Opening.vItemName.Value}", Opening.vTouch.Object.Active));
            AdvanceOpening();
        }
        Driver.WaitFor("Ui_Box_Complete");
        Driver.Wait(1);

        Assert.Equal([("Gold", true), ("Diamonds", false), ("Breeze Ring", false)], shown);
        Assert.Equal("1,200 300 Normal", Driver.TextOf("Summary"));
        Assert.Contains("ITEMBOX_06", Sounds);
    }

    [Theory]
    [InlineData(1, null, false, .7)]
    [InlineData(2, "ACCESSORY_R_01", false, 1.8)]
    [InlineData(3, "ACCESSORY_H_02", true, 2.1)]
    [InlineData(4, "ACCESSORY_L_03", true, 2.4)]
    public void TappingCannotSkipTheRevealOfAGrade(int grade, string? fanfare, bool darkens, double seconds)
    {
        // The grade is the digit of the hundred thousands: grade 3 turns 2000006 into 2300006.
        Opening.StartBoxEffect(pBoxPrefab: 0, pGold: 0, pCrystal: 0, Accessories(NormalRing + grade * 100_000));
        // Timing starts when the reward itself is reached, so the opening of the box does not
        // count towards the expected seconds.
        Driver.WaitUntil(() => Opening.aBoxRewardIdx == 1);
        var start = World.Clock.Elapsed;

        // A tap lands every .02 seconds until the reveal closes. If one of them could cut it
        // short, the measured time would fall below the expected value. The darkening is checked
        // on each pass, so it has to hold from start to end.
        while (Opening.aBoxAniState != BoxRewardOpenMgr.BOX_ANIMATION_STATE.CLOSE)
        {
            Driver.Wait(.02);
            Assert.Equal(darkens, Scenes.Find("Blind") is not null);
            Driver.Tap(new Vector2(360, 640));
        }

        Assert.Equal(seconds, (World.Clock.Elapsed - start).TotalSeconds, tolerance: .15);
        // SingleOrDefault also fails if two fanfares were played, and gives null for grade 1,
        // which has none.
        Assert.Equal(fanfare, Sounds.SingleOrDefault(sound => sound.StartsWith("ACCESSORY_", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData(4, new[] { 2, 2 }, 1)]
    [InlineData(5, new[] { 3, 2 }, .9f)]
    [InlineData(10, new[] { 4, 4, 2 }, .7f)]
    public void TheSummaryFitsItsRewards(int count, int[] lines, float scale)
    {
        Opening.StartBoxEffect(pBoxPrefab: 4, pGold: 0, pCrystal: 0, Accessories([.. Enumerable.Repeat(NormalRing, count)]));

        // Unused lines stay inactive and are left out, so the comparison covers the number of
        // lines as well as their lengths.
        var used = Opening.vLinePos.Where(line => line.Object.Active).ToList();
        Assert.Equal(lines, used.Select(line => line.Transform.ChildCount));
        Assert.Equal(scale, used[0].Transform.Child(0).LocalScale.X);
    }

    [Fact]
    public void ATapDuringTheClosingMoveSkipsTheSummaryAndAResultActionCanStartTheNextSequence()
    {
        List<string> results = [];
        Opening.aOnResultDelegate = () =>
        {
            results.Add("first");
            // The action replaces itself before it starts the next sequence; otherwise the end of
            // that sequence would run it again and start another one without end.
            Opening.aOnResultDelegate = () => results.Add("second");
            Opening.StartBoxEffect(pBoxPrefab: 1, pGold: 0, pCrystal: 5, pAccList: null);
        };
        Opening.StartBoxEffect(pBoxPrefab: 0, pGold: 100, pCrystal: 0, pAccList: null);

        AdvanceOpening();
        // This second step falls into the closing move of the only reward, which is why the
        // summary's sound must be missing below.
        AdvanceOpening();
        Driver.WaitUntil(() => results.Count == 1);
        Assert.DoesNotContain("ITEMBOX_ITEM_CHECK", Sounds);
        FinishOpening();
        World.Step();
        // Both counts are taken one step after a finished sequence, so a difference means that the
        // sequence in between left objects behind.
        int objects = Opening.Object.AllInChildren<Component>(includeInactive: true).Count;
        Opening.StartBoxEffect(pBoxPrefab: 0, pGold: 100, pCrystal: 0, pAccList: null);
        FinishOpening();
        World.Step();

        // The third sequence adds no entry, so a result action serves one sequence and is not kept
        // for the next.
        Assert.Equal(["first", "second"], results);
        Assert.Equal(objects, Opening.Object.AllInChildren<Component>(includeInactive: true).Count);
        Assert.Equal("BGM_LOBBY", SoundManager.main!.vBgmAudio.Clip!.Name);
        AssertLobbyResponds();
    }

    [Fact]
    public void TheBellsStopWhenTheLobbyIsLeftDuringTheSequence()
    {
        Opening.StartBoxEffect(pBoxPrefab: 0, pGold: 100, pCrystal: 0, pAccList: null);
        Driver.WaitUntil(() => Opening.aCanClick);
        Assert.True(SoundManager.main!.vFxAudio.Loop);

        Client.Manager.QuitToLobby(pIsCompletedStage: true);
        Driver.WaitUntil(() => !Client.IsInLobby);
        Client.DismissLobbyPopups();

        Assert.False(SoundManager.main.vFxAudio.Loop);
    }

    [Fact]
    public void AnEmptyBoxEndsAtOnce()
    {
        int results = 0;
        Opening.aOnResultDelegate = () => results++;

        Opening.StartBoxEffect(pBoxPrefab: 0, pGold: 0, pCrystal: 0, pAccList: []);

        // Nothing waits between the start and this check: with no rewards, the result action has
        // to run before StartBoxEffect returns.
        Assert.Equal(1, results);
        AssertLobbyResponds();
    }

    private static JsonObject Accessories(params int[] ids) =>
        new() { ["list"] = new JsonArray([.. ids.Select(id => new JsonObject { ["acc_id"] = id })]) };
}
