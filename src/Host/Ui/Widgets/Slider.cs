namespace Climbrace.Host;

/// <summary>A value from 0 to 1 as a filled bar. The player sets it where its object catches touches.</summary>
public sealed class Slider : Component, IPressable, IDraggable
{
    private float _value;

    /// <summary>Hears every change, also one that code makes.</summary>
    public event Action<float>? Changed;

    /// <summary>Grows with the value: by its fill amount if it has one, else by its length.</summary>
    public Image? Fill { get; set; }

    /// <summary>Stands where the value is.</summary>
    public SceneObject? Thumb { get; set; }

    public bool IsVertical { get; set; }

    /// <summary>Kept free at both ends.</summary>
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
            Show();
            Changed?.Invoke(value);
        }
    }

    protected override void OnCreate() => Show();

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

    private void Show()
    {
        // The ends are given from the anchors, so that a longer slider keeps its value.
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
