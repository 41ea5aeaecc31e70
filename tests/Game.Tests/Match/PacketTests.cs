/*
 * Pins down the byte format of match packets against bytes written out by hand. OutPacket is
 * checked for encoding, growth and packing into scrambled chunks, InPacket for decoding dates. The
 * packing tests pass their own key, so the result can be repeated.
 */
using Climbrace.Game.Match;

namespace Climbrace.Game.Tests.Match;

public class PacketTests
{
    [Fact]
    public void ValuesAreEncodedLittleEndianInOrder()
    {
        var packet = new OutPacket(ECLIENTINTER.CI_EventList);
        packet.Encode1(0xAB);
        packet.EncodeBoolean(true);
        packet.Encode2((short)-2);
        packet.Encode4(0x01020304);
        packet.Encode8(-2L);
        packet.EncodeFloat(-1.5f);
        packet.EncodeStr("Ab");
        packet.EncodeStr(null);
        packet.EncodeDateTime(new(2017, 4, 12, 23, 59, 58, 999)); // a Wednesday
        packet.EncodeBuffer([7, 8, 9], 2);
        // Offset 4 is where the -2 was written, after the id, one byte and one boolean, so EFBE
        // replaces it.
        packet.EncodeAt2((ushort)0xBEEF, 4);

        string expected = "0700" + "AB" + "01" + "EFBE" + "04030201" + "FEFFFFFFFFFFFFFF" + "0000C0BF"
            + "020041006200" + "0000"
            + "E107" + "0400" + "0300" + "0C00" + "1700" + "3B00" + "3A00" + "E703" + "0708";
        Assert.Equal(expected, Convert.ToHexString(packet.GetBuffer(), 0, (int)packet.Offset));
    }

    [Fact]
    public void AnEmptyPacketGrowsAndAppendsAnotherPacket()
    {
        var packet = new OutPacket();
        packet.Init(ECLIENTINTER.CI_SyncEvent);
        packet.EncodeBuffer(new byte[200], 200);
        Assert.Equal(256, packet.GetBuffer().Length);

        packet += new OutPacket(ECLIENTINTER.CI_Emoticon);
        // The id and 200 bytes make 202; the appended packet adds its own two-byte id, 8, at
        // offset 202. The first packet's id, 6, stays in front.
        Assert.Equal(204u, packet.Offset);
        Assert.Equal(8, packet.GetBuffer()[202]);
        Assert.Equal(6, packet.GetID());
    }

    /// <summary>
    /// The weekday is not checked: the last row says 4, although that day was a Tuesday. A year of
    /// 0 gives the smallest date whatever follows, and not the current time.
    /// </summary>
    [Theory]
    [InlineData("E1070200040007000C0022003800FF03", null)] // 1023 ms
    [InlineData("E107020004001E000C00220038000000", null)] // 30 February
    [InlineData("00000200040007000C00220038000000", "0001-01-01")]
    [InlineData("E1070200040007000C002200380004000", "2017-02-07 12:34:56.004")]
    public void AnInvalidDateDecodesAsTheCurrentTime(string bytes, string? expected)
    {
        using var host = TestHost.Start();
        var time = new InPacket(Convert.FromHexString(bytes[..32])).DecodeDateTime();
        Assert.Equal(expected is null ? HostTime.LocalNow : DateTime.Parse(expected), time);
    }

    // Calculated by hand: check word, length, then the scrambled reserved word, id and body.
    [Theory]
    [InlineData(0x12345678u, ECLIENTINTER.CI_AliveAck, "", "351206000000785BB2ADB48F")]
    [InlineData(0xB3E97B5Bu, ECLIENTINTER.CI_EnterRoom, "030061006E006E00020072003100",
        "E8B3140000005BB2ADBC8F16824091BA08042A9EE8081AC24F4C")]
    [InlineData(0u, ECLIENTINTER.CI_AliveAck, "", "01000600000000C37A55CC77")]
    public void AFrameIsScrambledFromItsKey(uint key, ECLIENTINTER id, string body, string expected)
    {
        var packet = new OutPacket(id);
        packet.EncodeBuffer(Convert.FromHexString(body), body.Length / 2);
        var chunks = new List<byte[]>();
        // The check word is the key's upper half XOR the version 1: 0x12345678 gives 0x1235,
        // stored as 3512. The length counts the four reserved bytes, the id and the body, so an
        // empty body gives 6 and the 14-byte body gives 20.
        packet.Pack(chunks, (ushort)EPACKET_VERSION.PACKET_VER, key);
        Assert.Equal(expected, Convert.ToHexString(Assert.Single(chunks)));
    }

    [Fact]
    public void ALongFrameIsSplitIntoChunksWithOneRunningKey()
    {
        var packet = new OutPacket(ECLIENTINTER.CI_EnterRoom);
        packet.EncodeBuffer(new byte[1449], 1449);
        var chunks = new List<byte[]>();
        packet.Pack(chunks, 1, 99);

        // The frame has 6 header bytes, 6 for the reserved word and id, and 1449 of body, 1461 in
        // all, one more than a chunk holds.
        Assert.Equal([1460, 1], chunks.Select(chunk => chunk.Length));
        byte[] payload = [.. chunks[0][6..], .. chunks[1]];
        // Only the first chunk has a header. Decrypting the joined payload in one pass gives zeros
        // only if the key ran on across the split.
        EncDec.Decrypt(payload, 0, payload, 0, payload.Length, 99);
        Assert.All(payload, each => Assert.Equal(0, each));
    }
}
