using Climbrace.Kit;
using System.Diagnostics;
using System.Text.RegularExpressions;
using Climbrace.Desktop;

namespace Climbrace.Bench;

/// <summary>The whole client in races against somebody at another machine, with skills, effects and emoticons.</summary>
internal static class WholeRaceBenchmarks
{
    public const string Command = "drawn-race";

    private const int Races = 20;
    private const int DrawnSeconds = 20, DrawnSeed = 2;

    // These kinds are not made ahead: one ground a race, and moving conveyors to the right, which are rare.
    private static readonly Regex MadeLate = new("^([A-Z]_Ground|Move_[A-Z]_BeltR)");

    private static readonly NetworkConditions Network = new(.02, .1);

    private static readonly Lazy<(double Instantiated, double SlowCallbacks)> Undrawn = new(Play);

    // While the compiler watches what is used most, its code makes garbage of its own.
    private static readonly Lazy<double[]> Drawn = new(() => WindowProcess.Run(Command, ("DOTNET_TieredPGO", "0")));

    /// <summary>Objects made from templates between the countdown and the result, over races with all characters.</summary>
    public static double Instantiated() => Undrawn.Value.Instantiated;

    /// <summary>Of a hundred frames without drawing, five take longer.</summary>
    public static double SlowCallbacks() => Undrawn.Value.SlowCallbacks;

    /// <summary>Of a hundred frames in a window, five take longer until their last pixel is there.</summary>
    public static double SlowFrame() => Drawn.Value[0];

    /// <summary>What a frame in a window takes of all processors together: on a busy machine it tells more than the time.</summary>
    public static double FrameCpu() => Drawn.Value[1];

    /// <summary>Managed bytes of the middle frame in a window.</summary>
    public static double FrameBytes() => Drawn.Value[2];

    private static (double Instantiated, double SlowCallbacks) Play()
    {
        using var races = new SimulatedRaces();
        int instantiated = 0;
        var times = new List<double>();
        for (int seed = 1; seed <= Races; seed++)
        {
            times.Clear();
            Thread.Sleep(300); // the compiler improves what was used only when nothing new comes for a while
            races.Begin(seed, Network);
            while (!races.IsOver)
            {
                bool isRacing = races.IsRacing;
                races.Touch();
                int built = races.Host.Built.Count;
                double time = Measure.Milliseconds(() => races.Host.Step());
                if (isRacing && !races.IsOver)
                {
                    times.Add(time);
                    instantiated += races.Host.Built.Skip(built).Count(name => !MadeLate.IsMatch(name));
                }
                races.Follow();
            }
        }
        return (instantiated, times.Percentile95());
    }

    /// <summary>By how many KB the live memory grows from the tenth race in a row to the hundredth. Before that, new courses and characters come.</summary>
    public static double SoakGrowth()
    {
        using var races = new SimulatedRaces();
        long before = 0;
        for (int seed = 1; seed <= 100; seed++)
        {
            races.Play(seed, Network);
            if (seed == 10)
                before = GC.GetTotalMemory(forceFullCollection: true);
        }
        return (GC.GetTotalMemory(forceFullCollection: true) - before) / 1024.0;
    }

    /// <summary>In the process of its own.</summary>
    public static int Draw()
    {
        using var races = new SimulatedRaces(DrawnSeconds);
        using var window = new GameWindow("Climbrace", WindowProcess.Width, WindowProcess.Height);
        races.Begin(DrawnSeed, Network);
        List<double> times = [], bytes = [];
        var cpu = TimeSpan.Zero;
        while (!races.IsOver)
        {
            if (races.IsRacing && times.Count == 0)
                cpu = Environment.CpuUsage.TotalTime;
            races.Touch();
            long allocated = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            races.Host.Step();
            window.Draw(window.Canvas);
            window.Present();
            window.Finish();
            if (races.IsRacing)
            {
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                bytes.Add(GC.GetAllocatedBytesForCurrentThread() - allocated);
            }
            races.Follow();
        }
        return WindowProcess.End(times.Percentile95(), (Environment.CpuUsage.TotalTime - cpu).TotalMilliseconds / times.Count, bytes.Median());
    }
}
