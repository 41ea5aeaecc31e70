using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class VisualComponentTests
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
        anchor.LocalEuler = new(0, 0, 90);

        host.Step(.125f); // halfway to the rotated anchor's offset
        Assert.Equal(0, Vector3.Distance(new(1, 5.5f, 0), pulled.Transform.Position), 4);
        Assert.Equal(45, pulled.Transform.Euler.Z, 2);
        host.Step(.25f);
        Assert.Equal(0, Vector3.Distance(new(0, 11, 0), pulled.Transform.Position), 4);
        Assert.Equal(new(2, 0, 0), lazy.Transform.Position);
    }

    [Fact]
    public void ACachedEffectReturnsToThePlayerWhenActivatedAgain()
    {
        using var race = RaceWithView.Start();
        var body = new SceneObject("Body").Inactive();
        var vfx = Scenes.Place(new SceneObject("Vfx", body).With(
            new VfxRecache { vfxBody = body, isStack = true, duration = .5f, vfxPos = VfxRecache.VfxPos.Head }));
        vfx.stagePlayer = race.View;
        var manager = VfxCacheMgr.Instance!;
        int parked = manager.vfxRecacheList.Count;
        for (int time = 0; time < 2; time++)
        {
            vfx.ActiveVfx();
            Assert.Equal((true, race.View.vHeadFxRoot), (body.Active, vfx.Transform.Parent));
            Assert.DoesNotContain(vfx, manager.vfxRecacheList);
            race.Host.Run(.6);
            Assert.Equal((false, manager.Transform), (body.Active, vfx.Transform.Parent));
            Assert.Equal(parked + 1, manager.vfxRecacheList.Count);
        }
    }

    [Theory]
    [InlineData(true, false, true, true)]
    [InlineData(true, true, true, true)]
    [InlineData(false, false, true, false)]
    [InlineData(false, true, false, true)]
    public void AnOpponentsGateSkipsOneOfItsFades(bool isOwn, bool isExit, bool fadesIn, bool fadesOut)
    {
        using var race = RaceWithView.Start(isOwn ? RaceWithView.Role.Own : RaceWithView.Role.Remote);
        var glow = new SceneObject("Glow");
        var door = new SceneObject("Door").With(new SpriteRenderer { SharedMaterial = new() });
        var gate = Scenes.Place(new SceneObject("Gate", door, glow).With(
            new VFX_ObjDissolveController
            {
                vPlayer = race.View,
                TargetObj = door.Object,
                VFXObj = glow,
                isExit = isExit,
            }));
        Assert.Equal((1, false), (Dissolve(), glow.Active));

        gate.ObjFadeIn();
        race.Host.Run(.15);
        Assert.Equal(fadesIn, Dissolve() > .3f);
        race.Host.Run(.5);
        Assert.Equal((0, fadesIn), (Dissolve(), glow.Active));

        gate.ObjFadeOut();
        race.Host.Run(.5);
        Assert.Equal(fadesOut ? 1 : 0, Dissolve());

        float Dissolve() => door.SharedMaterial!.GetFloat("_dissolve");
    }
}
