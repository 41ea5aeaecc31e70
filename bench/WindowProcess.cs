using System.Diagnostics;
using System.Globalization;

namespace Climbrace.Bench;

/// <summary>
/// Runs a measurement in a child process with an offscreen window. A separate process is needed because the graphics
/// driver reads its environment variables only once.
/// </summary>
internal static class WindowProcess
{
    public const int Width = 540;
    public const int Height = 960;

    /// <summary>Runs the command and returns the numbers on the last line of its output.</summary>
    public static double[] Run(string command, params (string Name, string Value)[] settings)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, [command]) { RedirectStandardOutput = true };
        start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        foreach (var (name, value) in settings)
            start.Environment[name] = value;
        using var game = Process.Start(start)!;
        string output = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        string lastLine = output.TrimEnd().Split('\n')[^1];
        return [.. lastLine.Split(' ').Select(value => double.Parse(value, CultureInfo.InvariantCulture))];
    }

    public static int PrintResults(params double[] results)
    {
        Console.WriteLine(string.Join(' ', results.Select(result => result.ToString(CultureInfo.InvariantCulture))));
        return 0;
    }
}
