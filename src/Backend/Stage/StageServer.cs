using System.Net;
using System.Net.Sockets;

namespace Climbrace.Backend.Stage;

/// <summary>The stage's TCP listener.</summary>
public sealed class StageServer(
    StageRooms rooms, TaskFactory owner, NetworkFaults faults, ILogger<StageServer> log) : IAsyncDisposable
{
    private static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(1);
    private const int MaxConnections = 512;

    private readonly CancellationTokenSource _stop = new();
    private readonly List<(StageConnection Connection, Task Task)> _connections = []; // oldest first
    private TcpListener _listener = null!;
    private Task _running = Task.CompletedTask;

    public IPEndPoint Address => (IPEndPoint)_listener.LocalEndpoint;

    /// <summary>Starts listening. With port 0 the system chooses a free one.</summary>
    public void Start(IPEndPoint endPoint)
    {
        _listener = new(endPoint);
        _listener.Start();
        _running = Accept();
    }

    public async ValueTask DisposeAsync()
    {
        await _stop.CancelAsync();
        await _running.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        _listener.Dispose();
        foreach (var (connection, task) in _connections)
        {
            connection.Close("the server stops");
            await task;
        }
    }

    private async Task Accept()
    {
        while (true)
        {
            using var untilCut = CancellationTokenSource.CreateLinkedTokenSource(_stop.Token);
            try
            {
                Serve(await _listener.AcceptSocketAsync(_stop.Token));
                untilCut.CancelAfter(faults.CutAfter);
                while (true)
                    Serve(await _listener.AcceptSocketAsync(untilCut.Token));
            }
            catch (OperationCanceledException) when (!_stop.IsCancellationRequested)
            {
                await Cut();
            }
            catch (SocketException ex)
            {
                log.LogWarning("a connection failed: {Reason}", ex.Message);
                await Task.Delay(RetryDelay, _stop.Token); // out of file handles, a retry would fail immediately
            }
        }
    }

    private void Serve(Socket socket)
    {
        _connections.RemoveAll(each => each.Task.IsCompleted);
        if (_connections.Count >= MaxConnections)
        {
            log.LogWarning("{Client} is rejected: too many connections", socket.RemoteEndPoint);
            socket.Dispose();
            return;
        }
        var connection = new StageConnection(socket, rooms, owner, faults, log);
        _connections.Add((connection, connection.Run()));
    }

    private async Task Cut()
    {
        var address = Address;
        _listener.Stop();
        _connections.Find(each => !each.Task.IsCompleted).Connection?.Close("simulated cut");
        await Task.Delay(faults.CutFor, _stop.Token);
        _listener = new(address);
        _listener.Start();
    }
}
