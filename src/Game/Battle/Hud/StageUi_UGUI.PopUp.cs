using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>What lies over the course for a while: the panel of a match that waits, and the one that counts taps.</summary>
public sealed partial class StageUi_UGUI
{
    // The last taps come when the skill counts no more.
    private const double cLateTouchTime = .4;

    public SceneObject vPopUpPanel = null!;

    /// <summary>Shown while a skill asks for taps.</summary>
    public SceneObject vTouchInputPanel = null!;
    public StageTouchInput vTouchInput = null!;

    /// <summary>Takes the taps that come too late, or they would press what lies below.</summary>
    public SceneObject vLateTouchArea = null!;

    /// <summary>The panel is open.</summary>
    public bool aIsPopUp { get; private set; }

    /// <summary>Until all players are ready.</summary>
    public void OpenGameStartPopUp()
    {
        vPopUpPanel.Active = true;
        aIsPopUp = true;
        ShowPlayerHud(false);
    }

    public void ClosePopUp()
    {
        if (vStage.aControlPlayer?.aVuzaPlayer.aGameOverState == VuzaPlayer.GameOverState.None)
            ShowPlayerHud(true);
        vPopUpPanel.Active = false;
        aIsPopUp = false;
        _ResumeTime();
    }

    /// <summary>Whoever has stopped the time, the match and the next scene go on.</summary>
    private static void _ResumeTime()
    {
        if (PlayTime.valid)
            PlayTime.get.PauseTime(false);
    }

    protected override void OnDestroy() => _ResumeTime();

    /// <summary>Counts the taps that the skill can take.</summary>
    public void StartTouchInput(VuzaSkillSpec pVuzaSkillSpec)
    {
        vTouchInput.vMaxInputCount = pVuzaSkillSpec.aSkillJumpParam!.aMaxTouchCount;
        vTouchInputPanel.Active = true;
    }

    /// <summary>The taps since then; none when nobody asked for them.</summary>
    public int EndTouchInput()
    {
        if (!vTouchInputPanel.ActiveInHierarchy)
            return 0;
        vTouchInputPanel.Active = false;
        vLateTouchArea.Active = true;
        RunLater(() => vLateTouchArea.Active = false, cLateTouchTime);
        return vTouchInput.aTouchCount;
    }
}
