using Climbrace.Host;
using Climbrace.Rules.Sim;
using static Climbrace.Rules.Sim.VuzaPlayer.SlowState;

namespace Climbrace.Rules.Tests.Sim;

public class PassingSlowTests
{
    private const int VisibleRange = 1020, CheckRange = 800;

    // A rival who was in the picture when the climber took off is passed at full speed.
    [Theory]
    [InlineData(1300, new[] { Slow, Snap, None }), InlineData(900, new VuzaPlayer.SlowState[0])]
    public void ASkillThatShootsPastARivalSlowsTimeDown(int lead, VuzaPlayer.SlowState[] expected)
    {
        using var host = TestHost.Start();
        using var rival = Start();
        using var race = Start();
        var ai = new VuzaPlayerAi(rival.aPlayer);
        ai.TurnOn();
        while (ai.aIsTurnOn || !rival.aPlayer.aVuzaObject.aIsBottomLanding)
        {
            ai.Update();
            rival.Step();
            if (rival.aPlayer.aMaxJumpHeight >= lead)
                ai.TurnOff();
        }

        var told = new List<(VuzaPlayer.SlowState State, int Scale)>();
        race.aPlayer.aOnChangeTimeScaleDelegate = (state, scale, _) => told.Add((state, scale));
        race.aPlayer.UpdateComboCount(20);
        for (int i = 0; i < 200; i++)
        {
            race.Step();
            SimHost.main.aUtcTicks += 16 * TimeSpan.TicksPerMillisecond;
            race.aPlayer.UpdatePassingSlow(rival.aPlayer, VisibleRange, CheckRange, pSnapInRange: 150, pSnapDuration: .4f);
        }
        Assert.Equal(expected, told.Select(one => one.State));
        Assert.Equal(1000, race.aPlayer.aPassingSlowMilliTimeScale);
        if (told.Count > 0)
            Assert.InRange(told[0].Scale, GameConfig.get.aSlowMax, GameConfig.get.aSlowMin);
    }

    private static SoloRace Start() => new(VuzaMapSpecTable.get.FindSpec(1)!, pSeed: 0, VuzaCharacter.NewIntance(1001));
}
