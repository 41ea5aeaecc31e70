/*
 * Converts between Socket.IO text frames, packets and events. Encoder and Decoder share one
 * layout: engine digit, socket digit for a MESSAGE, optional namespace ended by a comma, optional
 * id, then JSON. Parser takes the JSON of a decoded event packet and checks its shape. Malformed
 * input leaves as a SocketIOException, except broken JSON, which Decoder only logs.
 */
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Climbrace.Game.LobbyNet;

/// <summary>Writes a packet as a text frame, such as <c>427["match",{}]</c>.</summary>
public static class Encoder
{
    /// <exception cref="SocketIOException">The JSON value cannot be written.</exception>
    public static string Encode(Packet pPacket)
    {
        var frame = new StringBuilder().Append((int)pPacket.enginePacketType);
        if (pPacket.enginePacketType != EnginePacketType.MESSAGE)
            return frame.ToString();

        frame.Append((int)pPacket.socketPacketType);
        if (pPacket.socketPacketType is SocketPacketType.BINARY_EVENT or SocketPacketType.BINARY_ACK)
            frame.Append(pPacket.attachments).Append('-');
        // The default namespace is left out; another one needs the comma, by which the reader
        // finds its end.
        if (pPacket.nsp is not ("" or Packet.cDefaultNamespace))
            frame.Append(pPacket.nsp).Append(',');
        if (pPacket.id >= 0)
            frame.Append(pPacket.id);
        try
        {
            return frame.Append(pPacket.json?.ToJsonString()).ToString();
        }
        catch (Exception ex) when (ex is ArgumentException or InvalidOperationException or NotSupportedException)
        {
            // The JSON is removed from the message, because printing the packet would serialize
            // the same value and throw again.
            throw new SocketIOException($"Packet encoding failed: {pPacket with { json = null }}", ex);
        }
    }
}

/// <summary>Reads a text frame into a packet.</summary>
public static class Decoder
{
    private const int cMinLengthWithBody = 3;

    /// <summary>Malformed JSON is logged and leaves the packet without JSON.</summary>
    /// <exception cref="SocketIOException">The frame is malformed in any other way.</exception>
    public static Packet Decode(string pFrame)
    {
        try
        {
            return _Decode(pFrame);
        }
        catch (Exception ex) when (ex is FormatException or OverflowException or ArgumentOutOfRangeException)
        {
            throw new SocketIOException($"Packet decoding failed: {pFrame}", ex);
        }
    }

    private static Packet _Decode(ReadOnlySpan<char> pFrame)
    {
        var rest = pFrame;
        var packet = new Packet((EnginePacketType)_TakeNumber(ref rest, pLength: 1));
        if (packet.enginePacketType == EnginePacketType.MESSAGE)
            packet = packet with { socketPacketType = (SocketPacketType)_TakeNumber(ref rest, pLength: 1) };
        // Frames such as "3" or "40" end here. From three characters on, at least one is left
        // after the type digits, so rest[0] exists.
        if (pFrame.Length < cMinLengthWithBody)
            return packet;

        if (rest[0] == '/')
        {
            int end = rest.IndexOf(',');
            packet = packet with { nsp = $"{(end < 0 ? rest : rest[..end])}" };
            rest = end < 0 ? [] : rest[(end + 1)..];
        }
        // In 427["match",{}] the 4 and the 2 are already taken, so the one leading digit gives id
        // 7 and the array remains.
        int digits = rest.Length - rest.TrimStart("0123456789").Length;
        if (digits > 0)
            packet = packet with { id = _TakeNumber(ref rest, digits) };
        if (rest.Length < 2)
            return packet;

        var json = Json.Parse($"{rest}");
        if (json is null && rest is not "null")
            Log.Exception(new JsonException($"malformed JSON in the frame {pFrame}"));
        return packet with { json = json };
    }

    /// <summary>
    /// Cuts the number off the front of the text. An empty frame fails in the slice, a non-digit or
    /// an id beyond int in the parse; Decode wraps each of these.
    /// </summary>
    private static int _TakeNumber(ref ReadOnlySpan<char> pText, int pLength)
    {
        int number = int.Parse(pText[..pLength]);
        pText = pText[pLength..];
        return number;
    }
}

/// <summary>Reads the JSON value of an event packet: the event's name and, optionally, one object.</summary>
public static class Parser
{
    /// <exception cref="SocketIOException">The value has another shape.</exception>
    public static SocketIOEvent Parse(JsonNode pJson)
    {
        // A value that is no array counts as an empty one and is refused with a count of 0.
        var elements = pJson as JsonArray ?? [];
        if (elements.Count is not (1 or 2))
            throw new SocketIOException($"Invalid number of parameters received: {elements.Count}");
        if (_KindOf(elements[0]) is not "STRING" and var nameKind)
            throw new SocketIOException($"Invalid parameter type. {nameKind} received while expecting STRING");
        // A JSON null as second element is refused too; an event without data has to leave it out.
        if (elements is [_, var data and not JsonObject])
            throw new SocketIOException($"Invalid argument type. {_KindOf(data)} received while expecting OBJECT");
        return new((string)elements[0]!, elements.ElementAtOrDefault(1) as JsonObject);
    }

    private static string _KindOf(JsonNode? pNode) => (pNode?.GetValueKind() ?? JsonValueKind.Null) switch
    {
        JsonValueKind.True or JsonValueKind.False => "BOOL",
        var kind => $"{kind}".ToUpperInvariant(),
    };
}
