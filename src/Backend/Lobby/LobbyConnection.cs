namespace Climbrace.Backend.Lobby;

/// <summary>The lobby's state for one socket.</summary>
internal sealed class LobbyConnection(ILobbyClient client, TimeProvider clock)
{
    public ILobbyClient Client => client;

    /// <summary>The player who has logged in on the socket; null before the login.</summary>
    public LobbyPlayer? Player { get; set; }

    /// <summary>The session that the socket logged in with.</summary>
    public Session? Session { get; set; }

    public RateLimit Frames { get; } = new(burst: 100, perSecond: 10, clock);

    /// <summary>The timestamp at which the socket opened or, once it has logged in, sent its last frame.</summary>
    public long IdleSince { get; set; } = clock.GetTimestamp();

    public void Emit(string name, object? data = null) =>
        client.Send(SocketIo.Event(name, data is null ? null : WireJson.Serialize(data)));
}
