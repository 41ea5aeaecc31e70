/*
 * Builds the visuals for the jump boost, the combo boost and the barrier, with alarm versions for
 * the first and last and a burst for the barrier's end. Looping clips, continuous emitters and
 * Lasting pieces give the buffs no end of their own, whereas BarrierEnd consists only of pieces
 * that expire. The clips are static and shared between instances. Some colours declared here also
 * tint item and accessory-free pickup effects of this class.
 */
using static Climbrace.Game.Battle.FxBuilder;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

// Effects that last as long as a buff. They must not hide the character.
public static partial class EffectTemplates
{
    private const float cWingBeats = 2.2f;

    // A tight fit, so that the bubble does not cover nearby platforms.
    private const float cBubbleSize = .88f;

    private const string cRed = "#ff5f6d";
    private const string cPurple = "#a66bff";
    private const string cLilac = "#e3c8ff";

    /// <summary>
    /// One beat takes 1 / 2.2, or about .45 seconds: the wing swings 52 degrees one way in the
    /// first half and back in the second.
    /// </summary>
    private static readonly Clip cFlap = new("Flap", loop: true)
    {
        { At,       0, .5 / cWingBeats, 1 / cWingBeats },
        { Rotate(""), 26,            -26,             26 },
    };

    /// <summary>
    /// Swings through 20 degrees where cFlap covers 52, at nearly the same pace, so the wing looks
    /// tired.
    /// </summary>
    private static readonly Clip cWeakFlap = new("WeakFlap", loop: true)
    {
        { At,       0, .22, .44 },
        { Rotate(""), 35,  15,  35 },
    };

    private static readonly Clip cBreath = new("Breath", loop: true)
    {
        { At,          0, .45, .9 },
        { Width(""),  .8,   1, .8 },
        { Height(""), .8,   1, .8 },
    };

    /// <summary>
    /// Width and height change in opposite directions, so the bubble wobbles while its area stays
    /// nearly the same: 1.02 * .98 = .9996.
    /// </summary>
    private static readonly Clip cSoftBreath = new("SoftBreath", loop: true)
    {
        { At,            0,  .6, 1.2 },
        { Width(""),  1.02, .98, 1.02 },
        { Height(""),  .98, 1.02, .98 },
    };

    /// <summary>
    /// Hold keeps a value until the next key, so the bubble jumps between full and .45 alpha every
    /// .15 seconds instead of fading.
    /// </summary>
    private static readonly Clip cBlink = new("Blink", loop: true)
    {
        { At,                     0, .15, .3 },
        { Alpha("", Ease.Hold),   1, .45,  1 },
    };

    /// <summary>
    /// Starts a third of a turn apart keep the three bolts evenly spaced, as their loops are
    /// equally long.
    /// </summary>
    private static readonly Clip[] cOrbits = [_Orbit(0), _Orbit(1 / 3f), _Orbit(2 / 3f)];

    public static SceneObject JumpBoost() => Vfx(
        Additive(
            Lasting("JumpBoost/glow", new()).Animated(cBreath),
            Emitter("JumpBoost/rise", new() { Rate = 1 / .28f, Lifetime = .6f, Drift = new(0, 167), Variance = 0 })),
        Behind(
            _AnkleWing("JumpBoost/wing", cFlap),
            Mirrored(_AnkleWing("JumpBoost/wing", cFlap))));

    /// <summary>
    /// A pulse starts every .35 seconds and lives just as long, so one is visible at a time; the
    /// variance of 0 keeps it so. Feathers live .7 seconds, so about two overlap.
    /// </summary>
    public static SceneObject JumpBoostAlarm() => Vfx(
        Behind(
            Emitter("JumpBoostAlarm/pulse",
                new() { Rate = 1 / .35f, Lifetime = .35f, StartSize = .5f, EndSize = 1.2f, Variance = 0 }).Tinted(cRed),
            Emitter("JumpBoostAlarm/feather",
                new()
                {
                    Rate = 1 / .35f,
                    Lifetime = .7f,
                    Area = new(70, 0),
                    Drift = new(0, -45),
                    Sway = 35,
                    IsInWorldSpace = true,
                }),
            _AnkleWing("JumpBoostAlarm/wing", cWeakFlap),
            Mirrored(_AnkleWing("JumpBoostAlarm/wing", cWeakFlap))));

    private static Particles _AnkleWing(string pSprite, Clip pClip) =>
        Lasting(pSprite, new() { EndSize = .85f, StartSize = .85f }).At(-20, 14).Animated(pClip);

    public static SceneObject ComboBoost() => Vfx(
        Behind(
            Lasting("ComboBoost/glow", new()).Tinted(cPurple).Animated(cBreath),
            Emitter("ComboBoost/arc 0 1 2",
                new() { Rate = 2, Lifetime = .3f, FrameRate = 1 / .07f, Variance = 0, Fade = 0 }).Tinted(cLilac)),
        InFront(
            _Bolt(0), _Bolt(1), _Bolt(2)));

    private static Particles _Bolt(int pIdx) =>
        Lasting("ComboBoost/bolt", new() { IsPopping = true }).At(0, -22).Animated(cOrbits[pIdx]);

    /// <summary>An orbit around the hips, smaller on the far side.</summary>
    private static Clip _Orbit(float pStart)
    {
        const int steps = 12;
        const double seconds = 1.5;
        // Samples a full turn at 13 angles, .125 seconds apart; the last repeats the first to
        // close the loop. With pStart 0, step 3 falls at .375 seconds and 90 degrees: x 0, y 16,
        // size .65, at the back. Step 9 is at 270 degrees: y -16, size 1.05, in front.
        double[] Keys(Func<double, double> pKey) =>
            [.. Enumerable.Range(0, steps + 1).Select(step => pKey((pStart + step / (double)steps) * Math.Tau))];
        // Depth uses Hold because a bolt has to switch between front and back at once, while the
        // linear tracks glide between the samples.
        return new("Orbit", loop: true)
        {
            { At, [.. Enumerable.Range(0, steps + 1).Select(step => step * seconds / steps)] },
            { MoveX("", Ease.Linear), Keys(angle => 62 * Math.Cos(angle)) },
            { MoveY("", Ease.Linear), Keys(angle => 16 * Math.Sin(angle)) },
            { MoveZ("", Ease.Hold), Keys(angle => Math.Sin(angle) > 0 ? cBackDepth - cFrontDepth : 0) },
            { Width("", Ease.Linear), Keys(angle => .85 - .2 * Math.Sin(angle)) },
            { Height("", Ease.Linear), Keys(angle => .85 - .2 * Math.Sin(angle)) },
        };
    }

    /// <summary>
    /// A cell appears every .16 seconds and lives .45, so two or three are visible at a time.
    /// </summary>
    public static SceneObject Barrier() => Vfx(
        Additive(
            Single("Barrier/rim", new() { Lifetime = .25f, StartSize = .6f, EndSize = 1.1f })),
        InFront(
            Lasting("Barrier/bubble", new() { StartSize = cBubbleSize, EndSize = cBubbleSize, IsPopping = true })
                .Animated(cSoftBreath),
            Emitter("Barrier/cell",
                new() { Rate = 1 / .16f, Lifetime = .45f, Area = new(96, 96), Variance = 0, Fade = .8f })));

    /// <summary>
    /// Cracks and bubble share cBubbleSize with Barrier, so they line up with each other and with
    /// its bubble. The cracks appear after .3 and .8 seconds and then stay.
    /// </summary>
    public static SceneObject BarrierAlarm() => Vfx(
        InFront(
            Lasting("BarrierAlarm/bubble", new() { StartSize = cBubbleSize, EndSize = cBubbleSize }).Animated(cBlink),
            Lasting("BarrierAlarm/crack0", new() { StartSize = cBubbleSize, EndSize = cBubbleSize, Delay = .3f }),
            Lasting("BarrierAlarm/crack1", new() { StartSize = cBubbleSize, EndSize = cBubbleSize, Delay = .8f })));

    /// <summary>The barrier's bubble bursts.</summary>
    public static SceneObject BarrierEnd() => Vfx(
        Additive(
            Single("Barrier/rim", new() { Lifetime = .2f, StartSize = .75f, EndSize = 1.1f })),
        Behind(
            Emitter("BarrierAlarm/shard",
                new() { Burst = 10, Lifetime = .45f, FlyDistance = 140, ThrowHeight = 20, Spin = 350 })));
}
