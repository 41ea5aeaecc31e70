/*
 * Builds the short visuals for take-off and footsteps, each as a new tree of particle pieces
 * sorted into an additive plane and a plane behind the character. The effect table takes these
 * methods as builders and gives each a duration, and the lifetimes here are chosen to end within
 * it. For example, the mud drops live .45 s in an effect of .6 s. A longer lifetime or delay here
 * may therefore need a longer duration there.
 */
using static Climbrace.Game.Battle.FxBuilder;

namespace Climbrace.Game.Battle;

// Jump and footstep effects.
public static partial class EffectTemplates
{
    private const string cTeal = "#35d6c0";

    // Dims additive effects that appear at every jump and cover platforms.
    private const string cDim = "#7f9d9a";

    /// <summary>
    /// The plume is requested twice because each call creates its own object, one placed directly
    /// and one under the flipped parent.
    /// </summary>
    public static SceneObject JumpDust() => Vfx(
        Additive(
            Single("JumpDust/ring", new() { Lifetime = .25f, StartSize = .3f, EndSize = 1.5f })),
        Behind(
            _Plume(),
            Mirrored(_Plume()),
            Emitter("JumpDust/puff", new() { Burst = 4, Lifetime = .4f, FlyDistance = 20, Spread = 200, EndSize = .2f }),
            Emitter("JumpDust/pebble",
                new() { Burst = 3, Lifetime = .4f, ThrowHeight = 25, FlyDistance = 40, Spread = 150, Spin = 350 })));

    /// <summary>
    /// With Spread 0 and the zero variance that Single sets, the flight is fixed, so the mirrored
    /// copy is an exact reflection.
    /// </summary>
    private static Particles _Plume() =>
        Single("JumpDust/plume",
            new() { Lifetime = .38f, StartSize = .45f, FlyDistance = 8, Direction = 0, Spread = 0 });

    /// <summary>
    /// "drop 0 1" loads the sprites drop0 and drop1, and UsesRandomTile makes them variants instead
    /// of animation frames.
    /// </summary>
    public static SceneObject JumpMud() => Vfx(
        Behind(
            _Splash(),
            Mirrored(_Splash()),
            Emitter("JumpMud/drop 0 1",
                new()
                {
                    Burst = 7,
                    Lifetime = .45f,
                    ThrowHeight = 32,
                    FlyDistance = 45,
                    Spread = 150,
                    Variance = .5f,
                    UsesRandomTile = true,
                })));

    private static Particles _Splash() =>
        Single("JumpMud/splash", new() { Lifetime = .34f, StartSize = .4f, FlyDistance = 7, Direction = 0, Spread = 0 });

    /// <summary>
    /// The lifetime equals the registered duration of .3 s, which leaves no slack for a delay.
    /// </summary>
    public static SceneObject MoveDust() => Vfx(
        Behind(
            Single("MoveDust/puff 0 1",
                new() { Lifetime = .3f, StartSize = .5f, EndSize = 1.1f, Drift = new(0, 27), UsesRandomTile = true })));

    public static SceneObject MoveMud() => Vfx(
        Behind(
            Single("MoveMud/smear", new() { Lifetime = .3f, StartSize = .6f, EndSize = 1.1f }),
            Emitter("MoveMud/drop 0 1",
                new()
                {
                    Burst = 2,
                    Lifetime = .28f,
                    ThrowHeight = 12,
                    FlyDistance = 20,
                    Spread = 150,
                    UsesRandomTile = true,
                })));

    /// <summary>
    /// The second ring starts .08 s later and 40 units higher, so it ends at .38 s. The feathers
    /// live longest, .8 s of the registered 1 s.
    /// </summary>
    public static SceneObject BoostJumpEffect() => Vfx(
        Additive(
            Single("BoostJumpEffect/ring", new() { Lifetime = .3f, StartSize = .3f, EndSize = 1.4f }).Tinted(cDim),
            Single("BoostJumpEffect/ring", new() { Lifetime = .3f, StartSize = .3f, EndSize = 1.4f, Delay = .08f })
                .Tinted(cDim).At(0, 40)),
        Behind(
            Single("BoostJumpEffect/column", new() { Lifetime = .35f, StartSize = .8f, EndSize = 1.1f }).Tinted(cTeal),
            Emitter("BoostJumpEffect/feather",
                new() { Burst = 5, Lifetime = .8f, FlyDistance = 60, Spread = 180, Drift = new(0, -40), Sway = 35 })
                    .At(0, 30)));
}
