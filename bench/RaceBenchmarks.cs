using System.Diagnostics;
using Climbrace.Rules.Data;
using Climbrace.Rules.Sim;

namespace Climbrace.Bench;

/// <summary>
/// The cost of the simulation: a full minute with skills and items, and the rewind caused by a late event.
/// </summary>
internal static class RaceBenchmarks
{
    public const int Seed = 5;
    private const int PlatformCount = 300;
    private const int RewindStart = 30_000;
    private const int RewindTime = 1500;
    private static readonly TimeSpan WarmUp = TimeSpan.FromSeconds(2);

    private static readonly Lazy<List<int>> Jumps = new(() =>
    {
        using var race = NewRace();
        return new LookAheadPlayer(race, LookAheadPlayer.cSkilled, Seed).Play();
    });

    public static double MinuteMilliseconds() => MedianOf(200, () => Measure.Milliseconds(PlayMinute));

    public static double MinuteBytes()
    {
        _ = Jumps.Value;
        PlayMinute();
        using var race = NewRace();
        return Measure.Bytes(() => race.Play(Jumps.Value));
    }

    public static double BackupMicroseconds()
    {
        using var race = NewRace();
        var map = race.aRoom.aMap;
        while (map.aPlatformList.Count < PlatformCount)
            map.Construct(map.aNextPlatformHeight + 1);
        // One backup is too short to time. The milliseconds for 1,000 backups equal the microseconds for one.
        return MedianOf(200, () => Measure.Milliseconds(() =>
        {
            for (int i = 0; i < 1000; i++)
                race.aRoom.Backup();
        }));
    }

    /// <summary>Time to restore a snapshot, simulate forward to the present and take the next snapshot.</summary>
    public static double RewindMilliseconds() => MedianOf(200, () =>
    {
        using var race = NewRace();
        race.Play(Jumps.Value, RewindStart);
        race.aRoom.Backup();
        race.Play(Jumps.Value, RewindStart + RewindTime);
        return Measure.Milliseconds(() =>
        {
            race.aRoom.LoadBackup();
            race.Play(Jumps.Value, RewindStart + RewindTime);
            race.aRoom.Backup();
        });
    });

    /// <summary>Plays a race and prints its statistics.</summary>
    public static int Play(int mapNo, int seed, int character, LookAheadPlayer.Skill skill)
    {
        using var race = NewRace(mapNo, seed, character);
        List<int> jumps = [];
        double time = Measure.Milliseconds(() => jumps = new LookAheadPlayer(race, skill, seed).Play());

        var player = race.aPlayer;
        Console.WriteLine($"""
            height   {player.aRecordHeight} m with {jumps.Count} jumps and {player.aItemUseCount} items
            combo    {player.aMaxComboCount} at best, broken {player.aMissComboCount} times
            skills   A {player.aSkillCounts[0]}, B {player.aSkillCounts[1]}
            end      {player.aGameOverState} after {race.aRoom.aSyncTime / 1000.0:0.0} s
            took     {time:0.0} ms
            """);
        return 0;
    }

    private static void PlayMinute()
    {
        using var race = NewRace();
        race.Play(Jumps.Value);
    }

    /// <summary>Creates a race and selects the balance number of its map.</summary>
    public static SoloRace NewRace(int mapNo = 1, int seed = Seed, int characterNo = 1001)
    {
        var map = VuzaMapSpecTable.get.FindSpec(mapNo) ?? throw new ArgumentException($"there is no map {mapNo}");
        SimHost.main.aBalanceNo = map.aBalanceNo;
        return new(map, seed, VuzaCharacter.NewIntance(characterNo));
    }

    /// <summary>Warms up, then returns the median of <paramref name="times"/> measurements.</summary>
    private static double MedianOf(int times, Func<double> measure)
    {
        _ = Jumps.Value;
        // Warm up for a fixed time, not a fixed count: the JIT optimises hot code in the background, which takes longer
        // on a busy machine.
        for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start) < WarmUp;)
            measure();
        return Enumerable.Range(0, times).Select(_ => measure()).Median();
    }
}
