namespace Climbrace.Kit.Screens;

/// <summary>A visual or input defect that <see cref="ScreenCheck"/> found.</summary>
/// <param name="Path">The path of the scene object; empty if the issue concerns the whole screen.</param>
public sealed record ScreenIssue(IssueKind Kind, string Path, string Detail)
{
    public override string ToString() => $"{Kind} {Path}: {Detail}";
}

public enum IssueKind
{
    /// <summary>A text is cut or does not fit its box or, if it has no box, the button or panel behind it.</summary>
    TextOverflow,

    /// <summary>A mask or the edge of the screen cuts off part of a text.</summary>
    TextClipped,

    /// <summary>A text is drawn smaller than the smallest font size of the theme.</summary>
    TextTooSmall,

    /// <summary>Two texts overlap.</summary>
    TextOverlap,

    /// <summary>An icon is drawn over a text.</summary>
    TextCovered,

    /// <summary>A localisation key, a format placeholder or a broken colour tag is visible.</summary>
    RawKey,

    /// <summary>An English text is visible although the language is Russian, so it is probably hard-coded.</summary>
    Untranslated,

    /// <summary>No font has a glyph for a character of a text.</summary>
    MissingGlyph,

    /// <summary>An image has no sprite. A path that does not exist already fails the driver's next step.</summary>
    MissingSprite,

    /// <summary>An enabled control on the topmost screen cannot be tapped.</summary>
    ControlUnreachable,

    /// <summary>A control behind the topmost screen still accepts taps.</summary>
    ClickThrough,

    /// <summary>A button is too small to hit reliably.</summary>
    ControlTooSmall,

    /// <summary>The background does not reach the edge of the screen. Found in screenshots only.</summary>
    BackgroundGap,
}
