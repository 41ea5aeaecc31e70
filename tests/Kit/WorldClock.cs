namespace Climbrace.Kit;

/// <summary>
/// The backend's stepped clock. Its calendar can jump without affecting time limits, which use timestamps.
/// </summary>
public sealed class WorldClock(DateTime start) : TimeProvider
{
    private DateTime _start = start;

    /// <summary>Stepped time, without the calendar's jumps.</summary>
    public TimeSpan Elapsed { get; private set; }

    public DateTime UtcNow => _start + Elapsed;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Elapsed.Ticks;

    public override DateTimeOffset GetUtcNow() => UtcNow;

    public void Advance(TimeSpan time) => Elapsed += time;

    public void SkipCalendar(TimeSpan time) => _start += time;
}
