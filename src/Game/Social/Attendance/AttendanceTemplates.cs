/*
 * Registers the builders of two popups under the paths that the popup classes publish. Each
 * builder creates its component first and fills the component's fields while it lays out the
 * nodes, because the popups check these links in OnCreate. The calendar contains no days itself:
 * it carries a row template and a day template, which AttendancePopupExtend instantiates for the
 * days the player's data lists.
 */
namespace Climbrace.Game.Social;

/// <summary>The templates of the attendance calendar and of the returning player's popup.</summary>
public static class AttendanceTemplates
{
    private const float cCellWidth = 126;
    private const float cCellHeight = 198;

    public static void Register()
    {
        Templates.Add(AttendancePopupExtend.cPath, _Calendar);
        Templates.Add(SleepUserBackPopup.cPath, _WelcomeBack);
    }

    private static AttendancePopupExtend _Calendar()
    {
        // A full row of four cells is 4 x 126 + 3 x 12 = 540 wide. It fits the 580 wide view less
        // 12 of padding on either side, which leaves 556. Check this sum when changing the cell
        // width, the spacing or the days per row.
        var popup = new AttendancePopupExtend
        {
            vRowPrefab = Templates.Of(static () => Ui.Row("Row", spacing: 12).Sized(0, cCellHeight)),
            vItemPrefab = Templates.Of(_Day),
            vItemRoot = Ui.Column("Days", spacing: 14),
        };
        popup.vItemRoot.Padding = new(12, 12, 12, 12);
        // Claim and Ok share one position because AttendancePopup.Init shows exactly one of them.
        Ui.Popup("Popup_AttendanceExtend", popup, Ui.Title("Ui_Attendance"), height: 685,
            Ui.ScrollView("View", width: 580, height: 468, popup.vItemRoot).At(0, 24),
            popup.vButtonReceive = Ui.MainButton("Claim", "Achievement_Popup_Reward_Button", popup.OnClickRewardRecvButton)
                .At(0, -272),
            popup.vButtonOK = Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickOKButton, ButtonColor.Blue).At(0, -272));
        // Read after Ui.Popup has built the frame. SetRewardButton switches this button together
        // with the claim button.
        popup.vPopupCloseButton = popup.vCloseBtn!.Object.Get<Button>()!;
        return popup;
    }

    private static AttendanceItemExtend _Day()
    {
        // The order must match ATTENDANCE_REWARD_TYPE, since vHighlightType indexes the cards and
        // both icon arrays. A further type needs a card here and an icon for each currency.
        string[] cards = ["Attendance/day_normal", "Attendance/day_middle", "Attendance/day_last"];
        var day = new AttendanceItemExtend { vArrBGImages = Array.ConvertAll(cards, Ui.SpriteAt) };
        // The icon arrays are stored on the component and spread into the children in one step.
        // All icons start inactive at the same spot, and AttendanceItemExtend.Init turns on the
        // one that fits the day.
        day.vBG = Ui.Image("Day", cards[0], cCellWidth, cCellHeight,
        [
            .. day.vRewardIconDiamondObj = Icons("diamond"),
            .. day.vRewardIconGoldObj = Icons("gold"),
            day.vShadow = Ui.Image("Shadow", "Shop/tile_cover", 118, 188).Tinted(Theme.White, .45f).At(0, 2)
                .Inactive().Object,
            day.vDay = Ui.Text("Number", size: Theme.Label).ShrinkToFit().Boxed(cCellWidth - 8).At(0, 72),
            day.vRewardValue = Ui.Text("Amount", size: 34).ShrinkToFit().Boxed(cCellWidth - 16).At(0, -66),
            day.vComplete = Ui.Image("Stamp", "Attendance/stamp").Scaled(.95f).Rotated(12).At(0, 5).Inactive().Object,
            day.vSelectImg = Ui.Image("Today", "Attendance/today", 148, 220)
                .Animated(UiMovement.Pulse(.55f)).Inactive().Object,
        ]);
        return day.vBG.With(day);

        // The scale falls by .12 per size: 1.24 for size 0, 1.12 for size 1 and 1 for size 2.
        Image[] Icons(string currency) => Ui.Repeat(cards.Length, size =>
            Ui.Image("Icon", $"Attendance/{currency}_{size}").Scaled(1.24f - .12f * size).At(0, 8).Inactive());
    }

    private static SleepUserBackPopup _WelcomeBack()
    {
        var popup = new SleepUserBackPopup();
        return Ui.Popup("Popup_SleepUserBack", popup, Ui.Title("Ui_WelcomeBack"), height: 545,
            Ui.Panel("Panel", width: 530, height: 340,
                    Ui.Rays("Rays", scale: .64f, alpha: .7f).At(100, 20),
                    Ui.Bird().Scaled(1.5f).At(-130, 10),
                    popup.vGoldPanel = Reward("Gold", "Common/gold-big", Theme.Gold, out popup.vRewardGoldValue),
                    popup.vDiamondPanel =
                        Reward("Diamonds", "Common/diamond-big", Theme.Diamond, out popup.vRewardDiamondValue))
                .At(0, 12),
            Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickDestroy).At(0, -202));

        // Returns the group and hands its amount text out, so one call fills both fields of a
        // currency. Both groups overlap and start hidden until SleepUserBackPopup.Init activates
        // one.
        static SceneObject Reward(string name, string icon, string color, out Text amount) =>
            Ui.Group(name,
                    Ui.Image("Icon", icon).Scaled(1.4f).At(0, 56).Animated(UiMovement.Hop(36).After(.3f)),
                    amount = Ui.Text("Amount", size: 54).Tinted(color).At(0, -76))
                .At(110, 0).Inactive();
    }
}
