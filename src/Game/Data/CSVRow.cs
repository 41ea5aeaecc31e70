using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Climbrace.Game.Foundation;

namespace Climbrace.Game.Data;

/// <summary>
/// One data row of a sheet. A bad cell never stops a load: it costs one error line and reads as a default.
/// <c>Get...</c> demands a value, <c>TryGet...</c> has a default for an empty one, <c>Try...</c> also tells whether there was one.
/// </summary>
public sealed class CSVRow
{
    /// <summary>Makes the beginning of a row's error lines from the row's label.</summary>
    public delegate string OnParsingLogPrefixDelegate(string pRowInfo);

    private delegate bool Parser<T>(string pText, out T oValue);

    private readonly Dictionary<string, int> mColumns;
    private readonly string?[,] mGrid;
    private readonly int mRow;

    public OnParsingLogPrefixDelegate? aOnParsingLogPrefixDelegate { get; set; }
    public string aRowInfo { get; private set; } = "";

    internal CSVRow(Dictionary<string, int> pColumns, string?[,] pGrid, int pRow)
    {
        mColumns = pColumns;
        mGrid = pGrid;
        mRow = pRow;
    }

    /// <summary>Labels the row, so that its error lines say where they come from.</summary>
    public void SetParsingLogPrefix(OnParsingLogPrefixDelegate? pOnParsingLogPrefix, string pRowInfo)
    {
        aOnParsingLogPrefixDelegate = pOnParsingLogPrefix;
        aRowInfo = pRowInfo;
    }

    /// <summary>The cell as it is; none when the sheet lacks the column or the line ended before it.</summary>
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

    public bool TryGetBoolValue(string pColumn, bool pDefault)
    {
        if (GetCell(pColumn) is { } cell)
            return _ParseFlag(pColumn, cell) ?? pDefault;
        _LogMissing(pColumn);
        return pDefault;
    }

    public bool TryBoolValue(string pColumn, out bool oValue, bool pDefault = false)
    {
        oValue = pDefault;
        if (!_IsFilled(pColumn, out string? cell))
            return false;
        bool? flag = _ParseFlag(pColumn, cell);
        oValue = flag ?? false;
        return flag.HasValue;
    }

    public int GetIntValue(string pColumn) => _GetNumber<int>(pColumn, _ParseInt);
    public bool TryIntValue(string pColumn, out int oValue, int pDefault = 0) => _TryNumber(pColumn, out oValue, pDefault, _ParseInt);

    /// <summary>The only getter that takes its default in silence, even when the sheet lacks the column.</summary>
    public int TryGetIntValue(string pColumn, int pDefault) =>
        string.IsNullOrEmpty(GetCell(pColumn)) ? pDefault : _TryGetNumber(pColumn, pDefault, _ParseInt);

    public float GetFloatValue(string pColumn) => _GetNumber<float>(pColumn, _ParseFloat);
    public float TryGetFloatValue(string pColumn, float pDefault) => _TryGetNumber(pColumn, pDefault, _ParseFloat);
    public bool TryFloatValue(string pColumn, out float oValue, float pDefault = 0) => _TryNumber(pColumn, out oValue, pDefault, _ParseFloat);

    /// <summary>In hundredths.</summary>
    public int GetCentiIntValue(string pColumn) => _GetNumber<int>(pColumn, _ParseCenti);
    public int TryGetCentiIntValue(string pColumn, int pDefault) => _TryGetNumber(pColumn, pDefault, _ParseCenti);
    public bool TryCentiIntValue(string pColumn, out int oValue, int pDefault = 0) => _TryNumber(pColumn, out oValue, pDefault, _ParseCenti);

    /// <summary>A fraction, in percent.</summary>
    public int GetPercentIntValue(string pColumn) => GetCentiIntValue(pColumn);
    public int TryGetPercentIntValue(string pColumn, int pDefault) => TryGetCentiIntValue(pColumn, pDefault);
    public bool TryPercentIntValue(string pColumn, out int oValue, int pDefault = 0) => TryCentiIntValue(pColumn, out oValue, pDefault);

    /// <summary>In thousandths: seconds become milliseconds, world units course coordinates.</summary>
    public int GetMilliIntValue(string pColumn) => _GetNumber<int>(pColumn, _ParseMilli);
    public int TryGetMilliIntValue(string pColumn, int pDefault) => _TryGetNumber(pColumn, pDefault, _ParseMilli);
    public bool TryMilliIntValue(string pColumn, out int oValue, int pDefault = 0) => _TryNumber(pColumn, out oValue, pDefault, _ParseMilli);

    /// <summary>The pieces between upright bars, empty ones too; none when there is no cell.</summary>
    public string[]? GetStringSplitValue(string pColumn)
    {
        if (GetCell(pColumn) is { } cell)
            return cell.Split('|');
        _LogMissing(pColumn);
        return null;
    }

    // An absent cell counts as a bad number here, a missing column as missing.
    private T _GetNumber<T>(string pColumn, Parser<T> pParse) where T : struct
    {
        if (!mColumns.ContainsKey(pColumn))
        {
            _LogMissing(pColumn);
            return default;
        }

        string cell = GetCell(pColumn) ?? "";
        if (pParse(cell, out T value))
            return value;
        _LogInvalid(pColumn, cell);
        return default;
    }

    private T _TryGetNumber<T>(string pColumn, T pDefault, Parser<T> pParse)
    {
        _TryNumber(pColumn, out T value, pDefault, pParse);
        return value;
    }

    private bool _TryNumber<T>(string pColumn, out T oValue, T pDefault, Parser<T> pParse)
    {
        oValue = pDefault;
        if (!_IsFilled(pColumn, out string? cell))
            return false;
        if (pParse(cell, out oValue))
            return true;
        _LogInvalid(pColumn, cell);
        oValue = pDefault;
        return false;
    }

    private static bool _ParseInt(string pText, out int oValue) =>
        int.TryParse(pText, NumberStyles.Integer, CultureInfo.InvariantCulture, out oValue);

    private static bool _ParseFloat(string pText, out float oValue) =>
        float.TryParse(pText, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out oValue) && float.IsFinite(oValue);

    private static bool _ParseCenti(string pText, out int oValue) => _ParseScaled(pText, 100, out oValue);
    private static bool _ParseMilli(string pText, out int oValue) => _ParseScaled(pText, 1000, out oValue);

    private static bool _ParseScaled(string pText, float pScale, out int oValue)
    {
        bool parsed = _ParseFloat(pText, out float value);
        value = MathF.Round(value * pScale, MidpointRounding.ToEven);
        oValue = (int)value;
        return parsed && value is >= int.MinValue and < int.MaxValue; // as a float the upper limit is 2^31
    }

    private bool? _ParseFlag(string pColumn, string pCell)
    {
        switch (pCell.ToLowerInvariant())
        {
            case "true":
                return true;
            case "false":
                return false;
            case var other:
                _LogInvalid(pColumn, other);
                return null;
        }
    }

    /// <summary>False for the mark of an empty text, too, but without a line: that is how a sheet leaves a value out.</summary>
    private bool _IsFilled(string pColumn, [NotNullWhen(true)] out string? oCell) => _HasText(pColumn, out oCell) && !TextUtil.IsEmptyMark(oCell);

    private bool _HasText(string pColumn, [NotNullWhen(true)] out string? oCell)
    {
        oCell = GetCell(pColumn);
        if (!string.IsNullOrEmpty(oCell))
            return true;
        _LogMissing(pColumn);
        return false;
    }

    private void _LogMissing(string pColumn) => Logger.LogError($"{_GetParsingLogPrefix()} can't find column '{pColumn}'");
    private void _LogInvalid(string pColumn, string pText) => Logger.LogError($"{_GetParsingLogPrefix()} invalid {pColumn}:'{pText}'");

    private string _GetParsingLogPrefix() =>
        aOnParsingLogPrefixDelegate?.Invoke(aRowInfo) ?? (aRowInfo.Length == 0 ? "CSVRow parsing log:" : $"CSVRow[{aRowInfo}]");
}
