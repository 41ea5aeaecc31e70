/*
 * Builds the visuals of the skills, in pairs of a cast and the jump that takes over from it. A
 * jump often repeats the cast's sprites without their entrance, so that the two read as one
 * movement. Pieces made with Lasting stay until the effect ends, while the others have lifetimes
 * that must fit the duration in the effect table. Clips and colours are shared, but the helper
 * methods create new particles on each call, because a piece belongs to one parent. Pieces in
 * world space stay where they were emitted while the effect follows the player.
 */
using static Climbrace.Game.Battle.FxBuilder;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

// Each skill has a cast effect and a jump effect that continues from it. Both are anchored at the feet.
public static partial class EffectTemplates
{
    /// <summary>
    /// About half the character's height of 145, measured up from the feet.
    /// </summary>
    private const float cCenterY = 72;
    /// <summary>
    /// Used as a y offset, not as a z depth: it puts the cloud 34 units below the feet.
    /// </summary>
    private const float cCloudDepth = -34;
    private const string cBrown = "#b98a5e";
    private const string cDark = "#6b5570";
    /// <summary>
    /// Both moonlight colours tint additive sprites, where a darker colour adds less light. They
    /// therefore set brightness as well as hue.
    /// </summary>
    private const string cMoonlight = "#7d7858";
    private const string cFaintMoonlight = "#4c4936";

    /// <summary>
    /// The first row holds the key times and the next one the value at each key. The first and last
    /// angles are equal, so the loop repeats every .34 s without a jerk.
    /// </summary>
    private static readonly Clip cSkillFlap = new("SkillFlap", loop: true)
    {
        { At,       0, .17, .34 },
        { Rotate(""), 24, -24, 24 },
    };

    private static readonly Clip cNod = new("Nod", loop: true)
    {
        { At,       0, .3, .6 },
        { Rotate(""), 4, -4,  4 },
    };

    /// <summary>
    /// Stretches a wrapper from its origin at the feet, so its child rises out of the ground. The
    /// height ends at .5, which brings a child placed at y 146 to rest at 73. The .4 s fit into the
    /// casts of .52 s that use it.
    /// </summary>
    private static readonly Clip cGrow = new("Grow")
    {
        { At,                       0,  .4 },
        { Width("", Ease.Out),     .3,   1 },
        { Height("", Ease.Out),     0,  .5 },
    };

    private static readonly Clip cOpen = new("Open")
    {
        { At,                       0,  .3 },
        { Width("", Ease.Out),     .2,   1 },
    };

    /// <summary>
    /// Moves a whole wrapper, so the pieces inside keep their spacing. A hook at y 294 starts at
    /// -6, just below the feet, and arrives after .2 s.
    /// </summary>
    private static readonly Clip cFling = new("Fling")
    {
        { At,                       0,  .2 },
        { MoveY("", Ease.Out),   -300,   0 },
    };

    /// <summary>
    /// The name has no space, so it is loaded as it stands, as one sprite.
    /// </summary>
    public static SceneObject SuperSpring_Cast() => Vfx(
        Behind(Lasting("SuperSpring/spring0", new())));

    /// <summary>
    /// The suffixes expand to spring1, spring2, spring1, spring2, so a sprite can be repeated in a
    /// sequence. Four frames at 10 per second take .4 s of the .5 s lifetime.
    /// </summary>
    public static SceneObject SuperSpring_Jump() => Vfx(
        Behind(
            Single("SuperSpring/launch", new() { Lifetime = .3f, StartSize = .7f, EndSize = 1.1f }).Tinted(cGold),
            Single("SuperSpring/spring 1 2 1 2", new() { Lifetime = .5f, FrameRate = 10, Fade = .3f })));

    public static SceneObject BarrierJump_Cast() => Vfx(
        Behind(
            _SideWing(isPopping: true),
            Mirrored(_SideWing(isPopping: true)),
            Lasting("BarrierJump/bubble", new() { IsPopping = true }).At(0, cCenterY)));

    /// <summary>
    /// The wings are the cast's wings without the pop, so they seem to carry on. The clip sits on
    /// the wing inside the mirrored parent, which makes the two sides flap symmetrically.
    /// </summary>
    public static SceneObject BarrierJump_Jump() => Vfx(
        Behind(
            Emitter("Shapes/bubble",
                new() { Rate = 14, Lifetime = .5f, Area = new(90, 20), EndSize = .5f, IsInWorldSpace = true }),
            _SideWing(isPopping: false).Animated(cSkillFlap),
            Mirrored(_SideWing(isPopping: false).Animated(cSkillFlap)),
            Single("BarrierJump/bubble", new() { Lifetime = .78f }).At(0, cCenterY)));

    /// <summary>
    /// Equal start and end sizes keep the wing at a constant .75. Being lasting, it suits both the
    /// cast of .32 s and the jump of .8 s.
    /// </summary>
    private static Particles _SideWing(bool isPopping) =>
        Lasting("BarrierJump/wing", new() { StartSize = .75f, EndSize = .75f, IsPopping = isPopping }).At(-84, 80);

    /// <summary>
    /// The burst shows one wind sprite at once, and the rate adds another each .1 s. With a
    /// lifetime of .25 s, two or three overlap as they shrink.
    /// </summary>
    public static SceneObject Runner_A_Cast() => Vfx(
        Additive(
            Emitter("Runner_A/wind",
                new()
                {
                    Burst = 1,
                    Rate = 10,
                    Lifetime = .25f,
                    StartSize = 1.5f,
                    EndSize = .5f,
                    Variance = 0,
                    Fade = .9f,
                })));

    /// <summary>
    /// A frame rate of 1 / .06 shows each tail sprite for .06 s. The paws are in world space, so
    /// they remain behind as a track.
    /// </summary>
    public static SceneObject Runner_A_Jump() => Vfx(
        Additive(
            Emitter("Runner_A/paw", new() { Rate = 11, Lifetime = .5f, Area = new(70, 0), IsInWorldSpace = true })),
        Behind(
            Single("Runner_A/tail 0 1", new() { Lifetime = .75f, FrameRate = 1 / .06f, Fade = .3f }).At(0, 12)));

    public static SceneObject Runner_B_Cast() => Vfx(
        InFront(
            Lasting("Runner_B/cloud", new() { IsPopping = true }).At(0, cCloudDepth)));

    /// <summary>
    /// The fire is 20 units below the cloud, at y -54, and in the plane behind the character, while
    /// the cloud is in front. The smoke numbers are random variants, but the fire numbers are
    /// animation frames.
    /// </summary>
    public static SceneObject Runner_B_Jump() => Vfx(
        Behind(
            Emitter("Shapes/smoke 0 1 2",
                new()
                {
                    Rate = 20,
                    Lifetime = .45f,
                    Area = new(50, 0),
                    EndSize = 1.6f,
                    UsesRandomTile = true,
                    IsInWorldSpace = true,
                }).At(0, -130),
            Single("Runner_B/fire 0 1", new() { Lifetime = 1.15f, FrameRate = 1 / .06f, Fade = .2f })
                .At(0, cCloudDepth - 20)),
        InFront(
            Single("Runner_B/cloud", new() { Lifetime = 1.15f, Fade = .2f }).At(0, cCloudDepth)));

    public static SceneObject Hopper_A_Cast() => Vfx(
        Behind(
            Emitter("Hopper_A/step",
                new() { Burst = 1, Rate = 5, Lifetime = .35f, StartSize = .4f, EndSize = 1.4f, Variance = 0 })
                    .Tinted(cGreen)));

    /// <summary>
    /// Two equal waves, at 0 and .22 s. The second is emitted in world space wherever the player
    /// has got to by then. Its carrots have a lifetime of .5 s and so end at about .72 s, within
    /// the registered .8 s.
    /// </summary>
    public static SceneObject Hopper_A_Jump() => Vfx(
        Behind(
            _Step(0), _Step(.22f),
            _Chevron(0, 0), _Chevron(0, 46), _Chevron(.22f, 0), _Chevron(.22f, 46),
            _Carrots(0), _Carrots(.22f)));

    private static Particles _Step(float pDelay) =>
        Single("Hopper_A/step",
            new() { Delay = pDelay, Lifetime = .3f, StartSize = .4f, EndSize = 1.4f, IsInWorldSpace = true })
                .Tinted(cGreen);

    /// <summary>
    /// The height separates the two chevrons of a wave, which otherwise start together and drift
    /// alike.
    /// </summary>
    private static Particles _Chevron(float pDelay, float pHeight) =>
        Single("Hopper_A/chevron", new() { Delay = pDelay, Lifetime = .4f, Drift = new(0, 350), IsInWorldSpace = true })
            .At(0, pHeight);

    private static Particles _Carrots(float pDelay) =>
        Emitter("Hopper_A/carrot",
            new()
            {
                Delay = pDelay,
                Burst = 4,
                Lifetime = .5f,
                ThrowHeight = 30,
                FlyDistance = 120,
                Spread = 180,
                Spin = 350,
                IsInWorldSpace = true,
            });

    /// <summary>The cast of a tap skill. It is kept sparse, to leave room for the tap effects.</summary>
    public static SceneObject Hopper_B_Cast() => Vfx(
        Additive(
            Lasting("Hopper_B/glow", new() { StartSize = 1.5f, EndSize = 1.5f, IsPopping = true })
                .Tinted(cFaintMoonlight).At(0, cCenterY)));

    /// <summary>An effect that lasts for ten warps, and shrinks away if the character falls earlier.</summary>
    public static SceneObject Hopper_B_Jump() => Vfx(
        new SceneObject("Carrying",
            Additive(
                Single("Hopper_B/beam", new() { Lifetime = 1.65f }).Tinted(cMoonlight).At(0, 20),
                Single("Hopper_B/glow", new() { Lifetime = 1.65f, StartSize = .8f, EndSize = .8f }).Tinted(cMoonlight)
                    .At(0, cCenterY)),
            Behind(
                Single("Hopper_B/moon", new() { Lifetime = 1.65f, Fade = .2f }).At(0, cCenterY).Animated(cNod),
                Emitter("Hopper_B/star",
                    new() { Rate = 9, Lifetime = .5f, Area = new(210, 180), IsPopping = true, IsInWorldSpace = true })
                        .At(0, cCenterY)))
            .With(new ShrinkOnFallFx()).Object);

    /// <summary>
    /// The rope pieces are 40 units apart, and the hook is placed just above the last one. The clip
    /// is on the wrapper, so rope and hook fly up as one.
    /// </summary>
    public static SceneObject Climber_A_Cast() => Vfx(
        Behind(
            new SceneObject("Rope",
                [.. Ui.Repeat(7, i => Lasting("Climber_A/rope", new()).At(0, (i + 1) * 40)),
                    Lasting("Climber_A/hook", new()).At(0, 294)]).Animated(cFling)));

    /// <summary>
    /// The clink at y 300 marks the place where the cast's hook, at 294, came to rest. The rope has
    /// twice the cast's pieces and starts 80 units lower, so it extends further both ways.
    /// </summary>
    public static SceneObject Climber_A_Jump() => Vfx(
        Additive(
            Single("Climber_A/clink", new() { Lifetime = .2f, StartSize = .5f, EndSize = 1.2f, IsInWorldSpace = true })
                .At(0, 300)),
        Behind(
            new SceneObject("Rope", [.. Ui.Repeat(14, i => Lasting("Climber_A/rope", new()).At(0, (i - 1) * 40))])
                .With(new StationaryRope())));

    public static SceneObject Climber_B_Cast() => Vfx(
        Behind(
            new SceneObject("Ground", Lasting("Climber_B/peak", new()).At(0, 146)).Animated(cGrow)));

    /// <summary>
    /// The peak is not wrapped in the growing clip here, so it has its full height from the start
    /// and sits at the feet, with the smoke far below it.
    /// </summary>
    public static SceneObject Climber_B_Jump() => Vfx(
        Behind(
            Emitter("Shapes/smoke 0 1 2",
                new()
                {
                    Rate = 22,
                    Lifetime = .45f,
                    Area = new(110, 0),
                    EndSize = 1.5f,
                    UsesRandomTile = true,
                    IsInWorldSpace = true,
                })
                .At(0, -140),
            Single("Climber_B/flag 0 1", new() { Lifetime = 1.15f, FrameRate = 1 / .15f, Fade = .2f }).At(34, -14),
            Single("Climber_B/peak", new() { Lifetime = 1.15f, Fade = .2f }).At(0, 6)));

    /// <summary>
    /// The delay of .12 s is half the emission interval of .24 s. Swirls thus appear behind at 0
    /// and .24 s and in front at .12 and .36 s, as if they circled the character.
    /// </summary>
    public static SceneObject Glider_A_Cast() => Vfx(
        Behind(_Swirl(0)),
        InFront(_Swirl(.12f)));

    private static Particles _Swirl(float pDelay) =>
        Emitter("Glider_A/swirl",
            new() { Delay = pDelay, Burst = 1, Rate = 1 / .24f, Lifetime = .3f, Drift = new(0, 120), Variance = 0 });

    /// <summary>
    /// Each gust needs its own particle, so the call is written out twice. The flipped parent moves
    /// the second from x -78 to 78.
    /// </summary>
    public static SceneObject Glider_A_Jump() => Vfx(
        Behind(
            Single("Glider_A/gust", new() { Lifetime = .5f }).At(-78, 20),
            Mirrored(Single("Glider_A/gust", new() { Lifetime = .5f }).At(-78, 20)),
            Emitter("Glider_A/feather",
                new()
                {
                    Rate = 9,
                    Lifetime = .6f,
                    Area = new(80, 0),
                    Drift = new(0, -40),
                    Sway = 35,
                    IsInWorldSpace = true,
                })));

    public static SceneObject Glider_B_Cast() => Vfx(
        Additive(
            Emitter("Glider_B/storm",
                new() { Burst = 1, Rate = 6, Lifetime = .35f, StartSize = 1.5f, EndSize = .5f, Variance = 0 })),
        Behind(
            _LargeWing(isPopping: true),
            Mirrored(_LargeWing(isPopping: true))));

    public static SceneObject Glider_B_Jump() => Vfx(
        Behind(
            Emitter("Glider_B/bolt",
                new() { Rate = 6, Lifetime = .4f, Area = new(120, 0), Drift = new(0, -200), IsInWorldSpace = true }),
            _LargeWing(isPopping: false).Animated(cSkillFlap),
            Mirrored(_LargeWing(isPopping: false).Animated(cSkillFlap))));

    /// <summary>
    /// Shared by cast and jump at the same place and size, so the wings do not shift at the
    /// handover. Change them here, not in one caller.
    /// </summary>
    private static Particles _LargeWing(bool isPopping) =>
        Lasting("Glider_B/wing", new() { StartSize = .7f, EndSize = .7f, IsPopping = isPopping }).At(16, 70);

    /// <summary>
    /// Each zap lives .1 s and a new one comes each .05 s, so about two are visible. Fade 0 makes
    /// them vanish abruptly, as a flicker.
    /// </summary>
    public static SceneObject Spark_A_Cast() => Vfx(
        InFront(
            Emitter("Spark_A/zap 0 1",
                new() { Burst = 1, Rate = 20, Lifetime = .1f, Area = new(90, 130), UsesRandomTile = true, Fade = 0 })
                .Tinted(cGold).At(0, cCenterY)));

    public static SceneObject Spark_A_Jump() => Vfx(
        Behind(
            _Streak(.75f),
            Single("Spark_A/flash", new() { Lifetime = .2f, Spin = 400 }).At(0, cCenterY)));

    /// <summary>
    /// The caller passes the lifetime because the jumps differ in length: .75 s for a jump of .8 s
    /// and 1.15 s for one of 1.2 s.
    /// </summary>
    private static Particles _Streak(float pSeconds) =>
        Single("Spark_A/streak", new() { Lifetime = pSeconds, Fade = .3f }).Tinted(cGold).At(0, 50);

    public static SceneObject Spark_B_Cast() => Vfx(
        Behind(
            Lasting("Spark_B/cloud", new() { IsPopping = true }).At(0, 220)));

    /// <summary>
    /// Glow, cloud and bolt are in world space and stay at the take-off point, while the streak
    /// travels with the player. The cloud keeps the cast's height of 220.
    /// </summary>
    public static SceneObject Spark_B_Jump() => Vfx(
        Additive(
            Single("Spark_B/glow", new() { Lifetime = .4f, StartSize = .6f, EndSize = 1.6f, IsInWorldSpace = true })),
        Behind(
            Single("Spark_B/cloud", new() { Lifetime = .4f, IsInWorldSpace = true }).At(0, 220),
            Single("Spark_B/bolt 0 1", new() { Lifetime = .35f, FrameRate = 1 / .08f, IsInWorldSpace = true }),
            _Streak(1.15f)));

    public static SceneObject Boulder_A_Cast() => Vfx(
        Behind(
            Lasting("Boulder_A/crack", new()).Animated(cOpen)));

    /// <summary>
    /// The debris picks from rock1 and rock2. The single rock0 is in front, at the feet, and
    /// follows the player.
    /// </summary>
    public static SceneObject Boulder_A_Jump() => Vfx(
        Behind(
            _Smoke().Tinted(cBrown),
            Emitter("Boulder_A/rock 1 2", new()
            {
                Burst = 10,
                Lifetime = .6f,
                ThrowHeight = 65,
                FlyDistance = 90,
                Spread = 180,
                Spin = 350,
                Variance = .5f,
                UsesRandomTile = true,
                IsInWorldSpace = true,
            })),
        InFront(
            Single("Boulder_A/rock0", new() { Lifetime = .75f, Fade = .2f }).At(0, -34)));

    public static SceneObject Boulder_B_Cast() => Vfx(
        Behind(
            new SceneObject("Ground", Lasting("Boulder_B/volcano", new()).At(0, 118)).Animated(cGrow)));

    /// <summary>
    /// The lava alternates two frames of .07 s below the player and moves along, while blobs and
    /// smoke stay in the world where they were emitted.
    /// </summary>
    public static SceneObject Boulder_B_Jump() => Vfx(
        Behind(
            _Smoke().Tinted(cDark),
            Emitter("Boulder_B/blob",
                new()
                {
                    Burst = 10,
                    Lifetime = .7f,
                    ThrowHeight = 95,
                    FlyDistance = 90,
                    Spread = 180,
                    Variance = .5f,
                    IsInWorldSpace = true,
                }).At(0, -60),
            Single("Boulder_B/lava 0 1",
                new() { Lifetime = 1.15f, FrameRate = 1 / .07f, StartSize = .8f, EndSize = 1.1f, Fade = .2f })
                    .At(0, -170)));

    /// <summary>
    /// Returns a new emitter each time, so each caller can tint its own. At 20 per second and .45 s
    /// each, about nine puffs exist at once.
    /// </summary>
    private static Particles _Smoke() =>
        Emitter("Shapes/smoke 0 1 2",
            new()
            {
                Rate = 20,
                Lifetime = .45f,
                Area = new(60, 0),
                EndSize = 1.6f,
                UsesRandomTile = true,
                IsInWorldSpace = true,
            })
                .At(0, -30);
}
