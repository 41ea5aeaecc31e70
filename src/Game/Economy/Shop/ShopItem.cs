/*
 * Presents one shop item and opens the purchase popup that fits its type. At every rebuild
 * LobbyMenuShop calls Init on the same tile, or Clear when the category has too few items; both
 * look at the item held so far to decide whether to play a flip. Init picks the content panel for
 * the item type, and that panel's aIsCovered then controls the price row and whether a click only
 * shakes the tile. OnUpdate keeps the countdown running and asks the menu for a rebuild when the
 * item expires.
 */
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using static Climbrace.Game.ServerClient.GameShopData;

namespace Climbrace.Game.Economy;

/// <summary>A tile of the shop's fixed categories. It is reused in place whenever the shop is rebuilt.</summary>
public sealed class ShopItem : Component
{
    /// <summary>The tile's background, whose colour tells the category.</summary>
    public sealed class ItemBG
    {
        public Image vImageBg = null!;
        public Sprite vBG_01 = null!;
        public Sprite vBG_02 = null!;
        public Sprite vBG_03 = null!;

        /// <summary>
        /// Any category other than the two named ones gets vBG_01, gold and characters among them.
        /// </summary>
        public void Show(E_SHOP_CATEGORY pCategory) => vImageBg.Sprite = pCategory switch
        {
            E_SHOP_CATEGORY.Recommend => vBG_03,
            E_SHOP_CATEGORY.Diamond => vBG_02,
            _ => vBG_01,
        };
    }

    /// <summary>The badges for a discount, a time limit and a purchase limit.</summary>
    public sealed class ItemSpecial
    {
        public SceneObject vPanelRemainTime = null!;
        public DiscountBadge vPanelDisCount = null!;
        public SceneObject vPanelLimitCount = null!;
        public Text vTextRemainTime = null!;
        public Text vTextLimitCount = null!;

        public void Show(GameShopData.ShopItem pItem)
        {
            vPanelDisCount.Show(pItem);
            vPanelRemainTime.Active = pItem.aTimeLimit > 0;
            vPanelLimitCount.Active = pItem.aMaxBuyCount > 0;
            SetLimitCount(pItem.aCurrentBuyCount, pItem.aMaxBuyCount);
        }

        public void SetLimitCount(int pCurrent, int pMax) =>
            vTextLimitCount.Localize(() => $"{new TextKey("Shop_Item_Buy_Count")} {pCurrent}/{pMax}");
    }

    /// <summary>
    /// In seconds. The flip out lasts twice as long, .5, and its width 1 - 2 * t reaches zero at t
    /// = .5, which is .25 seconds in: just when Clear deactivates the tile.
    /// </summary>
    private const float cFlipTime = .25f;

    /// <summary>
    /// Widens along a quarter sine wave, quick at first and slow at the end: the width is 0 at t =
    /// 0, about .71 at t = .5 and 1 at t = 1.
    /// </summary>
    private static readonly UiMovement cFlipIn = new(cFlipTime, static (pose, t) => pose.Scaled(float.SinPi(t / 2), 1));

    // It stays at zero width for a while, so that the tile is deactivated before the movement ends and restores it.
    private static readonly UiMovement cFlipOut =
        new(cFlipTime * 2, static (pose, t) => pose.Scaled(Math.Max(0, 1 - 2 * t), 1));

    public ItemBG vItemBg = null!;
    public Text vTextItemName = null!;
    public Button vButtonBuy = null!;
    public ItemSpecial vItemSpecial = new();
    public SceneObject vPanelBottom = null!;
    public PriceTag vPrice = null!;

    // A featured tile has all four panels; any other tile has the one of its category.
    public ShopItemContent? vPanelCharacter;
    public ShopItemContent? vPanelGold;
    public ShopItemContent? vPanelDiamond;
    public ShopItemContent? vPanelPackage;

    /// <summary>The item for sale; null on a spare tile.</summary>
    public GameShopData.ShopItem? aShopItem { get; private set; }

    public LobbyMenuShop aLobbyMenuShop { get; private set; } = null!;
    public ShopItemContent? aActivePanel { get; private set; }

    protected override void OnCreate() =>
        this.CheckLinks([vItemBg, vTextItemName, vButtonBuy, vPanelBottom, vPrice]);

    protected override void OnUpdate()
    {
        if (aShopItem is not { } item)
            return;
        _CheckGrayStatus();
        // The rebuild calls Init or Clear on this very tile, so aShopItem can change during the
        // call; code after it must not assume the same item.
        if (item.aHasExpired)
            aLobbyMenuShop.RefreshShopInfo();
        else if (item.aTimeLimit > 0)
            vItemSpecial.vTextRemainTime.WriteTime(item.aTimeLeft);
    }

    public void Init(GameShopData.ShopItem pShopItem, LobbyMenuShop pMenu)
    {
        // Runs before aShopItem is overwritten. A rebuild with the same spec does not flip, nor
        // does the first Init or one that follows Clear, because no previous item is held then.
        if (aShopItem is { } previous && previous.aVuzaShopItemSpec != pShopItem.aVuzaShopItemSpec)
            this.PlayMovement(cFlipIn);
        aShopItem = pShopItem;
        aLobbyMenuShop = pMenu;
        Object.Active = true;
        vItemBg.Show(pShopItem.aShopCategory);
        vTextItemName.Localize(pShopItem.aItemNameTextCode);
        vItemSpecial.Show(pShopItem);
        vPrice.Show(pShopItem);
        _SetContent(pShopItem);
        // Must follow _SetContent, which sets the aActivePanel that this reads.
        _CheckGrayStatus();
    }

    /// <summary>Hides a tile for which the category has no item. A visible one flips away first.</summary>
    public void Clear()
    {
        bool wasShown = aShopItem is not null && IsActiveAndEnabled;
        aShopItem = null;
        if (!wasShown)
        {
            Object.Active = false;
            return;
        }
        this.PlayMovement(cFlipOut);
        // The item is checked when the delay ends: if Init has filled the tile again in the
        // meantime, it stays active.
        RunLater(() => Object.Active = aShopItem is not null, cFlipTime);
    }

    public void OnClickPurchase()
    {
        if (aShopItem is not { } item)
            return;
        Logger.Log($"OnClickPurchase - {item.aShopItemType} - {this}");
        if (aActivePanel is { aIsCovered: true })
            this.PlayMovement(UiMovement.Shake(pDistance: 8));
        else if (item.aShopItemType is E_SHOP_ITEM_TYPE.Gold or E_SHOP_ITEM_TYPE.Diamond)
            aLobbyMenuShop.OpenPurchaseGoldDiaPopup(item);
        else if (item.aShopItemType == E_SHOP_ITEM_TYPE.Package)
            aLobbyMenuShop.OpenPurchasePackagePopup(item);
        else
            _OnClickCharacter(item);
    }

    /// <summary>
    /// Handles every type that has no branch of its own in OnClickPurchase. Until the tutorial, or
    /// at least its free character step, is cleared, the player gets a message instead of the
    /// popup. A character that is already unlocked opens nothing.
    /// </summary>
    private void _OnClickCharacter(GameShopData.ShopItem pItem)
    {
        var user = GameManager.main.vUserData;
        if (!user.IsClearTutorial() && !user.GetTutorialClearInfo(TUTORIAL_ID.SELECT_FREE_CHARACTER))
            CommonPopup.MessageBox("", "Popup_Purchase_Char_Except_Msg", UIPopupState.OK);
        else if (user.GetUnlockedCharacter(pItem.aShopItemIndex) is null)
            aLobbyMenuShop.OpenPurchaseCharPopup(pItem);
    }

    private void _SetContent(GameShopData.ShopItem pItem)
    {
        aActivePanel = pItem.aShopItemType switch
        {
            E_SHOP_ITEM_TYPE.Character => vPanelCharacter,
            E_SHOP_ITEM_TYPE.Gold => vPanelGold,
            E_SHOP_ITEM_TYPE.Diamond => vPanelDiamond,
            E_SHOP_ITEM_TYPE.Package => vPanelPackage,
            _ => null,
        };
        // With no matching panel, the loop below hides all assigned panels and _CheckGrayStatus
        // hides the price row.
        if (aActivePanel is null)
            Logger.LogError($"can not find shop item type - {pItem.aShopItemType} - {this}");
        foreach (var panel in (ShopItemContent?[])[vPanelCharacter, vPanelGold, vPanelDiamond, vPanelPackage])
            panel?.Object.Active = panel == aActivePanel;
        aActivePanel?.Init(pItem);
    }

    // An item that cannot be bought now shows no price.
    private void _CheckGrayStatus() => vPanelBottom.Active = aActivePanel is { aIsCovered: false };
}
