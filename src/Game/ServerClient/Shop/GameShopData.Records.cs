using System.Text.Json.Nodes;
using Climbrace.Game.App;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameShopData
{
    public sealed class ShopItem
    {
        // The item indexes of the beginner's start package and of the last one that needs no open map.
        public const int cBeginnerStartPackage = VuzaShopItemSpec.cFirstStartPackage;
        public const int cUnlockStartPackage = VuzaShopItemSpec.cLastInitialStartPackage;

        public E_SHOP_CATEGORY aShopCategory { get; private set; }
        public E_SHOP_ITEM_TYPE aShopItemType { get; private set; }

        /// <summary>The item's number within its type.</summary>
        public int aShopItemIndex { get; private set; }

        /// <summary>The position in its tab; 0 hides the item.</summary>
        public int aSortOrder { get; private set; }

        /// <summary>The purchase limit, in total or per day; below 1 when there is none.</summary>
        public int aMaxBuyCount => Math.Max(mBuyCount, mDayLimitCount);

        public int aCurrentBuyCount { get; private set; }

        /// <summary>1 or more when the item expires at <see cref="aExpireDate"/>.</summary>
        public int aTimeLimit { get; private set; }

        /// <summary>When the offer ends, in UTC.</summary>
        public DateTime aExpireDate { get; private set; }

        public string aItemNameTextCode { get; private set; } = "";
        public string aItemTextShortCode { get; private set; } = "";
        public string aItemTextLongCode { get; private set; } = "";

        /// <summary>The amount that the item gives.</summary>
        public int aItemKind1Count { get; private set; }

        public int aPrice { get; private set; }
        public string aDisplayDisCount { get; private set; } = "";
        public VuzaShopItemSpec? aVuzaShopItemSpec { get; private set; }

        /// <summary>The contents of a package; null for other items.</summary>
        public VuzaBoxRewardSpec? aVuzaBoxRewardSpec { get; private set; }

        private int mBuyCount;
        private int mDayLimitCount;

        public static ShopItem GetInstance(JsonObject pInfo)
        {
            var item = new ShopItem();
            item.Init(pInfo);
            return item;
        }

        /// <summary>Reads the item, also again after a purchase.</summary>
        public void Init(JsonObject pInfo)
        {
            aShopCategory = (E_SHOP_CATEGORY)pInfo.GetInt(ShopItemInfo.cSHOP_CATEGORY);
            aShopItemType = (E_SHOP_ITEM_TYPE)pInfo.GetInt(ShopItemInfo.cITEM_TYPE);
            aShopItemIndex = pInfo.GetInt(ShopItemInfo.cITEM_INDEX);
            aSortOrder = pInfo.GetInt(ShopItemInfo.cSORT_ORDER);
            mBuyCount = pInfo.GetInt(ShopItemInfo.cBUY_COUNT);
            mDayLimitCount = pInfo.GetInt(ShopItemInfo.cDAY_LIMIT_COUNT);
            aCurrentBuyCount = pInfo.GetInt(ShopItemInfo.cCURRENT_BUY_COUNT);
            aTimeLimit = pInfo.GetInt(ShopItemInfo.cTIME_LIMIT);
            aExpireDate = pInfo.GetDate(ShopItemInfo.cEXPIRE_DATE);
            aItemNameTextCode = pInfo.GetText(ShopItemInfo.cITEM_NAME_TEXT_CODE);
            aItemTextShortCode = pInfo.GetText(ShopItemInfo.cITEM_TEXT_SHORT_CODE);
            aItemTextLongCode = pInfo.GetText(ShopItemInfo.cITEM_TEXT_LONG_CODE);
            aItemKind1Count = pInfo.GetInt(ShopItemInfo.cITEM_KIND1_COUNT);
            aPrice = pInfo.GetInt(ShopItemInfo.cPRICE);
            aDisplayDisCount = pInfo.GetText(ShopItemInfo.cDISPLAY_DISCOUNT);

            aVuzaShopItemSpec = VuzaShopItemSpecTable.get.GetSpec((int)aShopItemType, aShopItemIndex);
            if (aShopItemType != E_SHOP_ITEM_TYPE.Package)
                return;
            aVuzaBoxRewardSpec = VuzaBoxRewardSpecTable.get.GetSpec(aShopItemIndex);
            if (aVuzaBoxRewardSpec is null)
                Logger.LogError($"not found VuzaBoxRewardSpec - id - {aShopItemIndex} - {this}");
        }
    }

    /// <summary>
    /// When one account last saw and last bought a special offer, in the server's zone. Kept on the device.
    /// </summary>
    public sealed record SpecialOfferView(string aAccountGuid, E_SPECIAL_OFFER_TYPE aPackageType)
    {
        public string aPrefsKey => $"{aAccountGuid}_{aPackageType}_PackageLastView";
        public string aPrefsPurchaseKey => $"{aAccountGuid}_{aPackageType}_PackageLastPurchase";

        public DateTime aLastViewDate => DatePreferences.Get(aPrefsKey) ?? DateTime.MinValue;
        public DateTime aLastPurchaseDate => DatePreferences.Get(aPrefsPurchaseKey) ?? DateTime.MinValue;

        /// <summary>The dates do not hold an offer back.</summary>
        public bool aCanView => true;

        public static SpecialOfferView GetInstance(string pAccountGuid, E_SPECIAL_OFFER_TYPE pType) =>
            new(pAccountGuid, pType);

        public void SetLastViewDate() => DatePreferences.Set(aPrefsKey, GameManager.main.vUserData.aServerZoneTime);

        public void SetLastPurchaseDate() =>
            DatePreferences.Set(aPrefsPurchaseKey, GameManager.main.vUserData.aServerZoneTime);
    }

    /// <summary>The reply of "buyShopItem".</summary>
    public sealed class PurchaseResultData
    {
        /// <summary>When the free gold was last claimed, in UTC.</summary>
        public DateTime aLastFreeGoldTime { get; private init; }

        public int aAddGold { get; private init; }
        public int aAddDiamond { get; private init; }

        /// <summary>A bought character, for <see cref="GameUserData.AddCharacter"/>.</summary>
        public JsonObject? aCharInfo { get; private init; }

        /// <summary>A package's payout, for <see cref="GameUserData.OnRecvBoxRewardUserInfo"/>.</summary>
        public JsonObject? aPackageInfo { get; private init; }

        // The balances for RecvGoldDiaReward.
        public long aGold { get; private init; }
        public long aDiamond { get; private init; }
        public long aPayDiamond { get; private init; }

        /// <summary>The item's new state, for <see cref="ShopItem.Init"/>.</summary>
        public JsonObject? aShopItem { get; private init; }

        public static PurchaseResultData GetInstance(JsonObject pReply)
        {
            var updated = pReply.GetObject("updated");
            return new()
            {
                aLastFreeGoldTime = pReply.GetDate("reset"),
                aAddGold = updated.GetInt("add_gold"),
                aAddDiamond = updated.GetInt("add_diamond"),
                aCharInfo = updated.GetObjectOrNull("char_info"),
                aPackageInfo = updated.GetObjectOrNull("package_reward"),
                aGold = updated.GetLong(UserInfo.cGOLD),
                aDiamond = updated.GetLong(UserInfo.cDIAMOND),
                aPayDiamond = updated.GetLong(UserInfo.cPAY_DIAMOND),
                aShopItem = updated.GetObjectOrNull("shop_item"),
            };
        }
    }
}
