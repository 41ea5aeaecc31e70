/*
 * Plays a random account for 1,000 actions, then times how long its login reply takes to parse and
 * apply.
 */
using Climbrace.Host;
using Climbrace.Kit;

namespace Climbrace.Bench;

internal static class LoginBenchmarks
{
    private const int PlayedActions = 1000;
    private const int WarmUps = 10;
    private const int Samples = 100;

    /// <summary>Median time in ms to parse the "login" reply of a played account and apply it to the models.</summary>
    public static double ApplyMilliseconds()
    {
        using var world = TestWorld.Start();
        var client = world.Client.LogIn();
        var player = new RandomSpender(client, new(1));
        player.FinishTutorial();
        for (int i = 0; i < PlayedActions; i++)
        {
            world.Skip(TimeSpan.FromMinutes(30));
            player.Act();
        }
        // Replays the last recorded login request after the play, so that the reply describes the
        // account as it is now.
        string reply = world.Handle(world.Wire.Calls.Last(call => call.Path == "/login")).Text;

        var manager = client.Manager;
        // The reply is parsed anew in each of the 110 runs; the first ten are dropped.
        return Enumerable.Range(0, WarmUps + Samples)
            .Select(_ => Measure.Milliseconds(() => manager._SetPlayerData(Json.ParseObject(reply)!)))
            .ToArray()[WarmUps..]
            .Median();
    }
}
