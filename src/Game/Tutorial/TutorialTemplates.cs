using Climbrace.Game.Battle;
using Climbrace.Game.Match;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Tutorial;

/// <summary>The tutorial overlays. This file has those that are shown during a match.</summary>
public static partial class TutorialTemplates
{
    // Sheet ID of the guided first match's tutorial.
    private const int cGuide = 10;

    // Shades extend past the screen's edges, and touch areas cover any screen.
    private const float cBeyondScreen = -40;
    private const float cAllScreens = 5000;

    // The same alpha as the shade behind popups.
    private const float cDarkness = .6f;

    // The fraction of the shade that stays while the match runs between two guided steps.
    private const float cShadeBetweenSteps = .5f;

    // The height of the gauge and of missions above the bottom edge, and of hints below the top edge.
    private const float cAboveGaugeY = 212;
    private const float cGaugeY = 112;
    private const float cBelowClockY = -222;

    private static readonly Clip cTap = new("Tap", loop: true)
    {
        { At,             0, .18, .34,  1 },
        { MoveX("Hand"),  0,  -4,   0,  0 },
        { MoveY("Hand"),  0, -12,   0,  0 },
        { Rotate("Hand"),   0,   6,   0,  0 },
        { Width("Dot"),   1,   1, 1.3,  1 },
        { Height("Dot"),  1,   1, 1.3,  1 },
    };

    public static void Register()
    {
        _Add("FirstTutorial", _FirstTutorial);
        _Add("v2_SkillInfo", static () => _Explanation(12));
        _Add("v2_Combo10Fail", static () => _Explanation(13));
        _Add("v2_Revive", static () => _Explanation(14));
        _Add("v2_BotDie", static () => _Explanation(18));

        _Add("v2_JumpInfo", static () => _Hint("Tuto_JumpInfo", "Common/icon-rise"));
        _Add("v2_Touch", static () => Ui.Group("Touch",
            _TappingHand().Scaled(.8f).Anchor(1, 0).At(-110, 150)).Stretch());
        _Add("v2_Revive_NoPause", static () => _TimedHint("Tuto_Revive", "Common/icon-heart"));
        _Add("v3_ComboMiss_NoPause", static () => _TimedHint("Tuto_ComboMiss", "Common/icon-streak"));
        _Add("v3_Page", _Pages);
        _Add("v3_Mission", _Mission);
        _RegisterLobby();
    }

    private static void _Add(string pName, Func<INode> pBuild) =>
        Templates.Add(TutorialManager.cPrefabPath + pName, pBuild);

    /// <summary>The element that a phase explains and leaves undimmed.</summary>
    private enum Subject { None, Touch, Gauge }

    private static TutorialUIControl _FirstTutorial() =>
        _Tutorial(cGuide, Subject.Touch, Subject.Gauge, Subject.Gauge, Subject.Gauge, Subject.Gauge, Subject.None);

    private static TutorialUIControl _Explanation(int pTutorialID) => _Tutorial(pTutorialID, Subject.None);

    private static TutorialUIControl _Tutorial(int pTutorialID, params Subject[] pPhases)
    {
        var control = new TutorialUIControl { vTutorialID = pTutorialID };
        control.phaseList = Ui.Repeat(pPhases.Length, i => _Phase(pTutorialID, i, pPhases[i]));
        var foreground = control.phaseList.SelectMany(phase => new INode[] { phase.tutorialContents, phase.vTouch });
        control.vForeground = Ui.Canvas("Foreground", [.. foreground]);
        return Ui.Group("Tutorial", [.. control.phaseList, control.vForeground]).Stretch().With(control);
    }

    private static TutorialPhase _Phase(int pTutorialID, int pIdx, Subject pSubject)
    {
        // A skill is shown in full colour, and its flight hides the gauge that the shade frames.
        bool firesSkill = pTutorialID == cGuide && (GuidedPhase)pIdx is GuidedPhase.Skill or GuidedPhase.HyperSkill;
        var phase = new TutorialPhase { vTouchedAlpha = firesSkill ? 0 : cShadeBetweenSteps };
        // Most in-match phases advance on a game event after the touch, not on the touch itself.
        bool advancesOnTouch = pTutorialID == cGuide && pIdx == (int)GuidedPhase.LandLower;
        const float speechY = 200;
        phase.tutorialContents = _Speech(pTutorialID, pIdx).At(0, speechY);
        phase.vTouch = _TouchAnywhere(
            pSubject == Subject.Touch ? _TapTarget() : _ContinueMark(speechY),
            advancesOnTouch ? phase.OnClickNextTutorial : phase.OnClickFirstTutorial);
        return _PhaseRoot(phase, pSubject == Subject.Gauge ? _DarkAroundGauge() : [_Dark()]);
    }

    private static TutorialPhase _PhaseRoot(TutorialPhase pPhase, INode[] pChildren) =>
        Ui.Group("Phase", pChildren).Stretch().Inactive().With(pPhase.canvasGroup = new()).With(pPhase);

    private static SceneObject _Speech(int pTutorialID, int pIdx) =>
        Ui.BirdSpeech("Speech", Ui.Label("Text", $"Tuto_{pTutorialID}_{pIdx}")).Inactive();

    private static SceneObject _TouchAnywhere(SceneObject pMark, Action pOnClick) =>
        Ui.TouchArea("Touch", cAllScreens, cAllScreens, pMark)
            .With(new Button(pOnClick)).With(new SoundRelayInspector()).Inactive().Object;

    /// <summary>A blinking arrow in the lower right corner of the message: a touch anywhere continues.</summary>
    private static SceneObject _ContinueMark(float pSpeechY) =>
        Ui.Group("Continue",
                Ui.Image("Arrow", "Common/direction").Rotated(-90).Scaled(.42f)
                    .Animated(UiMovement.Pulse(pMinAlpha: .2f)))
            .At(308, pSpeechY - 42);

    private static SceneObject _TapTarget() =>
        Ui.Group("Target", Ui.Image("Ring", "Common/highlight-round").Scaled(1.1f), _TappingHand()).At(-20, -100);

    private static Image _Dark() =>
        Ui.Image("Dark", "Common/shade").Tinted(Theme.White, cDarkness)
            .Stretch(cBeyondScreen, cBeyondScreen, cBeyondScreen, cBeyondScreen);

    private static INode[] _DarkAroundGauge() =>
    [
        Ui.ShadeAround("Hole", width: 424, height: 160, cDarkness).Anchor(.5f, 0).At(0, cGaugeY),
        Ui.Image("Frame", "Common/highlight", 400, 140).Anchor(.5f, 0).At(0, cGaugeY),
    ];

    private static SceneObject _TappingHand() => Ui.Group("Tap",
        Ui.Image("Dot", "Common/touch-dot"),
        Ui.Image("Hand", "Common/hand").At(10, -20)).With(new ClipPlayer(cTap)).Object;

    /// <summary>A one-line hint below the clock. It does not block input.</summary>
    private static SceneObject _Hint(string pKey, string pIcon)
    {
        var line = Ui.Row("Line", 16, Ui.Image("Icon", pIcon, 44, 44), Ui.Label("Text", pKey, 26))
            .Sized(0, 84).Anchor(.5f, 1).At(0, cBelowClockY);
        line.ControlsWidth = true;
        line.Alignment = Alignment.MiddleCenter;
        line.Padding = new(40, 0, 40, 0);
        line.With(new Image { Sprite = Ui.SpriteAt("Common/toast") });
        return Ui.Group("Hint", line).Stretch();
    }

    /// <summary>
    /// A brief hint above the gauge. It is wide enough to cover a mission and gives way to the opponent's windows.
    /// </summary>
    private static SceneObject _TimedHint(string pKey, string pIcon) =>
        Ui.Group("Hint",
                Ui.Image("Line", "Common/toast", 580, 96,
                        Ui.Image("Icon", pIcon, 44, 44).At(-230, 2),
                        Ui.Label("Text", pKey, 26).Stretch(96, 4, 40, 0))
                    .Anchor(.5f, 0).At(0, cAboveGaugeY))
            .Stretch()
            .With(new HudFader(static () => StageProtocol.main is not
            { aStage.vUi: { aIsOpponentWindowBelow: true } or { aIsMatchOver: true } }))
            .With(new TutorialAutoInActive()).Object;
}
