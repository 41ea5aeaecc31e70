namespace Climbrace.Host;

/// <summary>Scrolls content that is larger than its rectangle, with inertia and elastic ends.</summary>
public sealed class ScrollView : Component, IDraggable, IScrollable
{
    private const float VelocityKeptPerSecond = .135f;
    private const float MinCoastSpeed = 10;
    private const float SpringRate = 14;
    private const float WheelStep = 120;
    private const float WheelRate = 18;
    // How closely the content follows a drag past its end.
    private const float Elasticity = .55f;

    private Vector2 _grabPoint;
    private Vector2 _start;
    private Vector2 _pendingScroll;
    private Vector2 _last;
    private (Vector2 Position, Vector2 Size, Vector2 ViewSize) _notified;
    private bool _isHeld;

    /// <summary>The part that moves: a child of this object.</summary>
    public UiRect Content = null!;

    public bool IsHorizontal { get; set; }
    public bool IsVertical { get; set; } = true;
    public bool HasInertia { get; set; } = true;

    /// <summary>Makes the vertical mouse wheel scroll horizontally, for a strip that is not inside a list.</summary>
    public bool WheelScrollsHorizontally { get; set; }

    /// <summary>Set by a page scroller, which handles the wheel itself.</summary>
    internal bool IgnoresWheel { get; set; }

    /// <summary>The speed at which the content moves, in canvas units per second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Raised at most once per frame when the content has moved, or it or the viewport was resized.</summary>
    public event Action? Changed;

    private UiRect View => Transform.Rect!;

    /// <summary>The scroll position from 0 to 1 on each axis: (0, 1) shows the top left.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var (corner, overflow) = (ContentCorner, Overflow);
            return new(overflow.X > 0 ? -corner.X / overflow.X : 0, overflow.Y > 0 ? -corner.Y / overflow.Y : 1);
        }
        set
        {
            Velocity = _pendingScroll = default;
            var offset = Vector2.Max(Overflow, default) * -value - ContentCorner;
            Content.AnchoredPosition += new Vector2(IsHorizontal ? offset.X : 0, IsVertical ? offset.Y : 0);
            Content.AnchoredPosition += Correction;
        }
    }

    /// <summary>1 shows the top, 0 the bottom.</summary>
    public float VerticalPosition
    {
        get => NormalizedPosition.Y;
        set => NormalizedPosition = NormalizedPosition with { Y = value };
    }

    /// <summary>The fraction of the content that is inside the viewport.</summary>
    public Vector2 VisibleFraction => Vector2.Min(Vector2.One, View.Size / Vector2.Max(Vector2.One, Extent));

    private Vector2 Extent => Content.Size * Scale;
    private Vector2 Scale => new(Content.Transform.LocalScale.X, Content.Transform.LocalScale.Y);
    private Vector2 Overflow => Extent - View.Size;

    /// <summary>The content's lower left corner relative to the viewport's.</summary>
    private Vector2 ContentCorner
    {
        get
        {
            var position = Content.Transform.LocalPosition;
            return new Vector2(position.X, position.Y) - Content.Pivot * Extent + View.Pivot * View.Size;
        }
    }

    /// <summary>
    /// The offset that brings overscrolled content back. Content smaller than the viewport aligns by its pivot.
    /// </summary>
    private Vector2 Correction
    {
        get
        {
            var (corner, overflow) = (ContentCorner, Overflow);
            return new(
                IsHorizontal ? Correct(corner.X, overflow.X, Content.Pivot.X) : 0,
                IsVertical ? Correct(corner.Y, overflow.Y, Content.Pivot.Y) : 0);

            static float Correct(float corner, float overflow, float pivot)
            {
                float correction = (overflow < 0 ? -overflow * pivot : Math.Clamp(corner, -overflow, 0)) - corner;
                return Math.Abs(correction) < 1e-3f ? 0 : correction; // ignores rounding errors
            }
        }
    }

    /// <summary>Scrolls smoothly until a descendant is centred, or as close as the content's ends allow.</summary>
    public void CenterOn(Transform part)
    {
        var center = Transform.ToLocal(part.ToWorld(new(part.Rect!.Area.Center, 0)));
        var offset = View.Area.Center - new Vector2(center.X, center.Y);
        Velocity = default;
        _pendingScroll = new(IsHorizontal ? offset.X : 0, IsVertical ? offset.Y : 0);
    }

    protected override void OnDisable()
    {
        _isHeld = false;
        Velocity = _pendingScroll = default;
    }

    /// <summary>Leaves drags across the scroll direction to an ancestor, such as a list around this strip.</summary>
    bool IDraggable.AcceptsDrag(Vector2 offset) =>
        IsHorizontal && IsVertical || IsHorizontal == Math.Abs(offset.X) > Math.Abs(offset.Y);

    void IDraggable.OnDragPossible(Pointer pointer) => Velocity = _pendingScroll = default;

    void IDraggable.OnBeginDrag(Pointer pointer)
    {
        _isHeld = Canvas.RayAt(Transform, pointer.DragStart).TryIntersect(Transform, out _grabPoint);
        _start = _last = Content.AnchoredPosition;
    }

    void IDraggable.OnDrag(Pointer pointer)
    {
        if (!_isHeld || !pointer.TryIntersect(Transform, out var at))
            return;
        var offset = at - _grabPoint;
        Content.AnchoredPosition = _start + new Vector2(IsHorizontal ? offset.X : 0, IsVertical ? offset.Y : 0);
        var correction = Correction;
        Content.AnchoredPosition += correction
            - new Vector2(Stretch(correction.X, View.Width), Stretch(correction.Y, View.Height));

        static float Stretch(float correction, float view) =>
            Math.Sign(correction) * view * (1 - 1 / (Math.Abs(correction) * Elasticity / view + 1));
    }

    void IDraggable.OnEndDrag(Pointer pointer)
    {
        _isHeld = false;
        if (!HasInertia)
            Velocity = default;
    }

    bool IScrollable.OnScroll(Pointer pointer, Vector2 lines)
    {
        if (WheelScrollsHorizontally && lines.X == 0)
            lines = new(-lines.Y, 0);
        var offset = new Vector2(IsHorizontal ? lines.X : 0, IsVertical ? lines.Y : 0) * -WheelStep;
        if (IgnoresWheel || offset == default)
            return false;
        Velocity = default;
        _pendingScroll += offset;
        return true;
    }

    protected override void OnLateUpdate()
    {
        float seconds = HostTime.UnscaledDelta;
        if (_isHeld)
            TrackVelocity(seconds);
        else
            Coast(seconds);

        var current = (Content.AnchoredPosition, Content.Size, View.Size);
        if (current == _notified)
            return;
        _notified = current;
        Changed?.Invoke();
    }

    /// <summary>Tracks the drag's velocity for the inertia after the release.</summary>
    private void TrackVelocity(float seconds)
    {
        if (seconds > 0)
            Velocity = Vector2.Lerp(Velocity, (Content.AnchoredPosition - _last) / seconds, Math.Min(1, seconds * 15));
        _last = Content.AnchoredPosition;
    }

    private void Coast(float seconds)
    {
        if (_pendingScroll != default)
        {
            var step = _pendingScroll.LengthSquared() < 1
                ? _pendingScroll : _pendingScroll * (1 - MathF.Exp(-WheelRate * seconds));
            _pendingScroll -= step;
            Content.AnchoredPosition += step;
            Content.AnchoredPosition += Correction;
        }

        var (position, velocity, correction) = (Content.AnchoredPosition, Velocity, Correction);
        if (velocity == default && correction == default)
            return;
        Move(ref position.X, ref velocity.X, correction.X, seconds);
        Move(ref position.Y, ref velocity.Y, correction.Y, seconds);
        Content.AnchoredPosition = position;
        Velocity = velocity;
    }

    private static void Move(ref float position, ref float velocity, float correction, float seconds)
    {
        if (correction == 0)
        {
            velocity *= MathF.Pow(VelocityKeptPerSecond, seconds);
            if (Math.Abs(velocity) < MinCoastSpeed)
                velocity = 0;
            position += velocity * seconds;
            return;
        }

        // A critically damped spring.
        float rest = position + correction;
        float pull = velocity - SpringRate * correction;
        float fade = MathF.Exp(-SpringRate * seconds);
        position = rest + (pull * seconds - correction) * fade;
        velocity = (velocity - SpringRate * pull * seconds) * fade;
        if (Math.Abs(position - rest) < .1f && Math.Abs(velocity) < 1)
        {
            position = rest;
            velocity = 0;
        }
    }
}
