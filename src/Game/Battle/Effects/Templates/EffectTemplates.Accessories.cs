/*
 * Builds the visuals shown when an accessory takes effect, and the mark on a neutralised trap. The
 * Equip methods hand their particles to _Accessory, which adds the medal from _Medal and registers
 * the main and other particles with a TileAnimationParticle. StageFx later finds that component
 * and the medal's AccEffectFx to choose the number and the icon.
 */
using Climbrace.Game.Economy;
using static Climbrace.Game.Battle.FxBuilder;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

// Accessory effects: a medal above the head shows the accessory's kind, with its bonus beside it.
public static partial class EffectTemplates
{
    private const float cMedalX = -50;
    private const float cBonusX = 20;
    private const string cGreen = "#7be04f";

    /// <summary>
    /// The first row holds the key times in seconds, each further row one value per time. The medal
    /// overshoots to 1.1 and settles, while the wreath stays invisible until .14 and is fully
    /// visible at .2. The tracks use the object names given in _Medal, so a rename must change
    /// both.
    /// </summary>
    private static readonly Clip cMedal = new("Medal")
    {
        { At,                              0,  .14,   .2,  .28,  .65,  .85 },
        { Width("Medal", Ease.Linear),     0,  1.1,    1,    1,    1,    1 },
        { Height("Medal", Ease.Linear),    0,  1.1,    1,    1,    1,    1 },
        { Width("Wreath", Ease.Linear),   .3,   .5,  1.1,    1,    1,    1 },
        { Height("Wreath", Ease.Linear),  .3,   .5,  1.1,    1,    1,    1 },
        { Alpha("Wreath"),                 0,    0,    1,    1,    1,    0 },
        { Alpha("Disc"),                   1,    1,    1,    1,    1,    0 },
        { Alpha("Icon"),                   1,    1,    1,    1,    1,    0 },
    };

    /// <summary>
    /// Two hops, from .2 to .45 and from .45 to .7 seconds; the arrow rests until the medal has
    /// reached its final size.
    /// </summary>
    private static readonly Clip cHops = new("Hops")
    {
        { At,          0, .2, .325, .45, .575, .7 },
        { MoveY(""),   0,  0,   14,   0,   14,  0 },
    };

    private static readonly Clip cRock = new("Rock", loop: true)
    {
        { At,         0, .15, .3, .45, .6 },
        { Rotate(""),   0,  12,  0, -12,  0 },
    };

    /// <summary>A number of up to three digits and its unit, appearing tile by tile.</summary>
    public static SceneObject Equip_HighSelectCount()
    {
        var arrow = _Bonus("Equip_HighSelectCount/arrow");
        // Delays of .05, .1, .15 and .2 reveal the four tiles from left to right, at x 50, 72, 94
        // and 116 once cBonusX is added. A further tile would need a larger half width than 140 to
        // fit.
        var digits = Ui.Repeat(
            4, i => _Bonus(
                "Equip_HighSelectCount/tile 0 1 2 3 4 5 6 7 8 9 10 11 12", .05f * (i + 1), x: 30 + 22 * i, size: .8f));
        return _Accessory(140, arrow, digits);
    }

    public static SceneObject Equip_ComboSelectCount() =>
        _Accessory(90, _Bonus("Equip_ComboSelectCount/tile 0 1 2 3 4 5 6 7 8 9", x: 14), []);

    public static SceneObject Equip_ComboShield() => _Accessory(
        118,
        _Bonus("Equip_ComboShield/tile 0 1", .08f, x: 36),
        [_Bonus("Equip_ComboShield/other 0 1", .16f, x: 72)],
        _Bonus("Equip_ComboShield/first"));

    /// <summary>
    /// The depth is an offset within the front group: added to cFrontDepth, it gives cBackDepth, so
    /// the particles rise behind.
    /// </summary>
    public static SceneObject Equip_JumpUp() => _Accessory(
        90,
        _Bonus("Equip_JumpUp/arrow").Animated(cHops),
        [],
        Emitter("Equip_JumpUp/rise", new() { Rate = 9, Lifetime = .4f, Drift = new(0, 225), Variance = 0 })
            .Tinted(cGreen)
            .At(0, -60, cBackDepth - cFrontDepth));

    public static SceneObject Equip_Support() => _Accessory(
        90,
        _Bonus("Equip_Support/clover").Animated(cRock),
        [],
        Emitter("Equip_Support/leaf", new() { Burst = 6, Lifetime = .6f, FlyDistance = 50, Spin = 90 })
            .At(cBonusX, cOverHead));

    /// <summary>Shown on a trap that an accessory neutralises.</summary>
    public static SceneObject BlockRectShine() => Vfx(
        Additive(
            Single("BlockRectShine/sweep", new() { Lifetime = .25f, Drift = new(480, 0), Fade = 0 }).At(-60, 0),
            Single("BlockRectShine/sweep", new() { Lifetime = .25f, Drift = new(480, 0), Fade = 0, Delay = .3f })
                .At(-60, 0)),
        InFront(
            Single("BlockRectShine/frame", new() { Lifetime = .7f, StartSize = 1.2f, EndSize = 1 }).Tinted(cGreen),
            Single("BlockRectShine/check", new() { Lifetime = .55f, Delay = .2f, IsPopping = true }).At(0, 22)));

    /// <param name="pHalfWidth">Half the effect's width.</param>
    /// <param name="pMain">The particles that <see cref="StageFx.UpdateTile"/> controls.</param>
    private static SceneObject _Accessory(float pHalfWidth, Particles pMain, Particles[] pOthers, INode? pBeside = null)
    {
        // pBeside stays out of the TileAnimationParticle below, so selecting a tile does not touch
        // it. The order of pOthers decides which index of UpdateOtherTile reaches which particles.
        var pieces = InFront([.. pBeside is null ? (INode[])[] : [pBeside], _Medal(), pMain, .. pOthers]);
        return Vfx(KeptOnScreen(pHalfWidth, 0,
                Additive(Single("Equip/halo", new() { Lifetime = .4f, StartSize = .4f, EndSize = .75f })
                    .At(cMedalX, cOverHead)),
                pieces))
            .With(new TileAnimationParticle { vParticleSystem = pMain, vOtherParticleSystems = pOthers }).Object;
    }

    /// <summary>
    /// The lifetime shrinks by the delay, so that pieces with different starts end together with
    /// the medal: a delay of .2 leaves .65, which adds up to .85. The delay must stay below .85.
    /// </summary>
    private static Particles _Bonus(string pSprites, float pDelay = 0, float x = 0, float size = 1) =>
        Single(pSprites, new()
        {
            Lifetime = .85f - pDelay,
            Delay = pDelay,
            StartSize = size,
            EndSize = size,
            IsPopping = true,
            Drift = new(0, 12),
        }).At(cBonusX + x, cOverHead);

    private static INode _Medal()
    {
        // The assignments nested below hand AccEffectFx the very objects that are shown. The ring
        // serves as the first icon, before UpdateEffectFx passes on an accessory.
        var mark = new AccEffectFx { vSpriteNecklace = _Icon("necklace"), vSpriteRing = _Icon("ring") };
        var medal = new SceneObject("Medal",
            mark.vLegendFx = _StaticSprite("Wreath", LoadSprite("Equip/wreath"), 1).Object,
            _StaticSprite("Disc", LoadSprite("Equip/medal"), 1),
            mark.vIcon = _StaticSprite("Icon", mark.vSpriteRing, .3f)).Scaled(.7f);
        return new SceneObject("Mark", medal).At(cMedalX, cOverHead).Animated(cMedal).With(mark);
    }

    private static Sprite? _Icon(string pPart) => Ui.SpriteAt("AccessoryItem/parts_" + pPart);

    private static SpriteRenderer _StaticSprite(string pName, Sprite? pSprite, float pSize) =>
        new SceneObject(pName).Scaled(Sprite.PixelsPerUnit * pSize).With(new SpriteRenderer { Sprite = pSprite });
}
