/*
 * Runs either a single measurement as a child process or the whole suite of benchmarks. A lone
 * argument that equals one of the commands leads straight to that measurement, whose return value
 * becomes the exit code. Other arguments go to BenchCommand together with the table of benchmarks.
 * The table holds method references, so building it measures nothing, and entries that share a
 * cached run, such as the lobby pairing time and the server memory, cost one run between them.
 */
using Climbrace.Bench;
using Climbrace.Game;

// Comes before the switch so that the child processes register the templates too.
GameTemplates.Register();

// Benchmarks that need a process of their own start this program again with one of these commands.
switch (args)
{
    // The patterns match exactly one argument: "lobby" alone starts the child, while "lobby"
    // followed by anything else falls through to BenchCommand. The parent starts this child twice,
    // with and without the OpenGL renderer, and picks each figure from the printed results by its
    // position.
    case [LobbyFrameBenchmarks.Command]: return LobbyFrameBenchmarks.Play();
    // The parent starts this child with concurrent garbage collection turned off. A process of its
    // own keeps the memory of other benchmarks out of the figures.
    case [MemoryBenchmarks.Command]: return MemoryBenchmarks.Play();
    case [CourseViewBenchmarks.PrecreateCommand]: return CourseViewBenchmarks.Precreate();
    case [WholeRaceBenchmarks.Command]: return WholeRaceBenchmarks.Draw();
    // Allocation has a command separate from the drawn race above, so the two are measured in
    // different processes.
    case [WholeRaceBenchmarks.AllocationCommand]: return WholeRaceBenchmarks.MeasureAllocation();
}

// All benchmarks by name, in output order. Each one does its own warm-up.
OrderedDictionary<string, Func<double>> benchmarks = new()
{
    ["race_minute_ms"] = RaceBenchmarks.MinuteMilliseconds,
    ["race_minute_bytes"] = RaceBenchmarks.MinuteBytes,
    ["backup_us"] = RaceBenchmarks.BackupMicroseconds,
    ["rewind_ms"] = RaceBenchmarks.RewindMilliseconds,
    ["scheduler_600_frames_ms"] = SchedulerBenchmarks.Milliseconds,
    ["scheduler_bytes"] = SchedulerBenchmarks.Bytes,
    ["pool_bytes"] = PoolBenchmarks.Bytes,
    ["sdk_split_answer_ms"] = SdkBenchmarks.SplitAnswerMilliseconds,
    ["clone_15_ms"] = CloneBenchmarks.FifteenPlatformsMilliseconds,
    ["load_steps_ms"] = LoadBenchmarks.TotalMilliseconds,
    ["load_step_longest_ms"] = LoadBenchmarks.LongestStepMilliseconds,
    ["balance_switch_ms"] = LoadBenchmarks.BalanceSwitch,
    ["interface_frame_us"] = UiBenchmarks.FrameMicroseconds,
    ["catalogue_frame_bytes"] = CatalogueBenchmarks.FrameBytes,
    ["list_fling_views"] = CatalogueBenchmarks.FlingViews,
    ["launch_to_lobby_ms"] = LaunchBenchmarks.ToLobbyMilliseconds,
    ["lobby_frame_bytes"] = LobbyFrameBenchmarks.Bytes,
    ["lobby_frame_p95_ms"] = LobbyFrameBenchmarks.FrameTimePercentile95,
    ["lobby_worst_frame_ms"] = LobbyFrameBenchmarks.WorstFrame,
    ["lobby_cpu_ratio"] = LobbyFrameBenchmarks.CpuRatio,
    ["client_memory_mb"] = MemoryBenchmarks.ClientMegabytes,
    ["client_growth_mb"] = MemoryBenchmarks.GrowthPerRace,
    ["client_all_stages_mb"] = MemoryBenchmarks.AllStagesMegabytes,
    ["economy_frame_bytes"] = EconomyBenchmarks.FrameBytes,
    ["first_picture_ms"] = DrawingBenchmarks.FirstFrameMilliseconds,
    ["portraits_500_mb"] = DrawingBenchmarks.PortraitsMegabytes,
    ["views_1200_mb"] = DrawingBenchmarks.ViewsMegabytes,
    ["stage_echo_ms"] = StageBenchmarks.Echo,
    ["lost_coins"] = BackendBenchmarks.LostCoins,
    ["server_requests_per_s"] = BackendBenchmarks.RequestsPerSecond,
    ["server_request_ratio"] = BackendBenchmarks.RequestRatio,
    ["backend_start_ms"] = BackendBenchmarks.StartMilliseconds,
    ["lobby_pairing_p95_ms"] = LobbyBenchmarks.PairingPercentile95,
    ["server_memory_mb"] = LobbyBenchmarks.ServerMemoryMegabytes,
    ["two_client_race_ms"] = MatchBenchmarks.TwoClientRaceMilliseconds,
    ["stage_echo_loaded_ms"] = LobbyBenchmarks.LoadedStageEcho,
    ["precreate_frame_ms"] = CourseViewBenchmarks.LongestPrecreateFrame,
    ["course_frame_bytes"] = CourseViewBenchmarks.FrameBytes,
    ["course_made_objects"] = CourseViewBenchmarks.CreatedObjects,
    ["course_scroll_us"] = CourseViewBenchmarks.ScrollMicroseconds,
    ["course_scroll_bytes"] = CourseViewBenchmarks.ScrollBytes,
    ["race_instantiated"] = WholeRaceBenchmarks.Instantiated,
    ["race_callbacks_p95_ms"] = WholeRaceBenchmarks.CallbackTimePercentile95,
    ["race_frame_bytes"] = WholeRaceBenchmarks.FrameBytes,
    ["race_frame_p95_ms"] = WholeRaceBenchmarks.FrameTimePercentile95,
    ["race_frame_cpu_ms"] = WholeRaceBenchmarks.FrameCpu,
    ["league_race_frame_bytes"] = LeagueBenchmarks.RaceFrameBytes,
    ["soak_growth_kb"] = WholeRaceBenchmarks.SoakGrowth,
    ["desyncs"] = DesyncBenchmarks.Count,
    ["monkey_failures"] = MonkeyBenchmarks.Failures,
    ["acc_grid_rebuild_ms"] = AccessoryBenchmarks.RebuildMilliseconds,
    ["acc_grid_views"] = AccessoryBenchmarks.Views,
    ["friend_list_open_ms"] = FriendBenchmarks.OpenMilliseconds,
    ["course_pick_ns"] = CourseBenchmarks.PickNanoseconds,
    ["course_pick_bytes"] = CourseBenchmarks.PickBytes,
    ["login_apply_ms"] = LoginBenchmarks.ApplyMilliseconds,
};

// Reached only when no command matched. The names in the table are the keys under which results
// are known, so renaming one changes what a caller sees.
return BenchCommand.Run(args, benchmarks);
