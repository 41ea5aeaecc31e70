/*
 * Starts a backend process in a temporary folder, logs guests in over WebSockets and times two
 * things: how soon two searching players are paired, and how fast a stage echoes while other
 * clients keep the backend busy. WithBackend owns the process and its folder for the length of one
 * measurement. LobbyClient sends raw frames and discards what it reads until an expected event
 * arrives, so each step waits for the server's answer to the step before.
 */
using System.Diagnostics;
using System.Net;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;
using Climbrace.Kit;

namespace Climbrace.Bench;

/// <summary>The lobby of the real backend program, over loopback WebSockets.</summary>
internal static class LobbyBenchmarks
{
    /// <summary>
    /// Must be even, because players are taken two at a time. 1,000 sockets give 500 samples, and
    /// the 95th percentile is the one at sorted index 475.
    /// </summary>
    private const int Sockets = 1000;
    private const int WarmUpSockets = 100;
    private const int LoadClients = 16;

    private static readonly TimeSpan PairingInterval = TimeSpan.FromMilliseconds(10);
    private static readonly TimeSpan BotRoomInterval = TimeSpan.FromMilliseconds(250);

    /// <summary>
    /// Both public figures read this one run, whichever is asked for first. If the run throws, the
    /// Lazy keeps the exception and both figures fail with it.
    /// </summary>
    private static readonly Lazy<(double Percentile95, double Megabytes)> PairingRun =
        new(() => WithBackend(["--bot-wait", "60"], MeasurePairing));

    /// <summary>From the second player's "match" until both have "matchinfo", at 100 pairings a second.</summary>
    public static double PairingPercentile95() => PairingRun.Value.Percentile95;

    /// <summary>The backend's peak working set in that run.</summary>
    public static double ServerMemoryMegabytes() => PairingRun.Value.Megabytes;

    /// <summary>Median stage echo while 16 clients send requests nonstop and four bot races open a second.</summary>
    public static double LoadedStageEcho() => WithBackend(["--bot-wait", "0"], async backend =>
    {
        using var stop = new CancellationTokenSource();
        var searchers = await Connect(backend, count: 8);
        // SendRequests blocks its thread, so each sender asks for a thread of its own. Sixteen of
        // them on the thread pool could starve the continuations of the asynchronous code.
        Task[] load =
        [
            .. Enumerable.Range(0, LoadClients).Select(_ =>
                Task.Factory.StartNew(() => SendRequests(backend, stop.Token), TaskCreationOptions.LongRunning)),
            OpenBotRooms(searchers, stop.Token),
        ];
        await Task.Delay(TimeSpan.FromSeconds(3)); // warm-up

        // The room is opened on the loaded backend itself, whose reply names the stage server's
        // endpoint and the room to echo in.
        var room = JsonNode.Parse(backend.Send(new("POST", "/stage/rooms?map=2&accounts=ann,bob")).Body)!;
        double median = StageBenchmarks.MeasureEcho(IPEndPoint.Parse(room.Text("stageserver")), room.Text("roomid"));
        // The load has to end before WithBackend disposes the backend, or its requests would fail.
        // Awaiting the tasks also surfaces any error that occurred in them.
        await stop.CancelAsync();
        await Task.WhenAll(load);
        return median;
    });

    private static async Task<(double, double)> MeasurePairing(BackendProcess backend)
    {
        // These 50 pairings are not recorded, but the memory figure is a peak and so covers them
        // too.
        foreach (var pair in (await Connect(backend, WarmUpSockets)).Chunk(2))
            await Pair(pair[0], pair[1]);

        List<double> times = [];
        var players = await Connect(backend, Sockets);
        using var timer = new PeriodicTimer(PairingInterval);
        foreach (var pair in players.Chunk(2))
        {
            // Pairings never overlap. If one takes longer than the 10 ms interval, a tick is
            // already due and the next pair starts at once, so the rate drops below 100 a second.
            await timer.WaitForNextTickAsync();
            times.Add(await Pair(pair[0], pair[1]));
        }
        // Keeps the clients reachable until the last pair is timed. Otherwise a collected socket
        // could close its connection and the backend would hold fewer than intended.
        GC.KeepAlive(players);
        return (times.Percentile95(), backend.PeakMemoryBytes / 1e6);
    }

    private static async Task<double> Pair(LobbyClient first, LobbyClient second)
    {
        await first.Search();
        // The first player must be waiting before the clock starts, so that the time covers only
        // the second request and the delivery to both.
        await first.WaitFor("waitmatch");
        long start = Stopwatch.GetTimestamp();
        await second.Search();
        await Task.WhenAll(first.WaitFor("matchinfo"), second.WaitFor("matchinfo"));
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private static void SendRequests(BackendProcess backend, CancellationToken stop)
    {
        var player = ApiPlayer.NewGuest(backend.Send);
        while (!stop.IsCancellationRequested)
            player.Do("userinfo");
    }

    // Players take turns, because each may search only once a second.
    private static async Task OpenBotRooms(LobbyClient[] players, CancellationToken stop)
    {
        // With eight players and 250 ms between rooms, each player searches about every two
        // seconds. The timer gets no token because a cancelled wait would throw into the caller's
        // WhenAll; the loop condition ends the task instead.
        using var timer = new PeriodicTimer(BotRoomInterval);
        for (int i = 0; !stop.IsCancellationRequested; i++)
        {
            var player = players[i % players.Length];
            await player.Search();
            await player.WaitFor("matchinfo");
            await player.Send("""423["cancelmatch",{}]""");
            await timer.WaitForNextTickAsync(CancellationToken.None);
        }
    }

    private static async Task<LobbyClient[]> Connect(BackendProcess backend, int count)
    {
        var clients = new LobbyClient[count];
        for (int i = 0; i < count; i++)
        {
            clients[i] = new();
            await clients[i].LogIn(backend);
        }
        return clients;
    }

    private static T WithBackend<T>(string[] options, Func<BackendProcess, Task<T>> measure)
    {
        var data = Directory.CreateTempSubdirectory("climbrace-");
        try
        {
            // The backend is disposed on leaving the try block, before the finally block deletes
            // the folder that it was given.
            using var backend = new BackendProcess(data.FullName, ["--test", .. options]);
            return measure(backend).GetAwaiter().GetResult();
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    private sealed class LobbyClient
    {
        private readonly ClientWebSocket _socket = new();
        /// <summary>
        /// Reused by each receive, so only one WaitFor may run on a client at a time.
        /// </summary>
        private readonly byte[] _buffer = new byte[8192];

        public async Task LogIn(BackendProcess backend)
        {
            var address = new Uri($"ws://127.0.0.1:{backend.Port}/socket.io/?EIO=4&transport=websocket");
            await _socket.ConnectAsync(address, CancellationToken.None);
            var player = ApiPlayer.NewGuest(backend.Send);
            player.Grant(trained: 1);
            await Send(player.LobbyLoginFrame);
            await WaitFor("registered");
        }

        /// <summary>
        /// In Socket.IO framing 42 marks an event and the next 2 is an acknowledgement id. The
        /// acknowledgement starts with 43, so WaitFor skips it.
        /// </summary>
        public Task Search() =>
            Send("""422["match",{"char_selection":1001,"channel":1,"friendmatch":false,"match_mode":0}]""");

        public Task Send(string frame) =>
            _socket.SendAsync(Encoding.UTF8.GetBytes(frame), WebSocketMessageType.Text, true, CancellationToken.None);

        /// <summary>Skips other frames; throws if the server closes the socket.</summary>
        public async Task WaitFor(string eventName)
        {
            // For "matchinfo" this is 42["matchinfo", whose closing quote rules out longer event
            // names. A close frame has length zero and does not match, so the loop receives again,
            // which throws.
            byte[] prefix = Encoding.UTF8.GetBytes($"42[\"{eventName}\"");
            int length;
            do
                length = (await _socket.ReceiveAsync(_buffer, CancellationToken.None)).Count;
            while (!_buffer.AsSpan(0, length).StartsWith(prefix));
        }
    }
}
