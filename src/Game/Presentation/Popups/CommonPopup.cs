namespace Climbrace.Game.Presentation;

/// <summary>The icons that a message box can show above its text.</summary>
public enum UIPopupImageList { NONE = -1, WARNING }

public enum UIPopupButtonSpriteList { NORMAL }

/// <summary>
/// The message box: a title, a message, an optional icon and up to three buttons. It answers once and closes.
/// </summary>
public class CommonPopup : Component
{
    private const string cPath = "Prefabs0/Popup/Popup_Common";
    private const string cTitleKey = "Comm_PopUp_Title";

    public Text vTitle = null!;
    public Text vMessageLabel = null!;

    /// <summary>Indexed by <see cref="UIPopupState"/>, as are their labels.</summary>
    public Image[] vArrButtons = [];

    public Text[] vArrButtonsLabel = [];
    public Image vCenterImage = null!;
    public Sprite[] vButtonsSpriteList = [];
    public Sprite[] vCenterImageList = [];

    public string aTitle { set => vTitle.Write(value); }
    public string aContents { set => vMessageLabel.Write(value); }

    private Action<UIPopupState>? mOkCallback;
    private Action<UIPopupState>? mCancelCallback;
    private Action<UIPopupState>? mThirdCallback;

    protected override void OnCreate() => this.CheckLinks([vTitle, vMessageLabel, vCenterImage]);

    /// <summary>
    /// Opens a message box. A key takes precedence over the message. The state is the last button to show. The close
    /// button and the back key count as Cancel.
    /// </summary>
    public static CommonPopup? MessageBox(
        string pMessage,
        string? pKey,
        UIPopupState pState,
        UIPopupImageList pImageSource = UIPopupImageList.NONE,
        Transform? pParentUI = null,
        Action<UIPopupState>? pOKCallback = null,
        Action<UIPopupState>? pCancelCallback = null,
        Action<UIPopupState>? pThirdCallback = null)
    {
        if (Resources.Load<CommonPopup>(cPath) is not { } template)
        {
            Logger.LogError("common popup resource is null!");
            return null;
        }

        var box = Scenes.Instantiate(template);
        PopUpManagerObject.SetTransform(box.Object, pParentUI);
        box.Object.Get<PopUpManagerObject>()!.vCancelAction = pCancelCallback;
        box.aTitle = LocalizingTable.get.GetLocalizingText(cTitleKey);
        box.aContents = string.IsNullOrEmpty(pKey) ? pMessage : LocalizingTable.get.GetLocalizingText(pKey);
        box.SetChangeCenterImage(pImageSource, pMakePixelPerfect: true);
        box.SetButtonActive(pState);
        box.SetDelegateFunction(pOKCallback, pCancelCallback, pThirdCallback);
        return box;
    }

    /// <summary>Shows the buttons up to the given one and sizes them to share the row.</summary>
    public void SetButtonActive(UIPopupState pState)
    {
        for (int i = 0; i < vArrButtons.Length; i++)
        {
            vArrButtons[i].Object.Active = i <= (int)pState;
            vArrButtons[i].Size = pState switch
            {
                UIPopupState.OK or UIPopupState.CANCEL => new(282, 94),
                UIPopupState.THIRD => new(100, 94),
                _ => Vector2.One,
            };
        }
    }

    public void SetDelegateFunction(
        Action<UIPopupState>? pOKCallback, Action<UIPopupState>? pCancelCallback, Action<UIPopupState>? pThirdCallback)
    {
        mOkCallback = pOKCallback;
        mCancelCallback = pCancelCallback;
        mThirdCallback = pThirdCallback;
    }

    public void OnClickedOk() => _Answer(UIPopupState.OK, mOkCallback);
    public void OnClickedCancel() => _Answer(UIPopupState.CANCEL, mCancelCallback);
    public void OnClickedThird() => _Answer(UIPopupState.THIRD, mThirdCallback);

    /// <summary>A key takes precedence over the literal text.</summary>
    public void SetChangeLabelButton(UIPopupState pState, string pString, string? pStringKey)
    {
        var label = vArrButtonsLabel[(int)pState];
        var binding = label.Object.Get<LocalizingText>();
        binding?.Enabled = !string.IsNullOrEmpty(pStringKey); // otherwise it would overwrite the literal text
        if (string.IsNullOrEmpty(pStringKey))
            label.Write(pString);
        else if (binding is null)
            label.Write(LocalizingTable.get.GetLocalizingText(pStringKey));
        else
        {
            binding.vLocalizingKey = pStringKey;
            binding.UpdateText();
        }
    }

    public void SetChangeImageButton(UIPopupState pState, UIPopupButtonSpriteList pButtonType) =>
        vArrButtons[(int)pState].Sprite = vButtonsSpriteList[(int)pButtonType];

    public void SetChangeCenterImage(UIPopupImageList pImageType, bool pMakePixelPerfect)
    {
        vCenterImage.Object.Active = pImageType != UIPopupImageList.NONE;
        if (pImageType == UIPopupImageList.NONE)
            return;
        vCenterImage.Sprite = vCenterImageList[(int)pImageType];
        if (pMakePixelPerfect)
            vCenterImage.SetNativeSize();
    }

    private void _Answer(UIPopupState pState, Action<UIPopupState>? pCallback)
    {
        // The box lives until the end of the frame, so a second input in the same frame can still reach it.
        if (Object.IsPendingDestroy)
            return;
        Scenes.Destroy(Object);
        pCallback?.Invoke(pState);
    }
}
