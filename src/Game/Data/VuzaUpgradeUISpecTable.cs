namespace Climbrace.Game.Data;

/// <summary>How the character screens show the upgrades of a character.</summary>
public sealed class VuzaUpgradeUISpec(CSVRow pRow, int pIdx) : CSVIndexedSpec(pRow, pIdx, "캐릭터인덱스", "캐릭터이름");

public sealed class VuzaUpgradeUISpecTable : CSVIndexedTable<VuzaUpgradeUISpecTable, VuzaUpgradeUISpec>
{
    public VuzaUpgradeUISpecTable() : base("Upgrade_UICSV", "캐릭터인덱스", "캐릭터이름") => Load();

    protected override VuzaUpgradeUISpec _LoadSpec(CSVRow pRow, int pIdx) => new(pRow, pIdx);
}
