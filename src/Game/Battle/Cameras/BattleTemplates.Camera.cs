namespace Climbrace.Game.Battle;

// The race's cameras.
public static partial class BattleTemplates
{
    // At this distance the viewport is exactly as wide as the course.
    private const float cCourseCenterX = 1;
    private const float cCameraDistance = 2.8f;
    private const float cFieldOfView = 59.5f;

    // At the start the viewport shows the ground and the first platforms.
    private const float cStartHeight = 1;
    private const float cHalfViewHeight = 1.6f;

    // Larger than the viewport: narrow screens see more, and items and carriers extend beyond their platforms.
    private const float cLoadedHalfHeight = 2.35f;

    // The narrowest window is 9:20. The view steps back until the course fits, and rises so that the ground reaches
    // the bottom edge.
    private const float cMinAspectRatio = 9 / 20f;
    private static readonly Vector3 cNarrowScreenOffset = new(0, .25f, -cCameraDistance / 4);

    private const int cBackgroundMask = 1 << RenderLayer.cBackground;
    private const int cWorldMask = ~(cBackgroundMask | 1 << RenderLayer.cMatchUi | 1 << RenderLayer.cCutIn);

    public static SceneObject Cameras(Stage pStage)
    {
        var view = pStage.vView = new StageView
        {
            vStage = pStage,
            vScaleAspectRatio = cMinAspectRatio,
            vScalePositionOffset = cNarrowScreenOffset,
            vViewAreaTopOffset = cHalfViewHeight,
            vViewAreaBottomOffset = -cHalfViewHeight,
            vPlatformScrollViewOffset = cLoadedHalfHeight,
            vLayerScrollViewOffsets = [cLoadedHalfHeight, cLoadedHalfHeight, cLoadedHalfHeight],
        };
        var scroll = view.vScrollCamera =
            new StageScrollCamera { basicMask = cWorldMask, skillMask = cWorldMask & ~(1 << RenderLayer.cOpponent) };

        return new SceneObject("Cameras",
            new SceneObject("ScrollCamera",
                    new SceneObject("SoftScroll", _View(view)).With(new ScrollSmoothing()),
                    view.vPlayerSkillFading = _Fading(view, "PlayerSkillFading", "#1c1640b0"),
                    view.vOpponentSkillFading = _Fading(view, "OpponentSkillFading", "#1c1640b0"),
                    view.vTopLight = _Fading(view, "TopLight", "#ffffff10"))
                .At(cCourseCenterX, cStartHeight, -cCameraDistance).With(scroll),
            pStage.stagePlayerSkillControl = SkillControl(pStage),
            _OpponentCloseUp(),
            new SceneObject("DirectorCameraManager").With(view.vDirectorCameraManager));
    }

    /// <summary>The game cameras. Only the main one shakes, so that the edges of the scenery stay hidden.</summary>
    private static StageView _View(StageView pView)
    {
        var scroll = pView.vScrollCamera;
        var sky = SceneryTemplates.Sky(pView.vStage.vMap).At(0, 0, cCameraDistance);
        return new SceneObject("View",
                scroll.vBackgroundCamera = new SceneObject("BackgroundCamera", sky)
                    .With(new Camera { Depth = 0, FieldOfView = cFieldOfView, CullingMask = cBackgroundMask }),
                pView.vGameCameraShakeObject =
                    new SceneObject("CameraModule", scroll.vMainCamera = Templates.Build(_CharacterCamera))
                        .With(_Shaker()),
                _EventCamera(pView))
            .With(pView);
    }

    /// <summary>A separate template, because the tutorial instantiates a copy.</summary>
    private static Camera _CharacterCamera() =>
        new SceneObject("CharacterCamera") { Tag = Camera.MainTag }
            .With(new Camera { Depth = 1, FieldOfView = cFieldOfView, CullingMask = cWorldMask });

    /// <summary>Inactive until the first cutscene.</summary>
    private static EventCamera _EventCamera(StageView pView)
    {
        pView.vCameraModule = pView.vGameCameraShakeObject.Object;
        var lens = new Camera { Depth = 1, CullingMask = cWorldMask };
        var rig = new EventCamera { vComponentCameras = [lens] };
        pView.vDirectorCameraManager =
            new() { vGameCamera = pView.aMainCamera.With(new GameCamera()), vEventCamera = rig };
        pView.vDirectorCameraShakeObject = new SceneObject("Lens").With(lens).With(_Shaker());
        return new SceneObject("EventCamera", pView.vDirectorCameraShakeObject).With(rig).Inactive();
    }

    private static readonly Controller cCloseUpCamera = _CloseUpController();

    private static Controller _CloseUpController()
    {
        var fallDown = new Parameter("FallDown", isTrigger: true);
        var liftUp = new Parameter("LiftUp", isTrigger: true);
        return new(fallDown, liftUp)
        {
            { "Still",      new("Still") },
            { "FallDown",   new("FallDown") { { Clip.At, 0, .5 }, { Clip.MoveY(""), 0, -.3 } } },
            { "LiftUp",     new("LiftUp") { { Clip.At, 0, .5 }, { Clip.MoveY(""), 0, .3 } } },
            { Controller.To("FallDown", fallDown), Controller.To("LiftUp", liftUp) },
        };
    }

    /// <summary>A frameless close-up of the opponent in the top left corner; off until its component is called.</summary>
    private static SceneObject _OpponentCloseUp()
    {
        var closeUp = new OpponentSkillCam
        {
            cam = new SceneObject("Camera").At(0, .2f, -cCameraDistance).Inactive(),
            oppBG = new SceneObject("Background",
                new SceneObject("Plane").At(0, 0, 1).With(new MeshRenderer { Size = new(8, 24) })).Inactive(),
        };
        closeUp.oppBG.Layer = RenderLayer.cCutIn;
        closeUp.cam.Add(new Animator(cCloseUpCamera));
        closeUp.cam.Add(new Camera
        {
            Depth = 2,
            FieldOfView = 10,
            Viewport = new(.02f, .79f, .22f, .12f),
            CullingMask = 1 << RenderLayer.cOpponent | 1 << RenderLayer.cCutIn,
        });
        return new SceneObject("OpponentCloseUp", new SceneObject("Rig", closeUp.cam).With(closeUp), closeUp.oppBG);
    }

    /// <summary>A subtle shake: 0.03 units in a viewport 3.2 units high.</summary>
    private static ShakeObject _Shaker() =>
        new() { vShakeScale = new(.03f, .03f, 0), vShakeDuration = .3f, vIsShakeOnEnable = false };

    /// <summary>A coloured overlay that covers the viewport.</summary>
    private static StageFading _Fading(StageView pView, string pName, string pColor)
    {
        var fading = new StageFading
        {
            vView = pView,
            rendScreen = new() { Size = new(3, 5), Color = Color.Parse(pColor) },
        };
        var screen = new SceneObject(pName).At(0, 0, 2);
        screen.Add(fading.rendScreen);
        fading.vFadingAnimator = screen.Add(new Animator(HudClips.Fading));
        return screen.With(fading);
    }
}
