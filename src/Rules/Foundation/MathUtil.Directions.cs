namespace Climbrace.Rules.Foundation;

// Directions and distances. A yaw is measured from the forward axis towards the right one.
public static partial class MathUtil
{
    private const int cQ15Half = 1 << 14;
    private const float cRadianToDegree = 57.29578f;

    /// <summary>
    /// The angle of (x, y) in degrees from the x axis towards the y axis. Accurate to about one degree while the
    /// smaller component is below 65536. Directions just below the x axis give negative angles.
    /// </summary>
    public static int RoughAtan2(int pY, int pX)
    {
        if (pY == pX)
            return pX > 0 ? 45 : pX < 0 ? 225 : 0;

        // Q15 fixed point, where 32768 is a half turn. Dividing the smaller component by the larger keeps the ratio
        // below 1.
        bool isFlat = _Abs(pX) > _Abs(pY);
        int ratio = isFlat ? _DivideQ15(pY, pX) : _DivideQ15(pX, pY);
        int angle = _MultiplyQ15(11039 - _MultiplyQ15(_Abs(ratio), 2847), ratio);

        int halfTurns = isFlat
            ? angle + (pX > 0 ? 0 : 2 * cQ15Half)
            : (pY > 0 ? cQ15Half : 3 * cQ15Half) - angle;
        return halfTurns * 180 / (2 * cQ15Half);
    }

    // Math.Abs throws for int.MinValue, which must wrap here.
    private static int _Abs(int pValue) => pValue < 0 ? -pValue : pValue;

    /// <summary>Rounds to the nearest value, and down on a tie.</summary>
    private static int _MultiplyQ15(int pA, int pB)
    {
        int product = pA * pB;
        return (product & 0x7fff) == cQ15Half ? product >> 15 : (product + cQ15Half) >> 15;
    }

    private static int _DivideQ15(int pA, int pB) => (pA << 15) / pB;

    /// <summary>The octant of a direction, 0 to 7, clockwise from forward.</summary>
    public static int GetDirectionIndex8(float pX, float pY) => _DirectionIndex8(pX, pY);
    public static int GetDirectionYIndex8(int pX, int pY) => _DirectionIndex8(pX, pY);

    private static int _DirectionIndex8<T>(T pX, T pY) where T : INumber<T> => (pX >= T.Zero, pY >= T.Zero) switch
    {
        (true, true) => pY > pX ? 0 : pY > T.Zero ? 1 : 2,
        (true, false) => pX > -pY ? 2 : pX > T.Zero ? 3 : 4,
        (false, false) => pX < pY ? 4 : 5,
        (false, true) => -pX > pY ? 6 : 7,
    };

    public static float GetDirectionY(Vector3 pDirection) => MathF.Atan2(pDirection.X, pDirection.Z) * cRadianToDegree;

    public static Quaternion GetDirectionYRotation(Vector3 pDirection) =>
        Quaternion.FromEuler(new(0, GetDirectionY(pDirection), 0));

    /// <summary>The angle between two unit vectors, in degrees.</summary>
    public static float GetAngle(Vector2 pA, Vector2 pB) => MathF.Acos(Vector2.Dot(pA, pB)) * 57.295776f;

    /// <summary>The angle from one direction to the other around an axis, from 0 to 360 degrees.</summary>
    public static float ContAngle(Vector3 pSourceDir, Vector3 pTargetDir, Vector3 pPivotVec)
    {
        float angle = Rotations.Angle(pSourceDir, pTargetDir);
        if (Vector3.Dot(Vector3.Cross(pSourceDir, pTargetDir), pPivotVec) < 0)
            angle = 360 - angle;
        return angle > 359.9999f ? angle - 360 : angle;
    }

    /// <summary>The distance from a point to the line ax + by + c = 0.</summary>
    public static float PointToLineDistance(float pX, float pY, float pA, float pB, float pC) =>
        MathF.Abs(pX * pA + pY * pB + pC) / MathF.Sqrt(pA * pA + pB * pB);

    public static float PointToLineSegmentDistance(int pPX, int pPY, int pX1, int pY1, int pX2, int pY2)
    {
        var point = new Vector2(pPX - pX1, pPY - pY1);
        var line = new Vector2(pX2 - pX1, pY2 - pY1);
        if (line == Vector2.Zero)
            return point.Length();

        float along = Vector2.Dot(point, line) / line.LengthSquared();
        return along > 1 ? new Vector2(pPX - pX2, pPY - pY2).Length()
            : along < 0 ? point.Length()
            : Vector2.Distance(point, line * along);
    }
}
