/*
 * Fills in the map component that the stage already holds and builds the object tree around it.
 * Map reads pStage.vMap, so that must exist beforehand; materials, roots and pools are set on it
 * before it is attached to the returned object.
 */
namespace Climbrace.Game.Battle;

// The course: platforms, items, scenery and flame.
public static partial class BattleTemplates
{
    // World units per second; matches the speed at which a belt carries a player.
    private const float cBeltSpeed = .25f;

    private static void _RegisterCourse()
    {
        PlatformTemplates.Register();
        ItemTemplates.Register();
        SceneryTemplates.Register();
    }

    public static StageMap Map(Stage pStage)
    {
        var map = pStage.vMap;
        map.vPlatformAudioSource = pStage.vPlatformAudioSource;
        map.vLeftConveyerShareMaterial = WorldArt.TexturedMaterial("Platform/A_BeltL/belt");
        map.vRightConveyerShareMaterial = WorldArt.TexturedMaterial("Platform/A_BeltR/belt");
        // Units per second times pixels per unit, divided by the tile's width, gives tiles per
        // second. If a unit were 100 pixels and a tile 50, the belt would scroll .25 * 100 / 50 =
        // .5 tiles per second.
        float beltScrollSpeed = cBeltSpeed * Sprite.PixelsPerUnit / PlatformTemplates.cTileWidth;
        map.vLeftConveyerMaterialScrollVector = new(beltScrollSpeed, 0);
        map.vRightConveyerMaterialScrollVector = -map.vLeftConveyerMaterialScrollVector;
        // One root for each scenery layer, indexed by the layer's number.
        map.vBlockRoots = Ui.Repeat(SceneryTemplates.cLayerCount, i => new SceneObject($"Layer{i}").Transform);
        map.vPlatformRoot = new SceneObject("Shown").Transform;
        map.vItemRoot = new SceneObject("Shown").Transform;

        return new SceneObject("Map",
                map.vPlatformPool = new SceneObject("Platforms", new SceneObject("Pool"), map.vPlatformRoot)
                    .With(new StageMapPlatformPool()),
                map.vItemPool = new SceneObject("Items", map.vItemRoot).With(new StageMapItemPool()),
                map.vBlockPool = new SceneObject("Blocks", map.vBlockRoots).With(new StageMapBlockPool()),
                map.vBottomFlame = FlameTemplate.Flame(map).At(map.vBlockX, 0))
            .With(map);
    }
}
