namespace Climbrace.Rules.Data;

/// <summary>How the courses of one balance number go on from one height on.</summary>
public abstract class CSVBalanceSpec<T>(CSVRow pRow) where T : CSVBalanceSpec<T>
{
    public int aBalanceNo { get; } = pRow.GetIntValue("밸런스");
    public int aHeight { get; } = pRow.GetCourseHeightValue("거리");

    public static string GetKey(int pBalanceNo, int pHeight) => $"{typeof(T).Name}<[{pBalanceNo}] Height={pHeight}>";

    public override string ToString() => GetKey(aBalanceNo, aHeight);

    /// <summary>Why no race can use the row; none when one can.</summary>
    internal abstract string? FindFault();
}

/// <summary>The rows of every balance that a race can use, in the order of the sheet.</summary>
public abstract class CSVBalanceTable<T, TSpec> : CSVTableSingleton<T>
    where T : CSVBalanceTable<T, TSpec>, new()
    where TSpec : CSVBalanceSpec<TSpec>
{
    protected readonly List<TSpec> mSpecs = [];

    protected CSVBalanceTable(string pCSVTablePath, Func<CSVRow, TSpec> pReadRow) => Load(pCSVTablePath, (row, rowIdx) =>
    {
        var spec = pReadRow(row);
        if (spec.FindFault() is { } fault)
            Logger.LogError($"{pCSVTablePath}[{rowIdx}] is left out: {fault} - {spec}");
        else
            mSpecs.Add(spec);
    });

    /// <summary>Of several rows for one height the last one holds.</summary>
    public TSpec? GetSpec(int pBalanceNo, int pHeight)
    {
        var spec = mSpecs.FindLast(spec => spec.aBalanceNo == pBalanceNo && spec.aHeight == pHeight);
        if (spec is null)
            Logger.LogError($"{typeof(TSpec).Name} GetSpec, Spec is null, {CSVBalanceSpec<TSpec>.GetKey(pBalanceNo, pHeight)}");
        return spec;
    }
}
