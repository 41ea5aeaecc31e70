/*
 * Turns each server message into a plain byte array, which PacketStream later frames and
 * scrambles. Each public method passes a callback for its own fields to one of two nested Write
 * helpers: the inner one puts the packet id first, and the one for game messages adds a subtype
 * after it. Nothing is kept between calls. The fields carry no names or tags, so their order and
 * width are the protocol.
 */
using System.Text;

namespace Climbrace.Backend.Stage;

/// <summary>Builds the packets that the server sends.</summary>
public static class ServerPacket
{
    /// <summary>
    /// Sent as two bytes, with values counted from Game = 0, so reordering or inserting members
    /// changes the protocol.
    /// </summary>
    private enum Id : ushort { Game, Error, AliveRequest, NetworkStatus, Emoticon }

    /// <summary>Subtypes of <see cref="Id.Game"/>.</summary>
    private enum Game : ushort { EnterRoom = 1, ReadyToPlay, PlayGame, ExitRoom, StartGame, SyncEvent, EventList }

    public static byte[] AliveRequest() => Write(Id.AliveRequest, static _ => { });

    /// <summary>
    /// The code takes four bytes, unlike the two-byte ids: MatchFinished becomes 01 00, then 06 00
    /// 00 00.
    /// </summary>
    public static byte[] Error(StageError error) => Write(Id.Error, writer => writer.Write((int)error));

    public static byte[] NetworkStatus(int player, bool isUnstable) => Write(Id.NetworkStatus, writer =>
    {
        writer.Write((ushort)player);
        writer.Write(isUnstable);
    });

    public static byte[] Emoticon(int player, int index) => Write(Id.Emoticon, writer =>
    {
        writer.Write((ushort)player);
        writer.Write(index);
    });

    public static byte[] EnterRoom(int seed, IReadOnlyCollection<(bool IsReady, string Profile)> players) =>
        Write(Game.EnterRoom, writer =>
        {
            writer.Write(seed);
            writer.Write((ushort)players.Count);
            foreach (var (isReady, profile) in players)
            {
                writer.Write(isReady);
                // Counts UTF-16 units, not bytes: a profile of 300 characters writes 300, then 600
                // bytes. Beyond 65535 characters the cast throws instead of wrapping to a wrong
                // length.
                writer.Write(checked((ushort)profile.Length));
                writer.Write(Encoding.Unicode.GetBytes(profile));
            }
        });

    public static byte[] ReadyToPlay(int player, bool isReady) => Write(Game.ReadyToPlay, writer =>
    {
        writer.Write((ushort)player);
        writer.Write(isReady);
    });

    public static byte[] ExitRoom(int player, ExitReason reason) => Write(Game.ExitRoom, writer =>
    {
        writer.Write((ushort)player);
        writer.Write((ushort)reason);
    });

    /// <summary>
    /// Eight 16-bit fields in the order of the Windows SYSTEMTIME structure, so the weekday (Sunday
    /// is 0) stands between month and day.
    /// </summary>
    public static byte[] StartGame(DateTimeOffset time) => Write(Game.StartGame, writer =>
    {
        ReadOnlySpan<int> parts =
            [time.Year, time.Month, (int)time.DayOfWeek, time.Day, time.Hour, time.Minute, time.Second, time.Millisecond];
        foreach (int part in parts)
            writer.Write((ushort)part);
    });

    public static byte[] SyncEvent(int player, SyncEvent syncEvent) =>
        Write(Game.SyncEvent, writer => Write(writer, player, syncEvent));

    /// <summary>
    /// The player is written once for the list and again in each event, because events have the
    /// same layout here as when relayed singly.
    /// </summary>
    public static byte[] EventList(int player, IReadOnlyCollection<SyncEvent> events) => Write(Game.EventList, writer =>
    {
        writer.Write((ushort)player);
        writer.Write(events.Count);
        foreach (var syncEvent in events)
            Write(writer, player, syncEvent);
    });

    private static void Write(BinaryWriter writer, int player, SyncEvent syncEvent)
    {
        writer.Write((ushort)player);
        writer.Write((ushort)syncEvent.Kind);
        writer.Write(syncEvent.Time);
        writer.Write(syncEvent.RelayedPayload);
    }

    private static byte[] Write(Game kind, Action<BinaryWriter> body) => Write(Id.Game, writer =>
    {
        writer.Write((ushort)kind);
        body(writer);
    });

    private static byte[] Write(Id id, Action<BinaryWriter> body)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes); // always little-endian, like the client
        writer.Write((ushort)id);
        body(writer);
        return bytes.ToArray();
    }
}

/// <summary>Error codes, with their protocol values.</summary>
public enum StageError { InvalidMatchInfo = 2, FailEnterRoom = 4, MatchFinished = 6 }

/// <summary>Why a player left a room, with the protocol values. None announces that the player is back.</summary>
public enum ExitReason : ushort { None, Disconnected, Left, TimedOut }
