/*
 * Turns the lobby server's socket events into state that screens read and into calls to the
 * delegates they set. InitNetwork is handed to the socket component as its binding callback and
 * ties each event name to a handler. Handlers store what arrived before they invoke a delegate, so
 * a subscriber that gets no arguments can read the fresh properties. isWaitingMatch, which the
 * request methods check before queueing, follows the match events handled here. Friend invitations
 * need no subscriber: they end in an alarm for the player or in an automatic refusal.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.Match;
using Climbrace.Game.Matching;
using Climbrace.Game.Social;
using Climbrace.Game.Tutorial;
using static Climbrace.Game.Matching.MatchingUserInfo;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.LobbyNet;

// The lobby server's events. A handler throws for a missing key, and the socket component logs that.
public sealed partial class GameSocketNetwork
{
    /// <summary>
    /// Values count up from the first, so INVALID_LUMOID is 100003 and CANNOT_REQUEST_MATCH is
    /// 100004.
    /// </summary>
    public enum ERRCODE { INVALID_USERINFO = 100001, LOCK_CHARACTER, INVALID_LUMOID, CANNOT_REQUEST_MATCH }

    private const int cInlineNoticeMinutes = 1;

    /// <summary>The stage server and the room of the last match that was announced.</summary>
    public string vStageServerIP { get; private set; } = "";
    public int vStageServerPort { get; private set; }
    public string vRoomId { get; private set; } = "";

    /// <summary>The profile of the last opponent or invited friend, as JSON.</summary>
    public string vOtherInfo { get; set; } = "";

    /// <summary>The last match result, as JSON.</summary>
    public string vResultInfo { get; internal set; } = "";

    /// <summary>
    /// Gets the raw payload, which is null when the event carried none.
    /// </summary>
    public Action<JsonObject?>? aOnWaitMatchDelegate { get; set; }
    public Action? aOnCancelMatchDelegate { get; set; }
    public Action? aOnMatchInfoDelegate { get; set; }

    /// <summary>
    /// May run more than once for the same match. A match's scenes replace the default until the player leaves for the
    /// lobby.
    /// </summary>
    public Action? aOnResultInfoDelegate { get; set; } = PVPLobbyMgr.OnResultInfo;

    public Action? aOnRecvAddFriendDelegate { get; set; }
    public Action? aOnRecvAcceptFriendDelegate { get; set; }

    /// <summary>Receives whether the previous match is settled, and the seconds that it may still take.</summary>
    public Action<bool, int>? aOnMatchSessionDelegate { get; set; }

    /// <summary>Runs on the socket's worker thread at the start of each connection attempt.</summary>
    public void InitNetwork()
    {
        var socket = mSocketIOComponent;
        socket.On("open", _ => _Log("open SocketIO"));
        socket.On("connect", _OnConnectNetwork);
        socket.On("disconnect", _OnDisconnectToServer);
        socket.On("close", _ => aOnCloseSocketDelegete?.Invoke());
        socket.On("error", _OnNetworkError);
        socket.On("registered", _OnLogin);
        socket.On("waitmatch", _OnWaitMatch);
        socket.On("cancelmatch", _OnCancelMatch);
        socket.On("matchinfo", _OnMatchInfo);
        socket.On("matchsession", _OnMatchSession);
        // Handlers bound through _On see just the payload and log chosen fields. Those above take
        // the whole event, mostly to log it through the overload that blanks the room id.
        _On("resultinfo", _OnResultInfo);
        _On("matchtarget", _OnMatchTarget);
        _On("addfriend", _OnAddFriend);
        _On("acceptfriend", _OnAcceptFriend);
        _On("connectedalarm", _OnConnectedAlarm);
        _On("connectedfriend", _OnConnectedFriend);
        _On("friendmatch", _OnFriendMatch);
        _On("resultfriendmatch", _OnResultFriendMatch);
        _On("ERRCODE", _OnErrorCode);
        _On("inlinenotice", _OnInlineNotice);
    }

    /// <summary>Sets the opponent of a tutorial match, which the server knows nothing of.</summary>
    public void SetTutorial_OtherInfo(string pOtherInfo) => vOtherInfo = pOtherInfo;

    /// <summary>
    /// A missing payload becomes an empty object, so handlers need no null check and fail at the
    /// first key they require.
    /// </summary>
    private void _On(string pEvent, Action<JsonObject> pHandler) =>
        mSocketIOComponent.On(pEvent, received => pHandler(received.data ?? []));

    /// <summary>
    /// Leaves the login and waiting state alone; the "disconnect" handler is what resets the login
    /// and starts reconnecting.
    /// </summary>
    private void _OnNetworkError(SocketIOEvent pEvent)
    {
        _Log("Network Error - ", pEvent);
        aOnNetworkErrorDelegate?.Invoke();
    }

    /// <summary>
    /// The wait begins with the server's event, not when the request is queued. From here on
    /// Request_Match, Request_AddFriend and new rematch requests are refused until the flag is
    /// cleared.
    /// </summary>
    private void _OnWaitMatch(SocketIOEvent pEvent)
    {
        isWaitingMatch = true;
        _Log("_OnWaitMatch ", pEvent);
        aOnWaitMatchDelegate?.Invoke(pEvent.data);
    }

    private void _OnCancelMatch(SocketIOEvent pEvent)
    {
        isWaitingMatch = false;
        _Log("_OnCancelMatch ", pEvent);
        aOnCancelMatchDelegate?.Invoke();
    }

    private void _OnMatchInfo(SocketIOEvent pEvent)
    {
        isWaitingMatch = false;
        _Log("_OnMatchInfo ", pEvent);
        var data = pEvent.data ?? [];
        // Exactly one colon is accepted: "host:7000" gives "host" and "7000", while "host" alone
        // throws.
        if (data.GetText("stageserver").Split(':') is not [var host, var port])
            throw new JsonException("\"stageserver\" is not an address with a port");
        // Parsed before anything is stored, so a port that is no number throws while the address
        // and room of the previous match are still intact.
        vStageServerPort = int.Parse(port);
        vStageServerIP = host;
        vRoomId = data.GetText("roomid");
        vOtherInfo = data.GetObject("other").ToJsonString();
        // Comes last because subscribers get no arguments and have to read the server, room and
        // opponent from the properties set above.
        aOnMatchInfoDelegate?.Invoke();
    }

    private void _OnResultInfo(JsonObject pData)
    {
        // Reading "endtype" for the log also acts as a check: without it the handler throws before
        // the previous result is overwritten.
        _Log($"_OnResultInfo endType : {pData.GetInt("endtype")}");
        vResultInfo = pData.ToJsonString();
        aOnResultInfoDelegate?.Invoke();
    }

    private void _OnMatchSession(SocketIOEvent pEvent)
    {
        _Log("_OnMatchSession ", pEvent);
        var data = pEvent.data ?? [];
        // With no subscriber the arguments are not evaluated, so missing keys then go unnoticed.
        aOnMatchSessionDelegate?.Invoke(data.GetBool("completed"), data.GetInt("ttl"));
    }

    private void _OnMatchTarget(JsonObject pData)
    {
        var state = (ReMatchingState)pData.GetInt("state");
        // An answer from the player last asked through Request_MatchTarget ends the wait, unless
        // it is itself a Request. Having asked A, a message from B changes nothing here.
        if (pData.GetText("lumoid") == mLastRequestMatchTargetDuduId && state != ReMatchingState.Request)
            isWaitingMatch = false;
        _Log($"_OnMatchTarget Response : {state}");

        var manager = GameManager.main;
        // The matching scene shows the state at once. Elsewhere it is kept on the game manager for
        // a friend match, and otherwise it is just logged.
        if (Scenes.ActiveName == manager.vBattleMatchingSceneName)
            Scenes.FindOfType<MatchingMgr>()?.RematchingResponse(state, pIsFromServer: true);
        else if (manager.aFriendMatch)
            manager.SetFriendMatchMatchingState(state);
    }

    /// <summary>
    /// A subscriber replaces the fallback, so the friend list is not marked outdated here while one
    /// is set.
    /// </summary>
    private void _OnAddFriend(JsonObject pData)
    {
        _Log($"_OnAddFriend lumoid : {pData.GetText("lumoid")}");
        (aOnRecvAddFriendDelegate ?? _MarkFriendListOutdated)();
    }

    private void _OnAcceptFriend(JsonObject pData)
    {
        _Log($"_OnAcceptFriend lumoid : {pData.GetText("lumoid")}");
        (aOnRecvAcceptFriendDelegate ?? _MarkFriendListOutdated)();
    }

    /// <summary>Only the lobby subscribes, so a change during a race would go unnoticed until the next login.</summary>
    private static void _MarkFriendListOutdated() => GameManager.main.vUserData.SetFriendListUpdate(true);

    private static void _OnConnectedAlarm(JsonObject pData)
    {
        string id = pData.GetText("friendid");
        // Requiring vOnline to be false skips unknown ids and friends already marked online, so a
        // repeated event shows no second notice.
        if (GameManager.main.vUserData.GetFriendInfo(id) is { vOnline: false } friend)
        {
            friend.vOnline = true;
            string notice = LocalizingTable.get.FormatLocalizingText(
                "Connected_Friend_Alarm", RichText.PlayerName(friend.vNickname));
            GameManager.main.vGameAlarm.RecvAlarm(SystemNoticeAlarm.NewInstance(notice));
        }
        _Log($"_OnConnectedAlarm friendid : {id}");
    }

    /// <summary>
    /// Marks the friend online without a notice, unlike _OnConnectedAlarm; an alarm for the same
    /// friend after this stays silent as well.
    /// </summary>
    private static void _OnConnectedFriend(JsonObject pData)
    {
        string id = pData.GetText("friendid");
        GameManager.main.vUserData.GetFriendInfo(id)?.vOnline = true;
        _Log($"_OnConnectedFriend friendid : {id}");
    }

    /// <summary>
    /// Refetches the friend table only if it is outdated and the invitation could be shown.
    /// Otherwise the answer would be a refusal whatever the table says, or the table is current
    /// enough to decide at once.
    /// </summary>
    private void _OnFriendMatch(JsonObject pData)
    {
        var manager = GameManager.main;
        string target = pData.GetText("target");
        string profile = pData.GetObject("other").ToJsonString();
        _Log($"_OnFriendMatch targetid : {target}");

        // The sender may have become a friend since the table was fetched.
        if (manager.vUserData.aIsFriendUpdated && _CanShowInvitation())
            manager._Request_FriendList(_ => _AnswerInvitation(target, profile));
        else
            _AnswerInvitation(target, profile);
    }

    /// <summary>
    /// Checks _CanShowInvitation again because the player may have changed scene or opened a popup
    /// during the refetch. A sender who is not in the table with the Following status is refused
    /// too. The refusal, result 1, goes out without asking the player, so the inviter gets an
    /// answer.
    /// </summary>
    private void _AnswerInvitation(string pSender, string pProfile)
    {
        var manager = GameManager.main;
        string following = GameUserFriend.GetRelationStatusString(GameUserFriend.ERELATION_STATUS.Following);
        if (_CanShowInvitation() && manager.vUserData.GetFriendInfo(pSender)?.vRelationStatus == following)
            manager.vGameAlarm.RecvAlarm(RequestFriendMatchAlarm.NewInstance(pSender, pProfile));
        else
            Request_ResultFriendMatch(pSender, cFriendMatchRefuse, manager.vUserData.aPlayerCharacter);
    }

    /// <summary>
    /// The popup test passes when there is no popup manager, no open popup, or the friend list on
    /// top. The pattern "null or FriendListPopup" belongs to that last operand alone, so all the
    /// other conditions must still hold.
    /// </summary>
    private bool _CanShowInvitation()
    {
        var user = GameManager.main.vUserData;
        return !StageProtocol.IsPlayingInRoom()
            && !isWaitingFriendMatch
            && Scenes.ActiveName == GameManager.main.vBattleLobbySceneName
            && (user.IsClearTutorial() || user.GetTutorialClearInfo(TUTORIAL_ID.SELECT_FREE_CHARACTER))
            && PopUpManager.main?.PeekItem() is null or FriendListPopup;
    }

    /// <summary>
    /// The result is 0 for accepted and 1 for refused, and is passed on to the alarm.
    /// isWaitingFriendMatch is not touched here; Request_CancelFriendMatch clears it.
    /// </summary>
    private void _OnResultFriendMatch(JsonObject pData)
    {
        int result = pData.GetInt("result");
        string target = pData.GetText("target");
        string profile = pData.GetObject("other").ToJsonString();
        GameManager.main.vGameAlarm.RecvAlarm(ResultFriendMatchAlarm.NewInstance(target, result, profile));
        _Log($"_OnResultFriendMatch result : {result}");
    }

    private static void _OnErrorCode(JsonObject pData)
    {
        // Works on the JSON text, so the number 100003 parses, while a quoted "100003" keeps its
        // quotes and becomes -1, as does a missing key. This handler therefore does not throw for
        // an absent code.
        int code = int.TryParse(pData["ERRCODE"]?.ToJsonString(), out int number) ? number : -1;
        _Log($"_OnErrorCode : {(ERRCODE)code}");
        // An invalid id or an expired session sends the player back through loading; other codes
        // are only logged.
        if (code is (int)ERRCODE.INVALID_LUMOID or (int)Rules.Protocol.ERRCODE.SESSION_EXPIRED)
            GameManager.main.RestartLoading();
    }

    /// <summary>
    /// The payload is written out and parsed again because the notice takes a JsonElement, not a
    /// JsonObject.
    /// </summary>
    private static void _OnInlineNotice(JsonObject pData) =>
        InlineNotice.AddInlineNotice(JsonElement.Parse(pData.ToJsonString()), cInlineNoticeMinutes);
}
