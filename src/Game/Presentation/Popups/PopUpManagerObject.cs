namespace Climbrace.Game.Presentation;

/// <summary>The base class of popups. An active popup is on the popup stack and is drawn above earlier ones.</summary>
public class PopUpManagerObject : Component, IPopUpItem
{
    public enum POPUP_SIZE_TYPE { CUSTOM, SMALL, MEDIUM, BIG }

    private const float cDepthStep = -15;

    /// <summary>CUSTOM keeps the size that the template gave the frame.</summary>
    public POPUP_SIZE_TYPE vPopupSizeType;

    public Vector2 vBGSmallSize = new(622, 545);
    public Vector2 vTitleBGSmallPosition = new(0, 232);
    public Vector2 vBGMediumSize = new(622, 685);
    public Vector2 vTitleBGMediumPosition = new(0, 302);
    public Vector2 vBGBigSize = new(622, 1005);
    public Vector2 vTitleBGBigPosition = new(0, 462);
    public Vector2 vTitleBGSize = new(492, 64);
    public Vector2 vCloseBtnPosition = new(281, 4);
    public Image? vOuterBG;
    public Image? vTitleBG;
    public Image? vCloseBtn;
    public bool vActiveCloseBtn = true;

    /// <summary>If false, the popup keeps its parent instead of moving to the popup layer.</summary>
    public bool vSetTransformActive = true;

    public bool vIgnoreBackBtn;

    /// <summary>Called at most once, when the close button or the back key closes the popup.</summary>
    public Action<UIPopupState>? vCancelAction;

    protected override void OnCreate() => UpdatePopupImgSize();

    protected override void OnEnable()
    {
        if (PopUpManager.main is not { } stack)
            return;
        if (vSetTransformActive)
            SetTransform(Object, null);
        stack.AddItem(this);
    }

    protected override void OnDisable() => PopUpManager.main?.RemoveItem(this);

    /// <summary>Hides the popup without destroying it.</summary>
    public virtual void ClosePopUp() => Object.Active = false;

    public virtual bool TryClosePopUp()
    {
        // A popup that was answered in this frame is still on the stack.
        if (!vIgnoreBackBtn && !Object.IsPendingDestroy)
            OnClickDestroy();
        return true;
    }

    /// <summary>The handler of the close button and the back key.</summary>
    public virtual void OnClickDestroy()
    {
        if (Object.IsPendingDestroy)
            return;
        Scenes.Destroy(Object);
        var cancel = vCancelAction;
        vCancelAction = null;
        cancel?.Invoke(UIPopupState.CANCEL);
    }

    /// <summary>Moves a popup to the given parent, or to the popup layer, in front of the open popups.</summary>
    public static void SetTransform(SceneObject pPopup, Transform? pParent)
    {
        if ((pParent ?? Scenes.Find(Theme.PopupLayer)?.Transform) is { } layer)
            pPopup.Transform.SetParent(layer, keepWorld: true);
        pPopup.Transform.LocalScale = Vector3.One;
        pPopup.Transform.LocalPosition = new(0, 0, cDepthStep * (PopUpManager.main?.aStackCount ?? 0));
    }

    /// <summary>
    /// Applies the sizes and positions of <see cref="vPopupSizeType"/> to the frame, title and close button.
    /// </summary>
    public void UpdatePopupImgSize()
    {
        if (vPopupSizeType == POPUP_SIZE_TYPE.CUSTOM)
            return;
        if (vOuterBG is null || vTitleBG is null)
        {
            Logger.Log("<color=red>UpdatePopupImgSize Inspector is null!!! </color>");
            return;
        }

        (vOuterBG.Size, vTitleBG.Rect.AnchoredPosition) = vPopupSizeType switch
        {
            POPUP_SIZE_TYPE.SMALL => (vBGSmallSize, vTitleBGSmallPosition),
            POPUP_SIZE_TYPE.MEDIUM => (vBGMediumSize, vTitleBGMediumPosition),
            POPUP_SIZE_TYPE.BIG => (vBGBigSize, vTitleBGBigPosition),
            _ => (vOuterBG.Size, vTitleBG.Rect.AnchoredPosition),
        };
        vTitleBG.Size = vTitleBGSize;
        vCloseBtn?.Rect.AnchoredPosition = vCloseBtnPosition;
        vCloseBtn?.Object.Active = vActiveCloseBtn;
    }
}
