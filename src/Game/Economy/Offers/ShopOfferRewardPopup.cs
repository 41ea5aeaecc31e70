/*
 * Displays the gold and diamonds of a ShopReceipt and lets the top bar catch up when the popup
 * closes. Open instantiates the popup by its path and passes the receipt to Init, which picks
 * icons by amount, hides a currency that gave nothing and starts the entrance. The balances from
 * before the purchase are kept until OnClickDestroy, which starts the number animation from them.
 */
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Economy;

/// <summary>Shows what a random offer gave. Closing it continues the lobby's popup chain.</summary>
public sealed class ShopOfferRewardPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_ShopOfferReward";

    /// <summary>
    /// One row's height of 164 plus the gap of 16 in the popup's layout.
    /// </summary>
    private const float cRowPitch = 180;

    // The largest amount that each icon stands for; one more icon covers everything above.
    private static readonly int[] cGoldTiers = [2_000, 60_000, 100_000, 500_000, 2_000_000];
    private static readonly int[] cDiamondTiers = [100, 1_000, 10_000, 100_000, 1_000_000];

    public SceneObject vGoldAmount = null!;
    public SceneObject vDiaAmount = null!;
    public Image vIconGoldReward = null!;
    public Image vIconDiaReward = null!;
    public Text vTextGoldAmount = null!;
    public Text vTextDiaAmount = null!;
    public AudioClip vOpenSound = null!;

    public int aGoldStartCount { get; private set; }
    public int aDiaStartCount { get; private set; }

    protected override void OnCreate() => this.CheckLinks(
        [vGoldAmount, vDiaAmount, vIconGoldReward, vIconDiaReward, vTextGoldAmount, vTextDiaAmount, vOpenSound]);

    public static void Open(ShopReceipt pReceipt) =>
        ObjectUtil.InstantiateComponentObject<ShopOfferRewardPopup>(cPath)!
            .Init(pReceipt.aGoldBefore, pReceipt.aDiamondsBefore, pReceipt.aAddedGold, pReceipt.aAddedDiamonds);

    /// <summary>
    /// The icon number is how many limits the amount exceeds: 60,000 gold exceeds only the first
    /// and gives 01, 60,001 gives 02, and anything over 2,000,000 gives 05. A new limit therefore
    /// needs a new icon.
    /// </summary>
    public static Sprite? GetAmountGoldIcon(int pAmount) =>
        Spawner.sGetShopIcon($"item_shop_gold_{cGoldTiers.Count(max => pAmount > max):D2}");

    public static Sprite? GetAmountDiaIcon(int pAmount) =>
        Spawner.sGetShopIcon($"item_shop_diamond_{cDiamondTiers.Count(max => pAmount > max):D2}");

    public void Init(int pGoldBefore, int pDiamondsBefore, int pAddedGold, int pAddedDiamonds)
    {
        aGoldStartCount = pGoldBefore;
        aDiaStartCount = pDiamondsBefore;
        vTextGoldAmount.Write($"{pAddedGold:N0}");
        vTextDiaAmount.Write($"{pAddedDiamonds:N0}");
        vIconGoldReward.Sprite = GetAmountGoldIcon(pAddedGold);
        vIconDiaReward.Sprite = GetAmountDiaIcon(pAddedDiamonds);
        vGoldAmount.Active = pAddedGold > 0;
        vDiaAmount.Active = pAddedDiamonds > 0;
        // This subtracts from the current height, so Init must run only once per popup.
        if (!vGoldAmount.Active || !vDiaAmount.Active)
            vOuterBG!.Rect.Height -= cRowPitch;
        vGoldAmount.Transform.Parent!.PlayStaggered(UiMovement.PopIn().After(.2f), pStepSeconds: .2f);
        ShopPurchase.PlayOpenSound(this, vOpenSound);
    }

    public override void OnClickDestroy()
    {
        // A second close while the popup is being destroyed would resume the lobby's chain again.
        if (Object.IsPendingDestroy)
            return;
        LobbyPopupFlowAlarm.Resume(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_DAILY_CHALLENGE);
        TopUserInfo.UpdateNumberAnim(aGoldStartCount, aDiaStartCount, pDelayTime: .2f);
        base.OnClickDestroy();
    }
}
