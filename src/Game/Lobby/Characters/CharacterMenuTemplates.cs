namespace Climbrace.Game.Lobby;

public static class CharacterMenuTemplates
{
    public static LobbyMenuCharacter Menu(PVPLobbyMgr pLobby) =>
        Ui.Group("CharacterMenu").With(new LobbyMenuCharacter());
}
