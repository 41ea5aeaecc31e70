/*
 * Drives StageRooms in memory, with a clock that moves only when a test says so. A FakeClient
 * encodes client packets and passes them to StageRooms.Receive; replies come back through
 * IStageClient.Send and are kept as short texts. Receive runs synchronously, so replies and
 * exceptions are there as soon as a send returns, whereas timed behaviour needs Run, which calls
 * Tick. The fixture is also the judge and keeps the last Record and Result for the tests.
 */
using Climbrace.Backend.Stage;
using Climbrace.Game.Match;
using Microsoft.Extensions.Logging.Abstractions;

namespace Climbrace.Backend.Tests.Stage;

/// <summary>Stage rooms without a network, on a manual clock. Packets go through the client's codec.</summary>
internal sealed class StageFixture : TimeProvider
{
    public const string Room = "r1";

    /// <summary>
    /// One hour after the epoch, so a start 12 seconds into a test reads "start 01:00:12".
    /// GetTimestamp and GetUtcNow both derive from it and cannot drift apart.
    /// </summary>
    private TimeSpan _now = TimeSpan.FromHours(1);

    public StageFixture(params RacePlayer[] players)
    {
        Rooms = new(new(), Judge, this, NullLogger<StageRooms>.Instance);
        Rooms.Open(Room, new(1, 77, players is [] ? [new("ann"), new("bob")] : players), result => Result = result);
    }

    public StageRooms Rooms { get; }
    public RaceRecord? Record { get; private set; }
    public RaceResult? Result { get; private set; }
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => _now.Ticks;
    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch + _now;

    public FakeClient Enter(string account, string room = Room) => new FakeClient(Rooms).Enter(account, room);

    /// <summary>
    /// Uses the number of events as the height, so a test decides the winner by how many accepted
    /// events each player has, without simulating a race.
    /// </summary>
    private RaceResult Judge(RaceRecord record)
    {
        Record = record;
        return RaceResult.Of(record.Runs.Select((run, seat) =>
            new RaceResult.Standing(record.Race.Players[seat].Account, run.Events.Count, run.HasLeft)));
    }

    /// <summary>Both players, just after their start events.</summary>
    public (FakeClient Ann, FakeClient Bob) StartRace()
    {
        var (ann, bob) = (Enter("ann"), Enter("bob"));
        ann.SendReady();
        bob.SendReady();
        // The start comes 3 seconds after the last ready; the fourth second leaves a margin, so
        // events up to about 900 ms are not in the future.
        Run(4, ann, bob);
        ann.SendEvent(SyncEventKind.Start, 0);
        bob.SendEvent(SyncEventKind.Start, 0);
        ann.Received.Clear();
        bob.Received.Clear();
        return (ann, bob);
    }

    /// <summary>Advances the clock without a tick.</summary>
    public void Freeze(double seconds) => _now += TimeSpan.FromSeconds(seconds);

    /// <summary>Advances the clock while the given players send keep-alives.</summary>
    public void Run(double seconds, params FakeClient[] alive)
    {
        // Ticks are 50 ms apart, 20 to the second. Keep-alives go out before ticks 0, 20, 40 and
        // so on, so even Run(.1, ann) sends one. Players who are not listed stay silent.
        for (int i = 0; i < seconds * 20; i++)
        {
            if (i % 20 == 0)
                foreach (var player in alive)
                    player.Send(ECLIENTINTER.CI_AliveAck);
            _now += TimeSpan.FromMilliseconds(50);
            Rooms.Tick();
        }
    }
}

internal sealed class FakeClient : IStageClient
{
    private readonly StageRooms _rooms;

    public FakeClient(StageRooms rooms)
    {
        _rooms = rooms;
        rooms.Connect(this);
    }

    /// <summary>The received packets as text, without keep-alive requests.</summary>
    public List<string> Received { get; } = [];

    public int AliveRequests { get; private set; }
    public bool IsClosed { get; private set; }

    public void Send(ECLIENTINTER id, Action<OutPacket>? body = null)
    {
        var packet = new OutPacket(id);
        body?.Invoke(packet);
        // Only the bytes up to Offset have been written; the rest of the buffer is not part of the
        // packet.
        _rooms.Receive(this, packet.GetBuffer().AsSpan(0, (int)packet.Offset));
    }

    public FakeClient Enter(string account, string room)
    {
        Send(ECLIENTINTER.CI_EnterRoom, packet =>
        {
            packet.EncodeStr(account);
            packet.EncodeStr(room);
        });
        return this;
    }

    public void SendReady() => Send(ECLIENTINTER.CI_ReadyToPlay, packet => packet.EncodeBoolean(true));

    /// <summary>
    /// The payload is size zero bytes, which lets a test send a wrong length for the kind.
    /// </summary>
    public void SendEvent(SyncEventKind type, int time, int size = 0) => Send(ECLIENTINTER.CI_SyncEvent, packet =>
    {
        packet.Encode2((ushort)type);
        packet.Encode4(time);
        packet.EncodeBuffer(new byte[size], size);
    });

    public void RequestEvents(short player, int since) => Send(ECLIENTINTER.CI_EventList, packet =>
    {
        packet.Encode2(player);
        packet.Encode4(since);
    });

    /// <summary>
    /// Tells the rooms that the connection is gone. IsClosed stays as it is, since it records
    /// closing by the server.
    /// </summary>
    public void Disconnect() => _rooms.Leave(this);

    void IStageClient.Close(string reason) => IsClosed = true;

    void IStageClient.Send(byte[] packet)
    {
        // Keep-alive requests are counted apart, so that tests can compare Received exactly
        // however long they run.
        string text = Read(new(packet));
        if (text == "alive?")
            AliveRequests++;
        else
            Received.Add(text);
    }

    /// <summary>
    /// The holes of an interpolated string are evaluated from left to right, so the decoding calls
    /// must stand in the order of the packet's fields.
    /// </summary>
    private static string Read(InPacket packet)
    {
        string text = (EINTERCLIENT)packet.Decode2() switch
        {
            EINTERCLIENT.IC_AliveReq => "alive?",
            EINTERCLIENT.IC_ErrorCode => $"error {(StageServerErrorCode)packet.Decode4()}",
            EINTERCLIENT.IC_NetworkStatus => $"status {packet.Decode2()} {packet.DecodeBoolean()}",
            EINTERCLIENT.IC_Emoticon => $"emoticon {packet.Decode2()} {packet.Decode4()}",
            EINTERCLIENT.IC_GameLibraryRes => packet.Decode2() switch
            {
                1 => $"room {packet.Decode4()}"
                    + $"{ReadEach(packet, packet.Decode2(), one => $" {one.DecodeBoolean()} {one.DecodeStr()}")}",
                2 => $"ready {packet.Decode2()} {packet.DecodeBoolean()}",
                4 => $"exit {packet.Decode2()} {packet.Decode2()}",
                5 => $"start {packet.DecodeDateTime():HH:mm:ss}",
                6 => ReadEvent(packet),
                7 => $"list {packet.Decode2()}{ReadEach(packet, (int)packet.Decode4(), one => $", {ReadEvent(one)}")}",
                var unknown => $"game packet {unknown}",
            },
            var unknown => $"{unknown}",
        };
        // Leftover bytes mean that the server wrote more than is decoded here, so each packet's
        // layout is checked in passing.
        Assert.Equal(0, packet.BytesAvalable);
        return text;
    }

    /// <summary>
    /// Concat runs the lazy Select once, in order, so each call to read continues where the last
    /// one stopped. A count of 0 gives an empty string.
    /// </summary>
    private static string ReadEach(InPacket packet, int count, Func<InPacket, string> read) =>
        string.Concat(Enumerable.Range(0, count).Select(_ => read(packet)));

    /// <summary>Skips the same payloads that a client reads.</summary>
    private static string ReadEvent(InPacket packet)
    {
        string text = $"{packet.Decode2()} {(SyncEventKind)packet.Decode2()} {packet.Decode4()}";
        // The second word of the text is the kind: "1 Jump 320" skips 16 bytes. A Finish is sent
        // with 12 bytes but relayed without them, so it skips none.
        packet.Offset += text.Split(' ')[1] switch { "Jump" or "Dead" => 16, "TouchInput" => 4, _ => 0 };
        return text;
    }
}
