namespace Climbrace.Rules.Data;

/// <summary>The diamond price of each of a character's upgrades in order, regardless of the stat they raise.</summary>
public sealed class VuzaUpgradePriceCashSpec(CSVRow pRow, int pIdx) : CSVIndexedSpec(pRow, pIdx, "캐릭터인덱스", "캐릭터이름")
{
    public const int cMaxUpgradeCount = 10;

    public int[] aCash { get; } =
        [.. Enumerable.Range(1, cMaxUpgradeCount).Select(no => pRow.GetIntValue($"{no} 보석개수"))];
    public float[] aProbability { get; } =
        [.. Enumerable.Range(1, cMaxUpgradeCount).Select(no => pRow.GetFloatValue($"{no} 확률"))];
}

public sealed class VuzaUpgradePriceCashSpecTable
    : CSVIndexedTable<VuzaUpgradePriceCashSpecTable, VuzaUpgradePriceCashSpec>
{
    public VuzaUpgradePriceCashSpecTable() : base("UpgradePrice_CASH", "캐릭터인덱스", "캐릭터이름") => Load();

    protected override VuzaUpgradePriceCashSpec _LoadSpec(CSVRow pRow, int pIdx) => new(pRow, pIdx);
}
