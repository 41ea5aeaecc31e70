using System.Security.Cryptography;
using System.Text;

namespace Climbrace.Rules.Foundation;

/// <summary>
/// Integer maths that gives the same results on every device: 32-bit wrap-around and division towards zero.
/// "Rough" marks an approximation, "Milli" a value in thousandths.
/// </summary>
public static partial class MathUtil
{
    public const float cPI = 3.1415927f;
    public const float cTwoPI = 6.2831855f;
    public const float cMilliToSec = .001f;
    public const float cSecToMilli = 1000;
    public const float cMilliToMeter = .001f;
    public const float cMeterToMilli = 1000;
    public const float cCentiToMeter = .01f;
    public const float cMeterToCenti = 100;

    /// <summary>The square root rounded down; 0 for a negative value.</summary>
    public static int RoughSqrt(int pValue)
    {
        uint value = (uint)Math.Max(pValue, 0);
        uint root = 0;
        for (uint step = 1 << 15; step > 0; step >>= 1)
            if ((root + step) * (root + step) <= value)
                root += step;
        return (int)root;
    }

    public static int FastPow(int pX, int pY)
    {
        int result = 1;
        for (; pY > 0; pY >>= 1, pX *= pX)
            if ((pY & 1) == 1)
                result *= pX;
        return result;
    }

    public static int RoughLerp(int pFrom, int pTo, int pLerpFactor, int pLerpBase) =>
        pFrom + (pTo - pFrom) * pLerpFactor / pLerpBase;

    public static T Max<T>(T pA, T pB, T pC) where T : INumber<T> => T.Max(T.Max(pA, pB), pC);
    public static T Min<T>(T pA, T pB, T pC) where T : INumber<T> => T.Min(T.Min(pA, pB), pC);

    /// <summary>The smaller of the values that exceed the minimum, or the minimum if neither does.</summary>
    public static T GreaterThenMin<T>(T pA, T pB, T pMin) where T : INumber<T> =>
        pA <= pMin ? T.Max(pB, pMin)
        : pB <= pMin ? pA
        : T.Min(pA, pB);

    public static T GreaterThenZeroMin<T>(T pA, T pB) where T : INumber<T> => GreaterThenMin(pA, pB, T.Zero);

    public static float ApproachValue(float pSrcValue, float pDstValue, float pApproachValue) =>
        pDstValue - pSrcValue > pApproachValue ? pSrcValue + pApproachValue
        : pDstValue - pSrcValue < -pApproachValue ? pSrcValue - pApproachValue
        : pDstValue;

    public static bool IsBit(int pIndex, sbyte[] pBitList) => (pBitList[pIndex / 8] & 1 << pIndex % 8) != 0;
    public static void SetBit(int pIndex, sbyte[] pBitList) => pBitList[pIndex / 8] |= (sbyte)(1 << pIndex % 8);

    /// <summary>
    /// Picks a weighted random index, or -1 if there are no weights. For visuals only: a race must use its own
    /// generator.
    /// </summary>
    public static int RandomIndex(ReadOnlySpan<int> pProbs)
    {
        int sum = 0;
        foreach (int prob in pProbs)
            sum += prob;

        int remaining = HostRandom.Range(0, sum);
        for (int i = 0; i < pProbs.Length; i++)
        {
            if (remaining < pProbs[i])
                return i;
            remaining -= pProbs[i];
        }
        return -1;
    }

    /// <summary>The MD5 hash of the text in lower-case hexadecimal.</summary>
    public static string Md5Sum(string pText) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(pText)));
}
