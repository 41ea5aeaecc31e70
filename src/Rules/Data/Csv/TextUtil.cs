namespace Climbrace.Rules.Data;

public static class TextUtil
{
    /// <summary>A cell that holds only this character means an empty string. A truly empty cell is an error.</summary>
    public const char cEmptyExcelStringChar = '"';

    /// <summary>
    /// Converts the empty-string marker to "". The caller must check for an empty or missing cell first.
    /// </summary>
    public static string ValidateExcelString(string pText) => IsEmptyMark(pText) ? "" : pText;

    public static bool IsEmptyMark(string? pText) => pText is [cEmptyExcelStringChar];

    /// <summary>Splits at line feeds only; a carriage return remains the last character of its line.</summary>
    public static string[] LoadLines(string pText) => pText.Split('\n');

    public static void DebugWriteLines(string[] pLines)
    {
        for (int i = 0; i < pLines.Length; i++)
            Logger.Log($"[{i}] {pLines[i]}");
    }

    /// <summary>Converts the digits '0' to '9' to the values 0 to 9. Non-ASCII characters are treated as '?'.</summary>
    public static void ConvertStringToSByte(string pText, out sbyte[] oValues) =>
        oValues = [.. pText.Select(character => (sbyte)((char.IsAscii(character) ? character : '?') - '0'))];
}
