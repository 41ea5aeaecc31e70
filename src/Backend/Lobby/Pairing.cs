namespace Climbrace.Backend.Lobby;

/// <summary>The "state" of a "matchtarget" event.</summary>
internal enum RematchState { Idle, Request, Exit }

/// <summary>
/// Two players who may ask each other for a race: the opponents of the last race, or friends after an accepted
/// invitation. It fixes the map and the mode, so that neither player can choose the other's stake.
/// </summary>
internal sealed class Pairing
{
    private readonly LobbyPlayer[] _players;

    private Pairing(RaceMode mode, VuzaMapSpec map, LobbyPlayer[] players)
    {
        Mode = mode;
        Map = map;
        _players = players;
    }

    public RaceMode Mode { get; }
    public VuzaMapSpec Map { get; }

    /// <summary>In seat order. Only one if the opponent is an invited <see cref="Bot"/>.</summary>
    public IReadOnlyList<LobbyPlayer> Players => _players;

    public Entrant? Bot { get; set; }

    /// <summary>True for a friend match, until the two have raced.</summary>
    public bool IsInvitation { get; set; }

    /// <summary>The players who have asked for the race.</summary>
    public HashSet<LobbyPlayer> Requests { get; } = [];

    /// <summary>Pairs the players and ends their previous pairings.</summary>
    public static Pairing Create(RaceMode mode, VuzaMapSpec map, params LobbyPlayer[] players)
    {
        var pairing = new Pairing(mode, map, players);
        foreach (var player in players)
        {
            // Between the same two players an exit would be taken for the answer to the new pairing.
            if (player.Pairing is { } previous && !previous._players.All(players.Contains))
                previous.End(by: player);
            player.Pairing = pairing;
        }
        return pairing;
    }

    public static void Notify(LobbyPlayer player, string opponentId, RematchState state) =>
        player.Emit("matchtarget", new { lumoid = opponentId, state });

    /// <summary>The other player of the pair; null if the opponent is a bot.</summary>
    public LobbyPlayer? OpponentOf(LobbyPlayer player) => _players.FirstOrDefault(other => other != player);

    public string OpponentIdOf(LobbyPlayer player) => OpponentOf(player)?.Id ?? Bot!.Player.Account;

    /// <summary>Reports the opponent's exit to every player except the one who ends the pairing.</summary>
    public void End(LobbyPlayer? by = null)
    {
        foreach (var player in _players.Where(player => player.Pairing == this))
        {
            player.Pairing = null;
            if (player != by)
                Notify(player, OpponentIdOf(player), RematchState.Exit);
        }
    }
}
