using System.Buffers.Binary;

namespace Climbrace.Backend.Stage;

/// <summary>
/// Packets out of and into the byte stream of one client. A frame is a check word, the payload's length and the payload: a reserved word, then the
/// packet. The payload is scrambled byte by byte with a running key; each frame starts from the next key of its direction.
/// The server has the wire's numbers and codec on its own and takes none from the client's code: a mistake made in both at once would never show.
/// </summary>
public sealed class PacketStream(Stream stream, uint inKey, uint outKey)
{
    private const int HeaderSize = 6, ReservedSize = 4;
    private const int MinPayloadSize = ReservedSize + sizeof(ushort), MaxPayloadSize = 65536;
    private const uint Version = 1;

    private uint _inKey = inKey, _outKey = outKey;

    /// <summary>Tells the client both keys. Nothing else may be written before.</summary>
    public async Task SendKeys(CancellationToken stop)
    {
        byte[] keys = new byte[12]; // the first word means nothing
        BinaryPrimitives.WriteUInt32LittleEndian(keys.AsSpan(4), _inKey);
        BinaryPrimitives.WriteUInt32LittleEndian(keys.AsSpan(8), _outKey);
        await stream.WriteAsync(keys, stop);
    }

    /// <summary>The next packet; none when the client closed the stream between two frames.</summary>
    /// <exception cref="InvalidDataException">What came is no frame.</exception>
    public async Task<byte[]?> Read(CancellationToken stop)
    {
        byte[] header = new byte[HeaderSize];
        int got = await stream.ReadAtLeastAsync(header, HeaderSize, throwOnEndOfStream: false, stop);
        if (got == 0)
            return null;
        if (got < HeaderSize)
            throw new InvalidDataException("the stream ends within a frame's header");

        ushort check = BinaryPrimitives.ReadUInt16LittleEndian(header);
        int length = BinaryPrimitives.ReadInt32LittleEndian(header.AsSpan(2));
        if (check != (ushort)(Version ^ _inKey >> 16))
            throw new InvalidDataException("a frame has the wrong check word");
        if (length is < MinPayloadSize or > MaxPayloadSize)
            throw new InvalidDataException($"a frame wants to hold {length} bytes");

        byte[] payload = new byte[length];
        if (await stream.ReadAtLeastAsync(payload, length, throwOnEndOfStream: false, stop) < length)
            throw new InvalidDataException("the stream ends within a frame");

        uint key = _inKey;
        foreach (ref byte at in payload.AsSpan())
        {
            at = SwapNeighbours((byte)(at ^ key));
            key = Next(key);
        }
        _inKey = Next(_inKey);
        return payload[ReservedSize..];
    }

    public async Task Write(byte[] packet, CancellationToken stop)
    {
        byte[] frame = new byte[HeaderSize + ReservedSize + packet.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(2), frame.Length - HeaderSize);
        packet.CopyTo(frame, HeaderSize + ReservedSize);

        uint key = _outKey;
        foreach (ref byte at in frame.AsSpan(HeaderSize))
        {
            at = (byte)(SwapNeighbours(at) ^ key);
            key = Next(key);
        }
        _outKey = Next(_outKey);
        await stream.WriteAsync(frame, stop);
    }

    private static uint Next(uint key) => unchecked(key * 214013 + 2531011);

    /// <summary>Exchanges bits 0 and 1, 2 and 3, 4 and 5, 6 and 7.</summary>
    private static byte SwapNeighbours(byte value)
    {
        int even = value & 0b01010101, odd = value & 0b10101010;
        return (byte)(even << 1 | odd >> 1);
    }
}
