using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Match;

namespace Climbrace.Game.LobbyNet;

/// <summary>
/// One Socket.IO connection. A worker thread owns the WebSocket, whose own threads decode and queue what arrives;
/// handlers run on the main thread. No two locks are ever held together, and none while a handler runs.
/// </summary>
public sealed partial class SocketIOComponent : Component
{
    public string url = "";

    /// <summary>Seconds after which a pending acknowledgement is dropped.</summary>
    public float ackExpirationTime = 1800;

    /// <summary>Seconds between a pong and the next ping.</summary>
    public float pingInterval = 25;

    /// <summary>Seconds after which an unanswered ping is repeated.</summary>
    public float pingTimeout = 60;

    private static readonly Global<ISocketIOTransport> sTransport = new(() => new SocketIOTransport());

    /// <summary>The transport of every connection that starts afterwards.</summary>
    public static ISocketIOTransport aTransport { get => sTransport.Value; set => sTransport.Value = value; }

    /// <summary>Registers the handlers, which each connection attempt resets. Runs on the worker thread.</summary>
    public Action? aEventBindingDelegate { get; set; }

    public bool aIsConnected => CheckSocketThreadState(SocketThreadState.Connected);
    public bool aIsUsing => !CheckSocketThreadState(SocketThreadState.None);

    private readonly Lock eventQueueLock = new();
    private readonly Dictionary<string, Action<SocketIOEvent>?> handlers = [];
    private readonly Queue<SocketIOEvent> eventQueue = [];

    private readonly Lock ackQueueLock = new();
    private readonly List<Ack> ackList = [];
    private readonly Queue<Packet> ackQueue = [];
    private int packetId;

    private readonly Lock mStateLock = new();
    private SocketThreadState mSocketThreadState;

    // Waits for the end of the current worker thread; null without one.
    private Action? mJoinWorker;

    protected override void OnUpdate()
    {
        foreach (var received in _Drain(eventQueue, eventQueueLock))
            EmitEvent(received);
        foreach (var packet in _Drain(ackQueue, ackQueueLock))
            InvokeAck(packet);
        lock (ackQueueLock)
            if (ackList is [var oldest, ..] && _SecondsSince(oldest.time) >= ackExpirationTime)
                ackList.RemoveAt(0);
    }

    protected override void OnAppQuit() => Close();

    protected override void OnDestroy() => Close();

    // The server must not pair a player who is not looking.
    protected override void OnAppPause(bool paused)
    {
        if (paused && Scenes.ActiveName == GameManager.main.vBattleMatchingSceneName)
            Close();
    }

    public bool CheckSocketThreadState(SocketThreadState pState) => _GetState() == pState;

    public void Connect()
    {
        if (mJoinWorker is not null)
        {
            Logger.LogError("SocketIOComponent, Thread Still Running");
            Close(); // two workers must not share one socket
        }
        _SetState(SocketThreadState.TryConnect);
        mJoinWorker = aTransport.StartWorker(UpdateThread);
    }

    /// <summary>Returns when the worker has ended, which takes one of its passes.</summary>
    public void Close()
    {
        _SetState(SocketThreadState.TryDestroy);
        mJoinWorker?.Invoke();
        mJoinWorker = null;
        _SetState(SocketThreadState.None);
    }

    public void On(string pEvent, Action<SocketIOEvent> pHandler)
    {
        lock (eventQueueLock)
            handlers[pEvent] = handlers.GetValueOrDefault(pEvent) + pHandler;
    }

    public void Off(string pEvent, Action<SocketIOEvent> pHandler)
    {
        lock (eventQueueLock)
            if (handlers.Remove(pEvent, out var all) && all - pHandler is { } remaining)
                handlers[pEvent] = remaining;
    }

    /// <param name="pAction">Receives the server's acknowledgement; without it none is asked for.</param>
    public void Emit(string pEvent, JsonObject? pData = null, Action<JsonNode>? pAction = null)
    {
        int id = -1;
        if (pAction is not null)
        {
            // Recorded before sending, or a fast acknowledgement would find nothing.
            lock (ackQueueLock)
            {
                id = ++packetId;
                ackList.Add(new(id, pAction));
            }
        }
        var json = pData is null ? new JsonArray(pEvent) : new JsonArray(pEvent, pData.DeepClone());
        EmitPacket(new(EnginePacketType.MESSAGE, SocketPacketType.EVENT, attachments: 0, id: id, json: json));
    }

    private void EmitEvent(SocketIOEvent pEvent)
    {
        Action<SocketIOEvent>? registered;
        lock (eventQueueLock)
            registered = handlers.GetValueOrDefault(pEvent.name);
        foreach (var handler in Delegate.EnumerateInvocationList(registered))
        {
            try
            {
                handler(pEvent);
            }
            catch (Exception ex) // one malformed event must not cost the others
            {
                Logger.LogError($"{ex}");
            }
        }
    }

    private void InvokeAck(Packet pPacket)
    {
        Ack? ack;
        lock (ackQueueLock)
        {
            ack = ackList.Find(pending => pending.packetId == pPacket.id);
            if (ack is null)
                return;
            ackList.Remove(ack);
        }
        ack.action(pPacket.json!);
    }

    private SocketThreadState _GetState()
    {
        lock (mStateLock)
            return mSocketThreadState;
    }

    private void _SetState(SocketThreadState pState)
    {
        lock (mStateLock)
            mSocketThreadState = pState;
    }

    private static T[] _Drain<T>(Queue<T> pQueue, Lock pLock)
    {
        lock (pLock)
        {
            T[] items = pQueue.Count == 0 ? [] : [.. pQueue];
            pQueue.Clear();
            return items;
        }
    }

    private static double _SecondsSince(DateTime pTime) => (HostTime.SteadyUtcNow - pTime).TotalSeconds;
}
