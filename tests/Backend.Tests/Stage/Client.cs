/*
 * Lets a test act as a game client towards a stage server. The constructor registers handlers that
 * record errors, emoticons and the entry into a room. `Send` encodes a packet, and `WaitUntil`
 * keeps updating the socket until the recorded state is as the test expects, so a test has to wait
 * before it reads that state.
 */
using System.Diagnostics;
using System.Net;
using Climbrace.Game.Match;

namespace Climbrace.Backend.Tests.Stage;

/// <summary>The game's real stage socket, over loopback.</summary>
internal sealed class Client : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    public readonly BlockingSocket Socket = new();
    public readonly List<int> Emoticons = [];

    /// <summary>Whether the server has let this client into its room.</summary>
    public bool HasEntered { get; private set; }

    public readonly List<StageServerErrorCode> Errors = [];

    public Client(IPEndPoint address)
    {
        Socket.SetAddressInfo($"{address.Address}", address.Port);
        Socket.AddPacketHandler(EINTERCLIENT.IC_ErrorCode, packet => Errors.Add((StageServerErrorCode)packet.Decode4()));
        Socket.AddPacketHandler(EINTERCLIENT.IC_GameLibraryRes, _ => HasEntered = true);
        Socket.AddPacketHandler(EINTERCLIENT.IC_Emoticon, packet =>
        {
            // Steps over the two bytes before the emoticon, as the fields can only be read in
            // sequence.
            packet.Decode2();
            Emoticons.Add((int)packet.Decode4());
        });
    }

    public void Connect()
    {
        Socket.TryConnectSocket();
        WaitUntil(() => Socket.aIsConnected);
    }

    /// <summary>
    /// Unlike `Connect`, returns without waiting for the new connection.
    /// </summary>
    public void Reconnect()
    {
        Socket.TryDestorySocket();
        Socket.TryConnectSocket();
    }

    public void Send(ECLIENTINTER id, params ReadOnlySpan<object> values)
    {
        var packet = new OutPacket(id);
        foreach (object value in values)
            switch (value)
            {
                case string text: packet.EncodeStr(text); break;
                case byte[] bytes: packet.EncodeBuffer(bytes, bytes.Length); break;
                case SyncEventType kind: packet.Encode2((ushort)kind); break;
                // Unboxes as an int, so a long or a short throws `InvalidCastException` instead of
                // being sent in the wrong width.
                default: packet.Encode4((int)value); break;
            }
        Socket.SendPacket(packet, EINTERCLIENT.NUM_IC);
    }

    public void WaitUntil(Func<bool> condition) => WaitUntil(condition, Socket.Update);

    /// <summary>
    /// Tests the condition before the first step, so one that already holds costs no update. After
    /// a minute the test fails rather than hangs.
    /// </summary>
    public static void WaitUntil(Func<bool> condition, Action step)
    {
        var time = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(time.Elapsed < Patience, "timed out");
            step();
            Thread.Sleep(1);
        }
    }

    public void Dispose() => Socket.TryDestorySocket();
}
