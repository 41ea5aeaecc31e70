using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>An effect of a climber that is shown again and again.</summary>
public sealed class VfxRecache : Component
{
    public StagePlayer? stagePlayer;

    /// <summary>Shows it at its place on the climber.</summary>
    public void ActiveVfx()
    {
    }
}
