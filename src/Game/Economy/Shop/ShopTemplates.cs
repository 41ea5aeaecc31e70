using Climbrace.Game.Lobby;

namespace Climbrace.Game.Economy;

public static class ShopTemplates
{
    public static LobbyMenuShop Menu(PVPLobbyMgr pLobby) =>
        Ui.Group("ShopMenu").With(new LobbyMenuShop());
}
