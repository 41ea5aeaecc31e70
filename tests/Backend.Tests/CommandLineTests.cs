/*
 * Checks how BackendCommand turns a command line into options. Wrong lines are only parsed, and
 * the first error must name the offending option; a correct line is parsed and then read into an
 * options object.
 */
using System.Net;
using Climbrace.Backend.Startup;

namespace Climbrace.Backend.Tests;

public class CommandLineTests
{
    /// <summary>
    /// 65535 is a valid port number in itself, yet it must be refused here.
    /// </summary>
    [Theory]
    [InlineData("--port", "--port")]
    [InlineData("--port x", "--port")]
    [InlineData("--port 65535", "--port")]
    [InlineData("--listen ::1", "--listen")]
    [InlineData("--clock tomorrow", "--clock")]
    [InlineData("--cut-for NaN", "--cut-for")]
    [InlineData("--latency 20-10", "--latency")]
    [InlineData("--nothing 1", "--nothing")]
    public void AWrongOptionIsNamed(string line, string option) =>
        Assert.Contains(option, new BackendCommand().Parse(line).Errors[0].Message);

    [Fact]
    public void OptionsAreRead()
    {
        var command = new BackendCommand();

        var options = command.Read(command.Parse(
            "--listen 0.0.0.0 --clock 2026-03-02T10:00:00+09:00 --room r1 --map 2 --accounts A,B --cheats "
            + "--latency 0-1500 --cut-after 20 --cut-for .5"));

        // The line has no --port, so 38400 is the default.
        Assert.Equal((38400, IPAddress.Any), (options.Port, options.Listen));
        // 10:00 at +09:00 is stored as 01:00 UTC.
        Assert.Equal(new DateTime(2026, 3, 2, 1, 0, 0), options.Settings.Clock);
        Assert.Equal(("r1", 2, "A B"), (options.Room, options.Map, string.Join(' ', options.Accounts)));
        Assert.Equal((true, false), (options.Settings.AllowsCheats, options.Settings.AllowsTestRoutes));
        // The range is given in milliseconds: 0-1500 becomes 0 to 1.5 seconds.
        Assert.Equal((TimeSpan.Zero, TimeSpan.FromSeconds(1.5)), options.Faults.Latency);
        Assert.Equal((20, .5), (options.Faults.CutAfter.TotalSeconds, options.Faults.CutFor.TotalSeconds));
    }
}
