/*
 * Plays seat 1 of a race against the stage rooms without running a second client. The constructor
 * does the heavy work: it searches for jumps in one solo simulation, replays them in a second to
 * learn taps, death and height, and turns the outcome into a time-ordered queue of packets. The
 * caller must then call Run regularly with rising times, because only Run moves packets, notices
 * the start and releases due events.
 */
using Climbrace.Backend.Stage;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Kit;

/// <summary>Sends the events of a precomputed race, as another client would.</summary>
public sealed class ScriptedOpponent
{
    private const string Account = "bob";
    private const double FrameDelay = .02;
    private const int KeepAlivesPerEmoticon = 4;

    private readonly SimulatedConnection _connection;
    private readonly Queue<(int Time, Action Send)> _events;
    private double? _start;
    private double _now;
    private double _nextKeepAlive;
    private int _keepAlives;
    private bool _isOver;

    public ScriptedOpponent(StageRooms rooms, Random random, NetworkConditions conditions, Race race)
    {
        using var run = new SoloRace(
            VuzaMapSpecTable.get.FindSpec(race.Map)!, race.Seed,
            VuzaCharacter.NewIntance(race.Players[1].Character), pPlayerIdx: 1);
        int taps = random.Next(1, 12);
        var jumps = new LookAheadPlayer(run, LookAheadPlayer.cCasual with { aTapCount = taps }, random.Next()).Play();

        // Frame timing and slow motion make a client finish slightly before the limit.
        int step = run.aRoom.aFixedSyncDelta;
        // Rounds down to a whole simulation step: with a limit of 60000, a draw of 130 and a step
        // of 20, 59870 becomes 59860.
        int end = (GameConfig.get.aTimeAttackModeTimeLimit - random.Next(600)) / step * step;
        using var replay = new SoloRace(run.aRoom.aMap.aMapSpec, race.Seed, run.aPlayer.aCharacter, pPlayerIdx: 1);
        List<(int Time, Action Send)> plan = [];
        var body = replay.aPlayer.aVuzaObject;
        body.aOnSkillCastingDelegate = skill =>
        {
            // A client sends the tap count at the start of the rise, or a few steps before.
            if (skill.aSkillJumpParam!.aIsTapped)
            {
                // With a delay of 200 and a step of 20, this gives 4 to 11 steps.
                int steps = skill.aPreActivationDelay / step + 1 - random.Next(8);
                Plan(replay.aRoom.aSyncTime + steps * step, SyncEventType.TouchInput, size: 4, taps);
            }
            // The replay takes the taps at once, so Height includes their effect whenever the
            // packet is sent.
            body.ReceiveJumpInput(taps);
        };
        replay.Play(jumps, end);
        Height = replay.aPlayer.aRecordHeight;

        Plan(0, SyncEventType.Start, 0);
        int death = replay.aIsOver ? replay.aRoom.aSyncTime : int.MaxValue;
        foreach (int time in jumps.Where(time => time < Math.Min(end, death)))
            Plan(time, SyncEventType.Jump, 16);
        if (death < end)
            Plan(death, SyncEventType.Dead, 16, (int)replay.aPlayer.aGameOverState);
        Plan(end, SyncEventType.Finish, 12);
        // Taps planned beyond the end are dropped. The sort is stable, so a tap at exactly the end
        // still precedes Finish, which was planned after it.
        _events = new(plan.Where(planned => planned.Time <= end).OrderBy(planned => planned.Time));

        _connection = new(rooms, random, conditions, HostTime.RealSinceStart);
        // Only the first StartGame packet sets the start; other types leave it null.
        _connection.AddPacketHandler(EINTERCLIENT.IC_GameLibraryRes,
            packet => _start ??= packet.Decode2() == (ushort)StageVozerProtocol.GamePacketType.StartGame ? _now : null);
        _connection.AddPacketHandler(EINTERCLIENT.IC_ErrorCode, _ => _isOver = true);
        _connection.TryConnectSocket();
        Send(ECLIENTINTER.CI_EnterRoom, packet =>
        {
            packet.EncodeStr(Account);
            packet.EncodeStr("room");
        });
        Send(ECLIENTINTER.CI_ReadyToPlay, packet => packet.EncodeBoolean(true));

        void Plan(int time, SyncEventType type, int size, int lastValue = 0) =>
            plan.Add((time, () => Send(ECLIENTINTER.CI_SyncEvent, packet =>
            {
                packet.Encode2((ushort)type);
                packet.Encode4(time);
                packet.EncodeBuffer(new byte[size], size);
                // The value fills the last four bytes of the zeroed body. Without a body, as for
                // Start, this would overwrite the time.
                if (size > 0)
                    packet.EncodeAt4(lastValue, (int)packet.Offset - 4);
            })));
    }

    /// <summary>The height that the opponent really reached, in metres.</summary>
    public int Height { get; }

    public void Run(double now)
    {
        // Must precede Update, whose StartGame handler reads it.
        _now = now;
        _connection.Run(now);
        _connection.Update();
        if (now >= _nextKeepAlive)
        {
            _nextKeepAlive = now + 1;
            Send(ECLIENTINTER.CI_AliveAck, _ => { });
            // The counter also advances before the start. Keep-alives 1, 5 and 9 qualify, and send
            // 1, 0 and 4.
            if (_keepAlives++ % KeepAlivesPerEmoticon == 0 && _start is not null)
                Send(ECLIENTINTER.CI_Emoticon, packet => packet.Encode4(_keepAlives % 5));
        }
        // While the start is null the comparison is false, so events wait; an error code releases
        // all of them at once.
        while (_events.TryPeek(out var next) && (_isOver || now >= _start + next.Time / 1000.0 + FrameDelay))
            _events.Dequeue().Send();
    }

    private void Send(ECLIENTINTER id, Action<OutPacket> body)
    {
        var packet = new OutPacket(id);
        body(packet);
        _connection.SendPacket(packet, EINTERCLIENT.NUM_IC);
    }
}
