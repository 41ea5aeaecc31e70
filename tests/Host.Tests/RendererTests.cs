/*
 * Renders small scenes and compares single pixels with the colours that materials, groups, tiles,
 * scene changes and the window backdrop should give. Start supplies a host, an SVG sheet of flat
 * coloured tiles and an orthographic camera, and Tile loads one of those tiles. Tests then place
 * objects or paint directly through Drawn.Show, and read the result from a ScreenCapture or from a
 * bitmap drawn by their own FrameRenderer. A FrameRenderer carries state between frames, so tests
 * about fades and cached textures keep one instance throughout.
 */
using SkiaSharp;

namespace Climbrace.Host.Tests;

public class RendererTests
{
    /// <summary>
    /// Tiles 0 and 1 are filled completely, while tile 2 and "large" are blue in their left half
    /// and transparent in the right. The edge in the middle lets tests see position, wrapping and
    /// sharpness.
    /// </summary>
    private const string Tiles = """
        <svg xmlns="http://www.w3.org/2000/svg">
          <symbol id="0" viewBox="-200 -200 400 400"><rect x="-200" y="-200" width="400" height="400" fill="#f00"/></symbol>
          <symbol id="1" viewBox="-200 -200 400 400"><rect x="-200" y="-200" width="400" height="400" fill="#0f0"/></symbol>
          <symbol id="2" viewBox="-200 -200 400 400"><rect x="-200" y="-200" width="200" height="400" fill="#00f"/></symbol>
          <symbol id="large" viewBox="-1000 -1000 2000 2000"><rect x="-1000" y="-1000" width="1000" height="2000" fill="#00f"/></symbol>
        </svg>
        """;

    /// <summary>
    /// Runs once before the first test of the class, so the scenes are registered a single time.
    /// </summary>
    static RendererTests()
    {
        Scenes.Add("Empty", () => []);
        Scenes.Add("Other", () => []);
    }

    [Fact]
    public void AFixedFrameShowsExactlyItsTile()
    {
        using var host = Start();
        for (int tile = 0; tile < 3; tile++)
        {
            var digit = new Particles { Tiles = [Tile(0), Tile(1), Tile(2)], Lifetime = 10, Burst = 1, Variance = 0 };
            var item = Scenes.Place(new SceneObject("Digit").With(digit));
            // The start frame is a fraction of the grid, the tile's index divided by the number of
            // tiles.
            digit.StartFrame = tile / (float)(digit.TilesX * digit.TilesY); // callers set the digit after placing it
            host.Run(1);
            using var screen = ScreenCapture.Take(host);
            // x = 300 is left of the centre at 360, in the half of tile 2 that is blue.
            Assert.Equal(new[] { SKColors.Red, SKColors.Lime, SKColors.Blue }[tile], screen.At(300, 640));
            // Without this the next digit would be drawn together with the last one, as its
            // lifetime is 10 seconds.
            Scenes.Destroy(item.Object);
            host.Step();
        }
    }

    [Fact]
    public void TheSpritesOfAGroupDoNotShowThroughEachOther()
    {
        using var host = Start();
        var translucent = new Material();
        translucent.SetFloat("_Alpha", .5f);
        Drawn.Show(painter =>
        {
            painter.BeginGroup(Matrix4x4.CreateTranslation(300, 640, 0), RectF.Around(default, new(100, 100)), .5f);
            painter.Draw(Tile(1), Matrix4x4.CreateTranslation(300, 640, 0), Color.White, translucent);
            painter.Draw(Tile(0), Matrix4x4.CreateTranslation(300, 640, 0), Color.White, translucent);
            painter.EndGroup(.5f);
        });
        using var screen = ScreenCapture.Take(host);
        var pixel = screen.At(300, 640);
        // Blending the two sprites separately at .5 would leave green at about 64. Here the upper
        // one hides the lower, and the .5 applies once to the result: 255 × .5 is about 128 red.
        Assert.Equal((128, 0), (pixel.Red, pixel.Green));
    }

    [Fact]
    public void AdjacentTranslucentRectanglesMeetWithoutASeam()
    {
        using var host = Start();
        var color = Color.White.Fade(.5f);
        Drawn.Show(painter =>
        {
            // The shared edge falls inside pixel 300. If both rectangles were smoothed there, they
            // would cover it by .4 × .5 and .6 × .5, which blend to .44 instead of .5: a visible
            // darker line.
            painter.Fill(Matrix4x4.Identity, RectF.Between(200, 600, 300.4f, 700), color);
            painter.Fill(Matrix4x4.Identity, RectF.Between(300.4f, 600, 400, 700), color);
        });
        using var screen = ScreenCapture.Take(host);
        // Twenty pixels around the edge are compared with one well inside the first rectangle.
        Assert.All(Enumerable.Range(290, 20), x => Assert.Equal(screen.At(250, 650), screen.At(x, 650)));
    }

    [Fact]
    public void ATileAndARectangleMeetWithoutASeam()
    {
        using var host = Start();
        Drawn.Show(painter =>
        {
            // The edge lies inside pixel 300 again, but now an image and a plain fill have to
            // treat it alike.
            painter.Stretch(Tile(0), Matrix4x4.Identity, RectF.Between(100, 600, 300.6f, 700), Color.White, isTile: true);
            painter.Fill(Matrix4x4.Identity, RectF.Between(300.6f, 600, 400, 700), Color.Parse("#ff0000"));
        });
        using var screen = ScreenCapture.Take(host);
        Assert.All(Enumerable.Range(290, 20), x => Assert.Equal(SKColors.Red, screen.At(x, 650)));
    }

    [Fact]
    public void MaterialPropertiesChangeTheRenderedColour()
    {
        using var host = Start();
        var shared = new Material();
        var renderer = Scenes.Place(new SceneObject("One")
            .With(new SpriteRenderer { Sprite = Tile(1), SharedMaterial = shared }));
        Assert.Equal(SKColors.Lime, Pixel());

        // Tint and ambient light multiply: half the green gives 128, and half of that again 64.
        shared.SetColor("_TintColor", new(1, .5f, 1));
        Assert.Equal(128, Pixel().Green, 2d);
        RenderSettings.Ambient = new(1, .5f, 1);
        Assert.Equal(64, Pixel().Green, 2d);
        // The ambient light is reset because the checks below expect full colours.
        RenderSettings.Ambient = Color.White;

        // OwnMaterial gives the renderer a copy of its own, which then also appears as its
        // SharedMaterial. Other users of the shared material must not see the change.
        renderer.OwnMaterial.SetFloat("_dissolve", 1);
        Assert.Equal(SKColors.Black, Pixel());
        Assert.Equal(0, shared.GetFloat("_dissolve"));
        Assert.NotSame(shared, renderer.SharedMaterial);

        renderer.SharedMaterial = new Material();
        renderer.SharedMaterial.SetFloat("_Flash", 1);
        Assert.Equal(SKColors.White, Pixel());
        // An empty slot must not break drawing. Additive green over black or over green is lime
        // either way.
        renderer.Materials = [null, new() { IsAdditive = true }];
        Assert.Equal(SKColors.Lime, Pixel());

        SKColor Pixel()
        {
            using var screen = ScreenCapture.Take(host);
            return screen.At(300, 640);
        }
    }

    [Fact]
    public void AScrolledTextureWrapsWithinItsRectangle()
    {
        using var host = Start();
        var belt = new Material();
        belt.SetTexture("_MainTex", Tile(2)); // its left half is blue
        // Only the fraction .25 of the offset counts after wrapping. The belt is 400 pixels wide,
        // from x = 160 to 560: it shows blue up to 260, nothing up to 460, then blue again. The
        // samples at 150 and 570 lie outside it.
        belt.SetOffset("_MainTex", new(3.25f, 0));
        Scenes.Place(new SceneObject("Belt").With(new MeshRenderer { SharedMaterial = belt }));
        using var screen = ScreenCapture.Take(host);
        Assert.Equal(
            (SKColors.Black, SKColors.Blue, SKColors.Black, SKColors.Blue, SKColors.Black),
            (screen.At(150, 640), screen.At(200, 640), screen.At(300, 640), screen.At(540, 640), screen.At(570, 640)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARemovedSceneFadesOutOverTheNextOneUnlessTheWindowIsResized(bool isResized)
    {
        using var host = Start();
        Camera.InOrder[0].Background = new(1, 0, 0);
        using var renderer = new FrameRenderer();
        using var pixels = new SKBitmap(Screen.Width, Screen.Height);
        using var canvas = new SKCanvas(pixels);
        // The old scene has to be drawn once before the load, so that the renderer has a picture
        // to fade out.
        renderer.Draw(canvas);

        Scenes.Load("Empty");
        byte[] reds = [.. Enumerable.Range(0, 20).Select(_ => NextRed())];

        Assert.InRange(reds[0], 220, 254);
        Assert.Equal(reds.OrderDescending(), reds);
        // The resize comes after the first frame is drawn, so reds[0] is part of the fade in both
        // cases. From the second frame on, a resized window must have dropped the old picture.
        Assert.Equal(isResized, reds[1] == 0);
        Assert.Equal(0, reds[^1]);

        byte NextRed()
        {
            host.Step();
            renderer.Draw(canvas);
            if (isResized)
                Screen.Resize(360, 640);
            return pixels.GetPixel(100, 100).Red;
        }
    }

    /// <summary>By then, only the texture of the small size is left.</summary>
    [Fact]
    public void ALargeSpriteThatReturnsAfterManyScenesIsSharpAtOnce()
    {
        using var host = Start();
        using var renderer = new FrameRenderer { IsExact = true };
        using var pixels = new SKBitmap(Screen.Width, Screen.Height);
        using var canvas = new SKCanvas(pixels);
        var sprite = Resources.Load<Sprite>("Images0/Fx/tiles/large");
        // Drawing small and then ten times larger makes the renderer handle the sprite at two
        // texture sizes.
        Show(scale: .05f);
        Show(scale: .5f);
        for (int i = 0; i < 10; i++)
        {
            Scenes.Load(i % 2 == 0 ? "Other" : "Empty");
            host.Run(1);
            renderer.Draw(canvas);
        }

        // The last draw runs with IsExact off, so the sharp edge can't be owed to that mode.
        renderer.IsExact = false;
        Show(scale: .5f);

        // The edge is at x = 360. A small texture enlarged ten times would blur it over several
        // pixels, and the samples 3 pixels to either side would be mixed colours.
        Assert.Equal((SKColors.Blue, SKColors.Black), (pixels.GetPixel(357, 640), pixels.GetPixel(363, 640)));

        void Show(float scale)
        {
            var world = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(360, 640, 0);
            Drawn.Show(painter => painter.Draw(sprite, world, Color.White));
            host.Step();
            renderer.Draw(canvas);
        }
    }

    [Theory]
    [InlineData(250, 0)]
    [InlineData(0, 40)]
    public void TheWindowAroundTheScreenShowsADimmedSky(int left, int top)
    {
        using var host = Start();
        Screen.Resize(90, 160);
        WindowBackdrop.Sky = new();
        WindowBackdrop.Sky.SetTexture("_sky0", Tile(1));
        using var renderer = new FrameRenderer();
        // The bitmap is larger than the screen by a margin on both sides, in one direction per
        // case: 590 × 160 or 90 × 240.
        using var pixels = new SKBitmap(90 + 2 * left, 160 + 2 * top);
        using var canvas = new SKCanvas(pixels);

        renderer.Draw(canvas, new(left, top));

        var screen = SKRectI.Create(left, top, 90, 160);
        // Contains excludes the right and bottom edges, so exactly 90 × 160 pixels count as screen
        // and must show no green. Those around it show the lime sky dimmed from 255 to about 71.
        for (int y = 0; y < pixels.Height; y++)
            for (int x = 0; x < pixels.Width; x++)
                Assert.Equal(screen.Contains(x, y) ? 0 : 71, pixels.GetPixel(x, y).Green, 10d);
    }

    private static TestHost Start()
    {
        var host = TestHost.Start();
        ContentFiles.Current = new ContentFiles().With("Images0/Fx/tiles", Tiles);
        // A half height of 1.6 shows 3.2 units on 1280 pixels, so one unit is 400 pixels.
        var camera = Scenes.Place(new SceneObject("Camera")
            .With(new Camera { IsOrthographic = true, OrthographicSize = 1.6f }));
        camera.Transform.Position = new(0, 0, -1);
        return host;
    }

    private static Sprite? Tile(int index) => Resources.Load<Sprite>($"Images0/Fx/tiles/{index}");
}
