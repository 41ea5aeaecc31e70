namespace Climbrace.Desktop.Tests;

public class OptionsTests
{
    [Fact]
    public void AllOptionsAreRead()
    {
        const string line = "--size 720x1280 --account ann --server 127.0.0.1:38400 --room 7 --map 2 --scene Catalogue"
            + " --autoplay --headless --taps t --screenshots s --seconds 2.5";
        var options = Options.Read(line.Split(' '));
        Assert.Equal((720, 1280, "ann", new Uri("http://127.0.0.1:38400")), (options.Width, options.Height, options.Account, options.Server));
        Assert.Equal(("7", 2, "Catalogue", "t", "s", 2.5), (options.Room, options.Map, options.Scene, options.Taps, options.Screenshots, options.Seconds));
        Assert.True(options is { IsAutoplay: true, IsHeadless: true, WantsHelp: false });
    }

    [Theory]
    [InlineData("--siz 720x1280", "unknown option --siz")]
    [InlineData("--size", "--size needs a value")]
    [InlineData("--size 720", "--size is WIDTHxHEIGHT, such as 540x960, not 720")]
    [InlineData("--seconds --headless", "--seconds needs a value")]
    [InlineData("--seconds soon", "--seconds needs a number, not soon")]
    [InlineData("--server a:b:c", "--server is HOST:PORT, not a:b:c")]
    [InlineData("--training 3", "--training is 0, 1 or 2, not 3")]
    [InlineData("--training 1 --autoplay", "--training needs a player, and no room")]
    [InlineData("--room 5", "--room and --map go together")]
    [InlineData("--account ../../etc", "--account takes letters, digits, - and _")]
    public void AWrongOneIsNamed(string line, string message) =>
        Assert.Equal(message, Assert.Throws<FormatException>(() => Options.Read(line.Split(' '))).Message);
}
