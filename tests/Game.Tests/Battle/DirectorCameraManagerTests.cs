/*
 * Checks how a cutscene borrows the picture: while it is active, the event camera shows its view
 * and the shared objects move along, and afterwards the game camera has both back. The test builds
 * the manager, the cameras and one shared lamp by hand. No frame is run, so the changes have to
 * happen as the director is added and as its object is switched off.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class DirectorCameraManagerTests
{
    [Fact]
    public void ACutsceneTakesOverTheCameraAndTheSharedObjects()
    {
        using var host = TestHost.Start();
        var (game, lens) = (new Camera(), new Camera());
        var lamp = new SceneObject("Lamp").At(0, 1, 2).Transform;
        var manager = new DirectorCameraManager
        {
            vEventCamera = new() { vComponentCameras = [lens] },
            vSharingTransforms = [lamp],
        };
        Scenes.Place(new SceneObject("Cameras",
            manager.vGameCamera = new SceneObject("Game", lamp).With(game).With(new GameCamera()),
            new SceneObject("Rig", new SceneObject("Lens").With(lens)).With(manager.vEventCamera).Inactive(),
            new SceneObject("Manager").With(manager)));
        // The offset is set before the cutscene starts and is added to its position: -2 and -.5
        // give the lens a Z of -2.5.
        manager.aEventCameraOffset = new(0, 0, -.5f);

        var director = new DirectorCamera();
        var cutscene = Scenes.Place(new SceneObject("Cutscene").At(1, 4, -2));
        cutscene.Add(new Camera { FieldOfView = 30 });
        cutscene.Add(director);

        Assert.Equal((false, false), (game.IsActiveAndEnabled, director.Camera.IsActiveAndEnabled));
        Assert.Equal((new(1, 4, -2.5f), 30), (lens.Transform.Position, lens.FieldOfView));
        // The lamp keeps its local position of (0, 1, 2) and now counts it from the lens at (1, 4,
        // -2.5).
        Assert.Equal(new(1, 5, -.5f), lamp.Position);
        director.FieldOfView = 45;
        Assert.Equal(45, lens.FieldOfView);

        cutscene.Active = false;
        Assert.Equal((true, false), (game.IsActiveAndEnabled, lens.IsActiveAndEnabled));
        Assert.Equal((manager.vGameCamera.Transform, new Vector3(0, 1, 2)), (lamp.Parent, lamp.LocalPosition));
    }
}
