/*
 * Checks where the stage camera goes and how the course is shown around it. A test starts a race
 * with a loaded course, calls UpdateScrollView with a player height and reads the camera, stepping
 * the host where movement takes time. The event camera overrides this scrolling until it is reset,
 * and then blends back to the latest scroll height. At rest the camera stands at x 1 and z -2.8,
 * and its height does not go below 1.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class StageViewTests
{
    /// <summary>
    /// Each case starts from camera height 5. Scrolling up ignores a lower player unless it is a
    /// reset, so 4.5 leaves 5 or gives 4.5. Scrolling down ignores a difference of .5 but follows
    /// one of 1.5 or more. Targets of 0 and -2 end at the floor of 1.
    /// </summary>
    [Theory]
    [InlineData(StageView.ScrollDirection.Up, 6, false, 6)]
    [InlineData(StageView.ScrollDirection.Up, 4.5f, false, 5)]
    [InlineData(StageView.ScrollDirection.Up, 4.5f, true, 4.5f)]
    [InlineData(StageView.ScrollDirection.Up, 0, true, 1)]
    [InlineData(StageView.ScrollDirection.Down, 5.5f, false, 5)]
    [InlineData(StageView.ScrollDirection.Down, 6.5f, false, 6.5f)]
    [InlineData(StageView.ScrollDirection.Down, 3, false, 3)]
    [InlineData(StageView.ScrollDirection.Down, -2, false, 1)]
    public void TheCameraFollowsUpAndOnlyInABigFallDown(
        StageView.ScrollDirection direction, float playerY, bool isReset, float camera)
    {
        using var race = Start();
        var view = race.Stage.vView;
        view.UpdateScrollView(5, StageView.ScrollDirection.Up, false);

        view.UpdateScrollView(playerY, direction, isReset);

        Assert.Equal(camera, view.aCameraTransform.Position.Y, 4);
        Assert.Equal(camera + 1.6f, view.aViewAreaTop, 4);
    }

    /// <summary>
    /// The factor grows linearly as width / height falls from .5625 (1080 by 1920) to .45 (1080 by
    /// 2400). For 540 by 1020 it is (.5625 - .5294) / .1125 = .294. Narrower screens stay at 1.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920, 0)]
    [InlineData(540, 1020, .294f)]
    [InlineData(1080, 2400, 1)]
    [InlineData(1080, 2600, 1)]
    public void ANarrowScreenShowsTheWholeWidthAllTheWayUp(int width, int height, float offsetFactor)
    {
        using var race = Start();
        Screen.Resize(width, height);
        race.Host.Step();
        var view = race.Stage.vView;

        view.UpdateScrollView(5, StageView.ScrollDirection.Up, false);

        var camera = view.aMainCamera;
        Assert.Equal(new Vector3(1, 5, -2.8f) + offsetFactor * view.vScalePositionOffset, camera.Transform.Position,
            (a, b) => Vector3.Distance(a, b) < .001f);
        // World x .1 must lie at the left edge of the viewport. Beyond a height of 2400 the offset
        // no longer grows, so the edge is not checked there.
        if (height <= 2400)
            Assert.InRange(camera.WorldToViewport(new(.1f, 5, 0)).X, -.005f, .025f);

        Screen.Resize(900, 900); // the player widens the window
        race.Host.Step();
        Assert.Equal(new Vector3(1, 5, -2.8f), camera.Transform.Position, (a, b) => Vector3.Distance(a, b) < .001f);
    }

    [Fact]
    public void TheCameraAcceleratesSmoothlyButCutsToAnotherPlayer()
    {
        using var race = Start();
        var view = race.Stage.vView;
        // The initialisers run in order, so height is already 2 when Follow reads it.
        float height = 2, lastSpeed = 0, lastY = Follow();
        for (int frame = 0; frame < 90; frame++)
        {
            height += frame < 45 ? .05f : 0; // a take-off at full speed
            // Multiplying by 60 turns the move of one frame into units per second. The target
            // itself jumps to 3 units per second at once, but the camera's speed may change by at
            // most .8 per frame.
            float y = Follow(), speed = (y - lastY) * 60;
            Assert.InRange(Math.Abs(speed - lastSpeed), 0, .8f);
            lastY = y;
            lastSpeed = speed;
        }
        Assert.Equal(height, lastY, .01f);
        // A gap of 5 counts as a change of player, so the camera must arrive within one step,
        // without easing.
        height += 5;
        Assert.Equal(height, Follow());

        float Follow()
        {
            view.UpdateScrollView(height, StageView.ScrollDirection.Up, false);
            race.Host.Step();
            return view.aMainCamera.Transform.Position.Y;
        }
    }

    [Fact]
    public void TheEventCameraBlendsInAndBackToThePlayer()
    {
        using var race = Start();
        var view = race.Stage.vView;
        var camera = view.aCameraTransform;
        view.UpdateScrollView(5, StageView.ScrollDirection.Up, false);
        var anchor = Scenes.Place(
            new SceneObject("Anchor", new SceneObject("Eye").At(0, 0, -1), new SceneObject("Aim")).At(1, 5)).Transform;
        anchor.LocalEuler = new(0, 90, 0); // the character's rotation must not matter

        view.SetEventCamera(anchor, anchor.Child(0), anchor.Child(1), .5f);
        race.Host.Run(.25);
        // Halfway through the .5 s blend the camera should be near -1.9, the middle between -2.8
        // and the eye at -1.
        Assert.InRange(camera.Position.Z, -2.2f, -1.6f);
        race.Host.Run(1);
        Assert.True(Vector3.Distance(new(1, 5, -1), camera.Position) < .001f);
        // Scrolling does not move the camera while the event camera holds it, but the height of 7
        // is remembered for the way back.
        view.UpdateScrollView(7, StageView.ScrollDirection.Up, false);
        Assert.Equal(5, camera.Position.Y, 3);

        view.ResetEventCamera(.5f);
        race.Host.Run(1);
        Assert.Equal(new Vector3(1, 7, -2.8f), camera.Position);
        Assert.Equal(Quaternion.Identity, camera.Rotation);
    }

    [Fact]
    public void AResetCancelsARunningBlendToTheEventCamera()
    {
        using var race = Start();
        var view = race.Stage.vView;
        var anchor = Scenes.Place(new SceneObject("Anchor", new SceneObject("Eye").At(0, 0, -1))).Transform;
        view.SetEventCamera(anchor, anchor.Child(0), anchor, 1);
        race.Host.Run(.2);

        view.ResetEventCamera(.1f);
        // Two seconds outlast both blends, so a first blend that was still running would pull the
        // camera back to the eye.
        race.Host.Run(2);

        Assert.Equal(new Vector3(1, 1, -2.8f), view.aCameraTransform.Position);
    }

    [Fact]
    public void ACourseThatIsLoadedAgainShowsWithoutAMoveOfTheCamera()
    {
        using var race = Start();
        race.Stage.vView.UpdateScrollView(1, StageView.ScrollDirection.Up, false);
        // Loading empties the platform slots. The next update has the same height as the last one,
        // so it must not be skipped as unchanged.
        race.Stage.vMap.Load(race.Room.aMap);
        Assert.All(race.Stage.vMap.aPlatformList, Assert.Null);

        race.Stage.vView.UpdateScrollView(1, StageView.ScrollDirection.Up, false);

        Assert.NotNull(race.Stage.vMap.aPlatformList[1]);
    }

    [Fact]
    public void InSlowMotionTheCourseLagsBehindTheCamera()
    {
        using var race = Start();
        var view = race.Stage.vView;
        view.UpdateScrollView(5, StageView.ScrollDirection.Up, false);
        // At quarter speed the course covers a quarter of the way from 5 to 6 in this update and
        // stands at 5.25, while the camera goes on ahead.
        HostTime.Scale = .25f;
        race.Host.Step();

        view.UpdateScrollView(6, StageView.ScrollDirection.Up, false);

        // A layer with a scroll ratio of 60 % is shifted by 40 % of the distance from the start.
        Assert.Equal(.4f * (5.25f - 1), race.Stage.vMap.vBlockRoots[1].Position.Y, 4);
    }

    private static RaceWithView Start()
    {
        var race = RaceWithView.Start();
        // The map is built before the stage loads it, since Load takes its course from this map.
        race.Room.aMap.Construct(10_000);
        race.Stage.vMap.Load(race.Room.aMap);
        return race;
    }
}
