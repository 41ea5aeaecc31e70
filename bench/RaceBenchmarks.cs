using System.Diagnostics;
using Climbrace.Rules.Data;
using Climbrace.Rules.Sim;

namespace Climbrace.Bench;

/// <summary>The simulation: a whole minute of it with skills and items, and what a late event costs in the middle of a race.</summary>
internal static class RaceBenchmarks
{
    private const int Seed = 5;
    private const int PlatformCount = 300;
    private const int RewindStart = 30_000;
    private const int RewindTime = 1500;
    private static readonly TimeSpan WarmUp = TimeSpan.FromSeconds(2);

    private static readonly Lazy<List<int>> Jumps = new(() =>
    {
        using var race = NewRace();
        return new LookAheadPlayer(race, LookAheadPlayer.cSkilled, Seed).Play();
    });

    public static double MinuteMilliseconds() => Repeat(200, () => Measure.Milliseconds(PlayMinute));

    public static double MinuteBytes()
    {
        _ = Jumps.Value;
        PlayMinute();
        return Measure.Bytes(PlayMinute);
    }

    public static double BackupMicroseconds()
    {
        using var race = NewRace();
        var map = race.aRoom.aMap;
        while (map.aPlatformList.Count < PlatformCount)
            map.Construct(map.aNextPlatformHeight + 1);
        // One alone is too short for the clock. The milliseconds of a thousand are the microseconds of one.
        return Repeat(200, () => Measure.Milliseconds(() =>
        {
            for (int i = 0; i < 1000; i++)
                race.aRoom.Backup();
        }));
    }

    /// <summary>Back to the snapshot, forward to where the room was, and the next snapshot.</summary>
    public static double RewindMilliseconds() => Repeat(200, () =>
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

    /// <summary>Plays a race and tells how it went.</summary>
    public static int Play(BenchOptions choices)
    {
        int seed = choices.Number("--seed", Seed);
        var skill = choices.Text("--skill", "skilled") == "casual" ? LookAheadPlayer.cCasual : LookAheadPlayer.cSkilled;
        using var race = NewRace(choices.Number("--map", 1), seed, choices.Number("--character", 1001));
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

    /// <summary>With the balance of its map.</summary>
    public static SoloRace NewRace(int mapNo = 1, int seed = Seed, int characterNo = 1001)
    {
        var map = VuzaMapSpecTable.get.FindSpec(mapNo) ?? throw new ArgumentException($"there is no map {mapNo}");
        SimHost.main.aBalanceNo = map.aBalanceNo;
        return new(map, seed, VuzaCharacter.NewIntance(characterNo));
    }

    /// <summary>The middle one of so many.</summary>
    private static double Repeat(int times, Func<double> measure)
    {
        _ = Jumps.Value;
        // By time and not by number: the runtime takes a while to replace its first, slow code, and longer on a busy machine.
        for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start) < WarmUp;)
            measure();
        return Enumerable.Range(0, times).Select(_ => measure()).Median();
    }
}
