using System.Text;

namespace Climbrace.Host;

/// <summary>
/// Reports what the UI shows and what a touch would hit, without rendering.
/// Meant for tests and tools: it allocates, so do not call it from per-frame code.
/// </summary>
public static class UiInspector
{
    // The height of a capital letter as a fraction of the font size.
    private const float CapHeight = .72f;

    private static RectF ScreenBounds => new(0, 0, Screen.Width, Screen.Height);

    /// <summary>All active graphics in drawing order, including the clipped and the covered ones.</summary>
    public static List<UiElement> GetElements()
    {
        var elements = new List<UiElement>();
        // Canvases without a camera are drawn last.
        foreach (var camera in Camera.InOrder.Append(null))
        {
            foreach (var canvas in Canvas.InOrder.Where(canvas => canvas.Camera.Alive() == camera))
                Collect(canvas.Transform, camera, camera?.PixelRect ?? ScreenBounds, opacity: 1, elements);
        }
        return elements;
    }

    /// <summary>
    /// The elements of the topmost screen or popup. It starts at the last full-screen graphic that either blocks
    /// touches (a popup's shade) or is the opaque first graphic of its canvas (a background).
    /// </summary>
    public static List<UiElement> GetForegroundElements() => SelectForeground(GetElements());

    /// <summary>Those of the elements that <see cref="GetForegroundElements"/> returns.</summary>
    public static List<UiElement> SelectForeground(List<UiElement> elements)
    {
        int start = elements.FindLastIndex(element =>
            FillsScreen(element) && (element.Graphic.IsTouchable || element.Opacity == 1 && IsFirstOfCanvas(element)));
        return elements[Math.Max(0, start)..];

        bool IsFirstOfCanvas(UiElement element)
        {
            var canvas = element.Object.InParents<Canvas>();
            return elements.Find(other => other.Object.InParents<Canvas>() == canvas) == element;
        }
    }

    /// <summary>The graphic's rectangle in screen pixels, ignoring masks.</summary>
    public static RectF GetBounds(Graphic graphic) =>
        ToScreen(graphic.Transform, graphic.Rect.Area, graphic.Object.InParents<Canvas>()?.Camera.Alive());

    /// <summary>The area in which the graphic receives touches, in screen pixels, ignoring masks.</summary>
    public static RectF GetTouchBounds(Graphic graphic) =>
        ToScreen(graphic.Transform, graphic.TouchRect, graphic.Object.InParents<Canvas>()?.Camera.Alive());

    /// <summary>The object that a touch at this screen position would hit, or null.</summary>
    public static SceneObject? HitTest(Vector2 position) => Canvas.HitTest(position)?.Object;

    /// <summary>False if a canvas group above the object disables input.</summary>
    public static bool IsInteractable(SceneObject item) => CanvasGroup.Allows(item);

    /// <summary>The font size after shrinking to fit and after the scale of all parents, in canvas units.</summary>
    public static float GetEffectiveFontSize(Text text)
    {
        float scale = text.Transform.Scale.Y / text.Object.InParents<Canvas>()!.Transform.Scale.Y;
        return text.FittedFontSize * Math.Abs(scale);
    }

    /// <summary>True if one of the game's fonts can draw the character.</summary>
    public static bool HasGlyph(Rune character) => Fonts.Find(character.Value).Has(character.Value);

    /// <summary>The intersection of two rectangles. Its width or height is 0 if they do not overlap.</summary>
    public static RectF Intersect(this RectF a, RectF b)
    {
        float left = Math.Max(a.Left, b.Left);
        float bottom = Math.Max(a.Bottom, b.Bottom);
        float right = Math.Max(left, Math.Min(a.Right, b.Right));
        float top = Math.Max(bottom, Math.Min(a.Top, b.Top));
        return RectF.Between(left, bottom, right, top);
    }

    // An element may be one pixel smaller than the screen, because of rounding errors.
    private static bool FillsScreen(UiElement element) =>
        element.ClippedBounds.Width > Screen.Width - 1 && element.ClippedBounds.Height > Screen.Height - 1;

    private static void Collect(Transform node, Camera? camera, RectF clip, float opacity, List<UiElement> elements)
    {
        if (!node.Object.ActiveInHierarchy || node.Object.Get<UiSnapshot>() is not null)
            return;
        if (node.Object.Get<CanvasGroup>() is { IsActiveAndEnabled: true } group)
            opacity *= group.Alpha;

        bool isCulled = camera is not null && !camera.Sees(node.Object);
        foreach (var component in node.Object.Components)
        {
            if (isCulled || component is not Graphic { IsActiveAndEnabled: true } graphic)
                continue;
            var bounds = ToScreen(node, graphic is Text text ? GetGlyphBounds(text) : graphic.Rect.Area, camera);
            elements.Add(new(graphic, bounds, bounds.Intersect(clip), opacity * graphic.Alpha));
        }

        if (node.Object.Get<Mask>() is { IsActiveAndEnabled: true })
            clip = clip.Intersect(ToScreen(node, node.Rect!.Area, camera));
        foreach (var child in node.Children)
            Collect(child, camera, clip, opacity, elements);
    }

    /// <summary>
    /// The local box from the top of the capitals in the first line to the baseline of the last. It excludes the line
    /// spacing, so that two texts that are close together do not count as overlapping.
    /// </summary>
    private static RectF GetGlyphBounds(Text text)
    {
        if (text.Value.IsEmpty)
            return default;

        var layout = text.GetLayout(out var topLeft);
        float lineHeight = layout.Size.Y / layout.LineCount;
        float padding = (lineHeight - text.FittedFontSize * CapHeight) / 2;
        return RectF.Between(
            left: topLeft.X + layout.Extent.Left,
            bottom: topLeft.Y - layout.Size.Y + padding,
            right: topLeft.X + layout.Extent.Right,
            top: topLeft.Y - padding);
    }

    /// <summary>The axis-aligned box in screen pixels around a rectangle in the node's local space.</summary>
    private static RectF ToScreen(Transform node, RectF local, Camera? camera)
    {
        ReadOnlySpan<Vector3> corners =
        [
            new(local.Left, local.Bottom, 0),
            new(local.Left, local.Top, 0),
            new(local.Right, local.Bottom, 0),
            new(local.Right, local.Top, 0),
        ];
        var min = new Vector3(float.MaxValue);
        var max = new Vector3(float.MinValue);
        foreach (var corner in corners)
        {
            var world = node.ToWorld(corner);
            var pixel = camera?.WorldToScreen(world) ?? world;
            min = Vector3.Min(min, pixel);
            max = Vector3.Max(max, pixel);
        }
        return RectF.Between(min.X, min.Y, max.X, max.Y);
    }
}
