using System.Diagnostics;
using Climbrace.Host;
using Climbrace.Kit;

namespace Climbrace.Bench;

/// <summary>The start of the real client, together with the backend that it launches.</summary>
internal static class LaunchBenchmarks
{
    // The lobby logs this when it begins to take taps.
    private const string LobbyReadyLine = "the lobby is ready";

    /// <summary>Time in ms from process start until a returning player can use the lobby; the median of three.</summary>
    public static double ToLobbyMilliseconds() => Ui.Repeat(3, _ => MeasureLaunch()).Median();

    private static double MeasureLaunch()
    {
        string home = Directory.CreateTempSubdirectory().FullName;
        try
        {
            string folder = Path.Combine(home, "climbrace");
            using (var backend = new BackendProcess(folder, "--test"))
            {
                ReturningPlayer.Create(backend.Send, Path.Combine(folder, "preferences.json"));
                backend.Terminate();
            }
            return Launch(home);
        }
        finally
        {
            Directory.Delete(home, recursive: true);
        }
    }

    private static double Launch(string home)
    {
        string program = Path.Combine(AppContext.BaseDirectory, "Climbrace.Desktop.dll");
        var start = new ProcessStartInfo("dotnet", [program, "--verbose", "--seconds", "20"])
        {
            RedirectStandardOutput = true,
            Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen", ["XDG_CONFIG_HOME"] = home, ["XDG_DATA_HOME"] = home },
        };
        long startTime = Stopwatch.GetTimestamp();
        using var game = Process.Start(start)!;
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (!line.Contains(LobbyReadyLine))
                continue;
            double milliseconds = Stopwatch.GetElapsedTime(startTime).TotalMilliseconds;
            game.Kill(entireProcessTree: true);
            game.WaitForExit();
            return milliseconds;
        }
        throw new InvalidOperationException("the game did not reach the lobby");
    }
}
