using System.Text.Json;
using System.Text.Json.Nodes;
using Climbrace.Backend.Accounts;
using Climbrace.Backend.Lobby;
using Climbrace.Backend.Stage;
using Climbrace.Backend.Tests.Stage;
using Climbrace.Game.Match;
using Climbrace.Kit;

namespace Climbrace.Backend.Tests.Lobby;

/// <summary>The real core with players that speak the lobby's frames by hand. Disposing runs the audit.</summary>
internal sealed class LobbyFixture : IDisposable
{
    public const int StartGold = 1500;

    private readonly List<FakeClient> _racing = [];

    public LobbyFixture() => World.EnterBackend();

    public TestWorld World { get; } = TestWorld.Start();

    public Servers Servers => World.Servers;

    /// <summary>A new account that has finished its tutorial.</summary>
    public ApiPlayer LogIn()
    {
        var player = ApiPlayer.NewGuest(call => Servers.Handle(call));
        Servers.Services.Accounts.Update(player.Id, account => account.Tutorial.Skip());
        return player;
    }

    /// <summary>A logged-in socket, without the frames of its login. By default it is a new account's.</summary>
    public LobbyUser Join(ApiPlayer? login = null)
    {
        var user = new LobbyUser(this, login ?? LogIn());
        user.SendFrame(user.Login.LobbyLoginFrame);
        user.Take("registered");
        return user;
    }

    /// <summary>Two players whose "matchinfo" has just arrived.</summary>
    public (LobbyUser Ann, LobbyUser Bob) Pair()
    {
        var (ann, bob) = (Join(), Join());
        ann.Search();
        bob.Search();
        return (ann, bob);
    }

    /// <summary>Two players after a race that the second one gave up.</summary>
    public (LobbyUser Ann, LobbyUser Bob) PairAfterRace()
    {
        var (ann, bob) = Pair();
        Race(winner: ann, loser: bob);
        ann.Clear();
        bob.Clear();
        return (ann, bob);
    }

    /// <summary>Plays the offered race, which the loser gives up.</summary>
    public void Race(LobbyUser winner, LobbyUser loser)
    {
        var seats = Start(winner, loser);
        seats[1].Send(ECLIENTINTER.CI_ExitRoom);
        Finish(seats, time: 0);
    }

    /// <summary>Enters the offered room and runs until just after the start.</summary>
    public FakeClient[] Start(params LobbyUser[] users)
    {
        _racing.Clear();
        foreach (var user in users)
        {
            user.Ticket = $"{user.Take("matchinfo")!["roomid"]}";
            _racing.Add(new FakeClient(Servers.Stage).Enter(user.Id, user.Ticket));
            _racing[^1].SendReady();
        }
        Run(3.5);
        return [.. _racing];
    }

    public void Finish(FakeClient[] seats, int time)
    {
        foreach (var seat in seats)
            seat.SendEvent(SyncEventKind.Finish, time, size: 12);
        Run(.1);
    }

    /// <summary>Players in a race stay connected to the stage meanwhile.</summary>
    public void Run(double seconds)
    {
        for (int i = 0; i < seconds * 10; i++)
        {
            _racing.ForEach(seat => seat.Send(ECLIENTINTER.CI_AliveAck));
            World.Clock.Advance(TimeSpan.FromMilliseconds(100));
            Servers.Tick();
        }
    }

    public void Befriend(string one, string other)
    {
        var (accounts, friendships) = (Servers.Services.Accounts, Servers.Services.Friendships);
        friendships.Request(accounts.Find(one)!, accounts.Find(other)!);
        friendships.Request(accounts.Find(other)!, accounts.Find(one)!);
    }

    public void Dispose() => World.Dispose();
}

internal sealed class LobbyUser : ILobbyClient
{
    private readonly LobbyFixture _fixture;

    public LobbyUser(LobbyFixture fixture, ApiPlayer login)
    {
        _fixture = fixture;
        Login = login;
        fixture.Servers.Lobby.Connect(this);
    }

    public ApiPlayer Login { get; }
    public string Id => Login.Id;
    public string Host => "game.example";
    public string Ticket { get; set; } = "";
    public bool IsClosed { get; private set; }
    public List<string> Frames { get; } = [];

    /// <summary>The events that no test has taken yet.</summary>
    public List<JsonNode> Events { get; } = [];

    public string[] EventNames => [.. Events.Select(each => $"{each[0]}")];
    public Account Account => _fixture.Servers.Services.Accounts.Find(Id)!;
    public int Gold => Account.Wallet.Gold;

    public void Update(Action<Account> change) => _fixture.Servers.Services.Accounts.Update(Id, change);

    public void SendFrame(string frame) => _fixture.Servers.Lobby.Receive(this, frame);

    public void Emit(string name, object? data = null) =>
        SendFrame($"427{JsonSerializer.Serialize(new[] { name, data ?? new { } })}");

    public void Search(int channel = 1, int mode = 0, int character = 1001) =>
        Emit("match", new { char_selection = character, channel, friendmatch = false, match_mode = mode });

    /// <summary>Names the most expensive channel, which the server must ignore.</summary>
    public void Rematch(string target, int state = 1) =>
        Emit("matchtarget", new { target, char_selection = 1001, channel = 7, friendmatch = false, match_mode = 1, state });

    public void Invite(string target) => Emit("friendmatch", new { target, char_selection = 1001 });

    public void AnswerInvitation(string target, int result) =>
        Emit("resultfriendmatch", new { target, result, char_selection = 1001 });

    public void Disconnect() => _fixture.Servers.Lobby.Disconnect(this);

    /// <summary>Removes the only event of that name and returns its data.</summary>
    public JsonNode? Take(string name)
    {
        var taken = Assert.Single(Events, each => $"{each[0]}" == name);
        Events.Remove(taken);
        return taken.AsArray().ElementAtOrDefault(1);
    }

    public void Expect(string name, object data) =>
        Assert.Equal(JsonSerializer.Serialize(data), Take(name)!.ToJsonString());

    public void Clear() => Events.Clear();

    void ILobbyClient.Close() => IsClosed = true;

    void ILobbyClient.Send(string frame)
    {
        Frames.Add(frame);
        if (frame.StartsWith("42["))
            Events.Add(JsonNode.Parse(frame[2..])!);
    }
}
