namespace Climbrace.Backend.Stage;

/// <summary>Stage settings from the sheets and the command line.</summary>
public sealed record StageRules
{
    /// <summary>Length of a simulation step. An event stamped between two steps would never run on a client.</summary>
    public int StepMilliseconds { get; init; } = 16;

    public TimeSpan TimeLimit { get; init; } = TimeSpan.FromSeconds(60);

    /// <summary>Whether combo points from the test menu count, and its fast time is accepted.</summary>
    public bool AllowsCheats { get; init; }
}
