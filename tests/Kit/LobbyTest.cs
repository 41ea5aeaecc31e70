using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using Climbrace.Kit.Screens;

namespace Climbrace.Kit;

/// <summary>The base of tests with one client that goes to the lobby.</summary>
public abstract class LobbyTest : IDisposable
{
    protected TestWorld World { get; } = TestWorld.Start();
    protected TestClient Client => World.Client;
    protected UiDriver Driver => Client.Driver;
    protected GameUserData User => Client.User;

    protected static PVPLobbyMgr Lobby => PVPLobbyMgr.sMain!;

    public void Dispose()
    {
        World.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Taps a control, or presses the back key for null.</summary>
    protected void TapOrPressBack(string? selector)
    {
        if (selector is null)
            Driver.PressBack();
        else
            Driver.Tap(selector);
    }

    /// <summary>Loads the lobby again, as after a race, and closes its popups.</summary>
    /// <param name="until">The name of a popup at which to stop.</param>
    protected void ReturnToLobby(string? until = null)
    {
        Client.Manager.QuitToLobby(pIsCompletedStage: true);
        Driver.WaitUntil(() => !Client.IsInLobby);
        Client.DismissLobbyPopups(until);
    }

    /// <summary>The gold counter works only if the tap, the alarm bus and the chain's last step all do.</summary>
    protected void AssertLobbyResponds()
    {
        Driver.Tap("GoldField");
        Driver.WaitUntil(() => Lobby.GetCurrentMenuName() == "Shop");
        Driver.Tap("BottomSection/Matching");
        Driver.WaitUntil(() => Lobby.GetCurrentMenuName() == "MainLobby");
    }
}
