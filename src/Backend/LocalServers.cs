/*
 * Builds the request server and the stage server, has both work on the same rooms, and holds them
 * together until they are disposed. Start creates the rules, the race runner and the rooms, starts
 * the stage, maps the request routes and starts the web application last. The returned instance
 * only keeps the two servers, for their addresses, the wait for shutdown and the disposal.
 */
using System.Net;
using Climbrace.Backend.Stage;
using Climbrace.Rules.Data;

namespace Climbrace.Backend;

/// <summary>All servers that a client talks to, in one process and on this machine only.</summary>
public sealed class LocalServers : IAsyncDisposable
{
    private readonly WebApplication _web;
    private readonly StageServer _stage;

    private LocalServers(WebApplication web, StageServer stage) => (_web, _stage) = (web, stage);

    /// <summary>The address of the requests.</summary>
    public Uri Address => new(_web.Urls.First());

    public IPEndPoint StageAddress => _stage.Address;

    public static async Task<LocalServers> Start(Options options)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.WebHost.ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, options.Port));
        builder.Logging.AddFilter("Microsoft", LogLevel.Warning);
        var web = builder.Build();

        // What lives in memory has one owner that does one thing after another. Sockets, requests and timers only ask it.
        var owner = new TaskFactory(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);
        var rules = new StageRules
        {
            StepMilliseconds = GameConfig.get.aUpdateRate,
            TimeLimit = TimeSpan.FromMilliseconds(GameConfig.get.aTimeAttackModeTimeLimit),
            AllowsCheats = options.AllowsCheats,
        };
        var runner = new RaceRunner();
        var rooms = new StageRooms(rules, runner.Judge, TimeProvider.System, web.Services.GetRequiredService<ILogger<StageRooms>>());
        var stage = new StageServer(rooms, owner, options.Trouble, web.Services.GetRequiredService<ILogger<StageServer>>());
        // With port 0 the stage asks for 0 as well, since adding one would demand the fixed port
        // 1; with 8080 it takes 8081. It has to start before the requests are created, because
        // they receive its address, and a free port is known only once it is bound.
        stage.Start(new(IPAddress.Loopback, options.Port == 0 ? 0 : options.Port + 1));

        var requests = new StageRequests(rooms, runner, owner, stage.Address);
        requests.MapTo(web);
        if (options.Room is not null)
            await requests.Open(options.Room, options.Map, options.Accounts);

        // Comes after the routes are mapped and the optional room is open, so that the first
        // request already finds both.
        await web.StartAsync();
        return new(web, stage);
    }

    public Task WaitForEnd() => _web.WaitForShutdownAsync();

    public async ValueTask DisposeAsync()
    {
        await _web.DisposeAsync();
        await _stage.DisposeAsync();
    }
}
