/*
 * Sends pointer events through a test host to the two touch components of the stage and checks
 * what they make of them. The charge area turns a press or a release into a jump, which the
 * recording protocol counts. The touch panel counts taps, puts a marker on each counted one and
 * swaps its prompt for the full sign at the limit.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class StageTouchTests
{
    [Theory]
    [InlineData("Touch", 1, 1)]
    [InlineData("Charge", 0, 1)]
    public void ATouchJumpsOnPressAndAChargeOnRelease(string scheme, int jumpsWhenDown, int jumpsWhenUp)
    {
        using var host = TestHost.Start();
        Sheets.SetConfig("GameInputType", scheme);
        var protocol = new RecordingProtocol();
        var stage = new Stage { vUi = new(), aVuzaProtocol = protocol };
        var area = new StageChargeArea { vStage = stage };
        Scenes.Place(Ui.Canvas("Canvas", Ui.TouchArea("ChargeArea", 720, 1280).With(area)));

        // This tap comes before protocol.Begin, so it must not reach the protocol as a jump.
        Tap();
        Assert.Equal(0, protocol.Jumps);

        protocol.Begin();
        // A tap during the tutorial pause must neither jump nor use up the first touch, which is
        // still unset afterwards.
        stage.aTutorialPause = true;
        Tap();
        stage.aTutorialPause = false;
        Assert.Equal(0, protocol.Jumps);
        Assert.False(area.GetFirstTouch());

        host.PointerDown(360, 900);
        host.Step();
        // The count is read between press and release to tell the schemes apart: Touch has 1 here
        // and gains nothing on release, while Charge goes from 0 to 1.
        Assert.Equal(jumpsWhenDown, protocol.Jumps);
        host.PointerUp(360, 900);
        host.Step();
        Assert.Equal(jumpsWhenUp, protocol.Jumps);
        Assert.True(area.GetFirstTouch());

        void Tap()
        {
            host.PointerDown(360, 900);
            host.Step();
            host.PointerUp(360, 900);
            host.Step();
        }
    }

    /// <summary>
    /// The count stops at the smaller of limit and markers: 7 taps with limit 10 and 5 markers give
    /// 5. That is still below the limit, so the panel does not show as full.
    /// </summary>
    [Theory]
    [InlineData(3, 5, 4, 3, true)]
    [InlineData(10, 5, 7, 5, false)]
    [InlineData(3, 5, 2, 2, false)]
    public void TapsAreCountedAndMarkedUpToTheLimit(int limit, int markers, int taps, int counted, bool isFull)
    {
        // The screen is three quarters of the 720 by 1280 panel, so a marker placed without
        // converting pixels to canvas units would miss its tap.
        using var host = TestHost.Start(540, 960);
        var panel = new StageTouchInput { vMaxInputCount = limit };
        Scenes.Place(Ui.Canvas("Canvas", Ui.TouchArea("Panel", 720, 1280,
            [
                .. panel.vTouchEffectRoots = Ui.Repeat(markers, i => Ui.Group($"Tap{i}").Transform),
                panel.vTouchPromptObject = Ui.Group("Prompt"), panel.vMaxTouchObject = Ui.Group("Max"),
                panel.vTouchAudioSource = new SceneObject("Sound").With(new AudioSource()),
            ]).With(panel)));

        for (int i = 0; i < taps; i++)
        {
            host.Tap(30 + 60 * i, 90);
        }

        Assert.Equal(counted, panel.aTouchCount);
        Assert.Equal(counted, panel.vTouchEffectRoots.Count(marker => marker.Object.Active));
        Assert.All(panel.vTouchEffectRoots.Take(counted).Index(),
            tap => Assert.Equal(new(30 + 60 * tap.Index, 90), host.PixelOf(tap.Item)));
        Assert.Equal((!isFull, isFull), (panel.vTouchPromptObject.Active, panel.vMaxTouchObject.Active));

        // Switching the panel off and on again must clear both the count and the markers.
        panel.Object.Active = false;
        panel.Object.Active = true;
        Assert.Equal(0, panel.aTouchCount);
        Assert.DoesNotContain(panel.vTouchEffectRoots, marker => marker.Object.Active);
    }
}
