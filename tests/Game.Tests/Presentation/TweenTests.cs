/*
 * Runs tweens, a popup and a background in host time and compares their values with ones worked
 * out beforehand. Place puts an alpha tween on a fresh panel, where it starts by itself. Unless a
 * test sets otherwise, it ends at 1 after one second, so run times read directly as progress.
 * Tests that call Play with no duration, or Sample, need no frames.
 */
using static Climbrace.Game.Presentation.UGUITweener;

namespace Climbrace.Game.Tests.Presentation;

public class TweenTests
{
    private static UGUITweenAlpha Place(UGUITweenAlpha tween) => Scenes.Place(Ui.Group("Panel").With(tween));

    [Fact]
    public void ATweenPlaysBothWaysAndCallsItsFinishedHandlers()
    {
        using var host = TestHost.Start();
        var tween = Place(new() { from = 0 });
        int ends = 0, first = 0;
        tween.AddOnFinished(() => ends++);
        // The one-shot handler sees the forward end only, so first stays 1 when the reverse run
        // raises ends to 2.
        tween.AddOnFinished(() => first++, pIsOneShot: true);
        host.Run(.51);
        Assert.Equal(.5, tween.value, .02);
        host.Run(.6);
        Assert.Equal((1, false, 1, 1), (tween.value, tween.Enabled, ends, first));

        tween.PlayReverse();
        host.Run(1.1);
        Assert.Equal((0, 2, 1), (tween.value, ends, first));
        // The beginning depends on the direction: after a reverse run it is the far end, 1.
        tween.ResetToBeginning();
        Assert.Equal(1, tween.value);
    }

    [Fact]
    public void AHandlerThatRemovesItselfAndALaterOneDoesNotSkipTheNext()
    {
        using var host = TestHost.Start();
        // With no duration, each Play finishes and calls the handlers before it returns.
        var tween = Place(new() { duration = 0 });
        string calls = "";
        tween.AddOnFinished(First);
        tween.AddOnFinished(() => calls += "b");
        tween.AddOnFinished(Last);

        tween.Play();
        tween.Play();

        // The first pass gives a and b, because First removes itself and Last before Last's turn;
        // the second gives only b. Walking the changing list by index would move the b handler
        // into First's slot and skip it.
        Assert.Equal("abb", calls);

        void First()
        {
            calls += "a";
            tween.RemoveOnFinished(First);
            tween.RemoveOnFinished(Last);
        }

        void Last() => calls += "c";
    }

    [Fact]
    public void TogglingARunningTweenTurnsItBack()
    {
        using var host = TestHost.Start();
        var tween = Place(new() { from = 0 });
        int ends = 0;
        tween.AddOnFinished(() => ends += 10);
        // SetOnFinished replaces the handler that adds 10, so ends counts in ones.
        tween.SetOnFinished(() => ends++);
        host.Run(.6);

        // From .6, running back for .3 seconds leaves .3, and the next .5 reaches 0. Only that end
        // is reported, as the forward one was never reached.
        tween.Toggle();
        host.Run(.3);
        Assert.Equal((.3, Direction.Reverse), (Math.Round(tween.tweenFactor, 1), tween.direction));

        host.Run(.5);
        Assert.Equal((0, false, 1), (tween.value, tween.Enabled, ends));
    }

    [Theory]
    [InlineData(Style.Once, 1)]
    [InlineData(Style.Loop, .5)]
    [InlineData(Style.PingPong, .5)]
    public void TheStyleDecidesWhatHappensAfterOnePass(Style style, float after)
    {
        using var host = TestHost.Start();
        var tween = Place(new() { from = 0, style = style });
        // Loop makes three whole passes and stands at .51 of the fourth. PingPong goes up, down,
        // then halfway up again, so it also reads about .5.
        host.Run(style == Style.Loop ? 3.51 : 2.51);
        Assert.Equal(after, tween.value, .03);
        Assert.Equal(style != Style.Once, tween.Enabled);
    }

    [Fact]
    public void ADelayInGameTimeWaitsWhileTheGameIsPaused()
    {
        using var host = TestHost.Start();
        var tween = Place(new() { from = 0, delay = .5f, duration = 0, ignoreTimeScale = false });
        // Scaled time stands still here, so these 2 seconds use up none of the .5 delay.
        HostTime.Scale = 0;
        host.Run(2);
        HostTime.Scale = 1;
        host.Run(.4);
        // Only .4 of the delay has gone, so the panel must not show the from value yet. A missing
        // CanvasGroup means full alpha.
        Assert.Equal(1, tween.Object.Get<CanvasGroup>()?.Alpha ?? 1);
        Assert.True(tween.Enabled);
        host.Run(.2);
        Assert.Equal((1, false), (tween.value, tween.Enabled));
    }

    /// <summary>
    /// EaseIn at .5 is 1 - sin(45°) = .29289, and steeper squares that to .08579. EaseOut mirrors
    /// it: 1 - .08579 = .91421. EaseInOut at .25 is .25 - 1 / 2π = .09085. The four BounceIn points
    /// fall in four successive arcs of the curve, and BounceOut at .7 is 1 minus BounceIn at .3.
    /// </summary>
    [Theory]
    [InlineData(Method.Linear, false, .3, .3)]
    [InlineData(Method.EaseIn, false, .5, .29289)]
    [InlineData(Method.EaseIn, true, .5, .08579)]
    [InlineData(Method.EaseOut, false, .5, .70711)]
    [InlineData(Method.EaseOut, true, .5, .91421)]
    [InlineData(Method.EaseInOut, false, .25, .09085)]
    [InlineData(Method.EaseInOut, true, .5, .5)]
    [InlineData(Method.BounceIn, false, .3, .681165)]
    [InlineData(Method.BounceIn, false, .5, .765625)]
    [InlineData(Method.BounceIn, false, .8, .94)]
    [InlineData(Method.BounceIn, false, .95, .984531)]
    [InlineData(Method.BounceOut, false, .7, .318835)]
    public void EasingMethodsShapeTheFactor(Method method, bool isSteeper, float at, float value)
    {
        using var host = TestHost.Start();
        var tween = Place(new() { from = 0, method = method, steeperCurves = isSteeper });
        tween.Sample(at, pIsFinished: false);
        Assert.Equal(value, tween.value, .0001);
    }

    [Fact]
    public void APopupSpringsUpEachTimeItIsShown()
    {
        using var host = TestHost.Start();
        var popup = Scenes.Place(Ui.Group("Popup").Scaled(2).With(new PopUpObject()));
        // The second round proves that a new showing starts small again and still aims for 2, the
        // scale set at the start.
        for (int shows = 0; shows < 2; shows++)
        {
            Assert.Equal(.05, popup.Transform.LocalScale.X, .001);
            host.Run(.15 + 1 / 60.0);
            Assert.Equal(1.8, popup.Transform.LocalScale.X, .1);
            host.Run(.08);
            // The popup overshoots its resting scale before it settles.
            Assert.InRange(popup.Transform.LocalScale.X, 2.05, 2.15);
            host.Run(.1);
            Assert.Equal(2, popup.Transform.LocalScale.X);
            popup.Object.Active = false;
            popup.Object.Active = true;
        }
    }

    [Fact]
    public void ABackgroundCoversATallWindowFromItsFirstFrame()
    {
        using var host = TestHost.Start(720, 1600);
        var background = Ui.Background("Background", "LobbyStage/panorama");
        Scenes.Place(Ui.Canvas("Canvas", background));
        // No frame is run before this check. The background must reach the window's full 1600 and
        // may exceed it by at most one unit.
        Assert.InRange(background.Transform.LocalScale.Y * background.Size.Y, 1600, 1601);
    }
}
