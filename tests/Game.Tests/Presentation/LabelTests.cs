/*
 * Checks that NumberAction counts a label from one number to another in a set time and calls back
 * once at the end. Stopping it early keeps the number reached and makes no call.
 */
namespace Climbrace.Game.Tests.Presentation;

public class LabelTests
{
    [Theory]
    [InlineData(1000, 1200, .25, "1,200")]
    [InlineData(0, 5000, .5, "5,000")]
    [InlineData(40, -5, .25, "0")]
    public void ANumberCountsToItsEndValue(int from, int to, double seconds, string shown)
    {
        using var host = TestHost.Start();
        var text = Ui.Text("Gold");
        var number = Scenes.Place(text.With(new NumberAction()));
        int ends = 0;
        number.Init(from, to, () => ends++);
        Assert.Equal($"{from:#,##0}", text.Value);

        host.Run(seconds - .05);
        Assert.Equal(0, ends);
        host.Run(.1);
        Assert.Equal((shown, 1), ($"{text.Value}", ends));

        // Halfway through a half-second count the value is near 500. Had it reached the end, the
        // text "1,000" would make int.Parse throw because of the comma.
        number.Init(0, 1_000, () => ends++);
        host.Run(.25);
        number.StopNumberAction();
        host.Run(1);
        Assert.InRange(int.Parse(text.Value), 400, 600);
        Assert.Equal(1, ends);
    }
}
