namespace Climbrace.Backend.Lobby;

/// <summary>The players who are online, in a race or have just left, by account id.</summary>
internal sealed class Presence(TimeProvider clock)
{
    private static readonly TimeSpan MemoryOfGonePlayers = TimeSpan.FromMinutes(1);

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

    /// <summary>Lets a waiting opponent know if the player is neither online nor in a race.</summary>
    public void EndPairingIfGone(LobbyPlayer player)
    {
        if (player is not { Connection: null, Race: null })
            return;
        player.Pairing?.End(by: player);
        player.GoneSince = clock.GetTimestamp();
    }

    /// <summary>
    /// Forgets the players who have been gone for a while. Until then a new socket does not reset their limits. One who
    /// is about to come back for a result is kept.
    /// </summary>
    public void ForgetGonePlayers()
    {
        foreach (var (id, player) in _players)
            if (player is { Connection: null, Race: null, HasMissedResult: false }
                && clock.GetElapsedTime(player.GoneSince) > MemoryOfGonePlayers)
                _players.Remove(id);
    }
}
