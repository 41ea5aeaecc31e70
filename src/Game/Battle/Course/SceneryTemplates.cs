using Climbrace.Game.Presentation;
using Climbrace.Host;
using static Climbrace.Game.Battle.Course.Drawn;

namespace Climbrace.Game.Battle.Course;

/// <summary>What lies behind the course: the sky, and blocks of scenery in layers, the nearest of which moves with the course.</summary>
internal static class SceneryTemplates
{
    public const int cLayerCount = 3;

    private static readonly string[] cBlocks = ["Ground", "1", "2"];

    // A little more than the picture of the narrowest screen.
    private static readonly Vector2 cScreen = new(2, 4);

    public static void Register()
    {
        foreach (string theme in PlatformTemplates.cThemes)
            for (int layer = 0; layer < cLayerCount; layer++)
                foreach (string block in cBlocks)
                {
                    var (path, order) = ($"Block/{theme}_L{layer}_{block}", Order.cFarthestLayer + cLayerCount - 1 - layer);
                    Templates.Add($"Prefabs0/{path}", () => Block(path, order));
                }
    }

    public static StageMapBlock Block(string pPath, int pOrder) =>
        new SceneObject("Block", Picture("Picture", pPath, pOrder)).With(new StageMapBlock());

    /// <summary>Goes with the camera and always fills the picture.</summary>
    public static SceneObject Sky(StageMap pMap)
    {
        var sky = new Material("Sky");
        sky.SetTexture("_sky0", Resources.Load<Sprite>("Images0/Block/Sky_Day"));
        var light = Picture("ScreenFx", "Block/Fx_Light", Order.cScreenFx);
        light.Transform.LocalScale = new(cScreen * Sprite.UnitsOfWorld / (light.Sprite?.Size ?? Vector2.One), 1);
        pMap.vScreenFxRenderer = light;
        pMap.vScreenFx2Renderer = new SceneObject("ScreenFx2").With(new MeshRenderer { Shared = Texture("Block/Fx_Shade"), Size = cScreen, Order = Order.cScreenFx });
        return new SceneObject("Sky",
            new SceneObject("Picture").With(new MeshRenderer { Shared = sky, Size = cScreen, Order = Order.cSky }),
            light,
            pMap.vScreenFx2Renderer) { Layer = RenderLayer.cBackground };
    }
}
