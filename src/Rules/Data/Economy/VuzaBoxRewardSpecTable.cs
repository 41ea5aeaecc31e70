/*
 * Describes each timed reward box by its timing, prefab and possible items, and passes the keyed
 * base table the sheet name, a row factory and the box ID as key.
 */
namespace Climbrace.Rules.Data;

/// <summary>One kind of timed reward box.</summary>
public sealed class VuzaBoxRewardSpec(CSVRow pRow)
{
    /// <summary>
    /// Reads Reward_0 to Reward_9 and drops zeros, so list positions can differ from column
    /// numbers: 5, 0, 7 becomes [5, 7].
    /// </summary>
    private const int cRewardCount = 10;

    public int aId { get; } = pRow.GetIntValue("Box_Id");
    public int aBoxPrefabId { get; } = pRow.GetIntValue("Box_Prefab_ID");
    public int aCooltimeSec { get; } = pRow.GetIntValue("Cooltime");
    public int aReduceTimeSec { get; } = pRow.GetIntValue("ReduceTime");

    /// <summary>IDs of <see cref="VuzaItemSpec"/> rows.</summary>
    public List<int> aRewardList { get; } =
        [.. Enumerable.Range(0, cRewardCount).Select(i => pRow.GetIntValue($"Reward_{i}")).Where(id => id != 0)];
}

public sealed class VuzaBoxRewardSpecTable()
    : CSVKeyedTable<VuzaBoxRewardSpecTable, int, VuzaBoxRewardSpec>(
        cCSVTablePath, static row => new(row), static spec => spec.aId)
{
    public const string cCSVTablePath = "BoxRewardCSV";
}
