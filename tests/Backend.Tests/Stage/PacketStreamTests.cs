using Climbrace.Backend.Stage;
using CsCheck;

namespace Climbrace.Backend.Tests.Stage;

public class PacketStreamTests
{
    // Worked out by hand: entry of "ann" into "r1", then a sign of life, with the two keys that follow each other.
    private const uint InKey = 0x12345678, OutKey = 0xCAFEBABE;
    private const string Entry = "351214000000785BB2ADBC8F1581D203279599B79FE9B9ABF07D", Alive = "E8B3060000005BB2ADBC8716";

    [Fact]
    public async Task FramesAreReadAndWrittenByteForByte()
    {
        var stop = TestContext.Current.CancellationToken;
        using var bytes = new MemoryStream([.. Convert.FromHexString(Entry + Alive)]);
        var packets = new PacketStream(bytes, InKey, OutKey);
        Assert.Equal("0000030061006E006E00020072003100", Convert.ToHexString((await packets.Read(stop))!));
        Assert.Equal("0400", Convert.ToHexString((await packets.Read(stop))!));
        Assert.Null(await packets.Read(stop));

        using var written = new MemoryStream();
        packets = new(written, InKey, OutKey);
        await packets.SendKeys(stop);
        await packets.Write(ServerPacket.AliveRequest(), stop);
        await packets.Write(ServerPacket.Error(StageError.MatchFinished), stop);
        Assert.Equal("0000000078563412BEBAFECA" + "000006000000BE89284BE31D" + "00000A00000089284BE21F6C7646F1F0", Convert.ToHexString(written.ToArray()));
    }

    [Theory]
    [InlineData("3512", "the stream ends within a frame's header")]
    [InlineData("351206000000785B", "the stream ends within a frame")]
    [InlineData("341206000000785BB2ADB48F", "a frame has the wrong check word")]
    [InlineData("351205000000785BB2ADB4", "a frame wants to hold 5 bytes")]
    [InlineData("3512FFFFFFFF785BB2ADB4", "a frame wants to hold -1 bytes")]
    [InlineData("351201000100785BB2ADB4", "a frame wants to hold 65537 bytes")]
    public async Task NonsenseIsNamed(string bytes, string reason)
    {
        var packets = new PacketStream(new MemoryStream(Convert.FromHexString(bytes)), InKey, OutKey);
        var nonsense = await Assert.ThrowsAsync<InvalidDataException>(() => packets.Read(TestContext.Current.CancellationToken));
        Assert.Equal(reason, nonsense.Message);
    }

    [Fact]
    public async Task NoStreamDoesMoreThanEndItself()
    {
        byte[] frames = Convert.FromHexString(Entry + Alive);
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
                while (await packets.Read(CancellationToken.None) is { } packet)
                    ClientPacket.Read(packet);
            }
            catch (InvalidDataException)
            {
            }
        }, iter: 10_000);
    }

    [Fact]
    public void NoPacketDoesMoreThanEndItsConnection()
    {
        // Half of the packets are whole and meaningful but for one byte: entry, readiness, leaving, life, events, a request for them, an emoticon.
        string[] meaningful =
        [
            "0000" + "030061006E006E00" + "020072003100", "010001", "0300", "0400",
            "06000100" + "00000000", "06000200" + "40010000" + new string('0', 32), "06000B00" + "80020000" + new string('0', 24),
            "07000100" + "00000000", "080003000000",
        ];
        Assert.All(meaningful, hex => ClientPacket.Read(Convert.FromHexString(hex)));
        var whole = Gen.Select(Gen.Int[0, meaningful.Length - 1], Gen.Int[0, 40], Gen.Byte,
            (which, at, value) =>
            {
                byte[] bytes = Convert.FromHexString(meaningful[which]);
                if (at < bytes.Length)
                    bytes[at] = value;
                return bytes;
            });

        Gen.OneOf(whole, Gen.Byte.Array[0, 60]).Array[1, 30].Sample(packets =>
        {
            var table = new StageFixture();
            var bob = table.Enter("bob");
            var hostile = table.Enter("ann");
            foreach (byte[] packet in packets)
            {
                try
                {
                    table.Rooms.Receive(hostile, packet);
                }
                catch (InvalidDataException)
                {
                    hostile.Lose();
                    hostile = table.Enter("ann");
                }
                table.Run(.05);
            }
            bob.SayReady();
            Assert.Contains("ready 1 True", bob.Heard);
        }, iter: 2_000);
    }
}
