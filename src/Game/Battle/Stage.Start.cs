/*
 * Takes the client from joining a room to the end of the local player's run. OnStart hands the
 * protocol its callbacks and runs StartPlay, which waits for the protocol and then asks for a
 * room. _OnEnterRoom sizes aPlayers and launches _UpdatePlay, while _OnSpawnPlayer fills the slots
 * and picks out the control and rival views. _UpdatePlay preloads, waits for the control player
 * and for AllReady, then starts the run and polls it until game over. _OnStartPlay separately sets
 * the clock behind aServerPlayTime.
 */
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

// Joins the room, creates the player views and starts the local player's run.
public sealed partial class Stage
{
    /// <summary>Seconds from all players being ready to the start of the local player's run.</summary>
    public float vStartDelay = 1;

    public bool vIsSafeSkillJumpLanding = true;
    /// <summary>
    /// In metres. _OnSpawnPlayer converts it to map units for each body, so a change reaches only
    /// players spawned afterwards.
    /// </summary>
    public float vSafeSkillJumpLandingLimit = SoloRace.cSafeSkillJumpLandingMeters;

    public DateTime aServerStartTime { get; private set; }

    /// <summary>Milliseconds since this client received the start, whatever start time the server sent.</summary>
    public int aServerPlayTime => (int)((HostTime.SteadyUtcNow - aServerStartTime).TotalMilliseconds + mServerTimeDelta);

    /// <summary>True once the pooled views exist. The protocol waits for this before it reports ready.</summary>
    public bool aPrePrefabsLoaded { get; private set; }

    /// <summary>
    /// Server start time minus this client's clock on receipt, in milliseconds. Adding it in
    /// aServerPlayTime cancels the server's time: for a start of 12:00:05 received at 12:00:03 it
    /// is 2000, so at 12:00:04 the sum is -1000 + 2000 = 1000.
    /// </summary>
    private double mServerTimeDelta;

    protected override void OnStart()
    {
        PlayTime.get.AccelTime(false);
        aVuzaProtocol = vNetwork.aVuzaProtocol!;
        // The callbacks must be in place before StartPlay asks for a room, or the room's events
        // would find no handler.
        aVuzaProtocol.aOnEnterRoomDelegate = _OnEnterRoom;
        aVuzaProtocol.aOnLeaveRoomDelegate = _OnLeaveRoom;
        aVuzaProtocol.aOnSpawnPlayerDelegate = _OnSpawnPlayer;
        aVuzaProtocol.aOnRemovePlayerDelegate = _OnRemovePlayer;
        aVuzaProtocol.aOnStartPlayDelegate = _OnStartPlay;
        GameSocketNetwork.main?.aOnResultInfoDelegate = _OnResultInfo;
        Run(StartPlay());
    }

    public IEnumerator StartPlay()
    {
        if (aIsPvp)
            vUi.OpenGameStartPopUp();
        while (!aVuzaProtocol.aIsReady)
            yield return null;

        GameManager.main.aGameLatency.SetEnd(GameLatency.ELATENCY_TYPE.SWITCH_LOADING_TO_TUTORIAL_STAGE);
        var userData = GameManager.main.vUserData;
        aVuzaProtocol.CreateOrJoinRoom(userData.aStageVuzaMapSpec, userData.aDisplayName, userData.aPlayerCharacter);
        if (aVuzaProtocol is StageLocalProtocol tutorial)
            tutorial.CreateTestRoom();
    }

    private void _OnEnterRoom(VuzaRoom pVuzaRoom, int pPlayerCount)
    {
        aVuzaRoom = pVuzaRoom;
        pVuzaRoom.aMap.aTestIsNoPlatform = GameManager.main.vIsTestNoPlatform;
        if (aIsPvp)
        {
            pVuzaRoom.SetPassingSlow(vPvpVisibleRange, vPassingSlowCheckRange);
            pVuzaRoom.SetCamSnapIn(aSnapInRange, aSnapDuration);
        }

        // Slots are indexed by aPlayerIdx, so a spawned player's index must be below pPlayerCount.
        // They stay null until _OnSpawnPlayer fills them.
        aPlayers = new StagePlayer?[pPlayerCount];
        vMap.Load(pVuzaRoom.aMap);
        vPlay.SetMainBGM(GameManager.main.aMatchMode == MatchMode.Ranking
            ? GameConfig.get.aRankingStageBGMAssetKey
            : pVuzaRoom.aMap.aNextEnvironmentSpec.aBGMAssetKey);
        // Started last, because the coroutine walks aPlayers and preloads through vMap, which must
        // both belong to this room by then.
        Run(_UpdatePlay());
    }

    private void _OnLeaveRoom(VuzaRoom pVuzaRoom) => aVuzaRoom = null;

    private void _OnSpawnPlayer(VuzaPlayer pVuzaPlayer)
    {
        var template = AssetManager.get.Load<SceneObject>(pVuzaPlayer.aCharacter.aStagePrefabAssetKey)!;
        var view = ObjectUtil.AddChildMaintainLocalTran(vStagePlayerTran, template).Get<StagePlayer>()!;
        view.OnCreatePlayer(this, pVuzaPlayer);
        pVuzaPlayer.aIsResetComboOnSamePlatformLanding = false;
        var body = pVuzaPlayer.aVuzaObject;
        body.aIsSafeSkillJumpLanding = vIsSafeSkillJumpLanding;
        body.aSafeSkillJumpLandingLimit = GameConfig.get.GetMeterToCoord(vSafeSkillJumpLandingLimit);
        aPlayers[pVuzaPlayer.aPlayerIdx] = view;

        // Remote players and bots start at once. The local player is started by _UpdatePlay, after
        // the ready wait and the delay.
        if (pVuzaPlayer.aIsNetworkUpdating || pVuzaPlayer.aIsBot)
        {
            aRivalPlayer = view;
            pVuzaPlayer.StartPlay();
            return;
        }
        aControlPlayer = view;
        pVuzaPlayer.aTestIsBarrierOn = GameManager.main.vIsTestBarrierOn;
        SetViewPlayer(view);
    }

    /// <summary>
    /// Clears only the role reference. The view keeps its slot in aPlayers, so loops over the
    /// players still reach it.
    /// </summary>
    private void _OnRemovePlayer(VuzaPlayer pVuzaPlayer)
    {
        Logger.Log($"_OnRemovePlayer() pVuzaPlayer={pVuzaPlayer}");
        var view = aPlayers[pVuzaPlayer.aPlayerIdx];
        if (view == aControlPlayer)
            aControlPlayer = null;
        else if (view == aRivalPlayer)
            aRivalPlayer = null;
    }

    private IEnumerator _PreCreatePrefabs()
    {
        bool isTutorial = vNetwork.vProtocolType == StageNetwork.ProtocolType.Local;
        if (!isTutorial)
            yield return vMap.PreCreatePrefabs();

        for (int i = 0; i < aPlayers.Length; i++)
        {
            // The tutorial waits for each slot to be filled, whereas other matches skip a slot
            // that is still empty. The yield below spreads the work over one player per frame.
            while (isTutorial && aPlayers[i] is null)
                yield return null;
            aPlayers[i]?.PreCreatePrefabs(pFullPreload: !isTutorial);
            yield return null;
        }

        vUi.vEmoticonMgr.PreCreatePrefabs();
        yield return null;
        aPrePrefabsLoaded = true;
    }

    private IEnumerator _UpdatePlay()
    {
        yield return null;
        yield return _PreCreatePrefabs();

        vView.UpdateScrollView(0, StageView.ScrollDirection.Up, pIsReset: false);
        _RememberFlameTouchOffset();

        while (aControlPlayer is null)
            yield return null;
        // Compares by order, so a state beyond AllReady also ends the wait. The preloading above
        // has to come first, since the protocol reports ready only after aPrePrefabsLoaded is set.
        while (aVuzaProtocol.aGameState < StageProtocol.GameState.AllReady)
            yield return null;

        vUi.ClosePopUp();
        aControlPlayer.ShowControlUi(pIsShowGauge: false, pIsCutscene: false);
        GameManager.main.vAnalytics.LogCharacterUsage(aControlPlayer.aVuzaPlayer.aCharacterSpec);
        if (GameManager.main.aMatchMode == MatchMode.Ranking)
            GameManager.main.vAnalytics.LogRankingGradeByPlayCount();
        vUi.ShowGameMode();
        mIsUpdateScrollView = true;

        var player = aControlPlayer.aVuzaPlayer;
        // One pass per frame. The first pass that finds the player not playing waits vStartDelay
        // and starts the run; later passes refresh the height until a game-over state appears.
        while (true)
        {
            vUi.UpdateCurrentRecordHeight(GameConfig.get.GetRecordHeight(player.aMaxJumpHeight));
            if (!player.aIsPlaying)
            {
                yield return new Wait(vStartDelay);
                player.StartPlay();
                aControlPlayer.ShowControlUi(pIsShowGauge: true, pIsCutscene: false);
            }
            if (player.aGameOverState != VuzaPlayer.GameOverState.None)
                break;
            yield return null;
        }

        if (aIsPvp)
            player.aRoom.SetPassingSlow(0, 0);
        mIsUpdateScrollView = false;
        player.StopPlay();
        yield return _UpdateGameOver(player.aGameOverState);
    }

    private void _OnStartPlay(DateTime pServerStartTime)
    {
        HostTime.Scale = 1;
        aServerStartTime = pServerStartTime;
        mServerTimeDelta = (pServerStartTime - HostTime.SteadyUtcNow).TotalMilliseconds;
        Logger.Log($"_OnStartPlay(), mServerTimeDelta = {mServerTimeDelta}");

        foreach (var view in aPlayers)
        {
            view?.vAnimator.SetBool("IsStart", true);
            // Views other than the local player's get the opponent material; empty slots are
            // skipped.
            if (view != aControlPlayer)
                view?.DoChangeOppAlphaMaterial();
        }
    }

    /// <summary>Plays the characters' entrance, each from the nearer side of the course.</summary>
    public void StartAnimPlay()
    {
        foreach (var view in aPlayers)
        {
            if (view is null)
                continue;
            // The side is set before the trigger so that the entrance starts with it. An X of
            // exactly 1 counts as left, and animators without this parameter get only the trigger.
            if (view.vAnimator.Has("IsSpawnRight"))
                view.vAnimator.SetBool("IsSpawnRight", view.Transform.Position.X > 1);
            view.vAnimator.SetTrigger("StartAnim");
        }
    }

    public void StartScreenOff() => startScreen.SetTrigger("Action");
}
