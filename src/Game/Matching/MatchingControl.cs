using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Matching.MatchingMgr;
using static Climbrace.Game.Matching.MatchingUserInfo;

namespace Climbrace.Game.Matching;

/// <summary>
/// Connects the matching scene to the lobby server and the player model. There is no lobby client after the first
/// tutorial match, because the lobby has not been loaded yet.
/// </summary>
public sealed partial class MatchingControl : Component
{
    // Seconds to wait for the server to confirm that the search has ended.
    private const float cCancelTimeout = 1;

    public MatchingMgr vMatchingMgr = null!;

    /// <summary>Sends and settles nothing. It is also set when the scene is opened directly, outside a game.</summary>
    public bool vIsTest;

    /// <summary>Shown only in test mode.</summary>
    public SceneObject vDevButton = null!;

    /// <summary>
    /// Whether a result was settled since the player last asked for a match. Otherwise the lobby checks for an open
    /// match, which the server may have booked just as the player left.
    /// </summary>
    public bool aIsCompletedStage { get; private set; }

    public PlayerIdentity aOpponent => PlayerIdentity.OfOpponent(mOtherInfo);

    private static GameUserData aUser => GameManager.main.vUserData;

    private JsonObject? aOtherUserInfo => mOtherInfo?.GetObjectOrNull("userInfo");

    private JsonObject? mOtherInfo;

    protected override void OnCreate()
    {
        this.CheckLinks([vMatchingMgr, vDevButton]);
        var manager = GameManager.main;
        vIsTest |= manager.aGamePhase == GamePhase.None;
        vDevButton.Active = vIsTest;
        GameSocketNetwork.main?.aOnMatchInfoDelegate = _OnMatchInfo;
        GameSocketNetwork.main?.aOnResultInfoDelegate = vMatchingMgr.OnMatchCancelled;
        if (vIsTest)
            return;

        GameSocketNetwork.main?.aOnRecvAddFriendDelegate = _OnRecvAddFriend;
        bool isSearch = manager.aGamePhase is GamePhase.NewGame or GamePhase.RetryGame;
        if (isSearch ? manager.aFriendMatch : manager.aGameMode != GameMode.Tutorial)
            _ReadOpponent();
        vMatchingMgr.SetState(isSearch ? MatchingState.Enter : MatchingState.GameEndEvent);
        if (!isSearch)
            manager.SetGamePhase(GamePhase.RetryGame);
    }

    protected override void OnDestroy()
    {
        GameSocketNetwork.main?.aOnMatchInfoDelegate -= _OnMatchInfo;
        GameSocketNetwork.main?.aOnRecvAddFriendDelegate -= _OnRecvAddFriend;
        GameSocketNetwork.main?.aOnResultInfoDelegate -= vMatchingMgr.OnMatchCancelled;
        GameSocketNetwork.main?.aOnCancelMatchDelegate = null;
    }

    public void OnMatchingEnter()
    {
        if (vIsTest)
            return;
        aIsCompletedStage = false;
        GameSocketNetwork.main?.aOnNetworkErrorDelegate = null;
        vMatchingMgr.SetState(MatchingState.Find);
    }

    public void OnRequestMatching()
    {
        if (vIsTest)
            return;
        aIsCompletedStage = false;
        GameSocketNetwork.main?.Request_Match(aUser.aPlayerCharacter, aUser.aPVPChannel, MatchMode.PvP);
    }

    /// <summary>Tells the opponent the player's choice. A bot's answer is made locally instead.</summary>
    public void OnRequestMatchingTarget(ReMatchingState pState)
    {
        if (vIsTest || IsBot())
            return;
        if (pState == ReMatchingState.Request)
            aIsCompletedStage = false;
        var manager = GameManager.main;
        if (manager.aFriendMatch)
            manager.vAnalytics.LogFriendMatch();
        GameSocketNetwork.main?.Request_MatchTarget(
            aUser.aPlayerCharacter, aUser.aPVPChannel, manager.aFriendMatch, GetOtherDuduId(), pState);
    }

    public void OnStageEnter()
    {
        if (vIsTest)
            return;
        GameManager.main.SetFriendMatchMatchingState(ReMatchingState.Idle); // the next answer is about a rematch
        GameManager.main.LoadStage();
    }

    /// <summary>Cancels the search, if any, and returns to the lobby.</summary>
    public IEnumerator OnMatchingExit()
    {
        if (vIsTest)
            yield break;
        var lobby = GameSocketNetwork.main;
        lobby?.aOnMatchInfoDelegate = null;
        lobby?.aOnRecvAddFriendDelegate = null;
        if (lobby is { aIsSocketConnected: true })
        {
            bool isCancelled = false;
            lobby.aOnCancelMatchDelegate = () => isCancelled = true;
            lobby.Request_Cancel_Match();
            for (float elapsed = 0; !isCancelled && elapsed <= cCancelTimeout; elapsed += HostTime.UnscaledDelta)
                yield return null;
        }
        GameManager.main.QuitToLobby(aIsCompletedStage);
    }

    /// <summary>Makes a tutorial bot the opponent.</summary>
    /// <param name="pOffset">0 for the bot of the next tutorial match, -1 for the one that was just beaten.</param>
    public void CreateTutorialBotInfo(int pOffset = 0)
    {
        var bot = GameManager.main.vTutorialMgr.GetTutorialOpponent(pOffset);
        mOtherInfo = new()
        {
            ["lumoid"] = "bot_032",
            ["userInfo"] = new JsonObject
            {
                ["char_selection"] = bot.aCharacterNo,
                ["nickname"] = bot.aNickname,
                ["country"] = "",
                ["platform"] = "BOT",
                ["platform_id"] = "",
                ["profile_image_url"] = "",
                ["jump_record"] = bot.aJumpRecord,
            },
        };
        GameSocketNetwork.main?.SetTutorial_OtherInfo(mOtherInfo.ToJsonString());
    }

    public string GetOtherDuduId() => mOtherInfo?["lumoid"]?.ToString() ?? "";

    public bool IsFriend() => aUser.GetFriendInfo(GetOtherDuduId()) is not null;

    /// <summary>Whether the opponent replays recorded jumps, and so never answers over the network.</summary>
    public bool IsBot() => aOtherUserInfo?.ContainsKey("jump_record") == true;

    public bool IsOtherPlayerBot() => aOpponent.aPlatformType == GamePlatformProtocol.PLATFORM_TYPE.BOT;

    public int GetOtherCompetitionGrade() => _GetOtherNumber("competition_grade");

    /// <summary>Null until the opponent is known.</summary>
    public VuzaCharacter? GetOtherCharacter()
    {
        if (vIsTest)
            return aUser.aPlayerCharacter;
        if (aOtherUserInfo is null)
            return null;

        var character = VuzaCharacter.NewIntance(_GetOtherNumber("char_selection"));
        character.Bind(
            _GetOtherNumber("jump_factor"), _GetOtherNumber("spring_factor"), _GetOtherNumber("skillA_factor"),
            _GetOtherNumber("skillB_factor"), _GetOtherNumber("delay_factor"), _GetOtherNumber("acc_necklace"),
            _GetOtherNumber("acc_left_ring"), _GetOtherNumber("acc_right_ring"));
        return character;
    }

    /// <summary>Each player's stake. A friend match borrows a map, but not its stake.</summary>
    public int GetBetGold() => GameManager.main.aFriendMatch ? 0 : aUser.aStageVuzaMapSpec.aBettingPrice;

    /// <summary>The stakes of both players together.</summary>
    public int GetBetGoldResult() => 2 * GetBetGold();

    public string GetBetGoldStr() => $"{GetBetGoldResult():0,0}";

    /// <summary>The winner's prize after the fee.</summary>
    public int GetRewardGold() => GameManager.main.aFriendMatch ? 0 : aUser.aStageVuzaMapSpec.aWinnerGold;

    /// <summary>The sender may be the opponent, who has left and now asks to stay in touch.</summary>
    private void _OnRecvAddFriend()
    {
        aUser.SetFriendListUpdate(true);
        if (vMatchingMgr.matchingState == MatchingState.Rematch)
            GameManager.main._Request_FriendList(_ => vMatchingMgr.Alive()?.OnRecvAddFriend());
    }

    private void _OnMatchInfo()
    {
        _ReadOpponent();
        vMatchingMgr.SetState(MatchingState.Matched);
    }

    private void _ReadOpponent() => mOtherInfo = Json.ParseObject(GameSocketNetwork.main?.vOtherInfo ?? "");

    private int _GetOtherNumber(string pKey) => aOtherUserInfo?.GetInt(pKey, defaultValue: 0) ?? 0;
}
