using Climbrace.Rules.Data;
using Climbrace.Rules.Sim;

namespace Climbrace.Bench;

/// <summary>The cost of one weighted random pick during course generation: platform type, tile count or item.</summary>
internal static class CourseBenchmarks
{
    private const int Rounds = 1_000_000;
    private const int PicksInRound = 4;

    public static double PickNanoseconds()
    {
        var pick = PickRound();
        Repeat(pick);
        return Measure.Milliseconds(() => Repeat(pick)) * 1e6 / (Rounds * PicksInRound);
    }

    public static double PickBytes()
    {
        var pick = PickRound();
        pick();
        return Measure.Bytes(() => Repeat(pick));
    }

    /// <summary>Picks from the last rows of a map's tables, which have the most varied weights.</summary>
    private static Action PickRound()
    {
        var map = VuzaMapSpecTable.get.aSpecs[^1];
        var platforms = map.aPlatformSpecTable.aSpecs[^1].aBalanceSpec;
        var movingPlatforms = map.aMovingPlatformSpecTable.aSpecs[^1].aBalanceSpec;
        var items = map.aItemSpecTable.aSpecs[^1].aBalanceSpec;
        var random = new SyncRandom();
        random.RandomizeStatic(5);
        return () =>
        {
            platforms.GetRandomTileCount(random, platforms.GetRandomStaticPlatformType(random));
            movingPlatforms.GetRandomMovingPlatformType(random);
            items.GetRandomItemType(random);
        };
    }

    private static void Repeat(Action pick)
    {
        for (int i = 0; i < Rounds; i++)
            pick();
    }
}
