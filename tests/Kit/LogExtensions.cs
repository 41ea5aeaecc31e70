namespace Climbrace.Kit;

public static class LogExtensions
{
    /// <summary>The warnings and errors. A normal start has none.</summary>
    public static IEnumerable<LogLine> Problems(this IEnumerable<LogLine> lines) =>
        lines.Where(line => line.Level >= LogSeverity.Warning);
}
