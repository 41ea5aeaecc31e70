/*
 * Drives game clients and raw sockets against a StageServer on loopback and checks packet order,
 * rejection, limits, simulated faults and reconnecting. A typical test starts a TestHost, gets a
 * running server from Open, connects a Client to its address and polls with WaitUntil, because the
 * sockets work on other threads. Open creates a single room, r1, for ann and bob, which is why
 * those names can enter and another is refused. Variables declared with using are disposed in
 * reverse order, so clients go before their server and the host goes last.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Climbrace.Backend.Stage;
using Climbrace.Backend.Transport;
using Climbrace.Game.App;
using Climbrace.Game.Match;
using Climbrace.Host;
using Climbrace.Kit;
using Microsoft.Extensions.Logging;
using Microsoft.Extensions.Logging.Abstractions;
using LogLevel = Microsoft.Extensions.Logging.LogLevel;

namespace Climbrace.Backend.Tests.Stage;

/// <summary>The game's real socket against the real server, over loopback.</summary>
public class StageServerTests
{
    [Fact]
    public async Task PacketsArriveInOrderDespiteRandomLatency()
    {
        using var host = TestHost.Start();
        // The delay range is wide enough that packets sent back to back would overtake each other
        // if each were delivered after its own delay.
        await using var server = Open(new() { Latency = (TimeSpan.Zero, TimeSpan.FromMilliseconds(30)) });
        using var ann = new Client(server.Address);
        using var bob = new Client(server.Address);
        bob.Connect();
        bob.Send(ECLIENTINTER.CI_EnterRoom, "bob", "r1");
        // Bob has to be in the room before ann sends, or he could miss her first emoticons and the
        // count would stay below five.
        bob.WaitUntil(() => bob.HasEntered);
        ann.Send(ECLIENTINTER.CI_EnterRoom, "ann", "r1"); // queued until connected
        ann.Connect();
        for (int i = 0; i < 5; i++)
            ann.Send(ECLIENTINTER.CI_Emoticon, i);

        bob.WaitUntil(() => bob.Emoticons.Count == 5);
        Assert.Equal([0, 1, 2, 3, 4], bob.Emoticons);
    }

    [Fact]
    public async Task ARejectedClientReceivesTheErrorBeforeTheConnectionCloses()
    {
        using var host = TestHost.Start();
        await using var server = Open(new());
        using var eve = new Client(server.Address);
        eve.Connect();
        // The room lists ann and bob, so eve connects normally and is refused when she tries to
        // enter.
        eve.Send(ECLIENTINTER.CI_EnterRoom, "eve", "r1");

        eve.WaitUntil(() => eve.Errors.Count > 0);
        Assert.Equal([StageServerErrorCode.FailEnterRoom], eve.Errors);
        eve.WaitUntil(() => eve.Socket.CheckSocketThreadState(SocketThreadState.Disconnected));
    }

    [Fact]
    public async Task AFloodClosesOnlyItsOwnConnection()
    {
        using var host = TestHost.Start();
        var log = new RecordingLogger();
        await using var server = Open(new(), log: log);
        using var ann = new Client(server.Address);
        using var bob = new Client(server.Address);
        ann.Connect();
        bob.Connect();
        // Ann has not entered a room, so the limit has to work on the connection itself.
        for (int i = 0; i < 6_000; i++)
            ann.Send(ECLIENTINTER.CI_AliveAck);

        ann.WaitUntil(() => ann.Socket.CheckSocketThreadState(SocketThreadState.Disconnected));
        // A disconnect could have other causes; the log line ties it to the packet limit.
        Assert.Contains(log.Lines, line => line.EndsWith("is rejected: too many packets"));
        bob.Send(ECLIENTINTER.CI_EnterRoom, "bob", "r1");
        bob.WaitUntil(() => bob.HasEntered);
    }

    [Fact]
    public async Task AClientInTheBackgroundDisconnectsAfterAHundredSeconds()
    {
        using var host = TestHost.Start();
        await using var server = Open(new());
        Scenes.Place(AppTemplates.GameManager());
        using var ann = new Client(server.Address);
        ann.Connect();

        Device.Pause(true);
        // The clock is moved by hand, 99 seconds and then 1 more, so the limit of 100 is tested
        // from both sides without waiting for it.
        host.Utc += TimeSpan.FromSeconds(99);
        // Without this pause the assertion could pass before the worker had looked at the new
        // time.
        Thread.Sleep(50); // several iterations of the worker thread
        Assert.True(ann.Socket.aIsConnected);
        host.Utc += TimeSpan.FromSeconds(1);
        ann.WaitUntil(() => ann.Socket.CheckSocketThreadState(SocketThreadState.Disconnected));

        Device.Pause(false);
        ann.Reconnect();
        ann.WaitUntil(() => ann.Socket.aIsConnected);
    }

    [Fact]
    public async Task ASimulatedCutClosesTheOldestConnectionAndRefusesNewOnes()
    {
        using var host = TestHost.Start();
        // The cut comes after two seconds and outlasts the test, so ann's second attempt falls
        // inside it. She connected before bob, which makes hers the oldest connection.
        await using var server = Open(new() { CutAfter = TimeSpan.FromSeconds(2), CutFor = TimeSpan.FromHours(1) });
        using var ann = new Client(server.Address);
        using var bob = new Client(server.Address);
        ann.Connect();
        bob.Connect();

        ann.WaitUntil(() => ann.Socket.CheckSocketThreadState(SocketThreadState.Disconnected));
        Assert.True(bob.Socket.aIsConnected);
        ann.Reconnect();
        ann.WaitUntil(() => ann.Socket.CheckSocketThreadState(SocketThreadState.Disconnected));
        Assert.True(bob.Socket.aIsConnected);
    }

    [Fact]
    public async Task ASimulatedCutEnds()
    {
        using var host = TestHost.Start();
        var time = TimeSpan.FromSeconds(.1);
        await using var server = Open(new() { CutAfter = time, CutFor = time });
        using var ann = new Client(server.Address);
        ann.Socket.TryConnectSocket();
        ann.WaitUntil(() => ann.Socket.CheckSocketThreadState(SocketThreadState.Disconnected));

        ann.WaitUntil(() =>
        {
            // An attempt made during the cut ends in Disconnected again, so the condition itself
            // retries until one succeeds. Checking the state first keeps it from replacing an
            // attempt that is still under way.
            if (ann.Socket.CheckSocketThreadState(SocketThreadState.Disconnected))
                ann.Reconnect();
            return ann.Socket.aIsConnected;
        });
    }

    [Fact]
    public async Task FiftyReconnectsLeaveNoThreadAndNoSocket()
    {
        using var host = TestHost.Start();
        // Each round replaces the server, so the variable cannot be declared with using, and the
        // test disposes the last server itself.
        var server = Open(new());
        var address = server.Address;
        int connected = 0;
        var manager = Scenes.Place(new SceneObject("Manager")).Add(new VozerNetworkManager());
        manager.SetAddressInfo($"{address.Address}", address.Port);
        manager.SetConnectStateDelegate(isConnected => connected += isConnected ? 1 : 0);
        manager.Run(manager.ConnectGameServer());

        int threads = 0;
        for (int i = 1; i <= 50; i++)
        {
            Client.WaitUntil(() => connected == i, () => host.Step(.2f));
            // The baseline is taken after ten connections, when start-up threads and the thread
            // pool have had time to settle.
            if (i == 10)
                threads = CountThreads();
            await server.DisposeAsync();
            // The manager keeps the address it was given, so the new server must listen on the
            // same port.
            server = Open(new(), address.Port);
        }
        Client.WaitUntil(() => connected == 51, () => host.Step(.2f));
        // Between the baseline at connection 10 and connection 51 lie 41 reconnects. One leaked
        // thread for each would add 41 and exceed the slack of 20, which allows for unrelated pool
        // threads.
        Assert.InRange(CountThreads(), 0, threads + 20);

        Scenes.Destroy(manager.Object);
        host.Step();
        await server.DisposeAsync();
        // The system keeps a closed connection in TimeWait for a while, so that state is no leak.
        // Client and server share this machine, so the port can be at either end.
        Client.WaitUntil(() => !IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpConnections().Any(each =>
            each.State != TcpState.TimeWait
            && (each.LocalEndPoint.Port == address.Port || each.RemoteEndPoint.Port == address.Port)), () => { });
    }

    [Fact]
    public void APendingConnectionAttemptCanBeCancelledImmediately()
    {
        using var host = TestHost.Start();
        using var client = new Client(new(IPAddress.Loopback, 1));
        // Names under .invalid never resolve, so the attempt cannot succeed before it is
        // cancelled.
        client.Socket.SetAddressInfo("no.such.name.invalid", 1);
        client.Socket.TryConnectSocket();
        client.Socket.TryDestorySocket();
        // Asserted without WaitUntil, because the state must have changed by the time the call
        // returns.
        Assert.True(client.Socket.CheckSocketThreadState(SocketThreadState.None));

        client.Socket.TryConnectSocket();
        client.Socket.TryConnectSocket(); // a second worker replaces the first
        Assert.Contains(host.Lines, line => line.Text == "BlockingSocket, Thread Still Running");
    }

    [Fact]
    public void AClientFindsAServerByTheNameOfItsOwnMachine()
    {
        using var host = TestHost.Start();
        // The machine's name may resolve to an address other than loopback, so the listener
        // accepts on all interfaces.
        using var server = new TcpListener(IPAddress.Any, 0);
        server.Start();
        var address = (IPEndPoint)server.LocalEndpoint;
        using var ann = new Client(address);
        ann.Socket.SetAddressInfo(Dns.GetHostName(), address.Port);

        ann.Connect();

        // The system completes the handshake before anyone accepts, so a pending connection is
        // proof enough that the client got through.
        Assert.True(server.Pending());
    }

    [Fact]
    public async Task AConnectionCutInsideAFrameLeavesNothingForTheNextOne()
    {
        using var host = TestHost.Start();
        var stop = TestContext.Current.CancellationToken;
        using var broken = new TcpListener(IPAddress.Loopback, 0);
        broken.Start();
        using var ann = new Client((IPEndPoint)broken.LocalEndpoint);
        ann.Connect();
        // Sends 12 bytes, the length of the keys a server sends first, and then 8 bytes of a frame
        // that never completes. Disposing the peer closes the connection at that point.
        using (var peer = await broken.AcceptSocketAsync(stop))
            await peer.SendAsync(Convert.FromHexString("0000000078563412BEBAFECA" + "00000A0000008928"), stop);
        ann.WaitUntil(() => ann.Socket.CheckSocketThreadState(SocketThreadState.Disconnected));

        await using var server = Open(new());
        ann.Socket.SetAddressInfo("127.0.0.1", server.Address.Port);
        ann.Reconnect();
        // The same client is used again: bytes left from the broken frame would shift everything
        // it reads from the real server, and it would not see itself enter.
        ann.Send(ECLIENTINTER.CI_EnterRoom, "ann", "r1");
        ann.WaitUntil(() => ann.HasEntered);
    }

    [Fact]
    public async Task ConnectionsBeyondTheCapAreClosedWithoutKeys()
    {
        await using var server = Open(new());
        List<TcpClient> clients = [];
        byte[] keys = new byte[12];
        do
            clients.Add(new("127.0.0.1", server.Address.Port));
        // A read of zero bytes means that the server closed the connection without sending keys.
        // The earlier clients stay open so that they count towards the cap, and the bound of 600
        // ends the loop if there is none.
        while (await clients[^1].GetStream().ReadAsync(keys, TestContext.Current.CancellationToken) > 0
            && clients.Count < 600);

        clients.ForEach(client => client.Dispose());
        // Each client is added before its read, so 513 means that 512 received data and the next
        // was closed.
        Assert.Equal(513, clients.Count);
    }

    [Fact]
    public async Task CallWithTimeoutReportsWhetherTheServerIsReachable()
    {
        using var host = TestHost.Start();
        await using var server = Open(new());
        using var client = new Client(server.Address);
        Assert.True(client.Socket.CallWithTimeout("127.0.0.1", server.Address.Port, pTimeoutMs: 60_000));
        client.Socket.TryDestorySocket();
        Assert.False(client.Socket.CallWithTimeout("127.0.0.1", 1, pTimeoutMs: 60_000));
    }

    private static int CountThreads()
    {
        using var process = Process.GetCurrentProcess();
        return process.Threads.Count;
    }

    private static RunningStage Open(NetworkFaults faults, int port = 0, ILogger<StageServer>? log = null)
    {
        var rooms = new StageRooms(
            new(), _ => throw new InvalidOperationException("no race ends here"),
            new WorldClock(DateTime.UnixEpoch), NullLogger<StageRooms>.Instance); // never times a client out
        rooms.Open("r1", new(1, 77, [new("ann"), new("bob")]), _ => { });
        // The exclusive scheduler runs one task at a time, so room ticks and server work started
        // through this factory cannot overlap.
        var owner = new TaskFactory(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);
        var server = new StageServer(rooms, owner, faults, log ?? NullLogger<StageServer>.Instance);
        // Port 0 lets the system pick a free port, which callers then read from Address.
        server.Start(new(IPAddress.Loopback, port));
        return new(server, new(rooms.Tick, owner, NullLogger.Instance));
    }

    private sealed class RunningStage(StageServer server, Ticker ticker) : IAsyncDisposable
    {
        public IPEndPoint Address => server.Address;

        public async ValueTask DisposeAsync()
        {
            // The ticker ends first, so that no tick runs on the rooms while the server shuts
            // down.
            await ticker.DisposeAsync();
            await server.DisposeAsync();
        }
    }

    private sealed class RecordingLogger : ILogger<StageServer>
    {
        /// <summary>
        /// The server may log from several threads at once, hence a concurrent queue.
        /// </summary>
        public readonly ConcurrentQueue<string> Lines = [];
        public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;
        public bool IsEnabled(LogLevel level) => true;
        public void Log<TState>(
            LogLevel level, EventId id, TState state, Exception? ex, Func<TState, Exception?, string> format) =>
            Lines.Enqueue(format(state, ex));
    }
}
