/*
 * Creates an effect from an asset key, or from asset info that is first resolved to a key and
 * passed to the other overload. Either way the instance is placed and given its callbacks before
 * it is activated. Both overloads return null when no effect can be made, so callers must check
 * the result.
 */
namespace Climbrace.Toolkit;

public static class FxObjectUtil
{
    /// <summary>Instantiates an effect at a world position and starts it with these callbacks.</summary>
    public static FxObject? CreateFxObject(
        AssetKey pFxAssetKey, Vector3 pPosition, Quaternion pRotation, SceneObject? pMessageObject,
        FxObject.OnFxEventDelegate? pOnFxEvent, FxObject.OnFxUpdateDelegate? pOnFxUpdate,
        FxObject.OnFxEndDelegate? pOnFxEnd)
    {
        var fx = AssetManager.get.InstantiateComponentObject<FxObject>(pFxAssetKey);
        if (fx is null)
            return null;
        fx.Transform.Position = pPosition;
        fx.Transform.Rotation = pRotation;
        fx.vMessageObject = pMessageObject;
        fx.aOnFxEvent = pOnFxEvent;
        fx.aOnFxUpdate = pOnFxUpdate;
        fx.aOnFxEnd = pOnFxEnd;
        // Comes last because FxObject looks at its update and end callbacks when a run begins and
        // starts no routine for a missing one.
        fx.Object.Active = true;
        return fx;
    }

    public static FxObject? CreateFxObject(
        AssetInfo pFxAssetInfo, Vector3 pPosition, Quaternion pRotation, SceneObject? pMessageObject,
        FxObject.OnFxEventDelegate? pOnFxEvent, FxObject.OnFxUpdateDelegate? pOnFxUpdate,
        FxObject.OnFxEndDelegate? pOnFxEnd)
    {
        var key = AssetManager.get.CreateAssetKey(pFxAssetInfo);
        if (AssetKey.IsValid(key))
            return CreateFxObject(key, pPosition, pRotation, pMessageObject, pOnFxEvent, pOnFxUpdate, pOnFxEnd);
        Logger.LogError($"invalid asset key '{key}'");
        return null;
    }
}
