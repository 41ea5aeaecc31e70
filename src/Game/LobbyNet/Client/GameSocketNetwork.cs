using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Match;
using static Climbrace.Game.LobbyNet.GameSocketNetworkProtocol;

namespace Climbrace.Game.LobbyNet;

/// <summary>
/// The client of the lobby server. It stays connected and logged in across scenes, and sends one request at a time.
/// Requests made without a connection are lost, so callers that need an answer wait for <see cref="aIsLogined"/>.
/// </summary>
public sealed partial class GameSocketNetwork : Component, IGameSocketNetworkProtocol
{
    private sealed record SocketPacket(string aPacketType, JsonObject aData);

    private const string cSocketIoPostfix = "socket.io/?EIO=4&transport=websocket";

    // Times in seconds.
    private const float cRetryDelay = 1;
    private const float cHeartbeatInterval = 240;

    private static readonly Global<GameSocketNetwork?> sMain = new();

    /// <summary>Null until the lobby has been loaded, and again after a restart or a new login.</summary>
    public static GameSocketNetwork? main => sMain.Value;

    public bool aIsSocketConnected => mSocketIOComponent.aIsConnected;
    public bool aIsSocketUsing => mSocketIOComponent.aIsUsing;
    public bool aIsLogined { get; private set; }

    public OnConnectNetworkDelegate? aOnConnectNetworkDelegate { get; set; }
    public OnDisconnectNetworkDelegate? aOnDisconnectNetworkDelegate { get; set; }
    public OnNetworkErrorDelegate? aOnNetworkErrorDelegate { get; set; }
    public OnLoginDelegate? aOnLoginDelegate { get; set; }
    public Action? aOnCloseSocketDelegete { get; set; }

    private readonly Queue<SocketPacket> mSocketPacketQueue = [];
    private SocketIOComponent mSocketIOComponent = null!;
    private SocketPacket? mLastSocketPacket;
    private Routine? mSendRoutine;
    private Routine? mReconnectRoutine;

    protected override void OnCreate()
    {
        mSocketIOComponent = Object.Get<SocketIOComponent>()!;
        bool hasServer = _GetServerUrl() != "";
        if (!hasServer)
            Scenes.Destroy(Object);
        if (!hasServer || !sMain.Claim(this))
            return;

        mSocketIOComponent.aEventBindingDelegate = InitNetwork;
        CheckNetworkStatus(pIsDisconnected: false);
        Scenes.Loaded += _OnSceneLoaded;
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= _OnSceneLoaded;
        DisconnectNetwork();
    }

    protected override void OnAppPause(bool paused)
    {
        if (!paused)
            _ReconnectIfLost();
    }

    public void ConnectNetwork()
    {
        if (aIsSocketUsing)
            return;
        StopSendPacket();
        aIsLogined = false; // closing in the background raises no "disconnect"
        mSocketIOComponent.url = _GetServerUrl(); // a local backend that was replaced listens on another port
        mSocketIOComponent.Connect();
    }

    public void DisconnectNetwork()
    {
        if (!aIsSocketUsing)
            return;
        StopSendPacket();
        aIsLogined = false;
        Logger.Log("[GameSocketNetwork] DisconnectNetwork()");
        mSocketIOComponent.Close();
    }

    public void CheckNetworkStatus(bool pIsDisconnected)
    {
        if ((pIsDisconnected || !aIsSocketUsing) && mReconnectRoutine is not { IsDone: false })
            mReconnectRoutine = Run(ReconnectNetwork());
    }

    /// <summary>Drops the request in flight and all queued ones.</summary>
    public void StopSendPacket()
    {
        mSendRoutine?.Stop();
        mSendRoutine = null;
        mLastSocketPacket = null;
        mSocketPacketQueue.Clear();
    }

    private void _OnSceneLoaded(string pSceneName) => _ReconnectIfLost();

    private void _ReconnectIfLost() =>
        CheckNetworkStatus(mSocketIOComponent.CheckSocketThreadState(SocketThreadState.Disconnected));

    private IEnumerator ReconnectNetwork()
    {
        while (true)
        {
            mSocketIOComponent.Close();
            yield return null; // screens that poll the connection must see that it was lost
            ConnectNetwork();
            while (mSocketIOComponent.CheckSocketThreadState(SocketThreadState.TryConnect)
                || mSocketIOComponent.CheckSocketThreadState(SocketThreadState.WaitConnect))
                yield return null;
            if (aIsSocketConnected)
                yield break;
            yield return new WaitReal(cRetryDelay);
        }
    }

    private void _OnConnectNetwork(SocketIOEvent pEvent)
    {
        mSendRoutine = Run(_SendPacket());
        _Log("_OnConnectNetwork() - ", pEvent);
        aOnConnectNetworkDelegate?.Invoke();
        isWaitingMatch = false;
        Request_Login(GameManager.main.aAccountGuid);
    }

    private void _OnDisconnectToServer(SocketIOEvent pEvent)
    {
        mSendRoutine?.Stop();
        _Log("_OnDisconnectToServer() - ", pEvent);
        aIsLogined = false;
        aOnDisconnectNetworkDelegate?.Invoke();
        CheckNetworkStatus(pIsDisconnected: true);
    }

    private void _OnLogin(SocketIOEvent pEvent)
    {
        Stop(Request_Heartbeat);
        Run(Request_Heartbeat);
        aOnLoginDelegate?.Invoke("");
        Request_ConnectedFriends();
        aIsLogined = true;
    }

    private void _EnQueue(string pPacketType, JsonObject? pData = null)
    {
        if (mSendRoutine is not null)
            mSocketPacketQueue.Enqueue(new(pPacketType, pData ?? []));
    }

    /// <summary>An emit that is never acknowledged holds the queue until the connection ends.</summary>
    private IEnumerator _SendPacket()
    {
        while (true)
        {
            if (mSocketPacketQueue.TryDequeue(out mLastSocketPacket))
                mSocketIOComponent.Emit(mLastSocketPacket.aPacketType, mLastSocketPacket.aData, _OnAcknowledged);
            while (mLastSocketPacket is not null)
                yield return null;
            yield return null;
        }
    }

    private void _OnAcknowledged(JsonNode pReply) => mLastSocketPacket = null;

    private IEnumerator Request_Heartbeat()
    {
        while (true)
        {
            bool isConnected = aIsSocketConnected;
            yield return new Wait(isConnected ? cHeartbeatInterval : cRetryDelay);
            if (isConnected)
                _EnQueue("heartbeat");
        }
    }

    /// <summary>The game server's address with the WebSocket scheme, or empty if there is none.</summary>
    private static string _GetServerUrl()
    {
        string url = GameManager.main.vHttpNetwork.vHttpConnector.aUrl;
        return url == "" ? "" : url.Replace("https://", "wss://").Replace("http://", "ws://") + cSocketIoPostfix;
    }

    private static void _Log(string pMessage) => Logger.Log($"[GameSocketNetwork] {pMessage}");

    /// <summary>Blanks the room id, which is the ticket to the player's seat.</summary>
    private static void _Log(string pMessage, SocketIOEvent pEvent)
    {
        var data = pEvent.data?.DeepClone().AsObject();
        if (data?.ContainsKey("roomid") == true)
            data["roomid"] = "";
        _Log($"{pMessage}{pEvent.name}/{data?.ToJsonString()}");
    }
}
