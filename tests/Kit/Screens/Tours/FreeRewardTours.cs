/*
 * Drives the free-reward popup through videos, offers, cooldowns and lost service, then the social
 * login and the banner shown during a race. The tours keep no state between them: each gets its
 * own Tour and prepares the accounts, clients and network behaviour it needs. Account changes are
 * made on the way into the lobby, while failures are switched on only after the normal path has
 * been captured. WaitForPortraits holds the login capture back until the pictures are there.
 */
using Climbrace.Backend.Accounts;
using Climbrace.Game.Battle;
using Climbrace.Game.Match;
using Climbrace.Game.Matching;

namespace Climbrace.Kit.Screens;

/// <summary>Tours of the free rewards, the simulated ad and social networks, and the account conflict.</summary>
internal static class FreeRewardTours
{
    [Tour]
    public static void Ads(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        client.EnterLobby();
        client.OpenFreeRewards();
        tour.Capture("Popup_OfferWall");

        driver.Tap("Video/Go");
        driver.WaitFor("SimulatedVideo");
        driver.Wait(3.5);
        tour.Capture("RewardedVideo");
        driver.Tap("SimulatedVideo/Close");

        driver.Tap("Offers/Go");
        driver.Tap("Offer1/Complete");
        tour.Capture("OfferWall");
        driver.Tap("SimulatedOfferWall/Close");
        driver.Tap("Popup_Reward_Small/Ok");

        // Returns null for every ad event from here on, so the normal video must already be over.
        // The next tap then stays at loading until Popup_NoReward_Ads appears.
        client.AdNetwork.aEventFilter = _ => null;
        driver.Tap("Video/Go");
        driver.Wait(2);
        tour.Capture("Popup_OfferWall-loading");
        driver.WaitFor("Popup_NoReward_Ads", timeoutSeconds: 10);
        tour.Capture("CommonPopup-no-video");
        driver.Tap("Popup_Common/Ok");

        client.Manager.vHttpNetwork.SetServerStatus(false);
        driver.WaitFor("Ui_FreeCharge_Offline");
        tour.Capture("Popup_OfferWall-offline");
    }

    [Tour]
    public static void Waiting(Tour tour)
    {
        tour.Client.EnterLobby(account =>
        {
            account.FreeRewards.Claim(FreeRewardKind.Box, account.Time);
            // Claims as many videos as the table allows for a day, so a limit of 5 would give five
            // claims, for i from 0 to 4. Together with the box claim above, this leaves the popup
            // with nothing to collect yet.
            for (int i = 0; i < VuzaFreeChargeSpecTable.get.GetSpec(1)!.aTodayLimitCount; i++)
                account.FreeRewards.Claim(FreeRewardKind.Video, account.Time);
        });
        tour.Client.OpenFreeRewards();
        tour.Capture("Popup_OfferWall-cooling");
    }

    [Tour]
    public static void SocialAccount(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        // Another client signs in as Ann first and leaves, so that Ann already has an account with
        // its own gold and diamonds. Picking Ann on the main client then leads to
        // Popup_AccountChoice.
        var phone = tour.World.AddClient("mirabel");
        phone.Grant(gold: 11_450, diamonds: 290);
        phone.EnterLobby();
        phone.EnterLobbyAs("Ann");
        phone.Quit();

        client.EnterLobby();
        driver.Tap("LobbyButtons/FreeCharge");
        tour.Capture("FaceBookPopup-login");
        driver.Tap("FaceBookPopup/SignIn");
        driver.WaitFor("SimulatedLogin");
        WaitForPortraits(driver, "SimulatedLogin");
        tour.Capture("SocialLogin");

        driver.Tap("SimulatedLogin/Ann");
        driver.WaitFor("Popup_AccountChoice");
        tour.Capture("Popup_AccountChoice");
        driver.Tap("Popup_AccountChoice/Ok");
        tour.Capture("AccountCompletePopup");
        driver.Tap("AccountCompletePopup/Ok");
        driver.Wait(.5);
        client.DismissLobbyPopups();
        CommonPopup.Alert("Ui_Account_Other", static () => { }, UIPopupImageList.NONE);
        tour.Capture("Popup_Common-other-account");
        driver.PressBack();

        // The same lobby button opened the login before; now that the client has signed in, it
        // leads to sharing.
        driver.Tap("LobbyButtons/FreeCharge");
        tour.Capture("FaceBookPopup-share");
        driver.Tap("FaceBookPopup/Share");
        driver.WaitFor("SimulatedShare");
        tour.Capture("Share");
    }

    [Tour]
    public static void Banner(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        client.EnterLobby();
        client.RaceStyle = RaceStyle.Casual;
        client.StartSearch();
        client.WaitForRace();

        // The player climbs high enough to start the flame, then waits for it.
        int flameStart = GameConfig.get.GetMeterToCoord(25);
        driver.WaitUntil(() => StageProtocol.main!.aControlVuzaPlayer!.aVuzaObject.aCoordY > flameStart, 30);
        // Must come after the height check, because with the automatic player off sooner the climb
        // could stop below 25 metres.
        Scenes.FindOfType<StageAutoPlayer>()!.Enabled = false;
        driver.WaitFor("SimulatedBanner", timeoutSeconds: 40);
        // Proves that the banner came up during the race and not on a later screen.
        Assert.Equal("BattleStage", client.Scene);
        driver.Wait(.4);
        tour.CaptureInMotion("Banner-race");
        client.WaitForRaceEnd();
        client.WaitFor(MatchingMgr.MatchingState.GameEndEvent);
        driver.Wait(1);
        tour.Capture("Banner-result");
    }

    // Portraits are decoded on another thread, which the stepped clock does not wait for.
    private static void WaitForPortraits(UiDriver driver, string panel) => driver.WaitUntil(
        () => Scenes.Find(panel)!.AllInChildren<DownloadProfileImage>().TrueForAll(portrait => portrait.aIsDone),
        timeoutSeconds: 600);
}
