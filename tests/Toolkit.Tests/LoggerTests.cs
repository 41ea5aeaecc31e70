/*
 * Covers two log sinks: one writes prefixed lines to a stream, the other shows recent lines as
 * text objects in a scene. Both tests start their own host and log through the static Logger.
 */
using System.Text;

namespace Climbrace.Toolkit.Tests;

public sealed class LoggerTests
{
    [Fact]
    public void TheStreamLoggerFlushesEachLine()
    {
        using var host = TestHost.Start();
        var stream = new MemoryStream();
        using var sink = new StreamLogger(stream);
        Logger.SetInstance(sink);
        Logger.LogWarningFormat("a{0}", 5);
        Logger.LogError("b");
        // The stream is read while the sink is still open, so unflushed text would be missing. The
        // range drops the empty piece after the final newline.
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
        // Destruction takes effect in this step, after which the logger has unregistered itself.
        host.Step();
        Assert.Null(Logger.Inst);
        Assert.Equal(4, host.Lines.Count);
    }
}
