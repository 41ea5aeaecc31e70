namespace Climbrace.Toolkit;

/// <summary>Coordinate conversions and parenting for UI objects.</summary>
public static class LegacyWidgetUtil
{
    /// <summary>Converts a screen pixel to canvas units from the screen's centre.</summary>
    public static Vector2 ScreenToUIPoint(Canvas pRoot, Vector2 pScreenPoint) =>
        (pScreenPoint - Screen.Size / 2) / pRoot.Scale;

    public static Vector3 WorldToUIPoint(Canvas pRoot, Camera pCamera, Vector3 pWorldPosition) =>
        new(ScreenToUIPoint(pRoot, pCamera.WorldToScreen(pWorldPosition).AsVector2()), 0);

    /// <summary>Instantiates the template at its parent's origin.</summary>
    public static T InstantiateWidget<T>(SceneObject pParent, T pTemplate) where T : Graphic =>
        ObjectUtil.InstantiateComponentObject(pTemplate, pParent.Transform);

    /// <summary>Keeps the world position and the local scale.</summary>
    public static void SetParent(Transform pWidget, Transform pParent)
    {
        var scale = pWidget.LocalScale;
        pWidget.SetParent(pParent, keepWorld: true);
        pWidget.LocalScale = scale;
    }

    /// <summary>
    /// Applies the widget's anchors and offsets to the target. A rectangle is always anchored to its parent, so the
    /// widget becomes the target's child.
    /// </summary>
    public static void SetAnchorTarget(Graphic pWidget, Transform pTarget) =>
        pWidget.Transform.SetParent(pTarget, keepWorld: false);

    /// <summary>The sum of the local positions from the child up to and including the ancestor.</summary>
    public static Vector3 GetLocalPositionFromParent(Transform pChildTransform, Transform pParentTransform)
    {
        var sum = pChildTransform.LocalPosition;
        for (var parent = pChildTransform.Parent; parent is not null; parent = parent.Parent)
        {
            sum += parent.LocalPosition;
            if (parent == pParentTransform)
                return sum;
        }
        Logger.LogError(
            $"can't find pParentTransform:{pParentTransform.Object} from pChildTransform:{pChildTransform.Object}");
        return sum;
    }
}
