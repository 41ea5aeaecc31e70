using System.Text.Json.Nodes;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.Economy;

/// <summary>A page of the shop's offer strip. Its button buys the offer without asking.</summary>
public sealed class ShopRandomOfferItem : Component
{
    public const string cPath = "Prefabs0/Shop/ShopOfferItem";

    public Text vTextItemName = null!;
    public Button vButtonBuy = null!;
    public PriceTag vPrice = null!;

    /// <summary>Its parent is the badge, which an offer without a time limit hides.</summary>
    public Text vTextRemainTime = null!;

    public SceneObject vGoldReward = null!;
    public SceneObject vDiaReward = null!;
    public Text vTextGoldAmount = null!;
    public Text vTextDiaAmount = null!;

    public GameShopData.ShopItem aShopItem { get; private set; } = null!;
    public LobbyMenuShop aLobbyMenuShop { get; private set; } = null!;
    public bool aIsPurchasing { get; private set; }

    protected override void OnCreate() => this.CheckLinks(
        [vTextItemName, vButtonBuy, vPrice, vTextRemainTime, vGoldReward, vDiaReward, vTextGoldAmount, vTextDiaAmount]);

    protected override void OnUpdate()
    {
        // All offers expire together, and the first tile's rebuild has already replaced the others.
        if (Object.IsPendingDestroy || aShopItem is not { aTimeLimit: > 0 })
            return;
        if (aShopItem.aHasExpired)
            aLobbyMenuShop.RefreshShopInfo();
        else
            vTextRemainTime.WriteTime(aShopItem.aTimeLeft);
    }

    public void Init(GameShopData.ShopItem pShopItem, LobbyMenuShop pMenu)
    {
        aShopItem = pShopItem;
        aLobbyMenuShop = pMenu;
        vTextItemName.Localize(pShopItem.aItemNameTextCode);
        vPrice.Show(pShopItem);
        vTextRemainTime.Transform.Parent!.Object.Active = pShopItem.aTimeLimit > 0;
        vTextRemainTime.WriteTime(pShopItem.aTimeLeft);

        var range = pShopItem.GetRewardRange();
        vGoldReward.Active = range is { aRewardMaxGold: > 0 };
        vDiaReward.Active = range is { aRewardMaxDiamond: > 0 };
        vTextGoldAmount.Write(range?.aRewardGoldString);
        vTextDiaAmount.Write(range?.aRewardDiamondString);
        if (!vDiaReward.Active)
            _Enlarge(vGoldReward, vTextGoldAmount);
        else if (!vGoldReward.Active)
            _Enlarge(vDiaReward, vTextDiaAmount);
    }

    public void OnClickPurchase()
    {
        Logger.Log($"OnClickPurchase() - {this}");
        if (aIsPurchasing)
            return;
        if (!aShopItem.aIsAffordable)
        {
            GotoShopPopup.Create();
            return;
        }
        aIsPurchasing = true;
        aShopItem.RequestPurchase(_OnPurchased, _OnRefused);
    }

    // The template has room for two currencies. A single one is larger, with its amount beside it.
    private static void _Enlarge(SceneObject pReward, Text pAmount)
    {
        pReward.Scaled(1.2f).At(-226, -22);
        pAmount.At(164, 0);
    }

    private void _OnPurchased(JsonObject pReply)
    {
        aLobbyMenuShop.OnRecvPurchaseResult(aShopItem, pReply);
        aLobbyMenuShop.RefreshShopInfo();
    }

    private void _OnRefused(ERRCODE pError)
    {
        if (ShopPurchase.IsStaleShop(pError))
        {
            aLobbyMenuShop.PurchaseFail();
            return;
        }
        aIsPurchasing = false;
        ShopPurchase.ShowError(pError);
    }
}
