/*
 * Plays the quest, attendance and achievement popups through simulated taps against a test server,
 * then compares what the client shows with what the server holds. A typical test prepares the
 * account, opens the lobby up to the popup it needs, taps, lets the traffic settle and ends with
 * AssertBalancesMatchServer, so a reward booked on one side only is caught. Request names the call
 * that the wire counts or disturbs, and Claim names the button behind it. Account changes go in
 * before the lobby opens; a later change on the server has to be fetched by the client.
 */
using Climbrace.Backend.Accounts;
using Climbrace.Game.Matching;
using Climbrace.Game.Social;
using Climbrace.Rules.Protocol;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Online.Tests;

/// <summary>Daily quests, achievements and their notices.</summary>
public sealed class QuestTests : RewardTest
{
    private const string Request = "getquestreward";
    private const string Claim = "Quest_Popup/Claim";

    [Fact]
    public void AWeekOfAttendanceAndDailyQuests()
    {
        // One entry per attendance day in diamonds, which are added to the 11 diamonds from that
        // day's quests.
        int[] attendanceRewards = [3, 3, 5, 3, 3, 5, 15];
        Client.StartInLobby(account => account.WithAttendanceDays(0));
        foreach (var (day, reward) in attendanceRewards.Index())
        {
            Client.DismissLobbyPopups(until: "Popup_AttendanceExtend");
            // Taken before the attendance claim, so the sum below covers both that reward and the
            // four quest claims.
            var (gold, diamonds) = (User.aGold, User.aCash);
            Driver.Tap("Popup_AttendanceExtend/Claim");
            Driver.Tap("Popup_AttendanceExtend/Ok");
            Driver.Tap("Quest_Popup/Ok");
            Client.DismissLobbyPopups();

            Client.ChangeAccount(account => account.WithDailyGoalsReached());
            // ChangeAccount alters the account behind the client's back, so the quest list is
            // requested again and handed to the user before the popup opens.
            User.OnRecvQuestListData(Client.Ask((network, callback) => network.Request_QuestList(callback)).Reply);
            Driver.Tap("LobbyButtons/Quest");
            for (int round = 0; round < 4; round++)
                Driver.Tap(Claim);
            Driver.WaitFor("Daily_Quest_Popup_RemainTime_Next");
            Driver.Tap("Quest_Popup/Ok");

            // The four rounds pay 400 and 600 gold plus 3 and 8 diamonds. On the first day that
            // makes 1,000 gold and 3 + 3 + 8 = 14 diamonds, on the seventh 15 + 3 + 8 = 26.
            Assert.Equal((gold + 400 + 600, diamonds + reward + 3 + 8), (User.aGold, User.aCash));
            AssertBalancesMatchServer();
            // The attendance button stays for days 0 to 5 and is gone once the seventh reward is
            // claimed.
            Assert.Equal(day < 6, Lobby.vContents.vButtonAttendance.Active);
            ComeBackAfter(TimeSpan.FromDays(1));
        }

        Client.DismissLobbyPopups(until: "Popup_AttendanceExtend");
        Driver.WaitFor("Test_0/Today");
    }

    [Fact]
    public void AWinOpensItsQuestInTheMatchingSceneAndIsThenAnnounced()
    {
        Client.EnterLobby(account =>
        {
            // Nine plays leave achievement 30101 one short of its ten, so the match below
            // completes it. The win is counted after StartNewDay so that it belongs to the new
            // day, and the fixed seed keeps that day repeatable.
            account.Quests.Count(QuestType.Play, amount: 9);
            account.StartNewDay(new Random(1));
            account.Quests.Count(QuestType.Win);
        });
        Client.RaceStyle = RaceStyle.Skilled;
        Client.StartSearch();
        Client.WaitFor(MatchingMgr.MatchingState.Rematch);

        Driver.Tap(Claim);
        Driver.Tap("Quest_Popup/Ok");
        Driver.Tap("QuestNotice/Card");
        Driver.Tap("30101/Claim");
        Driver.Tap("Popup_Achievement/Close");
        Client.LeaveMatching();

        // One request comes from the quest popup and one from achievement 30101, which was reached
        // through the notice card.
        Assert.Equal(2, Client.Wire.Count(Request));
        AssertBalancesMatchServer();
    }

    /// <summary>
    /// A null button stands for the back key. With 0 seconds the popup is closed right after the
    /// double tap, with 0.5 a little later.
    /// </summary>
    [Theory]
    [InlineData(0.5, "Quest_Popup/Close")]
    [InlineData(0, null)]
    public void ClosingDuringAClaimLosesNothingAndTheNextRoundCanBeClaimed(double secondsAfterTap, string? button)
    {
        OpenDailyQuests(account => account.WithDailyGoalsReached());

        Driver.DoubleTap(Claim);
        Driver.Wait(secondsAfterTap);
        TapOrPressBack(button);
        Client.DismissLobbyPopups();
        // Waits for the claim under way to finish, since balances compared earlier could differ
        // merely because a reply is still travelling.
        Client.Settle();
        AssertBalancesMatchServer();
        Driver.Tap("LobbyButtons/Quest");
        Driver.WaitFor("Qn_20001");
        Driver.Tap(Claim);

        Driver.WaitFor("Qn_20002");
        // The double tap sent a single request and the later claim sent the other; a third would
        // mean that the second tap got through.
        Assert.Equal(2, Client.Wire.Count(Request));
        AssertBalancesMatchServer();
    }

    [Fact]
    public void ARefusedClaimCanBeRepeatedAndALostReplyPaysOnce()
    {
        OpenDailyQuests(account => account.WithDailyGoalsReached());
        int gold = User.aGold;
        // The faults are used up in order: the first claim is refused, and the second loses its
        // reply. Only the second pays, so gold rises by 400 once and the popup moves on to
        // Qn_20001.
        Client.Wire.Next(Request, Fault.Refuse((int)ERRCODE.CANNOT_UPDATE_QUEST));
        Client.Wire.Next(Request, Fault.LoseReply);

        Driver.Tap(Claim);
        Driver.Tap(Claim);
        Client.Settle();

        Driver.WaitFor("Qn_20001");
        Assert.Equal(gold + 400, User.aGold);
        AssertBalancesMatchServer();
    }

    [Fact]
    public void MarkersDescribeTheirRoundAndTheTimerStopsAtMidnight()
    {
        OpenDailyQuests();
        Driver.Wait(.5);
        Assert.StartsWith("14:59:", Driver.TextOf("Quest_Popup/Timer"));

        Driver.Tap("Round1");
        Driver.Wait(.3);
        Assert.Matches("^To win in a row: .*4 races.* 600$", Driver.TextOf("Tooltip"));
        Driver.Tap(new Vector2(360, 200));
        Driver.Tap("Round3");
        Driver.Wait(.3);
        Assert.Equal("Finish all three quests of the day. 8", Driver.TextOf("Tooltip"));
        Driver.Tap(new Vector2(360, 200));

        // Just under 15 hours are left, so 16 hours pass midnight and show that the timer stops at
        // zero instead of going negative.
        World.Skip(TimeSpan.FromHours(16));
        Driver.WaitFor("00:00:00");
    }

    [Fact]
    public void AClaimedAchievementLocksThePopupAndThenShowsItsNextStep()
    {
        Client.EnterLobby(account =>
        {
            // Ten plays and five opened boxes complete the first step of two achievements, so one
            // can still be claimed after the other is paid.
            account.Quests.Count(QuestType.Play, amount: 10);
            account.Quests.Count(QuestType.OPEN_BOX_REWARD, amount: 5);
        });
        Driver.Tap("LobbyButtons/Achievement");
        var popup = Scenes.FindOfType<AchievementPopup>()!;
        Assert.Equal(["Tireless I", "Treasure Hunter I"], Titles().Take(2));
        int diamonds = User.aCash;

        Driver.DoubleTap("30101/Claim");
        Driver.WaitFor("30101/Stamp");
        // The back key must be ignored while the claim is shown: the same popup object is read
        // again below.
        Driver.PressBack();
        Assert.DoesNotContain(popup.aAchievmentLists, row => row.vButtonGetReward.Enabled);
        Driver.WaitFor("Tireless II");

        Assert.Equal(["Treasure Hunter I", "Tireless II"], Titles().Take(2));
        Assert.True(popup.aAchievmentLists[0].vButtonGetReward.Enabled);
        Assert.Equal(diamonds + 3, User.aCash);
        AssertBalancesMatchServer();
        Driver.PressBack();
        AssertLobbyResponds();

        // Reads the rows anew at each call, which is why it can be used both before and after the
        // list is sorted again.
        IEnumerable<string> Titles() => popup.aAchievmentLists.Select(row => $"{row.vTitle!.Value}");
    }

    [Fact]
    public void NoticesWaitForTheChainThenFollowEachOtherAndOpenTheAchievements()
    {
        OpenDailyQuests();
        foreach (int[] ids in (int[][])[[], [30101, 30102], [30103]])
            Client.Manager.vGameAlarm.RecvAlarm(
                QuestNoticeAlarm.NewInstance([.. ids.Select(id => VuzaQuestSpecTable.get.GetSpec(id)!)]));
        Driver.Wait(1);
        Assert.Null(Scenes.Find("QuestNotice/Card"));

        Client.DismissLobbyPopups();
        Driver.WaitFor("Tireless I");
        // Still visible after 3 seconds and replaced within one more, so a notice lasts between
        // about 3 and 4 seconds.
        Driver.Wait(3);
        Assert.True(Driver.IsVisible("Tireless I"));
        Driver.WaitFor("Tireless II", timeoutSeconds: 1);
        Driver.WaitFor("Tireless III");
        Driver.DoubleTap("QuestNotice/Card");

        // A double tap on the card must open the achievements once, not stack two popups.
        Assert.Equal(1, PopUpManager.main!.aStackCount);
        Assert.NotNull(Scenes.FindOfType<AchievementPopup>());
    }

    /// <summary>
    /// Applies the optional account change before the lobby starts, then dismisses popups until the
    /// daily quests are in front.
    /// </summary>
    private void OpenDailyQuests(Action<Account>? prepare = null)
    {
        Client.StartInLobby(prepare);
        Client.DismissLobbyPopups(until: "Quest_Popup");
    }
}
