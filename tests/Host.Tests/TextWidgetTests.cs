/*
 * Tests the text widget as it appears on screen: alignment, shrinking, cutting to one line, and
 * the colours of its shadow and outline. A test places a text on a canvas measured in pixels, then
 * reads its layout or scans a screenshot for the drawn area. The screen is 300 × 300 with a black
 * background, and a box in its middle makes the expected positions easy to work out.
 */
using SkiaSharp;

namespace Climbrace.Host.Tests;

public sealed class TextWidgetTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start(300, 300);

    public void Dispose() => _host.Dispose();

    private Text Show(Text text)
    {
        // One unit is one pixel on this canvas, so sizes in the tests can be compared with
        // screenshot coordinates.
        Scenes.Place(Ui.Canvas("Canvas", text)).IsInPixels = true;
        _host.Step();
        return text;
    }

    /// <summary>The bounding box of the pixels that are not black.</summary>
    private SKRectI DrawnBounds()
    {
        using var screenshot = ScreenCapture.Take(_host);
        // Starts inside out, so the first coloured pixel sets all four sides; an empty screen
        // leaves it that way. Rows count from the bottom, so Top is the lowest row drawn. Right
        // and Bottom are the last pixels themselves, which makes Width one less than the number of
        // columns.
        var bounds = new SKRectI(300, 300, 0, 0);
        for (int i = 0; i < 300 * 300; i++)
            if (screenshot.At(i % 300, i / 300) != SKColors.Black)
                bounds = new(Math.Min(bounds.Left, i % 300), Math.Min(bounds.Top, i / 300),
                    Math.Max(bounds.Right, i % 300), Math.Max(bounds.Bottom, i / 300));
        return bounds;
    }

    /// <summary>
    /// A box of 200 in the middle of 300 reaches from 50 to 250, which gives the X values. The Y
    /// values lie half a line inside its upper or lower edge.
    /// </summary>
    [Theory]
    [InlineData(Alignment.UpperLeft, 50, 230)]
    [InlineData(Alignment.MiddleCenter, 150, 150)]
    [InlineData(Alignment.LowerRight, 250, 70)]
    public void ATextIsDrawnAtItsAlignment(Alignment alignment, int x, int y)
    {
        var text = Show(Ui.Text("Text", "HH", 36, alignment).Sized(200, 200));
        var bounds = DrawnBounds();
        Assert.Equal(y, (bounds.Top + bounds.Bottom) / 2, 3.0);
        Assert.Equal(x, AlignedEdge(), 4.0);

        text.Rect.Size = default; // without a box, it is aligned to a point
        bounds = DrawnBounds();
        Assert.Equal(150, AlignedEdge(), 4.0);

        // Reads the captured variable, so after the second scan it returns the new edge.
        int AlignedEdge() =>
            alignment switch { Alignment.UpperLeft => bounds.Left, Alignment.LowerRight => bounds.Right, _ => bounds.MidX };
    }

    [Theory]
    [InlineData("OK", 36, 1)]
    [InlineData("Notifications", 30, 1)]
    [InlineData("Benachrichtigung", 23, 1)] // a word never breaks while it can shrink
    [InlineData("many short words of text", 22, 2)] // a smaller font may wrap to a second line
    public void TheFontShrinksBeforeATextOverflows(string value, float size, int lines)
    {
        var text = Show(Ui.Text("Text", value, 36).Sized(200, 50).ShrinkToFit());
        var layout = text.GetLayout(out _);
        // Height per line divided by the line spacing gives the font size in use, which the widget
        // does not have to reveal.
        Assert.InRange(layout.Size.Y / lines / text.LineSpacing, size - 1, size + 1);
        Assert.Equal((lines, false), (layout.LineCount, layout.HasBrokenWord));
        Assert.True(layout.Size.X <= 200 && layout.Size.Y <= 50);
    }

    [Theory]
    [InlineData("Mirabel", false)]
    [InlineData("Mirabel the Unstoppable", true)]
    [InlineData("<color=#FF0000FF>WWWWWWWWWWWWWWWW</color>", true)]
    public void ASingleLineIsCutInsteadOfWrapped(string value, bool isCut)
    {
        var text = Show(Ui.Text("Text", value).Sized(140, 100));
        text.IsSingleLine = true;

        // Cutting affects only what is shown: the value still holds the whole text, tags included.
        Assert.Equal((isCut, 1, value), (text.IsTruncated, text.GetLayout(out _).LineCount, $"{text.Value}"));
        // The upper limit exceeds the box by 6, which leaves room for effects around the glyphs.
        Assert.InRange(DrawnBounds().Width, 90, 146);
    }

    [Fact]
    public void CodeFindsAndRecoloursTheShadowAndTheOutline()
    {
        var text = Show(Ui.Text("Text", "l", 100));
        var effects = text.Object.AllInChildren<TextShadow>();
        // The search for shadows also finds the outline, because it is a kind of shadow. The order
        // matters, as the colours below are set by index.
        Assert.Equal([typeof(TextShadow), typeof(TextOutline)], effects.Select(effect => effect.GetType()));
        effects[0].Color = Color.Parse("#00FF00");
        effects[1].Color = Color.Parse("#FF0000");
        text.Write("<color=#0000FFFF>l</color>");

        var bounds = DrawnBounds();
        using var screenshot = ScreenCapture.Take(_host);
        // Top is the lowest row, where only the shadow sticks out below the glyph. The tag turns
        // the glyph blue but leaves both effects in their own colours.
        Assert.Equal((SKColors.Lime, SKColors.Blue),
            (screenshot.At(bounds.MidX, bounds.Top + 2), screenshot.At(bounds.MidX, bounds.MidY)));
        Assert.Equal(SKColors.Red, screenshot.At(bounds.Left + 3, bounds.MidY));
    }
}
