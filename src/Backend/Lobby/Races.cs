using Climbrace.Backend.Stage;

namespace Climbrace.Backend.Lobby;

/// <summary>A race between its booking and its settlement.</summary>
/// <param name="Players">The human players, in seat order.</param>
internal sealed record OpenRace(long Id, IReadOnlyList<LobbyPlayer> Players)
{
    public StageRoom Room { get; set; } = null!;

    /// <summary>The data of each player's "matchinfo".</summary>
    public Dictionary<LobbyPlayer, object> MatchInfo { get; } = [];

    /// <summary>The players who are in the lobby again, and do not return to the room.</summary>
    public HashSet<LobbyPlayer> BackInLobby { get; } = [];
}

/// <summary>Starts races on the stage, and settles them and announces the result when they end.</summary>
internal sealed class Races
{
    // An honest cancellation rarely crosses "matchinfo", and an honest client rarely fails to start. A client that could
    // always withdraw would avoid every strong opponent, and keep people from racing.
    private static readonly TimeSpan FreeCancellationInterval = TimeSpan.FromMinutes(10);

    private static readonly TimeSpan SettlementRetryInterval = TimeSpan.FromSeconds(1);

    private readonly Services _services;
    private readonly StageRooms _stage;
    private readonly Func<int> _stagePort;
    private readonly Presence _presence;
    private readonly BotOpponents _bots;
    private readonly RaceBook _book;
    private readonly TimeProvider _clock;
    private readonly ILogger _log;

    /// <summary>
    /// The timestamps of the latest free cancellations against another person, or after entering a bot's room, by account
    /// id.
    /// </summary>
    private readonly Dictionary<string, long> _freeCancellations = [];

    /// <summary>The races that have ended while the disk was full. Their players cannot start another.</summary>
    private readonly Queue<(OpenRace Race, RaceResult Result)> _unsettled = [];

    private long _settlementFailedAt;

    public Races(
        Services services, StageRooms stage, Func<int> stagePort, Presence presence, BotOpponents bots, TimeProvider clock)
    {
        _services = services;
        _stage = stage;
        _stagePort = stagePort;
        _presence = presence;
        _bots = bots;
        _clock = clock;
        _book = new(services);
        _log = services.Logs.CreateLogger<Races>();
        foreach (string id in _book.VoidOpenRaces())
            presence.GetOrAdd(id).HasMissedResult = true;
    }

    /// <summary>Checks the account as it is now. Null if the player cannot enter such a race.</summary>
    public Entrant? Admit(LobbyPlayer player, RaceMode mode, VuzaMapSpec map) =>
        player.Race is null && _services.Accounts.Find(player.Id) is { } account && RaceBook.CanEnter(account, mode, map)
            ? Entrant.Of(account, player.Character, map)
            : null;

    /// <summary>Books the race, opens its room and then sends "matchinfo".</summary>
    /// <param name="players">The human players, all online and just admitted. A single one races a bot.</param>
    /// <param name="entrants">The players in the same order, followed by the bot.</param>
    public void Start(RaceMode mode, VuzaMapSpec map, LobbyPlayer[] players, Entrant[] entrants)
    {
        var race = new Race(map.aSpecNo, _services.Random.Next(), [.. entrants.Select(entrant => entrant.Player)]);
        if (players is [_])
        {
            var bot = entrants[BotOpponents.Seat];
            entrants = [entrants[0], bot with { Player = bot.Player with { JumpRecord = _bots.Play(race, map) } }];
            race = race with { Players = [.. entrants.Select(entrant => entrant.Player)] };
        }

        string?[] tickets = [.. race.Players.Select(player => player.IsBot ? null : Secret.Create())];
        var open = new OpenRace(_book.Open(mode, map, race, tickets), players);
        open.Room = _stage.Open(race, tickets, result => End(open, IsForfeited(open) ? Forfeit(race) : result));

        if (players is [_, _])
            Pairing.Create(mode, map, players);
        else
            players[0].Pairing?.End(by: players[0]); // bots give no rematch

        for (int seat = 0; seat < players.Length; seat++)
        {
            var player = players[seat];
            int otherSeat = 1 - seat;
            player.Race = open;
            open.MatchInfo[player] = new
            {
                stageserver = $"{player.Connection!.Client.Host}:{_stagePort()}",
                roomid = tickets[seat],
                other = entrants[otherSeat].ToProfile(otherSeat),
            };
            player.Emit("matchinfo", open.MatchInfo[player]);
        }
    }

    /// <summary>
    /// For a player who has been paired but will not race, because the cancellation crossed "matchinfo" or the
    /// connection broke. It costs nobody anything, unless a player has already entered or the player does it often. The
    /// race then goes on.
    /// </summary>
    public void Cancel(LobbyPlayer player)
    {
        if (player.Race is not { Room.IsEntered: false } race || race.Players is [_, _] && !TryCancelForFree(player))
            return;
        race.Room.Close();
        player.Pairing?.End(by: player);
        End(race, RaceResult.Void(race.Room.Race));
    }

    /// <summary>Tries again to settle the races whose settlement could not be stored.</summary>
    public void Tick()
    {
        if (_unsettled.Count > 0 && _clock.GetElapsedTime(_settlementFailedAt) >= SettlementRetryInterval)
        {
            var (race, result) = _unsettled.Dequeue();
            End(race, result);
        }
    }

    public void ResendResult(Request request)
    {
        if (_book.FindResult(request.Account, request.Event.Text("roomid")) is { } result)
        {
            SendResult(request.Player, result);
            request.Player.HasMissedResult = false;
        }
    }

    /// <summary>
    /// Answers "matchsession". A client that asks is in the lobby and will not return to its room or its opponent. So its
    /// race is cancelled where that is still possible, and ends as it stands if no other person is in it. The client reloads
    /// the account after any race that was not completed before, even if there is nothing left to wait for.
    /// </summary>
    public void LeaveSession(Request request)
    {
        var player = request.Player;
        bool isCompleted = player is { Race: null, HasMissedResult: false };
        player.HasMissedResult = false;
        player.Pairing?.End(by: player);
        Cancel(player);
        if (player.Race is { } race && race.BackInLobby.Add(player) && race.BackInLobby.Count == race.Players.Count)
        {
            race.Room.Close();
            _stage.Tick(); // settles the race before the client reloads
        }
        player.Emit("matchsession", new
        {
            completed = isCompleted,
            ttl = Math.Max(0, (int)Math.Ceiling(player.Race?.Room.TimeLeft.TotalSeconds ?? 0)),
        });
    }

    private bool TryCancelForFree(LobbyPlayer player)
    {
        foreach (var (id, time) in _freeCancellations)
            if (_clock.GetElapsedTime(time) >= FreeCancellationInterval)
                _freeCancellations.Remove(id);
        return _freeCancellations.TryAdd(player.Id, _clock.GetTimestamp());
    }

    /// <summary>
    /// A player who has entered a bot's room knows all its jumps. Nobody else is there to start the race alone.
    /// </summary>
    private bool IsForfeited(OpenRace race) =>
        race is { Room: { IsVoid: true, IsEntered: true }, Players: [var player] } && !TryCancelForFree(player);

    private static RaceResult Forfeit(Race race) => RaceResult.Of(
        race.Players.Select(player => new RaceResult.Standing(player.Account, Height: 0, HasLeft: !player.IsBot)));

    private void End(OpenRace race, RaceResult result)
    {
        if (Settle(race, result) is not { } resultInfo)
            return;
        foreach (var player in race.Players)
        {
            player.Race = null;
            SendResult(player, resultInfo);
        }
        foreach (var player in race.Players)
            _presence.EndPairingIfGone(player);
    }

    /// <summary>Null if the race has already been settled, or has to wait for the disk.</summary>
    private string? Settle(OpenRace race, RaceResult result)
    {
        try
        {
            return _book.Settle(race.Id, result);
        }
        catch (Exception ex) when (Store.IsDiskError(ex))
        {
            _log.LogError("Race {Race} is settled later: {Reason}", race.Id, ex.Message);
            _unsettled.Enqueue((race, result));
            _settlementFailedAt = _clock.GetTimestamp();
            return null;
        }
        catch (Exception ex) when (!result.IsVoid) // an open race would lock its players out until a restart
        {
            _log.LogError(ex, "Race {Race} could not be settled and is refunded", race.Id);
            return Settle(race, RaceResult.Void(race.Room.Race));
        }
    }

    private static void SendResult(LobbyPlayer player, string json) =>
        player.Connection?.Client.Send(SocketIo.Event("resultinfo", json));
}
