/*
 * Takes a two-phase tutorial through the zoom that leads from phase 0 to phase 1, and checks the
 * screen, a scene camera and the phases' active flags on the way. The constructor logs in, places
 * the canvas and runs until the first phase's vTouch is active, so the tests start from a settled
 * first phase. They call SetNextCameraDestination before PlayNextPhase, then step time and compare
 * pixel positions.
 */
using Climbrace.Game.Tutorial;

namespace Climbrace.Game.Tests.Tutorial;

public sealed class TutorialZoomTests : IDisposable
{
    private const int TutorialWithTwoPhases = 4;

    private readonly TestWorld _world = TestWorld.Start();
    private readonly SceneObject _target = Ui.Group("TargetCamera").At(100, -200);
    private readonly SceneObject _extra = Ui.Group("Extra");
    private readonly TutorialPhase[] _phases = Ui.Repeat(2, _ => CreatePhase());
    private readonly TutorialUIControl _control;

    public TutorialZoomTests()
    {
        _world.Client.LogIn();
        _phases[1].vDisappearObj = _extra;
        _control = Ui.Group("Tutorial", _phases)
            .With(new TutorialUIControl { vTutorialID = TutorialWithTwoPhases, phaseList = _phases });
        Scenes.Place(Ui.Canvas("Canvas", Ui.Group("TutorialRoot", _target, _extra), _control));
        _world.RunUntil(() => _phases[0].vTouch.Active);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void APhaseAppearsOnlyAfterTheScreenHasZoomedToItsDestinationAndBack()
    {
        var home = _world.Client.Host.PixelOf(_target);
        _control.SetNextCameraDestination();

        _control.PlayNextPhase();
        _world.Run(1);

        // After one second the target is in the middle of the 720 × 1280 screen.
        Assert.Equal(0, Vector2.Distance(new(360, 640), _world.Client.Host.PixelOf(_target)), precision: 1);
        _world.Run(2);
        Assert.False(_phases[1].Object.Active);
        _world.RunUntil(() => _phases[1].vTouch.Active, seconds: 2);
        Assert.Equal(home, _world.Client.Host.PixelOf(_target));
        Assert.False(_extra.Active);
    }

    [Fact]
    public void TheCameraMovesToThePointBehindTheDestinationAndBack()
    {
        var marker = new SceneObject("Marker").At(.25f, -.5f); // behind the target, at 400 pixels per unit
        // The orthographic size is half the visible height, so 1280 pixels cover 3.2 units, or 400
        // pixels per unit.
        var camera = new SceneObject("Camera").With(new Camera { IsOrthographic = true, OrthographicSize = 1.6f }).At(0, 0, -5);
        Scenes.Place(new SceneObject("Camera_Module", camera));
        Scenes.Place(marker);
        _control.SetNextCameraDestination();

        _control.PlayNextPhase();
        _world.Run(1);

        // The depth is 4, not 5, so the camera has also moved one unit forward.
        Assert.Equal(new(360, 640, 4), camera.WorldToScreen(marker.Transform.Position));
        _world.Run(2);
        Assert.Equal(new(0, 0, -5), camera.Transform.Position);
    }

    [Fact]
    public void SteppingStopsAtTheEndsAndUndoesARunningZoom()
    {
        var home = _world.Client.Host.PixelOf(_target);
        _control.SetNextCameraDestination();
        _control.PlayNextPhase();
        _world.Run(1);

        _control.PostPhase();
        Assert.Equal(1, _control.aNowIdx);
        _control.PrevPhase();
        // From index 1 the second step back would reach -1 if it did not stop at the first phase.
        _control.PrevPhase();

        Assert.Equal((0, home), (_control.aNowIdx, _world.Client.Host.PixelOf(_target)));
    }

    private static TutorialPhase CreatePhase()
    {
        // All parts start inactive, so an active vTouch shows that the control has brought up the
        // phase.
        var phase = new TutorialPhase { tutorialContents = Ui.Group("Contents").Inactive(), vTouch = Ui.Group("Touch").Inactive() };
        return Ui.Group("Phase", phase.tutorialContents, phase.vTouch).Inactive().With(phase.canvasGroup = new()).With(phase);
    }
}
