using Climbrace.Game.App;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>Giving up, and what is shown when a run is over: the player's own record, then the opponent who still climbs.</summary>
public sealed partial class StageUi_UGUI
{
    // The opponent's last moment is shown so long, in seconds.
    private const double cOtherPlayerTime = 2;

    /// <summary>The height stands on every text in it.</summary>
    public SceneObject vGameOverRecordObj = null!;

    /// <summary>Why nothing moves any more after giving up, and that the player now watches.</summary>
    public SceneObject vGameOverObserverPrevMsg = null!;
    public SceneObject vNowObserverMsg = null!;

    /// <summary>The opponent's last moment: its corner of the screen, and who it was.</summary>
    public SceneObject vOppPlayerBottomRight = null!;
    public SceneObject vOppPlayerGameOverMsgObj = null!;
    public Text vOppPlayerGameOverMsgText = null!;
    public Text vOppPlayerGameOverHeightText = null!;

    /// <summary>Look at the opponent in his cutscene, and burn before him.</summary>
    public SceneObject? vOppPlayerGameOverCamera;
    public SceneObject? vOppPlayerGameOverFlame;

    public StageUIPVPOverPopUp_UGUI vPVPOverPopUp = null!;

    private CommonPopup? mGiveUpBox;

    protected override void OnEnable()
    {
        PopUpManager.main?.AddItem(this);
        PopUpManager.main?.aOnQuitDelegate += _OnQuit;
    }

    protected override void OnDisable()
    {
        PopUpManager.main?.RemoveItem(this);
        PopUpManager.main?.aOnQuitDelegate -= _OnQuit;
    }

    private void _OnQuit() => OpenOptionMenuPopUp();

    /// <summary>The back key: it closes the panel of a waiting match, else it asks whether to give up.</summary>
    public bool TryClosePopUp()
    {
        if (vPopUpPanel.ActiveInHierarchy)
            ClosePopUp();
        else
            OpenOptionMenuPopUp();
        return false;
    }

    /// <summary>What the pause button does. A training match cannot be given up, only its pages can be left unread.</summary>
    public void OpenOptionMenuPopUp()
    {
        if (GameManager.main.aGameMode == GameMode.Tutorial)
        {
            Scenes.FindOfType<TutorialBEPopup>()?.OnClickCloseTutorialPopup();
            return;
        }
        if (vPVPOverPopUp.Object.Active)
            return; // the match is over: nothing is left to give up
        var box = mGiveUpBox = CommonPopup.MessageBox("게임 포기?", "Popup_PVP_GiveUp_Info", UIPopupState.CANCEL, pOKCallback: _ => QuitGame());
        if (box is null)
            return;
        box.SetChangeLabelButton(UIPopupState.OK, "나가기", "Popup_PVP_GiveUp_Ok_Button");
        box.SetChangeLabelButton(UIPopupState.CANCEL, "계속하기", "Popup_PVP_GiveUp_Cancel_Button");

        // The race goes on behind the box, so staying is the main button here.
        var (leave, stay) = (box.vArrButtons[(int)UIPopupState.OK], box.vArrButtons[(int)UIPopupState.CANCEL]);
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

    /// <summary>Called when the player's own run is over, and again at the end of the match.</summary>
    public void ShowGameOverRecord(int pHeight)
    {
        foreach (var text in vGameOverRecordObj.AllInChildren<Text>(includeInactive: true))
            text.Write($"{pHeight}m");
        vGameOverRecordObj.Active = true;
        vGameOverObserverPrevMsg.Active = vStage.aCanWatchOpponent && vStage.aControlPlayer?.aVuzaPlayer.aGameOverState == VuzaPlayer.GameOverState.GiveUp;
    }

    /// <summary>Called when the player's end has been shown: from now on he watches his opponent, if that one still climbs.</summary>
    public void ShowObserverMsg(int pPlayerIdx)
    {
        _FindAndPlayGameOverSlider(pPlayerIdx);
        vGameOverRecordObj.Active = false;
        vGameOverObserverPrevMsg.Active = false;
        vNowObserverMsg.Active = vStage.aCanWatchOpponent && GameManager.main.aMatchMode != MatchMode.Ranking;
    }

    /// <summary>Called when the match is over.</summary>
    public void OpenPVPOverPopUp()
    {
        vNowObserverMsg.Active = false;
        stageGameEndCounter.GameOverCountStop();
        mGiveUpBox.Alive()?.OnClickedCancel();
        Scenes.Find("PauseButton")?.Active = false;
        vOppPlayerBottomRight.Active = vOppPlayerGameOverMsgObj.Active = false;
        vStage.ShowIndicators(false);
        vPVPOverPopUp.Object.Active = true;
    }

    private void _FindAndPlayGameOverSlider(int pPlayerIdx)
    {
        foreach (var view in vStage.aPlayers)
            if (view?.aVuzaPlayer.aPlayerIdx == pPlayerIdx)
                view.aHeightSlider?.GameOverSliderAnimation();
    }

    /// <summary>
    /// Called when an opponent's run is over, with the camera of the cutscene that shows it.
    /// A training match goes on to the next step by itself.
    /// </summary>
    public void ShowGameOverOther(Transform? pCameraTransform, int pPlayerIdx, string pPlayerName, int pHeight, bool pTutorial)
    {
        vNowObserverMsg.Active = false;
        vOppPlayerBottomRight.Active = true;
        vOppPlayerGameOverMsgObj.Active = true;
        vOppPlayerGameOverMsgText.Write(string.Format(LocalizingTable.get.GetLocalizingText("InGame_OtherPlayer_GameOver_Message"), pPlayerName));
        vOppPlayerGameOverHeightText.Write($"{pHeight}m");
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
        vOppPlayerGameOverCamera.Transform.Place(new(0, .23f, -.25f), Quaternion.FromEuler(new(78, 0, 180)), Vector3.One);
        vStage.aRivalPlayer?.vCharacterRoot.Object.Layer = RenderLayer.cMatchUi; // only that camera sees it
    }

    /// <summary>The corner goes, and the opponent's place on the ladder turns grey.</summary>
    public IEnumerator NextSliderAnimation(int pPlayerIdx)
    {
        yield return new Wait(cOtherPlayerTime);
        vOppPlayerBottomRight.Active = false;
        vOppPlayerGameOverMsgObj.Active = false;
        _FindAndPlayGameOverSlider(pPlayerIdx);
        vOppPlayerGameOverCamera?.Active = false;
    }
}
