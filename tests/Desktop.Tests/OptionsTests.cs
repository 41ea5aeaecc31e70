/*
 * Checks how Options.Read turns the command line into settings, and that each invalid line throws
 * a FormatException whose message names the culprit.
 */
namespace Climbrace.Desktop.Tests;

public class OptionsTests
{
    [Fact]
    public void AllOptionsAreRead()
    {
        // The line is split at spaces, so no value here may contain one.
        const string line = "--size 720x1280 --account ann --server 127.0.0.1:38400 --scene Catalogue"
            + " --autoplay --headless --taps t --screenshots s --seconds 2.5 --verbose";
        var options = Options.Read(line.Split(' '))!;
        Assert.Equal(((720, 1280), "ann"), (options.Size, options.Account));
        Assert.Equal(new Uri("http://127.0.0.1:38400"), options.Server);
        Assert.Equal(("Catalogue", "t", "s", 2.5), (options.Scene, options.Taps, options.Screenshots, options.Seconds));
        Assert.True(options is { IsAutoplay: true, IsHeadless: true, IsVerbose: true });
    }

    /// <summary>
    /// The second text is a fragment of the message. With "--seconds --headless", the following
    /// option must not be taken as the value, so the error is a missing value and not a bad number.
    /// </summary>
    [Theory]
    [InlineData("--siz 720x1280", "'--siz'")]
    [InlineData("--size", "missing for option: '--size'")]
    [InlineData("--size 720", "--size is WIDTHxHEIGHT, such as 540x960, not 720")]
    [InlineData("--seconds --headless", "--seconds needs a value")]
    [InlineData("--seconds soon", "--seconds needs a number, not soon")]
    [InlineData("--server a:b:c", "--server is HOST:PORT, not a:b:c")]
    [InlineData("--account ../../etc", "--account takes letters, digits, - and _")]
    public void AnInvalidOptionIsNamed(string line, string message) =>
        Assert.Contains(message, Assert.Throws<FormatException>(() => Options.Read(line.Split(' '))).Message);
}
