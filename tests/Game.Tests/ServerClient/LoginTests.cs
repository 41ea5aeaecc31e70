/*
 * Runs the login sequence of GameManager against a backend inside a TestWorld and checks the
 * requests sent, the models filled and the way out on failure. Faults are queued on the world's
 * Wire by request name before the login starts, and the next matching request meets them. Tests
 * that expect a popup go through StartLogin, which leaves it open for a tap; the others use LogIn
 * and start from a finished login. Running the world moves its time forward, so results are read
 * only after a Run or Settle.
 */
using System.Web;
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.Tests.ServerClient;

public class LoginTests
{
    private static CommonPopup? Box => Scenes.FindOfType<CommonPopup>();

    [Fact]
    public void AGuestsFirstLoginFillsTheModelsWithoutAWarning()
    {
        // Minus three and a half hours is -210 minutes, the value expected in the form; a whole or
        // positive offset would not show a lost half hour or sign.
        var zone = TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(-3.5), null, null);
        using var world = TestWorld.Start(setup: new() { Zone = zone });

        var client = world.Client.LogIn();

        Assert.Equal(
            ["/alive", "/sdk/login", "/checkprevlogin", "/login", "/friendlist"],
            world.Wire.Calls.Select(call => call.Path));
        // Index 3 is /login in the path list above. It carries httpseq 0, so the requests before
        // it use up no number.
        var form = HttpUtility.ParseQueryString(world.Wire.Calls[3].Body);
        Assert.Equal(
            ("0", "-210", "guest", "2"),
            (form["httpseq"], form["time_zone_offset"], form["platform"], form["account_type"]));
        Assert.Equal(client.Id, client.Manager.aAccountGuid);
        Assert.Equal(
            client.ReadAccount(account => (account.Nickname, account.Wallet.Gold)),
            (client.User.aDisplayName, client.User.aGold));
        Assert.Same(client.User.GetUnlockedCharacter(1001), client.User.aPlayerCharacter);
        Assert.NotEmpty(client.Manager.vGameShopData.GetItemList(GameShopData.E_SHOP_CATEGORY.Gold));
        Assert.InRange(client.User.aCompetitionList!.GetMyNowRank(), 1, 6);
        Assert.Empty(client.Host.Lines.Problems());
    }

    [Theory]
    [InlineData(UIPopupState.OK)]
    [InlineData(UIPopupState.CANCEL)]
    public void WhenAnotherDeviceIsPlayingThePlayerTakesOverOrQuits(UIPopupState answer)
    {
        using var world = TestWorld.Start();
        world.Wire.Next("checkprevlogin", Fault.Refuse((int)ERRCODE.SESSION_DUPLICATED));
        StartLogin(world);

        // The enum value serves as the index into the button array, so the order of the buttons
        // must match UIPopupState.
        world.Client.Host.Tap(Box!.vArrButtons[(int)answer]);
        world.Run(.5);

        Assert.Equal(answer == UIPopupState.OK, GameManager.main.aIsAuthenticated);
        Assert.Equal(answer == UIPopupState.OK ? [] : ["quit"], world.Client.Host.ProcessCalls);
    }

    /// <summary>
    /// The rows cover refusals, a reply with code 0 that lacks fields, an array in place of an
    /// object, and a friend list that fails after /login has succeeded.
    /// </summary>
    [Theory]
    [InlineData("login", """{"errcode":100001}""")]
    [InlineData("login", """{"errcode":0,"id":"7","account_type":2,"country":"KR","platform":"guest"}""")]
    [InlineData("login", "[]")]
    [InlineData("friendlist", """{"errcode":702}""")]
    [InlineData("friendlist", """{"errcode":0,"list":[]}""")]
    public void AFailedLoginSaysSoAndQuits(string request, string reply)
    {
        using var world = TestWorld.Start();
        world.Wire.Next(request, Fault.Body(reply));
        StartLogin(world);

        Assert.Equal(LocalizingTable.get.GetLocalizingText("PopUp_Login_Fail"), Box!.vMessageLabel.Value);
        world.Client.Host.Tap(Box.vArrButtons[0]);

        Assert.False(GameManager.main.aIsAuthenticated);
        // One row sends id 7 in an incomplete reply; this shows that its id was not taken over
        // before the failure.
        Assert.NotEqual("7", GameManager.main.aAccountGuid);
        Assert.Equal(["quit"], world.Client.Host.ProcessCalls);
    }

    [Theory]
    [InlineData(false, TestClient.BlankLobbyScene)]
    [InlineData(true, TestClient.BlankLoadingScene)]
    public void AReloginSkipsTheDeviceCheckAndReloadsTheLobbyOrRestarts(bool fails, string scene)
    {
        using var world = TestWorld.Start();
        var manager = world.Client.LogIn().Manager;
        var loaded = new List<string>();
        // Subscribed after the first login, so the list holds only the scenes that the relogin
        // loads.
        Scenes.Loaded += loaded.Add;
        // The refusal hits the request after /login, so the relogin fails late and goes to the
        // loading scene instead of the lobby.
        if (fails)
            world.Wire.Next("friendlist", Fault.Refuse((int)ERRCODE.CANNOT_FIND_PVP_FRIEND));

        manager.Login(manager.vDuduPlus.aDuduLoginInfo!, pIsRelogin: true);
        world.Run(.5);

        Assert.Equal([scene], loaded);
        // The one device check belongs to the first login, while /login was sent by both.
        Assert.Equal((1, 2), (world.Wire.Count("checkprevlogin"), world.Wire.Count("login")));
        Assert.Null(Scenes.FindOfType<GameSocketNetwork>());
    }

    [Fact]
    public void OnlyAChangeOfAccountForgetsTheStoredChoices()
    {
        using var world = TestWorld.Start();
        var client = world.Client.LogIn();
        client.User.SetEvalStatus();
        client.LogIn();
        Assert.Equal(1, client.User.GetEvalStatus());

        // The stored account now differs from the one that logs in next. The choice kept under the
        // 42_ prefix is deleted, while the one of the client's own account is still 1.
        client.Manager.SetAccountGuid("42");
        client.User.SetEvalStatus();
        client.LogIn();

        Assert.False(Preferences.Has("42_EvaluationStar"));
        Assert.Equal(1, client.User.GetEvalStatus());
    }

    [Fact]
    public void ALaterSuccessDoesNotHideAFailedPostLoginRequest()
    {
        bool? result = null;

        // Both requests answer at once, so one MoveNext reaches the result. It starts as null, and
        // Assert.False also fails on null, so a result that is never reported is caught.
        GameManager.RequestServerDatas(new([done => done(false), done => done(true)]), isOk => result = isOk).MoveNext();

        Assert.False(result);
    }

    [Fact]
    public void TheFreeCharactersArriveOnlyAfterTheTutorialAndARefusalUnlocksTheScreen()
    {
        using var world = TestWorld.Start();
        var client = world.Client.LogIn();
        int continued = 0;

        // The lock is made by hand, so its absence after the refused packet shows that the refusal
        // removed it.
        client.Manager.vTutorialMgr.CreateClickLockObject();
        client.User.SendTutorialPacket(TUTORIAL_ID.SELECT_FREE_CHARACTER, 0, () => continued++);
        client.Settle();
        Assert.Equal(0, continued);
        Assert.Null(Scenes.Find("aClickLock"));

        // Raising the wins on the backend's account to the configured count is the only change
        // before the same packet is sent again and accepted.
        client.ChangeAccount(account => account.Tutorial.Wins = GameConfig.get.aConfigTutorialWinCount);
        client.User.SendTutorialPacket(TUTORIAL_ID.SELECT_FREE_CHARACTER, 0, () => continued++);
        client.Settle();

        Assert.Equal(1, continued);
        Assert.True(client.User.GetTutorialClearInfo(TUTORIAL_ID.SELECT_FREE_CHARACTER));
        // The backend's numbers are sorted and the client's are not, so this checks the order of
        // the client's list too.
        Assert.Equal(
            client.ReadAccount(account => account.Characters.Owned.Select(character => character.Number).Order().ToArray()),
            client.User.aPlayerCharacterList.Select(record => record.vVuzaCharacter!.aCharNumber));
    }

    /// <summary>
    /// Passes pIsRelogin as false, so the device check takes part. Queue faults before the call,
    /// since the second that runs here is enough for the login to meet them and open its popup.
    /// </summary>
    private static void StartLogin(TestWorld world)
    {
        world.Client.StartBlank(TestClient.BlankLoadingScene);
        GameManager.main.Login(world.Client.SignIn(), pIsRelogin: false);
        world.Run(1);
    }
}
