using Climbrace.Game.Data;
using Climbrace.Game.Foundation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The interface of the battle scene.</summary>
public sealed class StageUi_UGUI : Component
{
    public Stage vStage = null!;
    public StageEmoticonMgr vEmoticonMgr = null!;
    public Text vLapTimeLabel = null!, vCurrentHeightLabel = null!;

    /// <summary>One for each player, by his number.</summary>
    public StagePlayerHudEx_UGUI[] vPlayerHuds = [];
    public StagePlayerHeightSlider_UGUI[] vPlayerHeightSliders = [];
    public StagePlayerIndicator_UGUI[] vPlayerIndicators = [];

    /// <summary>The places on the ladder of heights, the highest first.</summary>
    public SceneObject[] vHeightLightOrder = [];

    /// <summary>Shown while the match waits for its players.</summary>
    public SceneObject vPopUpPanel = null!;

    /// <summary>The pictures 3, 2, 1 and GO.</summary>
    public SceneObject vGameStartCount = null!;

    /// <summary>Asks for the first touch of the training.</summary>
    public SceneObject? aTutorialTouchObj { get; set; }

    public SceneObject vBottomMessageObj = null!;
    public Text vBottomMessageText = null!;

    /// <summary>Open while a skill counts the player's taps.</summary>
    public SceneObject vTouchInputPanel = null!;
    public StageTouchInput vTouchInput = null!;

    /// <summary>Shows the end of another player.</summary>
    public SceneObject vOppPlayerBottomRight = null!;

    private Routine? mHideBottomMessageRoutine;

    /// <summary>The panel of the waiting match is open.</summary>
    public bool aIsPopUp { get; private set; }

    protected override void OnCreate() =>
        this.CheckLinks([vStage, vEmoticonMgr, vLapTimeLabel, vCurrentHeightLabel, vPopUpPanel, vGameStartCount, vBottomMessageObj, vBottomMessageText,
            vTouchInputPanel, vTouchInput, vOppPlayerBottomRight]);

    public void OpenGameStartPopUp()
    {
        aIsPopUp = true;
        vPopUpPanel.Active = true;
    }

    public void ClosePopUp()
    {
        aIsPopUp = false;
        vPopUpPanel.Active = false;
    }

    /// <summary>Called when all players are ready.</summary>
    public void ShowGameMode() => UpdateLapTime(0);

    /// <summary>Called when all players are ready: 3, 2, 1, GO, while the characters come in, and the music at the end.</summary>
    public void StartReadyCount()
    {
        vGameStartCount.Active = true;
        vStage.StartAnimPlay();
        vStage.StartScreenOff();
        vStage.vPlay.PlayBgm();
    }

    /// <summary>Called every frame of the race with the milliseconds that have passed.</summary>
    public void UpdateLapTime(int pPlayTime) => vLapTimeLabel.Write($"{Math.Max(0, GameConfig.get.aTimeAttackModeTimeLimit - pPlayTime) / 1000}");

    /// <summary>Called every frame of the race.</summary>
    public void UpdateCurrentRecordHeight(int pCurrentRecordHeight) => vCurrentHeightLabel.Write($"{pCurrentRecordHeight}m");

    public void HideTutorialTouch() => aTutorialTouchObj?.Active = false;

    public void ShowPlayerHud(bool pIsShow)
    {
        foreach (var hud in vPlayerHuds)
            if (hud.Object.ActiveInHierarchy)
                hud.ShowGauge(pIsShow);
    }

    /// <summary>Puts a player's slider on a place of the ladder.</summary>
    public void ChangeHeightSlideParent(int pSliderIdx, bool pFirst, int pIdx) =>
        vPlayerHeightSliders[pIdx].Transform.SetParent(vHeightLightOrder[pSliderIdx].Transform, keepWorld: false);

    /// <summary>Whether the music has to hurry: the time is nearly up.</summary>
    public bool IsWarningBgmStatus() => false;

    /// <summary>A line for troubles of the network.</summary>
    public void ShowBottomMessage(string pMessage, bool pAutoHide, float pHideDelay)
    {
        mHideBottomMessageRoutine?.Stop();
        vBottomMessageText.Write(pMessage);
        vBottomMessageObj.Active = true;
        if (pAutoHide)
            mHideBottomMessageRoutine = RunLater(HideBottomMessage, pHideDelay);
    }

    public void HideBottomMessage() => vBottomMessageObj.Active = false;

    /// <summary>Where a point of the world lies on the interface.</summary>
    public Vector3 GetUiPosition(Vector3 pWorldPosition) => vStage.vView.aMainCamera.WorldToScreen(pWorldPosition) with { Z = 0 };

    /// <summary>Opens the panel for the taps that the skill can take.</summary>
    public void StartTouchInput(VuzaSkillSpec pVuzaSkillSpec)
    {
        vTouchInput.vMaxInputCount = pVuzaSkillSpec.aSkillJumpParam?.aMaxTouchCount ?? 0;
        vTouchInputPanel.Active = true;
    }

    /// <summary>The taps; none when the panel is not open.</summary>
    public int EndTouchInput()
    {
        if (!vTouchInputPanel.ActiveInHierarchy)
            return 0;
        vTouchInputPanel.Active = false;
        return vTouchInput.aTouchCount;
    }

    /// <summary>The frame about the rival's great skill, at the top left or at the bottom right.</summary>
    public void OppPlayerSkillPopupOpen(bool isUp)
    {
    }

    public void OppPlayerSkillPopupClose()
    {
    }

    /// <summary>Nothing shows these messages.</summary>
    public void UpdateSystemMessage(string pMessage, float pDuration)
    {
    }

    /// <summary>The player's run is over: how high he came.</summary>
    public void ShowGameOverRecord(int pHeight)
    {
    }

    /// <summary>From now on the player watches.</summary>
    public void ShowObserverMsg(int pPlayerIdx)
    {
    }

    /// <summary>The run of another player is over. His last moment is seen from beside this camera.</summary>
    public void ShowGameOverOther(Transform pCameraTransform, int pPlayerIdx, string pPlayerName, int pHeight, bool pTutorial)
    {
    }
}
