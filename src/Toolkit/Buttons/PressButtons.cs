namespace Climbrace.Toolkit;

/// <summary>A button for draggable surfaces: it fires on release, unless the press turned into a drag.</summary>
public sealed class ButtonStage : ButtonMain, IDraggable
{
    public Action? buttonEvent;

    public bool isDrag { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.Get<Button>()?.Enabled = false;
    }

    public void OnBeginDrag(Pointer pPointer) => isDrag = true;

    public void OnEndDrag(Pointer pPointer) => isDrag = false;

    public override void OnPointerUp(Pointer pPointer)
    {
        base.OnPointerUp(pPointer);
        if (isDrag || pPointer.IsCancelled)
            return;
        buttonEvent?.Invoke();
        Logger.Log("ButtonUp");
    }
}

/// <summary>
/// Shows a press through the "isPress" parameter of its object's animator and an optional sprite swap.
/// </summary>
public sealed class ButtonActor : Component, IPressable
{
    public Image? image;
    public Sprite? baseSprite;
    public Sprite? pressSprite;

    private Animator? mButtonAnim;

    protected override void OnStart() => mButtonAnim = Object.Get<Animator>();

    public void OnPointerDown(Pointer pPointer) => _Show(pIsPressed: true);

    public void OnPointerUp(Pointer pPointer) => _Show(pIsPressed: false);

    private void _Show(bool pIsPressed)
    {
        mButtonAnim?.SetBool("isPress", pIsPressed);
        image?.Sprite = pIsPressed ? pressSprite : baseSprite;
    }
}
