namespace Climbrace.Rules.Data;

/// <summary>One possible result of a random box. The server rolls the result.</summary>
public sealed class VuzaRandomBoxSpec(CSVRow pRow)
{
    public int aIdx { get; } = pRow.GetIntValue("index");
    public int aKindBox { get; } = pRow.GetIntValue("kindbox");

    /// <summary>0 for the first purchase, greater than 0 for all later ones.</summary>
    public int aPlayCount { get; } = pRow.GetIntValue("play_count");
    public int aGrade { get; } = pRow.GetIntValue("grade");
    public int aProbability { get; } = pRow.GetIntValue("probability");
    public int aGoldCount { get; } = pRow.GetIntValue("gold_count");
    public int aDiamondCount { get; } = pRow.GetIntValue("diamond_count");

    public override string ToString() => $"VuzaRandomBoxSpec[{aIdx}]";
}

public sealed class VuzaRandomBoxSpecTable : CSVIndexedTable<VuzaRandomBoxSpecTable, VuzaRandomBoxSpec>
{
    public VuzaRandomBoxSpecTable() : base("RandomBox", "index") => Load();

    protected override VuzaRandomBoxSpec _LoadSpec(CSVRow pRow, int pIdx) => new(pRow);
}
