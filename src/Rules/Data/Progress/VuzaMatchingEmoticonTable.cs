/*
 * Reads, for each trigger, the chance that a bot reacts, the delay range and the chance of each
 * emoticon, and keys these specs by the trigger.
 */
namespace Climbrace.Rules.Data;

/// <summary>When a bot shows which emoticon. Probabilities are in percent, delays in milliseconds.</summary>
public sealed class VuzaMatchingEmoticonSpec(CSVRow pRow)
{
    /// <summary>
    /// The sheet's Index cell is cast to this enum, so the order of the members matters: 0 is
    /// PlayStart and 3 is BotGameOver.
    /// </summary>
    public enum InvokeType { PlayStart, SlowSnap, UserGameOver, BotGameOver }

    private const int cEmoticonCount = 5;

    public InvokeType aType { get; } = (InvokeType)pRow.GetIntValue("Index");
    /// <summary>
    /// The cell holds a fraction, so 0.25 becomes 25.
    /// </summary>
    public int aInvokePercent { get; } = _GetPercent(pRow, "사용 확률");
    public int aMinTime { get; } = pRow.GetIntValue("Min_Time");
    public int aMaxTime { get; } = pRow.GetIntValue("Max_Time");
    public int[] aEmoticonPercent { get; } =
        [.. Enumerable.Range(0, cEmoticonCount).Select(i => _GetPercent(pRow, $"Emoticon_{i:D2}"))];

    // Truncates instead of rounding: 0.53 gives 52.
    private static int _GetPercent(CSVRow pRow, string pColumn) => (int)(pRow.GetFloatValue(pColumn) * 100);
}

public sealed class VuzaMatchingEmoticonTable()
    : CSVKeyedTable<VuzaMatchingEmoticonTable, VuzaMatchingEmoticonSpec.InvokeType, VuzaMatchingEmoticonSpec>(
        cCSVTablePath, static row => new(row), static spec => spec.aType)
{
    public const string cCSVTablePath = "Matching_EmoticonCSV";
}
