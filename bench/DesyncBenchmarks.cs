using Climbrace.Kit;
namespace Climbrace.Bench;

internal static class DesyncBenchmarks
{
    private const int Races = 200, RaceSeconds = 20;

    private static readonly NetworkConditions[] Networks =
        [new(0, .01), new(.05, .3), new(.3, 1.5), new(.02, .1, CutAfter: 7, CutFor: 2.5), new(.1, .6, CutAfter: 5, CutFor: 1)];

    /// <summary>Races after which the client shows another height than there was, on networks from good to dreadful.</summary>
    public static double Count()
    {
        using var races = new SimulatedRaces(RaceSeconds);
        return Enumerable.Range(1, Races).Count(seed => !races.Play(seed, Networks[seed % Networks.Length]).IsInSync);
    }
}
