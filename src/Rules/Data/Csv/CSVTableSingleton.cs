namespace Climbrace.Rules.Data;

/// <summary>A table that exists once. Its constructor loads its sheet; whoever holds an earlier instance goes on using it.</summary>
public abstract class CSVTableSingleton<T> where T : CSVTableSingleton<T>, new()
{
    private static readonly Global<T> sInstance = new(() => new());

    public static T get => sInstance.Value;

    public static void CreateSingleton() => sInstance.Value = new();

    /// <summary>Hands every row of the sheet, with its number, to the reader.</summary>
    protected static void Load(string pCSVTablePath, Action<CSVRow, int> pReadRow)
    {
        var sheet = CSVObject.LoadSheet(pCSVTablePath);
        for (int i = 0; i < sheet.RowNum; i++)
        {
            var row = sheet.GetRow(i);
            row.SetParsingLogPrefix(_OnParsingLogPrefix, $"{i}");
            pReadRow(row, i);
        }
    }

    private static string _OnParsingLogPrefix(string pRowInfo) => $"{typeof(T).Name}[{pRowInfo}]";
}
