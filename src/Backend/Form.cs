/*
 * Splits the encoded text once, in the constructor, into a dictionary of decoded names and values.
 * Int and List read through Text, which refuses a missing field, and then parse and check the
 * value on each call. OptionalText instead reports a missing field as null.
 */
using System.Globalization;
using System.Net;
using System.Text.Json;

namespace Climbrace.Backend;

/// <summary>
/// The fields of a URL-encoded body or query. Anything malformed or missing throws a <see cref="Refusal"/>.
/// </summary>
public sealed class Form
{
    private readonly Dictionary<string, string> _fields = [];

    public Form(string encoded)
    {
        foreach (string pair in encoded.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            // Splits at the first '=' only, so "a=b=c" gives "b=c" and "a=" an empty value. A pair
            // without '=', or a name that repeats after decoding, refuses the whole form.
            if (pair.Split('=', 2) is not [var name, var value]
                || !_fields.TryAdd(WebUtility.UrlDecode(name), WebUtility.UrlDecode(value)))
            {
                throw Refusal.Malformed();
            }
        }
    }

    public IReadOnlyDictionary<string, string> Fields => _fields;

    public string? OptionalText(string name) => _fields.GetValueOrDefault(name);

    public string Text(string name) => OptionalText(name) ?? throw Refusal.Malformed();

    public int Int(string name, int min = int.MinValue, int max = int.MaxValue)
    {
        int value = ParseInt(Text(name));
        return value >= min && value <= max ? value : throw Refusal.Malformed();
    }

    /// <summary>Reads a field that holds a JSON array without nulls.</summary>
    public T[] List<T>(string name)
    {
        try
        {
            var items = JsonSerializer.Deserialize<T[]>(Text(name), JsonSerializerOptions.Web);
            return items is not null && items.All(item => item is not null) ? items : throw Refusal.Malformed();
        }
        catch (JsonException)
        {
            throw Refusal.Malformed();
        }
    }

    /// <summary>
    /// Accepts a leading sign but no spaces or separators; a number outside the range of int is
    /// refused too.
    /// </summary>
    private static int ParseInt(string text) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value)
            ? value
            : throw Refusal.Malformed();
}
