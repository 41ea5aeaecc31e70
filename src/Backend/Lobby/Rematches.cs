namespace Climbrace.Backend.Lobby;

/// <summary>The "matchtarget" exchange, by which two paired players agree on a rematch or start a friend match.</summary>
internal sealed class Rematches(Races races, TimeProvider clock)
{
    // An inviter can cancel without telling the server, and the friend's client has no time limit of its own.
    private static readonly TimeSpan FriendTimeout = TimeSpan.FromSeconds(15);

    private readonly Queue<(Pairing Pairing, long Since)> _waitingFriends = [];

    public void Answer(Request request)
    {
        var player = request.Player;
        string target = request.Event.Text("target");
        var state = (RematchState)request.Event.Int("state");
        if (!Enum.IsDefined(state))
            throw new InvalidDataException("unknown rematch state");

        // A client that asks again after the race was opened has lost "matchinfo" together with its connection.
        if (state == RematchState.Request && player.Race is { } race && race.Players.Any(each => each.Id == target))
            player.Emit("matchinfo", race.MatchInfo[player]);
        if (target == "" || player.Race is not null)
            return;

        if (player.Pairing is not { } pairing || pairing.OpponentIdOf(player) != target)
        {
            if (state != RematchState.Exit)
                Pairing.Notify(player, target, RematchState.Exit);
        }
        else if (state == RematchState.Exit)
            pairing.End(by: player);
        else if (state == RematchState.Request)
            Ask(request, pairing);
        else if (pairing.Requests.Remove(player) && pairing.OpponentOf(player) is { } opponent)
            Pairing.Notify(opponent, player.Id, RematchState.Idle);
    }

    public void Tick()
    {
        while (_waitingFriends.TryPeek(out var waiting) && clock.GetElapsedTime(waiting.Since) >= FriendTimeout)
            _waitingFriends.Dequeue().Pairing.End(); // no effect if a race has replaced the pairing
    }

    private void Ask(Request request, Pairing pairing)
    {
        var player = request.Player;
        request.SelectCharacter();
        if (!pairing.Requests.Add(player))
            return;

        if (pairing.OpponentOf(player) is { } opponent)
            Pairing.Notify(opponent, player.Id, RematchState.Request);
        if (pairing.Requests.Count == pairing.Players.Count)
            Start(pairing);
        else if (pairing.IsInvitation)
            _waitingFriends.Enqueue((pairing, clock.GetTimestamp()));
    }

    private void Start(Pairing pairing)
    {
        LobbyPlayer[] players = [.. pairing.Players];
        Entrant[] entrants = [.. players.Select(each => races.Admit(each, pairing.Mode, pairing.Map)).OfType<Entrant>()];
        if (entrants.Length < players.Length)
            pairing.End();
        else
            races.Start(pairing.Mode, pairing.Map, players, pairing.Bot is { } bot ? [.. entrants, bot] : entrants);
    }
}
