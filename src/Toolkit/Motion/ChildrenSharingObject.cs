namespace Climbrace.Toolkit;

/// <summary>
/// Borrows objects from their parents while it is enabled. They keep their local positions and rotations.
/// </summary>
public sealed class ChildrenSharingObject : Component
{
    public Transform vSharingRoot = null!;
    public Transform[] vSharingTransforms = [];

    private (Transform Item, Transform? Parent, Vector3 Position, Quaternion Rotation)[] mOrigins = [];

    protected override void OnCreate()
    {
        this.CheckLinks([vSharingRoot]);
        mOrigins = [.. vSharingTransforms.Select(item => (item, item.Parent, item.LocalPosition, item.LocalRotation))];
    }

    protected override void OnEnable() => _Reparent(pIsBorrowed: true);

    protected override void OnDisable() => _Reparent(pIsBorrowed: false);

    private void _Reparent(bool pIsBorrowed)
    {
        foreach (var (item, origin, position, rotation) in mOrigins)
        {
            var parent = pIsBorrowed ? vSharingRoot : origin;
            if (item.Object.IsDestroyed || parent is { Object.IsDestroyed: true }) // the scene is being unloaded
                continue;
            item.SetParent(parent, keepWorld: false);
            item.Place(position, rotation, item.LocalScale);
        }
    }
}
