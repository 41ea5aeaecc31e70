/*
 * Checks that textures survive encoding, are drawn the right way up, stay usable while a snapshot
 * shows them, and that unusable image data decodes to null. The drawing tests start their own
 * host, place a sprite on a canvas and compare single pixels of a screen capture. Rows count
 * upwards from the bottom, in textures as well as on the screen.
 */
using SkiaSharp;

namespace Climbrace.Host.Tests;

public class TextureTests
{
    [Fact]
    public void ATextureSurvivesEncodingAndCanBeDrawn()
    {
        using var host = TestHost.Start();
        using var original = new Texture(100, 100);
        for (int i = 0; i < 100 * 100; i++)
            original[i % 100, i / 100] = Color.Parse(i / 100 < 50 ? "#FF0000" : "#0000FF80"); // red below
        using var decoded = Texture.Decode(original.Encode())!;
        Assert.Equal((100, 100, original[9, 99], Color.Parse("#FF0000")),
            (decoded.Width, decoded.Height, decoded[9, 99], decoded[9, 0]));
        // The middle falls between row 49 (red, R = 1) and row 50 (blue, R = 0), so blending gives
        // R = 0.5.
        Assert.Equal(.5f, decoded.Sample(.5f, .5f).R, .01);

        Scenes.Place(Ui.Canvas("Canvas", Ui.Image("Portrait", "", 100, 100))).Object.InChildren<Image>()!.Sprite =
            decoded.ToSprite();
        using var screen = ScreenCapture.Take(host);
        // The centred image spans x 310 to 410 and y 590 to 690. Blue with alpha 0x80 over black
        // gives 128.
        Assert.Equal((SKColors.Red, new SKColor(0, 0, 128)), (screen.At(315, 595), screen.At(405, 685)));
    }

    [Fact]
    public void ASnapshotShowsABitmapUntilItIsDestroyedItself()
    {
        using var host = TestHost.Start();
        using var texture = new Texture(1, 1);
        texture[0, 0] = Color.Parse("#FF0000");
        var bitmap = texture.ToSprite("portrait");
        var image = Ui.Image("Portrait", "", 100, 100);
        image.Sprite = bitmap;
        var canvas = Scenes.Place(Ui.Canvas("Canvas", image));
        var snapshot = Scenes.Place(UiSnapshot.Of(image.Rect), canvas.Transform);

        Scenes.Destroy(image.Object);
        // The snapshot still draws the bitmap, so this release must not take its pixels away.
        bitmap.Release();
        host.Step();
        using var screen = ScreenCapture.Take(host);
        Assert.Equal(SKColors.Red, screen.At(360, 640));

        Scenes.Destroy(snapshot.Object);
        host.Step();
        Assert.True(bitmap.IsReleased);
    }

    [Fact]
    public void InvalidOrOversizedImagesAreRejected()
    {
        using var original = new Texture(20, 20);
        byte[] file = original.Encode();
        Assert.Null(Texture.Decode([]));
        Assert.Null(Texture.Decode(file[..20]));
        Assert.Null(Texture.Decode([.. "<html>not found</html>"u8]));

        using var huge = new SKBitmap(new SKImageInfo(17_000, 1_000, SKColorType.Gray8, SKAlphaType.Opaque));
        using var png = huge.Encode(SKEncodedImageFormat.Png, 100);
        // The file itself is a valid PNG, so only its size can cause the null.
        Assert.Null(Texture.Decode(png.ToArray()));
    }
}
