using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Climbrace.Rules.Data;

/// <summary>
/// One data row of a sheet. An invalid cell never aborts loading: it logs an error and yields a default value.
/// <c>Get...</c> requires a value, <c>TryGet...</c> takes a default for an empty cell, and <c>Try...</c> also returns
/// whether the cell had a value.
/// </summary>
public sealed class CSVRow
{
    /// <summary>Builds the prefix of a row's error messages from the row's label.</summary>
    public delegate string OnParsingLogPrefixDelegate(string pRowInfo);

    private delegate bool Parser<T>(string pText, out T oValue);

    public OnParsingLogPrefixDelegate? aOnParsingLogPrefixDelegate { get; set; }
    public string aRowInfo { get; private set; } = "";

    /// <summary>The raw cells by column name.</summary>
    public IReadOnlyDictionary<string, string?> aValueDictionary =>
        mColumns.ToDictionary(column => column.Key, column => mGrid[column.Value, mRow]);

    private readonly Dictionary<string, int> mColumns;
    private readonly string?[,] mGrid;
    private readonly int mRow;

    internal CSVRow(Dictionary<string, int> pColumns, string?[,] pGrid, int pRow)
    {
        mColumns = pColumns;
        mGrid = pGrid;
        mRow = pRow;
    }

    /// <summary>Labels the row so that its error messages identify it.</summary>
    public void SetParsingLogPrefix(OnParsingLogPrefixDelegate? pOnParsingLogPrefix, string pRowInfo)
    {
        aOnParsingLogPrefixDelegate = pOnParsingLogPrefix;
        aRowInfo = pRowInfo;
    }

    /// <summary>The raw cell, or null if the sheet has no such column or the line is too short.</summary>
    public string? GetCell(string pColumn) => mColumns.TryGetValue(pColumn, out int column) ? mGrid[column, mRow] : null;

    public string GetStringValue(string pColumn) => TryGetStringValue(pColumn, "");

    public string TryGetStringValue(string pColumn, string pDefault) =>
        _HasText(pColumn, out string? cell) ? TextUtil.ValidateExcelString(cell) : pDefault;

    public bool TryStringValue(string pColumn, out string oValue, string pDefault = "")
    {
        bool filled = _IsFilled(pColumn, out string? cell);
        oValue = filled ? cell! : pDefault;
        return filled;
    }

    public bool GetBoolValue(string pColumn) => TryGetBoolValue(pColumn, false);
    public bool TryGetBoolValue(string pColumn, bool pDefault) =>
        _Read(pColumn, GetCell(pColumn)?.ToLowerInvariant(), pDefault, _ParseFlag);

    public bool TryBoolValue(string pColumn, out bool oValue, bool pDefault = false)
    {
        oValue = pDefault;
        return _IsFilled(pColumn, out string? cell)
            && _TryParse(pColumn, cell.ToLowerInvariant(), out oValue, false, _ParseFlag);
    }

    public int GetIntValue(string pColumn) => _GetNumber<int>(pColumn, _ParseInt);
    public bool TryIntValue(string pColumn, out int oValue, int pDefault = 0) =>
        _TryNumber(pColumn, out oValue, pDefault, _ParseInt);

    /// <summary>Unlike the other getters, returns the default without logging, even if the column is missing.</summary>
    public int TryGetIntValue(string pColumn, int pDefault) =>
        string.IsNullOrEmpty(GetCell(pColumn)) ? pDefault : _TryGetNumber(pColumn, pDefault, _ParseInt);

    public float GetFloatValue(string pColumn) => _GetNumber<float>(pColumn, _ParseFloat);
    public float TryGetFloatValue(string pColumn, float pDefault) => _TryGetNumber(pColumn, pDefault, _ParseFloat);
    public bool TryFloatValue(string pColumn, out float oValue, float pDefault = 0) =>
        _TryNumber(pColumn, out oValue, pDefault, _ParseFloat);

    /// <summary>Reads a decimal number as hundredths: 1.5 gives 150.</summary>
    public int GetCentiIntValue(string pColumn) => _GetNumber<int>(pColumn, _ParseCenti);
    public int TryGetCentiIntValue(string pColumn, int pDefault) => _TryGetNumber(pColumn, pDefault, _ParseCenti);
    public bool TryCentiIntValue(string pColumn, out int oValue, int pDefault = 0) =>
        _TryNumber(pColumn, out oValue, pDefault, _ParseCenti);

    /// <summary>Reads a fraction as a percentage: 0.5 gives 50.</summary>
    public int GetPercentIntValue(string pColumn) => GetCentiIntValue(pColumn);
    public int TryGetPercentIntValue(string pColumn, int pDefault) => TryGetCentiIntValue(pColumn, pDefault);
    public bool TryPercentIntValue(string pColumn, out int oValue, int pDefault = 0) =>
        TryCentiIntValue(pColumn, out oValue, pDefault);

    /// <summary>
    /// Reads a decimal number as thousandths, converting seconds to ms or world units to course coordinates.
    /// </summary>
    public int GetMilliIntValue(string pColumn) => _GetNumber<int>(pColumn, _ParseMilli);
    public int TryGetMilliIntValue(string pColumn, int pDefault) => _TryGetNumber(pColumn, pDefault, _ParseMilli);
    public bool TryMilliIntValue(string pColumn, out int oValue, int pDefault = 0) =>
        _TryNumber(pColumn, out oValue, pDefault, _ParseMilli);

    /// <summary>Reads two integers separated by a comma.</summary>
    public CoordXZ GetCoordValue(string pColumn) => _Read<CoordXZ>(pColumn, GetCell(pColumn), default, _ParseCoord);

    /// <summary>Reads two decimal numbers separated by a comma and multiplies them by the scale's X and Z.</summary>
    public CoordXZ GetCoordValue(string pColumn, Vector3 pScale) =>
        _Read<CoordXZ>(pColumn, GetCell(pColumn), default,
            (string text, out CoordXZ coord) => _ParseCoord(text, pScale, out coord));

    public bool TryCoordValue(string pColumn, out CoordXZ oValue, CoordXZ pDefault = default)
    {
        oValue = pDefault;
        return _IsFilled(pColumn, out string? cell) && _TryParse(pColumn, cell, out oValue, default, _ParseCoord);
    }

    public bool TryCoordValue(string pColumn, Vector3 pScale, out CoordXZ oValue, CoordXZ pDefault = default)
    {
        oValue = pDefault;
        return _IsFilled(pColumn, out string? cell)
            && _TryParse(pColumn, cell, out oValue, default,
                (string text, out CoordXZ coord) => _ParseCoord(text, pScale, out coord));
    }

    /// <summary>Reads "r^g^b" or "r^g^b^a" with channels from 0 to 255.</summary>
    public Color GetColorValue(string pColumn) => _Read(pColumn, GetCell(pColumn), Color.White, _ParseColor);

    /// <summary>Splits the cell at '|', keeping empty entries. Returns null if the cell is missing.</summary>
    public string[]? GetStringSplitValue(string pColumn)
    {
        if (GetCell(pColumn) is { } cell)
            return cell.Split('|');
        _LogMissing(pColumn);
        return null;
    }

    private static bool _ParseFlag(string pText, out bool oValue)
    {
        oValue = pText == "true";
        return oValue || pText == "false";
    }

    private static bool _ParseInt(string pText, out int oValue) =>
        int.TryParse(pText, NumberStyles.Integer, CultureInfo.InvariantCulture, out oValue);

    private static bool _ParseFloat(string pText, out float oValue) =>
        float.TryParse(pText, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out oValue)
            && float.IsFinite(oValue);

    private static bool _ParseCenti(string pText, out int oValue) => _ParseScaled(pText, 100, out oValue);
    private static bool _ParseMilli(string pText, out int oValue) => _ParseScaled(pText, 1000, out oValue);

    private static bool _ParseScaled(string pText, float pScale, out int oValue)
    {
        bool parsed = _ParseFloat(pText, out float value);
        value = MathF.Round(value * pScale, MidpointRounding.ToEven);
        oValue = (int)value;
        return parsed && value is >= int.MinValue and < int.MaxValue; // MaxValue rounds up to 2^31 as a float
    }

    private static bool _ParseCoord(string pText, out CoordXZ oValue)
    {
        oValue = default;
        return pText.Split(',') is [var x, var z] && _ParseInt(x, out oValue.x) && _ParseInt(z, out oValue.z);
    }

    private static bool _ParseCoord(string pText, Vector3 pScale, out CoordXZ oValue)
    {
        oValue = default;
        if (pText.Split(',') is not [var left, var right]
            || !_ParseFloat(left, out float x)
            || !_ParseFloat(right, out float z))
            return false;
        oValue = new((int)(pScale.X * x), (int)(pScale.Z * z));
        return true;
    }

    private static bool _ParseColor(string pText, out Color oValue)
    {
        oValue = default;
        string[] pieces = pText.Split('^');
        int alpha = 255;
        if (pieces.Length < 3
            || !_ParseInt(pieces[0], out int red)
            || !_ParseInt(pieces[1], out int green)
            || !_ParseInt(pieces[2], out int blue)
            || pieces.Length > 3 && !_ParseInt(pieces[3], out alpha))
            return false;
        oValue = ColorUtil.Color4ub(red, green, blue, alpha);
        return true;
    }

    // A cell beyond the end of a short line is reported as an invalid number, not as a missing column.
    private T _GetNumber<T>(string pColumn, Parser<T> pParse) where T : struct =>
        _Read(pColumn, mColumns.ContainsKey(pColumn) ? GetCell(pColumn) ?? "" : null, default, pParse);

    private T _TryGetNumber<T>(string pColumn, T pDefault, Parser<T> pParse)
    {
        _TryNumber(pColumn, out var value, pDefault, pParse);
        return value;
    }

    private bool _TryNumber<T>(string pColumn, out T oValue, T pDefault, Parser<T> pParse)
    {
        oValue = pDefault;
        return _IsFilled(pColumn, out string? cell) && _TryParse(pColumn, cell, out oValue, pDefault, pParse);
    }

    private T _Read<T>(string pColumn, string? pCell, T pFallback, Parser<T> pParse)
    {
        if (pCell is null)
        {
            _LogMissing(pColumn);
            return pFallback;
        }
        _TryParse(pColumn, pCell, out var value, pFallback, pParse);
        return value;
    }

    private bool _TryParse<T>(string pColumn, string pCell, out T oValue, T pFallback, Parser<T> pParse)
    {
        if (pParse(pCell, out oValue))
            return true;
        _LogInvalid(pColumn, pCell);
        oValue = pFallback;
        return false;
    }

    /// <summary>
    /// Whether the cell has a value. The empty-string marker gives false without an error, because sheets use it to
    /// omit a value.
    /// </summary>
    private bool _IsFilled(string pColumn, [NotNullWhen(true)] out string? oCell) =>
        _HasText(pColumn, out oCell) && !TextUtil.IsEmptyMark(oCell);

    private bool _HasText(string pColumn, [NotNullWhen(true)] out string? oCell)
    {
        oCell = GetCell(pColumn);
        if (!string.IsNullOrEmpty(oCell))
            return true;
        _LogMissing(pColumn);
        return false;
    }

    /// <summary>Returns the result of a lookup, logging the cell that held the reference if the result is null.</summary>
    public T? LogUnlessFound<T>(string pColumn, T? pFound) where T : class
    {
        if (pFound is null)
            _LogInvalid(pColumn, GetCell(pColumn));
        return pFound;
    }

    private void _LogInvalid(string pColumn, string? pCell) =>
        Logger.LogError($"{_GetParsingLogPrefix()} invalid {pColumn}:'{pCell}'");

    private void _LogMissing(string pColumn) =>
        Logger.LogError($"{_GetParsingLogPrefix()} can't find column '{pColumn}'");

    private string _GetParsingLogPrefix() =>
        aOnParsingLogPrefixDelegate?.Invoke(aRowInfo)
            ?? (aRowInfo.Length == 0 ? "CSVRow parsing log:" : $"CSVRow[{aRowInfo}]");
}
