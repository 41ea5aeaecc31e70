using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Data;

/// <summary>Weights for a weighted random pick.</summary>
public sealed class Ratios(params int[] pValues)
{
    /// <summary>
    /// The total weight; picking requires it to be positive. Uses Aggregate because it wraps on overflow, where Sum
    /// would throw.
    /// </summary>
    public int aSum { get; } = pValues.Aggregate(0, (sum, value) => sum + value);

    public int this[int pIdx] => pValues[pIdx];

    /// <summary>
    /// Picks an index using exactly one random number, which keeps the courses of all clients identical.
    /// </summary>
    public int Pick(SyncRandom pSyncRandom) => Find(pSyncRandom.Range(aSum));

    /// <summary>The index whose cumulative weight range contains the number, or the last index if none does.</summary>
    public int Find(int pNumber)
    {
        int last = pValues.Length - 1;
        for (int i = 0; i < last; i++)
        {
            if (pNumber < pValues[i])
                return i;
            pNumber -= pValues[i];
        }
        return last;
    }
}
