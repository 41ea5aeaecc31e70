/*
 * Receives both press and click events but acts on just one kind, chosen by vButtonType, so that a
 * single tap does not take effect twice. In press mode the time scale applies while the button is
 * held.
 */
namespace Climbrace.Toolkit;

/// <summary>A debug button that speeds up, slows down or pauses the game.</summary>
public sealed class TimeScaleButton : Component, IPressable, IClickable
{
    public enum ButtonType { OnPress, OnClick }

    public float vTimeScale = 1;
    public ButtonType vButtonType;

    void IPressable.OnPointerDown(Pointer pointer) => OnPress(true);
    void IPressable.OnPointerUp(Pointer pointer) => OnPress(false);
    void IClickable.OnPointerClick(Pointer pointer) => OnClick();

    public void OnPress(bool pIsPressed)
    {
        if (vButtonType != ButtonType.OnPress)
            return;
        if (pIsPressed)
            PlayTime.get.AccelTime(vTimeScale);
        else
            PlayTime.get.AccelTime(false);
    }

    /// <summary>With a time scale of 0, a click toggles the pause.</summary>
    public void OnClick()
    {
        if (vButtonType != ButtonType.OnClick)
            return;
        // A scale of 2 sets the same speed on each click, whereas 0 or less flips the current
        // pause state.
        if (vTimeScale > 0)
            PlayTime.get.AccelTime(vTimeScale);
        else
            PlayTime.get.PauseTime(!PlayTime.get.aIsTimePaused);
    }

    /// <summary>
    /// Ends the acceleration here too, since a button disabled while held may not receive its
    /// release.
    /// </summary>
    protected override void OnDisable()
    {
        if (PlayTime.valid)
            PlayTime.get.AccelTime(false);
    }
}
