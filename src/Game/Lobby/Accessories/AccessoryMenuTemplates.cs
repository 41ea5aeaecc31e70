namespace Climbrace.Game.Lobby;

public static class AccessoryMenuTemplates
{
    public static LobbyMenuAccGachaCraft Menu(PVPLobbyMgr pLobby) =>
        Ui.Group("AccessoryMenu").With(new LobbyMenuAccGachaCraft());
}
