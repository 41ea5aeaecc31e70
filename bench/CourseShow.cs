using System.Diagnostics;
using Climbrace.Game.Battle;
using Climbrace.Game.Battle.Figures;
using Climbrace.Game.Data;
using Climbrace.Game.Match.Sim;
using Climbrace.Host;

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
        var map = VuzaMapSpecTable.get.FindSpec(mapNo) ?? throw new ArgumentException($"there is no map {mapNo}");
        SimHost.main.aBalanceNo = map.aBalanceNo;
        using (var trial = new SoloRace(map, seed, Character()))
            _jumps = new LookAheadPlayer(trial, LookAheadPlayer.cSkilled, seed).Play();
        _race = new(map, seed, Character());

        // The stage itself stays asleep: it would ask for a match.
        Stage.vMap = new() { vStage = Stage };
        Scenes.Place(BattleTemplates.Root(Stage).Transform.Find("Sounds")!);
        Stage.vPrefabCacheTran = Scenes.Place(new SceneObject("PrefabCache")).Transform;
        Scenes.Place(BattleTemplates.Cameras(Stage));
        Scenes.Place(BattleTemplates.Map(Stage));
        Scenes.Place(_climber);
        Scenes.Place(Figure.Build("Runner_1"), _climber.Transform).Transform.Place(default, Quaternion.FromEuler(new(0, -90, 0)), new(.5f));
        Stage.vMap.Load(_race.aRoom.aMap);
        _race.Play(_jumps, 1); // builds the first stretch

        static VuzaCharacter Character() => VuzaCharacter.NewIntance(1001);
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
        {
            long start = Stopwatch.GetTimestamp();
            _host.Step();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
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
    public int CountObjects() =>
        Stage.vMap.Object.AllInChildren<SceneObject>(inactiveToo: true).Count + Stage.vPrefabCacheTran.Object.AllInChildren<SceneObject>(inactiveToo: true).Count;

    /// <summary>Saves ten moments of a race.</summary>
    public static int Film(string[] args)
    {
        var options = args.Chunk(2).ToDictionary(pair => pair[0], pair => pair[^1]);
        string folder = Directory.CreateDirectory(options.GetValueOrDefault("--pictures", "course")).FullName;
        int[] size = [.. options.GetValueOrDefault("--size", "540x960").Split('x').Select(int.Parse)];
        int[] maps = [.. options.GetValueOrDefault("--maps", "1,2,3,4,5,6,7,8").Split(',').Select(int.Parse)];
        int seed = int.Parse(options.GetValueOrDefault("--seed", "5"));
        foreach (int map in maps)
        {
            using var show = new CourseShow(map, seed, size[0], size[1]);
            for (int moment = 0; moment < 10 && !show.IsOver; moment++)
            {
                for (double end = moment * 6.2; show.Seconds < end && !show.IsOver;)
                    show.Step();
                show.Step();
                show.Host.Screenshot(Path.Combine(folder, $"map{map}-{moment}.png"));
            }
            foreach (var line in show.Host.Lines.Where(line => line.Level >= LogLevel.Warning).DistinctBy(line => line.Text).Take(10))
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
