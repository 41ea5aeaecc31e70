/*
 * Builds a confirmation box from a title, a message, a cost and a button style, and runs a
 * callback if the player agrees. CostMessageBox fills a new instance and returns its scene object,
 * and the two click handlers end it. The box neither checks nor charges the balance, so that is
 * left to the callback.
 */
namespace Climbrace.Game.Economy;

/// <summary>Asks the player to confirm a cost in gold or diamonds.</summary>
public sealed class CostPopup : PopUpManagerObject
{
    public enum COST_BUTTON_STYLE { NORMAL, EXPENSIVE }

    public const string cPath = "Prefabs0/Popup/Popup_Cost";

    public Text vTitle = null!;
    public Text vMessage = null!;
    public Text vCost = null!;
    public Image vIcon = null!;
    public ButtonMain vOkButton = null!;
    public Sprite vSprGold = null!;
    public Sprite vSprDiamond = null!;
    public Sprite vBtnSprNormal = null!;
    public Sprite vBtnSprExpensive = null!;
    public Color vNormalOutlineColor;
    public Color vExpensiveOutlineColor;

    /// <summary>
    /// May be null, in which case OK just closes the box.
    /// </summary>
    private Action? mOnOkDelegate;

    protected override void OnCreate() => this.CheckLinks(
        [vTitle, vMessage, vCost, vIcon, vOkButton, vSprGold, vSprDiamond, vBtnSprNormal, vBtnSprExpensive]);

    /// <param name="pCostType">Any type but gold means diamonds.</param>
    public static SceneObject CostMessageBox(
        string pTitle, string pMessage, GIFT_TYPE pCostType, int pCostValue, Action? pOnOk, COST_BUTTON_STYLE pStyle)
    {
        var popup = ObjectUtil.InstantiateComponentObject<CostPopup>(cPath)!;
        popup.vTitle.Write(pTitle);
        popup.vMessage.Write(pMessage);
        popup.vIcon.Sprite = pCostType == GIFT_TYPE.GOLD ? popup.vSprGold : popup.vSprDiamond;
        // A cost of 0 shows the localized word for free in capitals. Other values are written with
        // group separators and no decimals, such as 1,500.
        if (pCostValue == 0)
            popup.vCost.Localize(() => LocalizingTable.get.GetLocalizingText("Purchase_Price_Free").ToUpperInvariant());
        else
            popup.vCost.Write($"{pCostValue:N0}");
        popup._SetStyle(pStyle == COST_BUTTON_STYLE.EXPENSIVE);
        popup.mOnOkDelegate = pOnOk;
        return popup.Object;
    }

    public void OnClickOK()
    {
        // A second click before the object is gone must not run the callback again.
        if (Object.IsPendingDestroy)
            return;
        // Destruction is requested before the callback, so the box is already on its way out if
        // the callback opens something else.
        Scenes.Destroy(Object);
        mOnOkDelegate?.Invoke();
    }

    /// <summary>
    /// The callback is dropped, so the caller gets no notice of a cancel.
    /// </summary>
    public void OnClickCancel() => Scenes.Destroy(Object);

    private void _SetStyle(bool pIsExpensive)
    {
        vCost.SetOutlineColor(pIsExpensive ? vExpensiveOutlineColor : vNormalOutlineColor);

        // The button derives its hover and pressed sprites from this one.
        vOkButton.vTargetButtonImg.Sprite = pIsExpensive ? vBtnSprExpensive : vBtnSprNormal;
    }
}
