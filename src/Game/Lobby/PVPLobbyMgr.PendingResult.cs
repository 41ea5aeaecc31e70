using Climbrace.Game.LobbyNet;
using Climbrace.Game.Matching;
using static Climbrace.Game.Lobby.LobbyPopupFlowAlarm;
using static Climbrace.Game.Lobby.LobbyPopupFlowAlarm.E_FLOW_TYPE;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.Lobby;

// The step of the popup chain that asks the lobby server whether a match that the player left is still running.
public sealed partial class PVPLobbyMgr
{
    private const float cLoginWaitSeconds = .2f;
    private const int cSilentRetryCount = 16;
    private const float cSessionTimeoutSeconds = 3;

    private static bool aIsSocketLogined => GameSocketNetwork.main is { aIsLogined: true };

    private int mRetryCount;
    private bool mHasAskedForSession;
    private bool mIsMatchChecked;

    /// <summary>The server's latest answer, or null while it is awaited.</summary>
    private (bool IsCompleted, int Ttl)? mSession;

    /// <param name="pTTL">The seconds until the match ends at the latest.</param>
    public void OnClickWaitPVPResult(int pTTL) => _OpenPaused<WaitResultPopup>(WaitResultPopup.cPath).SetTimeout(pTTL);

    /// <summary>Reloads what a match changes: balances, statistics and quests.</summary>
    /// <param name="pOnDone">Receives whether all of it was loaded.</param>
    public static void ReloadUser(Action<bool> pOnDone) => aManager.aNetworkProtocol.Request_UserInfo((error, reply) =>
    {
        if (error != cERROR_SUCCESS)
        {
            pOnDone(false);
            return;
        }
        aUser.SetServerUserData(reply);
        aUser.SetRewardData(reply);
        aUser.OnRecvChannelData(reply.GetObject("channel"));
        TopUserInfo.UpdateUserInfo();

        aManager.aNetworkProtocol.Request_QuestList((questError, quests) =>
        {
            if (questError == cERROR_SUCCESS)
            {
                bool isQuestPopupDue = aUser.aIsReset; // only the login reports a new day
                aUser.OnRecvQuestListData(quests);
                aUser.aIsReset |= isQuestPopupDue;
            }
            pOnDone(questError == cERROR_SUCCESS);
        });
    });

    /// <summary>A match that the player has left is settled or refunded, and no result screen will add the gold.</summary>
    public static void OnResultInfo() => ReloadUser(_ => { });

    /// <summary>
    /// Takes over if a shop button ends the chain before this step: reloads the user once the match is settled.
    /// </summary>
    private IEnumerator _FollowPendingMatch()
    {
        mIsMatchChecked = true;
        bool isPending = mHasAskedForSession; // the server reports a refund only once
        while (true)
        {
            while (!aIsSocketLogined)
                yield return null;
            yield return _AskForMatchSession(GameSocketNetwork.main!);
            if (mSession is { IsCompleted: true })
                break;
            isPending = true;
            if (mSession is { Ttl: <= 0 })
                break;
            yield return new Wait(cSessionTimeoutSeconds);
        }

        while (isPending) // the player is busy elsewhere, so a failure must not restart the client
        {
            bool? isLoaded = null;
            ReloadUser(result => isLoaded = result);
            yield return new WaitUntil(() => isLoaded is not null);
            isPending = isLoaded == false;
            if (isPending)
                yield return new Wait(cSessionTimeoutSeconds);
        }
    }

    private IEnumerator _CheckWaitPVPResult()
    {
        if (aManager.aIsCompletedStage)
        {
            Logger.Log($"CheckWaitPVPResult - no need check completed - logined - {aIsSocketLogined} - {this}");
            Post(E_ATTENDANCE_CHECK);
            yield break;
        }

        yield return aIsSocketLogined ? null : new Wait(cLoginWaitSeconds);
        Logger.Log($"CheckWaitPVPResult - check completed - logined - {aIsSocketLogined} - {this}");
        if (!aIsSocketLogined)
        {
            _RetryWaitPVPResult();
            yield break;
        }

        yield return _AskForMatchSession(GameSocketNetwork.main!);
        if (!mPopupFlow) // a shop button has ended the chain
            yield break;
        mIsMatchChecked = true;
        if (mSession is not { } answer)
            aManager.RestartLoading();
        else if (answer.IsCompleted)
            Post(E_ATTENDANCE_CHECK);
        else
            OnClickWaitPVPResult(answer.Ttl);
    }

    private void _RetryWaitPVPResult()
    {
        Logger.Log($"aOnMatchSessionDelegate - not logined - flow {this}");
        if (mRetryCount++ < cSilentRetryCount)
        {
            Post(E_WAIT_PVP_RESULT);
            return;
        }
        CommonPopup.MessageBox("인터넷 연결상태가 좋지 않습니다. \n 요청을 재시도 합니다.", "Popup_Network_Error_Retry_Status",
            UIPopupState.OK, UIPopupImageList.WARNING, pOKCallback: Retry, pCancelCallback: Retry);

        static void Retry(UIPopupState answer) => Post(E_WAIT_PVP_RESULT);
    }

    private IEnumerator _AskForMatchSession(GameSocketNetwork pSocket)
    {
        Logger.Log($"CheckWaitPVPResult - logined - flow  - {this}");
        mHasAskedForSession = true;
        mSession = null;
        pSocket.aOnMatchSessionDelegate = (isCompleted, ttl) =>
        {
            Logger.Log($"aOnMatchSessionDelegate - completed - {isCompleted}");
            mSession = (isCompleted, ttl);
            pSocket.aOnMatchSessionDelegate = null;
        };
        pSocket.Request_MatchSession();
        for (float seconds = 0; mSession is null && seconds < cSessionTimeoutSeconds; seconds += HostTime.Delta)
            yield return null;
    }
}
