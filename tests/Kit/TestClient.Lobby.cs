using Climbrace.Backend.Accounts;
using Climbrace.Game.Lobby;

namespace Climbrace.Kit;

public sealed partial class TestClient
{
    /// <summary>Whether the lobby is shown and its popup chain has ended.</summary>
    public bool IsLobbyIdle
    {
        get
        {
            using var scope = Enter();
            return PVPLobbyMgr.sMain is { aIsPopupFlow: false, vLoadingClickLockObj.Active: false };
        }
    }

    /// <summary>Like <see cref="StartInLobby"/>, but also steps through the lobby's popup chain.</summary>
    public void EnterLobby(Action<Account>? prepare = null)
    {
        StartInLobby(prepare);
        DismissLobbyPopups();
    }

    /// <summary>Closes each popup of the chain with the back key, until the lobby is idle.</summary>
    /// <param name="until">The name of a popup at which to stop.</param>
    public void DismissLobbyPopups(string? until = null)
    {
        const int maxPresses = 30; // the insurance stays open for two seconds after its press
        using var scope = Enter();
        for (int presses = 0; presses < maxPresses; presses++)
        {
            World.RunUntil(() => IsLobbyIdle || (IsInLobby && PopUpManager.main!.aStackCount > 0));
            if (until is not null && Scenes.Find(until) is not null)
                return;
            if (IsLobbyIdle)
            {
                Driver.Wait(.1); // the last step acts a frame after the chain has ended
                return;
            }
            Driver.PressBack();
            Driver.Wait(.2);
        }
        throw new InvalidOperationException("the back key does not close the lobby's popups");
    }
}
