/*
 * Keeps the friends and the pending requests together in one dictionary, keyed by account id.
 * SetFriendData refills it from a server reply, and the list properties filter it by relation
 * status at each read, so a change to a friend's status shows at the next read without further
 * bookkeeping. The flag aIsFriendUpdated is independent of this: refilling does not clear it, and
 * only SetFriendListUpdate changes it.
 */
using System.Text.Json.Nodes;
using static Climbrace.Game.ServerClient.ReplyColumns;
using static Climbrace.Game.ServerClient.GameUserData.GameUserFriend;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>A friend, or a player who has asked to become one.</summary>
    public sealed class GameUserFriend(JsonObject pInfo)
    {
        public enum ERELATION_STATUS { Request, Following, Reject }

        /// <summary>
        /// Indexed by the value of ERELATION_STATUS, so both must keep the same order: Following is
        /// 1 and gives "following".
        /// </summary>
        private static readonly string[] cRelationStatus = ["request", "following", "reject"];

        public readonly string vUserID = pInfo.GetStringOrEmpty(FriendInfo.cFOLLOWER_ID);
        public string vNickname = pInfo.GetStringOrEmpty(FriendInfo.cNICKNAME);
        public string vLocale = pInfo.GetStringOrEmpty(FriendInfo.cCOUNTRY);
        public string vProfileImageURL = pInfo.GetStringOrEmpty(FriendInfo.cPROFILE_IMAGE_URL);
        public string vPlatform = pInfo.GetStringOrEmpty(FriendInfo.cPLATFORM);
        public string vPlatformID = pInfo.GetStringOrEmpty(FriendInfo.cPLATFORM_ID);

        /// <summary>Whether the friend is also one on the login platform.</summary>
        public bool vPlatformFriend = pInfo.GetBool(FriendInfo.CPLATFORM_FRIEND);

        public int vWin = pInfo.GetInt(FriendInfo.cWIN);
        public int vLose = pInfo.GetInt(FriendInfo.cLOSE);
        public int vDraw = pInfo.GetInt(FriendInfo.cDRAW);
        /// <summary>
        /// Kept as the server's text and compared exactly, including case. A friend with some other
        /// text stays in aPlayerFriendList but appears in neither the request list nor the
        /// following lists.
        /// </summary>
        public string vRelationStatus = pInfo.GetStringOrEmpty(FriendInfo.cRELATION_STATUS);
        public DateTime vFollowingDate = pInfo.GetDate(FriendInfo.cFOLLOWING_DATE);

        /// <summary>The last login in UTC, or the default value when unknown.</summary>
        public DateTime vLoginDate =
            pInfo.GetText(FriendInfo.CLOGIN_DATE) == "" ? default : pInfo.GetDate(FriendInfo.CLOGIN_DATE);

        /// <summary>Whether the friend is online, according to the lobby server.</summary>
        public bool vOnline;

        public static string GetRelationStatusString(ERELATION_STATUS pStatus) => cRelationStatus[(int)pStatus];
    }

    /// <summary>The friends by account id, in the server's order.</summary>
    public OrderedDictionary<string, GameUserFriend> aPlayerFriendDict { get; } = [];

    /// <summary>The list has changed on the server since the player last looked at it.</summary>
    public bool aIsFriendUpdated { get; private set; }

    /// <summary>
    /// Each read copies the values into a new list, so a caller can go through it while calling
    /// RemoveFriend, which would break a loop over the dictionary itself.
    /// </summary>
    public List<GameUserFriend> aPlayerFriendList => [.. aPlayerFriendDict.Values];
    public List<GameUserFriend> aPlayerRequestFriendList => _GetPlayerFriend(ERELATION_STATUS.Request);
    public List<GameUserFriend> aPlayerFollowingFriendList => _GetPlayerFriend(ERELATION_STATUS.Following);

    public List<GameUserFriend> aPlayerFollowingPlatformFriendList =>
        aPlayerFollowingFriendList.FindAll(static friend => friend.vPlatformFriend);

    public List<GameUserFriend> aPlayerFollowingNotPlatformFriendList =>
        aPlayerFollowingFriendList.FindAll(static friend => !friend.vPlatformFriend);

    /// <summary>Allocates nothing, unlike the lists: the top bar reads it every frame.</summary>
    public bool aHasFriendRequest
    {
        get
        {
            foreach (var friend in aPlayerFriendDict.Values)
                if (friend.vRelationStatus == GetRelationStatusString(ERELATION_STATUS.Request))
                    return true;
            return false;
        }
    }

    public void SetFriendData(JsonObject pReply)
    {
        // The entries are replaced by new objects, not updated. A GameUserFriend obtained earlier
        // is no longer the one in the dictionary, and vOnline starts as false again until it is
        // set anew.
        aPlayerFriendDict.Clear();
        foreach (var info in pReply.GetObjects("list"))
        {
            var friend = new GameUserFriend(info);
            // When an id is listed twice, the first entry stays and the later one is dropped
            // without a message.
            aPlayerFriendDict.TryAdd(friend.vUserID, friend);
        }
        // The key is optional in the reply; UpdateQuest is called either way, with null when it is
        // absent or null.
        UpdateQuest(pReply.GetNode("updateQuests") is null ? null : pReply.GetArray("updateQuests"));
    }

    public GameUserFriend? GetFriendInfo(string pUserId)
    {
        // An unknown id is logged and gives null, so callers must check the result.
        if (!aPlayerFriendDict.TryGetValue(pUserId, out var friend))
            Logger.LogWarning($"GetFriendInfo - Not Found Friend - {pUserId}");
        return friend;
    }

    public void RemoveFriend(string pUserId) => aPlayerFriendDict.Remove(pUserId);

    public void SetFriendListUpdate(bool pIsUpdated) => aIsFriendUpdated = pIsUpdated;

    private List<GameUserFriend> _GetPlayerFriend(ERELATION_STATUS pStatus) =>
        [.. aPlayerFriendDict.Values.Where(friend => friend.vRelationStatus == GetRelationStatusString(pStatus))];
}
