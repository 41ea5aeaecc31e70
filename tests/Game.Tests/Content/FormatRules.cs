/*
 * Checks the sheets' raw files and cell values and yields one message per violation, so an empty
 * sequence means that the rule holds. Files compares the file names with the known sheets and
 * inspects encoding and line ends, Cells checks each sheet against the column types declared for
 * its kind, and Settings checks rows that are found by name. All three are lazy iterators, so they
 * read and check only while the caller enumerates them. Files and Cells read the bytes themselves,
 * since the rows of GameContent no longer show line ends or cell counts.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Climbrace.Game.Tests.Content;

/// <summary>
/// Content rules for the file format of sheets. Most violations would make the game silently drop cells.
/// </summary>
internal static class FormatRules
{
    public static IEnumerable<string> Files(GameContent content)
    {
        // Sheets maps a file's name to its kind, so this looks at the values: a kind is present
        // once some file, whatever its name, has it.
        foreach (string sheet in Columns.OfSheet.Keys.Where(name => !content.Sheets.ContainsValue(name)))
            yield return $"{sheet} is missing";
        var sheetPaths = content.Files.Paths.Where(path => path.StartsWith("Tables0/"));
        foreach (string path in sheetPaths.Where(path => !content.Sheets.ContainsKey(path["Tables0/".Length..])))
            yield return $"{path} belongs to no table";

        foreach (string sheet in content.Sheets.Keys)
        {
            // The strict decoder throws on invalid UTF-8 instead of yielding a message. GetString
            // keeps a byte order mark as U+FEFF, which the next check relies on.
            string text = new UTF8Encoding(false, throwOnInvalidBytes: true)
                .GetString(content.Files.Read(GameContent.PathOf(sheet))!);
            if (text.StartsWith('\uFEFF'))
                yield return $"{sheet} begins with a byte order mark";
            // The lookarounds find an LF without a CR before it and a CR without an LF after it.
            // An empty file fails the second half.
            if (Regex.IsMatch(text, @"(?<!\r)\n|\r(?!\n)") || !text.EndsWith("\r\n"))
                yield return $"{sheet}: every line must end in CR LF, the last one too";
        }
    }

    public static IEnumerable<string> Cells(GameContent content)
    {
        foreach (var (sheet, kind) in content.Sheets)
        {
            // Drops the piece after the last LF, so the file must hold at least a header that ends
            // in LF. Each line keeps its CR.
            string[] lines = Encoding.UTF8.GetString(content.Files.Read(GameContent.PathOf(sheet))!).Split('\n')[..^1];
            var types = Columns.Parse(kind);
            string[] columns = CSVReader.SplitCsvLine(lines[0])[..^1];
            foreach (string column in columns.Except(types.Keys))
                yield return $"{sheet}: the column '{column}' is unknown, or quoted";
            foreach (string column in types.Keys.Except(columns))
                yield return $"{sheet}: the column '{column}' is missing";
            if (columns.Distinct().Count() < columns.Length)
                yield return $"{sheet}: a column occurs twice";

            for (int line = 1; line < lines.Length; line++)
            {
                // The last element of the split is left out here as in the header, so that both
                // counts compare.
                int cells = CSVReader.SplitCsvLine(lines[line]).Length - 1;
                if (cells != columns.Length)
                    yield return $"{sheet}:{line + 1} has {cells} cells for {columns.Length} columns";
            }

            var table = new CSVObject();
            table.LoadCSV(string.Join('\n', lines) + "\n", 0);
            for (int row = 0; row < table.RowNum; row++)
                foreach (string column in columns.Intersect(types.Keys))
                    if (Columns.Validate(table.Get(row, column) ?? "", types[column]) is { } error)
                        yield return $"{sheet}:{row + 2} {column} {error}";
        }
    }

    public static IEnumerable<string> Settings(GameContent content)
    {
        foreach (string key in (string[])["PlayTimePath", "AssetManagerPath", "SoundPath"])
            if (content["ConfigCSV"].Count(row => row["Key"] == key) != 1)
                yield return $"ConfigCSV needs {key} once";

        foreach (var (sheet, settings) in Columns.Settings)
        {
            // An entry is a row name, a space and its types; without a type, entry[1] would throw.
            var types = settings.Split([';', '\n'])
                .Select(entry => entry.Trim().Split(' ', 2))
                .ToDictionary(entry => entry[0], entry => entry[1]);
            foreach (string name in types.Keys)
                if (content[sheet].Count(row => row["Name"] == name) != 1)
                    yield return $"{sheet} needs the row '{name}' once";

            int balances = content["GameConfigTableCSV"].Single(row => row["Name"] == "BalanceCount").Int("Value0");
            foreach (var row in content[sheet])
            {
                if (!types.TryGetValue(row["Name"], out string? type))
                {
                    yield return row.Error($"the row '{row["Name"]}' is unknown");
                    continue;
                }

                // With a BalanceCount of 3, a type "x*" becomes x, x, x; otherwise each type
                // covers one cell.
                string[] values = type.EndsWith('*') ? [.. Enumerable.Repeat(type[..^1], balances)] : type.Split(' ');
                for (int i = 0; i < 10; i++)
                {
                    // The row reads an empty cell as "", so it is turned back into the lone quote
                    // that marks emptiness in the file.
                    string cell = row[$"Value{i}"] is { Length: > 0 } text ? text : "\"";
                    if (i < values.Length && Columns.Validate(cell, values[i]) is { } error)
                        yield return row.Error($"{row["Name"]} {error}");
                    if (i >= values.Length && cell != "\"")
                        yield return row.Error($"{row["Name"]} holds more than {values.Length} values");
                }
            }
        }
    }
}
