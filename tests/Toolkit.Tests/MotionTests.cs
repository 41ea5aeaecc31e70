/*
 * Exercises the visual effects, tweens and time control of the motion demo scene. Tests tap a tile
 * or place a component, advance the simulated host by a chosen time and compare transforms,
 * colours and active flags with values worked out for that moment. Host.Run and Host.Step move the
 * clock, while HostTime.Scale and TimeUtil slow or stop game time, which separates the real-time
 * effects from the others. Receiver records the messages that a tween sends to its object.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class MotionTests() : DemoFixture(MotionDemo.cScene)
{
    private sealed class Receiver : Component
    {
        public List<(string Method, object? Argument)> Messages { get; } = [];

        protected override bool OnMessage(string method, object? argument)
        {
            // Every message is kept in order of arrival, so a test can check both the argument and
            // that nothing was sent twice.
            Messages.Add((method, argument));
            return true;
        }
    }

    [Theory]
    [InlineData("Stamp", "StampSprite", .35, .9f, 1, 1)]
    [InlineData("Drift", "ScrollSprite", .5, 1, .5f, 1)]
    [InlineData("Focus", "Ring", 1, 1.5f, .5f, 2)]
    [InlineData("Vanish", "Hourglass", .5, 1, 1, 1)]
    public void AOneShotEffectPlaysFromItsStartAndThenHides(
        string tile, string name, double time, float scale, float alpha, double duration)
    {
        var graphic = Find<Graphic>(name);
        // Time passes before the tap so that an effect measured from scene load instead of from
        // its start would show the wrong values.
        Host.Run(.5);
        Tap(tile);
        Host.Run(time);
        // Alpha is packed into the unused Z so that one comparison covers scale and alpha.
        AssertNear(new(scale, scale, alpha), graphic.Transform.LocalScale with { Z = graphic.Alpha }, tolerance: .05f);

        // This stops .1 seconds before the end and the next run goes .1 past it. Focus, for
        // example, must be active at 1.9 seconds and hidden at 2.1.
        Host.Run(duration - time - .1);
        Assert.True(graphic.Object.ActiveInHierarchy);
        Host.Run(.2);
        Assert.False(graphic.Object.ActiveInHierarchy);
    }

    [Fact]
    public void OnlyTheRealTimeEffectsRunWhileTheGameIsPaused()
    {
        TimeUtil.get.PauseTime(true);
        foreach (string tile in (string[])["Stamp", "Drift", "Notify", "Drop in"])
            Tap(tile);
        Host.Step();
        Assert.InRange(Find<Image>("Bell").Transform.LocalScale.X, 1.1f, 1.2f);
        Assert.InRange(Find<Image>("Trophy").Transform.LocalScale.X, 2, 3);

        Host.Run(1.5);
        // The stamp has played out and hidden itself in real time. The drift, which needs only 1
        // second of game time, is still up after 1.5 because its clock is paused.
        Assert.Equal((false, true), (Find<SceneObject>("StampSprite").Active, Find<SceneObject>("ScrollSprite").Active));
        Assert.Equal(Vector3.One, Find<Image>("Bell").Transform.LocalScale);
        Assert.Equal((Vector3.One, 1), (Find<Image>("Trophy").Transform.LocalScale, Find<CanvasGroup>("Trophy").Alpha));
    }

    [Theory]
    [InlineData(1.25f, 1.15f, 0)]
    [InlineData(1.5f, 1, .5f)]
    [InlineData(1.75f, 1.15f, 1)]
    public void LoopingEffectsFollowTheClock(float seconds, float pulse, float red)
    {
        // The small margin keeps float rounding in the summed clock from costing one more frame.
        Host.RunUntil(() => HostTime.SinceSceneLoad >= seconds - .001f);

        Assert.Equal(pulse, Find<Image>("Heart").Transform.LocalScale.X, .02f);
        Assert.Equal(red, Find<Graphic>("Swatch").Color.R, .02f);
        // The gear turns 90 degrees a second and the coin 100, so at 1.75 seconds they stand near
        // 157.5 and 175. The tolerance allows for the frame that overshoots the requested time.
        Assert.Equal(90 * seconds, Find<Image>("Gear").Transform.LocalEuler.Z, 4f);
        Assert.Equal(100 * seconds, Find<Image>("Gold").Transform.Euler.Y, 4f);
    }

    [Fact]
    public void ARotationCanStartAtRandomAngleOfItsSpinningAxesAndBeReset()
    {
        Host.Random = new(1);
        var objects = Ui.Repeat(2, i =>
        {
            var item = Scenes.Place(new SceneObject("Top")
                .With(new RotationObject { vIsRandomAngleStart = true, vRotationSpeed = new(0, 0, 90) }));
            // Set after placing but before the first frame, so this is the rotation the component
            // starts from. Y has no speed and must stay at 30, only Z gets a random angle, and the
            // reset returns to these values.
            item.Transform.LocalEuler = new(0, 30, 10);
            return item;
        });
        Host.Run(.1);

        var angles = objects.Select(item => item.Transform.LocalEuler).ToList();
        Assert.All(angles, angle => Assert.Equal(30, angle.Y, .01f));
        Assert.True(Math.Abs(angles[0].Z - angles[1].Z) > 1);

        objects[0].Reset();
        Host.Step();
        AssertNear(new(0, 30, 10), objects[0].Transform.LocalEuler);
    }

    [Fact]
    public void ObjectsAppearInTurnOrOneAtRandom()
    {
        Host.Run(.7);
        // The stars come on one after another; .7 seconds is enough for two of the three.
        Assert.Equal([true, true, false], Ui.Repeat(3, i => Find<SceneObject>($"Star{i}").Active));

        Host.Random = new(1);
        var shown = Ui.Repeat(12, _ =>
        {
            Tap("Random");
            // Single requires that each tap leaves one prize visible. Over twelve draws with a
            // fixed seed, both prizes must turn up.
            return Assert.Single(Find<SceneObject>("Prizes").AllInChildren<Image>());
        });
        Assert.Equal(2, shown.Distinct().Count());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void AnObjectRemovesItselfAfterItsFrames(int frames)
    {
        var item = Scenes.Place(new SceneObject("Helper").With(new NonPlayObject { vActionFrameCount = frames })).Object;
        int steps = 0;
        // The limit of ten steps ends the loop if the object never goes. With 0 frames it is
        // already pending when placed, so no step is counted.
        for (; !item.IsPendingDestroy && steps < 10; steps++)
            Host.Step();

        Assert.Equal(frames, steps);
    }

    [Fact]
    public void BorrowedChildrenReturnAndSurviveTheSceneChange()
    {
        var crown = Find<Image>("Crown").Transform;
        Assert.Equal("Borrower", crown.Parent!.Object.Name);
        // The crown is moved so that the zero position after its return proves a reset and not
        // merely an untouched value.
        crown.LocalPosition = Vector3.One;
        Tap("Borrow");
        Assert.Equal(("Owner", Vector3.Zero), (crown.Parent!.Object.Name, crown.LocalPosition));

        // Borrowed once more, so that the scene is left while the crown is away from its owner.
        Tap("Borrow");
        Tap("Back");
        Host.Step();
        Assert.True(crown.Object.IsDestroyed);
    }

    [Theory]
    [InlineData(false, 135)]
    [InlineData(true, 315)]
    public void ARotationTweenTakesTheLongOrTheShortWay(bool isSpherical, float halfWay)
    {
        var item = Scenes.Place(new SceneObject("Wheel"));
        var tween = UGUITweenRotate.Begin(item, pDuration: 1, Quaternion.FromEuler(new(0, 0, 270)));
        // Must be set before Play. Plain interpolation of the angles passes 135 on its way from 0
        // to 270; the spherical one turns 90 degrees backwards and is at -45, read as 315,
        // halfway.
        tween.quaternionLerp = isSpherical;
        tween.Play();
        Host.Run(.5);

        Assert.Equal(halfWay, item.Transform.LocalEuler.Z, 1f);
    }

    [Fact]
    public void AFixedStepTweenFollowsGameTimeAndReportsItsEndOnce()
    {
        var swatch = Scenes.Place(Ui.Solid("Tweened", "#000000"));
        var receiver = swatch.With(new Receiver());
        var tween = UGUITweenColor.Begin(swatch.Object, pDuration: 1, Color.White);
        tween.useFixedUpdate = true;
        tween.eventReceiver = swatch.Object;
        tween.callWhenFinished = "Done";

        HostTime.Scale = 0;
        // A second with game time stopped must not advance the tween at all.
        Host.Run(1);
        HostTime.Scale = 1;
        // .31 seconds hold 15 fixed steps of .02 with some to spare, so the count does not hinge
        // on rounding at a step boundary. The 14 that advance the tween give .28.
        Host.Step(.31f);
        Assert.Equal(.28f, swatch.Color.R, .001f); // 15 steps, of which the first only starts the clock

        for (int i = 0; i < 4; i++)
            Host.Step(.3f);
        Assert.Equal(Color.White, swatch.Color);
        // The steps run well past the end, so a tween that kept reporting would leave more than
        // one message.
        Assert.Equal([("Done", tween)], receiver.Messages);
    }

    [Fact]
    public void TheThumbFollowsThePointerAndTheLatestFadeWins()
    {
        var thumb = Find<Image>("Thumb");
        Host.PointerDown(100, 200);
        Host.Step();
        Assert.Equal((new Vector2(100, 200), 1), (Host.PixelOf(thumb), thumb.Alpha));
        Host.PointerUp(100, 200);

        Tap("Fade in");
        // Both fades now target the same graphic. Half alpha after .25 seconds and full black
        // later show that only the second is still acting.
        Tap("Fade out");
        Host.Run(.25);
        Assert.Equal(.5f, Find<Graphic>("Blackout").Alpha, .05f);
        Host.Run(.5);
        Assert.Equal((Color.Black, .35f), (Find<Graphic>("Blackout").Color, thumb.Alpha));
    }

    [Fact]
    public void APauseObjectSuspendsOnlyAnAccelerationThatWasRunning()
    {
        var pause = Scenes.Place(new SceneObject("Pause").With(new TimePauseObject()));
        // Disabling without a running acceleration must not start one; there is nothing to
        // restore.
        pause.Enabled = false;
        Assert.False(TimeUtil.get.aIsTimeAcceled);

        TimeUtil.get.AccelTime(3f);
        pause.Enabled = true;
        Assert.Equal(1, HostTime.Scale);
        pause.Enabled = false;
        Assert.Equal(3, HostTime.Scale);
    }

    [Fact]
    public void AnEffectCreatedByKeyStartsAtItsPositionAndReportsItsEnd()
    {
        // The template name is the asset's root and key joined by a slash, which is how the
        // AssetInfo below finds it.
        Templates.Add("Prefabs0/Test/Puff", () => new SceneObject("Puff")
            .With(new FxObject { vAnimationLength = 1 }).Inactive());
        int ends = 0;

        var effect = FxObjectUtil.CreateFxObject(
            new AssetInfo("Test/Puff", "Prefabs0"), Vector3.UnitX, Quaternion.Identity, null, null, null, _ => ends++);
        Host.Run(1.5);

        Assert.Equal((Vector3.UnitX, 1), (effect!.Transform.Position, ends));
    }

    [Fact]
    public void ColourAndAlphaAreSetIndependently()
    {
        var swatch = Find<Graphic>("Swatch");
        ColorLib.SetWidgetAlpha(swatch, .5f);
        // The .1 alpha in this colour is ignored, so the .5 set before it remains.
        ColorLib.SetWidgetColor(swatch, new(1, 0, 0, .1f));

        Assert.Equal(new(1, 0, 0, .5f), swatch.Color);
    }
}
