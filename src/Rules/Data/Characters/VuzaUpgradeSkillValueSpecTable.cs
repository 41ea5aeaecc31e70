/*
 * Reads the heights of upgraded skills, one spec per row, with level 1 at element 0 and level 2 at
 * element 1. The values go through GetCourseHeightValue, unlike the characters' jump values, which
 * use GetMilliIntValue.
 */
namespace Climbrace.Rules.Data;

/// <summary>The jump height of an upgraded skill.</summary>
public sealed class VuzaUpgradeSkillValueSpec(CSVRow pRow, int pIdx) : CSVIndexedSpec(pRow, pIdx, "스킬 No", "이름")
{
    /// <summary>The heights at upgrade levels 1 and 2.</summary>
    public int[] aUpgradeValue { get; } = [pRow.GetCourseHeightValue("1강화"), pRow.GetCourseHeightValue("2강화")];

    public override string ToString() => $"VuzaUpgradeValueSpec<[{aIdx}] No={aSpecNo} Name={aSpecName}>";
}

public sealed class VuzaUpgradeSkillValueSpecTable
    : CSVIndexedTable<VuzaUpgradeSkillValueSpecTable, VuzaUpgradeSkillValueSpec>
{
    public VuzaUpgradeSkillValueSpecTable() : base("Upgrade_SkillValue", "스킬 No", "이름") => Load();

    protected override VuzaUpgradeSkillValueSpec _LoadSpec(CSVRow pRow, int pIdx) => new(pRow, pIdx);
}
