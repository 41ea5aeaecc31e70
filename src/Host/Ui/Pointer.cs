namespace Climbrace.Host;

/// <summary>Hears the pointer go down on its object or on a part that does not listen itself, and come up again, wherever that is.</summary>
public interface IPressable
{
    void OnPointerDown(Pointer pointer) { }
    void OnPointerUp(Pointer pointer) { }
}

/// <summary>
/// Hears that the pointer came up over the object that it went down on. After <see cref="IPressable.OnPointerUp"/>, before
/// <see cref="IDraggable.OnEndDrag"/>.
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

/// <summary>Takes the drags that begin on its object or on a part that does not take them itself.</summary>
public interface IDraggable
{
    /// <summary>The pointer went down on it or on any part of it: a drag may follow, or a click.</summary>
    void OnDragPossible(Pointer pointer) { }

    /// <summary>Whether a drag that sets out this way is for it. If not, it goes to what lies around, and comes back when nothing there wants it.</summary>
    bool TakesDrag(Vector2 way) => true;

    void OnBeginDrag(Pointer pointer) { }
    void OnDrag(Pointer pointer) { }
    void OnEndDrag(Pointer pointer) { }
}

/// <summary>Hears the mouse wheel over its object.</summary>
public interface IScrollable
{
    /// <summary>Lines count to the right and upwards. False leaves them to what lies around.</summary>
    bool OnScroll(Pointer pointer, Vector2 lines);
}

/// <summary>The mouse or the first finger. Other fingers do not count while it is down.</summary>
public sealed class Pointer
{
    private const double DoubleClickSeconds = .4;

    private Graphic? _top;
    private SceneObject? _hovered, _pressed, _clicked, _dragged;
    private int _finger;
    private bool _isAway; // a lifted finger is nowhere
    private double _lastClick = double.NegativeInfinity;

    internal Pointer() { }

    /// <summary>In pixels from the lower left corner of the screen.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>Where it went down.</summary>
    public Vector2 PressPosition { get; private set; }

    /// <summary>Where the press became a drag. What the player moved before that belongs to the press.</summary>
    public Vector2 DragStart { get; private set; }

    /// <summary>The movement that this event tells of.</summary>
    public Vector2 Delta { get; private set; }

    public bool IsDown { get; private set; }
    public bool IsDragging { get; private set; }

    /// <summary>Presses in quick succession at one place: 2 is a double click.</summary>
    public int Clicks { get; private set; }

    /// <summary>Set when a drag may follow: it then begins with the first movement, not only past <see cref="Input.DragThreshold"/>.</summary>
    public bool DragsAtOnce { get; set; }

    /// <summary>The point of an object's plane that it is over, in the object's own coordinates.</summary>
    public bool TryIntersect(Transform plane, out Vector2 point) => Canvas.RayAt(plane, Position).TryIntersect(plane, out point);

    /// <summary>Whether it is over this object or a part of it.</summary>
    public bool IsOver(SceneObject item) => _top?.Transform.IsWithin(item.Transform) == true;

    internal void Press(Vector2 at, int finger)
    {
        if (IsDown)
            return;
        Place(at);
        bool again = HostTime.RealSinceStart - _lastClick < DoubleClickSeconds && Vector2.Distance(at, PressPosition) < Input.DragThreshold;
        Clicks = again ? Clicks + 1 : 1;
        _lastClick = HostTime.RealSinceStart;
        (_finger, IsDown, IsDragging, DragsAtOnce, PressPosition, Delta) = (finger, true, false, false, at, default);

        if (Input.Keyboard is { } taker && !IsOver(taker.Object))
            Input.Keyboard = null;
        if (_top is null || !CanvasGroup.Allows(_top.Object))
            return;
        _pressed = FindHandler<IPressable>(_top.Transform);
        _clicked = FindHandler<IClickable>(_top.Transform);
        _dragged = FindHandler<IDraggable>(_top.Transform, enabledOnly: true);
        Tell<IPressable>(_pressed, static (one, pointer) => one.OnPointerDown(pointer));
        for (var dragged = _dragged; dragged is not null; dragged = FindHandler<IDraggable>(dragged.Transform.Parent, enabledOnly: true))
            Tell<IDraggable>(dragged, static (one, pointer) => one.OnDragPossible(pointer));
    }

    internal void Move(Vector2 to, int finger)
    {
        if (IsDown && finger != _finger || to == Position)
            return;
        Delta = to - Position;
        Place(to);
        if (!IsDown || _dragged is null)
            return;

        float threshold = DragsAtOnce ? 0 : Input.DragThreshold, way = Vector2.Distance(to, PressPosition);
        if (!IsDragging && way >= threshold)
        {
            IsDragging = true;
            DragStart = Vector2.Lerp(PressPosition, to, threshold / Math.Max(way, 1));
            _dragged = TakerOf(to - PressPosition) ?? _dragged;
            LeaveToDrag();
            Tell<IDraggable>(_dragged, static (one, pointer) => one.OnBeginDrag(pointer));
        }
        if (IsDragging)
            Tell<IDraggable>(_dragged, static (one, pointer) => one.OnDrag(pointer));
    }

    internal void Release(Vector2 at, int finger)
    {
        if (!IsDown || finger != _finger)
            return;
        Move(at, finger);
        IsDown = false;
        var (pressed, clicked, dragged) = (_pressed, _clicked, _dragged);
        _pressed = _clicked = _dragged = null;

        Tell<IPressable>(pressed, static (one, pointer) => one.OnPointerUp(pointer));
        if (clicked is not null && clicked == FindHandler<IClickable>(_top?.Transform) && CanvasGroup.Allows(clicked))
            Tell<IClickable>(clicked, static (one, pointer) => one.OnPointerClick(pointer));
        if (IsDragging)
            Tell<IDraggable>(dragged, static (one, pointer) => one.OnEndDrag(pointer));
        IsDragging = false;
        if (finger == 0)
            return;
        _isAway = true;
        Look();
    }

    internal void Scroll(Vector2 lines)
    {
        if (_top is null || !CanvasGroup.Allows(_top.Object))
            return;
        for (var at = _top.Transform; at is not null; at = at.Parent)
            foreach (var component in at.Object.Components)
                if (component is IScrollable scrollable && component.IsActiveAndEnabled && scrollable.OnScroll(this, lines))
                    return;
    }

    /// <summary>Things also move under a pointer that stands still. Nobody sees whether it notices in the same frame.</summary>
    internal void LookNowAndThen()
    {
        if (HostTime.Frame % 4 == 0)
            Look();
    }

    private void Look()
    {
        _top = _isAway ? null : Canvas.TouchedAt(Position);
        var hovered = FindHandler<IHoverable>(_top?.Transform);
        if (hovered == _hovered)
            return;
        var left = _hovered;
        _hovered = hovered;
        Tell<IHoverable>(left, static (one, pointer) => one.OnPointerExit(pointer));
        Tell<IHoverable>(hovered, static (one, pointer) => one.OnPointerEnter(pointer));
    }

    private void Place(Vector2 at)
    {
        (Position, _isAway) = (at, false);
        Look();
    }

    private SceneObject? TakerOf(Vector2 way)
    {
        for (var at = _dragged; at is not null; at = FindHandler<IDraggable>(at.Transform.Parent, enabledOnly: true))
        {
            bool takes = true;
            foreach (var component in at.Components)
                takes &= component is not IDraggable draggable || !component.IsActiveAndEnabled || draggable.TakesDrag(way);
            if (takes)
                return at;
        }
        return null;
    }

    /// <summary>A drag that goes to something else ends the press without a click: a button in a list comes up when the list moves.</summary>
    private void LeaveToDrag()
    {
        if (_clicked != _dragged)
            _clicked = null;
        if (_pressed == _dragged)
            return;
        var pressed = _pressed;
        _pressed = null;
        Tell<IPressable>(pressed, static (one, pointer) => one.OnPointerUp(pointer));
    }

    /// <summary>
    /// The nearest object from here upwards that listens. One whose listener is switched off still keeps the press to itself,
    /// so that a locked button does not press what lies around it.
    /// </summary>
    private static SceneObject? FindHandler<T>(Transform? from, bool enabledOnly = false) where T : class
    {
        for (var at = from; at is not null; at = at.Parent)
            foreach (var component in at.Object.Components)
                if (component is T && (component.IsActiveAndEnabled || !enabledOnly))
                    return at.Object;
        return null;
    }

    private void Tell<T>(SceneObject? target, Action<T, Pointer> call) where T : class
    {
        for (int i = 0; i < target?.Components.Count; i++) // what is destroyed is off
            if (target.Components[i] is { IsActiveAndEnabled: true } and T listener)
                World.Guard(listener, call, this);
    }
}
