/*
 * Follows a logged-in session through quitting, killing, restarting, returning to the lobby, long
 * pauses and clock changes. The tests read the outcome largely from the number of requests on the
 * client's wire, where "alive" is a check of the session and "login" a new one. World.Skip and
 * World.Suspend move the calendars of backend and client without running a frame, whereas
 * ClockError moves the client's clock alone. Faults are queued on the wire before the action whose
 * request they are to hit.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using static Climbrace.Game.ServerClient.GameHttpNetwork;

namespace Climbrace.Onboarding.Tests;

/// <summary>What the root object does with a logged-in session.</summary>
public sealed class SessionTests : LobbyTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ProgressSurvivesTheEndOfClientAndBackend(bool isKilled)
    {
        Client.Grant(gold: 5000);
        Client.StartInLobby();
        var (id, gold) = (Client.Id, Client.User.aGold);
        // Turned off because a start without the stored option shows it on: Quit keeps it off,
        // Kill brings it back on.
        Client.Manager.SetLightOption(false);

        if (isKilled)
            Client.Kill();
        else
            Client.Quit();
        // Replaced while no game is running, so the next login meets a core that knows the account
        // only from the store.
        World.RestartServers();
        Client.Launch();
        Driver.WaitUntil(() => Client.IsInLobby);

        Assert.Equal((id, gold), (Client.Manager.aAccountGuid, Client.User.aGold));
        Assert.Equal(isKilled, Client.Manager.aIsLightOn); // nothing has flushed the option
    }

    [Fact]
    public void TenRestartsLeaveNoOldManagerAtWork()
    {
        Client.StartInLobby();
        var guest = Client.Manager.GetMyPlatformProtocol();
        List<Component> old = [];
        for (int i = 0; i < 10; i++)
        {
            var root = Client.Manager;
            // The platform's object is left out because it outlives the restarts, as the
            // assertions on guest show.
            old.AddRange(root.Object.AllInChildren<Component>()
                .Where(manager => manager.Object.Get<IGamePlatformProtocol>() is null));
            root.RestartLoading();
            // The old lobby can still be active just after the call, so waiting for IsInLobby
            // alone could end before the restart has happened.
            Driver.WaitUntil(() => Client.Manager != root && Client.IsInLobby);
        }

        Assert.All(old, manager => Assert.True(manager.IsDestroyed, $"{manager}"));
        Assert.Same(guest, Client.Manager.GetMyPlatformProtocol());
        Assert.False(((Component)guest!).IsDestroyed);
        Client.Quit();
        // The first start and ten restarts make 11 logins; only the final Quit logs out.
        Assert.Equal((11, 1), (Client.Wire.Count("login"), Client.Wire.Count("logout")));
    }

    [Fact]
    public void AfterLoggingOutThePlayerChoosesAPlatformEvenIfTheGameIsKilled()
    {
        Client.StartInLobby();
        string id = Client.Id;

        Client.Manager.LogOut();
        // Killing at once drops whatever is not flushed, so the choice of platform appears only if
        // LogOut has stored its effect itself.
        Client.Kill();
        Client.Launch();
        Driver.Tap("Ui_Login_Guest");
        Driver.WaitUntil(() => Client.IsInLobby);

        // The device is unchanged, so signing in as a guest leads back to the same account.
        Assert.Equal(id, Client.Manager.aAccountGuid);
    }

    /// <summary>
    /// An hour away goes through GameTip on the old login. A full day or a clock that went
    /// backwards costs a second login on the way to the lobby, and a refused "userinfo" leads back
    /// to Loading.
    /// </summary>
    [Theory]
    [InlineData(1, false, "GameTip", 1)]
    [InlineData(24, false, "BattleLobby", 2)]
    [InlineData(-1, false, "BattleLobby", 2)] // the clock was ahead at the login
    [InlineData(1, true, "Loading", 2)]
    public void ReturningToTheLobbyRefreshesThePlayer(int hoursAway, bool isRefused, string nextScene, int logins)
    {
        Client.StartInLobby();
        int gold = Client.User.aGold;
        // Changes the backend only, so the client can show the 70 more only after fetching the
        // player again.
        Client.Grant(gold: 70);
        World.Skip(TimeSpan.FromHours(hoursAway));
        if (isRefused)
            Client.Wire.Next("userinfo", Fault.Refuse(100001));
        List<string> scenes = [];
        // Subscribed after the start, so the first entry is the scene that the return itself has
        // loaded.
        Scenes.Loaded += scenes.Add;

        Client.Manager.QuitToLobby(pIsCompletedStage: true);
        // The client is in the lobby already, so the wait must also see a scene load.
        Driver.WaitUntil(() => scenes.Count > 0 && Client.IsInLobby);

        Assert.Equal((nextScene, logins, gold + 70), (scenes[0], Client.Wire.Count("login"), Client.User.aGold));
    }

    [Fact]
    public void RetryingAfterTheBackendHasDiedReachesTheLobby()
    {
        Client.StartInLobby();
        Client.Wire.Next("userinfo", Fault.Drop);
        Client.Manager.QuitToLobby(pIsCompletedStage: false);
        Driver.WaitFor("Popup_Network_Error_Retry_Status");
        World.RestartServers();

        Driver.Tap("Popup_Common/Ok");

        Driver.WaitFor("GameTip");
        Driver.WaitUntil(() => Client.IsInLobby);
        // Still the login of the start: the new core has served the retried request without
        // another one.
        Assert.Equal(1, Client.Wire.Count("login"));
    }

    [Fact]
    public void TheLobbySocketFollowsAReplacedBackendToItsNewPort()
    {
        Client.EnterLobby();

        // Set before the restart cuts the sockets, so that the reconnection already finds the new
        // address.
        LaunchOptions.main = new() { aServer = Task.FromResult(new Uri("http://127.0.0.1:40000/")) };
        World.RestartServers();
        // The first connection came from entering the lobby, the second follows the cut.
        Driver.WaitUntil(() => Client.Lobby.Count("connectlumoid") == 2);

        Assert.StartsWith("ws://127.0.0.1:40000/", Client.Lobby.Url);
    }

    /// <summary>
    /// A minimised game is checked only beyond 50 minutes: 3000 seconds pass, 3001 do not. After a
    /// day the check is followed by a login. A day's jump that is neither minimised nor suspended
    /// goes unnoticed.
    /// </summary>
    [Theory]
    [InlineData(false, false, 24 * 60 * 60, 0, 0)]
    [InlineData(true, false, 50 * 60, 0, 0)]
    [InlineData(true, false, 50 * 60 + 1, 1, 0)]
    [InlineData(true, false, 24 * 60 * 60, 1, 1)]
    [InlineData(true, true, 24 * 60 * 60, 1, 1)]
    [InlineData(false, true, 24 * 60 * 60, 1, 1)]
    public void ALongPauseInTheLobbyChecksTheSession(
        bool isMinimised, bool isSuspended, int seconds, int checks, int relogins)
    {
        Client.EnterLobby();
        // Forgets the requests made on entering the lobby, so that the counts below belong to the
        // pause alone.
        Client.Wire.ClearCalls();

        Device.Pause(isMinimised);
        (isSuspended ? World.Suspend : (Action<TimeSpan>)World.Skip)(TimeSpan.FromSeconds(seconds));
        Device.Pause(false);
        Driver.Wait(1);

        Assert.Equal((checks, relogins), (Client.Wire.Count("alive"), Client.Wire.Count("login")));
        Assert.Equal(0, Client.Wire.Count("checkprevlogin"));
        Assert.True(Client.IsInLobby);
    }

    [Fact]
    public void ASuspendedMachineWhoseMonotonicClockRunsOnChecksTheSessionToo()
    {
        Client.EnterLobby();
        Client.Wire.ClearCalls();

        // One single frame of a day. Unlike Skip and Suspend, it advances the clock's timestamps
        // along with the calendar.
        World.Step(seconds: 24 * 60 * 60);
        Driver.Wait(1);

        Assert.Equal((1, 1), (Client.Wire.Count("alive"), Client.Wire.Count("login")));
        Assert.True(Client.IsInLobby);
    }

    /// <summary>A backend on the same machine was wrong too, and only a login repairs the dates that it has stored.</summary>
    [Theory]
    [InlineData(true, false, 3 * 60 * 60, 1, 1)]
    [InlineData(true, true, 3 * 60 * 60, 1, 1)]
    [InlineData(true, false, 60, 0, 0)]
    [InlineData(false, false, 3 * 60 * 60, 1, 0)]
    public void CorrectingAClockThatWasAheadAtTheLoginChecksTheSession(
        bool isBackendAhead, bool isMinimised, int seconds, int checks, int relogins)
    {
        var error = TimeSpan.FromSeconds(seconds);
        // The value is the client's lead over the backend. If both are wrong together there is no
        // lead, and the negative Suspend below sets both calendars back.
        Client.ClockError = isBackendAhead ? TimeSpan.Zero : error;
        Client.EnterLobby();
        Client.Wire.ClearCalls();

        Device.Pause(isMinimised);
        if (isBackendAhead)
            World.Suspend(-error);
        else
            Client.ClockError = TimeSpan.Zero;
        Device.Pause(false);
        Driver.Wait(1);

        // Three hours bring a check in each case, but a login only if the backend's calendar was
        // set back too. One minute brings neither.
        Assert.Equal((checks, relogins), (Client.Wire.Count("alive"), Client.Wire.Count("login")));
        Assert.True(Client.IsInLobby);
    }

    [Fact]
    public void AfterAClockChangeTheServersTimeIsFoundAgainThoughItsRequestIsRefused()
    {
        Client.EnterLobby();
        Client.Wire.Next("questlist", Fault.Refuse(100001));

        Client.ClockError = TimeSpan.FromMinutes(20);
        Driver.Wait(1);
        Driver.WaitUntil(() => Client.IsInLobby);

        // The client's clock is still 20 minutes ahead, so a server time taken from it uncorrected
        // would miss the tolerance of one minute.
        Assert.Equal(World.Clock.UtcNow, User.aServerUTCTime, precision: TimeSpan.FromMinutes(1));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APauseDuringTheLoginDoesNotLeaveTheServersTimeBehind(bool isSuspended)
    {
        Client.Grant(trained: true);
        Client.Wire.Next("login", Fault.Delay(1));
        Client.StartLoading();
        Driver.WaitUntil(() => Client.Wire.Count("login") == 1);
        // Half of the reply's delay, so the calendar jumps while the login is under way.
        Driver.Wait(.5);

        (isSuspended ? World.Suspend : (Action<TimeSpan>)World.Skip)(TimeSpan.FromMinutes(20));
        Driver.WaitUntil(() => Client.IsInLobby);
        Driver.Wait(1);

        Assert.Equal(World.Clock.UtcNow, User.aServerUTCTime, precision: TimeSpan.FromSeconds(5));
    }

    [Fact]
    public void AReplyThatIsRepeatedMuchLaterDoesNotLeaveTheServersTimeBehind()
    {
        Client.EnterLobby();
        Client.Wire.Next("questlist", Fault.LoseReply);
        PVPLobbyMgr.ReloadUser(_ => { });
        Driver.WaitFor("Popup_Network_Error_Retry_Status");

        World.Skip(TimeSpan.FromMinutes(20));
        Driver.Tap("Popup_Common/Ok");
        Driver.Wait(1);

        // A repeated reply that still counted as current would leave the client 20 minutes behind,
        // far outside the 5 seconds.
        Assert.Equal(World.Clock.UtcNow, User.aServerUTCTime, precision: TimeSpan.FromSeconds(5));
    }

    [Fact]
    public void ARequestThatWaitsToBeRetriedPrecedesTheNewDaysLogin()
    {
        Client.EnterLobby();
        Driver.ExpectedErrors.Add("RemoveItem() invalid item"); // a new day closes all popups at once
        Client.Wire.Next("changenickname", Fault.Drop);
        Client.Manager.vHttpNetwork.Request_SetNickname("Zoe", pCallback: null);
        Driver.WaitFor("Popup_Network_Error_Retry_Status");

        World.Suspend(TimeSpan.FromDays(1));
        Driver.WaitUntil(() => Client.Wire.Count("login") == 2);
        Driver.Wait(2);

        // The first attempt was dropped, so the new name after the second login shows that the
        // waiting request was not lost to it.
        Assert.Equal((true, "Zoe"), (Client.IsInLobby, User.aDisplayName));
    }

    /// <summary>
    /// Against server 1.2.5, app 1.3.0 is newer and goes to review, while an equal version counts
    /// as the latest but stays. App 1.2.3 is older than 1.2.7 and is neither.
    /// </summary>
    [Theory]
    [InlineData("1.2.5", "1.3.0", true, true)]
    [InlineData("1.2.5", "1.2.5", true, false)]
    [InlineData("1.2.7", "1.2.3", false, false)]
    public void OnlyAClientNewerThanTheLiveServerMovesToReview(string server, string app, bool isLatest, bool isReview)
    {
        Device.AppVersion = app;
        // Queued before the loading starts, because it answers the next request for this path.
        Client.Wire.Next("patch/maintenancever.txt", Fault.Body($"2000-01-01,2000-01-02,{server},{server}\n"));
        Client.StartLoading();
        World.Step();
        Client.Manager.vHttpNetwork.vConnectionServer = ConnectionServer.PVPLive;

        Driver.WaitUntil(() => Client.Manager.aIsAuthenticated);

        Assert.Equal((isLatest, isReview), (Client.Manager.vPatchMgr.IsLatestApp(), Client.Manager.aIsReviewServer));
    }

    [Fact]
    public void EveryListRequestAppliesTheServersReply()
    {
        var root = Client.LogIn().Manager;
        GameManager.RequestStep[] steps =
        [
            root._Request_AccessoryList, root._Request_CharacterList, root._Request_QuestList, root._Request_GiftList,
            root._Request_FreeChargeRewardList, root._Request_GetBoxRewardList, root._Request_ShopItemList,
            root._Request_TutorialList,
        ];
        // Null until the callback has run, which tells a chain still at work from one that has
        // failed.
        bool? isOk = null;

        root.Run(GameManager.RequestServerDatas(new(steps), result => isOk = result));
        Driver.WaitUntil(() => isOk is not null);

        Assert.True(isOk);
    }

}
