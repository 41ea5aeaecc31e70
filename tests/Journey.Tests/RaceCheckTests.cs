/*
 * Runs a seeded, simulated race, breaks the live stage with one named fault, and expects stepping
 * the race to throw an InvalidOperationException whose message starts with that name. The keys of
 * Faults are both the theory data and the expected message prefix, so a key must match the wording
 * of the check that reports it.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Journey.Tests;

public class RaceCheckTests
{
    // The faults stay until the end of the race.
    private static readonly Dictionary<string, Action<Stage>> Faults = new()
    {
        ["the cut-in outlasts the opponent's skill"] =
            stage => stage.stagePlayerSkillControl.ActiveOpponentSkill(stage.aRivalPlayer!.Object),
        ["the arrow to the opponent is wrong"] =
            stage => stage.aRivalPlayer!.aIndicator!.vUppderShowDistance = float.MaxValue,
        ["the HUD is covered"] =
            stage => CoverWithIcon(stage.vUi.vTimeAttackModeObject),
    };

    public static TheoryData<string> FaultNames => [.. Faults.Keys];

    /// <summary>The opponent climbs out of sight, while the player stays on the ground.</summary>
    [Theory]
    [MemberData(nameof(FaultNames))]
    public void ReportsAFaultThatStays(string fault)
    {
        using var races = new SimulatedRaces(seconds: 25);
        races.Begin(seed: 1, new(.02, .1));
        while (!races.IsRacing)
            Step();
        Scenes.FindOfType<StageAutoPlayer>()!.Enabled = false;
        Faults[fault](races.Stage!);

        var exception = Assert.Throws<InvalidOperationException>(() =>
        {
            // A race that ends without a report leaves this loop normally, and Assert.Throws then
            // fails.
            while (!races.IsOver)
                Step();
        });

        Assert.StartsWith(fault, exception.Message);

        void Step()
        {
            races.Host.Step();
            races.StepServers();
        }
    }

    private static void CoverWithIcon(SceneObject target) =>
        Ui.Image("Icon", "Common/gold").Transform.SetParent(target.Transform, keepWorld: false);
}
