using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.Services.DodoRuvaMgr;

namespace Climbrace.Game.Services;

public static class PromotionTemplates
{
    private const float cBarHeight = 104;
    private const int cIconSlotCount = 4;

    public static DodoRuvaMgr MoreGames()
    {
        var screen = new DodoRuvaMgr { vDodoRuvaPrefab = Templates.Of(_Panel) };
        var panels = Ui.Column("Panels", spacing: 20);
        panels.Padding = new(Left: 0, Top: Theme.Margin, Right: 0, Bottom: Theme.Margin);
        screen.vTargetScroll = panels.Transform;
        var content = Ui.Group("Screen",
                _Backdrop("Background"),
                Ui.ScrollView("List", width: 0, height: 0, panels).Stretch(top: cBarHeight),
                screen.vLoadingObj = Ui.Group("Loading", _Backdrop("Cover"), LoadingTemplates.Spinner()).Stretch(),
                Ui.Image("TitleBar", "Common/top-bar", width: 728, height: 108,
                        Ui.Title("Ui_MoreGames").Boxed(480).At(0, 6),
                        Ui.BackButton(screen.OnClose).At(-304, 4))
                    .Anchor(.5f, 1).At(0, -52))
            .Stretch();
        screen.vCachControl = content.With(new DodoRuvaCachControl { gameTabs = _DefaultTabs() });
        return Ui.Modal("Popup_DodoRuva_New", screen, content);
    }

    // On very tall screens the popup layer is inset, and the backdrop must still reach the edges.
    private static INode _Backdrop(string pName) =>
        Ui.Solid(pName, Theme.MenuBackground).Touchable().Stretch(-40, -40, -40, -40);

    /// <summary>Shown when the promotion server does not answer in time.</summary>
    private static List<DodoRuvaCachControl.GameTab> _DefaultTabs()
    {
        return
        [
            Game(1, PanelType.Download),
            Game(2, PanelType.Link),
            Game(3, PanelType.CommingSoon),
            new() { panelType = PanelType.DodoRuvas, image = Ui.SpriteAt("MoreGames/all") },
        ];

        static DodoRuvaCachControl.GameTab Game(int number, PanelType type) => new()
        {
            panelType = type,
            image = Ui.SpriteAt($"MoreGames/game_{number}"),
            icon = Ui.SpriteAt($"MoreGames/icon_{number}"),
            androidLinkUrl = ServerAddress.cDefault + "pages/games",
        };
    }

    private static DodoRuvaItem _Panel()
    {
        var item = new DodoRuvaItem
        {
            gameIcons = [.. Enumerable.Range(0, cIconSlotCount).Select(_ => Ui.Icon("Icon", size: 112))],
            localizingTexts = [.. Enum.GetValues<PanelType>().Select(type => Ui.ButtonLabel($"DodoRuvaPanel_{type}"))],
        };
        return Ui.Image("Game", "Common/frame", Theme.ContentWidth, height: 372,
                item.gameImage = Ui.Icon("Image").Sized(624, 270).At(0, 42),
                item.iconRoot = Ui.Group("AllGames",
                    Ui.Row("Icons", spacing: 28, item.gameIcons).At(0, 46),
                    Button(ButtonColor.Purple, PanelType.DodoRuvas)),
                item.moviePlayBtn = Ui.RoundButton("Movie", ButtonColor.Red, "Common/icon-play", item.OnClickDodoruvaVideo)
                    .At(-234, -20),
                item.buttonRoot = Button(ButtonColor.Green, PanelType.Download, PanelType.Link, PanelType.CommingSoon))
            .AsButton(item.OnClickPanel)
            .With(item);

        Button Button(ButtonColor color, params PanelType[] types) =>
            Ui.ColorButton("Open", color, width: 360, height: 88, item.OnClickPanel,
                [.. types.Select(type => item.localizingTexts[(int)type])]).At(0, -128);
    }
}
