/*
 * Shows one shop item as an offer, with its reward range, banner, discount and price. Init chooses
 * between two overlapping reward views by offer type, fills the visible one and leaves the texts
 * of the other untouched. Buying is not handled here: a click passes the shop item back to the
 * popup given to Init, so Init has to run before the button can be used.
 */
using Climbrace.Game.ServerClient;
using static Climbrace.Game.ServerClient.GameShopData;

namespace Climbrace.Game.Economy;

/// <summary>One offer of the special-offer popup: its banner, what it can give, and its price.</summary>
public sealed class SpecialOfferItem : Component
{
    /// <summary>The range of an offer with one currency.</summary>
    public sealed class OfferReward
    {
        public SceneObject vReward = null!;
        public Text vTextRewardInfo = null!;
        public Text vTextRewardAmount = null!;

        /// <summary>
        /// Gold is the tested case; whatever else is passed gets the diamond label and colour.
        /// </summary>
        public void SetRewardInfo(GIFT_TYPE pGiftType, string? pRewardAmount)
        {
            bool isGold = pGiftType == GIFT_TYPE.GOLD;
            vTextRewardInfo.Localize(isGold ? "Special_Offer_Gold" : "Special_Offer_Dia");
            vTextRewardAmount.Tinted(isGold ? Theme.Gold : Theme.Diamond).Write(pRewardAmount);
        }
    }

    /// <summary>The ranges of an offer with both currencies.</summary>
    public sealed class OfferRewardMulti
    {
        public SceneObject vRewardMulti = null!;
        public Text vTextRewardGoldAmount = null!;
        public Text vTextRewardDiamondAmount = null!;

        public void SetRewardInfo(string? pRewardGoldAmount, string? pRewardDiaAmount)
        {
            vTextRewardGoldAmount.Write(pRewardGoldAmount);
            vTextRewardDiamondAmount.Write(pRewardDiaAmount);
        }
    }

    public Image vBanner = null!;
    /// <summary>
    /// Created with the item, because the template fills their node fields before Init runs.
    /// </summary>
    public OfferReward vOfferReward = new();
    public OfferRewardMulti vOfferRewardMulti = new();
    public DiscountBadge vOfferDisCount = null!;
    public PriceTag vPrice = null!;

    public GameShopData.ShopItem aShopItem { get; private set; } = null!;
    public SpecialOfferPopup aSpecialOfferPopup { get; private set; } = null!;

    /// <summary>
    /// The two reward views are plain objects and not components, so their group nodes are checked
    /// from here.
    /// </summary>
    protected override void OnCreate() =>
        this.CheckLinks([vBanner, vOfferReward.vReward, vOfferRewardMulti.vRewardMulti, vOfferDisCount, vPrice]);

    public void Init(
        E_SPECIAL_OFFER_TYPE pOfferType, GameShopData.ShopItem pShopItem, SpecialOfferPopup pSpecialOfferPopup)
    {
        aShopItem = pShopItem;
        aSpecialOfferPopup = pSpecialOfferPopup;
        // The range can be null; both strings are then null and are passed on to the labels as
        // such.
        var range = pShopItem.GetRewardRange();
        vOfferRewardMulti.vRewardMulti.Active = pOfferType == E_SPECIAL_OFFER_TYPE.GoldAndDia;
        vOfferReward.vReward.Active = pOfferType != E_SPECIAL_OFFER_TYPE.GoldAndDia;
        // An offer that is neither mixed nor diamonds is shown as gold.
        if (pOfferType == E_SPECIAL_OFFER_TYPE.GoldAndDia)
            vOfferRewardMulti.SetRewardInfo(range?.aRewardGoldString, range?.aRewardDiamondString);
        else if (pOfferType == E_SPECIAL_OFFER_TYPE.Diamond)
            vOfferReward.SetRewardInfo(GIFT_TYPE.DIAMOND, range?.aRewardDiamondString);
        else
            vOfferReward.SetRewardInfo(GIFT_TYPE.GOLD, range?.aRewardGoldString);

        // Without a spec, or with an empty icon code, the banner keeps the sprite it already has.
        if (pShopItem.aVuzaShopItemSpec is { aItemIconCode: not "" and var banner })
            vBanner.Sprite = Spawner.sGetBannerIcon(banner);
        vOfferDisCount.Show(pShopItem);
        vPrice.Show(pShopItem);
    }

    public void OnClickPurchase() => aSpecialOfferPopup.OnClickPurchase(aShopItem);
}
