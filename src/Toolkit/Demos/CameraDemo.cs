/*
 * Builds a scene in which a main rig and a small orbit camera show the same markers, and handles
 * the buttons that act on them. Scene creates the component first, because the nodes and button
 * handlers refer to its fields, and attaches it to the screen at the end. From then on
 * OnLateUpdate moves the label each frame, while the buttons change the rig or start the photo
 * coroutine. That coroutine fills the shared photo texture, the snapshot image shows it, and
 * OnDestroy disposes of it.
 */
using static Climbrace.Toolkit.QuaterViewCameraSet;

namespace Climbrace.Toolkit;

/// <summary>A rig over a chequered ground, with an orbit camera in an inset and a label that tracks a marker.</summary>
public sealed class CameraDemo : Component
{
    public const string cScene = "ToolkitCameras";

    public QuaterViewCameraSet vRig = null!;
    public WorldToScreen vLabel = null!;
    public SceneObject vMarker = null!;
    public Image vPhoto = null!;

    /// <summary>
    /// Reused for each photo, so a new photo overwrites the last. 180 by 320 has the same 9:16
    /// shape as the 144 by 256 snapshot image, which therefore shows it undistorted.
    /// </summary>
    private readonly Texture mPhotoTexture = new(180, 320);
    private int mScreenshotCount;

    public static INode[] Scene()
    {
        var demo = new CameraDemo { vRig = _Rig(), vMarker = DemoUi.Marker("Crown", "Common/icon-crown") };
        var inset = new Camera { Depth = 1, Viewport = new(.62f, .68f, .35f, .2f), Background = Color.Black };
        var orbit = new SceneObject("OrbitCamera").With(inset)
            .With(new TargetingCamera { vViewObject = demo.vMarker, vViewAngles = new(30, 30, 0), vViewDistance = 8 });
        var orbitArea = Ui.Group("Inset",
            Ui.Image("Outline", "Common/highlight").Stretch(-18, -18, -18, -18),
            Ui.TouchArea("OrbitPanel", 0, 0).With(new TouchPanel { vTouchCamera = inset, vTargetingCamera = orbit }));
        // Taking the anchors from the viewport keeps the outline and touch area over the inset
        // whatever the screen size: they run from .62 to .97 across and from .68 to .88 up.
        orbitArea.Transform.Rect!.SetAnchors(
            new(inset.Viewport.Left, inset.Viewport.Bottom), new(inset.Viewport.Right, inset.Viewport.Top));
        var panel = Ui.TouchArea("MapPanel", 0, 0).With(new TouchPanel());
        panel.With(new MapControl { vTouchPanel = panel, vQuaterViewCameraSet = demo.vRig });
        var capture = panel.With(new Capture());

        // vLabel and vPhoto are assigned while this list is built. That is early enough, because
        // the handlers read them only when a button is pressed.
        return
        [
            demo.vRig,
            orbit,
            DemoUi.Ground(),
            demo.vMarker,
            DemoUi.Marker("Gold", "Common/gold-big").At(-4, 0, 5),
            DemoUi.Marker("Diamond", "Common/diamond-big").At(4, 0, -5),
            DemoUi.Screen("Cameras",
                panel,
                demo.vLabel = Ui.Text("Tracker", "Drag, pinch or scroll", Theme.Label).With(new WorldToScreen()),
                orbitArea,
                demo.vPhoto = Ui.Image("Snapshot", "", 144, 256).Anchor(0, 1).At(96, -280).Inactive(),
                DemoUi.ButtonRow(1,
                    ("Projection", demo._SwitchProjection),
                    ("Letterbox", demo._SwitchLetterbox),
                    ("Drag zoom", () => demo.vRig.vIsInstantZoom ^= true)),
                DemoUi.ButtonRow(0,
                    ("Shake", () => demo.vRig.Shake(1)),
                    ("Photo", () => demo.Run(demo._TakePhoto())),
                    ("Screenshot", () => capture.CaptureImmage(++demo.mScreenshotCount)))).With(demo),
        ];
    }

    private static QuaterViewCameraSet _Rig()
    {
        // Runs from -12 to 12 on both axes. Both projections get it for the close and the far
        // view, so neither zooming nor switching changes the area.
        var area = new RectF(-12, -12, 24, 24);
        var camera = new SceneObject("Rig") { Tag = Camera.MainTag }
            .With(new Camera { Background = Color.Parse("#7cc8f0") });
        return camera.With(new QuaterViewCameraSet
        {
            vZoomOutPercent = 70,
            vOrthographicZoomInfo =
            {
                vCloseViewArea = area,
                vFarViewArea = area,
                vFarViewSize = 24,
                vCameraDistance = 40,
            },
            vPerspectiveZoomInfo = { vCloseViewArea = area, vFarViewArea = area, vZoomSpeed = 10 },
        });
    }

    /// <summary>
    /// Aims 3 units above the marker, so that the label floats over it instead of covering it.
    /// </summary>
    protected override void OnLateUpdate() =>
        vLabel.Transform.LocalPosition = vLabel.GetUIPosition(vMarker.Transform.Position + Vector3.UnitY * 3);

    protected override void OnDestroy()
    {
        // There is no sprite until a photo has been taken. It is released before the texture it
        // was made from.
        vPhoto.Sprite?.Release();
        mPhotoTexture.Dispose();
    }

    private void _SwitchProjection() =>
        vRig.aProjection = vRig.aProjection == Projection.Perspective ? Projection.Orthographic : Projection.Perspective;

    private void _SwitchLetterbox()
    {
        vRig.vIsFixedAspectRatio ^= true;
        // Assigned after the flag, so the full rectangle is applied under the new mode, not the
        // old one.
        vRig.aRect = RectF.Unit;
    }

    private IEnumerator _TakePhoto()
    {
        // The sprite is made only after the capture has finished. The previous sprite, if any, is
        // released before it is replaced, and the image, inactive at first, is then shown.
        yield return vRig.Capture(mPhotoTexture);
        vPhoto.Sprite?.Release();
        vPhoto.Sprite = mPhotoTexture.ToSprite("Photo");
        vPhoto.Object.Active = true;
    }
}
