using Climbrace.Backend.Stage;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Kit;

/// <summary>Plays a race that was played before, as another client would send it.</summary>
public sealed class ScriptedOpponent
{
    private const string Account = "bob";
    private const double FrameDelay = .02;
    private const int WordsPerEmoticon = 4;

    private readonly SimulatedConnection _wire;
    private readonly Queue<(int Time, Action Say)> _events;
    private double? _start;
    private double _now, _nextWord;
    private int _words;
    private bool _isOver;

    public ScriptedOpponent(StageRooms rooms, Random random, NetworkConditions roughness, Race race)
    {
        using var run = new SoloRace(
            VuzaMapSpecTable.get.FindSpec(race.Map)!, race.Seed, VuzaCharacter.NewIntance(race.Players[1].Character), pPlayerIdx: 1);
        int taps = random.Next(1, 12);
        var jumps = new LookAheadPlayer(run, LookAheadPlayer.cCasual with { aTapCount = taps }, random.Next()).Play();

        // Frames and slow motion let clients end a little before the limit.
        int step = run.aRoom.aFixedSyncDelta, end = (GameConfig.get.aTimeAttackModeTimeLimit - random.Next(600)) / step * step;
        using var again = new SoloRace(run.aRoom.aMap.aMapSpec, race.Seed, run.aPlayer.aCharacter, pPlayerIdx: 1);
        List<(int Time, Action Say)> plan = [];
        var body = again.aPlayer.aVuzaObject;
        body.aOnSkillCastingDelegate = skill =>
        {
            // A clip counts them shortly before the rise, or the rise itself does.
            if (skill.aSkillJumpParam!.aIsTapped)
                Plan(again.aRoom.aSyncTime + (skill.aPreActivationDelay / step + 1 - random.Next(8)) * step, SyncEventType.TouchInput, 4, taps);
            body.ReceiveJumpInput(taps);
        };
        again.Play(jumps, end);
        Height = again.aPlayer.aRecordHeight;

        Plan(0, SyncEventType.Start, 0);
        int death = again.aIsOver ? again.aRoom.aSyncTime : int.MaxValue;
        foreach (int time in jumps.Where(time => time < Math.Min(end, death)))
            Plan(time, SyncEventType.Jump, 16);
        if (death < end)
            Plan(death, SyncEventType.Dead, 16, (int)again.aPlayer.aGameOverState);
        Plan(end, SyncEventType.Finish, 12);
        _events = new(plan.Where(planned => planned.Time <= end).OrderBy(planned => planned.Time));

        _wire = new(rooms, random, roughness, HostTime.RealSinceStart);
        _wire.AddPacketHandler(EINTERCLIENT.IC_GameLibraryRes, packet => _start ??= packet.Decode2() == 5 ? _now : null);
        _wire.AddPacketHandler(EINTERCLIENT.IC_ErrorCode, _ => _isOver = true);
        _wire.TryConnectSocket();
        Send(ECLIENTINTER.CI_EnterRoom, packet =>
        {
            packet.EncodeStr(Account);
            packet.EncodeStr("room");
        });
        Send(ECLIENTINTER.CI_ReadyToPlay, packet => packet.EncodeBoolean(true));

        void Plan(int time, SyncEventType type, int size, int last = 0) => plan.Add((time, () => Send(ECLIENTINTER.CI_SyncEvent, packet =>
        {
            packet.Encode2((ushort)type);
            packet.Encode4(time);
            packet.EncodeBuffer(new byte[size], size);
            if (size > 0)
                packet.EncodeAt4(last, (int)packet.Offset - 4);
        })));
    }

    /// <summary>How high he really came, in meters.</summary>
    public int Height { get; }

    public void Run(double now)
    {
        _now = now;
        _wire.Run(now);
        _wire.Update();
        if (now >= _nextWord)
        {
            _nextWord = now + 1;
            Send(ECLIENTINTER.CI_AliveAck, _ => { });
            if (_words++ % WordsPerEmoticon == 0 && _start is not null)
                Send(ECLIENTINTER.CI_Emoticon, packet => packet.Encode4(_words % 5));
        }
        while (_events.TryPeek(out var next) && (_isOver || now >= _start + next.Time / 1000.0 + FrameDelay))
            _events.Dequeue().Say();
    }

    private void Send(ECLIENTINTER id, Action<OutPacket> body)
    {
        var packet = new OutPacket(id);
        body(packet);
        _wire.SendPacket(packet, EINTERCLIENT.NUM_IC);
    }
}
