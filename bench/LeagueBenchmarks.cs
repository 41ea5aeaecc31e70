using Climbrace.Host;
using Climbrace.Kit;

namespace Climbrace.Bench;

/// <summary>A league race of the whole client, entered from the lobby.</summary>
internal static class LeagueBenchmarks
{
    /// <summary>Median of the managed bytes that the client allocates per frame, without rendering.</summary>
    public static double RaceFrameBytes()
    {
        using var world = TestWorld.Start();
        var client = world.Client;
        client.RaceStyle = RaceStyle.Skilled;
        client.EnterLobby();
        client.OpenLeague();
        client.StartLeagueRace();

        List<double> bytes = [];
        while (client.IsRacing)
        {
            bytes.Add(Measure.Bytes(static () => Scenes.Frame(TestWorld.FrameSeconds)));
            world.StepServers();
        }
        return bytes.Median();
    }
}
