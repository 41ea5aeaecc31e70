/*
 * Takes 100 objects from a shared pool and returns them all, over and over, to show what the pool
 * allocates once it is filled.
 */
using Climbrace.Rules.Foundation;

namespace Climbrace.Bench;

internal static class PoolBenchmarks
{
    private sealed class Pooled : PoolingObject
    {
        protected override void OnPoolingDispose() { }
    }

    /// <summary>Managed bytes allocated by taking and returning a million pooled objects, 100 at a time.</summary>
    public static double Bytes()
    {
        var taken = new Pooled[100];
        // This uncounted round creates the objects, so the measured rounds can reuse them.
        TakeAndReturn(taken, times: 1);
        return Measure.Bytes(() => TakeAndReturn(taken, times: 10_000));
    }

    private static void TakeAndReturn(Pooled[] taken, int times)
    {
        for (; times > 0; times--)
        {
            for (int i = 0; i < taken.Length; i++)
                taken[i] = ObjectPool<Pooled>.get.Allocate();
            foreach (var pooled in taken)
                pooled.Dispose();
        }
    }
}
