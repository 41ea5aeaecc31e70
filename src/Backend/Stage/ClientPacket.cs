/*
 * Turns the bytes of one client packet into a typed record. Read takes a 16-bit id, which selects
 * the record, and a Reader then consumes the fields in the order in which they were sent. Numbers
 * are little-endian. A known packet must be used up exactly: missing or leftover bytes raise
 * InvalidDataException.
 */
using System.Buffers.Binary;
using System.Text;

namespace Climbrace.Backend.Stage;

/// <summary>A packet from a client.</summary>
public abstract record ClientPacket
{
    public sealed record EnterRoom(string Account, string Room) : ClientPacket;
    public sealed record Ready(bool IsReady) : ClientPacket;
    public sealed record ExitRoom : ClientPacket;
    public sealed record Alive : ClientPacket;
    public sealed record RaceEvent(SyncEvent Event) : ClientPacket;

    /// <summary>Asks for a player's events after a room time, in ms.</summary>
    public sealed record EventListRequest(short Player, int Since) : ClientPacket;
    public sealed record Emoticon(int Index) : ClientPacket;

    /// <summary>A newer client may send packets that this server does not know.</summary>
    public sealed record Unknown(ushort Id) : ClientPacket;

    /// <exception cref="InvalidDataException">The packet has the wrong length or contains an unknown event.</exception>
    public static ClientPacket Read(ReadOnlySpan<byte> bytes)
    {
        var reader = new Reader(bytes);
        ushort id = reader.ReadUInt16();
        // C# evaluates arguments from left to right, so the order of the reads in each arm is the
        // order of the fields on the wire.
        ClientPacket packet = id switch
        {
            0 => new EnterRoom(reader.ReadString(), reader.ReadString()),
            1 => new Ready(reader.ReadBytes(1)[0] != 0),
            3 => new ExitRoom(),
            4 => new Alive(),
            6 => new RaceEvent(reader.ReadEvent()),
            7 => new EventListRequest((short)reader.ReadUInt16(), reader.ReadInt32()),
            8 => new Emoticon(reader.ReadInt32()),
            _ => new Unknown(id),
        };
        // An unknown packet keeps its unread bytes, as its layout is not known; for any other,
        // leftover bytes are an error.
        return reader.IsAtEnd || packet is Unknown ? packet : throw new InvalidDataException($"packet {id} is too long");
    }

    /// <summary>
    /// A cursor over the packet. Each read shortens _rest, so the reader has to stay one mutable
    /// local: a copy would advance on its own.
    /// </summary>
    private ref struct Reader(ReadOnlySpan<byte> bytes)
    {
        private ReadOnlySpan<byte> _rest = bytes;

        public readonly bool IsAtEnd => _rest.IsEmpty;

        public ReadOnlySpan<byte> ReadBytes(int count)
        {
            // This check covers every read, since all the other methods get their bytes here.
            if (count > _rest.Length)
                throw new InvalidDataException("a packet is too short");
            var taken = _rest[..count];
            _rest = _rest[count..];
            return taken;
        }

        public ushort ReadUInt16() => BinaryPrimitives.ReadUInt16LittleEndian(ReadBytes(2));
        public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(ReadBytes(4));
        /// <summary>
        /// The prefix counts UTF-16 code units, not bytes: "ab" is a 2 followed by 4 bytes.
        /// </summary>
        public string ReadString() => Encoding.Unicode.GetString(ReadBytes(2 * ReadUInt16()));

        public SyncEvent ReadEvent()
        {
            var kind = (SyncEventKind)ReadUInt16();
            // The payload carries no length of its own, so its size follows from the kind, and an
            // unknown kind cannot be read.
            int size = SyncEvent.PayloadSize(kind) ?? throw new InvalidDataException($"unknown event kind {kind}");
            // ToArray copies the payload, so the event stays valid after the packet's buffer is
            // reused.
            return new(kind, ReadInt32(), ReadBytes(size).ToArray());
        }
    }
}
