/*
 * Builds the looping picture of the flames and hands it out in two forms. Both Flame and Touch
 * start from _Flames, which gathers rows, imps, fills and particles under one object and adds the
 * player of the Burn clip. Flame puts the map's view component on that object, while Touch wraps
 * it in two more objects that carry DeathFlame and the Flare clip. The clips find parts by object
 * name, so a part and its tracks must be renamed together.
 */
using static Climbrace.Game.Battle.WorldArt;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

/// <summary>
/// The bottom flame: three rows that scroll at different speeds, with imps between them and embers above.
/// </summary>
internal static class FlameTemplate
{
    /// <summary>
    /// Turns art units into world units for clip values and sizes; positions given to AtArtUnits
    /// must not be multiplied by it.
    /// </summary>
    private const double cUnit = 1 / Sprite.PixelsPerUnit;

    // Wider than the course, because the cameras of skills and deaths pan.
    private const float cWidth = 1100;

    // Below the rows, a gradient from yellow to red ends in a plain fill that reaches the bottom of any viewport.
    private const float cGradientTop = -180;
    /// <summary>
    /// From its top at -180 the gradient reaches down to -420, so its centre is at -300.
    /// </summary>
    private const float cGradientHeight = 240;
    /// <summary>
    /// The fill starts at the middle of the gradient, -300, and ends at -1200; the overlap of 120
    /// units keeps a gap from opening between them.
    /// </summary>
    private const float cFillHeight = 900;

    // Each row scrolls by whole texture widths, so the loop is seamless.
    private static readonly Clip cBurn = new("Burn", loop: true)
    {
        { At,                   0,  9 },
        { ScrollX("Back"),     0,  2 },
        { ScrollX("Middle"),   0, -4 },
        { ScrollX("Front"),    0,  6 },
        { At,                 0,         1.5,          3,         4.5,          6,        7.5,          9 },
        { MoveY("Back"),      0,  10 * cUnit,  -4 * cUnit,   8 * cUnit,  -6 * cUnit,  10 * cUnit,          0 },
        { MoveY("Middle"),    0,  -6 * cUnit,   6 * cUnit,  -6 * cUnit,   6 * cUnit,  -6 * cUnit,          0 },
        { MoveY("ImpLeft"),   0,           0,  70 * cUnit,  70 * cUnit,           0,           0,          0 },
        { MoveY("ImpRight"), 60 * cUnit,   0,           0,           0,           0,  60 * cUnit,  60 * cUnit },
    };

    /// <summary>
    /// Shoots 70 art units up, dips 16 below and ends on 0, so the burst leaves no offset behind.
    /// </summary>
    private static readonly Clip cFlare = new("Flare")
    {
        { At,               0,         .25,          .45,  .6 },
        { MoveY("Flames"),  0,  70 * cUnit,  -16 * cUnit,   0 },
    };

    /// <summary>The view of the course's rising flame.</summary>
    public static StageMapBottomFlame Flame(StageMap pMap) =>
        _Flames("BottomFlame").With(new StageMapBottomFlame { vMap = pMap });

    /// <summary>Flames that flare up around a player who has fallen or burnt.</summary>
    public static SceneObject Touch(Stage pStage)
    {
        // DeathFlame sets the height of Flare itself, while the clip moves its child Flames. On a
        // single object, both would write the same position.
        var flare = new SceneObject("Flare", _Flames("Flames")).With(new DeathFlame(pStage));
        return new SceneObject("FlameTouch", flare.Animated(cFlare));
    }

    private static SceneObject _Flames(string pName)
    {
        // These parts all have Order.cFlame, so that value cannot separate them. The list runs
        // from the back row to the front row, with the imps ahead of Front.
        var flames = new SceneObject(pName,
            _Stretched("Light", 200, 100),
            _Row("Back", -12),
            _Row("Middle", -48),
            SpriteObject("ImpLeft", "Flame/Flame/imp", Order.cFlame).AtArtUnits(-190, -70),
            SpriteObject("ImpRight", "Flame/Flame/imp", Order.cFlame).AtArtUnits(210, -60),
            _Row("Front", -84),
            _Fill(),
            _Stretched("Deep", cGradientHeight, cGradientTop - cGradientHeight / 2),
            _Bubbles(),
            new SceneObject("Embers").With(new Particles
            {
                Tiles = Ui.Repeat(3, i => Ui.SpriteAt($"Flame/Embers/ember{i}")),
                Order = Order.cFlame,
                Rate = 7,
                Lifetime = 1.6f,
                Area = new(900, 20),
                Drift = new(0, 170),
                EndSize = .4f,
            }));
        flames.Add(new ClipPlayer(cBurn));
        return flames;
    }

    private static MeshRenderer _Fill() =>
        new SceneObject("Fill").AtArtUnits(0, cGradientTop - cGradientHeight / 2 - cFillHeight / 2).With(new MeshRenderer
        {
            Size = new Vector2(cWidth, cFillHeight) / Sprite.PixelsPerUnit,
            Color = Color.Parse("#b92f4c"),
            Order = Order.cFlame,
        });

    /// <summary>
    /// The area has the size and centre of the gradient, so bubbles start within it; at 80 units a
    /// second for 1.4 seconds, they rise about 112.
    /// </summary>
    private static Particles _Bubbles() =>
        new SceneObject("Bubbles").AtArtUnits(0, cGradientTop - cGradientHeight / 2).With(new Particles
        {
            Tiles = [FxBuilder.LoadSprite("Shapes/dot")],
            Tints = [Color.Parse("#fff3b0"), Color.Parse("#ffc93a")],
            Order = Order.cFlame,
            Burst = 10,
            Rate = 10,
            Lifetime = 1.4f,
            Area = new(cWidth, cGradientHeight),
            Drift = new(0, 80),
            StartSize = .7f,
            EndSize = .3f,
            IsPopping = true,
        });

    private static MeshRenderer _Row(string pName, float pY)
    {
        // The name serves twice: clip tracks look the object up by it, and in lower case it is the
        // file name, so "Back" loads Flame/Flame/back.
        var texture = TexturedMaterial($"Flame/Flame/{pName.ToLowerInvariant()}");
        // The row is as high as its picture; without a texture its height is 0 rather than an
        // error.
        return TiledQuad(pName, texture, new(cWidth, texture.GetTexture("_MainTex")?.Size.Y ?? 0), Order.cFlame)
            .AtArtUnits(0, pY);
    }

    private static MeshRenderer _Stretched(string pName, float pHeight, float pY)
    {
        var row = TiledQuad(
            pName, TexturedMaterial($"Flame/Flame/{pName.ToLowerInvariant()}"), new(cWidth, pHeight), Order.cFlame)
                .AtArtUnits(0, pY);
        // Without a texture size the picture is not repeated but spans the whole quad once, as a
        // gradient must.
        row.TextureSize = null;
        return row;
    }
}
