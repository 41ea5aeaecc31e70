using System.Net;
using Climbrace.Backend.Stage;
using Climbrace.Game.Match;
using Climbrace.Rules.Foundation;
using Microsoft.Extensions.Logging.Abstractions;

namespace Climbrace.Bench;

internal static class StageBenchmarks
{
    private const int Echoes = 300;

    /// <summary>Median round-trip time in ms of a packet that the stage server echoes over loopback.</summary>
    public static double Echo()
    {
        var rooms = new StageRooms(
            new(),
            _ => throw new InvalidOperationException("the race ended too early"),
            TimeProvider.System,
            NullLogger<StageRooms>.Instance);
        rooms.Open("room", new(1, 1, [new("ann"), new("bob")]), _ => { });
        var owner = new TaskFactory(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);
        var server = new StageServer(rooms, owner, new(), NullLogger<StageServer>.Instance);
        server.Start(new(IPAddress.Loopback, 0));

        double median = MeasureEcho(server.Address, "room");
        server.DisposeAsync().AsTask().Wait();
        return median;
    }

    /// <summary>Enters the room as "ann" and returns the median round-trip time in ms.</summary>
    public static double MeasureEcho(IPEndPoint server, string room)
    {
        Logger.aLogFilter = 0; // keeps log lines out of the benchmark output
        int answers = 0;
        var socket = new BlockingSocket();
        socket.SetAddressInfo($"{server.Address}", server.Port);
        socket.AddPacketHandler(EINTERCLIENT.IC_GameLibraryRes, _ => answers++);
        socket.TryConnectSocket();
        var entry = new OutPacket(ECLIENTINTER.CI_EnterRoom);
        entry.EncodeStr("ann");
        entry.EncodeStr(room);
        socket.SendPacket(entry, EINTERCLIENT.NUM_IC);

        WaitForAnswers(1);
        answers = 0;

        double[] times = new double[Echoes];
        for (int i = 0; i < Echoes; i++)
        {
            Thread.Sleep(i % 10); // varies the timing relative to the socket thread, as real taps do
            // Repeated reports of readiness are echoed like race events, but need no running race.
            var ready = new OutPacket(ECLIENTINTER.CI_ReadyToPlay);
            ready.EncodeBoolean(true);
            times[i] = Measure.Milliseconds(() =>
            {
                socket.SendPacket(ready, EINTERCLIENT.NUM_IC);
                WaitForAnswers(i + 1);
            });
        }

        socket.TryDestorySocket();
        return times.Median();

        void WaitForAnswers(int count)
        {
            while (answers < count)
            {
                Thread.Sleep(1);
                socket.Update();
            }
        }
    }
}
