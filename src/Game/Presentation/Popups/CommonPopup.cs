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
    private const float cMinHeight = 360;
    private const float cMaxHeight = 545;
    private const float cMessageWidth = 480;

    // The part of the frame's height that the title, the buttons and the padding around the message take.
    private const float cHeightWithoutMessage = 290;

    public Text vTitle = null!;
    public Text vMessageLabel = null!;

    /// <summary>Indexed by <see cref="UIPopupState"/>, as are their labels.</summary>
    public Image[] vArrButtons = [];

    public Text[] vArrButtonsLabel = [];
    public Image vCenterImage = null!;
    public Image vPanel = null!;
    public HorizontalLayout vButtonRow = null!;
    public PopUpManagerObject vPopup = null!;
    public Sprite[] vButtonsSpriteList = [];
    public Sprite[] vCenterImageList = [];

    public string aTitle { set => vTitle.Write(value); }

    public string aContents
    {
        set
        {
            vMessageLabel.Write(value);
            _FitFrame();
        }
    }

    private Action<UIPopupState>? mOkCallback;
    private Action<UIPopupState>? mCancelCallback;
    private Action<UIPopupState>? mThirdCallback;
    private bool mIsDocked;

    protected override void OnCreate() =>
        this.CheckLinks([vTitle, vMessageLabel, vCenterImage, vPanel, vButtonRow, vPopup]);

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
        box.vPopup.vCancelAction = pCancelCallback;
        box.vTitle.Localize(cTitleKey);
        if (string.IsNullOrEmpty(pKey))
            box.aContents = pMessage;
        else
            box.vMessageLabel.Localize(pKey);
        box.SetChangeCenterImage(pImageSource, pMakePixelPerfect: true);
        box.SetButtonActive(pState);
        box.SetDelegateFunction(pOKCallback, pCancelCallback, pThirdCallback);
        return box;
    }

    /// <summary>Opens a box with one button. The action runs however the box is closed.</summary>
    public static void Alert(string pKey, Action pOnClose, UIPopupImageList pImage = UIPopupImageList.WARNING) =>
        MessageBox("", pKey, UIPopupState.OK, pImage, pOKCallback: _ => pOnClose(), pCancelCallback: _ => pOnClose());

    /// <summary>
    /// Docks the box at the bottom of the screen without shade, title or close button, so that a race stays visible
    /// and playable behind it.
    /// </summary>
    /// <param name="pIcon">The path of a sprite to show left of the message.</param>
    public void Dock(string pIcon)
    {
        mIsDocked = true;
        Object.InChildren<PopUpShade>()?.Object.Active = false;
        vPopup.vTitleBG!.Inactive();
        vPopup.vOuterBG!.Sized(Theme.ContentWidth, 264).Anchor(.5f, 0).At(0, 140);
        vPanel.Enabled = false;
        vPanel.Stretch(bottom: 148);
        vCenterImage.Object.Active = true;
        vCenterImage.Sprite = Ui.SpriteAt(pIcon);
        vCenterImage.Sized(60, 60).At(-264, -2);
        vMessageLabel.Sized(450, 88).At(0, 0);
        vButtonRow.At(0, 84);
    }

    /// <summary>Shows the buttons up to the given one and sizes them to share the row.</summary>
    public void SetButtonActive(UIPopupState pState)
    {
        for (int i = 0; i < vArrButtons.Length; i++)
        {
            vArrButtons[i].Object.Active = i <= (int)pState;
            vArrButtons[i].Size = pState switch
            {
                UIPopupState.OK or UIPopupState.CANCEL => new(Theme.ButtonWidth, Theme.ButtonHeight),
                UIPopupState.THIRD => new(184, Theme.ButtonHeight),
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
        if (string.IsNullOrEmpty(pStringKey))
            label.Write(pString);
        else
            label.Localize(pStringKey);
    }

    public void SetChangeImageButton(UIPopupState pState, UIPopupButtonSpriteList pButtonType) =>
        vArrButtons[(int)pState].Sprite = vButtonsSpriteList[(int)pButtonType];

    public void SetChangeCenterImage(UIPopupImageList pImageType, bool pMakePixelPerfect)
    {
        vCenterImage.Object.Active = pImageType != UIPopupImageList.NONE;
        _FitFrame();
        if (pImageType == UIPopupImageList.NONE)
            return;
        vCenterImage.Sprite = vCenterImageList[(int)pImageType];
        if (pMakePixelPerfect)
            vCenterImage.SetNativeSize();
    }

    /// <summary>With an icon the box has its full height; without one it is as short as the message allows.</summary>
    private void _FitFrame()
    {
        if (mIsDocked)
            return;
        bool hasIcon = vCenterImage.Object.Active;
        vMessageLabel.Sized(cMessageWidth, hasIcon ? 156 : 310).At(0, hasIcon ? -76 : 0);
        float needed = hasIcon ? cMaxHeight : cHeightWithoutMessage + vMessageLabel.PreferredSize.Y;
        vPopup.vOuterBG!.Rect.Height = Math.Clamp(needed, cMinHeight, cMaxHeight);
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
