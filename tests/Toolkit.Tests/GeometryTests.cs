/*
 * Pins down the conventions of the geometry helpers: grid and world coordinates, yaw angles,
 * rectangle interpolation and bit masks. These are plain calculations, so no host or scene is
 * started. Callers that mix the angle conventions get mirrored or turned results, which makes the
 * exact numbers here worth keeping.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class GeometryTests
{
    [Fact]
    public void GridRowsRunAlongTheZAxis()
    {
        // A world unit is 100 cells; the row comes from Z, the column from X, and height is lost,
        // so the way back gives 0.
        Assert.Equal(new RowCol(300, 150), RowCol.ToRowCol(new(1.5f, 9, 3)));
        Assert.Equal(new Vector3(1.5f, 0, 3), RowCol.ToWorld(new(300, 150)));
        // This angle runs from the columns toward the rows, so 90 points along the rows, whereas
        // GetDirectionY gives 90 for a pure column offset.
        Assert.Equal(new RowCol(10, 0), RowCol.GetDirectionVector(90, 10.5f));
        Assert.Equal(90, RowCol.GetDirectionY(new RowCol(0, 3)), 1e-3f);
        Assert.Equal(90, RowCol.GetDirectionY(RowCol.GetRotation(new RowCol(0, 3))), 1e-3f);
        Assert.Equal(270, RowCol.GetDirectionY(RowCol.GetRotation(Vector2.UnitX)), 1e-3f);
    }

    [Theory]
    [InlineData(0, 1, 0), InlineData(1, 0, 90), InlineData(0, -1, 180), InlineData(-1, 0, 270)]
    public void AYawAndItsRotationAgree(int x, int z, float yaw)
    {
        Quaternion[] rotations =
        [
            MathLib.GetRotation(yaw),
            MathLib.GetRotation(new CoordXZ(x, z)),
            MathLib.GetRotation(new Vector3(x, 5, z)),
        ];
        foreach (var rotation in rotations)
            Assert.Equal(yaw, MathLib.GetDirectionY(rotation), 1e-3f);
        // Normalized first, so that an angle such as -90 compares equal to 270.
        Assert.Equal(yaw, MathUtil.AbsDegree(MathLib.GetDirectionY(new Vector2(x, z))), 1e-3f);
    }

    [Fact]
    public void RectangleEdgesAreInterpolatedWithAClampedFactor()
    {
        RectF from = new(0, 0, 10, 10), to = new(10, 20, 0, 10);
        Assert.Equal(new(5, 10, 5, 10), MathLib.Lerp(from, to, .5f));
        // A factor of 2 is treated as 1.
        Assert.Equal(to, MathLib.Lerp(from, to, 2));
    }

    [Fact]
    public void BitIndicesWrapAround()
    {
        uint mask = 0;
        // Indices count modulo 32: 33 sets bit 1 and -1 sets bit 31.
        BitMask.SetBit(ref mask, 33);
        BitMask.SetBit(ref mask, -1);
        Assert.Equal(0x8000_0002, mask);
        BitMask.ResetBit(ref mask, 31);
        Assert.True(BitMask.CheckBit(mask, 1) && !BitMask.CheckBit(mask, 31));
    }
}
