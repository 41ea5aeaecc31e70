using System.Text.Json;

namespace Climbrace.Backend.Lobby;

/// <summary>
/// The Socket.IO frames of the client's dialect: it joins no namespace, sends the pings itself, and ignores an
/// acknowledgement without a payload. Deliberately not shared with the client, so that a bug cannot cancel itself out.
/// </summary>
internal static class SocketIo
{
    public const string Close = "1";
    public const string Ping = "2";
    public const string Pong = "3";
    public const string Connect = "40";
    public const string Disconnect = "41";

    private const string EventPrefix = "42";
    private const string AckPrefix = "43";
    private const int MaxAckDigits = 10;

    public static string Open() => "0" + WireJson.Serialize(new
    {
        sid = Secret.Create(),
        upgrades = Array.Empty<string>(),
        pingInterval = 25_000,
        pingTimeout = 60_000,
    });

    public static string Ack(string id) => $"{AckPrefix}{id}[]";

    public static string Event(string name, string? json) =>
        json is null ? $"{EventPrefix}[\"{name}\"]" : $"{EventPrefix}[\"{name}\",{json}]";

    /// <summary>Parses <c>42</c>, an optional acknowledgement id, and <c>["name",{...}]</c>.</summary>
    /// <exception cref="InvalidDataException">The frame is anything else.</exception>
    public static ClientEvent ParseEvent(string frame)
    {
        if (!frame.StartsWith(EventPrefix, StringComparison.Ordinal))
            throw new InvalidDataException("unknown frame type");
        var rest = frame.AsSpan(EventPrefix.Length);
        int digits = rest.IndexOfAnyExceptInRange('0', '9');
        if (digits is < 0 or > MaxAckDigits)
            throw new InvalidDataException("malformed acknowledgement id");

        try
        {
            return JsonSerializer.Deserialize<JsonElement[]>(rest[digits..]) switch
            {
                [{ ValueKind: JsonValueKind.String } name, { ValueKind: JsonValueKind.Object } data] =>
                    new(name.GetString()!, digits == 0 ? null : rest[..digits].ToString(), data),
                _ => throw new InvalidDataException("an event needs a name and an object"),
            };
        }
        catch (Exception ex) when (ex is JsonException or InvalidOperationException)
        {
            throw new InvalidDataException("malformed JSON");
        }
    }
}

/// <summary>An event from a client. A missing or mistyped field throws <see cref="InvalidDataException"/>.</summary>
/// <param name="AckId">Null if the client expects no acknowledgement.</param>
internal sealed record ClientEvent(string Name, string? AckId, JsonElement Data)
{
    public int Int(string field) =>
        Field(field, JsonValueKind.Number).TryGetInt32(out int value) ? value : throw Malformed(field);

    public string Text(string field)
    {
        try
        {
            return Field(field, JsonValueKind.String).GetString()!;
        }
        catch (InvalidOperationException) // an unpaired surrogate
        {
            throw Malformed(field);
        }
    }

    private JsonElement Field(string field, JsonValueKind kind) =>
        Data.TryGetProperty(field, out var value) && value.ValueKind == kind ? value : throw Malformed(field);

    private static InvalidDataException Malformed(string field) => new($"missing or malformed field \"{field}\"");
}
