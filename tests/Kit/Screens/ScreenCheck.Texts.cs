using System.Text;
using System.Text.RegularExpressions;

namespace Climbrace.Kit.Screens;

// The checks that depend on the language.
public static partial class ScreenCheck
{
    private const int ZeroWidthSpace = 0x200B;

    // In canvas units. The font size allows for rounding errors.
    private const float MinFontSize = Theme.Small - .5f;
    private const float MaxIconHeight = 120;
    private const float MinCoveredWidth = 8;

    // Sprites rarely fill their rectangle, so only this central fraction of an icon counts as covering a text.
    private const float IconCoreFraction = .6f;
    private const float MinIconOpacity = .9f;

    private static readonly string[] FloatingSprites = ["tooltip", "toast", "dropdown-list", "hand"];

    /// <param name="elements">In drawing order.</param>
    private static IEnumerable<ScreenIssue> CheckTexts(List<UiElement> elements)
    {
        foreach (var (index, element) in elements.Index())
        {
            string content = element.DisplayText;
            if (string.IsNullOrWhiteSpace(content))
                continue;

            foreach (var kind in CheckFit(element).Concat(CheckContent((Text)element.Graphic, content)))
                yield return new(kind, element.Object.Path, $"\"{content}\"");

            foreach (var above in elements.Skip(index + 1))
            {
                if (IsMeantToCover(above, element))
                    continue;

                // Content of a scroll view is meant to pass under the elements outside it.
                if (CheckOverlap(element, above) is { } kind && element.ParentScrollView == above.ParentScrollView)
                    yield return new(kind, element.Object.Path, $"\"{content}\" and {above.Object.Name}");
            }
        }
    }

    private static IEnumerable<IssueKind> CheckFit(UiElement element)
    {
        var text = (Text)element.Graphic;
        bool hasBox = text.Rect.Width > 0;
        if (!text.Fits || (text.IsTruncated && !text.IsPlain) || (!hasBox && OverflowsBackground(element)))
            yield return IssueKind.TextOverflow;
        if (IsClipped(element))
            yield return IssueKind.TextClipped;
        if (UiInspector.GetEffectiveFontSize(text) < MinFontSize)
            yield return IssueKind.TextTooSmall;
    }

    private static IEnumerable<IssueKind> CheckContent(Text text, string content)
    {
        if (content.EnumerateRunes().Any(character => NeedsGlyph(character) && !UiInspector.HasGlyph(character)))
            yield return IssueKind.MissingGlyph;

        // Players may choose any name, also one that looks like a key.
        if (text.IsPlain)
            yield break;

        bool isRussian = LocalizingTable.get.aLanguage == LocalizingLanguage.Russian;
        bool isLabel = text.Object.Get<LocalizingText>() is { aOwnsText: true, aKey: not "" };
        if (KeyOrPlaceholder().IsMatch(content))
            yield return IssueKind.RawKey;
        else if (isRussian && !isLabel && Ascii.IsValid(content) && LatinWord().IsMatch(content))
            yield return IssueKind.Untranslated;
    }

    private static bool NeedsGlyph(Rune character) =>
        !Rune.IsWhiteSpace(character) && character.Value != ZeroWidthSpace;

    /// <summary>True if the text is wider than its nearest nine-sliced ancestor, such as a button or a row.</summary>
    private static bool OverflowsBackground(UiElement text)
    {
        for (var node = text.Object.Transform.Parent; node is not null; node = node.Parent)
        {
            if (node.Object.Get<Mask>() is not null)
                return false;
            if (node.Object.Get<Image>() is { Sprite.Slices: not null } background)
            {
                var bounds = UiInspector.GetBounds(background);
                return text.Bounds.Left < bounds.Left || text.Bounds.Right > bounds.Right;
            }
        }
        return false;
    }

    /// <summary>Input fields may clip their text, and scroll views may clip it in the direction of scrolling.</summary>
    private static bool IsClipped(UiElement text)
    {
        if (!text.IsVisible || text.Object.InParents<InputField>() is not null)
            return false;

        var clipped = GetClippedAmount(text);
        var scrollView = text.ParentScrollView;
        return (clipped.X > Tolerance && scrollView is not { IsHorizontal: true })
            || (clipped.Y > Tolerance && scrollView is null);
    }

    /// <summary>
    /// Bubbles, toasts, open dropdowns and the tutorial's hand float above whatever is on the screen.
    /// </summary>
    private static bool IsMeantToCover(UiElement above, UiElement text)
    {
        var covered = text.Object.Transform;
        for (var node = above.Object.Transform; node is not null && !covered.IsWithin(node); node = node.Parent)
        {
            if (node.Object.Get<Image>()?.Sprite?.Name is { } sprite && FloatingSprites.Any(sprite.EndsWith))
                return true;
        }
        return false;
    }

    private static IssueKind? CheckOverlap(UiElement text, UiElement above)
    {
        var overlap = text.Bounds.Intersect(above.Bounds).Size / PixelsPerUnit;
        if (overlap.X <= Tolerance || overlap.Y <= Tolerance)
            return null;
        if (above.Graphic is Text)
            return IssueKind.TextOverlap;

        var core = RectF.Around(above.Bounds.Center, above.Bounds.Size * IconCoreFraction);
        var covered = text.Bounds.Intersect(core);
        bool hidesGlyphs = covered.Width > MinCoveredWidth * PixelsPerUnit && covered.Height > text.Bounds.Height / 2;
        return hidesGlyphs && IsOpaqueIcon(above) ? IssueKind.TextCovered : null;
    }

    /// <summary>False for large, translucent and glow sprites, which are meant to be drawn over texts.</summary>
    private static bool IsOpaqueIcon(UiElement element) =>
        element is { Graphic: Image { Sprite: { } sprite }, Opacity: > MinIconOpacity }
        && element.Bounds.Height < MaxIconHeight * PixelsPerUnit
        && !sprite.Name.Contains("light");

    [GeneratedRegex(@"^[A-Za-z]+(_[A-Za-z0-9]+)+$|\{\w+(:\w+)?\}|</?color")]
    private static partial Regex KeyOrPlaceholder();

    [GeneratedRegex("[A-Za-z][a-z]{2}")]
    private static partial Regex LatinWord();
}
