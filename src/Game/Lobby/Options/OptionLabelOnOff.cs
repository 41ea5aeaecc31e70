using Climbrace.Game.App;

namespace Climbrace.Game.Lobby;

/// <summary>Shows a label only if the game server is unreachable when the screen opens.</summary>
public sealed class OptionLabelOnOff : Component
{
    public SceneObject targetLabel = null!;

    protected override void OnCreate() => this.CheckLinks([targetLabel]);

    protected override void OnEnable() => targetLabel.Active = !GameManager.main.aNetworkProtocol.aIsConnected;
}
