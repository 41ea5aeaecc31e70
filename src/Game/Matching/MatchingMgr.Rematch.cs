using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Social;
using static Climbrace.Game.Matching.MatchingUserInfo;

namespace Climbrace.Game.Matching;

// The agreement on a rematch, and friend requests. Once both players have asked, the server announces the match.
public sealed partial class MatchingMgr
{
    // Times in seconds.
    private const float cUndimTime = .2f;
    private const float cAutoFindDelay = 1.5f;
    private const float cMinBotExitDelay = 2;
    private const float cMaxBotExitDelay = 5;
    private const float cFriendNoticeTime = 1;

    /// <summary>Reports the outcome of a friend request; it must contain a text.</summary>
    public SceneObject sentRequestFriend = null!;

    public ChooseFriendPopup vChooseFriendPopup = null!;

    /// <summary>The handler of the rematch button.</summary>
    public void Remaching()
    {
        if (aMyInfo.aRematchingState == ReMatchingState.Request)
            return;
        aMyInfo.aRematchingState = ReMatchingState.Request;
        buttonRematch.PlayMovement(UiMovement.Pulse(.6f));
        CheckUserState();
        vMatchingControl.OnRequestMatchingTarget(ReMatchingState.Request);
    }

    /// <summary>Leaves the opponent and searches for another.</summary>
    public void FindPlayer()
    {
        ShowGameResult(ResultType.Clear);
        aMyInfo.aAddFriendState = AddFriendState.None;
        vMatchingControl.OnRequestMatchingTarget(ReMatchingState.Exit);
        SetState(MatchingState.Find);
    }

    /// <summary>Takes the opponent's answer. A bot's answers are made locally, so the server's are ignored.</summary>
    public void RematchingResponse(ReMatchingState pState, bool pIsFromServer)
    {
        if (!GameManager.main.aFriendMatch && matchingState != MatchingState.Rematch)
            return;
        if (!pIsFromServer || !vMatchingControl.IsBot())
            aOppInfo.aRematchingState = pState;

        if (matchingState == MatchingState.Rematch)
            CheckUserState();
        else if (matchingState == MatchingState.Find && pState == ReMatchingState.Exit)
            ExitMatching(); // the invited friend will not come
        else if (matchingState == MatchingState.Find)
            CheckAgreeRematch();
    }

    public void CheckUserState()
    {
        switch (aMyInfo.aRematchingState, aOppInfo.aRematchingState)
        {
            case (ReMatchingState.Request, ReMatchingState.Idle):
                aMyInfo.ShowBubbleMessage();
                break;
            case (ReMatchingState.Idle, ReMatchingState.Request):
                aOppInfo.ShowBubbleMessage();
                break;
            case (ReMatchingState.Request, ReMatchingState.Request):
                CheckAgreeRematch();
                break;
            case (ReMatchingState.Request, ReMatchingState.Exit):
                aOppInfo.aResultType = ResultType.Clear;
                buttonAddFriend.Active = false;
                buttonRematch.StopMovements();
                aOppInfo.ShowBubbleMessage();
                if (!GameManager.main.aFriendMatch)
                    Run(StartAutoFindPlayer());
                break;
            case (ReMatchingState.Idle, ReMatchingState.Exit):
                buttonRematch.Active = false;
                buttonAddFriend.Active = false;
                aOppInfo.ClearUserInfo();
                break;
        }
    }

    public void CheckAgreeRematch()
    {
        if (aMyInfo.aRematchingState == ReMatchingState.Request && aOppInfo.aRematchingState == ReMatchingState.Request)
            ShowGameResult(ResultType.Clear);
    }

    /// <summary>The handler of the add-friend button.</summary>
    public void AddFriend()
    {
        aMyInfo.aAddFriendState = AddFriendState.Sent;
        buttonAddFriend.Active = false;
    }

    /// <summary>Asks the player to answer the opponent's friend request, if the friend table has one.</summary>
    public void OnRecvAddFriend()
    {
        if (aMyInfo.aAddFriendState != AddFriendState.Idle)
            return;
        string opponent = vMatchingControl.GetOtherDuduId();
        if (aUser.aPlayerRequestFriendList.Find(friend => friend.vUserID == opponent) is not { } friend)
        {
            Logger.Log($"OnRecvAddFriend GameUserFriend is empty - {Object.Name}");
            return;
        }

        sentRequestFriend.Active = false;
        vChooseFriendPopup.Object.Active = true;
        vChooseFriendPopup.Init(this, friend);
    }

    /// <summary>Briefly reports whether a friend request to the opponent was sent.</summary>
    public IEnumerator OnSentRequestFriend(bool pIsSent)
    {
        sentRequestFriend.InChildren<Text>(includeInactive: true)!.Localize(
            pIsSent ? "Popup_ReuqestFriend_Success" : "Popup_ReuqestFriend_Fail",
            RichText.PlayerName(vMatchingControl.aOpponent.aName, "#FFC000FF"));
        sentRequestFriend.Active = true;
        yield return new Wait(cFriendNoticeTime);
        sentRequestFriend.Active = false;
    }

    private IEnumerator Rematch()
    {
        fadeScreenAnim.SetTrigger("FadeIn");
        yield return new Wait(cUndimTime);
        fadeScreenAnim.Object.Active = false;
        if (!vMatchingControl.IsFriend())
            aMyInfo.aAddFriendState = AddFriendState.Idle;

        if (vMatchingControl.IsBot())
        {
            // Leaving would hide the rematch button, which the tutorial after a lost match points at.
            if (GameManager.main.vTutorialMgr.aActiveTutorial is null)
                yield return BotExit();
            yield break;
        }
        if (aOppInfo.aRematchingState != ReMatchingState.Idle)
            CheckUserState(); // a friend answered during the result
        else if (aMyInfo.aRematchingState == ReMatchingState.Idle)
            _SendState(); // the server replies if the opponent has already left
        yield return _RepeatStateAfterReconnect();
    }

    /// <summary>
    /// A lost connection takes the request, or its answer, with it. Nothing else would end the wait, or show that the
    /// opponent has left.
    /// </summary>
    private IEnumerator _RepeatStateAfterReconnect()
    {
        while (GameSocketNetwork.main is { } lobby)
        {
            yield return new WaitUntil(() => !lobby.aIsLogined);
            yield return new WaitUntil(() => lobby.aIsLogined);
            _SendState();
        }
    }

    /// <summary>
    /// Sends the player's choice. In a friend match only a request is needed, because the client never ignores the friend's
    /// exit.
    /// </summary>
    private void _SendState()
    {
        if (aMyInfo.aRematchingState == ReMatchingState.Request || !GameManager.main.aFriendMatch)
            vMatchingControl.OnRequestMatchingTarget(aMyInfo.aRematchingState);
    }

    /// <summary>A bot always declines, after pretending to think.</summary>
    private IEnumerator BotExit()
    {
        yield return new Wait(HostRandom.Range(cMinBotExitDelay, cMaxBotExitDelay));
        RematchingResponse(ReMatchingState.Exit, pIsFromServer: false);
    }

    private IEnumerator StartAutoFindPlayer()
    {
        yield return new Wait(cAutoFindDelay);
        if (matchingState == MatchingState.Rematch) // the player may have left, or found an opponent already
            FindPlayer();
    }
}
