namespace Climbrace.Rules.Data;

/// <summary>A page of the accessory gacha: a banner and two buttons.</summary>
public sealed class VuzaAccGachaPage(CSVRow pRow)
{
    /// <summary>A button that buys the gacha with the given index.</summary>
    public readonly record struct SubButton(int aGachaIndex, bool aTooltip);

    public int aIndex { get; } = pRow.GetIntValue("Index");
    public bool aIsOn { get; } = pRow.GetIntValue("OnOff") == 1;
    public string aTitleKey { get; } = pRow.GetStringValue("Title");
    public string aDescKey { get; } = pRow.GetStringValue("Desc");
    public string aBanner { get; } = pRow.GetStringValue("Image");

    /// <summary>The discount in percent.</summary>
    public int aDiscount { get; } = pRow.GetIntValue("Discount");

    public SubButton[] aButtons { get; } =
    [
        new(pRow.GetIntValue("Button1"), pRow.GetIntValue("Tooltip1") == 1),
        new(pRow.GetIntValue("Button2"), pRow.GetIntValue("Tooltip2") == 1),
    ];
}

public sealed class VuzaAccGachaPageTable : CSVTableSingleton<VuzaAccGachaPageTable>
{
    public IReadOnlyList<VuzaAccGachaPage> aAccGachaPageList => mAccGachaPageList;

    private readonly List<VuzaAccGachaPage> mAccGachaPageList = [];

    public VuzaAccGachaPageTable() => Load("AccessoryGachaPageCSV", (row, _) => mAccGachaPageList.Add(new(row)));
}
