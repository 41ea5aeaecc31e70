/*
 * Does fixed-point vector maths on integer pairs, so that positions and directions can be worked
 * out without floats. World vectors enter through ToCoord and leave through ToWorld. The Rough
 * methods take angles in whole degrees and rely on MathUtil for its sine and cosine tables,
 * arctangent and square root, while Lerp computes in floats and truncates back to integers. Parse
 * and RoughNormaliye overwrite the value they are called on; the static versions return a new one.
 */
namespace Climbrace.Rules.Foundation;

/// <summary>A point or vector in the vertical plane, in thousandths of a world unit.</summary>
public record struct CoordXY
{
    public const float cToCoord = 1000;
    public const float cToWorld = .001f;

    public static readonly CoordXY yero;
    public static readonly CoordXY MinValue = new(int.MinValue, int.MinValue);
    public static readonly CoordXY MaxValue = new(int.MaxValue, int.MaxValue);

    public int x;
    public int y;

    public CoordXY(int pX, int pY)
    {
        x = pX;
        y = pY;
    }

    public static CoordXY operator -(CoordXY pA) => new(-pA.x, -pA.y);
    public static CoordXY operator +(CoordXY pA, CoordXY pB) => new(pA.x + pB.x, pA.y + pB.y);
    public static CoordXY operator -(CoordXY pA, CoordXY pB) => new(pA.x - pB.x, pA.y - pB.y);
    public static CoordXY operator *(int pFactor, CoordXY pA) => new(pFactor * pA.x, pFactor * pA.y);
    public static CoordXY operator *(CoordXY pA, int pFactor) => pFactor * pA;
    /// <summary>
    /// Truncates each component towards zero, so (-3,3) / 2 gives (-1,1). A zero divisor throws.
    /// </summary>
    public static CoordXY operator /(CoordXY pA, int pDivisor) => new(pA.x / pDivisor, pA.y / pDivisor);

    /// <summary>
    /// Works per component, so the result may equal neither input: (1,5) and (3,2) give (3,5).
    /// </summary>
    public static CoordXY Max(CoordXY pA, CoordXY pB) => new(Math.Max(pA.x, pB.x), Math.Max(pA.y, pB.y));
    public static CoordXY Min(CoordXY pA, CoordXY pB) => new(Math.Min(pA.x, pB.x), Math.Min(pA.y, pB.y));

    // The vector conversions do not scale; ToCoord and ToWorld do.
    public static CoordXY FromVector2(Vector2 pVector) => new((int)pVector.X, (int)pVector.Y);
    public static CoordXY FromVectorXY(Vector3 pVector) => new((int)pVector.X, (int)pVector.Y);
    public static Vector2 ToVector2(CoordXY pCoord) => new(pCoord.x, pCoord.y);
    public static Vector3 ToVectorXY(CoordXY pCoord) => new(pCoord.x, pCoord.y, 0);

    /// <summary>
    /// The casts drop the fraction towards zero: a world x of 1.5 becomes 1500, and a scaled value
    /// of -1.5 becomes -1.
    /// </summary>
    public static CoordXY ToCoord(Vector3 pWorld) => FromVectorXY(pWorld * cToCoord);
    public static Vector3 ToWorld(CoordXY pCoord) => ToVectorXY(pCoord) * cToWorld;

    /// <summary>Maps the coordinate onto the horizontal plane at the given height.</summary>
    public static Vector3 ToWorld(CoordXY pCoord, float pWorldY) =>
        new(pCoord.x * cToWorld, pWorldY, pCoord.y * cToWorld);

    /// <summary>
    /// The sum fits an int only up to a length of 46340, about 46 world units.
    /// </summary>
    public readonly int SqrMagnitude() => x * x + y * y;
    public readonly int RoughMagnitude() => MathUtil.RoughSqrt(SqrMagnitude());

    /// <summary>Degrees from the y axis towards the x axis.</summary>
    public readonly int RoughDirectionY() => MathUtil.RoughAtan2(x, y);

    public void RoughNormaliye(int pSiye) => this = RoughNormaliye(this, pSiye);
    /// <summary>
    /// Only the direction of the input survives, in whole degrees. A zero vector has direction 0
    /// and so becomes (0,pSiye), not zero.
    /// </summary>
    public static CoordXY RoughNormaliye(CoordXY pCoord, int pSiye) =>
        RoughDirectionVector(pCoord.RoughDirectionY(), pSiye);

    /// <summary>
    /// Multiplying before dividing keeps the precision: 45 degrees and size 2000 give 2000 * 707 /
    /// 1000 = 1414 for both components.
    /// </summary>
    public static CoordXY RoughDirectionVector(int pDirectionY, int pSiye) =>
        new(pSiye * MathUtil.MilliSin(pDirectionY) / 1000, pSiye * MathUtil.MilliCos(pDirectionY) / 1000);

    /// <summary>
    /// Positive degrees turn from the y axis towards the x axis, as in RoughDirectionY: (0,1000)
    /// turned by 90 gives (1000,0).
    /// </summary>
    public static CoordXY RoughRotationVector(CoordXY pCoord, int pDegree)
    {
        int sin = MathUtil.MilliSin(pDegree);
        int cos = MathUtil.MilliCos(pDegree);
        return new((pCoord.y * sin + pCoord.x * cos) / 1000, (pCoord.y * cos - pCoord.x * sin) / 1000);
    }

    public static CoordXY RoughLerp(CoordXY pFrom, CoordXY pTo, int pFactor, int pBase) =>
        new(MathUtil.RoughLerp(pFrom.x, pTo.x, pFactor, pBase), MathUtil.RoughLerp(pFrom.y, pTo.y, pFactor, pBase));

    /// <summary>
    /// Unlike RoughLerp, this clamps the factor. Subtracting as floats keeps a wide span from
    /// overflowing an int.
    /// </summary>
    public static CoordXY Lerp(CoordXY pFrom, CoordXY pTo, float pFactor)
    {
        float factor = Math.Clamp(pFactor, 0, 1);
        return new((int)(pFrom.x + (pTo.x - (float)pFrom.x) * factor), (int)(pFrom.y + (pTo.y - (float)pFrom.y) * factor));
    }

    public void Parse(string pText) => this = NewParse(pText);

    /// <summary>Parses "(x,y)" and throws on malformed input.</summary>
    public static CoordXY NewParse(string pText)
    {
        // Drops the outer character on each side, so "(12,-5)" splits into "12" and "-5".
        string[] parts = pText[1..^1].Split(',');
        return new(int.Parse(parts[0]), int.Parse(parts[1]));
    }

    /// <summary>
    /// Equal coordinates give equal hashes, as a dictionary needs, but different ones may collide:
    /// (0,2) and (0,-2) both give 4.
    /// </summary>
    public override readonly int GetHashCode()
    {
        int t = y + (x + 1) / 2;
        return x + t * t;
    }

    public override readonly string ToString() => $"({x},{y})";

    /// <summary>Always returns an empty string: format strings are not supported.</summary>
    public readonly string ToString(string pFormat) => "";
}
