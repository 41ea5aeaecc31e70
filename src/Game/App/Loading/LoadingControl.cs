using Climbrace.Game.Lobby;
using static Climbrace.Game.App.GameLatency;

namespace Climbrace.Game.App;

/// <summary>
/// Runs the loading scene: checks, consents, data sheets and login, then the lobby or the first tutorial match. A step
/// that fails never completes; it shows a box that quits.
/// </summary>
public sealed partial class LoadingControl : Component
{
    public Slider vLoadingSlider = null!;

    /// <summary>Seconds that <see cref="UpdateLoginSlider"/> takes to fill the bar, before its own allowance.</summary>
    public float vLoadingDelay = 1.5f;

    public Key vBackButtonKeyCode1 = Key.Backspace;
    public Key vBackButtonKeyCode2 = Key.Escape;

    private static GameManager aManager => GameManager.main;

    // The last progress report: the index of the finished job, and the job count.
    private int mCurSlidingLevel;
    private int mMaxSlidingLevel;

    protected override void OnCreate() =>
        this.CheckLinks([vLoadingSlider, vLoginPopUpObject, vLoginSpinner, vClauseAgreePopup, vPushStateInfo]);

    protected override void OnStart()
    {
        SoundManager.main?.PlayBgm(Resources.Load<AudioClip>("Sounds0/BGM_LOADING"), pIsReset: false);
        LobbyNoticePopup.sMustShow = true;
        Run(_Load());
    }

    protected override void OnUpdate()
    {
        bool hasPopup = PopUpManager.main?.PeekItem() is not null;
        bool isAwaitingPlayer = hasPopup || vLoginPopUpObject.Active || vClauseAgreePopup.Object.Active;
        Screen.MaySkipFrames = !isAwaitingPlayer;

        // An open popup takes the key itself.
        if (aManager.Object.ActiveInHierarchy && !hasPopup
            && (Input.IsReleased(vBackButtonKeyCode1) || Input.IsReleased(vBackButtonKeyCode2)))
            QuitGame();
    }

    protected override void OnDestroy() => Screen.MaySkipFrames = false;

    public void QuitGame()
    {
        Logger.Log($"QuitGame - {this}");
        aManager.QuitApp(0);
    }

    /// <summary>Eases the bar towards the reported progress; the further along, the faster it catches up.</summary>
    public IEnumerator UpdateLoadingSliderByDataTable()
    {
        mCurSlidingLevel = 0;
        mMaxSlidingLevel = 0;
        vLoadingSlider.Value = 0;
        vLoadingSlider.Object.Active = true;
        while (vLoadingSlider.Value < 1)
        {
            yield return null;
            float target = mMaxSlidingLevel > 0 ? (float)mCurSlidingLevel / mMaxSlidingLevel : 0;
            if (vLoadingSlider.Value < target)
                vLoadingSlider.Value = float.Lerp(vLoadingSlider.Value, target, target);
        }
    }

    /// <summary>Moves the bar by elapsed time, until the login succeeds or its allowance ends.</summary>
    public IEnumerator UpdateLoginSlider()
    {
        const float allowanceSeconds = 2.5f;
        double start = HostTime.RealSinceStart;
        vLoadingDelay += allowanceSeconds;
        while (!aManager.aIsAuthenticated && HostTime.RealSinceStart - start < allowanceSeconds)
        {
            yield return null;
            vLoadingSlider.Value = (float)(HostTime.RealSinceStart - start) / vLoadingDelay;
        }
    }

    /// <summary>Builds the prototypes of the lobby's stages, except the tutorial's, and of its ranking menu.</summary>
    public static void PreLoadResources()
    {
        foreach (var map in VuzaMapSpecTable.get.aSpecs.Skip(1))
            AssetManager.get.Load<SceneObject>(map.aLobbyStageKey);
        Resources.Load<SceneObject>("Prefabs0/Ranking/MenuRanking");
    }

    private IEnumerator _Load()
    {
        aManager.Object.Active = true;
        yield return null;

        yield return _Measure(ELATENCY_TYPE.DOWNLOAD_MAINTENANCE, _Await(aManager.vPatchMgr.CheckMaintenanceInfo));
        yield return _Await(aManager.vPatchMgr.CheckVersionInfo);
        yield return CheckKoreanClausePopup();
        if (!aManager.vDuduPlus.IsCheckGDPR())
            yield return _Measure(ELATENCY_TYPE.CALL_GDPR, _CheckGDPRCountry());
        yield return _Measure(ELATENCY_TYPE.LOAD_TABLE, _LoadDataTables());
        yield return _LogIn();

        SoundManager.main?.LoadPreLoadingSounds();
        aManager.SavePlay(); // a crash must not bring back the story or the consent questions
        yield return null;
        _EnterGame();
    }

    private IEnumerator _LoadDataTables()
    {
        aManager.vFyber.vNetwork.SetGdprConsent(true);
        Run(UpdateLoadingSliderByDataTable());
        yield return _Await(done => aManager.vPatchMgr.StartLoadDataTable((index, count) =>
        {
            mCurSlidingLevel = index;
            mMaxSlidingLevel = count;
            if (index < count)
                return;

            // A damaged sheet can load and still lack a row that the player model needs.
            if (GamePatchManager.LoadDataTable(new("the player model", aManager.OnDataTableLoaded)))
                done();
            else
                GamePatchManager.NoticeErrorAppQuit();
        }));
    }

    private void _EnterGame()
    {
        aManager.vDuduPlus.aLoginFailuerAction = null;
        aManager.vGameAlarm.RecvAlarm(SystemNoticeAlarm.NewInstance(LocalizingTable.get.GetLocalizingText("Ui_Welcome")));
        var user = aManager.vUserData;
        if (user.aUnRegist >= 1)
        {
            CommonPopup.Alert("PopupUnRegist_Login_Warn", QuitGame, UIPopupImageList.NONE);
            return;
        }

        aManager.vAnalytics.LogDayCount();
        if (user.IsFirstTutorial())
        {
            // The battle scene shows no notices, so the welcome would appear only over the first result.
            aManager.vGameAlarm.FlushAlarm(GameAlarm.ALARM_TYPE.System_Message);
            aManager.aGameLatency.SetStart(ELATENCY_TYPE.SWITCH_LOADING_TO_TUTORIAL_STAGE);
            user.SetPlayerVuzaMap(VuzaMapSpecTable.get.GetSpecByIdx(0), pIsFriendMatch: false);
            aManager.LoadStage();
        }
        else
        {
            aManager.aGameLatency.SetStart(ELATENCY_TYPE.SWITCH_LOADING_TO_LOBBY);
            aManager.LoadLobby();
        }
    }

    /// <summary>Starts a step and waits until it calls back.</summary>
    private static IEnumerator _Await(Action<Action> pStep)
    {
        bool isDone = false;
        pStep(() => isDone = true);
        while (!isDone)
            yield return null;
    }

    private static IEnumerator _Measure(ELATENCY_TYPE pType, IEnumerator pStep)
    {
        aManager.aGameLatency.SetStart(pType);
        yield return pStep;
        aManager.aGameLatency.SetEnd(pType);
    }
}
