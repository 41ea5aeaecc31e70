using Climbrace.Backend.Stage;
using Climbrace.Game.Match;

namespace Climbrace.Kit;

/// <summary>Latency and outages of a simulated network, in seconds.</summary>
public readonly record struct NetworkConditions(
    double MinDelay, double MaxDelay, double CutAfter = double.PositiveInfinity, double CutFor = 0);

/// <summary>
/// A connection to stage rooms in the same process. Packets are delayed but stay in order; a cut loses those in flight.
/// </summary>
/// <param name="callServer">Runs an action on the server's rooms.</param>
public sealed class SimulatedConnection(
    Action<Action<StageRooms>> callServer, Random random, NetworkConditions conditions, double now) : IStageSocket
{
    /// <summary>The server's end of one connection.</summary>
    private sealed class Link(SimulatedConnection connection) : IStageClient
    {
        void IStageClient.Send(byte[] packet)
        {
            if (connection._link != this)
                return;
            var received = new InPacket(connection.Corrupt(packet));
            connection.Post(connection._down, () => connection.DeliverToClient(received));
        }

        void IStageClient.Close(string reason) => connection.Drop();
    }

    private sealed class Lane
    {
        public readonly Queue<(double At, Action Arrive)> InFlight = [];
        public double LastArrival;

        public void Clear()
        {
            InFlight.Clear();
            LastArrival = 0;
        }
    }

    private readonly Dictionary<ushort, OnPacket> _handlers = [];
    private readonly Queue<OutPacket> _sent = []; // since the last Run, so that a client's frame allocates nothing here
    private readonly List<byte[]> _unsent = [];
    private readonly Lane _up = new();
    private readonly Lane _down = new();
    private SocketThreadState _state;
    private Link? _link;
    private double _now = now;
    private double _connectAt;
    private double _connectedAt;
    private double _cutAt = now + 2 * random.NextDouble() * conditions.CutAfter;
    private double _backAt;
    private bool _isSilent;

    public SimulatedConnection(StageRooms rooms, Random random, NetworkConditions conditions, double now)
        : this(call => call(rooms), random, conditions, now)
    {
    }

    /// <summary>Seconds since the connection was made.</summary>
    public double Age => aIsConnected ? _now - _connectedAt : 0;

    /// <summary>Stops further cuts, which could delay the result until the client no longer waits for it.</summary>
    public bool IsSteady { get; set; }

    /// <summary>Alters each packet from the server.</summary>
    public Func<byte[], byte[]> Corrupt { get; init; } = bytes => bytes;

    public bool aIsConnected => _state == SocketThreadState.Connected;

    public bool CheckSocketThreadState(SocketThreadState state) => _state == state;
    public void SetAddressInfo(string ip, int port) { }
    public void AddPacketHandler(EINTERCLIENT id, OnPacket handler) => _handlers[(ushort)id] = handler;

    public bool SendPacket(OutPacket packet, EINTERCLIENT awaited)
    {
        _sent.Enqueue(packet);
        return true;
    }

    public void Send(byte[] packet)
    {
        if (aIsConnected)
            Post(_up, () => DeliverToServer(packet));
        else
            _unsent.Add(packet);
    }

    /// <summary>Runs an action on the client's side after this network's delay.</summary>
    public void PostToClient(Action action) => Post(_down, action);

    public void Update() => Deliver(_down);

    public void TryConnectSocket()
    {
        _state = SocketThreadState.TryConnect;
        _connectAt = _now + Delay();
    }

    public void TryDestorySocket()
    {
        Drop();
        _sent.Clear();
        _unsent.Clear();
        _state = SocketThreadState.None;
    }

    /// <summary>Breaks the connection and refuses new ones for that many seconds.</summary>
    public void Cut(double seconds)
    {
        _backAt = _now + seconds;
        Drop();
    }

    /// <summary>Loses all packets until the client connects again.</summary>
    public void Silence()
    {
        _isSilent = true;
        _up.Clear();
        _down.Clear();
    }

    /// <summary>Advances the connection to the given time, in seconds.</summary>
    public void Run(double time)
    {
        while (_sent.TryDequeue(out var packet))
            Send(packet.GetBuffer().AsSpan(0, (int)packet.Offset).ToArray());
        _now = time;
        if (time >= _cutAt && aIsConnected && !IsSteady)
        {
            Cut(conditions.CutFor);
            _cutAt = _backAt + 2 * random.NextDouble() * conditions.CutAfter;
        }
        if (_state == SocketThreadState.TryConnect && time >= Math.Max(_connectAt, _backAt))
        {
            _state = SocketThreadState.Connected;
            _connectedAt = time;
            _isSilent = false;
            _link = new(this);
            callServer(rooms => rooms.Connect(_link));
            foreach (byte[] packet in _unsent)
                Send(packet);
            _unsent.Clear();
        }
        Deliver(_up);
    }

    private void DeliverToServer(byte[] packet)
    {
        try
        {
            callServer(rooms => rooms.Receive(_link!, packet));
        }
        catch (InvalidDataException)
        {
            // As the server does: it stops reading, and closes after its error packet.
            _up.Clear();
            Post(_down, Drop);
        }
    }

    private void DeliverToClient(InPacket packet)
    {
        try
        {
            if (_handlers.TryGetValue(packet.Decode2(), out var handler))
                handler(packet);
        }
        catch (Exception ex) when (ex is EndOfStreamException or InvalidDataException)
        {
            Drop(); // as the client's own socket does
        }
    }

    private void Drop()
    {
        if (_link is null)
            return;
        var link = _link;
        _link = null;
        _sent.Clear();
        _up.Clear();
        _down.Clear();
        _state = SocketThreadState.Disconnected;
        callServer(rooms => rooms.Leave(link));
    }

    private double Delay() => conditions.MinDelay + random.NextDouble() * (conditions.MaxDelay - conditions.MinDelay);

    private void Post(Lane lane, Action arrive)
    {
        if (_isSilent)
            return;
        lane.LastArrival = Math.Max(lane.LastArrival, _now + Delay());
        lane.InFlight.Enqueue((lane.LastArrival, arrive));
    }

    private void Deliver(Lane lane)
    {
        while (lane.InFlight.TryPeek(out var next) && next.At <= _now)
        {
            lane.InFlight.Dequeue();
            next.Arrive();
        }
    }
}
