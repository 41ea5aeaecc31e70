using System.Text.Json;
using System.Text.Json.Serialization;

namespace Climbrace.Host;

/// <summary>
/// A key-value store for the player's settings. It is in memory only until <see cref="Open"/> is called.
/// </summary>
public static partial class Preferences
{
    /// <summary>The key of the device ID, which survives <see cref="DeleteAll"/>.</summary>
    internal const string DeviceKey = "device";

    private sealed class Store
    {
        public Dictionary<string, JsonElement> Values = [];

        /// <summary>Without a file: the values at the last flush.</summary>
        public Dictionary<string, JsonElement> Flushed = [];

        public string? File;
        public bool IsChanged;
        public bool HasFailed; // at the last save
    }

    // Source-generated: reflection would stall the first save for a frame or two.
    [JsonSerializable(typeof(Dictionary<string, JsonElement>))]
    [JsonSerializable(typeof(int))]
    [JsonSerializable(typeof(float))]
    [JsonSerializable(typeof(string))]
    private sealed partial class Json : JsonSerializerContext;

    private static readonly Global<Store> Current = new(() => new());

    /// <summary>The account's data folder, which holds the file; null until <see cref="Open"/> is called.</summary>
    public static string? Folder => Path.GetDirectoryName(Current.Value.File);

    /// <summary>
    /// Loads the file if it exists. A damaged file is renamed, never overwritten. A file that cannot be read is not damaged:
    /// going on without it would replace the key to the player's account.
    /// </summary>
    /// <exception cref="IOException">Another program keeps the file locked, or the disk fails.</exception>
    /// <exception cref="UnauthorizedAccessException" />
    public static void Open(string file)
    {
        var store = new Store { File = file };
        if (Path.Exists(file))
        {
            PrivateFiles.Protect(file); // earlier versions let all users read it
            byte[] json = LockedFile.Retry(file, () => File.ReadAllBytes(file));
            try
            {
                store.Values = JsonSerializer.Deserialize(json, Json.Default.DictionaryStringJsonElement) ?? [];
            }
            catch (JsonException ex)
            {
                SetAside(file, ex);
            }
        }
        Current.Value = store;
    }

    public static int GetInt(string key, int defaultValue = 0) =>
        Find(key, JsonValueKind.Number) is { } value && value.TryGetInt32(out int number) ? number : defaultValue;

    public static float GetFloat(string key, float defaultValue = 0) =>
        Find(key, JsonValueKind.Number)?.GetSingle() ?? defaultValue;

    public static string GetText(string key, string defaultValue = "") =>
        Find(key, JsonValueKind.String)?.GetString() ?? defaultValue;

    public static void SetInt(string key, int value) => Set(key, value);
    public static void SetFloat(string key, float value) => Set(key, value);
    public static void SetText(string key, string value) => Set(key, value);

    public static bool Has(string key) => Current.Value.Values.ContainsKey(key);

    public static void Delete(string key) => Current.Value.IsChanged |= Current.Value.Values.Remove(key);

    /// <summary>Moves a value to another key. Without a value, that key is deleted.</summary>
    public static void Move(string from, string to)
    {
        Delete(to);
        if (!Current.Value.Values.Remove(from, out var value))
            return;
        Current.Value.Values[to] = value;
        Current.Value.IsChanged = true;
    }

    public static void DeleteAll()
    {
        var store = Current.Value;
        foreach (string key in store.Values.Keys)
            if (key != DeviceKey)
                store.IsChanged |= store.Values.Remove(key);
    }

    /// <summary>Saves pending changes. The device ID among them is the key to the player's account.</summary>
    public static void Flush()
    {
        var store = Current.Value;
        if (store.File is null)
            store.Flushed = new(store.Values);
        if (!store.IsChanged || store.File is not { } file)
            return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            byte[] json = JsonSerializer.SerializeToUtf8Bytes(store.Values, Json.Default.DictionaryStringJsonElement);
            // A file that is read-only on Windows can never be replaced, and waiting stops the game.
            PrivateFiles.Write(file, json, waits: !store.HasFailed);
            store.IsChanged = false;
            store.HasFailed = false;
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            store.HasFailed = true;
            Log.Error($"the preferences were not saved: {ex.Message}");
        }
    }

    /// <summary>Returns an action that restores what a restarted process would find.</summary>
    internal static Action CaptureFlushed()
    {
        var store = Current.Value;
        if (store.File is { } file)
            return () => Open(file);
        return () => Current.Value = new() { Values = new(store.Flushed), Flushed = store.Flushed };
    }

    private static JsonElement? Find(string key, JsonValueKind kind) =>
        Current.Value.Values.TryGetValue(key, out var value) && value.ValueKind == kind ? value : null;

    private static void Set<T>(string key, T value)
    {
        Current.Value.Values[key] = JsonSerializer.SerializeToElement(value, typeof(T), Json.Default);
        Current.Value.IsChanged = true;
    }

    private static void SetAside(string file, JsonException ex)
    {
        string aside;
        for (int i = 1; File.Exists(aside = $"{file}.unreadable{i}"); i++) { }
        LockedFile.Move(file, aside);
        Log.Error($"damaged preferences were reset and kept as {Path.GetFileName(aside)}: {ex.Message}");
    }
}
