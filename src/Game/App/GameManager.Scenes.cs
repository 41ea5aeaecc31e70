using System.Text.Json.Nodes;
using Climbrace.Game.Lobby;
using Climbrace.Game.LobbyNet;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.App;

// Scene switches. A tip scene loads the next scene beneath itself.
public sealed partial class GameManager
{
    private const string cGameTipSceneName = "GameTip";
    private const string cMatchReadyTipSceneName = "MatchReadyTip";

    public string vLoadingSceneName = "Loading";
    public string vBattleLobbySceneName = "BattleLobby";
    public string vBattleStageSceneName = "BattleStage";
    public string vBattleMatchingSceneName = "Matching";

    public GamePhase aGamePhase { get; private set; }

    /// <summary>The scene that the tip scene loads.</summary>
    public string aNextSceneName { get; private set; } = "";

    /// <summary>Whether the last return to the lobby followed a completed stage.</summary>
    public bool aIsCompletedStage { get; set; }

    private bool mIsRestarting;

    public void SetGamePhase(GamePhase pGamePhase) => aGamePhase = pGamePhase;

    public void LoadLobby() => _LoadBeneath(cGameTipSceneName, vBattleLobbySceneName);

    public void LoadStage()
    {
        bool showsBothPlayers = vUserData.aPVPChannel != 0 && aMatchMode != MatchMode.Ranking;
        _LoadBeneath(showsBothPlayers ? cMatchReadyTipSceneName : cGameTipSceneName, vBattleStageSceneName);
    }

    /// <summary>Opens the matching scene to find an opponent.</summary>
    public void StartGame() => _Load(GamePhase.NewGame, vBattleMatchingSceneName);

    /// <summary>Loads the matching scene for a race against this friend, whose profile is given as JSON.</summary>
    public void StartFriendMatch(string pTargetDuduId, string pProfile)
    {
        GameSocketNetwork.main?.vOtherInfo = pProfile;
        vUserData.SetPlayerVuzaMap(vUserData.aFriendMatchVuzaMapSpec, pIsFriendMatch: true);
        SetFriendMatch(pIsFriendMatch: true, pTargetDuduId);
        StartGame();
    }

    /// <summary>Reloads the battle scene directly, without a loading tip.</summary>
    public void RetryGame() => _Load(GamePhase.RetryGame, vBattleStageSceneName);

    /// <summary>Opens the matching scene to show the result of the match.</summary>
    public void LoadPVPResult() => _Load(GamePhase.EndGame, vBattleMatchingSceneName);

    /// <summary>Refreshes the player from the server and returns to the lobby.</summary>
    public void QuitToLobby(bool pIsCompletedStage)
    {
        Logger.Log($"QuitToLobby - completedStage - {pIsCompletedStage} - {this}");
        aIsCompletedStage = pIsCompletedStage;
        vFyber.DestroyBanner(); // after a league race, no result screen has removed the banner
        GameSocketNetwork.main?.aOnResultInfoDelegate = PVPLobbyMgr.OnResultInfo; // the reply below may be older
        aNetworkProtocol.Request_UserInfo((error, reply) =>
        {
            if (error == cERROR_SUCCESS && TryApply(_ReturnToLobby, reply))
                return;
            Logger.Log("QuitToLobby - Request_UserInfo - err - restartloading");
            RestartLoading();
        });
    }

    /// <summary>Ends the session and starts over at the loading scene, which brings a new root.</summary>
    public void RestartLoading()
    {
        Logger.LogWarning("<color=red>RestartLoading !!!!!!!!!!!!!!!!!!!!!!!!!!</color>");
        vLocalNotificationMgr.CancelNotification();
        vLocalNotificationMgr.aIsRecvPacket = false;
        mIsRestarting = true;
        aIsAuthenticated = false;
        vGamePlatform.DetachRegisteredPlatforms();
        DestroyGameSocketNetwork();
        Scenes.Load(vLoadingSceneName);
    }

    // Called by the next root rather than by RestartLoading, so that the departing scene still finds a root.
    private void _Retire()
    {
        Scenes.Loaded -= _OnSceneLoaded;
        Object.Active = false;
        Scenes.Destroy(Object);
        sMain.Value = null;
    }

    private void _OnSceneLoaded(string pSceneName)
    {
        if (Object.Active)
            vAnalytics.LogScreen(pSceneName);
        InlineNotice.SceneLoaded(pSceneName);
    }

    private void _ReturnToLobby(JsonObject pUserInfo)
    {
        if (_IsNewDay(pUserInfo))
        {
            _Relogin();
            return;
        }

        vUserData.SetServerUserData(pUserInfo);
        vUserData.SetRewardData(pUserInfo);
        vUserData.OnRecvChannelData(pUserInfo.GetObject("channel"));
        GameSocketNetwork.main?.Request_ConnectedFriends();
        LoadLobby();
    }

    private void _Load(GamePhase pGamePhase, string pSceneName)
    {
        aGamePhase = pGamePhase;
        Scenes.Load(pSceneName);
    }

    private void _LoadBeneath(string pTipSceneName, string pSceneName)
    {
        aNextSceneName = pSceneName;
        Scenes.Load(pTipSceneName);
    }
}
