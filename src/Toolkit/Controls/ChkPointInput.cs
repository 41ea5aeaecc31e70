namespace Climbrace.Toolkit;

/// <summary>Passes the presses on its object to a handler.</summary>
public sealed class ChkPointInput : Component, IPressable
{
    public delegate void OnOnPointerDownDelegate(Pointer pPointer);

    public OnOnPointerDownDelegate? aOnOnPointerDownDelegate { get; set; }

    void IPressable.OnPointerDown(Pointer pointer) => aOnOnPointerDownDelegate?.Invoke(pointer);
}
