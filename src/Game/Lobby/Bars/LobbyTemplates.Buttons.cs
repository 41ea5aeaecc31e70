/*
 * Builds what surrounds the stage in the match menu: two columns of side buttons, the treasure
 * box, the start package and the training card. _LobbyButtons assembles them with the help of the
 * other methods and stores the buttons and their marks in the lobby's contents, through which they
 * can be shown and hidden later. It also gives the ButtonAlarmExecutor the objects to lock. Among
 * these are the tabs in vUnderButtons, which _BottomSection fills, so the bottom bar has to be
 * built first.
 */
using Climbrace.Game.Economy;
using Climbrace.Game.Tutorial;
using static Climbrace.Host.Clip;
using static Climbrace.Host.Controller;

namespace Climbrace.Game.Lobby;

// The buttons around the stage in the match menu.
public static partial class LobbyTemplates
{
    /// <summary>
    /// The distance of both columns from the centre; the left column uses it negated.
    /// </summary>
    private const float cSideButtonX = 298;
    /// <summary>
    /// The treasure box stands this far to the right, and the start package and the training card
    /// equally far to the left.
    /// </summary>
    private const float cPlateX = 272;

    // Measured from the bottom of the screen.
    private const float cPlateY = 256;

    private static readonly Parameter cBoxReady = new("BoxReady");

    /// <summary>
    /// One round lasts 2: the box ducks at .1, is 26 up at .3, lands at .5, is squashed to .9 of
    /// its height at .6 and rests from .75 until the loop starts again. The second row of times
    /// replaces the first for the tracks below it, so the rays and the plate's sprite are set once,
    /// at 0.
    /// </summary>
    private static readonly Clip cBoxHop = new("Ready", loop: true)
    {
        { At,                                              0,  .1,  .3,  .5,  .6, .75, 2 },
        { MoveY("Box"),                                    0,  -4,  26,   0,  -5,   0, 0 },
        { Height("Box"),                                   1, .92, 1.06,  1,  .9,   1, 1 },
        { At,                                              0 },
        { Show("Rays"),                                    1 },
        { SwapSprite("Plate", "TreasureBox/platform_next"), 1 },
    };

    /// <summary>
    /// "BoxReady" holds its value, so the box keeps hopping until it is set to false. The animator
    /// that takes it is kept in vTreasureBoxAnim.
    /// </summary>
    private static readonly Controller cBoxController = new(cBoxReady)
    {
        { "Waiting", new Clip("Waiting"), To("Ready", cBoxReady) },
        { "Ready", cBoxHop, To("Waiting", !cBoxReady) },
    };

    /// <param name="pFlowButtons">Receives the buttons that are locked while the popup chain runs.</param>
    private static SceneObject _LobbyButtons(PVPLobbyMgr pLobby, ButtonAlarmExecutor pFlowButtons)
    {
        var contents = pLobby.vContents;
        contents.vChallengeNewIcon =
            Ui.Image("New", "Common/new").Scaled(.68f).Anchor(1, 1).At(-11, -11).Animated(UiMovement.PopIn()).Object;
        contents.vAchievementNewIcon = Ui.AttentionMark("New").Object;
        contents.vAttendanceNewIcon = Ui.AttentionMark("New").Object;
        // The badge contains the count text, so hiding the badge hides the number with it.
        contents.vMailNewIcon = Ui.Badge("New", contents.vMailCount = Ui.Text("Count", size: Theme.Small))
            .Anchor(1, 1).At(-11, -11).Object;
        contents.vFreeChargeNewIcon = Ui.AttentionMark("New").Object;
        contents.vFreeChargeEffect =
            Ui.Image("Glow", "Common/highlight-round").Scaled(.84f).Animated(UiMovement.Pulse()).Object;
        contents.vFreeChargeFlag = Ui.Image("Flag", "Common/icon-gift").Scaled(.36f).At(-30, -28)
            .Animated(UiMovement.Swing().Every(3)).Object;
        contents.vStartPackage = OfferTemplates.StartPackageButton(pLobby.OnClickStartPackage);

        // The buttons that come and go are last in their column, so that they leave no gap.
        SceneObject[] buttons =
        [
            contents.vButtonQuest = _SideButton("Quest", "Common/icon-quest", pLobby.OnClickQuest,
                pIsLeft: true, pRow: 0, contents.vChallengeNewIcon),
            contents.vButtonAchievement = _SideButton("Achievement", "Common/icon-medal", pLobby.OnClickAchievement,
                pIsLeft: true, pRow: 1, contents.vAchievementNewIcon),
            contents.vButtonAttendance = _SideButton("Attendance", "Common/icon-calendar", pLobby.OnClickAttendance,
                pIsLeft: true, pRow: 2, contents.vAttendanceNewIcon),
            contents.vButtonFreeCharge = _SideButton("FreeCharge", "Common/icon-video", pLobby.OnClickOfferwall,
                pIsLeft: false, pRow: 0,
                contents.vFreeChargeEffect, contents.vFreeChargeFlag, contents.vFreeChargeNewIcon),
            contents.vButtonMailBox = _SideButton("MailBox", "Common/icon-mail", pLobby.OnClickMailBox,
                pIsLeft: false, pRow: 1, contents.vMailNewIcon),
            contents.vButtonTreasureBox = _TreasureBox(contents).AsButton(pLobby.OnClickTreasureBox).Object,
            contents.vStartPackage.vStartPackage.Anchor(.5f, 0).At(-cPlateX, cPlateY),
        ];
        // The tabs are added by their root object, because that is where their PvpButton sits and
        // the executor looks for it on the object itself. The training card is left out of the
        // lock.
        pFlowButtons.vButtons = [.. buttons, .. contents.vUnderButtons.Select(tab => tab.Object)];
        return Ui.Group("LobbyButtons", [.. buttons, contents.vTutorialProgress = _TrainingCard()]).Stretch();
    }

    /// <summary>
    /// Makes one round button of a column, hides its marks and returns its object. The caller keeps
    /// the references to the marks in order to show them again.
    /// </summary>
    private static SceneObject _SideButton(
        string pName, string pIcon, Action pOnClick, bool pIsLeft, int pRow, params ReadOnlySpan<INode> pMarks)
    {
        // Rows count downwards from 0. Attendance, in row 2 on the left, lands at x -298 and y
        // -206 - 2 * 108 = -422, and slides in .1 after row 0.
        const float top = -206;
        const float spacing = 108;
        foreach (var mark in pMarks)
            mark.Inactive();

        var button = Ui.RoundButton(pName, pIsLeft ? ButtonColor.Purple : ButtonColor.Gold, pIcon, pOnClick);
        button.Object.FindDescendant("Icon")!.Scaled(.64f);

        // The popup chain disables the button for a moment on every arrival; grey would show as a flicker.
        var image = button.Object.Get<Image>()!;
        // Only the disabled state changes the variant; in the other states the image is given back
        // the value it already has.
        button.StateChanged = state => image.Variant = state == ButtonState.Disabled ? "" : image.Variant;
        return button.WithChildren(pMarks).Scaled(1.12f)
            .Anchor(.5f, 1).At(pIsLeft ? -cSideButtonX : cSideButtonX, top - pRow * spacing)
            .Animated(UiMovement.SlideIn(0, 60).After(pRow * .05f)).Object;
    }

    private static TouchArea _TreasureBox(LobbyManagerContents pContents)
    {
        // "Box", "Plate" and "Rays" are the names that the hop clip looks up below this object,
        // which carries the animator.
        var box = Ui.BoxOnPlate("TreasureBox", Ui.Image("Box", "TreasureBoxIcons/item_treasurebox_front_01"));
        var rays = Ui.Rays("Rays", scale: .42f, alpha: .8f).At(0, 30).Inactive();
        box.WithChildren(
            rays,
            pContents.vTreasureBoxNewIcon = Ui.AttentionMark("New").At(-140, -24).Inactive().Object,
            pContents.vTreasureBoxGiftIcon = Ui.Image("Gift", "Common/icon-gift").Scaled(.62f).At(54, 72)
                .Animated(UiMovement.PopIn(), UiMovement.Sway()).Inactive().Object,
            pContents.vTreasureBoxCoolTime = Ui.Group("CoolTime",
                    Ui.Image("Capsule", "Common/counter", width: 195, height: 60).Scaled(.8f),
                    Ui.Image("Clock", "Common/icon-clock").Scaled(.38f).At(-52, 0),
                    pContents.vCurrentBoxCooltime = Ui.Text("Time", size: 22).At(16, 1))
                .At(0, -82).Inactive());
        // New children come last and would be drawn over the box. In first place the rays lie
        // behind it. This has to follow WithChildren, because the rays have no siblings before
        // that.
        rays.Transform.SiblingIndex = 0;
        pContents.vTreasureBoxAnim = box.With(new Animator(cBoxController));
        return box.Anchor(.5f, 0).At(cPlateX, cPlateY);
    }

    /// <summary>Takes the place of the start packages during the tutorial.</summary>
    private static TutorialTrainingProgress _TrainingCard()
    {
        // The card has the same x as the start package, so the two should not be shown together.
        // The count consists of three texts, 14 apart, which lets the component write the two
        // numbers separately: 2 of 5 reads "2/5".
        var card = new TutorialTrainingProgress();
        return Ui.Image("Training", "Common/card-cream", width: 132, height: 160,
                Ui.Label("Title", "Ui_Training", size: 22).Boxed(160).At(0, 96),
                Ui.Image("Character", "CharacterIcons/char_1001_1").Scaled(.5f).At(0, 32),
                card.vGauge = Ui.Gauge("Gauge", width: 116).At(0, -26),
                card.vNowProgress = Count("Now", "").At(-14, -58),
                Count("Slash", "/").At(0, -58),
                card.vGoalProgress = Count("Goal", "").At(14, -58))
            .Anchor(.5f, 0).At(-cPlateX, cPlateY + 56).Inactive().With(card);

        static Text Count(string name, string value) =>
            Ui.Text(name, value, Theme.Label).OnLightSurface().Tinted(Theme.GoldOnLight);
    }
}
