/*
 * Checks the CSV layer from the bottom up: splitting a line into cells, finding the columns and
 * rows of a text, reading typed cells through CSVRow, and looking rows up by key in CSVTable or by
 * number and name in CSVIndexedTable. Row and Sheet build small sheets straight from text, while
 * the Fruits tests put their text into ContentFiles.Current, because that table loads itself in
 * its constructor. Tests that watch the log start a TestHost, whose Lines collect it, before they
 * run the code that may log.
 */
using System.Text.RegularExpressions;
using Climbrace.Host;
using CsCheck;

namespace Climbrace.Rules.Tests.Data;

public class SheetTests
{
    [Fact]
    public void SplittingALineMatchesTheReferenceRegex()
    {
        // The three alternatives are tried in order: an empty cell before a comma or line break, a
        // quoted cell, then a run of other characters. A cell of just two quotes fails the second,
        // which needs content, and so matches the third with its quotes kept. Doubled quotes
        // inside a quoted cell also stay doubled here; only LoadCSV joins them.
        var pattern = new Regex(
            """(((?<x>(?=[,\r\n]+))|"(?<x>([^"]|"")+)"|(?<x>[^,\r\n]+)),?)""",
            RegexOptions.ExplicitCapture);
        // Drawing just these five characters makes unbalanced quotes, empty cells and stray line
        // breaks frequent in lines of 0 to 12 characters.
        Gen.Char["a,\"\r\n"].Array[0, 12].Sample(chars =>
        {
            string line = new(chars);
            Assert.Equal(pattern.Matches(line).Select(match => match.Groups["x"].Value), CSVReader.SplitCsvLine(line));
        }, iter: 20_000);
    }

    [Theory]
    [InlineData("Key,Value\r\na,1\r\n", "Key Value", 1)]
    [InlineData("Key,Value\na,1\n", "Key", 1)] // without carriage returns the last column has no name
    [InlineData("Key,Value\r\na,1", "Key Value", 0)] // only a terminated line counts as a row
    [InlineData("Key,Value\r\na,1,2,3\r\n", "Key Value ", 1)]
    [InlineData("Key,Value", "Key", 0)]
    [InlineData("", "", 0)]
    public void LineEndingsDetermineTheColumnsAndRows(string text, string columns, int rows)
    {
        // The column count leaves out the last cell of the widest line. With CR LF that is the
        // empty cell made by the carriage return, so Key and Value both count; with a bare LF it
        // is Value itself, and the count is 1.
        using var host = TestHost.Start();
        var sheet = new CSVObject();
        sheet.LoadCSV(text, 0);

        // Three names are enough to show an unnamed extra column, which appears as the trailing
        // space in the expected text. For an empty text no header is requested, whatever ColNum
        // is.
        var names = Enumerable.Range(0, sheet.ColNum).TakeWhile(i => i < 3 && text.Length > 0).Select(sheet.GetHeader);
        Assert.Equal(columns, string.Join(' ', names));
        Assert.Equal(rows, sheet.RowNum);
        // Count enumerates the sheet, so this also checks that enumeration yields as many rows as
        // RowNum reports.
        Assert.Equal(rows, sheet.Count());
    }

    [Fact]
    public void AHeaderlessTextHasCellsButNoRows()
    {
        // A header index of -1 means that no line is a header, so both lines stay reachable
        // through Get(row, column) and count in RowNum, yet enumeration yields nothing.
        var sheet = new CSVObject();
        sheet.LoadCSV("a,1\r\n\"b,c\",\"say \"\"hi\"\"\"\r\n", -1);

        Assert.Equal(("a", "b,c", "say \"hi\""), (sheet.Get(0, 0), sheet.Get(1, 0), sheet.Get(1, 1)));
        Assert.Equal(2, sheet.RowNum);
        Assert.False(sheet.HaveHader);
        Assert.Empty(sheet);
    }

    // The data line is short: its carriage return leaves an empty cell in Short and no cell in Absent.
    private static CSVRow Row(string good) =>
        Sheet($"Mark,Empty,Bad,Good,Short,Absent\r\n\"\",,x,\"{good}\"\r\n").GetRow(0);

    private static CSVObject Sheet(string text) => CSVObject.LoadSheet("Sheet", text);

    private const string Missing = "can't find column";
    private const string Invalid = "invalid";
    /// <summary>
    /// Serves as the default for TryCoord; it differs from CoordXZ.zero, so the results show that
    /// an unreadable cell gives zero and an absent one gives the default.
    /// </summary>
    private static readonly CoordXZ Five = new(5, 5);

    /// <summary>
    /// A getter with an out parameter is wrapped in a tuple, which checks its flag and its value
    /// together; the call stands first because tuple elements are evaluated from left to right. Row
    /// puts Good in quotes, so values with commas such as 1,000.5 or 100,-200 remain one cell. Mark
    /// is written as two quotes and is read as a single quote character, which StringSplit returns
    /// as it is but the other string getters treat as empty.
    /// </summary>
    public static TheoryData<string, string, Func<CSVRow, string, object?>, object?[], string?[]> Getters => new()
    {
        // The getter's results for Good, Mark, Empty, Absent, an unknown column and Bad, followed by the expected log
        // line for each of them except Good.
        { "GetString", "7", (row, c) => row.GetStringValue(c),
            ["7", "", "", "", "", "x"], [null, Missing, Missing, Missing, null] },
        { "TryGetString", "7", (row, c) => row.TryGetStringValue(c, "d"),
            ["7", "", "d", "d", "d", "x"], [null, Missing, Missing, Missing, null] },
        { "TryString", "7", (row, c) => (row.TryStringValue(c, out string v, "d"), v),
            [(true, "7"), (false, "d"), (false, "d"), (false, "d"), (false, "d"), (true, "x")],
            [null, Missing, Missing, Missing, null] },
        { "GetBool", "TRUE", (row, c) => row.GetBoolValue(c),
            [true, false, false, false, false, false], [Invalid, Invalid, Missing, Missing, Invalid] },
        { "TryGetBool", "False", (row, c) => row.TryGetBoolValue(c, true),
            [false, true, true, true, true, true], [Invalid, Invalid, Missing, Missing, Invalid] },
        { "TryBool", "true", (row, c) => (row.TryBoolValue(c, out bool v, true), v),
            [(true, true), (false, true), (false, true), (false, true), (false, true), (false, false)],
            [null, Missing, Missing, Missing, Invalid] },
        { "GetInt", " -7 ", (row, c) => row.GetIntValue(c),
            [-7, 0, 0, 0, 0, 0], [Invalid, Invalid, Invalid, Missing, Invalid] },
        { "TryGetInt", "7", (row, c) => row.TryGetIntValue(c, 5), [7, 5, 5, 5, 5, 5], [null, null, null, null, Invalid] },
        { "TryInt", "7", (row, c) => (row.TryIntValue(c, out int v, 5), v),
            [(true, 7), (false, 5), (false, 5), (false, 5), (false, 5), (false, 5)],
            [null, Missing, Missing, Missing, Invalid] },
        { "GetFloat", "1,000.5", (row, c) => row.GetFloatValue(c),
            [1000.5f, 0f, 0f, 0f, 0f, 0f], [Invalid, Invalid, Invalid, Missing, Invalid] },
        { "TryGetFloat", "1e2", (row, c) => row.TryGetFloatValue(c, 5),
            [100f, 5f, 5f, 5f, 5f, 5f], [null, Missing, Missing, Missing, Invalid] },
        { "TryGetMilli", "2", (row, c) => row.TryGetMilliIntValue(c, 5),
            [2000, 5, 5, 5, 5, 5], [null, Missing, Missing, Missing, Invalid] },
        { "GetCoord", "100,-200", (row, c) => row.GetCoordValue(c),
            [new CoordXZ(100, -200), CoordXZ.zero, CoordXZ.zero, CoordXZ.zero, CoordXZ.zero, CoordXZ.zero],
            [Invalid, Invalid, Missing, Missing, Invalid] },
        { "TryCoord", "1.5,2.25", (row, c) => (row.TryCoordValue(c, new(1000, 0, 1000), out var v, Five), v),
            [(true, new CoordXZ(1500, 2250)),
                (false, Five), (false, Five), (false, Five), (false, Five), (false, CoordXZ.zero)],
            [null, Missing, Missing, Missing, Invalid] },
        { "GetColor", "255^0^0", (row, c) => row.GetColorValue(c),
            [ColorUtil.Color4ub(255, 0, 0, 255), Color.White, Color.White, Color.White, Color.White, Color.White],
            [Invalid, Invalid, Missing, Missing, Invalid] },
        { "StringSplit", "1||3", (row, c) => row.GetStringSplitValue(c) is { } pieces ? string.Join(' ', pieces) : null,
            ["1  3", "\"", "", null, null, "x"], [null, null, Missing, Missing, null] },
    };

    [Theory]
    [MemberData(nameof(Getters))]
    public void EachGetterHandlesEveryKindOfCell(
        string getter, string good, Func<CSVRow, string, object?> get, object?[] results, string?[] lines)
    {
        // The order must match the results and log lines in Getters, which are paired by index.
        // Other is not in the header and stands for the unknown column.
        string[] columns = ["Good", "Mark", "Empty", "Absent", "Other", "Bad"];
        for (int i = 0; i < columns.Length; i++)
        {
            // A new host for each column keeps its log apart, so Assert.Single can demand exactly
            // one line per call.
            using var host = TestHost.Start();
            // The getter and column names are equal on both sides; they are there to identify the
            // failing case in the message.
            Assert.Equal((getter, columns[i], results[i]), (getter, columns[i], get(Row(good), columns[i])));
            // Good has no entry in lines, so the entries are shifted by one: lines[0] belongs to
            // Mark.
            string? line = i == 0 ? null : lines[i - 1];
            if (line is null)
                Assert.Empty(host.Lines);
            else
                Assert.StartsWith($"Sheet[0] {line}", Assert.Single(host.Lines).Text);
        }
    }

    [Theory]
    [InlineData("0.0005", 0)]
    [InlineData("0.0015", 2)]
    [InlineData("-1.5", -1500)]
    [InlineData("0.0025", 2)]
    [InlineData("3000000", 0)] // overflows an int
    [InlineData("NaN", 0)]
    public void ThousandthsAreRoundedHalfToEven(string cell, int value)
    {
        // The cell is multiplied by 1000 and a tie goes to the even neighbour: 0.0015 becomes 1.5
        // and gives 2, and 0.0025 becomes 2.5 and also gives 2. A result outside the int range,
        // such as 3,000,000,000, gives 0 like NaN does.
        using var host = TestHost.Start();
        Assert.Equal(value, Row(cell).GetMilliIntValue("Good"));
    }

    [Theory]
    [InlineData("Key,Value\r\nAA,1\r\nBB,2\r\nAA,3\r\n", "Sheet[2]")]
    [InlineData("Value,Key\r\n1,AA\r\n\r\n2,BB\r\n", "Sheet[1]")]
    public void ADuplicateOrMissingKeyThrowsWithItsRow(string text, string location)
    {
        using var host = TestHost.Start();
        // The location counts data rows from 0. In the first text the second AA is row 2; in the
        // second the blank line is row 1 and has no Key cell.
        var ex = Assert.Throws<InvalidDataException>(() => new CSVTable().Load(Sheet(text), "Key"));
        Assert.Contains(location, ex.Message);
    }

    [Fact]
    public void KeysShorterThanTwoCharactersAreIgnored()
    {
        using var host = TestHost.Start();
        var table = new CSVTable();
        // The two quoted keys are both read as a single quote character. They would collide if
        // short keys were stored, so loading without an exception shows that they are skipped
        // before the duplicate check.
        table.Load(Sheet("Key,Value\r\n\"\",1\r\n\"\",2\r\nA,3\r\nAA,4\r\n"), "Key");

        Assert.Equal(
            (4, 0, 9),
            (table.GetIntValue("AA", "Value"), table.GetIntValue("A", "Value"), table.TryGetIntValue("A", "Value", 9)));
        // Only GetIntValue logs the unknown key; TryGetIntValue returns its default of 9 silently.
        Assert.Equal("can't find row key:A", Assert.Single(host.Lines).Text);
    }

    [Theory]
    [InlineData("A,B\r\n1,2\r\n3,4", "Sheet does not end in CR LF: its last line or column is not read")]
    [InlineData("A,B\r\n1,2\r\n3,4,5\r\n", "Sheet[1] has '5' beyond its last column")]
    [InlineData(null, "can't find sheet:Sheet")]
    public void FormatErrorsThatDropCellsAreLogged(string? text, string line)
    {
        using var host = TestHost.Start();
        // None of these texts throws: even a null text is merely logged as a missing sheet.
        CSVObject.LoadSheet("Sheet", text);
        Assert.Contains(host.Lines, logged => logged == new LogLine(LogSeverity.Error, line));
    }

    private sealed class Fruit(CSVRow row)
    {
        public readonly int Weight = row.GetIntValue("Weight");
    }

    /// <summary>
    /// Load runs in the constructor, so the content must be in place before the singleton is
    /// created. The base class calls _LoadSpec to turn a row into a Fruit.
    /// </summary>
    private sealed class Fruits : CSVIndexedTable<Fruits, Fruit>
    {
        public Fruits() : base("Fruits", "No", "Name", "Balance") => Load();
        protected override Fruit _LoadSpec(CSVRow pRow, int pIdx) => new(pRow);
    }

    [Fact]
    public void TheFirstRowWinsForADuplicateNumberOrName()
    {
        using var host = TestHost.Start();
        // The sheet name is looked up below Tables0. ReplaceLineEndings is needed because the
        // literal has the line endings of this source file, while the reader needs CR LF; the
        // blank line at the end terminates the fig row.
        ContentFiles.Current = new ContentFiles().With("Tables0/Fruits", """
            Balance,No,Name,Weight
            0,1,apple,10
            0,"",pear,20
            0,1,plum,30
            0,3,apple,40
            0,4,fig,heavy

            """.ReplaceLineEndings("\r\n"));

        Assert.Equal(10, Fruits.get.FindSpec(1)!.Weight);
        Assert.Equal(0, Fruits.get.FindSpec("fig")!.Weight);
        // Indices count only the rows that were kept. Pear has no usable number, plum repeats
        // number 1 and the second apple repeats a name, so fig follows the first apple at index 1.
        Assert.Same(Fruits.get.FindSpec(4), Fruits.get.GetSpecByIdx(1));
        Assert.Equal(2, Fruits.get.aSpecCount);
        // A duplicate name drops the whole row, so its number 3 is unknown too. This lookup adds
        // the last of the expected log lines.
        Assert.Null(Fruits.get.FindSpec(3));
        // The brackets hold the number of a duplicate, not its row index: plum is row 2 but is
        // logged as 1. A bad weight is logged under the fruit's name.
        Assert.Equal(
        [
            "Fruits[1] duplicate SpecNo '1'",
            "Fruits[3] duplicate Name 'apple'",
            "Fruits[fig] invalid Weight:'heavy'",
            "can't find pSpecNo:3 - Fruits",
        ], host.Lines.Select(line => line.Text));
    }

    [Theory]
    [InlineData(2, 2, 20)]
    [InlineData(3, 0, 5)]
    public void ABalanceNumberWithoutRowsFallsBackToZero(int wanted, int used, int weight)
    {
        using var host = TestHost.Start();
        ContentFiles.Current = new ContentFiles().With(
            "Tables0/Fruits", "Balance,No,Name,Weight\r\n0,1,apple,5\r\n1,1,apple,10\r\n2,1,apple,20\r\n0,2,fig,5\r\n");

        // Balance 3 has no rows, so the table reports 0 and the apple of balance 0 weighs 5.
        Fruits.get.LoadBalance(wanted);

        Assert.Equal((used, weight), (Fruits.get.aBalanceNo, Fruits.get.FindSpec("apple")!.Weight));
        // Fig exists only in balance 0. Finding it only after the fallback shows that rows of
        // balance 0 are not mixed into balance 2. TryFindSpec is used because a failed FindSpec
        // would log a line.
        Assert.Equal(used == 0, Fruits.get.TryFindSpec("fig") is not null);
        Assert.Empty(host.Lines);
    }

    [Fact]
    public void AFreshInstanceReplacesTheSingleton()
    {
        using var host = TestHost.Start();
        var first = Fruits.get;
        Assert.Same(first, Fruits.get);
        // References taken earlier, like first, keep pointing to the old table.
        Fruits.CreateSingleton();
        Assert.NotSame(first, Fruits.get);
    }
}
