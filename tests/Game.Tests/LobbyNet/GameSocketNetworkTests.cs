/*
 * Drives the lobby socket client against a simulated server and checks what it sends, what it
 * survives and when it reconnects. The constructor logs a trained player in, places the socket and
 * waits for the login requests, so the tests begin on an idle, connected socket. Tests then inject
 * events or raw frames through Wire, advance time through _world, and compare the recorded frames
 * or the public state of Socket. Counts on Wire include the login of the setup unless a test
 * clears the records first.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Matching;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.Matching.MatchingUserInfo;

namespace Climbrace.Game.Tests.LobbyNet;

public sealed class GameSocketNetworkTests : IDisposable
{
    private readonly TestWorld _world = TestWorld.Start();

    /// <summary>
    /// The player is logged in before the socket object is placed, because the socket logs in with
    /// that account. The wait ends when the connectedfriend request is out, the second and last
    /// request of a login, so the next request gets id 3.
    /// </summary>
    public GameSocketNetworkTests()
    {
        _world.Client.LogIn().Grant(trained: true);
        User.SetTutorialWinCount(GameConfig.get.aConfigTutorialWinCount);
        Scenes.Place(LobbyNetTemplates.SocketNetwork());
        _world.RunUntil(() => Wire.Count("connectedfriend") == 1);
        _world.Run(.1);
    }

    private static GameSocketNetwork Socket => GameSocketNetwork.main!;
    private LobbyWire Wire => _world.Client.Lobby;
    private GameUserData User => _world.Client.User;

    [Fact]
    public void AnUnacknowledgedRequestHoldsTheQueueAndNothingIsResentAfterAReconnect()
    {
        // Frames that begin with 43 are acknowledgements. Without them the first request stays
        // open and the second waits behind it in the queue.
        Wire.Drops = frame => frame.StartsWith("43");
        Socket.Request_MatchSession();
        Socket.Request_Cancel_Match();
        _world.Run(5);
        Wire.Drops = _ => false;
        Wire.ClearRecords();

        // The connection stays away for three seconds: one second in the client is offline, and
        // four seconds later it is logged in again. The request made in between must vanish like
        // the two older ones.
        Wire.Cut(seconds: 3);
        _world.Run(1);
        Assert.False(Socket.aIsLogined);
        Socket.Request_MatchSession();
        _world.Run(4);

        Assert.True(Socket.aIsLogined);
        // Pings are left out, and the text before the first comma holds the type digits, the
        // request id and the event name. The ids begin at 1 again on the new connection.
        Assert.Equal(
            ["421[\"connectlumoid\"", "422[\"connectedfriend\""],
            Wire.Sent.Where(frame => frame != "2").Select(frame => frame.Split(',')[0]));
    }

    [Fact]
    public void AConnectionThatEndsBeforeTheWorkerSeesItIsReplaced()
    {
        Wire.Cut();
        _world.RunUntil(() => Socket.aIsSocketConnected);
        _world.Client.Host.Step(); // the reconnect routine ends, but the worker has not run

        Wire.Cut();
        _world.Run(1);

        // One login belongs to the setup and one to the last connection. The connection in the
        // middle ended before it could log in.
        Assert.Equal(2, Wire.Count("connectlumoid"));
    }

    [Theory]
    [InlineData(true, 10)] // at 25 s intervals
    [InlineData(false, 4)] // repeated every 60 s
    public void PingsAndTheHeartbeatKeepAnIdleConnectionAlive(bool isAnswered, int pings)
    {
        Wire.ClearRecords();
        Wire.Drops = frame => !isAnswered && frame == "3";

        // These are 260 seconds in quarter-second steps. Answered pings fit ten times at 25 s
        // intervals; unanswered ones go out at about 25, 85, 145 and 205 s, which makes four.
        for (int second = 0; second < 260 * 4; second++)
            _world.Step(.25f);

        Assert.Equal(pings, Wire.Sent.Count(frame => frame == "2"));
        Assert.Equal((1, 0), (Wire.Count("heartbeat"), Wire.Count("connectlumoid")));
    }

    /// <summary>
    /// One login is that of the setup alone, two mean a reconnect, so the limit lies between 85 and
    /// 95 seconds.
    /// </summary>
    [Theory]
    [InlineData(85, 1)]
    [InlineData(95, 2)]
    public void ALongStayInTheBackgroundEndsTheConnectionAndReturningRestoresIt(int seconds, int logins)
    {
        Device.Pause(true);
        _world.Skip(TimeSpan.FromSeconds(seconds));
        Wire.Step(); // no frames run in the background, but the worker does

        Device.Pause(false);
        _world.Run(1);

        Assert.True(Socket.aIsLogined);
        Assert.Equal(logins, Wire.Count("connectlumoid"));
    }

    [Fact]
    public void MalformedFramesAndEventsDoNotCostTheNextOne()
    {
        (bool, int)? session = null;
        Socket.aOnMatchSessionDelegate = (isCompleted, seconds) => session = (isCompleted, seconds);

        // The list holds an unknown type, cut-off JSON, an event without a name, an
        // acknowledgement for an id that was not requested, an event without data and a ping. The
        // event after them must still arrive, with its ttl read from a string, and the ping must
        // be answered with 3.
        foreach (string frame in (string[])["?", "42[\"a", "42[1]", "4399[]", "42[\"matchinfo\"]", "2"])
            Wire.InjectFrame(frame);
        Wire.Inject("matchsession", """{"completed":false,"ttl":"30"}""");
        _world.Run(.1);

        Assert.Equal((false, 30), session);
        Assert.Equal("3", Wire.Sent[^1]);
    }

    [Fact]
    public void WhileASearchWaitsOnlyLeavingIsSent()
    {
        Wire.Inject("waitmatch");
        _world.Step();

        Socket.Request_Match(User.aPlayerCharacter, pChannel: 1, MatchMode.PvP);
        Socket.Request_AddFriend("7", pIsMatching: 0);
        var character = User.aPlayerCharacter;
        Socket.Request_MatchTarget(character, pChannel: 1, pIsFriendMatch: false, "7", ReMatchingState.Request);
        Socket.Request_MatchTarget(character, pChannel: -1, pIsFriendMatch: false, "7", ReMatchingState.Exit);
        // Player 8 is not the opponent who was asked, so this exit does not end the wait.
        Wire.Inject("matchtarget", """{"lumoid":"8","state":2}""");
        _world.Run(.5);

        Assert.True(Socket.isWaitingMatch);
        // Id 3 follows the two login requests directly, which proves that the three calls before
        // the exit sent nothing. The channel of -1 goes out as 0.
        Assert.Equal(
            """423["matchtarget",{"target":"7","char_selection":1001,"channel":0,"friendmatch":false,"match_mode":1,"state":2}]""",
            Wire.Sent[^1]);
    }

    [Theory]
    [InlineData("following", false, false, false)]
    [InlineData("request", false, false, true)]
    [InlineData("following", true, false, true)]
    [InlineData("following", false, true, true)]
    public void AnInvitationIsRefusedAtOnceUnlessAFriendFindsThePlayerIdle(
        string relation, bool isInviting, bool hasPopup, bool isRefused)
    {
        AddFriend(relation);
        if (isInviting)
            Socket.Request_FriendMatch("8", User.aPlayerCharacter);
        if (hasPopup)
            CommonPopup.MessageBox("Hello", pKey: null, UIPopupState.OK);

        Wire.Inject("friendmatch", """{"target":"7","other":{"lumoid":"7"}}""");
        _world.Run(.5);

        // A result of 1 is the refusal. With an idle player and a followed friend nothing is sent
        // yet, as the player still has to choose.
        Assert.Equal(isRefused ? [1] : [], Wire.Payloads("resultfriendmatch").Select(answer => answer.GetInt("result")));
        Assert.DoesNotContain("lumoid", Socket.vOtherInfo); // only an accepted invitation replaces the opponent
    }

    [Fact]
    public void AFriendWhoComesOnlineIsAnnouncedOnce()
    {
        AddFriend("following");
        Scenes.Place(PresentationTemplates.SystemNotice(), Scenes.Find(Theme.MainCanvas)!.Transform);
        var driver = _world.Client.Driver;

        Wire.Inject("connectedalarm", """{"friendid":"7"}""");
        Wire.Inject("connectedalarm", """{"friendid":"7"}""");
        driver.Wait(1);
        Assert.Contains("Pip", driver.TextOf("SystemNotice"));
        // By now 2.8 seconds have passed, enough for one notice to disappear but not for a second
        // one queued behind it.
        driver.Wait(1.8);

        Assert.False(driver.IsVisible("SystemNotice"));
    }

    /// <summary>
    /// Only a number is taken as a code: the quoted 3 leaves the client running although the plain
    /// 3 restarts it.
    /// </summary>
    [Theory]
    [InlineData("3", true)]
    [InlineData("100003", true)]
    [InlineData("100004", false)]
    [InlineData("\"3\"", false)]
    public void OnlyAnInvalidSessionOrAccountRestartsTheClient(string code, bool restarts)
    {
        Wire.Inject("ERRCODE", $$"""{"ERRCODE":{{code}}}""");
        _world.Run(.2);

        Assert.Equal(restarts, Scenes.ActiveName == TestClient.BlankLoadingScene);
        Assert.Equal(restarts, GameSocketNetwork.main is null);
    }

    [Fact]
    public void TheSeatTicketStaysOutOfTheLog()
    {
        Wire.Inject("matchinfo", """{"stageserver":"host:9000","roomid":"f00d","other":{}}""");
        _world.Step();

        // The address is split at the colon into host and port. The room id has to be kept for
        // entering the room, yet must not show up in a logged line.
        Assert.Equal(("host", 9000, "f00d"), (Socket.vStageServerIP, Socket.vStageServerPort, Socket.vRoomId));
        Assert.DoesNotContain(_world.Client.Host.Lines, line => line.Text.Contains("\"f00d"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheWaitPopupPollsUntilItsTimeEndsAndClosingItEarlierQuits(bool isClosed)
    {
        // Dropping these frames keeps a result from arriving, so the popup can only end by its
        // time or by being closed. The requests are still counted.
        Wire.Drops = frame => frame.Contains("matchsession");
        Scenes.Instantiate(Resources.Load<WaitResultPopup>(WaitResultPopup.cPath)!).SetTimeout(10);
        _world.Run(2);

        if (isClosed)
            _world.Client.Host.Press(Key.Escape);
        _world.Run(isClosed ? .2 : 10);

        // Closed after two seconds, the popup has polled once and the process quits. Left alone
        // for twelve seconds, it has polled four times and then loads the quest list instead.
        Assert.Equal(isClosed ? (1, 0) : (4, 1), (Wire.Count("matchsession"), _world.Wire.Count("questlist")));
        Assert.Equal(isClosed, _world.Client.Host.ProcessCalls.Contains("quit"));
        Assert.Null(Scenes.FindOfType<WaitResultPopup>());
    }

    public void Dispose() => _world.Dispose();

    private void AddFriend(string relation) => User.aPlayerFriendDict["7"] = new(JsonNode.Parse($$"""
        {"follower_id":"7","nickname":"Pip","country":"","profile_image_url":"","platform":"guest","platform_id":"",
        "platform_friend":false,"win":0,"lose":0,"draw":0,"relation_status":"{{relation}}",
        "following_date":"2026-01-01T00:00:00Z","login_date":"2026-01-01T00:00:00Z"}
        """)!.AsObject());
}
