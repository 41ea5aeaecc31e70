namespace Climbrace.Kit.Screens;

/// <summary>
/// Finds the defects listed in <see cref="IssueKind"/> on the topmost screen or popup, without rendering.
/// Rows that are scrolled out of view are checked too.
/// </summary>
public static partial class ScreenCheck
{
    // In canvas units.
    private const float Tolerance = 2;
    private const float MinButtonSize = 44;

    private const int MaxBlackRows = 2;

    private static float PixelsPerUnit => Screen.Width / Ui.ReferenceSize.X;

    /// <summary>Checks the texts, sprites and controls of the current frame.</summary>
    public static List<ScreenIssue> Run()
    {
        var elements = GetCheckedElements();
        return [.. CheckTexts(elements), .. CheckSprites(elements), .. CheckControls(elements)];
    }

    /// <summary>Checks only the texts of the current frame, and skips those that the predicate rejects.</summary>
    public static List<ScreenIssue> RunOnTexts(Func<Text, bool> shouldCheck)
    {
        var elements = GetCheckedElements().FindAll(element => element.Graphic is not Text text || shouldCheck(text));
        return [.. CheckTexts(elements)];
    }

    /// <summary>
    /// Looks for gaps in the background at the left and right edges of a screenshot. No art is pure black, so a black
    /// pixel is one that nothing was drawn on.
    /// </summary>
    public static List<ScreenIssue> RunOnScreenshot(string file)
    {
        using var screenshot = Texture.Decode(File.ReadAllBytes(file))!;
        int blackRows = Enumerable.Range(0, screenshot.Height)
            .Count(y => screenshot[0, y] == Color.Black || screenshot[screenshot.Width - 1, y] == Color.Black);
        return blackRows > MaxBlackRows ? [new(IssueKind.BackgroundGap, "", $"{blackRows} rows end in black")] : [];
    }

    private static List<UiElement> GetCheckedElements() =>
        UiInspector.GetForegroundElements()
            .FindAll(element => element.IsVisible || (!element.IsTransparent && element.ParentScrollView is not null));

    private static IEnumerable<ScreenIssue> CheckSprites(List<UiElement> elements)
    {
        // A touchable image without a sprite is an invisible touch blocker.
        var emptyImages = elements.Where(element => element.Graphic is Image { Sprite: null, IsTouchable: false });
        foreach (var element in emptyImages)
            yield return new(IssueKind.MissingSprite, element.Object.Path, "has no sprite");
    }

    private static IEnumerable<ScreenIssue> CheckControls(List<UiElement> elements)
    {
        var foreground = UiInspector.GetForegroundElements();
        foreach (var control in UiControl.FindAll(elements).Where(control => control.IsEnabled))
        {
            if (IsScrolledOut(control.Element) || IsOutsideSpotlight(control))
                continue;

            var size = UiInspector.GetTouchBounds(control.Element.Graphic).Size / PixelsPerUnit;
            if (control.GetUnusableReason(foreground) is { } reason)
                yield return new(IssueKind.ControlUnreachable, control.Object.Path, reason);
            else if (control.Handler is IClickable && Math.Min(size.X, size.Y) < MinButtonSize)
                yield return new(IssueKind.ControlTooSmall, control.Object.Path, $"{size.X:0} x {size.Y:0}");
        }

        foreach (var control in UiControl.FindAll(UiInspector.GetElements()))
        {
            if (!foreground.Contains(control.Element) && control.AcceptsTaps())
                yield return new(IssueKind.ClickThrough, control.Object.Path, "accepts taps through another screen");
        }
    }

    private static bool IsOutsideSpotlight(UiControl control) =>
        UiInspector.HitTest(control.Element.ClippedBounds.Center)?.InParents<Spotlight>() is { } spotlight
        && spotlight.aTarget?.Object != control.Object;

    private static bool IsScrolledOut(UiElement element) =>
        element.ParentScrollView is not null && GetClippedAmount(element).Length() > Tolerance;

    /// <summary>The width and the height that masks and the screen edges cut off, in canvas units.</summary>
    private static Vector2 GetClippedAmount(UiElement element) =>
        (element.Bounds.Size - element.ClippedBounds.Size) / PixelsPerUnit;
}
