/*
 * Reads the item balance rows of the sheet and groups them by balance number. The table's
 * constructor passes each row to _LoadSpec, which builds a spec, asks FindFault whether it is
 * usable, and either logs it or appends it to its group. GetSpec then hands out a group, in which
 * one row differs from the next by the height it starts from.
 */
using Climbrace.Game.Foundation;
using Climbrace.Game.Match.Sim;

namespace Climbrace.Game.Data;

/// <summary>Which items lie on a course from one height on, and what they do.</summary>
public sealed class VuzaBalanceItemSpec(CSVRow pRow)
{
    public int aBalanceNo { get; } = pRow.GetIntValue("밸런스");
    public int aHeight { get; } = pRow.GetCourseHeightValue("거리");

    /// <summary>Per 10000 platforms.</summary>
    public int aItemDropProb { get; } = pRow.GetCentiIntValue("아이템 드랍 확률");

    /// <summary>By <see cref="VuzaMapItemType"/>.</summary>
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
    /// <summary>
    /// May equal the maximum, for a fixed gain; FindFault rejects only a maximum below it, such as
    /// 3 with 2.
    /// </summary>
    public int aComboUpMin { get; } = pRow.GetIntValue("콤보 UP 수치 MIN");
    public int aComboUpMax { get; } = pRow.GetIntValue("콤보 UP 수치 MAX");
    public int aComboBoostDurationTime { get; } = pRow.GetMilliIntValue("콤보 부스트 지속 시간");
    public int aComboBoostValue { get; } = pRow.GetIntValue("콤보 부스트 수치");
    public int aBarrierDurationTime { get; } = pRow.GetMilliIntValue("무적 지속 시간");
    public int aJumpBoostDurationTime { get; } = pRow.GetMilliIntValue("점프 부스트 지속 시간");

    /// <summary>Thousandths of the jump speed. The sheet holds the gain in height, which grows with the square of the speed.</summary>
    public int aJumpBoostScale { get; } = (int)(MathF.Sqrt(pRow.GetFloatValue("점프 부스트 성능 ratio")) * 1000);

    /// <summary>
    /// The picked index is cast straight to the enum, so the ratios must be listed in the enum's
    /// order. FindFault lets all ratios be 0 when the drop probability is 0, so draw only from rows
    /// whose probability is above 0.
    /// </summary>
    public VuzaMapItemType GetRandomItemType(SyncRandom pSyncRandom) => (VuzaMapItemType)aItemTypeRatios.Pick(pSyncRandom);

    public static string GetKey(int pBalanceNo, int pHeight) => $"VuzaBalanceItemSpec<[{pBalanceNo}] Height={pHeight}>";

    public override string ToString() => GetKey(aBalanceNo, aHeight);

    /// <summary>Why a race cannot use the row; none when it can.</summary>
    internal string? FindFault() =>
        aItemDropProb > 0 && aItemTypeRatios.aSum < 1 ? "its '발생 비율' must add up to more than 0"
        : aComboUpMax < aComboUpMin ? "'콤보 UP 수치 MAX' is below '콤보 UP 수치 MIN'"
        : null;
}

/// <summary>The items of every balance, in the order of the sheet.</summary>
public sealed class VuzaBalanceItemSpecTable : CSVTableSingleton<VuzaBalanceItemSpecTable>
{
    public const string cCSVTablePath = "BalanceItemTableCSV";

    private readonly Dictionary<int, List<VuzaBalanceItemSpec>> mSpecs = [];

    public VuzaBalanceItemSpecTable() => Load(cCSVTablePath, _LoadSpec);

    /// <summary>
    /// Returns a new array on each call, so a caller can reorder it without touching the table,
    /// though the specs in it are shared. An unknown balance number is logged and gives null.
    /// </summary>
    public VuzaBalanceItemSpec[]? GetSpec(int pBalanceNo)
    {
        if (mSpecs.TryGetValue(pBalanceNo, out var specs))
            return [.. specs];

        Logger.LogError($"VuzaBalanceItemSpec GetSpec, Spec is null, {pBalanceNo}");
        return null;
    }

    private void _LoadSpec(CSVRow pCSVRow, int pRowIdx)
    {
        var spec = new VuzaBalanceItemSpec(pCSVRow);
        if (spec.FindFault() is { } fault)
        {
            // Only this row is skipped. If a balance has no other row, it never gets a list, and
            // GetSpec returns null for it.
            Logger.LogError($"{cCSVTablePath}[{pRowIdx}] is left out: {fault} - {spec}");
            return;
        }

        // The first row of a balance creates its list and stores it in the dictionary and in the
        // local at once. Rows are appended unsorted, and two rows with the same height are both
        // kept.
        if (!mSpecs.TryGetValue(spec.aBalanceNo, out var specs))
            mSpecs[spec.aBalanceNo] = specs = [];
        specs.Add(spec);
    }
}
