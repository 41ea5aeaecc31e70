/*
 * Prepares accounts with attendance, gifts and quest progress, then captures the popups that these
 * bring up. ReturningPlayer and DailyQuests start with the chain of popups shown on arrival and
 * stop at the one they need, while Achievements enters the lobby and raises its notice by hand.
 * Some states are made by changing only the client's model, so for a while it differs from the
 * server's account.
 */
using Climbrace.Game.Lobby;
using Climbrace.Game.Social;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Kit.Screens;

/// <summary>Tours of attendance, daily quests, achievements and the mailbox.</summary>
internal static class QuestTours
{
    [Tour]
    public static void ReturningPlayer(Tour tour)
    {
        var driver = tour.Driver;
        tour.Client.EnterLobby(account =>
        {
            account.WithAttendanceDays(3);
            account.Mailbox.Add("Climbrace", "Thank you for your patience!", GIFT_TYPE.GOLD, boxId: 0, count: 5000);
            account.Mailbox.Add("Climbrace", "A gift for the new season", GIFT_TYPE.DIAMOND, boxId: 0, count: 30);
            account.Mailbox.Add("Finn", "For your next climb!", GIFT_TYPE.BOX, boxId: 101, count: 1);
        });
        // The client has to leave before the week passes, so that its next start counts as a
        // return after an absence.
        tour.Client.Quit();
        tour.World.Skip(TimeSpan.FromDays(7));
        tour.Client.StartInLobby();
        tour.Client.DismissLobbyPopups(until: "Popup_AttendanceExtend");
        tour.Capture("Popup_AttendanceExtend");
        driver.Tap("Popup_AttendanceExtend/Claim");
        driver.Wait(3);
        tour.Capture("Popup_AttendanceExtend-taken");
        driver.PressBack();
        tour.Capture("Popup_SleepUserBack");
        tour.Client.DismissLobbyPopups();

        driver.Tap("LobbyButtons/MailBox");
        tour.Capture("Popup_Gift", IssueKind.Untranslated);
        driver.PressBack();
        using var scope = tour.Client.Enter();
        // Empties the client's own list by the ids 1 to 3, for the three gifts added above, so
        // that the mailbox can be shown empty without claiming them.
        tour.Client.User.OnRemoveUseGift([1, 2, 3]);
        PVPLobbyMgr.sMain!.OnClickMailBox();
        tour.Capture("Popup_Gift-empty");
    }

    [Tour]
    public static void DailyQuests(Tour tour)
    {
        var driver = tour.Driver;
        tour.Client.StartInLobby(account => account.WithDailyGoalsReached());
        tour.Client.DismissLobbyPopups(until: "Quest_Popup");
        driver.Wait(.5);
        tour.Capture("Quest_Popup");

        // Only the model shows the second round as unfinished, so that it can still be claimed afterwards.
        var streak = tour.Client.User.GetQuest(20001)!;
        (streak.aCompleted, streak.aCurrentCount) = (0, 2);
        Claim();
        driver.Tap("Round2");
        tour.Capture("Quest_Popup-running", IssueKind.TextOverlap, IssueKind.TextCovered);
        driver.PressBack();
        // Marks the quest as completed again, undoing the change above, before the popup is
        // reopened for the remaining claims.
        streak.aCompleted = 1;
        tour.Client.DismissLobbyPopups();

        driver.Tap("LobbyButtons/Quest");
        Claim();
        // With the claim made before the popup was closed this is the third, which leaves one for
        // the last two captures.
        Claim();
        tour.Capture("Quest_Popup-last");
        Claim();
        tour.Capture("Quest_Popup-all-done");

        // Waits four seconds after the tap so that the reward has run its course before the next
        // claim or capture.
        void Claim()
        {
            driver.Tap("Quest_Popup/Claim");
            driver.Wait(4);
        }
    }

    [Tour]
    public static void Achievements(Tour tour)
    {
        tour.Client.EnterLobby(account =>
        {
            account.Quests.Count(QuestType.Play, amount: 10);
            account.Quests.Count(QuestType.Win, amount: 5);
            account.Quests.Count(QuestType.AccumAchieveHeight, amount: 1824);
            account.Quests.Count(QuestType.OPEN_BOX_REWARD, amount: 2);
        });
        using var scope = tour.Client.Enter();
        tour.Driver.Wait(3); // the welcome notice leaves
        // Hands the alarm a notice built from the table's quest 30101, so the card appears without
        // that quest being finished in play.
        tour.Client.Manager.vGameAlarm.RecvAlarm(QuestNoticeAlarm.NewInstance([VuzaQuestSpecTable.get.GetSpec(30101)!]));
        tour.Driver.Wait(1.2);
        tour.Capture("QuestNotice");
        tour.Driver.Tap("QuestNotice/Card");
        tour.Driver.Wait(1);
        tour.Capture("Popup_Achievement");
    }
}
