namespace Climbrace.Toolkit;

public enum VirtualStickButtonAction { None, Jump }

/// <summary>Reports its presses to its stick's handler, which interprets the action and the key.</summary>
public sealed class VirtualStickButton : Component, IMultiTouchable
{
    /// <summary>The stick that the button belongs to, which sets it.</summary>
    public VirtualStick? vVirtualStick;
    public VirtualStickButtonAction vButtonAction;
    public Key vPressKeyCode;

    public Transform aTransform => Transform;

    // Not a pointer handler, because the first finger is usually on the lever.
    void IMultiTouchable.OnTouchDown(int finger, Vector2 position) => vVirtualStick?.aOnPressButtonDelegate?.Invoke(this);
}
