using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Climbrace.Rules.Sim;

/// <summary>
/// The deterministic random generator of a race. All clients use the same seed and must consume the same numbers in the
/// same order, so it matters whether an operation consumes a number at all.
/// </summary>
public sealed class SyncRandom : IVuzaBackup
{
    public const int cStateCount = 16;

    /// <summary>The state at the last seeding or snapshot; null before the first seeding.</summary>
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

    /// <summary>Seeds the generator non-deterministically.</summary>
    public void Randomize()
    {
        foreach (ref uint state in mStates.AsSpan())
            state = (uint)RandomNumberGenerator.GetInt32(10_000);
        _SetIndex(-1);
    }

    private void _SetIndex(int pSeed)
    {
        mStateIdx = pSeed >= 0 ? pSeed % cStateCount : RandomNumberGenerator.GetInt32(cStateCount);
        Backup();
    }

    /// <summary>Returns the next number of the WELL512 generator.</summary>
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

    /// <summary>Returns a number in [0, range), where the range must be positive. Always consumes a number.</summary>
    public int Range(int pRange) => (int)(Generate() % (long)pRange);

    /// <summary>Returns a number in [min, max). For an empty range it returns min and consumes no number.</summary>
    public int Range(int pMin, int pMax) => pMax <= pMin ? pMin : pMin + Range(pMax - pMin);

    /// <summary>Despite its name, this is uniform like <see cref="Range(int, int)"/>.</summary>
    public int NormalDistributionRange(int pMin, int pMax) => Range(pMin, pMax);

    /// <summary>
    /// Returns true with probability prob / range. Consumes a number unless the probability is below 1.
    /// </summary>
    public bool CheckProb(int pProb, int pRange = 10_000) => pProb >= 1 && Range(pRange) < pProb;

    /// <summary>Picks a weighted random index, or -1 if there are no weights. Always consumes a number.</summary>
    public int RandomIndex(ReadOnlySpan<int> pWeights)
    {
        int sum = 0;
        foreach (int weight in pWeights)
            sum += weight;

        int remaining = Range(pWeights.IsEmpty ? 1 : sum);
        for (int i = 0; i < pWeights.Length; i++)
        {
            if (remaining < pWeights[i])
                return i;
            remaining -= pWeights[i];
        }
        return -1;
    }

    /// <summary>Returns the numbers in [min, max), shuffled.</summary>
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
