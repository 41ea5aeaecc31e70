using Climbrace.Game.Matching;
using static Climbrace.Game.Matching.MatchingMgr;

namespace Climbrace.Kit;

// The way through the matching scene, by taps.
public sealed partial class TestClient
{
    /// <summary>Null outside the matching scene.</summary>
    public MatchingState? MatchingState
    {
        get
        {
            using var scope = Enter();
            return Scenes.FindOfType<MatchingMgr>()?.matchingState;
        }
    }

    /// <summary>
    /// Starts a search on the lobby's selected stage. A bot steps in after 1 s, or after 5 s if anyone else is online.
    /// </summary>
    public void StartSearch()
    {
        Driver.Tap("SelectStage/Enter");
        Driver.Tap("SelectCharacter/Enter");
        WaitFor(MatchingMgr.MatchingState.Find);
    }

    /// <summary>Steps, if need be through a whole race, until the matching scene is in this state.</summary>
    public void WaitFor(MatchingState state) => Driver.WaitUntil(() => MatchingState == state, MaxRaceSeconds);

    /// <summary>Steps through the race and its result, closing the popups after it, until a rematch is offered.</summary>
    public void WaitForRematchOffer()
    {
        WaitFor(MatchingMgr.MatchingState.Rematch);
        using var scope = Enter();
        for (Driver.Wait(.3); PopUpManager.main!.aStackCount > 0; Driver.Wait(.3))
            Driver.PressBack();
    }

    /// <summary>Taps the leave or cancel button and steps until the lobby is idle.</summary>
    public void LeaveMatching()
    {
        Driver.Tap("Buttons/Leave");
        WaitForLobby();
    }

    /// <summary>Steps until the client has returned to the lobby, and closes the popups there.</summary>
    public void WaitForLobby()
    {
        Driver.WaitUntil(() => IsInLobby, timeoutSeconds: 30);
        DismissLobbyPopups();
    }

    /// <summary>From the lobby to the lobby: one match against a bot, which the player wins or gives up.</summary>
    public void PlayBotMatch(bool wins)
    {
        RaceStyle = wins ? RaceStyle.Skilled : RaceStyle.Idle;
        StartSearch();
        if (!wins)
            GiveUp();
        WaitForRematchOffer();
        LeaveMatching();
    }
}
