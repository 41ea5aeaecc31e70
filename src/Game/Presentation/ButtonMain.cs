namespace Climbrace.Game.Presentation;

/// <summary>
/// Pictures that a screen chooses for the states of the button beside it. A picture that is left out changes nothing; without
/// one for the locked button it goes on looking as if it could be pressed.
/// </summary>
public class ButtonMain : Component, IPressable, IHoverable
{
    private const string cPressedParameter = "isPress";

    public Image vTargetButtonImg = null!;
    public Sprite? vNormalImg, vHoverImg, vPressImg, vDisableImg;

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

    /// <summary>Looks at once as the button is, locked or not.</summary>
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
    }

    public virtual void OnPointerUp(Pointer pPointer)
    {
        if (!mEnabled)
            return;
        _Show(vNormalImg);
        _SetPressed(false);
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
