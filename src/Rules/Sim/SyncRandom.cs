using System.Runtime.InteropServices;

namespace Climbrace.Rules.Sim;

/// <summary>
/// The chance of a race. Everyone in a match seeds it alike and then draws the same numbers in the same order,
/// so whether an operation draws at all is as fixed as its result.
/// </summary>
public sealed class SyncRandom : IVuzaBackup
{
    public const int cStateCount = 16;

    /// <summary>The state at the last seeding or snapshot; none before the first.</summary>
    public int[]? aSeedStates { get; private set; }
    public int aSeedStateIdx { get; private set; }
    public int aCurStateIdx => mStateIdx;

    private readonly uint[] mStates = new uint[cStateCount];
    private int mStateIdx;

    private Span<int> aSignedStates => MemoryMarshal.Cast<uint, int>(mStates.AsSpan());

    public void RandomizeStatic(int pSeed)
    {
        for (int i = 0; i < cStateCount; i++)
            mStates[i] = 100 * (uint)(i + 1);
        _SetIndex(pSeed);
    }

    public void RandomizeSync(ReadOnlySpan<int> pStates, int pSeed)
    {
        pStates.CopyTo(aSignedStates);
        _SetIndex(pSeed);
    }

    /// <summary>A seed that nobody can repeat.</summary>
    public void Randomize()
    {
        foreach (ref uint state in mStates.AsSpan())
            state = (uint)Random.Shared.Next(10_000);
        _SetIndex(-1);
    }

    private void _SetIndex(int pSeed)
    {
        mStateIdx = pSeed >= 0 ? pSeed % cStateCount : Random.Shared.Next(cStateCount);
        Backup();
    }

    /// <summary>One draw of the WELL512 generator.</summary>
    public uint Generate()
    {
        uint[] states = mStates;
        int i = mStateIdx;
        uint a = states[i];
        uint c = states[(i + 13) & 15];
        uint b = a ^ c ^ (a << 16) ^ (c << 15);
        c = states[(i + 9) & 15];
        c ^= c >> 11;
        a = states[i] = b ^ c;
        uint d = a ^ ((a << 5) & 0xDA442D20);

        i = mStateIdx = (i + 15) & 15;
        a = states[i];
        return states[i] = a ^ b ^ d ^ (a << 2) ^ (b << 18) ^ (c << 28);
    }

    /// <summary>From 0 up to, but without, a range above 0. Always draws.</summary>
    public int Range(int pRange) => (int)(Generate() % (long)pRange);

    /// <summary>From min up to, but without, max. Without a number between them it is min, and nothing is drawn.</summary>
    public int Range(int pMin, int pMax) => pMax <= pMin ? pMin : pMin + Range(pMax - pMin);

    /// <summary>As even as <see cref="Range(int, int)"/>, whatever the name says.</summary>
    public int NormalDistributionRange(int pMin, int pMax) => Range(pMin, pMax);

    /// <summary>A chance of so many in the range. No chance draws nothing; certainty does.</summary>
    public bool CheckProb(int pProb, int pRange = 10_000) => pProb >= 1 && Range(pRange) < pProb;

    /// <summary>An index by weight, or -1 without weights. Always draws.</summary>
    public int RandomIndex(ReadOnlySpan<int> pWeights)
    {
        int sum = 0;
        foreach (int weight in pWeights)
            sum += weight;

        int left = Range(pWeights.IsEmpty ? 1 : sum);
        for (int i = 0; i < pWeights.Length; i++)
        {
            if (left < pWeights[i])
                return i;
            left -= pWeights[i];
        }
        return -1;
    }

    /// <summary>The numbers from min on in a drawn order.</summary>
    public void RandomNotOverlap(int pMin, int pMax, out int[] oValues)
    {
        oValues = new int[Math.Abs(pMax - pMin)];
        for (int i = 0; i < oValues.Length; i++)
            oValues[i] = pMin + i;
        for (int i = 0; i < oValues.Length; i++)
        {
            int other = Range(0, pMax - pMin);
            (oValues[i], oValues[other]) = (oValues[other], oValues[i]);
        }
    }

    public void Backup()
    {
        aSignedStates.CopyTo(aSeedStates ??= new int[cStateCount]);
        aSeedStateIdx = mStateIdx;
    }

    public void LoadBackup()
    {
        aSeedStates.CopyTo(aSignedStates);
        mStateIdx = aSeedStateIdx;
    }
}
