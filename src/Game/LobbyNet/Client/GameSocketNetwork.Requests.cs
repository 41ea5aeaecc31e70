using Climbrace.Game.App;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Matching.MatchingUserInfo;

namespace Climbrace.Game.LobbyNet;

// The requests to the lobby server. One that is refused here queues nothing and reports nothing.
public sealed partial class GameSocketNetwork
{
    /// <summary>The values of "result" in the answer to an invitation.</summary>
    public const int cFriendMatchAccept = 0, cFriendMatchRefuse = 1;

    /// <summary>Whether a search is waiting on the server.</summary>
    public bool isWaitingMatch { get; private set; }

    /// <summary>Whether this player has invited a friend and waits for the answer.</summary>
    public bool isWaitingFriendMatch { get; private set; }

    private string mLastRequestMatchTargetDuduId = "";

    public void Request_Login(string pLoginId)
    {
        var user = GameManager.main.vUserData;
        _EnQueue("connectlumoid", new()
        {
            ["lumoid"] = pLoginId,
            ["char_selection"] = user.GetUnlockedCharacterRandom()?.aCharNumber ?? 0,
            ["sessionid"] = user.aSessionId,
        });
    }

    /// <param name="pChannel">-1, for no channel, is sent as 0.</param>
    public void Request_Match(VuzaCharacter pCharacter, int pChannel, MatchMode pMatchMode)
    {
        if (StageProtocol.IsPlayingInRoom() || isWaitingMatch)
            return;
        _EnQueue("match", new()
        {
            ["char_selection"] = pCharacter.aCharNumber,
            ["channel"] = Math.Max(pChannel, 0),
            ["friendmatch"] = false,
            ["match_mode"] = (int)pMatchMode,
        });
        GameManager.main.aMatchMode = pMatchMode;
    }

    /// <summary>Tells the last opponent, or an invited friend, whether this player wants to race.</summary>
    public void Request_MatchTarget(
        VuzaCharacter pCharacter, int pChannel, bool pIsFriendMatch, string pTargetId, ReMatchingState pState)
    {
        if (StageProtocol.IsPlayingInRoom() || (pState == ReMatchingState.Request && isWaitingMatch))
            return;
        _EnQueue("matchtarget", new()
        {
            ["target"] = pTargetId,
            ["char_selection"] = pCharacter.aCharNumber,
            ["channel"] = Math.Max(pChannel, 0),
            ["friendmatch"] = pIsFriendMatch,
            ["match_mode"] = (int)MatchMode.PvPTarget,
            ["state"] = (int)pState,
        });
        mLastRequestMatchTargetDuduId = pTargetId;
        GameManager.main.aMatchMode = MatchMode.PvPTarget;
    }

    public void Request_Cancel_Match()
    {
        if (!StageProtocol.IsPlayingInRoom())
            _EnQueue("cancelmatch");
    }

    /// <summary>Notifies the target of a friend request that the game server has accepted.</summary>
    public void Request_AddFriend(string pTargetId, int pIsMatching)
    {
        if (!StageProtocol.IsPlayingInRoom() && !isWaitingMatch)
            _EnQueue("addfriend", new() { ["target"] = pTargetId, ["ismatching"] = pIsMatching });
    }

    /// <summary>Notifies the target that the friendship was accepted or removed on the game server.</summary>
    public void Request_AcceptFriend(string pTargetId) => _EnQueue("acceptfriend", new() { ["target"] = pTargetId });

    public void Request_FriendMatch(string pTargetId, VuzaCharacter pCharacter)
    {
        if (StageProtocol.IsPlayingInRoom() || isWaitingFriendMatch)
            return;
        isWaitingFriendMatch = true;
        _EnQueue("friendmatch", new() { ["target"] = pTargetId, ["char_selection"] = pCharacter.aCharNumber });
    }

    /// <summary>Stops waiting for the invited friend. The server is not told.</summary>
    public void Request_CancelFriendMatch() => isWaitingFriendMatch = false;

    public void Request_ResultFriendMatch(string pTargetId, int pResult, VuzaCharacter pCharacter) =>
        _EnQueue("resultfriendmatch", new()
        {
            ["target"] = pTargetId,
            ["result"] = pResult,
            ["char_selection"] = pCharacter.aCharNumber,
        });

    /// <summary>Asks for the result of a match again. There is no answer while the match runs.</summary>
    public void Request_MatchResultCache(string pRoomId) => _EnQueue("matchresultcache", new() { ["roomid"] = pRoomId });

    /// <summary>Asks whether the player's previous match is settled.</summary>
    public void Request_MatchSession() => _EnQueue("matchsession");

    /// <summary>Asks which friends are online.</summary>
    public void Request_ConnectedFriends() => _EnQueue("connectedfriend");
}
