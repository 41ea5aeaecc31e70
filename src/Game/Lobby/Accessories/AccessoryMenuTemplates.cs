/*
 * Builds the accessory menu as a tree of objects and links its nodes to the fields of
 * LobbyMenuAccGachaCraft and AccCraftContentPanel. Menu() is the way in: it creates the component
 * first, because toggles and tabs refer to it, then the nodes, and attaches the component to the
 * root last. The controller in cTabs decides which view is visible. Its triggers carry the names
 * of the Tab enum, which OnSelectTab sets, and its clips find objects by name, so renaming a tab
 * or a group means changing both sides.
 */
using Climbrace.Game.Economy;
using static Climbrace.Game.Lobby.LobbyMenuAccGachaCraft;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Lobby;

/// <summary>The accessory menu: its tabs, the craft tab and the closed view.</summary>
public static class AccessoryMenuTemplates
{
    /// <summary>
    /// Built once and shared by the menus that Menu() makes; each menu gets its own Animator on top
    /// of it.
    /// </summary>
    private static readonly Controller cTabs = _TabController();

    public static LobbyMenuAccGachaCraft Menu()
    {
        var menu = new LobbyMenuAccGachaCraft();
        var tabs = new ToggleGroup();
        menu.vTabToggles =
        [
            TabToggle(Tab.Gacha, "Ui_Acc_Gacha", AccessoryTemplates.Capsule().Scaled(.42f), x: -160),
            TabToggle(Tab.Craft, "Ui_Menu_Accessory", Ui.Image("Icon", "Common/icon-accessory").Scaled(.5f), x: 160),
        ];
        // Gacha is 0 and Craft is 1 in the Tab enum, so both arrays list gacha first. In another
        // order OnSelectTab would check the wrong toggle, and ShowDrawnAccessories would look for
        // the craft panel on the wrong object.
        menu.vTabContents =
        [
            AccessoryTemplates.GachaTab(menu).Stretch(left: 24, bottom: 150, right: 24, top: 202).Inactive().Object,
            _CraftTab().Inactive().Object,
        ];
        // The tab group and the views start inactive, and the clip of the current state turns on
        // those it needs. "Tabs", "CraftTab" and "ClosedView" are names that the clips look up.
        var root = Ui.Group("AccessoryMenu",
        [
            Ui.Group("Tabs", [.. menu.vTabToggles, Ui.Image("Frame", "Common/frame").Stretch(8, 128, 8, 190)])
                .Stretch().Inactive(),
            .. menu.vTabContents,
            _ClosedView().Inactive(),
        ]);
        // Linked before the menu is attached, because the menu's OnCreate checks this field.
        menu.vAnimator = root.With(new Animator(cTabs));
        return root.With(menu);

        Toggle TabToggle(Tab tab, string key, INode icon, float x)
        {
            var toggle = Ui.Tab($"{tab}", key, width: 312, isChecked =>
            {
                // The callback also runs with false when a toggle loses its check, and that must
                // not select its tab. OnSelectTab checks the toggle itself, but it has stored the
                // tab by then, so a call that comes back from there returns at once.
                if (isChecked)
                    menu.OnSelectTab(tab);
            });
            // The icon sits 116 left of the centre, so the label gives up 100 units of width for
            // it. The search includes inactive objects, so a hidden label is found too.
            toggle.Object.InChildren<Text>(includeInactive: true)!.Rect.Width -= 100;
            return toggle.WithChildren(icon.At(-116, -2)).In(tabs).Anchor(.5f, 1).At(x, -154);
        }
    }

    /// <summary>
    /// Gives each tab a trigger, a state and a clip of the same name. A clip sets all four objects,
    /// so the result does not depend on the state before: Craft shows "Tabs" and "CraftTab" and
    /// hides "GachaTab" and "ClosedView".
    /// </summary>
    private static Controller _TabController()
    {
        Tab[] tabs = [Tab.Closed, Tab.Craft, Tab.Gacha]; // the first is the initial state
        var triggers = Array.ConvertAll(tabs, tab => new Parameter($"{tab}", isTrigger: true));
        var controller = new Controller(triggers);
        foreach (var tab in tabs)
            controller.Add($"{tab}", new Clip($"{tab}")
            {
                { At, 0 },
                { Show("Tabs"), tab != Tab.Closed ? 1 : 0 },
                { Show("GachaTab"), tab == Tab.Gacha ? 1 : 0 },
                { Show("CraftTab"), tab == Tab.Craft ? 1 : 0 },
                { Show("ClosedView"), tab == Tab.Closed ? 1 : 0 },
            });
        // These transitions are added without a source state, so a tab's trigger works whichever
        // view is showing.
        controller.Add([.. triggers.Select(trigger => Controller.To(trigger.Name, trigger))]);
        return controller;
    }

    private static AccCraftContentPanel _CraftTab()
    {
        var tab = new AccCraftContentPanel();
        // From the top, the character section is 272 high around -344 and so ends at -480, the
        // filter row is centred at -524, and the list begins at 562. Changing one of these heights
        // means moving what lies below it.
        return Ui.Group("CraftTab",
                _CharacterSection(tab).Anchor(.5f, 1).At(0, -344),
                tab.vScrollViewParent = Ui.Group("List").Stretch(bottom: 154, top: 562).Transform,
                Ui.Group("Filters",
                        tab.vDropDownCharacter = Ui.Dropdown("Character", width: 314).At(-172, 0),
                        tab.vDropDownParts = Ui.Dropdown("Parts", width: 246).At(114, 0),
                        Ui.RoundButton("More", ButtonColor.Blue, "Common/icon-filter", tab.OnClickFilter).At(288, 0))
                    .Anchor(.5f, 1).At(0, -524))
            .Stretch().With(tab);
    }

    /// <summary>
    /// Fills one panel with two alternative views, one for all characters and one for a single
    /// character, and stores their parts in the tab's vCharSection.
    /// </summary>
    private static Image _CharacterSection(AccCraftContentPanel tab)
    {
        const float modelX = -177;
        const float detailsX = 150;
        var section = tab.vCharSection;
        // The six faces stand 88 apart, from x -248 to 192, and each hops .1 later than its left
        // neighbour. The arrows of the single view lie 101 to either side of the model at -177,
        // which gives -278 and -76.
        return Ui.Panel("Wearer", width: 660, height: 272,
            section.vAllCharacter = Ui.Group("AllCharacters",
                Ui.Group("Faces", Ui.Repeat(6, i =>
                    Ui.Image("Face", $"CharacterIcons/char_{VuzaAccSpecTable.ConvertToCharNumber(i + 1)}_1").Scaled(.5f)
                        .At(-248 + 88 * i, 54).Animated(UiMovement.Hop(pHeight: 10).After(.1f * i).Every(4)))),
                Ui.Label("Label", "AccCharacterAll").Boxed(500).At(-20, -22),
                Arrow("Next", direction: 1).At(278, 44)),
            section.vCharacter = Ui.Group("Character",
                Ui.Ledge("Ledge", tiles: 2).Scaled(.8f).At(modelX, -96),
                section.vCharacterPos = Ui.Character("Model", scale: .72f).At(modelX, -88),
                section.vLock = Ui.Image("Lock", "Common/icon-lock").Scaled(.7f).At(modelX + 56, -66).Object,
                section.vLeftArrow = Arrow("Previous", direction: -1).At(-278, 14).Object,
                section.vRightArrow = Arrow("Next", direction: 1).At(-76, 14).Object,
                section.vCharName = Ui.Text("Name").ShrinkToFit().Boxed(330).At(detailsX, 92),
                section.vUpgradeNotice = Ui.Label("UpgradeNotice", "Acc_Equip_LowUpgrade", size: 22).Boxed(330, lines: 3)
                    .Tinted(Theme.Secondary).At(detailsX, 28).Object,
                section.vActionButton = Ui.ColorButton("Action", ButtonColor.Green, Theme.ButtonWidth, Theme.ButtonHeight,
                    tab.OnClickCharAction, section.vActionText = Ui.ButtonLabel("Upgrade_Character")).At(detailsX, -66),
                section.vCharAccPanel = CharacterMenuTemplates.AccessorySlots(step: new(108, 0), click: tab.OnClickAccParts)
                    .At(detailsX, -6)),
            section.vSelectCharNotice = _ChooseCharacterNotice().At(0, -90).Inactive().Object);

        Button Arrow(string name, int direction)
        {
            var arrow = Ui.RoundButton(name, ButtonColor.Purple, "Common/icon-chevron", () => tab.OnClickArrow(direction));
            // The chevron is used as it is for "Next" and mirrored for "Previous". This relies on
            // the round button having a descendant named "Icon".
            if (direction < 0)
                arrow.Object.FindDescendant("Icon")!.Mirrored();
            return arrow;
        }
    }

    /// <summary>
    /// The notice slides in and begins to fade out after 2.5 seconds. The caller keeps it inactive
    /// until it is needed.
    /// </summary>
    private static Image _ChooseCharacterNotice() =>
        Ui.Toast("ChooseCharacter", width: 560, Ui.Label("Label", "Ui_Acc_ChooseCharacter", Theme.Label).Tinted(Theme.Gold))
            .WithChildren(Ui.Image("Icon", "Common/icon-attention").Scaled(.5f).At(-248, 2))
            .Animated(UiMovement.SlideIn(0, 40), UiMovement.FadeOut().After(2.5f));

    /// <summary>
    /// Stays on view while no tab has been selected, as when OnEnable finds no character at the
    /// maximum level. The button's handler is static, so this view needs no reference to the menu.
    /// </summary>
    private static SceneObject _ClosedView() =>
        Ui.Group("ClosedView",
            Ui.Rays("Rays", scale: 1.4f).At(0, 140),
            Ui.Group("Prize",
                    Ui.Image("Background", "AccessoryItem/slot_bg_4").Scaled(1.7f),
                    Ui.Image("Ring", "AccessoryItem/parts_ring").Scaled(1.4f).At(0, 4),
                    Ui.Image("Frame", "AccessoryItem/slot_line_4").Scaled(1.7f),
                    Ui.Image("Lock", "Common/icon-lock").Scaled(1.4f).At(110, -110).Animated(UiMovement.Swing().Every(3)))
                .At(0, 170).Animated(UiMovement.Bob()),
            Ui.ListRow("Notice", width: 600, height: 150,
                    Ui.Label("Label", "Acc_Equip_LowUpgrade", size: 30).Stretch(24, 18, 24, 8))
                .At(0, -150),
            Ui.TextButton("Upgrade", ButtonColor.Green, 346, 112, "Upgrade_Character", OnClickCharUpgrade,
                "Common/icon-upgrade").At(0, -320));
}
