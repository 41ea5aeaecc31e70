/*
 * Provides angle maths in whole degrees, float degrees and radians. Sines, cosines and tangents
 * come from tables in thousandths, built once when the class is initialised. Most other methods
 * first bring their angles into a single turn with AbsDegree or AbsRadian, because _ShortestTurn
 * and _Lerp correct by one full turn at most. The Approach methods take the signed turn from
 * DegreeVector or RadianVector and limit it to one step.
 */
namespace Climbrace.Rules.Foundation;

// Angles. The float and integer versions agree: a half turn is -180 in either direction.
public static partial class MathUtil
{
    public const int cMilliSin45 = 707;
    public const int cMilliCos45 = 707;
    public const int cMilliTan45 = 1000;
    public const int cMilliSin135 = 707;
    public const int cMilliCos135 = -707;
    public const int cMilliTan135 = -1;

    private static readonly int[] mSinMill = _BuildTable(Math.Sin);
    private static readonly int[] mCosMill = _BuildTable(Math.Cos);
    private static readonly int[] mTanMill = _BuildTable(Math.Tan);

    private static int[] _BuildTable(Func<double, double> pFunction)
    {
        int[] table = new int[360];
        for (int degree = 0; degree < table.Length; degree++)
        {
            double milli = pFunction(degree * Math.PI / 180) * 1000;
            // The cast truncates towards zero, so sin(45) is stored as 707. C# gives no fixed
            // result for casting a double that is out of range, hence the explicit int.MinValue,
            // which tan(270) gets as well.
            table[degree] = Math.Abs(milli) < int.MaxValue ? (int)milli : int.MinValue; // tan(90) overflows
        }
        return table;
    }

    /// <summary>
    /// AbsDegree makes any angle a valid index: -90 reads entry 270 and gives -1000.
    /// </summary>
    public static int MilliSin(int pDegree) => mSinMill[AbsDegree(pDegree)];
    public static int MilliCos(int pDegree) => mCosMill[AbsDegree(pDegree)];
    public static int MilliTan(int pDegree) => mTanMill[AbsDegree(pDegree)];

    /// <summary>Normalises an angle to the range 0 to 359.</summary>
    public static int AbsDegree(int pDegree)
    {
        // The remainder takes the sign of the dividend: -450 leaves -90, which becomes 270.
        int remainder = pDegree % 360;
        return remainder < 0 ? remainder + 360 : remainder;
    }

    public static float AbsDegree(float pDegree) => _Wrap(pDegree, 360);
    public static float AbsRadian(float pRadian) => _Wrap(pRadian, cTwoPI);

    /// <summary>
    /// The cast drops the whole turns towards zero, so a negative angle needs one more turn added:
    /// -450 becomes -90, then 270.
    /// </summary>
    private static float _Wrap(float pAngle, float pFull) =>
        pAngle < 0 ? pAngle - (int)(pAngle / pFull) * pFull + pFull
        : pAngle >= pFull ? pAngle - (int)(pAngle / pFull) * pFull
        : pAngle;

    /// <summary>
    /// Needs no normalising, since whole turns leave a remainder of 0 in either sign: 370 equals
    /// 10.
    /// </summary>
    public static bool CheckEqualDegree(int pLeftDegree, int pRightDegree) => (pLeftDegree - pRightDegree) % 360 == 0;

    /// <summary>The shortest signed rotation from one angle to the other.</summary>
    public static int DegreeVector(int pSrcDegree, int pDstDegree) =>
        _ShortestTurn(AbsDegree(pSrcDegree), AbsDegree(pDstDegree), 180, 360);
    public static float DegreeVector(float pSrcDegree, float pDstDegree) =>
        _ShortestTurn(AbsDegree(pSrcDegree), AbsDegree(pDstDegree), 180, 360);
    public static float RadianVector(float pSrcRadian, float pDstRadian) =>
        _ShortestTurn(AbsRadian(pSrcRadian), AbsRadian(pDstRadian), cPI, cTwoPI);

    /// <summary>
    /// Expects both angles within one turn. From 350 to 10 gives 10 + 360 - 350 = 20, and the
    /// reverse gives -20. The first test includes the half turn and the second does not, which
    /// makes both 0 to 180 and 180 to 0 come out as -180.
    /// </summary>
    private static T _ShortestTurn<T>(T pSrc, T pDst, T pHalf, T pFull) where T : INumber<T> =>
        pDst > pSrc && pDst - pSrc >= pHalf ? pDst - (pSrc + pFull)
        : pSrc - pDst > pHalf ? pDst + pFull - pSrc
        : pDst - pSrc;

    /// <summary>Interpolates between two angles along the shorter arc, in whole degrees.</summary>
    public static int RoughLerpDegree(int pSrcDegree, int pDstDegree, int pLerpFactor, int pLerpBase)
    {
        // The factor is not clamped; the single wrap at the end of each branch is enough only
        // while it lies between 0 and pLerpBase.
        int from = AbsDegree(pSrcDegree);
        int delta = AbsDegree(pDstDegree) - from;
        // The direct way is the long one, so go down through 0: from 10 to 350 at 3/4 gives 10 -
        // 15 = -5, then 355.
        if (delta > 180)
        {
            int angle = from + (delta - 360) * pLerpFactor / pLerpBase;
            return angle < 0 ? angle + 360 : angle;
        }
        // The mirror case goes up through 360: from 350 to 10 at 1/2 gives 360, then 0.
        if (delta < -180)
        {
            int angle = from + (delta + 360) * pLerpFactor / pLerpBase;
            return angle >= 360 ? angle - 360 : angle;
        }
        // An exact half turn also lands here and keeps its sign, unlike in DegreeVector: 0 to 180
        // at 1/2 gives 90.
        return from + delta * pLerpFactor / pLerpBase;
    }

    public static float LerpDegree(float pSrcDegree, float pDstDegree, float pFactor) =>
        _Lerp(AbsDegree(pSrcDegree), AbsDegree(pDstDegree), pFactor, 180, 360);

    public static float LerpRadian(float pSrcRadian, float pDstRadian, float pFactor) =>
        _Lerp(AbsRadian(pSrcRadian), AbsRadian(pDstRadian), pFactor, cPI, cTwoPI);

    /// <summary>
    /// Follows the same three cases as RoughLerpDegree without rounding to whole degrees: 350 to 10
    /// at .75 gives 365, then 5.
    /// </summary>
    private static float _Lerp(float pSrc, float pDst, float pFactor, float pHalf, float pFull)
    {
        if (pDst - pSrc > pHalf)
        {
            float angle = pSrc + (pDst - pFull - pSrc) * pFactor;
            return angle < 0 ? angle + pFull : angle;
        }
        if (pSrc - pDst > pHalf)
        {
            float angle = pSrc + (pDst + pFull - pSrc) * pFactor;
            return angle >= pFull ? angle - pFull : angle;
        }
        return pSrc + (pDst - pSrc) * pFactor;
    }

    /// <summary>
    /// Moves an angle one step towards a target. Once reached, the target is returned as given, without normalising it.
    /// </summary>
    public static int ApproachDegree(int pSrcDegree, int pDstDegree, int pApproachDegree)
    {
        // The step must not be negative. From 350 to 10, a step of 5 gives 355, while a step of 30
        // covers the turn of 20 and gives 10. An exact half turn runs downwards: 0 to 180 by 10
        // gives 350.
        int turn = DegreeVector(pSrcDegree, pDstDegree);
        return turn > pApproachDegree ? AbsDegree(pSrcDegree + pApproachDegree)
            : turn < -pApproachDegree ? AbsDegree(pSrcDegree - pApproachDegree)
            : pDstDegree;
    }

    public static float ApproachDegree(float pSrcDegree, float pDstDegree, float pApproachDegree)
    {
        float turn = DegreeVector(pSrcDegree, pDstDegree);
        return turn > pApproachDegree ? AbsDegree(pSrcDegree + pApproachDegree)
            : turn < -pApproachDegree ? AbsDegree(pSrcDegree - pApproachDegree)
            : pDstDegree;
    }

    /// <summary>
    /// Moves an angle one step towards a target. Unlike the degree versions, it always normalises the result.
    /// </summary>
    public static float ApproachRadian(float pSrcRadian, float pDstRadian, float pApproachRadian)
    {
        float turn = RadianVector(pSrcRadian, pDstRadian);
        // Limits the turn to one step either way. The last step adds the remaining turn instead of
        // returning the target, so the result can differ from it by float rounding.
        float step = turn > pApproachRadian ? pApproachRadian : turn < -pApproachRadian ? -pApproachRadian : turn;
        return AbsRadian(pSrcRadian + step);
    }
}
