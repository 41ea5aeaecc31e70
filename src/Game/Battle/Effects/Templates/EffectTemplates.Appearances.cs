/*
 * Builds the visuals for the start of a race, landing, death, a tap and warping. The methods
 * compose sprites and emitters in depth groups and attach clips to the pieces that turn, hover or
 * change size. Single and burst pieces carry their own lifetime, while Lasting pieces are given
 * none and depend on the effect's owner or duration. Start differs from the others: it returns a
 * VfxRecache that refers to an inactive body.
 */
using static Climbrace.Game.Battle.FxBuilder;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

// Effects for spawning, landing, dying and warping.
public static partial class EffectTemplates
{
    private const string cSoot = "#8f7fa8";

    /// <summary>
    /// The sword starts at twice its size and reaches its normal size in .12 seconds, like a stamp.
    /// </summary>
    private static readonly Clip cStrike = new("Strike")
    {
        { At,                          0,  .12 },
        { Width("", Ease.In),          2,    1 },
        { Height("", Ease.In),         2,    1 },
    };

    /// <summary>
    /// Moves the object that wraps the sword, so it can run beside cStrike, which scales the sword
    /// itself.
    /// </summary>
    private static readonly Clip cHover = new("Hover", loop: true)
    {
        { At,           0,  .4,  .8 },
        { MoveY(""),    3,  -3,   3 },
    };

    /// <summary>
    /// Slightly longer than the moon's lifetime of .58 seconds, so the moon is still turning when
    /// it ends.
    /// </summary>
    private static readonly Clip cRoll = new("Roll")
    {
        { At,                          0,  .6 },
        { Rotate("", Ease.Linear),      15, -15 },
    };

    /// <summary>
    /// 0 and 360 degrees look the same, so the loop has no seam, and the linear ease keeps the
    /// speed constant across it.
    /// </summary>
    private static readonly Clip cWhirl = new("Whirl", loop: true)
    {
        { At,                          0, .72 },
        { Rotate("", Ease.Linear),       0, 360 },
    };

    /// <summary>Played by the entry clip at the start of a race.</summary>
    public static VfxRecache Start()
    {
        var sparkle = Vfx(
            Additive(
                Single("Start/beam", new() { Lifetime = .6f, StartSize = .5f, EndSize = 1 }),
                Single("Start/ring", new() { Lifetime = .5f, StartSize = 1.4f, EndSize = .5f }),
                Emitter("Shapes/spark",
                    new() { Burst = 8, Lifetime = .45f, Area = new(110, 30), Drift = new(0, 170), EndSize = .4f })));
        // The body starts inactive, so its particles do not play as soon as it is built. The
        // duration of .6 below equals the lifetime of the beam, the longest piece.
        var body = new SceneObject("Body", sparkle.With(new VfxDetailSwitch())).Inactive();
        return new SceneObject("Start", body)
            .With(new VfxRecache { vfxBody = body, vfxPos = VfxRecache.VfxPos.Foot, duration = .6f });
    }

    /// <summary>The effect of a landing, which looks the same on every platform.</summary>
    public static SceneObject Land() => Vfx(
        Additive(
            Single("JumpDust/ring", new() { Lifetime = .22f, StartSize = .4f, EndSize = 1.2f })));

    /// <summary>
    /// The poofs start at .08, .22 and .36 seconds and last .3 each, so they overlap into one cloud
    /// that ends at .66, shortly before the stars at .7.
    /// </summary>
    public static SceneObject Die() => Vfx(
        Behind(
            _Poof("Die/poof0", 0), _Poof("Die/poof1", .14f), _Poof("Die/poof2", .28f),
            Emitter("Die/star",
                new() { Burst = 6, Lifetime = .7f, ThrowHeight = 60, FlyDistance = 130, Spread = 200, Spin = 300 })),
        InFront(
            Single("Die/pow", new() { Lifetime = .22f, StartSize = 1.1f, IsPopping = true })));

    private static Particles _Poof(string pSprite, float pDelay) =>
        Single(pSprite, new() { Delay = .08f + pDelay, Lifetime = .3f, StartSize = .9f, EndSize = 1.35f }).Tinted(cSoot);

    /// <summary>Shown once for each tap.</summary>
    public static SceneObject Hopper_SwordCast() => Vfx(
        Additive(
            Lasting("Hopper_SwordCast/glow", new() { StartSize = .65f, EndSize = .65f, IsPopping = true })),
        Behind(
            new SceneObject(
                "Sword", Lasting("Hopper_SwordCast/sword", new() { StartSize = .65f, EndSize = .65f }).Animated(cStrike))
                    .Animated(cHover)));

    /// <summary>
    /// The ring ends at .4 seconds and the stars at .45, which leaves the moon alone until .58.
    /// </summary>
    public static SceneObject Hopper_WarpPoint() => Vfx(
        Additive(
            Single("Hopper_WarpPoint/ring", new() { Lifetime = .4f, StartSize = .3f, EndSize = 1.2f })),
        Behind(
            Single("Hopper_WarpPoint/moon",
                new() { Lifetime = .58f, StartSize = 1.4f, EndSize = 1.4f, IsPopping = true }).Animated(cRoll),
            Emitter("Hopper_WarpPoint/star", new() { Burst = 6, Lifetime = .45f, FlyDistance = 70, Spin = 200 })));

    /// <summary>The trail of a warp, which points upwards.</summary>
    public static SceneObject Hopper_WarpTrail() => Vfx(
        Additive(
            Lasting("Hopper_WarpTrail/trail", new()),
            Lasting("Hopper_WarpTrail/head", new()).Animated(cWhirl)).Rotated(90),
        Behind(
            Emitter("Hopper_WarpTrail/star",
                new() { Rate = 25, Lifetime = .4f, Area = new(30, 0), IsInWorldSpace = true })));
}
