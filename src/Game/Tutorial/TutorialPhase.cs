using Climbrace.Game.App;
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tutorial;

/// <summary>One tutorial step: a shade, a message, and a hand that shows where to touch.</summary>
public sealed class TutorialPhase : Component
{
    // Alpha change per second.
    private const float cFadeSpeed = 4;

    /// <summary>Fades the shade.</summary>
    public CanvasGroup canvasGroup = null!;

    public SceneObject tutorialContents = null!;

    /// <summary>The hand and its touch area, which appear last so that the message cannot be skipped unread.</summary>
    public SceneObject vTouch = null!;

    /// <summary>The shade's alpha from the touch until the next phase appears.</summary>
    public float vTouchedAlpha;

    /// <summary>An extra object that is hidden after the delay of the phase's sheet row.</summary>
    public SceneObject? vDisappearObj;

    /// <summary>The point that the screen zooms to before the phase appears; null for no zoom.</summary>
    public UiRect? camDestination;

    /// <summary>Each move of the zoom takes 1 / playSpeed seconds.</summary>
    public float playSpeed = 2;

    /// <summary>How far the zoom moves the camera forward, in world units.</summary>
    public float camDepth = 1;

    public float uiScale = 1.3f;

    /// <summary>Seconds from the message to the hand.</summary>
    public float aTouchDelay { get; set; }

    private TutorialUIControl mTutorialControl = null!;
    private VuzaTutorialSpec mTutorialSpec = null!;
    private float mTargetAlpha;

    public void Init(TutorialUIControl pControl, VuzaTutorialSpec pTutorialSpec)
    {
        mTutorialControl = pControl;
        mTutorialSpec = pTutorialSpec;
        aTouchDelay = pTutorialSpec.aTouchDelay;
        canvasGroup.Alpha = 0;
    }

    protected override void OnUpdate()
    {
        float step = cFadeSpeed * HostTime.UnscaledDelta;
        canvasGroup.Alpha = Math.Clamp(mTargetAlpha, canvasGroup.Alpha - step, canvasGroup.Alpha + step);
        if (mTargetAlpha == 0 && canvasGroup.Alpha == 0)
            Object.Active = false;
    }

    /// <summary>Reveals the elements in turn. The tutorial runs this routine, as this object starts inactive.</summary>
    public IEnumerator Show()
    {
        yield return new Wait(mTutorialSpec.aStartDelay);
        foreach (var phase in mTutorialControl.phaseList)
            phase._Hide(pShadeAlpha: 0);
        mTargetAlpha = 1;
        Object.Active = true;
        yield return new Wait(mTutorialSpec.aMsgDelay);
        tutorialContents.Active = true;
        if (vDisappearObj is { } extra)
            RunLater(() => extra.Active = false, mTutorialSpec.aDisappearAddObjDelay);
        yield return new Wait(aTouchDelay);
        vTouch.Active = true;
    }

    /// <summary>Advances to the next phase, or runs the action that the sheet names instead.</summary>
    public void OnClickNextTutorial()
    {
        _Hide(vTouchedAlpha);
        if (mTutorialSpec.aExcuteFunction == "")
            mTutorialControl.PlayPhase(mTutorialSpec.aIdx + 1);
        else
            GameManager.main.vTutorialMgr.OnExcuteFunction(mTutorialSpec.aExcuteFunction);
    }

    /// <summary>Resumes the match. An event in the match then starts the next phase.</summary>
    public void OnClickFirstTutorial()
    {
        Scenes.FindOfType<Stage>()?.aTutorialPause = false;
        _Hide(vTouchedAlpha);
        GameManager.main.vTutorialMgr.OnExcuteFunction(mTutorialSpec.aExcuteFunction);
    }

    private void _Hide(float pShadeAlpha)
    {
        mTargetAlpha = pShadeAlpha;
        tutorialContents.Active = false;
        vTouch.Active = false;
    }
}
