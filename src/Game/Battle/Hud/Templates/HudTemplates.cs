/*
 * Assembles the whole battle HUD for a stage. Hud creates the StageUi_UGUI object and its camera,
 * then calls one builder per panel; each returns nodes for the canvas and stores the parts that
 * change later on the shared ui object. Some references go to the stage as well, such as the start
 * screen and the skill banner. Objects that do not belong on the canvas are gathered from ui at
 * the end, so they depend on the builders having run. Conditions given to faders are evaluated
 * later and may refer to panels built after them.
 */
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Battle;

/// <summary>
/// The battle HUD. While the player races, its panels keep out of the 720 units around the screen's centre, so that
/// three rows of platforms above and below the character stay visible.
/// </summary>
public static partial class HudTemplates
{
    /// <summary>
    /// Sets the number of HUDs, standings rows and indicators together, so their arrays can share a
    /// player index.
    /// </summary>
    private const int cPlayerCount = 2;

    // Drawn above the course and below tutorial highlights. The camera is too far from the course to see it.
    private const float cUiCameraDepth = 3;
    private const float cUiCameraZ = -1000;
    /// <summary>
    /// The view ends 2 units from the camera, 998 short of z = 0, so the canvas has to lie within
    /// that range.
    /// </summary>
    private const float cUiCameraFar = 2;

    /// <summary>
    /// Needs a stage whose stagePlayerSkillControl and its oppCamera already exist, because the
    /// banner and the opponent's window are connected to them.
    /// </summary>
    public static StageUi_UGUI Hud(Stage pStage)
    {
        var ui = new StageUi_UGUI { vStage = pStage };
        // Comes before the canvas, because the opponent's windows pass this camera to their frames
        // as they are built.
        ui.vUiCamera = new SceneObject("UiCamera").At(0, 0, cUiCameraZ)
            .With(new Camera { Depth = cUiCameraDepth, IsOrthographic = true, Far = cUiCameraFar });
        ui.vLayerAudioSources = Ui.Repeat(StageUi_UGUI.cSoundLayerCount, i =>
            new SceneObject($"Layer{i}").With(new AudioSource()));

        // Kept in a variable because it is used twice: as a layer of the canvas and as the root
        // given to SetCanvasMatchMod.
        var popups = Ui.Group(Theme.PopupLayer, NetworkTemplates.NetworkStatus()).Stretch();
        // The entries are evaluated from top to bottom, and later ones lie over earlier ones. The
        // charge area is first so that buttons stay reachable above it, and the tap panel follows
        // the controls that it has to cover.
        var canvas = Ui.Canvas(Theme.MainCanvas,
        [
            _FullScreenTouchArea("ChargeArea").With(new StageChargeArea { vStage = pStage }),
            pStage.startScreen = Ui.Group("StartScreen", _Shade("Shade", pAlpha: .45f)).Stretch()
                .With(new Animator(HudClips.StartScreen)),
            _FlameGlow(ui),
            .. ui.vPlayerHuds = Ui.Repeat(cPlayerCount, i => _PlayerHud(ui, i)),
            .. _Indicators(ui),
            _TopMenu(ui),
            _Standings(ui),
            ui.uIStageRankingPanel = _LeaguePanel(ui),
            .. _OppPlayerGameOver(ui),
            .. _EndOfRun(ui),
            _Emoticons(ui),
            ui.vLateTouchArea = _FullScreenTouchArea("LateTouchArea").Inactive().Object,
            _TouchInput(ui),
            pStage.stagePlayerSkillControl.vSkillBanner = SkillBanner.Template(),
            _OppPlayerSkill(ui),
            _LoadingFlash(),
            ui.vGameStartCount = _ReadyCount(),
            _WaitingPanel(ui),
            _SystemMessage(ui),
            popups,
            _BottomMessage(ui),
        ]);
        canvas.Camera = ui.vUiCamera;
        canvas.With(new SetCanvasMatchMod { canvasTransRoot = popups.Transform.Rect });
        canvas.With(new UIAtlasLoader());
        // Takes the picture inside each arrow and not the arrow itself, so hiding it for a skill
        // does not touch the group that carries the animator.
        pStage.vHideOnSkillObjects = [.. ui.vPlayerHuds.Select(hud => hud.vMyPlayerArrow.Transform.Child(0).Object)];

        // The cameras, flames, backdrop and sounds are not canvas children. The builders called
        // above have set these fields, so this must stay after the canvas.
        return new SceneObject("Hud",
                ui.vUiCamera,
                canvas,
                ui.vOppPlayerGameOverCamera!,
                ui.vOppPlayerGameOverFlame!,
                ui.vPVPOverPopUp.vBackdrop,
                new SceneObject("Sounds", ui.vLayerAudioSources))
            .With(ui);
    }

    /// <summary>
    /// With returns the FlameGlow, so the image is fetched again from the object. It was created in
    /// the same expression and cannot be missing.
    /// </summary>
    private static Image _FlameGlow(StageUi_UGUI pUi) =>
        Ui.Image("FlameGlow", "Common/edge-glow", 0, 240).Anchor(.5f, 0).Pivot(.5f, 0).StretchWidth()
            .With(new FlameGlow(pUi)).Object.Get<Image>()!;

    /// <summary>The give-up button, the clock and the local player's best height.</summary>
    private static SceneObject _TopMenu(StageUi_UGUI pUi)
    {
        pUi.vCurrentHeightLabel = Ui.Text("Text", size: 35).Tinted(Theme.Gold);
        var controls = Ui.Group("Controls",
            pUi.vPauseButton =
                Ui.RoundButton("PauseButton", ButtonColor.Purple, "Common/icon-exit", pUi.OpenOptionMenuPopUp)
                    .Anchor(0, 1).At(60, -60).Object,
            _HeightCounter(196, pUi.vCurrentHeightLabel).Anchor(.5f, 1).At(0, -124)).Stretch();
        // The fader is on the controls alone, so the clock and the end counter beside them are not
        // affected by a popup or the end of the match.
        controls.With(new HudFader(() => !pUi.aIsPopUp && !pUi.aIsMatchOver));
        return Ui.Group("TopMenu", controls, _Clock(pUi), _EndCounter(pUi)).Stretch();
    }

    /// <summary>
    /// Also used in the opponent's window. The text is moved 18 units to the right to make room for
    /// the icon, and the scale turns a width of 196 into 156.8.
    /// </summary>
    private static Image _HeightCounter(float pWidth, Text pHeight) =>
        Ui.Image("Height", "Common/counter", pWidth, 60,
            Ui.Image("Icon", "Common/icon-height").Scaled(.5f).Anchor(0, .5f).At(36, 2),
            pHeight.At(18, 1)).Scaled(.8f);

    /// <summary>Dims the course until the countdown begins.</summary>
    private static LoadingFlashPanel _LoadingFlash()
    {
        // The shade itself is fully opaque, so the dimming is set by the CanvasGroup's .55 alone.
        var flash = new LoadingFlashPanel { vPanel = _Shade("Panel", pAlpha: 1) };
        flash.vPanel.With(new CanvasGroup { Alpha = .55f });
        return Ui.Group("LoadingFlash", flash.vPanel).Stretch().With(flash);
    }

    private static SceneObject _WaitingPanel(StageUi_UGUI pUi) =>
        pUi.vPopUpPanel = Ui.Group("PopUpPanel",
            LoadingTemplates.Spinner().At(0, 60),
            Ui.Label("Text", "Matching_Connecting", Theme.Heading).At(0, -50)).Stretch().Inactive();

    /// <summary>The tap panel. It covers the other controls while a skill counts taps.</summary>
    private static SceneObject _TouchInput(StageUi_UGUI pUi)
    {
        var taps = pUi.vTouchInput = new();
        taps.vTouchPromptObject = Ui.Group("Prompt",
            Ui.Ribbon("Ribbon", 340, Ui.Title("Tuto_Touch")).Sized(340, 84).Anchor(.5f, 1).At(0, -216),
            Ui.Group("Pointer", Ui.Image("Hand", "Common/hand").With(new ClipPlayer(HudClips.TappingHand)))
                .At(180, -380)).Stretch();
        // One ring for each input that vMaxInputCount allows, made in advance, so taps must exist
        // before this line.
        taps.vTouchEffectRoots = Ui.Repeat(taps.vMaxInputCount, i =>
            Ui.Group($"Tap{i}", Ui.Image("Ring", "Common/touch"), Ui.Image("Dot", "Common/touch-dot"))
                .With(new ClipPlayer(HudClips.Tap)).Transform);
        taps.vMaxTouchObject = Ui.Group("Max", Ui.Image("Ring", "Common/touch-max")).At(0, 80)
            .With(new ClipPlayer(HudClips.FullTaps)).Object;
        taps.vTouchAudioSource = new SceneObject("Sound").With(new AudioSource());
        // The effects, prompt and sound are children of the panel, so they are off while it is
        // inactive. The emoticons' fader also reads this panel's Active state.
        return pUi.vTouchInputPanel = _FullScreenTouchArea("TouchInputPanel",
                [.. taps.vTouchEffectRoots, taps.vTouchPromptObject, taps.vMaxTouchObject, taps.vTouchAudioSource])
            .Inactive().With(taps).Object;
    }

    private static StageSystemLabel_UGUI _SystemMessage(StageUi_UGUI pUi) =>
        pUi.vSystemMessageLabel = Ui.Group("SystemMessage", Ui.Toast("Backing", 400, Ui.Text("Text")))
            .Anchor(.5f, 1).At(0, -222).With(new StageSystemLabel_UGUI());

    private static SceneObject _BottomMessage(StageUi_UGUI pUi)
    {
        pUi.vBottomMessageText = Ui.Text("Text", size: Theme.Label);
        pUi.vBottomMessageText.IsPlain = true; // the message may contain a player's name
        var content = Ui.Amount("Content", Ui.Image("Icon", "Common/icon-signal-weak", 40, 40), pUi.vBottomMessageText);
        return pUi.vBottomMessageObj = Ui.Solid("BottomMessage", "#2b2455", height: 46).WithChildren(content)
            .Anchor(.5f, 0).Pivot(.5f, 0).StretchWidth().Inactive()
            .With(new ClipPlayer(HudClips.BottomMessage)).Object;
    }

    /// <summary>
    /// Negative insets make the shade reach 40 units past every edge of its parent.
    /// </summary>
    private static Image _Shade(string pName, float pAlpha) =>
        Ui.Image(pName, "Common/shade").Stretch(-40, -40, -40, -40).Tinted(Theme.White, pAlpha);

    /// <summary>
    /// The reference size is a start value, and Stretch then fits the area to its parent on screens
    /// of other proportions.
    /// </summary>
    private static TouchArea _FullScreenTouchArea(string pName, params ReadOnlySpan<INode> pChildren) =>
        Ui.TouchArea(pName, Ui.ReferenceSize.X, Ui.ReferenceSize.Y, pChildren).Stretch();
}
