/*
 * Builds the mailbox popup and its gift row in code and registers the popup under GiftPopup.cPath.
 * Each builder creates its component first, then assigns the component's fields while it assembles
 * the tree, so that buttons can refer to the component's methods.
 */
namespace Climbrace.Game.Social;

/// <summary>The templates of the mailbox.</summary>
public static class GiftTemplates
{
    public static void Register() => Templates.Add(GiftPopup.cPath, _Mailbox);

    private static GiftPopup _Mailbox()
    {
        var popup = new GiftPopup { vGiftItemPrefab = Templates.Of(_Gift) };
        // The row's parent and the empty notice are stored in the popup as they are built.
        // GiftPopup.OnCreate checks both links, so neither assignment may be dropped.
        return Ui.Popup("Popup_Gift", popup, Ui.Title("Ui_Gift"), height: 1005,
            Ui.ScrollPanel("List", width: 574, height: 780, popup.vItemParent = Ui.Column("Rows", spacing: 8).Transform)
                .At(0, 22),
            popup.vEmpty = Ui.Group("Empty",
                    Ui.Image("Mailbox", "Gift/empty").Scaled(1.5f).At(0, 102).Animated(UiMovement.Sway(3, pSeconds: 4)),
                    Ui.Label("Label", "Gift_Popup_Empty_Gift_Msg", Theme.Heading).Tinted(Theme.Muted).Boxed(500).At(0, -58))
                .Animated(UiMovement.FadeIn().After(.15f)),
            Ui.TextButton("TakeAll", ButtonColor.Green, 360, Theme.ButtonHeight, "Ui_Gift_TakeAll",
                popup.OnClickRequestGetAllGift, "Common/icon-gift").At(0, -432));
    }

    private static GiftItem _Gift()
    {
        const float width = 536;
        const float textLeft = 128;
        const float textWidth = 246;
        // What remains right of the text: 536 - 128 - 246 = 162, the room for the claim button.
        const float textRight = width - textLeft - textWidth;
        // BOX + 1 gives six sprites, gift_0 to gift_5, in the order of the enum by which GiftItem
        // indexes them.
        var gift = new GiftItem
        {
            vGiftSpriteList = Ui.Repeat((int)GIFT_TYPE.BOX + 1, type => Ui.SpriteAt($"Gift/gift_{type}")),
            vContents = Ui.Text("Message", size: 22, align: Alignment.MiddleLeft).Tinted(Theme.Muted),
        };
        gift.vContents.IsPlain = true;
        // The message is stretched between margins instead of having a fixed size. It starts 136 -
        // 54 - 22 = 60 high and gains whatever GiftItem.Init adds to the row's height.
        return Ui.ListRow("Gift", width, height: 136,
                gift.vRewardIcon = Ui.Image("Icon", "Gift/gift_6").Scaled(.78f).At(-204, 14),
                gift.vValue = Ui.Text("Amount").ShrinkToFit().Boxed(116).At(-204, -38),
                gift.vSender = Ui.PlayerName("Sender", Theme.Body, textWidth).LeftAligned().Anchor(0, 1).At(textLeft, -34),
                gift.vContents.Stretch(textLeft, bottom: 22, textRight, top: 54),
                Ui.TextButton("Claim", ButtonColor.Blue, 146, 88, "Achievement_Popup_Reward_Button", gift.OnClickRequestUse)
                    .At(184, 4))
            .With(gift);
    }
}
