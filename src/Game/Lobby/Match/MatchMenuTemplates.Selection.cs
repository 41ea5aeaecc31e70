/*
 * Builds the character selection's node tree and wires it to a LobbyMenuSelectCharacter. The
 * component is created first, and the builders then fill its fields and bind its click methods as
 * they create each node. The row of icons starts empty, as the component instantiates the icon
 * template when it is enabled. Everything is added to one stretched, inactive group, which the
 * menus activate when a character is to be chosen.
 */
using Climbrace.Game.Economy;
using static Climbrace.Game.Lobby.PvpLobbySwipeRiciver;

namespace Climbrace.Game.Lobby;

public static partial class MatchMenuTemplates
{
    /// <summary>The character selection. It covers the menus, so it belongs between them and the bars.</summary>
    public static LobbyMenuSelectCharacter CharacterSelection(LobbyMenuMatch pMenu)
    {
        // The menu and the selection refer to each other: the menu opens it, and it reads the
        // menu's stage carousel and starts the match through the menu.
        var strip = pMenu.vSelectCharacter = new LobbyMenuSelectCharacter { aLobbyMenuMatch = pMenu };
        var model = Ui.Character("Model", scale: 1.55f);
        // Spawned models become children of this root, and SwitchCharacter squashes its parent, so
        // the root must keep a parent.
        strip.v3DCharacterTrans = model.vModelRoot;
        var tooltips = new AccItemTooltipController { vTooltipPosOffset = new(-246, -8, 0), vLobbyMenuMatch = pMenu };

        // The group is made inactive before the component is attached, so OnEnable does not build
        // the characters before a menu has set the mode and activated it. The backdrop comes first
        // to lie behind the rest.
        return Ui.Group("SelectCharacter",
                strip.vBackdrop = Ui.Background("Backdrop", "LobbyStage/panorama").Object,
                Ui.Rays("Rays", scale: 1.25f).At(0, 170),
                Ui.Ledge("Ledge").At(0, -76),
                model.At(0, -76),
                Ui.TouchArea("Swipe", width: 320, height: 480).At(0, 160)
                    .With(new PvpLobbySwipeRiciver { target = SwipeRicieverType.Character, vMenuMatch = pMenu }),
                _SideArea(pMenu, -1),
                _SideArea(pMenu, 1),
                strip.vLockImage = Ui.Image("Lock", "Common/icon-lock").Scaled(1.25f).At(102, -10)
                    .Animated(UiMovement.PopIn()).Object,
                strip.buttonCharacterPre = _Arrow("Previous", -1, cCharacterMoveSound, strip.OnClickSwitchCharacter)
                    .At(-304, 120),
                strip.buttonCharacterNext = _Arrow("Next", 1, cCharacterMoveSound, strip.OnClickSwitchCharacter)
                    .At(304, 120),
                strip.vNameTagImg = Ui.NameTag("NameTag", width: 330, strip.vCharacterName = Ui.Text("Name", size: 30))
                    .At(0, -136),
                strip.vUpgradeGauge = CharacterMenuTemplates.UpgradeGauge(strip.vUpgradeGaugeInfo, width: 260)
                    .At(0, -198),
                strip.vUpgradePanel = Ui.Label("NotOwned", "Character_Exception_Msg_NoCharacter", 22)
                    .Boxed(Theme.ContentWidth).At(0, -197).Object,
                _IconRow(strip).At(0, -278).Animated(UiMovement.SlideIn(0, -40)),
                _StartButtons(strip).At(0, -398).Animated(UiMovement.SlideIn(0, -40).After(.05f)),
                Ui.BackButton(strip.OnClickCloseButton).Anchor(.5f, 1).At(-298, -170),
                strip.vRecommandRoot = _Recommendation(strip).Anchor(.5f, 1).At(-202, -170),
                strip.vAccessory =
                    CharacterMenuTemplates.AccessorySlots(step: new(0, -100), hasOpenEffect: true, tooltips)
                        .Anchor(.5f, 1).At(298, -308))
            .Stretch()
            .Inactive()
            .With(strip);
    }

    /// <summary>An icon of a character row, 108 wide.</summary>
    public static LobbyCharacterSelectItem CharacterIcon()
    {
        // Serves as a template, so it holds no character. Picture, locks and click delegate are
        // set on each instance when the selection creates its characters.
        var item = new LobbyCharacterSelectItem();
        return Ui.TouchArea("Icon", width: 108, height: 112,
                item.vEmpty_Left = Ui.Group("LeftEnd"),
                item.vEmpty_Right = Ui.Group("RightEnd"),
                item.vSelectEffect = Ui.Image("Selected", "Common/card-selected", width: 106, height: 112)
                    .Animated(UiMovement.Bump(1.12f)),
                item.vCharIcon = Ui.Icon("Portrait", size: 94).At(0, 2),
                item.vLock = Ui.Image("Lock", "Common/icon-lock").Scaled(.44f).At(24, -24).Object)
            .AsButton(item.OnClick)
            .WithSound(cCharacterMoveSound.vAssetPath)
            .With(item);
    }

    /// <summary>
    /// Takes -1 for the left and 1 for the right, used both for the position and as the direction
    /// value. The right area covers 160 to 360, and the middle swipe area ends at 160, so they meet
    /// without overlapping. Change their widths together.
    /// </summary>
    private static PvPLobbySwipeReceiverExtend _SideArea(LobbyMenuMatch pMenu, int pDirection) =>
        Ui.TouchArea("Side", width: 200, height: 300).At(pDirection * 260, 20).With(new PvPLobbySwipeReceiverExtend
        {
            target = SwipeRicieverType.Character,
            vMenuMatch = pMenu,
            vDirectionValue = pDirection,
        });

    private static Image _IconRow(LobbyMenuSelectCharacter pStrip)
    {
        // Must be set before the selection is first enabled, as each icon is instantiated from it.
        pStrip.vSelectCharacterPrefab = Templates.Of(CharacterIcon);
        // The width starts at 0 because the number of icons is known only once the selection is
        // enabled. With no spacing, six icons of 108 take 648 of the view's 656, and more need
        // scrolling.
        pStrip.vIconParent = Ui.Row("Icons", spacing: 0).Sized(0, 112);
        var view = Ui.TouchArea("View", width: 656, height: 132, pStrip.vIconParent);
        // Clips the icons that are scrolled out of the view.
        view.With(new Mask());
        pStrip.vIconScroll = view.With(new ScrollView
        {
            Content = pStrip.vIconParent.Transform.Rect!,
            IsHorizontal = true,
            IsVertical = false,
        });
        return Ui.ListRow("Characters", width: 676, height: 112, view);
    }

    /// <summary>
    /// The enter and the timed button share one handler and are never shown together: the coroutine
    /// switches between them. The buy button is switched separately, by the lock state of the
    /// selected character.
    /// </summary>
    private static HorizontalLayout _StartButtons(LobbyMenuSelectCharacter pStrip) =>
        Ui.Row("Buttons", spacing: 16,
            pStrip.vEnterButton = _EnterButton(pStrip.OnClickStartButton),
            pStrip.vRankingTimerButton = Ui.ColorButton("PaidEntry", ButtonColor.Purple, width: 346, height: 112,
                pStrip.OnClickStartButton,
                Ui.Image("Clock", "Common/icon-clock").Scaled(.7f).At(-64, 8),
                pStrip.vRankingTimerText = Ui.Text("Time").At(42, 26),
                Ui.Amount("Fee",
                    Ui.Image("Icon", "Common/diamond", width: 34, height: 34),
                    pStrip.vRankingFeeText = Ui.Text("Amount")).At(42, -8)),
            pStrip.vBuyButton = Ui.TextButton("Buy", ButtonColor.Gold, Theme.ButtonWidth, height: 112, "Buy_Character",
                pStrip.OnClickBuyCharacter).Animated(UiMovement.Bump(1.05f, .4f).Every(2)).Object);

    private static SceneObject _Recommendation(LobbyMenuSelectCharacter pStrip)
    {
        pStrip.vUpgradeText = Ui.Text("Text", size: Theme.Label).ShrinkToFit().OnLightSurface();
        // Makes one line for each entry that the component already holds, so the number of lines
        // is set by that array and not here.
        var lines = Ui.Column("Lines", spacing: 4, [.. pStrip.vArrRecommandSpecAcc.Select(_AccessoryAdvice)]);
        // The good and bad marks share one click method, while each bubble has its own. Both
        // bubbles start hidden.
        return Ui.Group("Advice",
            pStrip.vRecommandGood = Mark("Good", ButtonColor.Green, "Common/icon-check"),
            pStrip.vRecommandBad = Mark("Bad", ButtonColor.Red, "Common/icon-attention"),
            pStrip.vRecommandUpgrade = Bubble("Upgrades", pStrip.OnClickRecommandUpgrade,
                Ui.Image("Icon", "Common/icon-upgrade").Scaled(.56f).At(-146, 2),
                pStrip.vUpgradeText.Stretch(left: 70, bottom: 12, right: 16, top: 6)),
            pStrip.vRecommandAcc = Bubble("Accessories", pStrip.OnClickRecommandAcc, lines.At(0, 2)));

        SceneObject Mark(string name, ButtonColor color, string icon) =>
            Ui.RoundButton(name, color, icon, pStrip.OnClickShowRecommandSpec).Animated(UiMovement.PopIn()).Object;

        // It is static and cannot capture pStrip, so the click action is passed in. The left pivot
        // at 64 makes the bubble reach from 64 to 436, with its tail on the left edge, towards the
        // mark.
        static SceneObject Bubble(string name, Action click, params ReadOnlySpan<INode> content) =>
            Ui.Image(name, "Common/tooltip", width: 372, height: 104,
                    [Ui.Image("Tail", "Common/tooltip-tail").Scaled(.8f).Anchor(0, .5f).Rotated(-90), .. content])
                .Pivot(0, .5f).At(64, 0).Inactive().Animated(UiMovement.PopIn())
                .AsButton(click).Object;
    }

    /// <summary>
    /// Stores the row's nodes in the given entry, so each entry must get its own row. In the 340
    /// wide row the icon ends at -128, the grade has 220 from -116 to 104, and the count ends at
    /// 152, so a long grade shrinks before it reaches a short count.
    /// </summary>
    private static SceneObject _AccessoryAdvice(LobbyMenuSelectCharacter.RecommandSpecAcc pLine) =>
        pLine.vRoot = Ui.Group("Line",
                pLine.vAccIcon = Ui.Icon("Icon", size: 36).At(-146, 0),
                pLine.vAccGrade = Ui.Text("Grade", size: 22).ShrinkToFit().OnLightSurface().LeftAligned(220).At(-116, 0),
                pLine.vAccCount = Ui.Text("Count", size: Theme.Label).OnLightSurface().RightAligned().At(152, 0))
            .Sized(340, 38);
}
