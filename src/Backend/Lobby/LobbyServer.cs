using Climbrace.Backend.Stage;

namespace Climbrace.Backend.Lobby;

/// <summary>An event from a logged-in player. The sender is the socket's account, whatever the event claims.</summary>
internal sealed record Request(LobbyPlayer Player, Account Account, ClientEvent Event)
{
    public void SelectCharacter() => Player.SelectCharacter(Account, Event.Int("char_selection"));
}

/// <summary>
/// The lobby without its transport: takes text frames, binds sockets to accounts and dispatches their events.
/// Whatever a client sends can close only its own socket.
/// </summary>
public sealed class LobbyServer
{
    private static readonly TimeSpan LoginTimeout = TimeSpan.FromSeconds(30);

    // A minimised client sends nothing for 90 s before it closes the socket itself.
    private static readonly TimeSpan IdleTimeout = TimeSpan.FromSeconds(150);
    private static readonly TimeSpan CleanUpInterval = TimeSpan.FromSeconds(1);

    private readonly Dictionary<ILobbyClient, LobbyConnection> _connections = [];
    private readonly Dictionary<string, Action<Request>> _handlers;
    private readonly Queue<string> _newLogins = [];
    private readonly Services _services;
    private readonly TimeProvider _clock;
    private readonly ILogger _log;
    private readonly Presence _presence;
    private readonly Races _races;
    private readonly Matchmaking _matchmaking;
    private readonly Rematches _rematches;
    private readonly Friends _friends;
    private long _lastCleanUp;

    /// <summary>Refunds the races that the database shows as open: their rooms ended with the previous process.</summary>
    public LobbyServer(Services services, StageRooms stage, RaceRunner runner, TimeProvider clock, Func<int> stagePort)
    {
        _services = services;
        _clock = clock;
        _log = services.Logs.CreateLogger<LobbyServer>();
        _presence = new(clock);

        var bots = new BotOpponents(services, runner);
        _races = new(services, stage, stagePort, _presence, bots, clock);
        _matchmaking = new(
            services, _presence, _races, bots, clock, player => Refuse(player.Connection!, CANNOT_REQUEST_MATCH));
        _rematches = new(_races, clock);
        _friends = new(services, _presence, _matchmaking, _races, bots, clock);
        _handlers = new()
        {
            ["match"] = _matchmaking.Match,
            ["cancelmatch"] = _matchmaking.Cancel,
            ["matchtarget"] = _rematches.Answer,
            ["matchresultcache"] = _races.ResendResult,
            ["matchsession"] = _races.LeaveSession,
            ["connectedfriend"] = _friends.ListOnline,
            ["addfriend"] = _friends.RelayRequest,
            ["acceptfriend"] = _friends.RelayAcceptance,
            ["friendmatch"] = _friends.Invite,
            ["resultfriendmatch"] = _friends.AnswerInvitation,
        };

        services.Sessions.Started += member => PrepareLogin($"{member.Id}");
    }

    public void Connect(ILobbyClient client)
    {
        _connections.Add(client, new(client, _clock));
        client.Send(SocketIo.Open());
        client.Send(SocketIo.Connect);
    }

    /// <summary>Frames from a client that the lobby has closed are ignored.</summary>
    public void Receive(ILobbyClient client, string frame)
    {
        if (!_connections.TryGetValue(client, out var connection))
            return;
        try
        {
            Handle(connection, frame);
        }
        catch (Refusal refusal)
        {
            Refuse(connection, refusal.Code);
        }
        catch (InvalidDataException ex)
        {
            _log.LogWarning("A lobby client is rejected: {Reason}", ex.Message);
            Close(connection);
        }
        catch (Exception ex)
        {
            _log.LogError(ex, "A lobby event of player {Id} failed", connection.Player?.Id);
            Close(connection);
        }
    }

    /// <summary>The socket has closed, by either side. May be called more than once.</summary>
    public void Disconnect(ILobbyClient client)
    {
        if (_connections.Remove(client, out var connection) && Unbind(connection) is { } player)
            _presence.EndPairingIfGone(player);
    }

    public void Tick()
    {
        while (_newLogins.TryDequeue(out string? id))
            if (_presence.Find(id) is { } player)
                ReceiveLogin(player);
        CleanUp();
        _races.Tick();
        _rematches.Tick();
        _friends.Tick();
        _matchmaking.Tick();
    }

    /// <summary>
    /// Runs inside the login's transaction: the reply lacks a race that is open now, even if it ends in the next tick. The
    /// old socket has to wait for that tick, because the login is not committed yet.
    /// </summary>
    private void PrepareLogin(string id)
    {
        if (_presence.Find(id) is not { } player)
            return;
        player.HasMissedResult = player.Race is not null;
        player.Invitation = null; // a client that starts again no longer waits for the answer
        _newLogins.Enqueue(id);
    }

    private void ReceiveLogin(LobbyPlayer player)
    {
        player.Pairing?.End(by: player); // the client loads the lobby after every login
        if (player.Connection is { } connection && !IsStillLoggedIn(connection))
            Refuse(connection, SESSION_EXPIRED);
    }

    private void Handle(LobbyConnection connection, string frame)
    {
        if (!connection.Frames.TryTake())
            throw new InvalidDataException("too many frames");
        if (connection.Player is not null)
            connection.IdleSince = _clock.GetTimestamp();

        if (frame == SocketIo.Ping)
            connection.Client.Send(SocketIo.Pong);
        else if (frame is SocketIo.Close or SocketIo.Disconnect)
            Close(connection);
        else if (frame is not (SocketIo.Pong or SocketIo.Connect))
            Dispatch(connection, SocketIo.ParseEvent(frame));
    }

    private void Dispatch(LobbyConnection connection, ClientEvent clientEvent)
    {
        // Before the work, because the client sends nothing else until it has the acknowledgement.
        if (clientEvent.AckId is { } id)
            connection.Client.Send(SocketIo.Ack(id));

        if (clientEvent.Name == "connectlumoid")
            LogIn(connection, clientEvent);
        else if (connection.Player is { } player && _handlers.TryGetValue(clientEvent.Name, out var handler))
        {
            if (!IsStillLoggedIn(connection))
                throw new Refusal(SESSION_EXPIRED);
            handler(new(player, _services.Accounts.Find(player.Id) ?? throw new Refusal(INVALID_LUMOID), clientEvent));
        }
    }

    private void LogIn(LobbyConnection connection, ClientEvent login)
    {
        int character = login.Int("char_selection");
        var account = _services.Accounts.Find(login.Text("lumoid")) ?? throw new Refusal(INVALID_LUMOID);
        var session = _services.Sessions.Find(account.Id, login.Text("sessionid")) ?? throw new Refusal(SESSION_EXPIRED);
        if (connection.Player is { } bound && bound.Id != account.Id)
            throw new InvalidDataException("a socket logs in to a second account");

        var player = _presence.GetOrAdd(account.Id);
        var previous = player.Connection;
        if (previous is not null && previous != connection)
            Replace(previous);
        connection.Session = session;
        connection.Player = player;
        player.Connection = connection;
        player.SelectCharacter(account, character);

        connection.Emit("registered");
        if (_services.Settings.Notices.InlineByLanguageNumber() is { Count: > 0 } notice)
            connection.Emit("inlinenotice", notice);
        if (previous is null)
            _friends.AnnounceLogin(account);
    }

    /// <summary>Closes an account's older socket, but keeps its player's race and pairing.</summary>
    private void Replace(LobbyConnection connection)
    {
        Unbind(connection);
        if (IsStillLoggedIn(connection))
            Close(connection);
        else
            Refuse(connection, SESSION_EXPIRED);
    }

    /// <summary>A newer login from the same device counts, or each new day's login would restart the client.</summary>
    private bool IsStillLoggedIn(LobbyConnection connection) => _services.Sessions.HasSameDevice(connection.Session!);

    private LobbyPlayer? Unbind(LobbyConnection connection)
    {
        if (connection.Player is not { } player)
            return null;
        _matchmaking.Leave(player); // the client's search ends with its socket too
        player.Connection = null;
        connection.Player = null;
        return player;
    }

    private void CleanUp()
    {
        if (_clock.GetElapsedTime(_lastCleanUp) < CleanUpInterval)
            return;
        _lastCleanUp = _clock.GetTimestamp();
        _presence.ForgetGonePlayers();
        var idle = _connections.Values.Where(connection =>
            _clock.GetElapsedTime(connection.IdleSince) > (connection.Player is null ? LoginTimeout : IdleTimeout));
        foreach (var connection in idle.ToArray())
            Close(connection);
    }

    /// <summary>Most codes are only logged by the client. It is the closed socket that ends its search.</summary>
    private void Refuse(LobbyConnection connection, ERRCODE code)
    {
        connection.Emit("ERRCODE", new { ERRCODE = code });
        Close(connection);
    }

    private void Close(LobbyConnection connection)
    {
        Disconnect(connection.Client);
        connection.Client.Close();
    }
}
