/*
 * Follows a new player through the tutorial and checks that steps and matches count only in their
 * order and pay only once. `Report` sends the result of a match and `Step` builds the fields for
 * clearing a step. Both act on the same account, so within a test each call depends on the
 * progress made by those before it.
 */
using System.Text.Json.Nodes;
using Climbrace.Kit;
using static Climbrace.Rules.Protocol.ERRCODE;

namespace Climbrace.Backend.Tests.Requests;

public class TutorialTests : RequestTests
{
    /// <summary>
    /// Each result is reported twice. A lost match 15, or a win of 16 or 90 out of turn, leaves the
    /// count at 0, while a win of 15 gives one win and 100 gold, not 200.
    /// </summary>
    [Theory]
    [InlineData(15, 0, 0)]
    [InlineData(16, 1, 0)]
    [InlineData(90, 1, 0)]
    [InlineData(15, 1, 1)]
    public void OnlyAWinOfTheNextMatchCountsAndOnlyOnce(int match, int isWin, int wins)
    {
        Report(match, isWin);
        var reply = Report(match, isWin);

        Assert.Equal(
            (wins, wins), (reply.Int("tutorial_match_reward.tutorial_win_count"), reply.Int("tutorial.clear_status")));
        Assert.Equal(StartGold + wins * 100, Balances().Gold);
    }

    [Fact]
    public void EachStepPaysOnceAndOnlyWhenItIsDue()
    {
        AssertRefused(CANNOT_UPDATE_PVP_USER_PLAY_STATS, "tutorialclear", Step(50));
        // Clearing step 15 is accepted before its match is won but leaves the status at 0; the
        // reported win is what opens the way to step 50.
        Assert.Equal(0, Ann.Do("tutorialclear", Step(15)).Int("clear_status"));
        Report(15);
        Ann.Do("tutorialclear", Step(40));
        Assert.InRange(Ann.Do("tutorialclear", Step(50)).Int("tutorial_box_reward.reward_gold"), 150, 300);
        Assert.Null(Ann.Do("tutorialclear", Step(50))["tutorial_box_reward"]);

        AssertRefused(CANNOT_UPDATE_PVP_USER_PLAY_STATS, "tutorialclear", Step(90));
        Report(16);
        Report(17);
        Assert.Equal(3, Report(18).Int("tutorial_match_reward.tutorial_win_count"));
        Assert.Equal(2001, Ann.Do("tutorialclear", Step(90)).Int("tutorial_freechar_reward.0.char_number"));

        AssertRefused(CANNOT_EQUIP_LOW_CHAR_UPGRADE, "tutorialclear", Step(10_000, 2001));
        // The step was just refused for the character's low upgrade, so this has to come before
        // the second try.
        UpgradeFully(2001);
        Assert.Equal(10, Ann.Do("tutorialclear", Step(10_000, 2001)).Items("tutorial_gacha_reward.list").Length);
        for (int slot = 1; slot <= 3; slot++)
            Ann.Do("charAcc", new { char_number = 2001, acc_sn = slot, parts = slot });

        Assert.Equal(0, Ann.Do("tutorialclear", Step(20_000, 1_002_004)).Int("tutorial_craft_reward.craft_point"));
        Assert.All(Ann.LogIn().Items("tutorials.tutorial_list"), step => Assert.Equal(1, step.Int("clear_status")));
    }

    /// <summary>
    /// The entrance is 100 gold: with 100 there is no refill, with 99 the refill is 101, up to 200.
    /// A trained player gets nothing even with 0.
    /// </summary>
    [Theory]
    [InlineData(100, 0, 0)]
    [InlineData(99, 0, 101)]
    [InlineData(0, 1, 0)]
    public void GoldIsRefilledOnlyBelowTheEntranceAndDuringTheTutorial(int gold, int trained, int refill)
    {
        // `Grant` adds to the balance, hence the difference from the starting gold.
        Ann.Grant(gold: gold - StartGold, trained: trained);

        Assert.Equal(refill, Ann.Do("tutorialrefillgold").Int("gold"));
        Assert.Equal(gold + refill, Balances().Gold);
    }

    private static object Step(int id, int selection = 0) => new { tutorial_clear_id = id, select_char_id = selection };

    private JsonNode Report(int match, int isWin = 1) =>
        Ann.Do("tutorialmatchresult", new { tutorial_clear_id = match, isWin });
}
