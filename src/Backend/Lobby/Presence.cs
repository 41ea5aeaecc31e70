namespace Climbrace.Backend.Lobby;

/// <summary>The players who are online or in a race, by account id.</summary>
internal sealed class Presence(TimeProvider clock)
{
    private readonly Dictionary<string, LobbyPlayer> _players = [];

    public LobbyPlayer? Find(string id) => _players.GetValueOrDefault(id);

    public LobbyPlayer? FindOnline(string id) => Find(id) is { Connection: not null } player ? player : null;

    public bool IsAnyoneElseOnline(LobbyPlayer player) =>
        _players.Values.Any(other => other != player && other.Connection is not null);

    public LobbyPlayer GetOrAdd(string id)
    {
        if (!_players.TryGetValue(id, out var player))
            _players.Add(id, player = new(id, clock));
        return player;
    }

    /// <summary>
    /// Forgets a player who is neither online nor in a race, and lets a waiting opponent know. One who is about to
    /// come back for a result is kept.
    /// </summary>
    public void RemoveIfGone(LobbyPlayer player)
    {
        if (player is not { Connection: null, Race: null })
            return;
        player.Pairing?.End(by: player);
        if (!player.HasMissedResult)
            _players.Remove(player.Id);
    }
}
