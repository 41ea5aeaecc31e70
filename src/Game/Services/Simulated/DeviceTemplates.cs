/*
 * Builds the node trees for three full-cover screens: the black cover, the movie player and the
 * page notice. The factories only build. DeviceSimulator hands the cover and the movie to
 * SimulatedPanel.Open, which places them on the layer of simulated services. Movie also links the
 * nodes to the fields of the SimulatedMovie it creates, and that component checks those links when
 * it is created.
 */
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Services;

/// <summary>The screens that a phone would supply: the movie player and the web view.</summary>
public static class DeviceTemplates
{
    private const string cBlack = "#000000";

    /// <summary>
    /// The back key is ignored because only a new value of DeviceSimulator.aOrientation may take
    /// the cover away.
    /// </summary>
    public static SimulatedPanel BlackScreen() =>
        Ui.Solid("BlackScreen", cBlack).Touchable().Stretch().With(new SimulatedPanel { vIgnoreBackBtn = true });

    public static SimulatedMovie Movie(string url)
    {
        const float width = Theme.ContentWidth;
        var movie = new SimulatedMovie(url);
        var browserButton = _BrowserButton(movie.OnClickBrowser).At(0, -520);
        browserButton.Object.Active = url.StartsWith(Uri.UriSchemeHttp); // no browser opens a file of the app
        // The still starts inactive and the spinner visible, and SimulatedMovie swaps them once
        // loading ends. The mask crops the still, which grows from 744 x 322 to about 818 x 354.
        return SimulatedUi.Screen("Movie", movie, cBlack,
            SimulatedUi.Tape().Anchor(0, 1).At(164, -68),
            Ui.Title("Sim_Movie_Title").Boxed(width).At(0, 310),
            Ui.Group("Viewport",
                    movie.vImage = Ui.Icon("Still").Sized(744, 322).Inactive(),
                    movie.vSpinner = LoadingTemplates.Spinner().Object)
                .Sized(width, 316).At(0, 90).With(new Mask()),
            movie.vProgress = Ui.Gauge("Progress", width, ButtonColor.Gold).At(0, -112),
            movie.vElapsed = Ui.Text("Elapsed", size: Theme.Label).LeftAligned(120).At(-328, -158),
            Ui.Text("Length", $"0:{SimulatedMovie.cSeconds:00}", Theme.Label).Tinted(Theme.Secondary)
                .RightAligned(120).At(328, -158),
            SimulatedUi.BirdSpeech("Sim_Movie_Info").At(10, -310),
            browserButton);
    }

    /// <summary>Names a page of the backend, which only a browser can display.</summary>
    public static SimulatedPanel Page(string titleKey, string icon, string url) =>
        SimulatedUi.Panel("Page", new SimulatedPanel(), titleKey, "Sim_Page_Info", height: 720,
            SimulatedUi.Card("Card", height: 260,
                    Ui.Image("Icon", icon).Scaled(1.3f).At(0, 42),
                    Ui.PlayerName("Address", size: 22, width: 520, ServerAddress.Resolve(url)).OnLightSurface().At(0, -72))
                .At(0, -42),
            _BrowserButton(() => ServerAddress.OpenInBrowser(url)).At(0, -264));

    /// <summary>
    /// Callers set the position, as the two screens place the button at different heights.
    /// </summary>
    private static Button _BrowserButton(Action pClick) =>
        Ui.TextButton("Browser", ButtonColor.Blue, width: 460, Theme.ButtonHeight, "Ui_OpenInBrowser", pClick);
}
