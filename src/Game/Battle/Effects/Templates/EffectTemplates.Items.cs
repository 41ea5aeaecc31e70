/*
 * Builds the visuals for item pickups and for the combo number. The boost, barrier and spring
 * pickups pair a short _Burst with an _Emblem over the head that outlives it, while the plain and
 * combo pickups throw stars instead of showing an emblem. ComboCount shows a number whose tile
 * StageFx.UpdateTile selects afterwards.
 */
using static Climbrace.Game.Battle.FxBuilder;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

// Item pickup effects, shown above the collecting player's head.
public static partial class EffectTemplates
{
    /// <summary>
    /// Also the height of the medal and bonus in the accessory effects, so a change moves those
    /// too.
    /// </summary>
    private const float cOverHead = 118;
    private const string cGold = "#ffcf3f";
    private const string cBlue = "#57b4ff";

    /// <summary>
    /// Four beats a second, against 2.2 for the wings at the ankles.
    /// </summary>
    private static readonly Clip cQuickFlap = new("QuickFlap", loop: true)
    {
        { At,       0, .125, .25 },
        { Rotate(""), 18, -18,  18 },
    };

    public static SceneObject ItemGet() => Vfx(
        Additive(
            Single("ItemGet/flash", new() { Lifetime = .2f, StartSize = .6f, EndSize = 1.5f }),
            Single("ItemGet/ring", new() { Lifetime = .3f, StartSize = .5f, EndSize = 1.7f })),
        Behind(
            Emitter("ItemGet/star", new() { Burst = 5, Lifetime = .4f, FlyDistance = 80, EndSize = .5f, Spin = 300 })));

    /// <summary>
    /// The burst ends at .35 seconds, and the plus signs and stars fly on until .45.
    /// </summary>
    public static SceneObject GetCombo() => Vfx(
        Behind(
            _Burst("GetCombo/burst", .35f, .4f, 1.6f, pSpin: 60).Tinted(cGold),
            Emitter("GetCombo/plus",
                new()
                {
                    Burst = 4,
                    Lifetime = .45f,
                    StartSize = .5f,
                    EndSize = .5f,
                    FlyDistance = 60,
                    ThrowHeight = 15,
                }),
            Emitter("GetCombo/star",
                new() { Burst = 6, Lifetime = .45f, FlyDistance = 60, ThrowHeight = 15, Spin = 300 })));

    public static SceneObject GetComboBoost() => Vfx(
        Behind(
            _Burst("GetComboBoost/burst", .3f, .4f, 1.25f).Tinted(cPurple),
            Emitter("GetComboBoost/zap", new() { Burst = 5, Lifetime = .25f, FlyDistance = 110 }).Tinted(cLilac)),
        _OverHead(_Emblem("GetComboBoost/bolt")));

    public static SceneObject GetBarrier() => Vfx(
        Behind(
            _Burst("GetBarrier/burst", .4f, .3f, 1.2f).Tinted(cBlue)),
        _OverHead(_Emblem("GetBarrier/shield")));

    public static SceneObject GetJumpBoost() => Vfx(
        Behind(
            _Burst("GetJumpBoost/burst", .35f, .4f, 1.6f, pSpin: 60).Tinted(cTeal)),
        _OverHead(
            _HeadWing(),
            Mirrored(_HeadWing()),
            _Emblem("GetJumpBoost/boot")));

    /// <summary>
    /// At sets the whole position anew, so it must repeat cOverHead. Building on _Emblem gives the
    /// wings the boot's lifetime, pop and drift, so that the three move as one.
    /// </summary>
    private static Particles _HeadWing() => _Emblem("GetJumpBoost/wing").At(-16, cOverHead).Animated(cQuickFlap);

    /// <summary>
    /// The bounces start at .1 and .35 seconds and last .25 each, so the second begins as the first
    /// ends.
    /// </summary>
    public static SceneObject GetSpring() => Vfx(
        Additive(
            Single("GetSpring/bounce", new() { Lifetime = .25f, StartSize = .5f, EndSize = 1.3f, Delay = .1f })
                .At(0, cOverHead - 26),
            Single("GetSpring/bounce", new() { Lifetime = .25f, StartSize = .5f, EndSize = 1.3f, Delay = .35f })
                .At(0, cOverHead - 26)),
        Behind(
            _Burst("GetSpring/burst", .35f, .4f, 1.6f, pSpin: 60).Tinted(cRed)),
        _OverHead(_Emblem("GetSpring/spring 0 1 2")));

    public static SceneObject ComboCount()
    {
        // Joins the numbers 0 to 19 into one sprite list, in order, so that a tile's index equals
        // the number in its name.
        var number = _Emblem("ComboCount/tile " + string.Join(' ', Enumerable.Range(0, 20))).At(0, 46);
        // _Emblem takes no delay, so it is set afterwards. The number starts .02 seconds after the
        // flash and ends at .12 + .8 = .92.
        number.Delay = .12f;
        // The particles that are drawn must be the same object that TileAnimationParticle
        // receives, or UpdateTile would not change the visible number.
        return Vfx(KeptOnScreen(58, 86,
                Additive(Single(
                    "ComboCount/flash", new() { Lifetime = .3f, StartSize = .5f, EndSize = 1.2f, Delay = .1f })
                        .At(0, 46)),
                InFront(number)))
            .With(new TileAnimationParticle { vParticleSystem = number }).Object;
    }

    /// <summary>A short burst from a white sprite, for the caller to tint.</summary>
    private static Particles _Burst(string pSprite, float pSeconds, float pFrom, float pTo, float pSpin = 0) =>
        Single(pSprite, new() { Lifetime = pSeconds, StartSize = pFrom, EndSize = pTo, Spin = pSpin });

    private static SceneObject _OverHead(params ReadOnlySpan<INode> pPieces) => KeptOnScreen(45, 0, InFront(pPieces));

    /// <summary>
    /// The bursts last .3 to .4 seconds, so a lifetime of .8 leaves the emblem on its own for at
    /// least half of its time.
    /// </summary>
    private static Particles _Emblem(string pSprites) =>
        Single(pSprites, new() { Lifetime = .8f, IsPopping = true, Drift = new(0, 25) }).At(0, cOverHead);
}
