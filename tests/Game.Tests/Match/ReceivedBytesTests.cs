/*
 * Feeds raw bytes to BlockingSocket and checks which packets come out. OnReceive takes the bytes,
 * first the keys and then the frames, and the handlers run when Update is called, so the tests
 * check results after that. Listen builds a socket whose handlers write down what they receive.
 * CsCheck generates the split points and the damaged input.
 */
using Climbrace.Game.Match;
using CsCheck;

namespace Climbrace.Game.Tests.Match;

public class ReceivedBytesTests
{
    // The keys, then three frames: a keep-alive request, "match finished" and an emoticon of player 1.
    private const string KeyHeader = "00000000" + "78563412" + "BEBAFECA";
    /// <summary>
    /// The length at offset 2 leaves out the six header bytes, so lengths of 6, 10 and 12 make
    /// frames of 12, 16 and 18 bytes. The key moves on from frame to frame, so the frames only
    /// decode in this order.
    /// </summary>
    private const string Frames =
        "000006000000BE89284BE31D" + "00000A00000089284BE21F6C7646F1F0" + "00000C000000284BE21D647F44F1F3F3EA05";

    /// <summary>
    /// Changes one byte of otherwise good frames, or cuts them off just before that byte. Such
    /// input gets further into the parser than random bytes do.
    /// </summary>
    private static readonly Gen<byte[]> Mutated =
        Gen.Select(Gen.Int[0, Frames.Length / 2 - 1], Gen.Byte, Gen.Bool, (at, value, isCut) =>
        {
            byte[] bytes = Convert.FromHexString(Frames);
            bytes[at] = value;
            return isCut ? bytes[..at] : bytes;
        });

    [Fact]
    public void PacketsArriveWholeHoweverTheStreamIsSplit()
    {
        using var host = TestHost.Start();
        byte[] keyHeader = Convert.FromHexString(KeyHeader);
        byte[] bytes = [.. keyHeader, .. Convert.FromHexString(Frames)];
        // Up to six random cuts are sorted together with the two fixed ones. Equal cuts produce an
        // empty chunk, which has to do no harm.
        Gen.Int[1, bytes.Length].Array[0, 6].Sample(cuts =>
        {
            var socket = Listen(out var received, hasKeys: false);
            int from = 0;
            // Frames that arrive together with the keys are only parsed with the next bytes, so split there.
            foreach (int to in cuts.Append(keyHeader.Length).Append(bytes.Length).Order())
            {
                socket.OnReceive(bytes[from..to], to - from);
                from = to;
            }
            socket.Update();
            Assert.Equal(["IC_AliveReq ", "IC_ErrorCode 06000000", "IC_Emoticon 010003000000"], received);
        }, iter: 200);
        Assert.Empty(host.Lines);
    }

    [Fact]
    public void ALongStreamNeverOverflowsTheReceiveBuffer()
    {
        using var host = TestHost.Start();
        var socket = new BlockingSocket();
        int count = 0;
        socket.AddPacketHandler(EINTERCLIENT.IC_GameLibraryRes, packet => count += packet.BytesAvalable);
        socket.OnReceive(new byte[12], 12);

        // Frames of 300,006 bytes, received in chunks that never end on a frame boundary.
        byte[] frame = new byte[300_006];
        uint key = 0;
        var stream = new List<byte>();
        for (int i = 0; i < 8; i++)
        {
            // Encrypting works in place, so the last round's bytes have to be cleared before the
            // next frame is built.
            Array.Clear(frame);
            BitConverter.TryWriteBytes(frame.AsSpan(2), 300_000);
            EncDec.Encrypt(frame, 6, frame, 6, 300_000, key);
            // The receiver moves its key on once per frame, and the sender has to keep step.
            EncDec.CrtRand(ref key);
            stream.AddRange(frame);
        }
        foreach (byte[] chunk in stream.Chunk(65_536))
            socket.OnReceive(chunk, chunk.Length);
        socket.Update();
        // Of the 300,000 bytes in a frame, four are the reserved word and two the id, which leaves
        // 299,994 for the handler.
        Assert.Equal(8 * 299_994, count);
    }

    /// <summary>
    /// The reserved word and the id need at least 6 bytes, so 5 is too short. With its header, a
    /// length of 1,048,571 comes to one byte more than 1 MiB. The last row has a good length but a
    /// changed byte in its content.
    /// </summary>
    [Theory]
    [InlineData("0000FFFFFFFF", "invalid frame length -1")]
    [InlineData("000005000000", "invalid frame length 5")]
    [InlineData("0000FBFF0F00", "invalid frame length 1048571")]
    [InlineData("000006000000BE89284BE01D", "packet 1 is malformed")]
    public void AMalformedFrameClosesTheConnectionAndLogsWhy(string bytes, string reason)
    {
        using var host = TestHost.Start();
        var socket = Listen(out _);
        socket.OnReceive(Convert.FromHexString(bytes), bytes.Length / 2);
        socket.Update();
        Assert.Contains(reason, Assert.Single(host.Lines).Text);
    }

    [Fact]
    public void AnUnknownPacketIsLoggedAndSkipped()
    {
        using var host = TestHost.Start();
        var socket = Listen(out var received);
        byte[] bytes = Convert.FromHexString(Frames.Replace("284BE31D", "284BE81D")); // packet id 5 instead of 2
        socket.OnReceive(bytes, bytes.Length);
        socket.Update();
        Assert.Contains("unknown packet id 5", Assert.Single(host.Lines).Text);
        // The two later frames still decode, so the key has to move on for a skipped packet as
        // well.
        Assert.Equal(["IC_ErrorCode 06000000", "IC_Emoticon 010003000000"], received);
    }

    [Fact]
    public void RandomBytesNeverThrow()
    {
        using var host = TestHost.Start();
        // There is nothing to assert: an exception that escapes from OnReceive or Update fails the
        // sample.
        Gen.OneOf(Gen.Byte.Array[0, 200], Mutated).Sample(bytes =>
        {
            var socket = Listen(out _);
            socket.OnReceive(bytes, bytes.Length);
            socket.Update();
        }, iter: 3_000);
    }

    [Fact]
    public void APacketForADestroyedOwnerIsDropped()
    {
        using var host = TestHost.Start();
        var owner = Scenes.Place(new SceneObject("Owner")).Add(new Owner());
        var socket = Listen(out _);
        // The handler is an instance method of a component, which lets the socket see that its
        // owner has been destroyed.
        socket.AddPacketHandler(EINTERCLIENT.IC_AliveReq, owner.OnAliveReq);
        Scenes.Destroy(owner.Object);
        // The step lets the destruction take effect before the packet arrives.
        host.Step();

        socket.OnReceive(Convert.FromHexString(Frames)[..12], 12);
        socket.Update();
        Assert.False(owner.IsCalled);
    }

    private static BlockingSocket Listen(out List<string> received, bool hasKeys = true)
    {
        // A lambda cannot capture an out parameter, so the handlers add to the same list through a
        // local variable.
        var lines = received = [];
        var socket = new BlockingSocket();
        foreach (var id in Enum.GetValues<EINTERCLIENT>())
            socket.AddPacketHandler(id, packet =>
            {
                string body = "";
                // Only these two bodies are read; the other packets are noted as their id and a
                // space.
                int size = id switch { EINTERCLIENT.IC_ErrorCode => 4, EINTERCLIENT.IC_Emoticon => 6, _ => 0 };
                for (int i = 0; i < size; i++)
                    body += $"{packet.Decode1():X2}";
                lines.Add($"{id} {body}");
            });
        if (hasKeys)
            socket.OnReceive(Convert.FromHexString(KeyHeader), KeyHeader.Length / 2);
        return socket;
    }

    private sealed class Owner : Component
    {
        public bool IsCalled;
        public void OnAliveReq(InPacket packet) => IsCalled = true;
    }
}
