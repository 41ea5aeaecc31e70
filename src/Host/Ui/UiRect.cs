namespace Climbrace.Host;

/// <summary>
/// The rectangle of a UI object, anchored to its parent's rectangle. If both anchors coincide it keeps its size;
/// otherwise it stretches. Setting any property immediately updates the others and the children.
/// </summary>
public sealed class UiRect
{
    private static readonly Vector2 Center = new(.5f);

    private Vector2 _anchorMin = Center;
    private Vector2 _anchorMax = Center;
    private Vector2 _pivot = Center;
    private Vector2 _anchored;
    private Vector2 _contentOffset;
    private Vector2 _sizeDelta; // the size minus the distance between the anchors
    private Vector2 _size;

    internal UiRect(Transform transform, Vector2 size)
    {
        Transform = transform;
        _size = _sizeDelta = size;
        Moved();
    }

    public Transform Transform { get; }

    /// <summary>The lower left anchor, as a fraction of the parent's size.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => SetAnchors(value, _anchorMax); }

    /// <summary>The upper right anchor, as a fraction of the parent's size.</summary>
    public Vector2 AnchorMax { get => _anchorMax; set => SetAnchors(_anchorMin, value); }

    /// <summary>The origin for position, rotation and scale, as a fraction of the rectangle's size.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            _pivot = value;
            Fit(evenIfSame: true);
        }
    }

    /// <summary>The pivot's position relative to the anchors.</summary>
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
            _sizeDelta = value - AnchorSpan;
            Fit();
        }
    }

    public float Width { get => _size.X; set => Size = _size with { X = value }; }
    public float Height { get => _size.Y; set => Size = _size with { Y = value }; }

    /// <summary>The lower left corner relative to its anchor. Setting it keeps the opposite corner in place.</summary>
    public Vector2 LowerLeftOffset
    {
        get => _anchored - _sizeDelta * _pivot;
        set => SetCorners(value, UpperRightOffset);
    }

    /// <summary>The upper right corner relative to its anchor. Setting it keeps the opposite corner in place.</summary>
    public Vector2 UpperRightOffset
    {
        get => _anchored + _sizeDelta * (Vector2.One - _pivot);
        set => SetCorners(LowerLeftOffset, value);
    }

    /// <summary>The rectangle in the object's local coordinates.</summary>
    public RectF Area => new(-_size.X * _pivot.X, -_size.Y * _pivot.Y, _size.X, _size.Y);

    /// <summary>
    /// Shifts all children without changing their anchored positions. A pressed button uses it for its label.
    /// </summary>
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

    /// <summary>The distance between the anchors; zero if the parent has no rectangle.</summary>
    private Vector2 AnchorSpan => (_anchorMax - _anchorMin) * (Transform.Parent?.Rect?._size ?? default);

    /// <summary>
    /// The point that <see cref="AnchoredPosition"/> is measured from, in the parent's local coordinates.
    /// </summary>
    private Vector2 Anchor => Transform.Parent?.Rect is { } parent
        ? (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent._pivot) * parent._size + parent._contentOffset
        : default;

    /// <summary>Where this rectangle appears in another object's local coordinates, even on another canvas.</summary>
    public RectF AreaIn(Transform other)
    {
        var first = Project(new(Area.Left, Area.Bottom));
        var second = Project(new(Area.Right, Area.Top));
        return RectF.Around((first + second) / 2, Vector2.Abs(second - first));

        Vector2 Project(Vector2 corner) =>
            Canvas.RayAt(other, Canvas.PixelOf(Transform, corner)).TryIntersect(other, out var point) ? point : default;
    }

    public void SetAnchors(Vector2 min, Vector2 max)
    {
        _anchorMin = min;
        _anchorMax = max;
        Fit();
    }

    public void SetCorners(Vector2 lowerLeft, Vector2 upperRight)
    {
        _sizeDelta = upperRight - lowerLeft;
        _anchored = lowerLeft + _sizeDelta * _pivot;
        Fit();
    }

    /// <summary>Copies anchors, pivot, position and size.</summary>
    internal void CopyFrom(UiRect other)
    {
        _anchorMin = other._anchorMin;
        _anchorMax = other._anchorMax;
        _pivot = other._pivot;
        _anchored = other._anchored;
        _sizeDelta = other._sizeDelta;
        Fit(evenIfSame: true);
    }

    /// <summary>Updates the anchored position after the transform was moved directly.</summary>
    internal void Moved()
    {
        var position = Transform.LocalPosition;
        _anchored = new Vector2(position.X, position.Y) - Anchor;
    }

    /// <summary>Recomputes size and position from the parent's current rectangle.</summary>
    internal void Fit(bool evenIfSame = false)
    {
        var size = AnchorSpan + _sizeDelta;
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
