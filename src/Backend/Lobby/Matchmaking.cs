namespace Climbrace.Backend.Lobby;

/// <summary>Pairs players who search in the same channel. A bot steps in when nobody comes.</summary>
/// <param name="refuse">Ends a player's search with an error.</param>
internal sealed class Matchmaking(
    Services services, Presence presence, Races races, BotOpponents bots, TimeProvider clock, Action<LobbyPlayer> refuse)
{
    private const int StakedMode = 0;
    private const int LeagueMode = 2;

    // The client shows a long estimate for a delay of 0, and freezes its display for 1.
    private const int MinReportedDelayMs = 2;

    private static readonly TimeSpan BotWait = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan BotWaitWhenAlone = TimeSpan.FromSeconds(1);

    private sealed record Search(LobbyPlayer Player, VuzaMapSpec Map, long Since, TimeSpan BotWait);

    // At most one for each map, because a second player is paired at once.
    private readonly List<Search> _searches = [];

    public void Match(Request request)
    {
        var player = request.Player;
        int channel = request.Event.Int("channel");
        var map = VuzaMapSpecTable.get.aSpecs.FirstOrDefault(map => Channels.ChannelOf(map) == channel);
        var mode = request.Event.Int("match_mode") switch
        {
            StakedMode => RaceMode.Staked,
            LeagueMode => RaceMode.League,
            _ => throw new Refusal(CANNOT_REQUEST_MATCH),
        };
        request.SelectCharacter();
        if (map is null || !player.CostlyRequests.TryTake() || races.Admit(player, mode, map) is not { } entrant)
            throw new Refusal(CANNOT_REQUEST_MATCH);

        Leave(player);
        player.Pairing?.End(by: player);
        player.Invitation = null;

        // "waitmatch" must precede "matchinfo", or the client would believe that it is still searching.
        var wait = mode == RaceMode.League ? TimeSpan.Zero : BotWaitFor(player);
        player.Emit("waitmatch", new { delay = Math.Max(MinReportedDelayMs, (int)wait.TotalMilliseconds) });
        if (mode == RaceMode.League)
            RaceBot(player, entrant, mode, map);
        else if (!TryRaceWaitingPlayer(player, entrant, map))
            _searches.Add(new(player, map, clock.GetTimestamp(), wait));
    }

    public void Cancel(Request request)
    {
        Leave(request.Player);
        races.Cancel(request.Player);
        request.Player.Emit("cancelmatch");
    }

    public void Leave(LobbyPlayer player) => _searches.RemoveAll(search => search.Player == player);

    /// <summary>Starts at most one bot race, so that many of them cannot delay the stage for long.</summary>
    public void Tick()
    {
        if (_searches.Find(search => clock.GetElapsedTime(search.Since) >= search.BotWait) is { } due
            && TakeOut(due) is { } entrant)
        {
            RaceBot(due.Player, entrant, RaceMode.Staked, due.Map);
        }
    }

    private TimeSpan BotWaitFor(LobbyPlayer player) =>
        services.Settings.BotWait ?? (presence.IsAnyoneElseOnline(player) ? BotWait : BotWaitWhenAlone);

    private bool TryRaceWaitingPlayer(LobbyPlayer player, Entrant entrant, VuzaMapSpec map)
    {
        if (_searches.Find(search => search.Map == map) is not { } waiting || TakeOut(waiting) is not { } opponent)
            return false;
        Start(RaceMode.Staked, map, [waiting.Player, player], [opponent, entrant]);
        return true;
    }

    /// <summary>Ends the search and checks its player again, who may have spent the stake while waiting.</summary>
    private Entrant? TakeOut(Search search)
    {
        _searches.Remove(search);
        var entrant = races.Admit(search.Player, RaceMode.Staked, search.Map);
        if (entrant is null)
            refuse(search.Player);
        return entrant;
    }

    private void RaceBot(LobbyPlayer player, Entrant entrant, RaceMode mode, VuzaMapSpec map) =>
        Start(mode, map, [player], [entrant, bots.Equip(bots.PickAccount(), map, entrant.Player.Character)]);

    private void Start(RaceMode mode, VuzaMapSpec map, LobbyPlayer[] players, Entrant[] entrants)
    {
        try
        {
            races.Start(mode, map, players, entrants);
        }
        catch (Exception ex) when (Store.IsDiskError(ex)) // their searches have ended, but not on their screens
        {
            Array.ForEach(players, refuse);
            throw;
        }
    }
}
