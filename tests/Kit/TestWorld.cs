using System.Runtime.CompilerServices;
using Climbrace.Backend;
using Climbrace.Backend.Accounts;
using Climbrace.Backend.Storage;

namespace Climbrace.Kit;

/// <summary>
/// The real backend core and whole clients in one process, on one thread and a stepped clock. Only the transports are
/// replaced. The first client's singletons are current unless another client is entered. Disposing runs the audit.
/// </summary>
public sealed partial class TestWorld : IDisposable
{
    public const float FrameSeconds = 1 / 60f;

    /// <summary>A Monday morning, far from midnight and from the end of a league period.</summary>
    public static readonly DateTime StartTime = new(2026, 3, 2, 9, 0, 0, DateTimeKind.Utc);

    private readonly List<TestClient> _clients = [];
    private readonly GlobalSet _backendGlobals = new();
    private readonly List<LogLine> _backendLines = [];
    private readonly Func<HttpCall, HttpReply> _handle;
    private GlobalSet? _current;
    private GlobalSet.Scope _currentScope;

    private TestWorld(int seed)
    {
        Random = new(seed);
        _handle = Handle;
        using (EnterBackend())
        {
            Log.Capture(_backendLines);
            HostRandom.Source = new Random(seed);
        }
        Servers = CreateServers();
    }

    public WorldClock Clock { get; } = new(StartTime);

    public Store Store { get; } = Store.InMemory();

    /// <summary>Call it only inside <see cref="EnterBackend"/>, or it would use a client's sheets.</summary>
    public Servers Servers { get; private set; }

    public IReadOnlyList<TestClient> Clients => _clients;

    /// <summary>The first client.</summary>
    public TestClient Client => _clients[0];

    /// <summary>The first client's HTTP connection.</summary>
    public HttpWire Wire => Client.Wire;

    /// <summary>What the backend has logged.</summary>
    public IReadOnlyList<LogLine> BackendLines => _backendLines;

    internal Random Random { get; }

    /// <summary>Starts the backend and one client, which has no scene yet.</summary>
    public static TestWorld Start(int seed = 1, ClientSetup? setup = null)
    {
        var world = new TestWorld(seed);
        world._clients.Add(new(world, "ann", globals: null, setup ?? new()));
        return world;
    }

    /// <summary>Starts the backend and one client, which logs in as a trained player and reaches the lobby.</summary>
    /// <param name="prepare">Sets the account up on the backend before the login.</param>
    public static TestWorld StartInLobby(Action<Account>? prepare = null, int seed = 1, ClientSetup? setup = null)
    {
        var world = Start(seed, setup);
        world.Client.StartInLobby(prepare);
        return world;
    }

    /// <summary>Adds a client, which has no scene yet. Act as it inside <see cref="TestClient.Enter"/>.</summary>
    public TestClient AddClient(string name, ClientSetup? setup = null)
    {
        _clients.Add(new(this, name, new GlobalSet(), setup ?? new()));
        return _clients[^1];
    }

    /// <summary>Makes the backend's singletons current until the scope is disposed.</summary>
    public Scope EnterBackend() => Enter(_backendGlobals);

    /// <summary>Sends a request straight to the backend, past every client and wire.</summary>
    public HttpReply Handle(HttpCall call)
    {
        using var scope = EnterBackend();
        return Servers.Handle(call);
    }

    /// <summary>Advances the clock, every client by one frame, the wires and the backend.</summary>
    public void Step(float seconds = FrameSeconds) => Step(seconds, stepsClients: true);

    /// <summary>Like <see cref="Step(float)"/>, for a caller that runs the clients' frames itself.</summary>
    public void StepServers() => Step(FrameSeconds, stepsClients: false);

    private void Step(float seconds, bool stepsClients)
    {
        Clock.Advance(TimeSpan.FromSeconds(seconds));
        foreach (var client in _clients.Where(client => !client.IsSuspended))
        {
            using var scope = client.Enter();
            if (stepsClients)
                client.Host.Step(seconds);
            DeliverHttp(client);
            client.Lobby.Step();
            client.Stage.Step();
        }
        using (EnterBackend())
            Servers.Tick();
    }

    public void Run(double seconds)
    {
        for (int frames = (int)Math.Round(seconds / FrameSeconds); frames > 0; frames--)
            Step();
    }

    /// <summary>Steps until the condition holds; throws <see cref="TimeoutException"/> after that much game time.</summary>
    public void RunUntil(
        Func<bool> condition, double seconds = 60, [CallerArgumentExpression(nameof(condition))] string description = "")
    {
        for (int frames = (int)Math.Round(seconds / FrameSeconds); !condition(); frames--)
        {
            if (frames <= 0)
                throw new TimeoutException($"still false after {seconds} seconds: {description}");
            Step();
        }
    }

    /// <summary>Moves the calendars of the backend and of all clients without running a frame.</summary>
    public void Skip(TimeSpan time)
    {
        Clock.SkipCalendar(time);
        foreach (var client in _clients)
        {
            using var scope = client.Enter();
            client.Host.Utc += time;
        }
    }

    /// <summary>
    /// Like <see cref="Skip"/>, but the machines are suspended meanwhile, so that monotonic time stands still.
    /// </summary>
    public void Suspend(TimeSpan time)
    {
        Clock.SkipCalendar(time);
        foreach (var client in _clients)
            client.SynchroniseClock();
    }

    /// <summary>Replaces the core with a new one on the same database, as after a crash. All sockets close.</summary>
    public void RestartServers()
    {
        Servers = CreateServers(); // first, because a crashed core would not see its sockets close
        foreach (var client in _clients)
        {
            using var scope = client.Enter();
            client.Lobby.Cut();
            client.Stage.Cut();
        }
    }

    public void Dispose()
    {
        var findings = Audit.Run(Store);
        foreach (var client in _clients)
        {
            using var scope = client.Enter();
            client.Host.Dispose();
        }
        SwitchTo(null);
        Store.Dispose();
        if (findings.Count > 0)
            throw new InvalidOperationException($"the audit found:\n{string.Join('\n', findings)}");
    }

    internal Scope Enter(GlobalSet? globals)
    {
        var scope = new Scope(this, _current);
        SwitchTo(globals);
        return scope;
    }

    private Servers CreateServers()
    {
        using var scope = EnterBackend();
        return new Servers(Store, Clock, new Random(Random.Next()), logs: new BackendLog(_backendLines));
    }

    // Under the test runner's synchronization context, continuations would move to the thread pool and finish in a
    // random frame.
    private void DeliverHttp(TestClient client)
    {
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        try
        {
            client.Wire.Deliver(_handle, Clock.Elapsed.TotalSeconds, Clock.GetUtcNow());
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(context);
        }
    }

    // Sets are never nested, so that the world can step from inside any of them.
    private void SwitchTo(GlobalSet? globals)
    {
        if (globals == _current)
            return;
        if (_current is not null)
            _currentScope.Dispose();
        _current = globals;
        if (globals is not null)
            _currentScope = globals.Enter();
    }

    /// <summary>Returns to the singletons that were current before.</summary>
    public readonly struct Scope(TestWorld world, GlobalSet? previous) : IDisposable
    {
        public void Dispose() => world.SwitchTo(previous);
    }
}
