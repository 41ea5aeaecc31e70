namespace Climbrace.Backend.Stage;

/// <summary>A bad network made to order, for tests. Without orders it does nothing.</summary>
public sealed record NetworkFaults
{
    /// <summary>Least and most time by which what the server sends is late.</summary>
    public (TimeSpan Least, TimeSpan Most) Latency { get; init; }

    /// <summary>Time of peace after which the oldest connection breaks, counted from the first connection.</summary>
    public TimeSpan CutAfter { get; init; } = Timeout.InfiniteTimeSpan;

    /// <summary>Time in which nobody can connect after a cut.</summary>
    public TimeSpan CutFor { get; init; }

    public TimeSpan NextDelay() => Latency.Least + (Latency.Most - Latency.Least) * Random.Shared.NextDouble();
}
