/*
 * Builds the accessory views in code and registers their builders under the paths by which other
 * code asks for them. ItemFace makes the common face of an accessory and stores its parts in the
 * AccItem it is given. ItemView also attaches that AccItem to the face, and the pooled item from
 * _Item is made that way, with its mask, equipped strip and new mark on top. SlotButton makes the
 * smaller slot that later takes such an item as its icon. A component's link fields are filled
 * while its tree is being built, so the component is created first and attached last.
 */
namespace Climbrace.Game.Economy;

/// <summary>The templates of accessory views, slots, lists and popups.</summary>
public static partial class AccessoryTemplates
{
    /// <summary>
    /// Num serves as the count, so the arrays built from it have one entry for each grade value
    /// from 0 to Num - 1 and can be indexed by grade.
    /// </summary>
    private const int cGradeCount = (int)VuzaAccSpec.Grade.Num;

    public static void Register()
    {
        // A path is tied to the builder itself, not to a finished object. The constants belong to
        // the component classes, so the code that opens a view and this table share one key.
        Templates.Add(AccItemPool.cItemPath, _Item);
        Templates.Add(AccItemPool.cPath, () => Ui.Group("AccItemPool").With(new AccItemPool()));
        Templates.Add(AccItemTooltip.cPath, _Tooltip);
        Templates.Add(AccScrollViewPanel.cPath, _Grid);
        Templates.Add(AccItemFilterPanel.cPath, _Filter);
        Templates.Add(AccInfoPanel.cPath, _Info);
        Templates.Add(AccCraftDismantlePopup.cPath, _CraftPopup);
        Templates.Add(AccDismantleMultiPopup.cPath, _DismantleMultiPopup);
        Templates.Add(GachaProbabilityPopup.cPath, _ProbabilityPopup);
    }

    /// <summary>Builds an accessory view, 173 x 173, for this component. The children are drawn above it.</summary>
    public static T ItemView<T>(string name, T item, params ReadOnlySpan<INode> children) where T : AccItem =>
        ItemFace(name, item, children).With(item);

    /// <summary>Builds the view and sets its links, for a component that sits further up in the tree.</summary>
    public static Button ItemFace(string name, AccItem item, params ReadOnlySpan<INode> children)
    {
        // The touch area and the background share this size. The icon is 148, which leaves a rim
        // of about 12 on each side.
        const float size = 173;

        // The frame's sprite is larger than the background's 192, to leave room for its ornaments.
        const float frameScale = size / 192;
        // The grade number is part of the sprite's name, so each value from 0 to cGradeCount - 1
        // needs its own background, line and glow sprite.
        item.vSprGradeBg = Ui.Repeat(cGradeCount, grade => Ui.SpriteAt($"AccessoryItem/slot_bg_{grade}"));
        item.vSprGradeLine = Ui.Repeat(cGradeCount, grade => Ui.SpriteAt($"AccessoryItem/slot_line_{grade}"));
        item.vGradeEffectList = Ui.Repeat(cGradeCount, grade =>
            Ui.Image($"Glow{grade}", $"AccessoryItem/grade_glow_{grade}").Scaled(.86f).Inactive().Object);
        // The order of the children is the drawing order: glow, background, icon, frame, then the
        // caller's children. The first glow, background and frame are only a start; the arrays
        // above hold the choices for the other grades.
        item.vButton = Ui.TouchArea(name, size, size,
            [
                item.vGradeEffect = Ui.Group("GradeEffect", item.vGradeEffectList)
                    .Animated(UiMovement.Pulse(pMinAlpha: .6f, pSeconds: 2)).Inactive(),
                item.vSlotBg = Ui.Image("Background", "AccessoryItem/slot_bg_0", size, size),
                item.vAccIcon = Ui.Image("Icon", "AccessoryItem/parts_ring", 148, 148).At(0, 3),
                item.vSlotLine = Ui.Image("Frame", "AccessoryItem/slot_line_0").Scaled(frameScale),
                .. children,
            ])
            .AsButton(item.OnClickAccItem);
        // The item is linked here but not attached. The caller must put it on an object itself, as
        // ItemView does with With(item).
        return item.vButton;
    }

    /// <summary>
    /// A slot of 92 x 92, named "Necklace", "Ring" or "Ring_Right". A lock is the slot panel's to draw over it.
    /// </summary>
    public static CharAccButton SlotButton(VuzaAccSpec.Parts parts, Action<CharAccButton> click)
    {
        // An icon of 173 at a scale of .49 is about 85 wide, which fits inside the slot's 92. The
        // slot applies the scale when it first creates its icon.
        var slot = new CharAccButton { vParts = parts, vAccItemScale = .49f };
        // Ring and Ring_Right share the ring outline; only the object's name tells the two slots
        // apart.
        string outline = parts == VuzaAccSpec.Parts.Necklace ? "AccessoryItem/parts_necklace" : "AccessoryItem/parts_ring";
        return Ui.Image($"{parts}", "Common/card", width: 92, height: 92,
                Ui.Image("Placeholder", outline, 64, 64).Tinted(Theme.White, .3f),
                slot.vMark = Ui.Image("Mark", "Common/plus").Scaled(.72f).At(32, 32)
                    .Animated(UiMovement.Breathe(1.2f, pSeconds: 1)).Inactive().Object)
            .AsButton(() => click(slot))
            .With(slot);
    }

    private static AccItem _Item()
    {
        // The item exists before its view so that the arguments below can fill its links while the
        // tree is built.
        var item = new AccItem();
        return ItemView("AccItem", item,
            item.vMask = Ui.Image("Mask", "AccessoryItem/slot_mask", 177, 177).Inactive().Object,
            item.vEquippedObj = Ui.Image("Equipped", "AccessoryItem/slot_equipped", width: 172, height: 58,
                    item.vEquippedText = Ui.Label("Label", "Ui_Acc_Equipped", size: 29).Boxed(164).At(0, 1))
                .At(0, -68).Inactive().Object,
            item.vNewImg = Ui.Image("New", "AccessoryItem/slot_new").Scaled(1.14f).At(68, 68).Inactive().Object);
    }

    private static AccItemTooltip _Tooltip()
    {
        const float width = 352;
        // Leaves a margin of 18 on either side of the text, 316 of the 352.
        const float textWidth = width - 36;
        var tooltip = new AccItemTooltip();
        var lines = Ui.Column("Lines", spacing: 0,
            tooltip.vName = Ui.Text("Name", size: 22).ShrinkToFit().SingleLine(textWidth),
            tooltip.vGrade = Ui.Text("Grade", size: Theme.Small).Boxed(textWidth),
            tooltip.vShortEffect = Detail("Effect"),
            tooltip.vShortCondition = Detail("Condition"),
            tooltip.vCharacter = Detail("Character"));
        lines.ControlsHeight = true;
        // The lines are placed from the top edge, half the tooltip's height down and 2 up again,
        // and the button from the bottom edge.
        var background = Ui.Image("AccItemTooltip", "Common/dropdown-list", width, AccItemTooltip.cHeight,
            lines.Anchor(.5f, 1).At(0, -AccItemTooltip.cHeight / 2 + 2),
            tooltip.vActionButton = Ui.TextButton("Change", ButtonColor.Blue, 210, 72, "Acc_Change", tooltip.OnClickAction)
                .Anchor(.5f, 0).At(0, 46));
        tooltip.vBgTran = background.Rect;
        return background.Touchable().Animated(UiMovement.PopIn(.2f)).With(tooltip);

        static Text Detail(string name) => Ui.Text(name, size: Theme.Small, align: Alignment.MiddleLeft).Boxed(textWidth);
    }
}
