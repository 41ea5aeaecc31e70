/*
 * Invites one friend over the socket and reacts to the answer, which arrives as a game alarm.
 * RequestPlay shows the friend, sends the invitation and registers the popup as an executor;
 * ExecuteAlarm then starts the match or reports the refusal. The flag mExecuteEnabled keeps the
 * popup eligible for alarms from registration until it is cancelled, answered or destroyed.
 */
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Social;

/// <summary>Invites a friend to a match and waits until the friend answers or the player cancels.</summary>
public sealed class RequestPlayPopup : PopUpManagerObject, IGameAlarmExecutor
{
    public DownloadProfileImage vPortrait = null!;
    public Image vFlag = null!;
    public Text vTextRequestPlay = null!;
    public Text vRemainTime = null!;

    public GameUserFriend aGameUserFriend { get; private set; } = null!;
    public GameAlarm.ALARM_TYPE aAlarmType => GameAlarm.ALARM_TYPE.Result_Friend_Match;
    public bool aEnabled => mExecuteEnabled;
    public bool aCanExecute => mExecuteEnabled;

    private static GameUserData aUser => GameManager.main.vUserData;

    private float mTimeOutMilliSeconds = 50_000;
    private bool mExecuteEnabled;

    protected override void OnCreate() => this.CheckLinks([vPortrait, vFlag, vTextRequestPlay, vRemainTime]);

    /// <summary>
    /// Covers a popup that is destroyed without passing through OnCancelRequest.
    /// </summary>
    protected override void OnDestroy() => mExecuteEnabled = false;

    // The popup stays open at 00:00, and an answer still counts.
    protected override void OnUpdate()
    {
        // Clamped at zero, so the text can't turn negative. Rounding up shows a started second as
        // a whole one: 49,984 ms gives 00:50, and 00:00 appears only when nothing is left.
        mTimeOutMilliSeconds = Math.Max(0, mTimeOutMilliSeconds - HostTime.Delta * 1000);
        vRemainTime.Write($"00:{(int)MathF.Ceiling(mTimeOutMilliSeconds / 1000):D2}");
    }

    public void RequestPlay(GameUserFriend pGameUserFriend)
    {
        aGameUserFriend = pGameUserFriend;
        PlayerIdentity.OfFriend(pGameUserFriend)
            .ShowInSentence("Popup_Request_Play_Info", vTextRequestPlay, vFlag, vPortrait);
        // Chosen before the request, because the invitation carries the character.
        aUser.SetPlayerCharacter(aUser.GetUnlockedCharacterRandom());
        GameSocketNetwork.main?.Request_FriendMatch(pGameUserFriend.vUserID, aUser.aPlayerCharacter);
        RegistAlarm();
    }

    public void RegistAlarm()
    {
        mExecuteEnabled = true;
        GameManager.main.vGameAlarm.RegistExecutor(this);
    }

    public void ExecuteAlarm(IGameAlarmData pGameAlarmData)
    {
        var answer = (ResultFriendMatchAlarm)pGameAlarmData;
        if (answer.aTargetDuduId != aGameUserFriend.vUserID) // a late answer to an earlier invitation
            return;

        // Runs for both outcomes and only after the friend's id has matched, so a late answer
        // can't close the present invitation.
        OnCancelRequest();
        if (answer.aResult != GameSocketNetwork.cFriendMatchAccept)
        {
            aUser.SetFriendListUpdate(true); // the friendship may have ended
            CommonPopup.MessageBox("", pKey: null, UIPopupState.OK)
                ?.vMessageLabel.Localize("Popup_Request_Play_Reject", RichText.PlayerName(aGameUserFriend.vNickname));
            return;
        }

        // The match gets a new random character, which may differ from the one sent with the
        // invitation.
        aUser.SetPlayerCharacter(aUser.GetUnlockedCharacterRandom());
        GameManager.main.StartFriendMatch(aGameUserFriend.vUserID, answer.aProfile);
    }

    /// <summary>The friend is not notified.</summary>
    public void OnCancelRequest()
    {
        GameSocketNetwork.main?.Request_CancelFriendMatch();
        mExecuteEnabled = false;
        Scenes.Destroy(Object);
    }
}
