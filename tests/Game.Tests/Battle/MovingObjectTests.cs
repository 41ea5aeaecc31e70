/*
 * Tests two kinds of movement against the host clock: smoothing positions that arrive in fixed
 * steps, and shaking an object around its resting place. The first test feeds a StepInterpolator
 * by hand with uneven frame times and measures the displayed speed. The second drives a
 * ShakeObject through a full shake, a pause and a restart.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class MovingObjectTests
{
    [Theory]
    [InlineData(.0167f, .0167f)]
    [InlineData(.0167f, .025f)]
    [InlineData(.0069f, .0069f)]
    public void SteppedMovementIsDisplayedAtConstantSpeed(float shortest, float longest)
    {
        const int step = 16, speed = 3;
        using var host = TestHost.Start();
        var interpolator = new StepInterpolator();
        float last = 0;
        for (int frame = 0; frame < 600; frame++)
        {
            // One frame in three takes the longer time, which gives the second case an uneven
            // frame rate.
            host.Step(frame % 3 == 0 ? longest : shortest);
            // Rounds down to a whole step, as a simulation would report it: 50 ms becomes 3 * 16 =
            // 48 ms.
            int time = (int)(HostTime.Now * 1000) / step * step;
            float y = interpolator.Interpolate(time, new(0, time / 1000f * speed, 0)).Y;
            // The opening frames are left out so that the interpolator can settle.
            if (frame > 60)
                Assert.Equal(speed, (y - last) / HostTime.Delta, .1f);
            last = y;
        }
        // The display may trail the clock by at most one step, with 1 ms of tolerance.
        Assert.InRange(HostTime.Now - last / speed, 0, step / 1000f + .001);

        float skipTime = (float)HostTime.Now + 1;
        // After a sample a second ahead, the following one must show exactly 110, not a blend with
        // older positions.
        interpolator.Interpolate((int)(skipTime * 1000), new(0, 100, 0));
        host.Step();
        Assert.Equal(110, interpolator.Interpolate((int)(skipTime * 1000) + step, new(0, 110, 0)).Y);
    }

    [Fact]
    public void AShakeFadesHoldsDuringAPauseAndEndsWhereItBegan()
    {
        using var host = TestHost.Start();
        var rest = new Vector3(3, 4, 5);
        var one = Scenes.Place(new SceneObject("Shaken").At(3, 4, 5).With(new ShakeObject { vIsShakeOnEnable = false }));
        float Offset() => Vector3.Distance(one.Transform.LocalPosition, rest);
        host.Run(.1);
        Assert.Equal(0, Offset());

        one.Shake();
        host.Run(.8);
        Assert.InRange(Offset(), .1f, .9f); // a fifth of the maximum offset, or slightly more
        Assert.Equal(rest.Z, one.Transform.LocalPosition.Z);

        HostTime.Scale = 0;
        host.Step(); // the last frame before the pause
        var held = one.Transform.LocalPosition;
        host.Run(2);
        Assert.Equal(held, one.Transform.LocalPosition);

        HostTime.Scale = 1;
        // Restarting while displaced must not adopt the displaced position as the new origin. The
        // shake still moves after 0.9 seconds and is back at rest after 1.2.
        one.Shake();
        host.Run(.9);
        Assert.True(Offset() > 0);
        host.Run(.3);
        Assert.Equal(rest, one.Transform.LocalPosition);
    }
}
