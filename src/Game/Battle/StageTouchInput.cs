using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Counts the taps that a skill asks for.</summary>
public sealed class StageTouchInput : Component
{
    public int vMaxInputCount;

    /// <summary>Begins with 0 whenever the panel is shown.</summary>
    public int aTouchCount { get; private set; }

    protected override void OnEnable() => aTouchCount = 0;
}
