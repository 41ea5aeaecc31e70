namespace Climbrace.Game.Foundation;

/// <summary>Makes, places and finds scene objects.</summary>
public static class ObjectUtil
{
    private const string cSingletonRootObjectName = "_Singletons";

    /// <summary>
    /// The component that a manager's <c>get</c> makes on its first use, from the template at the path.
    /// Under the common root an existing one is found again.
    /// </summary>
    public static T? CreateSingletonComponentObject<T>(string pPath, bool pIsChildOfSingletonRoot) where T : Component
    {
        SceneObject? root = null;
        if (pIsChildOfSingletonRoot)
        {
            root = Scenes.Find(cSingletonRootObjectName);
            if (root is null)
                Scenes.Keep(root = Scenes.Place(new SceneObject(cSingletonRootObjectName)));
            else if (FindChild<T>(root.Transform, pIsRecursive: false) is { } present)
                return present;
        }

        var made = ResourceUtil.InstantiateComponentObject<T>(pPath);
        if (made is null)
            return null;
        if (root is not null)
            made.Transform.SetParent(root.Transform, keepWorld: true);
        made.Object.Name = GetSingletonName<T>();
        return made;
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

    public static T InstantiateComponentObject<T>(T pTemplate, Transform pParent) where T : Component => _PutOn(pParent, pTemplate);

    /// <summary>The component of an object in the scene, or else of a new one from the template.</summary>
    public static T FindOrInstantiateComponentObject<T>(string pScenePath, T pTemplate) where T : Component
    {
        var item = Scenes.Find(pScenePath);
        if (item?.Get<T>() is { } found)
            return found;
        if (item is not null)
            Logger.LogError($"can't find component {typeof(T).Name} in the scene object \"{pScenePath}\"");
        return Scenes.Instantiate(pTemplate);
    }

    /// <summary>The first component among the children; with their descendants, each child comes before the next.</summary>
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

    /// <summary>The scale that gives an object the size of its own scale in spite of its parents'.</summary>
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

    /// <summary>A new object from the template at the parent's own place.</summary>
    public static SceneObject AddChild(SceneObject? pParent, SceneObject pTemplate) =>
        pParent is null ? Scenes.Instantiate(pTemplate) : _PutOn(pParent.Transform, pTemplate);

    /// <summary>A new object from the template that keeps the template's own place, now seen from the parent.</summary>
    public static SceneObject AddChildMaintainLocalTran(Transform? pParent, SceneObject pTemplate) => Scenes.Instantiate(pTemplate, pParent);

    private static T _PutOn<T>(Transform pParent, T pTemplate) where T : class, INode
    {
        var made = Scenes.Instantiate(pTemplate, pParent);
        made.Object.Transform.Place(Vector3.Zero, Quaternion.Identity, Vector3.One);
        return made;
    }

    /// <summary>Moves an object to the scene's interface, where there is one.</summary>
    public static void SetParentCanvasRoot(SceneObject pObject)
    {
        if (Scenes.Find("CanvasTransRoot") is { } root)
            pObject.Transform.SetParent(root.Transform, keepWorld: false);
    }
}
