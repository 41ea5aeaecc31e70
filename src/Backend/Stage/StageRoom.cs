namespace Climbrace.Backend.Stage;

/// <summary>
/// One race. It passes on what each player does, to himself as well, since that tells him what arrived; it keeps the events for those who
/// missed them, and it knows when the race begins and ends.
/// </summary>
public sealed class StageRoom
{
    // The clients need three seconds between the last word of readiness and the start: they make their views and count down.
    private static readonly TimeSpan StartDelay = TimeSpan.FromSeconds(3.1);
    private static readonly TimeSpan OverDelay = TimeSpan.FromSeconds(3);

    // After the race its last events may still be on their way.
    private static readonly TimeSpan LastEventsTime = TimeSpan.FromSeconds(5);

    // How long a player may be silent, the first one waits for the other, and an open room waits for its race.
    private static readonly TimeSpan ShakyAfter = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan GoneAfter = TimeSpan.FromSeconds(20);
    private static readonly TimeSpan EntryTime = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(10);

    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1);

    // A tap in each step of a minute is less.
    private const int MostEvents = 5_000;

    private enum Presence { Here, Shaky, Gone }

    private sealed class Seat(int index, RacePlayer racer)
    {
        public readonly int Index = index;
        public readonly RacePlayer Racer = racer;
        public readonly string Profile = racer.ToProfile();
        public readonly List<SyncEvent> Events = [];
        public IStageClient? Client;
        public TimeSpan? Heard, StartAt;
        public Presence Presence;
        public int? FinishTime;
        public bool SaidReady, IsDead, HasLeft;

        public bool IsReady => Racer.IsBot || SaidReady || Presence == Presence.Gone;
        public bool HasStarted => Events.Count > 0;
        public bool IsOver => IsDead || HasLeft || Presence == Presence.Gone;
        public bool IsDone => Racer.IsBot || FinishTime is not null || Presence == Presence.Gone;
    }

    private readonly Race _race;
    private readonly StageRules _rules;
    private readonly TimeProvider _clock;
    private readonly Seat[] _seats;
    private TimeSpan _nextSecond, _endsAt;
    private TimeSpan? _overAt;

    public StageRoom(Race race, StageRules rules, TimeProvider clock)
    {
        (_race, _rules, _clock) = (race, rules, clock);
        _seats = [.. race.Players.Select((racer, index) => new Seat(index, racer))];
        _endsAt = Now + Patience;
    }

    /// <summary>Everybody is done, or should be by now.</summary>
    public bool IsClosed { get; private set; }

    private TimeSpan Now => _clock.GetElapsedTime(0);

    /// <summary>False when the account does not race here. After a lost connection a player enters again and gets the same answer.</summary>
    public bool TryEnter(string account, IStageClient client)
    {
        if (_seats.FirstOrDefault(seat => !seat.Racer.IsBot && seat.Racer.Account == account) is not { } seat)
            return false;

        seat.Client?.Close("its player has entered again");
        seat.Client = client;
        seat.Heard = Now;
        foreach (var other in _seats)
            other.Heard ??= Now + EntryTime - GoneAfter;

        client.Send(ServerPacket.EnterRoom(_race.Seed, [.. _seats.Select(each => (each.IsReady, each.Profile))]));
        // A client reads the flags in that answer once. Who was away hears of the others' readiness this way.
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

    /// <exception cref="InvalidDataException">No client of ours says this.</exception>
    public void Receive(IStageClient client, ClientPacket packet)
    {
        if (SeatOf(client) is not { } seat)
            return;

        seat.Heard = Now;
        switch (packet)
        {
            case ClientPacket.Ready ready:
                seat.SaidReady = ready.IsReady;
                SendAll(ServerPacket.ReadyToPlay(seat.Index, ready.IsReady));
                PlanStart();
                break;

            case ClientPacket.ExitRoom when !seat.HasLeft:
                seat.HasLeft = true;
                _endsAt = Min(_endsAt, Now + LastEventsTime);
                SendAll(ServerPacket.ExitRoom(seat.Index, ExitReason.Left)); // his own match ends by it too
                break;

            case ClientPacket.RaceEvent { Event: var happened }:
                Take(seat, happened);
                break;

            case ClientPacket.EventListRequest missed:
                client.Send(ServerPacket.EventList(missed.Player, EventsAfter(missed)));
                break;

            case ClientPacket.Emoticon emoticon:
                SendAll(ServerPacket.Emoticon(seat.Index, emoticon.Index));
                break;
        }
    }

    /// <summary>
    /// A run ends at the player's own word, at the latest with the time limit; who stays away is taken to jump no more.
    /// A bot runs as long as the one who races it.
    /// </summary>
    public RaceRecord ToRecord()
    {
        int limit = (int)_rules.TimeLimit.TotalMilliseconds;
        int[] ends = [.. _seats.Select(seat => seat.Racer.IsBot ? 0 : Math.Min(seat.FinishTime ?? limit, limit))];
        return new(_race, [.. _seats.Select(seat =>
            new RaceRecord.Run(seat.Events, seat.Racer.IsBot ? ends.Max() : ends[seat.Index], seat.HasLeft || seat.Presence == Presence.Gone))]);
    }

    /// <summary>Does what is due by now. To be called several times a second.</summary>
    public void Tick()
    {
        if (Now >= _nextSecond)
        {
            _nextSecond = Now + Second;
            SendAll(ServerPacket.AliveRequest());
            if (Now >= _overAt + OverDelay)
                SendAll(ServerPacket.Error(StageError.MatchFinished)); // clients with events left to show ignore it at first
        }
        foreach (var seat in _seats)
        {
            Watch(seat);
            Start(seat);
        }
        if (_seats.All(seat => seat.IsOver))
            _overAt ??= Now;
        IsClosed = Now >= _endsAt || _seats.All(seat => seat.IsDone);
    }

    private Seat? SeatOf(IStageClient client) => _seats.FirstOrDefault(seat => seat.Client == client);

    private void PlanStart()
    {
        if (!_seats.All(seat => seat.IsReady))
            return;
        foreach (var seat in _seats)
            if (seat is { SaidReady: true, HasStarted: false })
                seat.StartAt ??= Now + StartDelay;
    }

    /// <summary>Who lost the connection around the start gets the word again, unless his own events show that he is racing.</summary>
    private void Start(Seat seat)
    {
        if (seat.Client is null || !(Now >= seat.StartAt))
            return;
        seat.StartAt = null;
        if (seat.HasStarted)
            return;
        seat.Client.Send(ServerPacket.StartGame(_clock.GetUtcNow()));
        _endsAt = Now + _rules.TimeLimit + LastEventsTime;
    }

    /// <summary>Tells the others when a player falls silent, is back or stays away. A finished client says nothing more.</summary>
    private void Watch(Seat seat)
    {
        if (seat.Racer.IsBot || seat.FinishTime is not null || seat.HasLeft || Now - seat.Heard is not { } silence)
            return;
        var presence = silence < ShakyAfter ? Presence.Here : silence < GoneAfter ? Presence.Shaky : Presence.Gone;
        if (presence == seat.Presence)
            return;

        bool wasReady = seat.IsReady;
        seat.Presence = presence;
        if (presence != Presence.Gone)
        {
            foreach (var other in _seats)
                if (other != seat)
                    other.Client?.Send(ServerPacket.NetworkStatus(seat.Index, isUnstable: presence == Presence.Shaky));
            return;
        }

        SendAll(ServerPacket.ExitRoom(seat.Index, seat.Client is null ? ExitReason.Disconnected : ExitReason.TimedOut));
        if (!wasReady)
            SendAll(ServerPacket.ReadyToPlay(seat.Index, true)); // nobody waits for him at the start
        PlanStart();
    }

    private void Take(Seat seat, SyncEvent happened)
    {
        if (happened.Kind == SyncEventKind.BotDead && _seats.FirstOrDefault(each => each.Racer.IsBot) is { } bot)
            bot.IsDead = true;
        if (!IsRelayed(happened.Kind))
            return;

        if (seat.Events.Any(happened.IsSame))
        {
            // He repeats what he believes lost. The others have it, he only missed the echo.
            seat.Client!.Send(ServerPacket.SyncEvent(seat.Index, happened));
            return;
        }
        if (happened.Time < 0 || happened.Time % _rules.StepMilliseconds != 0)
            throw new InvalidDataException($"{happened.Kind} at {happened.Time} is between two steps");
        if (seat.Events is [.., var last] && happened.Time < last.Time)
            throw new InvalidDataException($"{happened.Kind} at {happened.Time} comes after {last.Kind} at {last.Time}");
        if (seat.Events.Count == MostEvents)
            throw new InvalidDataException("more events than a race can have");

        seat.Events.Add(happened);
        seat.IsDead |= happened.Kind == SyncEventKind.Dead;
        if (happened.Kind == SyncEventKind.Finish)
            seat.FinishTime ??= happened.Time;
        SendAll(ServerPacket.SyncEvent(seat.Index, happened));
    }

    /// <summary>Clients cannot run the reports of heights: one of them would stop a player's queue on the other side for ever.</summary>
    private bool IsRelayed(SyncEventKind kind) => kind switch
    {
        SyncEventKind.Start or SyncEventKind.Jump or SyncEventKind.Dead or SyncEventKind.TouchInput or SyncEventKind.Finish => true,
        SyncEventKind.HackCombo => _rules.AllowsCheats,
        _ => false,
    };

    private SyncEvent[] EventsAfter(ClientPacket.EventListRequest missed)
    {
        if (missed.Player < 0 || missed.Player >= _seats.Length)
            throw new InvalidDataException($"there is no player {missed.Player}");
        // A room that never ran needs the start as well, which lies at 0.
        return [.. _seats[missed.Player].Events.Where(each => each.Time > missed.Since || missed.Since <= 0 && each.Kind == SyncEventKind.Start)];
    }

    private void SendAll(byte[] packet)
    {
        foreach (var seat in _seats)
            seat.Client?.Send(packet);
    }

    private static TimeSpan Min(TimeSpan one, TimeSpan other) => one < other ? one : other;
}
