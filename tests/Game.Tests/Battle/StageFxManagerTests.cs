/*
 * Exercises the pool behind the stage's effects: when an effect returns to it, when a finished one
 * is handed out again, and when a new one is needed. The tests start a race with a view, spawn
 * through the manager and step the host so that lifetimes run out. Comparing StageFx references
 * tells reuse from creation. Effects that no variable holds are found by name in the scene tree.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class StageFxManagerTests
{
    private static readonly AssetInfo Dust = new("Fxs/Fx_JumpDust", "Prefabs0");
    private static readonly AssetInfo Bubble = new("Fxs/Fx_Barrier", "Prefabs0");

    [Fact]
    public void AnEffectIsPooledAfterItsDurationAndReused()
    {
        using var race = RaceWithView.Start();
        var effects = Effects(race);
        var first = Create(race, Dust);
        Assert.Equal(race.View.Transform.Position, first.aTransform.Position);
        // Stops 0.05 s short of the duration; the next 0.1 s crosses it, so the end is pinned to
        // that short window.
        race.Host.Run(first.vDurationTime - .05);
        Assert.True(first.Object.Active);
        race.Host.Run(.1);
        Assert.False(first.Object.Active);

        var again = Create(race, Dust);
        Assert.Same(first, again);
        // A lifetime left over from the first use would end the reused effect too early.
        Assert.Equal((true, 0f), (again.Object.Active, again.aLifeTime));
        // The pooled effect is in use again, so a further request has to yield another instance.
        Assert.NotSame(again, Create(race, Dust));
        Assert.Equal(effects.vGlobalFxRoot, again.aTransform.Parent);
    }

    [Fact]
    public void AnEffectDestroyedTwiceIsPooledOnce()
    {
        using var race = RaceWithView.Start();
        var (early, late) = (Create(race, Dust), Create(race, Bubble));
        race.Host.Run(1);
        early.Destroy(); // already ended
        late.Destroy();
        late.Destroy();
        // If ending twice had put one effect into the pool twice, both calls would return that
        // same instance.
        Assert.NotSame(Create(race, Dust), Create(race, Dust));
        Assert.NotSame(Create(race, Bubble), Create(race, Bubble));
    }

    [Fact]
    public void EffectsDestroyedWithTheirParentAreNotReused()
    {
        using var race = RaceWithView.Start();
        var (carried, waiting) = (Create(race, Bubble), Create(race, Bubble));
        // One effect is already pooled and the other still in use when the anchor is destroyed, so
        // neither way of holding a dead object goes untested.
        waiting.Destroy();
        Scenes.Destroy(race.View.vCenterFxRoot.Object);
        race.Host.Step();
        // Ending an effect whose object is already gone must not bring it into the pool.
        carried.Destroy();

        // The player's anchor no longer exists, so this spawns through CreateFx at a plain
        // position instead of through Create.
        var next = Effects(race).CreateFx(carried.aAssetKey, Vector3.One, null)!;
        Assert.NotSame(carried, next);
        Assert.NotSame(waiting, next);
        Assert.True(next.Object.ActiveInHierarchy);
    }

    [Fact]
    public void PreloadedEffectsAreUsedBeforeNewOnes()
    {
        using var race = RaceWithView.Start();
        // Each preloading call adds one waiting instance even though others are already waiting:
        // three here and the player's one make four.
        for (int i = 0; i < 3; i++)
            Effects(race).ValidateFxAssetKey(Dust, pPreLoading: true);
        var preloaded = Dusts();
        Assert.Equal(4, preloaded.Count); // one was preloaded for the player
        Assert.All(preloaded, dust => Assert.False(dust.Object.Active));

        race.Host.Run(.2);
        for (int i = 0; i < 4; i++)
            Create(race, Dust);
        // Sets are compared regardless of order, so this demands the same four instances; a fifth,
        // newly created one would fail it.
        Assert.Equal(preloaded, Dusts());
        Assert.All(preloaded, dust => Assert.True(dust.Object.Active));

        // Inactive effects are included because preloaded ones wait switched off; the set holds
        // references, so it also tells instances apart.
        HashSet<StageFx> Dusts() => [.. Find("Fx_JumpDust", Effects(race).vGlobalFxRoot, includeInactive: true)];
    }

    [Fact]
    public void WithEffectsOffTheyStayHiddenAndAreStillReused()
    {
        using var race = RaceWithView.Start();
        GameManager.main.SetEffectOption(false);
        var first = Create(race, Dust);
        Assert.False(first.Object.Active);
        // A hidden effect must still reach its end within this second, otherwise the next request
        // could not get it back.
        race.Host.Run(1);
        Assert.Same(first, Create(race, Dust));
    }

    [Fact]
    public void AnEffectKeepsItsSizeOnAScaledAnchor()
    {
        using var race = RaceWithView.Start();
        var anchor = race.View.vCenterFxRoot;
        for (int i = 1; i <= 3; i++)
        {
            // Stretches x alone, from 1 to 3. The bubble ended in one pass can be reused in the
            // next, so a scale adapted to the previous anchor must not linger.
            anchor.LocalScale = new(i, 1, 1);
            var bubble = Create(race, Bubble);
            Assert.Equal(Vector3.One, bubble.aTransform.Scale);
            Assert.Equal(0, Vector3.Distance(anchor.Position, bubble.aTransform.Position), 5);
            bubble.Destroy();
        }
    }

    [Fact]
    public void RunningAndReusedEffectsAllocateNothing()
    {
        // The lasting effects are spawned once and keep running throughout, while the quick ones
        // are spawned again and again by PlayFor.
        string[] lasting = ["JumpBoost", "JumpBoostAlarm", "ComboBoost", "Barrier", "BarrierAlarm", "Hopper_SwordCast",
            "Hopper_WarpTrail"];
        string[] quick = ["JumpDust", "BoostJumpEffect", "GetSpring", "ComboCount", "Equip_Support", "Runner_B_Jump"];
        using var race = RaceWithView.Start();
        foreach (string name in lasting)
            Create(race, new("Fxs/Fx_" + name, "Prefabs0"));
        // Keys are built ahead, since joining the names inside the measured loop would itself
        // allocate.
        AssetKey[] keys = [.. quick.Select(name => AssetManager.get.CreateAssetKey("Prefabs0", "Fxs/Fx_" + name)!)];
        race.View.vAnimator.Enabled = false; // no footstep effects
        // Warm-up: 360 frames with a spawn every tenth make 36 spawns, six of each quick effect,
        // so pools are filled before counting starts.
        PlayFor(seconds: 6);

        // Counts this thread's allocations alone; the measured 3 s contain 18 spawns, three of
        // each quick effect.
        long before = GC.GetAllocatedBytesForCurrentThread();
        PlayFor(seconds: 3);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void PlayFor(int seconds)
        {
            for (int frame = 0; frame < seconds * 60; frame++)
            {
                // Frame 0 spawns keys[0], frame 50 keys[5], and frame 60 starts over with keys[0].
                if (frame % 10 == 0)
                    Effects(race).CreatePlayerFx(keys[frame / 10 % keys.Length], race.View, 0);
                race.Host.Step();
            }
        }
    }

    [Fact]
    public void SubEffectsArePreloadedAndSpawnedWithTheirEffect()
    {
        const string pair = "Fxs/Fx_Pair";
        // Templates are registered statically, so the name is checked first to avoid adding it
        // twice.
        if (!Templates.Has("Prefabs0/" + pair))
            Templates.Add(
                "Prefabs0/" + pair,
                () => new SceneObject("Fx_Pair")
                    .With(new StageFx { vVfxPrefab = Templates.Of(Nothing), vSubFxAssetInfos = [Bubble] }));
        using var race = RaceWithView.Start();
        Effects(race).ValidateFxAssetKey(new AssetInfo(pair, "Prefabs0"), pPreLoading: true);
        race.Host.Run(.2);
        // Taken after preloading the pair alone, so the bubbles in this list came along with it or
        // were there before the pair was shown.
        var bubbles = Bubbles(includeInactive: true);
        Assert.Empty(Bubbles(includeInactive: false));

        Create(race, new(pair, "Prefabs0"));
        var shown = Assert.Single(Bubbles(includeInactive: false));
        // The bubble that appears has to be one of those already there, not one created at the
        // moment of the spawn.
        Assert.Contains(shown, bubbles);
        Assert.Equal(race.View.vCenterFxRoot, shown.aTransform.Parent);

        // Searches below the player's view and below the manager, as a bubble may hang under
        // either.
        List<StageFx> Bubbles(bool includeInactive) =>
            [.. Find("Fx_Barrier", race.View, includeInactive), .. Find("Fx_Barrier", Effects(race), includeInactive)];
    }

    private static SceneObject Nothing() => new("Nothing");

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void ABarrierBurstsAtItsEndUnlessASkillHidesIt(bool isShown, int bursts)
    {
        using var race = RaceWithView.Start();
        var alarm = Create(race, new("Fxs/Fx_BarrierAlarm", "Prefabs0"));
        race.Host.Run(.2);
        // Hiding comes before ending: the burst depends on whether the alarm was shown at the
        // moment it was destroyed.
        alarm.Show(isShown);
        alarm.Destroy();
        Assert.Equal(bursts, Find("Fx_BarrierEnd", Effects(race)).Count());
    }

    /// <summary>
    /// The bounds below are 0.15 and 1.85, so a player at 0.1 or 1.9 is already outside them and
    /// tiles that merely followed the player would fail.
    /// </summary>
    [Theory]
    [InlineData("ComboCount", .1f)]
    [InlineData("ComboCount", 1.9f)]
    [InlineData("Equip_HighSelectCount", .1f)]
    [InlineData("Equip_HighSelectCount", 1.9f)]
    public void NumbersStayOnScreenAtAWall(string effect, float x)
    {
        using var race = RaceWithView.Start();
        // With the view and its animator off, neither can move the player away from the position
        // set by hand.
        race.View.Enabled = false;
        race.View.vAnimator.Enabled = false;
        race.View.Transform.Position = new(x, 0, 0);
        var number = Create(race, new("Fxs/Fx_" + effect, "Prefabs0"))
            .aVfxTransform.Object.Get<TileAnimationParticle>()!;
        race.Host.Step();
        foreach (var tile in number.vOtherParticleSystems.Append(number.vParticleSystem))
            Assert.InRange(tile.Transform.Position.X, .15f, 1.85f);
    }

    /// <summary>
    /// Matches the exact object name. Inactive objects, such as pooled effects, are left out unless
    /// asked for.
    /// </summary>
    private static IEnumerable<StageFx> Find(string name, INode root, bool includeInactive = false) =>
        root.Object.AllInChildren<StageFx>(includeInactive).Where(fx => fx.Object.Name == name);

    private static StageFxManager Effects(RaceWithView race) => race.Stage.vFxManager;

    private static StageFx Create(RaceWithView race, AssetInfo effect) =>
        Effects(race).CreatePlayerFx(AssetManager.get.CreateAssetKey(effect)!, race.View, 0)!;
}
