/*
 * Builds one player's HUD as two branches under a stretched root: the actor, which follows the
 * character, and the gauge, which is docked at the bottom. The gauge has two faces back to back,
 * and the builders store the parts of both on pHud for the code that drives them. PlayerHud makes
 * the bare HUD, and _PlayerHud adds the fader that a match needs. The bars, marks, echo and fail
 * flash come from helpers that both faces share.
 */
namespace Climbrace.Game.Battle;

// Each player's HUD: the combo gauge and the elements that follow the character.
public static partial class HudTemplates
{
    // Centre and width of the gauge's bars, and the position of the combo number.
    private const float cBarX = 14;
    /// <summary>
    /// The marks split this width into ten steps of 19.6 units. The bars run from 14 - 98 = -84 to
    /// 14 + 98 = 112, just short of the icons at 140.
    /// </summary>
    private const float cBarWidth = 196;
    private const float cCountX = -132;

    private const int cMarkCount = 9;

    /// <summary>
    /// Sizes the fail flash and also the overlap test in _CoversGauge, so a change affects when
    /// name tags are hidden.
    /// </summary>
    private static readonly Vector2 cGaugeSize = new(372, 112);

    /// <summary>
    /// Generic so that a caller with a derived HUD gets its own type back. The faces are built
    /// before vGaugeRoot is set, and pHud is attached to the root last.
    /// </summary>
    public static T PlayerHud<T>(T pHud, int pPlayerIdx) where T : StagePlayerHudEx_UGUI
    {
        var gauge = Ui.Group("Gauge", _FaceA(pHud), _FaceB(pHud)).Anchor(.5f, 0).At(0, 112);
        pHud.vGaugeRoot = gauge.Transform;
        return Ui.Group($"PlayerHud{pPlayerIdx}", _Actor(pHud), gauge).Stretch().With(pHud);
    }

    private static StagePlayerHudEx_UGUI _PlayerHud(StageUi_UGUI pUi, int pPlayerIdx)
    {
        var hud = PlayerHud(new StagePlayerHudEx_UGUI { infoOffsetXDie = 0, infoOffsetYDie = 44 }, pPlayerIdx);
        // The fader sits on the gauge alone, so the elements around the character stay when the
        // give-up box or a tutorial popup hides it. vGaugeRoot exists only after PlayerHud has
        // run.
        hud.vGaugeRoot.With(new HudFader(
            () => !pUi.aIsGiveUpBoxOpen && !pUi.vStage.aTutorialPopup, () => pUi.aIsPlayerAtTheBottom));
        return hud;
    }

    /// <summary>The first face of the gauge: the progress towards both skills.</summary>
    private static SceneObject _FaceA(StagePlayerHudEx_UGUI pHud)
    {
        // The marks are made before the bars because _Bar takes them as children, while pHud keeps
        // the arrays to reach single marks.
        pHud.vComboALineAs = _Marks(.8f);
        pHud.vComboALineBs = _Marks(.8f);
        pHud.vComboASliderA = _Bar("BarA", "Common/gauge-fill-a", 22, pHud.vComboALineAs).At(cBarX, 20);
        pHud.vComboASliderB = _Bar("BarB", "Common/gauge-fill-b", 22, pHud.vComboALineBs).At(cBarX, -20);
        var circle = Ui.Image("Circle", "Common/gauge-circle").At(cCountX, 0);
        pHud.vComboAActivationCircle = circle.Transform;
        pHud.vComboACountLabel = Ui.Text("Count", "0", 46).At(cCountX, 2);
        pHud.vComboACountLabel.With(new ComboChime(pHud));
        pHud.vComboACountLabel.With(new Animator(HudClips.ComboCount));

        pHud.vSkillGaugeA = Ui.Group("FaceA",
            Ui.Image("Frame", "Common/gauge-a"),
            pHud.vComboASliderA, pHud.vComboASliderB,
            pHud.vSkillAIcon = Ui.Image("IconA", "SkillIcons/skill_1", 34, 34).At(140, 20),
            pHud.vSkillBIcon = Ui.Image("IconB", "SkillIcons/skill_2", 34, 34).At(140, -20),
            circle,
            pHud.vComboACountEffLabel = _Echo().At(cCountX, 2),
            pHud.vComboACountLabel,
            pHud.vComboFailGaugeA = _FailFlash());
        pHud.vComboAAnim = pHud.vSkillGaugeA.With(new Animator(HudClips.GaugeFace));
        return pHud.vSkillGaugeA;
    }

    /// <summary>Progress towards the hyper skill. This face is rotated to the back of the gauge.</summary>
    private static SceneObject _FaceB(StagePlayerHudEx_UGUI pHud)
    {
        // Anchored to the right end of its parent. As a child of the fill it travels with the
        // fill's leading edge.
        var edge = Ui.Image("Edge", "Common/gauge-edge").Scaled(1.1f).Anchor(1, .5f);
        pHud.vComboBEdgeB = edge.Transform;
        pHud.vComboBLineBs = _Marks(1);
        pHud.vComboBSliderB = _Bar("BarB", "Common/gauge-fill-b", 30, pHud.vComboBLineBs, edge).At(cBarX + 2, 0);
        var circle = Ui.Image("Circle", "Common/gauge-circle").At(cCountX, 0);
        pHud.vComboBActivationCircle = circle.Transform;
        pHud.vComboBCountEffLabel = _Echo();
        pHud.vComboBCountLabel = Ui.Text("Count", "0", 46).Tinted(Theme.Gold).At(cCountX, 2);
        // With keepWorld false the echo keeps its local position of zero and so lies exactly on
        // the number and moves with it. Face A has it as a sibling instead, and must place it at
        // cCountX itself.
        pHud.vComboBCountEffLabel.Transform.SetParent(pHud.vComboBCountLabel.Transform, keepWorld: false);
        pHud.vComboBCountLabel.With(new ComboChime(pHud));
        pHud.vComboBCountLabel.With(new Animator(HudClips.ComboCountWithEcho));

        var face = Ui.Group("Face",
            Ui.Image("Frame", "Common/gauge-b"),
            pHud.vComboBSliderB,
            pHud.vSkillBFaceIcon = Ui.Image("Icon", "SkillIcons/skill_2", 62, 62).At(140, 0),
            circle,
            pHud.vComboBCountLabel,
            pHud.vComboFailGaugeB = _FailFlash());
        // The pulse plays on the inner group, so that it cannot disturb the half turn that FaceB
        // carries.
        pHud.vComboBRoot = face.With(new Animator(HudClips.Pulse));
        pHud.vSkillGaugeB = Ui.Group("FaceB", face);
        // A further half turn of the gauge about x brings this face upright: 180 + 180 = 360.
        pHud.vSkillGaugeB.Transform.LocalEuler = new(180, 0, 0);
        return pHud.vSkillGaugeB;
    }

    /// <param name="pEnd">Children of the fill, for markers at its leading edge.</param>
    private static Slider _Bar(
        string pName, string pFill, float pHeight, SceneObject[] pMarks, params ReadOnlySpan<INode> pEnd)
    {
        // The fill starts at width 0 and is left to the slider. The marks are its siblings, so
        // they are anchored to the whole bar and do not move with the value.
        var fill = Ui.Image("Fill", pFill, 0, pHeight, pEnd);
        return Ui.Group(pName, [fill, .. pMarks]).Sized(cBarWidth, pHeight).With(new Slider { Fill = fill });
    }

    /// <summary>
    /// Mark i is anchored at (i + 1) / 10, from .1 to .9, so nine marks make ten equal steps
    /// without one at either end. The 1f avoids integer division, which would put them all at 0.
    /// </summary>
    private static SceneObject[] _Marks(float pScale) => Ui.Repeat(cMarkCount, i =>
        Ui.Image($"Mark{i + 1}", "Common/gauge-mark")
            .Scaled(pScale).Anchor((i + 1f) / (cMarkCount + 1), .5f).Inactive().Object);

    /// <summary>An expanding copy of the combo number, without an outline so that the number stays readable.</summary>
    private static Text _Echo()
    {
        var echo = Ui.Text("Echo", "0", 46).Tinted(Theme.Gold);
        // Inactive children are included so that no outline is missed.
        foreach (var outline in echo.Object.AllInChildren<TextShadow>(includeInactive: true))
            outline.Enabled = false;
        return echo;
    }

    private static CanvasGroup _FailFlash() =>
        Ui.Image("Fail", "Common/gauge-fail", cGaugeSize.X, cGaugeSize.Y).Tinted(Theme.White, .75f).With(new CanvasGroup());

    /// <summary>The elements that follow the character: an opponent's name tag, the local player's arrows.</summary>
    private static SceneObject _Actor(StagePlayerHudEx_UGUI pHud)
    {
        var portrait = Ui.Image("Portrait", "Profile/portrait_default", 45, 45);
        pHud.vPlayerIconTexture = portrait.With(new DownloadProfileImage());
        pHud.vPlayerNameLabel = Ui.Text("Name", size: Theme.Heading);
        // A player's name is free text, so it is marked plain like the other labels that can hold
        // one.
        pHud.vPlayerNameLabel.IsPlain = true;
        // The width of 0 is a start value: ControlsWidth lets the row follow the name's length,
        // and _CoversGauge reads the resulting size.
        var info = Ui.Row("Info", 10, portrait, pHud.vPlayerNameLabel).Sized(0, 60).Scaled(.62f).At(0, 22);
        info.ControlsWidth = true;
        info.Padding = new(10, 0, 26, 0);
        info.With(new Image { Sprite = Ui.SpriteAt("Common/counter"), Alpha = .5f });
        pHud.infoRootCanvas = info.With(new CanvasGroup());
        pHud.vPlayerInfoRoot = info.Object;

        // The picture has to stay the first child, because Hud collects Child(0) of this group
        // into vHideOnSkillObjects.
        pHud.vMyPlayerArrow = Ui.Group("MyArrow", Ui.Image("Arrow", "Common/me").Scaled(.9f).At(0, 26));
        pHud.vMyPlayerArrow.With(new Animator(HudClips.MyArrow));
        pHud.vLeftArrowObject = _DirectionArrow("Left", -1);
        pHud.vRightArrowObject = _DirectionArrow("Right", 1);
        pHud.vNewRecordFxObject = Ui.Ribbon("NewRecord", 340, Ui.Title("Ui_NewRecord")).At(0, 110).Object;
        pHud.vEmoticonRoot = Ui.Group("Emoticons").At(0, 110).Scaled(.62f).Transform;
        // An extra group around the tag gives the overlap fader its own object, apart from the
        // CanvasGroup that is handed out as infoRootCanvas.
        var tag = Ui.Group("Tag", info);
        tag.With(new HudFader(() => !_CoversGauge(pHud, info.Object.Transform.Rect!)));
        pHud.vActorAnchor = Ui.Group("Actor",
            tag, pHud.vMyPlayerArrow, pHud.vLeftArrowObject, pHud.vRightArrowObject,
            pHud.vNewRecordFxObject, pHud.vEmoticonRoot).Transform;
        return pHud.vActorAnchor.Object;
    }

    /// <summary>Whether an opponent's name tag, which is drawn above the local player's gauge, reaches it.</summary>
    private static bool _CoversGauge(StagePlayerHudEx_UGUI pHud, UiRect pTag)
    {
        // Compares the distance between the centres, in the HUD's own space, with half the sum of
        // the sizes. A tag of 200 by 60 at scale .62 reaches (372 + 124) / 2 = 248 across and (112
        // + 37.2) / 2 = 74.6 up. Both axes must be closer than that, so touching edges do not
        // count. The tag's X scale serves for both axes, which requires it to be uniform.
        var distance = Vector3.Abs(pHud.Transform.ToLocal(pTag.Transform.Position) - pHud.vGaugeRoot.LocalPosition);
        var reach = (cGaugeSize + pTag.Size * pTag.Transform.LocalScale.X) / 2;
        return distance.X < reach.X && distance.Y < reach.Y;
    }

    private static SceneObject _DirectionArrow(string pName, int pSide)
    {
        // The picture points right: side -1 moves the arrow to x = -150 and mirrors it.
        var arrow = Ui.Group(pName, Ui.Image("Arrow", "Common/direction").Scaled(.9f)).At(pSide * 150, -110);
        arrow.Transform.LocalScale = new(pSide, 1, 1);
        arrow.With(new ClipPlayer(HudClips.DirectionArrow));
        return arrow;
    }
}
