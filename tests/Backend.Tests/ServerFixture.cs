using System.Text.Json.Nodes;
using Climbrace.Backend.Accounts;
using Climbrace.Backend.Storage;
using Climbrace.Kit;
using Climbrace.Rules.Protocol;

namespace Climbrace.Backend.Tests;

/// <summary>The core on an in-memory database, with a clock that the test moves. Disposing runs the audit.</summary>
internal sealed class ServerFixture : IDisposable
{
    public static readonly DateTime Start = new(2026, 3, 2, 1, 0, 0, DateTimeKind.Utc);

    private readonly GlobalSet.Scope _globals = new GlobalSet().Enter();
    private readonly WorldClock _clock = new(Start);
    private readonly Random _random = new(7);
    private readonly ServerSettings _settings;

    public ServerFixture(ServerSettings? settings = null)
    {
        _settings = settings ?? new() { AllowsTestRoutes = true };
        Servers = new(Store, _clock, _random, _settings);
    }

    public Store Store { get; } = Store.InMemory();
    public Servers Servers { get; private set; }

    public void Restart() => Servers = new(Store, _clock, _random, _settings);

    public void Skip(double hours) => _clock.SkipCalendar(TimeSpan.FromHours(hours));

    public ApiPlayer AddDevice() => new(call => Servers.Handle(call));

    /// <summary>A guest who has logged in.</summary>
    public ApiPlayer AddPlayer()
    {
        var player = AddDevice();
        player.SignIn();
        player.LogIn();
        return player;
    }

    public JsonNode SignInWithFacebook(ApiPlayer device, string user) =>
        device.SignIn(new { provider = "FB", serial = user, token = Servers.Facebook.IssueToken(user) });

    /// <summary>Sets up what only races can bring about.</summary>
    public void Change(ApiPlayer player, Action<Account> change) => Servers.Services.Accounts.Update(player.Id, change);

    /// <summary>Asserts the error code, and that the request has left every account as it was.</summary>
    public void AssertRefused(ERRCODE code, ApiPlayer player, string name, object? fields = null)
    {
        var before = Dump();
        Assert.Equal($"{{\"errcode\":{(int)code}}}", player.Try(name, fields).ToJsonString());
        Assert.Equal(before, Dump());
    }

    /// <summary>Every row of the tables that hold game state.</summary>
    public List<string> Dump() =>
    [
        .. new[] { "account", "member", "ledger", "friendship", "coupon_use" }.SelectMany(table => Store.Query(
            $"SELECT * FROM {table}",
            row => string.Join('|', Enumerable.Range(0, row.FieldCount).Select(row.GetValue)))),
    ];

    public void Dispose()
    {
        var findings = Audit.Run(Store);
        Store.Dispose();
        _globals.Dispose();
        Assert.Empty(findings);
    }
}
