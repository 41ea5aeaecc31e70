/*
 * A host collects what is logged after its start, with severity and text.
 */
namespace Climbrace.Host.Tests;

public class LogTests
{
    [Fact]
    public void ATestSeesWhatWasLoggedSinceItsHostStarted()
    {
        using var host = TestHost.Start();
        Log.Warning("careful");
        Assert.Equal([new LogLine(LogSeverity.Warning, "careful")], host.Lines);
    }
}
