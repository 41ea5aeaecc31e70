namespace Climbrace.Game.Lobby;

/// <summary>The lobby's menu for drawing and crafting accessories.</summary>
public sealed class LobbyMenuAccGachaCraft : LobbyMenuPanel
{
    public override PVPLobbyMgr.ELobbyMenuType GetMenuType() => PVPLobbyMgr.ELobbyMenuType.Accessory;
}
