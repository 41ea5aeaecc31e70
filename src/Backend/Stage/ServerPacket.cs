using System.Text;

namespace Climbrace.Backend.Stage;

/// <summary>What the server can say.</summary>
public static class ServerPacket
{
    private enum Id : ushort { Game, Error, AliveRequest, NetworkStatus, Emoticon }

    /// <summary>Kinds of game packets.</summary>
    private enum Game : ushort { EnterRoom = 1, ReadyToPlay, PlayGame, ExitRoom, StartGame, SyncEvent, EventList }

    public static byte[] AliveRequest() => Write(Id.AliveRequest, static _ => { });

    public static byte[] Error(StageError error) => Write(Id.Error, to => to.Write((int)error));

    public static byte[] NetworkStatus(int player, bool isUnstable) => Write(Id.NetworkStatus, to =>
    {
        to.Write((ushort)player);
        to.Write(isUnstable);
    });

    public static byte[] Emoticon(int player, int index) => Write(Id.Emoticon, to =>
    {
        to.Write((ushort)player);
        to.Write(index);
    });

    public static byte[] EnterRoom(int seed, IReadOnlyCollection<(bool IsReady, string Profile)> players) => Write(Game.EnterRoom, to =>
    {
        to.Write(seed);
        to.Write((ushort)players.Count);
        foreach (var (isReady, profile) in players)
        {
            to.Write(isReady);
            to.Write(checked((ushort)profile.Length));
            to.Write(Encoding.Unicode.GetBytes(profile));
        }
    });

    public static byte[] ReadyToPlay(int player, bool isReady) => Write(Game.ReadyToPlay, to =>
    {
        to.Write((ushort)player);
        to.Write(isReady);
    });

    public static byte[] ExitRoom(int player, ExitReason reason) => Write(Game.ExitRoom, to =>
    {
        to.Write((ushort)player);
        to.Write((ushort)reason);
    });

    public static byte[] StartGame(DateTimeOffset time) => Write(Game.StartGame, to =>
    {
        foreach (int part in (ReadOnlySpan<int>)
            [time.Year, time.Month, (int)time.DayOfWeek, time.Day, time.Hour, time.Minute, time.Second, time.Millisecond])
            to.Write((ushort)part);
    });

    public static byte[] SyncEvent(int player, SyncEvent happened) => Write(Game.SyncEvent, to => Write(to, player, happened));

    public static byte[] EventList(int player, IReadOnlyCollection<SyncEvent> events) => Write(Game.EventList, to =>
    {
        to.Write((ushort)player);
        to.Write(events.Count);
        foreach (var happened in events)
            Write(to, player, happened);
    });

    private static void Write(BinaryWriter to, int player, SyncEvent happened)
    {
        to.Write((ushort)player);
        to.Write((ushort)happened.Kind);
        to.Write(happened.Time);
        to.Write(happened.RelayedPayload);
    }

    private static byte[] Write(Game kind, Action<BinaryWriter> body) => Write(Id.Game, to =>
    {
        to.Write((ushort)kind);
        body(to);
    });

    private static byte[] Write(Id id, Action<BinaryWriter> body)
    {
        using var bytes = new MemoryStream();
        using var to = new BinaryWriter(bytes); // writes the lowest byte first, as the client reads
        to.Write((ushort)id);
        body(to);
        return bytes.ToArray();
    }
}

/// <summary>The refusals that a client understands, by their numbers on the wire.</summary>
public enum StageError { InvalidMatchInfo = 2, FailEnterRoom = 4, MatchFinished = 6 }

/// <summary>Why a player is out, by the numbers on the wire.</summary>
public enum ExitReason : ushort { Disconnected = 1, Left = 2, TimedOut = 3 }
