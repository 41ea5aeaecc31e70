/*
 * Plays a cutscene clip through a Director and checks that the view passes from the game camera to
 * the cutscene and back. Stage is the view under test: it writes a line when it is detached,
 * attached or given a field of view, so the assertions can compare the order of those calls. It is
 * put into DirectorCamera.View before the clip plays.
 */
using static Climbrace.Host.Clip;

namespace Climbrace.Host.Tests;

public class DirectorTests
{
    private sealed class Stage(List<string> lines) : Component, IDirectorView
    {
        public GameCamera? GetGameCamera() => Object.Get<GameCamera>();
        public void DetachFromCamera() => lines.Add($"detach, game camera {CameraState}");
        public void AttachToCamera(bool inCutscene) =>
            lines.Add($"{(inCutscene ? "cutscene" : "game")}, game camera {CameraState}");
        public void SyncFieldOfView(DirectorCamera camera) => lines.Add($"fov {camera.FieldOfView}");

        /// <summary>
        /// Read at the moment of the callback, so a line also tells whether the game camera had
        /// been switched by then.
        /// </summary>
        private string CameraState => Object.Get<Camera>()!.Enabled ? "on" : "off";
    }

    [Fact]
    public void ACutsceneReplacesTheGameCameraUntilItEnds()
    {
        using var host = TestHost.Start();
        var lines = new List<string>();
        var stage = Scenes.Place(new SceneObject("Stage").With(new Camera())
            .With(new GameCamera()).With(new Stage(lines)));
        DirectorCamera.View = stage;

        var fieldOfView = Value<DirectorCamera>(
            "Eye", camera => camera.FieldOfView, (camera, value) => camera.FieldOfView = value, Ease.Hold);
        var zoom = new Clip("Death")
        {
            { At,             0,     1 },
            { MoveZ("Eye"),   0,     4 },
            { fieldOfView,   40,    20 },
        };
        var eye = new SceneObject("Eye").With(new Camera()).With(new DirectorCamera());
        var death = Scenes.Place(new SceneObject("Death", eye).With(new Director(zoom)));
        host.Step();
        Assert.False(eye.Object.Active);
        Assert.Empty(lines);

        death.Play();
        Assert.Equal(["detach, game camera on", "fov 40", "cutscene, game camera off"], lines);
        lines.Clear();
        // Runs past the clip's last keys at 1. Only the last two lines are compared below, as the
        // frames in between may add further fov lines.
        host.Run(1.1);
        Assert.Equal(["detach, game camera off", "game, game camera on"], lines[^2..]);
        Assert.Equal((false, 0, 60), (death.IsPlaying, eye.Transform.LocalPosition.Z, eye.FieldOfView));

        death.Play();
        // Halfway through, Z is on its way from 0 to 4, so a value above 1 proves that a second
        // Play moves the eye again.
        host.Run(.5);
        Assert.True(eye.Transform.Position.Z > 1);
        death.Object.Active = false; // as when the view returns to its pool mid-cutscene
        Assert.True(stage.Object.Get<Camera>()!.Enabled);
    }
}
