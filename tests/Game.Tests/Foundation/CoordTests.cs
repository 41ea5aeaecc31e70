/*
 * Pins down the integer coordinates CoordXY and CoordXZ: conversion from world units, text form,
 * equality and rough vector maths.
 */
namespace Climbrace.Game.Tests.Foundation;

public class CoordTests
{
    [Fact]
    public void AWorldPositionIsTruncatedToThousandths()
    {
        // Truncation goes towards zero: -0.0019 becomes -1, not -2.
        Assert.Equal(new CoordXY(1234, -1), CoordXY.ToCoord(new(1.2345f, -.0019f, 5)));
        Assert.Equal(new CoordXZ(1234, 5000), CoordXZ.ToCoord(new(1.2345f, -.0019f, 5)));
        Assert.Equal(new Vector3(1, 2, 4), CoordXY.ToWorld(new(1000, 4000), 2));
    }

    [Fact]
    public void ACoordinateIsParsedAndFormatted()
    {
        Assert.Equal(new CoordXY(12, -7), CoordXY.NewParse("(12,-7)"));
        Assert.Equal("(12,-7)", new CoordXZ(12, -7).ToString());
        Assert.Throws<FormatException>(() => CoordXY.NewParse("(12,x)"));
    }

    [Fact]
    public void CoordinatesWithTheSameHashAreNotEqual()
    {
        Assert.Equal(new CoordXY(0, 0).GetHashCode(), new CoordXY(-1, 1).GetHashCode());
        // The cast selects Equals(object), which must compare the fields and not the hash.
        Assert.False(new CoordXY(0, 0).Equals((object)new CoordXY(-1, 1)));
    }

    [Fact]
    public void MagnitudeAndDirectionUseIntegerMaths()
    {
        var vector = new CoordXY(300, 400);
        // The direction is measured from the Y axis: 36.87 degrees truncates to 36.
        Assert.Equal((500, 36), (vector.RoughMagnitude(), vector.RoughDirectionY()));
        vector.RoughNormaliye(1000);
        // The length is applied through that whole degree: sin 36 and cos 36 give 587 and 809, not
        // the exact 600 and 800.
        Assert.Equal(new CoordXY(587, 809), vector);
        Assert.Equal(new CoordXZ(100, 0), CoordXZ.RoughRotationVector(new(0, 100), 90));
        Assert.Equal(new CoordXY(-1, 3), new CoordXY(-5, 15) / 4);
    }
}
