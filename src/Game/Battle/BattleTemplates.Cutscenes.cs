/*
 * Builds the two close-up cutscenes and the separate rig that films the opponent. A cutscene's
 * clip drives just one number, the aProgress of the CutsceneApproach on its camera, while the
 * approach itself carries the offset. SkillControl hands the parts of the cut-in to a
 * StagePlayerSkillControl; their animators change state when a trigger parameter fires.
 */
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

// Cutscenes and the camera rig of the opponent's cut-in.
public static partial class BattleTemplates
{
    // Longer than the wait for the result.
    private const double cCloseUpTime = 30;

    /// <summary>Zooms in on the followed player and holds the close-up.</summary>
    public static Director TimeUpCutscene() => _Cutscene(new() { vOffset = new(0, .25f, -1.26f) }, new("TimeUp")
    {
        { At,                       0,   .6,   cCloseUpTime },
        { _Approach("Camera"),      0,    1,    1 },
    });

    /// <summary>Keeps the dying player in view, unless the game camera moves on to the opponent.</summary>
    public static Director DeathCutscene() =>
        _Cutscene(new() { vOffset = new(0, .44f, -2.4f), vMaxPan = .36f }, new("Death")
    {
        { At,                       0,   .8,   cCloseUpTime },
        { _Approach("Camera"),      0,    1,    1 },
    });

    /// <summary>
    /// Lets a clip animate aProgress on the object called pPart: the first function reads the
    /// value, the second writes it.
    /// </summary>
    private static Track _Approach(string pPart) =>
        Value<CutsceneApproach>(pPart, approach => approach.aProgress, (approach, value) => approach.aProgress = value);

    /// <summary>
    /// The camera repeats the race camera's depth, field of view and mask, so the lens and the
    /// visible layers stay the same when the picture changes over.
    /// </summary>
    private static Director _Cutscene(CutsceneApproach pApproach, Clip pClip)
    {
        var camera = new SceneObject("Camera");
        camera.With(new Camera { Depth = 1, FieldOfView = cFieldOfView, CullingMask = cWorldMask });
        camera.With(new DirectorCamera());
        // The approach must sit on the object named Camera, because the clip's track looks for it
        // there.
        camera.With(pApproach);
        // The opponent's game-over camera becomes a child of this rig with the same rotation; the two cancel out.
        var rig = new SceneObject("Rig", camera);
        rig.Transform.LocalEuler = new(78, 0, 180);
        return new SceneObject("Cutscene", rig).With(new Director(pClip));
    }

    /// <summary>
    /// Static initialisers run in the order written, so the parameters must stand above the
    /// controllers built from them. Further down, they would still be unset when the constructors
    /// receive them.
    /// </summary>
    private static readonly Parameter cStart = new("Start", isTrigger: true);
    private static readonly Parameter cExit = new("Exit", isTrigger: true);

    /// <summary>
    /// Needs pStage.vView and its vScrollCamera, so the view has to be in place first.
    /// </summary>
    public static StagePlayerSkillControl SkillControl(Stage pStage)
    {
        var control = new StagePlayerSkillControl { vStage = pStage, StageScrollCamera = pStage.vView.vScrollCamera };
        return new SceneObject("SkillControl",
                control.screenRoot = new SceneObject("Screens", _SkillSpotlight(control)).At(cCourseCenterX, 0),
                _CutInRig(control))
            .With(control);
    }

    /// <summary>
    /// The cut-in camera. A skill jump outruns it, so it is far away with a narrow field of view and rotates to track
    /// the opponent, which keeps the view nearly frontal. The backdrop is a child of the camera.
    /// </summary>
    private static SceneObject _CutInRig(StagePlayerSkillControl pControl)
    {
        // This camera sees the opponent and the cut-in's own backdrop, and nothing of the course.
        const int mask = 1 << RenderLayer.cOpponent | 1 << RenderLayer.cCutIn;

        pControl.oppentSkillBackGround = new SceneObject("Background").With(new MeshRenderer { Size = new(3, 3) });
        pControl.fadeScreenOpponentRend = new SceneObject("Flash").With(new MeshRenderer { Size = new(3, 3) });
        // Measured from the lens, the flash lies at 1, the rays at 12.9 and the backdrop at 13.
        // The rig's origin is at 12, so a figure there stands in front of the rays and behind the
        // flash.
        var lens = new SceneObject("Lens",
            pControl.oppentSkillBackGround.At(0, 0, cCutInDistance + 1),
            WorldArt.SpriteObject("Rays", "Fx/Fx_Win/rays").Tinted("#8f9cff", .5f).At(0, 0, cCutInDistance + .9f),
            pControl.fadeScreenOpponent = new SceneObject("Screen", pControl.fadeScreenOpponentRend)
                .At(0, 0, 1).With(new Animator(cFlash)));
        lens.With(new Animator(cCutInLens));
        pControl.oppCamera = lens.With(new Camera { Depth = 2, CullingMask = mask });

        var rig = new SceneObject("Rig", lens.At(0, .2f, -cCutInDistance)) { Layer = RenderLayer.cCutIn };
        pControl.oppCamRootAnim = rig.With(new Animator(cCutInRig));
        pControl.oppCam = rig.Transform;
        return rig;
    }

    /// <summary>
    /// Sets both how far the lens stands back and how far off the backdrop is. The framing depends
    /// on it together with the angles in cCutInLens, so a change here calls for new angles there.
    /// </summary>
    private const float cCutInDistance = 12;

    /// <summary>
    /// Flash fades out in .25 seconds and then goes to Off by itself; cExit gets there at once.
    /// </summary>
    private static readonly Controller cFlash = new(cStart, cExit)
    {
        { "Off",    new("Off") { { At, 0 }, { Alpha("Flash"), 0 } } },
        { "Flash",  new("Flash") { { At, 0, .25 }, { Alpha("Flash"), 1, 0 } }, Controller.To("Off") },
        { Controller.To("Flash", cStart), Controller.To("Off", cExit) },
    };

    private static readonly Parameter cZoomIn = new("ZoomIn", isTrigger: true);
    private static readonly Parameter cZoomOut = new("ZoomOut", isTrigger: true);
    private static readonly Parameter cZoomBasic = new("ZoomBasic", isTrigger: true);
    private static readonly Parameter cRotation = new("Rotation", isTrigger: true);
    private static readonly Parameter cSpiraling = new("Spiraling", isTrigger: true);
    private static readonly Parameter cFallDown = new("FallDown", isTrigger: true);
    private static readonly Parameter cLiftUp = new("LiftUp", isTrigger: true);

    /// <summary>
    /// From so far away small angles decide the framing. At distance 12, 1.7 degrees span 2 * 12 *
    /// tan(.85) = about .36 units, 1.5 degrees about .31 and 2.3 degrees about .48.
    /// </summary>
    private static readonly Track cLens =
        Value<Camera>("", camera => camera.FieldOfView, (camera, value) => camera.FieldOfView = value);

    /// <summary>
    /// Each clip has a single key, so a state holds one angle and does not animate it.
    /// </summary>
    private static readonly Controller cCutInLens = new(cZoomIn, cZoomOut, cZoomBasic)
    {
        { "ZoomBasic",  new("ZoomBasic") { { At, 0 }, { cLens, 1.7 } } },
        { "ZoomIn",     new("ZoomIn") { { At, 0 }, { cLens, 1.5 } } },
        { "ZoomOut",    new("ZoomOut") { { At, 0 }, { cLens, 2.3 } } },
        {
            Controller.To("ZoomBasic", cZoomBasic), Controller.To("ZoomIn", cZoomIn),
            Controller.To("ZoomOut", cZoomOut)
        },
    };

    /// <summary>The character stays centred, so the rays behind it convey the motion.</summary>
    private static readonly Controller cCutInRig = new(cRotation, cSpiraling, cFallDown, cLiftUp)
    {
        { "Still",      _Rays("Still", pSeconds: 12, pHeight: 1) },
        { "Rotation",   _Rays("Rotation", pSeconds: 6, pHeight: 1) },
        { "Spiraling",  _Rays("Spiraling", pSeconds: 2, pHeight: 1.2) },
        { "FallDown",   _Rays("FallDown", pSeconds: 12, pHeight: .8) },
        { "LiftUp",     _Rays("LiftUp", pSeconds: 12, pHeight: 1.8) },
        {
            Controller.To("Rotation", cRotation), Controller.To("Spiraling", cSpiraling),
            Controller.To("FallDown", cFallDown), Controller.To("LiftUp", cLiftUp)
        },
    };

    /// <summary>
    /// pSeconds is the time of a full turn: 12 gives 30 degrees per second, 2 gives 180. The turn
    /// ends at the angle it began with, so the loop shows no jump, and the two equal keys hold the
    /// height steady.
    /// </summary>
    private static Clip _Rays(string pName, double pSeconds, double pHeight) => new(pName, loop: true)
    {
        { At,                           0, pSeconds },
        { Rotate("Rays", Ease.Linear),    0,      360 },
        { Height("Rays"),         pHeight,  pHeight },
    };
}
