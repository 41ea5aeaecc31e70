using Climbrace.Rules.Sim;
using static Climbrace.Rules.Sim.VuzaPlayer.GameOverState;

namespace Climbrace.Rules.Tests.Sim;

public class PlayerRuleTests
{
    private const string Characters = "CharacterTableCSV", Items = "BalanceItemTableCSV", Skills = "SkillTableCSV";

    [Fact]
    public void OfTwoSkillsThatAComboReachesTheRarerOneFires()
    {
        using var race = SmallRace.Start(cells: (Skills, 3, "콤보 개수", "15"));
        Assert.Equal((10, 0), (race.Player.aNextComboCount, race.Player.aReadyToSkillIdx));
        race.Player.UpdateComboCount(30);
        Assert.Equal([0, 1, 0], race.Player.aSkillCounts);
        Assert.Equal((30, 40, 0), (race.Player.aPrevComboCount, race.Player.aNextComboCount, race.Player.aReadyToSkillIdx));
        race.Player.UpdateComboCount(5);
        Assert.Equal(50, race.Player.aReadyToSkillPercent);
    }

    // Beside the platforms a jump ends where it began.
    [Theory]
    [InlineData(false, 5, 0), InlineData(true, 0, 1)]
    public void ALandingAtTheSameHeightBreaksTheComboOnlyOnDemand(bool isReset, int combo, int misses)
    {
        using var race = SmallRace.Start(tiles: 3);
        race.Player.aIsResetComboOnSamePlatformLanding = isReset;
        race.Player.UpdateComboCount(5);
        race.JumpAt(1700);
        Assert.Equal((0, combo, misses), (race.Body.aCoordY, race.Player.aComboCount, race.Player.aMissComboCount));
    }

    // The training goes on when its player has done what it asked for. To fall through a trap is nothing of that kind.
    [Fact]
    public void TheTrainingHearsOfJumpsAndNotOfTraps()
    {
        using var race = SmallRace.Start(VuzaMapPlatformType.TrapHole, tiles: 3);
        var training = new Training();
        race.Player.aTutorial = training;
        race.JumpAt(500);
        race.RunUntil(() => race.Body.aMapPlatformTrapEvent == VuzaMapPlatformTrapEvent.Fall);
        race.RunUntil(() => race.Body.aIsBottomLanding);
        Assert.Equal([VuzaObject.JumpState.NormalJump], training.Landings);
    }

    [Fact]
    public void ATouchedItemIsTakenOnce()
    {
        using var race = SmallRace.Start(cells: (Items, 0, "아이템 드랍 확률", "100"));
        var item = race.Map.aItemList[0]!;
        var captured = new List<VuzaMapItem>();
        race.Player.aOnItemCaptureDelegate = captured.Add;

        race.JumpAt(item.aCoordX - 60);
        Assert.Equal(1, captured.Count(one => one == item));
        Assert.Null(race.Map.aItemList[0]);
        Assert.Null(race.Map.aPlatformList[1].aDropItem);
    }

    public static TheoryData<VuzaMapItemType, Func<VuzaPlayer, int>, int> ItemEffects => new()
    {
        { VuzaMapItemType.Slow, player => player.aVuzaObject.aBuffMoveSpeedScale, 700 },
        { VuzaMapItemType.JumpBoost, player => player.aVuzaObject.aBuffJumpSpeedScale, 1140 },
        { VuzaMapItemType.ComboBoost, player => player.aVuzaObject.aBuffJumpCountAdd, 1 },
        { VuzaMapItemType.ComboUp, player => player.aComboCount, 2 },
    };

    // Both last for more than half of their time. The second buff takes the place of the first; only combos add up.
    [Theory, MemberData(nameof(ItemEffects))]
    public void TwoItemsOfAKindWorkAsOne(VuzaMapItemType type, Func<VuzaPlayer, int> effect, int value)
    {
        using var race = StartWithItems(type);
        for (int i = 0; i < 2; i++)
        {
            race.Player.UseItem(race.Map.aItemList[i]!);
            race.Run(3008);
        }
        Assert.Equal(value, effect(race.Player));
        Assert.True(race.Room.aBuffList.Count <= 1);
    }

    [Fact]
    public void ABuffWarnsOnceBeforeItEnds()
    {
        using var race = StartWithItems(VuzaMapItemType.JumpBoost);
        List<string> told = [];
        race.Player.aOnBuffAddDelegate = type => told.Add($"{type} at {race.Room.aSyncTime}");
        race.Player.aOnBuffAlarmDelegate = type => told.Add($"{type} warns at {race.Room.aSyncTime}");
        race.Player.aOnBuffRemoveDelegate = (type, reason) => told.Add($"{reason} at {race.Room.aSyncTime}");

        race.Player.UseItem(race.Map.aItemList[0]!);
        race.Run(7000);
        // 6 seconds, and the warning 1.5 before the end, in the steps that reach them.
        Assert.Equal(["JumpBoost at 0", "JumpBoost warns at 4496", "BuffEnd at 5984"], told);
        Assert.Equal(1000, race.Body.aBuffJumpSpeedScale);
    }

    // The flame reaches whoever stands still. Through a row of holes a climber falls 18 m.
    [Theory]
    [InlineData(VuzaMapPlatformType.Normal, false, FlameTouch), InlineData(VuzaMapPlatformType.Normal, true, None)]
    [InlineData(VuzaMapPlatformType.TrapHole, false, Falling), InlineData(VuzaMapPlatformType.TrapHole, true, None)]
    public void ABarrierSavesTheRun(VuzaMapPlatformType kind, bool hasBarrier, VuzaPlayer.GameOverState end)
    {
        bool isStanding = kind == VuzaMapPlatformType.Normal;
        using var race = SmallRace.Start(kind, tiles: isStanding ? 5 : 3, cells: (Characters, 0, "기본 이동 속도", isStanding ? "0" : "0.75"));
        bool isSaved = false, isDead = false;
        race.Player.aOnBuffRemoveDelegate = (_, reason) => isSaved = reason == VuzaPlayer.BuffRemoveType.BuffInvoke;
        race.Player.aOnDieDelegate = () => isDead = true;
        if (hasBarrier)
            VuzaBuff.CreateBarrierBuff(race.Room, race.Player, pDurationTime: 60_000);

        race.JumpAt(isStanding ? 260 : 500);
        race.Player.UpdateComboCount(10); // 15 m up
        race.RunUntil(() => isSaved || isDead);

        Assert.Equal((end, hasBarrier), (race.Player.aGameOverState, isSaved));
        Assert.Equal(2000, race.Player.aMaxJumpHeight);
    }

    private sealed class Training : IVuzaPlayerTutorial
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
        string[] kinds = ["스프링", "슬로우", "콤보 UP", "콤보 부스트", "무적", "점프 부스트"];
        return SmallRace.Start(cells:
        [
            (Items, 0, "아이템 드랍 확률", "100"), (Items, 0, "콤보 UP 수치 MAX", "1"),
            .. kinds.Select((kind, i) => (Items, 0, $"{kind} 발생 비율", i == (int)type ? "1" : "0")),
        ]);
    }
}
