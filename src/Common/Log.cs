namespace Climbrace.Host;

public enum LogLevel { Info, Warning, Error, Exception }

/// <summary>One line of the host's console.</summary>
public readonly record struct LogLine(LogLevel Level, string Text)
{
    public override string ToString() => Level == LogLevel.Info ? Text : $"{Level}: {Text}";
}

/// <summary>The host's console. Any thread may write; without a <see cref="TestHost"/> the lines go to the terminal and are not kept.</summary>
public static class Log
{
    private static readonly Global<List<LogLine>?> Kept = new();

    internal static void Keep(List<LogLine> lines) => Kept.Value = lines;

    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warning(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text);
    public static void Exception(Exception fault) => Write(LogLevel.Exception, fault.ToString());

    private static void Write(LogLevel level, string text)
    {
        var line = new LogLine(level, text);
        if (Kept.Value is { } lines)
        {
            lock (lines)
                lines.Add(line);
            return;
        }
        (level >= LogLevel.Error ? Console.Error : Console.Out).WriteLine(line);
    }
}
