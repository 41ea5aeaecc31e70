namespace Climbrace.Kit;

public static class LogExtensions
{
    // The wrappers of outside services trace their normal work at warning level.
    private static readonly string[] RoutineWarnings =
        ["ad network", "UpdateAchievementWinCount", "_DownloadDodoRuvaInfo()", "Organic Install"];

    /// <summary>The errors, and the warnings that do not belong to a normal start.</summary>
    public static IEnumerable<LogLine> Problems(this IEnumerable<LogLine> lines) => lines.Where(line =>
        line.Level > LogSeverity.Warning
        || (line.Level == LogSeverity.Warning && !RoutineWarnings.Any(line.Text.Contains)));
}
