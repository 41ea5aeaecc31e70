/*
 * The overloads that take a path all begin at Load, which logs a failure and returns null. That
 * null then passes through the steps that clone, pose and look up the component, and each of them
 * skips it, so callers need only test the final result. The overloads that take a template clone
 * it directly and involve no path.
 */
namespace Climbrace.Game.Foundation;

/// <summary>Loads and instantiates resources by path. Failures are logged and return null.</summary>
public static class ResourceUtil
{
    public static T? Load<T>(string pPath) where T : class
    {
        if (Resources.Load<T>(pPath) is { } resource)
            return resource;
        // Has tells two failures apart: a path that holds something of another type gets the
        // requested type added to the message, while a path that holds nothing is reported alone.
        Logger.LogError($"can't load resource \"{pPath}\"" + (Resources.Has(pPath) ? $" as {typeof(T).Name}" : ""));
        return null;
    }

    /// <summary>Returns an empty string if the resource is missing.</summary>
    public static string LoadString(string pPath) => Load<string>(pPath) ?? "";

    public static SceneObject? InstantiateObject(string pPath) =>
        Load<SceneObject>(pPath) is { } template ? Scenes.Instantiate(template) : null;

    public static SceneObject? InstantiateObject(string pPath, Vector3 pPosition, Quaternion pRotation) =>
        _SetPose(InstantiateObject(pPath), pPosition, pRotation);

    /// <summary>If the instance lacks the component, it stays in the scene and null is returned.</summary>
    public static T? InstantiateComponentObject<T>(string pPath) where T : Component =>
        _GetComponent<T>(InstantiateObject(pPath), pPath);

    public static T? InstantiateComponentObject<T>(string pPath, Vector3 pPosition, Quaternion pRotation)
        where T : Component =>
        _GetComponent<T>(InstantiateObject(pPath, pPosition, pRotation), pPath);

    /// <summary>Instantiates under the parent and resets the local transform.</summary>
    public static T? InstantiateComponentObject<T>(string pPath, Transform? pParent) where T : Component
    {
        var component = InstantiateComponentObject<T>(pPath);
        if (pParent is null)
        {
            Logger.LogError("InstantiateComponentObject parent is null!");
            return null;
        }

        // The clone takes its place relative to the parent, and Place then puts it exactly on the
        // parent's origin with scale one, so the template's own local position, rotation and scale
        // are lost.
        component?.Transform.SetParent(pParent, keepWorld: false);
        component?.Transform.Place(Vector3.Zero, Quaternion.Identity, Vector3.One);
        return component;
    }

    public static T InstantiateComponentObject<T>(T pTemplate) where T : Component => Scenes.Instantiate(pTemplate);

    public static T InstantiateComponentObject<T>(T pTemplate, Vector3 pPosition, Quaternion pRotation) where T : Component
    {
        var component = Scenes.Instantiate(pTemplate);
        _SetPose(component.Object, pPosition, pRotation);
        return component;
    }

    private static SceneObject? _SetPose(SceneObject? pClone, Vector3 pPosition, Quaternion pRotation)
    {
        // Place sets the scale too, so the clone's own scale is handed back to keep it unchanged.
        pClone?.Transform.Place(pPosition, pRotation, pClone.Transform.LocalScale);
        return pClone;
    }

    private static T? _GetComponent<T>(SceneObject? pClone, string pPath) where T : Component
    {
        var component = pClone?.Get<T>();
        // For a null clone Load has already logged the error, so only a clone without the
        // component is reported here.
        if (pClone is not null && component is null)
            Logger.LogError($"can't find component {typeof(T).Name} in resource object \"{pPath}\"");
        return component;
    }
}
