/*
 * Checks how PacketStream turns a byte stream into packets and back, and how bad input fails. The
 * byte-for-byte tests compare with fixed hex, while CsCheck generates damaged frames and packets
 * for the others. One PacketStream has to handle its frames in order, because the keys move on
 * from frame to frame. The last test skips the framing and hands packets straight to StageRooms
 * through a StageFixture. Throughout, InvalidDataException is the one exception that bad input may
 * cause.
 */
using Climbrace.Backend.Stage;
using CsCheck;

namespace Climbrace.Backend.Tests.Stage;

public class PacketStreamTests
{
    private const uint InKey = 0x12345678;
    private const uint OutKey = 0xCAFEBABE;

    // Calculated by hand with consecutive keys: "ann" enters "r1", then sends a keep-alive.
    private const string Entry = "351214000000785BB2ADBC8F1581D203279599B79FE9B9ABF07D";
    /// <summary>
    /// A frame is a 2-byte check word, a 4-byte little-endian length and a body 4 bytes longer than
    /// its packet: 0400 travels as 6 bytes, the 16-byte entry as 20. This one is coded as the
    /// second frame, so it has to be read after Entry.
    /// </summary>
    private const string Alive = "E8B3060000005BB2ADBC8716";

    [Fact]
    public async Task FramesAreReadAndWrittenByteForByte()
    {
        var stop = TestContext.Current.CancellationToken;
        using var bytes = new MemoryStream([.. Convert.FromHexString(Entry + Alive)]);
        var packets = new PacketStream(bytes, InKey, OutKey);
        Assert.Equal("0000030061006E006E00020072003100", Convert.ToHexString((await packets.Read(stop))!));
        Assert.Equal("0400", Convert.ToHexString((await packets.Read(stop))!));
        // A stream that ends between two frames yields null; an end inside a frame throws instead.
        Assert.Null(await packets.Read(stop));

        using var written = new MemoryStream();
        packets = new(written, InKey, OutKey);
        // The keys go out first, as 12 bytes: four zero bytes, then InKey and OutKey, both
        // little-endian. The two frames after them carry the check word 0.
        await packets.SendKeys(stop);
        await packets.Write(ServerPacket.AliveRequest(), stop);
        await packets.Write(ServerPacket.Error(StageError.MatchFinished), stop);
        Assert.Equal(
            "0000000078563412BEBAFECA" + "000006000000BE89284BE31D" + "00000A00000089284BE21F6C7646F1F0",
            Convert.ToHexString(written.ToArray()));
    }

    /// <summary>
    /// Each case is a first frame, for which 3512 is the right check word. A length of 65537 with 5
    /// bytes behind it is reported as an invalid length and not as a truncated frame, so the length
    /// is checked before the body is read.
    /// </summary>
    [Theory]
    [InlineData("3512", "the stream ends within a frame's header")]
    [InlineData("351206000000785B", "the stream ends within a frame")]
    [InlineData("341206000000785BB2ADB48F", "a frame has the wrong check word")]
    [InlineData("351205000000785BB2ADB4", "invalid frame length 5")]
    [InlineData("3512FFFFFFFF785BB2ADB4", "invalid frame length -1")]
    [InlineData("351201000100785BB2ADB4", "invalid frame length 65537")]
    public async Task AMalformedFrameIsRejectedWithItsReason(string bytes, string reason)
    {
        var packets = new PacketStream(new MemoryStream(Convert.FromHexString(bytes)), InKey, OutKey);
        var ex = await Assert.ThrowsAsync<InvalidDataException>(
            () => packets.Read(TestContext.Current.CancellationToken));
        Assert.Equal(reason, ex.Message);
    }

    [Fact]
    public async Task RandomBytesThrowOnlyInvalidDataException()
    {
        byte[] frames = Convert.FromHexString(Entry + Alive);
        // One byte of the 38 is overwritten and the tail cut off. The change may fall in the cut
        // part or repeat the old value, so intact beginnings occur too, as does an empty stream.
        var mutated = Gen.Select(Gen.Int[0, frames.Length - 1], Gen.Byte, Gen.Int[0, frames.Length], (at, value, end) =>
        {
            byte[] bytes = [.. frames];
            bytes[at] = value;
            return bytes[..end];
        });
        await Gen.OneOf(mutated, Gen.Byte.Array[0, 100]).SampleAsync(async bytes =>
        {
            var packets = new PacketStream(new MemoryStream(bytes), InKey, OutKey);
            try
            {
                // Packets that survive the framing are parsed as well, until null marks the end.
                // Any other exception type escapes the catch and fails the sample.
                while (await packets.Read(CancellationToken.None) is { } packet)
                    ClientPacket.Read(packet);
            }
            catch (InvalidDataException)
            {
            }
        }, iter: 10_000);
    }

    [Fact]
    public void HostilePacketsHurtOnlyTheirSender()
    {
        // Half of the packets are valid except for one byte: enter, ready, exit, keep-alive, three events, an event
        // list request and an emoticon.
        string[] valid =
        [
            "0000" + "030061006E006E00" + "020072003100", "010001", "0300", "0400",
            "06000100" + "00000000", "06000200" + "40010000" + new string('0', 32),
            "06000B00" + "80020000" + new string('0', 24),
            "07000100" + "00000000", "080003000000",
        ];
        // Proves that the templates parse, so that a later rejection comes from the changed byte.
        Assert.All(valid, hex => ClientPacket.Read(Convert.FromHexString(hex)));
        var mutated = Gen.Select(Gen.Int[0, valid.Length - 1], Gen.Int[0, 40], Gen.Byte,
            (which, at, value) =>
            {
                byte[] bytes = Convert.FromHexString(valid[which]);
                // The longest template has 24 bytes, so a position beyond the end leaves the
                // packet valid and lets the room get into later states.
                if (at < bytes.Length)
                    bytes[at] = value;
                return bytes;
            });

        Gen.OneOf(mutated, Gen.Byte.Array[0, 60]).Array[1, 30].Sample(packets =>
        {
            var stage = new StageFixture();
            var bob = stage.Enter("bob");
            var hostile = stage.Enter("ann");
            foreach (byte[] packet in packets)
            {
                try
                {
                    stage.Rooms.Receive(hostile, packet);
                }
                catch (InvalidDataException)
                {
                    hostile.Disconnect();
                    hostile = stage.Enter("ann");
                }
                // One tick per packet: 30 packets take 1.5 seconds at most, too short for the
                // silent bob to be timed out.
                stage.Run(.05);
            }
            // Bob's ready must still be answered, whatever ann's packets did to the room they
            // share.
            bob.SendReady();
            Assert.Contains("ready 1 True", bob.Received);
        }, iter: 2_000);
    }
}
