namespace Climbrace.Rules.Data;

/// <summary>An item that a reward box can contain.</summary>
public sealed class VuzaItemSpec(CSVRow pRow)
{
    public int aId { get; } = pRow.GetIntValue("ID");

    /// <summary>0 is gold, 1 diamonds, everything else an accessory.</summary>
    public int aType { get; } = pRow.GetIntValue("Type");

    public int aMinValue { get; } = pRow.GetIntValue("Value_Min");
    public int aMaxValue { get; } = pRow.GetIntValue("Value_Max");

    /// <summary>The gacha that selects the accessory.</summary>
    public int aAccGachaId { get; } = pRow.GetIntValue("AccGacha_ID");
}

public sealed class VuzaItemSpecTable()
    : CSVKeyedTable<VuzaItemSpecTable, int, VuzaItemSpec>(cCSVTablePath, static row => new(row), static spec => spec.aId)
{
    public const string cCSVTablePath = "ItemCSV";
}
