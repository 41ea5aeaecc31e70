/*
 * Runs the lobby's arrival sequence as a state machine on the alarm bus. StartPopupFlow posts the
 * first step, ExecuteAlarm decides from mPopupFlow whether a step may run, and _RunStep calls its
 * method one frame later. The usual order is tutorial, account choice, notice, pending match,
 * attendance, returning user, insurance, special offer, daily challenge, stage opening, Facebook
 * reward and end. The free charge and escape steps stand outside that order. E_END can also arrive
 * early, from a shop button, and then cuts the chain short.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using Climbrace.Game.Social;
using static Climbrace.Game.Lobby.LobbyPopupFlowAlarm;
using static Climbrace.Game.Lobby.LobbyPopupFlowAlarm.E_FLOW_TYPE;
using static Climbrace.Game.Lobby.PvpButton;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;

namespace Climbrace.Game.Lobby;

// The chain of popups on arrival. Each step either posts the next one on the alarm bus or pauses the bus and opens a
// popup, which resumes the bus when it closes.
public sealed partial class PVPLobbyMgr
{
    /// <summary>
    /// The lowest aSpecNo that qualifies for the special offer: 3 does, 2 does not.
    /// </summary>
    private const int cFirstSpecialOfferMapNo = 3;
    private const float cQuitDelay = .1f;

    public override GameAlarm.ALARM_TYPE aAlarmType => GameAlarm.ALARM_TYPE.Lobby_Popup_Flow;

    /// <summary>
    /// With another start menu, the chain goes straight to E_END, which opens that menu instead of
    /// showing the arrival popups.
    /// </summary>
    public bool aIsDefaultStart => aManager.aStartMenu == PvpButtonType.Matching;

    /// <summary>Whether the chain has started and has not reached its last step.</summary>
    public bool aIsPopupFlow => mPopupFlow;

    /// <summary>
    /// Set by StartPopupFlow and cleared by the first E_END. From then on, ExecuteAlarm drops chain
    /// steps that are still queued, and _CheckWaitPVPResult reads it to notice that the chain ended
    /// while it was waiting.
    /// </summary>
    private bool mPopupFlow;

    public void StartPopupFlow()
    {
        Logger.Log($"StartPopupFlow - {this}");
        // Set before the post, because ExecuteAlarm rejects E_TUTORIAL_CHECK while this is false.
        mPopupFlow = true;
        Post(E_TUTORIAL_CHECK);
        aManager.aGameLatency.SetEnd(GameLatency.ELATENCY_TYPE.SWITCH_LOADING_TO_LOBBY);
    }

    public override void ExecuteAlarm(IGameAlarmData pAlarmData)
    {
        var step = ((LobbyPopupFlowAlarm)pAlarmData).aFlowType;
        Logger.Log($"ExecuteAlarm Popup flow - {step} - popup flow - {mPopupFlow} - {this}");
        // Free charge and end may run at any time, escape only outside the chain, and the other
        // steps only within it. For example, if a shop button posts E_END during the chain, an
        // E_SLEEP_USER arriving afterwards is ignored.
        bool canRun = step switch
        {
            E_FREE_CHARGE or E_END => true,
            E_ESCAPE => !mPopupFlow,
            _ => mPopupFlow,
        };
        if (!canRun)
            return;

        // Only the E_END that closes the chain gets here; later ones, from shop buttons, go
        // directly to the step. The flag is cleared now and not in the delayed step, so that the
        // next alarm already sees it.
        if (step == E_END && mPopupFlow)
        {
            _EnableButtons(true);
            mPopupFlow = false;
            vQuestNotice.RegistAlarm();
        }
        Run(_RunStep(step));
    }

    /// <summary>
    /// Only the match check is awaited, as it waits for the socket and the server; the other steps
    /// return at once and continue through the bus or a callback. A step dropped for lack of
    /// authentication posts no successor, so the chain stops there.
    /// </summary>
    private IEnumerator _RunStep(E_FLOW_TYPE pStep)
    {
        // The popup of the previous step is destroyed at the end of this frame.
        yield return null;
        if (!aManager.aIsAuthenticated) // a login is about to reload the lobby, which would lose a reward's popup
            yield break;
        switch (pStep)
        {
            case E_TUTORIAL_CHECK: _CheckTutorial(); break;
            case E_ACCOUNT_CHOICE: _CheckAccountChoice(); break;
            case E_LOBBY_NOTICE: _CheckLobbyNotice(); break;
            case E_WAIT_PVP_RESULT: yield return _CheckWaitPVPResult(); break;
            case E_ATTENDANCE_CHECK: _CheckAttendance(); break;
            case E_SLEEP_USER: _CheckSleepUser(); break;
            case E_INSURANCE: _CheckInsurance(); break;
            case E_SPECIAL_OFFER: _CheckSpecialOffer(); break;
            case E_FREE_CHARGE: _ShowFreeCharge(); break;
            case E_DAILY_CHALLENGE: _CheckDailyChallenge(); break;
            case E_STAGE_OPEN: _CheckStageOpen(); break;
            case E_CHECK_FIRST_LOGIN_FACEBOOK: _CheckFirstFacebookLogin(); break;
            case E_END: _EndPopupFlow(); break;
            case E_ESCAPE: _Escape(); break;
            default: Logger.LogError($"ExecuteAlarm - not found Lobby PopupFlow Type - {pStep} - {this}"); break;
        }
    }

    private void _CheckTutorial()
    {
        bool isTutorial = aManager.vTutorialMgr.aIsExcuteTutorial;
        // A tutorial needs the buttons. Without one they stay disabled until E_END enables them
        // again.
        _EnableButtons(isTutorial);
        if (isTutorial)
            aManager.vTutorialMgr.CreateTutorial(); // a tutorial posts the next step itself
        else
            Post(aIsDefaultStart ? E_ACCOUNT_CHOICE : E_END);
        // Released only after the buttons have been switched, so that no tap gets through to them
        // before the chain has taken control.
        vLoadingClickLockObj.Active = false;
        Logger.Log("the lobby is ready");
    }

    private void _CheckAccountChoice()
    {
        // Tested again because the start menu can change after the tutorial step, for instance
        // through GoToShop.
        if (!aIsDefaultStart)
            Post(E_END);
        else if (aUser.aGameUserConflictInfo is not null)
            OnClickAccountChoice();
        else
            Post(E_LOBBY_NOTICE);
    }

    private void _CheckLobbyNotice()
    {
        if (!LobbyNoticePopup.sMustShow)
        {
            Post(E_WAIT_PVP_RESULT);
            return;
        }

        // ToList keeps the finished measurements, because Clear runs before they are serialized.
        var latencies = aManager.aGameLatency.aDict.Values.Where(latency => latency.vIsDone).ToList();
        foreach (var latency in latencies)
            Logger.Log($"GameLatency - lLatencyData - {latency.vLatencyType} - {latency.vLatency}");
        aManager.aGameLatency.Clear();
        var records = latencies.ConvertAll(latency => latency.Serialize());
        aManager.aNetworkProtocol.Request_LobbyNotice(records, (error, reply) =>
        {
            // Leaving before sMustShow is cleared means that the next lobby asks for the notice
            // again.
            if (IsDestroyed)
                return;
            LobbyNoticePopup.sMustShow = false;
            // A failed request counts as an empty notice, so the chain moves on instead of
            // stalling.
            LobbyNoticePopup.sNoticeText = error == cERROR_SUCCESS ? reply.GetStringOrEmpty("message") : "";
            if (LobbyNoticePopup.sNoticeText == "")
                Post(E_WAIT_PVP_RESULT);
            else
                OnClickLobbyNotice();
        });
    }

    private void _CheckAttendance()
    {
        if (vContents.aHasRewardAttendance)
            OnClickAttendance();
        else
            Post(E_SLEEP_USER);
    }

    private static void _CheckSleepUser()
    {
        if (aUser.aIsSleepUser != GameUserData.cNotSleepUser)
            _OpenPaused<SleepUserBackPopup>(SleepUserBackPopup.cPath);
        else
            Post(E_INSURANCE);
    }

    private void _CheckInsurance()
    {
        // The pattern also rules out a null spec, which OnClickInsurance relies on. The spec is
        // kept here because the special offer step still needs it.
        if (aUser.aSpecialOfferMapSpec is { aInsuranceReward: > 0 } && aUser.CheckInsurance())
            OnClickInsurance();
        else
            Post(E_SPECIAL_OFFER);
    }

    private void _CheckSpecialOffer()
    {
        const GameShopData.E_SPECIAL_OFFER_TYPE type = GameShopData.E_SPECIAL_OFFER_TYPE.Gold;
        // The tutorial is checked here although OnClickSpecialOffer checks it too: there it would
        // open nothing, and as that branch posts no step, the chain would hang.
        bool isDue = aUser.aSpecialOfferMapSpec is { aSpecNo: >= cFirstSpecialOfferMapNo }
            && aManager.vGameShopData.GetSpecialOfferView(type) is { aCanView: true }
            && !aManager.aIsReviewServer
            && aUser.IsClearTutorial();
        if (isDue)
            OnClickSpecialOffer(type);
        else
            Post(E_DAILY_CHALLENGE);
        // Cleared whether or not the offer was shown, so the insurance and offer steps pass over
        // this map the next time.
        aUser.SetSpecialOfferMapSpec(null);
    }

    private void _ShowFreeCharge()
    {
        // OnClickOfferwall does not pause the bus itself, unlike the methods built on _OpenPaused.
        aManager.vGameAlarm.ExecutePause(true);
        OnClickOfferwall();
    }

    // This popup and the next only resume the bus, so the following step is queued behind the pause.
    private void _CheckDailyChallenge()
    {
        bool isDue = aUser.aIsReset || aUser.GetCurrentDailyQuest() is { aCanReceiveReward: true };
        // OnClickQuest opens no quest popup before the tutorial is cleared, so pausing without
        // this check would leave the bus with no quest popup to resume it.
        if (isDue && aUser.IsClearTutorial())
        {
            aManager.vGameAlarm.ExecutePause(true);
            OnClickQuest();
        }
        Post(E_STAGE_OPEN);
    }

    private void _CheckStageOpen()
    {
        // A missing channel and a channel without a map spec both skip the popup.
        if (aUser.GetCanRecvRewardChannel()?.vVuzaMapSpec is { } map)
        {
            aManager.vGameAlarm.ExecutePause(true);
            OnClickStageOpen(map);
        }
        Post(E_CHECK_FIRST_LOGIN_FACEBOOK);
    }

    private void _CheckFirstFacebookLogin()
    {
        const FREE_REWARD_TYPE type = FREE_REWARD_TYPE.FACEBOOK_LOGIN;
        var platform = aManager.vDuduPlus.aDuduLoginInfo?.aGamePlatformProtocol.aPlatformType;
        // Without login info, platform is null and the comparison fails. The reward is requested
        // only while the user data has no entry for it.
        if (platform == GamePlatformProtocol.PLATFORM_TYPE.FACEBOOK && aUser.GetFreeRewardData(type) is null)
        {
            aManager.aNetworkProtocol.Request_GetFreeChargeReward((int)type, pDeltaValue: 0, (error, reply) =>
            {
                if (error != cERROR_SUCCESS || IsDestroyed)
                    return;
                aManager.vAnalytics.LogFaceBookFirstLogin();
                GameManager.TryApply(ShowReward, reply);
            });
        }
        // Does not wait for the reply, so the reward may appear after the chain has ended; a
        // failed request shows nothing and delays nothing.
        Post(E_END);

        void ShowReward(JsonObject granted)
        {
            Logger.Log($"CheckFirstFacebookLogin - result va - {granted.GetInt("resultValue")}, "
                + $"reward type - {granted.GetInt("free_reward_type")} - {this}");
            OfferWallPopup.ShowSocialReward(type, granted);
        }
    }

    private void _EndPopupFlow()
    {
        if (aIsDefaultStart)
        {
            aUser.SetLoginQuestAlarm();
            vLobbyMenuStage.SetStartStage();
            vLobbyMenuStage.RefreshStageInfo();
            if (aManager.vGameCenter is { aIsAuthenticated: true, aInterface: { aIsLogined: false } achievements })
                achievements.Login();
            if (!aManager.vTutorialMgr.aIsExcuteTutorial && !aManager.aIsReviewServer)
                RefreshStartPackage();
        }
        else
        {
            PressUnderButton(aManager.aStartMenu);
            // Reset after use, or the next arrival would skip its popups too. After GoToShop, for
            // example, the line above opens the shop and this one restores Matching.
            aManager.SetStartMenu(PvpButtonType.Matching);
        }

        // This step runs again for every shop button.
        _UnsubscribeFromSocket();
        // Adding after removing leaves one subscription however often this step runs; otherwise
        // _OnRecvFriend would be called once for each run. Without a socket, nothing is
        // subscribed.
        GameSocketNetwork.main?.aOnRecvAddFriendDelegate += _OnRecvFriend;
        GameSocketNetwork.main?.aOnRecvAcceptFriendDelegate += _OnRecvFriend;
        // Needed when the chain ended before its own match check. _FollowPendingMatch sets
        // mIsMatchChecked itself, so a later E_END does not start a second one.
        if (!aManager.aIsCompletedStage && !mIsMatchChecked)
            Run(_FollowPendingMatch());
    }

    private void _Escape()
    {
        // Escape first leads back to the main menu, and only from there to the question whether to
        // quit.
        if (mCurrentMenuType != ELobbyMenuType.MainLobby)
        {
            PressUnderButton(PvpButtonType.Matching);
            return;
        }

        CommonPopup.MessageBox("게임을 종료하시겠습니까???????", "QuitPanel_Info", UIPopupState.CANCEL,
            UIPopupImageList.WARNING, pOKCallback: _ => _Quit());
    }

    private static void _Quit()
    {
        aManager.vLocalNotificationMgr.QuitNotiSetting();
        aManager.QuitApp(cQuitDelay);
    }

    private static void _EnableButtons(bool pIsEnabled) =>
        aManager.vGameAlarm.RecvAlarm(
            ButtonEnableAlarm.NewInstance(ButtonEnableAlarm.E_ENABLE_TYPE.E_POPUP_FLOW, pIsEnabled));
}
