/*
 * Builds one player's panel and links its parts to the given MatchingUserInfo. _Panel puts the
 * ledge, the character, the card, the badges and the accessories under one root, with _Card,
 * _Badge and _Accessories building the larger pieces. pIsMine selects what differs between the two
 * sides, such as the mirrored model, the name's colour and the way accessories are looked up.
 * Badges, bubble, tooltip and accessories start inactive and wait for MatchingUserInfo to show
 * them.
 */
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Matching;

// One player's panel. Its origin is the top of the ledge.
internal static partial class MatchingTemplates
{
    /// <summary>
    /// Shared by the badges and the speech bubble, so they take the same place above the character.
    /// </summary>
    private const float cBadgeY = 464;

    /// <summary>
    /// The height left to fall is 420 * (1 - t * t): 420 at first, 315 at half time and 0 at the
    /// end, so the fall speeds up. The figure is fully opaque after a quarter of it. The squash
    /// that follows is delayed by the same .25.
    /// </summary>
    private static readonly UiMovement cDropOntoLedge =
        new(.25f, static (pose, t) => pose.Moved(0, 420 * (1 - t * t)).Faded(t * 4));

    private static MatchingUserInfo _Panel(string pName, MatchingUserInfo pPanel, bool pIsMine)
    {
        pPanel.modelRoot = Ui.Character("Model", scale: 1.26f).Animated(cDropOntoLedge, UiMovement.Squash().After(.25f));
        pPanel.vCompetitionTooltipMsg = Ui.Text("League", size: Theme.Label).ShrinkToFit();
        // Fading out leaves the object active, which is why OnClickCompetitionGrade switches it
        // off and on again.
        pPanel.vCompetitionTooltip = Ui.Toast("LeagueTooltip", width: 230, pPanel.vCompetitionTooltipMsg)
            .At(52, -64).Inactive().Animated(UiMovement.PopIn(), UiMovement.FadeOut().After(2)).Object;
        pPanel.vBubbleRoot = Ui.Bubble("Bubble", width: 310, height: 92, tail: new(.5f, 0),
                Ui.Text("Text", size: 26).ShrinkToFit())
            .At(0, cBadgeY).Inactive().Animated(UiMovement.PopIn()).Object;

        // "Winnings" here and "Counter" in the card are the names that the PanelResult clips
        // animate.
        var root = Ui.Group(pName,
            Ui.Ledge("Ledge", tiles: 2),
            pIsMine ? pPanel.modelRoot : pPanel.modelRoot.Mirrored(),
            pPanel.infoRoot = _Card(pPanel, pIsMine).At(0, -124).Animated(UiMovement.PopIn().After(.15f)).Object,
            pPanel.vEffectCashCount = Ui.Text("Winnings", size: 52).Tinted(Theme.Gold).At(0, -236).Inactive(),
            pPanel.resultWin = _Badge("Win", "Ui_Match_Win", Theme.Gold),
            pPanel.resultLose = _Badge("Lose", "Ui_Match_Lose", Theme.White),
            pPanel.resultDraw = _Badge("Draw", "Ui_Match_Draw", Theme.Gold),
            pPanel.vBubbleRoot,
            pPanel.vCompetitionTooltip,
            pPanel.vAccPanel = _Accessories(pIsMine).At(0, -240).Inactive());
        // Sits on the root so that its clips reach both the winnings and the card; their events go
        // to the panel component attached next.
        pPanel.vResultAnim = root.Add(new Animator(MatchingClips.PanelResult));
        return root.With(pPanel);
    }

    private static Image _Card(MatchingUserInfo pPanel, bool pIsMine)
    {
        var coin = Ui.Image("Icon_Gold", "Common/gold");
        pPanel.vGoldFlickerAnim = coin.With(new Animator(MatchingClips.GoldFlicker));
        pPanel.cashCount = Ui.Text("Gold", "0", Theme.Label).Boxed(96);
        // Must be on the text's own object, where MatchingUserInfo.aNumberAction looks for it.
        pPanel.cashCount.With(new NumberAction());
        pPanel.portrait = Face();
        pPanel.vCompetitionGrade = Ui.LeagueEmblem("Emblem").Scaled(.5f);
        return Ui.ListRow("Card", width: 336, height: 132,
            Ui.Portrait("Portrait", pPanel.portrait.Object.Get<Image>()!, pPanel.flag = Ui.Icon("Flag"), pIsMine)
                .At(-112, 4),
            pPanel.vName = Ui.PlayerName("Name", size: 26, width: 208)
                .Tinted(pIsMine ? Theme.Gold : Theme.White).LeftAligned().At(-52, 32),
            Ui.Image("Counter", "Common/counter", width: 140, height: 50,
                    // Reward effects find the player's coin by these names.
                    Ui.Group(pIsMine ? "GoldArea_L" : "GoldArea_R", coin.Scaled(.8f).At(-56, 0)),
                    pPanel.cashCount.At(16, 1))
                .At(22, -22),
            Ui.TouchArea("League", Theme.TouchTarget, Theme.TouchTarget, pPanel.vCompetitionGrade)
                .At(128, -22).AsButton(pPanel.OnClickCompetitionGrade));
    }

    /// <summary>
    /// SetWinLose shows at most one of the three badges, so they can share a position.
    /// </summary>
    private static SceneObject _Badge(string pName, string pKey, string pColor) =>
        Ui.Toast(pName, width: 270, Ui.Label("Text", pKey, size: 36).Tinted(pColor))
            .At(0, cBadgeY).Inactive().Animated(UiMovement.DropIn().After(.3f)).Object;

    /// <summary>The opponent's slots hold accessory IDs, since only the owner can look up a serial.</summary>
    private static MenuCharacterAccessoryPanel _Accessories(bool pIsMine)
    {
        const float spacing = 96;
        // Created before the slots, because each slot's click handler is bound to it. The offset
        // is mirrored, 90 to the right on the own panel and 90 to the left on the opponent's.
        var tooltips = new AccItemTooltipController
        {
            vShowActionButton = false,
            vFixedPosition = true,
            vTooltipPosOffset = new(pIsMine ? 90 : -90, 200, 0),
        };
        var slots = MenuCharacterAccessoryPanel.cSlots
            .Select(part => AccessoryTemplates.SlotButton(part, tooltips.OnClickAccParts))
            .ToArray();
        // The first three slots land at x -96, 0 and 96, so the row is centred for three; another
        // number of slots needs another offset than 1.
        for (int i = 0; i < slots.Length; i++)
            slots[i].At((i - 1) * spacing, 0).vUseAccSerial = pIsMine;

        // The animator and the panel component share this object, since MatchingUserInfo gets the
        // animator through vAccPanel.Object.
        var root = Ui.Group("Accessories", slots);
        root.Add(tooltips);
        root.Add(new Animator(MatchingClips.Accessories));
        return root.Add(new MenuCharacterAccessoryPanel { vCharAccButtons = slots, vTooltips = tooltips });
    }
}
