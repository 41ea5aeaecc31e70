using System.Net.Sockets;
using System.Security.Cryptography;
using System.Threading.Channels;

namespace Climbrace.Backend.Stage;

/// <summary>One client's connection. It carries packets between the socket and the rooms and understands none of them.</summary>
public sealed class StageConnection(Socket socket, StageRooms rooms, TaskFactory owner, NetworkFaults trouble, ILogger log) : IStageClient
{
    // Clients say something every second, except while they look at the result.
    private static readonly TimeSpan LongestSilence = TimeSpan.FromMinutes(1);
    private static readonly TimeSpan FarewellTime = TimeSpan.FromSeconds(.2);
    private static readonly TimeSpan LongestFarewell = TimeSpan.FromSeconds(5);

    // After a lost connection all events of a race may come at once.
    private const int MostAtOnce = 5_000, MostPerSecond = 100;
    private const int MostUnsent = 5_000;

    private readonly CancellationTokenSource _end = new();
    private readonly Channel<(long Due, byte[] Packet)> _unsent = Channel.CreateBounded<(long, byte[])>(MostUnsent);
    private readonly string _name = $"{socket.RemoteEndPoint}";

    public void Send(byte[] packet)
    {
        if (!_unsent.Writer.TryWrite((Environment.TickCount64 + (long)trouble.NextDelay().TotalMilliseconds, packet)))
            Close("it does not take what it is sent");
    }

    public void Close(string reason)
    {
        if (!_end.IsCancellationRequested)
            log.LogInformation("{Client} is cut off: {Reason}", _name, reason);
        _end.Cancel();
    }

    /// <summary>Lasts as long as the connection.</summary>
    public async Task Run()
    {
        using var closing = socket;
        var sending = Task.CompletedTask;
        try
        {
            socket.NoDelay = true; // events are small and each one counts at once
            var packets = new PacketStream(new NetworkStream(socket), NewKey(), NewKey());
            await packets.SendKeys(_end.Token);
            sending = SendAll(packets);
            await await Task.WhenAny(sending, ReceiveAll(packets));
            log.LogInformation("{Client} has left", _name);
        }
        catch (InvalidDataException nonsense)
        {
            log.LogWarning("{Client} is sent away: {Reason}", _name, nonsense.Message);
            await Leave();
            await SayFarewell(sending);
        }
        catch (Exception lost) when (lost is IOException or SocketException or OperationCanceledException)
        {
            log.LogInformation("{Client} is lost", _name);
        }
        catch (Exception fault)
        {
            log.LogError(fault, "{Client} met a fault of the server", _name);
        }
        finally
        {
            await Leave();
            await _end.CancelAsync();
        }
    }

    private Task Leave() => owner.StartNew(() => rooms.Leave(this));

    /// <summary>Clients forget what they have not read when the connection ends, so one that was told why gets a moment.</summary>
    private async Task SayFarewell(Task sending)
    {
        _unsent.Writer.Complete();
        _end.CancelAfter(LongestFarewell);
        await sending.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        await Task.Delay(FarewellTime);
    }

    private async Task ReceiveAll(PacketStream packets)
    {
        double allowed = MostAtOnce;
        long last = Environment.TickCount64;

        while (await ReadInTime(packets) is { } packet)
        {
            long now = Environment.TickCount64;
            allowed = Math.Min(MostAtOnce, allowed + (now - last) * MostPerSecond / 1000.0) - 1;
            last = now;
            if (allowed < 0)
                throw new InvalidDataException("a flood of packets");
            await owner.StartNew(() => rooms.Receive(this, packet));
        }
    }

    private async Task<byte[]?> ReadInTime(PacketStream packets)
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
        silence.CancelAfter(LongestSilence);
        try
        {
            return await packets.Read(silence.Token);
        }
        catch (OperationCanceledException) when (!_end.IsCancellationRequested)
        {
            throw new InvalidDataException("nothing whole came for a minute");
        }
    }

    private async Task SendAll(PacketStream packets)
    {
        await foreach (var (due, packet) in _unsent.Reader.ReadAllAsync(_end.Token))
        {
            if (due - Environment.TickCount64 is > 0 and var early)
                await Task.Delay((int)early, _end.Token);
            await packets.Write(packet, _end.Token);
        }
    }

    private static uint NewKey() => BitConverter.ToUInt32(RandomNumberGenerator.GetBytes(4));
}
