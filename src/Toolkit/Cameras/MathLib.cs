/*
 * Stateless helpers that treat directions as headings on the ground plane, so height plays no part
 * in them. The y of a Vector2 stands for the world's z. The zoom code uses the rectangle
 * interpolation to blend its view areas.
 */
namespace Climbrace.Toolkit;

/// <summary>Converts between directions, rotations and yaw angles (degrees from forward towards right).</summary>
public static class MathLib
{
    public const float cPI = MathUtil.cPI;
    public const float cTwoPI = MathUtil.cTwoPI;

    /// <summary>
    /// Keeps only the yaw; pitch and roll are dropped.
    /// </summary>
    public static float GetDirectionY(Quaternion pRotation) => pRotation.ToEuler().Y;
    public static float GetDirectionY(CoordXZ pCoord) => MathUtil.GetDirectionY(CoordXZ.ToVectorXZ(pCoord));
    /// <summary>
    /// For example, (0, 1) is forward and gives 0 degrees, and (1, 0) is right and gives 90.
    /// </summary>
    public static float GetDirectionY(Vector2 pDirection) => MathUtil.GetDirectionY(new(pDirection.X, 0, pDirection.Y));
    public static float GetDirectionY(Vector3 pDirection) => MathUtil.GetDirectionY(pDirection);

    public static Quaternion GetRotation(float pDirectionY) => Quaternion.FromEuler(new(0, pDirectionY, 0));
    public static Quaternion GetRotation(CoordXZ pCoord) => Quaternion.LookRotation(CoordXZ.ToWorld(pCoord));
    public static Quaternion GetRotation(Vector2 pDirection) =>
        Quaternion.LookRotation(new(pDirection.X, 0, pDirection.Y));
    /// <summary>
    /// Without its height, a vertical direction has no heading left, so pass one with a horizontal
    /// part.
    /// </summary>
    public static Quaternion GetRotation(Vector3 pDirection) => Quaternion.LookRotation(pDirection with { Y = 0 });

    /// <summary>Interpolates each edge separately. The factor is clamped to 0 to 1.</summary>
    public static RectF Lerp(RectF pFrom, RectF pTo, float pFactor)
    {
        float factor = Math.Clamp(pFactor, 0, 1);
        // A left edge going from -10 to -50 is at -20 for a factor of .25.
        return RectF.Between(
            float.Lerp(pFrom.Left, pTo.Left, factor),
            float.Lerp(pFrom.Bottom, pTo.Bottom, factor),
            float.Lerp(pFrom.Right, pTo.Right, factor),
            float.Lerp(pFrom.Top, pTo.Top, factor));
    }
}
