namespace Climbrace.Rules.Data;

/// <summary>A set of sprites that share a bundle and a path prefix of the form "atlas/name-prefix".</summary>
internal sealed class IconSet(string pBundle, string pPathPrefix)
{
    /// <summary>The sprite's name in its atlas.</summary>
    public string GetName(string pSuffix) => pPathPrefix[(pPathPrefix.IndexOf('/') + 1)..] + pSuffix;

    public AssetKey? GetAssetKey(string pSuffix) => AssetBundleTable.CreateAssetKey(pBundle, pPathPrefix + pSuffix);
}
