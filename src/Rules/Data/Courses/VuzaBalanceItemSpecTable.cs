using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Data;

/// <summary>The items that spawn from a given height upwards, and their effects.</summary>
public sealed class VuzaBalanceItemSpec(CSVRow pRow) : CSVBalanceSpec<VuzaBalanceItemSpec>(pRow)
{
    /// <summary>The probability that a platform has an item, out of 10,000.</summary>
    public int aItemDropProb { get; } = pRow.GetCentiIntValue("아이템 드랍 확률");

    /// <summary>The frequency of each item, indexed by <see cref="VuzaMapItemType"/>.</summary>
    public Ratios aItemTypeRatios { get; } = new(
        pRow.GetIntValue("스프링 발생 비율"),
        pRow.GetIntValue("슬로우 발생 비율"),
        pRow.GetIntValue("콤보 UP 발생 비율"),
        pRow.GetIntValue("콤보 부스트 발생 비율"),
        pRow.GetIntValue("무적 발생 비율"),
        pRow.GetIntValue("점프 부스트 발생 비율"));

    public int aSpringDurationTime { get; } = pRow.GetMilliIntValue("스프링 지속 시간");
    public int aSpringChangeRange { get; } = pRow.GetCourseHeightValue("스프링 변화 범위");
    public int aSlowDurationTime { get; } = pRow.GetMilliIntValue("슬로우 지속 시간");
    public int aSlowSpeedDownScale { get; } = pRow.GetMilliIntValue("슬로우 성능 ratio");
    public int aComboUpMin { get; } = pRow.GetIntValue("콤보 UP 수치 MIN");
    public int aComboUpMax { get; } = pRow.GetIntValue("콤보 UP 수치 MAX");
    public int aComboBoostDurationTime { get; } = pRow.GetMilliIntValue("콤보 부스트 지속 시간");
    public int aComboBoostValue { get; } = pRow.GetIntValue("콤보 부스트 수치");
    public int aBarrierDurationTime { get; } = pRow.GetMilliIntValue("무적 지속 시간");
    public int aJumpBoostDurationTime { get; } = pRow.GetMilliIntValue("점프 부스트 지속 시간");

    /// <summary>
    /// The jump speed scale in thousandths. The sheet gives the height scale, which is the square of the speed scale.
    /// </summary>
    public int aJumpBoostScale { get; } = (int)(MathF.Sqrt(pRow.GetFloatValue("점프 부스트 성능 ratio")) * 1000);

    public VuzaMapItemType GetRandomItemType(SyncRandom pSyncRandom) =>
        (VuzaMapItemType)aItemTypeRatios.Pick(pSyncRandom);

    internal override string? Validate() =>
        aItemDropProb > 0 && aItemTypeRatios.aSum < 1 ? "its '발생 비율' must add up to more than 0"
        : aComboUpMax < aComboUpMin ? "'콤보 UP 수치 MAX' is below '콤보 UP 수치 MIN'"
        : null;
}

public sealed class VuzaBalanceItemSpecTable()
    : CSVBalanceTable<VuzaBalanceItemSpecTable, VuzaBalanceItemSpec>(cCSVTablePath, static row => new(row))
{
    public const string cCSVTablePath = "BalanceItemTableCSV";

    public VuzaBalanceItemSpec[]? GetSpec(int pBalanceNo)
    {
        var specs = mSpecs.FindAll(spec => spec.aBalanceNo == pBalanceNo);
        if (specs.Count > 0)
            return [.. specs];

        Logger.LogError($"VuzaBalanceItemSpec GetSpec, Spec is null, {pBalanceNo}");
        return null;
    }
}
