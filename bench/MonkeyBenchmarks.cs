using Climbrace.Kit.Monkey;

namespace Climbrace.Bench;

internal static class MonkeyBenchmarks
{
    /// <summary>Number of failed sessions in a short run with each kind of account.</summary>
    public static double Failures() => Play(firstSeed: 1, lastSeed: 4, moves: 150, TextWriter.Null);

    /// <summary>Plays a session for each seed and returns how many failed. Failures go to the error stream.</summary>
    public static int Play(int firstSeed, int lastSeed, int moves, TextWriter progress)
    {
        int failures = 0;
        for (int seed = firstSeed; seed <= lastSeed; seed++)
        {
            try
            {
                var report = MonkeySession.Play(seed, moves);
                progress.WriteLine($"Seed {seed} passed: {report.GameTime.TotalSeconds:0} s of play, "
                    + $"{report.Requests} requests, {report.Matches} matches, {report.Gold} gold");
            }
            catch (InvalidOperationException ex)
            {
                failures++;
                Console.Error.WriteLine($"{ex.Message}\n{ex.GetBaseException().StackTrace}");
            }
        }
        return failures;
    }
}
