namespace Climbrace.Game.Lobby;

/// <summary>The lobby's menu for choosing a stage and a character.</summary>
public sealed class LobbyMenuMatch : LobbyMenuPanel
{
    public override PVPLobbyMgr.ELobbyMenuType GetMenuType() => PVPLobbyMgr.ELobbyMenuType.MainLobby;
}
