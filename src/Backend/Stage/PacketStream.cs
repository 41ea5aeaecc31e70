using System.Buffers.Binary;

namespace Climbrace.Backend.Stage;

/// <summary>
/// Reads and writes the frames of one client. A frame is a check word, the payload length and the payload: a reserved
/// word, then the packet. The payload is scrambled with a running key; each frame starts from its direction's next key.
/// The codec is deliberately not shared with the client, because a bug on both sides would cancel itself out.
/// </summary>
public sealed class PacketStream(Stream stream, uint inKey, uint outKey)
{
    private const int HeaderSize = 6;
    private const int ReservedSize = 4;
    private const int MinPayloadSize = ReservedSize + sizeof(ushort);
    private const int MaxPayloadSize = 65536;
    private const uint Version = 1;

    private uint _inKey = inKey;
    private uint _outKey = outKey;

    /// <summary>Sends both scrambling keys. Must be the first write.</summary>
    public async Task SendKeys(CancellationToken stop)
    {
        byte[] keys = new byte[12]; // the first word is unused
        BinaryPrimitives.WriteUInt32LittleEndian(keys.AsSpan(4), _inKey);
        BinaryPrimitives.WriteUInt32LittleEndian(keys.AsSpan(8), _outKey);
        await stream.WriteAsync(keys, stop);
    }

    /// <summary>The next packet, or null if the client closed the stream between two frames.</summary>
    /// <exception cref="InvalidDataException">The frame is malformed or truncated.</exception>
    public async Task<byte[]?> Read(CancellationToken stop)
    {
        byte[] header = new byte[HeaderSize];
        int count = await stream.ReadAtLeastAsync(header, HeaderSize, throwOnEndOfStream: false, stop);
        if (count == 0)
            return null;
        if (count < HeaderSize)
            throw new InvalidDataException("the stream ends within a frame's header");

        ushort check = BinaryPrimitives.ReadUInt16LittleEndian(header);
        int length = BinaryPrimitives.ReadInt32LittleEndian(header.AsSpan(2));
        if (check != (ushort)(Version ^ _inKey >> 16))
            throw new InvalidDataException("a frame has the wrong check word");
        if (length is < MinPayloadSize or > MaxPayloadSize)
            throw new InvalidDataException($"invalid frame length {length}");

        byte[] payload = new byte[length];
        if (await stream.ReadAtLeastAsync(payload, length, throwOnEndOfStream: false, stop) < length)
            throw new InvalidDataException("the stream ends within a frame");

        uint key = _inKey;
        foreach (ref byte value in payload.AsSpan())
        {
            value = SwapBitPairs((byte)(value ^ key));
            key = NextKey(key);
        }
        _inKey = NextKey(_inKey);
        return payload[ReservedSize..];
    }

    public async Task Write(byte[] packet, CancellationToken stop)
    {
        byte[] frame = new byte[HeaderSize + ReservedSize + packet.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(2), frame.Length - HeaderSize);
        packet.CopyTo(frame, HeaderSize + ReservedSize);

        uint key = _outKey;
        foreach (ref byte value in frame.AsSpan(HeaderSize))
        {
            value = (byte)(SwapBitPairs(value) ^ key);
            key = NextKey(key);
        }
        _outKey = NextKey(_outKey);
        await stream.WriteAsync(frame, stop);
    }

    private static uint NextKey(uint key) => unchecked(key * 214013 + 2531011);

    /// <summary>Swaps bits 0 and 1, 2 and 3, 4 and 5, 6 and 7.</summary>
    private static byte SwapBitPairs(byte value)
    {
        int even = value & 0b01010101;
        int odd = value & 0b10101010;
        return (byte)(even << 1 | odd >> 1);
    }
}
