namespace Climbrace.Rules.Foundation;

/// <summary>A point or way on the ground, in thousandths of a world unit. It reckons as <see cref="CoordXY"/> does.</summary>
public record struct CoordXZ
{
    public const float cToCoord = CoordXY.cToCoord, cToWorld = CoordXY.cToWorld;

    public static readonly CoordXZ zero, MinValue = new(int.MinValue, int.MinValue), MaxValue = new(int.MaxValue, int.MaxValue);

    public int x, z;

    public CoordXZ(int pX, int pZ) => (x, z) = (pX, pZ);

    private CoordXZ(CoordXY pUpright) : this(pUpright.x, pUpright.y)
    {
    }

    private readonly CoordXY aUpright => new(x, z);

    public static CoordXZ operator -(CoordXZ pA) => new(-pA.x, -pA.z);
    public static CoordXZ operator +(CoordXZ pA, CoordXZ pB) => new(pA.x + pB.x, pA.z + pB.z);
    public static CoordXZ operator -(CoordXZ pA, CoordXZ pB) => new(pA.x - pB.x, pA.z - pB.z);
    public static CoordXZ operator *(int pFactor, CoordXZ pA) => new(pFactor * pA.x, pFactor * pA.z);
    public static CoordXZ operator *(CoordXZ pA, int pFactor) => pFactor * pA;
    public static CoordXZ operator /(CoordXZ pA, int pDivisor) => new(pA.x / pDivisor, pA.z / pDivisor);

    public static CoordXZ Max(CoordXZ pA, CoordXZ pB) => new(Math.Max(pA.x, pB.x), Math.Max(pA.z, pB.z));
    public static CoordXZ Min(CoordXZ pA, CoordXZ pB) => new(Math.Min(pA.x, pB.x), Math.Min(pA.z, pB.z));

    // Without a scale.
    public static CoordXZ FromVector2(Vector2 pVector) => new((int)pVector.X, (int)pVector.Y);
    public static CoordXZ FromVectorXY(Vector3 pVector) => new((int)pVector.X, (int)pVector.Y);
    public static CoordXZ FromVectorXZ(Vector3 pVector) => new((int)pVector.X, (int)pVector.Z);
    public static Vector2 ToVector2(CoordXZ pCoord) => new(pCoord.x, pCoord.z);
    public static Vector3 ToVectorXY(CoordXZ pCoord) => new(pCoord.x, pCoord.z, 0);
    public static Vector3 ToVectorXZ(CoordXZ pCoord) => new(pCoord.x, 0, pCoord.z);

    public static CoordXZ ToCoord(Vector3 pWorld) => FromVectorXZ(pWorld * cToCoord);
    public static Vector3 ToWorld(CoordXZ pCoord, float pWorldY = 0) => new(pCoord.x * cToWorld, pWorldY, pCoord.z * cToWorld);

    public readonly int SqrMagnitude() => aUpright.SqrMagnitude();
    public readonly int RoughMagnitude() => aUpright.RoughMagnitude();

    /// <summary>Degrees from the z axis towards the x axis.</summary>
    public readonly int RoughDirectionY() => aUpright.RoughDirectionY();

    public void RoughNormalize(int pSize) => this = RoughNormalize(this, pSize);
    public static CoordXZ RoughNormalize(CoordXZ pCoord, int pSize) => RoughDirectionVector(pCoord.RoughDirectionY(), pSize);

    public static CoordXZ RoughDirectionVector(int pDirectionY, int pSize) => new(CoordXY.RoughDirectionVector(pDirectionY, pSize));
    public static CoordXZ RoughRotationVector(CoordXZ pCoord, int pDegree) => new(CoordXY.RoughRotationVector(pCoord.aUpright, pDegree));

    public static CoordXZ RoughLerp(CoordXZ pFrom, CoordXZ pTo, int pFactor, int pBase) =>
        new(CoordXY.RoughLerp(pFrom.aUpright, pTo.aUpright, pFactor, pBase));

    public static CoordXZ Lerp(CoordXZ pFrom, CoordXZ pTo, float pFactor) => new(CoordXY.Lerp(pFrom.aUpright, pTo.aUpright, pFactor));

    public void Parse(string pText) => this = NewParse(pText);

    /// <summary>Reads "(x,z)"; anything else fails.</summary>
    public static CoordXZ NewParse(string pText) => new(CoordXY.NewParse(pText));

    public override readonly int GetHashCode() => aUpright.GetHashCode();
    public override readonly string ToString() => aUpright.ToString();

    /// <summary>Always empty: a coordinate has no formats.</summary>
    public readonly string ToString(string pFormat) => "";
}
