namespace Climbrace.Rules.Data;

/// <summary>The gold price of each of a character's upgrades in order, regardless of the stat they raise.</summary>
public sealed class VuzaUpgradePriceGoldSpec(CSVRow pRow, int pIdx) : CSVIndexedSpec(pRow, pIdx, "캐릭터인덱스", "캐릭터이름")
{
    public const int cMaxUpgradeCount = 10;

    public int[] aGold { get; } =
        [.. Enumerable.Range(1, cMaxUpgradeCount).Select(no => pRow.GetIntValue($"{no} 골드가격"))];
    public float[] aProbability { get; } =
        [.. Enumerable.Range(1, cMaxUpgradeCount).Select(no => pRow.GetFloatValue($"{no} 확률"))];
}

public sealed class VuzaUpgradePriceGoldSpecTable
    : CSVIndexedTable<VuzaUpgradePriceGoldSpecTable, VuzaUpgradePriceGoldSpec>
{
    public VuzaUpgradePriceGoldSpecTable() : base("UpgradePrice_GOLDCSV", "캐릭터인덱스", "캐릭터이름") => Load();

    protected override VuzaUpgradePriceGoldSpec _LoadSpec(CSVRow pRow, int pIdx) => new(pRow, pIdx);
}
