namespace Climbrace.Game.Economy;

// The grid, its menu, and the popups that hold or filter it.
public static partial class AccessoryTemplates
{
    private const float cGridWidth = 704;

    /// <summary>The slot inventory. It rises from the bottom edge and leaves the slots above it free.</summary>
    public static AccInventoryPanel Inventory()
    {
        var panel = new AccInventoryPanel();
        var frame = Ui.Image("Frame", "Common/frame",
            panel.vScrollViewParent = Ui.Group("List").Stretch(bottom: 30, top: 74).Transform,
            Ui.Group("Header",
                    Ui.Ribbon("TitleBG", width: 400, panel.vTitle = Ui.Title()),
                    Ui.Image("Gacha", "Common/round-purple", Capsule().Scaled(.44f).At(0, 2))
                        .AsButton(panel.OnClickGotoGacha).At(-298, 0),
                    Ui.CloseButton(panel.OnClickDestroy).At(300, 2))
                .Anchor(.5f, 1).At(0, -32));

        // The top edge is measured from the centre of the screen, as is the character's profile that it covers.
        frame.Rect.SetAnchors(new(.5f, 0), new(.5f, .5f));
        frame.Rect.SetCorners(new(-cGridWidth / 2, -12), new(cGridWidth / 2, 72));
        frame.Touchable().Animated(UiMovement.SlideIn(0, -240, pSeconds: .2f)).With(new PopUpTransition());
        return Ui.Group("AccInventoryPanel", frame).Stretch().With(panel);
    }

    /// <summary>The gacha capsule, 116 wide, that marks everything that leads to the draw.</summary>
    public static SceneObject Capsule() =>
        Ui.Group("Capsule",
            Ui.Image("Top", "Gacha/capsule_2/top").At(0, 4),
            Ui.Image("Bottom", "Gacha/capsule_2/bottom"));

    private static AccScrollViewPanel _Grid()
    {
        var grid = Ui.Grid("AccScrollView", new AccScrollViewPanel(), cGridWidth, height: 0, cell: new(150, 140),
            columns: 4);
        // The window's shape may change while the grid is shown, so it keeps its parent's height.
        grid.vViewPort.SetAnchors(new(.5f, 0), new(.5f, 1));
        // The padding leaves room for the menu of an entry in the first and the last row.
        grid.vPadding = new() { Left = 52, Right = 52, Top = 22, Bottom = 150 };
        grid.vResourceAccSelect = Templates.Of(_SelectMenu);
        var bar = Widgets.ScrollBar("Bar", "Common/scroll", "Common/scroll-thumb", height: 0, grid.vScrollRect);
        float barWidth = bar.Transform.Rect!.Width;
        return grid.WithChildren(
            bar.Stretch(left: cGridWidth - barWidth - 16, bottom: 8, right: 16, top: 20),
            grid.vNoticeEmpty = Ui.Group("Empty",
                    Ui.Image("Ring", "AccessoryItem/parts_ring").Scaled(1.1f).Tinted(Theme.White, .35f).At(0, 56),
                    Ui.Label("Label", "Ui_Acc_Empty").Boxed(600).Tinted(Theme.Secondary).At(0, -74))
                .Inactive());
    }

    private static AccItemSelect _SelectMenu()
    {
        const float buttonWidth = 164;
        const float buttonHeight = 76;
        var menu = new AccItemSelect { vResourceTooltip = Templates.Of(_Tooltip) };
        // Taps on the icon pass through to the entry below it, which closes the menu.
        var background = Ui.Image("Background", "Common/frame", width: 184, height: 316).Pivot(.5f, 1).At(0, 92);
        menu.vBgTran = background.Rect;
        return Ui.Group("AccItemSelect",
                background,
                menu.vIcon = Ui.AccessorySlot("Icon", size: 132),
                Ui.Column("Buttons", spacing: -6,
                        menu.vActionButton = Ui.ColorButton("Action", ButtonColor.Blue, buttonWidth, buttonHeight,
                            menu.OnClickAction,
                            menu.vActionText = Ui.Text("Label", size: Theme.Label).ShrinkToFit().Stretch(6, 14, 6, 4)),
                        menu.vCraftButton = Ui.ColorButton("Craft", ButtonColor.Purple, buttonWidth, buttonHeight,
                            menu.OnClickCraft, Ui.Image("Icon", "Common/icon-hammer").Scaled(.5f).At(0, 5)))
                    .Pivot(.5f, 1).At(0, -66),
                menu.vInfoTran = Ui.Group("Info").At(251, -4).Transform)
            .Inactive().With(menu);
    }

    private static AccItemFilterPanel _Filter()
    {
        var popup = new AccItemFilterPanel();
        return Ui.Popup("AccFilter", popup, Ui.Title("Ui_Acc_Filter"), height: 740,
            Ui.Panel("Options", width: 550, height: 520,
                    popup.vDropDownCharacter = Option("Character", row: 0),
                    popup.vDropDownParts = Option("Parts", row: 1),
                    popup.vDropDownEffects = Option("Effect", row: 2),
                    popup.vDropDownGrade = Option("Grade", row: 3),
                    popup.vDropDownConditions = Option("Condition", row: 4))
                .At(0, 20),
            Ui.MainButton("Reset", "Ui_Acc_Reset", popup.OnClickReset, ButtonColor.Grey).At(-148, -304),
            Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickOK).At(148, -304));

        static Dropdown Option(string name, int row) => Ui.Dropdown(name, width: 510).At(0, 200 - 100 * row);
    }
}
