using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>How a text is set.</summary>
/// <param name="Size">Of the letters, in units of the canvas.</param>
/// <param name="Width">The longest line; words that find no room go to the next one.</param>
/// <param name="Align">0 left, 0.5 centre, 1 right.</param>
/// <param name="Spacing">From line to line, in parts of the size.</param>
/// <param name="IsPlain">Shows tags as they are written.</param>
public readonly record struct TextStyle(float Size, float Width = float.PositiveInfinity, float Align = 0, float Spacing = 1.25f, bool IsPlain = false);

/// <summary>Something drawn behind the letters: an outline, a shadow or both.</summary>
/// <param name="Width">How far the outline goes beyond the letters.</param>
public readonly record struct TextEffect(Color Color, float Width = 0, Vector2 Offset = default);

/// <summary>
/// A text set in lines, with <c>&lt;color=#RRGGBBAA&gt;</c> tags. It can be measured without a window, and drawn any number of
/// times; the same text in the same style costs nothing more. Places in it are counted from the upper left corner, y downwards.
/// </summary>
public sealed unsafe class TextLayout : IDisposable
{
    private record struct Glyph(ushort Id, FontFace Face, int Index, float Advance, SKPoint Offset, uint Color)
    {
        public SKPoint Position;
    }

    private const string NeverFirst = "、。，．・：；？！!?,.:;)]}）］｝〕〉》」』】”’ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ…％%";
    private const string NeverLast = "([{（［｛〔〈《「『【“‘";
    private const float CapCenter = .36f; // of a capital letter, above the base of its line
    private const uint DefaultColor = 0; // of the whole text: invisible colours need no glyphs

    private sealed class Scratch
    {
        public readonly HarfBuzzSharp.Buffer Buffer = new();
        public readonly List<uint> Colors = []; // of each character
        public readonly nint Builder = sk_textblob_builder_new();
    }

    private static readonly Global<Scratch> Shared = new(() => new());

    private readonly List<Glyph> _glyphs = [];
    private readonly List<(uint Color, nint Blob)> _parts = [];
    private char[] _source = [], _text = [];
    private int _sourceLength, _length;
    private TextStyle _style;
    private string _language = "";
    private float _preferred;

    /// <summary>Of the longest line as it is broken, and of all lines.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Where the longest line begins and ends.</summary>
    internal (float Left, float Right) Extent { get; private set; }

    /// <summary>Of the longest line if only line breaks in the text broke it.</summary>
    public float PreferredWidth => _preferred;

    public int LineCount { get; private set; }

    /// <summary>A word was wider than the line.</summary>
    public bool HasBrokenWord { get; private set; }

    /// <summary>Lays the text out anew when anything about it has changed.</summary>
    public void Set(ReadOnlySpan<char> text, in TextStyle style)
    {
        if (text.SequenceEqual(_source.AsSpan(0, _sourceLength)) && style == _style && _language == Fonts.Language)
            return;
        if (_source.Length < text.Length)
            (_source, _text) = (new char[text.Length + 8], new char[text.Length + 8]);
        text.CopyTo(_source);
        (_sourceLength, _style, _language) = (text.Length, style, Fonts.Language);

        ReadTags();
        _glyphs.Clear();
        for (int start = 0; start < _length;)
            start = ShapeRun(start);
        PlaceLines(style.Width);
        if (LineCount > 1 && style.Align == .5f && !HasBrokenWord)
            Balance();
        DropParts();
    }

    /// <summary>Where the caret stands before a character of a plain text: on the base of its line.</summary>
    public Vector2 CaretAt(int index)
    {
        var caret = new SKPoint(LineStart(0), BaseLine(0));
        foreach (ref readonly var glyph in CollectionsMarshal.AsSpan(_glyphs))
        {
            if (glyph.Index >= index)
                return new(glyph.Position.X, glyph.Position.Y);
            caret = _text[glyph.Index] == '\n' ? new(LineStart(0), caret.Y + BaseLine(1) - BaseLine(0)) : new(glyph.Position.X + glyph.Advance, glyph.Position.Y);
        }
        return new(caret.X, caret.Y);
    }

    /// <summary>The character of a plain text before which a touch puts the caret.</summary>
    public int IndexAt(Vector2 point)
    {
        int best = 0;
        float nearest = float.MaxValue;
        for (int index = 0; index <= _length; index++)
        {
            var away = CaretAt(index) - point;
            float distance = MathF.Abs(away.Y - CapCenter * _style.Size) * 1000 + MathF.Abs(away.X); // first the line, then the letter
            if (distance < nearest)
                (best, nearest) = (index, distance);
        }
        return best;
    }

    /// <summary>Draws the letters in the paint's colour, where a tag does not give them another.</summary>
    internal void Draw(SKCanvas canvas, Vector2 corner, SKPaint paint, bool withTags)
    {
        if (_parts.Count == 0)
            BuildParts();
        var color = paint.Color;
        foreach (var (own, blob) in _parts)
        {
            if (blob == 0)
                continue;
            if (withTags)
                paint.Color = own == DefaultColor ? color : new SKColor(own);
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
            if (!_style.IsPlain && rest[0] == '<' && rest.IndexOf('>') is > 0 and var end && TryReadTag(rest[1..end], ref color))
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
        if (!tag.StartsWith("color=#") || !uint.TryParse(tag[7..], NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint value))
            return false;
        if (tag.Length == 13)
            value = value << 8 | 0xff;
        else if (tag.Length != 15)
            return false;
        color = value >> 8 | value << 24; // written RRGGBBAA, drawn AARRGGBB
        return true;
    }

    /// <summary>Shapes the longest stretch that one typeface has the characters of; returns its end.</summary>
    private int ShapeRun(int start)
    {
        FontFace? face = null;
        int end = start;
        while (end < _length)
        {
            Rune.DecodeFromUtf16(_text.AsSpan(end, _length - end), out var character, out int used);
            if (SelectsFont(character) && (face is null || !face.Has(character.Value) || face != Fonts.Find(character.Value)))
            {
                var better = Fonts.Find(character.Value);
                if (face is not null && face != better)
                    break;
                face = better;
            }
            end += used;
        }
        face ??= Fonts.Find(' ');

        var (buffer, colors) = (Shared.Value.Buffer, Shared.Value.Colors);
        buffer.ClearContents();
        buffer.AddUtf16(_text.AsSpan(0, _length), start, end - start);
        buffer.GuessSegmentProperties();
        buffer.Language = Fonts.ShapingLanguage;
        face.Shaper.Shape(buffer);

        float scale = _style.Size / FontFace.Units;
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        for (int i = 0; i < infos.Length; i++)
        {
            int index = (int)infos[i].Cluster;
            float advance = _text[index] is '\n' or '\u200B' ? 0 : places[i].XAdvance * scale;
            _glyphs.Add(new((ushort)infos[i].Codepoint, face, index, advance, new(places[i].XOffset * scale, -places[i].YOffset * scale), colors[index]));
        }
        return end;
    }

    /// <summary>Blanks and marks that join others follow the typeface of their neighbours.</summary>
    private static bool SelectsFont(Rune character) =>
        !Rune.IsControl(character) && character.Value is not (' ' or '\u00A0' or (>= 0x200B and <= 0x200D) or (>= 0xFE00 and <= 0xFE0F));

    /// <summary>Lines about a common middle look best equally long: they get as short as they can without another one.</summary>
    private void Balance()
    {
        int lines = LineCount;
        float tooNarrow = _style.Width / 2, room = _style.Width;
        while (room - tooNarrow > _style.Size / 2)
        {
            float between = (tooNarrow + room) / 2;
            PlaceLines(between);
            if (LineCount > lines || HasBrokenWord)
                tooNarrow = between;
            else
                room = between;
        }
        PlaceLines(room);
    }

    private void PlaceLines(float room)
    {
        int first = 0, lastBreak = 0;
        float width = 0, inked = 0, inkedAtBreak = 0, paragraph = 0; // inked: without the blanks at the end
        (LineCount, _preferred, Size, Extent, HasBrokenWord) = (0, 0, default, (float.MaxValue, float.MinValue), false);
        var glyphs = CollectionsMarshal.AsSpan(_glyphs);
        for (int i = 0; i < glyphs.Length; i++)
        {
            char c = _text[glyphs[i].Index];
            if (i > first && glyphs[i].Index != glyphs[i - 1].Index)
            {
                if (MayBreak(_text[glyphs[i].Index - 1], c))
                    (lastBreak, inkedAtBreak) = (i, inked);
                if (c is not (' ' or '\n') && width + glyphs[i].Advance > room + .01f)
                {
                    if (lastBreak == first)
                        (lastBreak, inkedAtBreak, HasBrokenWord) = (i, inked, true);
                    EndLine(glyphs, ref first, lastBreak, inkedAtBreak);
                    width = 0;
                    for (int k = first; k < i; k++)
                        width += glyphs[k].Advance;
                    (lastBreak, inked) = (first, width);
                }
            }
            width += glyphs[i].Advance;
            paragraph += glyphs[i].Advance;
            if (c is not (' ' or '\n'))
            {
                inked = width;
                _preferred = Math.Max(_preferred, paragraph);
            }
            if (c != '\n')
                continue;
            EndLine(glyphs, ref first, i + 1, inked);
            (lastBreak, width, inked, paragraph) = (first, 0, 0, 0);
        }
        EndLine(glyphs, ref first, glyphs.Length, inked);
    }

    private void EndLine(Span<Glyph> glyphs, ref int first, int end, float width)
    {
        var pen = new SKPoint(LineStart(width), BaseLine(LineCount));
        LineCount++;
        Extent = (Math.Min(Extent.Left, pen.X), Math.Max(Extent.Right, pen.X + width));
        Size = new(Math.Max(Size.X, width), LineCount * _style.Size * _style.Spacing);
        foreach (ref var glyph in glyphs[first..end])
        {
            glyph.Position = glyph.Offset + pen;
            pen.X += glyph.Advance;
        }
        first = end;
    }

    private float LineStart(float width) => ((float.IsFinite(_style.Width) ? _style.Width : 0) - width) * _style.Align;

    private float BaseLine(int line) => _style.Size * ((line + .5f) * _style.Spacing + CapCenter);

    /// <summary>Lines break at blanks, at zero-width ones (which Thai texts carry) and between Chinese or Japanese characters.</summary>
    private static bool MayBreak(char before, char after)
    {
        if (after is ' ' or '\u200B' || NeverFirst.Contains(after))
            return false;
        if (before is ' ' or '\u200B' or '-')
            return true;
        return !NeverLast.Contains(before) && (IsIdeographic(before) || IsIdeographic(after));
    }

    private static bool IsIdeographic(char c) => c is (>= '\u2E80' and <= '\u9FFF') or (>= '\uF900' and <= '\uFAFF') or (>= '\uFF00' and <= '\uFFEF');

    /// <summary>One list of glyphs for each colour.</summary>
    private void BuildParts()
    {
        nint builder = Shared.Value.Builder;
        var glyphs = CollectionsMarshal.AsSpan(_glyphs);
        foreach (ref readonly var one in glyphs)
        {
            if (HasPart(one.Color))
                continue;
            uint color = one.Color;
            for (int start = 0; start < glyphs.Length;)
            {
                int end = start;
                while (end < glyphs.Length && glyphs[end].Color == color && glyphs[end].Face == glyphs[start].Face && !IsHidden(glyphs[end]))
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
            (run.Glyphs[i], run.Positions[i]) = (glyphs[i].Id, glyphs[i].Position);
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
        public void* Text, Clusters;
    }

    // Skia's C functions behind SKTextBlobBuilder, whose objects would be garbage for each new text of a running clock.
    [DllImport("libSkiaSharp")] private static extern nint sk_textblob_builder_new();
    [DllImport("libSkiaSharp")]
    private static extern void sk_textblob_builder_alloc_run_pos(nint builder, nint font, int count, SKRect* bounds, RunBuffer* run);
    [DllImport("libSkiaSharp")] private static extern nint sk_textblob_builder_make(nint builder);
    [DllImport("libSkiaSharp")] private static extern void sk_textblob_unref(nint blob);
    [DllImport("libSkiaSharp")] private static extern void sk_canvas_draw_text_blob(nint canvas, nint blob, float x, float y, nint paint);
}
