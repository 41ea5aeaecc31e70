/*
 * Checks the player's rules on combos, skills, items, buffs, barriers and the end of a run. Tests
 * replace table cells to force a certain skill, item or speed, then drive SmallRace and observe
 * the player through its callbacks and counters. StartWithItems builds courses with a single kind
 * of item, and RecordingTutorial notes the landings reported to a tutorial.
 */
using Climbrace.Rules.Sim;
using static Climbrace.Rules.Sim.VuzaPlayer.GameOverState;

namespace Climbrace.Rules.Tests.Sim;

public class PlayerRuleTests
{
    private const string Characters = "CharacterTableCSV";
    private const string Items = "BalanceItemTableCSV";
    private const string Skills = "SkillTableCSV";

    [Fact]
    public void WhenAComboReachesTwoSkillsTheHigherCountFires()
    {
        // The cell is the combo count of a skill. With skills at 10 and 15, a combo of 30 is a
        // multiple of both, and the one at 15 fires.
        using var race = SmallRace.Start(cells: (Skills, 3, "콤보 개수", "15"));
        Assert.Equal((10, 0), (race.Player.aNextComboCount, race.Player.aReadyToSkillIdx));
        race.Player.UpdateComboCount(30);
        Assert.Equal([0, 1, 0], race.Player.aSkillCounts);
        Assert.Equal(
            (30, 40, 0),
            (race.Player.aPrevComboCount, race.Player.aNextComboCount, race.Player.aReadyToSkillIdx));
        // UpdateComboCount adds to the combo: 35 is halfway from 30 to 40, hence 50 percent.
        race.Player.UpdateComboCount(5);
        Assert.Equal(50, race.Player.aReadyToSkillPercent);
    }

    // The jump starts beside the platforms, so it lands on the ground again.
    [Theory]
    [InlineData(false, 5, 0), InlineData(true, 0, 1)]
    public void LandingAtTheSameHeightBreaksTheComboOnlyIfEnabled(bool isReset, int combo, int misses)
    {
        using var race = SmallRace.Start(tiles: 3);
        // Both cases end on the ground at height 0, so the flag alone decides between keeping the
        // combo of 5 and counting a miss.
        race.Player.aIsResetComboOnSamePlatformLanding = isReset;
        race.Player.UpdateComboCount(5);
        race.JumpAt(1700);
        Assert.Equal((0, combo, misses), (race.Body.aCoordY, race.Player.aComboCount, race.Player.aMissComboCount));
    }

    // The tutorial advances when the player performs the requested action, and falling through a trap is not one.
    [Fact]
    public void TheTutorialIsNotifiedOfJumpsButNotOfTrapFalls()
    {
        using var race = SmallRace.Start(VuzaMapPlatformType.TrapHole, tiles: 3);
        var tutorial = new RecordingTutorial();
        race.Player.aTutorial = tutorial;
        race.JumpAt(500);
        // The fall has to be awaited first; otherwise the next wait would end at once, on the
        // landing from the jump.
        race.RunUntil(() => race.Body.aMapPlatformTrapEvent == VuzaMapPlatformTrapEvent.Fall);
        race.RunUntil(() => race.Body.aIsBottomLanding);
        Assert.Equal([VuzaObject.JumpState.NormalJump], tutorial.Landings);
    }

    [Fact]
    public void ATouchedItemIsCollectedOnce()
    {
        using var race = SmallRace.Start(cells: (Items, 0, "아이템 드랍 확률", "100"));
        // The item is fetched before the jump because its slot in the list becomes null once it is
        // collected.
        var item = race.Map.aItemList[0]!;
        var captured = new List<VuzaMapItem>();
        race.Player.aOnItemCaptureDelegate = captured.Add;

        race.JumpAt(item.aCoordX - 60);
        // The jump may pick up other items too, so only this one is counted.
        Assert.Equal(1, captured.Count(other => other == item));
        Assert.Null(race.Map.aItemList[0]);
        Assert.Null(race.Map.aPlatformList[1].aDropItem);
    }

    /// <summary>
    /// Scales are in thousandths, with 1000 as the neutral value: 700 slows walking to 70 percent
    /// and 1140 adds 14 percent to the jump speed. ComboUp adds 1 per item and reaches 2.
    /// </summary>
    public static TheoryData<VuzaMapItemType, Func<VuzaPlayer, int>, int> ItemEffects => new()
    {
        { VuzaMapItemType.Slow, player => player.aVuzaObject.aBuffMoveSpeedScale, 700 },
        { VuzaMapItemType.JumpBoost, player => player.aVuzaObject.aBuffJumpSpeedScale, 1140 },
        { VuzaMapItemType.ComboBoost, player => player.aVuzaObject.aBuffJumpCountAdd, 1 },
        { VuzaMapItemType.ComboUp, player => player.aComboCount, 2 },
    };

    // Each item runs for more than half its duration. The second buff replaces the first; only combo items add up.
    [Theory, MemberData(nameof(ItemEffects))]
    public void BuffsOfTheSameTypeDoNotStack(VuzaMapItemType type, Func<VuzaPlayer, int> effect, int value)
    {
        using var race = StartWithItems(type);
        for (int i = 0; i < 2; i++)
        {
            race.Player.UseItem(race.Map.aItemList[i]!);
            // Two runs make 6016 ms, longer than one 6 s buff, so the effect measured at the end
            // comes from the second item.
            race.Run(3008);
        }
        Assert.Equal(value, effect(race.Player));
        // At most one buff may remain; ComboUp acts at once on the combo and need not leave one.
        Assert.True(race.Room.aBuffList.Count <= 1);
    }

    [Fact]
    public void ABuffWarnsOnceBeforeItEnds()
    {
        using var race = StartWithItems(VuzaMapItemType.JumpBoost);
        List<string> events = [];
        race.Player.aOnBuffAddDelegate = type => events.Add($"{type} at {race.Room.aSyncTime}");
        race.Player.aOnBuffAlarmDelegate = type => events.Add($"{type} warns at {race.Room.aSyncTime}");
        race.Player.aOnBuffRemoveDelegate = (type, reason) => events.Add($"{reason} at {race.Room.aSyncTime}");

        race.Player.UseItem(race.Map.aItemList[0]!);
        race.Run(7000);
        // The buff lasts 6 s and warns 1.5 s before its end; both times are rounded to simulation steps.
        Assert.Equal(["JumpBoost at 0", "JumpBoost warns at 4496", "BuffEnd at 5984"], events);
        Assert.Equal(1000, race.Body.aBuffJumpSpeedScale);
    }

    // The flame catches a player who stands still. A column of holes drops the player 18 m.
    [Theory]
    [InlineData(VuzaMapPlatformType.Normal, false, FlameTouch), InlineData(VuzaMapPlatformType.Normal, true, None)]
    [InlineData(VuzaMapPlatformType.TrapHole, false, Falling), InlineData(VuzaMapPlatformType.TrapHole, true, None)]
    public void ABarrierSavesTheRun(VuzaMapPlatformType kind, bool hasBarrier, VuzaPlayer.GameOverState end)
    {
        bool isStanding = kind == VuzaMapPlatformType.Normal;
        // A base speed of 0 keeps the player at the start at 260, where the flame can catch up;
        // 0.75 lets the player walk over the holes.
        using var race = SmallRace.Start(
            kind, tiles: isStanding ? 5 : 3, cells: (Characters, 0, "기본 이동 속도", isStanding ? "0" : "0.75"));
        bool isSaved = false;
        bool isDead = false;
        // Only a removal because the barrier was used counts as a rescue, not one because its time
        // ran out.
        race.Player.aOnBuffRemoveDelegate = (_, reason) => isSaved = reason == VuzaPlayer.BuffRemoveType.BuffInvoke;
        race.Player.aOnDieDelegate = () => isDead = true;
        if (hasBarrier)
            VuzaBuff.CreateBarrierBuff(race.Room, race.Player, pDurationTime: 60_000);

        race.JumpAt(isStanding ? 260 : 500);
        // The combo sets off a skill jump from the platform at 500, and 500 + 1500 gives the
        // maximum height of 2000 checked below.
        race.Player.UpdateComboCount(10); // 15 m up
        // Ends at whichever comes first, so a barrier that fails to act shows up as a death
        // instead of an endless run.
        race.RunUntil(() => isSaved || isDead);

        Assert.Equal((end, hasBarrier), (race.Player.aGameOverState, isSaved));
        Assert.Equal(2000, race.Player.aMaxJumpHeight);
    }

    /// <summary>
    /// Answers false to the checks, which lets the jump go ahead in the test, and records only
    /// landings.
    /// </summary>
    private sealed class RecordingTutorial : IVuzaPlayerTutorial
    {
        public List<VuzaObject.JumpState> Landings { get; } = [];

        public bool CheckRevive() => false;
        public bool CheckJump() => false;
        public bool CheckSkillUse(VuzaSkillSpec pSkillSpec) => false;
        public void OnLanding(VuzaObject.JumpState pLastJumpState) => Landings.Add(pLastJumpState);
        public void OnUpdateCombo(int pComboCount) { }
        public void OnTutorialRevive() { }
        public void OnActiveTutorialSkill() { }
    }

    private static SmallRace StartWithItems(VuzaMapItemType type)
    {
        // The order must follow the numeric values of VuzaMapItemType, because the index is
        // compared with the type. The names are the column prefixes in the item table.
        string[] kinds = ["스프링", "슬로우", "콤보 UP", "콤보 부스트", "무적", "점프 부스트"];
        // Items drop with a chance of 100 percent, and only the wanted kind has a weight above 0.
        // The maximum of 1 for combo items makes their gain predictable.
        return SmallRace.Start(cells:
        [
            (Items, 0, "아이템 드랍 확률", "100"), (Items, 0, "콤보 UP 수치 MAX", "1"),
            .. kinds.Select((kind, i) => (Items, 0, $"{kind} 발생 비율", i == (int)type ? "1" : "0")),
        ]);
    }
}
