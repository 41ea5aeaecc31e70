using System.Runtime.InteropServices;

namespace Climbrace.Host;

/// <summary>The root of a UI tree. Its content is laid out in reference units and scaled to the window.</summary>
public sealed class Canvas : Component
{
    private static readonly Global<List<Canvas>> Active = new(() => []);

    private (Vector2 Size, float Scale, Vector3 Position, Quaternion Rotation) _fit;

    /// <summary>The size that templates are designed for.</summary>
    public Vector2 ReferenceSize { get; set; } = Ui.ReferenceSize;

    /// <summary>Which dimension matches the reference size exactly: 0 the width, 1 the height.</summary>
    public float Match { get; set; }

    /// <summary>
    /// The camera that draws the canvas at <see cref="Distance"/>. If null, the canvas is a screen overlay.
    /// </summary>
    public Camera? Camera { get; set; }

    public float Distance { get; set; } = 1;

    /// <summary>One unit is one pixel, whatever the window's size.</summary>
    public bool IsInPixels { get; set; }

    /// <summary>Higher values are drawn on top; among equal values, the canvas that was enabled last.</summary>
    public int Order { get; set; }

    /// <summary>The active canvases in drawing order.</summary>
    internal static List<Canvas> InOrder => Active.Value;

    /// <summary>Pixels per canvas unit.</summary>
    public float Scale => IsInPixels ? 1
        : MathF.Pow(Screen.Width / ReferenceSize.X, 1 - Match) * MathF.Pow(Screen.Height / ReferenceSize.Y, Match);

    protected override void OnCreate() => Fit();

    protected override void OnEnable()
    {
        var canvases = InOrder;
        int at = canvases.Count;
        while (at > 0 && canvases[at - 1].Order > Order)
            at--;
        canvases.Insert(at, this);
        Fit();
    }

    protected override void OnDisable() => InOrder.Remove(this);

    /// <summary>Resizes and positions the canvas for the current window and camera.</summary>
    public void Fit()
    {
        float scale = Scale;
        var fit = (Screen.Size, scale, new Vector3(Screen.Size / 2, 0), Quaternion.Identity);
        if (Camera.Alive() is { PixelRect: var viewport } camera)
        {
            var center = camera.ScreenToWorld(new(viewport.Center, Distance));
            fit = (viewport.Size, scale / camera.PixelsPerUnitAt(Distance), center, camera.Transform.Rotation);
        }
        if (fit == _fit)
            return;
        _fit = fit;
        Transform.Place(_fit.Position, _fit.Rotation, new(_fit.Scale));
        Transform.Rect!.Size = _fit.Size / scale;
    }

    /// <summary>Runs at the end of a frame, so that drawing and hit tests see the final layout.</summary>
    internal static void ArrangeAll()
    {
        foreach (var canvas in InOrder)
            canvas.Fit();
        Layout.ArrangeAll();
        ScrollBar.ShowAll();
    }

    /// <summary>The screen position of an object's centre, in pixels.</summary>
    internal static Vector2 PixelOf(Transform item) => PixelOf(item, item.Rect?.Area.Center ?? default);

    /// <summary>The screen position of a point in an object's local coordinates, in pixels.</summary>
    internal static Vector2 PixelOf(Transform item, Vector2 point)
    {
        var position = item.ToWorld(new(point, 0));
        if (item.Object.InParents<Canvas>()?.Camera.Alive() is { } camera)
            position = camera.WorldToScreen(position);
        return new(position.X, position.Y);
    }

    /// <summary>The ray through a screen pixel, from the camera that draws the object.</summary>
    internal static Ray RayAt(Transform item, Vector2 pixel) =>
        RayAt(item.Object.InParents<Canvas>()?.Camera.Alive(), pixel);

    private static Ray RayAt(Camera? camera, Vector2 pixel) =>
        camera?.ScreenRay(pixel) ?? new(new(pixel, 0), Vector3.UnitZ);

    /// <summary>The topmost touchable graphic at a screen pixel, or null.</summary>
    internal static Graphic? HitTest(Vector2 pixel)
    {
        if (HitTest(pixel, null) is { } above)
            return above;
        var cameras = Camera.InOrder;
        for (int i = cameras.Count - 1; i >= 0; i--)
            if (cameras[i].PixelRect.Contains(pixel) && HitTest(pixel, cameras[i]) is { } hit)
                return hit;
        return null;
    }

    private static Graphic? HitTest(Vector2 pixel, Camera? camera)
    {
        var canvases = InOrder;
        var ray = RayAt(camera, pixel);
        for (int i = canvases.Count - 1; i >= 0; i--)
            if (canvases[i].Camera.Alive() == camera
                && HitTestTree(canvases[i].Transform, ray, camera?.CullingMask ?? -1) is { } graphic)
                return graphic;
        return null;
    }

    private static Graphic? HitTestTree(Transform at, in Ray ray, int layers)
    {
        Graphic? own = null;
        foreach (var component in CollectionsMarshal.AsSpan(at.Object.Components))
        {
            if (!component.IsActiveAndEnabled)
                continue;
            if (component is Graphic { IsTouchable: true } graphic)
                own ??= graphic;
            else if (component is CanvasGroup { IsTouchable: false }
                || component is Mask && !Covers(at, at.Rect!.Area, ray))
                return null;
        }

        var children = CollectionsMarshal.AsSpan(at.Children);
        for (int i = children.Length - 1; i >= 0; i--)
            if (children[i].Object.ActiveInHierarchy && HitTestTree(children[i], ray, layers) is { } found)
                return found;
        return own is not null && (layers >> at.Object.Layer & 1) != 0 && Covers(at, own.TouchRect, ray)
            ? own
            : null;
    }

    private static bool Covers(Transform item, RectF area, in Ray ray)
    {
        // A cheap bounding-sphere test rejects most graphics before the exact intersection.
        ref readonly var world = ref item.World;
        float farthest = Vector2.Max(new(-area.Left, -area.Bottom), new(area.Right, area.Top)).LengthSquared();
        float scale = Math.Max(world.X.AsVector3().LengthSquared(), world.Y.AsVector3().LengthSquared());
        var offset = world.Translation - ray.Origin;
        float along = Vector3.Dot(offset, ray.Direction);
        if (offset.LengthSquared() - along * along > farthest * scale * 1.01f)
            return false;
        return ray.TryIntersect(item, out var point) && area.Contains(point);
    }
}
