/*
 * Drives one WebSocket from a worker that calls UpdateThread again and again, and turns socket
 * callbacks into queued events for the main thread. Each pass acts on the shared thread state:
 * TryConnect builds a socket, Connected sends queued packets and keeps the ping cycle, TryDestroy
 * ends the worker. Incoming frames go through OnMessage and _Handle into the event or
 * acknowledgement queue. The state, the queues and the ping fields each have their own lock, since
 * the worker, the socket's threads and the main thread touch them.
 */
using Climbrace.Game.App;
using Climbrace.Game.Match;

namespace Climbrace.Game.LobbyNet;

// What runs on the worker thread and on the WebSocket's threads.
public sealed partial class SocketIOComponent
{
    /// <summary>
    /// The cycle runs None, PingSend, PongRes, Interval and back to None; a ping that stays
    /// unanswered goes from PingSend straight back to None.
    /// </summary>
    private enum PingPongState { None, PingSend, PongRes, Interval }

    // Seconds that the connection survives in the background beyond one ping cycle.
    private const int cBackgroundMargin = 5;

    private volatile IWebSocket? ws;
    /// <summary>
    /// What the worker last reported by "connect" or "disconnect", not the socket's present state.
    /// </summary>
    private volatile bool wsConnected;

    private readonly Lock mSendLock = new();
    private readonly Queue<Packet> mSendPacket = [];

    private readonly Lock mPingPongLock = new();
    private PingPongState mPingPongState;
    private DateTime mPingPongStartTime;

    /// <summary>One pass of the worker. Returns false when the worker ends.</summary>
    private bool UpdateThread()
    {
        try
        {
            return _Step();
        }
        catch (Exception ex) // without its worker the connection could neither close nor reconnect
        {
            Log.Exception(ex);
            _End();
            _Raise("disconnect");
            return false;
        }
    }

    private bool _Step()
    {
        var manager = GameManager.main;
        switch (_GetState())
        {
            // Returns before the comparison below, so a requested end raises no "disconnect".
            case SocketThreadState.TryDestroy:
                _End();
                return false;
            case SocketThreadState.TryConnect:
                TryConnect();
                break;
            // While the application is paused, or there is no manager, packets stay queued and the
            // ping cycle stands still.
            case SocketThreadState.Connected
                when manager is { aIsApplicationPaused: false } && ws is { State: WebSocketReadyState.Open }:
                _SendPacket(ws);
                _CheckPingPong();
                break;
        }

        // With the default settings the limit is 25 + 60 + 5 = 90 seconds.
        if (manager?.IsAppInBackground((int)(pingInterval + pingTimeout) + cBackgroundMargin) == true)
        {
            _End();
            _Raise("disconnect");
            return false;
        }
        // "connect" and "disconnect" come from comparing two passes, so each change is reported
        // once, however many socket callbacks it caused.
        bool isOpen = ws?.State == WebSocketReadyState.Open;
        if (isOpen != wsConnected)
        {
            wsConnected = isOpen;
            _Raise(isOpen ? "connect" : "disconnect");
        }
        return true;
    }

    /// <summary>Nothing of the previous connection survives: a stale request must not precede the new login.</summary>
    private void TryConnect()
    {
        lock (eventQueueLock)
        {
            handlers.Clear();
            eventQueue.Clear();
        }
        lock (ackQueueLock)
        {
            ackList.Clear();
            ackQueue.Clear();
            packetId = 0;
        }
        lock (mSendLock)
            mSendPacket.Clear();
        lock (mPingPongLock)
            mPingPongState = PingPongState.None;
        wsConnected = false;
        // Has to follow the clearing above, which would otherwise remove the handlers that are
        // registered here.
        aEventBindingDelegate?.Invoke();

        // The state comes first, because the socket may open or fail before Connect returns.
        lock (mStateLock)
            if (mSocketThreadState == SocketThreadState.TryConnect)
                mSocketThreadState = SocketThreadState.WaitConnect;
        var socket = aTransport.CreateSocket(url);
        socket.Opened += () => _IfCurrent(socket, _OnOpen);
        socket.Received += frame => _IfCurrent(socket, () => OnMessage(frame));
        socket.Failed += message => _IfCurrent(socket, () => _OnError(message));
        socket.Closed += () => _IfCurrent(socket, _OnClose);
        // Must precede Connect: _IfCurrent drops the callbacks of a socket that is not yet in ws.
        ws = socket;
        socket.Connect();
    }

    private void _End()
    {
        _Close();
        _SetState(SocketThreadState.None);
    }

    private void _Close()
    {
        // Clearing ws first makes _IfCurrent ignore the callbacks of this socket, so a deliberate
        // close neither raises "close" nor changes the state.
        var socket = ws;
        ws = null;
        if (socket?.State == WebSocketReadyState.Connecting)
            socket.Abort();
        else if (socket?.State == WebSocketReadyState.Open)
            socket.Close();
    }

    private void EmitPacket(Packet pPacket)
    {
        lock (mSendLock)
            mSendPacket.Enqueue(pPacket);
    }

    private void _SendPacket(IWebSocket pSocket)
    {
        // The queue is emptied under its lock but sent outside it, so a slow Send does not hold up
        // callers of Emit. A packet that cannot be encoded is logged and skipped, and the rest
        // still go out.
        foreach (var packet in _Drain(mSendPacket, mSendLock))
        {
            try
            {
                pSocket.Send(Encoder.Encode(packet));
            }
            catch (SocketIOException ex)
            {
                Logger.LogError(ex.Message);
            }
        }
    }

    /// <summary>A missing pong only repeats the ping; it never closes the connection.</summary>
    private void _CheckPingPong()
    {
        bool isPingDue;
        lock (mPingPongLock)
        {
            // With the defaults, a ping at 0 s answered after 1 s is followed by the next at about
            // 26 s; without an answer it is repeated at about 60 s.
            isPingDue = mPingPongState == PingPongState.None;
            if (mPingPongState is PingPongState.None or PingPongState.PongRes)
            {
                mPingPongState = isPingDue ? PingPongState.PingSend : PingPongState.Interval;
                mPingPongStartTime = HostTime.SteadyUtcNow;
            }
            float wait = mPingPongState == PingPongState.PingSend ? pingTimeout : pingInterval;
            if (_SecondsSince(mPingPongStartTime) >= wait)
                mPingPongState = PingPongState.None;
        }
        // Queued after the lock is released, as no two locks may be held together; it leaves with
        // the next pass.
        if (isPingDue)
            EmitPacket(new(EnginePacketType.PING));
    }

    // A previous socket can still report its end after the next one has started.
    private void _IfCurrent(IWebSocket pSocket, Action pHandler)
    {
        if (pSocket == ws)
            pHandler();
    }

    private void _OnOpen()
    {
        // Only WaitConnect may advance, so a TryDestroy that Close has set meanwhile is not
        // overwritten.
        lock (mStateLock)
            if (mSocketThreadState == SocketThreadState.WaitConnect)
                mSocketThreadState = SocketThreadState.Connected;
        _Raise("open");
    }

    private void _OnClose()
    {
        // Taken before the state changes. If wsConnected is already true, the worker's next pass
        // sees the loss and raises "disconnect" itself.
        bool wasOpen;
        lock (mStateLock)
        {
            wasOpen = mSocketThreadState == SocketThreadState.Connected;
            if (mSocketThreadState is SocketThreadState.WaitConnect or SocketThreadState.Connected)
                mSocketThreadState = SocketThreadState.Disconnected;
        }
        _Raise("close");
        if (wasOpen && !wsConnected)
            _Raise("disconnect"); // a socket that opens and closes between two passes shows the worker no change
    }

    private void _OnError(string pMessage)
    {
        Logger.LogError($"[SocketIO] EmitEvent, OnError: {pMessage}");
        _Raise("error");
    }

    private void OnMessage(string pFrame)
    {
        try
        {
            _Handle(Decoder.Decode(pFrame));
        }
        catch (SocketIOException ex)
        {
            Logger.LogError(ex.Message);
        }
    }

    private void _Handle(Packet pPacket)
    {
        switch (pPacket.enginePacketType)
        {
            case EnginePacketType.OPEN:
                // _OnOpen raises the same event when the socket opens, so a handler can see "open"
                // twice for one connection.
                _Raise("open");
                break;
            case EnginePacketType.CLOSE:
                _Raise("close");
                break;
            case EnginePacketType.PING:
                EmitPacket(new(EnginePacketType.PONG));
                break;
            case EnginePacketType.PONG:
                lock (mPingPongLock)
                    mPingPongState = PingPongState.PongRes;
                break;
            case EnginePacketType.MESSAGE:
                HandleMessage(pPacket);
                break;
        }
    }

    private void HandleMessage(Packet pPacket)
    {
        // An event of the wrong shape throws in Parser and is logged by OnMessage. An
        // acknowledgement is queued only while its id is still pending, so late or unknown ones
        // are dropped.
        if (pPacket is { socketPacketType: SocketPacketType.EVENT, json: { } json })
            _Queue(Parser.Parse(json));
        else if (pPacket is { socketPacketType: SocketPacketType.ACK, json: not null })
            lock (ackQueueLock)
                if (ackList.Exists(pending => pending.packetId == pPacket.id))
                    ackQueue.Enqueue(pPacket);
    }

    private void _Raise(string pEvent) => _Queue(new(pEvent));

    private void _Queue(SocketIOEvent pEvent)
    {
        lock (eventQueueLock)
            eventQueue.Enqueue(pEvent);
    }
}
