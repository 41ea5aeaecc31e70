/*
 * Pins down the integer and float helpers of MathUtil with hand-checked values. The Rough and
 * Milli functions work in whole numbers and drop fractions, so the expected values are truncated
 * results, not rounded ones. Where a helper has degree, float and radian forms, one test runs them
 * on the same cases to keep them in step.
 */
namespace Climbrace.Game.Tests.Foundation;

public class MathUtilTests
{
    /// <summary>
    /// 46340 squared is the largest square that fits an int, so these cases guard against overflow
    /// near int.MaxValue. A negative input gives 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0), InlineData(1, 1), InlineData(3, 1), InlineData(4, 2), InlineData(-5, 0)]
    [InlineData(46340 * 46340 - 1, 46339), InlineData(46340 * 46340, 46340), InlineData(int.MaxValue, 46340)]
    public void TheSquareRootIsRoundedDown(int value, int root) => Assert.Equal(root, MathUtil.RoughSqrt(value));

    /// <summary>
    /// Overflow is expected, not an error: 2 to the power 31 wraps to int.MinValue and 2 to the
    /// power 32 to 0.
    /// </summary>
    [Theory]
    [InlineData(3, 0, 1), InlineData(3, 5, 243), InlineData(-2, 3, -8), InlineData(2, 31, int.MinValue)]
    [InlineData(2, 32, 0)]
    public void APowerWrapsAround(int x, int y, int power) => Assert.Equal(power, MathUtil.FastPow(x, y));

    /// <summary>
    /// Values are thousandths cut towards zero, so the tangent of 45 degrees comes out as 999. At
    /// 90 and 270 degrees, where the cosine is 0, the tangent is int.MinValue.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1000, 0), InlineData(1, 17, 999, 17), InlineData(6, 104, 994, 105), InlineData(30, 499, 866, 577)]
    [InlineData(45, 707, 707, 999), InlineData(60, 866, 500, 1732), InlineData(89, 999, 17, 57289)]
    [InlineData(90, 1000, 0, int.MinValue), InlineData(91, 999, -17, -57289), InlineData(120, 866, -499, -1732)]
    [InlineData(135, 707, -707, -1000), InlineData(150, 499, -866, -577), InlineData(180, 0, -1000, 0)]
    [InlineData(210, -500, -866, 577), InlineData(225, -707, -707, 999), InlineData(240, -866, -500, 1732)]
    [InlineData(270, -1000, 0, int.MinValue), InlineData(300, -866, 500, -1732), InlineData(315, -707, 707, -1000)]
    [InlineData(359, -17, 999, -17)]
    public void TrigonometricValuesAreTruncatedToThousandths(int degree, int sin, int cos, int tan)
    {
        // Whole turns must not matter: 30, -330 and 750 give the same values.
        foreach (int same in (int[])[degree, degree - 360, degree + 720])
            Assert.Equal((sin, cos, tan), (MathUtil.MilliSin(same), MathUtil.MilliCos(same), MathUtil.MilliTan(same)));
    }

    /// <summary>
    /// The arguments are y, then x. Results below the x axis can be negative: y -1 with x 2 gives
    /// -26, while the diagonal -1, 1 gives 315.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0), InlineData(5, 5, 45), InlineData(-5, -5, 225), InlineData(-1, 1, 315), InlineData(-1, 2, -26)]
    [InlineData(0, 1, 0), InlineData(1, 0, 90), InlineData(0, -1, 180), InlineData(-1, 0, 270), InlineData(1, 2, 26)]
    [InlineData(2, 1, 63), InlineData(1, -2, 153), InlineData(-2, -1, 243), InlineData(1000, 1732, 29)]
    public void RoughAtan2ReturnsWholeDegrees(int y, int x, int degree) =>
        Assert.Equal(degree, MathUtil.RoughAtan2(y, x));

    /// <summary>
    /// The result lies from -180 up to but not including 180, so a half turn is -180 in both
    /// directions.
    /// </summary>
    [Theory]
    [InlineData(0, 180, -180), InlineData(180, 0, -180), InlineData(350, 10, 20), InlineData(10, 350, -20)]
    [InlineData(-10, 370, 20), InlineData(0, 179, 179)]
    public void TheAngleDifferenceTakesTheShorterArc(int from, int to, int turn)
    {
        Assert.Equal(turn, MathUtil.DegreeVector(from, to));
        // The cast selects the float overload.
        Assert.Equal(turn, MathUtil.DegreeVector((float)from, to), 1e-3f);
        Assert.Equal(turn, MathUtil.RadianVector(from * MathF.PI / 180, to * MathF.PI / 180) * 180 / MathF.PI, 1e-3f);
    }

    /// <summary>
    /// From 10 to 350 the arc is -20; three quarters of it is -15, which leads to -5 and wraps to
    /// 355.
    /// </summary>
    [Theory]
    [InlineData(350, 10, 1, 2, 0), InlineData(10, 350, 3, 4, 355), InlineData(0, 180, 1, 2, 90)]
    [InlineData(180, 0, 1, 2, 90), InlineData(10, 100, 1, 4, 32)]
    public void AngleInterpolationTakesTheShorterArc(int from, int to, int factor, int divisor, int expected)
    {
        Assert.Equal(expected, MathUtil.RoughLerpDegree(from, to, factor, divisor));
        // The tolerance of one degree covers the fraction that the integer form drops, such as
        // 32.5 against 32.
        Assert.Equal(expected, MathUtil.LerpDegree(from, to, (float)factor / divisor), 1f);
    }

    /// <summary>
    /// A target within reach is returned as given, so 380 is not wrapped. Otherwise the step
    /// follows the shorter arc and wraps: 10 towards 300 by 20 gives 350.
    /// </summary>
    [Theory]
    [InlineData(0, 380, 30, 380), InlineData(0, 90, 30, 30), InlineData(10, 300, 5, 5), InlineData(350, 30, 20, 10)]
    [InlineData(10, 300, 20, 350)]
    public void ApproachingAnAngleStopsAtTheTarget(int from, int to, int step, int reached)
    {
        Assert.Equal(reached, MathUtil.ApproachDegree(from, to, step));
        Assert.Equal(reached, MathUtil.ApproachDegree((float)from, to, step));
        float radian = MathUtil.ApproachRadian(from * MathF.PI / 180, to * MathF.PI / 180, step * MathF.PI / 180);
        // The radian form does wrap a reached target, hence 380 is compared as 20.
        Assert.Equal(reached % 360, radian * 180 / MathF.PI, 1e-3f);
    }

    /// <summary>
    /// Sector 0 is +y and the numbers rise clockwise, with +x as 2, -y as 4 and -x as 6. The zero
    /// vector gives 2.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 2), InlineData(0, 1, 0), InlineData(1, 1, 1), InlineData(1, 0, 2), InlineData(2, -1, 2)]
    [InlineData(1, -2, 3), InlineData(0, -1, 4), InlineData(-2, -1, 4), InlineData(-1, -2, 5), InlineData(-1, -1, 5)]
    [InlineData(-2, 1, 6), InlineData(-1, 0, 6), InlineData(-1, 1, 7)]
    public void EveryDirectionMapsToItsOctant(int x, int y, int sector)
    {
        Assert.Equal(sector, MathUtil.GetDirectionYIndex8(x, y));
        Assert.Equal(sector, MathUtil.GetDirectionIndex8(x, y));
    }

    /// <summary>
    /// Returns the smaller of the values above the minimum, or the minimum itself when neither is
    /// above it.
    /// </summary>
    [Theory]
    [InlineData(1, 2, 0, 1), InlineData(2, -1, 0, 2), InlineData(-1, 2, 0, 2), InlineData(-1, -2, 0, 0)]
    [InlineData(3, 3, 3, 3)]
    public void GreaterThenMinIgnoresValuesUpToTheMinimum(int a, int b, int min, int smaller) =>
        Assert.Equal(smaller, MathUtil.GreaterThenMin(a, b, min));

    /// <summary>
    /// Beyond an end of the segment the distance is taken to that end: 14, -3 is 4 along and 3
    /// across from 10, 0, which makes 5.
    /// </summary>
    [Theory]
    [InlineData(3, 4, 4), InlineData(-3, 4, 5), InlineData(5, 7, 7), InlineData(14, -3, 5), InlineData(10, 0, 0)]
    public void SegmentDistanceIsMeasuredToTheNearestPoint(int x, int y, float distance) =>
        Assert.Equal(distance, MathUtil.PointToLineSegmentDistance(x, y, 0, 0, 10, 0), 1e-5f);

    [Fact]
    public void ContAngleCoversAFullCircleAroundItsAxis()
    {
        Assert.Equal(90, MathUtil.ContAngle(Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ), 1e-3f);
        // The axis gives the turn a sign, so swapping the vectors yields 270 instead of 90 again.
        Assert.Equal(270, MathUtil.ContAngle(Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ), 1e-3f);
    }

    [Fact]
    public void ABitListSpansSeveralBytes()
    {
        sbyte[] bits = [0, 0];
        // Bits 7 and 8 lie on either side of the byte boundary, and bit 7 is the sign bit of an
        // sbyte.
        MathUtil.SetBit(7, bits);
        MathUtil.SetBit(8, bits);
        Assert.Equal([7, 8], Enumerable.Range(0, 16).Where(i => MathUtil.IsBit(i, bits)));
        Assert.Throws<IndexOutOfRangeException>(() => MathUtil.SetBit(16, bits));
    }

    [Fact]
    public void RandomIndexPicksOnlyPositiveWeights()
    {
        Assert.Equal(1, MathUtil.RandomIndex([0, 5]));
        // With no positive weight there is nothing to pick, and the result is -1.
        Assert.Equal(-1, MathUtil.RandomIndex([0, 0]));
        Assert.Equal(-1, MathUtil.RandomIndex([]));
    }

    [Fact]
    public void TheMd5HashIsLowerCase() => Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", MathUtil.Md5Sum(""));
}
