namespace Climbrace.Backend.Stage;

/// <summary>Simulated network faults for testing. The default has none.</summary>
public sealed record NetworkFaults
{
    /// <summary>Range of the delay added to each outgoing packet.</summary>
    public (TimeSpan Min, TimeSpan Max) Latency { get; init; }

    /// <summary>Time from the first connection until the oldest connection is cut, which happens once.</summary>
    public TimeSpan CutAfter { get; init; } = Timeout.InfiniteTimeSpan;

    /// <summary>How long new connections are refused after the cut.</summary>
    public TimeSpan CutFor { get; init; }

    public TimeSpan NextDelay() => Latency.Min + (Latency.Max - Latency.Min) * Random.Shared.NextDouble();
}
