/*
 * Loads the sheets as rows of text for the content rules, and works out which files are sheets and
 * of which kind. The constructor starts from the fixed names and then follows the map table to
 * further sheets, and from these to the block tables. Rows are parsed on first use and cached by
 * sheet name, so callers share the same arrays and must not change them.
 */
namespace Climbrace.Game.Tests.Content;

/// <summary>The shipped sheets in their authoring units, before any table converts them.</summary>
public sealed class GameContent
{
    /// <summary>One data row. An empty cell reads as "" or 0.</summary>
    public sealed class Row(CSVRow cells, string location)
    {
        public string Location => location;
        /// <summary>
        /// A missing cell (null) and a lone quote both become "", which Int and Number turn into 0.
        /// Other text that is not a number makes them throw.
        /// </summary>
        public string this[string column] => cells.GetCell(column) is { } cell and not "\"" ? cell : "";
        public int Int(string column) => this[column] is { Length: > 0 } cell ? int.Parse(cell) : 0;
        public decimal Number(string column) => this[column] is { Length: > 0 } cell ? decimal.Parse(cell) : 0;
        public IEnumerable<int> Ints(params IEnumerable<string> columns) => columns.Select(Int);
        public IEnumerable<decimal> Numbers(params IEnumerable<string> columns) => columns.Select(Number);
        public string Error(string message) => $"{location}: {message}";
    }

    private readonly Dictionary<string, Row[]> _rows = [];

    public ContentFiles Files { get; } = ContentFiles.Locate();

    /// <summary>Maps each sheet's name to its key in <see cref="Columns.OfSheet"/>.</summary>
    public Dictionary<string, string> Sheets { get; } = [];

    public GameContent()
    {
        // The order matters: the map table must be known before its cells name sheets, and those
        // must be registered before the environment tables among them can be read.
        foreach (string sheet in Columns.OfSheet.Keys.Where(name => Files.Has(PathOf(name))))
            Sheets[sheet] = sheet;
        foreach (var map in this["MapTableCSV"])
            foreach (string part in (string[])["환경 테이블", "발판 테이블", "이동 발판 테이블"])
                Sheets[map[part]] = part;
        // ToArray takes a copy, because adding to Sheets while enumerating it would throw.
        foreach (string sheet in Sheets.Where(sheet => sheet.Value == "환경 테이블").Select(sheet => sheet.Key).ToArray())
            foreach (var environment in this[sheet])
                Sheets[environment["블럭 테이블"]] = "블럭 테이블";
    }

    public static string PathOf(string sheet) => sheet == "ConfigCSV" ? sheet : "Tables0/" + sheet;

    public Row[] this[string sheet]
    {
        get
        {
            if (_rows.TryGetValue(sheet, out var rows))
                return rows;
            var table = new CSVObject();
            table.LoadCSV(System.Text.Encoding.UTF8.GetString(Files.Read(PathOf(sheet)) ?? []), 0);
            return _rows[sheet] = [.. table.Select((row, line) => new Row(row, $"{sheet}:{line + 2}"))];
        }
    }

    /// <summary>A row of a settings sheet. Its columns are "Value0" to "Value9".</summary>
    public Row Setting(string name, string sheet = "GameConfigTableCSV") =>
        this[sheet].Single(row => row["Name"] == name);

    public decimal Value(string name, string sheet = "GameConfigTableCSV") => Setting(name, sheet).Number("Value0");

    public int[] Ints(string sheet, string column) => [.. this[sheet].Select(row => row.Int(column))];

    /// <summary>
    /// Throws if two rows share a number; empty cells count as 0, so two of them collide as well.
    /// </summary>
    public Dictionary<int, Row> By(string sheet, string column) => this[sheet].ToDictionary(row => row.Int(column));
}
