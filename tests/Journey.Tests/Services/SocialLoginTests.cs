/*
 * Plays whole sessions through the user interface: a guest enters the lobby, signs in through the
 * simulated dialog, and the test then compares account id, balances, popups and the requests
 * counted on the wire. Most scenarios add one disturbance, such as a delayed, dropped or refused
 * request, a kill, a pause or the back key, and end by checking that the lobby still responds. A
 * fault has to be queued before the tap that sends its request, and after earlier requests to the
 * same path. StartConflict prepares the two-account cases by letting a second client own Bob's
 * account first.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.Services;

namespace Climbrace.Journey.Tests.Services;

/// <summary>Signing in with the simulated social network, sharing, and the conflict of two accounts.</summary>
public sealed class SocialLoginTests : LobbyTest
{
    private const string LoginFailed = "PopUp_Social_Login_Fail";

    /// <summary>
    /// The cast gives the tests aResultFilter, with which they swallow the network's answers.
    /// </summary>
    private FacebookSimulator Network => (FacebookSimulator)Client.Facebook.vSdk;

    [Fact]
    public void AGuestKeepsItsProgressEarnsTheRewardOnceAndStaysSignedIn()
    {
        Client.Grant(gold: 777);
        Client.EnterLobby();
        // Taken before the sign-in, so the comparison below shows that the guest's id and gold
        // carry over and only the diamonds grow, by 10.
        var (id, gold, diamonds) = (Client.Id, User.aGold, User.aTotalCash);

        Client.EnterLobbyAs("Cleo");
        Assert.Equal((id, gold, diamonds + 10), (Client.Id, User.aGold, User.aTotalCash));
        Assert.Equal("FR", Client.Facebook.aLocale);
        Assert.DoesNotContain(Client.Host.Lines, line => $"{line}".Contains(Client.Facebook.aAccessToken!));

        // With client and servers both restarted, the FACEBOOK platform type can only come from
        // stored state, as nothing is tapped in a login dialog this time.
        Client.Quit();
        World.RestartServers();
        Client.Launch();
        World.RunUntil(() => Client.IsInLobby);
        Client.DismissLobbyPopups();
        Assert.Equal((id, GamePlatformProtocol.PLATFORM_TYPE.FACEBOOK), (Client.Id, Client.Manager.aPlatformType));
        Assert.Equal((1, diamonds + 10), (Client.Wire.Count("getfreechargereward"), User.aTotalCash));
    }

    [Fact]
    public void TheFirstRewardWaitsForTheLobbyThatTheLoginReloads()
    {
        Client.EnterLobby();
        int diamonds = User.aTotalCash;
        // Queued after the guest's own login has used its friendlist request, so the delay hits
        // the social login. The count of 2 below therefore means that this login is still waiting
        // for its last reply.
        Client.Wire.Next("friendlist", Fault.Delay(1)); // the login's last request
        Client.OpenFreeRewards();
        Driver.Tap("Social/Go");
        Driver.Tap("SimulatedLogin/Cleo");
        Driver.WaitUntil(() => Client.Wire.Count("friendlist") == 2);

        // The reward step is posted by hand while the login is unfinished. The two seconds that
        // follow outlast the one-second delay, so the reward popup has to turn up in the lobby
        // loaded afterwards.
        Lobby.StartPopupFlow();
        LobbyPopupFlowAlarm.Post(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_CHECK_FIRST_LOGIN_FACEBOOK);
        Driver.Wait(2);
        Client.DismissLobbyPopups();
        Driver.Wait(.5);
        Driver.Tap("Popup_Reward_Small/Ok");

        Assert.Equal(diamonds + 10, User.aTotalCash);
    }

    [Fact]
    public void TheFirstRewardIsNotOfferedAgainToALinkedPlayerWhoReturnsAsGuest()
    {
        Client.EnterLobby();
        Client.EnterLobbyAs("Cleo");
        Driver.Tap("TopSection/Options");
        Driver.Tap("LogOut");
        Driver.Tap("Ui_Login_Guest");
        Client.WaitForLobby();

        Driver.Tap("LobbyButtons/FreeCharge");
        // A popup that must not appear cannot be waited for, so the test gives it half a second to
        // show up.
        Driver.Wait(.5);

        Assert.False(Driver.IsVisible("FaceBookPopup"));
        Assert.True(Driver.IsVisible("Social/Go"));
        Assert.False(Driver.IsVisible("Social/Reward"));
    }

    [Fact]
    public void AfterALogoutAnotherUserSignsInWithOnlyTheirOwnFriends()
    {
        Client.EnterLobby();
        Client.EnterLobbyAs("Ann");
        string ann = Client.Id;
        // Proves that Ann's login did send a friend. Without one, the final check could not show
        // that her list is gone after Dario signs in.
        Assert.Contains("9002", Client.Wire.Calls.Last(call => call.Path == "/friendlist").Body);

        Driver.Tap("TopSection/Options");
        Driver.Tap("LogOut");
        Driver.Tap("Ui_Login_Facebook");
        Driver.Tap("SimulatedLogin/Dario");
        Driver.WaitUntil(() => Client.Manager.aIsAuthenticated);

        Assert.NotEqual(ann, Client.Id);
        Assert.Equal(["9003"], Client.Facebook.aFriends);
    }

    [Fact]
    public void AGuestWhoseAccountIsLinkedLearnsHowToReturnFromAnotherUsers()
    {
        Client.EnterLobby();
        Client.EnterLobbyAs("Ann");
        string ann = Client.Id;
        // The account is now linked to Ann but played as guest. Signing in as Dario from here
        // leads to another account, which Ui_Account_Other announces.
        PlayAsGuest();

        Client.OpenFreeRewards();
        Driver.Tap("Social/Go");
        Driver.Tap("SimulatedLogin/Dario");
        Driver.WaitFor("Ui_Account_Other");
        Driver.Tap("Popup_Common/Ok");
        Client.DismissLobbyPopups();
        Driver.Tap("Popup_Reward_Small/Ok");
        Assert.NotEqual(ann, Client.Id);
        Assert.False(Driver.IsVisible("LobbyButtons/StartPackage")); // the training's progress is in its place

        // No other player is in the lobby before the first training race.
        Driver.Tap("LobbyButtons/TreasureBox");
        Driver.Tap("Popup_BoxReward/Line0/Button");
        Driver.WaitFor("Popup_Tutorial_Except_Msg_1");
        Driver.Tap("Popup_Common/Ok");
        // The guest login on this device leads back to Ann's account, although Dario's was the
        // last one in use.
        PlayAsGuest();

        Assert.Equal(ann, Client.Id);

        void PlayAsGuest()
        {
            Driver.Tap("TopSection/Options");
            Driver.Tap("LogOut");
            Driver.Tap("Ui_Login_Guest");
            Client.DismissLobbyPopups();
        }
    }

    /// <summary>
    /// Runs the conflict once for each column. The chosen side decides name and gold, and the
    /// relaunch shows that the choice was stored and no conflict is left to ask about.
    /// </summary>
    [Theory]
    [InlineData("Linked", "Ui_Account_Facebook", "Bob")]
    [InlineData("Guest", "Popup_Account_Mapping_Guest", "Ann")]
    public void AConflictIsSettledForGood(string column, string platformKey, string nickname)
    {
        StartConflict();
        // Read while the popup is still open. The N0 format below gives the balance the same digit
        // grouping, such as 5,000 for 5000.
        string gold = Driver.TextOf($"{column}/Gold/Amount");
        // The back key must not dismiss the choice, since the next tap needs the popup to be there
        // still.
        Driver.PressBack();
        Driver.Tap($"Popup_AccountChoice/{column}");
        Driver.Tap("Popup_AccountChoice/Ok");
        Driver.WaitFor(platformKey);
        Driver.Tap("AccountCompletePopup/Ok");
        Driver.Wait(.5);
        Client.DismissLobbyPopups();
        Assert.Equal((nickname, gold), (User.aDisplayName, $"{User.aGold:N0}"));

        Client.Quit();
        Client.Launch();
        World.RunUntil(() => Client.IsInLobby);
        Client.DismissLobbyPopups();
        Assert.Equal(nickname, User.aDisplayName);
        Assert.Null(User.aGameUserConflictInfo);
    }

    // The backend links the guest with the member login, so each later step can fail or be the last one.
    [Theory]
    [InlineData("sdk/login")]
    [InlineData("login")]
    [InlineData("friendlist")]
    public void AnInterruptedLinkKeepsTheAccount(string lastRequest)
    {
        Client.EnterLobby();
        string id = Client.Id;
        // Entering the lobby may already have sent this request, so the wait below looks for an
        // increase and not for a fixed number.
        int count = Client.Wire.Count(lastRequest);
        Client.OpenFreeRewards();
        Driver.Tap("Social/Go");
        // The request arrives but its answer is lost, so the server may be a step ahead of the
        // client when the client is killed.
        Client.Wire.Next(lastRequest, Fault.LoseReply);
        Driver.Tap("SimulatedLogin/Cleo");
        Driver.WaitUntil(() => Client.Wire.Count(lastRequest) > count);

        Client.Kill();
        Client.Launch();
        Client.WaitForLobby();

        // Wherever the link was cut, the relaunch must end with the same account and Cleo's
        // platform id, 9003, stored in it.
        Assert.Equal(id, Client.Id);
        Assert.Equal("9003", Client.ReadAccount(account => account.Member.PlatformId));
    }

    [Fact]
    public void ALinkedPlayerPlaysOnAsGuestWhereTheSocialLoginFails()
    {
        Client.EnterLobby();
        Client.EnterLobbyAs("Cleo");
        string id = Client.Id;
        Client.Kill();
        // Unlike Wire.Next, this function is asked for every call, so each /facebook path keeps
        // answering 404 through the launch and the retry. Null leaves the other requests alone.
        Client.Wire.Faults = call => call.Path.StartsWith("/facebook") ? Fault.Status(404) : null;

        Client.Launch();
        Driver.WaitFor(LoginFailed);
        Driver.PressBack();
        Driver.Tap("Ui_Login_Facebook");
        Driver.Tap("Popup_Common/Ok");
        Driver.Tap("Ui_Login_Guest");

        Client.WaitForLobby();
        Assert.Equal(id, Client.Id);
    }

    [Fact]
    public void TheBackKeyInTheLoginDialogReturnsToTheLoginChoice()
    {
        Client.EnterLobby();
        Client.Manager.LogOut();
        Driver.Tap("Ui_Login_Facebook");
        Driver.WaitFor("SimulatedLogin");

        Driver.PressBack();
        Driver.Tap("Popup_Common/Ok");

        Driver.WaitFor("Ui_Login_Guest");
        // The dialog has to use up the back key itself; the host must not have received a process
        // call.
        Assert.Empty(Client.Host.ProcessCalls);
    }

    [Fact]
    public void AGuestWhoIsKeptGoesOnWithTheirStageAndCharacter()
    {
        Client.EnterLobby(account => account.WithStagesUpTo(4).WithGold(5000).WithCharacter(6001));
        Client.SelectStage(4);
        User.SetPlayerCharacter(User.GetUnlockedCharacter(6001)!);
        StartConflict();
        // While the choice is open, the selection is stage 2 and character 1001. The guest's 4 and
        // 6001 at the end must therefore have been restored, not merely left in place.
        Assert.Equal((2, 1001), (User.aPlayerVuzaMapSpec.aSpecNo, User.aPlayerCharacter.aCharNumber));

        Driver.Tap("Popup_AccountChoice/Guest");
        Driver.Tap("Popup_AccountChoice/Ok");
        Driver.Tap("AccountCompletePopup/Ok");
        Driver.Wait(.5);
        Client.DismissLobbyPopups();

        Assert.Equal((4, 6001), (User.aPlayerVuzaMapSpec.aSpecNo, User.aPlayerCharacter.aCharNumber));
    }

    [Fact]
    public void ARequestThatFailsBehindTheLoginDialogDoesNotCancelTheLogin()
    {
        Client.EnterLobby();
        Client.OpenFreeRewards();
        Driver.Tap("Social/Go");
        Driver.WaitFor("SimulatedLogin/Cleo");
        // The gift list is requested by hand, so that an unrelated failure falls into the time
        // when the login dialog is open. The one-second wait lets the failure be handled before
        // the login goes on.
        Client.Wire.Next("giftlist", Fault.Drop);
        Client.Manager.vHttpNetwork.Request_GiftList(pCallback: null);
        Driver.Wait(1);

        Driver.Tap("SimulatedLogin/Cleo");
        Driver.WaitUntil(() => Client.Manager.aPlatformType == GamePlatformProtocol.PLATFORM_TYPE.FACEBOOK);
        Client.DismissLobbyPopups();

        AssertLobbyResponds();
    }

    [Fact]
    public void AfterARefusedChoiceTheLobbyGoesOn()
    {
        StartConflict();
        Client.Wire.Next("accountMapping", Fault.Refuse(100001));
        // No column is tapped first, so Ok sends the preselected one.
        Driver.Tap("Popup_AccountChoice/Ok");
        Driver.WaitFor("Popup_Account_Mapping_Fail");

        Client.DismissLobbyPopups();
        AssertLobbyResponds();
    }

    [Fact]
    public void ATapOnTheShopWhileTheChoiceIsLoadedDoesNotLockTheNextLobby()
    {
        StartConflict();
        Driver.Tap("Popup_AccountChoice/Ok");
        Driver.WaitFor("AccountCompletePopup");
        // Earlier logins have sent friendlist too, so only a higher count shows that the login
        // after the choice has reached its last request.
        int logins = Client.Wire.Count("friendlist");
        Client.Wire.Next("friendlist", Fault.Delay(1)); // the login's last request
        Driver.Tap("AccountCompletePopup/Ok");
        Driver.WaitUntil(() => Client.Wire.Count("friendlist") > logins);

        // Called directly, while that reply is held back for a second. The three-second wait
        // covers the rest of the login and the lobby it loads, which must then stand on the shop
        // and accept input.
        PVPLobbyMgr.GoToShop();
        Driver.Wait(3);

        Assert.Equal("Shop", Lobby.GetCurrentMenuName());
        AssertLobbyResponds();
    }

    [Fact]
    public void ALongPausePostponesTheChoiceWithoutLockingTheLobby()
    {
        StartConflict();
        Device.Pause(true);
        // The hour passes while the device is paused. After resuming, the choice has to vanish by
        // itself, without an answer.
        World.Skip(TimeSpan.FromHours(1));
        Device.Pause(false);
        Driver.WaitUntilGone("Popup_AccountChoice");

        Client.DismissLobbyPopups();
        AssertLobbyResponds();
    }

    /// <summary>
    /// Each row breaks the login at another point: the user cancels, the network never answers, or
    /// one of the requests returns a useless body.
    /// </summary>
    [Theory]
    [InlineData("cancelled")]
    [InlineData("silent")]
    [InlineData("facebook/users")]
    [InlineData("facebook/login")]
    [InlineData("facebook/me")]
    [InlineData("sdk/login")]
    public void AFailedLoginLeavesTheGuestInAWorkingLobby(string fault)
    {
        // The empty object is valid JSON without the expected fields, so the client reports an
        // error that must not fail the test.
        Driver.ExpectedErrors.Add("malformed reply");
        Client.EnterLobby();
        Client.OpenFreeRewards();
        Client.Wire.Next(fault, Fault.Body("{}"));
        // With the result swallowed, only the time limit can end this login.
        if (fault == "silent")
            Network.aResultFilter = _ => null;

        Driver.Tap("Social/Go");
        // Without a user list there is nobody to tap, so in that row the failure follows directly
        // from Social/Go.
        if (fault != "facebook/users")
        {
            Driver.Wait(11); // the time limit does not run while the dialog is open
            Driver.Tap(fault == "cancelled" ? "SimulatedLogin/Cancel" : "SimulatedLogin/Bob");
        }
        Driver.WaitFor(LoginFailed, timeoutSeconds: 11);
        Driver.Tap("Popup_Common/Ok");
        Driver.Tap("Popup_OfferWall/Close");

        AssertLobbyResponds();
        // The player is still a guest, and a time scale of 1 shows that the game is not left
        // slowed down or stopped.
        Assert.Equal((GamePlatformProtocol.PLATFORM_TYPE.GUEST, 1), (Client.Manager.aPlatformType, HostTime.Scale));
    }

    [Fact]
    public void SharingPaysOnceADayAndTheCancelledOrUnansweredShareNothing()
    {
        Client.EnterLobby();
        Client.EnterLobbyAs("Ann");
        int gold = User.aGold;

        Driver.Tap("LobbyButtons/FreeCharge");
        Driver.Tap("FaceBookPopup/Share");
        Driver.Tap("SimulatedShare/Cancel");
        Driver.Wait(.1);

        // The share is confirmed but its result is swallowed. Waiting 10.5 seconds lets it time
        // out, after which the same button must work again.
        Network.aResultFilter = _ => null;
        Driver.Tap("Social/Go");
        Driver.Tap("SimulatedShare/Share");
        Driver.Tap("Popup_OfferWall/Close"); // ignored while the share is under way
        Driver.Wait(10.5);
        // Read from the server's account, so a wrongly paid reward would show even if the client
        // had not heard of it.
        Assert.Equal(gold, Client.ReadAccount(account => account.Wallet.Gold));

        Network.aResultFilter = result => result;
        Driver.Tap("Social/Go");
        Driver.Tap("SimulatedShare/Share");
        Driver.Tap("Popup_Reward_Small/Ok");
        Assert.Equal((gold + 500, gold + 500), (User.aGold, Client.ReadAccount(account => account.Wallet.Gold)));

        Driver.Tap("Popup_OfferWall/Close");
        World.Skip(TimeSpan.FromHours(3));
        Driver.Tap("LobbyButtons/FreeCharge");
        Driver.Wait(1);
        Assert.False(Driver.IsVisible("FaceBookPopup") || Driver.IsVisible("Social/Go"));
    }

    [Fact]
    public void InvitingRefreshingAndLoggingOutReportTheirOutcome()
    {
        Client.EnterLobby();
        Client.EnterLobbyAs("Ann");
        var facebook = Client.Facebook;
        string? oldToken = facebook.aAccessToken;
        // Filled in call order: cancelled invitation, accepted invitation, token refresh, logout.
        // That gives false, true, true, true.
        List<bool> outcomes = [];

        foreach (string button in new[] { "Cancel", "Share" })
        {
            facebook.OnInvite(response => outcomes.Add(response.vSuccess));
            Driver.Tap($"SimulatedShare/{button}");
            Driver.Wait(.2);
        }
        facebook.OnAccessTokenRefreshCallback = result => outcomes.Add(result.aIsSuccess);
        facebook.RequestRefreshAccessToken();
        Driver.Wait(.2);
        Assert.NotEqual(oldToken, facebook.aAccessToken);
        // No wait follows, so the logout has to report its outcome before OnLogout returns.
        facebook.OnLogout(response => outcomes.Add(response.vSuccess));

        Assert.Equal([false, true, true, true], outcomes);
        Assert.Equal((null, null), (facebook.aAccessToken, facebook.aAccessTokenSecret));
        Client.OpenFreeRewards();
        Driver.Tap("Social/Go"); // sharing without a login must not lock the popup
        Driver.Tap("Popup_OfferWall/Close");
        AssertLobbyResponds();
    }

    /// <summary>
    /// The local address keeps http, while any other host is raised to https. In the user id
    /// "../a?b" the slash and the question mark become %2F and %3F, so the id stays one path
    /// segment and cannot start a query.
    /// </summary>
    [Theory]
    [InlineData("http://127.0.0.1:38400/facebook", "9001", "http://127.0.0.1:38400/facebook/9001/picture?type=square")]
    [InlineData("http://graph.example", "../a?b", "https://graph.example/..%2Fa%3Fb/picture?type=square")]
    public void APictureAddressIsEscapedAndEncryptedBeyondThisMachine(string root, string user, string expected) =>
        Assert.Equal(expected, GameFaceBook._GetProfileImageURL(root, user));

    /// <summary>Signs the guest in as a user who already has an account on another device.</summary>
    private void StartConflict()
    {
        // Bob's account must exist, with progress of its own, before the guest signs in as Bob;
        // otherwise the sign-in would simply link the guest.
        var phone = World.AddClient("bob");
        phone.Grant(gold: 5000);
        phone.EnterLobby();
        phone.EnterLobbyAs("Bob");
        phone.Quit();

        // Some tests enter the lobby earlier with a prepared account, which must not be replaced
        // here.
        if (!Client.IsInLobby)
            Client.EnterLobby();
        Client.LinkSocialAccount("Bob");
        Driver.WaitFor("Popup_AccountChoice");
        Driver.Wait(.5);
    }
}
