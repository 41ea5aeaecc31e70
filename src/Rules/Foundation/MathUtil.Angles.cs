namespace Climbrace.Rules.Foundation;

// Angles. A float turn and an integer turn follow the same rules: a half turn counts as -180 from either side.
public static partial class MathUtil
{
    public const int cMilliSin45 = 707, cMilliCos45 = 707, cMilliTan45 = 1000;
    public const int cMilliSin135 = 707, cMilliCos135 = -707, cMilliTan135 = -1;

    private static readonly int[] mSinMill = _Table(Math.Sin);
    private static readonly int[] mCosMill = _Table(Math.Cos);
    private static readonly int[] mTanMill = _Table(Math.Tan);

    private static int[] _Table(Func<double, double> pFunction)
    {
        int[] table = new int[360];
        for (int degree = 0; degree < table.Length; degree++)
        {
            double milli = pFunction(degree * Math.PI / 180) * 1000;
            table[degree] = Math.Abs(milli) < int.MaxValue ? (int)milli : int.MinValue; // the tangent of a right angle
        }
        return table;
    }

    public static int MilliSin(int pDegree) => mSinMill[AbsDegree(pDegree)];
    public static int MilliCos(int pDegree) => mCosMill[AbsDegree(pDegree)];
    public static int MilliTan(int pDegree) => mTanMill[AbsDegree(pDegree)];

    /// <summary>From 0 to 359.</summary>
    public static int AbsDegree(int pDegree) => pDegree % 360 is var rest && rest < 0 ? rest + 360 : rest;
    public static float AbsDegree(float pDegree) => _Wrap(pDegree, 360);
    public static float AbsRadian(float pRadian) => _Wrap(pRadian, cTwoPI);

    private static float _Wrap(float pAngle, float pFull) =>
        pAngle < 0 ? pAngle - (int)(pAngle / pFull) * pFull + pFull
        : pAngle >= pFull ? pAngle - (int)(pAngle / pFull) * pFull
        : pAngle;

    public static bool CheckEqualDegree(int pLeftDegree, int pRightDegree) => (pLeftDegree - pRightDegree) % 360 == 0;

    /// <summary>The shorter turn from one direction to the other.</summary>
    public static int DegreeVector(int pSrcDegree, int pDstDegree) => _Turn(AbsDegree(pSrcDegree), AbsDegree(pDstDegree), 180, 360);
    public static float DegreeVector(float pSrcDegree, float pDstDegree) => _Turn(AbsDegree(pSrcDegree), AbsDegree(pDstDegree), 180, 360);
    public static float RadianVector(float pSrcRadian, float pDstRadian) => _Turn(AbsRadian(pSrcRadian), AbsRadian(pDstRadian), cPI, cTwoPI);

    private static T _Turn<T>(T pSrc, T pDst, T pHalf, T pFull) where T : INumber<T> =>
        pDst > pSrc && pDst - pSrc >= pHalf ? pDst - (pSrc + pFull)
        : pSrc - pDst > pHalf ? pDst + pFull - pSrc
        : pDst - pSrc;

    /// <summary>The way from one direction to the other, by the shorter side, in a whole number of degrees.</summary>
    public static int RoughLerpDegree(int pSrcDegree, int pDstDegree, int pLerpFactor, int pLerpBase)
    {
        int from = AbsDegree(pSrcDegree);
        int way = AbsDegree(pDstDegree) - from;
        if (way > 180)
            return from + (way - 360) * pLerpFactor / pLerpBase is var back && back < 0 ? back + 360 : back;
        if (way < -180)
            return from + (way + 360) * pLerpFactor / pLerpBase is var ahead && ahead >= 360 ? ahead - 360 : ahead;
        return from + way * pLerpFactor / pLerpBase;
    }

    public static float LerpDegree(float pSrcDegree, float pDstDegree, float pFactor) =>
        _Lerp(AbsDegree(pSrcDegree), AbsDegree(pDstDegree), pFactor, 180, 360);

    public static float LerpRadian(float pSrcRadian, float pDstRadian, float pFactor) =>
        _Lerp(AbsRadian(pSrcRadian), AbsRadian(pDstRadian), pFactor, cPI, cTwoPI);

    private static float _Lerp(float pSrc, float pDst, float pFactor, float pHalf, float pFull)
    {
        if (pDst - pSrc > pHalf)
            return pSrc + (pDst - pFull - pSrc) * pFactor is var back && back < 0 ? back + pFull : back;
        if (pSrc - pDst > pHalf)
            return pSrc + (pDst + pFull - pSrc) * pFactor is var ahead && ahead >= pFull ? ahead - pFull : ahead;
        return pSrc + (pDst - pSrc) * pFactor;
    }

    /// <summary>One step towards a direction. What is reached comes back as it was given, not reduced.</summary>
    public static int ApproachDegree(int pSrcDegree, int pDstDegree, int pApproachDegree)
    {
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

    /// <summary>Always reduced, unlike the degrees.</summary>
    public static float ApproachRadian(float pSrcRadian, float pDstRadian, float pApproachRadian)
    {
        float turn = RadianVector(pSrcRadian, pDstRadian);
        return AbsRadian(pSrcRadian + (turn > pApproachRadian ? pApproachRadian : turn < -pApproachRadian ? -pApproachRadian : turn));
    }
}
