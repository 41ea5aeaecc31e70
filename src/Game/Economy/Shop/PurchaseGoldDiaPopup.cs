/*
 * Shows a gold or diamond pack, with colour and effect chosen by the item type, and buys it
 * through the flow of PurchasePopup. After a successful reply the popup plays the reward effect
 * and closes itself after cRewardEffectTime. The menu is rebuilt when the paid popup closes, or at
 * once if the player closed it before the reply.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>Sells a pack of gold or diamonds, and stays open while they fly to the top bar.</summary>
public sealed class PurchaseGoldDiaPopup : PurchasePopup
{
    public const string cPath = "Prefabs0/Shop/Popup_PurchaseGoldDia";

    public Text vTextItemName = null!;
    public Image vIconReward = null!;
    public Text vTextAmount = null!;
    public Image vFxShopItemGold = null!;
    public Image vFxShopItemDiamond = null!;

    private bool mIsPaid;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vTextItemName, vIconReward, vTextAmount, vFxShopItemGold, vFxShopItemDiamond]);
    }

    public void Init(GameShopData.ShopItem pShopItem, LobbyMenuShop pMenu)
    {
        bool isGold = pShopItem.aShopItemType == GameShopData.E_SHOP_ITEM_TYPE.Gold;
        vTextItemName.Localize(pShopItem.aItemNameTextCode);
        vIconReward.Sprite = Spawner.sGetShopIcon(pShopItem.aVuzaShopItemSpec?.aItemIconCode);
        vIconReward.SetNativeSize();
        vTextAmount.Color = isGold ? Color.Parse(Theme.Gold) : Spawner.sGetFontColor(Spawner.E_FONT_COLOR.E_COIN_BLUE);
        vTextAmount.Write(StringBuilderUtil.get.GetSignNumberComma(pShopItem.aItemKind1Count, pSignPlus: true));
        vFxShopItemGold.Object.Active = isGold;
        vFxShopItemDiamond.Object.Active = !isGold;
        _InitPurchase(pShopItem, pMenu);
    }

    public override void OnClickDestroy()
    {
        if (mIsPaid)
            aLobbyMenuShop!.RefreshShopInfo();
        base.OnClickDestroy();
    }

    protected override void _OnPurchased(JsonObject pReply)
    {
        // Set before anything else, so that a close from here on, by the player or by the timer,
        // rebuilds the menu.
        mIsPaid = true;
        var receipt = aLobbyMenuShop!.OnRecvPurchaseResult(aShopItem, pReply);
        receipt.ShowRewardEffect(aShopItem.aVuzaShopItemSpec?.aItem1Kind ?? GIFT_TYPE.GOLD);
        // The player closed the popup while mIsPaid was still false, so OnClickDestroy skipped the
        // rebuild and it is made up for here.
        if (aIsClosed)
        {
            aLobbyMenuShop.RefreshShopInfo();
            return;
        }
        vIconReward.PlayMovement(UiMovement.Squash());
        RunLater(OnClickDestroy, ShopPurchase.cRewardEffectTime);
    }
}
