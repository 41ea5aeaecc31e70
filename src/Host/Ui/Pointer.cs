namespace Climbrace.Host;

/// <summary>
/// Receives presses on its object, or on descendants without a handler, and the matching release anywhere.
/// </summary>
public interface IPressable
{
    void OnPointerDown(Pointer pointer) { }
    void OnPointerUp(Pointer pointer) { }
}

/// <summary>
/// Receives a click: a press and a release over the same object. Called after <see cref="IPressable.OnPointerUp"/> and
/// before <see cref="IDraggable.OnEndDrag"/>.
/// </summary>
public interface IClickable
{
    void OnPointerClick(Pointer pointer);
}

public interface IHoverable
{
    void OnPointerEnter(Pointer pointer) { }
    void OnPointerExit(Pointer pointer) { }
}

/// <summary>Receives drags that begin on its object or on descendants without a drag handler.</summary>
public interface IDraggable
{
    /// <summary>
    /// Called on a press on the object or any descendant, before it is known to be a drag or a click.
    /// </summary>
    void OnDragPossible(Pointer pointer) { }

    /// <summary>
    /// Whether to accept a drag in this direction. A rejected drag is offered to the ancestors, and returns here if
    /// none of them accepts it.
    /// </summary>
    bool AcceptsDrag(Vector2 direction) => true;

    void OnBeginDrag(Pointer pointer) { }
    void OnDrag(Pointer pointer) { }
    void OnEndDrag(Pointer pointer) { }
}

/// <summary>Receives mouse wheel events over its object.</summary>
public interface IScrollable
{
    /// <summary>Lines are positive to the right and upwards. Return false to pass the event to the ancestors.</summary>
    bool OnScroll(Pointer pointer, Vector2 lines);
}

/// <summary>The mouse or the first finger. Other fingers are ignored while it is down.</summary>
public sealed class Pointer
{
    private const double DoubleClickSeconds = .4;

    private Graphic? _top;
    private SceneObject? _hovered;
    private SceneObject? _pressed;
    private SceneObject? _clicked;
    private SceneObject? _dragged;
    private int _finger;
    private int _releaseFrame;
    private bool _isLifted; // a lifted finger hovers over nothing
    private double _lastClick = double.NegativeInfinity;

    internal Pointer() { }

    /// <summary>In pixels from the lower left corner of the screen.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>Where the last press began.</summary>
    public Vector2 PressPosition { get; private set; }

    /// <summary>Where the press crossed the drag threshold.</summary>
    public Vector2 DragStart { get; private set; }

    /// <summary>The movement of the current event, in pixels.</summary>
    public Vector2 Delta { get; private set; }

    public bool IsDown { get; private set; }
    public bool IsDragging { get; private set; }

    /// <summary>Whether the last press was cancelled. Its release must then not trigger anything.</summary>
    public bool IsCancelled { get; private set; }

    /// <summary>The number of presses in quick succession at one position: 2 is a double click.</summary>
    public int Clicks { get; private set; }

    /// <summary>Whether a press ended in this frame.</summary>
    public bool IsReleased => _releaseFrame == HostTime.Frame;

    /// <summary>Set it in <see cref="IDraggable.OnDragPossible"/> to start the drag without a threshold.</summary>
    public bool DragsAtOnce { get; set; }

    /// <summary>Projects the pointer onto an object's plane, in the object's local coordinates.</summary>
    public bool TryIntersect(Transform plane, out Vector2 point) =>
        Canvas.RayAt(plane, Position).TryIntersect(plane, out point);

    /// <summary>Whether the pointer is over the object or one of its descendants.</summary>
    public bool IsOver(SceneObject item) => _top?.Transform.IsWithin(item.Transform) == true;

    internal void Press(Vector2 at, int finger)
    {
        if (IsDown)
            return;
        SetPosition(at);
        bool isRepeat = HostTime.RealSinceStart - _lastClick < DoubleClickSeconds
            && Vector2.Distance(at, PressPosition) < Input.DragThreshold;
        Clicks = isRepeat ? Clicks + 1 : 1;
        _lastClick = HostTime.RealSinceStart;
        _finger = finger;
        IsDown = true;
        IsCancelled = false;
        IsDragging = false;
        DragsAtOnce = false;
        PressPosition = at;
        Delta = default;

        if (Input.Keyboard is { } focus && !IsOver(focus.Object))
            Input.Keyboard = null;
        if (_top is null || !CanvasGroup.Allows(_top.Object))
            return;
        _pressed = FindHandler<IPressable>(_top.Transform);
        _clicked = FindHandler<IClickable>(_top.Transform);
        _dragged = FindHandler<IDraggable>(_top.Transform, enabledOnly: true);
        Notify<IPressable>(_pressed, static (handler, pointer) => handler.OnPointerDown(pointer));
        for (var dragged = _dragged; dragged is not null; dragged = NextDraggable(dragged))
            Notify<IDraggable>(dragged, static (handler, pointer) => handler.OnDragPossible(pointer));
    }

    internal void Move(Vector2 to, int finger)
    {
        if (IsDown && finger != _finger || to == Position)
            return;
        Delta = to - Position;
        SetPosition(to);
        if (!IsDown || _dragged is null)
            return;

        float threshold = DragsAtOnce ? 0 : Input.DragThreshold;
        float distance = Vector2.Distance(to, PressPosition);
        if (!IsDragging && distance >= threshold)
        {
            IsDragging = true;
            DragStart = Vector2.Lerp(PressPosition, to, threshold / Math.Max(distance, 1));
            _dragged = FindDragHandler(to - PressPosition) ?? _dragged;
            CancelPressForDrag();
            Notify<IDraggable>(_dragged, static (handler, pointer) => handler.OnBeginDrag(pointer));
        }
        if (IsDragging)
            Notify<IDraggable>(_dragged, static (handler, pointer) => handler.OnDrag(pointer));
    }

    internal void Release(Vector2 at, int finger)
    {
        if (!IsDown || finger != _finger)
            return;
        Move(at, finger);
        IsDown = false;
        _releaseFrame = HostTime.Frame;
        var (pressed, clicked, dragged) = (_pressed, _clicked, _dragged);
        _pressed = _clicked = _dragged = null;

        Notify<IPressable>(pressed, static (handler, pointer) => handler.OnPointerUp(pointer));
        if (clicked is not null && clicked == FindHandler<IClickable>(_top?.Transform) && CanvasGroup.Allows(clicked))
            Notify<IClickable>(clicked, static (handler, pointer) => handler.OnPointerClick(pointer));
        if (IsDragging)
            Notify<IDraggable>(dragged, static (handler, pointer) => handler.OnEndDrag(pointer));
        IsDragging = false;
        if (finger == 0)
            return;
        _isLifted = true;
        RefreshHover();
    }

    internal void Cancel(int finger)
    {
        if (!IsDown || finger != _finger)
            return;
        IsCancelled = true;
        _clicked = null;
        Release(Position, finger);
    }

    internal void Scroll(Vector2 lines)
    {
        if (_top is null || !CanvasGroup.Allows(_top.Object))
            return;
        for (var at = _top.Transform; at is not null; at = at.Parent)
            foreach (var component in at.Object.Components)
                if (component is IScrollable scrollable && component.IsActiveAndEnabled
                    && scrollable.OnScroll(this, lines))
                    return;
    }

    /// <summary>
    /// Objects also move under a resting pointer. Checking every fourth frame is quick enough for hovering.
    /// </summary>
    internal void RefreshHoverPeriodically()
    {
        if (HostTime.Frame % 4 == 0)
            RefreshHover();
    }

    private void RefreshHover()
    {
        _top = _isLifted ? null : Canvas.HitTest(Position);
        var hovered = FindHandler<IHoverable>(_top?.Transform);
        if (hovered == _hovered)
            return;
        var left = _hovered;
        _hovered = hovered;
        Notify<IHoverable>(left, static (handler, pointer) => handler.OnPointerExit(pointer));
        Notify<IHoverable>(hovered, static (handler, pointer) => handler.OnPointerEnter(pointer));
    }

    private void SetPosition(Vector2 at)
    {
        Position = at;
        _isLifted = false;
        RefreshHover();
    }

    private static SceneObject? NextDraggable(SceneObject item) =>
        FindHandler<IDraggable>(item.Transform.Parent, enabledOnly: true);

    private SceneObject? FindDragHandler(Vector2 direction)
    {
        for (var at = _dragged; at is not null; at = NextDraggable(at))
        {
            bool accepts = true;
            foreach (var component in at.Components)
                if (component is IDraggable draggable && component.IsActiveAndEnabled)
                    accepts &= draggable.AcceptsDrag(direction);
            if (accepts)
                return at;
        }
        return null;
    }

    /// <summary>
    /// When another object takes the drag, the press ends without a click, as for a button in a list.
    /// </summary>
    private void CancelPressForDrag()
    {
        if (_clicked != _dragged)
            _clicked = null;
        if (_pressed == _dragged)
            return;
        var pressed = _pressed;
        _pressed = null;
        Notify<IPressable>(pressed, static (handler, pointer) => handler.OnPointerUp(pointer));
    }

    /// <summary>
    /// The nearest object, from this one upwards, with a handler. A disabled handler counts by default, so that a
    /// disabled button does not pass its presses to its ancestors.
    /// </summary>
    private static SceneObject? FindHandler<T>(Transform? from, bool enabledOnly = false) where T : class
    {
        for (var at = from; at is not null; at = at.Parent)
            foreach (var component in at.Object.Components)
                if (component is T && (component.IsActiveAndEnabled || !enabledOnly))
                    return at.Object;
        return null;
    }

    private void Notify<T>(SceneObject? target, Action<T, Pointer> call) where T : class
    {
        for (int i = 0; i < target?.Components.Count; i++) // a handler may destroy components
            if (target.Components[i] is { IsActiveAndEnabled: true } and T listener)
                World.Guard(listener, call, this);
    }
}
