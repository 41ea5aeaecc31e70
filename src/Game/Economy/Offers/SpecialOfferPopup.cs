/*
 * Fills a fixed set of slots with the shop's offers of one type and handles their purchase. Init
 * records the view and binds the slots, a purchase passes from OnClickPurchase to
 * OnRecvPurchaseResult, and _Close resumes the alarm and may post the next step of the lobby's
 * popup chain. The two private flags tell _Close why the popup is going, so they must be set
 * before it runs.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using static Climbrace.Game.ServerClient.GameShopData;

namespace Climbrace.Game.Economy;

/// <summary>
/// Presents the offers of one kind to a player who is short of money. Its opener has paused the alarm bus, and every
/// way out resumes it.
/// </summary>
public sealed class SpecialOfferPopup : OfferPopup
{
    public const string cPath = "Prefabs0/Popup/Popup_SpecialOffer";

    private const float cSlotPitch = 322;

    public SpecialOfferItem[] vSpeicalOfferItems = [];
    public CoolingOff vCoolingOff = null!;

    public E_SPECIAL_OFFER_TYPE aSpecialOfferType { get; private set; }
    public SpecialOfferView? aSpecialOfferView { get; private set; }

    private bool mPurchased;
    private bool mIsLeavingForShop;

    protected override void OnCreate()
    {
        this.CheckLinks([vCoolingOff]);
        vCoolingOff.UpdateCoolingOff();
    }

    public void Init(E_SPECIAL_OFFER_TYPE pSpecialOfferType)
    {
        var shop = GameManager.main.vGameShopData;
        aSpecialOfferType = pSpecialOfferType;
        aSpecialOfferView = shop.GetSpecialOfferView(pSpecialOfferType);
        aSpecialOfferView?.SetLastViewDate();

        var offers = shop.GetSpecialOfferItemList(pSpecialOfferType);
        // Zip stops at the shorter list, so offers beyond the number of slots are not shown.
        foreach (var (slot, offer) in vSpeicalOfferItems.Zip(offers))
            slot.Init(pSpecialOfferType, offer, this);
        // Slots without an offer are hidden and the frame loses one pitch for each: three slots
        // with one offer shrink it by 2 × 322 = 644.
        foreach (var spare in vSpeicalOfferItems.Skip(offers.Count))
        {
            spare.Object.Active = false;
            vOuterBG!.Rect.Height -= cSlotPitch;
        }
        if (offers.Count == 0)
            OnClickDestroy();
    }

    public void OnClickPurchase(GameShopData.ShopItem pShopItem) =>
        _Purchase(pShopItem, reply => OnRecvPurchaseResult(pShopItem, reply));

    public void OnRecvPurchaseResult(GameShopData.ShopItem pShopItem, JsonObject pResult)
    {
        var receipt = pShopItem.ApplyPurchase(pResult);
        mPurchased = true;
        aSpecialOfferView?.SetLastPurchaseDate();
        OnClickDestroy();
        ShopOfferRewardPopup.Open(receipt);
    }

    protected override void _Close()
    {
        GameManager.main.vGameAlarm.ExecutePause(false);
        GameManager.main.vAnalytics.LogSpecialOfferPopup(pIsClose: !mPurchased);

        // After a purchase the reward popup posts the next step, and on the way to the shop the chain has ended.
        if (aSpecialOfferType == E_SPECIAL_OFFER_TYPE.Gold && !mPurchased && !mIsLeavingForShop)
            LobbyPopupFlowAlarm.Post(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_FREE_CHARGE);
        base._Close();
    }

    protected override void _LeaveForShop()
    {
        // Without this flag, _Close would post the free-charge step for an unbought Gold offer
        // while the player heads for the shop.
        mIsLeavingForShop = true;
        _Close();
    }
}
