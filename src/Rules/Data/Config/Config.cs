/*
 * Loads a sheet keyed by its Key column; the getters find a row by key and convert its Value cell
 * to the requested type. One instance is shared through get.
 */
namespace Climbrace.Rules.Data;

/// <summary>Key-value settings that hold the template paths of the lazily created managers.</summary>
public sealed class Config
{
    public const string cCSVTablePath = "ConfigCSV";

    private const string cKeyColumnName = "Key";
    private const string cValueColumnName = "Value";

    private static readonly Global<Config> sInstance = new(() => new());

    public static Config get => sInstance.Value;

    private readonly CSVTable mCSVTable = new();

    private Config() =>
        mCSVTable.Load(CSVObject.LoadSheet(cCSVTablePath, ContentFiles.Current.ReadText(cCSVTablePath)), cKeyColumnName);

    /// <summary>
    /// Reads the sheet again and replaces the shared instance. Code that kept the object returned
    /// by get still sees the old values.
    /// </summary>
    public static void CreateSingleton() => sInstance.Value = new();

    public string GetStringValue(string pKey) => mCSVTable.GetStringValue(pKey, cValueColumnName);
    public int GetIntValue(string pKey) => mCSVTable.GetIntValue(pKey, cValueColumnName);
    public float GetFloatValue(string pKey) => mCSVTable.GetFloatValue(pKey, cValueColumnName);
    public int GetMilliIntValue(string pKey) => mCSVTable.GetMilliIntValue(pKey, cValueColumnName);
}
