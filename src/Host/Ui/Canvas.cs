using System.Runtime.InteropServices;

namespace Climbrace.Host;

/// <summary>The root of a screen's interface: lays it out in reference units and fits it to the window.</summary>
public sealed class Canvas : Component
{
    private static readonly Global<List<Canvas>> Shown = new(() => []);

    private (Vector2 Size, float Scale, Vector3 Place, Quaternion Rotation) _fit;

    /// <summary>The size that templates are made for.</summary>
    public Vector2 ReferenceSize { get; set; } = Ui.ReferenceSize;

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
    internal static List<Canvas> InOrder => Shown.Value;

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
        var fit = (Screen.Size, Scale: scale, Place: new Vector3(Screen.Size / 2, 0), Rotation: Quaternion.Identity);
        if (Camera.Alive() is { PixelRect: var seen } camera)
            fit = (seen.Size, scale / camera.PixelsPerUnitAt(Distance), camera.ScreenToWorld(new(seen.Center, Distance)), camera.Transform.Rotation);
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
        ScrollBar.ShowAll();
    }

    /// <summary>Where the middle of an object is seen.</summary>
    internal static Vector2 PixelOf(Transform item)
    {
        var middle = item.ToWorld(new(item.Rect?.Area.Center ?? default, 0));
        if (item.Object.InParents<Canvas>()?.Camera.Alive() is { } camera)
            middle = camera.WorldToScreen(middle);
        return new(middle.X, middle.Y);
    }

    /// <summary>The line of sight that meets an object where it is seen at this pixel.</summary>
    internal static Ray RayAt(Transform item, Vector2 pixel) => RayAt(item.Object.InParents<Canvas>()?.Camera.Alive(), pixel);

    private static Ray RayAt(Camera? camera, Vector2 pixel) => camera?.ScreenRay(pixel) ?? new(new(pixel, 0), Vector3.UnitZ);

    /// <summary>What a finger at this pixel touches: the last drawn comes first.</summary>
    internal static Graphic? TouchedAt(Vector2 pixel)
    {
        if (TouchedAt(pixel, null) is { } above)
            return above;
        var cameras = Camera.InOrder;
        for (int i = cameras.Count - 1; i >= 0; i--)
            if (cameras[i].PixelRect.Contains(pixel) && TouchedAt(pixel, cameras[i]) is { } seen)
                return seen;
        return null;
    }

    private static Graphic? TouchedAt(Vector2 pixel, Camera? camera)
    {
        var shown = InOrder;
        var ray = RayAt(camera, pixel);
        for (int i = shown.Count - 1; i >= 0; i--)
            if (shown[i].Camera.Alive() == camera && Touched(shown[i].Transform, ray, camera?.CullingMask ?? -1) is { } graphic)
                return graphic;
        return null;
    }

    private static Graphic? Touched(Transform at, in Ray ray, int layers)
    {
        Graphic? own = null;
        foreach (var component in CollectionsMarshal.AsSpan(at.Object.Components))
        {
            if (!component.IsActiveAndEnabled)
                continue;
            if (component is Graphic { IsTouchable: true } graphic)
                own ??= graphic;
            else if (component is CanvasGroup { IsTouchable: false } || component is Mask && !Covers(at, ray))
                return null;
        }

        var children = CollectionsMarshal.AsSpan(at.Children);
        for (int i = children.Length - 1; i >= 0; i--)
            if (children[i].Object.ActiveInHierarchy && Touched(children[i], ray, layers) is { } found)
                return found;
        return own is not null && (layers >> at.Object.Layer & 1) != 0 && Covers(at, ray) ? own : null;
    }

    private static bool Covers(Transform item, in Ray ray)
    {
        // Most lie far from the finger. That shows without an exact look.
        var area = item.Rect!.Area;
        ref readonly var world = ref item.World;
        float farthest = Vector2.Max(new(-area.Left, -area.Bottom), new(area.Right, area.Top)).LengthSquared();
        float scale = Math.Max(world.X.AsVector3().LengthSquared(), world.Y.AsVector3().LengthSquared());
        var away = world.Translation - ray.Origin;
        float along = Vector3.Dot(away, ray.Direction);
        if (away.LengthSquared() - along * along > farthest * scale * 1.01f)
            return false;
        return ray.TryIntersect(item, out var point) && area.Contains(point);
    }
}
