using Climbrace.Game.Battle;
using Climbrace.Host;

namespace Climbrace.Game.Tests.Battle;

public class MovingObjectTests
{
    [Fact]
    public void AShakeFadesHoldsDuringAPauseAndEndsWhereItBegan()
    {
        using var host = TestHost.Start();
        var rest = new Vector3(3, 4, 5);
        var one = Scenes.Place(new SceneObject("Shaken").At(3, 4, 5).With(new ShakeObject { vIsShakeOnEnable = false }));
        float Way() => Vector3.Distance(one.Transform.LocalPosition, rest);
        host.Run(.1);
        Assert.Equal(0, Way());

        one.Shake();
        host.Run(.8);
        Assert.InRange(Way(), .1f, .9f); // a fifth of the greatest offset on both axes, or a little more
        Assert.Equal(rest.Z, one.Transform.LocalPosition.Z);

        HostTime.Scale = 0;
        host.Step(); // the last frame that still ran
        var held = one.Transform.LocalPosition;
        host.Run(2);
        Assert.Equal(held, one.Transform.LocalPosition);

        HostTime.Scale = 1;
        one.Shake();
        host.Run(.9);
        Assert.True(Way() > 0);
        host.Run(.3);
        Assert.Equal(rest, one.Transform.LocalPosition);
    }

    [Fact]
    public void AnEffectRunsAnewEachTimeItIsShown()
    {
        using var host = TestHost.Start();
        var calls = new List<string>();
        var effect = new FxObject { aOnFxUpdate = _ => calls.Add("."), aOnFxEnd = _ => calls.Add("end"), aOnFxEvent = (_, value) => calls.Add($"{value}") };
        Scenes.Place(new SceneObject("Effect").With(new ClipPlayer(new Clip("Clip")
        {
            { Clip.At, 0, .05 },
            { Clip.Turn(""), 0, 90 },
            { .02, (FxObject one) => one.SetEvent(7) },
        })).With(effect));

        host.Run(.2);
        string first = string.Concat(calls);
        effect.Object.Active = false;
        effect.Object.Active = true;
        host.Run(.2);

        Assert.Matches(@"^\.+7\.*end$", first);
        Assert.Equal(2, calls.Count(call => call == "end"));
    }
}
