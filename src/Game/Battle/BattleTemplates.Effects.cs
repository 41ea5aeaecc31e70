using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Effects, and what covers the picture.</summary>
public static partial class BattleTemplates
{
    private static readonly Parameter cAction = new("Action", isTrigger: true);

    private static readonly Controller cStartScreen = new(cAction)
    {
        { "Closed", new Clip("Closed"), Controller.To("Open", cAction) },
        { "Open", new Clip("Open") },
    };

    public static StageFxManager Effects(Stage pStage)
    {
        var manager = new StageFxManager { vStage = pStage };
        return new SceneObject("Effects",
                manager.vGlobalFxRoot = new SceneObject("Global").Transform,
                manager.vPreLoadingFxRoot = new SceneObject("PreLoading").Transform,
                pStage.vMaterialTransitionManager = new SceneObject("MaterialTransition").With(new MaterialTransitionManager()),
                pStage.startScreen = new SceneObject("StartScreen").With(new Animator(cStartScreen)),
                pStage.vFlameTouchGameOverObject = new SceneObject("FlameTouch").Off())
            .With(manager);
    }
}
