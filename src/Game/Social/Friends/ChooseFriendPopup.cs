/*
 * Shows who asks for friendship and sends the player's answer to the server. Init must run before
 * either answer, because the handlers use the friend and the matching manager it stores. Both
 * answers go through RequestRequestFriend, which hides the popup at once, while the local friend
 * data changes only after the server reports success.
 */
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Matching;
using Climbrace.Rules.Protocol;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;
using static Climbrace.Game.ServerClient.GameUserData;
using static Climbrace.Game.ServerClient.GameUserData.GameUserFriend;

namespace Climbrace.Game.Social;

/// <summary>Answers the opponent's friend request in the matching scene. It is hidden, never destroyed.</summary>
public sealed class ChooseFriendPopup : Component
{
    public DownloadProfileImage vPortrait = null!;
    public Image vFlag = null!;
    public Text vNickname = null!;

    public GameUserFriend aGameUserFriend { get; private set; } = null!;
    public MatchingMgr aMatchingMgr { get; private set; } = null!;

    protected override void OnCreate() => this.CheckLinks([vPortrait, vFlag, vNickname]);

    public void Init(MatchingMgr pMatchingMgr, GameUserFriend pGameUserFriend)
    {
        aMatchingMgr = pMatchingMgr;
        aGameUserFriend = pGameUserFriend;
        PlayerIdentity.OfFriend(pGameUserFriend).ShowInSentence("RequestFriendInfo", vNickname, vFlag, vPortrait);
    }

    public void OnRequestAccept()
    {
        string following = GetRelationStatusString(ERELATION_STATUS.Following);
        RequestRequestFriend(following, (error, _) =>
        {
            // A full friend list gets its own message. Other errors end the accept without one.
            if (error == ERRCODE.CANNOT_CREATE_PVP_FRIEND)
                CommonPopup.MessageBox("", "Ui_Friends_Full", UIPopupState.OK, UIPopupImageList.WARNING);
            if (error != cERROR_SUCCESS)
                return;
            // The matching manager may be gone by the time the reply arrives.
            aMatchingMgr.Alive()?.buttonAddFriend.Active = false;
            aGameUserFriend.vRelationStatus = following;
            // Sent only once the server has accepted the new relation, and skipped when there is
            // no socket.
            GameSocketNetwork.main?.Request_AcceptFriend(aGameUserFriend.vUserID);
        });
    }

    public void OnRequestReject() => RequestRequestFriend(GetRelationStatusString(ERELATION_STATUS.Reject), (error, _) =>
    {
        // After a failed rejection the request stays in the player's data.
        if (error == cERROR_SUCCESS)
            GameManager.main.vUserData.RemoveFriend(aGameUserFriend.vUserID);
    });

    public void RequestRequestFriend(string pRelationStatus, OnResponseDelegate pOnResponseDelegate)
    {
        GameManager.main.vHttpNetwork.Request_RequestFriend(
            aGameUserFriend.vUserID, pRelationStatus, pOnResponseDelegate);
        // Hiding without waiting for the reply keeps the player from answering twice.
        Object.Active = false;
    }
}
