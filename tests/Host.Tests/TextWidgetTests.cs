using SkiaSharp;

namespace Climbrace.Host.Tests;

public sealed class TextWidgetTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start(300, 300);

    public void Dispose() => _host.Dispose();

    private Text Show(Text text)
    {
        Scenes.Place(Ui.Canvas("Canvas", text)).IsInPixels = true;
        _host.Step();
        return text;
    }

    /// <summary>The pixels that are not black, as a rectangle.</summary>
    private SKRectI Ink()
    {
        using var picture = ScreenCapture.Take(_host);
        var ink = new SKRectI(300, 300, 0, 0);
        for (int i = 0; i < 300 * 300; i++)
            if (picture.At(i % 300, i / 300) != SKColors.Black)
                ink = new(Math.Min(ink.Left, i % 300), Math.Min(ink.Top, i / 300), Math.Max(ink.Right, i % 300), Math.Max(ink.Bottom, i / 300));
        return ink;
    }

    [Theory]
    [InlineData(Alignment.UpperLeft, 50, 230)]
    [InlineData(Alignment.MiddleCenter, 150, 150)]
    [InlineData(Alignment.LowerRight, 250, 70)]
    public void ATextStandsWhereItsAlignmentSays(Alignment alignment, int x, int y)
    {
        var text = Show(Ui.Text("Text", "HH", 36, alignment).Sized(200, 200));
        var ink = Ink();
        Assert.Equal(y, (ink.Top + ink.Bottom) / 2, 3.0);
        Assert.Equal(x, alignment switch { Alignment.UpperLeft => ink.Left, Alignment.LowerRight => ink.Right, _ => ink.MidX }, 4.0);

        text.Rect.Size = default; // now it stands at a point
        ink = Ink();
        Assert.Equal(150, alignment switch { Alignment.UpperLeft => ink.Left, Alignment.LowerRight => ink.Right, _ => ink.MidX }, 4.0);
    }

    [Theory]
    [InlineData("OK", 36, 1)]
    [InlineData("Notifications", 30, 1)]
    [InlineData("Benachrichtigung", 23, 1)] // a word never breaks while it can shrink
    [InlineData("many short words of text", 22, 2)] // small letters may take a second line
    public void LettersShrinkBeforeATextLeavesItsBox(string value, float size, int lines)
    {
        var text = Show(Ui.Text("Text", value, 36).Sized(200, 50).ShrinkToFit());
        var layout = text.Set(out _);
        Assert.InRange(layout.Size.Y / lines / text.LineSpacing, size - 1, size + 1);
        Assert.Equal((lines, false), (layout.LineCount, layout.HasBrokenWord));
        Assert.True(layout.Size.X <= 200 && layout.Size.Y <= 50);
    }

    [Fact]
    public void CodeFindsAndRecoloursTheShadowAndTheOutline()
    {
        var text = Show(Ui.Text("Text", "l", 100));
        var effects = text.Object.AllInChildren<TextShadow>();
        Assert.Equal([typeof(TextShadow), typeof(TextOutline)], effects.Select(effect => effect.GetType()));
        effects[0].Color = Color.Parse("#00FF00");
        effects[1].Color = Color.Parse("#FF0000");
        text.Write("<color=#0000FFFF>l</color>");

        var ink = Ink();
        using var picture = ScreenCapture.Take(_host);
        Assert.Equal((SKColors.Lime, SKColors.Blue), (picture.At(ink.MidX, ink.Top + 2), picture.At(ink.MidX, ink.MidY)));
        Assert.Equal(SKColors.Red, picture.At(ink.Left + 3, ink.MidY));
    }
}
