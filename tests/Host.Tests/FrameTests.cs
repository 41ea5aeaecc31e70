/*
 * Measures the managed memory that a running scene allocates per frame and requires it to be zero.
 * The scene mixes sprites with two materials, particles and a canvas whose text changes, and the
 * local function Frames writes the clock, steps the host and draws. The count covers the current
 * thread only.
 */
using SkiaSharp;

namespace Climbrace.Host.Tests;

public class FrameTests
{
    /// <summary>A garbage collection would stall the race.</summary>
    [Fact]
    public void ASteadyFrameAllocatesNothing()
    {
        using var host = TestHost.Start(180, 320);
        var camera = Scenes.Place(new SceneObject("Camera").With(new Camera { Background = Color.Black }));
        camera.Transform.Position = new(0, 0, -3);
        var locked = new Material();
        locked.SetFloat("_Grey", 1);
        for (int i = 0; i < 20; i++)
        {
            // Every fifth coin gets the grey material, so drawing has to change between materials
            // within a frame.
            var coin = new SpriteRenderer
            {
                Sprite = Resources.Load<Sprite>("Images0/Common/gold"),
                SharedMaterial = i % 5 == 0 ? locked : null
            };
            var item = Scenes.Place(new SceneObject("Item").With(coin));
            item.Transform.Position = new(i * .1f - 1, 0, i * .01f);
        }
        var star = Resources.Load<Sprite>("Images0/Fx/Fx_ItemGet/star");
        Scenes.Place(new SceneObject("Stars")
            .With(new Particles { Tiles = [star], Rate = 30, FlyDistance = 100, Variance = 0 }));

        var clock = Ui.Text("Clock", "", 40);
        Scenes.Place(Ui.Canvas(
            "Hud", Ui.Frame("Panel", 300, 100, clock), Ui.Image("Icon", "Common/diamond").At(0, 300)));
        using var surface = SKSurface.Create(new SKImageInfo(180, 320));
        using var renderer = new FrameRenderer();
        // Frames that may still allocate, for instance to fill caches, must be over before the
        // first count is taken.
        Frames(120);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(30);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Frames(int count)
        {
            while (count-- > 0)
            {
                // Interpolated anew in each frame. Building a string here would fail the
                // assertion, so Write has to take the text without one.
                clock.Write($"{HostTime.Now:00.00}");
                host.Step();
                renderer.Draw(surface.Canvas);
            }
        }
    }
}
