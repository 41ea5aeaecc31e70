using Climbrace.Backend.Stage;
using Climbrace.Game.Match;

namespace Climbrace.Kit;

/// <summary>How bad a network is. Times are in seconds.</summary>
public readonly record struct NetworkConditions(double MinDelay, double MaxDelay, double CutAfter = double.PositiveInfinity, double CutFor = 0);

/// <summary>
/// A connection to stage rooms in the same process. What goes over it takes its time, but keeps its order; a cut loses what is on its way.
/// </summary>
public sealed class SimulatedConnection(StageRooms rooms, Random random, NetworkConditions roughness, double now) : IStageSocket
{
    /// <summary>One connection, as the rooms know it.</summary>
    private sealed class Link(SimulatedConnection wire) : IStageClient
    {
        void IStageClient.Send(byte[] packet)
        {
            if (wire._link == this)
                wire.Post(wire._down, () => wire.DeliverToClient(packet));
        }

        void IStageClient.Close(string reason) => wire.Drop();
    }

    private sealed class Lane
    {
        public readonly Queue<(double At, Action Arrive)> Travelling = [];
        public double Last;
    }

    private readonly Dictionary<ushort, OnPacket> _handlers = [];
    private readonly List<byte[]> _waiting = [];
    private Lane _up = new(), _down = new();
    private SocketThreadState _state;
    private Link? _link;
    private double _now = now, _connectAt, _connectedAt, _cutAt = now + 2 * random.NextDouble() * roughness.CutAfter, _backAt;

    /// <summary>Seconds since the connection was made.</summary>
    public double Age => aIsConnected ? _now - _connectedAt : 0;

    /// <summary>No cuts any more. Else they could keep the result of a race away until nobody waits for it.</summary>
    public bool IsSteady { get; set; }

    /// <summary>Changes what the server says.</summary>
    public Func<byte[], byte[]> Corrupt { get; init; } = bytes => bytes;

    public bool aIsConnected => _state == SocketThreadState.Connected;

    public bool CheckSocketThreadState(SocketThreadState state) => _state == state;
    public void SetAddressInfo(string ip, int port) { }
    public void AddPacketHandler(EINTERCLIENT id, OnPacket handler) => _handlers[(ushort)id] = handler;

    public bool SendPacket(OutPacket packet, EINTERCLIENT awaited)
    {
        Send(packet.GetBuffer().AsSpan(0, (int)packet.Offset).ToArray());
        return true;
    }

    public void Send(byte[] packet)
    {
        if (aIsConnected)
            Post(_up, () => DeliverToServer(packet));
        else
            _waiting.Add(packet);
    }

    /// <summary>Anything else that the servers say, at the pace of this network.</summary>
    public void PostToClient(Action word) => Post(_down, word);

    public void Update() => Deliver(_down);

    public void TryConnectSocket()
    {
        _state = SocketThreadState.TryConnect;
        _connectAt = _now + Delay();
    }

    public void TryDestorySocket()
    {
        Drop();
        _waiting.Clear();
        _state = SocketThreadState.None;
    }

    /// <summary>Moves on to this time.</summary>
    public void Run(double time)
    {
        _now = time;
        if (time >= _cutAt && aIsConnected && !IsSteady)
        {
            (_cutAt, _backAt) = (time + roughness.CutFor + 2 * random.NextDouble() * roughness.CutAfter, time + roughness.CutFor);
            Drop();
        }
        if (_state == SocketThreadState.TryConnect && time >= Math.Max(_connectAt, _backAt))
        {
            _state = SocketThreadState.Connected;
            _connectedAt = time;
            _link = new(this);
            foreach (byte[] packet in _waiting)
                Send(packet);
            _waiting.Clear();
        }
        Deliver(_up);
    }

    private void DeliverToServer(byte[] packet)
    {
        try
        {
            rooms.Receive(_link!, packet);
        }
        catch (InvalidDataException)
        {
            Drop(); // as the server does
        }
    }

    private void DeliverToClient(byte[] bytes)
    {
        try
        {
            var packet = new InPacket(Corrupt(bytes));
            if (_handlers.TryGetValue(packet.Decode2(), out var handler))
                handler(packet);
        }
        catch (Exception fault) when (fault is EndOfStreamException or InvalidDataException)
        {
            Drop(); // as the client's own socket does
        }
    }

    private void Drop()
    {
        if (_link is null)
            return;
        var link = _link;
        (_link, _up, _down, _state) = (null, new(), new(), SocketThreadState.Disconnected);
        rooms.Leave(link);
    }

    private double Delay() => roughness.MinDelay + random.NextDouble() * (roughness.MaxDelay - roughness.MinDelay);

    private void Post(Lane lane, Action arrive)
    {
        lane.Last = Math.Max(lane.Last, _now + Delay());
        lane.Travelling.Enqueue((lane.Last, arrive));
    }

    private void Deliver(Lane lane)
    {
        while (lane.Travelling.TryPeek(out var next) && next.At <= _now)
        {
            lane.Travelling.Dequeue();
            next.Arrive();
        }
    }
}
