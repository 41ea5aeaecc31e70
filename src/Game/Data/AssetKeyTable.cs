namespace Climbrace.Game.Data;

/// <summary>
/// Maps names to asset keys, using a sheet that is itself an asset. Keys are created on first use, or all at once by
/// <see cref="LoadAllAssetKey"/>.
/// </summary>
public sealed class AssetKeyTable
{
    private readonly Dictionary<string, CSVRow> mNameToRow = []; // source rows for keys that are created on demand
    private readonly Dictionary<string, AssetKey> mAssetKeys = [];

    public void Load(string pTableBundle, string pCSVTablePath, bool pIsPreLoadAll)
    {
        foreach (var row in CSVObject.LoadSheet(pCSVTablePath, Asset.LoadText(pTableBundle, pCSVTablePath)))
            if (row.TryStringValue("AssetKey", out string name) && !mNameToRow.TryAdd(name, row))
                Logger.LogError($"{nameof(AssetKeyTable)}[{name}] duplicate Name");
        if (pIsPreLoadAll)
            LoadAllAssetKey();
    }

    /// <summary>Creates every key and releases the sheet's rows.</summary>
    public void LoadAllAssetKey()
    {
        Logger.LogWarning($"LoadAllAssetKey() is called - {nameof(AssetKeyTable)}");
        foreach (string name in mNameToRow.Keys)
            FindAssetKey(name);
        mNameToRow.Clear();
    }

    public AssetKey? FindAssetKey(string pAssetKeyName)
    {
        if (mAssetKeys.TryGetValue(pAssetKeyName, out var key))
            return key;
        if (!mNameToRow.TryGetValue(pAssetKeyName, out var row))
        {
            Logger.LogError($"can't find asset key name({pAssetKeyName}) - {nameof(AssetKeyTable)}");
            return null;
        }

        key = AssetManager.get.CreateAssetKey(row.GetStringValue("AssetBundle"), row.GetStringValue("AssetPath"));
        if (key is not null)
            mAssetKeys.Add(pAssetKeyName, key);
        return key;
    }
}
