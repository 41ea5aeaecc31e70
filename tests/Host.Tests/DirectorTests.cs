using static Climbrace.Host.Clip;

namespace Climbrace.Host.Tests;

public class DirectorTests
{
    private sealed class Stage(List<string> lines) : Component, IDirectorView
    {
        public GameCamera? GetGameCamera() => Object.Get<GameCamera>();
        public void DetachFromCamera() => lines.Add($"let go, game camera {Shows}");
        public void AttachToCamera(bool inCutscene) => lines.Add($"{(inCutscene ? "cutscene" : "game")}, game camera {Shows}");
        public void SyncFieldOfView(DirectorCamera camera) => lines.Add($"lens {camera.FieldOfView}");

        private string Shows => Object.Get<Camera>()!.Enabled ? "on" : "off";
    }

    [Fact]
    public void ACutsceneTakesTheViewAndGivesItBackAtItsEnd()
    {
        using var host = TestHost.Start();
        var lines = new List<string>();
        var stage = Scenes.Place(new SceneObject("Stage").With(new Camera()).With(new GameCamera()).With(new Stage(lines)));
        DirectorCamera.View = stage;

        var zoom = new Clip("Death")
        {
            { At,                                   0,     1 },
            { MoveZ("Eye"),                         0,     4 },
            { Value("Eye", (DirectorCamera one) => one.FieldOfView, (one, value) => one.FieldOfView = value, Ease.Hold), 40, 20 },
        };
        var eye = new SceneObject("Eye").With(new Camera()).With(new DirectorCamera());
        var death = Scenes.Place(new SceneObject("Death", eye).With(new Director(zoom)));
        host.Step();
        Assert.False(eye.Object.Active);
        Assert.Empty(lines);

        death.Play();
        Assert.Equal(["let go, game camera on", "lens 40", "cutscene, game camera off"], lines);
        lines.Clear();
        host.Run(1.1);
        Assert.Equal(["let go, game camera off", "game, game camera on"], lines[^2..]);
        Assert.Equal((false, 0, 60), (death.IsPlaying, eye.Transform.LocalPosition.Z, eye.FieldOfView));

        death.Play();
        host.Run(.5);
        Assert.True(eye.Transform.Position.Z > 1);
        death.Object.Active = false; // a view that is pooled in the middle
        Assert.True(stage.Object.Get<Camera>()!.Enabled);
    }
}
