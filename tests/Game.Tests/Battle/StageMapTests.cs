/*
 * Checks that the map's views mirror the simulated course: platforms, items, scenery, flames,
 * weather and environment. Where platform views are needed, a test hands the course to the map
 * with Load and then calls UpdateScroll, which creates the views around a height. It then changes
 * the course or invokes a platform's delegates and reads the outcome from the views or from the
 * calls the host recorded. Course coordinates are thousandths of view units, hence the factors of
 * 1000.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tests.Battle;

public class StageMapTests
{
    private static readonly float[] Offsets = [2, 2, 2];

    /// <summary>Climbs a whole course, with its moving platforms, collected items and type changes.</summary>
    [Theory]
    [InlineData(1001, 5)]
    [InlineData(5001, 3)]
    public void ViewsMatchTheSimulatedCourse(int character, int seed)
    {
        using var race = RaceWithView.OnShippedCourse(character, seed);
        var (map, course) = (race.Stage.vMap, race.Room.aMap);
        map.Load(course);
        // The jump times are planned beforehand for the same character and seed, so they fit the
        // course being climbed.
        var jumps = RaceWithView.PlanJumps(character, seed);
        int items = 0;
        // Ends at game over or after 45 s of simulated time, whichever comes first.
        for (int next = 0; race.Player.aGameOverState == VuzaPlayer.GameOverState.None && race.Room.aSyncTime < 45_000;)
        {
            if (next < jumps.Count && jumps[next] <= race.Room.aSyncTime)
            {
                race.Player.Jump();
                next++;
            }
            race.Run(race.Room.aFixedSyncDelta);
            float y = race.View.Transform.Position.Y;
            map.UpdateScroll(y, 2, Offsets);
            race.Host.Step(0); // lets moving views update their positions

            // Turns the visible range into course coordinates, rounding both ends up: y = 1.2345
            // gives -765 to 3235. The comparison below is exact in both directions, so a platform
            // on either edge must have a view and one just beyond must not.
            var (bottom, top) = (MathF.Ceiling((y - 2) * 1000), MathF.Ceiling((y + 2) * 1000));
            Assert.Equal(course.aPlatformList.Count, map.aPlatformList.Count);
            foreach (var platform in course.aPlatformList)
            {
                // The view list has a slot for each platform, found by the platform's index and
                // null while it is out of sight.
                var view = map.aPlatformList[platform.aIdx];
                Assert.Equal(platform.aHeightY >= bottom && platform.aHeightY <= top, view is not null);
                if (view is null)
                    continue;
                Assert.Equal(platform.aAssetKey, view.aAssetKey);
                Assert.Equal(CoordXY.ToWorld(new(platform.aCenterX, platform.aHeightY)), view.Transform.Position);
                if (platform.aDropItem is { } item)
                {
                    items++;
                    Assert.Equal(item.aCoordX / 1000f, map.aItemList[item.aIdx]!.Transform.Position.X, 5);
                }
            }
            // Checked in one direction: a course item may have no view, but a view must not
            // outlast its item, whose slot becomes null.
            Assert.All(map.aItemList.Index(), item =>
                Assert.True(item.Item is null || course.aItemList[item.Index] is not null));
        }

        // Guards against a climb that passes without having compared a single item.
        Assert.True(items > 0);
        Assert.DoesNotContain(race.Host.Lines, line => line.Level >= LogSeverity.Error);
    }

    [Fact]
    public void ScrollingInstantiatesNothing()
    {
        using var race = RaceWithView.OnShippedCourse(1001, seed: 5);
        var map = race.Stage.vMap;
        map.Load(race.Room.aMap);
        race.Run(100);
        var filling = map.Run(map.PreCreatePrefabs());
        // The views are created in advance over several frames, so the host is stepped until that
        // work is done.
        while (!filling.IsDone)
            race.Host.Step();
        // The first scroll comes before the count, so that views needed at the start are not
        // mistaken for ones created by climbing.
        map.UpdateScroll(1, 2, Offsets);
        int created = CountObjects();

        // 30,000 is 30 units of course, enough for a climb to 27 with 2 more units visible above.
        race.Room.aMap.Construct(30_000);
        for (float y = 1; y < 27; y += .1f)
        {
            map.UpdateScroll(y, 2, Offsets);
            race.Host.Step();
        }

        Assert.Equal(created, CountObjects());

        // Adds up the map and the prefab cache, inactive objects included, so moving a view from
        // one to the other leaves the sum unchanged.
        int CountObjects() => Count(map) + Count(race.Stage.vPrefabCacheTran);
        static int Count(INode root) => root.Object.AllInChildren<SceneObject>(includeInactive: true).Count;
    }

    /// <summary>
    /// The expected lags fit 0.4 per unit for layer 1 and 0.7 for layer 2, counted from height 1:
    /// at height 12 that is 11 * 0.4 = 4.4 and 11 * 0.7 = 7.7. Layer 0 does not lag.
    /// </summary>
    [Theory]
    [InlineData(0, 12, 0)]
    [InlineData(1, 12, 4.4f)]
    [InlineData(2, 12, 7.7f)]
    [InlineData(2, 1, 0)]
    public void FarLayersLagBehindTheCamera(int layer, float height, float lag)
    {
        using var race = RaceWithView.Start();
        race.Stage.vMap.Load(race.Room.aMap);

        race.Stage.vMap.UpdateScroll(height, 2, Offsets);

        Assert.Equal(lag, race.Stage.vMap.vBlockRoots[layer].Position.Y, 4);
    }

    [Fact]
    public void LinkedObjectsSurviveAChangeToASpringAndBack()
    {
        using var race = RaceWithView.Start();
        var map = race.Stage.vMap;
        map.Load(race.Room.aMap);
        race.Run(100);
        map.UpdateScroll(1, 2, Offsets);
        var platform = race.Room.aMap.aPlatformList[3];
        var plain = map.aPlatformList[3]!;
        var linked = Scenes.Place(new SceneObject("Linked"), plain.aLinkObjectRoot);

        // Passing the same height as both limits confines the change to that height.
        race.Room.aMap.ChangePlatformsType(platform.aHeightY, platform.aHeightY, VuzaMapPlatformType.Spring);
        var spring = map.aPlatformList[3]!;
        Assert.Contains("Spring", spring.aAssetKey!.aAssetPath);
        Assert.Equal(spring.aLinkObjectRoot, linked.Transform.Parent);

        race.Room.aMap.RevertPlatformsType(platform.aHeightY, platform.aHeightY);
        // The first view must come back itself, with the linked object moved to it again; a new
        // view of the same kind would not do.
        Assert.Same(plain, map.aPlatformList[3]);
        Assert.Equal(plain.aLinkObjectRoot, linked.Transform.Parent);
        Assert.True(linked.ActiveInHierarchy);
    }

    [Fact]
    public void ALandingMovesItsTileOnceAndEachStepTheNext()
    {
        using var race = RaceWithView.Start();
        race.Stage.vMap.Load(race.Room.aMap);
        race.Run(100);
        race.Stage.vMap.UpdateScroll(1, 2, Offsets);
        var platform = race.Room.aMap.aPlatformList[1];
        string name = race.Stage.vMap.aPlatformList[1]!.Object.Name;

        // Landing on tile 2 and then entering it gives one reaction. Entering 3 gives the next and
        // jumping off 3 its own, while landing on 0 and entering it again counts once.
        platform.aOnObjectLandTile!(2);
        platform.aOnObjectEnterTile!(2);
        platform.aOnObjectEnterTile!(3);
        platform.aOnObjectJumpTile!(3);
        platform.aOnObjectLandTile!(0);
        platform.aOnObjectEnterTile!(0);

        Assert.Equal(["Index 2", "Walk 1", "Index 3", "Walk 1", "Index 3", "Jump 1", "Index 0", "Walk 1"],
            from call in race.Host.AnimatorCalls where call.Object == name select $"{call.Parameter} {call.Value}");
    }

    [Fact]
    public void AReactionDoesNotRestartARunningTrapAnimation()
    {
        using var race = RaceWithView.Start(kind: VuzaMapPlatformType.TrapHole);
        race.Stage.vMap.Load(race.Room.aMap);
        race.Run(100);
        race.Stage.vMap.UpdateScroll(1, 2, Offsets);
        var trap = race.Room.aMap.aPlatformList[1].aOnTrapEvent!;
        // Counts over the whole log each time, so the expected numbers below are running totals.
        int Actions() => race.Host.AnimatorCalls.Count(call => call is { Object: "Trap", Parameter: "Action" });

        trap(VuzaMapPlatformTrapEvent.Reaction, false);
        trap(VuzaMapPlatformTrapEvent.Reaction, false);
        Assert.Equal(1, Actions());
        // A fall gets through although the reaction before it is still running.
        trap(VuzaMapPlatformTrapEvent.Fall, false);
        Assert.Equal(2, Actions());

        // After 2 s the earlier animations are over, so a reaction is accepted again.
        race.Host.Run(2);
        trap(VuzaMapPlatformTrapEvent.Reaction, true);
        Assert.Equal(3, Actions());
    }

    /// <summary>
    /// The sign tells on which side of the trap along z the effect lies; for the spring trap it
    /// must be exactly level.
    /// </summary>
    [Theory]
    [InlineData(VuzaMapPlatformType.TrapBlock, 1)]
    [InlineData(VuzaMapPlatformType.TrapHole, -1)]
    [InlineData(VuzaMapPlatformType.TrapSpring, 0)]
    public void AnAccessorysEffectAppearsAtTheTrap(VuzaMapPlatformType kind, int depthSign)
    {
        using var race = RaceWithView.Start(kind: kind);
        race.Stage.vMap.Load(race.Room.aMap);
        race.Run(100);
        race.Stage.vMap.UpdateScroll(1, 2, Offsets);
        var trap = race.Stage.vMap.aPlatformList[1]!.EventAnim!;

        race.Room.aMap.aPlatformList[1].aOnTrapEvent!(VuzaMapPlatformTrapEvent.Reaction, true);
        race.Host.Run(.1);

        var offset = trap.Object.InChildren<StageFx>()!.Transform.Position - trap.Transform.Position;
        Assert.Equal(depthSign, Math.Sign(offset.Z));
        // The shift in depth is tiny, so the effect still appears at the trap's own place.
        Assert.InRange(offset.Length(), 0, .01f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WeatherAndTheStartEffectFollowTheEffectsOption(bool isOn)
    {
        using var race = RaceWithView.Start();
        GameManager.main.SetEffectOption(isOn);

        race.View.vAnimator.Play("Entry");
        // The option is set before the weather is switched on, so it must also hold for effects
        // that start later.
        foreach (var weather in race.Stage.vMap.vWeatherObjects)
            weather.Active = true;
        race.Run(100);

        SceneObject[] effects = [.. race.Stage.vMap.vWeatherObjects, race.View.Object.InChildren<VfxRecache>()!.Object];
        Assert.All(effects, effect => Assert.Equal(isOn, effect.InChildren<Renderer>() is not null));
    }

    [Fact]
    public void SceneryPartsAppearWhenTheRaceStartsAndStayForReusedViews()
    {
        using var race = RaceWithView.Start();
        var part = new SceneObject("Part");
        var view = Scenes.Place(new SceneObject("Block", part).With(new StageMapBlock { vEnableOnJumpObjects = [part] }));
        var map = race.Stage.vMap;
        map.Load(race.Room.aMap);
        race.Stage.SetViewPlayer(race.View);
        // The block is created while play is stopped, which is why its part has to be hidden at
        // first.
        race.Player.StopPlay();
        view.OnCreateBlock(map, race.Room.aMap.aBlockLists[0][0]);
        race.Host.Step();
        Assert.False(part.Active);

        // The view is inactive while play starts, so it cannot rely on being told; creating the
        // block again has to catch up with the running race.
        view.Object.Active = false; // as in the pool
        race.Player.StartPlay();
        view.Object.Active = true;
        view.OnCreateBlock(map, race.Room.aMap.aBlockLists[0][0]);
        Assert.True(part.Active);
    }

    [Fact]
    public void TheDeathFlameReplacesTheBottomFlameAndRisesToThePlayer()
    {
        using var race = RaceWithView.Start();
        race.Stage.aControlPlayer = race.View;
        race.Stage.vMap.Load(race.Room.aMap);
        // Raising the bottom flame first makes it visible, so that its disappearance below means
        // something.
        race.Room.aMap.aBottomFlame.UpdateScroll(3000, 16);
        var bottomFlame = race.Stage.vMap.vBottomFlame.Object;
        var deathFlame = race.Stage.vFlameTouchGameOverObject;

        deathFlame.Active = true;
        var flames = deathFlame.FindDescendant("Flames")!.Transform;
        // Checked before a frame has run, so the flame must already be placed at least one unit
        // below the player when it is activated.
        Assert.InRange(flames.Position.Y, -99, race.View.Transform.Position.Y - 1); // from its first frame on
        race.Host.Run(1);

        Assert.False(bottomFlame.Active);
        Assert.Equal(race.View.Transform.Position.Y, flames.Position.Y, .1f);
        // Switching the death flame off has to give the bottom flame back.
        deathFlame.Active = false;
        Assert.True(bottomFlame.Active);
    }

    [Fact]
    public void TheFlameViewFollowsOnlyTheLoadedCourse()
    {
        using var race = RaceWithView.Start();
        var (map, own, other) = (race.Stage.vMap, race.Room.aMap.aBottomFlame, new VuzaMapBottomFlame());
        map.Load(race.Room.aMap);
        Assert.False(map.vBottomFlame.Object.Active);
        own.UpdateScroll(3000, 16); // high enough to hide below the viewport
        Assert.True(map.vBottomFlame.Object.Active);
        Assert.Equal(own.aCoordY / 1000f - 10, map.vBottomFlame.Transform.Position.Y, 4);

        other.Init();
        // From here on the view is bound to the other flame, so resetting and raising the course's
        // own flame must not show it.
        map.vBottomFlame.Init(other);
        own.Init();
        own.UpdateScroll(3000, 16);

        Assert.False(map.vBottomFlame.Object.Active);
        // In this state the flame is shown at its own height, 8000 / 1000 = 8, without the 10
        // units taken off in the other checks.
        other.SetScroll(8000, VuzaMapBottomFlame.ScrollState.SlowScroll);
        map.vBottomFlame.Init(other);
        Assert.Equal(8, map.vBottomFlame.Transform.Position.Y, 4);
        // Binding to a flame that has already moved must place the view at once, without waiting
        // for its next move.
        map.vBottomFlame.Init(own);
        Assert.Equal(own.aCoordY / 1000f - 10, map.vBottomFlame.Transform.Position.Y, 4);
    }

    /// <summary>The sheets change this course's sky and lighting at 80 m.</summary>
    [Fact]
    public void TheEnvironmentBlendsWhileClimbingAndSnapsOnLoad()
    {
        using var race = RaceWithView.OnShippedCourse(1001, seed: 5);
        var map = race.Stage.vMap;
        var specs = race.Room.aMap.aMapSpec.aEnvironmentSpecTable.aSpecs;
        race.Room.aMap.Construct(20_000);
        map.Load(race.Room.aMap);
        map.UpdateScroll(1, 2, Offsets);
        Assert.Equal(specs[0].aAmbientColors[1], RenderSettings.Ambient.G);

        // 80 m are 8 units, as 1 m is 100 in course coordinates, so height 9 lies just past the
        // change.
        map.UpdateScroll(9, 2, Offsets);
        race.Host.Run(2);
        // After 2 s the green channel must lie strictly between both specs, which also requires
        // the second one to be darker; after 5 s the blend must be complete.
        Assert.InRange(RenderSettings.Ambient.G, specs[1].aAmbientColors[1] + .01f, specs[0].aAmbientColors[1] - .01f);
        race.Host.Run(3);
        Assert.Equal(specs[1].aAmbientColors[1], RenderSettings.Ambient.G);

        // Loading again must drop the finished blend: the first spec's colour is expected without
        // any frame in between.
        map.Load(race.Room.aMap);
        map.UpdateScroll(1, 2, Offsets);
        Assert.Equal(specs[0].aAmbientColors[1], RenderSettings.Ambient.G);
    }
}
