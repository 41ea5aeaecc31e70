using Climbrace.Game.App;
using Climbrace.Host;

namespace Climbrace.Bench;

/// <summary>
/// The time to load the data sheets at start-up, measured once and without warm-up, as a player sees it.
/// </summary>
internal static class LoadBenchmarks
{
    private static readonly Lazy<double[]> Steps = new(() =>
        Array.ConvertAll(GamePatchManager.cDataTableJobs, job => Measure.Milliseconds(() => job.vOnLoadCSVDelegate())));

    public static double TotalMilliseconds() => Steps.Value.Sum();
    public static double LongestStepMilliseconds() => Steps.Value.Max();

    /// <summary>Time in ms to reload the tables when a stage uses a different balance number than the last one.</summary>
    public static double BalanceSwitch()
    {
        TotalMilliseconds();
        var game = Scenes.Place(AppTemplates.GameManager());
        return Measure.Milliseconds(() => game.LoadBalance(1));
    }
}
