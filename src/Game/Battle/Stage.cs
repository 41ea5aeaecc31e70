using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// The battle scene. It turns the match that a protocol plays into something seen and heard: makes a view for each climber,
/// decides whom the camera follows, starts the player's own run and slows time down when climbers pass each other.
/// </summary>
public sealed partial class Stage : Component
{
    public enum PlayMode { Single, Pvp }

    // The music hurries while the time is nearly up, and never gets slower than half.
    private const float cWarningPitch = 1.13f, cMinPitch = .5f;

    public PlayMode vPlayMode;
    public StageMap vMap = null!;
    public StageView vView = null!;
    public StageNetwork vNetwork = null!;
    public StageUi_UGUI vUi = null!;
    public StageFxManager vFxManager = null!;
    public MaterialTransitionManager vMaterialTransitionManager = null!;
    public StagePlay vPlay = null!;
    public StagePlayerSkillControl stagePlayerSkillControl = null!;

    /// <summary>Lies over the scene until the countdown begins.</summary>
    public Animator startScreen = null!;

    public SceneObject[] vEnableOnStartObjects = [], vDestroyOnStartObjects = [], vHideOnSkillObjects = [];

    /// <summary>The followed view plays its sounds through these.</summary>
    public AudioSource vCharacterAudioSource = null!, vPlatformAudioSource = null!, vItemAudioSource = null!, vBgmAudioSource = null!;

    public AudioClip vDefaultItemCaptureAudioClip = null!, vSpringItemCaptureAudioClip = null!, vComboUpItemCaptureAudioClip = null!;
    public AudioClip vBarrierItemCaptureAudioClip = null!, vJumpBoostItemCaptureAudioClip = null!;
    public AudioClip? vCount321AudioClip, vCountGoAudioClip, vMyDeadAudioClip, vOppDeadAudioClip;
    public AudioClip[] vAudioClips = [];

    public int vPvpBalanceNo;

    /// <summary>How near climbers have to be for a pass in slow motion, in thousandths of a unit.</summary>
    public int vPvpVisibleRange = 1020, vPassingSlowCheckRange = 800;

    /// <summary>Parents of the views: of those made ahead, and of the climbers.</summary>
    public Transform vPrefabCacheTran = null!, vStagePlayerTran = null!;

    /// <summary>Seconds between the last player's readiness and the own run.</summary>
    public float vStartDelay = 1;

    public bool vIsSafeSkillJumpLanding = true;
    public float vSafeSkillJumpLandingLimit = SoloRace.cSafeSkillJumpLandingMeters;

    /// <summary>Chosen by the scene's network; there is none before the first frame.</summary>
    public StageProtocol aVuzaProtocol { get; internal set; } = null!;

    /// <summary>The room of the followed climber.</summary>
    public VuzaRoom? aVuzaRoom { get; private set; }

    /// <summary>By the players' numbers; a place is empty until its player is there.</summary>
    public StagePlayer?[] aPlayers { get; internal set; } = [];

    public StagePlayer? aControlPlayer { get; internal set; }
    public StagePlayer? aRivalPlayer { get; internal set; }
    public StagePlayer? aViewPlayer { get; private set; }

    public bool aIsPvp { get; private set; }

    /// <summary>Of the climbers' bodies.</summary>
    public int aPlayerHeightAverage { get; private set; }
    public int aPlayerHeightMin { get; private set; }
    public int aPlayerHeightMax { get; private set; }

    /// <summary>By the type of item.</summary>
    public AudioClip[] aItemCaptureAudioClips { get; private set; } = [];

    public DateTime aServerStartTime { get; private set; }
    /// <summary>Milliseconds since the start reached this client, whatever time the server believes it is.</summary>
    public int aServerPlayTime => (int)((HostTime.UtcNow - aServerStartTime).TotalMilliseconds + mServerTimeDelta);

    public int aSnapInRange { get; private set; }
    public float aSnapDuration { get; private set; }

    /// <summary>All views are there. The protocol does not say that the player is ready before.</summary>
    public bool aPrePrefabsLoaded { get; private set; }

    public bool aIsPopUp => vUi.aIsPopUp;

    private readonly Dictionary<string, AudioClip> mSoundDictionary = [];
    private readonly List<StagePlayer> mRanking = [];
    private double mServerTimeDelta;
    private bool mIsUpdateScrollView, mIsResetScrollView;

    protected override void OnCreate()
    {
        SoundManager.main?.vBgmAudio.Stop();
        Screen.StaysAwake = true;
        this.CheckLinks([
            vMap, vView, vNetwork, vUi, vFxManager, vMaterialTransitionManager, vPlay, vCharacterAudioSource, vPlatformAudioSource, vItemAudioSource,
            vBgmAudioSource, vDefaultItemCaptureAudioClip, vSpringItemCaptureAudioClip, vComboUpItemCaptureAudioClip, vBarrierItemCaptureAudioClip,
            vJumpBoostItemCaptureAudioClip, vFlameTouchGameOverObject]);

        foreach (var item in vEnableOnStartObjects)
            item.Active = true;
        foreach (var item in vDestroyOnStartObjects)
            Scenes.Destroy(item);

        aIsPvp = vPlayMode == PlayMode.Pvp;
        GameManager.main.LoadBalance(vPvpBalanceNo);
        aItemCaptureAudioClips =
        [
            vSpringItemCaptureAudioClip, vDefaultItemCaptureAudioClip, vComboUpItemCaptureAudioClip,
            vDefaultItemCaptureAudioClip, vBarrierItemCaptureAudioClip, vJumpBoostItemCaptureAudioClip,
        ];
        foreach (var clip in vAudioClips)
            mSoundDictionary.Add(clip.Name, clip);
        vFlameTouchGameOverObject.Active = false;
        (aSnapInRange, aSnapDuration) = (GameConfig.get.aSlowSnapRange, GameConfig.get.aSlowSnapDuration);

        // Who has not won the training yet plays it, whatever the scene would choose.
        if (!GameManager.main.vUserData.IsClearTutorial())
            vNetwork.vProtocolType = StageNetwork.ProtocolType.Local;
        vNetwork.InitProtocol();
    }

    protected override void OnStart()
    {
        PlayTime.get.AccelTime(false);
        aVuzaProtocol = vNetwork.aVuzaProtocol!;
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

        var userData = GameManager.main.vUserData;
        aVuzaProtocol.CreateOrJoinRoom(userData.aStageVuzaMapSpec, userData.aDisplayName, userData.aPlayerCharacter);
        if (aVuzaProtocol is StageLocalProtocol training)
            training.CreateTestRoom();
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

        aPlayers = new StagePlayer?[pPlayerCount];
        vMap.Load(pVuzaRoom.aMap);
        vPlay.SetMainBGM(GameManager.main.aMatchMode == MatchMode.Ranking
            ? GameConfig.get.aRankingStageBGMAssetKey
            : pVuzaRoom.aMap.aNextEnvironmentSpec.aBGMAssetKey);
        Run(_UpdatePlay());
    }

    private void _OnLeaveRoom(VuzaRoom pVuzaRoom) => aVuzaRoom = null;

    private void _OnSpawnPlayer(VuzaPlayer pVuzaPlayer)
    {
        var template = AssetManager.get.Load<SceneObject>(pVuzaPlayer.aCharacter.aStagePrefabAssetKey)!;
        var view = ObjectUtil.AddChildMaintainLocalTran(vStagePlayerTran, template).Get<StagePlayer>()!;
        view.OnCreatePlayer(this, pVuzaPlayer);
        pVuzaPlayer.aVuzaObject.aIsSafeSkillJumpLanding = vIsSafeSkillJumpLanding;
        pVuzaPlayer.aVuzaObject.aSafeSkillJumpLandingLimit = GameConfig.get.GetMeterToCoord(vSafeSkillJumpLandingLimit);
        aPlayers[pVuzaPlayer.aPlayerIdx] = view;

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

    private void _OnRemovePlayer(VuzaPlayer pVuzaPlayer)
    {
        Logger.Log($"_OnRemovePlayer() pVuzaPlayer={pVuzaPlayer}");
        var view = aPlayers[pVuzaPlayer.aPlayerIdx];
        if (view == aControlPlayer)
            aControlPlayer = null;
        else if (view == aRivalPlayer)
            aRivalPlayer = null;
    }

    /// <summary>Lets the camera, the course and the scene's sounds follow this climber. The player's own end is shown first.</summary>
    public void SetViewPlayer(StagePlayer? pPlayer)
    {
        if (pPlayer is null || mIsShowingGameOver)
            return;
        aVuzaRoom = pPlayer.aVuzaRoom;
        vMap.Load(aVuzaRoom.aMap);
        mIsResetScrollView |= aViewPlayer is not null;
        aViewPlayer = pPlayer;
        mIsUpdateScrollView = true;
        pPlayer.vCharacterAudioSource = vCharacterAudioSource;
        pPlayer.vPlatformAudioSource = vPlatformAudioSource;
        pPlayer.vItemAudioSource = vItemAudioSource;
    }

    private IEnumerator _PreCreatePrefabs()
    {
        bool isTraining = vNetwork.vProtocolType == StageNetwork.ProtocolType.Local;
        if (!isTraining)
            yield return vMap.PreCreatePrefabs();

        for (int i = 0; i < aPlayers.Length; i++)
        {
            while (isTraining && aPlayers[i] is null)
                yield return null;
            aPlayers[i]?.PreCreatePrefabs(pFullPreload: !isTraining);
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
        while (aVuzaProtocol.aGameState < StageProtocol.GameState.AllReady)
            yield return null;

        vUi.ClosePopUp();
        aControlPlayer.ShowControlUi(pIsShowGauge: false, pIsCutscene: false);
        GameManager.main.vAnalytics.LogCharacterUsage(aControlPlayer.aVuzaPlayer.aCharacterSpec);
        vUi.ShowGameMode();
        mIsUpdateScrollView = true;

        var player = aControlPlayer.aVuzaPlayer;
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
            aVuzaRoom!.SetPassingSlow(0, 0);
        mIsUpdateScrollView = false;
        player.StopPlay();
        yield return _UpdateGameOver(player.aGameOverState);
    }

    protected override void OnLateUpdate()
    {
        if (!aVuzaProtocol.aIsPlayStarted || aViewPlayer is null || aTutorialPause)
            return;

        var player = aViewPlayer.aVuzaPlayer;
        if (mIsUpdateScrollView)
        {
            var direction = player.aIsPlayCenterIsDown ? StageView.ScrollDirection.Down : StageView.ScrollDirection.Up;
            vView.UpdateScrollView(aViewPlayer.Transform.Position.Y, direction, mIsResetScrollView);
            mIsResetScrollView = false;
        }

        if (GameManager.main.aGameMode == GameMode.Tutorial)
            vUi.UpdateLapTime(player.aPlayTime);
        else if (GameManager.main.aGameMode == GameMode.TimeAttack)
            vUi.UpdateLapTime(aServerPlayTime);
    }

    private void _OnStartPlay(DateTime pServerStartTime)
    {
        HostTime.Scale = 1;
        aServerStartTime = pServerStartTime;
        mServerTimeDelta = (pServerStartTime - HostTime.UtcNow).TotalMilliseconds;
        Logger.Log($"_OnStartPlay(), mServerTimeDelta = {mServerTimeDelta}");

        foreach (var view in aPlayers)
        {
            view?.vAnimator.SetBool("IsStart", true);
            if (view != aControlPlayer)
                view?.DoChangeOppAlphaMaterial();
        }
    }

    /// <summary>Called once a frame, after the rooms: game time runs as slowly as the slowest pass wants it, and the music with it.</summary>
    public void UpdatePlayTimeScale()
    {
        int scale = VuzaPlayer.cNormalMilliTimeScale;
        foreach (var view in aPlayers)
            foreach (var other in aPlayers)
                if (view is not null && other is not null && view != other)
                {
                    view.aVuzaPlayer.UpdatePassingSlow(other.aVuzaPlayer, vPvpVisibleRange, vPassingSlowCheckRange, aSnapInRange, aSnapDuration);
                    scale = Math.Min(scale, Math.Min(view.aVuzaPlayer.aPassingSlowMilliTimeScale, other.aVuzaPlayer.aPassingSlowMilliTimeScale));
                }
        HostTime.Scale = scale / 1000f;

        float pitch = Math.Max(cMinPitch, HostTime.Scale);
        float target = pitch >= 1 && vUi.IsWarningBgmStatus() ? cWarningPitch : pitch;
        vBgmAudioSource.Pitch = float.Lerp(vBgmAudioSource.Pitch, target, Math.Min(pitch, 1));

        if (scale != VuzaPlayer.cNormalMilliTimeScale)
            aVuzaProtocol.aSlowTime += HostTime.UnscaledDelta;
    }

    /// <summary>Bots may answer what has happened with an emoticon.</summary>
    public void CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType pType)
    {
        foreach (var view in aPlayers)
            if (view is { aVuzaPlayer.aIsBot: true })
                vUi.vEmoticonMgr.CheckInvokeEmoticon(pType, view.aVuzaPlayer, aControlPlayer?.aVuzaPlayer);
    }

    /// <summary>The climbers come in, those on the right from there.</summary>
    public void StartAnimPlay()
    {
        foreach (var view in aPlayers)
        {
            if (view is null)
                continue;
            if (view.vAnimator.Has("IsSpawnRight"))
                view.vAnimator.SetBool("IsSpawnRight", view.Transform.Position.X > 1);
            view.vAnimator.SetTrigger("StartAnim");
        }
    }

    public void StartScreenOff() => startScreen.SetTrigger("Action");

    /// <summary>Orders the ladder of heights.</summary>
    public void CheckHeightSliders()
    {
        mRanking.Clear();
        foreach (var view in aPlayers)
            if (view is not null)
                mRanking.Add(view);
        mRanking.Sort(static (a, b) => b.aVuzaPlayer.aMaxJumpHeight.CompareTo(a.aVuzaPlayer.aMaxJumpHeight));
        for (int i = 0; i < mRanking.Count; i++)
            vUi.ChangeHeightSlideParent(i, i == 0, mRanking[i].aVuzaPlayer.aPlayerIdx);
    }

    /// <summary>To be called only while somebody is there.</summary>
    public void CalculateHeightAverage()
    {
        (aPlayerHeightMin, aPlayerHeightMax) = (int.MaxValue, int.MinValue);
        long sum = 0;
        int count = 0;
        foreach (var view in aPlayers)
        {
            if (view is null)
                continue;
            int y = view.aVuzaObject.aCoordY;
            (aPlayerHeightMin, aPlayerHeightMax) = (Math.Min(aPlayerHeightMin, y), Math.Max(aPlayerHeightMax, y));
            sum += y;
            count++;
        }
        aPlayerHeightAverage = (int)(sum / count);
    }

    public void ShowHeightSliders(bool pIsShow)
    {
        foreach (var view in aPlayers)
            view?.aHeightSlider?.ShowHeightSlider(pIsShow);
    }

    public void ShowIndicators(bool pIsShow)
    {
        foreach (var view in aPlayers)
            view?.aIndicator?.ShowIndicator(pIsShow);
    }

    public void PlayItemCaptureSound(VuzaMapItemType pVuzaMapItemType, StagePlayer? pPlayer)
    {
        if (pPlayer is null)
            Logger.LogError("!!!");
        else
            pPlayer.PlaySoundOneShot(pPlayer.vItemAudioSource, aItemCaptureAudioClips[(int)pVuzaMapItemType]);
    }

    public AudioClip? FindSound(string pSoundKey) => mSoundDictionary.GetValueOrDefault(pSoundKey);

    /// <summary>Clears the view while a skill is shown.</summary>
    public void HideOnSkillObjects(bool pIsHide)
    {
        foreach (var item in vHideOnSkillObjects)
            item.Active = !pIsHide;
    }

    protected override void OnDestroy()
    {
        HostTime.Scale = 1;
        Screen.StaysAwake = false;
    }
}
