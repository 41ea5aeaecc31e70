using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.Tutorial;

namespace Climbrace.Onboarding.Tests;

/// <summary>
/// Does what a new player would do next: follows the tutorials, confirms message boxes, closes popups and starts
/// matches. It decides by the screen alone, so it finds its way again after a restart or an error.
/// </summary>
internal sealed class NewPlayer(TestClient client)
{
    // Longer than a match.
    private const double DeadEndSeconds = 120;

    private const double PauseSeconds = .5;

    // Searching the UI in every frame would double the time of a match.
    private const int FramesPerSearch = 6;

    /// <summary>Takes each step. Gets its name and its tap.</summary>
    public required Action<string, Action> OnStep { get; init; }

    private UiDriver Driver => client.Driver;

    private bool HasQuit => client.Host.ProcessCalls.Any(call => call is "quit" or "kill");

    private static bool IsLobbyUnlocked =>
        PVPLobbyMgr.sMain is { vLoadingClickLockObj.Active: false } && Scenes.Find("aClickLock") is null;

    /// <summary>
    /// Takes one step after the other until the condition holds. A game that quits is launched again. Fails if there is
    /// nothing to tap for longer than a match.
    /// </summary>
    public void PlayUntil(Func<bool> isDone)
    {
        using var scope = client.Enter();
        int frame = 0;
        while (!isDone())
        {
            (string Name, Action Tap)? step = null;
            Driver.WaitUntil(() => HasQuit || isDone() || IsStepFound(), DeadEndSeconds);
            if (HasQuit)
            {
                client.Kill();
                client.Launch();
            }
            else if (step is var (name, tap))
            {
                OnStep(name, tap);
                var pauseEnd = client.World.Clock.Elapsed + TimeSpan.FromSeconds(PauseSeconds);
                Driver.WaitUntil(() => HasQuit || client.World.Clock.Elapsed > pauseEnd);
            }

            bool IsStepFound() => frame++ % FramesPerSearch == 0 && (step = FindStep()) is not null;
        }
    }

    private (string Name, Action Tap)? FindStep()
    {
        if (Scenes.FindOfType<CommonPopup>() is not null)
            return Find("Popup_Common/Ok");
        if (client.TutorialStepName is { } step)
            return (step, client.TapTutorialStep);
        if (Scenes.FindOfType<TutorialBEPopup>() is not null)
            return Find("Pages/Start") ?? ("Page", client.TurnTutorialPage);
        if (Scenes.FindOfType<BoxRewardOpenMgr>() is { aCanClick: true })
            return ("Box", () => Driver.Tap(Screen.Size / 2));

        return client.Scene switch
        {
            "Story" => Find("Skip"),
            "Matching" => Find("Buttons/Find"),
            "BattleLobby" when IsLobbyUnlocked => FindInLobby(),
            _ => null,
        };
    }

    private (string Name, Action Tap)? FindInLobby()
    {
        if (Find("Popup_BoxReward/Close") is { } close)
            return close;
        if (PopUpManager.main!.aStackCount > 0)
            return ("Back", Driver.PressBack);
        return Find("SelectCharacter/Enter") ?? Find("SelectStage/Enter") ?? Find("BottomSection/Matching");
    }

    private (string Name, Action Tap)? Find(string control) =>
        Driver.FindTapPosition(control) is { } position ? (control, () => Driver.Tap(position)) : null;
}
