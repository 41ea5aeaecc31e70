/*
 * Holds a ground position as two whole numbers, so that cells can be added, compared and hashed
 * exactly. ToRowCol and ToWorld lead from world space and back, with col along x and row along z;
 * the height is not part of a cell. Directions and rotations of a cell are worked out by MathLib,
 * which gets col as x and row as the second ground axis. The fields can be changed, but each copy
 * of the struct changes on its own.
 */
namespace Climbrace.Toolkit;

/// <summary>A cell of the ground grid, in hundredths of a world unit. Columns run to the right, rows forward.</summary>
public record struct RowCol
{
    /// <summary>
    /// This factor and the next are reciprocals and must change together, or a trip through
    /// ToRowCol and ToWorld would change the scale.
    /// </summary>
    public const float cToRowCol = 100;
    public const float cToWorld = .01f;

    public static readonly RowCol zero;

    public int row;
    public int col;

    public RowCol(int pRow, int pCol)
    {
        row = pRow;
        col = pCol;
    }

    public static RowCol operator -(RowCol pA) => new(-pA.row, -pA.col);
    public static RowCol operator +(RowCol pA, RowCol pB) => new(pA.row + pB.row, pA.col + pB.col);
    public static RowCol operator -(RowCol pA, RowCol pB) => new(pA.row - pB.row, pA.col - pB.col);
    public static RowCol operator *(int pFactor, RowCol pA) => new(pFactor * pA.row, pFactor * pA.col);
    public static RowCol operator *(RowCol pA, int pFactor) => pFactor * pA;
    /// <summary>
    /// Each part is cut toward zero, so (7,-7) / 2 gives (3,-3). A divisor of 0 throws.
    /// </summary>
    public static RowCol operator /(RowCol pA, int pDivisor) => new(pA.row / pDivisor, pA.col / pDivisor);

    /// <summary>
    /// Rows and columns are compared separately, so the result can differ from both inputs: (1,5)
    /// and (4,2) give (4,5).
    /// </summary>
    public static RowCol Max(RowCol pA, RowCol pB) => new(Math.Max(pA.row, pB.row), Math.Max(pA.col, pB.col));
    public static RowCol Min(RowCol pA, RowCol pB) => new(Math.Min(pA.row, pB.row), Math.Min(pA.col, pB.col));

    // The vector conversions do not scale; ToRowCol and ToWorld do.
    public static RowCol FromVector2(Vector2 pVector) => new((int)pVector.Y, (int)pVector.X);
    public static RowCol FromVectorXY(Vector3 pVector) => new((int)pVector.Y, (int)pVector.X);
    public static RowCol FromVectorXZ(Vector3 pVector) => new((int)pVector.Z, (int)pVector.X);
    public static Vector2 ToVector2(RowCol pCell) => new(pCell.row, pCell.col);
    public static Vector3 ToVectorXY(RowCol pCell) => new(pCell.row, pCell.col, 0);
    public static Vector3 ToVectorXZ(RowCol pCell) => new(pCell.row, 0, pCell.col);

    /// <summary>
    /// The cast cuts toward zero: x = 1.239 becomes col 123, and x = -0.005 becomes col 0.
    /// </summary>
    public static RowCol ToRowCol(Vector3 pWorld) => FromVectorXZ(pWorld * cToRowCol);
    public static Vector3 ToWorld(RowCol pCell, float pWorldY = 0) =>
        new(pCell.col * cToWorld, pWorldY, pCell.row * cToWorld);

    /// <summary>
    /// The sum is an int, which has room for cells up to 32767 (about 327 world units) on both axes
    /// at once.
    /// </summary>
    public static int SqrMagnitude(RowCol pCell) => pCell.row * pCell.row + pCell.col * pCell.col;
    /// <summary>
    /// The root is cut to a whole number, so (1,1) gives 1.
    /// </summary>
    public static int Magnitude(RowCol pCell) => (int)MathF.Sqrt(SqrMagnitude(pCell));

    public static float GetDirectionY(Quaternion pRotation) => MathLib.GetDirectionY(pRotation);
    public static float GetDirectionY(RowCol pCell) => MathLib.GetDirectionY(new Vector2(pCell.col, pCell.row));
    public static float GetDirectionY(Vector2 pDirection) => MathLib.GetDirectionY(pDirection);
    public static float GetDirectionY(Vector3 pDirection) => MathLib.GetDirectionY(pDirection);

    public static Quaternion GetRotation(float pDirectionY) => MathLib.GetRotation(pDirectionY);
    public static Quaternion GetRotation(RowCol pCell) => MathLib.GetRotation(ToWorld(pCell));

    // Unlike the cell overload, the vector overloads face away from the direction.
    public static Quaternion GetRotation(Vector2 pDirection) => MathLib.GetRotation(-pDirection);
    public static Quaternion GetRotation(Vector3 pDirection) => MathLib.GetRotation(-pDirection);

    public static RowCol GetDirectionVector(float pDirectionY, float pSize)
    {
        var (sin, cos) = MathF.SinCos(pDirectionY * .017453292f);
        return new((int)(pSize * sin), (int)(pSize * cos));
    }

    /// <summary>
    /// Built from the same two fields that the record's equality compares, so equal cells get equal
    /// hashes.
    /// </summary>
    public override readonly int GetHashCode() => new CoordXY(col, row).GetHashCode();
    public override readonly string ToString() => $"({row},{col})";

    /// <summary>Always returns an empty string: format strings are not supported.</summary>
    public readonly string ToString(string pFormat) => "";
}
