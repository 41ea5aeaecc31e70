using Climbrace.Kit;
namespace Climbrace.Bench;

internal static class DesyncBenchmarks
{
    private const int Races = 200;
    private const int RaceSeconds = 20;

    private static readonly NetworkConditions[] Networks =
        [
            new(0, .01),
            new(.05, .3),
            new(.3, 1.5),
            new(.02, .1, CutAfter: 7, CutFor: 2.5),
            new(.1, .6, CutAfter: 5, CutFor: 1),
        ];

    /// <summary>Number of races in which the client ends with a wrong height, over good to very bad networks.</summary>
    public static double Count()
    {
        using var races = new SimulatedRaces(RaceSeconds);
        return Enumerable.Range(1, Races).Count(seed => !races.Play(seed, Networks[seed % Networks.Length]).IsInSync);
    }
}
