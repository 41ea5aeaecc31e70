/*
 * Builds what the training lays over a match, either tutorials made of phases or single hints.
 * Register ties each path to a builder. _Tutorial makes one phase for each scenery it is given and
 * collects the speeches and touch areas of all phases in a common canvas above the shades. Phases,
 * speeches and touch areas are all built switched off, so nothing of a tutorial shows until its
 * phases are played.
 */
using Climbrace.Game.Presentation;
using Climbrace.Host;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Social;

/// <summary>What the training shows during a match.</summary>
public static partial class TutorialTemplates
{
    /// <summary>
    /// The start of each path registered below, so "v2_Touch" is found as
    /// "Prefabs0/Tutorial/Tutorial_Prefab_v2_Touch".
    /// </summary>
    private const string cPath = "Prefabs0/Tutorial/Tutorial_Prefab_";

    // Dark parts go on beyond the edges of the screen.
    private const float cBeyondScreen = -40;

    /// <summary>The hand taps, for as long as it is seen.</summary>
    private static readonly Clip cTap = new("Tap", loop: true)
    {
        { At,             0, .18, .34,  1 },
        { MoveX("Hand"),  0,  -4,   0,  0 },
        { MoveY("Hand"),  0, -12,   0,  0 },
        { Turn("Hand"),   0,   6,   0,  0 },
        { Width("Dot"),   1,   1, 1.3,  1 },
        { Height("Dot"),  1,   1, 1.3,  1 },
    };

    /// <summary>
    /// Plays once, unlike the tap. The bubble grows from .6 past its size to 1.05 and settles at 1
    /// by .22, while the bird hops and lifts its wing. The names must match the nodes in _Speech
    /// and Bird.
    /// </summary>
    private static readonly Clip cSpeak = new("Speak")
    {
        { At,                 0, .12, .22,  .3 },
        { Width("Bubble"),   .6, 1.05,  1,   1 },
        { Height("Bubble"),  .6, 1.05,  1,   1 },
        { MoveY("Bird"),      0,  18,   0,   0 },
        { Turn("Wing"),       0,  40,   0,   0 },
    };

    /// <summary>
    /// The explanations differ only in their number, which selects the text: 12 shows "Tuto_12_0".
    /// </summary>
    public static void Register()
    {
        Templates.Add(cPath + "FirstTutorial", _FirstTutorial);
        Templates.Add(cPath + "v2_SkillInfo", static () => _Explanation(12));
        Templates.Add(cPath + "v2_Combo10Fail", static () => _Explanation(13));
        Templates.Add(cPath + "v2_Revive", static () => _Explanation(14));
        Templates.Add(cPath + "v2_BotDie", static () => _Explanation(18));
        Templates.Add(cPath + "1", _Rematch);

        Templates.Add(cPath + "v2_JumpInfo", static () => _Hint("Tuto_JumpInfo", "icon-rise").At(0, 340));
        Templates.Add(cPath + "v2_Touch", static () => Ui.Group("Touch", _Hand(pIsDotted: true)).At(140, -360));
        Templates.Add(cPath + "v2_Revive_NoPause", static () => _PassingHint("Tuto_Revive", "icon-heart", -290));
        Templates.Add(cPath + "v3_ComboMiss_NoPause", static () => _PassingHint("Tuto_ComboMiss", "icon-streak", -180));
        Templates.Add(cPath + "v3_Page", _Pages);
        Templates.Add(cPath + "v3_Mission", _Mission);
    }

    /// <summary>Where a phase speaks, and what stays bright meanwhile.</summary>
    private enum Scenery { Climber, Gauge, Nothing }

    /// <summary>
    /// Six phases. Their order matters twice: the index is part of the text's key, from "Tuto_10_0"
    /// to "Tuto_10_5", and _Phase compares it with GuidedPhase.LandLower.
    /// </summary>
    private static TutorialUIControl _FirstTutorial() => _Tutorial(10, Scenery.Climber, Scenery.Climber, Scenery.Climber, Scenery.Gauge, Scenery.Gauge, Scenery.Nothing);

    private static TutorialUIControl _Explanation(int pTutorialID) => _Tutorial(pTutorialID, Scenery.Nothing);

    private static TutorialUIControl _Tutorial(int pTutorialID, params Scenery[] pPhases)
    {
        var control = new TutorialUIControl { vTutorialID = pTutorialID };
        control.phaseList = Ui.Each(pPhases.Length, i => _Phase(pTutorialID, i, pPhases[i]));
        // The canvas follows the phases, so the words lie above every shade. As they are not
        // children of their phase, switching a phase does not switch its speech and touch area;
        // they need switching of their own.
        control.vWords = Ui.Canvas("Words", [.. from phase in control.phaseList from part in (INode[])[phase.tutorialContents, phase.vTouch] select part]);
        return Ui.Group("Tutorial", [.. control.phaseList, control.vWords]).Stretch().With(control);
    }

    private static TutorialPhase _Phase(int pTutorialID, int pIdx, Scenery pScenery)
    {
        var phase = new TutorialPhase();
        // Only this phase ends without anything that happens in the match.
        bool isReadOn = pTutorialID == 10 && pIdx == (int)GuidedPhase.LandLower;
        string key = $"Tuto_{pTutorialID}_{pIdx}";
        bool isAtGauge = pScenery == Scenery.Gauge;
        // At the gauge the speech hangs on the bottom edge, 380 above it, and so keeps its
        // distance on screens of any height. Otherwise it is 200 above the centre.
        phase.tutorialContents = _Speech(key).Anchor(.5f, isAtGauge ? 0 : .5f).At(0, isAtGauge ? 380 : 200).Off();
        // Large enough to catch a tap anywhere on the screen. The mark of the finger appears in
        // the first phase only. The phase that is just read goes on through OnClickNextTutorial,
        // all others through OnClickFirstTutorial.
        phase.vTouch = Ui.TouchArea("Touch", 5000, 5000, _Hand(pIsDotted: pIdx == 0).At(-20, -100))
            .With(new Button(isReadOn ? phase.OnClickNextTutorial : phase.OnClickFirstTutorial)).Off().Object;
        phase.vTouch.With(new SoundRelayInspector());
        // Holds the shade alone; the speech and the touch area are handed over through the phase's
        // fields for _Tutorial to place.
        return Ui.Group($"Phase{pIdx}", _Shade()).Stretch().Off().With(phase);
    }

    /// <summary>
    /// The negative margins let the shade reach 40 beyond each edge, so no bright border is left.
    /// </summary>
    private static Image _Shade() => Ui.Image("Shade", "Common/shade").Tinted("#ffffff", .6f).Stretch(cBeyondScreen, cBeyondScreen, cBeyondScreen, cBeyondScreen);

    /// <summary>The bird tells it.</summary>
    private static SceneObject _Speech(string pKey) => Ui.Group("Speech",
        Ui.Image("Bubble", "Common/tooltip", 580, 132, Ui.Label("Text", pKey).Stretch(28, 12, 20, 4)).At(40, 0),
        Bird().At(-284, -14)).With(new ClipPlayer(cSpeak)).Object;

    /// <summary>Who gives all advice in the game.</summary>
    public static SceneObject Bird() => Ui.Group("Bird",
        Ui.Image("FootBack", "Loading/helper/foot").At(-8, -44),
        Ui.Image("FootFront", "Loading/helper/foot").At(14, -44),
        Ui.Image("Body", "Loading/helper/body"),
        Ui.Image("Eye", "Loading/helper/eye"),
        Ui.Image("Wing", "Loading/helper/wing").At(-12, 2)).Scaled(.9f);

    /// <param name="pIsDotted">With the mark that a finger leaves.</param>
    private static SceneObject _Hand(bool pIsDotted) => Ui.Group("Tap",
        Ui.Image("Dot", pIsDotted ? "Common/touch-dot" : ""),
        Ui.Image("Hand", "Common/hand").At(10, -20)).With(new ClipPlayer(cTap)).Object;

    /// <summary>A line that stands in nobody's way.</summary>
    private static SceneObject _Hint(string pKey, string pIcon) => Ui.Toast("Hint", 620, Ui.Label("Text", pKey, 26)).Object;

    /// <summary>
    /// Adds TutorialAutoInActive to the hint's own object, which the hint for jumping goes without.
    /// </summary>
    private static SceneObject _PassingHint(string pKey, string pIcon, float pY)
    {
        var hint = _Hint(pKey, pIcon).At(0, pY);
        hint.With(new TutorialAutoInActive());
        return hint;
    }

    /// <summary>
    /// One phase with the text "Tuto_1_0", built like the explanations.
    /// </summary>
    private static TutorialUIControl _Rematch() => _Tutorial(1, Scenery.Nothing);
}
