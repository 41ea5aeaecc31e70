using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

// The hints and pages of a tutorial match.
public sealed partial class StageUi_UGUI
{
    private const double cJumpInfoTime = 3;
    private const double cTouchHintDelay = 5;
    private const double cBotDieDelay = .4;

    private SceneObject? mTutorialTouchObj;

    /// <summary>Called when the loading tip closes. Only the pages pause the match; closing them resumes it.</summary>
    public void StartTutorialJumpInfo()
    {
        var manager = GameManager.main.vTutorialMgr;
        if (manager.IsFirstMatchOf(TutorialVersion.Explained))
        {
            var info = TutorialManager.AddHint("v2_JumpInfo");
            RunLater(() => info.Active = false, cJumpInfoTime);
            mTutorialTouchObj = TutorialManager.AddHint("v2_Touch");
            mTutorialTouchObj.Active = false;
            RunLater(_ShowTutorialTouch, cTouchHintDelay);
        }
        else if (manager.IsFirstMatchOf(TutorialVersion.Pages))
        {
            TutorialManager.AddHint("v3_Page");
            vStage.aTutorialPopup = true;
            vStage.aTutorialPause = true;
        }
    }

    /// <summary>Silences the stage while the pages are open; <see cref="ClosePopUp"/> resumes its audio.</summary>
    public void OpenTutorialPopUp() => vStage.PauseAudio(true);

    private void _ShowTutorialTouch()
    {
        if (Scenes.FindOfType<StageChargeArea>()?.GetFirstTouch() == false)
            mTutorialTouchObj?.Active = true;
    }

    /// <summary>Called at the first touch.</summary>
    public void HideTutorialTouch() => mTutorialTouchObj?.Active = false;

    /// <summary>Explains the bot's first death. Returns true if the game-over window must wait for that.</summary>
    public bool TutorialBotDieInfo()
    {
        var game = GameManager.main;
        bool needsExplanation = game.aGameMode == GameMode.Tutorial
            && game.vTutorialMgr.aVersion == TutorialVersion.Explained
            && !game.vUserData.IsFirstTutorial()
            && !GameUserData.TutorialClear(TUTORIAL_ID.TUTORIAL_V2_BE_BOT_DIE)
            && vStage.aControlPlayer?.aVuzaPlayer.aGameOverState == VuzaPlayer.GameOverState.None;
        if (needsExplanation)
            Run(_ExplainBotDeath(game.vTutorialMgr));
        return needsExplanation;
    }

    private IEnumerator _ExplainBotDeath(TutorialManager pManager)
    {
        yield return new Wait(cBotDieDelay);
        while (pManager.aActiveTutorial is not null)
            yield return null; // wait for the current explanation
        GameUserData.SetTempClearTutorialID(TUTORIAL_ID.TUTORIAL_V2_BE_BOT_DIE, true);
        pManager.CreateTutorialPrefab("v2_BotDie", pIsMatch: false);
        vStage.aTutorialPause = true;
    }

    public void ResumeBotDieAnimator() => Run(NextSliderAnimation(vStage.aRivalPlayer!.aVuzaPlayer.aPlayerIdx));
}
