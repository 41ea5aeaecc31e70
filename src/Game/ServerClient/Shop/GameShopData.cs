using System.Text.Json.Nodes;
using Climbrace.Game.App;

namespace Climbrace.Game.ServerClient;

/// <summary>The model of the shop: what the game server offers to this player.</summary>
public sealed partial class GameShopData : Component
{
    public enum E_SHOP_CATEGORY { Recommend, RandomOffer, Package, Character, Gold, Diamond }

    public enum E_SHOP_ITEM_TYPE { Character, Gold, Diamond, Package, RandomBox }

    public enum E_SPECIAL_OFFER_TYPE { Gold, Diamond, GoldAndDia }

    // Gold offers are numbered from 10000, diamond offers from 20000, mixed ones from 30000.
    private const int cIndexesPerOfferType = 10_000;

    public GameManager vManager = null!;

    /// <summary>The shop's items, in the server's order.</summary>
    public List<ShopItem> aItemInfoList { get; private set; } = [];

    /// <summary>From when the free gold can be taken again, in UTC.</summary>
    public DateTime aFreeGoldResetTime { get; private set; }

    public Dictionary<E_SPECIAL_OFFER_TYPE, SpecialOfferView> aSpecialOfferStatus { get; private set; } = [];

    /// <summary>The tab on which the shop opens.</summary>
    public E_SHOP_CATEGORY aFocusCategory { get; private set; }

    protected override void OnCreate() => this.CheckLinks([vManager]);

    /// <summary>The items of a tab in display order, without those that are hidden, expired or sold out.</summary>
    public List<ShopItem> GetItemList(E_SHOP_CATEGORY pCategory) =>
    [
        .. from item in aItemInfoList
           where item.aShopCategory == pCategory && item.aSortOrder != 0
           where item.aTimeLimit < 1 || vManager.vUserData.aServerUTCTime <= item.aExpireDate
           where item.aMaxBuyCount < 1 || item.aCurrentBuyCount < item.aMaxBuyCount
           orderby item.aSortOrder
           select item,
    ];

    public ShopItem? GetSpecialOfferItem(int pItemIndex) =>
        aItemInfoList.Find(item => item.aShopItemType == E_SHOP_ITEM_TYPE.RandomBox && item.aShopItemIndex == pItemIndex);

    public List<ShopItem> GetSpecialOfferItemList(E_SPECIAL_OFFER_TYPE pType) =>
    [
        .. from item in aItemInfoList
           where item.aShopItemType == E_SHOP_ITEM_TYPE.RandomBox
           where Enum.IsDefined(pType) && item.aShopItemIndex / cIndexesPerOfferType == (int)pType + 1
           orderby item.aShopItemIndex
           select item,
    ];

    public SpecialOfferView? GetSpecialOfferView(E_SPECIAL_OFFER_TYPE pType)
    {
        if (!aSpecialOfferStatus.TryGetValue(pType, out var view))
            Logger.LogError($"GetSpecialOfferView - not found special offer type - {pType}");
        return view;
    }

    public void RecvShopItemInfo(JsonObject pShop)
    {
        var items = pShop.GetObjects("items");
        SetFreeGoldResetTime(pShop.GetDate("reset"));
        aItemInfoList = [];
        foreach (var item in items)
            aItemInfoList.Add(ShopItem.GetInstance(item));
        RecvSpecialOfferInfo();
        Logger.Log($"RecvShopItemInfo - count -{aItemInfoList.Count}");
    }

    public void RecvSpecialOfferInfo() =>
        aSpecialOfferStatus = new[] { E_SPECIAL_OFFER_TYPE.Gold, E_SPECIAL_OFFER_TYPE.Diamond }
            .ToDictionary(type => type, type => SpecialOfferView.GetInstance(vManager.aAccountGuid, type));

    public void SetFreeGoldResetTime(DateTime pLastFreeGoldTime) =>
        aFreeGoldResetTime = pLastFreeGoldTime + VuzaShopItemSpec.cFreeGoldInterval;

    /// <summary>Sets the player's balances to the totals of a purchase reply.</summary>
    public void RecvGoldDiaReward(long pGold, long pDiamond, long pPayDiamond)
    {
        var user = vManager.vUserData;
        user.aGold = _ToBalance(pGold);
        user.aCash = _ToBalance(pDiamond);
        user.aPayCash = _ToBalance(pPayDiamond);
    }

    public void SetFocusCategory(E_SHOP_CATEGORY pCategory) => aFocusCategory = pCategory;

    private static int _ToBalance(long pTotal) => (int)Math.Clamp(pTotal, 0, int.MaxValue);
}
