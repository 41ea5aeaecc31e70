using System.Text.Encodings.Web;
using System.Text.Json;

namespace Climbrace.Game.Sdk;

/// <summary>
/// The SDK binding's JSON facade: dictionaries keep their order, other objects map by their public fields.
/// </summary>
public static class JSON
{
    private static readonly JsonSerializerOptions cCompact =
        new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private static readonly JsonSerializerOptions cIndented = new(cCompact) { WriteIndented = true };

    /// <summary>Dictionaries are always written compactly.</summary>
    public static string ToJson(object? pObject, bool pPrettyPrint = false) =>
        JsonSerializer.Serialize(pObject, pPrettyPrint && pObject is not IDictionary ? cIndented : cCompact);

    public static object? FromJson(string pJson, Type pType) => JsonSerializer.Deserialize(pJson, pType, cCompact);

    /// <summary>Sets the public fields that the JSON object names and leaves the others alone.</summary>
    public static void FromJsonOverwrite(string pJson, object pObjectToOverwrite)
    {
        foreach (var member in JsonElement.Parse(pJson).EnumerateObject())
            if (pObjectToOverwrite.GetType().GetField(member.Name) is { IsStatic: false } field)
                field.SetValue(pObjectToOverwrite, member.Value.Deserialize(field.FieldType, cCompact));
    }

    /// <summary>Objects become dictionaries, arrays lists, and numbers <c>long</c> or <c>double</c>.</summary>
    /// <exception cref="InvalidCastException">The value is not a <typeparamref name="T"/>.</exception>
    public static T? FromJson<T>(string pJson) where T : class => (T?)_ToPlainValue(JsonElement.Parse(pJson));

    private static object? _ToPlainValue(JsonElement pElement) => pElement.ValueKind switch
    {
        JsonValueKind.Object =>
            pElement.EnumerateObject().ToDictionary(member => member.Name, member => _ToPlainValue(member.Value)),
        JsonValueKind.Array => pElement.EnumerateArray().Select(_ToPlainValue).ToList(),
        JsonValueKind.String => pElement.GetString(),
        JsonValueKind.Number => pElement.TryGetInt64(out long integer) ? integer : (object)pElement.GetDouble(),
        JsonValueKind.True or JsonValueKind.False => pElement.GetBoolean(),
        _ => null,
    };
}
