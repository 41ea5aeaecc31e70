/*
 * Checks the quarter-view camera rig and the helpers around it: captures, an orbiting inset
 * camera, camera groups and the conversion from world to canvas positions. The demo scene supplies
 * the main rig, which starts at a zoom-out of 70 percent with its view centre at the origin;
 * further rigs and cameras are placed by the tests that need them. Most tests set a property or
 * send input, step the host so that the rig moves its cameras, and then compare positions.
 * Expected values assume a window of 720 by 1280 pixels and 60 frames a second.
 */
using static Climbrace.Toolkit.QuaterViewCameraSet;

namespace Climbrace.Toolkit.Tests;

public sealed class CameraTests() : DemoFixture(CameraDemo.cScene)
{
    private static readonly Plane Ground = new(Vector3.UnitY, 0);

    /// <summary>
    /// The using static import supplies main. It is read anew at each use, so the property follows
    /// whichever rig is current.
    /// </summary>
    private static QuaterViewCameraSet Rig => main!;

    /// <summary>
    /// Gives the world point under a window pixel, as the map's touch panel computes it.
    /// </summary>
    private static Vector3 GroundAt(float x, float y) => Find<TouchPanel>("MapPanel").GetTouchPosition(new(x, y));

    [Theory]
    [InlineData(Projection.Perspective)]
    [InlineData(Projection.Orthographic)]
    public void TheGroundStaysUnderThePointerWhileDraggingAndZooming(Projection projection)
    {
        Rig.aProjection = projection;
        Host.Step();
        // This world point is the reference. After the drag it must lie under the new pointer
        // position, and zooming there must not move it away.
        var grabbed = GroundAt(300, 500);

        Drag(new(300, 500), new(200, 700));
        AssertNear(grabbed, GroundAt(200, 700));

        int changes = 0;
        Rig.aOnZoomChangedDelegate = () => changes++;
        Host.Scroll(1);
        Host.Scroll(1);
        Host.Run(.1);
        AssertNear(grabbed, GroundAt(200, 700));
        // Each notch takes off 20 percent, so two of them lead from 70 to 30, with one report per
        // notch.
        Assert.Equal((30, true, 2), (Rig.vZoomOutPercent, Rig.aIsZoomed, changes));
    }

    [Fact]
    public void ZoomIsClampedAndTheDistanceFollowsItsSquare()
    {
        Rig.vZoomOutPercent = 50;
        Host.Step();
        // The square of 50 percent is .25, so the distance has covered a quarter of its span here,
        // not half.
        Assert.Equal(32.5f, Rig.Transform.Position.Length(), .01f);

        Rig.vZoomOutPercent = 130;
        Host.Step();
        // The value of 130 is limited to 100. Zooming on at that limit must not shift the view
        // centre towards the pointer either.
        Rig.Zoom(Ground, new(100, 300), 1);
        Assert.Equal((100, Vector3.Zero), (Rig.vZoomOutPercent, Rig.aViewCenter));
    }

    [Fact]
    public void TheViewFollowsALinkWithinItsAreaAndSlidesToTheFarView()
    {
        var info = Rig.vPerspectiveZoomInfo;
        // The area fixes x at 2 and lets z run from -10 to 10. A target at (-50, 9, 50) therefore
        // gives the centre (2, 0, 10), and its height is not followed.
        info.vCloseViewArea = info.vFarViewArea = new(2, -10, 0, 20);
        Rig.aLinkTransform = Scenes.Place(new SceneObject("Target").At(-50, 9, 50)).Transform;
        Host.Run(2);
        AssertNear(new(2, 0, 10), Rig.aCameraCenter);

        info.vFarViewSlideZoomOutPercent = 40;
        Host.Step();
        // The slide begins at 40 percent and the zoom is 70, so (70 - 40) / (100 - 40) = .5. The
        // centre lies halfway between z = 10 and z = -25, at -7.5.
        AssertNear(new(2, 0, (10 - 25) / 2f), Rig.aCameraCenter);
    }

    [Fact]
    public void ARigWithOnlySharedCamerasMovesThemAndOneWithoutAnyIsDisabled()
    {
        var camera = Scenes.Place(new SceneObject("Shared").With(new Camera()));
        var rig = Scenes.Place(new SceneObject("Rig2").With(new QuaterViewCameraSet
        {
            vSharingCameras = [null, camera],
            vIsLinkTransformY = true,
            vLinkApproachFactor = 60,
            vLinkTransform = Scenes.Place(new SceneObject("Target").At(-25, 7, 150)).Transform,
        }));
        var empty = Scenes.Place(new SceneObject("Rig3").With(new QuaterViewCameraSet()));
        Host.Run(.05);

        AssertNear(new(-25, 7, 150), rig.aCameraCenter);
        AssertNear(rig.Transform.Position, camera.Transform.Position);
        // At 100 percent the camera stands 100 units from the centre, so the point 100 units ahead
        // of it must be the centre itself.
        AssertNear(rig.aCameraCenter, camera.Transform.ToWorld(new(0, 0, 100)), .05f);
        Assert.False(empty.Enabled);
        empty.Zoom(Ground, default, -1);
        Assert.Equal(100, empty.vZoomOutPercent);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(30)]
    public void TheInstantZoomLastsAsLongAsTheDrag(int frames)
    {
        Tap("Drag zoom");
        Host.PointerDown(300, 500);
        Host.PointerMove(310, 500);
        Host.Run(frames / 60.0);
        // The zoom falls by 50 over six frames and then holds: one frame gives about 61.7, and 30
        // frames give 20.
        Assert.Equal(70 - 50 * Math.Min(1, frames / 6f), Rig.vZoomOutPercent, .1f);

        Host.PointerUp(310, 500);
        Host.Run(.2);
        Assert.Equal(70, Rig.vZoomOutPercent);
    }

    /// <summary>
    /// Each drag starts while the zoom is still on its way back from the previous one. The
    /// percentage to return to must remain the 70 from before the first drag, not the intermediate
    /// value found when a later drag begins.
    /// </summary>
    [Fact]
    public void AnInstantZoomThatIsTakenUpAgainStillReturnsToTheFirstPercentage()
    {
        Tap("Drag zoom");
        for (int drag = 0; drag < 3; drag++)
        {
            Drag(new(300, 500), new(310, 500));
            Host.Run(2 / 60.0);
            Assert.InRange(Rig.vZoomOutPercent, 20, 69);
        }

        Host.Run(.2);
        Assert.Equal(70, Rig.vZoomOutPercent);
    }

    [Fact]
    public void AShakeFadesOutAndRestsWhileTimeIsPaused()
    {
        var rest = Rig.Transform.Position;
        float Displacement() => Vector3.Distance(rest, Rig.Transform.Position);

        Rig.Shake(2);
        Host.Run(.5);
        Assert.Equal(.5f, Displacement(), .01f);
        Host.Run(1);
        Assert.Equal(.25f, Displacement(), .01f);
        // Pausing puts the rig back at its resting place at once, although the shake hasn't faded
        // out yet.
        TimeUtil.get.PauseTime(true);
        Host.Step();
        Assert.Equal(0, Displacement(), .001f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ObjectsOutOfRangeGoOnceTheViewHasMovedFarEnough(bool destroys)
    {
        Rig.vIsDestroyInvisibleObjects = destroys;
        Rig.vVisibleObjectUpdateDistance = 5;
        Rig.vVisibleObjectActivateDistance = 10;
        // The second coordinate of 99 must not count towards the range, or this object could never
        // come within 10 of the view centre.
        var near = Scenes.Place(new SceneObject("Near").At(-4, 99).Inactive());
        var far = Scenes.Place(new SceneObject("Far").At(-6, 0));
        Rig.AddVisibleObject(near);
        Rig.AddVisibleObject(far);

        // A move of exactly 5 does not exceed the update distance, so nothing changes yet,
        // although the near object is 9 away and the far one 11.
        Rig.aViewCenter = new(5, 0, 0);
        Host.Step();
        Assert.Equal((false, true), (near.Active, far.ActiveInHierarchy));

        // A move of 6 triggers the update. The near object is now exactly 10 away and still counts
        // as in range; the far one is 12 away and goes.
        Rig.aViewCenter = new(6, 0, 0);
        Host.Step();
        Assert.Equal((true, false, destroys), (near.Active, far.ActiveInHierarchy, far.IsDestroyed));
    }

    [Fact]
    public void ALetterboxKeepsItsRatioAndAWidthFitScalesTheFieldOfView()
    {
        Rig.vPerspectiveZoomInfo.vFieldOfViewFit = FieldOfViewFit.Width;
        Tap("Letterbox");

        var viewport = Rig.aMainCamera.Viewport;
        // A 16:9 picture across a 9:16 window takes 9/16 * 9/16 = .316 of its height, which leaves
        // .342 below and above.
        AssertNear(new(1, .342f, .316f), new(viewport.Width, viewport.Y, viewport.Height), .001f);
        Assert.Equal(30 * 9 / 16f, Rig.aMainCamera.FieldOfView, .01f);
    }

    [Fact]
    public void APlaneBehindTheCameraIsMissed()
    {
        // The plane lies at y = 500, above a camera that looks down, so the rays through the
        // pointer meet it only behind the camera.
        var sky = new Plane(Vector3.UnitY, -500);

        Rig.Zoom(sky, new(300, 500), -1);
        Rig.DragMove(sky, new(300, 500), new(100, 100), 0, 1);

        Assert.Equal((70, Vector3.Zero), (Rig.vZoomOutPercent, Rig.aViewCenter));
    }

    [Fact]
    public void ACaptureHoldsWhatTheWindowWouldShow()
    {
        using var window = Render();
        using var texture = new Texture(360, 640);

        Rig.Run(Rig.Capture(texture));
        // The second capture starts while the first is still pending, and the camera must still
        // end up without a target.
        Rig.Run(Rig.Capture(texture));
        using var meanwhile = Render();
        Host.Run(.1);

        // The texture has half the window's size, so (100, 500) corresponds to (50, 250). The two
        // sampled points must also differ, or a uniform picture would pass.
        Assert.Equal(window[100, 500], texture[50, 250]);
        Assert.Equal(window[20, 1270], texture[10, 635]);
        Assert.NotEqual(texture[50, 250], texture[10, 635]);
        // While a capture is pending the camera draws into the texture, so the window stays black
        // at this point.
        Assert.Equal(Color.Black, meanwhile[100, 500]);
        Assert.Null(Rig.aMainCamera.Target);
    }

    [Fact]
    public void ACameraCaptureSwapsItsObjectsEvenWithoutATexture()
    {
        var (live, still) = (Scenes.Find("Gold")!, Scenes.Find("Diamond")!.Inactive());
        var capture = Rig.With(new CameraCapture
        {
            targetCameras = [Rig.aMainCamera],
            inactivatingObjects = [live],
            activatingObjects = [still],
        });

        capture.Run(capture.Capture());
        // The swap doesn't happen when the capture starts but on the next step, and the missing
        // image is reported without preventing it.
        Assert.True(live.Active);
        Host.Step();
        Assert.Equal((false, true), (live.Active, still.Active));
        Assert.Equal(["captureImage is empty. - Rig"], TakeErrors());

        var mode = new ChangeRenderCaptureMod { shadeFrame = live, uiCam = still };
        mode.SetMod();
        Assert.Equal((true, false), (live.Active, still.Active));
    }

    [Fact]
    public void AScreenshotIsSavedUnderItsNumber()
    {
        using var window = Render();
        // The process number keeps test runs at the same time from writing to the same file.
        string file = Path.Combine(Path.GetTempPath(), $"Capture{Environment.ProcessId}.png");

        Find<Capture>("MapPanel").CaptureImmage(Environment.ProcessId);

        using var saved = Texture.Decode(File.ReadAllBytes(file))!;
        File.Delete(file);
        Assert.Equal(window[100, 500], saved[100, 500]);
    }

    [Fact]
    public void ADragInTheInsetOrbitsItsCameraAndLeavesTheRig()
    {
        var orbit = Find<TargetingCamera>("OrbitCamera");
        orbit.vCamera!.IsOrthographic = true;

        Drag(new(500, 950), new(644, 1078));

        // The drag covers 144 by 128 pixels, a fifth of the window's width and a tenth of its
        // height. The camera ends 8 units from the origin, turned by 90 degrees, and takes that
        // same 8 as its orthographic size.
        AssertNear(new(0, 90, 0), orbit.vViewAngles);
        AssertNear(new(-8, 0, 0), orbit.Transform.Position);
        Assert.Equal((8, Vector3.Zero), (orbit.vCamera.OrthographicSize, Rig.aViewCenter));
    }

    [Fact]
    public void AMultiCameraDrivesAllItsCamerasAndReportsTheLast()
    {
        var cameras = Ui.Repeat(3, i => Scenes.Place(new SceneObject("Camera").At(i, 5).With(new Camera())));
        var multi = Scenes.Place(new SceneObject("Multi").At(1, 2, 3)
            .With(new MultiCamera { vMainCamera = cameras[0], vComponentCameras = [cameras[1], cameras[2], null] }));

        multi.fieldOfView = 20;
        cameras[2].IsOrthographic = true;
        cameras[2].OrthographicSize = 7;
        multi.SyncSubCameraProjections();

        // The last component camera that isn't null becomes the main one. The camera first given
        // as main is not driven and keeps its field of view of 60.
        Assert.Same(cameras[2], multi.vMainCamera);
        Assert.Equal([60, 20, 20], cameras.Select(camera => camera.FieldOfView));
        Assert.Equal((true, 7), (cameras[1].IsOrthographic, cameras[1].OrthographicSize));
        AssertNear(new(1, 2, 3), cameras[1].Transform.Position);
    }

    [Fact]
    public void AGroupMakesItsCamerasFollowTheMainCamera()
    {
        var main = Scenes.Place(new SceneObject("Main").At(1, 2, 3).With(new Camera { FieldOfView = 25 }));
        var sub = Scenes.Place(new SceneObject("Sub").With(new Camera { IsOrthographic = true }));
        var group = main.Object.Add(new CameraGroup { mainCamera = main, subCameras = [null, sub] });

        group.SyncSubCameraTransforms();
        group.SyncSubCameraProjections();
        // The main camera moves after the last sync call, yet the sub camera must follow, so the
        // sync has to link the transforms rather than copy a position once.
        main.Transform.Position += Vector3.One;

        Assert.Equal((false, 25), (sub.IsOrthographic, sub.FieldOfView));
        AssertNear(new(2, 3, 4), sub.Transform.Position);
    }

    [Fact]
    public void TheScreenCentreIsMeasuredFromEachAnchorInCanvasUnits()
    {
        Screen.Resize(1080, 1920);
        Rig.aViewCenter = new(0, 0, 4);
        Host.Step();
        // The signs are indexed by the enum's value and run round the edge, with the centre last.
        // The screen is one and a half times as large as the canvas, so the offsets must be 360
        // and 640 in canvas units, not 540 and 960 pixels.
        var converter = Find<WorldToScreen>("Tracker");
        (int X, int Y)[] signs = [(1, 1), (1, 0), (1, -1), (0, -1), (-1, -1), (-1, 0), (-1, 1), (0, 1), (0, 0)];

        foreach (var side in Enum.GetValues<AnchorSide>())
        {
            converter.vAnchorSide = side;
            var (x, y) = signs[(int)side];
            AssertNear(new(x * 360, y * 640, 4), converter.GetUIPosition(Rig.aViewCenter));
        }
    }
}
