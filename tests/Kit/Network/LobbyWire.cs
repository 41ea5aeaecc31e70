using System.Text.Json.Nodes;
using Climbrace.Backend.Lobby;
using Climbrace.Game.LobbyNet;

namespace Climbrace.Kit;

/// <summary>
/// Carries one client's lobby socket to the backend's core, and runs the socket's worker once per step in place of its
/// thread. Without a world there is no server, and the test supplies the events with <see cref="Inject"/>.
/// </summary>
public sealed class LobbyWire(TestWorld? world = null) : ISocketIOTransport
{
    private sealed class Link : IWebSocket, ILobbyClient
    {
        public event Action? Opened;
        public event Action<string>? Received;
        public event Action? Closed;

        // A cut is reported as a plain close, because the client logs every socket error as an error.
        public event Action<string>? Failed { add { } remove { } }

        public WebSocketReadyState State { get; private set; }
        public Queue<string> ToServer { get; } = [];
        public Queue<string> ToClient { get; } = [];
        public bool IsClosing { get; private set; }
        public bool IsDead { get; set; }
        public string Host => "127.0.0.1";

        public void Connect() => State = WebSocketReadyState.Connecting;
        public void Close() => IsClosing = true;
        public void Abort() => IsClosing = true;
        void IWebSocket.Send(string frame) => ToServer.Enqueue(frame);
        void ILobbyClient.Send(string frame) => ToClient.Enqueue(frame);

        public void Deliver(string frame) => Received?.Invoke(frame);

        public void Open()
        {
            State = WebSocketReadyState.Open;
            Opened?.Invoke();
        }

        public void End()
        {
            State = WebSocketReadyState.Closed;
            Closed?.Invoke();
        }
    }

    private readonly List<string> _sent = [];
    private readonly List<string> _received = [];
    private Func<bool>? _worker;
    private Link? _link;
    private double _downUntil;

    /// <summary>The address of the latest connection attempt.</summary>
    public string Url { get; private set; } = "";

    /// <summary>Every frame that the client has sent, in order.</summary>
    public IReadOnlyList<string> Sent => _sent;

    /// <summary>Every frame that has reached the client, in order.</summary>
    public IReadOnlyList<string> Received => _received;

    /// <summary>Chooses the frames from the server that are lost.</summary>
    public Func<string, bool> Drops { get; set; } = _ => false;

    /// <summary>While true, the server's frames wait on the wire.</summary>
    public bool IsHeld { get; set; }

    private double Now => world?.Clock.Elapsed.TotalSeconds ?? HostTime.RealSinceStart;

    /// <summary>The payloads of the events of this name that the client has sent.</summary>
    public List<JsonObject> Payloads(string name) =>
    [
        .. _sent.Where(frame => frame.Contains($"[\"{name}\""))
            .Select(frame => JsonNode.Parse(frame[frame.IndexOf('[')..])![1]!.AsObject()),
    ];

    public int Count(string name) => Payloads(name).Count;

    public void ClearRecords()
    {
        _sent.Clear();
        _received.Clear();
    }

    /// <summary>Gives the client an event that the server did not send. It is handled in the next frame.</summary>
    public void Inject(string name, string json = "{}") => InjectFrame($"42[\"{name}\",{json}]");

    public void InjectFrame(string frame) => _link!.Deliver(frame);

    /// <summary>Breaks the connection, with the frames in flight, and refuses new ones for that many seconds.</summary>
    public void Cut(double seconds = 0)
    {
        _downUntil = Now + seconds;
        Disconnect();
    }

    /// <summary>The connection stays open but carries nothing any more, as after a change of network.</summary>
    public void Silence() => _link?.IsDead = true;

    /// <summary>Runs one pass of the client's worker and moves the frames. The client must be entered.</summary>
    public void Step()
    {
        if (_worker?.Invoke() == false)
            _worker = null;
        if (_link is not { } link)
            return;

        if (link.State == WebSocketReadyState.Connecting)
            Accept(link);
        if (link.IsDead)
        {
            link.ToServer.Clear();
            link.ToClient.Clear();
        }
        while (link.ToServer.TryDequeue(out string? frame))
            SendToServer(link, frame);
        while (!IsHeld && link.ToClient.TryDequeue(out string? frame))
        {
            if (Drops(frame))
                continue;
            _received.Add(frame);
            link.Deliver(frame);
        }
        if (link.IsClosing)
            Disconnect();
    }

    /// <summary>The client's process has ended.</summary>
    internal void Reset()
    {
        _worker = null;
        Disconnect();
    }

    IWebSocket ISocketIOTransport.CreateSocket(string url)
    {
        Url = url;
        Disconnect();
        return _link = new();
    }

    Action ISocketIOTransport.StartWorker(Func<bool> step)
    {
        _worker = step;
        return () =>
        {
            while (_worker?.Invoke() == true)
            {
            }
            _worker = null;
        };
    }

    private void Accept(Link link)
    {
        if (Now < _downUntil)
        {
            link.Close();
            return;
        }
        link.Open();
        CallServer(lobby => lobby.Connect(link));
    }

    private void SendToServer(Link link, string frame)
    {
        _sent.Add(frame);
        CallServer(lobby => lobby.Receive(link, frame));
    }

    private void Disconnect()
    {
        if (_link is not { } link)
            return;
        _link = null;
        link.End();
        CallServer(lobby => lobby.Disconnect(link));
    }

    private void CallServer(Action<LobbyServer> call)
    {
        if (world is null)
            return;
        using var scope = world.EnterBackend();
        call(world.Servers.Lobby);
    }
}
