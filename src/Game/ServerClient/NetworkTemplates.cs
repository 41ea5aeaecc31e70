using Climbrace.Game.App;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.ServerClient;

public static class NetworkTemplates
{
    // Invisible at first, so that fast replies do not flicker.
    private static readonly Clip cAppear = new("Appear")
    {
        { At,            0, .3,  .5 },
        { Alpha("Veil"), 0,  0,   1 },
    };

    private static readonly Clip cSpin = new("Spin", loop: true)
    {
        { At,                            0,    1 },
        { Rotate("Circle", Ease.Linear), 0, -360 },
    };

    private static readonly Controller cBusy =
        new Controller { { "Appear", cAppear } }.WithLayers(new Controller { { "Spin", cSpin } });

    public static GameHttpNetwork HttpNetwork(GameManager pManager)
    {
        var connector = new SceneObject("HttpConnector").With(new HttpConnector());
        return new SceneObject("GameHttpNetwork", connector)
            .With(new GameHttpNetwork { vManager = pManager, vHttpConnector = connector });
    }

    /// <summary>Belongs under the scene's topmost canvas.</summary>
    public static NetworkStatus NetworkStatus() =>
        Ui.Group("NetworkStatus").With(new NetworkStatus { vLoadingCircle = Templates.Of(LoadingCircle) });

    public static LoadingCirclePopup LoadingCircle()
    {
        var veil = Ui.Group("Veil",
                Ui.Image("Shade", "Common/shade").Tinted("#ffffff", alpha: .5f).Stretch(-40, -40, -40, -40),
                Ui.Group("Panel",
                    Ui.Image("Back", "Common/panel", 200, 200).Tinted("#ffffff", alpha: .85f),
                    Ui.Image("Circle", "Common/spinner")))
            .Stretch().With(new CanvasGroup { Alpha = 0 });

        // The touch area blocks taps from the first frame on: a double tap must not send a second purchase.
        var root = Ui.TouchArea("LoadingCircle", 0, 0, veil).Stretch();
        return root.With(new LoadingCirclePopup { vCircleAnim = root.With(new Animator(cBusy) { UsesUnscaledTime = true }) });
    }
}
