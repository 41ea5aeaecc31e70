using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.LobbyNet;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>
/// Runs an online match through the stage server. This file has the flow from connecting to the result; the other
/// files have the packet handlers and the synchronisation of remote rooms.
/// </summary>
public sealed partial class StageVozerProtocol : StageProtocol
{
    [Flags]
    private enum NetworkStatus { None, MyNetwork_Unstable = 1, MyNetwork_LatePing = 2, OtherNetwork_Unstable = 4 }

    // Times are in seconds.
    private const double cAliveInterval = 1;
    private const double cLatePingTime = 4;
    private const float cReconnectAfterSilence = 5;
    private const double cExitEchoTimeout = 2;
    private const double cCountdownDelay = .3;
    private const int cResultRequestCount = 7;
    private const double cResultRequestInterval = 2;
    private const int cResultRequestsBeforeReconnect = 3;
    private const double cMaxResultOutage = 90;
    private const float cMessageHideDelay = 1;
    private const float cExitMessageDelay = 4;

    // Before the start the client gives up on a server that is silent for as long as the server would wait for it, and
    // in any case a little after the server has cancelled the race.
    private const float cStartSilenceTimeout = 20;
    private const float cStartTimeout = 70;

    // A longer frame means that this process was stalled, and packets may be waiting unread.
    private const float cMaxCountedFrameTime = .25f;

    public VozerNetworkManager? networkManager { get; private set; }

    public override bool aIsNetworkOK => mCanNetworkSend;

    // After a reconnect, sending resumes at once but receiving only when the missed events have arrived.
    private bool mCanNetworkSend;
    private bool mCanNetworkReceive;

    private NetworkStatus mNetworkStatus;
    private DateTime mServerLastPingTime = HostTime.SteadyUtcNow;
    private AsyncLoadingTip? mAsyncLoadingTip;
    private bool mHasLeft;

    // Kept for reconnects: a new login after the race destroys the lobby socket while this scene still runs.
    private string mRoomId = "";

    private string mServerAddress = ""; // for the log

    // Seconds since the last keep-alive from the server, and since the later of that and the last reconnect.
    private float mServerSilence;
    private float mConnectionSilence;
    private float mStartWaitTime;

    protected override void _Awake()
    {
        mAsyncLoadingTip = Scenes.FindOfType<AsyncLoadingTip>();
        GameManager.main.SetGameMode(GameMode.TimeAttack);
    }

    protected override void OnStart() => Run(_StartVozer());

    protected override void OnUpdate()
    {
        if (networkManager is null || aStage.aIsReceiveGameOver)
            return;
        float delta = Math.Min(HostTime.UnscaledDelta, cMaxCountedFrameTime);
        mServerSilence += delta;
        mConnectionSilence += delta;
        mStartWaitTime += delta;

        if (!aIsPlayStarted && (mServerSilence > cStartSilenceTimeout || mStartWaitTime > cStartTimeout))
        {
            if (aIsReady)
                Logger.LogWarning("StageVozerProtocol, the race did not start in time");
            else
                Logger.LogError($"the race cannot start: the server does not answer at {mServerAddress}");
            _AbortMatch();
        }
        else if (mConnectionSilence > cReconnectAfterSilence)
        {
            // After a change of network a socket can stay open without delivering anything. The lobby's socket would
            // notice that too late to receive the result.
            mConnectionSilence = 0;
            networkManager.ReplaceConnection();
            GameSocketNetwork.main?.CheckNetworkStatus(pIsDisconnected: true);
        }
    }

    /// <summary>Ends the match here. Once the room exists, the usual flow then waits for the result.</summary>
    private void _AbortMatch()
    {
        if (aGameState == GameState.Enter)
            GameManager.main.QuitToLobby(false);
        aGameState = GameState.Finish;
    }

    private IEnumerator _StartVozer()
    {
        yield return null;
        while (GameSocketNetwork.main is not { vStageServerIP: not "", vStageServerPort: not 0 })
            yield return null;

        mRoomId = GameSocketNetwork.main.vRoomId;
        networkManager = new SceneObject(nameof(VozerNetworkManager)).Add(new VozerNetworkManager());
        networkManager.Transform.SetParent(Transform, keepWorld: false);
        networkManager.SetAddressInfo(GameSocketNetwork.main.vStageServerIP, GameSocketNetwork.main.vStageServerPort);
        mServerAddress = $"{GameSocketNetwork.main.vStageServerIP}:{GameSocketNetwork.main.vStageServerPort}";
        networkManager.AddPacketHandler(EINTERCLIENT.IC_GameLibraryRes, OnPacketGameLibraryRes);
        networkManager.AddPacketHandler(EINTERCLIENT.IC_AliveReq, OnAliveReq);
        networkManager.AddPacketHandler(EINTERCLIENT.IC_ErrorCode, OnErrorCode);
        networkManager.AddPacketHandler(EINTERCLIENT.IC_NetworkStatus, OnNetworkStatus);
        networkManager.AddPacketHandler(EINTERCLIENT.IC_Emoticon, OnEmoticon);
        networkManager.SetConnectStateDelegate(OnChangedConnectState);
        yield return networkManager.ConnectGameServer();
    }

    private void OnChangedConnectState(bool pIsConnected)
    {
        if (pIsConnected != mCanNetworkSend && main == this)
        {
            if (pIsConnected)
            {
                mNetworkStatus = NetworkStatus.None;
                aStage.vUi.HideBottomMessage();
            }
            else
            {
                mNetworkStatus |= NetworkStatus.MyNetwork_Unstable;
                _ShowMessage("MyNetwork_Unstable", pAutoHide: false);
            }
        }

        mCanNetworkSend = pIsConnected;
        if (!pIsConnected)
            return;
        mConnectionSilence = 0;
        if (!aIsReady)
        {
            aIsReady = true;
            mCanNetworkReceive = true;
            Run(SendAlive());
            return;
        }
        mProcessDelayedRoutine?.Stop();
        mProcessDelayedRoutine = Run(ProcessDelayedPackets());
    }

    private void _ShowMessage(string pKey, bool pAutoHide) =>
        aStage.vUi.ShowBottomMessage(LocalizingTable.get.GetLocalizingText(pKey), pAutoHide, cMessageHideDelay);

    /// <summary>Sends keep-alives and warns the player when the server is silent.</summary>
    private IEnumerator SendAlive()
    {
        var packet = new OutPacket(ECLIENTINTER.CI_AliveAck);
        var interval = new Wait(cAliveInterval);
        mServerLastPingTime = HostTime.SteadyUtcNow;
        while (aGameState != GameState.Finish)
        {
            _Send(packet);
            yield return interval;

            if ((HostTime.SteadyUtcNow - mServerLastPingTime).TotalSeconds <= cLatePingTime
                || mNetworkStatus.HasFlag(NetworkStatus.MyNetwork_LatePing))
                continue;
            mNetworkStatus |= NetworkStatus.MyNetwork_LatePing;
            if (!aStage.vUi.vBottomMessageObj.Active)
                _ShowMessage("MyNetwork_Unstable", pAutoHide: false);
        }
    }

    public override void CreateOrJoinRoom(VuzaMapSpec pMapSpec, string pPlayerName, VuzaCharacter pCharacter)
    {
        base.CreateOrJoinRoom(pMapSpec, pPlayerName, pCharacter);
        var packet = new OutPacket(ECLIENTINTER.CI_EnterRoom);
        packet.EncodeStr(GameManager.main.aAccountGuid);
        packet.EncodeStr(mRoomId);
        _Send(packet);
    }

    /// <summary>The match from entering to the result. The packet handlers advance the state.</summary>
    private IEnumerator _UpdatePlay()
    {
        yield return null;
        while (!aStage.aPrePrefabsLoaded)
            yield return null;

        aControlVuzaPlayer!.aIsReadyToPlay = true;
        SendReadyToPlay();
        while (!_CheckAllPlayerReady() && aGameState != GameState.Finish) // the opponent may leave first
            yield return null;
        InitStageProtocolUnits<StageVozerUnit>();
        if (!mCanNetworkReceive && mCanNetworkSend)
            RequestEventList(); // we reconnected, or events arrived, before the units existed
        if (aIsPlayStarted)
            _StartBots(); // the start arrived before the units existed
        yield return new Wait(cCountdownDelay);

        mAsyncLoadingTip.Alive()?.UnloadLoadingTip(null);
        aStage.vUi.StartReadyCount();
        while (aGameState == GameState.AllReady)
            yield return null;

        aStage.vUi.vGameStartCount.Active = false;
        aStage.CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType.PlayStart);
        aControlVuzaRoom.StartPlay();
        SyncEvent(SyncEventType.Start, 0, 0);
        int timeLimit = GameConfig.get.aTimeAttackModeTimeLimit;
        do
        {
            _UpdateRooms(timeLimit);
            yield return null;
        }
        while (aGameState == GameState.Play && aStage.aServerPlayTime < timeLimit);

        aGameState = GameState.Finish;
        _FinishRooms();
        aStage.ResultAnimPlay();
        CompleteBotPlay(timeLimit);
        SendMissingPackets();
        SyncEvent(SyncEventType.Finish, 0, 0);
        yield return _WaitForResult();
    }

    /// <summary>
    /// The lobby server pushes the result; polling covers a push that was missed. While the server cannot be reached, a
    /// player who has raced to the end waits longer, and the polling starts again when it is back.
    /// </summary>
    private IEnumerator _WaitForResult()
    {
        int requestCount = 0;
        bool hasRaced = aStage.aServerStartTime != default && !mHasLeft;
        double outageLimit = HostTime.RealSinceStart + (hasRaced ? cMaxResultOutage : 0);
        while (requestCount < cResultRequestCount && !aStage.aIsReceiveGameOver)
        {
            yield return new Wait(cResultRequestInterval);
            if (GameSocketNetwork.main is { aIsSocketConnected: false } && HostTime.RealSinceStart < outageLimit)
            {
                requestCount = 0;
                continue;
            }
            if (requestCount == cResultRequestsBeforeReconnect) // the network may have changed before the race
                GameSocketNetwork.main?.CheckNetworkStatus(pIsDisconnected: true);
            else if (GameSocketNetwork.main is { aIsSocketConnected: true } lobby)
                lobby.Request_MatchResultCache(lobby.vRoomId);
            requestCount = _IsExitUnsent() ? 0 : requestCount + 1;
        }
        if (!aStage.aIsReceiveGameOver)
            GameManager.main.RestartLoading();
    }

    /// <summary>
    /// Whether the player gave up without a connection. The server learns of it after the reconnect, and until then the
    /// opponent races on, at most to the time limit.
    /// </summary>
    private bool _IsExitUnsent() =>
        mHasLeft && !mCanNetworkSend
        && aStage.aServerPlayTime < GameConfig.get.aTimeAttackModeTimeLimit
        && GameSocketNetwork.main is { aIsSocketConnected: true };

    public void SendReadyToPlay()
    {
        var packet = new OutPacket(ECLIENTINTER.CI_ReadyToPlay);
        packet.EncodeBoolean(aControlVuzaPlayer!.aIsReadyToPlay);
        _Send(packet);
    }

    private bool _CheckAllPlayerReady()
    {
        int count = 0;
        foreach (var room in aVuzaRooms)
            foreach (var player in room.aPlayers)
            {
                if (player is null)
                    continue;
                if (!player.aIsReadyToPlay)
                    return false;
                if (player.aIsBot)
                    mAsyncLoadingTip.Alive()?.UpdateReadyStatus(room.aIdx, true);
                count++;
            }
        return count >= aVuzaRooms.Length;
    }

    public override void ExitRoom()
    {
        _ReportRecords();
        base.ExitRoom();
        _Send(new(ECLIENTINTER.CI_ExitRoom));
        mHasLeft = true;
        Run(_LeaveWithoutEcho());
    }

    /// <summary>The server's echo normally ends the match, but leaving must also work without a server.</summary>
    private IEnumerator _LeaveWithoutEcho()
    {
        yield return new Wait(cExitEchoTimeout);
        if (aGameState == GameState.Finish)
            yield break;
        aStage.aControlPlayer?.aUserOutType = StagePlayer.USEROUTTYPE.EXITROOM;
        _AbortMatch();
    }

    /// <summary>For testing reconnects: drops the connection after 5 s and restores it 10 s later.</summary>
    public IEnumerator TestNetwork()
    {
        yield return new Wait(5);
        yield return networkManager!.Disconnect();
        yield return new Wait(10);
        yield return networkManager.Connect();
    }

    protected override void OnAppPause(bool paused)
    {
        if (paused && aGameState == GameState.Play)
            _ReportRecords();
    }

    private void _ReportRecords()
    {
        SyncEvent(SyncEventType.Record, 0, 0);
        for (int i = 0; i < aProtocolUnit.Length; i++)
            if (aProtocolUnit[i] is { aVuzaPlayer.aIsBot: true })
                SyncEvent(SyncEventType.BotRecord, i, 0);
    }

    public override bool Input_Jump()
    {
        if (!base.Input_Jump())
            return false;
        SyncEvent(SyncEventType.Jump, 0, 0);
        return true;
    }

    public override void Input_Emoticon(int pEmoticonIdx)
    {
        var packet = new OutPacket(ECLIENTINTER.CI_Emoticon);
        packet.Encode4(pEmoticonIdx);
        _Send(packet);
    }

    public override void SyncEvent(SyncEventType pEventType, int pParam1, int pParam2)
    {
        var packet = VuzaSyncEventHelper.Encode(this, pEventType, pParam1, pParam2);
        if (pEventType is SyncEventType.Start or SyncEventType.Jump or SyncEventType.Dead
            or SyncEventType.TouchInput or SyncEventType.Finish)
            mSyncEventPackets.Add(new(pEventType, aControlVuzaRoom.aSyncTime, packet));
        _Send(packet);
    }

    private void _Send(OutPacket pPacket) => networkManager!.SendPacket(pPacket, EINTERCLIENT.NUM_IC);
}
