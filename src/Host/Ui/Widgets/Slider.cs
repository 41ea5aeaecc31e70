namespace Climbrace.Host;

/// <summary>Shows a value from 0 to 1 as a bar. The player can drag it if its graphic is touchable.</summary>
public sealed class Slider : Component, IPressable, IDraggable
{
    private float _value;

    /// <summary>Raised whenever <see cref="Value"/> changes, by the player or by code.</summary>
    public event Action<float>? Changed;

    /// <summary>Shows the value by its fill amount if it is a filled image, otherwise by its length.</summary>
    public Image? Fill { get; set; }

    /// <summary>Positioned at the current value.</summary>
    public SceneObject? Thumb { get; set; }

    public bool IsVertical { get; set; }

    /// <summary>The padding at both ends of the track.</summary>
    public float Margin { get; set; }

    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (value == _value)
                return;
            _value = value;
            Refresh();
            Changed?.Invoke(value);
        }
    }

    protected override void OnCreate() => Refresh();

    void IPressable.OnPointerDown(Pointer pointer) => Follow(pointer);
    void IDraggable.OnDragPossible(Pointer pointer) => pointer.DragsAtOnce = true;
    void IDraggable.OnDrag(Pointer pointer) => Follow(pointer);

    private void Follow(Pointer pointer)
    {
        var area = Transform.Rect!.Area;
        if (pointer.TryIntersect(Transform, out var at))
            Value = IsVertical
                ? (at.Y - area.Bottom - Margin) / (area.Height - 2 * Margin)
                : (at.X - area.Left - Margin) / (area.Width - 2 * Margin);
    }

    private void Refresh()
    {
        // Uses anchors, so that resizing the slider keeps the fill and the thumb at the value.
        float end = Margin * (1 - 2 * _value);
        if (Thumb?.Transform.Rect is { } thumb)
        {
            thumb.SetAnchors(Along(_value, .5f), Along(_value, .5f));
            thumb.AnchoredPosition = Along(end, 0);
        }

        if (Fill is { Fill: not null })
        {
            Fill.FillAmount = _value;
        }
        else if (Fill?.Rect is { } fill)
        {
            float half = (IsVertical ? fill.Width : fill.Height) / 2;
            fill.SetAnchors(Along(0, .5f), Along(_value, .5f));
            fill.SetCorners(Along(Margin, -half), Along(end, half));
        }
    }

    private Vector2 Along(float along, float across) => IsVertical ? new(across, along) : new(along, across);
}
