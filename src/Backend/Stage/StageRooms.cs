namespace Climbrace.Backend.Stage;

/// <summary>All races that run. Whoever owns them calls from one thread at a time.</summary>
public sealed class StageRooms(StageRules rules, Func<RaceRecord, RaceResult> judge, TimeProvider clock, ILogger<StageRooms> log)
{
    // Who lost the connection at the very end comes back for the other player's last events.
    private static readonly TimeSpan TimeAfterEnd = TimeSpan.FromSeconds(20);

    private sealed record OpenRoom(StageRoom Room, Action<RaceResult> OnEnd)
    {
        public long? EndedAt;
    }

    private readonly Dictionary<string, OpenRoom> _rooms = [];
    private readonly Dictionary<IStageClient, StageRoom> _places = [];

    /// <summary>Whoever knows the id and one of the accounts can play, so it must be beyond guessing.</summary>
    public void Open(string id, Race race, Action<RaceResult> onEnd)
    {
        _rooms.Add(id, new(new(race, rules, clock), onEnd));
        log.LogInformation("room opened on map {Map} for {Accounts}", race.Map, string.Join(" and ", race.Players.Select(racer => racer.Account)));
    }

    /// <exception cref="InvalidDataException">The packet makes no sense, or the client has no business here: its connection must end.</exception>
    public void Receive(IStageClient client, ReadOnlySpan<byte> bytes)
    {
        var packet = ClientPacket.Read(bytes);
        if (packet is ClientPacket.EnterRoom entry)
            Enter(client, entry);
        else
            // A client that is back plays on before it has entered again. It repeats afterwards what is lost here.
            _places.GetValueOrDefault(client)?.Receive(client, packet);
    }

    public void Leave(IStageClient client)
    {
        if (_places.Remove(client, out var room))
            room.Leave(client);
    }

    public void Tick()
    {
        foreach (var (id, open) in _rooms)
        {
            open.Room.Tick();
            if (open.EndedAt is { } ended && clock.GetElapsedTime(ended) > TimeAfterEnd)
                _rooms.Remove(id);
            if (open.EndedAt is not null || !open.Room.IsClosed)
                continue;
            open.EndedAt = clock.GetTimestamp();
            open.OnEnd(judge(open.Room.ToRecord()));
        }
    }

    private void Enter(IStageClient client, ClientPacket.EnterRoom entry)
    {
        Leave(client);
        if (!_rooms.TryGetValue(entry.Room, out var open))
            Refuse(client, StageError.InvalidMatchInfo, "unknown room");
        else if (!open.Room.TryEnter(entry.Account, client))
            Refuse(client, StageError.FailEnterRoom, "account of another room");
        else
            _places[client] = open.Room;
    }

    private static void Refuse(IStageClient client, StageError error, string reason)
    {
        client.Send(ServerPacket.Error(error));
        throw new InvalidDataException(reason);
    }
}
