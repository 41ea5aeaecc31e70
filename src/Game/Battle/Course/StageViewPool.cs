namespace Climbrace.Game.Battle;

/// <summary>Inactive course views, keyed by template path. No view is destroyed during a race.</summary>
public sealed class StageViewPool<T> where T : Component
{
    private readonly Dictionary<string, Stack<T>> mPoolingStackDictionary = [];

    /// <summary>Activates a pooled or new view under the parent. Returns null if the template is missing.</summary>
    public T? Take(AssetKey? pAssetKey, Transform pParent)
    {
        if (pAssetKey is null)
            return null;
        if (!_Find(pAssetKey.aAssetPath).TryPop(out var view))
            view = AssetManager.get.InstantiateComponentObject<T>(pAssetKey);
        if (view is null)
            return null;
        if (view.Transform.Parent != pParent)
            view.Transform.SetParent(pParent, keepWorld: false);
        view.Object.Active = true;
        return view;
    }

    public void Return(T pView, string pAssetPath)
    {
        pView.Object.Active = false;
        _Find(pAssetPath).Push(pView);
    }

    public void PreCreate(AssetKey? pAssetKey, int pCount, Transform pParent)
    {
        if (AssetManager.get.Load<SceneObject>(pAssetKey) is not { } template)
            return;
        for (int i = 0; i < pCount; i++)
            if (ObjectUtil.AddChildMaintainLocalTran(pParent, template).Get<T>() is { } view)
                Return(view, pAssetKey!.aAssetPath);
    }

    private Stack<T> _Find(string pAssetPath)
    {
        if (!mPoolingStackDictionary.TryGetValue(pAssetPath, out var pool))
            mPoolingStackDictionary[pAssetPath] = pool = [];
        return pool;
    }
}
