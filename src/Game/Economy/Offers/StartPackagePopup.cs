/*
 * Shows one package, given by Init, and closes itself after a successful purchase. The reply is
 * applied first, then the reward effect plays while the popup stays open for a moment, and _Close
 * finally brings the lobby's button up to date. Init must run before the popup closes, because
 * _Close uses the lobby manager that it stores.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>Sells a single start package.</summary>
public sealed class StartPackagePopup : OfferPopup
{
    public const string cPath = "Prefabs0/Popup/Popup_StartPackage";

    public Image vBannerPackage = null!;
    public Text vTextAmount = null!;
    public DiscountBadge vDiscount = null!;
    public Button vPurchaseButton = null!;
    public PriceTag vPrice = null!;

    public GameShopData.ShopItem aShopItem { get; private set; } = null!;
    public PVPLobbyMgr aPvpLobbyMgr { get; private set; } = null!;

    protected override void OnCreate() =>
        this.CheckLinks([vBannerPackage, vTextAmount, vDiscount, vPurchaseButton, vPrice]);

    public void Init(GameShopData.ShopItem pShopItem, PVPLobbyMgr pPvpLobbyMgr)
    {
        aShopItem = pShopItem;
        aPvpLobbyMgr = pPvpLobbyMgr;
        vBannerPackage.Sprite = Spawner.sGetBannerIcon(pShopItem.aVuzaShopItemSpec?.aItemIconCode);
        vTextAmount.Write(pShopItem.GetRewardRange()?.aRewardGoldString);
        vDiscount.Show(pShopItem);
        vPrice.Show(pShopItem);
    }

    public void OnClickPurchase() => _Purchase(aShopItem, reply => OnRecvPurchaseResult(aShopItem, reply));

    public void OnRecvPurchaseResult(GameShopData.ShopItem pShopItem, JsonObject pResult)
    {
        pShopItem.ApplyPurchase(pResult).ShowRewardEffect(GIFT_TYPE.GOLD);
        // The popup stays open for cRewardEffectTime, and an enabled button would let the player
        // start a second purchase in that time.
        vPurchaseButton.Enabled = false;
        RunLater(OnClickDestroy, ShopPurchase.cRewardEffectTime);
    }

    protected override void _Close()
    {
        // Runs whether or not something was bought.
        aPvpLobbyMgr.RefreshStartPackage();
        base._Close();
    }
}
