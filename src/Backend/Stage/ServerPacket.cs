using System.Text;
using Climbrace.Game.Match.Net;
using static Climbrace.Game.Match.Net.StageVozerProtocol;

namespace Climbrace.Backend.Stage;

/// <summary>What the server can say.</summary>
internal static class ServerPacket
{
    public static byte[] AliveRequest() => Write(EINTERCLIENT.IC_AliveReq, static _ => { });

    public static byte[] Error(StageServerErrorCode error) => Write(EINTERCLIENT.IC_ErrorCode, to => to.Write((int)error));

    public static byte[] NetworkStatus(int player, bool isUnstable) => Write(EINTERCLIENT.IC_NetworkStatus, to =>
    {
        to.Write((ushort)player);
        to.Write(isUnstable);
    });

    public static byte[] Emoticon(int player, int index) => Write(EINTERCLIENT.IC_Emoticon, to =>
    {
        to.Write((ushort)player);
        to.Write(index);
    });

    public static byte[] EnterRoom(int seed, IReadOnlyCollection<(bool IsReady, string Profile)> players) => Write(GamePacketType.EnterRoom, to =>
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

    public static byte[] ReadyToPlay(int player, bool isReady) => Write(GamePacketType.ReadyToPlay, to =>
    {
        to.Write((ushort)player);
        to.Write(isReady);
    });

    public static byte[] ExitRoom(int player, ExitReason reason) => Write(GamePacketType.ExitRoom, to =>
    {
        to.Write((ushort)player);
        to.Write((ushort)reason);
    });

    public static byte[] StartGame(DateTimeOffset time) => Write(GamePacketType.StartGame, to =>
    {
        foreach (int part in (ReadOnlySpan<int>)
            [time.Year, time.Month, (int)time.DayOfWeek, time.Day, time.Hour, time.Minute, time.Second, time.Millisecond])
            to.Write((ushort)part);
    });

    public static byte[] SyncEvent(int player, SyncEvent happened) => Write(GamePacketType.SyncEvent, to => Write(to, player, happened));

    public static byte[] EventList(int player, IReadOnlyCollection<SyncEvent> events) => Write(GamePacketType.EventList, to =>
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

    private static byte[] Write(GamePacketType kind, Action<BinaryWriter> body) => Write(EINTERCLIENT.IC_GameLibraryRes, to =>
    {
        to.Write((ushort)kind);
        body(to);
    });

    private static byte[] Write(EINTERCLIENT id, Action<BinaryWriter> body)
    {
        using var bytes = new MemoryStream();
        using var to = new BinaryWriter(bytes); // writes the lowest byte first, as the client reads
        to.Write((ushort)id);
        body(to);
        return bytes.ToArray();
    }
}

/// <summary>Why a player is out, by the numbers on the wire.</summary>
internal enum ExitReason : ushort { Disconnected = 1, Left = 2, TimedOut = 3 }
