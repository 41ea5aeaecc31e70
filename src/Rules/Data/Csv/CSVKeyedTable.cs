namespace Climbrace.Rules.Data;

/// <summary>A table whose rows are looked up by a key. For a duplicate key the last row wins.</summary>
public abstract class CSVKeyedTable<T, TKey, TSpec> : CSVTableSingleton<T>
    where T : CSVKeyedTable<T, TKey, TSpec>, new()
    where TKey : notnull
    where TSpec : class
{
    protected readonly Dictionary<TKey, TSpec> mSpecs = [];

    protected CSVKeyedTable(string pCSVTablePath, Func<CSVRow, TSpec> pReadRow, Func<TSpec, TKey> pGetKey) =>
        Load(pCSVTablePath, (row, _) =>
        {
            var spec = pReadRow(row);
            mSpecs[pGetKey(spec)] = spec;
        });

    public TSpec? GetSpec(TKey pKey) => mSpecs.GetValueOrDefault(pKey);
}
