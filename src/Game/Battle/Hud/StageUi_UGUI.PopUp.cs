using Climbrace.Game.App;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

// The panels that cover the course: the waiting panel and the tap panel.
public sealed partial class StageUi_UGUI
{
    // Seconds for which touches are swallowed after the tap panel closes.
    private const double cLateTouchTime = .4;

    public SceneObject vPopUpPanel = null!;

    /// <summary>Shown while a skill asks for taps.</summary>
    public SceneObject vTouchInputPanel = null!;
    public StageTouchInput vTouchInput = null!;

    /// <summary>Swallows late taps, which would otherwise hit the controls under the panel.</summary>
    public SceneObject vLateTouchArea = null!;

    /// <summary>Whether the waiting panel is open.</summary>
    public bool aIsPopUp { get; private set; }

    /// <summary>Shows the waiting panel until all players are ready.</summary>
    public void OpenGameStartPopUp()
    {
        vPopUpPanel.Active = true;
        GameManager.main.SavePlay();
        aIsPopUp = true;
        ShowPlayerHud(false);
    }

    public void ClosePopUp()
    {
        if (vStage.aControlPlayer?.aVuzaPlayer.aGameOverState == VuzaPlayer.GameOverState.None)
            ShowPlayerHud(true);
        vPopUpPanel.Active = false;
        aIsPopUp = false;
        vStage.PauseAudio(false);
        _ResumeTime();
    }

    /// <summary>A pause must not outlast the panel or carry over into the next scene.</summary>
    private static void _ResumeTime()
    {
        if (PlayTime.valid)
            PlayTime.get.PauseTime(false);
    }

    protected override void OnDestroy() => _ResumeTime();

    /// <summary>Opens the tap panel with the skill's tap limit.</summary>
    public void StartTouchInput(VuzaSkillSpec pVuzaSkillSpec)
    {
        vTouchInput.vMaxInputCount = pVuzaSkillSpec.aSkillJumpParam!.aMaxTouchCount;
        vTouchInputPanel.Active = true;
        _RefreshIndicators(); // the pointing hand is drawn over the lower arrow
    }

    /// <summary>Closes the tap panel and returns its tap count, or 0 if it was not open.</summary>
    public int EndTouchInput()
    {
        if (!vTouchInputPanel.ActiveInHierarchy)
            return 0;
        vTouchInputPanel.Active = false;
        _RefreshIndicators();
        vLateTouchArea.Active = true;
        RunLater(() => vLateTouchArea.Active = false, cLateTouchTime);
        return vTouchInput.aTouchCount;
    }
}
