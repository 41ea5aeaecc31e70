/*
 * Races two clients in one test world twice and times only the second race, which starts from a
 * rematch. Both races wait through RunUntilAllReceive, which searches the frames that each lobby
 * has recorded.
 */
using Climbrace.Kit;

namespace Climbrace.Bench;

internal static class MatchBenchmarks
{
    /// <summary>Time in ms that two whole clients take from "matchinfo" to "resultinfo", after a warm-up.</summary>
    public static double TwoClientRaceMilliseconds()
    {
        using var world = TestWorld.Start();
        world.AddClient("bob");
        foreach (var client in world.Clients)
        {
            client.RaceStyle = RaceStyle.Casual;
            client.EnterLobby();
        }
        foreach (var client in world.Clients)
            client.StartSearch();
        RunUntilAllReceive(world, "resultinfo");
        foreach (var client in world.Clients)
        {
            client.WaitForRematchOffer();
            // The warm-up race's "matchinfo" and "resultinfo" would otherwise satisfy the next
            // waits at once, and the timed race would appear to take no time.
            client.Lobby.ClearRecords();
        }
        foreach (var client in world.Clients)
            client.Driver.Tap("Buttons/Rematch");
        RunUntilAllReceive(world, "matchinfo");

        return Measure.Milliseconds(() => RunUntilAllReceive(world, "resultinfo"));
    }

    private static void RunUntilAllReceive(TestWorld world, string name) => world.RunUntil(
        () => world.Clients.All(client => client.Lobby.Received.Any(frame => frame.Contains(name))), seconds: 120);
}
