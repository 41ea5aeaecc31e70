using Climbrace.Game.Battle;
using Climbrace.Game.Characters;
using Climbrace.Host;
using Climbrace.Rules.Sim;

namespace Climbrace.Bench;

/// <summary>The battle scene's course and camera with one climber, who plays by himself: no match, no interface.</summary>
internal sealed class CourseShow : IDisposable
{
    private readonly TestHost _host;
    private readonly SoloRace _race;
    private readonly List<int> _jumps;
    private readonly SceneObject _climber = new("Climber");

    public CourseShow(int mapNo, int seed, int width = 540, int height = 960)
    {
        _host = TestHost.Start(width, height);
        _host.Random = new(seed); // the same scenery each time
        using (var trial = RaceBenchmarks.NewRace(mapNo, seed))
            _jumps = new LookAheadPlayer(trial, LookAheadPlayer.cSkilled, seed).Play();
        _race = RaceBenchmarks.NewRace(mapNo, seed);

        // The stage itself stays asleep: it would ask for a match.
        Stage.vMap = new() { vStage = Stage };
        Scenes.Place(BattleTemplates.Root(Stage).Transform.Find("Sounds")!);
        Stage.vPrefabCacheTran = Scenes.Place(new SceneObject("PrefabCache")).Transform;
        Scenes.Place(BattleTemplates.Cameras(Stage));
        Scenes.Place(BattleTemplates.Map(Stage));
        Scenes.Place(_climber);
        Scenes.Place(CharacterRig.Build("Runner_1"), _climber.Transform).Transform.Place(default, Quaternion.FromEuler(new(0, -90, 0)), new(.5f));
        Stage.vMap.Load(_race.aRoom.aMap);
        _race.Play(_jumps, 1); // builds the first stretch
    }

    public Stage Stage { get; } = new();
    public TestHost Host => _host;
    public bool IsOver => _race.aIsOver;
    public double Seconds => _race.aRoom.aSyncTime / 1000.0;

    /// <summary>Fills the pools as before a match. The result is the longest frame in ms.</summary>
    public double Precreate()
    {
        _host.Step(); // the scene itself has begun before
        double longest = 0;
        var filling = Stage.vMap.Run(Stage.vMap.PreCreatePrefabs());
        while (!filling.IsDone)
            longest = Math.Max(longest, Measure.Milliseconds(() => _host.Step()));
        return longest;
    }

    /// <summary>A frame at sixty a second.</summary>
    public void Step()
    {
        Climb();
        Show();
    }

    public void Climb() => _race.Play(_jumps, _race.aRoom.aSyncTime + 17);

    public void Show()
    {
        var player = _race.aPlayer;
        _climber.Transform.Position = new(player.aVuzaObject.aCoordX / 1000f, player.aVuzaObject.aCoordY / 1000f, 0);
        _host.Step();
        Stage.vView.UpdateScrollView(
            _climber.Transform.Position.Y, player.aIsPlayCenterIsDown ? StageView.ScrollDirection.Down : StageView.ScrollDirection.Up, pIsReset: false);
    }

    /// <summary>All of the course, also what waits for its use.</summary>
    public int CountObjects() => Count(Stage.vMap) + Count(Stage.vPrefabCacheTran);

    private static int Count(INode root) => root.Object.AllInChildren<SceneObject>(inactiveToo: true).Count;

    /// <summary>Saves ten moments of a race.</summary>
    public static int Film(BenchOptions choices)
    {
        string folder = Directory.CreateDirectory(choices.Text("--pictures", "course")).FullName;
        int[] size = choices.Numbers("--size", "540x960", 'x');
        foreach (int map in choices.Numbers("--maps", "1,2,3,4,5,6,7,8", ','))
        {
            using var show = new CourseShow(map, choices.Number("--seed", 5), size[0], size[1]);
            for (int moment = 0; moment < 10 && !show.IsOver; moment++)
            {
                for (double end = moment * 6.2; show.Seconds < end && !show.IsOver;)
                    show.Step();
                show.Step();
                show.Host.Screenshot(Path.Combine(folder, $"map{map}-{moment}.png"));
            }
            foreach (var line in show.Host.Lines.Where(line => line.Level >= LogSeverity.Warning).DistinctBy(line => line.Text).Take(10))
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
