/*
 * Builds the popups that play after an upgrade attempt: cuts drop in one by one, then the result
 * appears. _UpgradeSuccess and _UpgradeFail each create the popup's component, and _Result stores
 * the picture in it. _CutScene adds the cuts and the shade, then attaches the component, whose
 * links are set by then. The popup starts inactive.
 */
namespace Climbrace.Game.Lobby;

public static partial class CharacterMenuTemplates
{
    private const float cCutInterval = .35f;
    /// <summary>
    /// Seconds until the result appears. Cut i starts at .35 * i, so with four cuts the last would
    /// start at 1.05, before the result.
    /// </summary>
    private const float cResultTime = 1.5f;

    private static UpgradeSuccess _UpgradeSuccess()
    {
        var scene = new UpgradeSuccess();
        var rays = Ui.Rays("Rays", scale: 1.5f, alpha: 1).At(0, 20).Animated(UiMovement.PopIn(.5f).After(cResultTime));
        // The rank icon and the percentage nearly share a place, so showing both at once would
        // overlap them.
        return _CutScene("upgradeSuccess", scene, rays, _Result(scene, "Ui_Upgrade_Success"),
            Ui.ListRow("Stat", width: 460, height: 120,
                    scene.vFactorIcon = Ui.Icon("Icon", size: 68).At(-176, 4),
                    scene.vFactorText = Ui.Text("Name").ShrinkToFit().Boxed(240, lines: 2).At(-12, 4),
                    scene.vRankIcon = Ui.Icon("Rank", size: 96).At(168, 6),
                    scene.vDelayText = Ui.Text("Percent", size: Theme.Heading).Tinted(Theme.Gold).At(164, 4))
                .At(0, -290)
                .Animated(UiMovement.SlideIn(0, -60).After(cResultTime + .2f)));
    }

    private static UpgradeFail _UpgradeFail()
    {
        var scene = new UpgradeFail();
        return _CutScene("upgradeFail", scene,
            _Result(scene, "Ui_Upgrade_Fail").Animated(UiMovement.Shake(pDistance: 20).After(cResultTime + .25f)));
    }

    private static T _CutScene<T>(string pName, T pScene, params ReadOnlySpan<INode> pResult) where T : UpgradeCharacter
    {
        pScene.vCutScene = Ui.Repeat(UpgradeCharacter.cCutSceneCount, i =>
            Ui.Icon("Cut", size: 156).At(-243 + 162 * i, 370).Animated(UiMovement.DropIn().After(i * cCutInterval)));
        // The negative insets carry the shade 40 past each edge of the screen.
        var shade = Ui.Image("Shade", "Common/shade").Touchable().Stretch(-40, -40, -40, -40)
            .Animated(UiMovement.FadeIn(.15f));
        return Ui.Group(pName, [shade, .. pResult, .. pScene.vCutScene]).Stretch().Inactive().With(pScene);
    }

    private static SceneObject _Result(UpgradeCharacter pScene, string pTitleKey) =>
        Ui.Group("Result",
                pScene.vCutResult = Ui.Icon("Picture", size: 494),
                Ui.Ribbon("Ribbon", width: 520, Ui.Title(pTitleKey)).At(0, 224))
            .At(0, 20)
            .Animated(UiMovement.PopIn().After(cResultTime));
}
