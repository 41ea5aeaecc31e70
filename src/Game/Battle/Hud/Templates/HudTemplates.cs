using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Battle;

/// <summary>The interface of a race: its layers, and what concerns the match as a whole.</summary>
public static partial class HudTemplates
{
    private const int cPlayerCount = 2;

    // Over the race and below what a tutorial points at. The camera stands far from the course and sees no farther than the interface.
    private const float cUiCameraDepth = 3;
    private const float cUiCameraZ = -1000;
    private const float cUiCameraFar = 2;

    private const string cGold = "#ffcf3f";

    public static StageUi_UGUI Hud(Stage pStage)
    {
        var ui = new StageUi_UGUI { vStage = pStage, vPlayerHeightSliders = new StagePlayerHeightSlider_UGUI[cPlayerCount] };
        ui.vUiCamera = new SceneObject("UiCamera").At(0, 0, cUiCameraZ)
            .With(new Camera { Depth = cUiCameraDepth, IsOrthographic = true, Far = cUiCameraFar });

        var popups = Ui.Group("CanvasTransRoot", NetworkTemplates.NetworkStatus()).Stretch();
        var canvas = Ui.Canvas("MainCanvas_Depth0", [
            Ui.TouchArea("ChargeArea", 720, 1280).Stretch().With(new StageChargeArea { vStage = pStage }),
            _StartScreen(pStage),
            .. ui.vPlayerHuds = Ui.Repeat(cPlayerCount, _PlayerHud),
            .. _Indicators(ui),
            _Ladder(ui),
            _TopMenu(ui),
            .. _EndOfRun(ui),
            _Emoticons(ui),
            ui.vLateTouchArea = Ui.TouchArea("LateTouchArea", 720, 1280).Stretch().Inactive().Object,
            _TouchInput(ui),
            _OppPlayerSkill(ui),
            _LoadingFlash(),
            ui.vGameStartCount = _ReadyCount(),
            _PopUpPanel(ui),
            _BottomMessage(ui),
            popups,
        ]);
        canvas.Camera = ui.vUiCamera;
        canvas.With(new SetCanvasMatchMod { canvasTransRoot = popups.Transform.Rect });
        canvas.With(new UIAtlasLoader());
        return new SceneObject("Interface", ui.vUiCamera, canvas, ui.vOppPlayerGameOverCamera!, ui.vOppPlayerGameOverFlame!).With(ui);
    }

    /// <summary>The dark screen that the countdown stands on.</summary>
    private static Animator _StartScreen(Stage pStage) =>
        pStage.startScreen = Ui.Group("StartScreen", Ui.Image("Shade", "Common/shade").Stretch(-40, -40, -40, -40).Tinted("#ffffff", .6f)).Stretch()
            .With(new Animator(HudClips.StartScreen));

    /// <summary>The pause button, the time and the player's own best height.</summary>
    private static SceneObject _TopMenu(StageUi_UGUI pUi)
    {
        pUi.vWarningLabTimeColor = Color.White; // on its red frame
        pUi.vTimeAttackModeObject = Ui.Group("Time",
            pUi.vNormalLabTimeSprite = Ui.Image("Normal", "Common/time", 236, 84),
            pUi.vWarningLabTimeSprite = Ui.Image("Warning", "Common/time-warning", 236, 84),
            pUi.vLapTimeLabel = Ui.Text("Text", size: 44).At(0, 2)).Anchor(.5f, 1).At(0, -58);
        return Ui.Group("TopMenu",
            Ui.RoundButton("PauseButton", ButtonColor.Purple, "Common/icon-pause", pUi.OpenOptionMenuPopUp).Anchor(0, 1).At(60, -60),
            Ui.Image("Height", "Common/counter", 196, 60,
                Ui.Image("Icon", "Common/icon-height").Scaled(.52f).At(-60, 2),
                pUi.vCurrentHeightLabel = Ui.Text("Text", size: 35).Tinted(cGold).At(17, 1)).Scaled(.8f).Anchor(.5f, 1).At(0, -124),
            pUi.vTimeAttackModeObject,
            _EndCounter(pUi)).Stretch();
    }

    private static StageGameEndCounter _EndCounter(StageUi_UGUI pUi)
    {
        Sprite[] Numbers(string pKind) => Ui.Repeat(10, i => Ui.SpriteAt($"Common/count/{pKind}{i + 1}")!);
        var counter = pUi.stageGameEndCounter = new()
        {
            counterSprits = Numbers("n"),
            counterVfxSprits = Numbers("glow"),
            topMenuAnim = pUi.vTimeAttackModeObject.Add(new Animator(HudClips.TimeFrame) { UsesUnscaledTime = true }),
        };
        var glow = Ui.Image("Glow", "Common/count/glow10");
        var number = Ui.Image("Number", "Common/count/n10");
        counter.counterImg = [number, glow];
        var count = Ui.Group("EndCounter", glow, number).Anchor(.5f, 1).At(0, -268);
        counter.counterAnim = count.Add(new Animator(HudClips.EndCount) { UsesUnscaledTime = true });
        return count.With(counter);
    }

    private static SceneObject _ReadyCount()
    {
        string[] pictures = ["n3", "n2", "n1", "go"];
        return Ui.Group("GameStartCount", [.. Ui.Repeat(pictures.Length, i =>
            Ui.Group(pictures[i],
                    Ui.Image("Rays", "Reward/rays", 560, 560),
                    Ui.Group("Number", Ui.Image("Picture", $"Common/count/{pictures[i]}").Scaled(i == pictures.Length - 1 ? 1 : 1.5f)))
                .With(new ClipPlayer(HudClips.ReadyCount)))]).At(0, 170).Inactive();
    }

    /// <summary>Hides the course until the countdown begins.</summary>
    private static LoadingFlashPanel _LoadingFlash()
    {
        var flash = new LoadingFlashPanel { vPanel = Ui.Image("Panel", "Common/shade").Stretch(-40, -40, -40, -40) };
        return Ui.Group("LoadingFlash", flash.vPanel).Stretch().With(flash);
    }

    /// <summary>While the match waits for its players.</summary>
    private static SceneObject _PopUpPanel(StageUi_UGUI pUi) =>
        pUi.vPopUpPanel = Ui.Group("PopUpPanel",
            Ui.Image("Spinner", "Common/spinner").At(0, 60).With(new ClipPlayer(TipTemplates.Spin)).Object,
            Ui.Label("Text", "Matching_Connecting", 32).At(0, -50)).Stretch().Inactive();

    /// <summary>Over everything else of the race, while a skill counts taps.</summary>
    private static SceneObject _TouchInput(StageUi_UGUI pUi)
    {
        var taps = pUi.vTouchInput = new();
        taps.vTouchPromptObject = Ui.Group("Prompt",
            Ui.Ribbon("Ribbon", 340, Ui.Title("Tuto_Touch")).At(0, 310),
            Ui.Group("Pointer", Ui.Image("Hand", "Common/hand").With(new ClipPlayer(HudClips.TappingHand))).At(180, -380));
        taps.vTouchEffectRoots = Ui.Repeat(taps.vMaxInputCount, i =>
            Ui.Group($"Tap{i}", Ui.Image("Ring", "Common/touch"), Ui.Image("Dot", "Common/touch-dot")).With(new ClipPlayer(HudClips.Tap)).Transform);
        taps.vMaxTouchObject = Ui.Group("Max", Ui.Image("Ring", "Common/touch-max")).With(new ClipPlayer(HudClips.FullTaps)).Object;
        var area = Ui.TouchArea("TouchInputPanel", 720, 1280,
        [
            .. taps.vTouchEffectRoots, taps.vTouchPromptObject, taps.vMaxTouchObject,
            taps.vTouchAudioSource = new SceneObject("Sound").With(new AudioSource()),
        ]).Stretch();
        area.With(taps);
        return pUi.vTouchInputPanel = area.Inactive().Object;
    }

    private static SceneObject _BottomMessage(StageUi_UGUI pUi)
    {
        var strip = Ui.Image("BottomMessage", "Common/shade", 0, 46,
                Ui.Amount("Content", Ui.Image("Icon", "Common/icon-signal-weak", 40, 40), pUi.vBottomMessageText = Ui.Text("Text", size: 24)))
            .Anchor(.5f, 0).Pivot(.5f, 0).StretchWidth().Inactive();
        strip.With(new ClipPlayer(HudClips.BottomMessage));
        pUi.vBottomMessageText.IsPlain = true; // it may tell of a player
        return pUi.vBottomMessageObj = strip.Object;
    }

    /// <summary>The frame around the opponent's great skill. What it shows lies in the world.</summary>
    private static Animator _OppPlayerSkill(StageUi_UGUI pUi)
    {
        var frame = Ui.Image("Frame", "Common/portrait-rival", 316, 316);
        frame.With(new CameraFrame(pUi.vStage.stagePlayerSkillControl.oppCamera, pUi.vUiCamera));
        pUi.vOppPlayerSkillIcon = Ui.Image("Icon", "SkillIcons/skill_2", 84, 84).At(134, 128);
        var popup = Ui.Group("OppPlayerSkill", frame, pUi.vOppPlayerSkillIcon).Sized(344, 648);
        pUi.vOppPlayerSkillPopupRoot = popup.Transform.Rect!;
        return pUi.vOppPlayerSkillPopup = popup.Inactive().With(new Animator(HudClips.CornerPopup));
    }
}
