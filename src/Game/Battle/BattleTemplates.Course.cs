using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The course: platforms, items, background and flame.</summary>
public static partial class BattleTemplates
{
    public static StageMap Map(Stage pStage)
    {
        var map = new StageMap { vStage = pStage };
        return new SceneObject("Map",
                new SceneObject("Platforms", new SceneObject("Pool"), new SceneObject("Shown")).With(map.vPlatformPool = new()),
                new SceneObject("Items").With(map.vItemPool = new()),
                new SceneObject("Blocks").With(map.vBlockPool = new()),
                new SceneObject("BottomFlame").With(map.vBottomFlame = new() { vMap = map }))
            .With(map);
    }
}
