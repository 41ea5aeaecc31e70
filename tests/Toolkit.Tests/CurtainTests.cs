/*
 * Checks the curtain of the stick demo: two-way sliding panels that close, wait and open again,
 * blocking input meanwhile. Tests start it by a tap or by running its scroll routine, then sample
 * position, alpha and sounds at chosen moments. The moments build on each other, so changing one
 * run time shifts the later checks.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class CurtainTests() : DemoFixture(StickDemo.cScene)
{
    private static FadingObjectManager Curtain => Find<FadingObjectManager>("Curtain");
    private static FadingObject Left => Curtain.vFadingObjects[0];
    /// <summary>
    /// The panel rests at -540 when open and at -180 when shut, a travel of 360.
    /// </summary>
    private static float LeftX => Left.Transform.LocalPosition.X;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ItSlidesShutBouncesWaitsAndOpensOnRealTime(bool isGamePaused)
    {
        // The same timings must hold with the game paused, which shows that the curtain ignores
        // game time.
        TimeUtil.get.PauseTime(isGamePaused);
        var crown = Find<Image>("Crown");
        Assert.Equal((false, false), (Left.Object.Active, crown.Object.Active));

        Tap("Close curtain");
        Host.Run(7 / 60.0);
        // After 7/60 second the slide has covered .4 of its travel, -540 + 144 = -396, and the
        // crown's alpha has reached the same fraction.
        Assert.Equal(-540 + 360 * .4f, LeftX, 1f);
        Assert.Equal(.4f, crown.Alpha, .01f);
        Host.Run(.2);
        // The panel has bounced back 24 units from its shut position.
        Assert.Equal(-180 - 24, LeftX, 3f);
        Host.Run(.9);
        Assert.Equal((-180, 1), (LeftX, crown.Alpha));
        Assert.Equal(["FX_POPUP_CLOSE"], CurtainSounds());

        Host.Run(.9);
        Assert.InRange(LeftX, -420, -300);
        Host.Run(.6);
        Assert.Equal((true, false, -540), (Curtain.aIsOpen, Curtain.aIsScrolling, LeftX));
        Assert.Equal((false, false), (Left.Object.Active, crown.Object.Active));
        Assert.Equal(["FX_POPUP_CLOSE", "FX_POPUP_OPEN"], CurtainSounds());

        IEnumerable<string> CurtainSounds() =>
            Host.Sounds.Where(sound => sound.Source == "Curtain").Select(sound => Path.GetFileName(sound.Clip));
    }

    [Fact]
    public void InputIsBlockedUntilItIsFullyOpenAgain()
    {
        var stick = Find<VirtualStick>("Stick");
        Tap("Close curtain");
        // About 2.3 seconds in, the panels are still opening, so the tap must change nothing. Half
        // a second later the same tap works.
        Host.Run(2.3);
        Tap("Floating");
        Assert.True(stick.vIsStaticPosition);

        Host.Run(.5);
        Tap("Floating");
        Assert.False(stick.vIsStaticPosition);
    }

    [Fact]
    public void ARequestToCloseDuringTheOpeningEndsWithClosedPanels()
    {
        Tap("Close curtain");
        Host.Run(2);

        var closing = Curtain.Run(Curtain.ScrollObjects(pWantToOpen: false));
        Host.RunUntil(() => closing.IsDone, seconds: 2);

        Assert.Equal((false, -180), (Curtain.aIsOpen, LeftX));
        // A request for the state already reached finishes at once, without waiting for a frame.
        Assert.True(Curtain.Run(Curtain.ScrollObjects(pWantToOpen: false)).IsDone);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ItCanOpenByAnAnimationAtTheStart(bool isSuppressed)
    {
        var (whenOpen, whenClosed) = (new SceneObject("WhenOpen"), new SceneObject("WhenClosed"));
        var panel = new SceneObject("Panel")
            .With(new FadingObject { vOpenLinkObjects = [whenOpen], vCloseLinkObjects = [whenClosed] });
        Scenes.Place(new SceneObject("Other", panel).With(new FadingObjectManager
        {
            vFadingObjects = [panel],
            vCollider = Ui.TouchArea("Blocker", 1, 1),
            vOpenAtStart = true,
            vScrollAtStart = true,
            vDoNotScrollAtApplicationStart = isSuppressed,
        }));

        Host.Run(.5);
        // Suppressing the start animation opens the panel straight away; otherwise it is still
        // closed at this point and opens within the next two seconds.
        Assert.Equal((isSuppressed, !isSuppressed), (whenOpen.Active, whenClosed.Active));
        Host.Run(2);
        Assert.Equal((true, false), (whenOpen.Active, whenClosed.Active));
    }
}
