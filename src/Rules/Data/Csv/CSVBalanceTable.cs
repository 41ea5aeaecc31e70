namespace Climbrace.Rules.Data;

/// <summary>A balance row: course generation settings for one balance number, from a given height upwards.</summary>
public abstract class CSVBalanceSpec<T>(CSVRow pRow) where T : CSVBalanceSpec<T>
{
    public int aBalanceNo { get; } = pRow.GetIntValue("밸런스");
    public int aHeight { get; } = pRow.GetCourseHeightValue("거리");

    public static string GetKey(int pBalanceNo, int pHeight) => $"{typeof(T).Name}<[{pBalanceNo}] Height={pHeight}>";

    public override string ToString() => GetKey(aBalanceNo, aHeight);

    /// <summary>Returns the reason why the row is unusable, or null if it is valid.</summary>
    internal abstract string? Validate();
}

/// <summary>The valid rows of all balance numbers, in sheet order.</summary>
public abstract class CSVBalanceTable<T, TSpec> : CSVTableSingleton<T>
    where T : CSVBalanceTable<T, TSpec>, new()
    where TSpec : CSVBalanceSpec<TSpec>
{
    protected readonly List<TSpec> mSpecs = [];

    protected CSVBalanceTable(string pCSVTablePath, Func<CSVRow, TSpec> pReadRow) => Load(pCSVTablePath, (row, rowIdx) =>
    {
        var spec = pReadRow(row);
        if (spec.Validate() is { } error)
            Logger.LogError($"{pCSVTablePath}[{rowIdx}] is left out: {error} - {spec}");
        else
            mSpecs.Add(spec);
    });

    /// <summary>If several rows have the same balance number and height, the last one wins.</summary>
    public TSpec? GetSpec(int pBalanceNo, int pHeight)
    {
        var spec = mSpecs.FindLast(spec => spec.aBalanceNo == pBalanceNo && spec.aHeight == pHeight);
        if (spec is null)
            Logger.LogError(
                $"{typeof(TSpec).Name} GetSpec, Spec is null, {CSVBalanceSpec<TSpec>.GetKey(pBalanceNo, pHeight)}");
        return spec;
    }
}
