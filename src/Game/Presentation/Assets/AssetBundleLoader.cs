namespace Climbrace.Game.Presentation;

/// <summary>The table of asset bundles. A bundle is a resource folder, and its ID is its index in the table.</summary>
public sealed class AssetBundleLoader : Component
{
    public sealed record AssetBundleInfo(string vName)
    {
        public override string ToString() => $"AssetBundle<Name={vName}>";
    }

    public AssetBundleInfo[] vAssetBundleInfos = [];

    public IReadOnlyDictionary<string, int> aAssetBundleIdDictionary => mAssetBundleIdDictionary;

    private readonly Dictionary<string, int> mAssetBundleIdDictionary = [];

    public void SetUp()
    {
        for (int i = 0; i < vAssetBundleInfos.Length; i++)
            mAssetBundleIdDictionary.Add(vAssetBundleInfos[i].vName, i);
    }

    public T? Load<T>(AssetKey pKey) where T : class =>
        Resources.Load<T>(pKey.mBundleId < 0
            ? pKey.aAssetPath
            : $"{vAssetBundleInfos[pKey.mBundleId].vName}/{pKey.aAssetPath}");

    /// <summary>Names the key's bundle for error messages.</summary>
    public string DescribeBundle(AssetKey pKey) =>
        pKey.mBundleId < 0 ? "'Resources'" : $"{vAssetBundleInfos[pKey.mBundleId]}";
}
