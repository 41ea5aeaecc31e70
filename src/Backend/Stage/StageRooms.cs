namespace Climbrace.Backend.Stage;

/// <summary>All running and recently ended races. Not thread-safe.</summary>
public sealed class StageRooms(
    StageRules rules, Func<RaceRecord, RaceResult> judge, TimeProvider clock, ILogger<StageRooms> log)
{
    private static readonly TimeSpan StartTimeout = TimeSpan.FromSeconds(60);

    // A client enters as soon as it is connected. The number of connections is limited, and idle ones would use it up.
    private static readonly TimeSpan EntryTimeout = TimeSpan.FromSeconds(10);

    // A player without a connection waits this long for the result, and comes back for the opponent's last events.
    private static readonly TimeSpan Retention = TimeSpan.FromSeconds(90);

    // Start timeout and retention of a room opened by hand, for which a tester starts the clients and reads the result.
    private static readonly TimeSpan ManualTimeout = TimeSpan.FromMinutes(10);

    private sealed record Entry(StageRoom Room, string[] Tickets, TimeSpan Retention, Action<RaceResult> OnEnd)
    {
        public RaceResult? Result;
        public long EndedAt;
    }

    private readonly List<Entry> _entries = [];
    private readonly Dictionary<string, Entry> _byTicket = [];
    private readonly Dictionary<IStageClient, StageRoom> _byClient = [];

    /// <summary>The clients that have not entered a room yet, with the timestamps of their connections.</summary>
    private readonly Dictionary<IStageClient, long> _newClients = [];

    /// <summary>Opens a room in which each player needs the ticket of that seat.</summary>
    /// <param name="tickets">Unguessable secrets in seat order; null for a bot.</param>
    /// <param name="onEnd">Called once, during <see cref="Tick"/>.</param>
    public StageRoom Open(Race race, IReadOnlyList<string?> tickets, Action<RaceResult> onEnd) =>
        Open(race, tickets, StartTimeout, Retention, onEnd);

    /// <summary>Opens a room by hand, for testing. Both seats share its id as their ticket.</summary>
    public void Open(string id, Race race, Action<RaceResult> onEnd) =>
        Open(race, [.. race.Players.Select(player => player.IsBot ? null : id)], ManualTimeout, ManualTimeout, onEnd);

    /// <summary>Returns false for an unknown or freed room. The result is null while the race runs.</summary>
    public bool TryGetResult(string ticket, out RaceResult? result)
    {
        result = _byTicket.TryGetValue(ticket, out var entry) ? entry.Result : null;
        return entry is not null;
    }

    public void Connect(IStageClient client) => _newClients.Add(client, clock.GetTimestamp());

    /// <exception cref="InvalidDataException">The packet is invalid; the caller must close the connection.</exception>
    public void Receive(IStageClient client, ReadOnlySpan<byte> bytes)
    {
        var packet = ClientPacket.Read(bytes);
        if (packet is ClientPacket.EnterRoom request)
            Enter(client, request);
        else if (packet is ClientPacket.Unknown { Id: var id })
            log.LogInformation("a packet with the unknown id {Id} is skipped", id);
        else
            // A reconnected client may send events before it has entered again. It resends them afterwards.
            _byClient.GetValueOrDefault(client)?.Receive(client, packet);
    }

    public void Leave(IStageClient client)
    {
        _newClients.Remove(client);
        if (_byClient.Remove(client, out var room))
            room.Leave(client);
    }

    public void Tick()
    {
        for (int i = _entries.Count - 1; i >= 0; i--)
        {
            var entry = _entries[i];
            entry.Room.Tick();
            if (entry.Result is null && entry.Room.IsClosed)
                End(entry);
            else if (entry.Result is not null && clock.GetElapsedTime(entry.EndedAt) > entry.Retention)
                Free(i);
        }

        foreach (var (client, connectedAt) in _newClients)
            if (clock.GetElapsedTime(connectedAt) > EntryTimeout)
            {
                _newClients.Remove(client);
                client.Close("it has not entered a room");
            }
    }

    private StageRoom Open(
        Race race, IReadOnlyList<string?> tickets, TimeSpan startTimeout, TimeSpan retention, Action<RaceResult> onEnd)
    {
        var room = new StageRoom(race, tickets, startTimeout, rules, clock);
        var entry = new Entry(room, [.. tickets.OfType<string>().Distinct()], retention, onEnd);
        foreach (string ticket in entry.Tickets)
            _byTicket.Add(ticket, entry);
        _entries.Add(entry);
        log.LogDebug("room opened on map {Map} for {Accounts}", race.Map, race.Players.Select(each => each.Account));
        return room;
    }

    private void End(Entry entry)
    {
        entry.Result = entry.Room.IsVoid ? RaceResult.Void(entry.Room.Race) : Judge(entry.Room);
        entry.EndedAt = clock.GetTimestamp();
        entry.OnEnd(entry.Result);
    }

    private RaceResult Judge(StageRoom room)
    {
        try
        {
            return judge(room.ToRecord());
        }
        catch (Exception ex) // a bug in the simulation must not keep the players' stakes
        {
            log.LogError(ex, "the replay of a race on map {Map} with seed {Seed} failed", room.Race.Map, room.Race.Seed);
            return RaceResult.Void(room.Race);
        }
    }

    private void Free(int index)
    {
        var entry = _entries[index];
        _entries.RemoveAt(index);
        foreach (string ticket in entry.Tickets)
            _byTicket.Remove(ticket);
        foreach (var (client, _) in _byClient.Where(pair => pair.Value == entry.Room).ToArray())
        {
            Leave(client);
            client.Close("its room has ended");
        }
    }

    private void Enter(IStageClient client, ClientPacket.EnterRoom request)
    {
        Leave(client);
        if (!_byTicket.TryGetValue(request.Room, out var entry))
            Reject(client, StageError.InvalidMatchInfo, "unknown room");
        else if (!entry.Room.TryEnter(request.Account, request.Room, client))
            Reject(client, StageError.FailEnterRoom, "the ticket belongs to another account");
        else
            _byClient[client] = entry.Room;
    }

    private static void Reject(IStageClient client, StageError error, string reason)
    {
        client.Send(ServerPacket.Error(error));
        throw new InvalidDataException(reason);
    }
}
