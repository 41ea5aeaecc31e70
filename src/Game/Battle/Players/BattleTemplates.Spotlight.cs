/*
 * Builds a small scene tree with its own animator and stores both in the skill control.
 * _SkillSpotlight is the entry: it assembles the shade, the lights and the particles, then
 * attaches the controller. cStart leads to Cast, cFly to Flight and cExit to Exit, which falls
 * back to Off. Clips reach nodes by name, so renaming a node means renaming its tracks too.
 */
using static Climbrace.Game.Battle.FxBuilder;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

// The backdrop of the local player's combo skill: a shade over the scenery, light behind the character during the cast,
// and speed lines during the flight.
public static partial class BattleTemplates
{
    private static readonly Parameter cFly = new("Fly", isTrigger: true);

    /// <summary>
    /// Hiding these two roots is enough, because the other nodes hang under Lights.
    /// </summary>
    private static readonly Clip cSpotlightOff = new("Off")
    {
        { At,               0 },
        { Show("Shade"),    0 },
        { Show("Lights"),   0 },
    };

    private static readonly Clip cSpotlightCast = new("Cast")
    {
        { At,                        0,  .2 },
        { Alpha("Shade"),            0,   1 },
        { Alpha("Glow"),             0,   1 },
        { Alpha("Rays"),             0,   1 },
        { Width("Burst", Ease.Out), .3,   1 },
        { Height("Burst", Ease.Out), .3,  1 },
        { Alpha("Trail"),            0,   0 },
        { Show("SpeedLines"),        0,   0 },
    };

    /// <summary>
    /// Shade and Glow have no track here because they stay lit from the cast until the exit, whose
    /// fade starts them at 1.
    /// </summary>
    private static readonly Clip cSpotlightFlight = new("Flight")
    {
        { At,               0, .15 },
        { Alpha("Rays"),    1,   0 },
        { Alpha("Trail"),   0,   1 },
        { Show("Sparks"),   0,   0 },
    };

    /// <summary>
    /// Rays and Sparks are held at 0, as Flight left them, so that the fade does not bring them
    /// back.
    /// </summary>
    private static readonly Clip cSpotlightExit = new("Exit")
    {
        { At,                   0, .25 },
        { Alpha("Shade"),       1,   0 },
        { Alpha("Glow"),        1,   0 },
        { Alpha("Trail"),       1,   0 },
        { Alpha("SpeedLines"),  1,   0 },
        { Alpha("Rays"),        0,   0 },
        { Show("Sparks"),       0,   0 },
    };

    /// <summary>
    /// Linear easing over a full turn, 36 degrees a second, lets the loop restart without a visible
    /// jump.
    /// </summary>
    private static readonly Clip cTurnRays = new("TurnRays", loop: true)
    {
        { At,                       0,  10 },
        { Rotate("", Ease.Linear),  0, 360 },
    };

    /// <summary>
    /// The last row names no source state, so a start or an exit does not depend on which state is
    /// playing.
    /// </summary>
    private static Controller _SpotlightController() => new(cStart, cFly, cExit)
    {
        { "Off",    cSpotlightOff },
        { "Cast",   cSpotlightCast,     Controller.To("Flight", cFly) },
        { "Flight", cSpotlightFlight },
        { "Exit",   cSpotlightExit,     Controller.To("Off") },
        { Controller.To("Cast", cStart), Controller.To("Exit", cExit) },
    };

    /// <summary>
    /// Sets vPlayerLight and fadeScreenPlayer on the control and returns the latter. The tree has
    /// no parent yet; placing it is up to the caller.
    /// </summary>
    private static Animator _SkillSpotlight(StagePlayerSkillControl pControl)
    {
        // The background camera renders the shade, so the platforms keep their colours.
        var shade = new SceneObject("Shade") { Layer = RenderLayer.cBackground }.With(new MeshRenderer
        {
            Size = new(4, 6),
            Color = Color.Parse("#1c1440").Fade(.72f),
            Order = WorldArt.Order.cSkillShade,
        });
        // Long enough to leave the tallest viewport.
        var trail = _SkillLight("Trail", "BoostJumpEffect/column").Tinted("#ffffff", .6f).AtArtUnits(0, -1020);
        trail.Transform.LocalScale = new(3.6f, 4.6f, 1);
        // Burst wraps Rays so that the cast can scale the parent while the child turns by itself.
        pControl.vPlayerLight = new SceneObject("PlayerLight",
            trail,
            new SceneObject("Burst", _SkillLight("Rays", "Win/rays").Animated(cTurnRays)),
            _SkillLight("Glow", "Hopper_B/glow").Scaled(1.4f),
            new SceneObject("Details", _Sparks()).With(new VfxDetailSwitch())).Transform;
        // SpeedLines sits beside PlayerLight, so moving that transform leaves the lines where they
        // are.
        var lights = new SceneObject("Lights",
            pControl.vPlayerLight,
            new SceneObject("Details", _SpeedLines()).With(new VfxDetailSwitch()));
        return pControl.fadeScreenPlayer =
            new SceneObject("Spotlight", shade, lights).With(new Animator(_SpotlightController()));
    }

    /// <summary>
    /// The prefix is joined to the folder name: "Win/rays" loads "Fx/Fx_Win/rays".
    /// </summary>
    private static SpriteRenderer _SkillLight(string pName, string pSprite) =>
        WorldArt.SpriteObject(pName, "Fx/Fx_" + pSprite, WorldArt.Order.cSkillLight);

    private static Particles _Sparks() => new SceneObject("Sparks").With(new Particles
    {
        Tiles = [LoadSprite("Shapes/spark")],
        Burst = 5,
        Rate = 6,
        Lifetime = .6f,
        FlyDistance = 150,
        EndSize = .6f,
        IsPopping = true,
    });

    /// <summary>
    /// Equal start and end sizes keep the streaks constant while the negative Y drift sends them
    /// downward, against the climb.
    /// </summary>
    private static Particles _SpeedLines() => new SceneObject("SpeedLines").AtArtUnits(0, 300).With(new Particles
    {
        Tiles = [LoadSprite("Shapes/line")],
        Order = WorldArt.Order.cSkillLight,
        Color = Color.White.Fade(.55f),
        Burst = 8,
        Rate = 36,
        Lifetime = .35f,
        Area = new(700, 1200),
        Drift = new(0, -2400),
        StartSize = 2.8f,
        EndSize = 2.8f,
    });
}
