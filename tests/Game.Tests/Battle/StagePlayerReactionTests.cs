/*
 * Checks how a player's view reacts to the simulation: sounds of jumps and mud, effects of buffs,
 * items and accessories, and the tiles that spell a distance. The tests advance the race in
 * simulated milliseconds, cause an event through the player, its body or their delegates, and then
 * read the host's sound list or the effects in the scene. Where the start of a race leaves sounds
 * or effects of its own, a count taken just before the event keeps them out.
 */
using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tests.Battle;

public class StagePlayerReactionTests
{
    /// <summary>
    /// A speed scale of 1000 still has the plain sound and 1001 already the boosted one, so the
    /// border lies directly between them.
    /// </summary>
    [Theory]
    [InlineData(VuzaMapPlatformType.Normal, 1000, "RUNNER_JUMP_NORMAL")]
    [InlineData(VuzaMapPlatformType.Normal, 1001, "RUNNER_JUMP_NORMAL_BOOST")]
    [InlineData(VuzaMapPlatformType.Spring, 1000, "RUNNER_JUMP_SPRING")]
    [InlineData(VuzaMapPlatformType.Spring, 1001, "RUNNER_JUMP_SPRING_BOOST")]
    public void AJumpSoundsLikeItsPlatformAndSpeed(VuzaMapPlatformType kind, int speed, string sound)
    {
        using var race = RaceWithView.Start(kind: kind);
        race.Run(320);
        // This first jump merely brings the player up to a platform of the wanted kind; the second
        // one is measured.
        race.Player.Jump();
        race.RunUntil(() =>
            race.Body is { aIsBottomLanding: true, aCoordY: > 0 }); // the ground is always a normal platform
        race.Run(160);
        race.Body.aBuffJumpSpeedScale = speed;
        int soundCount = race.Host.Sounds.Count;
        race.Player.Jump();
        race.Run(160);
        Assert.Equal(["RUNNER_JUMP_START", sound], race.Host.Sounds.Skip(soundCount).Select(one => one.Clip));
    }

    [Fact]
    public void TheMudSoundLoopsWhileThePlayerWalksOnMud()
    {
        using var race = RaceWithView.Start(kind: VuzaMapPlatformType.Mud);
        var source = race.View.vPlatformAudioSource!;
        race.Run(320);
        // The player is still on the ground, which is not mud, so nothing may be heard yet.
        Assert.False(source.IsPlaying);
        race.Player.Jump();
        race.RunUntil(() => race.Body is { aIsBottomLanding: true, aCoordY: > 0 });
        Assert.Equal((true, "RUNNER_MUD_MOVE"), (source.IsPlaying, source.Clip!.Name));
        race.Run(160);
        race.Player.Jump();
        race.Run(160);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void TheMudSoundStopsWhenTheMatchEnds()
    {
        using var race = RaceWithView.Start(kind: VuzaMapPlatformType.Mud);
        race.Run(320);
        race.Player.Jump();
        race.RunUntil(() => race.View.vPlatformAudioSource!.IsPlaying);

        // The player has not left the mud here, so the end of the match alone has to silence the
        // loop.
        race.View.PlayGameOverEvent(pIsCutscene: false);

        Assert.False(race.View.vPlatformAudioSource!.IsPlaying);
    }

    [Fact]
    public void ABuffShowsItsEffectAndWarnsBeforeItEnds()
    {
        using var race = RaceWithView.Start();
        VuzaBuff.CreateBarrierBuff(race.Room, race.Player, pDurationTime: 3000);
        race.Run(160);
        Assert.Equal(["Fx_Barrier"], LastingEffects(race));
        VuzaBuff.CreateBarrierBuff(race.Room, race.Player, pDurationTime: 3000);
        race.Run(160);
        Assert.Equal(["Fx_Barrier"], LastingEffects(race));
        // The renewed barrier is now 2720 ms into its 3000, so 280 remain and the alarm has
        // replaced the normal effect. Another 480 ms takes it past its end.
        race.Run(2560);
        Assert.Equal(["Fx_BarrierAlarm"], LastingEffects(race));
        race.Run(480);
        Assert.Empty(LastingEffects(race));
    }

    /// <summary>
    /// The second case passes no sounds, which leaves the params array empty: a rewind must be
    /// silent.
    /// </summary>
    [Theory]
    [InlineData(false, "ITEM_COMBO_UP")]
    [InlineData(true)]
    public void ARewindDoesNotRepeatAnItemsEffectsAndSound(bool isRewinding, params string[] sounds)
    {
        using var race = RaceWithView.Start(cells: [("BalanceItemTableCSV", 0, "아이템 드랍 확률", "100")]);
        race.Run(160);
        // First throws if the course holds no item of this type; the drop value of 100 set above
        // makes one likely to be there.
        var item = race.Room.aMap.aItemList.First(item => item is { aType: VuzaMapItemType.ComboUp })!;
        int soundCount = race.Host.Sounds.Count, effectCount = Effects(race).Count();
        race.Room.aIsRewinding = isRewinding;
        // Calls the delegate directly, without a simulation step, so the rewinding flag is what
        // separates the two cases.
        race.Player.aOnItemCaptureDelegate!(item);
        Assert.Equal(sounds, race.Host.Sounds.Skip(soundCount).Select(sound => sound.Clip));
        Assert.Equal(isRewinding ? 0 : 3, Effects(race).Count() - effectCount);
    }

    /// <summary>Platform help counts once between two falls, and effects appear one at a time.</summary>
    [Fact]
    public void AccessoryEffectsAreShownOneAtATime()
    {
        using var race = RaceWithView.Start();
        race.Run(160);
        var ring = new VuzaAccOptionEffectAccum();
        ring.Accumulate(VuzaAccSpecTable.get.aAccSpecDic.Values.First());
        foreach (var effect in (ReadOnlySpan<VuzaAccOptionEffect.EffectType>)[
            VuzaAccOptionEffect.EffectType.TrapBlockPass, VuzaAccOptionEffect.EffectType.MudPass,
            VuzaAccOptionEffect.EffectType.Combo])
            race.Body.aOnAccOptionActivationDelegate!(VuzaAccSpec.WorkCategory.Mud, ring, effect, 2);

        // An activation shows nothing by itself; the first effect appears with the steps that
        // follow.
        Assert.Empty(Visible());
        race.Run(32);
        Assert.Equal(["Fx_Equip_Support"], Visible());
        // Brings the time since the activations to 512 ms, with one effect still alone; at 576 ms
        // the combo effect has joined it. The two platform helps share one support effect.
        race.Run(480);
        Assert.Equal(["Fx_Equip_Support"], Visible());
        race.Run(64);
        // Sorted by name, as the search follows the scene tree and not the order of appearance.
        Assert.Equal(["Fx_Equip_ComboSelectCount", "Fx_Equip_Support"], Visible().Order());

        IEnumerable<string> Visible() =>
            Effects(race).Select(fx => fx.Object.Name).Where(name => name.StartsWith("Fx_Equip_"));
    }

    /// <summary>
    /// Joins effects attached to the player with those under the global root, since a reaction may
    /// use both places.
    /// </summary>
    private static IEnumerable<StageFx> Effects(RaceWithView race) =>
        race.View.Object.AllInChildren<StageFx>()
            .Concat(race.Stage.vFxManager.vGlobalFxRoot.Object.AllInChildren<StageFx>());

    /// <summary>
    /// A duration of 0 marks an effect without an end of its own, which separates buff effects from
    /// passing ones.
    /// </summary>
    private static IEnumerable<string> LastingEffects(RaceWithView race) =>
        Effects(race).Where(fx => fx.vDurationTime == 0).Select(fx => fx.Object.Name);

    // Tiles 0 to 8 are the digits 1 to 9, 9 is 0, 11 the unit, 12 a blank.
    [Theory]
    [InlineData(7, 6, 11, 12, 12)]
    [InlineData(25, 1, 4, 11, 12)]
    [InlineData(140, 0, 3, 9, 11)]
    public void ADistanceIsShownByTiles(int value, params int[] tiles) =>
        Assert.Equal(tiles, Enumerable.Range(0, 4).Select(position => StagePlayer.GetDistanceTile(value, position)));
}
