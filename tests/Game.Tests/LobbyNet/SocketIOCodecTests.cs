/*
 * Checks the text format of the lobby socket in both directions: Decoder turns a frame into a
 * Packet, Encoder turns it back, and Parser reads the event name and argument from the packet's
 * JSON. Bad input at either stage has to end in a SocketIOException with an exact message.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.LobbyNet;
using static Climbrace.Game.LobbyNet.EnginePacketType;
using static Climbrace.Game.LobbyNet.SocketPacketType;

namespace Climbrace.Game.Tests.LobbyNet;

public class SocketIOCodecTests
{
    /// <summary>
    /// In 42/chat,7["a"] the digits 4 and 2 are the two types, /chat is the namespace up to the
    /// comma, 7 is the id and the rest is JSON. A missing namespace reads as / and a missing id as
    /// -1.
    /// </summary>
    [Theory]
    [InlineData("2", PING, SocketPacketType.UNKNOWN, "/", -1, null)]
    [InlineData("40", MESSAGE, CONNECT, "/", -1, null)]
    [InlineData("4312", MESSAGE, ACK, "/", 12, null)]
    [InlineData("430[]", MESSAGE, ACK, "/", 0, "[]")]
    [InlineData("""42["a",{"b":1}]""", MESSAGE, EVENT, "/", -1, """["a",{"b":1}]""")]
    [InlineData("""42/chat,7["a"]""", MESSAGE, EVENT, "/chat", 7, """["a"]""")]
    public void AFrameIsDecodedAndEncodedAgain(
        string frame, EnginePacketType engineType, SocketPacketType socketType, string nsp, int id, string? json)
    {
        var packet = Decoder.Decode(frame);

        // JsonNode compares by reference, so the JSON is taken out here and compared as text
        // below.
        Assert.Equal(new Packet(engineType, socketType, nsp: nsp, id: id), packet with { json = null });
        Assert.Equal(json, packet.json?.ToJsonString());
        Assert.Equal(frame, Encoder.Encode(packet));
    }

    [Theory]
    [InlineData("")]
    [InlineData("x")]
    [InlineData("4")]
    [InlineData("4399999999999[]")]
    public void AMalformedFrameIsRejected(string frame) =>
        Assert.Equal(
            $"Packet decoding failed: {frame}", Assert.Throws<SocketIOException>(() => Decoder.Decode(frame)).Message);

    [Theory]
    [InlineData("""["a",{},{}]""", "Invalid number of parameters received: 3")]
    [InlineData("[true]", "Invalid parameter type. BOOL received while expecting STRING")]
    [InlineData("""["a",[]]""", "Invalid argument type. ARRAY received while expecting OBJECT")]
    [InlineData("""["a",null]""", "Invalid argument type. NULL received while expecting OBJECT")]
    public void AnEventOfAnotherShapeIsRejected(string json, string message) =>
        Assert.Equal(message, Assert.Throws<SocketIOException>(() => Parser.Parse(JsonNode.Parse(json)!)).Message);
}
