/*
 * Writes the world position taken at the last enable back on each update, so a locked axis also
 * withstands movement of the parents, while an unlocked axis keeps its current value.
 */
namespace Climbrace.Toolkit;

/// <summary>While enabled, holds a transform's world position on the chosen axes.</summary>
public sealed class PositionLock : Component
{
    /// <summary>Defaults to the object's own transform.</summary>
    public Transform vLockTransform = null!;
    public bool vIsLockX = true;
    public bool vIsLockY = true;
    public bool vIsLockZ = true;

    private Vector3 mLocalPosition;
    private Vector3 mLockPosition;

    protected override void OnCreate()
    {
        vLockTransform ??= Transform;
        mLocalPosition = vLockTransform.LocalPosition;
    }

    protected override void OnEnable() => mLockPosition = vLockTransform.Position;

    protected override void OnUpdate()
    {
        var position = vLockTransform.Position;
        vLockTransform.Position = new(
            vIsLockX ? mLockPosition.X : position.X,
            vIsLockY ? mLockPosition.Y : position.Y,
            vIsLockZ ? mLockPosition.Z : position.Z);
    }

    /// <summary>
    /// Goes back to the local position read at creation, not at the last enable, so movement along
    /// unlocked axes is undone too.
    /// </summary>
    protected override void OnDisable() => vLockTransform.LocalPosition = mLocalPosition;
}
