using Climbrace.Backend.Stage;
using Climbrace.Game.Match;
using Microsoft.Extensions.Logging.Abstractions;

namespace Climbrace.Backend.Tests.Stage;

/// <summary>Rooms without a network, on a clock that the test moves. Packets are written and read by the client's own classes.</summary>
internal sealed class StageFixture : TimeProvider
{
    public const string Room = "r1";

    private TimeSpan _now = TimeSpan.FromHours(1);

    public StageFixture(params RacePlayer[] racers)
    {
        Rooms = new(new(), Judge, this, NullLogger<StageRooms>.Instance);
        Rooms.Open(Room, new(1, 77, racers is [] ? [new("ann"), new("bob")] : racers), result => Result = result);
    }

    public StageRooms Rooms { get; }
    public RaceRecord? Record { get; private set; }
    public RaceResult? Result { get; private set; }
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => _now.Ticks;
    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch + _now;

    public Player Enter(string account, string room = Room)
    {
        var player = new Player(this);
        player.Say(ECLIENTINTER.CI_EnterRoom, packet =>
        {
            packet.EncodeStr(account);
            packet.EncodeStr(room);
        });
        return player;
    }

    private RaceResult Judge(RaceRecord record)
    {
        Record = record;
        return RaceResult.Of(record.Runs.Select((run, seat) => new RaceResult.Standing(record.Race.Players[seat].Account, run.Events.Count, run.HasLeft)));
    }

    /// <summary>Two players who have raced for a moment.</summary>
    public (Player Ann, Player Bob) StartRace()
    {
        var (ann, bob) = (Enter("ann"), Enter("bob"));
        ann.SayReady();
        bob.SayReady();
        Run(4, ann, bob);
        ann.Happened(SyncEventKind.Start, 0);
        bob.Happened(SyncEventKind.Start, 0);
        ann.Heard.Clear();
        bob.Heard.Clear();
        return (ann, bob);
    }

    /// <summary>All who are given stay alive meanwhile.</summary>
    public void Run(double seconds, params Player[] alive)
    {
        for (int i = 0; i < seconds * 20; i++)
        {
            if (i % 20 == 0)
                foreach (var player in alive)
                    player.Say(ECLIENTINTER.CI_AliveAck);
            _now += TimeSpan.FromMilliseconds(50);
            Rooms.Tick();
        }
    }
}

internal sealed class Player(StageFixture table) : IStageClient
{
    /// <summary>All but the requests to be alive, in words.</summary>
    public List<string> Heard { get; } = [];

    public int AliveRequests { get; private set; }
    public bool IsEnded { get; private set; }

    public void Say(ECLIENTINTER id, Action<OutPacket>? body = null)
    {
        var packet = new OutPacket(id);
        body?.Invoke(packet);
        table.Rooms.Receive(this, packet.GetBuffer().AsSpan(0, (int)packet.Offset));
    }

    public void SayReady() => Say(ECLIENTINTER.CI_ReadyToPlay, packet => packet.EncodeBoolean(true));

    public void Happened(SyncEventKind type, int time, int size = 0) => Say(ECLIENTINTER.CI_SyncEvent, packet =>
    {
        packet.Encode2((ushort)type);
        packet.Encode4(time);
        packet.EncodeBuffer(new byte[size], size);
    });

    public void Ask(short player, int since) => Say(ECLIENTINTER.CI_EventList, packet =>
    {
        packet.Encode2(player);
        packet.Encode4(since);
    });

    public void Lose() => table.Rooms.Leave(this);

    void IStageClient.Close(string reason) => IsEnded = true;

    void IStageClient.Send(byte[] packet)
    {
        string words = Read(new(packet));
        if (words == "alive?")
            AliveRequests++;
        else
            Heard.Add(words);
    }

    private static string Read(InPacket packet)
    {
        string words = (EINTERCLIENT)packet.Decode2() switch
        {
            EINTERCLIENT.IC_AliveReq => "alive?",
            EINTERCLIENT.IC_ErrorCode => $"error {(StageServerErrorCode)packet.Decode4()}",
            EINTERCLIENT.IC_NetworkStatus => $"status {packet.Decode2()} {packet.DecodeBoolean()}",
            EINTERCLIENT.IC_Emoticon => $"emoticon {packet.Decode2()} {packet.Decode4()}",
            EINTERCLIENT.IC_GameLibraryRes => packet.Decode2() switch
            {
                1 => $"room {packet.Decode4()}{ReadEach(packet, packet.Decode2(), one => $" {one.DecodeBoolean()} {one.DecodeStr()}")}",
                2 => $"ready {packet.Decode2()} {packet.DecodeBoolean()}",
                4 => $"exit {packet.Decode2()} {packet.Decode2()}",
                5 => $"start {packet.DecodeDateTime():HH:mm:ss}",
                6 => ReadEvent(packet),
                7 => $"list {packet.Decode2()}{ReadEach(packet, (int)packet.Decode4(), one => $", {ReadEvent(one)}")}",
                var unknown => $"game packet {unknown}",
            },
            var unknown => $"{unknown}",
        };
        Assert.Equal(0, packet.BytesAvalable);
        return words;
    }

    private static string ReadEach(InPacket packet, int count, Func<InPacket, string> read) =>
        string.Concat(Enumerable.Range(0, count).Select(_ => read(packet)));

    /// <summary>Takes the payloads that a client reads.</summary>
    private static string ReadEvent(InPacket packet)
    {
        string words = $"{packet.Decode2()} {(SyncEventKind)packet.Decode2()} {packet.Decode4()}";
        packet.Offset += words.Split(' ')[1] switch { "Jump" or "Dead" => 16, "TouchInput" => 4, _ => 0 };
        return words;
    }
}
