using System.Globalization;

namespace Climbrace.Rules.Data;

/// <summary>
/// A sheet of settings with one named row per setting and up to ten values per row. A missing row throws, because it
/// means that the sheet does not match this version of the program.
/// </summary>
public class ConfigSheet
{
    private const int cValueCount = 10;

    private readonly string mTableName;
    private readonly string mOwnerName;
    private readonly CSVTable mTable = new();

    public ConfigSheet(string pTableName, string pOwnerName)
    {
        mTableName = pTableName;
        mOwnerName = pOwnerName;
        mTable.Load(CSVObject.LoadSheet(pTableName), "Name");
    }

    public string GetStringValue(string pRowName, int pIdx = 0) =>
        _GetRow(pRowName).GetStringValue(_GetColumn(pRowName, pIdx));
    public bool GetBoolValue(string pRowName, int pIdx = 0) =>
        _GetRow(pRowName).GetBoolValue(_GetColumn(pRowName, pIdx));
    public int GetIntValue(string pRowName, int pIdx = 0) => _GetRow(pRowName).GetIntValue(_GetColumn(pRowName, pIdx));
    public float GetFloatValue(string pRowName, int pIdx = 0) =>
        _GetRow(pRowName).GetFloatValue(_GetColumn(pRowName, pIdx));
    public int GetMilliIntValue(string pRowName, int pIdx = 0) =>
        _GetRow(pRowName).GetMilliIntValue(_GetColumn(pRowName, pIdx));
    public int GetCentiIntValue(string pRowName, int pIdx = 0) =>
        _GetRow(pRowName).GetCentiIntValue(_GetColumn(pRowName, pIdx));

    /// <summary>Parses integers separated by '|'. An invalid entry is logged and ends the list.</summary>
    public List<int> GetSplitList(string pRowName, int pIdx = 0)
    {
        var numbers = new List<int>();
        foreach (string piece in _GetRow(pRowName).GetStringSplitValue(_GetColumn(pRowName, pIdx)) ?? [])
        {
            if (piece.Length == 0)
                continue;
            if (!int.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number))
            {
                Logger.LogError("INT PARSE ERROR!");
                break;
            }
            numbers.Add(number);
        }
        return numbers;
    }

    private CSVRow _GetRow(string pRowName)
    {
        if (mTable.GetRow(pRowName) is { } row)
            return row;
        Logger.LogError($"can't find row: {pRowName} - {mOwnerName}");
        throw new InvalidDataException($"{mTableName} has no row '{pRowName}'");
    }

    private string _GetColumn(string pRowName, int pIdx) =>
        pIdx is >= 0 and < cValueCount
            ? $"Value{pIdx}"
            : throw new InvalidDataException($"{mTableName}[{pRowName}] cannot have a value {pIdx}");
}
