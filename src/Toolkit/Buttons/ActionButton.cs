namespace Climbrace.Toolkit;

/// <summary>Performs a fixed action when its object is clicked.</summary>
public abstract class ActionButton : Component, IClickable
{
    public abstract void OnClick();

    void IClickable.OnPointerClick(Pointer pPointer) => OnClick();
}
