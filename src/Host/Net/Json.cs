using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Climbrace.Host;

/// <summary>
/// Typed access to <see cref="JsonObject"/>, which keeps its fields in order. Values are read through their text, so
/// 506 and "506" are the same number. A missing or malformed field throws a <see cref="JsonException"/> that names it.
/// </summary>
public static class Json
{
    private static readonly JsonDocumentOptions Options = new() { AllowDuplicateProperties = false };

    /// <summary>Null when the text is not valid JSON.</summary>
    public static JsonNode? Parse(string text)
    {
        try
        {
            return JsonNode.Parse(text, documentOptions: Options);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Null when the text is not a JSON object.</summary>
    public static JsonObject? ParseObject(string text) => Parse(text) as JsonObject;

    /// <summary>The field must be present, but may be null.</summary>
    public static JsonNode? GetNode(this JsonObject json, string key) =>
        json.TryGetPropertyValue(key, out var node) ? node : throw new JsonException($"\"{key}\" is missing");

    public static string GetText(this JsonObject json, string key) => json.GetNode(key) switch
    {
        JsonValue value => value.TryGetValue(out string? text) ? text : value.ToJsonString(),
        _ => throw Malformed(key, "a text"),
    };

    /// <summary>A JSON string, or the empty string for null. Unlike <see cref="GetText"/> it refuses numbers.</summary>
    public static string GetStringOrEmpty(this JsonObject json, string key) => json.GetNode(key) switch
    {
        null => "",
        JsonValue value when value.TryGetValue(out string? text) => text,
        _ => throw Malformed(key, "a string"),
    };

    /// <summary>An integer that must fit <typeparamref name="T"/>.</summary>
    public static T GetNumber<T>(this JsonObject json, string key) where T : IBinaryInteger<T>
    {
        if (json.GetNode(key) is JsonValue value && value.TryGetValue(out T? number))
            return number;
        return T.TryParse(json.GetText(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out number)
            ? number
            : throw Malformed(key, $"a number of type {typeof(T).Name}");
    }

    public static int GetInt(this JsonObject json, string key) => json.GetNumber<int>(key);

    /// <summary>For an optional field. One that is present must still be a number.</summary>
    public static int GetInt(this JsonObject json, string key, int defaultValue) =>
        json.ContainsKey(key) ? json.GetInt(key) : defaultValue;

    public static long GetLong(this JsonObject json, string key) => json.GetNumber<long>(key);

    public static bool GetBool(this JsonObject json, string key) =>
        bool.TryParse(json.GetText(key), out bool value) ? value : throw Malformed(key, "a boolean");

    /// <summary>A date in UTC. A text without a zone is in the device's local time.</summary>
    public static DateTime GetDate(this JsonObject json, string key)
    {
        if (!DateTime.TryParse(json.GetText(key), CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var date))
            throw Malformed(key, "a date");
        if (date.Kind == DateTimeKind.Utc)
            return date;
        long ticks = date.Ticks - HostTime.Zone.GetUtcOffset(date).Ticks;
        return new(Math.Clamp(ticks, 0, DateTime.MaxValue.Ticks), DateTimeKind.Utc);
    }

    public static JsonObject GetObject(this JsonObject json, string key) =>
        json.GetNode(key) as JsonObject ?? throw Malformed(key, "an object");

    public static JsonArray GetArray(this JsonObject json, string key) =>
        json.GetNode(key) as JsonArray ?? throw Malformed(key, "an array");

    /// <summary>For an optional field: null when it is missing or null.</summary>
    public static JsonObject? GetObjectOrNull(this JsonObject json, string key) =>
        json[key] is null ? null : json.GetObject(key);

    /// <inheritdoc cref="GetObjectOrNull"/>
    public static JsonArray? GetArrayOrNull(this JsonObject json, string key) =>
        json[key] is null ? null : json.GetArray(key);

    /// <summary>The elements of an array field, each of which must be an object.</summary>
    public static IEnumerable<JsonObject> GetObjects(this JsonObject json, string key) => json.GetArray(key).Objects();

    /// <summary>The elements, each of which must be an object.</summary>
    public static IEnumerable<JsonObject> Objects(this JsonArray array) =>
        array.Select(element => element as JsonObject ?? throw Malformed(array.GetPath(), "an array of objects"));

    private static JsonException Malformed(string key, string expected) => new($"\"{key}\" is not {expected}");
}
