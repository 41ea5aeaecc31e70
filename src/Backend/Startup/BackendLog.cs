namespace Climbrace.Backend.Startup;

/// <summary>Writes each entry as a line to the log file and, if it is important enough, to standard error.</summary>
internal sealed class BackendLog : ILoggerFactory
{
    private const long MaxFileBytes = 4 << 20;

    private readonly Lock _writing = new();
    private readonly StreamWriter _file;
    private readonly LogLevel _terminalLevel;

    /// <summary>Opens the log file and appends to it.</summary>
    public BackendLog(string path, LogLevel terminalLevel)
    {
        // Without a buffer, a line that a full disk refuses is dropped. Otherwise it would fail all later ones.
        var file = LockedFile.Retry(path, () =>
            new FileStream(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.Read, bufferSize: 0));
        file.Seek(0, SeekOrigin.End);
        _file = new(file) { AutoFlush = true };
        _terminalLevel = terminalLevel;
    }

    public ILogger CreateLogger(string categoryName) => new CategoryLogger(this, categoryName switch
    {
        // The host logs a failed start with a stack trace, but the program reports that in one line.
        "Microsoft.Extensions.Hosting.Internal.Host" => LogLevel.Critical,

        // Below this level the framework logs every URL.
        _ when categoryName.StartsWith("Microsoft.", StringComparison.Ordinal) => LogLevel.Warning,
        _ => LogLevel.Information,
    });

    public void AddProvider(ILoggerProvider provider) => throw new NotSupportedException();

    public void Dispose() => _file.Dispose();

    private void Write(LogLevel level, string text)
    {
        string line = $"{DateTime.UtcNow:u} {level}: {text}";
        lock (_writing)
        {
            WriteToFile(line);
            if (level >= _terminalLevel)
                Console.Error.WriteLine(line);
        }
    }

    /// <summary>Never fails: the log is also written where exceptions are handled.</summary>
    private void WriteToFile(string line)
    {
        try
        {
            if (_file.BaseStream.Length >= MaxFileBytes)
                _file.BaseStream.SetLength(0); // begins again: clients can cause entries without limit
            _file.WriteLine(line);
        }
        catch (IOException)
        {
            // The disk is full.
        }
    }

    private sealed class CategoryLogger(BackendLog log, LogLevel minLevel) : ILogger
    {
        public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;

        public bool IsEnabled(LogLevel level) => level >= minLevel;

        public void Log<TState>(
            LogLevel level, EventId id, TState state, Exception? ex, Func<TState, Exception?, string> format)
        {
            if (IsEnabled(level))
                log.Write(level, ex is null ? format(state, null) : $"{format(state, ex)}\n{ex}");
        }
    }
}
