using System.Text;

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
        Logger.SetInstance(sink);
        WriteOneOfEach();
        Logger.SetInstance(null);
        Logger.Log("h");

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
        Logger.aLogFilter = Logger.LogFilter.All & ~Logger.LogFilter.Debug;
        WriteOneOfEach();
        Assert.Empty(host.Lines);
    }

    [Fact]
    public void TheStreamLoggerFlushesEachLine()
    {
        using var host = TestHost.Start();
        var stream = new MemoryStream();
        using var sink = new StreamLogger(stream);
        Logger.SetInstance(sink);
        Logger.LogWarningFormat("a{0}", 5);
        Logger.LogError("b");
        Assert.Equal(
            ["[LogWarning] a5", "[LogError] b"],
            Encoding.UTF8.GetString(stream.ToArray()).Split(Environment.NewLine)[..^1]);
    }

    [Fact]
    public void TheOnScreenLoggerShowsTheLatestLinesUntilDestroyed()
    {
        using var host = TestHost.Start();
        var linePrefab = Templates.Of(static () => Ui.Text("Line"));
        var logger = new GUITextLogger { scrollLineCount = 3, guiTextPrefab = linePrefab };
        Scenes.Place(Ui.Group("Log").With(logger));
        host.Step();
        foreach (string line in (string[])["a", "b", "c", "d"])
            Logger.Log(line);
        host.Step();
        Assert.Equal(["d", "c", "b"], logger.Object.AllInChildren<Text>().Select(text => text.Value.ToString()));

        Scenes.Destroy(logger.Object);
        host.Step();
        Assert.Null(Logger.Inst);
        Assert.Equal(4, host.Lines.Count);
    }
}
