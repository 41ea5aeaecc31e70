/*
 * Builds the scenery blocks and the sky with its weather. Register adds a block factory for each
 * theme, layer and block name, and Sky assembles the camera's overlays. Sky also stores its
 * renderers and weather objects in the fields of the map it is given, so it changes that map as
 * well as returning the root. Snow and Rain share _Falling, while Waterfall uses scrolling quads
 * and a clip.
 */
using static Climbrace.Game.Battle.WorldArt;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

/// <summary>
/// The background: sky, weather and parallax layers of scenery. The nearest layer moves with the course.
/// </summary>
internal static class SceneryTemplates
{
    public const int cLayerCount = 3;

    // Slightly larger than the viewport of the narrowest screen.
    private const float cScreenWidth = 800;
    private const float cScreenHeight = 1600;

    private static readonly string[] cBlocks = ["Ground", "1", "2"];

    /// <summary>
    /// A scroll of one whole texture height every .45 seconds makes the end of the loop match its
    /// start.
    /// </summary>
    private static readonly Clip cFall = new("Fall", loop: true)
    {
        { At,                 0, .45 },
        { ScrollY("Left"),   0,   1 },
        { ScrollY("Right"),  0,   1 },
    };

    public static void Register()
    {
        foreach (string theme in PlatformTemplates.cThemes)
            for (int layer = 0; layer < cLayerCount; layer++)
                foreach (string block in cBlocks)
                {
                    // Declared inside the loop, these values belong to one factory each; a lambda
                    // that captured layer itself would see its final value, 3. Layers 0, 1 and 2
                    // get orders 0, 2 and 4 below the nearest scenery, so farther layers lie
                    // behind.
                    var (path, order) = ($"Block/{theme}_L{layer}_{block}", Order.cNearestScenery - 2 * layer);
                    Templates.Add($"Prefabs0/{path}", () => Block(path, order));
                }
    }

    public static StageMapBlock Block(string pPath, int pOrder)
    {
        var renderer = SpriteObject("Sprite", pPath, pOrder);
        return new SceneObject("Block", renderer) { Layer = RenderLayer.cBackground }
            .With(new StageMapBlock { vRenderers = [renderer] });
    }

    /// <summary>The sky and its overlays. It is attached to the camera and fills the viewport.</summary>
    public static SceneObject Sky(StageMap pMap)
    {
        // The map keeps references to these parts, so they must be the same objects that go into
        // the layers below.
        pMap.vSkyRenderer = _Screen("Sprite", new Material("Sky"), Order.cSky);
        pMap.vScreenFx2Renderer = _Screen("ScreenFx2", TexturedMaterial("Block/Fx_Shade"), Order.cScreenFx);
        pMap.vScreenFxRenderer =
            SpriteObject("ScreenFx", "Block/Fx_Light", Order.cScreenFx).AtArtUnits(-cScreenWidth / 2, cScreenHeight / 2);
        // Scales the picture to 800 by 1600 whatever its own size: one of 400 by 400 gets 2 and 4.
        // Without a sprite, a size of one avoids a null.
        pMap.vScreenFxRenderer.Transform.LocalScale = new(
            new Vector2(cScreenWidth, cScreenHeight) / (pMap.vScreenFxRenderer.Sprite?.Size ?? Vector2.One), 1);
        pMap.vWeatherObjects = [_Weather(Snow()), _Weather(Rain()), _Weather(Waterfall())];
        INode[] layers = [pMap.vSkyRenderer, pMap.vScreenFxRenderer, pMap.vScreenFx2Renderer, .. pMap.vWeatherObjects];
        return new SceneObject("Sky", layers) { Layer = RenderLayer.cBackground };
    }

    /// <summary>The map activates the outer object; the effects option may keep the inner one off.</summary>
    private static SceneObject _Weather(SceneObject pEffect) =>
        new SceneObject("Weather", pEffect.With(new VfxDetailSwitch())).Inactive();

    private static MeshRenderer _Screen(string pName, Material pMaterial, int pOrder)
    {
        var screen = TiledQuad(pName, pMaterial, new(cScreenWidth, cScreenHeight), pOrder);
        // Stretches one picture over the whole screen instead of repeating it.
        screen.TextureSize = null;
        return screen;
    }

    /// <summary>
    /// Speed times lifetime must cover about the screen's height, since flakes start at its top:
    /// 140 × 11 and 220 × 7 both give 1540. A change to one needs a change to the other.
    /// </summary>
    public static SceneObject Snow() => new SceneObject("Snow",
        _Falling("Far", ["Weather/snow_soft"],
            new() { Rate = 9, Lifetime = 11, Drift = new(-14, -140), StartSize = .7f, EndSize = .7f }),
        _Falling("Near", ["Weather/snow"],
            new() { Rate = 2, Lifetime = 7, Drift = new(-30, -220), StartSize = .5f, EndSize = .5f, Spin = 30 }));

    /// <summary>Rain, slanted slightly to the left.</summary>
    public static SceneObject Rain()
    {
        var rain = new SceneObject("Rain",
            _Falling("Far", ["Weather/rain"],
                new() { Rate = 32, Lifetime = 1.1f, Drift = new(0, -1400), StartSize = .6f, EndSize = .6f }),
            _Falling("Near", ["Weather/rain"], new() { Rate = 12, Lifetime = .85f, Drift = new(0, -1900) }));
        // Turning the parent tilts both layers together. It shifts the emitters, 800 units up,
        // about 84 to the right, which the 100 spare units on each side of their area still cover.
        rain.Transform.LocalEuler = new(0, 0, -6);
        return rain;
    }

    /// <summary>
    /// Overwrites the tiles, area, order and fade of the given particles, so callers set only
    /// motion, amount and size. With no fade, a particle would vanish visibly if its lifetime ended
    /// on screen.
    /// </summary>
    private static Particles _Falling(string pName, string[] pSprites, Particles pParticles)
    {
        pParticles.Tiles = Array.ConvertAll(pSprites, Ui.SpriteAt);
        pParticles.Area = new(cScreenWidth + 200, 100);
        pParticles.Order = Order.cWeather;
        pParticles.Fade = 0;
        return new SceneObject(pName).With(pParticles).AtArtUnits(0, cScreenHeight / 2);
    }

    /// <summary>Two waterfalls beside the course, behind all scenery.</summary>
    public static SceneObject Waterfall()
    {
        // The player sits on the parent because the tracks look for children named Left and Right.
        // At 132 wide, the falls span -336 to -204 and 224 to 356, inside the screen's 400 to
        // either side.
        var falls = new SceneObject("Waterfall", _Fall("Left").AtArtUnits(-270, 0), _Fall("Right").AtArtUnits(290, 0));
        falls.Add(new ClipPlayer(cFall));
        return falls;
    }

    /// <summary>
    /// Unlike _Screen, this keeps the texture size, so the picture repeats down the full height and
    /// can scroll.
    /// </summary>
    private static MeshRenderer _Fall(string pName) =>
        TiledQuad(pName, TexturedMaterial("Weather/waterfall"), new(132, cScreenHeight), Order.cWaterfall);
}
