namespace Climbrace.Rules.Data;

public static class TextUtil
{
    /// <summary>A cell that holds only this character is an empty text; a truly empty cell is a fault.</summary>
    public const char cEmptyExcelStringChar = '"';

    /// <summary>The text that a cell means. An empty or absent cell has none and must be asked for before.</summary>
    public static string ValidateExcelString(string pText) => IsEmptyMark(pText) ? "" : pText;

    public static bool IsEmptyMark(string? pText) => pText is [cEmptyExcelStringChar];

    /// <summary>Only the line feed parts lines; a carriage return stays the last character of its line.</summary>
    public static string[] LoadLines(string pText) => pText.Split('\n');

    public static void DebugWriteLines(string[] pLines)
    {
        for (int i = 0; i < pLines.Length; i++)
            Logger.Log($"[{i}] {pLines[i]}");
    }

    /// <summary>The digits 0 to 9 become the numbers 0 to 9. What is not ASCII counts as a question mark.</summary>
    public static void ConvertStringToSByte(string pText, out sbyte[] oValues) =>
        oValues = [.. pText.Select(letter => (sbyte)((char.IsAscii(letter) ? letter : '?') - '0'))];
}
