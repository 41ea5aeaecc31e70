namespace Climbrace.Game.Match;

/// <summary>The match's connection to the stage server: hands out received packets once a frame and connects again whenever the connection is lost.</summary>
public sealed class VozerNetworkManager : Component
{
    private const float cRetryTime = 1;

    private static readonly Global<Func<IStageSocket>> sNewSocket = new(() => static () => new BlockingSocket());

    /// <summary>What the next managers speak through; a race without a network brings its own.</summary>
    public static Func<IStageSocket> aNewSocket { get => sNewSocket.Value; set => sNewSocket.Value = value; }

    private IStageSocket mClientSocket = null!;
    private Action<bool>? mConnectStateDelegate;
    private Routine? mReconnectRoutine;

    protected override void OnCreate() => mClientSocket = aNewSocket();

    protected override void OnUpdate()
    {
        if (mClientSocket.CheckSocketThreadState(SocketThreadState.Disconnected))
        {
            mConnectStateDelegate?.Invoke(false);
            if (!aIsReconnecting)
                Run(ConnectGameServer());
        }
        else if (mClientSocket.aIsConnected)
            mClientSocket.Update();
    }

    public void SetAddressInfo(string pIP, int pPort) => mClientSocket.SetAddressInfo(pIP, pPort);

    public void AddPacketHandler(EINTERCLIENT pID, OnPacket pHandler) => mClientSocket.AddPacketHandler(pID, pHandler);

    public bool SendPacket(OutPacket pPacket, EINTERCLIENT pAwaited) => mClientSocket.SendPacket(pPacket, pAwaited);

    /// <summary>Told true for each connection made, and false again and again while there is none.</summary>
    public void SetConnectStateDelegate(Action<bool> pDelegate) => mConnectStateDelegate = pDelegate;

    /// <summary>Tries until there is a connection. Ends at once when that goes on already.</summary>
    public IEnumerator ConnectGameServer()
    {
        if (aIsReconnecting)
            yield break;
        mReconnectRoutine = Run(_ConnectGameServer());
        yield return mReconnectRoutine;
    }

    public IEnumerator Disconnect()
    {
        mClientSocket.TryDestorySocket();
        while (!mClientSocket.CheckSocketThreadState(SocketThreadState.None))
            yield return null;
        mConnectStateDelegate?.Invoke(false);
    }

    public IEnumerator Connect()
    {
        mClientSocket.TryConnectSocket();
        while (mClientSocket.CheckSocketThreadState(SocketThreadState.TryConnect) || mClientSocket.CheckSocketThreadState(SocketThreadState.WaitConnect))
            yield return null;
        if (mClientSocket.aIsConnected)
            mConnectStateDelegate?.Invoke(true);
    }

    protected override void OnDestroy() => _EndConnection();

    protected override void OnAppQuit() => _EndConnection();

    private bool aIsReconnecting => mReconnectRoutine is { IsDone: false };

    private IEnumerator _ConnectGameServer()
    {
        while (true)
        {
            yield return Disconnect();
            yield return Connect();
            if (mClientSocket.aIsConnected)
                yield break;
            yield return new Wait(cRetryTime);
        }
    }

    private void _EndConnection()
    {
        mReconnectRoutine?.Stop();
        mClientSocket.TryDestorySocket();
    }
}
