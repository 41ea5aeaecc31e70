using System.Text.Json.Nodes;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.Economy;

/// <summary>
/// The base of the popups that sell offers outside the shop. It asks before it spends anything, and cannot be closed
/// until the server has answered, because what closing does depends on the answer.
/// </summary>
public abstract class OfferPopup : PopUpManagerObject
{
    public bool aIsPurchasing { get; private set; }

    public override void OnClickDestroy()
    {
        if (!aIsPurchasing && !Object.IsPendingDestroy)
            _Close();
    }

    protected virtual void _Close() => base.OnClickDestroy();

    /// <summary>Closes the popup because the player has chosen to go to the shop.</summary>
    protected virtual void _LeaveForShop() => _Close();

    /// <summary>Called when a refusal showed that the offers are out of date, once they have been reloaded.</summary>
    protected virtual void _OnShopReloaded() => OnClickDestroy();

    protected void _Purchase(GameShopData.ShopItem pItem, Action<JsonObject> pOnPurchased)
    {
        // A second tap in the same frame arrives before the confirmation has covered the button.
        if (aIsPurchasing || PopUpManager.main?.PeekItem() != this)
            return;
        if (pItem.aIsFree)
            Request();
        else if (!pItem.aIsAffordable)
            GotoShopPopup.Create().SetAddActionDelegate(_LeaveForShop);
        else
            CostPopup.CostMessageBox(
                $"{new TextKey(pItem.aItemNameTextCode)}", $"{new TextKey("Ui_Shop_Confirm")}",
                pItem.aPayType, pItem.aPrice, Request, CostPopup.COST_BUTTON_STYLE.EXPENSIVE);

        void Request()
        {
            aIsPurchasing = true;
            pItem.RequestPurchase(Complete, _OnRefused);
        }

        void Complete(JsonObject pReply)
        {
            aIsPurchasing = false;
            pOnPurchased(pReply);
        }
    }

    private void _OnRefused(ERRCODE pError)
    {
        aIsPurchasing = false;
        if (ShopPurchase.IsStaleShop(pError))
            ShopPurchase.ReloadStaleShop(() => this.Alive()?._OnShopReloaded());
        else
            ShopPurchase.ShowError(pError);
    }
}
