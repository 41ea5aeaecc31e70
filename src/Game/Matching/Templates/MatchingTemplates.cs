/*
 * Builds the Matching scene and the popup that waits for a running match, entirely in code.
 * Register enters the factory methods by name, and Scene creates the MatchingMgr and hands it to
 * the view methods, which write the objects they build into its fields. The manager, its user
 * infos and its box control are therefore shared state that must exist before a view is built.
 * Parts that are shown later in the match are built at once and start inactive. Clicks go directly
 * to methods of the manager or of DevMatching.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Social;
using static Climbrace.Game.Matching.MatchingMgr;

namespace Climbrace.Game.Matching;

/// <summary>The scene "Matching".</summary>
internal static partial class MatchingTemplates
{
    // The distance of each player from the centre.
    private const float cPlayerX = 176;

    /// <summary>
    /// Passes the factory methods themselves, so nothing is built here. It has to run before one of
    /// these names is looked up.
    /// </summary>
    public static void Register()
    {
        Scenes.Add("Matching", Scene);
        Scenes.Add("MatchReadyTip", ReadyTipTemplates.Scene);
        // The key comes from the popup's own class, so the registration and the code that opens
        // the popup by cPath can't drift apart.
        Templates.Add(WaitResultPopup.cPath, _WaitResultPopup);
    }

    public static INode[] Scene()
    {
        // The user infos and the box control are created here, ahead of their scene objects,
        // because _Pot writes coin streams and animators into them while the canvas is being
        // built.
        var matching = new MatchingMgr { vUserInfo = [new(), new()], vMatchBoxControl = new() };
        // The manager and its control refer to each other, so the second link is set once the
        // first object exists.
        var control = matching.vMatchingControl = new() { vMatchingMgr = matching };
        // The arguments are evaluated from top to bottom, so _MatchingView has filled its fields
        // of the manager before _GameEndView runs. The game end, both popups and most parts of the
        // search start hidden.
        var canvas = Ui.Canvas(Theme.MainCanvas,
            matching.vMatching = _MatchingView(matching),
            matching.vGameEnd = _GameEndView(matching).Inactive(),
            control.vDevButton = _DevButtons(matching).Anchor(.5f, 1).At(0, -150),
            Ui.Group(Theme.PopupLayer,
                    matching.vEvalPopup = PresentationTemplates.EvalPopup().Inactive(),
                    matching.vChooseFriendPopup = FriendTemplates.FriendRequest().Inactive())
                .Stretch(),
            matching.questNotice = QuestTemplates.Notice(),
            PresentationTemplates.SystemNotice().Anchor(.5f, 1).At(0, -238),
            NetworkTemplates.NetworkStatus());

        // By now _Pot has given the box control its two animators. Only here does the control get
        // a scene object of its own.
        var director = new SceneObject("MatchBoxControl");
        director.Add(matching.vMatchBoxControl);
        matching.boxAnim = director.Add(new Animator(MatchingClips.Director));
        // Both fields hold the same animator, so a change made through one also shows through the
        // other.
        matching.vAnimResult = matching.boxAnim;

        var root = new SceneObject("MatchingMgr");
        root.Add(control);
        root.Add(matching);
        // On creation the loader makes itself UIAtlasLoader.Instance, so the scene brings the
        // loader that its sprite lookups use.
        var atlases = new SceneObject("UIAtlasLoader").With(new UIAtlasLoader());
        return [.. AppTemplates.Managers(), atlases, canvas, director, root];
    }

    /// <summary>Code replaces the sprite with that of the stage.</summary>
    public static Image Background() => Ui.Background("Background", "MatchBG/match_bg_2");

    /// <summary>
    /// The caller creates the text and can keep the reference to write the stage's name later; the
    /// ribbon only shrinks and frames it.
    /// </summary>
    public static Image StageRibbon(Text pName) =>
        Ui.Ribbon("Stage", width: 460, pName.ShrinkToFit()).Anchor(.5f, 1).At(0, -62);

    /// <summary>
    /// Returns the component rather than the image, so the caller holds what replaces the portrait.
    /// The default portrait is in place from the start.
    /// </summary>
    public static DownloadProfileImage Face() =>
        Ui.Image("Face", "Profile/portrait_default").With(new DownloadProfileImage());

    /// <summary>The crossed swords clash when they are shown.</summary>
    public static SceneObject Versus() =>
        Ui.Group("Versus",
            Ui.Image("Flash", "Fx/Fx_ItemGet/flash").Scaled(2).Tinted(Theme.White, .85f)
                .Animated(UiMovement.PopIn().After(.4f), UiMovement.Sway(8, 3)),
            Ui.Image("Medal", "Common/round-gold", Ui.Image("Swords", "Common/icon-swords").Scaled(.72f).At(0, 3))
                .Scaled(1.45f)
                .Animated(UiMovement.DropIn(3, .2f).After(.2f), UiMovement.Swing().After(.4f)));

    private static WaitResultPopup _WaitResultPopup()
    {
        // The component is created before its objects so that vRemainTime can be linked while the
        // panel is built. The popup's OnCreate checks that link.
        var popup = new WaitResultPopup();
        return Ui.Popup("Popup_WaitResult", popup, Ui.Title("Comm_PopUp_Title"), height: 545,
            Ui.Panel("Panel", width: 530, height: 330,
                    Ui.Image("Hourglass", "Common/icon-hourglass").Scaled(1.5f).At(0, 80)
                        .Animated(UiMovement.Swing(20).Every(1.5f)),
                    Ui.Label("Message", "Ui_Result_Wait", Theme.Body).Boxed(490, 2).At(0, -30),
                    popup.vRemainTime = Ui.Text("RemainTime", size: 44).Tinted(Theme.Gold).At(0, -116))
                .At(0, 30),
            Ui.Image("Dots", "Common/spinner-dots").At(0, -202).Animated(UiMovement.Pulse()));
    }

    private static SceneObject _MatchingView(MatchingMgr pMatching)
    {
        // Later children are drawn over earlier ones. The dimmer follows the background, the
        // sparkles and the ribbon in the group below, so it darkens those and leaves the panels,
        // buttons and pot bright.
        var dimmer = Ui.Solid("Dimmer", Theme.Shade).Tinted(Theme.Shade, .35f).Stretch().Inactive();
        pMatching.fadeScreenAnim = dimmer.With(new Animator(MatchingClips.Dimmer));
        // This notice and the friend notice below both end up at y -328 and start hidden. Showing
        // both at once would lay one over the other.
        pMatching.myChallenge = _Notice("Challenge", "Common/icon-quest").Inactive().Object;
        pMatching.sentRequestFriend = _Notice("FriendNotice", "Common/icon-add-friend").Inactive().Object;
        return Ui.Group("Matching",
                pMatching.vMatchBG = Background(),
                _Sparkles(),
                StageRibbon(pMatching.stageName = Ui.Text("Name", size: Theme.Heading)),
                dimmer,
                _Search(pMatching),
                Ui.Group("Quest", pMatching.myChallenge).At(0, -328),
                pMatching.sentRequestFriend.At(0, -328),
                _Buttons(pMatching).Anchor(.5f, 0),
                _Panel("Opponent", pMatching.aOppInfo, pIsMine: false).At(cPlayerX, 0),
                _Panel("Own", pMatching.aMyInfo, pIsMine: true).At(-cPlayerX, 0),
                pMatching.vVersus = Versus().At(0, 220).Inactive(),
                _Pot(pMatching).At(0, -420))
            .Stretch();
    }

    /// <summary>
    /// With rate and lifetime counted in seconds, about 3 * 2.5 = 7.5 sparkles are alive at a time,
    /// shrinking from .14 to .05 as they drift.
    /// </summary>
    private static Particles _Sparkles() => FxBuilder.Emitter("ItemGet/flash", new()
    {
        Rate = 3,
        Lifetime = 2.5f,
        Area = new(720, 1200),
        Drift = new(0, 24),
        StartSize = .14f,
        EndSize = .05f,
        IsPopping = true,
        Spin = 40,
    });

    /// <summary>
    /// The text's left inset of 84 keeps it clear of the icon, which is centred 48 from the left
    /// edge. The text is created empty and shrinks to fit what is written into it.
    /// </summary>
    private static Image _Notice(string pName, string pIcon) =>
        Ui.Image(pName, "Common/toast", width: 660, height: 72,
            Ui.Image("Icon", pIcon).Scaled(.5f).Anchor(0, .5f).At(48, 2),
            Ui.Text("Text", size: Theme.Label).ShrinkToFit().Stretch(left: 84, bottom: 8, right: 28, top: 4));

    private static SceneObject _Search(MatchingMgr pMatching)
    {
        // The timer is created first so that its two texts can be linked while the row is built.
        // They occupy nearly the same place, which is why the "More" label starts hidden.
        var timer = new MatchingFindTimer { vMatchingMgr = pMatching };
        pMatching.vFindTime = Ui.ListRow("FindTime", width: 324, height: 132,
                Ui.Image("Clock", "Common/icon-clock").Scaled(.7f).At(-104, 4).Animated(UiMovement.Sway(10, 1)),
                timer.vTextTime = Ui.Text("Time", size: 44).Tinted(Theme.Gold).At(30, 4),
                timer.vTextMore = Ui.Label("More", "Matching_Finding_More", Theme.Label)
                    .Tinted(Theme.Gold).Boxed(208, 2).At(40, 4).Inactive())
            .At(cPlayerX, -124).Animated(UiMovement.PopIn()).With(timer).Object;
        // The searching bar and the portrait reel start hidden, while the clock row above starts
        // visible.
        pMatching.findIcon = Ui.Image("Searching", "Common/toast", width: 580, height: 84,
                LoadingTemplates.Spinner().Scaled(.55f).Anchor(0, .5f).At(56, 2),
                Ui.Label("Text", "Ui_Match_Searching", Theme.Heading).Stretch(left: 100, bottom: 4, right: 32))
            .Anchor(.5f, 0).At(0, 196).Inactive().Animated(UiMovement.SlideIn(0, -40)).Object;
        pMatching.findPortrait = _PortraitReel().At(cPlayerX, 190).Inactive().Animated(UiMovement.PopIn());
        return Ui.Group("Search", pMatching.findPortrait, pMatching.vFindTime, pMatching.findIcon).Stretch();
    }

    /// <summary>Portraits roll by like the reel of a slot machine.</summary>
    private static SceneObject _PortraitReel()
    {
        // The reel passes 8 portraits in 2.4 seconds, so each one takes .3 seconds.
        const int count = 8;
        const float size = 190;
        const float seconds = 2.4f;
        var roll = new UiMovement(seconds, static (pose, t) =>
        {
            // The fraction of the way from one portrait to the next, from 0 up to 1.
            float step = t * count % 1;
            // Whole portraits passed plus an eased fraction, so the reel slows down at each face.
            // At t = .3125, t * count is 2.5: two portraits and an eased half give -190 * 2.5 =
            // -475.
            return pose.Moved(0, -size * (MathF.Floor(t * count) + step * step * (3 - 2 * step)));
        });
        // One image more than count makes the loop seamless. Index 8 shows portrait 8 % 8 + 1 = 1
        // at height 1520, just where the reel ends, so the jump back to the first image can't be
        // seen.
        var reel = Ui.Group("Reel", Ui.Repeat(count + 1, i =>
            Ui.Image("Face", $"Profile/portrait_{i % count + 1}", size, size).At(0, i * size)));
        // The mask cuts the reel down to one portrait of 190. The frame and the lens stay outside
        // the masked window; the frame is 224 wide and so reaches 17 beyond it on each side.
        return Ui.Group("FindPortrait",
            Ui.Rays("Rays", scale: 1, alpha: .6f).Sized(420, 420),
            Ui.Group("Window", reel.Animated(roll.Every(seconds))).Sized(size, size).With(new Mask()),
            Ui.Image("Frame", "Common/portrait-rival", width: 224, height: 224),
            Ui.Image("Lens", "Common/icon-search").Scaled(1.15f).At(70, -86).Animated(UiMovement.Bob(14, 8, 1.2f)));
    }

    private static SceneObject _Pot(MatchingMgr pMatching)
    {
        const string sprites = "TreasureBox/treasurebox_01/";
        // The chest starts closed: the group with the open lid, glow and gold is hidden, and the
        // closed lid is visible.
        var chest = Ui.Group("Chest",
            Ui.Group("OpenLid",
                    Ui.Image("Glow", sprites + "glow").Scaled(1.2f).Animated(UiMovement.Spin(12)),
                    Ui.Image("Back", sprites + "lid-open"),
                    Ui.Image("Gold", sprites + "inside"))
                .Inactive(),
            Ui.Image("Body", sprites + "body"),
            Ui.Image("Lid", sprites + "lid"));
        pMatching.vfxBox = Ui.Group("Box", chest).Scaled(.62f).Inactive().Animated(UiMovement.PopIn());
        pMatching.vMatchBoxControl.BoxAnimator = pMatching.vfxBox.Add(new Animator(MatchingClips.Chest));

        // One animator on the parent moves both streams together. The opponent's stream is the
        // same build, mirrored, since that player stands on the other side.
        pMatching.vfxCoinA = Ui.Group("Coins",
                pMatching.aMyInfo.vCoins = _CoinStream("Own"),
                pMatching.aOppInfo.vCoins = _CoinStream("Opponent").Mirrored())
            .At(0, 20).Inactive();
        pMatching.vMatchBoxControl.CoinAnimator = pMatching.vfxCoinA.Add(new Animator(MatchingClips.Coins));

        // The text is kept for writing the number, and the row around it for showing and hiding
        // icon and number together.
        pMatching.rewardCount = Ui.Text("Amount", "0", size: 56).Tinted(Theme.Gold);
        pMatching.rewardCountRoot = _GoldAmount("Stakes", pMatching.rewardCount, pIconSize: 80)
            .At(0, -128).Inactive().Animated(UiMovement.DropIn(2.2f)).Object;
        return Ui.Group("Pot", pMatching.vfxBox, pMatching.vfxCoinA, pMatching.rewardCountRoot);
    }

    /// <summary>
    /// The count comes from MatchingClips, which also supplies the clip for these coins, so both
    /// rely on one number. The prefix keeps the names of the two streams apart, as in Own3 and
    /// Opponent3.
    /// </summary>
    private static SceneObject _CoinStream(string pName) =>
        Ui.Group(pName + "Coins",
            Ui.Repeat(MatchingClips.cCoinCount, i => Ui.Image($"{pName}{i}", "Common/gold").Scaled(1.2f).Inactive()));

    private static HorizontalLayout _GoldAmount(string pName, Text pAmount, float pIconSize) =>
        Ui.Amount(pName, Ui.Image("Icon", "Common/gold-big", pIconSize, pIconSize), pAmount);

    /// <summary>The origin is the bottom edge of the screen.</summary>
    private static SceneObject _Buttons(MatchingMgr pMatching)
    {
        pMatching.buttonshade = Ui.Image("Shade", "Common/menu-bar", width: 760, height: 310)
            .At(0, 115).Animated(UiMovement.SlideIn(0, -120)).Object;
        pMatching.buttonRematch = Ui.TextButton("Rematch", ButtonColor.Gold, width: 400, height: 108,
                "Ui_Match_Rematch", pMatching.Remaching, icon: "Common/icon-refresh")
            .At(0, 190).Animated(UiMovement.PopIn()).Object;
        pMatching.buttonAddFriend =
            Ui.RoundButton("AddFriend", ButtonColor.Blue, "Common/icon-add-friend", pMatching.AddFriend)
                .At(290, 190).Object;
        // The icons are created before the buttons because each is needed twice: as a child of its
        // button and in the list given to MatchingButtonRow.
        var (findIcon, leaveIcon) = (Icon("Common/icon-swords"), Icon("Common/icon-home"));
        pMatching.buttonFind = WideButton("Find", "Ui_Match_Find", pMatching.FindPlayer, ButtonColor.Blue, findIcon);
        pMatching.buttonCancle =
            WideButton("Leave", "Ui_Match_Leave", pMatching.ExitMatching, ButtonColor.Grey, leaveIcon).Object;
        var row = Ui.Row("Row", spacing: 14, pMatching.buttonFind, pMatching.buttonCancle).At(0, 25);
        // Buttons of different heights share their lower edge, so a taller one extends upwards.
        row.Alignment = Alignment.LowerLeft;
        // The shade and the rematch button must already be assigned here. The icons are listed in
        // the order of the buttons in the row.
        row.With(new MatchingButtonRow
        {
            vBar = pMatching.buttonshade,
            vRematch = pMatching.buttonRematch,
            vIcons = [findIcon, leaveIcon],
        });
        return Ui.Group("Buttons",
            pMatching.buttonshade,
            pMatching.buttonRematch,
            pMatching.buttonAddFriend,
            row);

        static SceneObject Icon(string sprite) =>
            Ui.Image("Icon", sprite).Scaled(1.1f).Anchor(.5f, 1).At(0, -74).Inactive()
                .Animated(UiMovement.PopIn().After(.1f)).Object;

        // The icon hangs from the button's top edge and the label stands on its bottom edge, so a
        // change of height moves them apart or together.
        static Button WideButton(string name, string key, Action click, ButtonColor color, SceneObject icon) =>
            Ui.ColorButton(name, color, width: 330, Theme.ButtonHeight, click,
                    icon, Ui.Label("Label", key).Boxed(296).Anchor(.5f, 0).At(0, 53))
                .Animated(UiMovement.FadeIn());
    }

    private static SceneObject _DevButtons(MatchingMgr pMatching)
    {
        // The same DevMatching receives the "Match" click and is attached to the row, so it lives
        // as long as the buttons do. The other three buttons call the manager directly.
        var dev = new DevMatching { matchingMgr = pMatching, targetState = MatchingState.Matched };
        return Ui.Row("DevButtons", spacing: 8,
                DevButton("Match", dev.Setstate),
                DevButton("Start", pMatching.GameStart),
                DevButton("Result", pMatching.OnTestChagneState),
                DevButton("Check", pMatching.OnTestExcuteState))
            .With(dev).Object;

        // The name is also the visible text, with no text key as on the players' buttons.
        static Button DevButton(string name, Action click) =>
            Ui.ColorButton(name, ButtonColor.Purple, width: 160, Theme.ButtonHeight, click, Ui.Text("Label", name));
    }
}
