/*
 * Holds ground-plane coordinates and borrows the harder maths from CoordXY by letting z play the
 * part of y. Magnitudes, directions, rotation, interpolation, parsing, hashing and text go through
 * aAsXY or the private constructor, so a change to those CoordXY methods changes this type too.
 * Operators, Min, Max and the vector conversions are written out here and must be kept in step by
 * hand.
 */
namespace Climbrace.Rules.Foundation;

/// <summary>
/// A point or vector in the ground plane, in thousandths of a world unit. It shares the arithmetic of
/// <see cref="CoordXY"/>.
/// </summary>
public record struct CoordXZ
{
    public const float cToCoord = CoordXY.cToCoord;
    public const float cToWorld = CoordXY.cToWorld;

    public static readonly CoordXZ zero;
    public static readonly CoordXZ MinValue = new(int.MinValue, int.MinValue);
    public static readonly CoordXZ MaxValue = new(int.MaxValue, int.MaxValue);

    public int x;
    public int z;

    public CoordXZ(int pX, int pZ)
    {
        x = pX;
        z = pZ;
    }

    /// <summary>
    /// The way back from CoordXY results: y is stored as z.
    /// </summary>
    private CoordXZ(CoordXY pCoord) : this(pCoord.x, pCoord.y)
    {
    }

    /// <summary>
    /// Builds a copy, so nothing done to the result reaches this value.
    /// </summary>
    private readonly CoordXY aAsXY => new(x, z);

    public static CoordXZ operator -(CoordXZ pA) => new(-pA.x, -pA.z);
    public static CoordXZ operator +(CoordXZ pA, CoordXZ pB) => new(pA.x + pB.x, pA.z + pB.z);
    public static CoordXZ operator -(CoordXZ pA, CoordXZ pB) => new(pA.x - pB.x, pA.z - pB.z);
    public static CoordXZ operator *(int pFactor, CoordXZ pA) => new(pFactor * pA.x, pFactor * pA.z);
    public static CoordXZ operator *(CoordXZ pA, int pFactor) => pFactor * pA;
    /// <summary>
    /// Truncates towards zero per component, and a zero divisor throws.
    /// </summary>
    public static CoordXZ operator /(CoordXZ pA, int pDivisor) => new(pA.x / pDivisor, pA.z / pDivisor);

    public static CoordXZ Max(CoordXZ pA, CoordXZ pB) => new(Math.Max(pA.x, pB.x), Math.Max(pA.z, pB.z));
    public static CoordXZ Min(CoordXZ pA, CoordXZ pB) => new(Math.Min(pA.x, pB.x), Math.Min(pA.z, pB.z));

    // The vector conversions do not scale; ToCoord and ToWorld do.
    public static CoordXZ FromVector2(Vector2 pVector) => new((int)pVector.X, (int)pVector.Y);
    /// <summary>
    /// Takes z from the vector's Y, for vectors that hold the plane flat; FromVectorXZ takes it
    /// from Z and drops the height.
    /// </summary>
    public static CoordXZ FromVectorXY(Vector3 pVector) => new((int)pVector.X, (int)pVector.Y);
    public static CoordXZ FromVectorXZ(Vector3 pVector) => new((int)pVector.X, (int)pVector.Z);
    public static Vector2 ToVector2(CoordXZ pCoord) => new(pCoord.x, pCoord.z);
    public static Vector3 ToVectorXY(CoordXZ pCoord) => new(pCoord.x, pCoord.z, 0);
    public static Vector3 ToVectorXZ(CoordXZ pCoord) => new(pCoord.x, 0, pCoord.z);

    /// <summary>
    /// The height is lost: world (1.5, 2, -0.5) becomes (1500,-500), and ToWorld needs the 2 passed
    /// again to restore it.
    /// </summary>
    public static CoordXZ ToCoord(Vector3 pWorld) => FromVectorXZ(pWorld * cToCoord);
    public static Vector3 ToWorld(CoordXZ pCoord, float pWorldY = 0) =>
        new(pCoord.x * cToWorld, pWorldY, pCoord.z * cToWorld);

    /// <summary>
    /// Carries the same limit as in CoordXY: lengths above 46340 do not fit the squared sum.
    /// </summary>
    public readonly int SqrMagnitude() => aAsXY.SqrMagnitude();
    public readonly int RoughMagnitude() => aAsXY.RoughMagnitude();

    /// <summary>Degrees from the z axis towards the x axis.</summary>
    public readonly int RoughDirectionY() => aAsXY.RoughDirectionY();

    /// <summary>
    /// Replaces this value in place, so a call on a readonly field or a property's result changes
    /// only a copy.
    /// </summary>
    public void RoughNormalize(int pSize) => this = RoughNormalize(this, pSize);
    /// <summary>
    /// A zero vector points along z by convention of the arctangent, so it becomes (0,pSize).
    /// </summary>
    public static CoordXZ RoughNormalize(CoordXZ pCoord, int pSize) =>
        RoughDirectionVector(pCoord.RoughDirectionY(), pSize);

    public static CoordXZ RoughDirectionVector(int pDirectionY, int pSize) =>
        new(CoordXY.RoughDirectionVector(pDirectionY, pSize));
    /// <summary>
    /// Positive degrees turn from z towards x: (0,1000) turned by 90 gives (1000,0).
    /// </summary>
    public static CoordXZ RoughRotationVector(CoordXZ pCoord, int pDegree) =>
        new(CoordXY.RoughRotationVector(pCoord.aAsXY, pDegree));

    /// <summary>
    /// The factor is not clamped, so one outside 0 to pBase extrapolates, and a zero pBase throws.
    /// Lerp clamps its factor to 0 to 1.
    /// </summary>
    public static CoordXZ RoughLerp(CoordXZ pFrom, CoordXZ pTo, int pFactor, int pBase) =>
        new(CoordXY.RoughLerp(pFrom.aAsXY, pTo.aAsXY, pFactor, pBase));

    public static CoordXZ Lerp(CoordXZ pFrom, CoordXZ pTo, float pFactor) =>
        new(CoordXY.Lerp(pFrom.aAsXY, pTo.aAsXY, pFactor));

    public void Parse(string pText) => this = NewParse(pText);

    /// <summary>Parses "(x,z)" and throws on malformed input.</summary>
    public static CoordXZ NewParse(string pText) => new(CoordXY.NewParse(pText));

    public override readonly int GetHashCode() => aAsXY.GetHashCode();
    public override readonly string ToString() => aAsXY.ToString();

    /// <summary>Always returns an empty string: format strings are not supported.</summary>
    public readonly string ToString(string pFormat) => "";
}
