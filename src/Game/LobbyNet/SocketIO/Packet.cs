using System.Text.Json.Nodes;

namespace Climbrace.Game.LobbyNet;

public enum EnginePacketType { UNKNOWN = -1, OPEN, CLOSE, PING, PONG, MESSAGE, UPGRADE, NOOP }

public enum SocketPacketType { UNKNOWN = -1, CONNECT, DISCONNECT, EVENT, ACK, ERROR, BINARY_EVENT, BINARY_ACK, CONTROL }

/// <summary>One Socket.IO packet, which travels as one text frame.</summary>
/// <param name="id">The acknowledgement id, or -1.</param>
public sealed record Packet(
    EnginePacketType enginePacketType = EnginePacketType.UNKNOWN,
    SocketPacketType socketPacketType = SocketPacketType.UNKNOWN,
    int attachments = -1,
    string nsp = Packet.cDefaultNamespace,
    int id = -1,
    JsonNode? json = null)
{
    public const string cDefaultNamespace = "/";

    public override string ToString() =>
        $"[Packet: enginePacketType={enginePacketType}, socketPacketType={socketPacketType}, "
        + $"attachments={attachments}, nsp={nsp}, id={id}, json={json?.ToJsonString()}]";
}

/// <summary>An event from the server, or one that the connection raises itself, which has no data.</summary>
public sealed record SocketIOEvent(string name, JsonObject? data = null)
{
    public override string ToString() => $"[SocketIOEvent: name={name}, data={data?.ToJsonString()}]";
}

/// <summary>An emit that waits for its acknowledgement.</summary>
public sealed record Ack(int packetId, Action<JsonNode> action)
{
    public DateTime time { get; } = HostTime.SteadyUtcNow;

    public override string ToString() => $"[Ack: packetId={packetId}, time={time}, action={action}]";
}

/// <summary>A packet could not be encoded, decoded or parsed.</summary>
public sealed class SocketIOException(string pMessage, Exception? pInner = null) : Exception(pMessage, pInner);
