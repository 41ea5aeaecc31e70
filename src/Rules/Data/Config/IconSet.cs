namespace Climbrace.Rules.Data;

/// <summary>Sprites of one kind: they share a bundle and the beginning of their path, which is an atlas and, after a slash, of a name.</summary>
internal sealed class IconSet(string pBundle, string pPathPrefix)
{
    /// <summary>The sprite's name in its atlas.</summary>
    public string GetName(string pSuffix) => pPathPrefix[(pPathPrefix.IndexOf('/') + 1)..] + pSuffix;

    public AssetKey? GetAssetKey(string pSuffix) => AssetBundleTable.CreateAssetKey(pBundle, pPathPrefix + pSuffix);
}
