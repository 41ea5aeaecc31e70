namespace Climbrace.Rules.Data;

/// <summary>The bundles that sheets can name. A bundle is a content folder, and its id is its index here.</summary>
public static class AssetBundleTable
{
    private static readonly string[] cNames = ["Prefabs0", "Images0", "Sounds0"];

    public static IReadOnlyList<string> aNames => cNames;

    /// <summary>Logs an error and returns null for an unknown bundle. The asset path is not checked.</summary>
    public static AssetKey? CreateAssetKey(string pBundleName, string pAssetPath)
    {
        int id = Array.IndexOf(cNames, pBundleName);
        if (id >= 0)
            return new(id, pAssetPath);
        Logger.LogError($"invalid asset bundle name:'{pBundleName}' for '{pAssetPath}'");
        return null;
    }
}
