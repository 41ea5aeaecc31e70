using System.Globalization;
using Climbrace.Bench;
using Climbrace.Game;

GameTemplates.Register();

switch (args)
{
    case ["race", .. var wishes]: return RaceFigures.Play(new(wishes));
    case ["course", .. var wishes]: return CourseShow.Film(new(wishes));
    case [ShowFigures.Command]: return ShowFigures.Play();
    case [WholeRaceFigures.Command]: return WholeRaceFigures.Draw();
}

// Every figure by its name, in the order of printing. Each takes its own warm-up.
OrderedDictionary<string, Func<double>> figures = new()
{
    ["race_minute_ms"] = RaceFigures.MinuteMilliseconds,
    ["race_minute_bytes"] = RaceFigures.MinuteBytes,
    ["backup_us"] = RaceFigures.BackupMicroseconds,
    ["rewind_ms"] = RaceFigures.RewindMilliseconds,
    ["pool_bytes"] = PoolFigures.Bytes,
    ["clone_15_ms"] = CloneFigures.Fifteen,
    ["load_steps_ms"] = LoadFigures.All,
    ["load_step_longest_ms"] = LoadFigures.Longest,
    ["balance_switch_ms"] = LoadFigures.BalanceSwitch,
    ["interface_frame_us"] = InterfaceFigures.Frame,
    ["catalogue_frame_bytes"] = CatalogueFigures.FrameBytes,
    ["list_fling_views"] = CatalogueFigures.FlingViews,
    ["show_frame_bytes"] = ShowFigures.Bytes,
    ["show_frame_p95_ms"] = ShowFigures.SlowFrame,
    ["show_cpu_ratio"] = ShowFigures.CpuRatio,
    ["first_picture_ms"] = DrawingFigures.FirstPicture,
    ["views_1200_mb"] = DrawingFigures.Views,
    ["stage_echo_ms"] = StageFigures.Echo,
    ["precreate_frame_ms"] = CourseViewFigures.LongestPrecreateFrame,
    ["course_frame_bytes"] = CourseViewFigures.FrameBytes,
    ["course_made_objects"] = CourseViewFigures.MadeViews,
    ["course_scroll_us"] = CourseViewFigures.ScrollMicroseconds,
    ["course_scroll_bytes"] = CourseViewFigures.ScrollBytes,
    ["race_instantiated"] = WholeRaceFigures.Instantiated,
    ["race_callbacks_p95_ms"] = WholeRaceFigures.SlowCallbacks,
    ["race_frame_bytes"] = WholeRaceFigures.FrameBytes,
    ["race_frame_p95_ms"] = WholeRaceFigures.SlowFrame,
    ["race_frame_cpu_ms"] = WholeRaceFigures.FrameCpu,
    ["soak_growth_kb"] = WholeRaceFigures.SoakGrowth,
    ["desyncs"] = DesyncFigures.Count,
    ["course_pick_ns"] = CourseFigures.PickNanoseconds,
    ["course_pick_bytes"] = CourseFigures.PickBytes,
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
