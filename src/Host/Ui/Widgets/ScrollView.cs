namespace Climbrace.Host;

/// <summary>Lets the player drag what is larger than its rectangle. It coasts on after a throw and springs back from its ends.</summary>
public sealed class ScrollView : Component, IDraggable, IScrollable
{
    private const float CoastLeftAfterSecond = .135f, SlowestCoast = 10;
    private const float SpringRate = 14;
    private const float WheelStep = 120, WheelRate = 18;
    // Past its end the content follows the finger less and less.
    private const float Slack = .55f;

    private Vector2 _grip, _start, _glide, _last;
    private Vector2 _toldPlace, _toldSize;
    private bool _isHeld;

    /// <summary>The part that moves: a child of this object.</summary>
    public UiRect Content = null!;

    public bool IsHorizontal { get; set; }
    public bool IsVertical { get; set; } = true;
    public bool HasInertia { get; set; } = true;

    /// <summary>The wheel, which turns up and down, moves it sideways: for a strip that lies in no list.</summary>
    public bool TurnsWheel { get; set; }

    /// <summary>In units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>The content moved or changed its size. Told once a frame.</summary>
    public event Action? Changed;

    private UiRect View => Transform.Rect!;

    /// <summary>Parts of the way: (0, 1) shows the upper left end.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var (low, hidden) = (Low, Hidden);
            return new(hidden.X > 0 ? -low.X / hidden.X : 0, hidden.Y > 0 ? -low.Y / hidden.Y : 1);
        }
        set
        {
            Velocity = _glide = default;
            var way = Vector2.Max(Hidden, default) * -value - Low;
            Content.AnchoredPosition += new Vector2(IsHorizontal ? way.X : 0, IsVertical ? way.Y : 0);
            Content.AnchoredPosition += Outside;
        }
    }

    /// <summary>1 shows the top, 0 the bottom.</summary>
    public float VerticalPosition { get => NormalizedPosition.Y; set => NormalizedPosition = NormalizedPosition with { Y = value }; }

    /// <summary>How much of the content is in view.</summary>
    public Vector2 VisiblePart => Vector2.Min(Vector2.One, View.Size / Vector2.Max(Vector2.One, Extent));

    private Vector2 Extent => Content.Size * Scale;
    private Vector2 Scale => new(Content.Transform.LocalScale.X, Content.Transform.LocalScale.Y);
    private Vector2 Hidden => Extent - View.Size;

    /// <summary>The content's lower left corner from the view's.</summary>
    private Vector2 Low
    {
        get
        {
            var place = Content.Transform.LocalPosition;
            return new Vector2(place.X, place.Y) - Content.Pivot * Extent + View.Pivot * View.Size;
        }
    }

    /// <summary>The way back for content that shows more than its end. Smaller than the view, it lies where its pivot says.</summary>
    private Vector2 Outside
    {
        get
        {
            var (low, hidden) = (Low, Hidden);
            return new(IsHorizontal ? Back(low.X, hidden.X, Content.Pivot.X) : 0, IsVertical ? Back(low.Y, hidden.Y, Content.Pivot.Y) : 0);

            static float Back(float low, float hidden, float pivot)
            {
                float back = hidden < 0 ? -hidden * pivot - low : Math.Clamp(low, -hidden, 0) - low;
                return Math.Abs(back) < 1e-3f ? 0 : back; // what rounding leaves
            }
        }
    }

    /// <summary>Glides until a part of the content stands in the middle, or as near to it as the ends allow.</summary>
    public void Centre(Transform part)
    {
        var middle = Transform.ToLocal(part.ToWorld(new(part.Rect!.Area.Center, 0)));
        var way = View.Area.Center - new Vector2(middle.X, middle.Y);
        Velocity = default;
        _glide = new(IsHorizontal ? way.X : 0, IsVertical ? way.Y : 0);
    }

    protected override void OnDisable()
    {
        _isHeld = false;
        Velocity = _glide = default;
    }

    /// <summary>A drag across its way belongs to what lies around it, such as the list that this strip is in.</summary>
    bool IDraggable.TakesDrag(Vector2 way) => IsHorizontal && IsVertical || IsHorizontal == Math.Abs(way.X) > Math.Abs(way.Y);

    void IDraggable.OnDragPossible(Pointer pointer) => Velocity = _glide = default;

    void IDraggable.OnBeginDrag(Pointer pointer)
    {
        _isHeld = Canvas.RayAt(Transform, pointer.DragStart).TryIntersect(Transform, out _grip);
        _start = _last = Content.AnchoredPosition;
    }

    void IDraggable.OnDrag(Pointer pointer)
    {
        if (!_isHeld || !pointer.TryIntersect(Transform, out var at))
            return;
        var way = at - _grip;
        Content.AnchoredPosition = _start + new Vector2(IsHorizontal ? way.X : 0, IsVertical ? way.Y : 0);
        var back = Outside;
        Content.AnchoredPosition += back - new Vector2(Stretch(back.X, View.Width), Stretch(back.Y, View.Height));

        static float Stretch(float back, float view) => Math.Sign(back) * view * (1 - 1 / (Math.Abs(back) * Slack / view + 1));
    }

    void IDraggable.OnEndDrag(Pointer pointer)
    {
        _isHeld = false;
        if (!HasInertia)
            Velocity = default;
    }

    bool IScrollable.OnScroll(Pointer pointer, Vector2 lines)
    {
        if (TurnsWheel && lines.X == 0)
            lines = new(-lines.Y, 0);
        var way = new Vector2(IsHorizontal ? lines.X : 0, IsVertical ? lines.Y : 0) * -WheelStep;
        if (way == default)
            return false;
        Velocity = default;
        _glide += way;
        return true;
    }

    protected override void OnLateUpdate()
    {
        float seconds = HostTime.UnscaledDelta;
        if (_isHeld)
            Follow(seconds);
        else
            Coast(seconds);

        if (Content.AnchoredPosition == _toldPlace && Content.Size == _toldSize)
            return;
        (_toldPlace, _toldSize) = (Content.AnchoredPosition, Content.Size);
        Changed?.Invoke();
    }

    /// <summary>Learns the speed of the finger, for when it lets go.</summary>
    private void Follow(float seconds)
    {
        if (seconds > 0)
            Velocity = Vector2.Lerp(Velocity, (Content.AnchoredPosition - _last) / seconds, Math.Min(1, seconds * 15));
        _last = Content.AnchoredPosition;
    }

    private void Coast(float seconds)
    {
        if (_glide != default)
        {
            var step = _glide.LengthSquared() < 1 ? _glide : _glide * (1 - MathF.Exp(-WheelRate * seconds));
            _glide -= step;
            Content.AnchoredPosition += step;
            Content.AnchoredPosition += Outside;
        }

        var (place, velocity, back) = (Content.AnchoredPosition, Velocity, Outside);
        if (velocity == default && back == default)
            return;
        Move(ref place.X, ref velocity.X, back.X, seconds);
        Move(ref place.Y, ref velocity.Y, back.Y, seconds);
        Content.AnchoredPosition = place;
        Velocity = velocity;
    }

    private static void Move(ref float place, ref float velocity, float back, float seconds)
    {
        if (back == 0)
        {
            velocity *= MathF.Pow(CoastLeftAfterSecond, seconds);
            if (Math.Abs(velocity) < SlowestCoast)
                velocity = 0;
            place += velocity * seconds;
            return;
        }

        // A spring that returns as fast as it can without swinging.
        float home = place + back, pull = velocity - SpringRate * back, fade = MathF.Exp(-SpringRate * seconds);
        place = home + (pull * seconds - back) * fade;
        velocity = (velocity - SpringRate * pull * seconds) * fade;
        if (Math.Abs(place - home) < .1f && Math.Abs(velocity) < 1)
            (place, velocity) = (home, 0);
    }
}
