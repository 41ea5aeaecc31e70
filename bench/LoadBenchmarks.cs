using Climbrace.Game.App;
using Climbrace.Host;

namespace Climbrace.Bench;

/// <summary>Reading the data sheets at the start of the game: once and cold, as a player waits for it.</summary>
internal static class LoadBenchmarks
{
    private static readonly Lazy<double[]> Steps = new(() =>
        Array.ConvertAll(GamePatchManager.cDataTableJobs, job => Measure.Milliseconds(() => job.vOnLoadCSVDelegate())));

    public static double All() => Steps.Value.Sum();
    public static double Longest() => Steps.Value.Max();

    /// <summary>What a stage waits for when it asks for another balance number than the last one.</summary>
    public static double BalanceSwitch()
    {
        All();
        var game = new GameManager { vUserData = new() };
        Scenes.Place(new SceneObject("Game").With(game));
        return Measure.Milliseconds(() => game.LoadBalance(1));
    }
}
