using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>The parameters of a text layout.</summary>
/// <param name="Size">The font size, in canvas units.</param>
/// <param name="Width">The maximum line width; longer lines wrap.</param>
/// <param name="Align">0 left, 0.5 centre, 1 right.</param>
/// <param name="Spacing">The line height, as a multiple of the font size.</param>
/// <param name="IsPlain">Shows tags literally instead of interpreting them.</param>
public readonly record struct TextStyle(
    float Size, float Width = float.PositiveInfinity, float Align = 0, float Spacing = 1.25f, bool IsPlain = false);

/// <summary>An outline, a shadow or both, drawn behind the glyphs.</summary>
/// <param name="Width">How far the outline extends beyond the glyphs.</param>
public readonly record struct TextEffect(Color Color, float Width = 0, Vector2 Offset = default);

/// <summary>
/// Shaped and wrapped text, with support for <c>&lt;color=#RRGGBBAA&gt;</c> tags. It can be measured without a window,
/// and is only laid out again when the text or style changes. Positions are relative to the upper left corner, y down.
/// </summary>
public sealed unsafe class TextLayout : IDisposable
{
    /// <summary>Where lines may break.</summary>
    private enum BreakRule { BetweenWords, BetweenPhrases, BetweenSentences }

    private record struct Glyph(ushort Id, FontFace Face, int Index, float Advance, SKPoint Offset, uint Color)
    {
        public SKPoint Position;
    }

    private const string NeverFirst = "、。，．・：；？！!?,.:;)]}）］｝〕〉》」』】”’ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ…％%";
    private const string NeverLast = "([{（［｛〔〈《「『【“‘";
    private const string SentenceEnds = ".!?…。！？";
    private const string JapanesePhraseEnds = "はがをにでともへのてば、。！？…!?: ";
    private const float CapCenter = .36f; // half the cap height, as a fraction of the font size
    private const uint DefaultColor = 0; // marks untagged glyphs, which use the text's colour

    private sealed class Scratch
    {
        public readonly HarfBuzzSharp.Buffer Buffer = new();
        public readonly List<uint> Colors = []; // one per character
        public readonly nint Builder = sk_textblob_builder_new();
    }

    private static readonly Global<Scratch> Shared = new(() => new());

    private readonly List<Glyph> _glyphs = [];
    private readonly List<(uint Color, nint Blob)> _parts = [];
    private char[] _source = [];
    private char[] _text = [];
    private int _sourceLength;
    private int _length;
    private TextStyle _style;
    private string _language = "";
    private BreakRule _breakRule;

    /// <summary>The width of the longest wrapped line and the total height.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The left and right edges of the longest line.</summary>
    internal (float Left, float Right) Extent { get; private set; }

    /// <summary>The width of the longest line without wrapping.</summary>
    public float PreferredWidth { get; private set; }

    public int LineCount { get; private set; }

    /// <summary>Whether a word was wider than the line and had to be split.</summary>
    public bool HasBrokenWord { get; private set; }

    /// <summary>Updates the layout if the text, style or language has changed.</summary>
    public void Set(ReadOnlySpan<char> text, in TextStyle style)
    {
        if (text.SequenceEqual(_source.AsSpan(0, _sourceLength)) && style == _style && _language == Fonts.Language)
            return;
        if (_source.Length < text.Length)
        {
            _source = new char[text.Length + 8];
            _text = new char[text.Length + 8];
        }
        text.CopyTo(_source);
        _sourceLength = text.Length;
        _style = style;
        _language = Fonts.Language;

        ReadTags();
        _glyphs.Clear();
        for (int start = 0; start < _length;)
            start = ShapeRun(start);
        PreferredWidth = MeasureLongestParagraph();
        _breakRule = BreakRule.BetweenWords;
        PlaceLines(style.Width);
        if (LineCount > 1 && !HasBrokenWord)
        {
            ChooseBreakRule();
            if (style.Align == .5f)
                Balance();
        }
        DropParts();
    }

    /// <summary>The baseline position of the caret before a character. For plain text only.</summary>
    public Vector2 CaretAt(int index)
    {
        var caret = new SKPoint(LineStart(0), BaseLine(0));
        foreach (ref readonly var glyph in CollectionsMarshal.AsSpan(_glyphs))
        {
            if (glyph.Index >= index)
                return new(glyph.Position.X, glyph.Position.Y);
            caret = _text[glyph.Index] == '\n'
                ? new(LineStart(0), caret.Y + BaseLine(1) - BaseLine(0))
                : new(glyph.Position.X + glyph.Advance, glyph.Position.Y);
        }
        return new(caret.X, caret.Y);
    }

    /// <summary>The caret index nearest to a point. For plain text only.</summary>
    public int IndexAt(Vector2 point)
    {
        int best = 0;
        float nearest = float.MaxValue;
        for (int index = 0; index <= _length; index++)
        {
            var delta = CaretAt(index) - point;
            // The line takes priority over the column.
            float distance = MathF.Abs(delta.Y - CapCenter * _style.Size) * 1000 + MathF.Abs(delta.X);
            if (distance < nearest)
            {
                best = index;
                nearest = distance;
            }
        }
        return best;
    }

    /// <summary>
    /// Draws the glyphs in the paint's colour, or in their tag's colour if <paramref name="withTags"/> is set.
    /// </summary>
    internal void Draw(SKCanvas canvas, Vector2 corner, SKPaint paint, bool withTags)
    {
        if (_parts.Count == 0)
            BuildParts();
        var color = paint.Color;
        foreach (var (tagColor, blob) in _parts)
        {
            if (blob == 0)
                continue;
            if (withTags)
                paint.Color = tagColor == DefaultColor ? color : new SKColor(tagColor);
            sk_canvas_draw_text_blob(canvas.Handle, blob, corner.X, corner.Y, paint.Handle);
        }
    }

    private void ReadTags()
    {
        var colors = Shared.Value.Colors;
        colors.Clear();
        _length = 0;
        uint color = DefaultColor;
        for (int i = 0; i < _sourceLength; i++)
        {
            var rest = _source.AsSpan(i, _sourceLength - i);
            if (!_style.IsPlain && rest[0] == '<' && rest.IndexOf('>') is > 0 and var end
                && TryReadTag(rest[1..end], ref color))
            {
                i += end;
                continue;
            }
            _text[_length++] = rest[0];
            colors.Add(color);
        }
    }

    private static bool TryReadTag(ReadOnlySpan<char> tag, ref uint color)
    {
        if (tag is "/color")
        {
            color = DefaultColor;
            return true;
        }
        if (!tag.StartsWith("color=#")
            || !uint.TryParse(tag[7..], NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint value))
            return false;
        if (tag.Length == 13)
            value = value << 8 | 0xff;
        else if (tag.Length != 15)
            return false;
        color = value >> 8 | value << 24; // written RRGGBBAA, drawn AARRGGBB
        return true;
    }

    /// <summary>Shapes the longest run that uses a single typeface, and returns its end index.</summary>
    private int ShapeRun(int start)
    {
        FontFace? face = null;
        int end = start;
        while (end < _length)
        {
            Rune.DecodeFromUtf16(_text.AsSpan(end, _length - end), out var character, out int used);
            if (SelectsFont(character)
                && (face is null || !face.Has(character.Value) || face != Fonts.Find(character.Value)))
            {
                var better = Fonts.Find(character.Value);
                if (face is not null && face != better)
                    break;
                face = better;
            }
            end += used;
        }
        face ??= Fonts.Find(' ');

        var buffer = Shared.Value.Buffer;
        var colors = Shared.Value.Colors;
        buffer.ClearContents();
        buffer.AddUtf16(_text.AsSpan(0, _length), start, end - start);
        buffer.GuessSegmentProperties();
        buffer.Language = Fonts.ShapingLanguage;
        face.Shaper.Shape(buffer);

        float scale = _style.Size / FontFace.Units;
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        for (int i = 0; i < infos.Length; i++)
        {
            int index = (int)infos[i].Cluster;
            float advance = _text[index] is '\n' or '\u200B' ? 0 : positions[i].XAdvance * scale;
            var offset = new SKPoint(positions[i].XOffset * scale, -positions[i].YOffset * scale);
            _glyphs.Add(new((ushort)infos[i].Codepoint, face, index, advance, offset, colors[index]));
        }
        return end;
    }

    /// <summary>False for spaces, joiners and variation selectors, which use their neighbours' typeface.</summary>
    private static bool SelectsFont(Rune character) =>
        !Rune.IsControl(character)
            && character.Value is not (' ' or '\u00A0' or (>= 0x200B and <= 0x200D) or (>= 0xFE00 and <= 0xFE0F));

    /// <summary>Keeps sentences or phrases together if that needs no extra line.</summary>
    private void ChooseBreakRule()
    {
        int lines = LineCount;
        // A very short sentence does not get a line of its own.
        if (_style.Align == .5f && Fits(BreakRule.BetweenSentences) && Size.X * lines < PreferredWidth * 1.5f)
            return;
        if (_language is "ja" or "th" && Fits(BreakRule.BetweenPhrases))
            return;
        _breakRule = BreakRule.BetweenWords;
        PlaceLines(_style.Width);

        bool Fits(BreakRule rule)
        {
            _breakRule = rule;
            PlaceLines(_style.Width);
            return LineCount == lines && !HasBrokenWord;
        }
    }

    /// <summary>Evens out centred lines by searching for the narrowest width that needs no extra line.</summary>
    private void Balance()
    {
        int lines = LineCount;
        float tooNarrow = _style.Width / 2;
        float maxWidth = _style.Width;
        while (maxWidth - tooNarrow > _style.Size / 2)
        {
            float between = (tooNarrow + maxWidth) / 2;
            PlaceLines(between);
            if (LineCount > lines || HasBrokenWord)
                tooNarrow = between;
            else
                maxWidth = between;
        }
        PlaceLines(maxWidth);
    }

    private void PlaceLines(float maxWidth)
    {
        LineCount = 0;
        Size = default;
        Extent = (float.MaxValue, float.MinValue);
        HasBrokenWord = false;
        var glyphs = CollectionsMarshal.AsSpan(_glyphs);
        int start = 0;
        bool isLastLine;
        do
        {
            int end = FindLineEnd(glyphs, start, maxWidth, out float width);
            PlaceLine(glyphs[start..end], width);
            isLastLine = end == glyphs.Length && (end == start || _text[glyphs[end - 1].Index] != '\n');
            start = end;
        }
        while (!isLastLine);
    }

    /// <summary>Returns the end of the line that starts at a glyph. A word that is wider than the line is split.</summary>
    /// <param name="width">The width of the line without trailing spaces.</param>
    private int FindLineEnd(ReadOnlySpan<Glyph> glyphs, int start, float maxWidth, out float width)
    {
        const float tolerance = .01f; // for rounding errors
        int lastBreak = start;
        float widthAtBreak = 0;
        float advance = 0;
        width = 0;
        for (int i = start; i < glyphs.Length; i++)
        {
            char c = _text[glyphs[i].Index];
            bool isCharacterStart = i > start && glyphs[i].Index != glyphs[i - 1].Index;
            if (isCharacterStart && MayBreakBefore(glyphs, i))
            {
                lastBreak = i;
                widthAtBreak = width;
            }

            advance += glyphs[i].Advance;
            if (c == '\n')
                return i + 1;
            if (c == ' ')
                continue;
            if (isCharacterStart && advance > maxWidth + tolerance)
            {
                if (lastBreak == start)
                {
                    HasBrokenWord = true;
                    return i;
                }
                width = widthAtBreak;
                return lastBreak;
            }
            width = advance;
        }
        return glyphs.Length;
    }

    private void PlaceLine(Span<Glyph> glyphs, float width)
    {
        var pen = new SKPoint(LineStart(width), BaseLine(LineCount));
        LineCount++;
        Extent = (Math.Min(Extent.Left, pen.X), Math.Max(Extent.Right, pen.X + width));
        Size = new(Math.Max(Size.X, width), LineCount * _style.Size * _style.Spacing);
        foreach (ref var glyph in glyphs)
        {
            glyph.Position = glyph.Offset + pen;
            pen.X += glyph.Advance;
        }
    }

    private float MeasureLongestParagraph()
    {
        float longest = 0;
        float width = 0;
        foreach (ref readonly var glyph in CollectionsMarshal.AsSpan(_glyphs))
        {
            char c = _text[glyph.Index];
            width = c == '\n' ? 0 : width + glyph.Advance;
            if (c != ' ')
                longest = Math.Max(longest, width);
        }
        return longest;
    }

    private float LineStart(float width) => ((float.IsFinite(_style.Width) ? _style.Width : 0) - width) * _style.Align;

    private float BaseLine(int line) => _style.Size * ((line + .5f) * _style.Spacing + CapCenter);

    /// <summary>
    /// Lines break after spaces, zero-width spaces (used in Thai) and hyphens, and between CJK characters.
    /// </summary>
    private static bool MayBreak(char before, char after)
    {
        if (after is ' ' or '\u200B' || NeverFirst.Contains(after))
            return false;
        if (before is ' ' or '\u200B' or '-')
            return true;
        return !NeverLast.Contains(before) && (IsIdeographic(before) || IsIdeographic(after));
    }

    private bool MayBreakBefore(ReadOnlySpan<Glyph> glyphs, int index)
    {
        int boundary = Math.Max(glyphs[index].Index, glyphs[index - 1].Index); // right-to-left runs count down
        return MayBreak(_text[boundary - 1], _text[boundary]) && IsAllowedByRule(boundary);
    }

    private bool IsAllowedByRule(int boundary)
    {
        char before = _text[boundary - 1];
        return _breakRule switch
        {
            BreakRule.BetweenSentences =>
                SentenceEnds.Contains(before == ' ' && boundary > 1 ? _text[boundary - 2] : before),
            BreakRule.BetweenPhrases when _language == "th" => before == ' ',
            // After a particle, unless the next character may belong to the same word.
            BreakRule.BetweenPhrases => JapanesePhraseEnds.Contains(before) && !IsHiragana(_text[boundary]),
            _ => true,
        };
    }

    private static bool IsHiragana(char c) => c is >= '\u3040' and <= '\u309F';

    private static bool IsIdeographic(char c) =>
        c is (>= '\u2E80' and <= '\u9FFF') or (>= '\uF900' and <= '\uFAFF') or (>= '\uFF00' and <= '\uFFEF');

    /// <summary>Builds one text blob per colour.</summary>
    private void BuildParts()
    {
        nint builder = Shared.Value.Builder;
        var glyphs = CollectionsMarshal.AsSpan(_glyphs);
        foreach (ref readonly var glyph in glyphs)
        {
            if (HasPart(glyph.Color))
                continue;
            uint color = glyph.Color;
            for (int start = 0; start < glyphs.Length;)
            {
                int end = start;
                while (end < glyphs.Length && glyphs[end].Color == color && glyphs[end].Face == glyphs[start].Face
                    && !IsHidden(glyphs[end]))
                    end++;
                if (end > start)
                    AddRun(builder, glyphs[start..end]);
                start = Math.Max(end, start + 1);
            }
            _parts.Add((color, sk_textblob_builder_make(builder)));
        }
    }

    private void AddRun(nint builder, ReadOnlySpan<Glyph> glyphs)
    {
        RunBuffer run;
        sk_textblob_builder_alloc_run_pos(builder, glyphs[0].Face.Sized(_style.Size).Handle, glyphs.Length, null, &run);
        for (int i = 0; i < glyphs.Length; i++)
        {
            run.Glyphs[i] = glyphs[i].Id;
            run.Positions[i] = glyphs[i].Position;
        }
    }

    private bool HasPart(uint color)
    {
        foreach (var part in _parts)
            if (part.Color == color)
                return true;
        return false;
    }

    private bool IsHidden(in Glyph glyph) => _text[glyph.Index] is '\n' or '\u200B';

    private void DropParts()
    {
        foreach (var (_, blob) in _parts)
            if (blob != 0)
                sk_textblob_unref(blob);
        _parts.Clear();
    }

    public void Dispose()
    {
        DropParts();
        GC.SuppressFinalize(this);
    }

    ~TextLayout() => DropParts();

    private struct RunBuffer
    {
        public ushort* Glyphs;
        public SKPoint* Positions;
        public void* Text;
        public void* Clusters;
    }

    // Skia's C API. SKTextBlobBuilder would allocate on every change of text, such as a running clock.
    [DllImport("libSkiaSharp")]
    private static extern nint sk_textblob_builder_new();

    [DllImport("libSkiaSharp")]
    private static extern void sk_textblob_builder_alloc_run_pos(
        nint builder, nint font, int count, SKRect* bounds, RunBuffer* run);

    [DllImport("libSkiaSharp")]
    private static extern nint sk_textblob_builder_make(nint builder);

    [DllImport("libSkiaSharp")]
    private static extern void sk_textblob_unref(nint blob);

    [DllImport("libSkiaSharp")]
    private static extern void sk_canvas_draw_text_blob(
        nint canvas, nint blob, float x, float y, nint paint);
}
