using System.Text.Json.Nodes;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.Economy;

/// <summary>
/// The base of the popups that confirm a purchase. The player may close one while its request is under way; the reply
/// is applied all the same.
/// </summary>
public abstract class PurchasePopup : PopUpManagerObject
{
    public Button vPurchaseButton = null!;
    public PriceTag vPrice = null!;
    public AudioClip vOpenSound = null!;

    public GameShopData.ShopItem aShopItem { get; private set; } = null!;

    /// <summary>The shop that opened the popup; null when another screen did.</summary>
    public LobbyMenuShop? aLobbyMenuShop { get; private set; }

    public bool aIsPurchasing { get; private set; }

    protected bool aIsClosed => IsDestroyed || Object.IsPendingDestroy;

    protected override void OnCreate() => this.CheckLinks([vPurchaseButton, vPrice, vOpenSound]);

    public void OnClickPurchase()
    {
        Logger.Log($"OnClickPurchase() - {this}");
        if (aIsPurchasing || aIsClosed)
            return;
        if (!aShopItem.aIsAffordable)
        {
            OnClickDestroy();
            GotoShopPopup.Create();
            return;
        }
        aIsPurchasing = true;
        vPurchaseButton.Enabled = false;
        vPrice.GrayOut();
        _RequestBuyShopItem();
    }

    public override void OnClickDestroy()
    {
        if (aIsClosed)
            return;
        aLobbyMenuShop?.aIsShowPopup = false;
        base.OnClickDestroy();
    }

    protected void _InitPurchase(GameShopData.ShopItem pShopItem, LobbyMenuShop? pMenu)
    {
        aShopItem = pShopItem;
        aLobbyMenuShop = pMenu;
        vPrice.Show(pShopItem);
        ShopPurchase.PlayOpenSound(this, vOpenSound);
    }

    protected virtual void _RequestBuyShopItem() => aShopItem.RequestPurchase(_OnPurchased, _OnRefused);

    protected abstract void _OnPurchased(JsonObject pReply);

    private void _OnRefused(ERRCODE pError)
    {
        OnClickDestroy();
        if (ShopPurchase.IsStaleShop(pError))
            aLobbyMenuShop?.PurchaseFail();
        else
            ShopPurchase.ShowError(pError);
    }
}
