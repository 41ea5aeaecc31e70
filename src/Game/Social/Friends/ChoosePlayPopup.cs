/*
 * Shows who is inviting the player to a match and sends back one answer. ChoosePlay must run
 * first, because it stores the inviter and the TopUserInfo that both answers need. The two buttons
 * end in _Answer, which closes the popup, sends the result over the socket and then reports it to
 * TopUserInfo.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Social;

/// <summary>Asks the player to accept or decline a friend's invitation to a match.</summary>
public sealed class ChoosePlayPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_ChoosePlay";

    public DownloadProfileImage vPortrait = null!;
    public Image vFlag = null!;
    public Text vNickname = null!;

    public GameUserFriend aGameUserFriend { get; private set; } = null!;
    public TopUserInfo aTopUserInfo { get; private set; } = null!;

    private static GameUserData aUser => GameManager.main.vUserData;

    protected override void OnCreate() => this.CheckLinks([vPortrait, vFlag, vNickname]);

    public void ChoosePlay(TopUserInfo pTopUserInfo, GameUserFriend pGameUserFriend)
    {
        aTopUserInfo = pTopUserInfo;
        aGameUserFriend = pGameUserFriend;
        PlayerIdentity.OfFriend(pGameUserFriend).ShowInSentence("Popup_Choose_Play_Info", vNickname, vFlag, vPortrait);
    }

    public void OnRequestAccept()
    {
        // The character is drawn before _Answer reads aPlayerCharacter, so the acceptance carries
        // the new pick. A refusal sends the one already set.
        aUser.SetPlayerCharacter(aUser.GetUnlockedCharacterRandom());
        _Answer(GameSocketNetwork.cFriendMatchAccept);
    }

    public void OnRequestReject() => _Answer(GameSocketNetwork.cFriendMatchRefuse);

    private void _Answer(int pResult)
    {
        // A second tap, on either button, finds the object pending destruction and sends nothing.
        if (Object.IsPendingDestroy)
            return;
        Scenes.Destroy(Object);
        GameSocketNetwork.main?.Request_ResultFriendMatch(aGameUserFriend.vUserID, pResult, aUser.aPlayerCharacter);
        aTopUserInfo.OnCloseChoosePlayPopup(pResult, aGameUserFriend.vUserID);
    }
}
