/*
 * Tests the lobby's connection layer: the framing of Socket.IO messages, the login, timeouts, and
 * the reasons for which the server closes a socket. Most tests call the lobby directly through
 * LobbyUser, with a clock that moves only in LobbyFixture.Run. The last one starts the real host
 * and talks to it over a WebSocket. Several tests keep a second player connected to show that
 * closing one socket leaves the other alone.
 */
using System.Net.WebSockets;
using System.Text;
using Climbrace.Backend.Storage;
using Climbrace.Backend.Transport;
using Climbrace.Host;
using Climbrace.Kit;

namespace Climbrace.Backend.Tests.Lobby;

public sealed class LobbyConnectionTests
{
    [Fact]
    public void TheServerSpeaksTheClientsDialect()
    {
        using var lobby = new LobbyFixture();
        // Built by hand because Join sends the login itself and takes "registered" out of the
        // events. Connecting alone already yields the handshake and "40".
        var ann = new LobbyUser(lobby, lobby.LogIn());
        ann.SendFrame("2");
        ann.SendFrame(ann.Login.LobbyLoginFrame);
        // Digits between 42 and the bracket are the number of a message that wants an
        // acknowledgement: 4212 is event 12, answered by 4312[]. The acknowledgement comes before
        // any event that the message causes.
        ann.SendFrame("""4212["heartbeat",{}]""");
        ann.SendFrame("""4213["cancelmatch",{}]""");

        Assert.Matches("""^0\{"sid":"\w+","upgrades":\[\],"pingInterval":25000,"pingTimeout":60000\}$""", ann.Frames[0]);
        Assert.Equal(
            ["40", "3", "431[]", """42["registered"]""", "4312[]", "4313[]", """42["cancelmatch"]"""], ann.Frames[1..]);
    }

    /// <summary>
    /// Covers frames cut short, a lone surrogate that is no valid text, a number sent as a string,
    /// one beyond any integer type, an unknown state, and a very long acknowledgement number.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("42")]
    [InlineData("421")]
    [InlineData("42null")]
    [InlineData("""42["match"]""")]
    [InlineData("""42["match",[]]""")]
    [InlineData("""42["\ud800",{}]""")]
    [InlineData("""42["match",{"channel":1""")]
    [InlineData("""42["match",{"channel":"1","match_mode":0,"char_selection":1001}]""")]
    [InlineData("""42["match",{"channel":1e99,"match_mode":0,"char_selection":1001}]""")]
    [InlineData("""42["matchtarget",{"target":"1","state":9}]""")]
    [InlineData("""4299999999999999999999["heartbeat",{}]""")]
    public void AMalformedFrameClosesOnlyItsSender(string frame)
    {
        using var lobby = new LobbyFixture();
        var (ann, eve) = (lobby.Join(), lobby.Join());
        // Ann is left waiting, so the third player's search shows that her place in the queue
        // survived the closing of Eve's socket.
        ann.Search();
        eve.SendFrame(frame);

        Assert.True(eve.IsClosed);
        lobby.Join().Search();
        Assert.Equal(["waitmatch", "matchinfo"], ann.EventNames);
    }

    [Fact]
    public void EventsBeforeTheLoginDoNothingAndTheSocketTimesOut()
    {
        using var lobby = new LobbyFixture();
        var ann = lobby.Join();
        // A second socket for Ann's account that never sends its login frame, so knowing the
        // account must not be enough to act for it.
        var eve = new LobbyUser(lobby, ann.Login);
        eve.Search();
        eve.Emit("acceptfriend", new { target = ann.Id });
        lobby.Run(29);
        // A ping just before the limit must not extend the time allowed for the login: the socket
        // is closed by 32 seconds.
        eve.SendFrame("2");
        lobby.Run(3);

        Assert.Empty(eve.Events);
        Assert.Empty(ann.Events);
        Assert.Equal((true, false), (eve.IsClosed, ann.IsClosed));
        // Ann has logged in, so she outlives that limit, but she sends nothing more and two
        // further minutes exceed the announced ping times.
        lobby.Run(120);
        Assert.True(ann.IsClosed);
    }

    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 100003)]
    public void ALoginWithAnotherAccountsIdIsRefused(bool exists, int code)
    {
        using var lobby = new LobbyFixture();
        var ann = lobby.Join();
        var eve = new LobbyUser(lobby, lobby.LogIn());
        // The session stays Eve's own and only the id changes, so the server has to compare the
        // two. An id that exists and one that does not give different codes.
        eve.Login.Id = exists ? ann.Id : "nobody";
        eve.SendFrame(eve.Login.LobbyLoginFrame);

        eve.Expect("ERRCODE", new { ERRCODE = code });
        Assert.Equal((true, false), (eve.IsClosed, ann.IsClosed));
    }

    [Fact]
    public void OnlyALoginFromAnotherDeviceEndsTheSocket()
    {
        using var lobby = new LobbyFixture();
        var ann = lobby.Join();
        // A repeated login from the same device leaves the socket open, while a session with
        // another device's hash ends it within one tick.
        ann.Login.LogIn();
        lobby.Run(.1);
        ann.Emit("matchsession");
        Assert.Equal(["matchsession"], ann.EventNames);

        lobby.Servers.Services.Sessions.Start(ann.Account.Member, Secret.Hash("another device"), sequence: 0);
        lobby.Run(.1);
        ann.Expect("ERRCODE", new { ERRCODE = 3 });
        Assert.True(ann.IsClosed);
    }

    [Fact]
    public void AFloodReachesItsTargetOnlyBrieflyAndClosesItsSender()
    {
        using var lobby = new LobbyFixture();
        var (ann, eve) = (lobby.Join(), lobby.Join());
        for (int i = 0; i < 1000; i++)
            eve.Emit("acceptfriend", new { target = ann.Id, lumoid = "forged" });

        Assert.Equal((true, false), (eve.IsClosed, ann.IsClosed));
        // Ten of the thousand events get through before the socket is closed. The forged sender id
        // is replaced with Eve's real one.
        Assert.Equal(Enumerable.Repeat(eve.Id, 10), ann.Events.Select(each => $"{each[1]!["lumoid"]}"));
    }

    [Fact]
    public async Task ARealWebSocketCarriesFramesAndIsClosedByAnOversizedOne()
    {
        using var host = TestHost.Start();
        using var store = Store.InMemory();
        var stop = TestContext.Current.CancellationToken;
        var notices = new Notices { Inline = { ["english"] = "Hello", ["korean"] = "안녕" } };
        // Without a wait for the bot, a single player gets "matchinfo" at once, so the test needs
        // no second socket and no long real delay.
        var core = new Servers(store, TimeProvider.System, new(1), new() { BotWait = TimeSpan.Zero, Notices = notices });
        var login = ApiPlayer.NewGuest(core.Handle);
        // A search is refused while the tutorial is unfinished.
        core.Services.Accounts.Update(login.Id, account => account.Tutorial.Skip());
        await using var backend = await BackendHost.Start(core, new());
        using var socket = new ClientWebSocket();
        await socket.ConnectAsync(new($"ws://localhost:{backend.Address.Port}/socket.io/?EIO=4&transport=websocket"), stop);

        // The login is split into two parts of one message, which the server must join before it
        // reads the frame.
        await Send(login.LobbyLoginFrame[..10], isEnd: false);
        await Send(login.LobbyLoginFrame[10..]);
        await Send("""422["match",{"char_selection":1001,"channel":1,"friendmatch":false,"match_mode":0}]""");
        List<string> frames = [];
        // Notices and replies may come first, so everything is collected until the race is
        // offered. If the server closes early, Receive returns null and the next check throws.
        while (frames is [] || !frames[^1].Contains("matchinfo"))
            frames.Add((await Receive())!);
        Assert.Contains("""42["inlinenotice",{"2":"Hello","9":"안녕"}]""", frames);
        Assert.Contains($"\"stageserver\":\"localhost:{backend.StageAddress.Port}\"", frames[^1]);

        // One byte above the limit. The next thing to arrive must be the close, which Receive
        // reports as null.
        await Send(new string('2', HttpServer.MaxBodyBytes + 1));
        Assert.Null(await Receive());

        Task Send(string text, bool isEnd = true) =>
            socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, isEnd, stop);

        async Task<string?> Receive()
        {
            // Reads one part of at most 8192 bytes, so a frame that a test compares has to fit
            // into it.
            byte[] buffer = new byte[8192];
            var part = await socket.ReceiveAsync(buffer, stop);
            return part.MessageType == WebSocketMessageType.Close ? null : Encoding.UTF8.GetString(buffer, 0, part.Count);
        }
    }
}
