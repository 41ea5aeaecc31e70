namespace Climbrace.Toolkit;

/// <summary>Holds a flag for scenes that handle the back key themselves. It survives scene changes.</summary>
public sealed class InputOverride : Component
{
    private sealed class State
    {
        public bool IsOverrideBackButton;
    }

    private static readonly Global<State> sState = new(() => new());

    public static bool aIsOverrideBackButton
    {
        get => sState.Value.IsOverrideBackButton;
        set => sState.Value.IsOverrideBackButton = value;
    }

    protected override void OnCreate()
    {
        Logger.Log(this);
        if (Transform.Parent is null)
            Scenes.Keep(Object);
    }
}
