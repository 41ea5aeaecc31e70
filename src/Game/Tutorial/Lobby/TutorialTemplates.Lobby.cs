/*
 * Registers the tutorials of the lobby and the matching screen as templates, each a list of phases
 * under a TutorialUIControl. A phase either points at a control found through TutorialTargets or
 * shows an illustration. The phase builders are stored as functions and run only when the template
 * is built, when each receives the message for its tutorial and position. TutorialManager opens
 * tutorials by the names given here and reports them by their numbers.
 */
using static Climbrace.Game.Tutorial.TutorialTargets;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Game.Tutorial;

// The tutorials of the lobby and the matching screen.
public static partial class TutorialTemplates
{
    /// <summary>Builds a phase around its message.</summary>
    private delegate TutorialPhase PhaseBuilder(SceneObject pSpeech);

    /// <summary>
    /// Several names are repeated as strings in TutorialManager, in CreateTutorial and
    /// _ContinueWith, and must match. The number is cast to TUTORIAL_ID when the open tutorial is
    /// reported as cleared.
    /// </summary>
    private static void _RegisterLobby()
    {
        _AddLobby("1", 1, _Above(RematchButton));
        _AddLobby("RefillGold", 2,
            _Announcement(pSpeechY: -100, static () => _Emblem("AccessoryItem/Items_gold"), pPointsAtIllustration: true));
        _AddLobby("TutorialEnd", 3, _Announcement(pSpeechY: -320, _NewCharacter));
        _AddLobby("ForceEnterMatch", 4, _Above(StageButton), _Above(StartButton));
        _AddLobby("TreasureBox", (int)TUTORIAL_ID.TREASURE_BOX_TUTORIAL,
            _Above(LobbyBox), _Above(BoxArea), _Below(BoxStartButton));
        _AddLobby("TreasureBox2", (int)TUTORIAL_ID.TREASURE_BOX_OPEN, _Above(BoxArea));
        _AddLobby("FirstMaxLevel", (int)TUTORIAL_ID.FIRST_MAX_LEVEL_CHARACTER,
            _Above(AccessoryMenuButton), _Below(DrawTab), _Above(static () => FreeDraw()?.vButtonMain), _Below(CostButton));
        // Positions matter here. The left ring slot is phase 1, which TutorialManager compares
        // with cLeftRingPhase, and the right slot is phase 3. A phase inserted before the left
        // slot would make the manager select the wrong ring slot unless that constant moves too.
        _AddLobby("EquipAcc", 10001,
            _Below(EquipButton),
            _Below(static () => Slot(Parts.Ring)), _Below(EquipButton),
            _Below(static () => Slot(Parts.Ring_Right)), _Below(EquipButton));
        _AddLobby("Craft", (int)TUTORIAL_ID.FIRST_CRAFT,
            _Announcement(pSpeechY: -100, static () => _Emblem("Common/icon-hammer")),
            _Below(CraftMenuButton), _Below(CraftButton), _Below(PayButton));
        _AddLobby("Craft2", 20001, _Announcement(pSpeechY: -100, static () => _Emblem("Common/icon-star")));

        Templates.Add(FreeCharacterPopup.cPath, _FreeCharacterPopup);
        Templates.Add(AllFreeCharacterPopup.cNoticePath, _AllFreeCharacterPopup);
    }

    /// <summary>
    /// The message is chosen by tutorial number and phase index, so reordering the phases also
    /// changes which message each one gets. "Craft", for example, asks for messages 0 to 3, the
    /// first for its announcement.
    /// </summary>
    private static void _AddLobby(string pName, int pTutorialID, params PhaseBuilder[] pPhases) => _Add(pName, () =>
    {
        var phases = Ui.Repeat(pPhases.Length, i => pPhases[i](_Speech(pTutorialID, i)));
        return Ui.Group("Tutorial", phases).Stretch()
            .With(new TutorialUIControl { vTutorialID = pTutorialID, phaseList = phases });
    });

    /// <summary>A phase that points at a control, with the message above it.</summary>
    private static PhaseBuilder _Above(Func<INode?> pFindTarget) => _Pointing(pFindTarget, pIsSpeechBelow: false);

    private static PhaseBuilder _Below(Func<INode?> pFindTarget) => _Pointing(pFindTarget, pIsSpeechBelow: true);

    private static PhaseBuilder _Pointing(Func<INode?> pFindTarget, bool pIsSpeechBelow) => speech =>
    {
        var spotlight = Ui.Spotlight("Spotlight");
        // The hand is taken out of the spotlight because it is passed on as the mark of the touch
        // area, which needs it as a part of its own and not as a child of the shade.
        spotlight.vHand.Transform.SetParent(null, keepWorld: false);
        var phase = _LobbyPhase(spotlight, speech, spotlight.vHand);
        // The pointer gets the lookup and not its result, since the control may not exist when the
        // phase is built. It then keeps the message on the chosen side of the opening.
        phase.With(new TutorialPointer
        {
            vSpotlight = spotlight,
            vSpeech = speech,
            vIsSpeechBelow = pIsSpeechBelow,
            vFindTarget = pFindTarget,
        });
        return phase;
    };

    /// <summary>A phase with an illustration in place of a control.</summary>
    private static PhaseBuilder _Announcement(
        float pSpeechY, Func<SceneObject> pIllustration, bool pPointsAtIllustration = false) => speech =>
        _LobbyPhase(
            Ui.Group("Backdrop", _Dark().Tinted(Theme.White).Touchable(), pIllustration()).Stretch(),
            speech.At(0, pSpeechY),
            pPointsAtIllustration ? Ui.Hand().At(70, 120) : _ContinueMark(pSpeechY));

    // A touch anywhere counts, so a phase can be passed even if its control is missing.
    private static TutorialPhase _LobbyPhase(INode pShade, SceneObject pSpeech, SceneObject pMark)
    {
        // The phase is created before its touch area because the two refer to each other: the
        // touch calls the phase's handler, and the phase keeps the touch in vTouch.
        var phase = new TutorialPhase { tutorialContents = pSpeech };
        phase.vTouch = _TouchAnywhere(pMark, phase.OnClickNextTutorial);
        return _PhaseRoot(phase, [pShade, pSpeech, phase.vTouch]);
    }

    private static SceneObject _Emblem(string pSprite) => Ui.Group("Emblem",
        Ui.Rays("Rays", scale: 1, alpha: .6f),
        Ui.Image("Icon", pSprite).Scaled(1.6f).Animated(UiMovement.PopIn(), UiMovement.Bob())).At(0, 170);

    private static SceneObject _NewCharacter()
    {
        var character = Ui.Character("Character", scale: 1.9f).At(0, -188).Animated(UiMovement.PopIn(.4f));
        // The preview looks for the UiCharacter on its own object, so it has to be attached to the
        // character and not to the surrounding group.
        character.With(new FreeCharacterPreview());
        return Ui.Group("NewCharacter",
            Ui.Rays("Rays", scale: 1, alpha: .7f, "Fx/Fx_Win/rays").At(0, 120),
            character,
            Streamer(0, degrees: 20).At(-250, 310),
            Streamer(1, degrees: -30).At(240, 340),
            Streamer(2, degrees: 40).At(280, 120),
            Streamer(1, degrees: 60).At(-270, 40));

        // The style picks the sprite and also delays the bobbing by 0, 0.4 or 0.8. The two
        // streamers of style 1 therefore bob in step.
        static Image Streamer(int style, float degrees) => Ui.Image("Streamer", $"Fx/Fx_Win/streamer{style}")
            .Scaled(.8f).Rotated(degrees).Animated(UiMovement.Sway(14), UiMovement.Bob(0, 12).After(style * .4f));
    }
}
