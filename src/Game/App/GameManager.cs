using Climbrace.Game.Lobby;
using Climbrace.Game.Matching;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.App;

/// <summary>The root of the client: it holds the long-lived managers and the state that all scenes share.</summary>
public sealed partial class GameManager : Component
{
    /// <summary>The save version, and the application version when the real one is unreadable.</summary>
    public const int cGameVersionValue = 2017041200;

    public GameAnalytics vAnalytics = null!;
    public GameUserData vUserData = null!;
    public GameHttpNetwork vHttpNetwork = null!;
    public GameDuduPlus vDuduPlus = null!;
    public GameLogger vLogger = null!;
    public GameFyber vFyber = null!;
    public GameDodoRuva vDodoRuva = null!;
    public GameCenter vGameCenter = null!;
    public GamePlatform vGamePlatform = null!;
    public GameAlarm vGameAlarm = null!;
    public GameShopData vGameShopData = null!;
    public LocalNotificationMgr vLocalNotificationMgr = null!;
    public TutorialManager vTutorialMgr = null!;
    public GamePatchManager vPatchMgr = null!;

    // Switches of test builds, which the battle scene passes on to the race.
    public bool vIsTestBarrierOn;
    public bool vIsTestNoPlatform;
    public bool vIsTestShowTestObjects;

    private static readonly Global<GameManager?> sMain = new();

    public static GameManager main => sMain.Value!;

    public IGameNetworkProtocol aNetworkProtocol => vHttpNetwork;
    public GameLatency aGameLatency { get; } = new();
    public bool aIsReviewServer => vHttpNetwork.vConnectionServer == GameHttpNetwork.ConnectionServer.PVPReview;

    /// <summary>The version without its dots: 1.0.7 is 107.</summary>
    public int aAppVersion { get; private set; }

    /// <summary>The variant of the course and character tables in use; 0 until a stage asks for another.</summary>
    public int aBalanceNo { get; private set; }

    public MatchMode aMatchMode { get; set; }
    public bool aFriendMatch { get; private set; }
    public string aFriendMatchTargetDuduId { get; private set; } = "";

    /// <summary>The friend's last answer to a rematch.</summary>
    public MatchingUserInfo.ReMatchingState aFriendMatchMatchingState { get; private set; }

    /// <summary>The menu that the lobby opens on arrival.</summary>
    public PvpButton.PvpButtonType aStartMenu { get; private set; } = PvpButton.PvpButtonType.Matching;

    /// <summary>The lobby menu that an offer after a lost match leads to.</summary>
    public PvpButton.PvpButtonType aLoseOffer { get; private set; } = PvpButton.PvpButtonType.Matching;

    protected override void OnCreate()
    {
        this.CheckLinks([
            vAnalytics, vUserData, vHttpNetwork, vDuduPlus, vLogger, vFyber, vGamePlatform, vGameAlarm, vGameShopData,
            vDodoRuva, vGameCenter, vLocalNotificationMgr, vTutorialMgr, vPatchMgr]);
        if (sMain.Value is { mIsRestarting: true } previous)
            previous._Retire();
        if (!sMain.Claim(this))
            return;

        SimHost.main = new GameSimHost();
        LoadPlay(pAccountGuid: null);
        aAppVersion = _GetAppVersion();
        vFyber.Init();
        Scenes.Loaded += _OnSceneLoaded;

        // The loading scene activates this root in its first step, and player data and analytics after the sheets.
        if (Scenes.ActiveName == vLoadingSceneName)
        {
            vUserData.Object.Active = false;
            vAnalytics.Object.Active = false;
            Object.Active = false;
        }
    }

    protected override void OnStart()
    {
        aNetworkProtocol.InitNetwork();
        vDuduPlus.Init();
    }

    protected override void OnDestroy() => Scenes.Loaded -= _OnSceneLoaded;

    public void OnDataTableLoaded()
    {
        vUserData.Object.Active = true;
        vAnalytics.Object.Active = true;
        vAnalytics.StartSession();
    }

    public void SetFriendMatch(bool pIsFriendMatch, string pTargetDuduId)
    {
        aFriendMatch = pIsFriendMatch;
        aFriendMatchTargetDuduId = pTargetDuduId;
    }

    public void SetFriendMatchMatchingState(MatchingUserInfo.ReMatchingState pState) => aFriendMatchMatchingState = pState;

    public void SetStartMenu(PvpButton.PvpButtonType pMenu) => aStartMenu = pMenu;

    public void SetLoseOffer(PvpButton.PvpButtonType pMenu) => aLoseOffer = pMenu;

    /// <summary>Reloads the tables that depend on the balance. Characters link to skills, so they come last.</summary>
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

    private static int _GetAppVersion()
    {
        if (int.TryParse(Device.AppVersion.Replace(".", ""), out int version))
            return version;
        Logger.LogError($"the application version is not a number: {Device.AppVersion}");
        return cGameVersionValue;
    }
}
