/*
 * Tests the cameras of the battle scene by running a one-player race to a chosen point and
 * triggering an event there. The race fixture advances simulation and frames together, and the
 * tests then project the character into a camera to see where it appears. Combo skills, the result
 * close-up, the opponent cut-in and the separate close-up camera are covered, including the return
 * to the home position where the view must be restored.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class RaceCameraTests
{
    [Theory]
    [InlineData(1001, 0, 1000)]
    [InlineData(1001, 1, 1750)]
    [InlineData(2001, 1, 1750)]
    [InlineData(5001, 1, 1750)]
    public void AComboSkillZoomsInAwayFromTheWallAndBackOut(int character, int skillIdx, int x)
    {
        using var race = RaceWithView.Start(character: character);
        var view = race.Stage.vView;
        var home = view.aCameraTransform.Position;
        race.RunUntil(() => race.Body.aCoordX >= x);

        // Setting the combo to the count in the skill's spec starts the cast without having to
        // earn the combo by landing.
        race.Player.UpdateComboCount(race.Player.aCharacterSpec.aComboSkillSpecs[skillIdx]!.aComboCount);
        race.Run(320);

        var onScreen = view.aMainCamera.WorldToScreen(race.View.Transform.Position);
        Assert.InRange(onScreen.X, 219, 501);
        // The zoom is measured as a ratio of depths: a home distance of 14 would leave the
        // character at a depth of 10.
        Assert.Equal(1.4f, -home.Z / onScreen.Z, 2);
        Assert.Equal(0, Vector2.Distance(new(home.X, home.Z), XZ(view.aBackgroundCamera.Transform.Position)), 3);

        // Waits for the upward flight first, because the skill view is checked for null only once
        // the cast is under way.
        race.RunUntil(() => race.Body.aVelocityY > 0);
        race.RunUntil(() => race.View.aComboSkill is null);
        Assert.Equal(home, view.aCameraTransform.Position);
        // The camera is already home while its shake object is still displaced, so the shake must
        // be allowed 400 ms more to settle at zero.
        Assert.NotEqual(Vector3.Zero, view.vGameCameraShakeObject.Transform.LocalPosition);
        race.Run(400);
        Assert.Equal(Vector3.Zero, view.vGameCameraShakeObject.Transform.LocalPosition);
        Assert.Null(race.Stage.stagePlayerSkillControl.fadeScreenPlayer.Object.InChildren<Renderer>());

        static Vector2 XZ(Vector3 position) => new(position.X, position.Z);
    }

    [Theory]
    [InlineData(1000, 0)]
    [InlineData(1750, 0)]
    [InlineData(1750, 20)] // the match ends during a cast
    public void TheResultCloseUpCentresTheCharacter(int x, int combo)
    {
        using var race = RaceWithView.Start();
        var view = race.Stage.vView;
        var home = view.aCameraTransform.Position;
        race.RunUntil(() => race.Body.aCoordX >= x);
        race.Player.UpdateComboCount(combo);
        // With no combo this runs zero steps, so the close-up starts at once; otherwise the cast
        // gets 160 ms to begin.
        race.Run(combo > 0 ? 160 : 0);

        race.View.PlayGameOverEvent(pIsCutscene: true);
        race.Host.Run(.9);

        Assert.Equal(.5f, view.aActiveCamera.WorldToViewport(race.View.Transform.Position).X, 2);
        // The close-up must leave the main camera's transform at home, even when it interrupts a
        // cast.
        Assert.Equal(home, view.aCameraTransform.Position);
    }

    [Fact]
    public void TheCutInKeepsTheOpponentsFaceCentredThroughTheFlight()
    {
        using var race = RaceWithView.Start(RaceWithView.Role.Bot);
        var control = race.Stage.stagePlayerSkillControl;
        race.RunUntil(() => race.Body.aCoordX >= 800);
        race.Player.UpdateComboCount(20);
        race.RunUntil(() => control.isTrackOppCam);
        Assert.False(control.oppCamera is { Enabled: true, Viewport.Width: > .5f }, "the cut-in fills the screen");

        // The first 320 ms go unchecked so the cut-in can settle. After that the face is tested at
        // 16 ms intervals until tracking ends, and must stay within 5% of the viewport's middle
        // height.
        for (race.Run(320); control.isTrackOppCam; race.Run(16))
            Assert.InRange(control.oppCamera.WorldToViewport(race.View.vRig!.FindFace()).Y, .45f, .55f);
    }

    [Fact]
    public void TheFramelessCloseUpTracksItsTargetUntilItIsClosed()
    {
        using var race = RaceWithView.Start(RaceWithView.Role.Remote);
        var closeUp = Scenes.FindOfType<OpponentSkillCam>()!;
        var camera = closeUp.cam.Get<Camera>()!;
        race.Run(32);

        closeUp.TrackingOppPos(race.View.Object);
        closeUp.CamLiftUp();
        race.Run(1000);

        // Viewport coordinates run from 0 to 1, so (0.5, 0.5) is the centre.
        var face = camera.WorldToViewport(race.View.headPos.Transform.Position);
        Assert.InRange(Vector2.Distance(new(.5f), new(face.X, face.Y)), 0, .1f);
        Assert.True(camera.IsActiveAndEnabled && camera.Sees(race.View.vCharacterRenderers[0].Object));
        closeUp.CloseCam();
        Assert.False(camera.IsActiveAndEnabled);
    }
}
