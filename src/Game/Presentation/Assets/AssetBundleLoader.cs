namespace Climbrace.Game.Presentation;

/// <summary>The table of asset bundles. A bundle is a resource folder or its archive; its ID is its index.</summary>
public sealed partial class AssetBundleLoader : Component
{
    /// <param name="vUrl">The archive's file name on the bundle server.</param>
    /// <param name="vVersion">A cached archive is reused until this changes.</param>
    public sealed record AssetBundleInfo(string vName, string vUrl = "", int vVersion = 0)
    {
        public override string ToString() => $"AssetBundle<Name={vName} Url={vUrl} vVersion={vVersion}>";
    }

    public AssetBundleInfo[] vAssetBundleInfos = [];

    public bool aIsResourceMode { get; private set; }

    private AssetArchive?[] mAssetBundles = [];

    public void SetUp(bool pIsResourceMode)
    {
        aIsResourceMode = pIsResourceMode;
        mAssetBundles = new AssetArchive?[vAssetBundleInfos.Length];
    }

    public T? Load<T>(AssetKey pKey) where T : class
    {
        if (pKey.mBundleId < 0)
            return Resources.Load<T>(pKey.aAssetPath);
        // Templates are code, so no archive can hold them.
        return aIsResourceMode || typeof(T).IsAssignableTo(typeof(INode))
            ? Resources.Load<T>($"{vAssetBundleInfos[pKey.mBundleId].vName}/{pKey.aAssetPath}")
            : mAssetBundles[pKey.mBundleId]?.Load<T>(pKey.aAssetPath);
    }

    /// <summary>Names the key's bundle for error messages.</summary>
    public string DescribeBundle(AssetKey pKey) =>
        pKey.mBundleId < 0 ? "'Resources'" : $"{vAssetBundleInfos[pKey.mBundleId]}";
}
