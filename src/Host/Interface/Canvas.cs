namespace Climbrace.Host;

/// <summary>The root of a screen's interface: lays it out in reference units and fits it to the window.</summary>
public sealed class Canvas : Component
{
    private static readonly Global<List<Canvas>> Shown = new(() => []);

    private (Vector2 Size, float Scale, Vector3 Place, Quaternion Rotation) _fit;

    /// <summary>The size that templates are made for.</summary>
    public Vector2 ReferenceSize { get; set; } = new(720, 1280);

    /// <summary>Which side fills the window exactly while the other gets longer or shorter: 0 the width, 1 the height.</summary>
    public float Match { get; set; }

    /// <summary>Shows it, and is followed by it at <see cref="Distance"/>. Without a camera it lies over everything that cameras show.</summary>
    public Camera? Camera { get; set; }

    public float Distance { get; set; } = 1;

    /// <summary>One unit is one pixel, whatever the window's size.</summary>
    public bool IsInPixels { get; set; }

    /// <summary>A canvas with a higher one lies above, among equals the one that was enabled last.</summary>
    public int Order { get; set; }

    /// <summary>All that are shown, the lowest first.</summary>
    internal static List<Canvas> InOrder => Shown.Value!;

    /// <summary>Pixels to a unit.</summary>
    public float Scale => IsInPixels ? 1
        : MathF.Pow(Screen.Width / ReferenceSize.X, 1 - Match) * MathF.Pow(Screen.Height / ReferenceSize.Y, Match);

    protected override void OnCreate() => Fit();

    protected override void OnEnable()
    {
        var shown = InOrder;
        int at = shown.Count;
        while (at > 0 && shown[at - 1].Order > Order)
            at--;
        shown.Insert(at, this);
        Fit();
    }

    protected override void OnDisable() => InOrder.Remove(this);

    /// <summary>Takes the window's size as it is now.</summary>
    public void Fit()
    {
        float scale = Scale;
        var fit = Camera.Alive() is { } camera
            ? (camera.PixelRect.Size, scale / camera.PixelsAt(Distance), camera.ScreenToWorld(new(camera.PixelRect.Center, Distance)), camera.Transform.Rotation)
            : (Screen.Size, scale, new(Screen.Size / 2, 0), Quaternion.Identity);
        if (fit == _fit)
            return;
        _fit = fit;
        Transform.Place(_fit.Place, _fit.Rotation, new(_fit.Scale));
        Transform.Rect!.Size = _fit.Size / scale;
    }

    /// <summary>The end of a frame: everything stands where it will be seen and touched.</summary>
    internal static void ArrangeAll()
    {
        foreach (var canvas in InOrder)
            canvas.Fit();
        Layout.ArrangeAll();
    }

    internal Ray RayAt(Vector2 pixel) => Camera.Alive()?.ScreenRay(pixel) ?? new(new(pixel, 0), Vector3.UnitZ);

    /// <summary>The line of sight that meets an object where it is seen at this pixel.</summary>
    internal static Ray RayAt(Transform item, Vector2 pixel) => item.Object.InParents<Canvas>()?.RayAt(pixel) ?? new(new(pixel, 0), Vector3.UnitZ);

    /// <summary>The part of the screen that an object's rectangle takes.</summary>
    internal static RectF PixelsOf(Transform item)
    {
        var area = item.Rect!.Area;
        var (low, high) = (item.ToWorld(new(area.Left, area.Bottom, 0)), item.ToWorld(new(area.Right, area.Top, 0)));
        return RectF.Between(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>What a finger at this pixel touches: the last drawn comes first.</summary>
    internal static Graphic? TouchedAt(Vector2 pixel)
    {
        var shown = InOrder;
        for (int i = shown.Count - 1; i >= 0; i--)
            if (Touched(shown[i].Transform, shown[i].RayAt(pixel)) is { } graphic)
                return graphic;
        return null;
    }

    private static Graphic? Touched(Transform at, in Ray ray)
    {
        Graphic? own = null;
        foreach (var component in at.Object.Components)
        {
            if (!component.IsOn)
                continue;
            if (component is Graphic { IsTouchable: true } graphic)
                own ??= graphic;
            else if (component is CanvasGroup { IsTouchable: false } || component is Mask && !Covers(at, ray))
                return null;
        }

        for (int i = at.ChildCount - 1; i >= 0; i--)
            if (at.Child(i) is { Object.ActiveInHierarchy: true } child && Touched(child, ray) is { } found)
                return found;
        return own is not null && Covers(at, ray) ? own : null;
    }

    private static bool Covers(Transform item, in Ray ray) => ray.TryMeet(item, out var point) && item.Rect!.Area.Contains(point);
}
