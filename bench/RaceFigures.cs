/*
 * Measures the time and allocation of simulated races, and plays a single race from command-line
 * options. The measurements replay one jump list, which a look-ahead player finds on first use;
 * each of them forces or reads that list before its timed part, so the search stays out of the
 * figures. NewRace builds the races and sets the balance number on the shared SimHost. Timed runs
 * go through Median, which takes TimeSpans and returns milliseconds.
 */
using System.Diagnostics;
using Climbrace.Game.Data;
using Climbrace.Game.Match.Sim;

namespace Climbrace.Bench;

/// <summary>The simulation: a whole minute of it with skills and items, and what a late event costs in the middle of a race.</summary>
internal static class RaceFigures
{
    private const int Seed = 5;
    private const int PlatformCount = 300;
    private const int RewindStart = 30_000;
    private const int RewindTime = 1500;

    /// <summary>
    /// Found for the defaults of NewRace (map 1, seed 5, character 1001), so replay these jumps
    /// only in races made with the same values.
    /// </summary>
    private static readonly Lazy<List<int>> Jumps = new(() =>
    {
        using var race = NewRace();
        return new LookAheadPlayer(race, LookAheadPlayer.cSkilled, Seed).Play();
    });

    public static double MinuteMilliseconds() => Median(200, () =>
    {
        long start = Stopwatch.GetTimestamp();
        PlayMinute();
        return Stopwatch.GetElapsedTime(start);
    });

    public static double MinuteBytes()
    {
        _ = Jumps.Value;
        PlayMinute();
        // The counter covers this thread only and does not fall when garbage is collected. The
        // difference therefore includes creating and disposing the race, but not the first-run
        // costs that the call above has absorbed.
        long before = GC.GetAllocatedBytesForCurrentThread();
        PlayMinute();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    public static double BackupMicroseconds()
    {
        using var race = NewRace();
        var map = race.aRoom.aMap;
        // Ends only because Construct adds platforms when it is asked for a height above the next
        // one.
        while (map.aPlatformList.Count < PlatformCount)
            map.Construct(map.aNextPlatformHeight + 1);
        // Milliseconds to microseconds: a median of 0.02 ms comes out as 20.
        return 1000 * Median(2000, () =>
        {
            long start = Stopwatch.GetTimestamp();
            race.aRoom.Backup();
            return Stopwatch.GetElapsedTime(start);
        });
    }

    /// <summary>Back to the snapshot, forward to where the room was, and the next snapshot.</summary>
    public static double RewindMilliseconds() => Median(200, () =>
    {
        using var race = NewRace();
        // Untimed: the race runs to 30,000, is saved, and goes on to 31,500. The timed part then
        // goes back and simulates the same 1,500 again.
        race.Play(Jumps.Value, RewindStart);
        race.aRoom.Backup();
        race.Play(Jumps.Value, RewindStart + RewindTime);

        long start = Stopwatch.GetTimestamp();
        race.aRoom.LoadBackup();
        race.Play(Jumps.Value, RewindStart + RewindTime);
        race.aRoom.Backup();
        return Stopwatch.GetElapsedTime(start);
    });

    /// <summary>Plays a race and tells how it went.</summary>
    public static int Play(string[] args)
    {
        // "--seed 7 --map 2" gives two pairs. A name without a value becomes its own value, so a
        // lone "--seed" fails in int.Parse; a repeated name throws here.
        var options = args.Chunk(2).ToDictionary(pair => pair[0], pair => pair[^1]);
        int seed = Number("--seed", Seed);
        var skill = options.GetValueOrDefault("--skill", "skilled") == "casual" ? LookAheadPlayer.cCasual : LookAheadPlayer.cSkilled;
        using var race = NewRace(Number("--map", 1), seed, Number("--character", 1001));

        // Includes the player's search, so it does not compare with MinuteMilliseconds.
        long start = Stopwatch.GetTimestamp();
        var jumps = new LookAheadPlayer(race, skill, seed).Play();
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

        var player = race.aPlayer;
        Console.WriteLine($"""
            height   {player.aRecordHeight} m with {jumps.Count} jumps and {player.aItemUseCount} items
            combo    {player.aMaxComboCount} at best, broken {player.aMissComboCount} times
            skills   A {player.aSkillCounts[0]}, B {player.aSkillCounts[1]}
            end      {player.aGameOverState} after {race.aRoom.aSyncTime / 1000.0:0.0} s
            took     {time:0.0} ms
            """);
        return 0;

        int Number(string name, int other) => options.TryGetValue(name, out string? text) ? int.Parse(text) : other;
    }

    private static void PlayMinute()
    {
        using var race = NewRace();
        race.Play(Jumps.Value);
    }

    private static SoloRace NewRace(int mapNo = 1, int seed = Seed, int characterNo = 1001)
    {
        var map = VuzaMapSpecTable.get.FindSpec(mapNo) ?? throw new ArgumentException($"there is no map {mapNo}");
        var character = VuzaCharacterSpecTable.get.FindSpec(characterNo) ?? throw new ArgumentException($"there is no character {characterNo}");
        // Set after both lookups, so an unknown map or character throws before this shared value
        // changes.
        SimHost.main.aBalanceNo = map.aBalanceNo;
        return new(map, seed, VuzaCharacter.NewIntance(character));
    }

    /// <summary>
    /// Needs at least one run. Warms up with as many runs as it measures; for an even count it
    /// takes the upper middle value, so 200 runs give index 100.
    /// </summary>
    private static double Median(int times, Func<TimeSpan> measure)
    {
        _ = Jumps.Value;
        for (int warmUp = times; warmUp > 0; warmUp--)
            measure();
        double[] results = [.. Enumerable.Range(0, times).Select(_ => measure().TotalMilliseconds).Order()];
        return results[times / 2];
    }
}
