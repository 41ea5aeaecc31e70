/*
 * Checks the request queue of GameHttpNetwork: order, sequence numbers, the busy circle, retries
 * and the end of a session. Requests are recorded by the world's Wire as path and httpseq, and
 * answers by the callbacks from Record as name and error code, so a test compares two plain lists.
 * Faults must be queued on the Wire before the request they are meant for is sent. Nothing moves
 * until the world is run, which is also how delays and time limits pass.
 */
using System.Web;
using Climbrace.Backend;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.Tests.ServerClient;

public sealed class RequestQueueTests : IDisposable
{
    private const string RetryKey = "Popup_Network_Error_Retry_Status";

    private readonly TestWorld _world = TestWorld.Start();
    private readonly List<string> _answers = [];

    /// <summary>
    /// Logs in first and then forgets the calls. The login has already used sequence numbers, which
    /// is why the first request in these tests carries 2.
    /// </summary>
    public RequestQueueTests()
    {
        _world.Client.LogIn();
        _world.Wire.ClearCalls();
    }

    private GameHttpNetwork Network => _world.Client.Manager.vHttpNetwork;
    private TestHost Host => _world.Client.Host;
    private static CommonPopup? Box => Scenes.FindOfType<CommonPopup>();
    private static LoadingCirclePopup? Circle => Scenes.FindOfType<LoadingCirclePopup>();
    private IEnumerable<string> Sent => _world.Wire.Calls.Select(call => $"{call.Path} {Field(call, "httpseq")}");

    public void Dispose() => _world.Dispose();

    [Fact]
    public void RequestsLeaveOneAtATimeInOrderBehindOneBusyCircle()
    {
        _world.Wire.Next("userinfo", Fault.Delay(1));
        SendThree();

        // Just short of the delay of one second: the first reply is still out, so the other two
        // must not have left.
        _world.Run(.9);
        var circle = Assert.IsType<LoadingCirclePopup>(Circle);
        Assert.Equal(["/userinfo 2"], Sent);
        _world.RunUntil(() => _answers.Count == 2);
        // The same object after two answers shows that the circle stays up between requests
        // instead of being closed and opened again.
        Assert.Same(circle, Circle);
        _world.Client.Settle();

        Assert.Equal(["/userinfo 2", "/questlist 3", "/acclist 4"], Sent);
        Assert.Equal(["userinfo 0", "questlist 0", "acclist 0"], _answers);
        Assert.Null(Circle);
    }

    [Fact]
    public void TheBusyCircleBlocksTapsAtOnceButShowsOnlyForSlowReplies()
    {
        int taps = 0;
        var button = Scenes.Place(
            Ui.ColorButton("Buy", ButtonColor.Green, 200, 94, () => taps++), Scenes.Find(Theme.PopupLayer)!.Transform);
        _world.Wire.Next("userinfo", Fault.Delay(2));
        Network.Request_UserInfo(null);

        // After 0.1 seconds the circle already takes the tap but is not drawn; at 0.7 seconds,
        // with the reply still out, it is.
        _world.Run(.1);
        Host.Tap(button);
        Assert.Equal(0, taps);
        Assert.False(_world.Client.Driver.IsVisible("Circle"));
        _world.Run(.6);
        Assert.True(_world.Client.Driver.IsVisible("Circle"));
        var rotation = Circle!.vCircleAnim.Transform.LocalRotation;
        _world.Step();
        Assert.NotEqual(rotation, Circle.vCircleAnim.Transform.LocalRotation);

        _world.Client.Settle();
        Host.Tap(button);
        Assert.Equal(1, taps);
    }

    /// <summary>
    /// The repeated request keeps its number 2, and the two waiting behind it follow with 3 and 4.
    /// Tapping the first button and pressing the back key must do the same.
    /// </summary>
    [Theory]
    [InlineData("drop", false)]
    [InlineData("status", true)]
    [InlineData("silence", false)]
    public void AfterAFailureTheRetryBoxSendsTheRequestAndThoseBehindItAgain(string fault, bool usesBackKey)
    {
        _world.Wire.Next(
            "userinfo", fault switch { "drop" => Fault.Drop, "status" => Fault.Status(500), _ => Fault.Silence });
        SendThree();

        WaitForBox(RetryKey);
        Assert.Empty(_answers);
        Assert.False(Network.aIsConnected);
        Assert.Null(Circle);
        if (usesBackKey)
            Host.Press(Key.Escape);
        else
            Host.Tap(Box!.vArrButtons[0]);
        _world.RunUntil(() => _answers.Count == 3);

        Assert.Equal(["/userinfo 2", "/userinfo 2", "/questlist 3", "/acclist 4"], Sent);
        Assert.True(Network.aIsConnected);
    }

    [Fact]
    public void ALostPurchaseThatIsOvertakenIsStillPaidOnce()
    {
        // The backend carries out the craft and only the reply is lost, so a plain repeat could
        // craft twice.
        _world.Wire.Next("accCraft", Fault.LoseReply);
        Network.Request_AccCraft(1001004, Record("craft"));
        WaitForBox(RetryKey);

        // The check and the user request overtake the craft and also carry number 2, so the craft
        // goes out again as 3. The number alone cannot mark it as a repeat, yet the account must
        // own one accessory.
        Network.Request_Check_Alive(pCallback: null); // as after a long pause
        Network.Request_UserInfo(Record("userinfo"));
        _world.Client.Settle();

        Assert.Equal(["/accCraft 2", "/alive 2", "/userinfo 2", "/accCraft 3"], Sent);
        Assert.Equal(["userinfo 0", "craft 0"], _answers);
        Assert.Equal(1, _world.Client.ReadAccount(account => account.Accessories.Owned.Count));
    }

    /// <summary>
    /// The limit lies between 9.8 and 10.2 seconds. With a time scale of 0 it must still pass, or a
    /// paused game would wait for ever.
    /// </summary>
    [Theory]
    [InlineData(9.8, 1f, false)]
    [InlineData(10.2, 1f, true)]
    [InlineData(10.2, 0f, true)]
    public void AReplyMayTakeTenSecondsEvenWhileTheGameIsPaused(double delay, float timeScale, bool timesOut)
    {
        HostTime.Scale = timeScale;
        _world.Wire.Next("userinfo", Fault.Delay(delay));
        Network.Request_UserInfo(Record("userinfo"));

        _world.Run(11);

        Assert.Equal((timesOut, timesOut ? 0 : 1), (Box is not null, _answers.Count));
    }

    /// <summary>
    /// The rows are JSON of the wrong kind, text that is no JSON, an object without an error code,
    /// and a code that is not a number.
    /// </summary>
    [Theory]
    [InlineData("[]")]
    [InlineData("<html>")]
    [InlineData("{}")]
    [InlineData("""{"errcode":"soon"}""")]
    public void AnUnreadableReplyDropsTheQueueAndOffersARestart(string body)
    {
        _world.Wire.Next("userinfo", Fault.Body(body));
        SendThree();

        WaitForBox("Popup_Network_Error_Restart_Status");
        Host.Tap(Box!.vArrButtons[0]);
        _world.Run(.2);

        Assert.Equal(TestClient.BlankLoadingScene, Scenes.ActiveName);
        Assert.Equal(["/userinfo 2"], Sent);
        // The number has moved on from 2 to 3, so a reply counts as received even when it cannot
        // be read. The two dropped requests used none.
        Assert.Equal(3, Network.vHttpConnector.aHttpSeq);
        Assert.Empty(_answers);
    }

    /// <summary>
    /// In the last two rows the caller gets the error code itself and the queue goes on with the
    /// next request.
    /// </summary>
    [Theory]
    [InlineData(ERRCODE.SESSION_EXPIRED, true)]
    [InlineData(ERRCODE.LATE_RESPONSE, true)]
    [InlineData(ERRCODE.INVALID_HTTP_SEQ, true)]
    [InlineData(ERRCODE.SESSION_DUPLICATED, false)]
    [InlineData(ERRCODE.NOT_ENOUGH_GOLD, false)]
    public void OnlySessionErrorsRestartTheClientInsteadOfReachingTheCaller(ERRCODE error, bool restarts)
    {
        _world.Wire.Next("userinfo", Fault.Refuse((int)error));
        SendThree();

        _world.Run(.5);

        Assert.Equal(restarts ? TestClient.BlankLoadingScene : TestClient.BlankLobbyScene, Scenes.ActiveName);
        Assert.Equal(restarts ? [] : [$"userinfo {(int)error}", "questlist 0", "acclist 0"], _answers);
        Assert.Equal(!restarts, _world.Client.Manager.aIsAuthenticated);
    }

    [Fact]
    public void InTheLoadingSceneAFailureReachesTheCallerAndDropsTheRest()
    {
        // In this scene no retry is offered: the first caller gets the code 999999, and the other
        // two requests end without an answer.
        Scenes.Load(TestClient.BlankLoadingScene);
        _world.Wire.Next("userinfo", Fault.Drop);
        SendThree();

        _world.Run(.5);

        Assert.Equal(["userinfo 999999"], _answers);
        Assert.Null(Box);
    }

    [Fact]
    public void ASceneThatCannotShowTheRetryBoxRetriesByItself()
    {
        // Without this object the retry box cannot be shown, so waiting for a tap would block the
        // queue for good.
        Scenes.Destroy(Scenes.FindOfType<NetworkStatus>()!.Object);
        _world.Wire.Next("userinfo", Fault.Drop);
        SendThree();

        _world.RunUntil(() => _answers.Count == 3, seconds: 5);

        Assert.Equal(["userinfo 0", "questlist 0", "acclist 0"], _answers);
    }

    [Fact]
    public void ACallbackThatThrowsDoesNotStallTheQueue()
    {
        var exceptions = new List<Exception>();
        Scenes.OnException = (_, ex) => exceptions.Add(ex);
        // Reading a missing key throws inside the callback. The handler set above collects the
        // exception, and the next request must still be answered.
        Network.Request_UserInfo((_, reply) => reply.GetInt("no such key"));
        Network.Request_QuestList(Record("questlist"));

        _world.Client.Settle();

        Assert.Single(exceptions);
        Assert.Equal(["questlist 0"], _answers);
    }

    [Fact]
    public void QuittingLogsOutOnceWithTheCookieAndEndsTheSession()
    {
        Device.Quit();
        // Quitting has already started the logout, so this second call must not send another.
        Network.DisconnectNetwork();
        _world.Step();

        var logout = Assert.Single(_world.Wire.Calls);
        Assert.Equal(("/logout", "httpseq=2"), (logout.Path, logout.Body));
        // The session is over, so a later request leads back to the loading scene.
        Network.Request_UserInfo(null);
        _world.RunUntil(() => Scenes.ActiveName == TestClient.BlankLoadingScene, seconds: 1);
    }

    [Fact]
    public void TheSessionIdNeverReachesTheLog()
    {
        // With the filter wide open the replies are logged. The first assertion below proves that,
        // as otherwise the second would pass on an empty log.
        Logger.aLogFilter = Logger.LogFilter.All;

        _world.Client.LogIn();

        Assert.Contains(Host.Lines, line => line.Text.Contains("\"sessionid\""));
        Assert.DoesNotContain(Host.Lines, line => line.Text.Contains(_world.Client.User.aSessionId));
    }

    private static string? Field(HttpCall call, string name) => HttpUtility.ParseQueryString(call.Body)[name];

    /// <summary>
    /// An entry such as "userinfo 0" means success; other numbers are the error code. The reply
    /// itself is ignored.
    /// </summary>
    private GameNetworkProtocol.OnResponseDelegate Record(string name) =>
        (error, _) => _answers.Add($"{name} {(int)error}");

    private void SendThree()
    {
        Network.Request_UserInfo(Record("userinfo"));
        Network.Request_QuestList(Record("questlist"));
        Network.Request_AccessoryList(Record("acclist"));
    }

    /// <summary>
    /// Waits until a box exists, then half a second more before reading its text, and checks that
    /// it is the expected one, so a test does not tap the button of another popup.
    /// </summary>
    private void WaitForBox(string key)
    {
        _world.RunUntil(() => Box is not null);
        _world.Run(.5);
        Assert.Equal(LocalizingTable.get.GetLocalizingText(key), Box!.vMessageLabel.Value);
    }
}
