using System.Runtime.CompilerServices;

namespace Climbrace.Host;

/// <summary>
/// Shows a text in its rectangle, broken into lines where it is too wide; a rectangle without width is a point that the text
/// stands at. Parts are coloured by <c>&lt;color=#RRGGBBAA&gt;...&lt;/color&gt;</c>.
/// </summary>
public sealed class Text : Graphic, IPreferSize
{
    private const int MostEffects = 8;

    private readonly TextLayout _layout = new();
    private char[] _value = [];
    private int _length;
    // What the letters were last fitted into, and their size then.
    private (float Size, float? MinSize, Vector2 Room, string Language, int Writing) _fit;
    private float _fitted;
    private int _writing;

    public ReadOnlySpan<char> Value => _value.AsSpan(0, _length);

    public float FontSize { get; set; } = 28;

    /// <summary>When set, letters shrink down to this where the text finds no room.</summary>
    public float? MinFontSize { get; set; }

    public Alignment Alignment { get; set; } = Alignment.MiddleCenter;

    /// <summary>From line to line, in parts of the size, for Latin letters.</summary>
    public float LineSpacing { get; set; } = 1.1f;

    /// <summary>Shows tags as they are written, such as those in a name that a player chose.</summary>
    public bool IsPlain { get; set; }

    /// <summary>Of the longest line if only its own line breaks break it.</summary>
    public float PreferredWidth => LaidOut(FontSize).PreferredWidth;

    /// <summary>What it takes in one piece; in the rectangle's width, if that breaks it.</summary>
    public Vector2 PreferredSize
    {
        get
        {
            var layout = LaidOut(FontSize);
            return new(layout.PreferredWidth, layout.Size.Y);
        }
    }

    /// <summary>Whether it keeps to its rectangle with whole words, if need be in its smallest letters.</summary>
    public bool Fits => LaidOut(Fit()) is { HasBrokenWord: false } layout && (Rect.Height <= 0 || layout.Size.Y <= Rect.Height);

    /// <summary>Takes a text, or an interpolated one without making a string: <c>label.Write($"{seconds:D3}")</c>. The same text costs nothing more.</summary>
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
        _writing++;
    }

    /// <summary>The text as it is set now, for carets; the corner is where it begins in the rectangle.</summary>
    internal TextLayout Set(out Vector2 corner)
    {
        var layout = LaidOut(Fit());
        var (area, parts) = (Rect.Area, Alignment.Parts);
        corner = new(area.Left, area.Bottom + layout.Size.Y + (area.Height - layout.Size.Y) * parts.Y);
        return layout;
    }

    protected internal override void Draw(Painter painter)
    {
        if (_length == 0)
            return;
        Span<TextEffect> effects = stackalloc TextEffect[MostEffects];
        int count = 0;
        foreach (var component in Object.Components)
            if (component is TextShadow { IsActiveAndEnabled: true } shadow && count < MostEffects)
                effects[count++] = shadow.Effect;
        painter.Draw(Set(out var corner), Transform.World, corner, Color, effects[..count]);
    }

    protected override void OnDestroy() => _layout.Dispose();

    private TextLayout LaidOut(float size)
    {
        float width = Rect.Width > 0 ? Rect.Width : float.PositiveInfinity;
        _layout.Set(Value, new(size, width, Alignment.Parts.X, LineSpacing * Fonts.LineHeightScale, IsPlain));
        return _layout;
    }

    /// <summary>The largest letters with which the text keeps to its rectangle.</summary>
    private float Fit()
    {
        if (MinFontSize is not { } least)
            return FontSize;
        var fit = (FontSize, MinFontSize, Rect.Size, Fonts.Language, _writing);
        if (fit == _fit)
            return _fitted;

        _fit = fit;
        _fitted = FontSize;
        while (_fitted > least && LaidOut(_fitted) is var layout && (layout.HasBrokenWord || Rect.Height > 0 && layout.Size.Y > Rect.Height))
            _fitted = Math.Max(least, _fitted - 1);
        return _fitted;
    }
}

/// <summary>The letters once more, behind the text on its object. There may be several, the first one lowest.</summary>
public class TextShadow : Component
{
    public Color Color { get; set; } = UiColors.Default.TextOutline;

    /// <summary>To the right and upwards.</summary>
    public Vector2 Distance { get; set; }

    /// <summary>How much thicker it is than the letters, on each side.</summary>
    public float Width { get; set; }

    internal virtual TextEffect Effect => new(Color, Width, Distance);
}

/// <summary>A shadow to all sides at once, as wide as its distance.</summary>
public sealed class TextOutline : TextShadow
{
    internal override TextEffect Effect => new(Color, Math.Max(Math.Abs(Distance.X), Math.Abs(Distance.Y)));
}
