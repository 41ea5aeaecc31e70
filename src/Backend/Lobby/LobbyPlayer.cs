namespace Climbrace.Backend.Lobby;

/// <summary>
/// A player who is online, in a race or has just left. It outlives a socket, because sockets come and go during a race.
/// </summary>
internal sealed class LobbyPlayer(string id, TimeProvider clock)
{
    public string Id => id;

    /// <summary>The player's lobby socket; null while the player is offline.</summary>
    public LobbyConnection? Connection { get; set; }

    /// <summary>The timestamp at which the player was last found neither online nor in a race.</summary>
    public long GoneSince { get; set; }

    /// <summary>The last character that the player selected and owned.</summary>
    public int Character { get; private set; }

    /// <summary>The race that is not settled yet, if any.</summary>
    public OpenRace? Race { get; set; }

    /// <summary>
    /// The client may have logged in during a race, and its balances then lack the payout. True until it asks about the
    /// race.
    /// </summary>
    public bool HasMissedResult { get; set; }

    public Pairing? Pairing { get; set; }

    /// <summary>The friend whom the player has invited, and the timestamp of the invitation.</summary>
    public (string Friend, long SentAt)? Invitation { get; set; }

    /// <summary>Limits the requests that disturb another player or cost the server a bot's race.</summary>
    public RateLimit CostlyRequests { get; } = new(burst: 10, perSecond: 1, clock);

    /// <summary>Browsing the lobby can select a character that is not owned; the previous choice then stays.</summary>
    public void SelectCharacter(Account account, int character)
    {
        if (account.Characters.Find(character) is not null)
            Character = character;
    }

    /// <summary>Does nothing while the player is offline.</summary>
    public void Emit(string name, object? data = null) => Connection?.Emit(name, data);
}
