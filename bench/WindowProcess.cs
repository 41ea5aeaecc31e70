using System.Diagnostics;
using System.Globalization;

namespace Climbrace.Bench;

/// <summary>Another process of this program, that measures in a window without a display: the driver reads its settings once.</summary>
internal static class WindowProcess
{
    public const int Width = 540, Height = 960;

    /// <summary>The numbers that it ends with.</summary>
    public static double[] Run(string command, params (string Name, string Value)[] settings)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, [command]) { RedirectStandardOutput = true };
        start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        foreach (var (name, value) in settings)
            start.Environment[name] = value;
        using var game = Process.Start(start)!;
        string output = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        return [.. output.TrimEnd().Split('\n')[^1].Split(' ').Select(value => double.Parse(value, CultureInfo.InvariantCulture))];
    }

    public static int End(params double[] results)
    {
        Console.WriteLine(string.Join(' ', results.Select(result => result.ToString(CultureInfo.InvariantCulture))));
        return 0;
    }
}
