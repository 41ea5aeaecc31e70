using Climbrace.Game.LobbyNet;
using Climbrace.Game.Match;

namespace Climbrace.Kit;

/// <summary>
/// One headless client of a <see cref="TestWorld"/>, with its own singletons, preferences and connections.
/// </summary>
public sealed partial class TestClient
{
    public const int ScreenWidth = 720;
    public const int StandardHeight = 1280;
    public const int TallHeight = 1600;

    private readonly ClientSetup _setup;

    internal TestClient(TestWorld world, string name, GlobalSet? globals, ClientSetup setup)
    {
        World = world;
        Name = name;
        Globals = globals;
        _setup = setup;
        Lobby = new(world);
        Stage = new(world);
        using var scope = Enter();
        Boot(TestHost.Start(ScreenWidth, setup.Height));
    }

    public TestWorld World { get; }

    public string Name { get; }

    /// <summary>A restart replaces it.</summary>
    public TestHost Host { get; private set; } = null!;

    public HttpWire Wire { get; } = new();

    public LobbyWire Lobby { get; }

    public StageWire Stage { get; }

    /// <summary>How far the machine's clock is ahead of the backend's.</summary>
    public TimeSpan ClockError
    {
        get;
        set
        {
            field = value;
            SynchroniseClock();
        }
    }

    /// <summary>
    /// Whether the machine sleeps: its client runs no frame and its connections carry nothing, but stay open.
    /// </summary>
    public bool IsSuspended
    {
        get;
        set
        {
            field = value;
            SynchroniseClock();
        }
    }

    /// <summary>Null for the world's first client, which uses the process's own globals.</summary>
    internal GlobalSet? Globals { get; }

    /// <summary>Makes this client's singletons current until the scope is disposed. The world can step meanwhile.</summary>
    public TestWorld.Scope Enter() => World.Enter(Globals);

    /// <summary>Lets the client's date jump to that of its machine.</summary>
    public void SynchroniseClock()
    {
        using var scope = Enter();
        Host.SkipUtc(World.Clock.UtcNow + ClockError - Host.Utc);
    }

    public override string ToString() => Name;

    /// <summary>Sets up a fresh process: at the first start and after each restart.</summary>
    private void Boot(TestHost host)
    {
        Host = host;
        Host.Random = new Random(World.Random.Next());
        Host.Utc = World.Clock.UtcNow + ClockError;
        HostTime.Zone = _setup.Zone;
        Device.Language = _setup.Locale;
        Http.Handler = Wire;
        Lobby.Reset();
        Stage.Reset();
        SocketIOComponent.aTransport = Lobby;
        VozerNetworkManager.aNewSocket = Stage.CreateSocket;
        Scenes.Loaded += AddAutoPlayer;
        RaceCheck.Install();
    }
}

/// <summary>The machine on which a <see cref="TestClient"/> runs.</summary>
public sealed record ClientSetup
{
    public int Height { get; init; } = TestClient.StandardHeight;

    /// <summary>The system's language and region.</summary>
    public string Locale { get; init; } = "en-US";

    public TimeZoneInfo Zone { get; init; } = TimeZoneInfo.Utc;
}
