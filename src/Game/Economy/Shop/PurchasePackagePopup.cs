/*
 * Adds up the largest amounts of gold and diamonds that a box can pay out, shows them with the
 * accessories, and buys the box through the flow of PurchasePopup. Init fills the box panel only
 * when the item has a box spec. On success the menu applies the reply and presents the contents,
 * then this popup closes and the menu is rebuilt.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>Sells a treasure box, and shows the most that it can contain.</summary>
public sealed class PurchasePackagePopup : PurchasePopup
{
    public const string cPath = "Prefabs0/Shop/Popup_PurchasePackage";

    public Text vTextItemName = null!;
    public Image vIconTreasureBox = null!;
    public Text vGoldAmount = null!;
    public Text vDiaAmount = null!;
    public Text vAccAmount = null!;
    public Image vIconAcc = null!;

    /// <summary>The accessory icons, indexed by grade.</summary>
    public Sprite[] vIconAccList = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vTextItemName, vIconTreasureBox, vGoldAmount, vDiaAmount, vAccAmount, vIconAcc]);
    }

    public static string GetAccGradeLocalizingKey(int pGrade) => $"Acc_Grade_{pGrade}";

    public void Init(GameShopData.ShopItem pShopItem, LobbyMenuShop pMenu)
    {
        vTextItemName.Localize(pShopItem.aItemNameTextCode);
        if (pShopItem.aVuzaBoxRewardSpec is { } box)
            InitBoxInfo(box);
        _InitPurchase(pShopItem, pMenu);
    }

    public void InitBoxInfo(VuzaBoxRewardSpec pBox)
    {
        vIconTreasureBox.Sprite = Spawner.sGetTreasureBoxSprite(pBox.aBoxPrefabId);
        vIconTreasureBox.SetNativeSize();
        // Maximum values of the same type are summed: two gold rewards of at most 500 and 300 show
        // as 800. A missing spec is logged and adds nothing.
        int gold = 0;
        int diamonds = 0;
        int accessories = 0;
        foreach (int id in pBox.aRewardList)
        {
            var reward = VuzaItemSpecTable.get.GetSpec(id);
            if (reward is null)
                Logger.LogError($"VuzaItemSpec was not found - id - {id} - {this}");
            else if (reward.aType == (int)GIFT_TYPE.GOLD)
                gold += reward.aMaxValue;
            else if (reward.aType == (int)GIFT_TYPE.DIAMOND)
                diamonds += reward.aMaxValue;
            else if (reward.aType == (int)GIFT_TYPE.ACCESSARY)
                _ShowAccessories(reward, ++accessories);
        }
        vGoldAmount.Write($"{gold:N0}");
        vDiaAmount.Write($"{diamonds:N0}");
    }

    protected override void _OnPurchased(JsonObject pReply)
    {
        aLobbyMenuShop!.OnRecvPurchaseResult(aShopItem, pReply);
        OnClickDestroy();
        aLobbyMenuShop.RefreshShopInfo();
    }

    /// <summary>
    /// Called once for each accessory with the running count. Each call overwrites the icon and
    /// text, so the last one whose gacha spec is found decides what is shown. The grade indexes
    /// both vIconAccList and the colour table, so each needs an entry for it.
    /// </summary>
    private void _ShowAccessories(VuzaItemSpec pReward, int pCount)
    {
        if (VuzaAccGachaSpecTable.get.GetSpec(pReward.aAccGachaId) is not { aMinGrade: var grade })
            return;
        vIconAcc.Sprite = vIconAccList[grade];
        vAccAmount.Localize(GetAccGradeLocalizingKey(grade), BoxRewardOpenItem.sGradeColorForBox[grade], pCount);
    }
}
