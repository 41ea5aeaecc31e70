/*
 * Checks the slow motion shown when a player overtakes an opponent with a skill jump. The
 * opponent's race is played first by an AI and then left standing, while the second race runs past
 * it and records the changes of time scale.
 */
using Climbrace.Host;
using Climbrace.Rules.Sim;
using static Climbrace.Rules.Sim.VuzaPlayer.SlowState;

namespace Climbrace.Rules.Tests.Sim;

public class PassingSlowTests
{
    private const int VisibleRange = 1020;
    private const int CheckRange = 800;

    // An opponent who was already on screen at take-off is passed at full speed.
    [Theory]
    [InlineData(1300, new[] { Slow, Snap, None }), InlineData(900, new VuzaPlayer.SlowState[0])]
    public void OvertakingTheOpponentWithASkillSlowsDownTime(int lead, VuzaPlayer.SlowState[] expected)
    {
        using var host = TestHost.Start();
        using var opponent = Start();
        using var race = Start();
        var ai = new VuzaPlayerAi(opponent.aPlayer);
        ai.TurnOn();
        // Turning the AI off at the wanted height is not enough: the loop goes on until the
        // opponent has landed, so it rests on a platform during the overtaking.
        while (ai.aIsTurnOn || !opponent.aPlayer.aVuzaObject.aIsBottomLanding)
        {
            ai.Update();
            opponent.Step();
            if (opponent.aPlayer.aMaxJumpHeight >= lead)
                ai.TurnOff();
        }

        var changes = new List<(VuzaPlayer.SlowState State, int Scale)>();
        race.aPlayer.aOnChangeTimeScaleDelegate = (state, scale, _) => changes.Add((state, scale));
        // A combo of 20 sets off the skill. A lead of 1300 is outside the visible range of 1020 at
        // take-off, 900 is inside.
        race.aPlayer.UpdateComboCount(20);
        for (int i = 0; i < 200; i++)
        {
            race.Step();
            // The host's clock is moved by hand, in step with the simulation.
            SimHost.main.aUtcTicks += 16 * TimeSpan.TicksPerMillisecond;
            race.aPlayer.UpdatePassingSlow(
                opponent.aPlayer, VisibleRange, CheckRange, pSnapInRange: 150, pSnapDuration: .4f);
        }
        Assert.Equal(expected, changes.Select(change => change.State));
        Assert.Equal(1000, race.aPlayer.aPassingSlowMilliTimeScale);
        // A smaller scale means slower time, so aSlowMax is the lower bound.
        if (changes.Count > 0)
            Assert.InRange(changes[0].Scale, GameConfig.get.aSlowMax, GameConfig.get.aSlowMin);
    }

    private static SoloRace Start() => new(VuzaMapSpecTable.get.FindSpec(1)!, pSeed: 0, VuzaCharacter.NewIntance(1001));
}
