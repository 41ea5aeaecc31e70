/*
 * Builds the league's three popups and the reward row, which Register files under their paths.
 * Each builder creates the component, fills its fields while it nests the visuals, and returns the
 * component attached to the finished tree. Trophies, sparks, portraits and row panels come from
 * helpers shared with the league menu, so a change to those helpers shows in both places.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Social;

public static partial class LeagueTemplates
{
    /// <summary>
    /// Common width of the panels, result rows and reward rows, so that their edges line up.
    /// </summary>
    private const float cPanelWidth = 562;

    private static RankingLeagueInfoPopup _InfoPopup()
    {
        var popup = new RankingLeagueInfoPopup();
        // Built ahead of the tree because its icon has to be turned first: both buttons use the
        // same chevron, which unmirrored serves Next. The lookup needs a descendant named Icon.
        var previous = Ui.RoundButton("Previous", ButtonColor.Blue, "Common/icon-chevron", popup.OnClickPrev);
        previous.Object.FindDescendant("Icon")!.Mirrored();
        // The prizes stand like a podium, second, first, third. At 172 wide and 182 apart they
        // leave gaps of 10, and the first is 130 high instead of 118.
        return Ui.Popup("Popup_RankingLeagueInfo", popup, Ui.Title("Ui_League_Info"), height: 685,
            Ui.Panel("Panel", cPanelWidth, height: 296).At(0, 116),
            popup.vPage = Ui.Group("Page",
                Ui.Rays("Rays", scale: .5f).At(0, 136),
                popup.vLeagueIcon = Ui.LeagueEmblem("Emblem").Scaled(1.18f).At(0, 136),
                popup.vLeagueName = Ui.Text("Name", size: 36).ShrinkToFit().Boxed(400).At(0, 14),
                _Prize(2, out popup.vTextRewardTwo).At(-182, -114),
                _Prize(1, out popup.vTextRewardOne).Sized(172, 130).AsOwnRow().At(0, -114),
                _Prize(3, out popup.vTextRewardThree).At(182, -114)),
            popup.vButtonPrev = previous.At(-236, 136).Object,
            popup.vButtonNext =
                Ui.RoundButton("Next", ButtonColor.Blue, "Common/icon-chevron", popup.OnClickNext).At(236, 136).Object,
            Ui.Label("Bots", "Ui_League_Bots", size: 26).Tinted(Theme.Gold).Boxed(cPanelWidth).At(0, -216),
            popup.vRule = Ui.Text("Rule", size: 26).ShrinkToFit().Boxed(cPanelWidth, lines: 2).At(0, -270));
    }

    private static Image _Prize(int pRank, out Text oAmount) =>
        Ui.ListRow($"Prize{pRank}", width: 172, height: 118,
            _Trophy(pRank).Scaled(pRank == 1 ? .62f : .54f).At(-40, 6),
            Ui.Image("Icon", "Common/diamond").Scaled(.7f).At(34, 24),
            oAmount = Ui.Text("Amount", size: 30).At(34, -12));

    private static RankingLeagueResultPopup _ResultPopup()
    {
        // The title is created here because both the popup's field and Ui.Popup need the same
        // object.
        var popup = new RankingLeagueResultPopup { vActiveCloseBtn = false, vLeagueTitle = Ui.Title() };
        // Rows are 94 apart and 88 high, from y = 156 for the first down to -314 for the sixth.
        // The delays run backwards: the last row starts after .48 s and the first after .88 s, so
        // the winner appears last.
        popup.vRankerInfos = Ui.Repeat(cGroupSize, i =>
            _ResultRow(i).At(0, 156 - 94 * i).Animated(UiMovement.SlideIn(0, -40).After(.4f + (cGroupSize - i) * .08f)));
        // Both rank views share one panel and start inactive, so the panel stays empty until one
        // of them is activated. Activating both would lay them over each other.
        return Ui.Popup("Popup_RankingResult", popup, popup.vLeagueTitle, height: 1005,
            Ui.Panel("MyRank", cPanelWidth, height: 206, popup.infoHigh = _PodiumRank(), popup.infoLow = _LowRank())
                .At(0, 314),
            Ui.Group("Rows", popup.vRankerInfos),
            Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickDestroy).At(0, -432),
            popup.paperFlowerVFX = Ui.Group("Confetti", HudTemplates.ConfettiRain().At(0, 600)).Inactive());
    }

    private static RankingResultInfo _PodiumRank()
    {
        // The element at index i is the trophy for rank i + 1. All three share one position, so
        // only one may be visible at a time.
        var info = new RankingResultInfo
        {
            trophyIcons = Ui.Repeat(3, i =>
                _Trophy(i + 1).Scaled(1.1f).At(186, 2).Animated(UiMovement.Hop(14).After(.6f).Every(2.5f))),
        };
        return Ui.Group("High",
        [
            Ui.Rays("Rays", scale: .3f, alpha: .55f, sprite: "Fx/Fx_Win/rays"),
            info.leagueIcon = Ui.LeagueEmblem("Emblem").Scaled(.9f).At(-186, 4),
            info.rankInfo = Ui.Text("Rank", size: 84).Tinted(Theme.Gold).At(0, 6)
                .Animated(UiMovement.DropIn().After(.2f)),
            .. info.trophyIcons,
        ]).Inactive().With(info);
    }

    private static RankingResultInfo _LowRank()
    {
        // Unlike the podium view, this one gets no trophyIcons.
        var info = new RankingResultInfo();
        return Ui.Group("Low",
                info.leagueIcon = Ui.LeagueEmblem("Emblem").Scaled(.9f).At(-130, 4),
                info.rankInfo = Ui.Text("Rank", size: 72).At(80, 6).Animated(UiMovement.PopIn().After(.2f)))
            .Inactive().With(info);
    }

    private static RankerInfo _ResultRow(int pIndex)
    {
        var row = new RankerInfo();
        // The height ends at 168 here to leave room for the prize's icon at 194 and its amount at
        // 240. The highlight is 24 wider and 20 higher than the row, so it shows as a rim around
        // it.
        return Ui.Group($"Row{pIndex}",
                _RowPanels(row, cPanelWidth, pHeight: 88, pName: new(-108, 4), pNameWidth: 166, pRecordRight: 168),
                row.vEffect = Ui.Image("Highlight", "Common/highlight", cPanelWidth + 24, height: 108).At(0, 4)
                    .Animated(UiMovement.Pulse(pSeconds: 2)).Inactive().Object,
                row.vRank = Ui.Image("Rank", "RankingIcons/rank_1").Scaled(.64f).At(-236, 4),
                _Portrait(row).Scaled(.73f).At(-158, 4),
                row.vCrystalIcon = Ui.Image("PrizeIcon", "Common/diamond").Scaled(.62f).At(194, 4),
                row.vRewardAmount = Ui.Text("Prize").At(240, 4))
            .With(row);
    }

    private static RankingTodayLeaguePopup _TodayPopup()
    {
        // The moment the emblem lands, in seconds. The emblem's drop takes this long, and its
        // squash, the rays and the name wait for it, so one change moves them all.
        const float landing = .35f;
        var popup = new RankingTodayLeaguePopup();
        // The negative margins push the backdrop past the content's edges. The flash waits .1 s
        // and lasts .5 s, with its full size halfway, at .1 + .25 = .35 s, just as the emblem
        // lands; changing the landing time means retiming it too. The sparks start .4 s apart so
        // that they don't light up together. The OK button starts inactive and has to be activated
        // before it can close the popup.
        var content = Ui.Group("Content",
            Ui.Solid("Backdrop", Theme.Shade).Tinted(Theme.Shade, .8f).Stretch(-200, -300, -200, -300)
                .Animated(UiMovement.FadeIn()),
            Ui.Rays("Rays", scale: 1.25f, alpha: .8f, sprite: "Fx/Fx_Win/rays").At(0, 100)
                .Animated(UiMovement.PopIn().After(landing)),
            popup.vLeagueIcon = Ui.LeagueEmblem("Emblem").Scaled(2.4f).At(0, 100)
                .Animated(UiMovement.DropIn(pFromScale: 2, landing), UiMovement.Squash(.1f).After(landing)),
            Ui.Image("Flash", "Fx/Fx_Shapes/spark").Scaled(9).At(0, 100)
                .Animated(cTwinkle.After(.1f) with { aSeconds = .5f }),
            _Spark(1, pDelay: .4f).At(-240, 310),
            _Spark(1.3f, pDelay: .8f).At(250, 260),
            _Spark(.7f, pDelay: 1.2f).At(200, 390),
            _Spark(.8f, pDelay: 1.6f).At(-210, -80),
            _Spark(.9f, pDelay: 2).At(240, -70),
            popup.vLeagueName = Ui.Text("Name", size: 76).ShrinkToFit().Boxed(Theme.ContentWidth).At(0, -200)
                .Animated(UiMovement.SlideIn(0, -60).After(landing)),
            popup.vButtonOK = Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickDestroy).At(0, cEntryY)
                .Animated(UiMovement.PopIn()).Inactive().Object);
        // The content is stretched over the modal, so the offsets above count from its middle.
        return Ui.Modal("Popup_RankingTodaysRank", popup, content.Stretch());
    }

    private static LobbyRankRewardPanel _RewardRow()
    {
        var row = new LobbyRankRewardPanel();
        // The height may take 280 from x = -168, which ends at 112, before the gold icon centered
        // at 140. The gold amount is right-aligned at 256, so longer numbers grow towards the
        // icon.
        return Ui.ListRow("LobbyRankRewardPanel", cPanelWidth, height: 96,
                row.gradeIconImage = Ui.Image("League", "RankingIcons/league_3", width: 72, height: 72).At(-224, 4),
                row.heightText = Ui.Text("Height").ShrinkToFit().LeftAligned(280).At(-168, 4),
                Ui.Image("Icon", "Common/gold").At(140, 4),
                row.goldText = Ui.Text("Gold", size: 30).Tinted(Theme.Gold).RightAligned().At(256, 4))
            .With(row);
    }
}
