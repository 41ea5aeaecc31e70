namespace Climbrace.Game.Presentation;

/// <summary>The base of all popups: on the stack while it is shown, above everything that was shown before.</summary>
public class PopUpManagerObject : Component, IPopUpItem
{
    public enum POPUP_SIZE_TYPE { CUSTOM, SMALL, MEDIUM, BIG }

    private const string cPopupLayerName = "CanvasTransRoot";
    private const float cDepthStep = -15;

    /// <summary>Custom keeps the frame as the template has it.</summary>
    public POPUP_SIZE_TYPE vPopupSizeType;

    public Vector2 vBGSmallSize = new(622, 545), vTitleBGSmallPosition = new(0, 232);
    public Vector2 vBGMediumSize = new(622, 685), vTitleBGMediumPosition = new(0, 302);
    public Vector2 vBGBigSize = new(622, 1005), vTitleBGBigPosition = new(0, 462);
    public Vector2 vTitleBGSize = new(492, 64), vCloseBtnPosition = new(281, 4);
    public Image? vOuterBG, vTitleBG, vCloseBtn;
    public bool vActiveCloseBtn = true;

    /// <summary>Off, the popup stays where it was made.</summary>
    public bool vSetTransformActive = true;

    public bool vIgnoreBackBtn;

    /// <summary>Hears once that the popup was closed without an answer.</summary>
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

    /// <summary>Hides it. It can be shown again.</summary>
    public virtual void ClosePopUp() => Object.Active = false;

    public virtual bool TryClosePopUp()
    {
        // One that was answered in this frame still lies on the stack.
        if (!vIgnoreBackBtn && !Object.IsPendingDestroy)
            OnClickDestroy();
        return true;
    }

    /// <summary>What the close button and the back key do.</summary>
    public virtual void OnClickDestroy()
    {
        if (Object.IsPendingDestroy)
            return;
        Scenes.Destroy(Object);
        var cancel = vCancelAction;
        vCancelAction = null;
        cancel?.Invoke(UIPopupState.CANCEL);
    }

    /// <summary>Puts a popup on the layer of popups, or under a parent of its own, nearer than those that are open.</summary>
    public static void SetTransform(SceneObject pPopup, Transform? pParent)
    {
        if ((pParent ?? Scenes.Find(cPopupLayerName)?.Transform) is { } layer)
            pPopup.Transform.SetParent(layer, keepWorld: true);
        pPopup.Transform.LocalScale = Vector3.One;
        pPopup.Transform.LocalPosition = new(0, 0, cDepthStep * (PopUpManager.main?.aStackCount ?? 0));
    }

    /// <summary>Gives the frame and its parts the size and the places of the type.</summary>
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

/// <summary>A hint that is hidden, not destroyed, when it is closed.</summary>
public class ToolTipPopup : PopUpManagerObject
{
    protected override void OnCreate() { }

    public override void OnClickDestroy() => ClosePopUp();
}
