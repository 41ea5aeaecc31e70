using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Unicode;

namespace Climbrace.Backend;

/// <summary>JSON as the client reads it: member names as written, enums as numbers, dates in one UTC format.</summary>
public static class WireJson
{
    /// <summary>The date of something that has never happened.</summary>
    public static readonly DateTime Never = new(2000, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private static readonly JsonSerializerOptions Options = new()
    {
        Encoder = JavaScriptEncoder.Create(UnicodeRanges.All),
        Converters = { new DateConverter(), new MergedConverter() },
    };

    public static string Serialize(object value) => JsonSerializer.Serialize(value, Options);

    /// <summary>One JSON object with the members of all the given objects. Nulls are skipped.</summary>
    public static object Merge(params object?[] objects) => new Merged(objects);

    private sealed record Merged(object?[] Objects);

    private sealed class MergedConverter : WriteOnlyConverter<Merged>
    {
        public override void Write(Utf8JsonWriter writer, Merged value, JsonSerializerOptions options)
        {
            var members = value.Objects.OfType<object>()
                .Select(part => Serialize(part)[1..^1])
                .Where(text => text.Length > 0);
            writer.WriteRawValue($"{{{string.Join(',', members)}}}", skipInputValidation: true);
        }
    }

    private sealed class DateConverter : WriteOnlyConverter<DateTime>
    {
        public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value.ToString("yyyy-MM-ddTHH:mm:ss.fffZ", CultureInfo.InvariantCulture));
    }

    private abstract class WriteOnlyConverter<T> : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            throw new NotSupportedException();
    }
}
