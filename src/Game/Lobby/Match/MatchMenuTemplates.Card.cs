/*
 * Builds the node tree of one stage card, which holds both an open and a closed set of details
 * over a shared model root. While the tree is being built, each text, button and popup is also
 * stored in a field of the card's PvpLobbyStageInfo, which is how the component reaches them
 * later. Neither set is hidden here, so choosing between them is left to that component. The
 * ribbon builder serves both sets, and the stake and quest builders serve only the open one.
 */
namespace Climbrace.Game.Lobby;

public static partial class MatchMenuTemplates
{
    private static PvpLobbyStageInfo _StageCard()
    {
        // Created before the tree, because the builders write into its fields and bind its click
        // methods. It is attached to the finished group last.
        var card = new PvpLobbyStageInfo();
        return Ui.Group("StageCard",
                card.vModelRoot = Ui.Group("Model").With(new CanvasGroup()),
                card.vStageUnlockedInfo.vStageDetailInfo = _OpenDetails(card),
                card.vStageLockedInfo.vStageDetailInfo = _ClosedDetails(card.vStageLockedInfo))
            .With(card);
    }

    /// <summary>
    /// Only this set has an enter button, so a closed card offers no way to select a character. The
    /// quest row starts .04 after the stake, which staggers their entrance.
    /// </summary>
    private static SceneObject _OpenDetails(PvpLobbyStageInfo pCard)
    {
        var info = pCard.vStageUnlockedInfo;
        return Ui.Group("Open",
            _StageRibbon(info.vStageName = Ui.Text("Name", size: Theme.Heading)),
            _Stake(info).At(0, -306).Animated(UiMovement.SlideIn(0, -30)),
            pCard.vQuestInfo.vGO = _Quest(pCard).At(0, -440).Animated(UiMovement.SlideIn(0, -30).After(.04f)),
            info.vStartButton = _EnterButton(pCard.OnClickSelectCharacterButton).At(0, -562));
    }

    /// <summary>
    /// Stage names vary in length, so the text shrinks to the ribbon instead of overflowing its
    /// fixed width.
    /// </summary>
    private static Image _StageRibbon(Text pName) =>
        Ui.Ribbon("Ribbon", width: 440, pName.ShrinkToFit()).At(0, 244).Animated(UiMovement.SlideIn(0, 30));

    /// <summary>
    /// The entry line is pinned at both ends: its title starts at -164 and its amount has a right
    /// pivot at 164, so a longer fee grows to the left, towards the title. The fee tag has a left
    /// pivot and grows to the right.
    /// </summary>
    private static Image _Stake(PvpLobbyStageInfo.StageUnlockedInfo pInfo) =>
        Ui.ListRow("Stake", width: 372, height: 176,
            pInfo.cashPrizeStr = Ui.Label("Title", "Ui_Stage_Prize", Theme.Label).Boxed(160).At(-20, 58),
            Ui.Amount("Prize",
                Ui.Image("Icon", "Common/gold-big", width: 76, height: 76),
                pInfo.cashPrize = Ui.Text("Amount", size: 50)).At(-8, 12),
            pInfo.vTexBubble = _FeeTag(pInfo).Pivot(0, .5f).Rotated(-5).At(58, 79),
            Ui.Image("Line", "Common/line", width: 330, height: 8).Tinted(Theme.White, .7f).At(0, -28),
            Ui.Label("EntryTitle", "Ui_Stage_Entry", 22).Tinted(Theme.Secondary).LeftAligned(206).At(-164, -54),
            Ui.Amount("Entry",
                Ui.Image("Icon", "Common/gold", width: 28, height: 28),
                pInfo.entranceFee = Ui.Text("Amount", size: Theme.Label)).Pivot(1, .5f).At(164, -54));

    /// <summary>A tag that is as wide as its texts. The left padding keeps them clear of its hole.</summary>
    private static SceneObject _FeeTag(PvpLobbyStageInfo.StageUnlockedInfo pInfo) =>
        Ui.Image("Fee", "Common/price-off", width: 0, height: 56,
                Ui.Label("Label", "Ui_Stage_Fee", 22),
                pInfo.vTaxBubbleMsg = Ui.Text("Rate", size: 22))
            .With(new HorizontalLayout
            {
                Alignment = Alignment.MiddleLeft,
                ControlsWidth = true,
                FitsChildren = true,
                Padding = new(Left: 40, Top: 0, Right: 16, Bottom: 0),
                Spacing = 6,
            }).Object;

    private static SceneObject _Quest(PvpLobbyStageInfo pCard)
    {
        var quest = pCard.vQuestInfo;
        // Starts hidden. Once shown, it pulses back and forth to a white of .4 opacity.
        quest.vUGUITweenColor = Ui.Image("Glow", "Common/highlight", width: 404, height: 100).Inactive()
            .With(new UGUITweenColor { to = Color.White.Fade(.4f), duration = .6f, style = UGUITweener.Style.PingPong });
        // The won stars are made first, because each becomes the child of an empty star and covers
        // it when active. Both loops use cWinsPerReward, so slot and star counts stay equal.
        quest.vSteps = Ui.Repeat(cWinsPerReward, _ => Ui.Image("Won", "Common/icon-star").Object);
        // The stars stand 42 apart from -148, so the first three are at -148, -106 and -64. A
        // larger cWinsPerReward moves the last star towards the reward at 108.
        var stars = Ui.Repeat(cWinsPerReward, i =>
            Ui.Image("Star", "Common/icon-star-empty", quest.vSteps[i]).Scaled(.46f).At(-148 + 42 * i, 1));
        quest.vDescription = Ui.Text("Goal", size: Theme.Small);
        var hint = Ui.Bubble("Hint", width: 178, height: 150, tail: new(.2f, 0), quest.vDescription);
        // The margins are set after the bubble has taken the text in, since they are measured from
        // the bubble's edges.
        quest.vDescription.Stretch(left: 8, bottom: 10, right: 8, top: 4);
        var claim = Ui.Label("Label", "Achievement_Popup_Reward_Button", 26);

        // The progress bar and the claim bubble call the same click method without an argument, so
        // that method has to tell from the quest's state what to do. Both popups start hidden.
        // Their pivot has the same .2 as their tail, so they are placed by the tail and keep
        // pointing at the same spot if their width changes.
        return Ui.Group("Quest",
            quest.vUGUITweenColor,
            Ui.Image("Progress", "Common/counter", width: 372, height: 64,
                [
                    .. stars,
                    Ui.Amount("Reward",
                        Ui.Image("Icon", "Common/gold", width: 36, height: 36),
                        quest.vRewardAmount = Ui.Text("Amount", size: Theme.Label).Tinted(Theme.Gold)).At(108, 1),
                ])
                .AsButton(pCard.OnClickQuestPopup)
                .WithTouchSize(372, Theme.TouchTarget),
            quest.vPopupDoing = hint.Pivot(.2f, 0).At(216, 28).Inactive().Animated(UiMovement.PopIn().After(.3f)).Object,
            quest.vPopupReceiveReward = Ui.Bubble("Claim", width: 172, height: 72, tail: new(.2f, 0), claim)
                .Pivot(.2f, 0).At(214, 36).Inactive().Animated(UiMovement.PopIn(), UiMovement.Bob(pSeconds: 1))
                .AsButton(pCard.OnClickQuestPopup)
                .WithTouchSize(172, Theme.TouchTarget).Object);
    }

    private static SceneObject _ClosedDetails(PvpLobbyStageInfo.StageLockedInfo pInfo)
    {
        // Kept in a local because the click action needs the same node to swing it. Tapping it
        // does nothing else. The pivot at .8 of its height makes it swing from near the top.
        var padlock = Ui.Image("Lock", "Common/icon-lock").Scaled(1.7f).Pivot(.5f, .8f).At(0, 20);
        return Ui.Group("Closed",
            _StageRibbon(pInfo.vTitle = Ui.Text("Title", size: Theme.Heading)),
            padlock.Animated(UiMovement.PopIn()).AsButton(() => padlock.PlayMovement(UiMovement.Swing(22))),
            Ui.ListRow("Condition", width: 404, height: 236,
                    pInfo.vTextNeedWinCount = Ui.Text("Wins").ShrinkToFit().Boxed(360).At(0, 70),
                    pInfo.vStageName = Ui.Text("Name").ShrinkToFit().Tinted(Theme.Gold).Boxed(360).At(0, 24),
                    Ui.Image("Line", "Common/line", width: 360, height: 8).Tinted(Theme.White, .7f).At(0, -18),
                    Ui.Label("Caption", "Ui_Stage_OpenReward", 22).Tinted(Theme.Secondary).Boxed(360).At(0, -42),
                    Ui.Amount("Reward",
                        Ui.Image("Icon", "Common/gold", width: 40, height: 40),
                        pInfo.vRewardAmount = Ui.Text("Amount", size: Theme.Heading).Tinted(Theme.Gold)).At(0, -80))
                .At(0, -372)
                .Animated(UiMovement.SlideIn(0, -30)));
    }
}
