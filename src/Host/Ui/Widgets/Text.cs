using System.Globalization;
using System.Runtime.CompilerServices;

namespace Climbrace.Host;

/// <summary>
/// Draws text in its rectangle and wraps it at the rectangle's width. With a width of 0, the text is aligned to a point
/// and never wraps. <c>&lt;color=#RRGGBBAA&gt;...&lt;/color&gt;</c> colours a span.
/// </summary>
public sealed class Text : Graphic, IPreferredSize
{
    private const int MaxEffects = 8;
    private const string Ellipsis = "…";

    private readonly TextLayout _layout = new();
    private char[] _value = [];
    private int _length;

    // The inputs and the result of the last shrink-to-fit.
    private (float Size, float? MinSize, Vector2 Box, string Language, int Version) _fitInputs;
    private float _fittedSize;
    private int _version;
    private string? _truncated;

    public ReadOnlySpan<char> Value => _value.AsSpan(0, _length);

    public float FontSize { get; set; } = 28;

    /// <summary>If set, the font shrinks down to this size until the text fits its box.</summary>
    public float? MinFontSize { get; set; }

    public Alignment Alignment { get; set; } = Alignment.MiddleCenter;

    /// <summary>The line height for Latin script, as a multiple of the font size.</summary>
    public float LineSpacing { get; set; } = 1.1f;

    /// <summary>Shows colour tags literally. Use it for text that players enter.</summary>
    public bool IsPlain { get; set; }

    /// <summary>Never wraps: a text that is still too wide after shrinking is cut and ends in an ellipsis.</summary>
    public bool IsSingleLine { get; set; }

    /// <summary>The widest box that a layout gives the text, which shrinks or wraps if it is longer.</summary>
    public float MaxWidth { get; set; } = float.PositiveInfinity;

    /// <summary>Whether a single-line text is currently cut.</summary>
    public bool IsTruncated => IsSingleLine && !FitsBox(LayOut(Value, FitFontSize()));

    /// <summary>The font size after shrinking to fit.</summary>
    public float FittedFontSize => FitFontSize();

    /// <summary>The width of the longest line without wrapping.</summary>
    public float PreferredWidth => LayOut(Value, FontSize).PreferredWidth;

    /// <summary>
    /// The unwrapped width, limited to <see cref="MaxWidth"/>, and the height when wrapped to the rectangle.
    /// </summary>
    public Vector2 PreferredSize
    {
        get
        {
            // A text that has shrunk in its widest box needs all of it. Measuring it at full size would lay it out
            // twice in every frame.
            if (Rect.Width == MaxWidth && FitFontSize() < FontSize)
                return new(MaxWidth, GetLayout(out _).Size.Y);
            var layout = LayOut(Value, FontSize);
            return new(Math.Min(layout.PreferredWidth, MaxWidth), layout.Size.Y);
        }
    }

    /// <summary>True if the text fits its box without breaking a word, after any shrinking.</summary>
    public bool Fits => FitsBox(GetLayout(out _));

    /// <summary>
    /// Writes an interpolated string without allocating: <c>label.Write($"{seconds:D3}")</c>. Writing the same text
    /// again does not repeat the layout.
    /// </summary>
    public void Write(DefaultInterpolatedStringHandler text)
    {
        Write(text.Text);
        text.Clear();
    }

    public void Write(ReadOnlySpan<char> text)
    {
        if (text.SequenceEqual(Value))
            return;
        if (_value.Length < text.Length)
            _value = new char[text.Length + 8];
        text.CopyTo(_value);
        _length = text.Length;
        _version++;
    }

    /// <summary>The current layout, and its top left corner in local coordinates.</summary>
    internal TextLayout GetLayout(out Vector2 corner)
    {
        float fontSize = FitFontSize();
        var layout = LayOut(IsSingleLine && _truncated is not null ? _truncated : Value, fontSize);
        var (area, alignment) = (Rect.Area, Alignment.Fraction);
        corner = new(area.Left, area.Bottom + layout.Size.Y + (area.Height - layout.Size.Y) * alignment.Y);
        return layout;
    }

    protected internal override void Draw(Painter painter)
    {
        if (_length == 0)
            return;
        Span<TextEffect> effects = stackalloc TextEffect[MaxEffects];
        int count = 0;
        foreach (var component in Object.Components)
            if (component is TextShadow { IsActiveAndEnabled: true } shadow && count < MaxEffects)
                effects[count++] = shadow.Effect;
        painter.Draw(GetLayout(out var corner), Transform.World, corner, Color, effects[..count]);
    }

    protected override void OnDestroy() => _layout.Dispose();

    private TextLayout LayOut(ReadOnlySpan<char> text, float size)
    {
        float width = Rect.Width > 0 ? Rect.Width : float.PositiveInfinity;
        _layout.Set(text, new(size, width, Alignment.Fraction.X, LineSpacing * Fonts.LineHeightScale, IsPlain));
        return _layout;
    }

    private bool FitsBox(TextLayout layout) =>
        !layout.HasBrokenWord
        && (IsSingleLine ? layout.LineCount <= 1 : Rect.Height <= 0 || layout.Size.Y <= Rect.Height);

    /// <summary>The largest font size at which the text fits its box.</summary>
    private float FitFontSize()
    {
        if (MinFontSize is null && !IsSingleLine)
            return FontSize;
        var inputs = (FontSize, MinFontSize, Rect.Size, Fonts.Language, _version);
        if (inputs == _fitInputs)
            return _fittedSize;

        _fitInputs = inputs;
        _fittedSize = FontSize;
        float minSize = MinFontSize ?? FontSize;
        while (_fittedSize > minSize && !FitsBox(LayOut(Value, _fittedSize)))
            _fittedSize = Math.Max(minSize, _fittedSize - 1);
        _truncated = IsSingleLine && !FitsBox(LayOut(Value, _fittedSize)) ? Truncate() : null;
        return _fittedSize;
    }

    /// <summary>
    /// The longest prefix that fits with an ellipsis. It splits neither a text element nor a colour tag.
    /// </summary>
    private string Truncate()
    {
        string longest = Ellipsis;
        for (int end = 0; end < _length;)
        {
            int tagEnd = !IsPlain && _value[end] == '<' ? Value[end..].IndexOf('>') : -1;
            end += tagEnd > 0 ? tagEnd + 1 : StringInfo.GetNextTextElementLength(Value[end..]);
            string candidate = string.Concat(Value[..end].TrimEnd(), Ellipsis);
            if (!FitsBox(LayOut(candidate, _fittedSize)))
                break;
            longest = candidate;
        }
        return longest;
    }
}

/// <summary>Draws a copy of the glyphs behind the text on its object. Several are drawn in component order.</summary>
public class TextShadow : Component
{
    public Color Color { get; set; } = UiColors.Default.TextOutline;

    /// <summary>The offset, positive to the right and upwards.</summary>
    public Vector2 Distance { get; set; }

    /// <summary>How far the copy extends beyond the glyphs on each side.</summary>
    public float Width { get; set; }

    internal virtual TextEffect Effect => new(Color, Width, Distance);
}

/// <summary>An outline whose width is the larger component of its distance.</summary>
public sealed class TextOutline : TextShadow
{
    internal override TextEffect Effect => new(Color, Math.Max(Math.Abs(Distance.X), Math.Abs(Distance.Y)));
}
