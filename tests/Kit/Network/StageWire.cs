using Climbrace.Backend.Stage;
using Climbrace.Game.Match;

namespace Climbrace.Kit;

/// <summary>Carries one client's stage connection to the backend's core.</summary>
public sealed class StageWire(TestWorld world)
{
    private SimulatedConnection? _connection;

    /// <summary>The latency and outages of the races that start from now on.</summary>
    public NetworkConditions Conditions { get; set; } = new(MinDelay: 0, MaxDelay: 0);

    private double Now => world.Clock.Elapsed.TotalSeconds;

    /// <summary>Breaks the running race's connection and refuses new ones for that many seconds.</summary>
    public void Cut(double seconds = 0) => _connection?.Cut(seconds);

    /// <summary>The connection stays open but carries nothing any more, as after a change of network.</summary>
    public void Silence() => _connection?.Silence();

    internal IStageSocket CreateSocket() => _connection = new(CallServer, world.Random, Conditions, Now);

    internal void Step() => _connection?.Run(Now);

    /// <summary>The client's process has ended.</summary>
    internal void Reset()
    {
        _connection?.TryDestorySocket();
        _connection = null;
    }

    private void CallServer(Action<StageRooms> call)
    {
        using var scope = world.EnterBackend();
        call(world.Servers.Stage);
    }
}
