namespace Climbrace.Host;

/// <summary>
/// The rectangle of an interface object. Its anchors hold it to parts of its parent's rectangle: both in one point, it keeps
/// its size; apart, it stretches. All values are one truth at any time: whoever moves one moves the others, and what hangs on them.
/// </summary>
public sealed class UiRect
{
    private static readonly Vector2 Middle = new(.5f);

    private Vector2 _anchorMin = Middle, _anchorMax = Middle, _pivot = Middle, _anchored, _contentOffset;
    private Vector2 _extra; // what the size has beyond the stretch between the anchors
    private Vector2 _size;

    internal UiRect(Transform transform, Vector2 size)
    {
        Transform = transform;
        _size = _extra = size;
        Moved();
    }

    public Transform Transform { get; }

    /// <summary>The lower left anchor, in parts of the parent's size.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => SetAnchors(value, _anchorMax); }

    /// <summary>The upper right anchor, in parts of the parent's size.</summary>
    public Vector2 AnchorMax { get => _anchorMax; set => SetAnchors(_anchorMin, value); }

    /// <summary>The point of the rectangle that the object's place means, in parts of its size. It turns and grows around it.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            _pivot = value;
            Fit(evenIfSame: true);
        }
    }

    /// <summary>Where the pivot lies from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchored;
        set
        {
            _anchored = value;
            Fit();
        }
    }

    public Vector2 Size
    {
        get => _size;
        set
        {
            _extra = value - Stretch;
            Fit();
        }
    }

    public float Width { get => _size.X; set => Size = _size with { X = value }; }
    public float Height { get => _size.Y; set => Size = _size with { Y = value }; }

    /// <summary>Where the lower left corner lies from its anchor. The other corner stays.</summary>
    public Vector2 LowerLeftOffset
    {
        get => _anchored - _extra * _pivot;
        set => SetCorners(value, UpperRightOffset);
    }

    /// <summary>Where the upper right corner lies from its anchor. The other corner stays.</summary>
    public Vector2 UpperRightOffset
    {
        get => _anchored + _extra * (Vector2.One - _pivot);
        set => SetCorners(LowerLeftOffset, value);
    }

    /// <summary>The rectangle about the object's own place.</summary>
    public RectF Area => new(-_size.X * _pivot.X, -_size.Y * _pivot.Y, _size.X, _size.Y);

    /// <summary>Moves everything inside, and nothing of what the parts know of their places: so a pressed button takes its label down.</summary>
    internal Vector2 ContentOffset
    {
        get => _contentOffset;
        set
        {
            if (value == _contentOffset)
                return;
            _contentOffset = value;
            FitChildren();
        }
    }

    /// <summary>What the anchors alone would make it; nothing under a thing of the world.</summary>
    private Vector2 Stretch => (_anchorMax - _anchorMin) * (Transform.Parent?.Rect?._size ?? default);

    /// <summary>The point that the pivot belongs to, about the parent's place.</summary>
    private Vector2 Anchor => Transform.Parent?.Rect is { } parent
        ? (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent._pivot) * parent._size + parent._contentOffset
        : default;

    public void SetAnchors(Vector2 min, Vector2 max)
    {
        (_anchorMin, _anchorMax) = (min, max);
        Fit();
    }

    public void SetCorners(Vector2 lowerLeft, Vector2 upperRight)
    {
        _extra = upperRight - lowerLeft;
        _anchored = lowerLeft + _extra * _pivot;
        Fit();
    }

    /// <summary>Holds to its parent as the other one does to its own.</summary>
    internal void CopyFrom(UiRect other)
    {
        (_anchorMin, _anchorMax, _pivot, _anchored, _extra) = (other._anchorMin, other._anchorMax, other._pivot, other._anchored, other._extra);
        Fit(evenIfSame: true);
    }

    /// <summary>The object was placed by its transform.</summary>
    internal void Moved()
    {
        var place = Transform.LocalPosition;
        _anchored = new Vector2(place.X, place.Y) - Anchor;
    }

    /// <summary>Takes size and place from the parent as it is now.</summary>
    internal void Fit(bool evenIfSame = false)
    {
        var size = Stretch + _extra;
        Transform.SetLayoutPosition(Anchor + _anchored);
        if (size == _size && !evenIfSame)
            return;
        _size = size;
        FitChildren();
    }

    private void FitChildren()
    {
        foreach (var child in Transform.Children)
            child.Rect?.Fit();
    }
}
