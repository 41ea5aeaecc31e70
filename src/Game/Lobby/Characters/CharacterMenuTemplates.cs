/*
 * Builds the lobby's character screen in code and connects it to LobbyMenuCharacter. Menu creates
 * that component first, and the helpers for the name tag and the two tabs fill its links and bind
 * its click handlers while they build their nodes. An animator on the root then moves between the
 * profile and the upgrade tab, with clips made by _TabClip. The clips find their targets by node
 * name, so renaming a node such as "Podium" or "InfoTab" means changing the clip too. Register
 * supplies the cut-scene popups under the paths by which they are looked up.
 */
using Climbrace.Game.Economy;
using static Climbrace.Host.Clip;
using static Climbrace.Host.Controller;
using static Climbrace.Rules.Data.VuzaUpgradeUISpec;

namespace Climbrace.Game.Lobby;

/// <summary>The character menu, the upgrade cut-scenes, and the character widgets that other screens share.</summary>
public static partial class CharacterMenuTemplates
{
    private const float cFrameHeight = 440;

    // How far the frame's top edge and the character on it rise for the upgrade tab.
    private const float cRise = 156;

    private static readonly Parameter cInfo = new("info", isTrigger: true);
    private static readonly Parameter cPerformance = new("performance", isTrigger: true);

    /// <summary>
    /// Animates the real height instead of a scale, so the frame's image is not stretched as a
    /// whole by a transform. The frame's pivot is at its bottom, so added height moves the top edge
    /// alone: from -22 to 134.
    /// </summary>
    private static readonly Track cFrameTrack =
        Value<Image>("Frame", frame => frame.Rect.Height, (frame, height) => frame.Rect.Height = height);

    /// <summary>
    /// Static fields are initialised in the order of the text, and _TabClip reads cFrameTrack, so
    /// the track and both triggers must stay above this field. The "performance" trigger leads to
    /// the upgrade tab. The "info" trigger leads to "Closing", which plays the way back and passes
    /// on to "Info" without a trigger; "Info" itself holds still, so going there directly would
    /// skip the movement.
    /// </summary>
    private static readonly Controller cTabs = new(cInfo, cPerformance)
    {
        { "Info",           _TabClip("Info", 0, 0) },
        { "Performance",    _TabClip("Performance", 0, 1) },
        { "Closing",        _TabClip("Closing", 1, 0),      To("Info") },
        { To("Performance", cPerformance), To("Closing", cInfo) },
    };

    public static void Register()
    {
        // The methods are handed over as factories, not called here.
        Templates.Add("Prefabs0/Popup/upgradeSuccess", _UpgradeSuccess);
        Templates.Add("Prefabs0/Popup/upgradeFail", _UpgradeFail);
    }

    public static LobbyMenuCharacter Menu()
    {
        // Created before the tree, since the helpers write to its fields and bind its methods as
        // handlers.
        var menu = new LobbyMenuCharacter();
        var root = Ui.Group("CharacterMenu",
                Ui.Group("Podium",
                    Ui.Rays("Rays", scale: 1.2f).At(0, 200),
                    Ui.Ledge("Ledge"),
                    Ui.Group("Figure",
                        menu.vCharacterPos = Ui.Character("Model", scale: 1.45f),
                        menu.vInfoLockCharacter.vIconCharacterLock = Ui.Image("Lock", "Common/icon-lock")
                            .Scaled(1.25f).At(102, 64).Animated(UiMovement.PopIn()).Object)).At(0, 16),
                Ui.Image("Frame", "Common/frame", width: 696, cFrameHeight).Pivot(.5f, 0).At(0, -462),
                _NameTag(menu).At(0, -28),
                _InfoTab(menu),
                _PerformanceTab(menu).Inactive(),
                menu.vAccessory = AccessorySlots(step: new(0, -98), hasOpenEffect: true).Anchor(.5f, 1).At(296, -270))
            .Stretch();
        menu.vAccessory.vResourceAccInventory = Templates.Of(AccessoryTemplates.Inventory);
        // The animator belongs on the root because its clips address nodes in several branches:
        // the podium, the frame, both tabs and the accessory slots.
        menu.vAnimator = root.With(new Animator(cTabs));
        // Attached last, when the links above are set. With returns the component, so the caller
        // gets the menu and not the root node.
        return root.With(menu);
    }

    /// <summary>A change of tabs, where 0 is the profile and 1 the upgrade tab.</summary>
    private static Clip _TabClip(string pName, int pFrom, int pTo)
    {
        const double shrink = .3;
        // The first row gives the key times, the others a value for each. The movements are
        // offsets from the resting place: the name tag rests at -28, yet its track starts at 0.
        // For "Performance" the frame grows from 440 to 596 and the figure shrinks from 1 to .7.
        // The Show rows use pTo at both keys, so the tabs swap at the start and not at the end.
        return new(pName)
        {
            { At,                   0,                              .3 },
            { cFrameTrack,          cFrameHeight + cRise * pFrom,   cFrameHeight + cRise * pTo },
            { MoveY("Podium"),      cRise * pFrom,                  cRise * pTo },
            { MoveY("NameTag"),     cRise * pFrom,                  cRise * pTo },
            { Width("Figure"),      1 - shrink * pFrom,             1 - shrink * pTo },
            { Height("Figure"),     1 - shrink * pFrom,             1 - shrink * pTo },
            { Show("InfoTab"),      1 - pTo,                        1 - pTo },
            { Show("Slots"),        1 - pTo,                        1 - pTo },
            { Show("UpgradeTab"),   pTo,                            pTo },
        };
    }

    private static Image _NameTag(LobbyMenuCharacter pMenu)
    {
        pMenu.vNameTag = Ui.NameTag("NameTag", width: 420, pMenu.vCharacterName = Ui.Text("Name"));
        // The right margin keeps the name clear of the level: in a tag 420 wide the text ends at x
        // 94, and the level is centred on 132.
        pMenu.vCharacterName.Stretch(left: 40, bottom: 8, right: 116);
        // The level and the small lock share one place, so the menu must show one at a time.
        return pMenu.vNameTag.WithChildren(
            pMenu.vCharacterUpgrade = Ui.Text("Level", size: 26).At(132, 4),
            pMenu.vInfoLockCharacter.vIconNameLock =
                Ui.Image("Locked", "Common/icon-lock").Scaled(.4f).At(132, 4).Object);
    }

    /// <summary>
    /// The descriptions come after the ranks and reach from -238 down to -362, so they cover the
    /// ranks while open. Both skill cards call the same handler.
    /// </summary>
    private static SceneObject _InfoTab(LobbyMenuCharacter pMenu) =>
        Ui.Group("InfoTab",
                _SideButton("Previous", pMenu.vButtonPrev, -1, pMenu.OnPrevCharacter),
                _SideButton("Next", pMenu.vButtonNext, 1, pMenu.OnNextCharacter),
                pMenu.vMaxUpgradeInfo = _MaxUpgradeInfo().Anchor(.5f, 1).At(-294, -188),
                UpgradeGauge(pMenu.vInfoUpgrade, width: 360).At(0, -96),
                SkillCard("SkillA", pMenu.vInfoSkill[0], width: 322).At(-168, -178).AsButton(pMenu.OnToolTip),
                SkillCard("SkillB", pMenu.vInfoSkill[1], width: 322).At(168, -178).AsButton(pMenu.OnToolTip),
                Ranks(pMenu.vInfoRank, width: 658).At(0, -296),
                pMenu.vToolTip = _SkillDescriptions(pMenu).At(0, -238),
                pMenu.vButtonUpgrade = _WideButton(
                        "Upgrade", ButtonColor.Green, "Upgrade_Character", "Common/icon-upgrade", pMenu.OnViewDetailUpgrade)
                    .WithChildren(pMenu.vUpgradeBtnAttentionIcon = Ui.AttentionMark("Affordable").Object),
                pMenu.vInfoLockCharacter.vButtonBuy =
                    _WideButton("Buy", ButtonColor.Gold, "Buy_Character", "Common/icon-shop", pMenu.OnBuyCharacter))
            .Stretch()
            .Animated(UiMovement.FadeIn(.2f));

    /// <summary>
    /// The place is fixed here, so "Upgrade" and "Buy" lie on top of each other and the menu has to
    /// show one of them.
    /// </summary>
    private static SceneObject _WideButton(
        string pName, ButtonColor pColor, string pKey, string pIcon, Action pOnClick) =>
        Ui.TextButton(pName, pColor, width: 346, height: 104, pKey, pOnClick, pIcon).At(0, -424).Object;

    /// <summary>
    /// pSide must be -1 for left or 1 for right, because it multiplies the offsets and the
    /// direction of the bobbing. The chevron is mirrored on the left.
    /// </summary>
    private static SceneObject _SideButton(
        string pName, LobbyMenuCharacter.MenuCharacterSideButton pLinks, int pSide, Action pOnClick)
    {
        var chevron = Ui.Image("Chevron", "Common/icon-chevron").Scaled(.43f).At(pSide * 36, 0)
            .Animated(UiMovement.Bob(pSide * 2, 0, pSeconds: 1.2f));
        return pLinks.vButton = Ui.Image(pName, "Common/round-purple",
                pLinks.vIcon = Ui.Icon("Portrait", size: 58).At(0, 4),
                pSide < 0 ? chevron.Mirrored() : chevron,
                pLinks.vAttentionIcon = Ui.AttentionMark("News").Object)
            .Scaled(1.16f)
            .At(pSide * 294, 134)
            .AsButton(pOnClick)
            .WithSound(MatchMenuTemplates.cCharacterMoveSound.vAssetPath).Object;
    }

    private static CharacterMaxUpgradeInfo _MaxUpgradeInfo()
    {
        var info = new CharacterMaxUpgradeInfo();
        // The card is a child of the component's node, so SetMaxInfoActive can hide it without
        // disabling the component. The free draw lies inside the card and disappears with it, but
        // Init can also hide it alone.
        info.vRewardBG = Ui.Image("Costume", "Common/card-cream", width: 104, height: 120,
                info.vCostumeIcon = Ui.Icon("Portrait", size: 74).At(0, 12),
                Ui.Image("Crown", "Common/icon-crown").Scaled(.44f).At(0, 58).Animated(UiMovement.Swing(12).Every(3)),
                Ui.Text("Goal", "10/10", Theme.Small).OnLightSurface().Tinted(Theme.GoldOnLight).At(0, -36),
                info.vUpgradeReward = Ui.Group("FreeDraw",
                    Ui.Image("Top", "Gacha/capsule_4/top").Scaled(.6f).At(0, 2),
                    Ui.Image("Bottom", "Gacha/capsule_4/bottom").Scaled(.6f).At(0, -2),
                    Ui.Image("Plus", "Common/plus").Scaled(.6f).At(34, -26)).At(-4, -116).Animated(UiMovement.Bob(pY: 3)))
            .Animated(UiMovement.SlideIn(-80, 0)).Object;
        return Ui.Group("MaxUpgradeInfo", info.vRewardBG).With(info);
    }

    private static SceneObject _SkillDescriptions(LobbyMenuCharacter pMenu)
    {
        // Scales the height alone. With the pivot at the top edge, the list unfolds downwards.
        var unfold = new UiMovement(.15f, static (pose, t) => pose.Scaled(1, t));
        return Ui.Image("Descriptions", "Common/dropdown-list", width: 664, height: 124,
                [.. pMenu.vInfoSkill.Select((skill, i) => Ui.Group("Skill",
                        skill.vDescIcon = Ui.Icon("Icon", size: 44).At(-296, 0),
                        skill.vDesc = Ui.Text("Text", size: 22).ShrinkToFit().LeftAligned().Sized(584, 56).At(-268, 0))
                    .At(0, 27 - 52 * i))])
            .Pivot(.5f, 1)
            .Inactive()
            .Animated(unfold).Object;
    }

    private static SceneObject _PerformanceTab(LobbyMenuCharacter pMenu)
    {
        var detail = pMenu.vDetailUpgrade;
        // The rows follow the numeric order of FactorType and must exist before the tab below
        // spreads them. Five rows stand at y 50 to -242, one unit apart. Their delays fall from .2
        // to .04 s, so the lowest row starts first; a sixth row would run into the prices.
        detail.vGauge =
        [
            .. Enum.GetValues<FactorType>().Select((type, i) =>
                FactorRow(type, width: 664).At(0, 50 - 73 * i)
                    .Animated(UiMovement.SlideIn(0, -30).After(.2f - .04f * i))),
        ];
        // The prices are one group so that they can be hidden together: the accessories button
        // takes the same place at the bottom.
        return Ui.Group("UpgradeTab",
            [
                Ui.BackButton(pMenu.OnCloseDetailView).Anchor(.5f, 1).At(-298, -170).Animated(UiMovement.PopIn()),
                .. detail.vGauge,
                detail.vPrices = Ui.Group("Prices",
                    Ui.Label("Caption", "Upgrade_Character", Theme.Label).Tinted(Theme.Gold).Boxed(400).At(0, -293),
                    detail.vRisk = Ui.Label("Risk", "Ui_Upgrade_Risk", Theme.Small)
                        .Tinted(Theme.Secondary).Boxed(620).At(0, -318),
                    Price("Gold", ButtonColor.Gold, "Common/gold", pMenu.OnUpgradeGold,
                        detail.vTextGoldPrice = Amount(), detail.vTextPercentGold = Chance()).At(-148, -386),
                    Price("Diamond", ButtonColor.Blue, "Common/diamond", pMenu.OnUpgradeDiamond,
                        detail.vTextDiamondPrice = Amount(), detail.vTextPercentDiamond = Chance()).At(148, -386)),
                detail.vGoToAccessary = Ui.TextButton("Accessories", ButtonColor.Purple, width: 440, height: 104,
                    "Ui_Menu_Accessory", pMenu.OnGoToAccessary, "Common/icon-accessory").At(0, -384).Object,
            ])
            .Stretch();

        // Makes a new text on each call, since the gold and the diamond button each need their
        // own.
        static Text Amount() => Ui.Text("Amount", size: 36);

        static Text Chance() => Ui.Text("Chance", size: 22).ShrinkToFit().SingleLine(240);

        // The amount and chance arrive already linked to the menu; this just places them, the
        // amount 20 above the button's centre and the chance 20 below.
        static Button Price(string name, ButtonColor color, string icon, Action click, Text amount, Text chance) =>
            Ui.ColorButton(name, color, Theme.ButtonWidth, height: 100, click,
                Ui.Amount("Price", Ui.Image("Icon", icon, 46, 46), amount).At(0, 20),
                chance.At(0, -20));
    }
}
