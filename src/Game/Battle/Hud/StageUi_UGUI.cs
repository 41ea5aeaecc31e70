using Climbrace.Game.App;
using Climbrace.Game.Social;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// The root of the battle HUD. It owns each player's HUD elements and shows the match clock, countdown and result.
/// </summary>
public sealed partial class StageUi_UGUI : Component, IPopUpItem
{
    // The gauge's upper edge, as a fraction of the viewport's height.
    private const float cCoveredHeight = .15f;

    public Stage vStage = null!;
    public StageEmoticonMgr vEmoticonMgr = null!;

    public Camera vUiCamera = null!;

    public Text vCurrentHeightLabel = null!;

    /// <summary>The door button, which offers to give up.</summary>
    public SceneObject vPauseButton = null!;

    // The HUD elements of each player, by player index.
    public StagePlayerHudEx_UGUI[] vPlayerHuds = [];
    public StagePlayerHeightSlider_UGUI[] vPlayerHeightSliders = [];
    public StagePlayerIndicator_UGUI[] vPlayerIndicators = [];

    // The slots of the standings, leader first, and their parent.
    public SceneObject[] vHeightLightOrder = [];
    public SceneObject vHeightLightOrderRoot = null!;

    /// <summary>Announces the opponent's skill.</summary>
    public Animator vOppPlayerSkillPopup = null!;
    public UiRect vOppPlayerSkillPopupRoot = null!;
    public Image vOppPlayerSkillIcon = null!;

    /// <summary>Shows the next record to beat in a league match.</summary>
    public UIStageRankingPanel uIStageRankingPanel = null!;

    public SceneObject vBottomMessageObj = null!;
    public Text vBottomMessageText = null!;
    public StageSystemLabel_UGUI vSystemMessageLabel = null!;

    /// <summary>True once the player data has reported a new best height in this scene.</summary>
    public bool aIsNewRecord { get; private set; }

    public bool aIsMatchOver => vPVPOverPopUp.Object.Active;

    /// <summary>True from the end of the countdown until the match is over.</summary>
    public bool aIsRacing => vStage.aVuzaProtocol is { aIsPlayStarted: true } && !aIsMatchOver;

    private int mLastRecordHeight = -1;
    private bool mIsSkillPopupOpen;
    private Routine? mHideBottomMessageRoutine;

    protected override void OnCreate()
    {
        this.CheckLinks([
            vStage, vUiCamera, vTimeAttackModeObject, vNormalLabTimeSprite, vWarningLabTimeSprite, vLapTimeLabel,
            vCurrentHeightLabel, vSystemMessageLabel, vPopUpPanel, vTouchInputPanel, vTouchInput]);
        this.CheckCount(vLayerAudioSources, cSoundLayerCount);
        vTimeAttackModeObject.Active = false;
        _HideAll(vPlayerHuds);
        this.CheckCount(vPlayerHuds, GameConfig.get.aMaxPlayerCount);
        if (vStage.vPlayMode == Stage.PlayMode.Pvp)
        {
            this.CheckCount(vPlayerHeightSliders, GameConfig.get.aMaxPlayerCount);
            this.CheckCount(vPlayerIndicators, GameConfig.get.aMaxPlayerCount);
            _HideAll(vPlayerHeightSliders);
            _HideAll(vPlayerIndicators);
        }
        _ShowTestObjects(GameManager.main.vIsTestShowTestObjects);
        UpdateCurrentRecordHeight(0);
        _InitLapTime();
        vPauseButton.Active = GameManager.main.vUserData.IsClearTutorial(); // a tutorial match cannot be given up

        if (GameManager.main.aMatchMode == MatchMode.Ranking)
            _HeightSliderOnOff();
    }

    protected override void OnEnable()
    {
        GameManager.main.vUserData.aOnUpdateBestHeightDelegate += _OnUpdateBestHeight;
        PopUpManager.main?.AddItem(this);
        PopUpManager.main?.aOnQuitDelegate += _OnQuit;
    }

    protected override void OnDisable()
    {
        PopUpManager.main?.RemoveItem(this);
        PopUpManager.main?.aOnQuitDelegate -= _OnQuit;
        GameManager.main.Alive()?.vUserData.aOnUpdateBestHeightDelegate -= _OnUpdateBestHeight;
    }

    protected override void OnStart()
    {
        var game = GameManager.main;
        if (game.aGamePhase == GamePhase.StageTest)
            OpenGameStartPopUp();
        if (game.aGameMode == GameMode.Tutorial && game.vTutorialMgr.IsFirstMatchOf(TutorialVersion.Pages))
            OpenTutorialPopUp();
    }

    private static void _HideAll(Component[] pParts)
    {
        foreach (var part in pParts)
            part.Object.Active = false;
    }

    /// <summary>Hides the standings: a league match is played against records, not an opponent.</summary>
    private void _HeightSliderOnOff()
    {
        vHeightLightOrderRoot.Active = false;
        foreach (var slot in vHeightLightOrder)
            slot.Active = false;
    }

    protected override void OnUpdate()
    {
        if (!vStage.aVuzaProtocol.aIsPlayStarted)
            return;
        vStage.CalculateHeightAverage();
        vStage.CheckHeightSliders();
    }

    /// <summary>Called every frame of the race.</summary>
    public void UpdateCurrentRecordHeight(int pCurrentRecordHeight)
    {
        if (pCurrentRecordHeight == mLastRecordHeight)
            return;
        mLastRecordHeight = pCurrentRecordHeight;
        vCurrentHeightLabel.Write($"{pCurrentRecordHeight}m"); // allocates nothing, unlike GetRecordHeightString
    }

    public static string GetRecordHeightString(int pRecordHeight, bool pIsLower) =>
        $"{pRecordHeight}{(pIsLower ? "m" : "M")}";

    private void _OnUpdateBestHeight(int pBestHeight)
    {
        if (aIsNewRecord)
            return;
        aIsNewRecord = true;
        Logger.Log($"aIsNewRecord={aIsNewRecord}");
    }

    public void StartJumpCharge() => vStage.aVuzaProtocol.Input_Charge();

    public void Jump() => vStage.aVuzaProtocol.Input_Jump();

    public void InitStageRankingPanel()
    {
        if (GameManager.main.aMatchMode == MatchMode.Ranking)
            uIStageRankingPanel.Init(vStage.aControlPlayer!);
    }

    /// <summary>Shows or hides the combo gauges. Name tags are not affected.</summary>
    public void ShowPlayerHud(bool pIsShow)
    {
        foreach (var hud in vPlayerHuds)
            if (hud.Object.ActiveInHierarchy)
                hud.ShowGauge(pIsShow);
    }

    /// <summary>Moves a player's row into a slot of the standings; slot 0 is the leader's.</summary>
    public void ChangeHeightSlideParent(int pSliderIdx, int pIdx)
    {
        var slider = vPlayerHeightSliders[pIdx];
        var slot = vHeightLightOrder[pSliderIdx].Transform;
        if (slider.Transform.Parent != slot)
            slider.Transform.SetParent(slot, keepWorld: true); // the row then slides into place
        slider.ChangeSliderImage(pIdx == vStage.aControlPlayer?.aVuzaPlayer.aPlayerIdx);
    }

    /// <summary>
    /// Whether the followed player has fallen so far that the gauge and the emoticon button cover the character.
    /// </summary>
    public bool aIsPlayerAtTheBottom =>
        vStage.aViewPlayer is { } player && vStage.vView.aMainCamera.Enabled
        && vStage.vView.aMainCamera.WorldToViewport(player.vCenterFxRoot.Position).Y < cCoveredHeight;

    /// <summary>Converts a point on the course to the UI camera's world space.</summary>
    public Vector3 GetUiPosition(Vector3 pWorldPosition) =>
        vUiCamera.ViewportToWorld(vStage.vView.aActiveCamera.WorldToViewport(pWorldPosition));

    /// <summary>Opens the cut-in: top left for an opponent who is ahead, otherwise bottom right.</summary>
    public void OppPlayerSkillPopupOpen(bool isUp)
    {
        var corner = isUp ? new Vector2(0, 1) : new(1, 0);
        vOppPlayerSkillPopupRoot.SetAnchors(corner, corner);
        vOppPlayerSkillPopupRoot.Pivot = corner;
        vOppPlayerSkillPopupRoot.AnchoredPosition = Vector2.Zero;
        if (vStage.aRivalPlayer is { } rival)
            vOppPlayerSkillIcon.Sprite = rival.aHud.vSkillBIcon.Sprite;
        vOppPlayerSkillPopup.Object.Active = true;
        vOppPlayerSkillPopup.SetBool("Active", true);
        mIsSkillPopupOpen = true;
        _RefreshIndicators();
    }

    public void OppPlayerSkillPopupClose()
    {
        vOppPlayerSkillPopup.SetBool("Active", false);
        mIsSkillPopupOpen = false;
        RunLater(_RefreshIndicators, HudClips.cCornerTime); // by then the popup has shrunk away
    }

    /// <summary>Whether one of the opponent's windows is open in the lower right corner.</summary>
    public bool aIsOpponentWindowBelow =>
        vOppPlayerBottomRight.Active || mIsSkillPopupOpen && vOppPlayerSkillPopupRoot.Pivot.Y == 0;

    /// <summary>The arrows and the tutorial's mission share their positions with the opponent's windows.</summary>
    private void _RefreshIndicators()
    {
        vStage.ShowIndicators(
            !mIsSkillPopupOpen && !vOppPlayerBottomRight.Active && !vTouchInputPanel.Active && !aIsMatchOver);
        vStage.aTutorialMission?.vMissionGaugeRoot.Object.Active = !aIsOpponentWindowBelow;
    }

    public void ShowSystemMessage(bool pIsShow) => vSystemMessageLabel.ShowMessage(pIsShow);

    /// <summary>Only testers see these messages; they are not localised.</summary>
    public void UpdateSystemMessage(string pMessage, float pDuration)
    {
        if (GameConfig.get.aIsTestCheatMenu)
            vSystemMessageLabel.SetMessage(pMessage, pDuration);
    }

    /// <summary>Shows a network status message at the bottom edge.</summary>
    public void ShowBottomMessage(string pMessage, bool pAutoHide, float pHideDelay)
    {
        mHideBottomMessageRoutine?.Stop();
        vBottomMessageText.Write(pMessage);
        vBottomMessageObj.Active = true;
        if (pAutoHide)
            mHideBottomMessageRoutine = RunLater(HideBottomMessage, pHideDelay);
    }

    public void HideBottomMessage() => vBottomMessageObj.Active = false;
}
