/*
 * Builds the league race's ranking panel, which has two alternative contents: a row about a target
 * player, and a medal for first place. Both start inactive and are stored on the panel, so the
 * panel's own code decides which one appears. The animations are attached to the parts here, and
 * one fader on the root hides both contents when the player is not racing.
 */
using Climbrace.Game.Social;

namespace Climbrace.Game.Battle;

public static partial class HudTemplates
{
    /// <summary>Takes the position of the standings in a league race.</summary>
    private static UIStageRankingPanel _LeaguePanel(StageUi_UGUI pUi)
    {
        // Unfolds the row vertically along a quarter sine, fast at first and slow at the end: the
        // height is 0 at t = 0, about .71 at t = .5 and 1 at t = 1.
        var unfold = new UiMovement(.2f, static (pose, t) => pose.Scaled(1, float.SinPi(t / 2)));
        // Made ahead of the panel because it is used twice: for the profile download and inside
        // the portrait frame.
        var face = Ui.Image("Face", "Profile/portrait_1");
        var panel = new UIStageRankingPanel
        {
            rankText = Ui.Repeat(LeagueTemplates.cGroupSize, i => Ui.SpriteAt($"RankingIcons/rank_{i + 1}")),
            vPortrait = face.With(new DownloadProfileImage()),
        };
        var root = Ui.Group("LeaguePanel",
            panel.rankPanelTargetInfo = Ui.ListRow("Target", width: 220, height: 96,
                    panel.infoPanelVfx = Ui.Image("Glow", "Common/highlight", width: 236, height: 112).At(0, 3)
                        .Animated(UiMovement.FadeOut(.6f).After(.3f)).Inactive().Object,
                    panel.targetInfoRankImg = Ui.Icon("Rank", size: 60).At(-72, 4),
                    panel.vPortraitFrame = Ui.Portrait("Portrait", face, panel.vFlag = Ui.Icon("Flag"))
                        .Scaled(.56f).At(-16, 4),
                    panel.targetInfoRankHeight =
                        Ui.Text("Height").Tinted(Theme.Gold).ShrinkToFit().RightAligned(82).At(98, 5))
                .Animated(unfold).Inactive().Object,
            _FirstPlace(panel).At(2, -50));
        root.With(new HudFader(() => pUi.aIsRacing));
        return root.Anchor(1, 1).At(-118, -62).With(panel);
    }

    private static SceneObject _FirstPlace(UIStageRankingPanel pPanel)
    {
        // Ten arms stand 36 degrees apart, so arm 3 is at 108. The petal sits 96 units along its
        // arm, which puts the petals on a circle around the medal.
        const int petalCount = 10;
        pPanel.rankFirstFlowerVfx = Ui.Group("Petals", Ui.Repeat(petalCount, i =>
                Ui.Group("Arm", Ui.Image("Petal", "Fx/Fx_Shapes/petal").Scaled(.78f).At(96, 0))
                    .Rotated(360f * i / petalCount)))
            .Animated(UiMovement.PopIn(), UiMovement.Spin(12)).Inactive();
        return pPanel.rankFirstPanel = Ui.Group("FirstPlace",
                pPanel.rankFirstPanelVfx = Ui.Rays("Rays", scale: .44f, alpha: .8f).Inactive().Object,
                pPanel.rankFirstFlowerVfx,
                Ui.Image("Wreath", "Fx/Fx_Equip/wreath").Scaled(1.43f),
                Ui.Image("Medal", "RankingIcons/rank_1", width: 92, height: 92).At(0, -5),
                Ui.Image("Crown", "RankingIcons/crown_1", width: 60, height: 60).At(0, 48)
                    .Animated(UiMovement.Hop(10).After(.4f).Every(3)))
            .Animated(UiMovement.PopIn()).Inactive();
    }
}
