using SkiaSharp;

namespace Climbrace.Host.Tests;

public class RendererTests
{
    private const string Tiles = """
        <svg xmlns="http://www.w3.org/2000/svg">
          <symbol id="0" viewBox="-200 -200 400 400"><rect x="-200" y="-200" width="400" height="400" fill="#f00"/></symbol>
          <symbol id="1" viewBox="-200 -200 400 400"><rect x="-200" y="-200" width="400" height="400" fill="#0f0"/></symbol>
          <symbol id="2" viewBox="-200 -200 400 400"><rect x="-200" y="-200" width="200" height="400" fill="#00f"/></symbol>
        </svg>
        """;

    [Fact]
    public void AFixedFrameShowsExactlyItsTile()
    {
        using var host = Start();
        for (int tile = 0; tile < 3; tile++)
        {
            var digit = new Particles { Tiles = [Tile(0), Tile(1), Tile(2)], Lifetime = 10, Burst = 1, Variance = 0 };
            var item = Scenes.Place(new SceneObject("Digit").With(digit));
            digit.StartFrame = tile / (float)(digit.TilesX * digit.TilesY); // who shows a number sets it right after
            host.Run(1);
            using var picture = ScreenCapture.Take(host);
            Assert.Equal(new[] { SKColors.Red, SKColors.Lime, SKColors.Blue }[tile], picture.At(300, 640));
            Scenes.Destroy(item.Object);
            host.Step();
        }
    }

    [Fact]
    public void AGroupFadesAsOnePicture()
    {
        using var host = Start();
        var faint = new Material();
        faint.SetFloat("_Alpha", .5f);
        Drawn.Show(painter =>
        {
            painter.BeginGroup(Matrix4x4.CreateTranslation(300, 640, 0), RectF.Around(default, new(100, 100)), .5f);
            painter.Draw(Tile(1), Matrix4x4.CreateTranslation(300, 640, 0), Color.White, faint);
            painter.Draw(Tile(0), Matrix4x4.CreateTranslation(300, 640, 0), Color.White, faint);
            painter.EndGroup(.5f);
        });
        using var picture = ScreenCapture.Take(host);
        var seen = picture.At(300, 640);
        Assert.Equal((128, 0), (seen.Red, seen.Green));
    }

    [Fact]
    public void TheLookIsThatOfTheNamedValues()
    {
        using var host = Start();
        var shared = new Material();
        var one = Scenes.Place(new SceneObject("One").With(new SpriteRenderer { Sprite = Tile(1), SharedMaterial = shared }));
        Assert.Equal(SKColors.Lime, Look());

        shared.SetColor("_TintColor", new(1, .5f, 1));
        Assert.Equal(128, Look().Green, 2d);
        RenderSettings.Ambient = new(1, .5f, 1);
        Assert.Equal(64, Look().Green, 2d);
        RenderSettings.Ambient = Color.White;

        one.OwnMaterial.SetFloat("_dissolve", 1);
        Assert.Equal(SKColors.Black, Look());
        Assert.Equal(0, shared.GetFloat("_dissolve"));
        Assert.NotSame(shared, one.SharedMaterial);

        one.SharedMaterial = new Material();
        one.SharedMaterial.SetFloat("_Flash", 1);
        Assert.Equal(SKColors.White, Look());
        one.Materials = [null, new() { IsAdditive = true }];
        Assert.Equal(SKColors.Lime, Look());

        SKColor Look()
        {
            using var picture = ScreenCapture.Take(host);
            return picture.At(300, 640);
        }
    }

    [Fact]
    public void ABeltScrollsRoundWithinItsRectangle()
    {
        using var host = Start();
        var belt = new Material();
        belt.SetTexture("_MainTex", Tile(2)); // its left half is blue
        belt.SetOffset("_MainTex", new(3.25f, 0));
        Scenes.Place(new SceneObject("Belt").With(new MeshRenderer { SharedMaterial = belt }));
        using var picture = ScreenCapture.Take(host);
        Assert.Equal(
            (SKColors.Black, SKColors.Blue, SKColors.Black, SKColors.Blue, SKColors.Black),
            (picture.At(150, 640), picture.At(200, 640), picture.At(300, 640), picture.At(540, 640), picture.At(570, 640)));
    }

    /// <summary>The race's scale: 400 pixels to a unit.</summary>
    private static TestHost Start()
    {
        var host = TestHost.Start();
        ContentFiles.Current = new ContentFiles().With("Images0/Fx/tiles", Tiles);
        var camera = Scenes.Place(new SceneObject("Camera").With(new Camera { IsOrthographic = true, OrthographicSize = 1.6f }));
        camera.Transform.Position = new(0, 0, -1);
        return host;
    }

    private static Sprite? Tile(int index) => Resources.Load<Sprite>($"Images0/Fx/tiles/{index}");
}
