namespace Climbrace.Toolkit;

public sealed partial class QuaterViewCameraSet
{
    public bool vIsUpdateVisibleObjects = true;

    /// <summary>Whether objects out of range are destroyed instead of deactivated.</summary>
    public bool vIsDestroyInvisibleObjects = true;
    public float vVisibleObjectActivateDistance = 150;

    /// <summary>How far the view must move before the objects are checked again.</summary>
    public float vVisibleObjectUpdateDistance = 50;

    private readonly List<SceneObject> mVisibleObjectList = [];
    private Vector3 mVisibleObjectUpdatePosition;

    /// <summary>Keeps the object active only while it is near the view centre.</summary>
    public void AddVisibleObject(SceneObject pObject) => mVisibleObjectList.Add(pObject);

    private void _UpdateVisibleObjectVisibility()
    {
        if (_GroundDistanceTo(mVisibleObjectUpdatePosition) <= vVisibleObjectUpdateDistance)
            return;
        mVisibleObjectUpdatePosition = vViewPlaneCenter;

        mVisibleObjectList.RemoveAll(static item => item.IsDestroyed || item.IsPendingDestroy);
        for (int i = 0; i < mVisibleObjectList.Count; i++) // an activated object may register others
        {
            var item = mVisibleObjectList[i];
            bool isInRange = _GroundDistanceTo(item.Transform.Position) <= vVisibleObjectActivateDistance;
            if (!isInRange && vIsDestroyInvisibleObjects)
                Scenes.Destroy(item);
            else
                item.Active = isInRange;
        }
    }

    private float _GroundDistanceTo(Vector3 pPosition) => ((pPosition - vViewPlaneCenter) with { Y = 0 }).Length();
}
