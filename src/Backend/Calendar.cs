namespace Climbrace.Backend;

/// <summary>
/// The backend's date and time, which tests can move. Timestamps are not affected, so no room expires.
/// </summary>
public sealed class Calendar(TimeProvider clock)
{
    private TimeSpan _offset;

    /// <summary>UTC in whole milliseconds, the precision of dates on the wire.</summary>
    public DateTime Now
    {
        get
        {
            var now = clock.GetUtcNow().UtcDateTime + _offset;
            return now.AddTicks(-(now.Ticks % TimeSpan.TicksPerMillisecond));
        }
        set => _offset = value - clock.GetUtcNow().UtcDateTime;
    }
}
