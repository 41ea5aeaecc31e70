/*
 * Builds the view of a match's verdict and stores its parts in MatchingMgr, in its chest control
 * and in the two result rows. The ribbons, both kinds of rays and the crown start inactive, and
 * the Verdict animator on the root switches on those that fit the result. The model, the rows and
 * the gold need no trigger, as their own delayed movements bring them in.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Matching;

// The verdict: the ribbon comes first, then the pose, the rows and the gold.
internal static partial class MatchingTemplates
{
    private static SceneObject _GameEndView(MatchingMgr pMatching)
    {
        var coins = FxBuilder.Emitter("GoldBurst/coin 0 1 2", new()
        {
            Burst = 14,
            Lifetime = 1.1f,
            Spread = 170,
            FlyDistance = 380,
            ThrowHeight = 150,
            Spin = 240,
            UsesRandomTile = true,
        });
        // The animator goes on the outer group, because the inner one stays inactive until the
        // "Burst" clip shows it.
        var burst = Ui.Group("CoinBurst", Ui.Group("Coins", coins).Inactive()).At(0, -200);
        // The chest's control checks this link when it is created, although the burst is part of
        // this view. The control itself must already be assigned to pMatching.
        pMatching.vMatchBoxControl.CoinBravoAnimator = burst.Add(new Animator(MatchingClips.CoinBurst));
        pMatching.vGoldValue = Ui.Text("Amount", size: 68);
        // Created before the view, since _ResultRow fills the rows while the tree is being built.
        // Index 0 is the upper row, which carries the crown.
        pMatching.vArrPlayerInfo = [new(), new()];
        var crown = Ui.Image("Crown", "RankingIcons/crown_1", width: 56, height: 56).Rotated(12).At(-244, 56).Inactive();

        // The delays set the order: the model lands at .25, the first row slides in at .35, the
        // second at .55, the gold drops at .65, and the crown follows 1.2 after it is shown. The
        // squash of the model and of the gold must start as each lands, so change those delays
        // together with the falls.
        var view = Ui.Group("GameEnd",
            pMatching.vBGInner = Ui.Solid("Background", Theme.MenuBackground).Stretch().Touchable(),
            Ui.Rays("Rays", scale: 2.9f, alpha: .55f, sprite: "Fx/Fx_Win/rays").At(0, 170).Inactive()
                .Animated(UiMovement.FadeIn(.5f)),
            Ui.Rays("DarkRays", scale: 2.9f, sprite: "Fx/Fx_Win/rays").Tinted(Theme.MenuBackground)
                .At(0, 170).Inactive(),
            Ui.Ledge("Ledge").At(0, -80),
            burst,
            pMatching.vModelRoot = Ui.Character("Model", scale: 1.55f).At(0, -80)
                .Animated(cDropOntoLedge, UiMovement.Squash().After(.25f)),
            HudTemplates.RainCloud().At(0, 430),
            _ResultRow("Second", pMatching.vArrPlayerInfo[1])
                .At(0, -456).Animated(UiMovement.SlideIn(500, 0, .35f).After(.55f)),
            _ResultRow("First", pMatching.vArrPlayerInfo[0], crown.Animated(UiMovement.DropIn(3).After(1.2f)))
                .At(0, -328).Animated(UiMovement.SlideIn(-500, 0, .35f).After(.35f)),
            _GoldAmount("Gold", pMatching.vGoldValue, pIconSize: 100).At(0, -200)
                .Animated(UiMovement.DropIn(2.4f, .2f).After(.65f), UiMovement.Squash().After(.85f)),
            HudTemplates.Confetti().At(0, 300),
            _VerdictRibbon("Win", "Ui_Match_Win"),
            _VerdictRibbon("Draw", "Ui_Match_Draw"),
            _VerdictRibbon("Lose", "Ui_Match_Lose"));
        // The clips look their parts up by name below this root, so the names above must match
        // those in MatchingClips.Verdict.
        pMatching.vAnimUI = view.Add(new Animator(MatchingClips.Verdict));
        return view.Stretch();
    }

    /// <summary>
    /// pName is also the name by which the Verdict clips find the ribbon, while pKey selects its
    /// text.
    /// </summary>
    private static Image _VerdictRibbon(string pName, string pKey) =>
        Ui.Ribbon(pName, width: 560, Ui.Label("Text", pKey, size: 50)).Sized(560, 96)
            .Anchor(.5f, 1).At(0, -96).Inactive().Animated(UiMovement.PopIn());

    /// <summary>
    /// Fills pRow's links and attaches it to the bar it returns. Extra children are added after the
    /// row's own parts.
    /// </summary>
    private static GameEndPlayerInfo _ResultRow(
        string pName, GameEndPlayerInfo pRow, params ReadOnlySpan<INode> pChildren)
    {
        pRow.vPortrait = Face();
        pRow.vBG = Ui.Image(pName, "Common/bar", width: 608, height: 104,
        [
            Ui.Image("Outline", "Common/bar-line").Stretch(),
            Ui.Group("Portrait",
                    pRow.vPortrait.Sized(76, 76),
                    pRow.vPortraitLine = Ui.Image("Line", "Common/portrait-line", width: 88, height: 88),
                    pRow.vFlag = Ui.Icon("Flag").Sized(36, 27).At(32, -30))
                .At(-238, 0),
            pRow.vName = Ui.PlayerName("Name", size: 30, width: 270).LeftAligned().At(-170, 2),
            Ui.Image("Icon", "Common/icon-height").Scaled(.5f).At(130, 2),
            pRow.vHeight = Ui.Text("Height", size: 34).RightAligned().At(280, 2),
            .. pChildren,
        ]);
        return pRow.vBG.With(pRow);
    }
}
