namespace Climbrace.Rules.Data;

/// <summary>
/// A table whose rows are looked up by number, name or index. For a duplicate number or name the first row wins; rows
/// that lack either are skipped. With a balance column, the table holds the rows of one balance number, falling back to
/// 0 if that number has no rows.
/// </summary>
public abstract class CSVIndexedTable<T, TSpec>(
    string pCSVTablePath, string pSpecNoColumn, string? pSpecNameColumn = null, string? pBalanceNoColumn = null)
    : CSVTableSingleton<T>
    where T : CSVIndexedTable<T, TSpec>, new()
    where TSpec : class
{
    private readonly record struct Entry(CSVRow Row, int BalanceNo, int SpecNo, string SpecName);

    public int aBalanceNo { get; private set; }
    public IReadOnlyList<TSpec> aSpecs { get; private set; } = [];
    public int aSpecCount => aSpecs.Count;

    private readonly Dictionary<int, TSpec?> mNoToSpec = [];
    private readonly Dictionary<string, TSpec?> mNameToSpec = [];

    public void LoadBalance(int pBalanceNo)
    {
        aBalanceNo = pBalanceNo;
        Load();
    }

    /// <summary>Reloads the sheet. Specs that callers already hold stay valid.</summary>
    public void Load()
    {
        var entries = _ReadEntries();
        if (!entries.Exists(entry => entry.BalanceNo == aBalanceNo))
            aBalanceNo = 0;

        mNoToSpec.Clear();
        mNameToSpec.Clear();
        var specs = new List<TSpec>();
        aSpecs = specs;
        foreach (var (row, balanceNo, specNo, specName) in entries)
        {
            if (balanceNo != aBalanceNo || !_TryReserve(specNo, specName))
                continue;
            if (_LoadSpec(row, specs.Count) is { } spec)
            {
                specs.Add(spec);
                mNoToSpec[specNo] = mNameToSpec[specName] = spec;
            }
            else
            {
                mNoToSpec.Remove(specNo);
                mNameToSpec.Remove(specName);
            }
        }
    }

    public TSpec? FindSpec(int pSpecNo)
    {
        var spec = mNoToSpec.GetValueOrDefault(pSpecNo);
        if (spec is null)
            Logger.LogError($"can't find pSpecNo:{pSpecNo} - {typeof(T).Name}");
        return spec;
    }

    public TSpec? FindSpec(string pSpecName)
    {
        var spec = TryFindSpec(pSpecName);
        if (spec is null)
            Logger.LogError($"can't find pSpecName:{pSpecName} - {typeof(T).Name}");
        return spec;
    }

    /// <summary>Returns null for an unknown name, without logging an error.</summary>
    public TSpec? TryFindSpec(string pSpecName) => mNameToSpec.GetValueOrDefault(pSpecName);

    public TSpec GetSpecByIdx(int pSpecIdx) => aSpecs[pSpecIdx];

    /// <summary>
    /// Creates a row's spec. Returning null skips the row and frees its number and name for a later row.
    /// </summary>
    protected abstract TSpec? _LoadSpec(CSVRow pRow, int pIdx);

    private List<Entry> _ReadEntries()
    {
        var entries = new List<Entry>();
        foreach (var row in CSVObject.LoadSheet(pCSVTablePath))
        {
            int balanceNo = 0;
            if (pBalanceNoColumn is not null && !row.TryIntValue(pBalanceNoColumn, out balanceNo))
                continue;
            if (!row.TryIntValue(pSpecNoColumn, out int specNo))
                continue;
            string specName = $"{specNo}";
            if (pSpecNameColumn is not null && !row.TryStringValue(pSpecNameColumn, out specName))
                continue;
            row.SetParsingLogPrefix(row.aOnParsingLogPrefixDelegate, specName);
            entries.Add(new(row, balanceNo, specNo, specName));
        }
        return entries;
    }

    // The number stays reserved even if the row is then rejected for a duplicate name.
    private bool _TryReserve(int pSpecNo, string pSpecName)
    {
        if (!mNoToSpec.TryAdd(pSpecNo, null))
        {
            Logger.LogError($"{typeof(T).Name}[{pSpecNo}] duplicate SpecNo '{pSpecNo}'");
            return false;
        }

        if (!mNameToSpec.TryAdd(pSpecName, null))
        {
            Logger.LogError($"{typeof(T).Name}[{pSpecNo}] duplicate Name '{pSpecName}'");
            return false;
        }
        return true;
    }
}
