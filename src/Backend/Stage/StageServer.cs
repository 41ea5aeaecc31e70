/*
 * Accepts TCP clients and runs a StageConnection for each until the server is disposed. Start
 * creates the listener, so it must come first; it leaves Accept running in the background, which
 * hands each socket to Serve. Accept also stages the simulated fault: when the configured time is
 * up, it calls Cut, which swaps the listener and closes one connection. DisposeAsync ends that
 * loop before it touches the state they share.
 */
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
    private Socket _listener = null!;
    private Task _running = Task.CompletedTask;

    /// <summary>
    /// Holds the port in use, even when Start was given 0. Valid only after Start.
    /// </summary>
    public IPEndPoint Address => (IPEndPoint)_listener.LocalEndPoint!;

    /// <summary>Starts listening. With port 0 the system chooses a free one.</summary>
    public void Start(IPEndPoint endPoint)
    {
        Bind(endPoint);
        _listener.Listen();
        _running = Accept();
    }

    public async ValueTask DisposeAsync()
    {
        await _stop.CancelAsync();
        // Once the loop has ended, nothing adds connections or swaps the listener any more. Its
        // end by cancellation is expected, so the exception is suppressed.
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
        var cutAfter = faults.CutAfter;
        while (true)
        {
            using var untilCut = CancellationTokenSource.CreateLinkedTokenSource(_stop.Token);
            try
            {
                Serve(await _listener.AcceptAsync(_stop.Token));
                // The time to the cut runs from the first accepted connection, not from Start.
                untilCut.CancelAfter(cutAfter);
                while (true)
                    Serve(await _listener.AcceptAsync(untilCut.Token));
            }
            catch (OperationCanceledException) when (!_stop.IsCancellationRequested)
            {
                // An infinite time keeps later rounds from cutting again.
                cutAfter = Timeout.InfiniteTimeSpan;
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
        // Only running connections count towards the limit.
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
        // Read before the listener is disposed, so that the new socket gets the same port.
        var address = Address;
        _listener.Dispose();
        Bind(address); // without listening, this refuses connections and keeps the port from other programs
        // Without a running connection, Find returns a default tuple whose Connection is null.
        _connections.Find(each => !each.Task.IsCompleted).Connection?.Close("simulated cut");
        await Task.Delay(faults.CutFor, _stop.Token);
        _listener.Listen();
    }

    private void Bind(IPEndPoint endPoint)
    {
        _listener = new(endPoint.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        _listener.Bind(endPoint);
    }
}
