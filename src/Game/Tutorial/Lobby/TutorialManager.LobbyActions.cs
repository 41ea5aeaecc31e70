using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.Matching;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.Lobby.LobbyPopupFlowAlarm.E_FLOW_TYPE;

namespace Climbrace.Game.Tutorial;

// The step actions around the tutorial matches: the rematch, the gold refill and the first treasure box.
public sealed partial class TutorialManager
{
    private const float cReadyBoxTouchDelay = .1f;

    private void _Rematch()
    {
        EndTutorial();
        Scenes.FindOfType<MatchingMgr>()?.SetState(MatchingMgr.MatchingState.Enter);
    }

    private void _RefillGold() => GameManager.main.vHttpNetwork.Request_RefillTutorialGold((error, reply) =>
    {
        if (error != GameNetworkProtocol.cERROR_SUCCESS)
        {
            AbortTutorial();
            return;
        }

        int before = aUserData.aGold;
        int gold = reply.GetInt("gold");
        aUserData.ChangeGold(gold);
        EndTutorial();
        CommonPopup.Alert("Popup_Tutorial_RefillGold_Msg", ShowGold, UIPopupImageList.NONE);

        void ShowGold()
        {
            RewardEffect.ShowRewardffect(before, gold, GIFT_TYPE.GOLD);
            TopUserInfo.UpdateUserInfo();
            LobbyPopupFlowAlarm.Post(E_TUTORIAL_CHECK);
        }
    });

    private static void _OpenBoxScreen(PVPLobbyMgr pLobby)
    {
        GameUserData.SetTempClearTutorialID(TUTORIAL_ID.TUTORIAL_PROGRESS_EFFECT, false);
        GameUserData.SetTempClearTutorialID(TUTORIAL_ID.TUTORIAL_MATCH_WINCOUNT_3, false);
        pLobby.OnClickTreasureBox();
    }

    /// <summary>For a player who left after starting the box. It is ready by now.</summary>
    private void _ReturnToBoxScreen()
    {
        if (Scenes.FindOfType<BoxRewardPopup>() is not null)
            return;
        PVPLobbyMgr.sMain?.OnClickTreasureBox();
        aActiveTutorial?.phaseList[0].aTouchDelay = cReadyBoxTouchDelay;
    }

    private void _StartBox(PopupOpenTreasureBox pPopup)
    {
        TutorialTargets.BoxLine()?.InitTutorialProgress();
        _Report(() =>
        {
            pPopup.OnClickDestroy();
            _ContinueWith("TreasureBox2");
        });
    }

    private void _ReceiveBox() => _Report(() =>
    {
        Scenes.FindOfType<BoxRewardPopup>()?.Init();
        _PlayNextPhase();
    });

    /// <summary>The lobby's popup chain has been waiting for the tutorial.</summary>
    private void _ResumePopupFlow()
    {
        LobbyPopupFlowAlarm.Post(E_LOBBY_NOTICE);
        _PlayNextPhase();
    }

    /// <summary>Runs an action on an open screen. Without the screen, the tutorial could never continue.</summary>
    private void _OnScreen<T>(Action<T> pAction) where T : Component
    {
        if (Scenes.FindOfType<T>() is { } screen)
            pAction(screen);
        else
            AbortTutorial();
    }

    /// <summary>Presses a control of an open screen and advances to the next phase.</summary>
    private void _Press<T>(Action<T> pAction) where T : Component => _OnScreen<T>(screen =>
    {
        pAction(screen);
        _PlayNextPhase();
    });

    /// <summary>Reports the open tutorial as cleared. The continuation runs after its reward has been shown.</summary>
    private void _Report(Action pContinuation, int pSelectID = 0)
    {
        if (aActiveTutorial is { } tutorial)
            aUserData.SendTutorialPacket((TUTORIAL_ID)tutorial.vTutorialID, pSelectID, pContinuation);
    }

    private void _ContinueWith(string pName)
    {
        EndTutorial();
        CreateTutorialPrefab(pName, pIsMatch: false);
    }
}
