namespace Climbrace.Game.Presentation;

/// <summary>
/// Loads and clones what sheets and templates name by bundle and path. The names become a key once; no key gives none in silence,
/// everything else that fails is logged.
/// </summary>
public sealed class AssetManager : Component
{
    private const string cPrefabPathCongfigName = "AssetManagerPath";

    public AssetBundleLoader vAssetBundleLoader = null!;

    private static readonly Global<AssetManager?> sInstance = new(() =>
        ObjectUtil.CreateSingletonComponentObject<AssetManager>(Config.get.GetStringValue(cPrefabPathCongfigName), pIsChildOfSingletonRoot: false));

    public static AssetManager get => sInstance.Value!;
    public static bool valid => sInstance.Exists;

    protected override void OnCreate()
    {
        this.CheckLinks([vAssetBundleLoader]);
        if (sInstance.Claim(this))
            vAssetBundleLoader.SetUp();
    }

    public AssetKey? CreateAssetKey(AssetInfo pAssetInfo) => CreateAssetKey(pAssetInfo.vBundleName, pAssetInfo.vAssetPath);

    /// <summary>None, with an error line, when there is no such bundle. Whether the asset is there shows when it is loaded.</summary>
    public AssetKey? CreateAssetKey(string pBundleName, string pAssetPath) => AssetBundleTable.CreateAssetKey(pBundleName, pAssetPath);

    public T? Load<T>(AssetKey? pKey) where T : class
    {
        if (pKey is null)
            return null;
        var asset = vAssetBundleLoader.Load<T>(pKey);
        if (asset is null)
            Logger.LogError($"can't load asset {pKey} at {vAssetBundleLoader.DescribeBundle(pKey)}");
        return asset;
    }

    public SceneObject? InstantiateObject(AssetKey? pKey) => Load<SceneObject>(pKey) is { } template ? Scenes.Instantiate(template) : null;

    public string? LoadText(AssetKey? pKey) => Load<string>(pKey);

    /// <summary>A clone without the component stays in the scene.</summary>
    public T? InstantiateComponentObject<T>(AssetKey? pKey) where T : Component
    {
        var clone = InstantiateObject(pKey);
        var component = clone?.Get<T>();
        if (clone is not null && component is null)
            Logger.LogError($"can't find component {typeof(T).Name} in asset object {pKey} at {vAssetBundleLoader.DescribeBundle(pKey!)}");
        return component;
    }

    /// <summary>The clone lies under the parent as the template does by itself.</summary>
    public Transform? InstantiateChildObject(AssetKey? pKey, Transform pParent) =>
        Load<SceneObject>(pKey) is { } template ? Scenes.Instantiate(template, pParent).Transform : null;
}

public static class Asset
{
    public static string? LoadText(string pBundleName, string pAssetPath) =>
        AssetManager.get.LoadText(AssetManager.get.CreateAssetKey(pBundleName, pAssetPath));
}
