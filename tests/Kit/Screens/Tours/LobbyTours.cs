/*
 * Covers the lobby around its menus: notices, the quit question, options, an interrupted match and
 * the shared reward popups. Server texts and faults are set up before the step that makes the
 * client ask for them. Shell, Notices, Options, PushConsent and UnfinishedMatch reach their
 * screens mainly through the driver, as a player would. Rewards instead calls the popup classes
 * directly inside the client's scope and closes each popup before it opens the next.
 */
using Climbrace.Game.Economy;
using Climbrace.Rules.Protocol;

namespace Climbrace.Kit.Screens;

/// <summary>Tours of the lobby's shell and of the reward popups that its screens share.</summary>
internal static class LobbyTours
{
    [Tour]
    public static void Shell(Tour tour)
    {
        var driver = tour.Driver;
        // Has to be set before the client starts, since the notice is among the first things the
        // lobby shows. The text is written in English alone, which is why its capture accepts
        // untranslated text.
        tour.World.Servers.Services.Settings.Notices.Lobby["english"] =
            "Welcome, climbers!\nThis world runs on your own computer. When nobody else is online, bots keep you company."
            + "\n\nA new league starts every day at midnight and ends at 23:00.\n\nHave a good climb!";
        tour.Client.StartInLobby();
        driver.WaitFor("Popup_LobbyNotice");
        tour.Capture("Popup_LobbyNotice", IssueKind.Untranslated);
        tour.Client.DismissLobbyPopups();
        tour.Capture("BattleLobby-shell");

        driver.Tap("BottomSection/CharacterInfo");
        driver.Wait(.02);
        tour.CaptureInMotion("BattleLobby-slide");
        driver.Wait(.5);
        // The first press leaves the character page, the second, once the lobby has slid back,
        // brings up the quit question, and the third closes that question again.
        driver.PressBack();
        driver.Wait(.5);
        driver.PressBack();
        tour.Capture("Popup_Common-quit");
        driver.PressBack();

        using var scope = tour.Client.Enter();
        Scenes.Instantiate(Templates.Load(EvalPopup.cPath)!);
        tour.Capture("Popup_Eval");
    }

    [Tour]
    public static void UnfinishedMatch(Tour tour)
    {
        var client = tour.Client;
        var bob = tour.World.AddClient("bob"); // a race against a bot would end at once
        client.EnterLobby();
        bob.EnterLobby();
        client.StartSearch();
        bob.StartSearch();
        // The restart below must find a race already under way, or there would be no unfinished
        // match to wait for.
        client.WaitForRace();

        // As after a crash, but in the same process, which keeps the tour's language.
        client.Manager.RestartLoading();
        tour.Driver.WaitFor("Popup_WaitResult", timeoutSeconds: 15);
        tour.Capture("Popup_WaitResult");
    }

    [Tour]
    public static void Notices(Tour tour)
    {
        tour.World.Servers.Services.Settings.Notices.Inline["english"] = "The league ends at 23:00. Good luck!";
        tour.Client.EnterLobby();
        tour.Driver.WaitFor("SystemNotice/Notice");
        tour.Capture("SystemNotice", IssueKind.Untranslated);
        // The two notices come one after the other, so the first must leave before the banner is
        // waited for.
        tour.Driver.WaitUntilGone("SystemNotice/Notice");
        tour.Driver.WaitFor("InlineNotice/Banner");
        tour.Capture("InlineNotice", IssueKind.Untranslated);
    }

    [Tour(KoreanOnly = true)]
    public static void PushConsent(Tour tour)
    {
        tour.Client.EnterLobby();
        tour.Driver.Tap("TopSection/Options");
        tour.Driver.Tap("Push/Off");
        tour.Driver.WaitFor("Popup_PushStateInfo");
        tour.Capture("Popup_PushStateInfo");
    }

    [Tour]
    public static void Options(Tour tour)
    {
        var driver = tour.Driver;
        tour.Client.EnterLobby();
        driver.Tap("TopSection/Options");
        tour.Capture("Popup_Option");
        driver.Tap("Language/Current");
        tour.Capture("Popup_Option-language", IssueKind.Untranslated);
        driver.PressBack();

        // Tapping On first makes the Off that follows a real change, whatever the setting was
        // before.
        driver.Tap("NightPush/On");
        driver.Tap("NightPush/Off");
        tour.Capture("Popup_Option-night");
        driver.PressBack();

        driver.Tap("DeleteAccount");
        tour.Capture("Popup_Option-delete-1");
        // Backs out of the first question to show the options behind it. The second attempt goes
        // on with Ok and so reaches the second question.
        driver.PressBack();
        tour.Capture("Popup_Option-end");
        driver.Tap("DeleteAccount");
        driver.Tap("Popup_Common/Ok");
        tour.Capture("Popup_Option-delete-2");
        // Queued before the last Ok, so that the deletion request is refused and the failure
        // message appears. Without it the request would go to the server in the usual way.
        tour.Client.Wire.Next("unRegist", Fault.Refuse((int)ERRCODE.CANNOT_UPDATE_PVP_USER_LOGIN_INFO));
        driver.Tap("Popup_Common/Ok");
        tour.Capture("Popup_Option-delete-failed");
    }

    [Tour]
    public static void Rewards(Tour tour)
    {
        tour.Client.EnterLobby();
        // The popups below are created by direct calls and not by taps, so the client's scope
        // stays open until the method ends.
        using var scope = tour.Client.Enter();

        GotoShopPopup.Create();
        CaptureAndClose("Popup_GoToShop");
        // There is no Ok handler to supply, because CaptureAndClose leaves the popup with the back
        // button.
        CostPopup.CostMessageBox(Text("Popup_Immediately_Check_Title"), Text("Popup_Immediately_Check_Msg"),
            GIFT_TYPE.DIAMOND, pCostValue: 17, pOnOk: null, CostPopup.COST_BUTTON_STYLE.NORMAL);
        CaptureAndClose("Popup_Cost");
        CostPopup.CostMessageBox(Text("Popup_Immediately_Check_Title"), Text("Popup_Immediately_Check_Msg"),
            GIFT_TYPE.DIAMOND, pCostValue: 280, pOnOk: null, CostPopup.COST_BUTTON_STYLE.EXPENSIVE);
        CaptureAndClose("Popup_Cost-expensive");
        ShowReward(200, RewardPopup.REWARD_SIZE.NORMAL, UIPopupRewardImageList.GOLD).SetWatchVideoAgain(250);
        CaptureAndClose("Popup_Reward");
        // The remaining time is counted from the host's clock at this moment, which puts its end
        // six hours ahead.
        ShowReward(500, RewardPopup.REWARD_SIZE.NORMAL, UIPopupRewardImageList.GOLD)
            .SetRemainTime(HostTime.UtcNow.AddHours(6));
        CaptureAndClose("Popup_Reward-time");
        ShowReward(10, RewardPopup.REWARD_SIZE.SMALL, UIPopupRewardImageList.DIAMOND);
        CaptureAndClose("Popup_Reward_Small");

        // Counts up from 0 to the gold the user holds now; the wait of .8 seconds catches the
        // effect on its way.
        RewardEffect.ShowRewardffect(pStartCount: 0, tour.Client.User.aGold, GIFT_TYPE.GOLD);
        tour.Driver.Wait(.8);
        tour.CaptureInMotion("RewardEffect");

        // Goes back after the capture, so that the next popup is not drawn over this one.
        void CaptureAndClose(string name)
        {
            tour.Capture(name);
            tour.Driver.PressBack();
        }

        static string Text(string key) => LocalizingTable.get.GetLocalizingText(key);

        static RewardPopup ShowReward(int amount, RewardPopup.REWARD_SIZE size, UIPopupRewardImageList image) =>
            RewardPopup.ShowRewardPopup(amount, size, UIPopupState.OK, image)!;
    }
}
