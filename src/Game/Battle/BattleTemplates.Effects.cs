/*
 * Builds the roots under which effects hang. The material transition manager and the touch flame
 * are stored on the stage, not on the returned manager. The flame is placed .45 below the start
 * height and starts inactive.
 */
namespace Climbrace.Game.Battle;

// The effect pools and the flame overlay.
public static partial class BattleTemplates
{
    public static StageFxManager Effects(Stage pStage)
    {
        var manager = new StageFxManager { vStage = pStage };
        return new SceneObject("Effects",
                manager.vGlobalFxRoot = new SceneObject("Global").Transform,
                manager.vPreLoadingFxRoot = new SceneObject("PreLoading").Transform,
                new SceneObject("Cache").With(new VfxCacheMgr()),
                pStage.vMaterialTransitionManager =
                    new SceneObject("MaterialTransition").With(new MaterialTransitionManager()),
                pStage.vFlameTouchGameOverObject =
                    FlameTemplate.Touch(pStage).At(cCourseCenterX, cStartHeight - .45f).Inactive())
            .With(manager);
    }
}
