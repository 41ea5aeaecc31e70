namespace Climbrace.Backend.Stage;

/// <summary>What the race's own sheets and the command line decide.</summary>
public sealed record StageRules
{
    /// <summary>Milliseconds of one step of the race. What happens between two steps would never happen on the other side.</summary>
    public int StepMilliseconds { get; init; } = 16;

    public TimeSpan TimeLimit { get; init; } = TimeSpan.FromSeconds(60);

    /// <summary>Whether the combos of the test console reach the other player.</summary>
    public bool AllowsCheats { get; init; }
}
