using System.Diagnostics;
using System.Text.RegularExpressions;
using Climbrace.Desktop;
using Climbrace.Host;
using Climbrace.Kit;
using Climbrace.Rules.Data;
using SkiaSharp;

namespace Climbrace.Bench;

/// <summary>The whole client in races against a remote opponent, with skills, effects and emoticons.</summary>
internal static class WholeRaceBenchmarks
{
    public const string Command = "drawn-race";
    public const string AllocationCommand = "race-allocation";

    private const int Races = 20;
    private const int RenderedSeconds = 15;

    // In frames: the length of a rendered burst, and the time from one burst to the next.
    private const int BurstFrames = 10;
    private const int BurstInterval = 90;

    // These views are not pre-created: the ground (one per race) and the rare moving right-hand conveyors.
    private static readonly Regex NotPrecreated = new("^([A-Z]_Ground|Move_[A-Z]_BeltR)");

    private static readonly NetworkConditions Network = new(.02, .1);

    private static readonly Lazy<(double Instantiated, double CallbackTimePercentile95)> Headless = new(Play);

    private static readonly Lazy<double[]> Rendered = new(() => WindowProcess.Run(Command));

    /// <summary>Number of objects instantiated between countdown and result, over races with all characters.</summary>
    public static double Instantiated() => Headless.Value.Instantiated;

    /// <summary>95th percentile of the frame time without rendering, in ms.</summary>
    public static double CallbackTimePercentile95() => Headless.Value.CallbackTimePercentile95;

    /// <summary>95th percentile of the frame time on the slowest map, rendering included, in ms.</summary>
    public static double FrameTimePercentile95() => Rendered.Value[0];

    /// <summary>
    /// CPU time per rendered frame over all threads, in ms. More reliable than wall time on a busy machine.
    /// </summary>
    public static double FrameCpu() => Rendered.Value[1];

    /// <summary>
    /// 90th percentile of the managed bytes allocated per frame, on the worst map. It covers all frames of whole races.
    /// About 5 % of them allocate for an event, such as a skill, a new sprite size or one of the last ten seconds.
    /// </summary>
    public static double FrameBytes()
    {
        // The instrumented code of tiered PGO allocates.
        return WindowProcess.Run(AllocationCommand, ("DOTNET_TieredPGO", "0"))[0];
    }

    private static IEnumerable<int> Maps => Enumerable.Range(1, VuzaMapSpecTable.get.aSpecCount);

    private static (double Instantiated, double CallbackTimePercentile95) Play()
    {
        using var races = new SimulatedRaces();
        int instantiated = 0;
        var times = new List<double>();
        for (int seed = 1; seed <= Races; seed++)
        {
            times.Clear();
            Thread.Sleep(300); // the JIT optimises hot methods only after a pause without new compilations
            races.Begin(seed, Network);
            while (!races.IsOver)
            {
                bool isRacing = races.IsRacing;
                races.PlayInput();
                int built = races.Host.Built.Count;
                double time = Measure.Milliseconds(() => races.Host.Step());
                if (isRacing && !races.IsOver)
                {
                    times.Add(time);
                    instantiated += races.Host.Built.Skip(built).Count(name => !NotPrecreated.IsMatch(name));
                }
                races.StepServers();
            }
        }
        return (instantiated, times.Percentile95());
    }

    /// <summary>
    /// Growth of the live heap in KB from the 10th consecutive race to the 100th. The first ten races still load new
    /// courses and characters.
    /// </summary>
    public static double SoakGrowth()
    {
        using var races = new SimulatedRaces();
        long before = 0;
        for (int seed = 1; seed <= 100; seed++)
        {
            if (!races.Play(seed, Network).IsInSync)
                throw new InvalidOperationException($"race {seed} did not end correctly");
            if (seed == 10)
                before = GC.GetTotalMemory(forceFullCollection: true);
        }
        return (GC.GetTotalMemory(forceFullCollection: true) - before) / 1024.0;
    }

    /// <summary>Entry point of the child process: races on every map and prints the worst results on one line.</summary>
    public static int Draw()
    {
        using var races = new SimulatedRaces(RenderedSeconds);
        using var window = new GameWindow("Climbrace", (WindowProcess.Width, WindowProcess.Height));
        DrawRace(races, window, map: 1); // warms up: unlike a player, the benchmark races a minute in two seconds
        var maps = Maps.Select(map => DrawRace(races, window, map)).ToList();
        return WindowProcess.PrintResults(
            maps.Max(frames => frames.Select(frame => frame.Milliseconds).Percentile95()),
            maps.Max(frames => frames.Average(frame => frame.CpuMilliseconds)));
    }

    /// <summary>Entry point of the child process that measures allocations.</summary>
    public static int MeasureAllocation()
    {
        using var races = new SimulatedRaces();
        using var canvas = new SKNoDrawCanvas(Screen.Width, Screen.Height); // filling pixels is slow and native
        using var renderer = new FrameRenderer();
        foreach (int map in Maps)
            MeasureRace(map); // the first race on a map loads its sprites
        return WindowProcess.PrintResults(Maps.Max(MeasureRace));

        double MeasureRace(int map)
        {
            List<double> bytes = [];
            for (races.Begin(seed: map, Network, mapNumber: map); !races.IsOver; races.StepServers())
            {
                races.PlayInput();
                races.Host.ClearRecords(); // the host's own lists must not grow during the frame
                bool isRacing = races.IsRacing;
                double frame = Measure.Bytes(RunFrame);
                if (isRacing)
                    bytes.Add(frame);
            }
            return bytes.Percentile(.9);
        }

        void RunFrame()
        {
            races.Host.Step();
            renderer.Draw(canvas);
        }
    }

    /// <summary>Plays a whole race, but renders only bursts of frames: eight rendered races would take minutes.</summary>
    private static List<Frame> DrawRace(SimulatedRaces races, GameWindow window, int map)
    {
        races.Begin(seed: map, Network, mapNumber: map);
        List<Frame> frames = [];
        for (int racedFrames = 0; !races.IsOver; races.StepServers())
        {
            races.PlayInput();
            int index = races.IsRacing ? ++racedFrames % BurstInterval : 0;
            int firstMeasured = BurstInterval - BurstFrames;
            if (index >= firstMeasured)
                frames.Add(DrawFrame(races, window));
            else if (index == firstMeasured - 1)
                DrawFrame(races, window); // flushes the uploads since the last burst
            else
                SkipFrame(races, window);
        }
        return frames;
    }

    /// <summary>Draws with everything clipped. This fills no pixels, but loads the textures as real play does.</summary>
    private static void SkipFrame(SimulatedRaces races, GameWindow window)
    {
        races.Host.Step();
        if (!races.IsRacing)
            return;
        window.Canvas.Save();
        window.Canvas.ClipRect(default(SKRect));
        window.Draw(window.Canvas);
        window.Canvas.Restore();
    }

    private static Frame DrawFrame(SimulatedRaces races, GameWindow window)
    {
        var cpu = Environment.CpuUsage.TotalTime;
        long start = Stopwatch.GetTimestamp();
        races.Host.Step();
        window.Draw(window.Canvas);
        window.Present();
        window.Finish();
        return new(
            Stopwatch.GetElapsedTime(start).TotalMilliseconds,
            (Environment.CpuUsage.TotalTime - cpu).TotalMilliseconds);
    }

    private readonly record struct Frame(double Milliseconds, double CpuMilliseconds);
}
