namespace Climbrace.Host.Tests;

public class LogTests
{
    [Fact]
    public void ATestSeesWhatWasLoggedSinceItsHostStarted()
    {
        using var host = TestHost.Start();
        Log.Warning("careful");
        Assert.Equal([new LogLine(LogLevel.Warning, "careful")], host.Lines);
    }
}
