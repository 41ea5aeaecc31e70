/*
 * Drives the player HUD from a race that is simulated but not drawn, and shows world effects
 * beside it. Scene builds the widgets with the factory methods at the end of the class and hands
 * them to the component. OnStart creates the race and its computer player and initialises the
 * widgets; OnUpdate then advances the race to the present and copies height, distance and combo
 * into them. The slider and the dial's buttons call the dial directly and do not touch the race.
 * The component owns the race and disposes of it in OnDestroy.
 */
using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Toolkit;

/// <summary>
/// The HUD components, which follow a computer player's invisible race to a target height. The ground shows effects.
/// </summary>
public sealed class HudDemo : Component
{
    public const string cScene = "ToolkitHud";

    private const int cRunner = 1001;
    /// <summary>
    /// Used only for the distance display: with a record height of 400 the indicator gets 1100. The
    /// race itself is not told of this target.
    /// </summary>
    private const int cTargetMeters = 1500;

    /// <summary>
    /// Turns the tail from 30 to -30 degrees as the clip runs from 0 to 1. The turn is linear, so
    /// the tail is straight at .5. "Tail" must match the name of the child in _Arrow.
    /// </summary>
    private static readonly Clip cArrowBend = new("Bend")
    {
        { Clip.At, 0, 1 },
        { Clip.RotateY("Tail", Ease.Linear), 30, -30 },
    };

    public StagePlayerHud vDial = null!;
    public StagePlayerHudEx vGauge = null!;
    public StagePlayerHeightSlider vHeight = null!;
    public StagePlayerIndicator vIndicator = null!;
    public ArrowMesh vArrow = null!;

    private SoloRace mRace = null!;
    private LookAheadPlayer mComputer = null!;
    /// <summary>
    /// Starts at -1 so that the first refresh fills the combo widgets even when the count is 0.
    /// </summary>
    private int mShownCombo = -1;

    public static INode[] Scene()
    {
        var demo = new HudDemo { vDial = _Dial(), vGauge = _Gauge(), vIndicator = _Indicator(), vArrow = _Arrow() };
        var height = Ui.Text("Height", size: Theme.Title).Anchor(.5f, 1).At(-200, -160);
        // The component sits on the very label it writes to, so the label has to be created first.
        demo.vHeight = height.With(new StagePlayerHeightSlider { vHeightLabel = height });

        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }
            .With(new Camera { Background = Color.Parse(Theme.Shade) }).At(0, 14, -12);
        // Turned only after At has placed the camera, since the direction depends on the position.
        // From there the target is 14 down and 11 ahead, a downward view of about 52 degrees.
        camera.Transform.LookAt(new(0, 0, -1));
        var light = new SceneObject("Light").With(new Light()).With(new RenderLight { vAmbientLight = Color.White });
        // Kept in a variable because the follower links to its transform. The lead swings 1 unit
        // either way around x = 3, and with the link offset of 1.6 the follower's start at 4.6
        // fits the middle of that swing.
        var lead = DemoUi.Marker("Lead", "Common/icon-heart");
        var pop = Ui.Image("Pop", "Common/icon-star").Anchor(.5f, 1).At(220, -180)
            .With(new UGUITweenColor { from = Color.Clear, duration = .4f })
            .With(new UGUITweenScale { from = new(3), duration = .4f })
            .With(new QB_VFX_ResetTween());

        return
        [
            camera,
            light,
            new SceneObject("Atlases").With(new UIAtlasLoader()),
            DemoUi.Ground(),
            demo.vArrow,
            new SceneObject("Stand", DemoUi.Marker("Billboard", "Common/icon-crown")
                .With(new BillboardObject { vCamera = camera }))
                .At(0, 0, 6),
            new SceneObject("Track", lead.With(new SwingObject { vSwingStart = -Vector3.UnitX, vSwingEnd = Vector3.UnitX }))
                .At(3, 0, 6),
            DemoUi.Marker("Follower", "Common/icon-gift").At(4.6f, 0, 6)
                .With(new TensionObject { vLinkTransform = lead.Transform, vLinkOffset = 1.6f * Vector3.UnitX }),
            _Strip("Scroller", pX: -3.5f)
                .With(new ScrollMaterialObject
                {
                    vScrollTexture = Ui.SpriteAt("Common/gold-big"),
                    vScrollSpeed = new(0, .5f),
                }),
            _Strip("Panner", pX: 3.5f).With(new UvPanner { panningVector = new(0, -.01f) }),
            DemoUi.Screen("HUD and effects",
                demo.vDial, demo.vGauge, demo.vHeight, demo.vIndicator.vUpperPlayerIndicatorRoot,
                demo.vIndicator.vLowerPlayerIndicatorRoot, pop,
                Ui.Slider("Charge", width: 400, value => demo.vDial.UpdateJumpCharge((int)(value * 100)))
                    .Anchor(.5f, 0).At(0, 250),
                DemoUi.ButtonRow(1,
                    ("Left", () => demo.vDial.ShowDirectionArrow(pIsLeft: true)),
                    ("No arrow", demo.vDial.HideDirectionArrow),
                    ("Right", () => demo.vDial.ShowDirectionArrow(pIsLeft: false))),
                DemoUi.ButtonRow(0, ("Record", demo.vDial.ShowNewRecord), ("Replay star", Replay), ("Dim", Dim)))
                .With(demo),
        ];

        // The tweens play when their object is shown, so it must be hidden first: activating an
        // object that is already active would start nothing.
        void Replay()
        {
            pop.Object.Active = false;
            pop.Object.Active = true;
        }

        // Switches between full brightness and .6. Setting the field is not enough, so UpdateLight
        // is called to apply it.
        void Dim()
        {
            light.vBrightness = light.vBrightness == 1 ? .6f : 1;
            light.UpdateLight();
        }
    }

    /// <summary>
    /// The race must come first, because the computer player, gauge and height display all work on
    /// it or its player. Map spec 1 has to exist, as the result of FindSpec is used without a
    /// check. Fixed seeds give each visit to the scene the same starting conditions.
    /// </summary>
    protected override void OnStart()
    {
        mRace = new(VuzaMapSpecTable.get.FindSpec(1)!, pSeed: 1, VuzaCharacter.NewIntance(cRunner));
        mComputer = new(mRace, LookAheadPlayer.cSkilled, pSeed: 1);
        vGauge.Init(mRace.aPlayer);
        vGauge.ShowGauge(true);
        vHeight.Init(mRace.aPlayer);
        vIndicator.Init();
        vDial.UpdateJumpCharge(0);
    }

    protected override void OnUpdate()
    {
        float seconds = HostTime.SinceSceneLoad;
        // Catches up with the scene's clock one millisecond at a time: at 2.5 seconds the race is
        // played on to 2500, so a 16 ms frame needs about 16 steps and a slow frame more. The loop
        // relies on Follow to move the sync time forward. Once the race is over the HUD keeps its
        // last values.
        while (!mRace.aIsOver && mRace.aRoom.aSyncTime < seconds * 1000)
            mComputer.Follow(mRace.aRoom.aSyncTime + 1);
        _Refresh(mRace.aPlayer);
        // The start is fixed and the end sways 3 units to either side, once in about 6.3 seconds.
        // The distance between them varies from 5 to about 5.8, which makes the arrow bend and
        // stretch.
        vArrow.SetArrow(new(0, 0, -1), new(3 * MathF.Sin(seconds), 0, 4), pStartDirectionY: 0);
    }

    protected override void OnDestroy()
    {
        // The race is still null if the component is destroyed before OnStart has run.
        mRace?.Dispose();
        // The ambient light is a global setting, so a dimmed value would otherwise carry over into
        // the next scene.
        RenderSettings.Ambient = Color.White;
    }

    /// <summary>
    /// Height and distance are written on each call, the combo widgets only when the count differs
    /// from the one shown. The skill index and percentage therefore reach the widgets only together
    /// with a new count.
    /// </summary>
    private void _Refresh(VuzaPlayer pPlayer)
    {
        vHeight.UpdateHeight();
        int remaining = cTargetMeters - pPlayer.aRecordHeight;
        vIndicator.UpdateDistance(remaining, remaining);
        if (pPlayer.aComboCount == mShownCombo)
            return;
        mShownCombo = pPlayer.aComboCount;
        vDial.UpdateComboCount(mShownCombo, pPlayer.aReadyToSkillIdx, pPlayer.aReadyToSkillPercent);
        vGauge.UpdateComboCount(pPlayer.aCharacterSpec.aComboSkillSpecs, pPlayer.aReadyToSkillIdx, mShownCombo);
    }

    /// <summary>
    /// The step sprites are made first because the face lists them among its children. The other
    /// fields are filled while the tree is built, and the component is attached last, when its
    /// references are set.
    /// </summary>
    private static StagePlayerHud _Dial()
    {
        const float degreesPerStep = 18;
        var hud = new StagePlayerHud
        {
            vSkillGaugeGradationSprites = Ui.Repeat(10, i =>
            {
                // Ten steps of 18 degrees span the upper half circle, and the extra half step
                // centres each sprite in its sector. Step 0 is at 9 degrees, about (-70, 11) on
                // the left; step 9 is at 171 degrees, about (70, 11) on the right.
                float angle = float.DegreesToRadians(degreesPerStep * (i + .5f));
                return Ui.Image($"Step{i}", "Gauge/gauge_skill_01").Rotated(-degreesPerStep * i)
                    .At(-71 * MathF.Cos(angle), 71 * MathF.Sin(angle));
            }),
        };
        hud.vGaugeRoot = Ui.Group("Face",
        [
            hud.vSkillGaugeBackground = Ui.Image("Background", "Gauge/gauge_bg_01"),
            .. hud.vSkillGaugeGradationSprites,
            hud.vSkillGaugeArrowRoot =
                Ui.Group("Needle", hud.vSkillGaugeArrow = Ui.Image("Arrow", "Gauge/gauge_arrow_01")).Transform,
            hud.vComboCountLabel = Ui.Text("Combo", size: Theme.Title).At(0, 4),
            hud.vComboPercentLabel = Ui.Text("Percent", size: Theme.Label).At(0, 122),
            hud.vChargeGauge = Ui.Gauge("ChargeBar", width: 200).At(0, -72),
        ]);
        return Ui.Group("Dial",
                hud.vGaugeRoot,
                hud.vLeftArrowObject = Ui.Image("LeftArrow", "Common/direction").Mirrored().At(-130, 60).Object,
                hud.vRightArrowObject = Ui.Image("RightArrow", "Common/direction").At(130, 60).Object,
                hud.vNewRecordFxObject =
                    Ui.Ribbon("NewRecord", width: 320, Ui.Text("Text", "New record")).At(0, 180).Object)
            .Anchor(.5f, 0).At(-200, 400).With(hud);
    }

    /// <summary>
    /// Adapts a ready-made player HUD: moves it, hides the arrow that marks the own player, and
    /// adds a percentage label to three of the sliders, since the template's fields for these are
    /// set here.
    /// </summary>
    private static StagePlayerHudEx _Gauge()
    {
        var hud = HudTemplates.PlayerHud(new StagePlayerHudEx(), pPlayerIdx: 0);
        hud.vGaugeRoot.At(140, 400);
        hud.vMyPlayerArrow.Inactive();
        hud.vComboASliderA.WithChildren(hud.vComboAPercentLabelA = Ui.Text("PercentA", size: Theme.Small));
        hud.vComboASliderB.WithChildren(hud.vComboAPercentLabelB = Ui.Text("PercentB", size: Theme.Small));
        hud.vComboBSliderB.WithChildren(hud.vComboBPercentLabelB = Ui.Text("PercentHyper", size: Theme.Small));
        return hud;
    }

    /// <summary>
    /// Both arrows start under the upper anchor, while the lower one begins empty as the other
    /// place for them. Scene must add both anchors to the screen, as the indicator itself is only
    /// reachable through them.
    /// </summary>
    private static StagePlayerIndicator _Indicator()
    {
        var indicator = new StagePlayerIndicator();
        Ui.Group("Indicator",
            indicator.vUpperDirectionObject = Ui.Image("Up", "Common/rival-up",
                indicator.vUpperDistanceLabel = Ui.Text("Above", size: Theme.Label).At(0, -56)).Object,
            indicator.vLowerDirectionObject = Ui.Image("Down", "Common/rival-down",
                indicator.vLowerDistanceLabel = Ui.Text("Below", size: Theme.Label).At(0, 56)).Object).With(indicator);
        indicator.vUpperPlayerIndicatorRoot = Ui.Group("UpperAnchor", indicator).Anchor(.5f, 1).At(0, -160).Transform;
        indicator.vLowerPlayerIndicatorRoot = Ui.Group("LowerAnchor").Anchor(.5f, 0).At(0, 540).Transform;
        return indicator;
    }

    private static ArrowMesh _Arrow()
    {
        var head = _Flat("Head", new(1.2f)).Tinted(Theme.Gold).At(0, 0, -.6f);
        // Replaces the angles set by _Flat, so the 90 that lays the quad flat is repeated. The 45
        // turns the square so that a corner points along the arrow.
        head.Transform.LocalEuler = new(90, 45, 0);
        // The shaft is moved back by half its length of 3.4, so the tail turns about its front end
        // and not its middle. It reaches from -.6 to -4, which agrees with vArrowLength.
        var tail = new SceneObject("Tail", _Flat("Shaft", new(.6f, 3.4f)).Tinted(Theme.Gold).At(0, 0, -1.7f))
            .At(0, 0, -.6f);
        return new SceneObject("GroundArrow", head, tail)
            .With(new ClipPlayer(cArrowBend)).With(new ArrowMesh { vArrowLength = 4, vArrowMinLength = 1 });
    }

    private static MeshRenderer _Strip(string pName, float pX)
    {
        var strip = _Flat(pName, new(1.5f, 6)).At(pX, 0, 3);
        // A texture size of 1.5 fits the strip's width once and its length of 6 four times, so the
        // pattern repeats and its scrolling can be seen.
        strip.TextureSize = new(1.5f);
        strip.OwnMaterial.SetTexture("_MainTex", Ui.SpriteAt("Common/diamond-big"));
        return strip;
    }

    /// <summary>
    /// An upright quad is turned 90 degrees about x to lie on the ground, so the second number of
    /// pSize becomes its extent along z. A caller that sets LocalEuler afterwards must include that
    /// 90.
    /// </summary>
    private static MeshRenderer _Flat(string pName, Vector2 pSize)
    {
        var quad = new SceneObject(pName).With(new MeshRenderer { Size = pSize });
        quad.Transform.LocalEuler = new(90, 0, 0);
        return quad;
    }
}
