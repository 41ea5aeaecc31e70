using Climbrace.Game.Battle;
using Climbrace.Game.Characters;
using Climbrace.Host;
using Climbrace.Rules.Sim;

namespace Climbrace.Bench;

/// <summary>Plays a race with one automatic player, showing only the course and camera: no match and no HUD.</summary>
internal sealed class CoursePlayback : IDisposable
{
    private readonly TestHost _host;
    private readonly SoloRace _race;
    private readonly List<int> _jumps;
    private readonly SceneObject _character = new("Character");

    public CoursePlayback(int mapNo, int seed, int width = 540, int height = 960)
    {
        _host = TestHost.Start(width, height);
        _host.Random = new(seed); // the same scenery each time
        using (var trial = RaceBenchmarks.NewRace(mapNo, seed))
            _jumps = new LookAheadPlayer(trial, LookAheadPlayer.cSkilled, seed).Play();
        _race = RaceBenchmarks.NewRace(mapNo, seed);

        // The stage component stays inactive, because it would request a match.
        Stage.vMap = new() { vStage = Stage };
        Scenes.Place(BattleTemplates.Root(Stage).Transform.Find("Sounds")!);
        Stage.vPrefabCacheTran = Scenes.Place(new SceneObject("PrefabCache")).Transform;
        Scenes.Place(BattleTemplates.Cameras(Stage));
        Scenes.Place(BattleTemplates.Map(Stage));
        Scenes.Place(_character);
        Scenes.Place(CharacterRig.Build("Runner_1"), _character.Transform)
            .Transform.Place(default, Quaternion.FromEuler(new(0, -90, 0)), new(.5f));
        Stage.vMap.Load(_race.aRoom.aMap);
        _race.Play(_jumps, 1); // builds the first part of the course
    }

    public Stage Stage { get; } = new();
    public TestHost Host => _host;
    public bool IsOver => _race.aIsOver;
    public double Seconds => _race.aRoom.aSyncTime / 1000.0;

    /// <summary>Fills the view pools as before a match and returns the longest frame time in ms.</summary>
    public double Precreate()
    {
        _host.Step(); // keeps the scene's start-up out of the measurement
        double maxFrameTime = 0;
        var filling = Stage.vMap.Run(Stage.vMap.PreCreatePrefabs());
        while (!filling.IsDone)
            maxFrameTime = Math.Max(maxFrameTime, Measure.Milliseconds(() => _host.Step()));
        return maxFrameTime;
    }

    /// <summary>Advances one frame at 60 fps.</summary>
    public void Step()
    {
        Simulate();
        UpdateView();
    }

    public void Simulate() => _race.Play(_jumps, _race.aRoom.aSyncTime + 17);

    public void UpdateView()
    {
        var player = _race.aPlayer;
        _character.Transform.Position = new(player.aVuzaObject.aCoordX / 1000f, player.aVuzaObject.aCoordY / 1000f, 0);
        _host.Step();
        Stage.vView.UpdateScrollView(
            _character.Transform.Position.Y,
            player.aIsPlayCenterIsDown ? StageView.ScrollDirection.Down : StageView.ScrollDirection.Up,
            pIsReset: false);
    }

    /// <summary>Counts all scene objects of the course, including the pooled ones.</summary>
    public int CountObjects() => Count(Stage.vMap) + Count(Stage.vPrefabCacheTran);

    private static int Count(INode root) => root.Object.AllInChildren<SceneObject>(includeInactive: true).Count;

    /// <summary>Saves ten screenshots of a race on each of the selected maps.</summary>
    public static int SaveScreenshots(string folder, int[] maps, int seed, int width, int height)
    {
        Directory.CreateDirectory(folder);
        foreach (int map in maps)
        {
            using var playback = new CoursePlayback(map, seed, width, height);
            for (int shot = 0; shot < 10 && !playback.IsOver; shot++)
            {
                for (double end = shot * 6.2; playback.Seconds < end && !playback.IsOver;)
                    playback.Step();
                playback.Step();
                playback.Host.Screenshot(Path.Combine(folder, $"map{map}-{shot}.png"));
            }
            var warnings = playback.Host.Lines.Where(line => line.Level >= LogSeverity.Warning);
            foreach (var line in warnings.DistinctBy(line => line.Text).Take(10))
                Console.WriteLine($"map {map}: {line.Text}");
        }
        return 0;
    }

    public void Dispose()
    {
        _race.Dispose();
        _host.Dispose();
    }
}
