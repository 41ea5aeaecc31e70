namespace Climbrace.Desktop.Tests;

public class ClickFilterTests
{
    [Theory]
    [InlineData(16, "100 100", 1)] // one click, reported twice in a frame
    [InlineData(16, "100 116", 1)] // and in two frames
    [InlineData(16, "100 100 164 164", 2)] // the next click counts again
    [InlineData(16, "100 148 196", 3)] // fast clicking
    [InlineData(70, "100 100", 2)] // two clicks during a long frame
    public void OnlyTheCopyOfAClickIsDropped(ulong frameTime, string readTimes, int expected)
    {
        const ulong millisecond = 1_000_000;
        var filter = new ClickFilter();
        int presses = 0;
        int releases = 0;
        foreach (string time in readTimes.Split(' '))
        {
            ulong read = ulong.Parse(time) * millisecond;
            ulong previousRead = read - frameTime * millisecond;
            presses += filter.Accepts(isPress: true, previousRead, read) ? 1 : 0;
            releases += filter.Accepts(isPress: false, previousRead, read) ? 1 : 0;
        }
        Assert.Equal((expected, expected), (presses, releases));
    }
}
