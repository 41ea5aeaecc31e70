using Climbrace.Game.App;

namespace Climbrace.Game.Economy;

/// <summary>Shows a balance and the change that an action makes to it.</summary>
public sealed class PayPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_Pay";

    private const string cGainColor = "#ffc600";

    public Text vTitle = null!;
    public Text vMessage = null!;
    public Text vCurrent = null!;
    public Text vPay = null!;
    public Text vCurrentValue = null!;
    public Text vPayValue = null!;
    public Text vActionText = null!;
    public Button vCancelButton = null!;
    public Image[] vIcons = [];

    /// <summary>The currency icons, indexed by <see cref="GIFT_TYPE"/>.</summary>
    public Sprite[] vPayIconSprites = [];

    private Action? mOnClickActionDelegate;

    protected override void OnCreate() =>
        this.CheckLinks([vTitle, vMessage, vCurrent, vPay, vCurrentValue, vPayValue, vActionText, vCancelButton]);

    /// <param name="pCurrent">The caption of the balance.</param>
    /// <param name="pPay">The caption of the change.</param>
    /// <param name="pPayValue">Negative for a cost, positive for a gain.</param>
    public static PayPopup PayMessageBox(
        string pTitle, string pMessage, string pCurrent, string pPay, string pActionText,
        GIFT_TYPE pPayType, int pCurrentValue, int pPayValue, Action? pOnAction, Action? pOnCancel)
    {
        var popup = ObjectUtil.InstantiateComponentObject<PayPopup>(cPath)!;
        popup.vTitle.Write(pTitle);
        popup.vMessage.Write(pMessage);
        popup.vCurrent.Write(pCurrent);
        popup.vPay.Write(pPay);
        popup.vActionText.Write(pActionText);
        popup.vCurrentValue.Write($"{pCurrentValue:N0}");
        popup.vPayValue.Tinted(pPayValue < 0 ? Theme.Danger : cGainColor).Write($"{pPayValue:+#,##0;-#,##0;0}");
        foreach (var icon in popup.vIcons)
            icon.Sprite = popup.vPayIconSprites[(int)pPayType];
        popup.mOnClickActionDelegate = pOnAction;
        popup.vCancelAction = _ => pOnCancel?.Invoke();
        return popup;
    }

    /// <summary>Leaves only the action button.</summary>
    public void ShowAsResult()
    {
        vIgnoreBackBtn = true;
        vCancelButton.Inactive();
    }

    /// <summary>Counts a text up or down after a delay in seconds, with an optional sound from "Sounds0".</summary>
    public void StartNumberAction(Text pText, int pStartValue, int pEndValue, float pDelay, string? pSoundName) =>
        RunLater(() =>
        {
            (pText.Object.Get<NumberAction>() ?? pText.Object.Add<NumberAction>()).Init(pStartValue, pEndValue);
            if (!string.IsNullOrEmpty(pSoundName))
                SoundManager.main?.PlayFx(new AssetInfo(pSoundName, "Sounds0"));
        }, pDelay);

    public void OnClickAction()
    {
        // The crafting tutorial confirms the popup itself.
        if (Object.IsPendingDestroy || GameManager.main.vTutorialMgr.aActiveTutorial is not null)
            return;
        Scenes.Destroy(Object);
        mOnClickActionDelegate?.Invoke();
    }

    public void OnClickCancel() => OnClickDestroy();
}
