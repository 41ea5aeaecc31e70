/*
 * Tests the on-screen stick of the demo scene with simulated fingers and keys. Positions are
 * screen pixels relative to Pad, and Travel is how far the lever can move. Reading and LeverOffset
 * are evaluated on each use, so they show the state after the latest host step.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class StickTests() : DemoFixture(StickDemo.cScene)
{
    // The pad's centre in pixels, and the lever's travel: a quarter of 720 for a pad of 100, times 42.
    private static readonly Vector2 Pad = new(180, 280);
    private const float Travel = 75.6f;

    private static VirtualStick Stick => Find<VirtualStick>("Stick");
    /// <summary>
    /// Packs the direction into X and Y and the tilt into Z, so one comparison covers both.
    /// </summary>
    private static Vector3 Reading => new(Stick.aLeverVector, Stick.aLeverTilt);
    private static Vector3 LeverOffset => Stick.vLeverRoot.LocalPosition - Stick.vPadRoot.LocalPosition;

    [Theory]
    [InlineData(0, 0, 0, 0, 0)]
    [InlineData(Travel / 2, 0, 1, 0, .5f)]
    [InlineData(0, 2 * Travel, 0, 1, 2)]
    [InlineData(0, 161, 0, 0, 0)]
    public void ATouchNearThePadDeflectsTheLeverUntilItEnds(float dx, float dy, float x, float y, float tilt)
    {
        Host.PointerDown(Pad.X + dx, Pad.Y + dy);
        Host.Run(.5);
        AssertNear(new(x, y, tilt), Reading);
        // The lever is drawn at full travel in the touch's direction even at half tilt, and no
        // further at double. A touch 161 pixels away is too far to take hold.
        AssertNear(new Vector3(x, y, 0) * Travel, LeverOffset);
        // The player starts at (0, 120) and covers 200 units in half a second at full tilt. Tilt
        // above 1 adds no speed.
        AssertNear(new Vector3(0, 120, 0) + new Vector3(x, y, 0) * Math.Min(tilt, 1) * 200,
            Find<SceneObject>("Player").Transform.LocalPosition);

        Host.PointerUp(Pad.X + dx, Pad.Y + dy);
        Host.Step();
        Assert.Equal((false, Vector3.Zero, Vector3.Zero), (Stick.aIsHoldLever, Reading, LeverOffset));
    }

    [Fact]
    public void AFloatingPadIsPulledAfterTheTouch()
    {
        Tap("Floating");
        // The touch starts 220 pixels from the pad's usual centre, a distance at which a fixed pad
        // does not respond.
        DragAndHold(new(400, 280), new(600, 280));

        AssertNear(new(600 - Travel, 280, 0), Stick.vPadRoot.Position);
        AssertNear(new(600, 280, 0), Stick.vLeverRoot.Position);
    }

    [Fact]
    public void ALockedLeverMovesButReportsZeroUntilItIsUnlocked()
    {
        Tap("Lock");
        DragAndHold(Pad, Pad with { X = Pad.X + Travel });
        Assert.Equal(Vector3.Zero, Reading);
        AssertNear(new(Travel, 0, 0), LeverOffset);

        // The finger is still down, so the reading must return at once, without another move or
        // step.
        Stick.LockLever(false);
        AssertNear(new(1, 0, 1), Reading);
    }

    [Fact]
    public void ArrowKeysSteerAtFullTilt()
    {
        Host.KeyDown(Key.Left);
        Host.KeyDown(Key.Up);
        Host.Step();

        // Two keys give a diagonal of length 1, not 1.41.
        AssertNear(new(-.707f, .707f, 1), Reading);
    }

    [Fact]
    public void ASecondFingerPressesAButtonWhileTheFirstSteers()
    {
        var actions = new List<VirtualStickButtonAction>();
        Stick.aOnPressButtonDelegate = button => actions.Add(button.vButtonAction);

        Host.PointerDown(Pad.X + 10, Pad.Y, finger: 1);
        Host.PointerDown(560, 280, finger: 2);
        Host.PointerUp(560, 280, finger: 2);
        Host.Step();

        // Press and release together report one action, and the first finger keeps the lever.
        Assert.Equal([VirtualStickButtonAction.Jump], actions);
        Assert.True(Stick.aIsHoldLever);
    }

    [Fact]
    public void AnIdlePadFadesOutUnlessItIsTakenAgain()
    {
        Stick.vIsHideOnIdle = true;
        Host.Tap(Pad.X, Pad.Y);
        // Five frames bring the fade to half, so the pad is touched again before it has gone.
        Host.Run(5 / 60.0);
        Assert.Equal(.5f, Stick.vPadWidget.Alpha, .01f);

        Host.PointerDown(Pad.X, Pad.Y);
        // Longer than the rest of the fade, which shows that the touch cancelled it and did not
        // just delay it.
        Host.Run(.5);
        Assert.Equal((1, true), (Stick.vLeverWidget.Alpha, Stick.vPadAnchor.Object.Active));

        Host.PointerUp(Pad.X, Pad.Y);
        Host.Run(.25);
        Assert.Equal((0, false), (Stick.vLeverWidget.Alpha, Stick.vPadAnchor.Object.Active));
    }

    [Theory]
    [InlineData(VirtualStick.ScaleFit.ShortSide, 1.8f)]
    [InlineData(VirtualStick.ScaleFit.LongSide, 3.2f)]
    public void TheSizeFollowsOneSideOfTheScreenInCanvasUnits(VirtualStick.ScaleFit fit, float scale)
    {
        // The canvas stays 720 by 1280 units at this resolution. A quarter of the side over 100
        // gives 1.8 or 3.2, whereas pixels would give 2.7 for the short side.
        Screen.Resize(1080, 1920);
        Stick.vScaleFit = fit;
        Stick.UpdateLayout();

        AssertNear(new(scale, scale, 1), Stick.vButtons[0]!.aTransform.LocalScale);
    }
}
