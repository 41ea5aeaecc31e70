/*
 * Checks where Logger sends its lines and what its filter lets through. WriteOneOfEach makes the
 * same calls each time, so the tests can compare the console lines kept by the host with those of
 * a sink.
 */
namespace Climbrace.Game.Tests.Foundation;

public class LoggerTests
{
    private sealed class Sink : ILogger
    {
        public readonly List<string> Lines = [];

        public void Log(string pMessage) => Lines.Add($"log {pMessage}");
        public void LogWarning(string pMessage) => Lines.Add($"warning {pMessage}");
        public void LogError(string pMessage) => Lines.Add($"error {pMessage}");
    }

    /// <summary>
    /// The two pOnlyEditor lines are expected in neither output.
    /// </summary>
    private static void WriteOneOfEach()
    {
        Logger.Log("a");
        Logger.Log("only for the editor", pOnlyEditor: true);
        Logger.LogFormat("{0}{1}", "b", 1);
        Logger.LogWarning("c");
        Logger.LogWarning("only for the editor", pOnlyEditor: true);
        Logger.LogWarningFormat("d{0}", 2);
        Logger.LogError("e");
        Logger.LogErrorFormat("f{0}", 3);
        Logger.LogException(new TimeoutException("g"));
    }

    [Fact]
    public void LinesGoToTheConsoleUnlessASinkIsSet()
    {
        using var host = TestHost.Start();
        var sink = new Sink();

        WriteOneOfEach();
        // The sink replaces the console rather than adding to it, and setting null restores the
        // console.
        Logger.SetInstance(sink);
        WriteOneOfEach();
        Logger.SetInstance(null);
        Logger.Log("h");

        // ILogger has no method for exceptions, so they arrive as errors; the console marks them
        // with a prefix of their own.
        Assert.Equal(
            ["log a", "log b1", "warning c", "warning d2", "error e", "error f3", "error System.TimeoutException: g"],
            sink.Lines);
        Assert.Equal(
            ["a", "b1", "Warning: c", "Warning: d2", "Error: e", "Error: f3", "Exception: System.TimeoutException: g", "h"],
            host.Lines.Select(line => line.ToString()));
    }

    [Fact]
    public void WithoutTheDebugFlagTheFilterDropsEveryLine()
    {
        using var host = TestHost.Start();
        // Clearing Debug alone silences warnings, errors and exceptions too.
        Logger.aLogFilter = Logger.LogFilter.All & ~Logger.LogFilter.Debug;
        WriteOneOfEach();
        Assert.Empty(host.Lines);
    }
}
