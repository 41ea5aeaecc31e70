namespace Climbrace.Game.Match.Net;

/// <summary>The training match against a recorded rival. Nothing of it leaves the machine.</summary>
public sealed class StageLocalProtocol : StageProtocol
{
    public override bool aIsNetworkOK => true;

    protected override void _Awake() => aIsReady = true;

    public override void ExitRoom()
    {
        base.ExitRoom();
        aGameState = GameState.Finish;
    }
}
