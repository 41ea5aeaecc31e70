using Climbrace.Game.Lobby;

namespace Climbrace.Game.Social;

/// <summary>The lobby's league menu.</summary>
public sealed class LobbyMenuRanking : LobbyMenuPanel
{
    public override PVPLobbyMgr.ELobbyMenuType GetMenuType() => PVPLobbyMgr.ELobbyMenuType.Ranking;
}
