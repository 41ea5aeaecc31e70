namespace Climbrace.Game.Presentation;

/// <summary>
/// Swaps sprites as the button on the same object changes state. A null sprite leaves the image unchanged; without a
/// disabled sprite, a disabled button keeps reacting visually to presses.
/// </summary>
public class ButtonMain : Component, IPressable, IHoverable
{
    private const string cPressedParameter = "isPress";

    public Image vTargetButtonImg = null!;
    public Sprite? vNormalImg;
    public Sprite? vHoverImg;
    public Sprite? vPressImg;
    public Sprite? vDisableImg;

    private Animator? mButtonAnim;
    private Button? mButton;
    private bool mEnabled = true;
    private bool? mHasPressedParameter;

    protected override void OnCreate()
    {
        this.CheckLinks([vTargetButtonImg]);
        mButtonAnim = Object.Get<Animator>();
        mButton = Object.Get<Button>();
    }

    protected override void OnUpdate()
    {
        if (mButton is not null && mButton.Enabled != mEnabled)
            RefreshButton();
    }

    /// <summary>Shows the normal or the disabled sprite now, without waiting for the next update.</summary>
    public void RefreshButton()
    {
        bool isEnabled = mButton?.Enabled ?? true;
        if (_Show(isEnabled ? vNormalImg : vDisableImg))
            mEnabled = isEnabled;
    }

    public virtual void OnPointerDown(Pointer pPointer)
    {
        if (!mEnabled)
            return;
        _Show(vPressImg);
        _SetPressed(true);
        PointerDownAction();
    }

    public virtual void OnPointerUp(Pointer pPointer)
    {
        if (!mEnabled)
            return;
        _Show(vNormalImg);
        _SetPressed(false);
        PointerUpAction();
        if (!pPointer.IsCancelled)
            ButtonAction();
    }

    public void OnPointerEnter(Pointer pPointer)
    {
        if (mEnabled)
            _Show(vHoverImg);
    }

    public void OnPointerExit(Pointer pPointer)
    {
        if (mEnabled)
            _Show(vNormalImg);
    }

    /// <summary>Called when a press on the enabled button ends, after <see cref="PointerUpAction"/>.</summary>
    protected virtual void ButtonAction() { }

    protected virtual void PointerDownAction() { }

    protected virtual void PointerUpAction() { }

    private bool _Show(Sprite? pSprite)
    {
        if (pSprite is not null)
            vTargetButtonImg.Sprite = pSprite;
        return pSprite is not null;
    }

    private void _SetPressed(bool pIsPressed)
    {
        if (mButtonAnim is not { IsInitialised: true })
            return;
        if (mHasPressedParameter ??= mButtonAnim.Has(cPressedParameter))
            mButtonAnim.SetBool(cPressedParameter, pIsPressed);
    }
}
