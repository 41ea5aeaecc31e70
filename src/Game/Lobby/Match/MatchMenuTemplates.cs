namespace Climbrace.Game.Lobby;

public static class MatchMenuTemplates
{
    public static LobbyMenuMatch Menu(PVPLobbyMgr pLobby, SceneObject pLobbyButtons) =>
        Ui.Group("MatchMenu", pLobbyButtons).With(new LobbyMenuMatch());
}
