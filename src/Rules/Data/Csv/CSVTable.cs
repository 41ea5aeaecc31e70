/*
 * Indexes the rows of a loaded sheet by the text of one column and reads typed cells by row key
 * and column name. Load fills the dictionary that the lookups share, so until it has run they find
 * no row. The Get...Value methods go through _GetRowOrLog, which reports an unknown key, while the
 * TryGet...Value methods go through GetRow and return the caller's default for an unknown key
 * without reporting it.
 */
namespace Climbrace.Rules.Data;

/// <summary>A sheet whose rows are looked up by the text in a key column.</summary>
public sealed class CSVTable
{
    private const int cMinKeyLength = 2; // rows with a shorter key are ignored

    private readonly Dictionary<string, CSVRow> mRows = [];

    /// <summary>Indexes the rows. Throws if a key is missing or duplicated.</summary>
    public void Load(CSVObject pSheet, string pKeyColumnName)
    {
        // Rows are added to whatever the dictionary already holds, so a second call extends the
        // index, and a key repeated across two sheets also throws. Rows indexed before an
        // exception stay in the table.
        for (int i = 0; i < pSheet.RowNum; i++)
        {
            var row = pSheet.GetRow(i);
            string key = row.GetCell(pKeyColumnName)
                ?? throw new InvalidDataException($"{pSheet.aName}[{i}] has no '{pKeyColumnName}'");
            // This test comes before the duplicate check, so short keys may repeat: several rows
            // with the key "" or "A" are skipped, while "A1" is indexed.
            if (key.Length < cMinKeyLength)
                continue;
            if (!mRows.TryAdd(key, row))
            {
                Logger.LogError($"duplicate row key:{key}");
                throw new InvalidDataException($"{pSheet.aName}[{i}] has the {pKeyColumnName} '{key}' of an earlier row");
            }
            // Keeps the row's own prefix delegate and changes only the text passed to it, so that
            // parsing messages name the row by its key.
            row.SetParsingLogPrefix(row.aOnParsingLogPrefixDelegate, key);
        }
    }

    public CSVRow? GetRow(string pRowKey) => mRows.GetValueOrDefault(pRowKey);

    /// <summary>
    /// The fallback after ?? also covers an unknown row, because ?. then yields null even for value
    /// types.
    /// </summary>
    public string GetStringValue(string pRowKey, string pColumn) => _GetRowOrLog(pRowKey)?.GetStringValue(pColumn) ?? "";
    public bool GetBoolValue(string pRowKey, string pColumn) => _GetRowOrLog(pRowKey)?.GetBoolValue(pColumn) ?? false;
    public int GetIntValue(string pRowKey, string pColumn) => _GetRowOrLog(pRowKey)?.GetIntValue(pColumn) ?? 0;
    public float GetFloatValue(string pRowKey, string pColumn) => _GetRowOrLog(pRowKey)?.GetFloatValue(pColumn) ?? 0;
    public int GetCentiIntValue(string pRowKey, string pColumn) => _GetRowOrLog(pRowKey)?.GetCentiIntValue(pColumn) ?? 0;
    public int GetPercentIntValue(string pRowKey, string pColumn) =>
        _GetRowOrLog(pRowKey)?.GetPercentIntValue(pColumn) ?? 0;
    public int GetMilliIntValue(string pRowKey, string pColumn) => _GetRowOrLog(pRowKey)?.GetMilliIntValue(pColumn) ?? 0;
    public Color GetColorValue(string pRowKey, string pColumn) =>
        _GetRowOrLog(pRowKey)?.GetColorValue(pColumn) ?? Color.White;

    public string TryGetStringValue(string pRowKey, string pColumn, string pDefault) =>
        GetRow(pRowKey)?.TryGetStringValue(pColumn, pDefault) ?? pDefault;
    public bool TryGetBoolValue(string pRowKey, string pColumn, bool pDefault) =>
        GetRow(pRowKey)?.TryGetBoolValue(pColumn, pDefault) ?? pDefault;
    public int TryGetIntValue(string pRowKey, string pColumn, int pDefault) =>
        GetRow(pRowKey)?.GetIntValue(pColumn) ?? pDefault;
    public float TryGetFloatValue(string pRowKey, string pColumn, float pDefault) =>
        GetRow(pRowKey)?.TryGetFloatValue(pColumn, pDefault) ?? pDefault;
    public int TryGetCentiIntValue(string pRowKey, string pColumn, int pDefault) =>
        GetRow(pRowKey)?.TryGetCentiIntValue(pColumn, pDefault) ?? pDefault;
    public int TryGetPercentIntValue(string pRowKey, string pColumn, int pDefault) =>
        GetRow(pRowKey)?.TryGetPercentIntValue(pColumn, pDefault) ?? pDefault;
    public int TryGetMilliIntValue(string pRowKey, string pColumn, int pDefault) =>
        GetRow(pRowKey)?.TryGetMilliIntValue(pColumn, pDefault) ?? pDefault;
    public Color TryGetColorValue(string pRowKey, string pColumn, Color pDefault) =>
        GetRow(pRowKey)?.GetColorValue(pColumn) ?? pDefault;

    private CSVRow? _GetRowOrLog(string pRowKey)
    {
        var row = GetRow(pRowKey);
        if (row is null)
            Logger.LogError($"can't find row key:{pRowKey}");
        return row;
    }
}
