namespace Climbrace.Game.Presentation;

/// <summary>
/// Loads and instantiates assets by key. A null key returns null silently; every other failure is logged.
/// </summary>
public sealed class AssetManager : Component
{
    public enum FileServerType { Ftp, Ftp_test, Local, Local_test }

    private const string cPrefabPathCongfigName = "AssetManagerPath";
    private const string cCacheVersionKey = "cCacheVersionKey";

    public AssetBundleLoader vAssetBundleLoader = null!;

    /// <summary>Reads assets from the content folder, as the game does, instead of from downloaded bundles.</summary>
    public bool vIsResourceMode = true;

    /// <summary>Selects one of the four bundle folders below.</summary>
    public FileServerType vFileServerType;

    // The remote folders are HTTP addresses; the local ones are relative to the program's directory.
    public string vFtpFileServerUrl = "";
    public string vFtpFileServerUrl_test = "";
    public string vLocalFileServerUrl = "/../AssetBundles/";
    public string vLocalFileServerUrl_test = "/../AssetBundles_test/";

    public bool vIsCleanCache;

    /// <summary>Changing it discards every cached bundle once.</summary>
    public int vCacheVersion = 1;

    private static readonly Global<AssetManager?> sInstance = new(() =>
        ObjectUtil.CreateSingletonComponentObject<AssetManager>(
            Config.get.GetStringValue(cPrefabPathCongfigName), pIsChildOfSingletonRoot: false));

    public static AssetManager get => sInstance.Value!;
    public static bool valid => sInstance.Exists;

    protected override void OnCreate()
    {
        this.CheckLinks([vAssetBundleLoader]);
        if (sInstance.Claim(this))
            vAssetBundleLoader.SetUp(vIsResourceMode);
    }

    /// <summary>Fetches every bundle, unless in resource mode. See <see cref="AssetBundleLoader.Load"/>.</summary>
    public IEnumerator LoadAssetBundles(AssetBundleLoader.OnLoadingDelegate? pOnLoading)
    {
        if (Preferences.GetInt(cCacheVersionKey) != vCacheVersion)
        {
            AssetBundleLoader.ClearCache();
            Preferences.SetInt(cCacheVersionKey, vCacheVersion);
        }
        if (vAssetBundleLoader.aIsResourceMode)
            yield break;

        string localRoot = AssetBundleLoader.cFileScheme + AppContext.BaseDirectory;
        string serverUrl = vFileServerType switch
        {
            FileServerType.Ftp => vFtpFileServerUrl,
            FileServerType.Ftp_test => vFtpFileServerUrl_test,
            FileServerType.Local => localRoot + vLocalFileServerUrl,
            _ => localRoot + vLocalFileServerUrl_test,
        };
        yield return vAssetBundleLoader.Load(serverUrl, pOnLoading, vIsCleanCache);
    }

    public AssetKey? CreateAssetKey(AssetInfo pAssetInfo) =>
        CreateAssetKey(pAssetInfo.vBundleName, pAssetInfo.vAssetPath);

    /// <summary>
    /// Returns null and logs an error for an unknown bundle. The asset's path is only checked on loading.
    /// </summary>
    public AssetKey? CreateAssetKey(string pBundleName, string pAssetPath) =>
        AssetBundleTable.CreateAssetKey(pBundleName, pAssetPath);

    public T? Load<T>(AssetKey? pKey) where T : class
    {
        if (pKey is null)
            return null;
        var asset = vAssetBundleLoader.Load<T>(pKey);
        if (asset is null)
            Logger.LogError($"can't load asset {pKey} at {vAssetBundleLoader.DescribeBundle(pKey)}");
        return asset;
    }

    public SceneObject? InstantiateObject(AssetKey? pKey) =>
        Load<SceneObject>(pKey) is { } template ? Scenes.Instantiate(template) : null;

    public string? LoadText(AssetKey? pKey) => Load<string>(pKey);

    /// <summary>If the instance lacks the component, it stays in the scene and null is returned.</summary>
    public T? InstantiateComponentObject<T>(AssetKey? pKey) where T : Component
    {
        var clone = InstantiateObject(pKey);
        var component = clone?.Get<T>();
        if (clone is not null && component is null)
            Logger.LogError($"can't find component {typeof(T).Name} in asset object {pKey} "
                + $"at {vAssetBundleLoader.DescribeBundle(pKey!)}");
        return component;
    }

    /// <summary>The instance keeps the template's local position, rotation and scale.</summary>
    public Transform? InstantiateChildObject(AssetKey? pKey, Transform pParent) =>
        Load<SceneObject>(pKey) is { } template ? Scenes.Instantiate(template, pParent).Transform : null;
}

public static class Asset
{
    public static string? LoadText(string pBundleName, string pAssetPath) =>
        AssetManager.get.LoadText(AssetManager.get.CreateAssetKey(pBundleName, pAssetPath));
}
