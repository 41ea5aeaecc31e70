using Climbrace.Backend.Accounts;
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.Tutorial;

namespace Climbrace.Kit;

// Following the tutorials by taps. A step is named by the key of its message, such as "Tuto_40_1".
public sealed partial class TestClient
{
    private const double TutorialStepSeconds = 30;

    /// <summary>The step whose hand is shown, or null.</summary>
    public string? TutorialStepName
    {
        get
        {
            using var scope = Enter();
            return GameManager.main?.vTutorialMgr.aActiveTutorial is { } tutorial
                && tutorial.phaseList[tutorial.aNowIdx].vTouch.ActiveInHierarchy
                    ? $"Tuto_{tutorial.vTutorialID}_{tutorial.aNowIdx}"
                    : null;
        }
    }

    /// <summary>Starts in the lobby as a player who has won this many tutorial matches and cleared these steps.</summary>
    public void StartInTutorial(int wins, TutorialStep[] cleared, Action<Account>? prepare = null) =>
        StartInLobby(account =>
        {
            account.Tutorial.Wins = wins;
            account.Tutorial.Cleared.IntersectWith(cleared);
            prepare?.Invoke(account);
        });

    /// <summary>Taps where the hand points. Throws if the spotlight is not on a visible control.</summary>
    public void TapTutorialStep()
    {
        using var scope = Enter();
        Driver.WaitUntil(() => TutorialStepName is not null, TutorialStepSeconds);
        var tutorial = Manager.vTutorialMgr.aActiveTutorial!;
        var position = Screen.Size / 2;
        if (tutorial.phaseList[tutorial.aNowIdx].Object.InChildren<Spotlight>() is { } spotlight)
        {
            position = UiInspector.GetBounds(spotlight.vOpening).Center;
            if (spotlight.aTarget?.Object.Alive() is not { ActiveInHierarchy: true, Transform.Rect.Width: > 0 })
                throw new InvalidOperationException($"the spotlight of {TutorialStepName} has no visible target");
        }
        Driver.Tap(position);
    }

    /// <summary>
    /// Taps through the lobby's tutorials, their box openings and their message boxes, until the lobby is unlocked or
    /// the given step is shown. Returns the steps that were tapped.
    /// </summary>
    public List<string> FollowLobbyTutorial(string? until = null)
    {
        using var scope = Enter();
        var steps = new List<string>();
        int unlockedFrames = 0;
        for (int frame = 0; unlockedFrames < 10; frame++)
        {
            if (frame * TestWorld.FrameSeconds > 3 * TutorialStepSeconds)
                Driver.WaitUntil(() => false, timeoutSeconds: 0); // fails with a screenshot
            if (Scenes.FindOfType<CommonPopup>() is not null)
                Driver.Tap("Popup_Common/Ok");
            else if (TutorialStepName is { } step)
            {
                if (step == until)
                    break;
                steps.Add(step);
                TapTutorialStep();
            }
            else if (Scenes.FindOfType<BoxRewardOpenMgr>() is { aCanClick: true })
                Driver.Tap(Screen.Size / 2);

            Driver.Wait(TestWorld.FrameSeconds);
            bool isUnlocked = PVPLobbyMgr.sMain is { vLoadingClickLockObj.Active: false }
                && Scenes.Find("aClickLock") is null;
            unlockedFrames = isUnlocked ? unlockedFrames + 1 : 0;
        }
        return steps;
    }

    /// <summary>Plays a tutorial match in the current <see cref="RaceStyle"/>, and taps through its messages.</summary>
    public void PlayTutorialMatch()
    {
        using var scope = Enter();
        Driver.WaitUntil(() => Scene == "BattleStage", TutorialStepSeconds);
        while (Scene == "BattleStage")
        {
            Driver.WaitUntil(
                () => Scene != "BattleStage" || TutorialStepName is not null
                    || Scenes.FindOfType<TutorialBEPopup>() is not null || Scenes.FindOfType<CommonPopup>() is not null,
                MaxRaceSeconds);
            if (Scenes.FindOfType<CommonPopup>() is not null)
                Driver.Tap("Popup_Common/Ok");
            else if (TutorialStepName is not null)
                TapTutorialStep();
            else if (Scenes.FindOfType<TutorialBEPopup>() is not null)
            {
                TurnTutorialPage();
                TurnTutorialPage();
                Driver.Tap("Pages/Start");
                Driver.WaitUntil(() => Scenes.FindOfType<TutorialBEPopup>() is null);
            }
        }
    }

    public void TurnTutorialPage()
    {
        using var scope = Enter();
        Driver.Wait(.5);
        Driver.Tap(Screen.Size / 2);
    }
}
