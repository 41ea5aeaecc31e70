using Climbrace.Backend.Lobby;
using Climbrace.Backend.Platform;
using Climbrace.Backend.Requests;
using Climbrace.Backend.Stage;
using Microsoft.Extensions.Logging.Abstractions;
using GameLog = Climbrace.Rules.Foundation.Logger;

namespace Climbrace.Backend;

/// <summary>The backend's core, without sockets, threads or timers. Its owner makes one call at a time.</summary>
public sealed class Servers
{
    public const int DefaultPort = 38400;

    /// <summary>By the first segment of the path. Any other path is the name of a game request.</summary>
    private readonly Dictionary<string, Func<HttpCall, HttpReply>> _routes;

    private readonly Dispatcher _dispatcher;
    private readonly ILogger _log;

    public Servers(
        Store store, TimeProvider clock, Random random, ServerSettings? settings = null, ILoggerFactory? logs = null)
    {
        settings ??= new();
        logs ??= NullLoggerFactory.Instance;
        _log = logs.CreateLogger<Servers>();
        GameLog.aLogFilter = 0; // replays would flood the output with the simulation's debug lines

        Services = new(store, new(clock), random, settings, logs);
        if (settings.Clock is { } date)
            Services.Calendar.Now = date;
        Bots.CreateMissing(store, Services.Calendar.Now);
        _dispatcher = new(Services);

        var runner = new RaceRunner();
        var rules = new StageRules
        {
            StepMilliseconds = GameConfig.get.aUpdateRate,
            TimeLimit = TimeSpan.FromMilliseconds(GameConfig.get.aTimeAttackModeTimeLimit),
            AllowsCheats = settings.AllowsCheats,
        };
        Stage = new(rules, runner.Judge, clock, logs.CreateLogger<StageRooms>());
        ManualRooms = new(Stage, runner, random, () => StagePort);
        Lobby = new(Services, Stage, runner, clock, () => StagePort);

        Files = new(settings.PatchFolder);

        _routes = new()
        {
            ["sdk"] = new MemberLogin(Services, Facebook).Handle,
            ["promo"] = Promotion.Handle,
            ["facebook"] = call => Facebook.Handle(call, Files),
            ["stage"] = LoopbackOnly(ManualRooms.Handle),
            ["test"] = settings.AllowsTestRoutes
                ? LoopbackOnly(new TestRoutes(Services).Handle)
                : _ => HttpReply.NotFound,
        };
    }

    public Services Services { get; }
    public LobbyServer Lobby { get; }
    public StageRooms Stage { get; }
    public ManualRooms ManualRooms { get; }
    public StaticFiles Files { get; }
    public SimulatedFacebook Facebook { get; } = new();

    /// <summary>The port that clients are told to reach the stage on.</summary>
    public int StagePort { get; set; } = DefaultPort + 1;

    /// <summary>Answers any HTTP request. An unexpected exception is logged and becomes status 500.</summary>
    public HttpReply Handle(HttpCall call)
    {
        string segment = call.Path.Split('/').ElementAtOrDefault(1) ?? "";
        try
        {
            return Files.TryHandle(call)
                ?? (_routes.TryGetValue(segment, out var route) ? route(call) : _dispatcher.Handle(call));
        }
        catch (Exception ex)
        {
            // The rest of the path, the query and the body may hold secrets.
            _log.LogError(ex, "Request /{Segment} failed", segment);
            return HttpReply.Plain(StatusCodes.Status500InternalServerError, "");
        }
    }

    /// <summary>Advances whatever depends on time. Call it about 20 times a second.</summary>
    public void Tick()
    {
        Stage.Tick();
        Lobby.Tick();
    }

    private static Func<HttpCall, HttpReply> LoopbackOnly(Func<HttpCall, HttpReply> route) =>
        call => call.IsLoopback ? route(call) : HttpReply.NotFound;
}
