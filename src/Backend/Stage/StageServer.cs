using System.Net;
using System.Net.Sockets;

namespace Climbrace.Backend.Stage;

/// <summary>The door of the stage: takes connections and wakes the rooms several times a second.</summary>
public sealed class StageServer(StageRooms rooms, TaskFactory owner, NetworkFaults trouble, ILogger<StageServer> log) : IAsyncDisposable
{
    private static readonly TimeSpan TickTime = TimeSpan.FromSeconds(.05);
    private static readonly TimeSpan RetryTime = TimeSpan.FromSeconds(1);

    private readonly CancellationTokenSource _stop = new();
    private readonly List<(StageConnection Connection, Task Life)> _connections = []; // oldest first
    private TcpListener _listener = null!;
    private Task _running = Task.CompletedTask;

    public IPEndPoint Address => (IPEndPoint)_listener.LocalEndpoint;

    /// <summary>With port 0 the system chooses a free one.</summary>
    public void Start(IPEndPoint at)
    {
        _listener = new(at);
        _listener.Start();
        _running = Task.WhenAll(Accept(), Tick());
    }

    public async ValueTask DisposeAsync()
    {
        await _stop.CancelAsync();
        await _running.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        _listener.Dispose();
        foreach (var (connection, life) in _connections)
        {
            connection.Close("the server stops");
            await life;
        }
    }

    private async Task Accept()
    {
        while (true)
        {
            using var peace = CancellationTokenSource.CreateLinkedTokenSource(_stop.Token);
            try
            {
                Serve(await _listener.AcceptSocketAsync(_stop.Token));
                peace.CancelAfter(trouble.CutAfter);
                while (true)
                    Serve(await _listener.AcceptSocketAsync(peace.Token));
            }
            catch (OperationCanceledException) when (!_stop.IsCancellationRequested)
            {
                await Cut();
            }
            catch (SocketException fault)
            {
                log.LogWarning("a connection failed: {Reason}", fault.Message);
                await Task.Delay(RetryTime, _stop.Token); // without free handles it would fail again at once
            }
        }
    }

    private void Serve(Socket socket)
    {
        _connections.RemoveAll(each => each.Life.IsCompleted);
        var connection = new StageConnection(socket, rooms, owner, trouble, log);
        _connections.Add((connection, connection.Run()));
    }

    private async Task Cut()
    {
        var address = Address;
        _listener.Stop();
        _connections.Find(each => !each.Life.IsCompleted).Connection?.Close("by order");
        await Task.Delay(trouble.CutFor, _stop.Token);
        _listener = new(address);
        _listener.Start();
    }

    private async Task Tick()
    {
        using var timer = new PeriodicTimer(TickTime);
        while (await timer.WaitForNextTickAsync(_stop.Token))
        {
            try
            {
                await owner.StartNew(rooms.Tick);
            }
            catch (Exception fault)
            {
                log.LogError(fault, "a room failed");
            }
        }
    }
}
