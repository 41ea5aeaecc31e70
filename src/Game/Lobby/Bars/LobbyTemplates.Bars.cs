/*
 * Builds the lobby's top and bottom bars and links their nodes to the components that run them.
 * _TopSection fills a new TopUserInfo and stores it in the lobby. _BottomSection turns the rows of
 * cTabs into tabs, puts each tab into a slot with two anchors and hangs the marks on the tabs. A
 * tab's index is its row in cTabs, and PvpButtonUnder uses that index to find its slot, so the
 * rows, both arrays and ELobbyMenuType must keep the same order.
 */
using static Climbrace.Game.Lobby.PvpButton;
using static Climbrace.Host.Clip;
using static Climbrace.Host.Controller;

namespace Climbrace.Game.Lobby;

// The top bar and the bottom bar.
public static partial class LobbyTemplates
{
    // The bars overlap the edges of the screen, so that their outlines stay out of view.
    private const float cBarWidth = Theme.ScreenWidth + 8;
    /// <summary>
    /// The distance between slot centres. A resting tab is 120 wide, which leaves a gap of 8
    /// between two neighbours on the same side of the selected tab.
    /// </summary>
    private const float cTabSpacing = 128;

    // The selected tab is twice this much wider than the others.
    private const float cTabShift = 40;

    /// <summary>
    /// The row is the tab's index and its place from the left. PvpButtonType has a different order
    /// (Shop is row 0 but value 1), so a type cannot be used as an index. The accessory row must
    /// stay last, because it alone grows to the left.
    /// </summary>
    private static readonly (PvpButtonType Type, string Icon, string Key)[] cTabs =
    [
        (PvpButtonType.Shop, "Common/icon-shop", "Ui_Menu_Shop"),
        (PvpButtonType.Ranking, "Common/icon-ranking", "Ui_Menu_Ranking"),
        (PvpButtonType.Matching, "Common/icon-race", "Ui_Menu_Match"),
        (PvpButtonType.CharacterInfo, "Common/icon-character", "Ui_Menu_Character"),
        (PvpButtonType.Accessory, "Common/icon-accessory", "Ui_Menu_Accessory"),
    ];

    /// <summary>
    /// These two tracks change the size of the image's rect in layout units. Scaling the image
    /// instead would also stretch the icon and the name inside it.
    /// </summary>
    private static readonly Track cTabWidth =
        Value<Image>("Tab", tab => tab.Rect.Width, (tab, width) => tab.Rect.Width = width);
    private static readonly Track cTabHeight =
        Value<Image>("Tab", tab => tab.Rect.Height, (tab, height) => tab.Rect.Height = height);

    /// <summary>
    /// PvpButtonUnder.AnimTrigger sets "ActiveL" for the last tab and "ActiveR" for the others, by
    /// these names.
    /// </summary>
    private static readonly Parameter cActiveL = new("ActiveL");
    private static readonly Parameter cActiveR = new("ActiveR");

    /// <summary>
    /// Both parameters hold their value, so a tab stays raised until the same parameter is set to
    /// false again.
    /// </summary>
    private static readonly Controller cTabController = new(cActiveL, cActiveR)
    {
        { "Idle", new Clip("Idle"), To("RaisedL", cActiveL), To("RaisedR", cActiveR) },
        { "RaisedL", _RaiseTab(-cTabShift), To("Idle", !cActiveL) },
        { "RaisedR", _RaiseTab(cTabShift), To("Idle", !cActiveR) },
    };

    /// <summary>
    /// The first row holds the times, and the columns below belong to them. The tab overshoots at
    /// .12, with a height of 158, and settles at 150 by .2. The shift cancels the offset of the
    /// anchor: a tab on its left anchor at -40 moves by 40 and ends in the middle of its slot, 208
    /// wide.
    /// </summary>
    private static Clip _RaiseTab(float pShift) => new("Raise")
    {
        { At,               0,    .12,     .2 },
        { MoveX("Tab"),     0, pShift, pShift },
        { MoveY("Tab"),     0,     20,     16 },
        { cTabWidth,      120,    208,    208 },
        { cTabHeight,     108,    158,    150 },
        { MoveY("Icon"),    0,     30,     22 },
        { Width("Icon"),    1,    1.5,   1.35 },
        { Height("Icon"),   1,    1.5,   1.35 },
        { Show("Name"),     0,      1,      1 },
    };

    /// <summary>
    /// Uses pLobby.vContents while building. The quest notice is read only when the fader asks its
    /// condition, so it may be set later.
    /// </summary>
    private static SceneObject _TopSection(PVPLobbyMgr pLobby)
    {
        var bar = pLobby.vMyInfo = new TopUserInfo();
        var face = Ui.Image("Face", "Profile/portrait_1");
        bar.vPortrait = face.With(new DownloadProfileImage());
        // Starts hidden; TopUserInfo.OnUpdate then sets its visibility from the user data.
        bar.vNewFriendIcon = Ui.AttentionMark("NewFriend").Inactive();
        // It points up at the friends button, between the stage's name and the free rewards.
        var friendHint = Ui.Bubble("FriendHint", width: 236, height: 56, tail: new(.86f, 1),
            Ui.Label("Label", "Ui_Friends", Theme.Label));
        // The bubble is 236 wide, so its left edge is at -118 and the text starts at -62, to the
        // right of the centre of the icon at -86.
        friendHint.Object.InChildren<Text>(includeInactive: true)!.Stretch(left: 56, bottom: 8, right: 16, top: 2);
        friendHint.WithChildren(Ui.Image("Icon", "Common/icon-swords").Scaled(.42f).At(-86, 2))
            // Whatever opens below the top bar would leave the tail or a corner of the hint uncovered.
            .With(new HudFader(() => !InlineNotice.aIsShown
                && !pLobby.vQuestNotice.vNotice.Object.Active
                && PopUpManager.main?.PeekItem() is null));
        // The tail is at .86 of the width, so it points at 147 + .36 * 236, which is about 232,
        // the x of the friends button. Moving that button means moving the hint.
        pLobby.vContents.vFriendMsgObj = friendHint.At(147, -81).Animated(UiMovement.Bob(pY: 3)).Object;

        return Ui.Image("TopSection", "Common/top-bar", cBarWidth, height: 108,
                Ui.Portrait("Profile", face, isLocalPlayer: true).AsButton(bar.OnClickModifyUserName).At(-304, -4),
                bar.vFlag = Ui.Icon("Flag").Sized(34, 24).At(-230, 24),
                bar.vUserName = Ui.PlayerName("Name", Theme.Label, width: 380).LeftAligned().At(-206, 24),
                _Balance("GoldField", pWidth: 182, Ui.Image("IconGold", "Common/gold"), out bar.vGoldCount)
                    .AsButton(bar.OnClickGoldShop).At(-142, -20),
                _Balance("CashField", pWidth: 178, Ui.Image("Icon_Cash", "Common/diamond"), out bar.vCashCount)
                    .AsButton(bar.OnClickCrystalShop).At(78, -20),
                Ui.RoundButton("Friends", ButtonColor.Purple, "Common/icon-friends", bar.OnClickFriend)
                    .WithChildren(bar.vNewFriendIcon).Scaled(.95f).At(232, -2),
                Ui.RoundButton("Options", ButtonColor.Blue, "Common/icon-settings", bar.OnClickOption)
                    .Scaled(.95f).At(316, -2),
                friendHint)
            .Touchable().Anchor(.5f, 1).At(0, -52).With(bar).Object;
    }

    private static Image _Balance(string pName, float pWidth, Image pIcon, out Text oAmount)
    {
        oAmount = Ui.Text("Amount", size: 26);
        // TopUserInfo._CountUp looks for the NumberAction on the same object as the text, and
        // relies on finding it.
        oAmount.With(new NumberAction());
        return Ui.Counter(pName, pWidth, pIcon, oAmount)
            .WithChildren(Ui.Image("Plus", "Common/plus").Anchor(1, .5f).At(-5, 0))
            .WithTouchSize(pWidth + 24, Theme.TouchTarget);
    }

    private static SceneObject _BottomSection(LobbyManagerContents pContents)
    {
        // The tabs come first, because the slots are made from them and Mark searches them by
        // type.
        pContents.vUnderButtons = [.. Ui.Repeat(cTabs.Length, _Tab)];
        // The slots keep the order of the tabs, since PvpButtonUnder.Move looks up its slot by
        // index. The spread runs _TabSlot just once for each tab, which matters because that call
        // also gives the tab its parent.
        pContents.vUnderButtonPos = [.. pContents.vUnderButtons.Select(_TabSlot)];

        pContents.vBottomShopNewIcon = Mark(PvpButtonType.Shop, Ui.AttentionMark("New").At(-18, -12));
        pContents.vBottomCharacterNewIcon = Mark(PvpButtonType.CharacterInfo, Ui.AttentionMark("New").At(-18, -12));
        pContents.vBottomRankingRewardIcon = Mark(PvpButtonType.Ranking, CornerIcon("Reward", "Common/icon-gift"));
        pContents.vBottomRankingFreeEnterIcon =
            Mark(PvpButtonType.Ranking, CornerIcon("FreeEnter", "Common/icon-ticket"));
        pContents.vBottomRankingRemainTime = Mark(PvpButtonType.Ranking,
            Ui.Group("RemainTime",
                    Ui.Image("Capsule", "Common/counter", width: 152, height: 60).Scaled(.73f),
                    pContents.vBottomRankingRemainTimeText = Ui.Text("Time", size: 22).At(0, 1))
                .Anchor(.5f, 1).At(0, -8));

        return Ui.Image("BottomSection", "Common/menu-bar", cBarWidth, height: 132, [.. pContents.vUnderButtonPos])
            .Touchable().Anchor(.5f, 0).At(0, 60).Object;

        // Hangs a mark on the image of a tab, so that it moves with the image when the tab rises,
        // and returns it hidden. The type must have a row in cTabs.
        SceneObject Mark(PvpButtonType tab, INode mark)
        {
            pContents.vUnderButtons.Find(button => button.vButtonType == tab)!.buttonSprite.WithChildren(mark);
            return mark.Object.Inactive();
        }

        static Image CornerIcon(string name, string sprite) =>
            Ui.Image(name, sprite).Scaled(.55f).Anchor(1, 1).At(-22, -12).Animated(UiMovement.PopIn());
    }

    private static PvpButtonUnder _Tab(int pIndex)
    {
        var (type, icon, key) = cTabs[pIndex];
        var tab = new PvpButtonUnder
        {
            index = pIndex,
            vButtonType = type,
            activeSrc = Ui.SpriteAt("Common/menu-tab-on")!,
            deactiveSrc = Ui.SpriteAt("Common/menu-tab")!,
        };
        var root = Ui.Group($"{type}",
            // The touch area reaches the next tab's, so that no tap falls between them.
            tab.buttonSprite = Ui.Image("Tab", "Common/menu-tab", width: 120, height: 108,
                    Ui.Image("Icon", icon).Scaled(.85f).At(0, 8),
                    Ui.Label("Name", key, Theme.Label).Boxed(188).At(0, -49).Inactive())
                .WithTouchSize(cTabSpacing, 108),
            // On a child, because on the tab itself the relay would also sound on release.
            tab.vSoundRelay = Ui.Group("Sound").With(new SoundRelayInspector()));
        // The animator goes on the root, above the "Tab", "Icon" and "Name" that the clip moves.
        // It is linked before the tab is attached, because the tab's OnCreate checks it.
        tab.buttonAnim = root.With(new Animator(cTabController));
        return root.With(tab);
    }

    /// <summary>The two anchors of a tab. The tab starts where it is while the match menu is selected.</summary>
    private static SceneObject _TabSlot(PvpButtonUnder pTab)
    {
        // Zero for the match menu's tab, which goes to the left anchor like those before it. The
        // next tab gets 1: its slot is at 128 and its right anchor at 168, which makes room for
        // the wide tab in the middle.
        int fromCenter = pTab.index - (int)PVPLobbyMgr.ELobbyMenuType.MainLobby;
        var left = Ui.Group("Left").At(-cTabShift, 0);
        var right = Ui.Group("Right").At(cTabShift, 0);
        (fromCenter > 0 ? right : left).WithChildren(pTab);
        // PvpButtonUnder.Move takes child 0 as the left anchor and child 1 as the right one, so
        // this order must stay.
        return Ui.Group($"Slot{pTab.index}", left, right).At(fromCenter * cTabSpacing, -2);
    }
}
