using System.Text;

namespace Climbrace.Rules.Data;

/// <summary>
/// Splits a sheet's text into cells. The sheets rely on two quirks: a carriage return at the end of a line adds an
/// empty field, and a field of just two quotes is read literally rather than as an empty string.
/// </summary>
public static class CSVReader
{
    /// <summary>
    /// Splits all lines into a grid indexed [column, row]. Cells beyond the end of a short line are null.
    /// </summary>
    public static string?[,] SplitCsvGrid(string csvText) => _BuildGrid(TextUtil.LoadLines(csvText), 0);

    /// <summary>
    /// Splits the lines below the header into a grid. The header's fields are returned without unescaping.
    /// </summary>
    public static string?[,] SplitCsvGrid(string csvText, int headerRow, out string[] header)
    {
        string[] lines = TextUtil.LoadLines(csvText);
        header = headerRow < lines.Length ? SplitCsvLine(lines[headerRow]) : [];
        return _BuildGrid(lines, headerRow + 1);
    }

    /// <summary>Splits one line into fields, leaving doubled quotes escaped.</summary>
    public static string[] SplitCsvLine(string line)
    {
        var fields = new List<string>();
        int index = 0;
        while (index < line.Length)
        {
            if (line[index] is ',' or '\r' or '\n')
            {
                fields.Add("");
                index++;
                continue;
            }

            int end = _FindClosingQuote(line, index);
            if (end >= 0)
            {
                fields.Add(line[(index + 1)..end]);
                index = end + 1;
            }
            else
            {
                int length = line.AsSpan(index).IndexOfAny(',', '\r', '\n');
                end = length >= 0 ? index + length : line.Length;
                fields.Add(line[index..end]);
                index = end;
            }

            if (index < line.Length && line[index] == ',')
                index++;
        }
        return [.. fields];
    }

    /// <summary>Logs the cells, except the last row and column, which only result from line endings.</summary>
    public static void DebugOutputGrid(string?[,] grid)
    {
        var text = new StringBuilder();
        for (int row = 0; row < grid.GetLength(1) - 1; row++)
        {
            for (int column = 0; column < grid.GetLength(0) - 1; column++)
                text.Append(grid[column, row]).Append('|');
            text.Append('\n');
        }
        Logger.Log(text.ToString());
    }

    /// <summary>The index of the closing quote, or -1 if no quoted field starts at <paramref name="pStart"/>.</summary>
    private static int _FindClosingQuote(string pLine, int pStart)
    {
        if (pLine[pStart] != '"')
            return -1;

        int first = pStart + 1;
        int lastPair = -1;
        int index = first;
        while (index < pLine.Length)
        {
            if (pLine[index] != '"')
            {
                index++;
            }
            else if (index + 1 < pLine.Length && pLine[index + 1] == '"')
            {
                lastPair = index;
                index += 2;
            }
            else
            {
                return index > first ? index : -1;
            }
        }

        // The field is unterminated, so its last doubled quote closes it.
        return lastPair > first ? lastPair : -1;
    }

    private static string?[,] _BuildGrid(string[] pLines, int pFirstLine)
    {
        string[][] fields = Array.ConvertAll(pLines, SplitCsvLine);
        string?[,] grid = new string?[fields.Max(line => line.Length), Math.Max(0, pLines.Length - pFirstLine)];
        for (int row = 0; row < grid.GetLength(1); row++)
        {
            string[] line = fields[pFirstLine + row];
            for (int column = 0; column < line.Length; column++)
                grid[column, row] = line[column].Replace("\"\"", "\"");
        }
        return grid;
    }
}
