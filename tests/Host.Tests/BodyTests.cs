/*
 * Checks how a body moves under force, torque and gravity, and how a curve interpolates between
 * its keys.
 */
namespace Climbrace.Host.Tests;

public class BodyTests
{
    [Fact]
    public void AThrownBodyFallsSpinsAndCanBeFrozen()
    {
        using var host = TestHost.Start();
        Body.Gravity = new(0, -100, 0);
        var body = Scenes.Place(new SceneObject("Coin").With(new Body { Torque = new(50, 0, 0) }));
        // The force becomes a velocity of (50, 100). Over 60 frames, with speed updated before
        // position, gravity takes away 100 · 61 / 120 ≈ 50.8, so the height rounds to 49 rather
        // than 50.
        body.AddForce(new(2500, 5000, 0));
        host.Run(1);
        var position = body.Transform.LocalPosition;
        // The height is 100 t - 50 t², integrated per frame.
        Assert.Equal((50, 49), (MathF.Round(position.X), MathF.Round(position.Y)));

        var rotation = body.Transform.LocalRotation;
        body.IsPositionFrozen = true;
        host.Run(.5);
        Assert.Equal(position, body.Transform.LocalPosition);
        Assert.NotEqual(rotation, body.Transform.LocalRotation);
        Assert.Equal(1, body.Transform.LocalRotation.Length(), 1e-5f);
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(.25f, .15625f)]
    [InlineData(.5f, .5f)]
    [InlineData(2, 1)]
    public void ACurveGoesSmoothlyThroughItsKeys(float time, float value)
    {
        // Between its keys the curve follows t²(3 - 2t), so .25 gives .0625 · 2.5 = .15625;
        // outside them it holds the end values.
        Assert.Equal(value, Curve.EaseInOut.Evaluate(time), 1e-6f);
        var straight = new Curve(new(0, 0, Out: 1), new(2, 2, In: 1));
        Assert.Equal(Math.Clamp(time, 0, 2), straight.Evaluate(time), 1e-6f);
    }
}
