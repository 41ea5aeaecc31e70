/*
 * Passes what the backend logs through the Microsoft logging interfaces into the caller's list.
 * One object is both the factory and every logger it hands out, so the lines of all categories
 * share that list in call order.
 */
using Microsoft.Extensions.Logging;
using ILogger = Microsoft.Extensions.Logging.ILogger;

namespace Climbrace.Kit;

/// <summary>Collects what the backend's core logs, apart from info lines.</summary>
internal sealed class BackendLog(List<LogLine> lines) : ILoggerFactory, ILogger
{
    public ILogger CreateLogger(string categoryName) => this;

    public bool IsEnabled(LogLevel level) => level >= LogLevel.Warning;

    public void Log<TState>(
        LogLevel level, EventId eventId, TState state, Exception? ex, Func<TState, Exception?, string> format)
    {
        // Critical becomes Error too. Without an exception, the text ends in a space.
        if (IsEnabled(level))
            lines.Add(new(level == LogLevel.Warning ? LogSeverity.Warning : LogSeverity.Error, $"{format(state, ex)} {ex}"));
    }

    public IDisposable? BeginScope<TState>(TState state)
        where TState : notnull => null;

    public void AddProvider(ILoggerProvider provider) => throw new NotSupportedException();

    public void Dispose()
    {
    }
}
