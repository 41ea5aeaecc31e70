using Climbrace.Game.App;
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tutorial;

/// <summary>One tutorial step: a message, and a hand that shows where to touch.</summary>
public sealed class TutorialPhase : Component
{
    public SceneObject tutorialContents = null!;

    /// <summary>The hand and its touch area, which appear last so that the message cannot be skipped unread.</summary>
    public SceneObject vTouch = null!;

    private TutorialUIControl mTutorialControl = null!;
    private VuzaTutorialSpec mTutorialSpec = null!;

    public void Init(TutorialUIControl pControl, VuzaTutorialSpec pTutorialSpec)
    {
        mTutorialControl = pControl;
        mTutorialSpec = pTutorialSpec;
        _Hide();
    }

    /// <summary>Reveals the elements in turn. The tutorial runs this routine, as this object starts inactive.</summary>
    public IEnumerator Show()
    {
        yield return new Wait(mTutorialSpec.aStartDelay);
        Object.Active = true;
        yield return new Wait(mTutorialSpec.aMsgDelay);
        tutorialContents.Active = true;
        yield return new Wait(mTutorialSpec.aTouchDelay);
        vTouch.Active = true;
    }

    /// <summary>Points the cursor at the first menu button of the accessory at this world position, or the second.</summary>
    public void SetCursorTransform(Vector3 pPos)
    {
        vTouch.Transform.Position = pPos;
        vTouch.Transform.LocalPosition += new Vector3(40, GameManager.main.vTutorialMgr.vIsCraftAddPos ? -210 : -120, 0);
    }

    private void _Hide() => Object.Active = tutorialContents.Active = vTouch.Active = false;

    /// <summary>Advances to the next phase, or runs the action that the sheet names instead.</summary>
    public void OnClickNextTutorial()
    {
        _Hide();
        if (mTutorialSpec.aExcuteFunction == "")
            mTutorialControl.PlayPhase(mTutorialSpec.aIdx + 1);
        else
            GameManager.main.vTutorialMgr.OnExcuteFunction(mTutorialSpec.aExcuteFunction);
    }

    /// <summary>Resumes the match. An event in the match then starts the next phase.</summary>
    public void OnClickFirstTutorial()
    {
        Scenes.FindOfType<Stage>()?.aTutorialPause = false;
        _Hide();
        GameManager.main.vTutorialMgr.OnExcuteFunction(mTutorialSpec.aExcuteFunction);
    }
}
