/*
 * Joins tag and message into one string before a single WriteLine call, so that the synchronized
 * writer keeps lines from several threads whole.
 */
namespace Climbrace.Toolkit;

/// <summary>Writes each line to a stream immediately, prefixed with its severity. Disposing closes the stream.</summary>
public sealed class StreamLogger(Stream pStream) : ILogger, IDisposable
{
    private const string cLogTag = "[Log] ";
    private const string cLogWarningTag = "[LogWarning] ";
    private const string cLogErrorTag = "[LogError] ";

    /// <summary>
    /// AutoFlush hands every line to the stream at once, so none waits in the writer's buffer if
    /// the program stops abruptly.
    /// </summary>
    private readonly TextWriter mStreamWriter = TextWriter.Synchronized(new StreamWriter(pStream) { AutoFlush = true });

    public void Log(string pMessage) => mStreamWriter.WriteLine(cLogTag + pMessage);
    public void LogWarning(string pMessage) => mStreamWriter.WriteLine(cLogWarningTag + pMessage);
    public void LogError(string pMessage) => mStreamWriter.WriteLine(cLogErrorTag + pMessage);

    public void Dispose() => mStreamWriter.Dispose();
}
