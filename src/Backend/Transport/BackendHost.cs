using System.Net;
using Climbrace.Backend.Stage;
using Climbrace.Backend.Startup;

namespace Climbrace.Backend.Transport;

/// <summary>Puts the core on the network: the HTTP port, the stage's port and the tick.</summary>
public sealed class BackendHost : IAsyncDisposable
{
    // The core has no locks. Every socket and timer calls it through this scheduler, one call at a time.
    private readonly TaskFactory _owner = new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);
    private readonly Stack<IAsyncDisposable> _running = [];
    private readonly Leases _leases = new();
    private readonly Servers _servers;
    private readonly ILoggerFactory _logs;
    private int _port;
    private int _stagePort;

    private BackendHost(Servers servers, int port)
    {
        _servers = servers;
        _logs = servers.Services.Logs;
        _port = port;
        _stagePort = port == 0 ? 0 : port + 1;
    }

    public Uri Address => new($"http://{IPAddress.Loopback}:{_port}/");

    /// <summary>Where a local client takes out its lease.</summary>
    public Uri AttachAddress => new(Address, _leases.Path);

    public IPEndPoint StageAddress => new(IPAddress.Loopback, _stagePort);

    /// <summary>From here on, only the host may call the core.</summary>
    public static async Task<BackendHost> Start(Servers servers, Options options)
    {
        var host = new BackendHost(servers, options.Port);
        try
        {
            await host.Listen(options.Listen, options.Faults);
            if (!options.Listen.Equals(IPAddress.Any) && !options.Listen.Equals(IPAddress.Loopback))
                await host.Listen(IPAddress.Loopback, options.Faults);
            host._running.Push(new Ticker(servers.Tick, host._owner, host._logs.CreateLogger<Ticker>()));
            return host;
        }
        catch
        {
            await host.DisposeAsync();
            throw;
        }
    }

    /// <summary>
    /// Completes when no local client is left. An open race is settled first, so quitting cannot undo a loss.
    /// </summary>
    public Task WaitUntilIdle() => _leases.WaitUntilIdle(
        () => _owner.StartNew(() => _servers.Services.Store.Exists("SELECT 1 FROM race WHERE state = 'open'")));

    public async ValueTask DisposeAsync()
    {
        while (_running.TryPop(out var part))
            await part.DisposeAsync();
    }

    // If the system chooses the ports, a second address reuses those of the first.
    private async Task Listen(IPAddress address, NetworkFaults faults)
    {
        var stage = new StageServer(_servers.Stage, _owner, faults, _logs.CreateLogger<StageServer>());
        stage.Start(new(address, _stagePort));
        _running.Push(stage);
        _servers.StagePort = _stagePort = stage.Address.Port;

        var http = await HttpServer.Start(
            new(address, _port),
            call => _servers.Files.TryHandle(call) is { } file
                ? Task.FromResult(file)
                : _owner.StartNew(() => _servers.Handle(call)),
            (socket, host, stopping) => new LobbySocket(socket, host, _servers.Lobby, _owner).Run(stopping),
            _servers.Services.Calendar,
            _leases,
            _logs);
        _running.Push(http);
        _port = http.Port;
    }
}
