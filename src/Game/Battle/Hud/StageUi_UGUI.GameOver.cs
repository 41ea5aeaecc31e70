using Climbrace.Game.App;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

// Giving up, and the game-over views of the local player and the opponent.
public sealed partial class StageUi_UGUI
{
    // Seconds for which the opponent's game-over window stays open.
    private const double cOtherPlayerTime = 2;

    /// <summary>The local player's final height, written to every text under this object.</summary>
    public SceneObject vGameOverRecordObj = null!;

    // The messages "You gave up" and "Watching your rival".
    public SceneObject vGameOverObserverPrevMsg = null!;
    public SceneObject vNowObserverMsg = null!;

    // The opponent's game-over window and its message.
    public SceneObject vOppPlayerBottomRight = null!;
    public SceneObject vOppPlayerGameOverMsgObj = null!;
    public Text vOppPlayerGameOverMsgText = null!;
    public Text vOppPlayerGameOverHeightText = null!;

    // The camera that renders into that window, and the flames that it sees.
    public SceneObject? vOppPlayerGameOverCamera;
    public SceneObject? vOppPlayerGameOverFlame;

    public StageUIPVPOverPopUp_UGUI vPVPOverPopUp = null!;

    /// <summary>The box is docked over the gauge and the emoticon button.</summary>
    public bool aIsGiveUpBoxOpen => mGiveUpBox.Alive() is not null;

    private CommonPopup? mGiveUpBox;

    private void _OnQuit() => OpenOptionMenuPopUp();

    /// <summary>Handles the back key: closes the waiting panel if it is open, otherwise offers to give up.</summary>
    public bool TryClosePopUp()
    {
        if (vPopUpPanel.ActiveInHierarchy)
            ClosePopUp();
        else
            OpenOptionMenuPopUp();
        return false;
    }

    /// <summary>Asks whether to give up. A tutorial match cannot be given up; there it closes the pages.</summary>
    public void OpenOptionMenuPopUp()
    {
        if (GameManager.main.aGameMode == GameMode.Tutorial)
        {
            Scenes.FindOfType<TutorialBEPopup>()?.OnClickCloseTutorialPopup();
            return;
        }
        if (aIsMatchOver || aIsGiveUpBoxOpen)
            return;
        var box = mGiveUpBox = CommonPopup.MessageBox(
            "게임 포기?", "Popup_PVP_GiveUp_Info", UIPopupState.CANCEL, pOKCallback: _ => QuitGame());
        if (box is null)
            return;
        box.SetChangeLabelButton(UIPopupState.OK, "나가기", "Popup_PVP_GiveUp_Ok_Button");
        box.SetChangeLabelButton(UIPopupState.CANCEL, "계속하기", "Popup_PVP_GiveUp_Cancel_Button");
        box.Dock("Common/icon-exit");

        // The race continues behind the box, so staying is the primary button.
        var leave = box.vArrButtons[(int)UIPopupState.OK];
        var stay = box.vArrButtons[(int)UIPopupState.CANCEL];
        (leave.Sprite, stay.Sprite) = (stay.Sprite, leave.Sprite);
        leave.Transform.SiblingIndex = 0;
    }

    public void QuitGame()
    {
        if (vStage.aVuzaRoom is null)
        {
            GameManager.main.QuitToLobby(false);
            return;
        }
        vStage.aIsGiveUp = true;
        vStage.aVuzaProtocol.ExitRoom();
    }

    /// <summary>The number of players who have fallen or touched the flame.</summary>
    public int GetPlayerGameOverCount() => vStage.aPlayers.Count(static view => view?.aVuzaPlayer.aIsDead == true);

    /// <summary>Called when the local run ends, and again when the match ends.</summary>
    public void ShowGameOverRecord(int pHeight)
    {
        // At the end of a match the verdict gives the height, and the record would cover the close-up.
        if (aIsMatchOver && !vStage.aIsGiveUp)
            return;
        foreach (var text in vGameOverRecordObj.AllInChildren<Text>(includeInactive: true))
            text.Write(GetRecordHeightString(pHeight, pIsLower: true));
        vGameOverRecordObj.Active = true;
        vGameOverObserverPrevMsg.Active = GetPlayerGameOverCount() < 1
            && vStage.aControlPlayer?.aVuzaPlayer.aGameOverState != VuzaPlayer.GameOverState.TimeUp;
    }

    public void HideGameOverRecord()
    {
        vGameOverRecordObj.Active = false;
        vGameOverObserverPrevMsg.Active = false;
    }

    /// <summary>Called after the local game-over presentation, when the camera moves to the opponent.</summary>
    public void ShowObserverMsg(int pPlayerIdx)
    {
        _FindAndPlayGameOverSlider(pPlayerIdx);
        if (GetPlayerGameOverCount() < 2)
            GameManager.main.vFyber.RequestBanner();

        // Giving up ends the match at once; its message stays until the verdict replaces it.
        if (aIsMatchOver)
            return;
        HideGameOverRecord();
        vEmoticonMgr.MoveAboveBanner();
        vNowObserverMsg.Active = vStage.aCanWatchOpponent && GameManager.main.aMatchMode != MatchMode.Ranking;
    }

    /// <summary>Called when the match is over. Clears the HUD for the verdict.</summary>
    public void OpenPVPOverPopUp()
    {
        vPVPOverPopUp.Object.Active = true;
        _StopStartCount();
        stageGameEndCounter.GameOverCountStop();
        _ShowWarning(aIsTimeUp);
        mGiveUpBox.Alive()?.OnClickedCancel();
        vNowObserverMsg.Active = false;
        HideGameOverRecord();
        CloseOtherPlayer();
        EndTouchInput();
        ShowPlayerHud(false);
        foreach (var hud in vPlayerHuds)
            hud.InfoHudOnOff(false);
    }

    public void CloseOtherPlayer()
    {
        vOppPlayerBottomRight.Active = false;
        vOppPlayerGameOverMsgObj.Active = false;
        vOppPlayerGameOverCamera?.Active = false;
        _RefreshIndicators();
    }

    private void _FindAndPlayGameOverSlider(int pPlayerIdx)
    {
        foreach (var view in vStage.aPlayers)
            if (view?.aVuzaPlayer.aPlayerIdx == pPlayerIdx)
                view.aHeightSlider?.GameOverSliderAnimation();
    }

    /// <summary>
    /// Called when the opponent's run ends, with the camera of the death cutscene. In a tutorial match the window
    /// stays open until the tutorial closes it.
    /// </summary>
    public void ShowGameOverOther(
        Transform? pCameraTransform, int pPlayerIdx, string pPlayerName, int pHeight, bool pTutorial)
    {
        if (aIsMatchOver)
            return;
        vNowObserverMsg.Active = false;
        vOppPlayerBottomRight.Active = true;
        vOppPlayerGameOverMsgObj.Active = true;
        _RefreshIndicators();
        vOppPlayerGameOverMsgText.Localize("InGame_OtherPlayer_GameOver_Message", pPlayerName);
        vOppPlayerGameOverHeightText.Write(GetRecordHeightString(pHeight, pIsLower: true));
        if (vOppPlayerGameOverCamera is not null)
        {
            vOppPlayerGameOverCamera.Active = true;
            if (pCameraTransform is not null)
                _LookAtOther(pCameraTransform.Parent);
        }

        if (!pTutorial)
            Run(NextSliderAnimation(pPlayerIdx));
    }

    private void _LookAtOther(Transform? pCutscene)
    {
        vOppPlayerGameOverFlame!.Active = true;
        vOppPlayerGameOverFlame.Transform.SetParent(pCutscene, keepWorld: false);
        vOppPlayerGameOverFlame.Transform.Place(new(0, -.85f, 0), Quaternion.Identity, Vector3.One);
        vOppPlayerGameOverCamera!.Transform.SetParent(pCutscene, keepWorld: false);
        var rotation = Quaternion.FromEuler(new(78, 0, 180));
        vOppPlayerGameOverCamera.Transform.Place(new(0, .23f, -.25f), rotation, Vector3.One);
    }

    /// <summary>Closes the opponent's game-over window after a delay and greys out the standings row.</summary>
    public IEnumerator NextSliderAnimation(int pPlayerIdx)
    {
        yield return new Wait(cOtherPlayerTime);
        CloseOtherPlayer();
        _FindAndPlayGameOverSlider(pPlayerIdx);
    }
}
