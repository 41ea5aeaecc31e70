/*
 * Builds the achievement banner, the achievements popup and the popup's rows. Each method first
 * creates the component, assigns the component's view fields while it nests the nodes, and
 * attaches the component to the finished tree. The popup is registered by Register under its path,
 * and its list creates rows from the _Achievement template. The claim text and the reward icons
 * are shared with the daily quests.
 */
namespace Climbrace.Game.Social;

// The achievements and their notice.
public static partial class QuestTemplates
{
    /// <summary>The banner below the top bar. It belongs above the scene's popups.</summary>
    public static QuestNotice Notice()
    {
        // Created before its tree, because the nested assignments and the click handler need the
        // instance.
        var card = new QuestNoticeAchievement { vArrRewardImg = _RewardIcons() };
        // The medal starts to swing after 1.5 seconds, when the gauge has filled and QuestNotice
        // plays its sound.
        Ui.Image("Card", "Common/row-own", width: 520, height: 128,
                Ui.Image("Medal", "Common/icon-medal").Scaled(.9f).At(-206, 6).Animated(UiMovement.Swing().After(1.5f)),
                card.vTitle = Ui.Text("Name", size: 26).OnLightSurface().ShrinkToFit().Boxed(320).At(0, 26),
                card.vProgressSlider = Ui.Gauge("Progress", width: 310,
                        count: card.vProgressText = Ui.Text("Count", size: Theme.Small))
                    .At(0, -18),
                card.vRewardIcon = Ui.Image("Icon", "Common/diamond").Scaled(.95f).At(204, 20),
                card.vRewardValue = Ui.Text("Amount", size: 26).ShrinkToFit().Boxed(88).At(204, -24))
            .Animated(UiMovement.SlideIn(0, 240, pSeconds: .4f))
            .Inactive()
            .AsButton(card.OnClickOpenAchievementPopup)
            .With(card);
        // The notice sits on the outer group, since the card itself starts inactive and is
        // switched on and off for each achievement.
        return Ui.Group("QuestNotice", card).Anchor(.5f, 1).At(0, -180)
            .With(new QuestNotice { vNotice = card, vAudioComplete = new("FX_NOTICE", "Sounds0") });
    }

    private static AchievementPopup _Achievements()
    {
        var popup = new AchievementPopup
        {
            vLoginedBg = Ui.SpriteAt("Common/round-purple")!,
            vNotLoginedBg = Ui.SpriteAt("Common/round-grey")!,
            vAchievementParent = Ui.Column("Rows", spacing: 6)
                .With(new RowList<QuestAchivementItem> { Template = Templates.Of(_Achievement) }),
        };
        // Must come before the lines below: they read the title bar and the close button, which
        // the initializer above doesn't set.
        Ui.Popup("Popup_Achievement", popup, Ui.Title("Ui_Achievement"), height: 1005,
            Ui.ScrollPanel("List", width: 574, height: 900, popup.vAchievementParent).At(0, -32));

        var platform = Ui.RoundButton("Platform", ButtonColor.Grey, "Common/icon-trophy", popup.OnClickAchievementPlatform);
        // Mirrors the close button: same height, opposite side. A close button at x 250 puts this
        // one at -250.
        popup.vTitleBG!.WithChildren(platform.At(-popup.vCloseBtnPosition.X, popup.vCloseBtnPosition.Y));
        popup.vImageStoreAchievementBg = platform.Object.Get<Image>()!;
        popup.vPopupCloseButton = popup.vCloseBtn!.Object.Get<Button>()!;
        return popup;
    }

    private static QuestAchivementItem _Achievement()
    {
        // Width and height are used for the row and again for its dimmer, so that the dimmer
        // covers the row exactly.
        const float width = 536;
        const float height = 160;
        // The left edge of the texts. The gauge is placed by its centre: -158 + 133 = -25, and
        // half of its width of 270 brings its left end to -160.
        const float left = -158;
        var row = new QuestAchivementItem { vArrRewardImg = _RewardIcons() };
        // Later children are drawn above earlier ones. The dimmer therefore follows the contents,
        // and the rays and the stamp follow the dimmer to stay bright. These two share the claim
        // button's x of 187, and like the dimmer and the claimable plate they start inactive until
        // the row's component shows them.
        return Ui.ListRow("Achievement", width, height,
                Ui.Image("Reward", "Common/card", width: 92, height: 108,
                        row.vSlideEffectPrev = Ui.Image("Claimable", "Common/card-cream").Stretch().Inactive().Object,
                        row.vRewardIcon = Ui.Image("Icon", "Common/diamond").Scaled(.95f).At(0, 16),
                        row.vRewardValue = Ui.Text("Amount", size: 26).ShrinkToFit().Boxed(86).At(0, -28))
                    .At(-212, 4),
                row.vTitle = Ui.Text("Name", size: Theme.Label).ShrinkToFit().LeftAligned(400).At(left, 49),
                row.vContentsText = Ui.Text("Description", size: Theme.Small).Tinted(Theme.Muted)
                    .LeftAligned(270, lines: 2).At(left, 8),
                row.vProgressSlider = Ui.Gauge("Progress", width: 270,
                        count: row.vProgressText = Ui.Text("Count", size: Theme.Small))
                    .At(left + 133, -43),
                row.vButtonGetReward = Ui.TextButton("Claim", ButtonColor.Green, 146, 88, cClaimKey, row.OnClickGetReward)
                    .At(187, -12),
                row.vCompleteBG = Ui.Image("Dimmer", "Common/row", width, height).Tinted(Theme.White, .55f)
                    .Inactive().Object,
                row.vSlideEffectPost = Ui.Rays("Rays", scale: .3f, alpha: .9f).At(187, -6)
                    .Animated(UiMovement.PopIn()).Inactive().Object,
                row.vCompleteEffect = Ui.Image("Stamp", "Common/stamp").Scaled(.95f).Rotated(12).At(187, -6)
                    .Inactive().Object)
            .With(row);
    }
}
