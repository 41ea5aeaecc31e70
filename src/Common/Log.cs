namespace Climbrace.Common;

public enum LogSeverity { Info, Warning, Error, Exception }

public readonly record struct LogLine(LogSeverity Level, string Text)
{
    public override string ToString() => Level == LogSeverity.Info ? Text : $"{Level}: {Text}";
}

/// <summary>The process's log. Thread-safe; writes to the terminal unless a test captures it.</summary>
public static class Log
{
    private sealed class Settings
    {
        public bool IsVerbose;
    }

    private static readonly Global<Settings> Current = new(() => new());
    private static readonly Global<List<LogLine>?> Captured = new();

    /// <summary>Whether the terminal shows all lines, not only errors.</summary>
    public static bool IsVerbose { get => Current.Value.IsVerbose; set => Current.Value.IsVerbose = value; }

    /// <summary>Appends all further lines to the list instead of printing them.</summary>
    public static void Capture(List<LogLine> lines) => Captured.Value = lines;

    public static void Info(string text) => Write(LogSeverity.Info, text);
    public static void Warning(string text) => Write(LogSeverity.Warning, text);
    public static void Error(string text) => Write(LogSeverity.Error, text);
    public static void Exception(Exception ex) => Write(LogSeverity.Exception, ex.ToString());

    private static void Write(LogSeverity level, string text)
    {
        var line = new LogLine(level, text);
        if (Captured.Value is { } lines)
        {
            lock (lines)
                lines.Add(line);
            return;
        }
        if (level >= LogSeverity.Error)
            Console.Error.WriteLine(line);
        else if (IsVerbose)
            Console.WriteLine(line);
    }
}
