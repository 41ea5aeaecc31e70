using System.Text;

namespace Climbrace.Rules.Data;

/// <summary>
/// Splits a sheet's text into cells. The sheets are written for exactly this scan: a carriage return at the end of a line gives one more,
/// empty field, and two quotes alone are a text of two quotes, not an empty one.
/// </summary>
public static class CSVReader
{
    /// <summary>All lines; cells are indexed [column, row], and those that their line did not reach are absent.</summary>
    public static string?[,] SplitCsvGrid(string csvText) => _BuildGrid(TextUtil.LoadLines(csvText), 0);

    /// <summary>The lines below the header row, whose fields come back as they are written.</summary>
    public static string?[,] SplitCsvGrid(string csvText, int headerRow, out string[] header)
    {
        string[] lines = TextUtil.LoadLines(csvText);
        header = headerRow < lines.Length ? SplitCsvLine(lines[headerRow]) : [];
        return _BuildGrid(lines, headerRow + 1);
    }

    /// <summary>The fields of one line, doubled quotes still doubled.</summary>
    public static string[] SplitCsvLine(string line)
    {
        var fields = new List<string>();
        int at = 0;
        while (at < line.Length)
        {
            if (line[at] is ',' or '\r' or '\n')
            {
                fields.Add("");
                at++;
                continue;
            }

            int end = _FindClosingQuote(line, at);
            if (end >= 0)
            {
                fields.Add(line[(at + 1)..end]);
                at = end + 1;
            }
            else
            {
                end = line.AsSpan(at).IndexOfAny(',', '\r', '\n') is var length and >= 0 ? at + length : line.Length;
                fields.Add(line[at..end]);
                at = end;
            }

            if (at < line.Length && line[at] == ',')
                at++;
        }
        return [.. fields];
    }

    /// <summary>Logs the cells, without the last row and column: those are only the ends of lines and text.</summary>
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

    /// <summary>Where the quoted field that begins here ends, or -1 when none begins here.</summary>
    private static int _FindClosingQuote(string pLine, int pStart)
    {
        if (pLine[pStart] != '"')
            return -1;

        int first = pStart + 1;
        int lastPair = -1;
        int at = first;
        while (at < pLine.Length)
        {
            if (pLine[at] != '"')
            {
                at++;
            }
            else if (at + 1 < pLine.Length && pLine[at + 1] == '"')
            {
                lastPair = at;
                at += 2;
            }
            else
            {
                return at > first ? at : -1;
            }
        }

        // Nothing closes the field, so its last doubled quote does.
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
