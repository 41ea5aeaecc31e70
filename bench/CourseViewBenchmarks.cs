using Climbrace.Game.Battle;

namespace Climbrace.Bench;

/// <summary>What it costs to show a course: the views that are made before the race, and the frames of the race itself.</summary>
internal static class CourseViewBenchmarks
{
    private const int Seed = 5, MapNo = 1;
    private const int ScrolledObjects = 5_000, ScrolledHeight = 250;

    private sealed record Race(double FrameBytes, double MadeViews);

    private static readonly Lazy<Race> Shown = new(Play);

    /// <summary>The longest frame while the pools are filled.</summary>
    public static double LongestPrecreateFrame()
    {
        using var show = new CourseShow(MapNo, Seed);
        return show.Precreate();
    }

    /// <summary>Managed bytes of the middle frame of a race.</summary>
    public static double FrameBytes() => Shown.Value.FrameBytes;

    /// <summary>Objects made during a whole race.</summary>
    public static double MadeViews() => Shown.Value.MadeViews;

    /// <summary>A small move over a course of 5,000 objects of which about a dozen are seen.</summary>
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
        bool[] seen = new bool[ScrolledObjects];
        var cursor = new StageMapLoadingCursor(
            (_, i) => i * ScrolledHeight, (_, i) => i * ScrolledHeight, (_, i) => seen[i], (_, i) => seen[i] = true, (_, i) => seen[i] = false);
        const int top = ScrolledObjects * ScrolledHeight;
        return moves =>
        {
            for (int i = 0; i < moves; i++)
            {
                int height = i * 37 % top; // up, and at the end far down
                cursor.UpdateScroll(height - 1600, height + 1600, ScrolledObjects - 1);
            }
        };
    }

    private static Race Play()
    {
        using var show = new CourseShow(MapNo, Seed);
        show.Precreate();
        for (int i = 0; i < 60; i++)
            show.Step();

        int before = show.CountObjects();
        var bytes = new List<double>();
        while (!show.IsOver)
        {
            show.Climb();
            bytes.Add(Measure.Bytes(show.Show));
        }
        return new(bytes.Median(), show.CountObjects() - before);
    }
}
