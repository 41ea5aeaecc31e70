using SkiaSharp;

namespace Climbrace.Host.Tests;

/// <summary>The pixels of the current frame, addressed from the screen's lower left corner.</summary>
internal sealed class ScreenCapture(SKBitmap pixels) : IDisposable
{
    public static ScreenCapture Take(TestHost host)
    {
        string file = Path.GetTempFileName();
        host.Screenshot(file);
        var pixels = SKBitmap.Decode(file);
        File.Delete(file);
        return new(pixels);
    }

    public SKColor At(int x, int y) => pixels.GetPixel(x, pixels.Height - 1 - y);

    public void Dispose() => pixels.Dispose();
}

/// <summary>Runs a test's drawing code on an overlay canvas.</summary>
internal sealed class Drawn(Action<Painter> draw) : Visual
{
    public static void Show(Action<Painter> draw)
    {
        var canvas = Ui.Canvas("drawing");
        canvas.With(new Drawn(draw));
        Scenes.Place(canvas);
    }

    protected internal override void Draw(Painter painter) => draw(painter);
}
