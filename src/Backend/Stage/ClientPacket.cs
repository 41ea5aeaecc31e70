using System.Buffers.Binary;
using System.Text;

namespace Climbrace.Backend.Stage;

/// <summary>What a client can say.</summary>
public abstract record ClientPacket
{
    public sealed record EnterRoom(string Account, string Room) : ClientPacket;
    public sealed record Ready(bool IsReady) : ClientPacket;
    public sealed record ExitRoom : ClientPacket;
    public sealed record Alive : ClientPacket;
    public sealed record RaceEvent(SyncEvent Event) : ClientPacket;

    /// <summary>Asks for a player's events after a time of his race.</summary>
    public sealed record EventListRequest(short Player, int Since) : ClientPacket;
    public sealed record Emoticon(int Index) : ClientPacket;

    /// <exception cref="InvalidDataException">There is no such packet, or it is not as long as it should be.</exception>
    public static ClientPacket Read(ReadOnlySpan<byte> bytes)
    {
        var reader = new Reader(bytes);
        ushort id = reader.Word();
        ClientPacket packet = id switch
        {
            0 => new EnterRoom(reader.Text(), reader.Text()),
            1 => new Ready(reader.Bytes(1)[0] != 0),
            3 => new ExitRoom(),
            4 => new Alive(),
            6 => new RaceEvent(reader.Event()),
            7 => new EventListRequest((short)reader.Word(), reader.Number()),
            8 => new Emoticon(reader.Number()),
            _ => throw new InvalidDataException($"there is no packet {id}"),
        };
        return reader.IsAtEnd ? packet : throw new InvalidDataException($"packet {id} is too long");
    }

    private ref struct Reader(ReadOnlySpan<byte> bytes)
    {
        private ReadOnlySpan<byte> _rest = bytes;

        public readonly bool IsAtEnd => _rest.IsEmpty;

        public ReadOnlySpan<byte> Bytes(int count)
        {
            if (count > _rest.Length)
                throw new InvalidDataException("a packet is too short");
            var taken = _rest[..count];
            _rest = _rest[count..];
            return taken;
        }

        public ushort Word() => BinaryPrimitives.ReadUInt16LittleEndian(Bytes(2));
        public int Number() => BinaryPrimitives.ReadInt32LittleEndian(Bytes(4));
        public string Text() => Encoding.Unicode.GetString(Bytes(2 * Word()));

        public SyncEvent Event()
        {
            var kind = (SyncEventKind)Word();
            int size = SyncEvent.PayloadSize(kind) ?? throw new InvalidDataException($"there is no event {kind}");
            return new(kind, Number(), Bytes(size).ToArray());
        }
    }
}
