using SkiaSharp;

namespace Climbrace.Host.Tests;

public class TextureTests
{
    [Fact]
    public void APictureFromTheNetworkIsReadDrawnAndWrittenAgain()
    {
        using var host = TestHost.Start();
        using var made = new Texture(100, 100);
        for (int i = 0; i < 100 * 100; i++)
            made[i % 100, i / 100] = Color.Parse(i / 100 < 50 ? "#FF0000" : "#0000FF80"); // red below
        using var read = Texture.Decode(made.Encode())!;
        Assert.Equal((100, 100, made[9, 99], Color.Parse("#FF0000")), (read.Width, read.Height, read[9, 99], read[9, 0]));
        Assert.Equal(.5f, read.Sample(.5f, .5f).R, .01);

        Scenes.Place(Ui.Canvas("Canvas", Ui.Image("Portrait", "", 100, 100))).Object.InChildren<Image>()!.Sprite = read.ToSprite();
        using var picture = ScreenCapture.Take(host);
        Assert.Equal((SKColors.Red, new SKColor(0, 0, 128)), (picture.At(315, 595), picture.At(405, 685)));
    }

    [Fact]
    public void WhatIsNoPictureOrFarTooLargeIsRefused()
    {
        using var made = new Texture(20, 20);
        byte[] file = made.Encode();
        Assert.Null(Texture.Decode([]));
        Assert.Null(Texture.Decode(file[..20]));
        Assert.Null(Texture.Decode([.. "<html>not found</html>"u8]));

        using var huge = new SKBitmap(new SKImageInfo(17_000, 1_000, SKColorType.Gray8, SKAlphaType.Opaque));
        using var png = huge.Encode(SKEncodedImageFormat.Png, 100);
        Assert.Null(Texture.Decode(png.ToArray()));
    }
}
