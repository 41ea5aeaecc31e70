using System.Text.Json;
using System.Text.Json.Serialization;

namespace Climbrace.Host;

/// <summary>The player's small values, by key. They are in a file once <see cref="Open"/> named one, before that in memory only.</summary>
public static partial class Preferences
{
    /// <summary>Belongs to the machine, not to the player: it survives <see cref="DeleteAll"/>.</summary>
    internal const string DeviceKey = "device";

    private sealed class Store
    {
        public Dictionary<string, JsonElement> Values = [];
        public string? File;
        public bool IsChanged;
    }

    // Made by the compiler: found out at run time, the types would hold up the first saved value for a frame or two.
    [JsonSerializable(typeof(Dictionary<string, JsonElement>))]
    [JsonSerializable(typeof(int))]
    [JsonSerializable(typeof(float))]
    [JsonSerializable(typeof(string))]
    private sealed partial class Json : JsonSerializerContext;

    private static readonly Global<Store> Current = new(() => new());

    /// <summary>The account's data folder, which holds the file; null until <see cref="Open"/> is called.</summary>
    public static string? Folder => Path.GetDirectoryName(Current.Value.File);

    /// <summary>Reads the file, if there is one. One that cannot be read is kept under another name.</summary>
    public static void Open(string file)
    {
        var store = Current.Value = new() { File = file };
        try
        {
            if (File.Exists(file))
                store.Values = JsonSerializer.Deserialize(File.ReadAllBytes(file), Json.Default.DictionaryStringJsonElement) ?? [];
        }
        catch (Exception fault) when (fault is JsonException or IOException or UnauthorizedAccessException)
        {
            SetAside(store, file, fault);
        }
    }

    public static int GetInt(string key, int otherwise = 0) =>
        Find(key, JsonValueKind.Number) is { } value && value.TryGetInt32(out int number) ? number : otherwise;

    public static float GetFloat(string key, float otherwise = 0) =>
        Find(key, JsonValueKind.Number)?.GetSingle() ?? otherwise;

    public static string GetText(string key, string otherwise = "") =>
        Find(key, JsonValueKind.String)?.GetString() ?? otherwise;

    public static void SetInt(string key, int value) => Set(key, value);
    public static void SetFloat(string key, float value) => Set(key, value);
    public static void SetText(string key, string value) => Set(key, value);

    public static bool Has(string key) => Current.Value.Values.ContainsKey(key);

    public static void Delete(string key) => Current.Value.IsChanged |= Current.Value.Values.Remove(key);

    public static void DeleteAll()
    {
        var store = Current.Value;
        foreach (string key in store.Values.Keys)
            if (key != DeviceKey)
                store.IsChanged |= store.Values.Remove(key);
    }

    /// <summary>Writes what changed: beside the old file first, so that a crash leaves one of the two whole.</summary>
    public static void Flush()
    {
        var store = Current.Value;
        if (!store.IsChanged || store.File is not { } file)
            return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            using (var stream = File.Create(file + ".new"))
            {
                JsonSerializer.Serialize(stream, store.Values, Json.Default.DictionaryStringJsonElement);
                stream.Flush(flushToDisk: true);
            }
            File.Move(file + ".new", file, overwrite: true);
            store.IsChanged = false;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"the preferences were not saved: {fault.Message}");
        }
    }

    private static JsonElement? Find(string key, JsonValueKind kind) =>
        Current.Value.Values.TryGetValue(key, out var value) && value.ValueKind == kind ? value : null;

    private static void Set<T>(string key, T value)
    {
        Current.Value.Values[key] = JsonSerializer.SerializeToElement(value, typeof(T), Json.Default);
        Current.Value.IsChanged = true;
    }

    private static void SetAside(Store store, string file, Exception fault)
    {
        string aside;
        for (int i = 1; File.Exists(aside = $"{file}.unreadable{i}"); i++) { }
        try
        {
            File.Move(file, aside);
            Log.Warning($"the preferences could not be read and start afresh; the old file is kept as {Path.GetFileName(aside)}: {fault.Message}");
        }
        catch (Exception stuck) when (stuck is IOException or UnauthorizedAccessException)
        {
            store.File = null;
            Log.Warning($"the preferences can neither be read nor moved, so nothing will be saved: {stuck.Message}");
        }
    }
}
