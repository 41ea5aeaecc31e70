using Climbrace.Game.Battle;
using Climbrace.Host;

namespace Climbrace.Bench;

/// <summary>The cost of displaying a course: pre-creating its views, and the frames of the race itself.</summary>
internal static class CourseViewBenchmarks
{
    public const string PrecreateCommand = "precreate";

    private const int Seed = 5;
    private const int MapNo = 1;
    private const int MapCount = 8;
    private const int PrecreateRuns = 5;
    private const int ScrolledObjects = 5_000;
    private const int ObjectSpacing = 250;

    private sealed record Race(double FrameBytes, double CreatedObjects);

    private static readonly Lazy<Race> PlayedRace = new(Play);

    /// <summary>
    /// The longest frame time in ms while the view pools are filled, over all maps. Most of it is a garbage collection.
    /// Its length depends on the whole heap, so a process of its own measures it.
    /// </summary>
    public static double LongestPrecreateFrame() => WindowProcess.Run(PrecreateCommand)[0];

    /// <summary>
    /// Entry point of the child process. The work is the same in every run, and other processes only add to its time, so
    /// the shortest of several runs counts for each map.
    /// </summary>
    public static int Precreate() =>
        WindowProcess.PrintResults(Enumerable.Range(1, MapCount).Max(map =>
            Ui.Repeat(PrecreateRuns, _ => Precreate(map)).Min()));

    private static double Precreate(int mapNo)
    {
        using var playback = new CoursePlayback(mapNo, Seed);
        GC.Collect(); // the previous map and the planned race are set-up
        return playback.Precreate();
    }

    /// <summary>Median of the managed bytes allocated per race frame.</summary>
    public static double FrameBytes() => PlayedRace.Value.FrameBytes;

    /// <summary>Number of scene objects created during a whole race.</summary>
    public static double CreatedObjects() => PlayedRace.Value.CreatedObjects;

    /// <summary>Time of one small scroll over a course of 5,000 objects, about a dozen of which are visible.</summary>
    public static double ScrollMicroseconds()
    {
        const int moves = 100_000;
        var scroll = NewScroll();
        scroll(moves);
        return 1000 * Measure.Milliseconds(() => scroll(moves)) / moves;
    }

    public static double ScrollBytes()
    {
        var scroll = NewScroll();
        scroll(1000);
        return Measure.Bytes(() => scroll(100_000));
    }

    private static Action<int> NewScroll()
    {
        bool[] isVisible = new bool[ScrolledObjects];
        var cursor = new StageMapLoadingCursor(
            (_, i) => i * ObjectSpacing,
            (_, i) => i * ObjectSpacing,
            (_, i) => isVisible[i],
            (_, i) => isVisible[i] = true,
            (_, i) => isVisible[i] = false);
        const int top = ScrolledObjects * ObjectSpacing;
        return moves =>
        {
            for (int i = 0; i < moves; i++)
            {
                int height = i * 37 % top; // scrolls up, then wraps around to the bottom
                cursor.UpdateScroll(height - 1600, height + 1600, ScrolledObjects - 1);
            }
        };
    }

    private static Race Play()
    {
        using var playback = new CoursePlayback(MapNo, Seed);
        playback.Precreate();
        for (int i = 0; i < 60; i++)
            playback.Step();

        int before = playback.CountObjects();
        var bytes = new List<double>();
        while (!playback.IsOver)
        {
            playback.Simulate();
            bytes.Add(Measure.Bytes(playback.UpdateView));
        }
        return new(bytes.Median(), playback.CountObjects() - before);
    }
}
