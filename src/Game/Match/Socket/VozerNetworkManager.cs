namespace Climbrace.Game.Match;

/// <summary>
/// The match's connection to the stage server: dispatches received packets every frame and reconnects automatically.
/// </summary>
public sealed class VozerNetworkManager : Component
{
    private const float cRetryDelaySeconds = 1;

    private static readonly Global<Func<IStageSocket>> sNewSocket = new(() => static () => new BlockingSocket());

    /// <summary>Creates the transport of each new manager. Tests replace it with a simulated one.</summary>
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

    /// <summary>The delegate gets true once for each new connection, and false repeatedly while disconnected.</summary>
    public void SetConnectStateDelegate(Action<bool> pDelegate) => mConnectStateDelegate = pDelegate;

    /// <summary>Retries until connected. Returns immediately if an attempt is already running.</summary>
    public IEnumerator ConnectGameServer()
    {
        if (aIsReconnecting)
            yield break;
        mReconnectRoutine = Run(_ConnectGameServer());
        yield return mReconnectRoutine;
    }

    /// <summary>Replaces an open connection, or restarts an attempt that hangs. Does nothing after a disconnect.</summary>
    public void ReplaceConnection()
    {
        if (mClientSocket.CheckSocketThreadState(SocketThreadState.None))
            return;
        mReconnectRoutine?.Stop();
        mReconnectRoutine = Run(_ConnectGameServer());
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
        while (mClientSocket.CheckSocketThreadState(SocketThreadState.TryConnect)
            || mClientSocket.CheckSocketThreadState(SocketThreadState.WaitConnect))
            yield return null;
        if (mClientSocket.aIsConnected)
            mConnectStateDelegate?.Invoke(true);
    }

    protected override void OnDestroy() => _CloseConnection();

    protected override void OnAppQuit() => _CloseConnection();

    private bool aIsReconnecting => mReconnectRoutine is { IsDone: false };

    private IEnumerator _ConnectGameServer()
    {
        while (true)
        {
            yield return Disconnect();
            yield return Connect();
            if (mClientSocket.aIsConnected)
                yield break;
            yield return new Wait(cRetryDelaySeconds);
        }
    }

    private void _CloseConnection()
    {
        mReconnectRoutine?.Stop();
        mClientSocket.TryDestorySocket();
    }
}
