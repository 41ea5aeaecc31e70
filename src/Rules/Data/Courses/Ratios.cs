using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Data;

/// <summary>Weights of which one entry is drawn at a time.</summary>
public sealed class Ratios(params int[] pValues)
{
    /// <summary>Nothing can be drawn unless it is above 0. Too large ratios wrap around; Sum() would throw instead.</summary>
    public int aSum { get; } = pValues.Aggregate(0, (sum, value) => sum + value);

    public int this[int pIdx] => pValues[pIdx];

    /// <summary>Takes exactly one draw: all clients build the same course from the same draws.</summary>
    public int Pick(SyncRandom pSyncRandom) => Find(pSyncRandom.Range(aSum));

    /// <summary>The entry on which a number below the sum falls, counted from the first entry on; the last one when none took it.</summary>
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
