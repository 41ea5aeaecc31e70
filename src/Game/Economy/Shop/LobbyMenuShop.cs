using Climbrace.Game.Lobby;

namespace Climbrace.Game.Economy;

/// <summary>The lobby's shop menu.</summary>
public sealed class LobbyMenuShop : LobbyMenuPanel
{
    public override PVPLobbyMgr.ELobbyMenuType GetMenuType() => PVPLobbyMgr.ELobbyMenuType.Shop;
}
