namespace Climbrace.Game.Foundation;

/// <summary>Creates, parents and finds scene objects.</summary>
public static class ObjectUtil
{
    private const string cSingletonRootObjectName = "_Singletons";

    /// <summary>
    /// Instantiates a singleton component from the template at the path. With
    /// <paramref name="pIsChildOfSingletonRoot"/>, an existing instance under the shared root is reused.
    /// </summary>
    public static T? CreateSingletonComponentObject<T>(string pPath, bool pIsChildOfSingletonRoot) where T : Component
    {
        SceneObject? root = null;
        if (pIsChildOfSingletonRoot)
        {
            root = Scenes.Find(cSingletonRootObjectName);
            if (root is null)
                Scenes.Keep(root = Scenes.Place(new SceneObject(cSingletonRootObjectName)));
            else if (FindChild<T>(root.Transform, pIsRecursive: false) is { } existing)
                return existing;
        }

        var instance = ResourceUtil.InstantiateComponentObject<T>(pPath);
        if (instance is null)
            return null;
        if (root is not null)
            instance.Transform.SetParent(root.Transform, keepWorld: true);
        instance.Object.Name = GetSingletonName<T>();
        return instance;
    }

    public static string GetSingletonName<T>() => typeof(T).FullName!;

    public static T? InstantiateComponentObject<T>(string pPath) where T : Component
    {
        if (Resources.Load<SceneObject>(pPath) is { } template)
            return Scenes.Instantiate(template).Get<T>();
        Logger.LogError($"Cannot Load Prefab {pPath}");
        return null;
    }

    public static T InstantiateComponentObject<T>(T pTemplate) where T : Component => Scenes.Instantiate(pTemplate);

    public static T InstantiateComponentObject<T>(T pTemplate, Transform pParent) where T : Component =>
        _InstantiateAtParent(pParent, pTemplate);

    /// <summary>Finds the component at the scene path, or instantiates the template if there is none.</summary>
    public static T FindOrInstantiateComponentObject<T>(string pScenePath, T pTemplate) where T : Component
    {
        var item = Scenes.Find(pScenePath);
        if (item?.Get<T>() is { } found)
            return found;
        if (item is not null)
            Logger.LogError($"can't find component {typeof(T).Name} in the scene object \"{pScenePath}\"");
        return Scenes.Instantiate(pTemplate);
    }

    /// <summary>Finds the first component among the children; the recursive search is depth-first.</summary>
    public static T? FindChild<T>(Transform pTransform, bool pIsRecursive) where T : Component
    {
        for (int i = 0; i < pTransform.ChildCount; i++)
        {
            var child = pTransform.Child(i).Object;
            if ((pIsRecursive ? child.InChildren<T>(includeInactive: true) : child.Get<T>()) is { } found)
                return found;
        }
        return null;
    }

    public static void ChangeLayersRecursively(Transform pTransform, int pLayer) => pTransform.Object.Layer = pLayer;

    /// <summary>The local scale that would cancel out the scales of the object's ancestors.</summary>
    public static Vector3 GetGlobalScale(Transform pTransform)
    {
        var scale = pTransform.LocalScale;
        for (var parent = pTransform.Parent; parent is not null; parent = parent.Parent)
            scale /= parent.LocalScale;
        return scale;
    }

    /// <summary>The names from the object up to its root, joined by "@".</summary>
    public static string GetObjectPathName(Transform pTransform) =>
        pTransform.Parent is { } parent ? $"{pTransform.Object.Name}@{GetObjectPathName(parent)}" : pTransform.Object.Name;

    /// <summary>Instantiates the template under the parent and resets its local transform.</summary>
    public static SceneObject AddChild(SceneObject? pParent, SceneObject pTemplate) =>
        pParent is null ? Scenes.Instantiate(pTemplate) : _InstantiateAtParent(pParent.Transform, pTemplate);

    /// <summary>Instantiates the template under the parent and keeps the template's local transform.</summary>
    public static SceneObject AddChildMaintainLocalTran(Transform? pParent, SceneObject pTemplate) =>
        Scenes.Instantiate(pTemplate, pParent);

    private static T _InstantiateAtParent<T>(Transform pParent, T pTemplate) where T : class, INode
    {
        var instance = Scenes.Instantiate(pTemplate, pParent);
        instance.Object.Transform.Place(Vector3.Zero, Quaternion.Identity, Vector3.One);
        return instance;
    }

    /// <summary>Moves the object under the scene's UI root, if the scene has one.</summary>
    public static void SetParentCanvasRoot(SceneObject pObject)
    {
        if (Scenes.Find("CanvasTransRoot") is { } root)
            pObject.Transform.SetParent(root.Transform, keepWorld: false);
    }
}
