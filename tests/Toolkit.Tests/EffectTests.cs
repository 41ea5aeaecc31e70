/*
 * Checks visual effects: the ground arrow, scrolling textures, tweens, the billboard and lights in
 * the HUD demo, and a particle trail in a running race. The demo tests set a state, advance the
 * host and compare transforms, materials or colors. The trail test does not use the fixture but
 * starts a world of its own, because it needs a real player performing a skill.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Toolkit.Tests;

public sealed class EffectTests() : DemoFixture(HudDemo.cScene)
{
    [Theory]
    [InlineData(2, 90, 4, 1, 1, 90, .5f)]
    [InlineData(8, 75, 8, 2, 2.25f, 97.5f, .75f)]
    [InlineData(8, 0, 8, 2, 2.5f, 105, 1)]
    [InlineData(8, 200, 8, 2, 2.5f, 75, 0)]
    public void TheArrowStretchesToItsTargetAndBendsUpToItsLimit(
        float distance, float heading, float tip, float width, float length, float yaw, float pose)
    {
        var arrow = Find<ArrowMesh>("GroundArrow");
        // The demo's own script is switched off so that it cannot set the arrow during the run
        // below.
        Scenes.FindOfType<HudDemo>()!.Enabled = false;
        // A target only half a unit away hides the arrow.
        arrow.SetArrow(Vector3.Zero, new(.5f, 0, 0), heading);
        Assert.False(arrow.Object.Active);

        arrow.SetArrow(Vector3.Zero, new(distance, 0, 0), heading);
        Host.Run(.2);

        AssertNear(new(tip, 0, 0), arrow.Transform.Position);
        AssertNear(new(width, 1, length), arrow.Transform.LocalScale);
        Assert.Equal(yaw, arrow.Transform.Euler.Y, .1f);
        Assert.Equal(pose, arrow.vArrowAnimation.Position, .001f);
    }

    [Fact]
    public void APauseStopsThePannerButNotTheScroller()
    {
        float Offset(string name, string texture) => Find<Renderer>(name).OwnMaterial.GetOffset(texture).Y;
        var (scrolled, panned) = (Offset("Scroller", "_MainTex"), Offset("Panner", "_MaskTex"));
        TimeUtil.get.aNormalTimeScale = 2;
        TimeUtil.get.PauseTime(true);
        Host.Run(.5);
        // The scroller covers .5 in half a second even though the game is paused at a normal scale
        // of 2.
        Assert.Equal(scrolled + .5f, Offset("Scroller", "_MainTex"), .001f);
        Assert.Equal(panned, Offset("Panner", "_MaskTex"));

        TimeUtil.get.PauseTime(false);
        Host.Run(.5);
        Assert.Equal(panned - .3f, Offset("Panner", "_MaskTex"), .001f);
    }

    [Fact]
    public void FinishedTweensPlayAgainWhenTheirObjectIsShownAgain()
    {
        var star = Find<Image>("Pop");
        Host.Run(1);
        Tap("Replay star");
        // Alpha is packed into Z, so one comparison checks that scale is near 3 and alpha near 0
        // again. The tolerance allows for the progress made during the tap.
        AssertNear(new(3, 3, 0), star.Transform.LocalScale with { Z = star.Alpha }, tolerance: .15f);

        Host.Run(1);
        Assert.Equal((Vector3.One, 1), (star.Transform.LocalScale, star.Alpha));
    }

    [Fact]
    public void TheBillboardFacesAMovedCameraAndTheBrightnessScalesBothLights()
    {
        var billboard = Find<BillboardObject>("Billboard").Transform;
        Camera.Main!.Transform.Position = billboard.Position + new Vector3(5, 0, 0);
        Tap("Dim");

        // The billboard's local -Z side must point to the camera, which now stands on its +X side.
        AssertNear(billboard.Position + Vector3.UnitX, billboard.ToWorld(-Vector3.UnitZ));
        Assert.Equal((.6f, .6f), (RenderSettings.Ambient.R, Find<Light>("Light").Color.R));
    }
}

public sealed class SkillTrailTests
{
    [Fact]
    public void TheTrailWaitsForTheSkillJumpAndThenKeepsItsParticleCount()
    {
        using var world = TestWorld.Start();
        var client = world.Client;
        client.EnterLobby();
        client.StartSearch();
        client.WaitForRace();
        var player = Scenes.FindOfType<Stage>()!.aControlPlayer!;
        var trail = new SceneObject("Trail").With(new Particles { Tiles = [Ui.SpriteAt("Fx/Fx_Shapes/dot")], Rate = 1 });
        Scenes.Place(trail.With(new QB_VFXRotationRoot()), player.Transform);

        player.aVuzaPlayer.UpdateComboCount(10);
        // The rate has to drop to 0 before the wait for a positive one, since it starts at 1 and
        // would satisfy that wait immediately.
        client.Driver.WaitUntil(() => trail.Rate == 0);
        client.Driver.WaitUntil(() => trail.Rate > 0);
        player.SetAnimDirection(StagePlayer.CharacterView.Left);
        client.Driver.WaitUntil(() => trail.StartYaw == MathF.PI);

        // Rate times lifetime is the number of particles alive in a steady stream.
        Assert.Equal(21, trail.Rate * trail.Lifetime, .01f);
    }
}
