/*
 * Tests components that move or animate an object by themselves: a swing, a pull towards an anchor
 * and an effect driven by a clip. Each test starts its own host, places objects in code and steps
 * the clock by exact amounts. The expected positions can therefore be calculated by hand.
 */
namespace Climbrace.Toolkit.Tests;

public class MovementTests
{
    [Theory]
    [InlineData(1, .25, 5)]
    [InlineData(1, .5, 10)]
    [InlineData(1, .75, 5)]
    [InlineData(2, 1.5, 0)] // rests until the next cycle
    [InlineData(2, 2.25, 5)]
    [InlineData(.6f, .55, 9)] // turns back, but not completely
    [InlineData(.6f, .65, 1)]
    public void AnObjectSwingsInRealTime(float cycle, double seconds, float x)
    {
        using var host = TestHost.Start();
        var swing = Scenes.Place(new SceneObject("Swing").With(new SwingObject { vSwingDelay = cycle }));
        HostTime.Scale = 0;
        // A tiny first step starts the swing, and the second covers the rest of the time in one
        // go. The swing goes out in half a second and back in the next, while vSwingDelay is the
        // full cycle. With .6, the time .55 is 9 on the way back, and .65 is .05 into a new cycle,
        // hence 1.
        host.Step(.0001f);
        host.Step((float)seconds - .0001f);
        Assert.Equal(0, Vector3.Distance(new(x, -x, 0), swing.Transform.LocalPosition), .01);
    }

    [Fact]
    public void AnObjectIsPulledAfterItsAnchor()
    {
        using var host = TestHost.Start();
        var anchor = Scenes.Place(new SceneObject("Anchor")).Transform;
        var pulled = Scenes.Place(
            new SceneObject("Pulled").At(2, 0)
                .With(new TensionObject { vLinkTransform = anchor, vLinkOffset = Vector3.UnitX }));
        var lazy = Scenes.Place(new SceneObject("Lazy").At(2, 0).With(
            new TensionObject { vLinkTransform = anchor, vTensionStrength = 0, vIsUpdateRotation = false }));
        anchor.Position = new(0, 10, 0);
        // Turning the anchor by 90 degrees carries the offset (1, 0) to (0, 1), so the target is
        // (0, 11).
        anchor.LocalEuler = new(0, 0, 90);

        host.Step(.125f); // halfway to the rotated anchor's offset
        // The last argument is an int here, so it means decimal places and not a tolerance.
        Assert.Equal(0, Vector3.Distance(new(1, 5.5f, 0), pulled.Transform.Position), 4);
        Assert.Equal(45, pulled.Transform.Euler.Z, 2);
        host.Step(.25f);
        Assert.Equal(0, Vector3.Distance(new(0, 11, 0), pulled.Transform.Position), 4);
        // With a tension strength of 0 the object stays where it was placed.
        Assert.Equal(new(2, 0, 0), lazy.Transform.Position);
    }

    [Fact]
    public void AnEffectRestartsEachTimeItIsActivated()
    {
        using var host = TestHost.Start();
        var calls = new List<string>();
        var effect = new FxObject
        {
            aOnFxUpdate = _ => calls.Add("."),
            aOnFxEnd = _ => calls.Add("end"),
            aOnFxEvent = (_, value) => calls.Add($"{value}"),
        };
        Scenes.Place(new SceneObject("Effect").With(new ClipPlayer(new Clip("Clip")
        {
            { Clip.At, 0, .05 },
            { Clip.Rotate(""), 0, 90 },
            { .02, (FxObject one) => one.SetEvent(7) },
        })).With(effect));

        host.Run(.2);
        // Taken before the restart, so the pattern covers one run only: updates, the event fired
        // by the clip at .02, more updates and a single end.
        string first = string.Concat(calls);
        effect.Object.Active = false;
        effect.Object.Active = true;
        host.Run(.2);

        Assert.Matches(@"^\.+7\.*end$", first);
        Assert.Equal(2, calls.Count(call => call == "end"));
    }
}
