using Climbrace.Game.Battle;

namespace Climbrace.Game.Social;

/// <summary>Shows in a league's match whose record comes next.</summary>
public sealed class UIStageRankingPanel : Component
{
    public StagePlayer? stagePlayer { get; private set; }

    /// <summary>Called at the end of the countdown, with the player at this machine.</summary>
    public void Init(StagePlayer pStagePlayer) => stagePlayer = pStagePlayer;
}
