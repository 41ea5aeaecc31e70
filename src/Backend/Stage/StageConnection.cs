/*
 * Carries one client's traffic from the key exchange to the closing of the socket. Run sends the
 * keys, registers with the rooms and then drives a receiving and a sending loop until either ends.
 * Send only queues a packet, and Close only cancels the shared token, which makes Run unwind and
 * dispose the socket. Calls into the rooms go through the owner's task factory, since a room takes
 * no locks itself.
 */
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Threading.Channels;

namespace Climbrace.Backend.Stage;

/// <summary>One client's connection: moves packets between the socket and the rooms, and limits their rate.</summary>
public sealed class StageConnection(
    Socket socket, StageRooms rooms, TaskFactory owner, NetworkFaults faults, ILogger log) : IStageClient
{
    // Clients send a keep-alive every second, except while they show the result.
    private static readonly TimeSpan IdleTimeout = TimeSpan.FromMinutes(1);
    private static readonly TimeSpan CloseDelay = TimeSpan.FromSeconds(.2);
    private static readonly TimeSpan FlushTimeout = TimeSpan.FromSeconds(5);

    // After a reconnect, a client may resend all events of a race at once.
    private const int MaxBurst = 5_000;
    private const int MaxPerSecond = 100;

    // Several times the longest event list.
    private const int MaxUnsentBytes = 512 * 1024;

    private readonly CancellationTokenSource _closed = new();
    private readonly Channel<(long Due, byte[] Packet)> _unsent = Channel.CreateUnbounded<(long, byte[])>();
    /// <summary>
    /// Read while the socket is open, because a disposed socket no longer gives its address and
    /// late log lines still need it.
    /// </summary>
    private readonly string _name = $"{socket.RemoteEndPoint}";
    /// <summary>
    /// Bytes queued or being written. Send and the sending loop may run on different threads, hence
    /// the interlocked updates.
    /// </summary>
    private int _unsentBytes;

    public void Send(byte[] packet)
    {
        // The delay counts from now, not from when the packet reaches the head of the queue, so
        // the delays of waiting packets overlap instead of adding up.
        long due = Environment.TickCount64 + (long)faults.NextDelay().TotalMilliseconds;
        if (Interlocked.Add(ref _unsentBytes, packet.Length) > MaxUnsentBytes)
            Close("its send queue is full");
        else
            _unsent.Writer.TryWrite((due, packet));
    }

    public void Close(string reason)
    {
        if (!_closed.IsCancellationRequested)
            log.LogInformation("{Client} is disconnected: {Reason}", _name, reason);
        _closed.Cancel();
    }

    /// <summary>Completes when the connection has closed.</summary>
    public async Task Run()
    {
        // Disposed only after the catch and finally blocks, so a rejected client can still be sent
        // its last packets.
        using var closing = socket;
        var sending = Task.CompletedTask;
        try
        {
            socket.NoDelay = true; // events are small and urgent
            var packets = new PacketStream(new NetworkStream(socket), NewKey(), NewKey());
            await packets.SendKeys(_closed.Token);
            await owner.StartNew(() => rooms.Connect(this));
            sending = SendAll(packets);
            // WhenAny returns the loop that ended first; the second await rethrows that loop's
            // exception, so the catch blocks below can sort it.
            await await Task.WhenAny(sending, ReceiveAll(packets));
            log.LogInformation("{Client} has left", _name);
        }
        catch (InvalidDataException ex)
        {
            log.LogWarning("{Client} is rejected: {Reason}", _name, ex.Message);
            // Leaves before the flush, which can take over five seconds; otherwise the rooms would
            // learn of it only in the finally block.
            await Leave();
            await Flush(sending);
        }
        catch (Exception ex) when (ex is IOException or SocketException or OperationCanceledException)
        {
            log.LogInformation("{Client} lost its connection", _name);
        }
        catch (Exception ex)
        {
            log.LogError(ex, "{Client} caused a server error", _name);
        }
        finally
        {
            await Leave();
            await _closed.CancelAsync();
        }
    }

    private Task Leave() => owner.StartNew(() => rooms.Leave(this));

    /// <summary>Clients discard unread packets when the connection closes, so give them time to read the error.</summary>
    private async Task Flush(Task sending)
    {
        // Completing the channel lets the sending loop drain what is queued and then end, while
        // later packets are dropped. The timer stops a client that does not read from holding this
        // up.
        _unsent.Writer.Complete();
        _closed.CancelAfter(FlushTimeout);
        await sending.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        await Task.Delay(CloseDelay);
    }

    private async Task ReceiveAll(PacketStream packets)
    {
        var rate = new RateLimit(MaxBurst, MaxPerSecond, TimeProvider.System);
        while (await ReadWithTimeout(packets) is { } packet)
        {
            if (!rate.TryTake())
                throw new InvalidDataException("too many packets");
            // Awaited before the next read, which keeps packets in order and brings an
            // InvalidDataException from the room back to Run, where it rejects the client.
            await owner.StartNew(() => rooms.Receive(this, packet));
        }
    }

    private async Task<byte[]?> ReadWithTimeout(PacketStream packets)
    {
        // The limit covers a whole frame and restarts with the next one, so a client that trickles
        // single bytes does not extend it.
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(_closed.Token);
        timeout.CancelAfter(IdleTimeout);
        try
        {
            return await packets.Read(timeout.Token);
        }
        catch (OperationCanceledException) when (!_closed.IsCancellationRequested)
        {
            // With the connection's own token not cancelled, only the timer can have fired. A
            // deliberate close passes through as a cancellation instead.
            throw new InvalidDataException("no complete frame for a minute");
        }
    }

    private async Task SendAll(PacketStream packets)
    {
        await foreach (var (due, packet) in _unsent.Reader.ReadAllAsync(_closed.Token))
        {
            // Packets leave in queue order whatever their random delays: if the first is due at
            // 1100 and the second at 1060, both go out at about 1100.
            if (due - Environment.TickCount64 is > 0 and var early)
                await Task.Delay((int)early, _closed.Token);
            await packets.Write(packet, _closed.Token);
            // Subtracted only after the write, so a packet stuck in a blocked socket still counts
            // towards the limit.
            Interlocked.Add(ref _unsentBytes, -packet.Length);
        }
    }

    private static uint NewKey() => BitConverter.ToUInt32(RandomNumberGenerator.GetBytes(4));
}
