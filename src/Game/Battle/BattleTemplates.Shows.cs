using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

/// <summary>What takes the picture for a moment: cutscenes and the screens of skills.</summary>
public static partial class BattleTemplates
{
    /// <summary>The camera goes near the climber who has run out of time, and back.</summary>
    public static Director TimeUpCutscene() => _Cutscene(new("TimeUp")
    {
        { At,                       0,   .6,  2.1,  2.5 },
        { _Nearness("Camera"),      0,    1,    1,    0 },
    });

    /// <summary>The camera stays with the one who dies, while that of the game goes on to his rival.</summary>
    public static Director DeathCutscene() => _Cutscene(new("Death")
    {
        { At,                       0,   .8,  1.9,  2.3 },
        { _Nearness("Camera"),      0,  .35,  .35,    0 },
    });

    private static Track _Nearness(string pPart) => Value<CutsceneApproach>(pPart, one => one.aProgress, (one, value) => one.aProgress = value);

    private static Director _Cutscene(Clip pClip)
    {
        var camera = new SceneObject("Camera");
        camera.With(new Camera { Depth = 1, FieldOfView = cFieldOfView, CullingMask = cWorldMask });
        camera.With(new DirectorCamera());
        camera.With(new CutsceneApproach());
        // The camera that shows a rival's last moment is turned the same way below it, and so looks straight again.
        var rig = new SceneObject("Rig", camera);
        rig.Transform.LocalEuler = new(78, 0, 180);
        return new SceneObject("Cutscene", rig).With(new Director(pClip));
    }

    private static readonly Parameter cStart = new("Start", isTrigger: true), cExit = new("Exit", isTrigger: true);

    public static StagePlayerSkillControl SkillControl(StageScrollCamera pScrollCamera)
    {
        var control = new StagePlayerSkillControl { StageScrollCamera = pScrollCamera };
        return new SceneObject("SkillControl",
                control.screenRoot = new SceneObject("Screens", _DarkScreen(control)).At(cCourseCenterX, 0),
                _CutInRig(control))
            .With(control);
    }

    private static readonly Controller cDarkScreen = new(cStart, cExit)
    {
        { "Off",    new("Off") { { At, 0 }, { Alpha("Shade"), 0 } } },
        { "Dark",   new("Dark") { { At, 0, .2 }, { Alpha("Shade"), 0, 1 } } },
        { "Light",  new("Light") { { At, 0, .3 }, { Alpha("Shade"), 1, 0 } }, Controller.To("Off") },
        { Controller.To("Dark", cStart), Controller.To("Light", cExit) },
    };

    /// <summary>Between the course and the climbers.</summary>
    private static SceneObject _DarkScreen(StagePlayerSkillControl pControl)
    {
        var shade = new SceneObject("Shade").With(new MeshRenderer { Size = new(4, 5), Color = Color.Parse("#1c1440").Fade(.55f) });
        return new SceneObject("Player", pControl.fadeScreenPlayer = new SceneObject("Screen", shade).With(new Animator(cDarkScreen))).At(0, 0, .01f);
    }

    /// <summary>
    /// The camera of the rival's picture. He outruns it when he shoots up, so it stands far off with a narrow lens and turns after him:
    /// from there he is seen nearly straight all the way. What lies behind him hangs on the camera.
    /// </summary>
    private static SceneObject _CutInRig(StagePlayerSkillControl pControl)
    {
        const int mask = 1 << RenderLayer.cOpponent | 1 << RenderLayer.cCutIn;

        pControl.oppentSkillBackGround = new SceneObject("Background").With(new MeshRenderer { Size = new(3, 3) });
        pControl.fadeScreenOpponentRend = new SceneObject("Flash").With(new MeshRenderer { Size = new(3, 3) });
        var lens = new SceneObject("Lens",
            pControl.oppentSkillBackGround.At(0, 0, cCutInDistance + 1),
            WorldArt.SpriteObject("Rays", "Fx/Fx_Win/rays").Tinted("#ffffff", .4f).At(0, 0, cCutInDistance + .9f),
            pControl.fadeScreenOpponent = new SceneObject("Screen", pControl.fadeScreenOpponentRend).At(0, 0, 1).With(new Animator(cFlash)));
        lens.With(new Animator(cCutInLens));
        pControl.oppCamera = lens.With(new Camera { Depth = 2, CullingMask = mask });

        var rig = new SceneObject("Rig", lens.At(0, .2f, -cCutInDistance)) { Layer = RenderLayer.cCutIn };
        pControl.oppCamRootAnim = rig.With(new Animator(cCutInRig));
        pControl.oppCam = rig.Transform;
        return rig;
    }

    private const float cCutInDistance = 12;

    private static readonly Controller cFlash = new(cStart, cExit)
    {
        { "Off",    new("Off") { { At, 0 }, { Alpha("Flash"), 0 } } },
        { "Flash",  new("Flash") { { At, 0, .25 }, { Alpha("Flash"), 1, 0 } }, Controller.To("Off") },
        { Controller.To("Flash", cStart), Controller.To("Off", cExit) },
    };

    private static readonly Parameter
        cZoomIn = new("ZoomIn", isTrigger: true), cZoomOut = new("ZoomOut", isTrigger: true), cZoomBasic = new("ZoomBasic", isTrigger: true),
        cRotation = new("Rotation", isTrigger: true), cSpiraling = new("Spiraling", isTrigger: true),
        cFallDown = new("FallDown", isTrigger: true), cLiftUp = new("LiftUp", isTrigger: true);

    private static readonly Track cLens = Value<Camera>("", camera => camera.FieldOfView, (camera, value) => camera.FieldOfView = value);

    private static readonly Controller cCutInLens = new(cZoomIn, cZoomOut, cZoomBasic)
    {
        { "ZoomBasic",  new("ZoomBasic") { { At, 0 }, { cLens, 2.6 } } },
        { "ZoomIn",     new("ZoomIn") { { At, 0 }, { cLens, 2 } } },
        { "ZoomOut",    new("ZoomOut") { { At, 0 }, { cLens, 3 } } },
        { Controller.To("ZoomBasic", cZoomBasic), Controller.To("ZoomIn", cZoomIn), Controller.To("ZoomOut", cZoomOut) },
    };

    /// <summary>The figure stays in the middle, so the movement is seen in what lies behind it.</summary>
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

    private static Clip _Rays(string pName, double pSeconds, double pHeight) => new(pName, loop: true)
    {
        { At,                           0, pSeconds },
        { Rotate("Rays", Ease.Linear),    0,      360 },
        { Height("Rays"),         pHeight,  pHeight },
    };
}
