/*
 * Drives the slider demo scene with simulated touches and time, and checks the input, scrolling,
 * locking and animation components found in it or added to it. The fixture has loaded the scene
 * before a test body runs, so a test looks objects up by name, attaches what it needs and then
 * advances the host so that the components can act.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class ControlTests() : DemoFixture(SliderDemo.cScene)
{
    /// <summary>
    /// Keeps messages as "name argument" strings, so their order can be compared even after the
    /// object is destroyed.
    /// </summary>
    private sealed class Listener : Component
    {
        public List<string> Messages { get; } = [];

        protected override bool OnMessage(string method, object? argument)
        {
            Messages.Add($"{method} {argument}");
            return true;
        }
    }

    [Fact]
    public void AReleasedSliderEasesBackAndItsPercentageFollows()
    {
        var slider = Find<Slider>("Spring");
        var presses = new List<Vector2>();
        slider.With(new ChkPointInput { aOnOnPointerDownDelegate = pointer => presses.Add(pointer.Position) });

        DragAndHold(new(360, 1040), new(700, 1040));
        Assert.Equal("100%", TextOf("Percentage"));
        Host.PointerUp(700, 1040);
        Host.Run(1 / 6.0);
        // The value returns from 1 to .5, so .625 means that a quarter of the way is left.
        Assert.Equal(.625f, slider.Value, .01f);
        Host.Run(.5);
        Assert.Equal("50%", TextOf("Percentage"));
        Assert.Equal([new(360, 1040)], presses);

        // 12.5 percent reads 12, so a half is not rounded up here.
        slider.Value = .125f;
        Assert.Equal("12%", TextOf("Percentage"));
    }

    [Fact]
    public void DraggingTheWindowMovesTheSliderWhichScrollsTheRows()
    {
        var rows = Scenes.Find("SlidRows")!.Transform;

        Drag(new(188, 500), new(188, 740));

        Assert.Equal(.5f, Find<Slider>("Position").Value, .001f);
        // Half the slider range is half the hidden height: the rows' height less the 480 units in
        // view.
        Assert.Equal((rows.Rect!.Height - 480) / 2, rows.LocalPosition.Y, .1f);
    }

    [Theory]
    [InlineData(0, 100, true)]
    [InlineData(100, 100, false)]
    [InlineData(100, 0, false)]
    public void OnlyAVerticalDragPushesTheInnerListAndDisablesTheOuter(float dx, float dy, bool isVertical)
    {
        var (inner, outer) = (Find<ScrollView>("Inner"), Find<ScrollView>("Outer"));
        var start = Host.PixelOf(Scenes.Find("Handle")!);

        // The pointer stays down because the outer list is disabled only while the drag lasts.
        // Equal movement on both axes does not count as vertical.
        DragAndHold(start, start + new Vector2(dx, dy));
        Assert.Equal((isVertical, !isVertical), (inner.VerticalPosition < .99f, outer.Enabled));

        Input.PointerUp(start);
        Host.Step();
        Assert.True(outer.Enabled);
    }

    [Fact]
    public void ScrollVelocityIsScaledOnceOrHeld()
    {
        var list = Find<ScrollView>("Inner");
        list.Velocity = new(0, 100);
        list.With(new ScrollRectSpeedControl { velocity = 3 });
        // Scaling once gives 100 * 3 = 300, less some slowdown; scaling twice would give 900.
        Host.Run(2 / 60.0);
        Assert.InRange(list.Velocity.Y, 270, 300);

        list.With(new ScrollRectVelocityCtr());
        Host.Run(.2);
        Assert.InRange(list.Velocity.Y, 950, 1000);
    }

    /// <summary>
    /// The switch lies between 2:3, which moves, and 3:4, which does not. 1080 by 2280 is exactly
    /// 9:19 but yields 4.5:9, so the result is not simply the reduced fraction.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920, 9, 16, true)]
    [InlineData(1080, 1440, 3, 4, false)]
    [InlineData(1000, 1500, 2, 3, true)]
    [InlineData(1080, 2280, 4.5f, 9, true)]
    public void AnObjectMovesOnTallScreens(int width, int height, float ratioX, float ratioY, bool moves)
    {
        Screen.Resize(width, height);
        var button = Scenes.Place(new SceneObject("Button").With(new ChkButtonPosByRatio { moveValue = Vector3.UnitY }));

        Assert.Equal(new(ratioX, ratioY), ChkButtonPosByRatio.GetAspectRatio(width, height));
        Assert.Equal(moves ? 1 : 0, button.Transform.Position.Y);
    }

    [Fact]
    public void TheBackgroundCoversTheScreenInCanvasUnitsAndTheInputOverrideSurvivesTheScene()
    {
        var kept = Scenes.Place(new SceneObject("Input").With(new InputOverride()));
        Screen.Resize(1080, 2401);
        // The override must be placed before this load, which it has to survive. Loading again
        // also sizes the background for the new window: 2401 * 720 / 1080 = 1600.67, rounded to
        // 1601.
        Scenes.Load(SliderDemo.cScene);
        Host.Run(.05);

        Assert.Equal(new(720, 1601), Find<Graphic>("Background").Size);
        Assert.False(kept.IsDestroyed);
    }

    [Fact]
    public void APositionLockHoldsItsAxesWhileTheParentMoves()
    {
        var child = new SceneObject("Child").At(1, 1).With(new PositionLock { vIsLockX = false });
        var parent = Scenes.Place(new SceneObject("Parent", child));

        parent.At(10, 10, 10);
        Host.Step();
        // X is free and follows the parent, 10 + 1 = 11, while Y and Z stay put. With the lock
        // off, the local offset applies on all axes again.
        AssertNear(new(11, 1, 0), child.Transform.Position);

        child.Enabled = false;
        AssertNear(new(11, 11, 10), child.Transform.Position);
    }

    [Fact]
    public void AnimationEventsReachTheListenerTheSkyAndTheTarget()
    {
        var listener = Scenes.Place(new SceneObject("Listener").With(new Listener()));
        var sky = Scenes.Place(new SceneObject("PlaneDtoE").With(new MeshRenderer()));
        var clip = new Clip("Events") { { Clip.At, 0, .4 } };
        clip.Add<AnimationEventTrigger>(.1, trigger => trigger.AnimationEventTriggered(1));
        clip.Add<ChkBlend>(.1, blend => blend.SetValue(.75f));
        clip.Add<AnimationEventTrigger>(.2, trigger => trigger.AnimationCompleted(2));
        // The target is the listener's own object, so this event has to come after the two
        // messages.
        clip.Add<AnimEventReciver>(.3, receiver => receiver.DestoryObj());
        Scenes.Place(new SceneObject("Animated")
            .With(new AnimationEventTrigger { vListener = listener.Object })
            .With(new AnimEventReciver { target = listener.Object })
            .With(new ChkBlend())
            .With(new ClipPlayer(clip)));

        Host.Run(.5);

        Assert.Equal(["OnAnimationEventTriggered 1", "OnAnimationCompleted 2"], listener.Messages);
        Assert.Equal((.75f, true), (sky.OwnMaterial.GetFloat("_blendPow1"), listener.IsDestroyed));
    }

    [Fact]
    public void TheMovieOpensInTheDevicePlayerWhichReportsThatItCannotShowIt()
    {
        Tap("Movie");
        Host.Run(.5);

        Assert.NotNull(Scenes.FindOfType<Game.Services.SimulatedMovie>());
        Assert.Null(Scenes.Find("Browser"));
        Assert.EndsWith("/DodoRuvaSrc/DodoRuva_Movie_Sample.avi", Assert.Single(Host.Lines).Text);
        // The fixture fails a test that leaves a line above info level, so the expected report is
        // cleared.
        Host.ClearRecords();
    }
}
