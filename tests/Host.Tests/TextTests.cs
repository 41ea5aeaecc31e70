/*
 * Tests text layout on its own, without a widget: where lines break, how centred lines are
 * balanced, how carets map to characters, how outlines are painted and which fonts supply the
 * glyphs. Each test starts a host first, then sets a text on a layout and reads its measurements;
 * only the outline test looks at drawn pixels. The layout is declared after the host and is
 * therefore disposed before it.
 */
using SkiaSharp;

namespace Climbrace.Host.Tests;

public class TextTests
{
    /// <summary>
    /// The zero-width spaces in the Thai text mark its word boundaries, where a line may end. A
    /// final line break opens another, empty line, and an empty text still counts as one line.
    /// </summary>
    [Theory]
    [InlineData("one two three", 130, 2)]
    [InlineData("one\ntwo\n", 1000, 3)]
    [InlineData("Geschwindigkeitsbegrenzung", 170, 3)]          // a word wider than the line
    [InlineData("i mmmm", 87, 3)] // a word that is one letter wider than the line
    [InlineData("<color=#ff0000ff>one</color> two", 130, 1)] // tags have no width
    [InlineData("เกม\u200Bจะ\u200Bเริ่ม\u200Bใหม่", 100, 2)]
    [InlineData("接続が切れました。", 248, 2)] // a full stop never starts a line
    [InlineData("שלום עולם", 100, 2)]
    [InlineData("", 100, 1)]
    public void ATextBreaksWhereItsLanguageAllows(string text, float width, int lines)
    {
        using var host = TestHost.Start();
        using var layout = new TextLayout();
        layout.Set(text, new(30, width));
        Assert.Equal(lines, layout.LineCount);
        Assert.InRange(layout.Size.X, 0, width);
        Assert.Empty(host.Lines);

        // Without a width nothing wraps, so the size must equal the preferred width.
        layout.Set(text, new(30));
        Assert.Equal(layout.PreferredWidth, layout.Size.X, .01);
    }

    /// <summary>
    /// With centring, the break moves forward to even out the lines: the longest shrinks from 352
    /// to 219 although 380 are allowed. A line break in the text is kept as it is, even if the
    /// lines become uneven.
    /// </summary>
    [Theory]
    [InlineData("Tell me when my free entry is ready", .5f, 219)]
    [InlineData("Tell me when my free entry is ready", 0, 352)]
    [InlineData("Tell me when\nmy free entry is ready", .5f, 262)]
    public void CentredLinesAreAboutEquallyLong(string text, float align, float longest)
    {
        using var host = TestHost.Start();
        using var layout = new TextLayout();
        layout.Set(text, new(24, 380, align));
        Assert.Equal(2, layout.LineCount);
        Assert.Equal(longest, layout.Size.X, 2.0);
    }

    [Theory]
    [InlineData("en", "Do you like this game? | Rate us!")]
    [InlineData("en", "Yes! Show me the way to | the summit of this hill")] // a very short sentence is not left alone
    [InlineData("ja", "ダイヤを使うと | 待たずに開けられます。")]
    [InlineData("th", "รางวัล\u200Bของ\u200Bวันนี้\u200Bมา\u200Bถึง\u200Bแล้ว | แตะ\u200Bเพื่อ\u200Bรับ")]
    public void LinesEndAfterASentenceOrAPhraseIfPossible(string language, string lines)
    {
        using var host = TestHost.Start();
        Fonts.Language = language;
        using var layout = new TextLayout();
        string first = lines[..lines.IndexOf('|')].TrimEnd();
        // The bar marks the expected break and is not part of the text. Japanese has no space
        // there, the other languages keep one.
        string text = lines.Replace(" | ", language == "ja" ? "" : " ");
        layout.Set(text, new(24, 300, Align: .5f, IsPlain: true));

        Assert.Equal(2, layout.LineCount);
        int firstOfSecondLine = text.Length - lines[(lines.IndexOf('|') + 2)..].Length;
        // Y grows downwards in a layout. The checks after this one make sure that each half stays
        // on one line, so the break is exactly at the bar.
        Assert.True(layout.CaretAt(first.Length - 1).Y < layout.CaretAt(firstOfSecondLine).Y);
        Assert.Equal(layout.CaretAt(0).Y, layout.CaretAt(first.Length - 1).Y);
        Assert.Equal(layout.CaretAt(text.Length - 1).Y, layout.CaretAt(firstOfSecondLine).Y);
    }

    [Fact]
    public void ACaretPositionMapsBackToItsIndex()
    {
        using var host = TestHost.Start();
        using var layout = new TextLayout();
        // As plain text the unfinished tag counts as characters, which makes 12 in all. Indices 5
        // and 6 lie on either side of the line break and must stay distinct.
        layout.Set("Fuchs\nund <b", new(30, 400, .5f, IsPlain: true));
        for (int index = 0; index <= 12; index++)
            Assert.Equal(index, layout.IndexAt(layout.CaretAt(index)));
        Assert.Equal(12, layout.IndexAt(new(500, 500)));
    }

    [Fact]
    public void OutlinesAreBehindAllGlyphsAndTagsColourOnlyTheGlyphs()
    {
        using var host = TestHost.Start();
        using var layout = new TextLayout();
        layout.Set("<color=#ff0000>I</color>", new(200));
        // The wide blue outline comes first in the list and lies at the back, with the narrow
        // green one over it and the red glyph on top.
        Drawn.Show(painter => painter.Draw(
            layout, Matrix4x4.Identity, new(100, 500), Color.White, [new(new(0, 0, 1), 12), new(new(0, 1, 0), 4)]));
        using var screen = ScreenCapture.Take(host);

        int center = 100 + (int)(layout.Size.X / 2);
        int row = 500 - (int)(layout.Size.Y / 2);
        // Walks right from the middle of the stem to the first pixel that is not red. From there
        // green covers about 4 pixels and blue reaches to 12, so the probes at 2, 8 and 15 hit
        // green, blue and background.
        int edge = center;
        while (screen.At(edge, row) == SKColors.Red)
            edge++;
        Assert.InRange(edge - center, 8, 60);
        Assert.Equal((SKColors.Lime, SKColors.Blue, SKColors.Black),
            (screen.At(edge + 2, row), screen.At(edge + 8, row), screen.At(edge + 15, row)));
    }

    /// <summary>A running clock must not trigger a garbage collection during a race.</summary>
    [Fact]
    public void ChangingTheTextAllocatesNothing()
    {
        using var host = TestHost.Start();
        using var layout = new TextLayout();
        Span<char> text = stackalloc char[5];
        long before = 0;
        for (int second = 0; second < 200; second++)
        {
            // The first hundred rounds fill caches and buffers and are not counted. The text
            // differs in each round and is formatted on the stack, so the count covers the layout
            // work alone.
            if (second == 100)
                before = GC.GetAllocatedBytesForCurrentThread();
            text.TryWrite($"{second:D3}:0", out int length);
            layout.Set(text[..length], new(30));
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Theory]
    [InlineData('ع')]
    [InlineData('א')]
    [InlineData('ა')]
    public void ACharacterOutsideTheGamesFontsFallsBackToASystemFont(char character)
    {
        using var host = TestHost.Start();
        Assert.True(Fonts.Find(character).Has(character));
    }

    [Fact]
    public void EveryCharacterInTheSheetsHasAGlyph()
    {
        using var host = TestHost.Start();
        // The query runs only when the assertion reads it, while the host is still alive. Control
        // characters and the zero-width space need no glyph.
        var missing = ContentFiles.Current.Paths.Where(path => path.Contains("/Localizing"))
            .SelectMany(path => Resources.Load<string>(path)!).Distinct()
            .Where(character => character >= ' ' && character != '\u200B' && !Fonts.Find(character).Has(character));
        Assert.Empty(missing);
    }
}
