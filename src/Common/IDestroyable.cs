namespace Climbrace.Common;

/// <summary>
/// An object that can be destroyed while it is still referenced. <see cref="Global{T}"/> then treats it as null.
/// </summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }
}
