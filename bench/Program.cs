using System.Globalization;
using Climbrace.Bench;
using Climbrace.Game;

GameTemplates.Register();

switch (args)
{
    case ["race", .. var wishes]: return RaceBenchmarks.Play(new(wishes));
    case ["course", .. var wishes]: return CourseShow.Film(new(wishes));
    case [ShowBenchmarks.Command]: return ShowBenchmarks.Play();
    case [WholeRaceBenchmarks.Command]: return WholeRaceBenchmarks.Draw();
}

// Every figure by its name, in the order of printing. Each takes its own warm-up.
OrderedDictionary<string, Func<double>> figures = new()
{
    ["race_minute_ms"] = RaceBenchmarks.MinuteMilliseconds,
    ["race_minute_bytes"] = RaceBenchmarks.MinuteBytes,
    ["backup_us"] = RaceBenchmarks.BackupMicroseconds,
    ["rewind_ms"] = RaceBenchmarks.RewindMilliseconds,
    ["pool_bytes"] = PoolBenchmarks.Bytes,
    ["clone_15_ms"] = CloneBenchmarks.Fifteen,
    ["load_steps_ms"] = LoadBenchmarks.All,
    ["load_step_longest_ms"] = LoadBenchmarks.Longest,
    ["balance_switch_ms"] = LoadBenchmarks.BalanceSwitch,
    ["interface_frame_us"] = UiBenchmarks.Frame,
    ["catalogue_frame_bytes"] = CatalogueBenchmarks.FrameBytes,
    ["list_fling_views"] = CatalogueBenchmarks.FlingViews,
    ["show_frame_bytes"] = ShowBenchmarks.Bytes,
    ["show_frame_p95_ms"] = ShowBenchmarks.SlowFrame,
    ["show_cpu_ratio"] = ShowBenchmarks.CpuRatio,
    ["first_picture_ms"] = DrawingBenchmarks.FirstPicture,
    ["views_1200_mb"] = DrawingBenchmarks.Views,
    ["stage_echo_ms"] = StageBenchmarks.Echo,
    ["precreate_frame_ms"] = CourseViewBenchmarks.LongestPrecreateFrame,
    ["course_frame_bytes"] = CourseViewBenchmarks.FrameBytes,
    ["course_made_objects"] = CourseViewBenchmarks.MadeViews,
    ["course_scroll_us"] = CourseViewBenchmarks.ScrollMicroseconds,
    ["course_scroll_bytes"] = CourseViewBenchmarks.ScrollBytes,
    ["race_instantiated"] = WholeRaceBenchmarks.Instantiated,
    ["race_callbacks_p95_ms"] = WholeRaceBenchmarks.SlowCallbacks,
    ["race_frame_bytes"] = WholeRaceBenchmarks.FrameBytes,
    ["race_frame_p95_ms"] = WholeRaceBenchmarks.SlowFrame,
    ["race_frame_cpu_ms"] = WholeRaceBenchmarks.FrameCpu,
    ["soak_growth_kb"] = WholeRaceBenchmarks.SoakGrowth,
    ["desyncs"] = DesyncBenchmarks.Count,
    ["course_pick_ns"] = CourseBenchmarks.PickNanoseconds,
    ["course_pick_bytes"] = CourseBenchmarks.PickBytes,
};

foreach (string name in args.Length > 0 ? args : [.. figures.Keys])
{
    if (!figures.TryGetValue(name, out var measure))
    {
        Console.Error.WriteLine($"there is no figure {name}; there are {string.Join(", ", figures.Keys)}");
        return 1;
    }
    Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name} {measure():0.###}"));
}
return 0;
