using Climbrace.Game.App;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.ServerClient;

public static class NetworkTemplates
{
    // Invisible at first, so that fast replies do not flicker, and for longer than one slow frame can count.
    private static readonly Clip cAppear = new("Appear")
    {
        { At,            0, .5, .7 },
        { Show("Veil"),  0,  1,  1 },
        { Alpha("Veil"), 0,  0,  1 },
    };

    private static readonly Clip cSpin = new("Spin", loop: true) { { At, 0, 1 }, { Rotate("", Ease.Linear), 0, -360 } };

    public static GameHttpNetwork HttpNetwork(GameManager pManager)
    {
        var connector = new SceneObject("HttpConnector").With(new HttpConnector());
        return new SceneObject("GameHttpNetwork", connector)
            .With(new GameHttpNetwork { vManager = pManager, vHttpConnector = connector });
    }

    /// <summary>The busy circle and the error boxes of requests. Place it under the topmost canvas.</summary>
    public static NetworkStatus NetworkStatus() =>
        Ui.Group("NetworkStatus").With(new NetworkStatus { vLoadingCircle = Templates.Of(LoadingCircle) });

    public static LoadingCirclePopup LoadingCircle()
    {
        var popup = new LoadingCirclePopup();

        // The touch area blocks taps from the first frame on: a double tap must not send a second purchase.
        return Ui.TouchArea("LoadingCircle", 0, 0,
                Ui.Group("Veil",
                        Ui.Image("Shade", "Common/shade").Tinted(Theme.White, alpha: .5f).Stretch(-40, -40, -40, -40),
                        Ui.Image("Panel", "Common/panel", 200, 200).Tinted(Theme.White, alpha: .85f),
                        popup.vCircleAnim = Ui.Image("Circle", "Common/spinner").With(_PlayInRealTime(cSpin)))
                    .Stretch().Inactive().With(new CanvasGroup()))
            .Stretch().With(_PlayInRealTime(cAppear)).With(popup);
    }

    private static Animator _PlayInRealTime(Clip pClip) => new(new() { { pClip.Name, pClip } }) { UsesUnscaledTime = true };
}
