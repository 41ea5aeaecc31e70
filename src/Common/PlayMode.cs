namespace Climbrace.Common;

/// <summary>Distinguishes the running game from a tool that only uses its classes.</summary>
public static class PlayMode
{
    private sealed class State
    {
        public bool IsPlaying = true;
    }

    private static readonly Global<State> Current = new(() => new());

    /// <summary>While false, settings and clocks are not created on first use.</summary>
    public static bool IsPlaying { get => Current.Value.IsPlaying; set => Current.Value.IsPlaying = value; }
}
