namespace Climbrace.Backend;

/// <summary>A token bucket: allows a burst of actions, then a steady rate.</summary>
public sealed class RateLimit(int burst, int perSecond, TimeProvider clock)
{
    private double _used;
    private long _lastTimestamp = clock.GetTimestamp();

    public bool TryTake()
    {
        long now = clock.GetTimestamp();
        _used = Math.Max(0, _used - clock.GetElapsedTime(_lastTimestamp, now).TotalSeconds * perSecond);
        _lastTimestamp = now;
        if (_used + 1 > burst)
            return false;
        _used++;
        return true;
    }
}
