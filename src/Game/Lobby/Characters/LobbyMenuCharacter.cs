namespace Climbrace.Game.Lobby;

/// <summary>The lobby's menu for viewing and upgrading characters.</summary>
public sealed class LobbyMenuCharacter : LobbyMenuPanel
{
    public override PVPLobbyMgr.ELobbyMenuType GetMenuType() => PVPLobbyMgr.ELobbyMenuType.Character;
}
