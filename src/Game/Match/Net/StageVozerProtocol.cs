using Climbrace.Game.App;
using Climbrace.Game.Match.Sim;

namespace Climbrace.Game.Match.Net;

/// <summary>Plays a match over the stage server.</summary>
public sealed class StageVozerProtocol : StageProtocol
{
    protected override void _Awake() => GameManager.main.SetGameMode(GameMode.TimeAttack);
}
