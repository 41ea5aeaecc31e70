using Climbrace.Game.App;
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tutorial;

/// <summary>One step of a tutorial: what it says, and the hand that shows where to touch. It takes one touch.</summary>
public sealed class TutorialPhase : Component
{
    public SceneObject tutorialContents = null!;

    /// <summary>The hand. The area that takes the touch lies in it, so that nobody skips what he cannot have read.</summary>
    public SceneObject vTouch = null!;

    private TutorialUIControl mTutorialControl = null!;
    private VuzaTutorialSpec mTutorialSpec = null!;

    public void Init(TutorialUIControl pControl, VuzaTutorialSpec pTutorialSpec)
    {
        (mTutorialControl, mTutorialSpec) = (pControl, pTutorialSpec);
        _Hide();
    }

    /// <summary>Part after part. The tutorial runs it, since this object sleeps until the first one appears.</summary>
    public IEnumerator Show()
    {
        yield return new Wait(mTutorialSpec.aStartDelay);
        Object.Active = true;
        yield return new Wait(mTutorialSpec.aMsgDelay);
        tutorialContents.Active = true;
        yield return new Wait(mTutorialSpec.aTouchDelay);
        vTouch.Active = true;
    }

    private void _Hide() => Object.Active = tutorialContents.Active = vTouch.Active = false;

    /// <summary>The touch of most phases: the next one follows, unless the sheet names something else to do.</summary>
    public void OnClickNextTutorial()
    {
        _Hide();
        if (mTutorialSpec.aExcuteFunction == "")
            mTutorialControl.PlayPhase(mTutorialSpec.aIdx + 1);
        else
            GameManager.main.vTutorialMgr.OnExcuteFunction(mTutorialSpec.aExcuteFunction);
    }

    /// <summary>The touch that lets a match go on. What happens there brings the next phase.</summary>
    public void OnClickFirstTutorial()
    {
        Scenes.FindOfType<Stage>()?.aTutorialPause = false;
        _Hide();
        GameManager.main.vTutorialMgr.OnExcuteFunction(mTutorialSpec.aExcuteFunction);
    }
}
