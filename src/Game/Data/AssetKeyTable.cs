namespace Climbrace.Game.Data;

/// <summary>Assets by a name of their own, from a sheet that is an asset itself. A key is made when it is first asked for, or all at once.</summary>
public sealed class AssetKeyTable
{
    private readonly Dictionary<string, CSVRow> mNameToRow = []; // those without a key yet
    private readonly Dictionary<string, AssetKey> mAssetKeys = [];

    public void Load(string pTableBundle, string pCSVTablePath, bool pIsPreLoadAll)
    {
        foreach (var row in CSVObject.LoadSheet(pCSVTablePath, Asset.LoadText(pTableBundle, pCSVTablePath)))
            if (row.TryStringValue("AssetKey", out string name) && !mNameToRow.TryAdd(name, row))
                Logger.LogError($"{nameof(AssetKeyTable)}[{name}] duplicate Name");
        if (pIsPreLoadAll)
            LoadAllAssetKey();
    }

    /// <summary>Afterwards the sheet is no longer held.</summary>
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
