using Climbrace.Game.App;
using Climbrace.Game.Social;

namespace Climbrace.Game.Battle;

/// <summary>
/// The interface of the battle scene. It holds what each climber has there, and shows what concerns the match: its time, its
/// start and its end.
/// </summary>
public sealed partial class StageUi_UGUI : Component, IPopUpItem
{
    public Stage vStage = null!;
    public StageEmoticonMgr vEmoticonMgr = null!;

    /// <summary>Shows the interface.</summary>
    public Camera vUiCamera = null!;

    public Text vCurrentHeightLabel = null!;

    /// <summary>One for each player, by his number.</summary>
    public StagePlayerHudEx_UGUI[] vPlayerHuds = [];
    public StagePlayerHeightSlider_UGUI[] vPlayerHeightSliders = [];
    public StagePlayerIndicator_UGUI[] vPlayerIndicators = [];

    /// <summary>The places on the ladder of heights, the highest first, and what holds them.</summary>
    public SceneObject[] vHeightLightOrder = [];
    public SceneObject vHeightLightOrderRoot = null!;

    /// <summary>Announces the opponent's skill.</summary>
    public Animator vOppPlayerSkillPopup = null!;
    public UiRect vOppPlayerSkillPopupRoot = null!;
    public Image vOppPlayerSkillIcon = null!;

    /// <summary>The next record to beat in a league's match.</summary>
    public UIStageRankingPanel? uIStageRankingPanel;

    public SceneObject vBottomMessageObj = null!;
    public Text vBottomMessageText = null!;

    private int mLastRecordHeight = -1;
    private StagePlayerHeightSlider_UGUI? mHigherSlider;
    private Routine? mHideBottomMessageRoutine;

    protected override void OnCreate()
    {
        this.CheckLinks([
            vStage, vUiCamera, vTimeAttackModeObject, vNormalLabTimeSprite, vWarningLabTimeSprite, vLapTimeLabel, vCurrentHeightLabel, vPopUpPanel]);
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
        UpdateCurrentRecordHeight(0);
        _InitLapTime();

        if (GameManager.main.aMatchMode == MatchMode.Ranking)
            _HeightSliderOnOff();
    }

    private static void _HideAll(Component[] pParts)
    {
        foreach (var part in pParts)
            part.Object.Active = false;
    }

    /// <summary>A league's match compares heights with the league, not with an opponent.</summary>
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
        vCurrentHeightLabel.Write($"{pCurrentRecordHeight}m");
    }

    public void InitStageRankingPanel()
    {
        if (GameManager.main.aMatchMode == MatchMode.Ranking)
            uIStageRankingPanel?.Init(vStage.aControlPlayer!);
    }

    /// <summary>For the climbers that are there; whoever has only a name and a portrait keeps them.</summary>
    public void ShowPlayerHud(bool pIsShow)
    {
        foreach (var hud in vPlayerHuds)
            if (hud.Object.ActiveInHierarchy)
                hud.ShowGauge(pIsShow);
    }

    /// <summary>Puts a player's slider on a place of the ladder. The highest comes first.</summary>
    public void ChangeHeightSlideParent(int pSliderIdx, bool pFirst, int pIdx)
    {
        var (slider, slot) = (vPlayerHeightSliders[pIdx], vHeightLightOrder[pSliderIdx].Transform);
        if (slider.Transform.Parent != slot)
            slider.Transform.SetParent(slot, keepWorld: false);
        if (!pFirst)
            mHigherSlider?.KeepOff(slider);
        mHigherSlider = slider;
        slider.ChangeSliderImage(pIdx == vStage.aControlPlayer?.aVuzaPlayer.aPlayerIdx);
    }

    /// <summary>Where a point of the world is seen, as a place of the interface.</summary>
    public Vector3 GetUiPosition(Vector3 pWorldPosition) => vUiCamera.ViewportToWorld(vStage.vView.aActiveCamera.WorldToViewport(pWorldPosition));

    /// <summary>In the upper left corner for an opponent who leads, else in the lower right one.</summary>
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
        vStage.ShowIndicators(!isUp); // the arrow to him would lie on his picture
    }

    public void OppPlayerSkillPopupClose()
    {
        vOppPlayerSkillPopup.SetBool("Active", false);
        vStage.ShowIndicators(!vPVPOverPopUp.Object.Active);
    }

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
}
