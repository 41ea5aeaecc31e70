using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.Economy;

/// <summary>The steps that every purchase of a shop item shares, whichever screen sells it.</summary>
internal static class ShopPurchase
{
    /// <summary>The most icons that fly to the top bar after a purchase.</summary>
    public const int cMaxFlyingIcons = 30;

    /// <summary>Seconds until the flying icons have arrived.</summary>
    public const float cRewardEffectTime = 1.4f;

    extension(GameShopData.ShopItem item)
    {
        public bool aIsFree => item.aPrice < 1;

        public GIFT_TYPE aPayType => item.aVuzaShopItemSpec?.aPayType ?? GIFT_TYPE.GOLD;

        public bool aIsAffordable => item.aIsFree || GetBalance(item.aPayType) >= item.aPrice;

        public TimeSpan aTimeLeft => item.aExpireDate - GameManager.main.vUserData.aServerUTCTime;

        public bool aHasExpired => item.aTimeLimit > 0 && item.aTimeLeft < TimeSpan.Zero;

        /// <summary>What the next purchase of a random box can give; null if the sheet has no rows for it.</summary>
        public VuzaRandomBoxSpecInfo? GetRewardRange() =>
            VuzaRandomBoxView.get.GetInfo(item.aShopItemIndex, item.aCurrentBuyCount);

        /// <summary>Sends the purchase. The reply may arrive after the caller's screen has closed.</summary>
        public void RequestPurchase(Action<JsonObject> pOnSuccess, Action<ERRCODE> pOnError) =>
            GameManager.main.aNetworkProtocol.Request_BuyShopItem(
                (int)item.aShopCategory, (int)item.aShopItemType, item.aShopItemIndex, item.aItemKind1Count, item.aPrice,
                (error, reply) =>
                {
                    if (error == GameNetworkProtocol.cERROR_SUCCESS)
                        pOnSuccess(reply);
                    else
                        pOnError(error);
                });

        /// <summary>Updates the item, the free gold's cooldown, the balances and a package's accessories.</summary>
        public ShopReceipt ApplyPurchase(JsonObject pReply)
        {
            var (user, shop) = (GameManager.main.vUserData, GameManager.main.vGameShopData);
            var result = GameShopData.PurchaseResultData.GetInstance(pReply);
            var receipt = new ShopReceipt(result, user.aGold, user.aTotalCash, result.aAddGold, result.aAddDiamond);
            Logger.Log($"OnRecvPurchaseResult - add_gold - {result.aAddGold}, add_dia - {result.aAddDiamond}");
            if (!item.aIsFree)
                GameManager.main.vAnalytics.LogFirstPurchase();
            if (result.aShopItem is { } state)
                item.Init(state);
            shop.SetFreeGoldResetTime(result.aLastFreeGoldTime);
            if (result.aPackageInfo is { } payout)
            {
                user.OnRecvBoxRewardUserInfo(payout, out int gold, out int diamonds);
                receipt = receipt with { aAddedGold = gold, aAddedDiamonds = diamonds };
            }

            // The totals come last: a payout alone does not say how many of the spent diamonds were paid ones.
            shop.RecvGoldDiaReward(result.aGold, result.aDiamond, result.aPayDiamond);
            return receipt;
        }
    }

    public static int GetBalance(GIFT_TYPE pCurrency) =>
        pCurrency == GIFT_TYPE.GOLD ? GameManager.main.vUserData.aGold : GameManager.main.vUserData.aTotalCash;

    /// <summary>Whether the server refused because the client's copy of the shop is out of date.</summary>
    public static bool IsStaleShop(ERRCODE pError) => pError
        is ERRCODE.CANNOT_FIND_SHOP_ITEM or ERRCODE.CANNOT_BUY_FREE_GOLD
        or ERRCODE.SHOP_ITEM_EXPIRED or ERRCODE.SHOP_ITEM_SOLD_OUT;

    /// <summary>Tells the player, then reloads the list. The action also runs if the reload fails.</summary>
    public static void ReloadStaleShop(Action pOnReloaded) =>
        CommonPopup.Alert("Popup_Refresh_Shop_Info", () => GameManager.main._Request_ShopItemList(_ => pOnReloaded()));

    public static void ShowError(ERRCODE pError)
    {
        Logger.Log($"purchase failed - err - {(int)pError}");
        CommonPopup.MessageBox(
            $"code : [ {(int)pError}]", "Popup_UnKnown_Error", UIPopupState.OK, UIPopupImageList.WARNING);
    }

    /// <summary>Plays a popup's sound once its opening animation has ended.</summary>
    public static void PlayOpenSound(Component pPopup, AudioClip pSound) =>
        pPopup.RunLater(() => SoundManager.main?.PlayFx(pSound), seconds: .25);
}

/// <summary>An applied purchase, with the earlier balances from which the top bar counts.</summary>
public sealed record ShopReceipt(
    GameShopData.PurchaseResultData aResult, int aGoldBefore, int aDiamondsBefore, int aAddedGold, int aAddedDiamonds)
{
    /// <summary>Flies the bought currency to the top bar. The other counter shows the payment at once.</summary>
    public void ShowRewardEffect(GIFT_TYPE pBought)
    {
        bool isGold = pBought == GIFT_TYPE.GOLD;
        TopUserInfo.UpdateBalance(isGold ? GIFT_TYPE.DIAMOND : GIFT_TYPE.GOLD);
        int icons = Math.Min(ShopPurchase.cMaxFlyingIcons, isGold ? aAddedGold : aAddedDiamonds);
        RewardEffect.ShowRewardffect(isGold ? aGoldBefore : aDiamondsBefore, icons, pBought);
    }
}
