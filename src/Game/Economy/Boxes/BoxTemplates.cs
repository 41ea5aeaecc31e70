/*
 * Builds the treasure-box screen and the popup for a single box. Register adds the screen under
 * its path and then lets the opening sequence add its own templates. _Screen lays out one column
 * per line, with a grid for upcoming boxes above and a _CurrentBox button below, and receives
 * _UpcomingBox and _BoxPopup as templates to create later. The builders create the component
 * first, assign its fields while the tree is evaluated, and attach it to the root. Clips find the
 * groups that they move by name, so a group and its clip must be renamed together.
 */
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Economy;

/// <summary>The templates of the treasure-box screen, its popup and the opening sequence.</summary>
public static partial class BoxTemplates
{
    /// <summary>
    /// Distance between neighbouring columns, used through X for the grids, buttons and lights
    /// alike.
    /// </summary>
    private const float cColumnSpacing = 232;
    /// <summary>
    /// Serves as the grid's cell height, the height of an upcoming box and the distance of its Move
    /// clip, so that one move shifts a box by exactly one row.
    /// </summary>
    private const float cRowHeight = 92;
    /// <summary>
    /// Length of the row's Move clip and of the growth in MoveAction, also passed to the screen as
    /// fTestAnimTime. MoveAction has a key .48 after its start, so this must stay above .48 to keep
    /// its times in order.
    /// </summary>
    private const float cMoveSeconds = .583f;

    public static void Register()
    {
        Templates.Add(BoxRewardPopup.cPath, _Screen);
        _RegisterOpening();
    }

    private static BoxRewardPopup _Screen()
    {
        const float topBarHeight = 98;
        const int lines = BoxRewardPopup.cBoxRewardColumnCount;
        // Rows and popup have no path of their own. They reach the screen only through these two
        // template fields.
        var screen = new BoxRewardPopup
        {
            vRewardItemPrefab = Templates.Of(_UpcomingBox),
            vOpenTreasurePopupPrefab = Templates.Of(_BoxPopup),
            vAudioMoveFx = new("FX_BOX_MOVE", "Sounds0"),
            fTestAnimTime = cMoveSeconds,
        };
        // Each grid has a single column and is as tall as its full number of rows, so the cells
        // fill it without a remainder.
        screen.arrLineParents = Ui.Repeat(lines, line =>
            Ui.Group($"Upcoming{line}").Sized(200, cRowHeight * BoxRewardPopup.cBoxRewardRowCount).At(X(line), 124)
                .With(new GridLayout { CellSize = new(200, cRowHeight), Columns = 1 }));
        // line is a parameter of the lambda, so each button keeps its own index for the click. The
        // index also sets the column, which keeps button, grid and light of a line aligned.
        screen.arrButtons = Ui.Repeat(lines, line =>
            _CurrentBox($"Line{line}", () => screen.OnClickRequestBoxReward(line)).At(X(line), -496));
        // The lights share one group, so the screen can switch them together. They sit 90 above
        // the centres of the buttons.
        screen.lightScreen = Ui.Group("Lights", Ui.Repeat(lines, line =>
                Ui.Image("Light", "Fx/Fx_BoxOpen/glow").Scaled(.7f).Tinted(Theme.White, .5f).At(X(line), -406)))
            .Animated(UiMovement.FadeIn(.4f));

        // The wall is clipped below the top bar, which stays visible but takes no taps.
        var wall = Ui.Group("Wall", Ui.Image("Sprite", "TreasureBox/background").Stretch(-4, 0, -4, -topBarHeight))
            .Stretch(bottom: -40, top: topBarHeight).With(new Mask());
        // Later children are drawn over earlier ones, so the order matters: wall, lights, upcoming
        // boxes, buttons, and then the ribbon and the close button on top.
        var content = Ui.TouchArea("Content", width: 0, height: 0,
        [
            wall,
            screen.lightScreen,
            .. screen.arrLineParents,
            .. screen.arrButtons,
            Ui.Ribbon("Ribbon", width: 430, Ui.Title("Ui_TreasureBox")).Anchor(.5f, 1).At(0, -166),
            Ui.CloseButton(screen.OnClickDestroy).Anchor(.5f, 1).At(298, -166),
        ]);
        // The transition goes on the content, while the screen component goes on the group around
        // it.
        content.Stretch().Animated(UiMovement.FadeIn(.15f)).With(new PopUpTransition());
        return Ui.Group("Popup_BoxReward", content).Stretch().With(screen);

        static float X(int line) => (line - 1) * cColumnSpacing;
    }

    private static BoxRewardItem _UpcomingBox()
    {
        var item = new BoxRewardItem
        {
            vNextPlatform = Ui.SpriteAt("TreasureBox/platform_next")!,
            vNormalPlatform = Ui.SpriteAt("TreasureBox/platform_normal")!,
        };
        // Each column is one moment. The box falls from 70 and reaches the ground at .16,
        // stretched to 1.15 in height; at .24 it is squashed to 1.2 by .8, and at .34 it is back
        // to normal.
        var drop = new Clip("Action")
        {
            { At,                     0,  .16,  .24, .34 },
            { MoveY("Drop", Ease.In), 70, 0,    0,   0 },
            { Width("Drop"),          .6, .9,   1.2, 1 },
            { Height("Drop"),         .6, 1.15, .8,  1 },
        };
        // Lowers the plate and the box together by one row, because both are children of Row.
        var move = new Clip("Move") { { At, 0, cMoveSeconds }, { MoveY("Row"), 0, -cRowHeight } };

        // Landing and moving have separate animators. This one only reaches the box, so the plate
        // stays still during a drop. Rest has no tracks and leaves the box as it was built.
        item.vRootAnim = Ui.Group("Appear",
                Ui.Group("Drop",
                    item.vBoxEffect = Ui.Rays("Glow", scale: .58f, alpha: 1, "AccessoryItem/grade_glow_4").At(0, 36).Object,
                    item.vBoxImg = Ui.Image("Box", "TreasureBoxIcons/item_treasurebox01").Scaled(.52f).At(0, 30),
                    item.vBlinkEffect = Ui.Image("Blink", "Fx/Fx_BoxOpen/mote").Scaled(.6f).At(36, 62)
                        .Animated(UiMovement.Pulse(pMinAlpha: 0), UiMovement.Spin(4)).Object))
            .With(new Animator(new Controller { { "Rest", new Clip("Rest") }, { "Action", drop } }));
        var button = Ui.TouchArea("UpcomingBox", 200, cRowHeight,
                Ui.Group("Row",
                        item.vPlatform = Ui.Image("Plate", "TreasureBox/platform_normal").Scaled(.92f),
                        item.vRootAnim)
                    .At(0, -24))
            .AsButton(item.OnClickRewardItem);
        item.vAnim = button.With(new Animator(new Controller { { "Move", move } }));
        // Keeps the row still until something enables the animator.
        item.vAnim.Enabled = false;
        return button.With(item);
    }

    /// <summary>The origin is the centre of the button. The box above it takes taps as well.</summary>
    private static BoxRewardButton _CurrentBox(string pName, Action pClick)
    {
        const float width = 200;
        // Shared by the rays and the tap area of the box, so that the rays stay centred behind it.
        const float boxY = 174;
        const float start = BoxRewardPopup.cMoveDelay;
        var box = new BoxRewardButton
        {
            vBtnSpriteWait = Ui.SpriteAt("Common/button")!,
            vBtnSpriteOpening = Ui.SpriteAt("Common/button-blue")!,
            vBtnSpriteComplete = Ui.SpriteAt("Common/button-gold")!,
            vBtnSpriteLock = Ui.SpriteAt("Common/button-grey")!,
        };
        // The box stays hidden until start, then drops from 222 while it grows, overshoots to -8
        // with a squash, and settles. Its image is scaled by 1.24, and 1.24 * .42 is about .52,
        // the image scale of an upcoming box, so it seems to be the same box coming closer.
        var grow = new Clip("MoveAction")
        {
            { At,             0,   start, start + .4, start + .48, start + cMoveSeconds },
            { Show("Grow"),   0,   1,     __,         __,          1 },
            { MoveY("Grow"),  222, 222,   0,          -8,          0 },
            { Width("Grow"),  .42, .42,   1,          1.1,         1 },
            { Height("Grow"), .42, .42,   1,          .9,          1 },
        };

        // All four states are built into one button and only the waiting caption starts active.
        // Whoever shows another state must also hide the current one, since they overlap.
        var button = Ui.ColorButton("Button", ButtonColor.Green, width, Theme.ButtonHeight, pClick,
            box.vWaitObj = Caption("Ui_Box_Start").Object,
            box.vOpenObj = Ui.Group("Opening",
                    Ui.TimeBadge("Timer", width: 176, box.vTimer = Ui.Text("Time", size: Theme.Label)).At(0, 72),
                    Ui.Amount("Price", Ui.Image("Icon", "Common/diamond"),
                        box.vSkipCost = Ui.Text("Amount", size: Theme.Heading)).At(0, 6))
                .Inactive(),
            box.vCompleteObj = Ui.Group("Complete", Caption("Achievement_Popup_Reward_Button"), Ui.AttentionMark("Mark"))
                .Stretch().Inactive(),
            box.vLockObj = Ui.Group("Locked",
                    Ui.Image("Icon", "Common/icon-lock").Scaled(.44f).At(-70, 6),
                    Ui.Label("Label", "Ui_Box_Locked", size: 22).Boxed(138, lines: 2).At(20, 6))
                .Inactive());
        // vButton is the Image on the button's object and not the Button, which gives access to
        // the background that the four state sprites are meant for.
        box.vButton = button.Object.Get<Image>()!;

        // The box, the button and the video hint all run pClick. vArea takes no part in that; it
        // spans -49 to 261 and so encloses the box's tap area, which spans 89 to 259.
        var root = Ui.Group(pName,
            box.vArea = Ui.Group("Area").Sized(width, 310).At(0, 106),
            box.vRays = Ui.Rays("Rays", scale: .52f, alpha: .9f).At(0, boxY).Inactive().Object,
            Ui.TouchArea("Grow", width, height: 170,
                    box.vBoxImg = Ui.Image("Box", "TreasureBoxIcons/item_treasurebox_front_01").Scaled(1.24f))
                .At(0, boxY).AsButton(pClick),
            button,
            box.vAdMsg = Ui.Image("VideoHint", "Common/toast", width, height: 76,
                    Ui.Image("Icon", "FreeCharge/video_small").Scaled(.8f).At(-70, 2),
                    box.vReduceCooltime = Ui.Text("Time", size: 22).At(20, 2))
                .At(0, -86).Inactive().AsButton(pClick).Object);
        box.vAnim = root.With(new Animator(new Controller { { "Rest", new Clip("Rest") }, { "MoveAction", grow } }));
        return root.With(box);

        static Text Caption(string key) => Ui.Label("Label", key, size: 26).Boxed(width - 20, lines: 2).At(0, 6);
    }

    private static PopupOpenTreasureBox _BoxPopup()
    {
        const float barWidth = 480;
        var popup = new PopupOpenTreasureBox();
        // Each Card call also sets an amount field through its out argument, so the popup can
        // write the ranges without searching the tree.
        popup.vRewards =
        [
            Card("Gold", "Items_gold", Theme.Gold, out popup.vGoldRange),
            Card("Diamonds", "Items_crystal", Theme.Diamond, out popup.vCrystalRange),
            Card("Accessories", "accessory_grade_0", Theme.White, out popup.vAccessaryRange),
        ];
        // Must be built before the popup's tree, because the track reads the height of this gauge
        // to match it.
        popup.vRemainTimeSlide = Ui.Gauge("Remaining", barWidth, count: popup.vRemainTimeText = Ui.Text("Time").At(0, 2));
        // The track is drawn separately, so that the gold bar shows between it and the green one.
        popup.vRemainTimeSlide.Object.Get<Image>()!.Enabled = false;

        // The action groups are stored in vButtons and spread into the children by the same
        // expression, so the popup switches the very objects that are shown. The three notes share
        // one position and all start hidden.
        Ui.Popup("PopupOpenTreasureBox", popup, popup.vTitleName = Ui.Title(), height: 850,
        [
            popup.rayOutRoot = Ui.Group("Hero",
                    Ui.Rays("Rays", scale: .62f, alpha: .55f),
                    popup.vBoxImg = Ui.Image("Box", "TreasureBoxIcons/item_treasurebox01").Scaled(1.5f)
                        .Animated(UiMovement.Squash(.12f).After(.15f)))
                .At(0, 225),
            Ui.Panel("Contents", width: 560, height: 214,
                    Ui.Label("Caption", "Ui_Box_Contents", Theme.Label).Tinted(Theme.Secondary).Boxed(500).At(0, 82),
                    Ui.Row("Cards", spacing: 10, popup.vRewards).At(0, -16))
                .At(0, -5),
            Ui.Image("Clock", "Shop/clock").Scaled(.46f).At(-244, -163),
            Ui.Image("Track", "Common/slider", barWidth, popup.vRemainTimeSlide.Transform.Rect!.Height,
                    popup.fxSlider = Ui.Gauge("Saved", barWidth, ButtonColor.Gold).Inactive(),
                    popup.vRemainTimeSlide)
                .At(30, -167),
            popup.vCanOpen = _Note("CanOpen", "icon-lock-open", "Ui_Box_CanOpen").Inactive().Object,
            popup.vCanNotOpenPrev = _Note("Before", "icon-lock", "Ui_Box_Before").Inactive().Object,
            popup.vCanNotOpenOther = _Note("Other", "icon-hourglass", "Ui_Box_Other").Inactive().Object,
            .. popup.vButtons = _BoxActions(popup),
        ]).FrameAt(0, -20);

        // Added after the rest so that it lies on top. It is touchable and reaches 40 beyond each
        // edge, so while it is active it catches the taps meant for the buttons below.
        popup.vLoading = Ui.Image("Loading", "Common/shade",
                Ui.Image("Spinner", "Common/spinner").Animated(UiMovement.Spin(1)))
            .Touchable().Stretch(-40, -40, -40, -40).Inactive().Object;
        return popup.WithChildren(popup.vLoading);

        static SceneObject Card(string name, string icon, string color, out Text amount) =>
            Ui.RewardCard(name, width: 172, height: 156, Ui.Image("Icon", "AccessoryItem/" + icon),
                amount = Ui.Text("Amount", size: Theme.Label).Tinted(color)).Object;
    }

    /// <summary>The lower third of the box popup, for each of its states.</summary>
    private static SceneObject[] _BoxActions(PopupOpenTreasureBox pPopup)
    {
        const float y = -345;
        const float width = Theme.ButtonWidth;
        const float height = 98;
        var waiting = Ui.TextButton("Waiting", ButtonColor.Grey, width, height, "Ui_Box_Locked",
            pPopup.OnClickTreasureBoxButton, "Common/icon-lock");
        // The button only shows that the box is locked. It stays disabled even though a click
        // handler is passed to it.
        waiting.Enabled = false;
        pPopup.vReduceCooltime = Ui.Text("Time", size: 30);
        // Refers to the text alone, so hiding vAdMsg removes the saved time but leaves the video
        // icon and its button in place.
        pPopup.vAdMsg = pPopup.vReduceCooltime.Object;
        var videoRow = Ui.Amount("Video", Ui.Image("Icon", "FreeCharge/video_small"), pPopup.vReduceCooltime);
        // The order here becomes the order of vButtons, so moving an entry changes its index. All
        // three start inactive, and each brings its own buttons.
        return
        [
            Ui.TextButton("Start", ButtonColor.Green, 340, height, "Ui_Box_Start", pPopup.OnClickTreasureBoxButton)
                .At(0, y).Inactive().Object,
            Ui.Group("Cooling",
                    _Note("Opening", "icon-hourglass", "Ui_Box_Opening"),
                    pPopup.vWatchAdBtn = Ui.ColorButton("WatchVideo", ButtonColor.Blue, width, height, pPopup.OnClickWatchAd,
                        videoRow.At(0, 6)).At(-148, y),
                    Paid("Skip", "Ui_Box_OpenNow", pPopup.OnClickTreasureBoxButton, out pPopup.vSkipCost).At(148, y))
                .Inactive(),
            Ui.Row("Blocked", spacing: 14,
                    waiting,
                    pPopup.vOneMoreBtn = Paid("OneMore", "Ui_Box_Start", pPopup.OnClickOneMore, out pPopup.vOneMoreCost))
                .At(0, y).Inactive().Object,
        ];

        static Button Paid(string name, string key, Action click, out Text cost) =>
            Ui.ColorButton(name, ButtonColor.Gold, width, height, click,
                Ui.Label("Label", key, size: 26).Boxed(width - 24).At(0, 24),
                Ui.Amount("Price", Ui.Image("Icon", "Common/diamond", 42, 42), cost = Ui.Text("Amount")).At(0, -12));
    }

    /// <summary>
    /// The fixed height puts every note in the same spot, including the one inside the Cooling
    /// group, so no two should be visible together.
    /// </summary>
    private static HorizontalLayout _Note(string pName, string pIcon, string pKey) =>
        Ui.Amount(pName, Ui.Image("Icon", "Common/" + pIcon, 48, 48), Ui.Label("Label", pKey, Theme.Label)).At(0, -240);
}
