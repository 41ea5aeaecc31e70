using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.App;

/// <summary>The root of the client.</summary>
public sealed partial class GameManager : Component
{
    /// <summary>The save version, and the application version when the real one is unreadable.</summary>
    public const int cGameVersionValue = 2017041200;

    public GamePatchManager vPatchMgr = null!;
    public GameUserData vUserData = null!;
    public GameShopData vGameShopData = null!;
    public GameHttpNetwork vHttpNetwork = null!;
    public GameLogger vLogger = null!;
    public GameDuduPlus vDuduPlus = null!;
    public GamePlatform vGamePlatform = null!;
    public GameAlarm vGameAlarm = null!;
    public GameAnalytics vAnalytics = null!;
    public TutorialManager vTutorialMgr = null!;

    public string vLoadingSceneName = "Loading";
    public string vBattleLobbySceneName = "BattleLobby";
    public string vBattleStageSceneName = "BattleStage";
    public string vBattleMatchingSceneName = "Matching";

    /// <summary>Switches of test builds, which the battle scene hands on to the race.</summary>
    public bool vIsTestBarrierOn;
    public bool vIsTestNoPlatform;
    public bool vIsTestShowTestObjects;

    private static readonly Global<GameManager?> sMain = new();

    public static GameManager main => sMain.Value!;

    /// <summary>Which variant of the course and the characters is in force; 0 until a stage asks for another.</summary>
    public int aBalanceNo { get; private set; }

    public bool aIsApplicationPaused { get; set; }

    public GamePhase aGamePhase { get; private set; }
    public GameMode aGameMode { get; private set; }
    public MatchMode aMatchMode { get; set; }
    public bool aFriendMatch { get; private set; }
    public string aFriendMatchTargetDuduId { get; private set; } = "";

    /// <summary>What a screen with a tip loads beneath itself.</summary>
    public string aNextSceneName { get; private set; } = "";

    /// <summary>The account by which all servers know the player.</summary>
    public string aAccountGuid => mPPFAccount.GetAccountGuid();

    public string aAccountPrefPrefix => mPPFAccount.GetAccountPrefPrefix();

    /// <summary>The version without its dots: 1.0.7 is 107.</summary>
    public int aAppVersion { get; private set; }

    public IGameNetworkProtocol aNetworkProtocol => vHttpNetwork;
    public GameLatency aGameLatency { get; } = new();

    /// <summary>Whether the player wants effects in the race.</summary>
    public bool aIsEffectOn { get; private set; }

    private readonly PPFAccount mPPFAccount = new();
    private DateTime mLastPauseTime;

    protected override void OnCreate()
    {
        if (!sMain.Claim(this))
            return;
        SimHost.main = new GameSimHost();
        aIsEffectOn = mPPFAccount.GetEffectOption() > 0;
        aAppVersion = _GetAppVersion();
        Scenes.Loaded += _OnSceneLoaded;
        WindowBackdrop.Sky = new("Backdrop");
        WindowBackdrop.Sky.SetTexture("_sky0", Ui.SpriteAt("Block/Sky_Day"));
    }

    protected override void OnDestroy() => Scenes.Loaded -= _OnSceneLoaded;

    public void SetAccountGuid(string pAccountGuid) => mPPFAccount.SetAccountGuid(pAccountGuid);

    public void SetGamePhase(GamePhase pGamePhase) => aGamePhase = pGamePhase;

    public void SetFriendMatch(bool pIsFriendMatch, string pTargetDuduId)
    {
        aFriendMatch = pIsFriendMatch;
        aFriendMatchTargetDuduId = pTargetDuduId;
    }

    public void SetEffectOption(bool pIsOn)
    {
        aIsEffectOn = pIsOn;
        mPPFAccount.SetEffectOption(pIsOn ? 1 : 0);
    }

    public void SetGameMode(GameMode pGameMode)
    {
        aGameMode = pGameMode;
        mPPFAccount.SetGameMode($"{pGameMode}");
    }

    /// <summary>To the battle scene, which is loaded beneath a tip.</summary>
    public void LoadStage()
    {
        aNextSceneName = vBattleStageSceneName;
        Scenes.Load("GameTip");
    }

    /// <summary>Back from a match. Until there is a lobby, the first scene takes its place.</summary>
    public void QuitToLobby(bool pIsCompletedStage)
    {
        Logger.Log($"QuitToLobby - completedStage - {pIsCompletedStage} - {this}");
        Scenes.Load(vBattleMatchingSceneName);
    }

    /// <summary>Something has gone wrong for good: the client begins anew.</summary>
    public void RestartLoading()
    {
        Logger.LogWarning("RestartLoading");
        aIsAuthenticated = false;
        Scenes.Load(vLoadingSceneName);
    }

    /// <param name="pDelay">Seconds of real time; 0 quits in this frame.</param>
    public void QuitApp(float pDelay) => Run(_QuitApp(pDelay));

    /// <summary>Reloads the battle scene directly, without a loading tip.</summary>
    public void RetryGame()
    {
        aGamePhase = GamePhase.RetryGame;
        Scenes.Load(vBattleStageSceneName);
    }

    public void SavePlay() => Preferences.Flush();

    public void ResetPlay() => Logger.Log("ResetPlay()");

    /// <summary>To the scene that shows how the match ended.</summary>
    public void LoadPVPResult()
    {
        aGamePhase = GamePhase.EndGame;
        Scenes.Load(vBattleMatchingSceneName);
    }

    protected override void OnAppPause(bool paused)
    {
        // The time first: the stage socket's thread may ask in between.
        if (paused)
            mLastPauseTime = HostTime.LocalNow;
        aIsApplicationPaused = paused;
    }

    /// <summary>Whether the application has been in the background for at least so long. Any thread may ask.</summary>
    public bool IsAppInBackground(int pTotalSec) => aIsApplicationPaused && (HostTime.LocalNow - mLastPauseTime).TotalSeconds >= pTotalSec;

    /// <summary>Reads the tables that depend on the balance again. Characters link to skills, so they come last.</summary>
    public void LoadBalance(int pBalanceNo)
    {
        if (pBalanceNo == aBalanceNo)
            return;

        aBalanceNo = pBalanceNo;
        VuzaMapSpecTable.get.Load();
        VuzaSkillSpecTable.get.LoadBalance(pBalanceNo);
        VuzaCharacterSpecTable.get.LoadBalance(pBalanceNo);
        vUserData.OnLoadBalance();
    }

    private static IEnumerator _QuitApp(float pDelay)
    {
        if (pDelay > 0)
            yield return new WaitReal(pDelay);
        Device.Quit();
    }

    private static int _GetAppVersion()
    {
        if (int.TryParse(Device.AppVersion.Replace(".", ""), out int version))
            return version;
        Logger.LogError($"the application version is not a number: {Device.AppVersion}");
        return cGameVersionValue;
    }

    private void _OnSceneLoaded(string pSceneName) => InlineNotice.SceneLoaded();
}
