/*
 * Builds costume specs from sheet rows, pairing a bundle column with a path column for each asset
 * key. Problems with the icon are logged but do not stop the row, so the spec still exists and its
 * users must handle null keys and names. Constructing the table loads the sheet.
 */
namespace Climbrace.Rules.Data;

/// <summary>
/// A character's name and appearance on each screen. A fully upgraded character wears its special costume.
/// </summary>
public sealed class VuzaUpgradeCostumeSpec : CSVIndexedSpec
{
    public string aLabelKey { get; }
    public AssetKey? aStagePrefabAssetKey { get; }
    public AssetKey? aLobbyPrefabAssetKey { get; }
    public AssetKey? aDummyPrefabAssetKey { get; }
    public AssetKey? aMatchingPrefabAssetKey { get; }
    public AssetKey? aIconAssetKey { get; }

    /// <summary>The icon's sprite name within its atlas.</summary>
    public string? aIconName { get; }

    public VuzaUpgradeCostumeSpec(CSVRow pRow, int pIdx) : base(pRow, pIdx, "코스튬인덱스", "이름")
    {
        aLabelKey = pRow.GetStringValue("레이블 키");
        aStagePrefabAssetKey = pRow.GetAssetKeyValue("게임 프리팹 번들", "게임 프리팹 경로");
        aLobbyPrefabAssetKey = pRow.GetAssetKeyValue("로비 프리팹 번들", "로비 프리팹 경로");
        aDummyPrefabAssetKey = pRow.GetAssetKeyValue("로비 더미 번들", "로비 더미 경로");
        aMatchingPrefabAssetKey = pRow.GetAssetKeyValue("매칭 프리팹 번들", "매칭 프리팹 경로");
        aIconAssetKey = pRow.GetAssetKeyValue("아이콘 번들", "아이콘 경로");
        // Only the icon's key is checked here; the prefab keys may be null without a message from
        // this constructor.
        if (aIconAssetKey is null)
            Logger.LogError($"can't find character icon of {aSpecName}");

        // The path is read again because the sprite name comes from the path alone. The two icon
        // checks are independent, so one row can log both errors.
        string iconPath = pRow.GetStringValue("아이콘 경로");
        aIconName = SpecValues.GetSpriteName(iconPath);
        if (aIconName is null)
            Logger.LogError($"invalid character icon path - {iconPath}");
    }
}

public sealed class VuzaUpgradeCostumeSpecTable : CSVIndexedTable<VuzaUpgradeCostumeSpecTable, VuzaUpgradeCostumeSpec>
{
    public VuzaUpgradeCostumeSpecTable() : base("Upgrade_Costume", "코스튬인덱스", "이름") => Load();

    protected override VuzaUpgradeCostumeSpec _LoadSpec(CSVRow pRow, int pIdx) => new(pRow, pIdx);
}
