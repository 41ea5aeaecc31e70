using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>What a training match shows before its countdown.</summary>
public sealed partial class StageUi_UGUI
{
    private const double cJumpInfoTime = 3;
    private const double cTouchHintDelay = 5;
    private const double cBotDieDelay = .4;

    private SceneObject? mTutorialTouchObj;

    /// <summary>Called when the tip has gone. Only pages hold the match up, and they let it go on by themselves.</summary>
    public void StartTutorialJumpInfo()
    {
        Scenes.Find("PauseButton")?.Active = false; // nobody gives up a training
        var director = GameManager.main.vTutorialMgr;
        if (director.IsFirstMatchOf(TutorialVersion.Told))
        {
            var info = TutorialManager.AddHint("v2_JumpInfo");
            RunLater(() => info.Active = false, cJumpInfoTime);
            mTutorialTouchObj = TutorialManager.AddHint("v2_Touch");
            mTutorialTouchObj.Active = false;
            RunLater(_ShowTutorialTouch, cTouchHintDelay);
        }
        else if (director.IsFirstMatchOf(TutorialVersion.Read))
        {
            TutorialManager.AddHint("v3_Page");
            vStage.aTutorialPopup = true;
            vStage.aTutorialPause = true;
        }
    }

    private void _ShowTutorialTouch()
    {
        if (Scenes.FindOfType<StageChargeArea>()?.GetFirstTouch() == false)
            mTutorialTouchObj?.Active = true;
    }

    /// <summary>Called at the first touch.</summary>
    public void HideTutorialTouch() => mTutorialTouchObj?.Active = false;

    /// <summary>Whether the picture of the rival's end has to wait until the player was told what it means.</summary>
    public bool TutorialBotDieInfo()
    {
        bool isNews = GameManager.main.aGameMode == GameMode.Tutorial && GameManager.main.vTutorialMgr.aVersion == TutorialVersion.Told
            && !GameManager.main.vUserData.IsFirstTutorial() && !GameUserData.TutorialClear(TUTORIAL_ID.TUTORIAL_V2_BE_BOT_DIE)
            && vStage.aControlPlayer?.aVuzaPlayer.aGameOverState == VuzaPlayer.GameOverState.None;
        if (isNews)
            Run(_ExplainBotDeath(GameManager.main.vTutorialMgr));
        return isNews;
    }

    private IEnumerator _ExplainBotDeath(TutorialManager pDirector)
    {
        yield return new Wait(cBotDieDelay);
        while (pDirector.aActiveTutorial is not null)
            yield return null; // one thing after the other
        GameUserData.SetTempClearTutorialID(TUTORIAL_ID.TUTORIAL_V2_BE_BOT_DIE, true);
        pDirector.CreateTutorialPrefab("v2_BotDie", pIsMatch: false);
        vStage.aTutorialPause = true;
    }

    public void ResumeBotDieAnimator() => Run(NextSliderAnimation(vStage.aRivalPlayer!.aVuzaPlayer.aPlayerIdx));
}
