/*
 * Turns pointer and enabling events into one of four visual states. The handlers only record
 * whether the button is held and call Refresh, which derives the state afresh and applies it to
 * the image, the children and StateChanged. Clicks take a separate path through Click and do not
 * depend on State.
 */
namespace Climbrace.Host;

public enum ButtonState { Normal, Hovered, Pressed, Disabled }

/// <summary>Raises <see cref="Clicked"/> on a tap. A disabled button still blocks touches but does not react.</summary>
public sealed class Button : Component, IPressable, IClickable, IHoverable
{
    // How far the children move down while the button is pressed.
    private const float PressOffset = 4;
    /// <summary>
    /// Indexed by ButtonState, so both orders must match: Pressed is 2 and selects "-pressed".
    /// </summary>
    private static readonly string[] SpriteSuffixes = ["", "-hover", "-pressed", "-disabled"];

    private bool _isPressed;

    public Button(Action? click = null) => Clicked = click;

    public Action? Clicked { get; set; }

    /// <summary>Raised whenever <see cref="State"/> changes, for custom visuals.</summary>
    public Action<ButtonState>? StateChanged { get; set; }

    public ButtonState State { get; private set; }

    public void Click() => Clicked?.Invoke();

    protected override void OnCreate() => Refresh();
    protected override void OnEnable() => Refresh();
    private protected override void OnEnabledSet() => Refresh();

    protected override void OnDisable()
    {
        // Forgets the press, so that a button enabled again under the pointer does not appear
        // pressed.
        _isPressed = false;
        Refresh();
    }

    void IPressable.OnPointerDown(Pointer pointer)
    {
        _isPressed = true;
        Refresh();
    }

    void IPressable.OnPointerUp(Pointer pointer)
    {
        _isPressed = false;
        Refresh();
    }

    void IHoverable.OnPointerEnter(Pointer pointer) => Refresh();
    void IHoverable.OnPointerExit(Pointer pointer) => Refresh();
    void IClickable.OnPointerClick(Pointer pointer) => Click();

    private void Refresh()
    {
        // Disabled wins over everything, and a press counts only under the pointer. Sliding off a
        // held button gives Normal while _isPressed stays true, so sliding back gives Pressed.
        var state = !Enabled ? ButtonState.Disabled
            : !Input.Pointer.IsOver(Object) ? ButtonState.Normal
            : _isPressed ? ButtonState.Pressed : ButtonState.Hovered;
        if (state == State)
            return;
        State = state;
        Object.Get<Image>()?.Variant = SpriteSuffixes[(int)state];
        Transform.Rect?.ContentOffset = new(0, state == ButtonState.Pressed ? -PressOffset : 0);
        // Comes last, so that listeners find State, sprite and offset already updated.
        StateChanged?.Invoke(state);
    }
}
