/*
 * Checks two visual components that act on a player's view over time. A cached effect moves from
 * the shared manager to the player's head and back when its duration is over. A dissolving gate
 * fades in and out through a material value, and the player's role and the gate's kind decide
 * which fades are played.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class VisualComponentTests
{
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
        // The second pass takes the effect from the cache rather than from its first place in the
        // scene. The count must again be parked + 1, so returning twice adds no second entry.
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

    /// <summary>
    /// An own gate plays both fades. For an opponent, an entry gate skips the fade out and an exit
    /// gate skips the fade in.
    /// </summary>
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
        // At .15 s a real fade is still under way, above .3, whereas a skipped one has already
        // jumped to 0.
        Assert.Equal(fadesIn, Dissolve() > .3f);
        race.Host.Run(.5);
        // Both ways end fully visible at 0, so only the glow still tells whether the fade was
        // played.
        Assert.Equal((0, fadesIn), (Dissolve(), glow.Active));

        gate.ObjFadeOut();
        race.Host.Run(.5);
        // A skipped fade out leaves the gate visible at 0.
        Assert.Equal(fadesOut ? 1 : 0, Dissolve());

        float Dissolve() => door.SharedMaterial!.GetFloat("_dissolve");
    }
}
