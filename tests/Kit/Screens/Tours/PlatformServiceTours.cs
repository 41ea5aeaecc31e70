/*
 * Visits the screens that lead out of the game proper: support, the list of other games with its
 * film, and the achievements service. Both tours start in the lobby and go on by taps, after
 * preparing what the service will answer or show.
 */
namespace Climbrace.Kit.Screens;

/// <summary>Tours of the more-games screen, the help centre and the achievements service.</summary>
internal static class PlatformServiceTours
{
    [Tour]
    public static void MoreGames(Tour tour)
    {
        var driver = tour.Driver;
        tour.Client.EnterLobby();
        driver.Tap("TopSection/Options");
        driver.Tap("Ui_Opt_Support");
        tour.Capture("Page", IssueKind.Untranslated);
        driver.PressBack();

        // Holds the reply back so that the loading state lasts long enough to be captured; it must
        // be queued before the tap that sends the request.
        tour.Client.Wire.Next("promo/list", Fault.Delay(2));
        driver.Tap("MoreGames");
        tour.Capture("Popup_DodoRuva_New-loading");
        driver.WaitFor("Popup_DodoRuva_New/Game");
        tour.Capture("Popup_DodoRuva_New");

        driver.Tap("Game/Movie");
        driver.Wait(2.3);
        tour.Capture("Movie", IssueKind.BackgroundGap); // black on purpose
        driver.PressBack();

        driver.Tap("DodoRuvaPanel_DodoRuvas");
        tour.Capture("Popup_Common-all-games");
        driver.PressBack();
        tour.Capture("Popup_DodoRuva_New-end");
    }

    [Tour]
    public static void Trophies(Tour tour)
    {
        var driver = tour.Driver;
        tour.Client.EnterLobby();
        // The wins are reported before the shelf is opened, and the scope closes before the driver
        // takes over.
        using (tour.Client.Enter())
            tour.Client.Manager.vGameCenter.UpdateAchievementWinCount(200);

        driver.Tap("LobbyButtons/Achievement");
        driver.Tap("Popup_Achievement/Platform");
        tour.Capture("Achievements-sign-in");
        driver.Tap("AchievementSignIn/OK");
        driver.WaitFor("AchievementShelf");
        tour.Capture("Achievements");
    }
}
