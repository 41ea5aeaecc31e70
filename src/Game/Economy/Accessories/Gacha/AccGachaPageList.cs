using Climbrace.Game.Lobby;

namespace Climbrace.Game.Economy;

/// <summary>Lists the gacha pages that are switched on in the sheet.</summary>
public sealed class AccGachaPageList : Component
{
    /// <summary>The sprites that pages choose from.</summary>
    public sealed class SpriteResouceManager
    {
        /// <summary>The banners, found by their names.</summary>
        public Sprite?[] vInnerBgSprites = [];

        /// <summary>The icons of a price in gold and of one in diamonds.</summary>
        public Sprite?[] vCostSprites = [];

        /// <summary>The buttons for a price in gold and in diamonds. They derive their other sprites from these.</summary>
        public Sprite?[] vButtonSprites = [];
    }

    public AccGachaListItem vListItemPrefab = null!;
    public SpriteResouceManager vSpriteResourceMgr = new();

    protected override void OnCreate() => this.CheckLinks([vListItemPrefab]);

    protected override void OnStart()
    {
        foreach (var page in VuzaAccGachaPageTable.get.aAccGachaPageList.Where(page => page.aIsOn))
            Scenes.Instantiate(vListItemPrefab, Transform).SetGachaPage(page, vSpriteResourceMgr);
    }
}

/// <summary>The gacha tab. It is on the popup stack while shown, so that the back key leads to the craft tab.</summary>
public sealed class AccGachaContentPanel : PopUpManagerObject
{
    public LobbyMenuAccGachaCraft vLobbyMenuAcc = null!;

    protected override void OnCreate() => this.CheckLinks([vLobbyMenuAcc]);

    public override void OnClickDestroy() => vLobbyMenuAcc.OnSelectTab(LobbyMenuAccGachaCraft.Tab.Craft);
}
