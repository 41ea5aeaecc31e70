namespace Climbrace.Kit.Screens;

/// <summary>A button, toggle, slider or other widget that reacts to taps.</summary>
/// <param name="Handler">The component that handles the taps.</param>
/// <param name="Element">The graphic that receives them.</param>
internal sealed record UiControl(Component Handler, UiElement Element)
{
    private const float MinTappablePixels = 8;

    // Where to try a tap, as fractions of the visible width and height. The centre comes first.
    private static readonly float[] ProbeFractions = [.5f, .2f, .8f];

    public SceneObject Object => Handler.Object;

    public bool IsEnabled => Handler.IsActiveAndEnabled && UiInspector.IsInteractable(Object);

    private bool IsOnScreen => Element.ClippedBounds is { Width: >= MinTappablePixels, Height: >= MinTappablePixels };

    /// <summary>The controls that the elements belong to.</summary>
    public static List<UiControl> FindAll(IEnumerable<UiElement> elements)
    {
        var controls = new List<UiControl>();
        foreach (var group in elements.GroupBy(element => FindHandler(element.Object)))
        {
            var touchable = group.FirstOrDefault(element => element.Graphic.IsTouchable);
            // A slider without a touchable graphic is a progress bar. A button without one is a bug, so it is listed.
            if (group.Key is { } handler && (touchable is not null || handler is IClickable))
                controls.Add(new(handler, touchable ?? group.First()));
        }
        return controls;
    }

    /// <summary>The component on the object or its nearest ancestor that handles taps, or null.</summary>
    public static Component? FindHandler(SceneObject? item)
    {
        for (var node = item?.Transform; node is not null; node = node.Parent)
            if (GetHandler(node.Object) is { } handler)
                return handler;
        return null;
    }

    /// <summary>The component on the object itself that handles taps, or null.</summary>
    public static Component? GetHandler(SceneObject item)
    {
        object? handler = item.Get<IClickable>() ?? (object?)item.Get<IPressable>();
        if (handler is null)
            return null;
        // Widgets come first, because the component that plays their click sound also handles taps.
        return item.Get<Button>() ?? item.Get<Toggle>() ?? handler as Component;
    }

    /// <summary>A screen position where a tap reaches the control, or null if it is off screen or covered.</summary>
    public Vector2? FindTapPosition()
    {
        if (!IsOnScreen)
            return null;

        var bounds = Element.ClippedBounds;
        foreach (float y in ProbeFractions)
        {
            foreach (float x in ProbeFractions)
            {
                var position = new Vector2(bounds.Left + x * bounds.Width, bounds.Bottom + y * bounds.Height);
                if (FindHandler(UiInspector.HitTest(position))?.Object == Object)
                    return position;
            }
        }
        return null;
    }

    /// <summary>True if a tap would trigger the control, whether or not the player can see it.</summary>
    public bool AcceptsTaps() => IsEnabled && FindTapPosition() is not null;

    /// <summary>Why the player cannot use the control, such as "is disabled"; null if it is usable.</summary>
    /// <param name="foreground">The result of <see cref="UiInspector.GetForegroundElements"/> for this frame.</param>
    public string? GetUnusableReason(List<UiElement> foreground)
    {
        if (!IsEnabled)
            return "is disabled";
        if (!IsOnScreen)
            return "is off screen";
        if (FindTapPosition() is not null)
            return foreground.Contains(Element) ? null : "is hidden behind another screen";

        var cover = UiInspector.HitTest(Element.ClippedBounds.Center);
        return cover is null ? "has no touchable graphic" : $"is covered by {cover.Path}";
    }
}
