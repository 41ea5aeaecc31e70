namespace Climbrace.Host;

/// <summary>Shows how much of a scroll view is seen, and where. The player can take its thumb.</summary>
public sealed class ScrollBar : Component, IPressable, IDraggable
{
    private const float ShortestThumb = 60;

    private static readonly Global<List<ScrollBar>> Shown = new(() => []);

    private float _grip;

    public ScrollView View = null!;
    public UiRect Thumb = null!;

    private float Room => Transform.Rect!.Height - Thumb.Height;

    protected override void OnEnable() => Shown.Value.Add(this);
    protected override void OnDisable() => Shown.Value.Remove(this);

    void IPressable.OnPointerDown(Pointer pointer)
    {
        if (!pointer.TryIntersect(Thumb.Transform, out var at))
            return;
        _grip = Thumb.Area.Contains(at with { X = 0 }) ? at.Y : 0; // beside the thumb: it jumps there
        Follow(pointer);
    }

    void IDraggable.OnDragPossible(Pointer pointer) => pointer.DragsAtOnce = true;
    void IDraggable.OnDrag(Pointer pointer) => Follow(pointer);

    private void Follow(Pointer pointer)
    {
        if (Room > 0 && pointer.TryIntersect(Transform, out var at))
            View.VerticalPosition = Math.Clamp((at.Y - _grip - Transform.Rect!.Area.Bottom - Thumb.Height / 2) / Room, 0, 1);
    }

    /// <summary>After the layouts, which may have made the content longer.</summary>
    internal static void ShowAll()
    {
        foreach (var bar in Shown.Value)
            bar.Show();
    }

    private void Show()
    {
        float part = View.VisiblePart.Y, height = Transform.Rect!.Height;
        Thumb.Transform.Object.Active = part < 1;
        if (part >= 1)
            return;
        Thumb.Height = Math.Max(ShortestThumb, height * part);
        Thumb.AnchoredPosition = new(0, (Math.Clamp(View.VerticalPosition, 0, 1) - .5f) * Room);
    }
}
