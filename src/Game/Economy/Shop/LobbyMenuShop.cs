using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using static Climbrace.Game.ServerClient.GameShopData;

namespace Climbrace.Game.Economy;

/// <summary>The shop menu: five blocks of tiles and a paged strip of random offers, in one scroll view.</summary>
public sealed class LobbyMenuShop : LobbyMenuPanel
{
    /// <summary>The strip of random offers. Its tiles are created again with every rebuild.</summary>
    public sealed class CategoryRandomOffer
    {
        public SceneObject vRoot = null!;
        public Text vTextRandomOfferTitle = null!;
        public Button[] vPageButtons = [];
        public ShopRandomOfferItem[] vShopItem = [];

        public void SetTitle(int pPageIndex) => vTextRandomOfferTitle.Localize(() =>
            $"{new TextKey("Shop_Category_Offer")} {Math.Min(pPageIndex + 1, vShopItem.Length)}/{vShopItem.Length}");
    }

    /// <summary>The scroll position that shows the characters; 1 is the top.</summary>
    private const float cCharVerticalPosition = .55f;

    private const string cFreeGoldNameKey = "Name_Gold_Free";

    public ShopItem[] vCategoryRecommend = [];
    public ShopItem[] vCategoryCharacter = [];
    public ShopItem[] vCategoryPackage = [];
    public ShopItem[] vCategoryGold = [];
    public ShopItem[] vCategoryDiamond = [];
    public CategoryRandomOffer vCategoryRandomOffer = new();
    public UiRect vRandomOfferHorizontal = null!;
    public PageScroller vHorizontalScrollSnap = null!;
    public ScrollView vScrollRect = null!;
    public CoolingOff vCoolingOff = null!;

    /// <summary>True while a purchase popup of this menu is open. The popup clears it.</summary>
    public bool aIsShowPopup { get; set; }

    private static GameShopData aShopData => GameManager.main.vGameShopData;

    public override PVPLobbyMgr.ELobbyMenuType GetMenuType() => PVPLobbyMgr.ELobbyMenuType.Shop;

    protected override void OnCreate()
    {
        this.CheckLinks([
            vCategoryRandomOffer.vRoot, vCategoryRandomOffer.vTextRandomOfferTitle, vHorizontalScrollSnap,
            vRandomOfferHorizontal, vScrollRect, vCoolingOff]);
        vHorizontalScrollSnap.PageChanged += vCategoryRandomOffer.SetTitle;
    }

    protected override void OnEnable()
    {
        RefreshShopInfo();
        RunLater(_InitSliderValue, seconds: .1);
    }

    /// <summary>Rebuilds the menu from the shop model. A hidden menu is rebuilt when it is shown again.</summary>
    public void RefreshShopInfo()
    {
        if (!IsActiveAndEnabled)
            return;
        foreach (var tile in vCategoryRandomOffer.vShopItem)
            Scenes.Destroy(tile.Object);
        _Initialize();
    }

    public void OpenPurchaseGoldDiaPopup(GameShopData.ShopItem pShopItem) =>
        _OpenPopup<PurchaseGoldDiaPopup>(PurchaseGoldDiaPopup.cPath)?.Init(pShopItem, this);

    public void OpenPurchasePackagePopup(GameShopData.ShopItem pShopItem) =>
        _OpenPopup<PurchasePackagePopup>(PurchasePackagePopup.cPath)?.Init(pShopItem, this);

    public void OpenPurchaseCharPopup(GameShopData.ShopItem pShopItem) =>
        _OpenPopup<PurchaseCharPopup>(PurchaseCharPopup.cPath)?.Init(pShopItem, RefreshShopInfo, this);

    /// <summary>Applies a successful purchase, and presents the contents of a package or a random offer.</summary>
    public ShopReceipt OnRecvPurchaseResult(GameShopData.ShopItem pShopItem, JsonObject pReply)
    {
        var receipt = pShopItem.ApplyPurchase(pReply);
        var analytics = GameManager.main.vAnalytics;
        if (pShopItem.aItemNameTextCode == cFreeGoldNameKey)
            analytics.LogFreeGoldPathShop();
        else if (pShopItem.aVuzaShopItemSpec is { } spec)
            analytics.LogPurchaseItem(spec.aItemDesc);

        if (pShopItem.aVuzaBoxRewardSpec is { } box && receipt.aResult.aPackageInfo is { } payout)
        {
            TopUserInfo.UpdateUserInfo();
            Scenes.FindOfType<BoxRewardOpenMgr>()
                ?.StartBoxEffect(box.aBoxPrefabId, receipt.aAddedGold, receipt.aAddedDiamonds, payout);
        }
        else if (pShopItem.aShopItemType == E_SHOP_ITEM_TYPE.RandomBox)
        {
            ShopOfferRewardPopup.Open(receipt);
        }
        return receipt;
    }

    /// <summary>Recovers from a purchase that failed because the shop list is out of date.</summary>
    public void PurchaseFail() => ShopPurchase.ReloadStaleShop(RefreshShopInfo);

    /// <summary>Scrolls to the gold and the diamonds, which are the last two blocks.</summary>
    public void ShowCurrencies() => vScrollRect.CenterOn(vCategoryDiamond[0].Transform);

    public void OnClickPrevRandomOffer() => _TurnOfferPage(-1);

    public void OnClickNextRandomOffer() => _TurnOfferPage(1);

    private void _Initialize()
    {
        _InitCategory(E_SHOP_CATEGORY.Recommend, vCategoryRecommend);
        _InitRandomOffer();
        _InitCategory(E_SHOP_CATEGORY.Character, vCategoryCharacter);
        _InitCategory(E_SHOP_CATEGORY.Package, vCategoryPackage);
        _InitCategory(E_SHOP_CATEGORY.Gold, vCategoryGold);
        _InitCategory(E_SHOP_CATEGORY.Diamond, vCategoryDiamond);
        vCoolingOff.UpdateShopCoolingOff();
    }

    private void _InitCategory(E_SHOP_CATEGORY pCategory, ShopItem[] pTiles)
    {
        var items = aShopData.GetItemList(pCategory);
        if (items.Count < pTiles.Length)
            Logger.LogError($"_InitCategory not matched item count - {this}");
        for (int i = 0; i < pTiles.Length; i++)
        {
            if (i < items.Count)
                pTiles[i].Init(items[i], this);
            else
                pTiles[i].Clear();
        }
    }

    private void _InitRandomOffer()
    {
        var offers = vCategoryRandomOffer;

        // In Korean, the refund policy takes the place of the random offers.
        offers.vRoot.Active = LocalizingTable.GetLocalizingLanguage() != nameof(LocalizingLanguage.Korean);
        offers.vShopItem = offers.vRoot.Active
            ? [.. aShopData.GetItemList(E_SHOP_CATEGORY.RandomOffer).Select(_CreateOfferTile)]
            : [];
        foreach (var button in offers.vPageButtons)
            button.Object.Active = offers.vShopItem.Length > 1;
        _RefreshOffer();
    }

    // The pager arranges its pages when it is activated, and keeps the current one.
    private void _RefreshOffer()
    {
        vHorizontalScrollSnap.Object.Active = false;
        vHorizontalScrollSnap.Object.Active = true;
        vCategoryRandomOffer.SetTitle(vHorizontalScrollSnap.CurrentPage);
    }

    private ShopRandomOfferItem _CreateOfferTile(GameShopData.ShopItem pShopItem)
    {
        var template = Resources.Load<ShopRandomOfferItem>(ShopRandomOfferItem.cPath)!;
        var tile = Scenes.Instantiate(template, vRandomOfferHorizontal.Transform);
        tile.Object.Layer = Object.Layer;
        tile.Init(pShopItem, this);
        return tile;
    }

    private void _TurnOfferPage(int pStep)
    {
        int count = vCategoryRandomOffer.vShopItem.Length;
        if (count > 0)
            vHorizontalScrollSnap.GoTo((vHorizontalScrollSnap.CurrentPage + pStep + count) % count);
    }

    private void _InitSliderValue()
    {
        vScrollRect.VerticalPosition = aShopData.aFocusCategory == E_SHOP_CATEGORY.Character ? cCharVerticalPosition : 1;
        aShopData.SetFocusCategory(E_SHOP_CATEGORY.Recommend);
    }

    private T? _OpenPopup<T>(string pPath) where T : PurchasePopup
    {
        if (aIsShowPopup)
            return null;
        aIsShowPopup = true;
        return ObjectUtil.InstantiateComponentObject<T>(pPath);
    }
}
