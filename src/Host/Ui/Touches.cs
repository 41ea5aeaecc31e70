namespace Climbrace.Host;

/// <summary>
/// Receives every finger that goes down on its object, where <see cref="Pointer"/> follows only the first. Finger 0 is
/// the mouse, and positions are in screen pixels. Each call precedes the pointer's calls for the same event.
/// </summary>
public interface IMultiTouchable
{
    void OnTouchDown(int finger, Vector2 position);
    void OnTouchMove(int finger, Vector2 position, Vector2 delta) { }
    void OnTouchUp(int finger, Vector2 position) { }
}

/// <summary>Tracks all fingers that are down, and routes each to the handler on which it began.</summary>
internal sealed class Touches
{
    private readonly Dictionary<int, (IMultiTouchable? Handler, Vector2 Position)> _down = [];

    public int FingerCount => _down.Count - (_down.ContainsKey(0) ? 1 : 0);

    public void Press(Vector2 at, int finger)
    {
        if (_down.ContainsKey(finger))
            return;
        var target = Canvas.HitTest(at)?.Object;
        var handler = target?.Get<IMultiTouchable>();
        if (!IsListening(handler) || !CanvasGroup.Allows(target!))
            handler = null;
        _down[finger] = (handler, at);
        if (handler is not null)
            World.Guard(handler, static (listener, touch) => listener.OnTouchDown(touch.finger, touch.at), (finger, at));
    }

    public void Move(Vector2 to, int finger)
    {
        if (!_down.TryGetValue(finger, out var last) || last.Position == to)
            return;
        _down[finger] = (last.Handler, to);
        if (IsListening(last.Handler))
            World.Guard(last.Handler!,
                static (listener, touch) => listener.OnTouchMove(touch.finger, touch.to, touch.delta),
                (finger, to, delta: to - last.Position));
    }

    public void Release(Vector2 at, int finger)
    {
        Move(at, finger);
        if (_down.Remove(finger, out var last) && IsListening(last.Handler))
            World.Guard(last.Handler!, static (listener, touch) => listener.OnTouchUp(touch.finger, touch.at),
                (finger, at));
    }

    public void Cancel(int finger)
    {
        if (_down.TryGetValue(finger, out var last))
            Release(last.Position, finger);
    }

    private static bool IsListening(IMultiTouchable? handler) => handler is Component { IsActiveAndEnabled: true };
}
