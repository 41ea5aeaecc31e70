namespace Climbrace.Rules.Data;

/// <summary>
/// A parsed sheet: the cells below the header, and a row object for each line that ends with a line break.
/// </summary>
public sealed class CSVObject : IEnumerable<CSVRow>
{
    /// <summary>The sheet's name, used in error messages.</summary>
    public string aName { get; private set; } = "";

    public bool HaveHader => mDataStartRow > 0;

    /// <summary>The row count, excluding the empty line after the final line break.</summary>
    public int RowNum => Math.Max(0, mGrid.GetLength(1) - 1);

    /// <summary>The column count, excluding the empty column that each line's carriage return produces.</summary>
    public int ColNum => Math.Max(0, mGrid.GetLength(0) - 1);

    /// <summary>All cells, indexed [column, row].</summary>
    public string?[,] DataSet => mGrid;

    private string?[,] mGrid = new string?[0, 0];
    private CSVRow[] mRows = [];
    private string[] mHeader = [];
    private Dictionary<string, int> mHeaderIndex = [];
    private int mDataStartRow;

    /// <summary>Loads a sheet from the content folder.</summary>
    public static CSVObject LoadSheet(string pTableName) => LoadSheet(pTableName, LoadSheetText(pTableName));

    /// <summary>The text of a shipped sheet; null if there is no such sheet.</summary>
    public static string? LoadSheetText(string pTableName) => ContentFiles.Current.ReadText("Tables0/" + pTableName);

    /// <summary>
    /// Parses a sheet whose first line is the header. A null text gives an empty sheet. Format errors that would
    /// silently drop cells are logged.
    /// </summary>
    public static CSVObject LoadSheet(string pTableName, string? pText)
    {
        var sheet = new CSVObject { aName = pTableName };
        if (pText is null)
        {
            Logger.LogError($"can't find sheet:{pTableName}");
            return sheet;
        }

        sheet.LoadCSV(pText, 0);
        CSVRow.OnParsingLogPrefixDelegate prefix = info => $"{pTableName}[{info}]";
        for (int i = 0; i < sheet.RowNum; i++)
            sheet.GetRow(i).SetParsingLogPrefix(prefix, $"{i}");
        sheet._LogFormatErrors(pText);
        return sheet;
    }

    /// <summary>
    /// A negative <paramref name="headerRow"/> means no header; the sheet then has cells but no row objects.
    /// </summary>
    public bool LoadCSV(string csvText, int headerRow)
    {
        if (headerRow < 0)
        {
            mHeader = [];
            mGrid = CSVReader.SplitCsvGrid(csvText);
            return true;
        }

        mGrid = CSVReader.SplitCsvGrid(csvText, headerRow, out mHeader);
        mDataStartRow = headerRow + 1;
        mHeaderIndex = [];
        for (int column = 0; column < ColNum; column++)
        {
            if (column < mHeader.Length)
                mHeaderIndex[mHeader[column]] = column;
            else
                Logger.Log("CSVObject : header error");
        }

        mRows = new CSVRow[RowNum];
        for (int row = 0; row < mRows.Length; row++)
            mRows[row] = new(mHeaderIndex, mGrid, row);
        return true;
    }

    /// <summary>Releases the cells. Rows that callers already hold stay valid.</summary>
    public void UnloadCSV()
    {
        mGrid = new string?[0, 0];
        mHeaderIndex = [];
        mDataStartRow = 0;
    }

    public string GetHeader(int column) => mHeader[column];
    public CSVRow GetRow(int row) => mRows[row];
    public string? Get(int row, string fieldname) => mGrid[mHeaderIndex[fieldname], row];
    public string? Get(int row, int column) => mGrid[column, row];

    public IEnumerator<CSVRow> GetEnumerator() => ((IEnumerable<CSVRow>)mRows).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void _LogFormatErrors(string pText)
    {
        if (!pText.EndsWith("\r\n"))
            Logger.LogError($"{aName} does not end in CR LF: its last line or column is not read");

        int end = mHeader is [.., ""] ? mHeader.Length - 1 : mHeader.Length;
        for (int row = 0; row < RowNum; row++)
            for (int column = end; column < mGrid.GetLength(0); column++)
                if (!string.IsNullOrEmpty(mGrid[column, row]))
                    Logger.LogError($"{aName}[{row}] has '{mGrid[column, row]}' beyond its last column");
    }
}
