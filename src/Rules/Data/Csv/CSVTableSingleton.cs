namespace Climbrace.Rules.Data;

/// <summary>
/// A singleton table whose constructor loads its sheet. Instances that callers already hold stay valid after a reload.
/// </summary>
public abstract class CSVTableSingleton<T> where T : CSVTableSingleton<T>, new()
{
    private static readonly Global<T> sInstance = new(() => new());

    public static T get => sInstance.Value;

    public static void CreateSingleton() => sInstance.Value = new();

    /// <summary>Calls the reader with each row of the sheet and its index.</summary>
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
