/*
 * Builds the objects that show the race and links them to the stage. View makes the scroll camera
 * first, because the skill control is built from it, and shares one GameCamera between the camera
 * object and the director manager. Depth sets the layering: the background camera, whose mask is
 * empty, gives only its colour at 0, and the race camera follows at 1.
 */
using Climbrace.Game.Presentation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Everything through which the race is seen.</summary>
public static partial class BattleTemplates
{
    // From here the picture is exactly as wide as the course, whose middle is at 1.
    private const float cCourseCenterX = 1, cCameraDistance = 2.8f, cFieldOfView = 59.5f;

    /// <summary>
    /// Shifts bind tighter than |, so the two layers are joined before ~ turns them into all the
    /// others.
    /// </summary>
    private const int cWorldMask = ~(1 << RenderLayer.cMatchUi | 1 << RenderLayer.cCutIn);

    public static StageView View(Stage pStage)
    {
        var view = new StageView { vStage = pStage };
        // The skill mask is the basic one with the opponent's layer removed as well.
        var scroll = view.vScrollCamera = new StageScrollCamera { basicMask = cWorldMask, skillMask = cWorldMask & ~(1 << RenderLayer.cOpponent) };
        var game = new GameCamera();

        return new SceneObject("View",
                new SceneObject("ScrollCamera",
                        scroll.vBackgroundCamera = new SceneObject("BackgroundCamera").Add(new Camera { Depth = 0, Background = Color.Parse("#5AA8E4"), CullingMask = 0 }),
                        scroll.vMainCamera = new SceneObject("CharacterCamera") { Tag = Camera.MainTag }.With(game)
                            .With(new Camera { Depth = 1, FieldOfView = cFieldOfView, CullingMask = cWorldMask }))
                    .At(cCourseCenterX, 1.4f, -cCameraDistance).With(scroll),
                view.vPlayerSkillFading = new SceneObject("PlayerSkillFading").With(new StageFading()),
                view.vTopLight = new SceneObject("TopLight").With(new StageFading()),
                pStage.stagePlayerSkillControl = SkillControl(scroll),
                new SceneObject("DirectorCameraManager").With(view.vDirectorCameraManager = new() { vGameCamera = game }))
            .With(view);
    }
}
