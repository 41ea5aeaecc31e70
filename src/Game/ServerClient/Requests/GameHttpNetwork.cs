using System.Text.Json;
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.ServerClient;

/// <summary>
/// The client of the game server. Requests are sent one at a time, in the order of the calls. Transport failures and
/// session errors are handled here, so a caller's callback only sees the server's answer. Main thread only.
/// </summary>
public sealed partial class GameHttpNetwork : Component, IGameNetworkProtocol
{
    public enum ConnectionServer { PVPLocalDev, PVPLocal, PVPDevelop, PVPLive, PVPReview }

    // Seconds between attempts in a scene that cannot show the retry box.
    private const float cSilentRetryDelay = 2;

    public GameManager vManager = null!;
    public HttpConnector vHttpConnector = null!;
    public ConnectionServer vConnectionServer = ConnectionServer.PVPDevelop;
    public string vLocalDevServerUrl = "http://192.168.0.2:38400/";
    public string vLocalServerUrl = ServerAddress.cDefault;

    /// <summary>Whether the last request reached the server.</summary>
    public bool aIsConnected => mIsServerOnline;

    /// <summary>How long the last reply took, with pauses and retries.</summary>
    public TimeSpan aReplyDelay { get; private set; }

    /// <summary>Whether a request is queued or in flight.</summary>
    public bool aIsBusy => mLogQueue.Count > 0 || mSendingPacket is { vIsSendComplete: false };

    private NetworkStatus? aNetworkStatus => mNetworkStatus = mNetworkStatus.Alive() ?? Scenes.FindOfType<NetworkStatus>();

    private readonly Queue<HttpPacket> mLogQueue = [];
    private HttpPacket? mSendingPacket;
    private bool mIsServerOnline;
    private NetworkStatus? mNetworkStatus;

    protected override void OnCreate()
    {
        this.CheckLinks([vManager, vHttpConnector]);
        vHttpConnector.aUrl = _GetServerUrl();
    }

    protected override void OnStart() => Run(_SendPacket());

    protected override void OnAppQuit()
    {
        if (mIsServerOnline)
            vHttpConnector.RequestBeforeExit([], "logout");
        mIsServerOnline = false;
    }

    public static string GetERRMessage(ERRCODE pErr, string pMessage) => $"ERR : CODE : {(int)pErr}\n\n {pMessage}";

    public void InitNetwork() => mIsServerOnline = false;

    public void SetServerStatus(bool pIsOnline) => mIsServerOnline = pIsOnline;

    /// <summary>Does nothing: HTTP has no connection to open.</summary>
    public void ConnectNetwork(string pUsnText, string pTag)
    {
    }

    public void DisconnectNetwork()
    {
        if (mIsServerOnline)
            Run(vHttpConnector.Request([], "logout", pOnResponseDelegate: null));
        mIsServerOnline = false;
    }

    public void ChangeConnectionServer(ConnectionServer pServer)
    {
        vConnectionServer = pServer;
        vHttpConnector.aUrl = _GetServerUrl();
    }

    /// <summary>Moves the packets back into the queue, behind any requests made in the meantime.</summary>
    public void RetryRequest(Queue<HttpPacket> pPackets)
    {
        while (pPackets.TryDequeue(out var packet))
            _EnQueue(packet);
    }

    public void _EnableLoadingCircle()
    {
        if (aNetworkStatus is { } status)
            Run(status.EnableLoadingCircle());
    }

    public void _DisableLoadingCircle() => mNetworkStatus.Alive()?.DisableLoadingCircle();

    private void _EnQueue(HttpPacket pPacket) => mLogQueue.Enqueue(pPacket);

    private IEnumerator _SendPacket()
    {
        while (true)
        {
            if (mLogQueue.TryDequeue(out mSendingPacket))
            {
                _EnableLoadingCircle();
                mSendingPacket.vIsSendComplete = false;
                mSendingPacket.vRequestDelegate(mSendingPacket, _BindHttpConnectorDelegate(mSendingPacket));
                while (!mSendingPacket.vIsSendComplete)
                    yield return null;
            }
            yield return null;
        }
    }

    private HttpConnector.OnResponseDelegate _BindHttpConnectorDelegate(HttpPacket pPacket) => (reply, errorCode) =>
    {
        Logger.Log($"GameHttpNetwork HttpConnector.aOnResponseDelegate : Type :{pPacket.vLogData.vLogType}"
            + $" : ErrorCode : {errorCode}:  mIsServerOnline : {mIsServerOnline}");

        // Set first, so that a callback that throws cannot stall the sender.
        pPacket.vIsSendComplete = true;
        if (mLogQueue.Count == 0)
            _DisableLoadingCircle();

        if (reply is null)
            _OnTransportError(pPacket, errorCode);
        else if (_ReadErrorCode(reply) is { } error)
            _OnReply(pPacket, error, reply);
        else
            _OnTransportError(pPacket, HttpConnector.ErrorCode.NoResponse);
    };

    private static ERRCODE? _ReadErrorCode(JsonObject pReply)
    {
        try
        {
            return (ERRCODE)pReply.GetInt("errcode");
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private void _OnReply(HttpPacket pPacket, ERRCODE pError, JsonObject pReply)
    {
        mIsServerOnline = true;
        aReplyDelay = HostTime.UtcNow - pPacket.vRequestDate;
        if (pError is ERRCODE.SESSION_EXPIRED or ERRCODE.LATE_RESPONSE or ERRCODE.INVALID_HTTP_SEQ)
        {
            _ClearQueue();
            vManager.RestartLoading();
            return;
        }
        pPacket.vResponseDelegate?.Invoke(pError, pReply);
    }

    private void _OnTransportError(HttpPacket pPacket, HttpConnector.ErrorCode pErrorCode)
    {
        mIsServerOnline = false;
        Queue<HttpPacket> retries = pErrorCode == HttpConnector.ErrorCode.NoResponse ? [] : new([pPacket, .. mLogQueue]);
        _ClearQueue();

        if (Scenes.ActiveName == vManager.vLoadingSceneName)
            pPacket.vResponseDelegate?.Invoke(GameNetworkProtocol.cERROR_NOSERVER, []);
        else if (aNetworkStatus is { } status)
            status.ShowNetworkErrorPopup(retries);
        else if (retries.Count > 0)
            RunLater(() => RetryRequest(retries), cSilentRetryDelay);
        else
            vManager.RestartLoading();
    }

    // No reply will come to take the circle down.
    private void _ClearQueue()
    {
        mLogQueue.Clear();
        _DisableLoadingCircle();
    }

    private string _GetServerUrl() => vConnectionServer switch
    {
        ConnectionServer.PVPLocalDev => vLocalDevServerUrl,
        ConnectionServer.PVPLocal => vLocalServerUrl,
        ConnectionServer.PVPDevelop => GameConfig.get.aPVPDevelopServerUrl,
        ConnectionServer.PVPReview => GameConfig.get.aPVPDevelopServerUrl.Replace("38400", "38600"),
        _ => GameConfig.get.aPVPLiveServerUrl,
    };
}
