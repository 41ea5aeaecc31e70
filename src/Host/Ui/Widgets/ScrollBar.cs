/*
 * Links a vertical scroll view and its thumb in both directions. A press or drag only writes the
 * view's scroll position; the thumb itself moves when ShowAll next refreshes the enabled bars,
 * which register themselves in a shared list. Refresh reads the position back, so scrolling by
 * other means moves the thumb too.
 */
namespace Climbrace.Host;

/// <summary>Shows the position of a vertical scroll view; its thumb can be dragged.</summary>
public sealed class ScrollBar : Component, IPressable, IDraggable
{
    private const float MinThumbHeight = 60;

    private static readonly Global<List<ScrollBar>> Active = new(() => []);

    private float _grabOffset;

    public ScrollView View = null!;
    public UiRect Thumb = null!;

    private float Travel => Transform.Rect!.Height - Thumb.Height;

    protected override void OnEnable() => Active.Value.Add(this);
    protected override void OnDisable() => Active.Value.Remove(this);

    void IPressable.OnPointerDown(Pointer pointer)
    {
        if (!pointer.TryIntersect(Thumb.Transform, out var at))
            return;
        // Zeroing X lets a press level with the thumb but beside it still grab it.
        _grabOffset = Thumb.Area.Contains(at with { X = 0 }) ? at.Y : 0; // a press on the track centres the thumb there
        Follow(pointer);
    }

    void IDraggable.OnDragPossible(Pointer pointer) => pointer.DragsAtOnce = true;
    void IDraggable.OnDrag(Pointer pointer) => Follow(pointer);

    private void Follow(Pointer pointer)
    {
        // Without travel, the division below would have no valid result.
        if (Travel <= 0 || !pointer.TryIntersect(Transform, out var at))
            return;
        float thumbBottom = at.Y - _grabOffset - Thumb.Height / 2;
        View.VerticalPosition = Math.Clamp((thumbBottom - Transform.Rect!.Area.Bottom) / Travel, 0, 1);
    }

    /// <summary>Must run after the layouts, which may resize the content.</summary>
    internal static void ShowAll()
    {
        foreach (var bar in Active.Value)
            bar.Refresh();
    }

    private void Refresh()
    {
        float visible = View.VisibleFraction.Y;
        Thumb.Transform.Object.Active = visible < 1;
        if (visible >= 1)
            return;
        // Set before Travel is read below, which depends on it: a 400 high track with a tenth
        // visible gives 60, not 40, and a travel of 340.
        Thumb.Height = Math.Max(MinThumbHeight, Transform.Rect!.Height * visible);
        // Clamped because overscroll leaves the 0 to 1 range.
        Thumb.AnchoredPosition = new(0, (Math.Clamp(View.VerticalPosition, 0, 1) - .5f) * Travel);
    }
}
