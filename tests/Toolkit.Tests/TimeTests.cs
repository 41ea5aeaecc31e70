/*
 * Runs CountdownTimer and TimeScaleButton inside a TestHost, which supplies the frames and the
 * time both depend on. The timer tests read its label text, its remaining time and the number of
 * end calls. The button tests read the global HostTime.Scale after clicks, while a pointer is held
 * and after the object is deactivated.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class TimeTests
{
    [Theory]
    [InlineData(75, "1:15"), InlineData(9.47f, "09:47"), InlineData(60, "1:00"), InlineData(0, "00:00")]
    public void ACountdownShowsMinutesOrHundredths(float seconds, string text)
    {
        using var host = TestHost.Start();
        var timer = new CountdownTimer { vUILabel = Ui.Text("Label") };
        // From 60 seconds up the label shows minutes and seconds, so 75 gives 1:15; below that it
        // shows seconds and hundredths, so 9.47 gives 09:47.
        timer.SetCountdown(seconds);
        Assert.Equal(text, timer.vUILabel.Value.ToString());
    }

    [Fact]
    public void ACountdownEndsOnceHoweverOftenItIsStarted()
    {
        using var host = TestHost.Start();
        int ends = 0;
        var timer = new CountdownTimer { vStartTime = 1, aOnCountdownEndDelegate = () => ends++ };
        Scenes.Place(new SceneObject("Timer").With(timer));
        timer.StartCountdown(2);
        host.Run(seconds: 1.5);
        Assert.Equal(.5f, timer.aTimer, .02f);

        // Half a second is left, so the following second would end the countdown if the pause did
        // not hold it.
        timer.aIsPaused = true;
        host.Run(seconds: 1);
        Assert.Equal(0, ends);
        timer.aIsPaused = false;
        host.Run(seconds: 1);
        Assert.Equal((1, 0), (ends, timer.aTimer));

        timer.StartCountdown(5);
        timer.StopCountdown();
        host.Run(seconds: .1);
        // Stopping counts as an end too: the total rises from 1 to 2 though the 5 seconds have not
        // passed.
        Assert.Equal(2, ends);
    }

    [Fact]
    public void TheDebugButtonTogglesThePauseAndRestoresTheTimeScale()
    {
        using var host = TestHost.Start();
        var button = new TimeScaleButton { vButtonType = TimeScaleButton.ButtonType.OnClick, vTimeScale = 0 };
        Scenes.Place(Ui.Group("Pause").With(button));
        button.OnClick();
        Assert.Equal(0, HostTime.Scale);
        button.OnClick();
        button.vTimeScale = 4;
        button.OnClick();
        Assert.Equal(4, HostTime.Scale);
        button.Object.Active = false;
        Assert.Equal(1, HostTime.Scale);
    }

    [Fact]
    public void TheDebugButtonCanSpeedUpTheGameWhileItIsHeld()
    {
        using var host = TestHost.Start();
        var button = Ui.TouchArea("Fast", 100, 100).With(new TimeScaleButton { vTimeScale = 3 });
        Scenes.Place(Ui.Canvas("Canvas", button));
        host.Step();

        host.PointerDown(360, 640);
        host.Step();
        Assert.Equal(3, HostTime.Scale);
        host.PointerUp(360, 640);
        host.Step();
        Assert.Equal(1, HostTime.Scale);
    }
}
