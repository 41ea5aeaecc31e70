namespace Climbrace.Game.Lobby;

/// <summary>The lobby's menu for drawing and crafting accessories.</summary>
public sealed class LobbyMenuAccGachaCraft : LobbyMenuPanel
{
    public enum Tab { Gacha, Craft, Closed }

    public Tab aCurrentTab { get; private set; } = Tab.Craft;

    public void OnSelectTab(Tab pTab) => aCurrentTab = pTab;

    public override PVPLobbyMgr.ELobbyMenuType GetMenuType() => PVPLobbyMgr.ELobbyMenuType.Accessory;
}
