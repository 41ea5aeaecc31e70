/*
 * Captures what a player can meet between launch and lobby: a failed start, the first-run story,
 * terms, login obstacles and network trouble. Each tour arranges the cause first and then starts
 * the game, because the device language, the server option and the replies queued on the client's
 * Wire are read during loading. A queued reply set too late would miss its request, and the screen
 * would not appear.
 */
using Climbrace.Game.App;
using Climbrace.Game.Services;
using Climbrace.Rules.Protocol;

namespace Climbrace.Kit.Screens;

/// <summary>Tours of the screens between launch and lobby.</summary>
internal static class StartupTours
{
    private const string WindowFile = "patch/maintenancever.txt";

    [Tour]
    public static void Launch(Tour tour)
    {
        // The server address stays unresolved, which holds the launch screen still for the first
        // capture. Failing the same task later turns it into the error screen without a second
        // launch.
        var backend = new TaskCompletionSource<Uri>();
        LaunchOptions.main = new() { aServer = backend.Task };
        tour.Client.Launch();
        tour.Capture("Launch");

        backend.SetException(new IOException());
        tour.Capture("Launch-failed");

        tour.Driver.LoadScene(ProfileInUseControl.cSceneName);
        tour.Capture("ProfileInUse");
    }

    [Tour]
    public static void FirstRun(Tour tour)
    {
        var driver = tour.Driver;
        // An Irish device counts as European, which is what brings up the GDPR popup after the
        // story.
        Device.Language = "en-IE";
        tour.Client.Launch();
        // The boards follow one another without a tap. Each is given .9 s to finish appearing, so
        // a capture that took much longer could miss the next board.
        for (int board = 1; board <= 5; board++)
        {
            driver.WaitFor($"Board{board}");
            driver.Wait(.9);
            tour.Capture($"Story-{board}");
        }

        driver.WaitFor("Popup_GDPR");
        tour.Capture("Popup_GDPR-loading");
        driver.Tap("Agree");
        // The bar keeps moving, so the picture is taken in motion once it has passed 60 percent.
        driver.WaitUntil(() => Scenes.FindOfType<LoadingControl>()!.vLoadingSlider.Value > .6f);
        tour.CaptureInMotion("Loading-progress");
        driver.WaitFor("GameTip");
        tour.Capture("GameTip");
    }

    [Tour(KoreanOnly = true)]
    public static void Terms(Tour tour)
    {
        var driver = tour.Driver;
        driver.LoadScene("Loading");
        // One tick is captured before the other is set, to show the form both incomplete and
        // complete.
        driver.Tap("Service/Tick");
        tour.Capture("Loading-terms");
        driver.Tap("Privacy/Tick");
        tour.Capture("Loading-terms-agreed");
        driver.Tap("Agree");
        tour.Capture("Loading-push-notice");
    }

    [Tour]
    public static void Obstacles(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        client.Grant(trained: true);
        // Both replies are queued before loading starts, and they are met in turn: the maintenance
        // window first, then the refused login once its popup is dismissed. The versions of 0.0.0
        // keep the update notice out of the way.
        client.Wire.Next(WindowFile, Fault.Body("2026-03-02 08:00:00,2026-03-02 10:24:32,0.0.0,0.0.0"));
        client.Wire.Next("checkprevlogin", Fault.Refuse((int)ERRCODE.SESSION_DUPLICATED));
        client.StartLoading();
        tour.Capture("Loading-maintenance");
        driver.Tap("Cancel");
        driver.WaitFor("Popup_Login_Confirm_Text");
        tour.Capture("Loading-other-device");
        driver.Tap("Ok");
        driver.WaitUntil(() => client.IsInLobby);

        client.Manager.LogOut();
        driver.WaitFor("Login/Guest");
        tour.Capture("Loading-login");

        // This window is long over, so it does not stop the player, but version 99.0.0 is higher
        // than the game's own and asks for an update.
        client.Wire.Next(WindowFile, Fault.Body("2000-01-01 00:00:00,2000-01-01 02:00:00,99.0.0,99.0.0"));
        client.Manager.RestartLoading();
        tour.Capture("Loading-update");
    }

    [Tour]
    public static void Popups(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        client.EnterLobby();
        GDPRPopup.Open(GDPRPopup.GDPR_AGREE_POPUP_TYPE.OPTION);
        tour.Capture("Popup_GDPR-option");
        driver.Tap("Option/Disagree");
        tour.Capture("Popup_GDPR-notice");
        driver.Tap("Notice/Cancel");
        GDPRPopup.Open(GDPRPopup.GDPR_AGREE_POPUP_TYPE.DROP_OUT);
        driver.Type("Phrase", "remove my acc");
        tour.Capture("Popup_GDPR-drop-out");
        driver.PressBack();

        // The request gets no answer, so the busy sign stays until the game gives up and offers a
        // retry. That takes longer than the usual wait, hence the 15 seconds below.
        client.Wire.Next("userinfo", Fault.Silence);
        client.Manager.QuitToLobby(pIsCompletedStage: false);
        tour.Capture("NetworkStatus-lobby-busy");
        driver.WaitFor("Popup_Common", timeoutSeconds: 15);
        tour.Capture("NetworkStatus-lobby-retry");
    }
}
