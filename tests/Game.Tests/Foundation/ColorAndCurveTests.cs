/*
 * Checks the scaling of byte colour channels and the points of a cubic Bezier curve.
 */
namespace Climbrace.Game.Tests.Foundation;

public class ColorAndCurveTests
{
    [Fact]
    public void ChannelsAreScaledButNotClamped()
    {
        Assert.Equal(new Color(1, 0, .5019608f, 1), ColorUtil.Color3ub(255, 0, 128));
        Assert.True(ColorUtil.Color4ub(300, -1, 0, 0) is { R: > 1, G: < 0, A: 0 });
    }

    [Fact]
    public void ABezierCurveFollowsItsControlPoints()
    {
        var curve = new Bezier(Vector3.Zero, Vector3.Zero, Vector3.Zero, new(8, 0, 0));
        // p1 and p2 are offsets from their end points: a zero p2 sits on p3, giving 3t² - 2t³
        // instead of t³.
        Assert.Equal(8 * (3 * .25f * .25f - 2 * .25f * .25f * .25f), curve.GetPointAtTime(.25f).X, 1e-5f);
        curve.p1 = new(0, 8, 0);
        // Points changed after a query must still affect the next one.
        curve.p3 = new(0, 0, 4);
        Assert.Equal(new(0, 3, 2), curve.GetPointAtTime(.5f));
    }
}
