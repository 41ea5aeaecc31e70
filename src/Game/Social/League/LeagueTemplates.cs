using Climbrace.Game.Lobby;

namespace Climbrace.Game.Social;

public static class LeagueTemplates
{
    public static LobbyMenuRanking Menu(PVPLobbyMgr pLobby) =>
        Ui.Group("RankingMenu").With(new LobbyMenuRanking());
}
