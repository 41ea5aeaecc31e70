namespace Climbrace.Backend.Stage;

/// <summary>
/// One race: relays each player's events, stores them for reconnects and for the replay, and decides when the race
/// starts and ends. Events are also echoed to their sender, which confirms them.
/// </summary>
public sealed class StageRoom
{
    // After the last player is ready, the clients need three seconds to create their views and count down.
    private static readonly TimeSpan StartDelay = TimeSpan.FromSeconds(3.1);
    private static readonly TimeSpan MatchFinishedDelay = TimeSpan.FromSeconds(3);

    // A player who started later than this after the first is stopped early, in time to report the finish.
    private static readonly TimeSpan Overtime = TimeSpan.FromSeconds(3);

    // After the race its last events may still be in flight.
    private static readonly TimeSpan LastEventsTimeout = TimeSpan.FromSeconds(5);

    private static readonly TimeSpan UnstableAfter = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan GoneAfter = TimeSpan.FromSeconds(20);

    // How long the first player to enter waits for the other.
    private static readonly TimeSpan EntryTimeout = TimeSpan.FromSeconds(30);

    // This long before the room would close without a race, a player who is ready starts alone.
    private static readonly TimeSpan LoneStartMargin = TimeSpan.FromSeconds(5);

    private static readonly TimeSpan AliveInterval = TimeSpan.FromSeconds(1);

    // A longer gap between two ticks means that the server itself was frozen. It then needs as long again to read the
    // waiting packets, before it may time anybody out.
    private static readonly TimeSpan StallTime = TimeSpan.FromSeconds(3);

    // How far a client's room time may be ahead of the server's clock.
    private static readonly TimeSpan MaxClockLead = TimeSpan.FromSeconds(2);

    // More than a tap in every step of a race.
    private const int MaxEvents = 4_000;

    private enum Presence { Connected, Unstable, Gone }

    private sealed class Seat(int index, RacePlayer player, string? ticket, TimeProvider clock)
    {
        public readonly int Index = index;
        public readonly RacePlayer Player = player;
        public readonly string? Ticket = ticket;
        public readonly string Profile = player.ToProfile();
        public readonly List<SyncEvent> Events = [];
        public readonly RateLimit Emoticons = new(burst: 5, perSecond: 1, clock);
        public readonly RateLimit EventLists = new(burst: 10, perSecond: 2, clock);
        public IStageClient? Client;
        public Presence Presence;
        public TimeSpan? LastPacketAt;
        public TimeSpan? StartDueAt;
        public TimeSpan? StartSentAt;
        public int? DeathTime;
        public int? FinishTime;
        public bool HasEntered;
        public bool SentReady;
        public bool IsOverdue;
        public bool HasLeft;

        public ExitReason ExitReason => HasLeft ? ExitReason.Left
            : Presence != Presence.Gone ? ExitReason.None
            : Client is null ? ExitReason.Disconnected
            : ExitReason.TimedOut;

        public bool IsReady => Player.IsBot || SentReady || IsOverdue || Presence == Presence.Gone;
        public bool IsRacing => Events.Count > 0;
        public bool IsAbsent => ExitReason != ExitReason.None;
        public bool IsOver => DeathTime is not null || IsAbsent;
        public bool IsDone => Player.IsBot || FinishTime is not null || Presence == Presence.Gone;
    }

    private readonly StageRules _rules;
    private readonly TimeProvider _clock;
    private readonly Seat[] _seats;
    private TimeSpan _lastTickAt;
    private TimeSpan _stalledUntil;
    private TimeSpan _nextAliveAt;
    private TimeSpan _closesAt;
    private TimeSpan? _finishesAt;
    private TimeSpan? _startedAt;

    /// <param name="tickets">For each seat, the secret that its player enters with; null for a bot.</param>
    /// <param name="startTimeout">The room closes without a race if none has started by then.</param>
    public StageRoom(
        Race race, IReadOnlyList<string?> tickets, TimeSpan startTimeout, StageRules rules, TimeProvider clock)
    {
        Race = race;
        _rules = rules;
        _clock = clock;
        _seats = [.. race.Players.Select((player, index) => new Seat(index, player, tickets[index], clock))];
        _lastTickAt = Now;
        _closesAt = Now + startTimeout;
    }

    public Race Race { get; }

    /// <summary>All players are done, or the time is up. Clients can still enter to fetch the last events.</summary>
    public bool IsClosed { get; private set; }

    /// <summary>Whether any player has entered so far.</summary>
    public bool IsEntered => _seats.Any(seat => seat.HasEntered);

    /// <summary>The room closed before the start, and not because a player gave up.</summary>
    public bool IsVoid => IsClosed && _startedAt is null && !_seats.Any(seat => seat.HasLeft);

    /// <summary>The longest time until the room closes.</summary>
    public TimeSpan TimeLeft =>
        Max(_closesAt, _stalledUntil) - Now + (_startedAt is not null ? TimeSpan.Zero : MaxRaceTime);

    /// <summary>
    /// Whether a player who is out or has finished waits for the result. Otherwise, as against a bot, those who are gone
    /// may return until the time is up.
    /// </summary>
    private bool IsResultAwaited => Array.Exists(_seats, static seat =>
        !seat.Player.IsBot && seat.Presence != Presence.Gone && (seat.DeathTime ?? seat.FinishTime) is not null);

    private TimeSpan MaxRaceTime => _rules.TimeLimit + Overtime + LastEventsTimeout;

    private TimeSpan Now => _clock.GetElapsedTime(0);

    /// <summary>Returns false unless the ticket is that account's. A reconnecting player gets the same reply.</summary>
    public bool TryEnter(string account, string ticket, IStageClient client)
    {
        var seat = _seats.FirstOrDefault(seat => seat.Ticket == ticket && seat.Player.Account == account);
        if (seat is null)
            return false;

        seat.Client?.Close("its player has reconnected");
        seat.Client = client;
        seat.HasEntered = true;
        seat.LastPacketAt = Now;
        foreach (var other in _seats)
            other.LastPacketAt ??= Now + EntryTimeout - GoneAfter;

        client.Send(ServerPacket.EnterRoom(Race.Seed, [.. _seats.Select(each => (each.IsReady, each.Profile))]));
        // A client reads the ready flags of its first reply only, so a reconnecting one needs them separately.
        foreach (var other in _seats)
            if (other != seat && other.IsReady)
                client.Send(ServerPacket.ReadyToPlay(other.Index, true));
        PlanStart();
        return true;
    }

    public void Leave(IStageClient client)
    {
        if (SeatOf(client) is { } seat)
            seat.Client = null;
    }

    /// <summary>Ends the race as it stands or, before its start, cancels it.</summary>
    public void Close() => IsClosed = true;

    /// <exception cref="InvalidDataException">No honest client sends this packet.</exception>
    public void Receive(IStageClient client, ClientPacket packet)
    {
        if (SeatOf(client) is not { } seat)
            return;

        seat.LastPacketAt = Now;
        if (!IsClosed)
            UpdatePresence(seat); // at once, because a finish may follow, which is judged by it
        switch (packet)
        {
            case ClientPacket.Ready { IsReady: true }:
                Relay(seat, ServerPacket.ReadyToPlay(seat.Index, true), toOthers: !seat.SentReady);
                seat.SentReady = true;
                SendExits(seat);
                PlanStart();
                break;

            case ClientPacket.ExitRoom:
                Relay(seat, ServerPacket.ExitRoom(seat.Index, ExitReason.Left), toOthers: !seat.HasLeft);
                seat.HasLeft = true;
                _closesAt = Min(_closesAt, _startedAt is not null ? Now + LastEventsTimeout : Now);
                break;

            case ClientPacket.RaceEvent { Event: var syncEvent }:
                ReceiveEvent(seat, syncEvent);
                break;

            case ClientPacket.EventListRequest request:
                if (!seat.EventLists.TryTake())
                    throw new InvalidDataException("too many requests for event lists");
                client.Send(ServerPacket.EventList(request.Player, EventsAfter(request)));
                break;

            case ClientPacket.Emoticon emoticon:
                if (seat.Emoticons.TryTake())
                    SendToOthers(seat, ServerPacket.Emoticon(seat.Index, emoticon.Index));
                break;
        }
    }

    /// <summary>Must be called several times a second.</summary>
    public void Tick()
    {
        if (Now - _lastTickAt > StallTime)
            _stalledUntil = Now + StallTime;
        _lastTickAt = Now;

        if (Now >= _nextAliveAt)
        {
            _nextAliveAt = Now + AliveInterval;
            SendAll(ServerPacket.AliveRequest());
            // Repeated, because a client ignores it while it still has events to show.
            if (IsClosed || Now >= _finishesAt)
                SendAll(ServerPacket.Error(StageError.MatchFinished));
        }
        if (IsClosed || Now < _stalledUntil)
            return;

        IsClosed = Now >= _closesAt;
        if (IsClosed)
            return;
        foreach (var seat in _seats)
        {
            UpdatePresence(seat);
            if (!seat.IsReady && Now >= _closesAt - LoneStartMargin && _seats.Any(each => each.SentReady))
                StopWaitingFor(seat);
            SendStartIfDue(seat);
        }
        if (IsResultAwaited && Array.TrueForAll(_seats, seat => seat.IsOver))
        {
            _finishesAt = Min(_finishesAt ?? TimeSpan.MaxValue, Now + MatchFinishedDelay);

            // A player who never reports the finish must not delay the result beyond the 14 s that a client waits.
            _closesAt = Min(_closesAt, _finishesAt.Value + LastEventsTimeout);
        }
        else if (_startedAt is { } startedAt && Now < _finishesAt && !_seats.Any(seat => seat.HasLeft))
        {
            // A disconnected player may have returned before the clients were told of the end.
            PlanEnd(startedAt);
        }
        IsClosed = IsResultAwaited && Array.TrueForAll(_seats, seat => seat.IsDone);
    }

    public RaceRecord ToRecord() =>
        new(Race, [.. _seats.Select(seat => new RaceRecord.Run(seat.Events, EndOfRun(seat), seat.IsAbsent))]);

    /// <summary>The room time, in ms, up to which a seat's run counts.</summary>
    private int EndOfRun(Seat seat)
    {
        if (_startedAt is null)
            return 0;
        int limit = (int)_rules.TimeLimit.TotalMilliseconds;
        if (!seat.Player.IsBot)
            return Math.Min(seat.DeathTime ?? seat.FinishTime ?? limit, limit);

        // The opponent's client stops its bot at the same time.
        var opponent = _seats.First(other => other != seat);
        int finish = Math.Min(opponent.FinishTime ?? limit, limit);
        return opponent.HasLeft ? finish : BotClock.GetRoomTime(finish, limit);
    }

    private Seat? SeatOf(IStageClient client) => _seats.FirstOrDefault(seat => seat.Client == client);

    private void PlanStart()
    {
        if (!_seats.All(seat => seat.IsReady))
            return;
        foreach (var seat in _seats)
            if (seat is { SentReady: true, IsRacing: false })
                seat.StartDueAt ??= Now + StartDelay;
    }

    /// <summary>A player who reconnects around the start gets it again, unless events show that it arrived.</summary>
    private void SendStartIfDue(Seat seat)
    {
        if (seat.Client is null || !(Now >= seat.StartDueAt))
            return;
        seat.StartDueAt = null;
        if (seat.IsRacing)
            return;
        seat.Client.Send(ServerPacket.StartGame(_clock.GetUtcNow()));
        seat.StartSentAt ??= Now;

        // Only the first start sets the end: the player who started on time waits just 14 s for the result.
        if (_startedAt is null)
            PlanEnd(Now);
    }

    private void PlanEnd(TimeSpan startedAt)
    {
        _startedAt = startedAt;
        _finishesAt = startedAt + _rules.TimeLimit + Overtime;
        _closesAt = startedAt + MaxRaceTime;
    }

    /// <summary>Notifies the others when a player goes silent, returns or is gone. A finished client is silent.</summary>
    private void UpdatePresence(Seat seat)
    {
        if (seat.Player.IsBot || seat.FinishTime is not null || seat.HasLeft || seat.LastPacketAt is null)
            return;
        var silence = Now - seat.LastPacketAt;
        var presence = silence < UnstableAfter ? Presence.Connected
            : silence < GoneAfter ? Presence.Unstable
            : Presence.Gone;
        if (presence == seat.Presence)
            return;

        bool wasReady = seat.IsReady;
        bool wasGone = seat.Presence == Presence.Gone;
        seat.Presence = presence;
        if (wasGone || presence == Presence.Gone)
            SendAll(ServerPacket.ExitRoom(seat.Index, seat.ExitReason));
        if (presence != Presence.Gone)
        {
            SendToOthers(seat, ServerPacket.NetworkStatus(seat.Index, presence == Presence.Unstable));
        }
        else if (!wasReady)
        {
            StopWaitingFor(seat);
        }
    }

    /// <summary>
    /// Lets the opponent start alone. Otherwise a player could avoid any opponent by never getting ready, because a race
    /// that does not start is void. A player who is only slow starts late.
    /// </summary>
    private void StopWaitingFor(Seat seat)
    {
        seat.IsOverdue = true;
        SendAll(ServerPacket.ReadyToPlay(seat.Index, true));
        PlanStart();
    }

    private void ReceiveEvent(Seat seat, SyncEvent syncEvent)
    {
        // Dropped rather than rejected: a client whose match is cancelled still sends a start and a finish.
        if (seat.StartSentAt is not { } start)
            return;
        if (syncEvent.Kind == SyncEventKind.BotDead && _seats.FirstOrDefault(each => each.Player.IsBot) is { } bot)
            bot.DeathTime = syncEvent.Time;
        if (!IsRelayed(syncEvent.Kind))
            return;

        // A client resends whatever was not echoed. Clients run one event of a kind per step, so the replay does too.
        if (seat.Events.FindLast(stored => stored.Kind == syncEvent.Kind && stored.Time == syncEvent.Time) is { } known)
        {
            Relay(seat, ServerPacket.SyncEvent(seat.Index, known), toOthers: false);
            return;
        }
        Validate(seat, syncEvent, Now - start);
        if (seat.FinishTime is not null || seat.DeathTime is not null && syncEvent.Kind != SyncEventKind.Finish)
            return;

        seat.Events.Add(syncEvent);
        if (syncEvent.Kind == SyncEventKind.Dead)
            seat.DeathTime = syncEvent.Time;
        if (syncEvent.Kind == SyncEventKind.Finish)
            seat.FinishTime = syncEvent.Time;
        SendAll(ServerPacket.SyncEvent(seat.Index, syncEvent));
    }

    private void Validate(Seat seat, SyncEvent syncEvent, TimeSpan sinceStart)
    {
        var (kind, time, _) = syncEvent;
        if (time < 0 || time % _rules.StepMilliseconds != 0)
            throw new InvalidDataException($"{kind} at {time} is between two steps");
        if (seat.Events is [.., var last] && time < last.Time)
            throw new InvalidDataException($"{kind} at {time} comes after {last.Kind} at {last.Time}");
        if (time > (sinceStart + MaxClockLead).TotalMilliseconds && !_rules.AllowsCheats)
            throw new InvalidDataException($"{kind} at {time} is in the future");
        if (seat.Events.Count == MaxEvents)
            throw new InvalidDataException("too many events for one race");
    }

    /// <summary>Clients cannot run height reports: a relayed one would block that player's queue forever.</summary>
    private bool IsRelayed(SyncEventKind kind) => kind switch
    {
        SyncEventKind.Start or SyncEventKind.Jump or SyncEventKind.Dead => true,
        SyncEventKind.TouchInput or SyncEventKind.Finish => true,
        SyncEventKind.HackCombo => _rules.AllowsCheats,
        _ => false,
    };

    private SyncEvent[] EventsAfter(ClientPacket.EventListRequest request)
    {
        if (request.Player < 0 || request.Player >= _seats.Length)
            throw new InvalidDataException($"unknown player {request.Player}");
        // A room that has not started yet also needs the start event, whose time is 0.
        return [.. _seats[request.Player].Events.Where(stored =>
            stored.Time > request.Since || request.Since <= 0 && stored.Kind == SyncEventKind.Start)];
    }

    /// <summary>
    /// Reports who has left, or come back, while this player was loading or disconnected. Players who return too late
    /// learn that they have lost. A client is ready once it can show that, and repeats it after a reconnect.
    /// </summary>
    private void SendExits(Seat seat)
    {
        foreach (var other in _seats)
            if (other.IsAbsent || seat.IsRacing)
                seat.Client?.Send(ServerPacket.ExitRoom(other.Index, other.ExitReason));
    }

    /// <summary>The sender always gets its echo.</summary>
    private void Relay(Seat sender, byte[] packet, bool toOthers)
    {
        if (toOthers)
            SendAll(packet);
        else
            sender.Client?.Send(packet);
    }

    private void SendToOthers(Seat sender, byte[] packet)
    {
        foreach (var seat in _seats)
            if (seat != sender)
                seat.Client?.Send(packet);
    }

    private void SendAll(byte[] packet)
    {
        foreach (var seat in _seats)
            seat.Client?.Send(packet);
    }

    private static TimeSpan Min(TimeSpan first, TimeSpan second) => first < second ? first : second;
    private static TimeSpan Max(TimeSpan first, TimeSpan second) => first > second ? first : second;
}
