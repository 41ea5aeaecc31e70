/*
 * Filters log calls and forwards them to one sink. Each public log method asks CheckFilter first,
 * then writes to aSink, which is the sink given to SetInstance or else the host console. Filter
 * and sink live together in one Settings object and are read again on each call, so a change takes
 * effect from the next line.
 */
namespace Climbrace.Rules.Foundation;

/// <summary>The game's log, callable from any thread. Without a sink, lines go to the console.</summary>
public static class Logger
{
    /// <summary>
    /// CheckFilter tests only Debug, so a filter of Error alone (4) writes nothing, while All (255)
    /// includes Debug and writes every level.
    /// </summary>
    [Flags]
    public enum LogFilter { Debug = 1, Warning = 2, Error = 4, Exception = 8, All = 255 }

    private sealed class Settings
    {
        public LogFilter Filter = LogFilter.All;
        public ILogger? Sink;
    }

    private sealed class HostConsole : ILogger
    {
        /// <summary>
        /// Common.Log needs its qualifier, because plain Log means this method here.
        /// </summary>
        public void Log(string pMessage) => Common.Log.Info(pMessage);
        public void LogWarning(string pMessage) => Common.Log.Warning(pMessage);
        public void LogError(string pMessage) => Common.Log.Error(pMessage);
    }

    private static readonly HostConsole cHostConsole = new();

    private static readonly Global<Settings> sSettings = new(() => new());

    public static LogFilter aLogFilter { get => sSettings.Value.Filter; set => sSettings.Value.Filter = value; }

    public static ILogger? Inst => sSettings.Value.Sink;

    /// <summary>
    /// Must be typed as ILogger: HostConsole gets the Format methods from the interface's defaults,
    /// which can be called only through the interface.
    /// </summary>
    private static ILogger aSink => Inst ?? cHostConsole;

    /// <summary>Sets the sink. Null restores console output.</summary>
    public static void SetInstance(ILogger? pLogger) => sSettings.Value.Sink = pLogger;

    /// <summary>
    /// Whether a line is written. The Debug flag controls all levels. Editor-only lines are always dropped, because
    /// there is no editor.
    /// </summary>
    public static bool CheckFilter(bool pOnlyEditor) => aLogFilter.HasFlag(LogFilter.Debug) && !pOnlyEditor;

    public static void Log(object? pMessage, bool pOnlyEditor = false)
    {
        // The text is built after the check, so a dropped message never has its ToString called.
        // Null becomes an empty line.
        if (CheckFilter(pOnlyEditor))
            aSink.Log($"{pMessage}");
    }

    public static void LogFormat(string pFormat, params object?[] pArgs)
    {
        if (CheckFilter(pOnlyEditor: false))
            aSink.LogFormat(pFormat, pArgs);
    }

    public static void LogWarning(object? pMessage, bool pOnlyEditor = false)
    {
        if (CheckFilter(pOnlyEditor))
            aSink.LogWarning($"{pMessage}");
    }

    public static void LogWarningFormat(string pFormat, params object?[] pArgs)
    {
        if (CheckFilter(pOnlyEditor: false))
            aSink.LogWarningFormat(pFormat, pArgs);
    }

    public static void LogError(object? pMessage)
    {
        if (CheckFilter(pOnlyEditor: false))
            aSink.LogError($"{pMessage}");
    }

    public static void LogErrorFormat(string pFormat, params object?[] pArgs)
    {
        if (CheckFilter(pOnlyEditor: false))
            aSink.LogErrorFormat(pFormat, pArgs);
    }

    public static void LogException(Exception pException)
    {
        if (!CheckFilter(pOnlyEditor: false))
            return;
        // A sink has no method for exceptions, so it gets the text as an error; the console
        // receives the exception object itself.
        if (Inst is { } sink)
            sink.LogError($"{pException}");
        else
            Common.Log.Exception(pException);
    }
}
