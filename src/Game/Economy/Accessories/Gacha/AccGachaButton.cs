/*
 * Sets up one draw button from its gacha spec and carries a draw from the tap to the shown result.
 * SetGachaButton must find a spec first; until then taps do nothing. A normal tap compares the
 * price with the player's balance, then asks for confirmation and sends the request, while a
 * tutorial tap skips the balance check. A successful reply goes into the user data before the
 * capsule opening starts, and the opening calls back to refresh the accessory menu. After a normal
 * draw that callback may also lead to the rating popup and the quest update.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using static Climbrace.Game.ServerClient.GameShopData;

namespace Climbrace.Game.Economy;

/// <summary>Buys one gacha and shows what it drew.</summary>
public sealed class AccGachaButton : Component
{
    // The tenfold draw for diamonds. It has a strip of its own, and from it on a draw leads to the rating popup.
    private const int cSpecialGachaIndex = 4;
    private const string cSpecialTextColor = "#fff8f1";
    /// <summary>
    /// Counted from the tap on OK in the shortage message to the opening of the special offer.
    /// </summary>
    private const float cOfferDelaySeconds = .2f;

    // The outline colours of a price in gold and of one in diamonds.
    private static readonly Color[] sCostOutlineColor = [Color.Parse("#1f5076"), Color.Parse("#521f76")];

    public Text vTextCount = null!;
    public Text vTextCost = null!;
    public Image vImageCost = null!;
    public ButtonMain vButtonMain = null!;

    /// <summary>The strip that names the guaranteed grade.</summary>
    public Image vTooltipImg = null!;

    public Text vTooltipText = null!;
    public Sprite? vSpecialSprite;

    /// <summary>
    /// Needs both the main tutorial and the one for the first character at the maximum level. The
    /// special offer on the gacha pages waits for the same condition.
    /// </summary>
    public static bool aIsGachaTutorialCleared =>
        aUser.IsClearTutorial() && aUser.GetTutorialClearInfo(TUTORIAL_ID.FIRST_MAX_LEVEL_CHARACTER);

    private static GameUserData aUser => GameManager.main.vUserData;

    /// <summary>
    /// Null until SetGachaButton finds a spec. The click handlers check it and return without one.
    /// </summary>
    private VuzaAccGachaSpec? mGachaSpec;

    /// <summary>
    /// vSpecialSprite is left out because it is optional; without it the strip keeps its normal
    /// look.
    /// </summary>
    protected override void OnCreate() =>
        this.CheckLinks([vTextCount, vTextCost, vImageCost, vButtonMain, vTooltipImg, vTooltipText]);

    public void SetGachaButton(VuzaAccGachaPage.SubButton pButton, AccGachaPageList.SpriteResouceManager pSprites)
    {
        mGachaSpec = VuzaAccGachaSpecTable.get.GetSpec(pButton.aGachaIndex);
        if (mGachaSpec is not { } gacha)
            return;

        // The cost type doubles as an index into the colours and sprites, gold at 0 and diamonds
        // at 1. A spec with another cost type would run past the end of the outline colours.
        int currency = (int)gacha.aCostType;
        vTextCount.Localize("AccGachaCount", gacha.aGachaCount).SetOutlineColor(sCostOutlineColor[currency]);
        vTextCost.SetOutlineColor(sCostOutlineColor[currency]);
        // Writes the normal price, which it reads from mGachaSpec, so the spec has to be set
        // before this call.
        SettingTutorialMode(false);
        vImageCost.Sprite = pSprites.vCostSprites[currency];
        vButtonMain.vTargetButtonImg.Sprite = pSprites.vButtonSprites[currency];

        // The strip needs both the page's flag and a minimum grade above 0. Its text is written
        // even while it is hidden.
        vTooltipImg.Object.Active = pButton.aTooltip && gacha.aMinGrade > 0;
        vTooltipText.Localize("AccGachaMinGrade",
            new TextKey(VuzaAccSpec.GetGradeLocalizingKey((VuzaAccSpec.Grade)gacha.aMinGrade)));
        if (gacha.aIndex == cSpecialGachaIndex && vSpecialSprite is not null)
        {
            vTooltipImg.Sprite = vSpecialSprite;
            vTooltipText.OnLightSurface(false).Tinted(cSpecialTextColor);
        }
    }

    /// <summary>Shows the draw as free, or its price again.</summary>
    public void SettingTutorialMode(bool pIsTutorial)
    {
        if (pIsTutorial)
            vTextCost.Localize("ShopPurchasePanel_Free");
        else if (mGachaSpec is not null)
            vTextCost.Write($"{mGachaSpec.aCostValue:N0}");
    }

    public void OnClickGacha()
    {
        // Only a balance below the price counts as a shortage: with a price of 300, a player who
        // has 300 goes on to the confirmation and one with 299 gets the message.
        if (mGachaSpec is not { } gacha)
            return;
        if (gacha.aCostType == GIFT_TYPE.GOLD && aUser.aGold < gacha.aCostValue)
            _ShowShortage("Gold_NotEnough", E_SPECIAL_OFFER_TYPE.Gold);
        else if (gacha.aCostType == GIFT_TYPE.DIAMOND && aUser.aTotalCash < gacha.aCostValue)
            _ShowShortage("Diamond_NotEnough", E_SPECIAL_OFFER_TYPE.Diamond);
        else
            _Confirm(gacha, gacha.aCostValue, reply =>
            {
                // Runs only after a successful reply, so cancelled and failed draws are not
                // logged.
                GameManager.main.vAnalytics.LogUseGacha(gacha.aIndex);
                _ShowDraw(gacha, reply, () => _OnDrawShown(gacha, reply.GetArrayOrNull("updateQuests")));
            });
    }

    /// <summary>Opens the confirmation with a price of 0.</summary>
    public void OnClickTutorialGacha()
    {
        if (mGachaSpec is not { } gacha)
            return;
        // The price of 0 only changes what the popup is given; the request carries the gacha's
        // index as in a normal draw. The callback just refreshes the menu, with no rating popup or
        // quest update.
        _Confirm(gacha, pPrice: 0, reply => _ShowDraw(gacha, reply, () => _FindMenu()?.ShowDrawnAccessories()));
    }

    private void _ShowShortage(string pKey, E_SPECIAL_OFFER_TYPE pOffer) =>
        CommonPopup.MessageBox("", pKey, UIPopupState.OK, pOKCallback: _ =>
            RunLater(() => PVPLobbyMgr.sMain?.OnClickSpecialOffer(pOffer), cOfferDelaySeconds));

    /// <summary>
    /// Shows the price and sends the request from the popup's callback. pOnDrawn runs only if the
    /// reply reports success; on an error nothing further happens here.
    /// </summary>
    private static void _Confirm(VuzaAccGachaSpec pGacha, int pPrice, Action<JsonObject> pOnDrawn)
    {
        var texts = LocalizingTable.get;
        bool isGold = pGacha.aCostType == GIFT_TYPE.GOLD;
        CostPopup.CostMessageBox(
            texts.GetLocalizingText(isGold ? "AccGacha_Title_Gold" : "AccGacha_Title_Diamond"),
            texts.FormatLocalizingText("AccGacha_Popup_Message", pGacha.aGachaCount),
            pGacha.aCostType, pPrice, Request,
            isGold ? CostPopup.COST_BUTTON_STYLE.NORMAL : CostPopup.COST_BUTTON_STYLE.EXPENSIVE);

        void Request() => GameManager.main.vHttpNetwork.Request_AccGacha(pGacha.aIndex, (error, reply) =>
        {
            if (error == GameNetworkProtocol.cERROR_SUCCESS)
                pOnDrawn(reply);
        });
    }

    private static void _ShowDraw(VuzaAccGachaSpec pGacha, JsonObject pReply, Action pOnShown)
    {
        // The reply is stored first, so the opening, the top bar and the callback all find the new
        // accessories and balance in the user data.
        aUser.OnRecvAccGacha(pReply);
        if (Scenes.FindOfType<BoxRewardOpenMgr>() is { } opening)
        {
            // The callback is set before the effect starts, so that it is in place whenever the
            // opening ends.
            opening.aOnResultDelegate = pOnShown;
            opening.StartBoxEffect(
                pGacha.aCostType == GIFT_TYPE.DIAMOND ? BoxRewardOpenMgr.cDiamondCapsule : BoxRewardOpenMgr.cGoldCapsule,
                pGold: 0, pCrystal: 0, pReply);
        }
        TopUserInfo.UpdateUserInfo();
    }

    private static void _OnDrawShown(VuzaAccGachaSpec pGacha, JsonArray? pQuests)
    {
        // The menu is refreshed whatever the tutorial state; the steps after the check wait until
        // the tutorials are cleared.
        _FindMenu()?.ShowDrawnAccessories();
        if (!aIsGachaTutorialCleared)
            return;
        // Index 4 and above qualify, so a single draw with index 3 does not ask for a rating.
        if (pGacha.aIndex >= cSpecialGachaIndex && aUser.CheckNeedEvaluate())
            LobbyMenuAccGachaCraft.OnEvalPopup();
        aUser.UpdateQuest(pQuests);
    }

    /// <summary>
    /// Null when the menu is not in the scene, so callers use a conditional call.
    /// </summary>
    private static LobbyMenuAccGachaCraft? _FindMenu() => Scenes.FindOfType<LobbyMenuAccGachaCraft>();
}
