/*
 * Builds the daily quest popup: a rising row of round markers, the card of the current quest and
 * the tooltip of a tapped marker. Register ties the popups' paths to their builders. _DailyQuests
 * creates the QuestPopup first and then has _Marker, _Card and _Tooltip fill its fields while they
 * build their nodes. The same round index, counted from 0, selects the sprite, the marker and the
 * tail position, so these arrays must keep the same length and order.
 */
using static Climbrace.Host.Clip;
using static Climbrace.Host.Controller;

namespace Climbrace.Game.Social;

/// <summary>The templates of the daily quests, the achievements and their notice.</summary>
public static partial class QuestTemplates
{
    /// <summary>
    /// Used by the achievement rows and by the daily card, so another key changes both buttons.
    /// </summary>
    private const string cClaimKey = "Achievement_Popup_Reward_Button";
    /// <summary>
    /// Three challenges and the completion round give 4, with indices 0 to 3.
    /// </summary>
    private const int cRoundCount = QuestPopup.cChallengeCount + 1;

    /// <summary>
    /// Passes the builders without calling them. It must run before a popup is requested by its
    /// path, as the notice does with AchievementPopup.cPath.
    /// </summary>
    public static void Register()
    {
        Templates.Add(QuestPopup.cPath, _DailyQuests);
        Templates.Add(AchievementPopup.cPath, _Achievements);
    }

    private static QuestPopup _DailyQuests()
    {
        const string remainColor = "#d3af8a";
        // The sprite names count from 1, so round 0 loads "round_1". The icons must keep the order
        // of QUEST_TYPE_IMAGE, which indexes them.
        var popup = new QuestPopup
        {
            vAudioEnableFx = new("FX_QUEST_OPEN", "Sounds0"),
            vRoundSprites = Ui.Repeat(cRoundCount, round => Ui.SpriteAt($"Quest/round_{round + 1}")),
            vArrIcon =
            [
                Ui.SpriteAt("Quest/type_Win"),
                Ui.SpriteAt("Quest/type_WinningStreak"),
                Ui.SpriteAt("Quest/type_AccumHeight"),
            ],
            questTooltip = _Tooltip(),
        };
        // Each marker captures its own round and passes it to the tooltip, which takes it as the
        // position in the quest chain.
        popup.vRoundItems = Ui.Repeat(cRoundCount, round => _Marker(round, () => popup.questTooltip.OpenTooltip(round)));
        // The last marker is the completion round's. QuestPopup.Init writes the reward of the
        // chain's last quest below it.
        popup.vRoundItems[^1].WithChildren(
            Ui.Amount("Reward", Ui.Image("Icon", "Common/diamond", 30, 30),
                popup.vLastRewardValue = Ui.Text("Amount", size: Theme.Label).Tinted(Theme.Diamond)).At(0, -70));

        // The order is the drawing order: roads lie under the markers, and the tooltip comes last
        // so that its backdrop covers everything else. Four markers need three roads. The first is
        // at -228 + 77 = -151, about midway between the markers at -228 and -76, and its turn of 8
        // degrees follows the climb of 22 for each 152.
        return Ui.Popup("Quest_Popup", popup, popup.vDailyTagText = Ui.Title(), height: 900,
        [
            Ui.Image("Clock", "Common/icon-clock").Scaled(.44f).At(-230, 344),
            popup.vRemainText = Ui.Text("Caption", size: Theme.Label).Tinted(remainColor).ShrinkToFit()
                .LeftAligned(290).At(-198, 345),
            popup.vResetTimer = Ui.Text("Timer").RightAligned(150).At(250, 345),
            .. Ui.Repeat(cRoundCount - 1, round =>
                Ui.Image("Road", "Common/line", 60, 8).Rotated(8).At(_MarkerX(round) + 77, 159 + 22 * round)),
            popup.vDailyQuest = _Card(popup.OnClickDestroy),
            .. popup.vRoundItems,
            popup.questTooltip,
        ]);
    }

    /// <summary>
    /// Gives -228, -76, 76 and 228, which is centred for four rounds only. Another count needs
    /// another start or step.
    /// </summary>
    private static float _MarkerX(int pRound) => -228 + 152 * pRound;

    /// <summary>
    /// Each marker is 22 higher than the one before and pops in .08 seconds later. The highlight
    /// and the check mark start inactive; QuestPopup sets the state of each marker on every
    /// refresh.
    /// </summary>
    private static QuestChallengeRound _Marker(int pRound, Action pClick)
    {
        var marker = new QuestChallengeRound();
        var button = Ui.TouchArea($"Round{pRound}", width: 130, height: 130,
                Ui.Image("Plate", "TreasureBox/platform_normal").Scaled(.95f).At(0, -38),
                marker.vActiveObj = Ui.Group("Current",
                        Ui.Image("Plate", "TreasureBox/platform_next").Scaled(.95f).At(0, -38),
                        Ui.Image("Ring", "Common/highlight-round").Scaled(.82f).At(0, 10)
                            .Animated(UiMovement.PopIn().After(.4f), UiMovement.Breathe(1.08f, pSeconds: 1.2f)))
                    .Inactive(),
                marker.vIcon = Ui.Image("Icon", "Quest/type_Quest_Complete").Scaled(.74f).At(0, 10),
                marker.vCompleteObj = Ui.Image("Done", "Quest/done").Scaled(.62f).At(26, -12).Inactive().Object)
            .At(_MarkerX(pRound), 182 + 22 * pRound)
            .Animated(UiMovement.PopIn().After(.1f + .08f * pRound))
            .AsButton(pClick);
        // The completion round has no number. QuestPopup calls the marker's Init for challenges
        // only, so this round also keeps the icon given above.
        if (pRound < QuestPopup.cChallengeCount)
            button.WithChildren(marker.vRoundNum = Ui.Image("Number", "Quest/round_1").Scaled(.42f).At(-44, -34));
        return button.With(marker);
    }

    private static QuestMainDailyItem _Card(Action pClose)
    {
        const float textWidth = 340;
        var card = new QuestMainDailyItem { vArrRewardImg = _RewardIcons("-big") };
        // The stamp's drop takes .3 seconds and starts that much before cMarkDelay, so it lands
        // exactly at cMarkDelay.
        card.vAnim = _Sliding("Challenge",
            Ui.Rays("Rays", scale: .5f, alpha: .6f).At(-160, 56),
            card.vIcon = Ui.Image("Icon", "Quest/type_Win").Scaled(1.45f).At(-160, 56),
            card.vRound = Ui.Image("Round", "Quest/round_1").Scaled(.7f).At(-250, 150),
            card.vTitle = Ui.Text("Name").ShrinkToFit().Boxed(textWidth).At(100, 156),
            card.vContentsText = Ui.Text("Description", size: Theme.Label).Tinted(Theme.Muted).ShrinkToFit()
                .Boxed(textWidth, lines: 2).At(100, 102),
            card.vTargetText = Ui.Text("Goal", size: 48).Tinted(Theme.Gold).ShrinkToFit().Boxed(textWidth).At(100, 34),
            card.vProgressSlider = Ui.Gauge("Progress", width: 500,
                    count: card.vProgressText = Ui.Text("Count", size: Theme.Label))
                .At(0, -62),
            Ui.Amount("Reward", card.vRewardIcon = Ui.Image("Icon", "Common/gold-big", 80, 80),
                card.vRewardValue = Ui.Text("Amount", size: 44)).At(0, -146),
            card.vCompleteEffect = Ui.Image("Stamp", "Common/stamp").Scaled(1.15f).Rotated(14).At(206, -140)
                .Animated(UiMovement.DropIn(2.4f, pSeconds: .3f).After(QuestChallengeRound.cMarkDelay - .3f))
                .Inactive().Object);
        // The inner "Entrance" group carries the slide-in, while the Animator's clip moves
        // "Content" around it. On one node the two movements would compete for the same position.
        card.vAnimLast = _Sliding("LastReward",
            Ui.Group("Entrance",
                    Ui.Rays("Rays", scale: .9f, alpha: .7f).At(0, 40),
                    Ui.Image("Chest", "Quest/type_Quest_Complete").Scaled(1.9f).At(0, 46)
                        .Animated(UiMovement.Hop().Every(2)),
                    Ui.Amount("Reward", Ui.Image("Icon", "Common/diamond-big", 80, 80),
                        card.vLastRewardValue = Ui.Text("Amount", size: 52).Tinted(Theme.Diamond)).At(0, -132))
                .Animated(UiMovement.SlideIn(400, 0)));
        var allClear = Ui.Group("AllClear",
                Ui.Rays("Rays", scale: .8f, alpha: .6f).At(0, 30),
                Ui.Bird().Scaled(2.1f).At(0, 40),
                Spark(-150, 110, delay: 0),
                Spark(160, 70, delay: .5f),
                Ui.Label("Label", "Daily_Quest_Popup_Title_Next", Theme.Heading).Tinted(Theme.Gold).Boxed(520).At(0, -140))
            .Animated(UiMovement.SlideIn(400, 0));
        // In the order of DAILY_QUEST_STATUS, whose values SetActiveStatus compares with these
        // indices.
        card.vArrStatusObj = [card.vAnim.Object, card.vAnimLast.Object, allClear];

        // The mask cuts off whatever leaves the panel. The slide goes 600 to each side, more than
        // the panel's width of 562, so the content disappears completely.
        var panel = Ui.Panel("Panel", width: 562, height: 420, card.vArrStatusObj).At(0, -88);
        // The buttons stay outside the masked panel and don't slide with the cards. They share one
        // position, and _ShowButton leaves one of them visible.
        return Ui.Group("Card",
                panel.With(new Mask()),
                card.vRewardButton = Ui.MainButton("Claim", cClaimKey, card.OnClickDailyQuestReward).At(0, -378),
                card.vCloseButton = Ui.MainButton("Ok", "TempPanel_Ok", pClose, ButtonColor.Blue).At(0, -378))
            .With(card);

        static Image Spark(float x, float y, float delay) =>
            Ui.Image("Spark", "Fx/Fx_Shapes/spark").At(x, y).Animated(UiMovement.Pulse(.2f).After(delay));
    }

    /// <summary>On "Action" the content leaves to the left and comes back from the right.</summary>
    private static Animator _Sliding(string pName, params ReadOnlySpan<INode> pChildren)
    {
        // The name must equal the one that StartRewardEffect passes to SetTrigger.
        var action = new Parameter("Action", isTrigger: true);
        // The columns are moments: out to -600 by .24, a hidden jump to 600 by .25, back at 0 by
        // .55. StartRewardEffect waits .25 before it changes the card, so a new timing here needs
        // the same there.
        var slide = new Clip("Slide")
        {
            { At,               0, .24,  .25, .55 },
            { MoveX("Content"), 0, -600, 600, 0 },
            { Show("Content"),  1, 0,    1,   1 },
        };
        // The clip finds its node by the name "Content". The way back to "Rest" has no condition,
        // so the animator is ready for the next claim.
        return Ui.Group(pName, Ui.Group("Content", pChildren)).With(new Animator(new Controller(action)
        {
            { "Rest", new Clip("Rest"), To("Slide", action) },
            { "Slide", slide, To("Rest") },
        }));
    }

    private static QuestToolTip _Tooltip()
    {
        // Half of it is the tail's y, which puts the tail on the bubble's upper edge, below the
        // markers. For round 1 the tail is at (-76, 62).
        const float height = 124;
        var tooltip = new QuestToolTip
        {
            iconGold = Ui.SpriteAt("Common/gold")!,
            iconDia = Ui.SpriteAt("Common/diamond")!,
            colorGold = Color.Parse(Theme.GoldOnLight),
            colorDia = Color.Parse(Theme.DiamondOnLight),
            toolTipPos = Ui.Repeat(cRoundCount, round => new Vector2(_MarkerX(round), height / 2)),
        };
        // The backdrop is far larger than the popup, so a tap anywhere outside the bubble closes
        // it. Only this inner group is switched; the component sits on the outer one and can open
        // it again.
        tooltip.tooltipRoot = Ui.Group("Shown",
                Ui.TouchArea("Backdrop", width: 4000, height: 4000).With(new Button(tooltip.CloseTooltip)),
                Ui.Image("Bubble", "Common/tooltip", width: 562, height,
                        tooltip.vTail = Ui.Image("Tail", "Common/tooltip-tail").Rotated(180),
                        tooltip.questInfo = Ui.Text("Goal", size: Theme.Label).OnLightSurface().ShrinkToFit()
                            .Sized(530, 56).At(0, 24),
                        Ui.Amount("Reward", tooltip.rewardIcon = Ui.Image("Icon", "Common/gold", 34, 34),
                            tooltip.textReward = Ui.Text("Amount").OnLightSurface()).At(0, -24))
                    .At(0, 60).Animated(UiMovement.PopIn(.2f)))
            .Inactive();
        return Ui.Group("Tooltip", tooltip.tooltipRoot).With(tooltip);
    }

    /// <summary>
    /// Gold comes first, diamond second. The suffix picks other art of the same pair: "-big" loads
    /// "Common/gold-big" and "Common/diamond-big".
    /// </summary>
    private static Sprite?[] _RewardIcons(string pSuffix = "") =>
        [Ui.SpriteAt("Common/gold" + pSuffix), Ui.SpriteAt("Common/diamond" + pSuffix)];
}
