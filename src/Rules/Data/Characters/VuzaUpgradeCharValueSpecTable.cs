/*
 * Reads upgrade values for each character from one sheet row into arrays indexed by level minus
 * one, so element 0 belongs to level 1 and element 1 to level 2. Constructing the table loads the
 * sheet, and _LoadSpec turns a row into a spec.
 */
namespace Climbrace.Rules.Data;

/// <summary>The values that replace a character's base values at upgrade levels 1 and 2.</summary>
public sealed class VuzaUpgradeCharValueSpec(CSVRow pRow, int pIdx) : CSVIndexedSpec(pRow, pIdx, "캐릭터인덱스", "캐릭터이름")
{
    /// <summary>How long a character holds still around a jump, in milliseconds.</summary>
    public readonly record struct JumpDelayFactor(
        int aHoldMoveDelayOnJumping, int aHoldMoveDelayOnLanding, float aLandAnimationSpeedScale);

    public int[] aJumpValue { get; } = [pRow.GetMilliIntValue("점프력 강화1"), pRow.GetMilliIntValue("점프력 강화2")];
    public int[] aSpringValue { get; } = [pRow.GetMilliIntValue("스프링1강화"), pRow.GetMilliIntValue("스프링2강화")];
    public JumpDelayFactor[] aDelayValue { get; } = [_ReadDelay(pRow, 1), _ReadDelay(pRow, 2)];

    public override string ToString() => $"VuzaUpgradeValueSpec<[{aIdx}] No={aSpecNo} Name={aSpecName}>";

    /// <summary>
    /// The column names end in a space and the level, so they must match the sheet headers exactly.
    /// The sheet gives a speed factor and its reciprocal is kept: a factor of 2 becomes a scale of
    /// 0.5.
    /// </summary>
    private static JumpDelayFactor _ReadDelay(CSVRow pRow, int pLevel) => new(
        pRow.GetMilliIntValue($"HoldMoveDelayOnJumping {pLevel}"),
        pRow.GetMilliIntValue($"HoldMoveDelayOnLanding {pLevel}"),
        1 / pRow.GetFloatValue($"LandAnimationSpeedFactor {pLevel}"));
}

public sealed class VuzaUpgradeCharValueSpecTable
    : CSVIndexedTable<VuzaUpgradeCharValueSpecTable, VuzaUpgradeCharValueSpec>
{
    public VuzaUpgradeCharValueSpecTable() : base("Upgrade_ValueCSV", "캐릭터인덱스", "캐릭터이름") => Load();

    protected override VuzaUpgradeCharValueSpec _LoadSpec(CSVRow pRow, int pIdx) => new(pRow, pIdx);
}
