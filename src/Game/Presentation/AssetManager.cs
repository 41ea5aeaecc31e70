using Climbrace.Game.Data;
using Climbrace.Game.Foundation;
using Climbrace.Host;

namespace Climbrace.Game.Presentation;

/// <summary>Turns the names of bundles and paths, as sheets and scenes hold them, into keys.</summary>
public sealed class AssetManager : Component
{
    private const string cPrefabPathCongfigName = "AssetManagerPath";

    public AssetBundleLoader vAssetBundleLoader = null!;

    private static readonly Global<AssetManager> sInstance = new(() =>
        Resources.Load<AssetManager>(Config.get.GetStringValue(cPrefabPathCongfigName)) is { } template ? Scenes.Instantiate(template) : null);

    public static AssetManager get => sInstance.Value!;
    public static bool valid => sInstance.Exists;

    protected override void OnCreate()
    {
        if (sInstance.Claim(this))
            vAssetBundleLoader.SetUp();
    }

    /// <summary>None, with an error line, when there is no such bundle. Whether the asset is there shows when it is loaded.</summary>
    public AssetKey? CreateAssetKey(string pBundleName, string pAssetPath)
    {
        if (vAssetBundleLoader.aAssetBundleIdDictionary.TryGetValue(pBundleName, out int id))
            return new(id, pAssetPath);
        Logger.LogError($"invalid asset bundle name:'{pBundleName}' for '{pAssetPath}'");
        return null;
    }
}
