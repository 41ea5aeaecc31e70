namespace Climbrace.Rules.Data;

/// <summary>The stat ranks and gauges that the character screens show. Gauges are in percent of the full bar.</summary>
public sealed class VuzaUpgradeUISpec(CSVRow pRow, int pIdx) : CSVIndexedSpec(pRow, pIdx, "캐릭터인덱스", "캐릭터이름")
{
    public enum StatRank { C, CPlus, B, BPlus, A, APlus, S, SPlus, Count }
    public enum FactorType { Jump, Spring, SkillA, SkillB, Delay }

    public StatRank aJumpRank { get; } = VuzaUpgradeUISpecTable.ParseStatRank(pRow.GetStringValue("점프력 랭크"));
    public StatRank aSpringRank { get; } = VuzaUpgradeUISpecTable.ParseStatRank(pRow.GetStringValue("스프링 탄성 랭크"));
    public StatRank aSkillRank { get; } = VuzaUpgradeUISpecTable.ParseStatRank(pRow.GetStringValue("스킬 랭크"));

    // Each gauge array holds the fill at upgrade levels 0, 1 and 2.
    public float aJumpMaxGauge { get; } = pRow.GetFloatValue("점프력 랭크 MAX 게이지 %");
    public float[] aJumpGauge { get; } = _ReadGauge(pRow, "점프력 랭크 시작 게이지 %", "점프력 강화1 게이지 도착점", "점프력 강화2 게이지 도착점");
    public float aSpringMaxGauge { get; } = pRow.GetFloatValue("스프링 탄성 MAX 게이지 %");
    public float[] aSpringGauge { get; } = _ReadGauge(pRow, "스프링 탄성 시작게이지 %", "스프링 탄성1강화 게이지 도착점", "스프링 탄성2강화 게이지 도착점");
    public float aSkillAMaxGauge { get; } = pRow.GetFloatValue("스킬A MAX 게이지%");
    public float[] aSkillAGauge { get; } = _ReadGauge(pRow, "스킬A 시작게이지%", "스킬A 강화1", "스킬A 강화2");
    public float aSkillBMaxGauge { get; } = pRow.GetFloatValue("스킬B MAX 게이지%");
    public float[] aSkillBGauge { get; } = _ReadGauge(pRow, "스킬B 시작게이지%", "스킬B 강화1", "스킬B 강화2");
    public float aDelayMaxGauge { get; } = pRow.GetFloatValue("재도약 딜레이 MAX 게이지%");
    public float[] aDelayGauge { get; } = _ReadGauge(pRow, "재도약 딜레이 향상 게이지%", "재도약 강화1", "재도약 강화2");

    private static float[] _ReadGauge(CSVRow pRow, params string[] pColumns) =>
        Array.ConvertAll(pColumns, pRow.GetFloatValue);
}

public sealed class VuzaUpgradeUISpecTable : CSVIndexedTable<VuzaUpgradeUISpecTable, VuzaUpgradeUISpec>
{
    public VuzaUpgradeUISpecTable() : base("Upgrade_UICSV", "캐릭터인덱스", "캐릭터이름") => Load();

    /// <summary>Parses a rank by its exact name. Logs an error and returns S for an unknown name.</summary>
    public static VuzaUpgradeUISpec.StatRank ParseStatRank(string pToken) =>
        SpecValues.ParseName(pToken, "token", VuzaUpgradeUISpec.StatRank.S);

    protected override VuzaUpgradeUISpec _LoadSpec(CSVRow pRow, int pIdx) => new(pRow, pIdx);
}
