/*
 * Checks the camera's conversions between world, viewport and screen, the order in which renderers
 * cover each other, and touches on a canvas that follows a camera. Screen positions are pixels
 * counted from the lower left, with the distance in front of the camera as z. The default screen
 * has 720 × 1280 pixels. The helpers place cameras and coloured squares and compare vectors within
 * a tolerance.
 */
using SkiaSharp;

namespace Climbrace.Host.Tests;

public class CameraTests
{
    /// <summary>The race camera: at 9:16 it shows 1.8 × 3.2 units of the course.</summary>
    [Fact]
    public void TheVisibleAreaFollowsFromFieldOfViewAndDistance()
    {
        using var host = TestHost.Start();
        // The visible height is 2 · 2.8 · tan(29.75°) ≈ 3.2, and 9/16 of it is 1.8. Around (1, 10)
        // this puts the lower left corner at (.1, 8.4) and the upper right one at (1.9, 11.6).
        var camera = Place(new Camera { FieldOfView = 59.5f }, new(1, 10, -2.8f));
        Near(new(0, 0, 2.8f), camera.WorldToScreen(new(.1f, 8.4f, 0)), 1);
        Near(new(1, 1, 2.8f), camera.WorldToViewport(new(1.9f, 11.6f, 0)), .002f);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(false, 90)]
    [InlineData(true, -30)]
    public void ScreenAndWorldConversionsRoundTrip(bool isOrthographic, float yaw)
    {
        using var host = TestHost.Start(400, 800);
        var camera = Place(
            new Camera { IsOrthographic = isOrthographic, Viewport = new(.5f, .25f, .5f, .5f) }, new(3, 4, 5));
        camera.Transform.LocalEuler = new(20, yaw, 0);
        // The viewport covers x from 200 to 400 and y from 200 to 600, so the point lies inside it
        // but off its centre, where errors in scale would show.
        var point = camera.ScreenToWorld(new(350, 450, 7));
        Near(new(350, 450, 7), camera.WorldToScreen(point), .01f);
        Near(point, camera.ViewportToWorld(camera.WorldToViewport(point)), .001f);

        var ray = camera.ScreenRay(new(350, 450));
        Near(Vector3.Normalize(point - ray.Origin), ray.Direction, .001f);
    }

    [Fact]
    public void NearerOrHigherOrderedRenderersAreDrawnOnTop()
    {
        using var host = TestHost.Start();
        Place(new Camera { IsOrthographic = true, OrthographicSize = 1, CullingMask = ~(1 << 9) }, new(0, 0, -10));
        Spot("far", 5, Color.Parse("#ff0000"), 0);
        Spot("near", 1, Color.Parse("#00ff00"), .1f);
        Spot("above all", 8, Color.Parse("#0000ff"), .2f).Order = 1;
        Spot("not seen", 0, Color.White, 0).Object.Layer = 9;
        Place(new Camera
        {
            IsOrthographic = true,
            OrthographicSize = 1,
            Depth = 1,
            CullingMask = 1 << 9,
            Viewport = new(0, 0, .5f, .5f)
        }, new(0, 0, -10));

        using var screen = ScreenCapture.Take(host);
        // At 640 pixels per unit, red covers x from 296 to 424, green from 360 to 488 and blue
        // from 424 to 552. At 370 the nearer green wins over red, and at 430 blue wins by its
        // order although it is farther away. The white square is nearest and would hide red at 350
        // if the first camera drew its layer.
        Assert.Equal(SKColors.Red, screen.At(350, 640));
        Assert.Equal(SKColors.Lime, screen.At(370, 640));
        Assert.Equal(SKColors.Blue, screen.At(430, 640));
        // The second camera draws the white square in the middle of its own viewport, the lower
        // left quarter.
        Assert.Equal((SKColors.White, SKColors.Black), (screen.At(180, 320), screen.At(540, 320)));
    }

    [Fact]
    public void ACanvasFollowsItsCameraAndIsTouchedThroughIt()
    {
        using var host = TestHost.Start();
        var camera = Place(new Camera(), new(7, 8, 9));
        camera.Transform.LocalEuler = new(0, 50, 0);
        int clicks = 0;
        var canvas = Ui.Canvas("Hud", Ui.Image("Button", "", 80, 40).At(100, -200).Tap(() => clicks++));
        canvas.Camera = camera;
        Scenes.Place(canvas);
        host.Step();

        var pixel = camera.WorldToScreen(canvas.Object.FindDescendant("Button")!.Transform.Position);
        // The button keeps its offset of (100, -200) from the centre at (360, 640), and the canvas
        // is one unit in front of the camera.
        Near(new(460, 440, 1), pixel, .01f);
        // Close to a corner of the button, which spans 420 to 500 by 420 to 460.
        host.Tap(495, 455);
        Assert.Equal(1, clicks);
    }

    private static Camera Place(Camera camera, Vector3 position)
    {
        Scenes.Place(new SceneObject("Camera").With(camera));
        camera.Transform.Position = position;
        return camera;
    }

    /// <summary>A square of 0.2 units, 128 pixels here.</summary>
    private static MeshRenderer Spot(string name, float z, Color color, float x)
    {
        var spot = Scenes.Place(new SceneObject(name).With(new MeshRenderer { Size = new(.2f), Color = color }));
        spot.Transform.Position = new(x, 0, z);
        return spot;
    }

    private static void Near(Vector3 expected, Vector3 actual, float tolerance) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"{actual} is not {expected}");
}
