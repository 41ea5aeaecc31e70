/*
 * Tests what depends on the date by sending one player's requests while Server.Skip moves the
 * backend's clock forwards or back. Skipping changes only the time; the account enters its new day
 * at the next login, so most tests skip, log in and then claim. Where play would be needed,
 * Server.Change or Grant edits the account directly, and payments are measured against StartGold
 * and StartDiamonds. Zone offsets are minutes east of UTC.
 */
using System.Text.Json.Nodes;
using Climbrace.Backend.Accounts;
using Climbrace.Kit;
using static Climbrace.Rules.Data.VuzaQuestSpec;
using static Climbrace.Rules.Protocol.ERRCODE;

namespace Climbrace.Backend.Tests.Requests;

/// <summary>What happens by the day: the new day itself, attendance, quests and leagues.</summary>
public class CalendarTests : RequestTests
{
    [Fact]
    public void ADayBeginsAtLocalMidnightAndIsStartedByALogin()
    {
        Ann.Grant(trained: 1);
        Ann.LogIn(zoneOffset: 540);
        // At UTC+9 midnight falls at 15:00 UTC. The clock starts at about 01:00 UTC, so 13.9 hours
        // end just before midnight and the further .2 just after it.
        Server.Skip(hours: 13.9);
        Assert.False((bool)Ann.Do("userinfo").At("past_day"));

        Server.Skip(hours: .2);
        Assert.True((bool)Ann.Do("userinfo").At("past_day"));
        // past_day only tells the client that a login is due. The login performs the reset, after
        // which the flag is false again.
        Assert.True((bool)Ann.LogIn(zoneOffset: 540).At("quests.reset"));
        Assert.False((bool)Ann.Do("userinfo").At("past_day"));
    }

    [Fact]
    public void ChangingTheZoneBackAndForthBringsNoExtraDay()
    {
        Ann.Grant(trained: 1);
        Server.Skip(hours: 10);
        // 840 minutes, UTC+14, is the largest offset accepted; one minute more is refused.
        Assert.Equal(INVALID_USERINFO, Ann.LogIn(zoneOffset: 841).Code);
        Ann.LogIn(zoneOffset: 840);
        Ann.Do("receiveDailyReward", Day(1));

        // It is about 11:00 UTC on 2 March: already 3 March at +840, still 1 March at -840. Day 1
        // was claimed on the later date, so neither login may open day 2.
        foreach (int zoneOffset in new[] { -840, 840 })
        {
            var login = Ann.LogIn(zoneOffset);
            Assert.False((bool)login.At("quests.reset"));
            AssertRefused(CANNOT_FIND_DAILY_RESET, "receiveDailyReward", Day(2));
            var received = DateTimeOffset.Parse(login.Text("dailyReward.list.0.recv_date")).UtcDateTime;
            // Repeats the client's own comparison: it offers the next reward once the local date
            // of recv_date lies before today's. The server has to send a date that keeps the
            // client in step with its refusal.
            Assert.True(
                received.AddMinutes(zoneOffset).Date >= Server.Servers.Services.Calendar.Now.AddMinutes(zoneOffset).Date,
                "the client offers the next day");
        }
    }

    [Fact]
    public void AJourneyEastBringsTheNextDayToServerAndClient()
    {
        const int zoneOffset = 840;
        Ann.Grant(trained: 1);
        Server.Skip(hours: 10); // the next day has begun in the east
        Ann.LogIn(zoneOffset: 0);
        Ann.Do("receiveDailyReward", Day(1));

        // No time passes between the two logins. At about 11:00 UTC the move from offset 0 to 840
        // alone turns 2 March into 3 March, so day 2 is due at once.
        var login = Ann.LogIn(zoneOffset);
        var received = DateTimeOffset.Parse(login.Text("dailyReward.list.0.recv_date")).UtcDateTime;
        Assert.True(
            received.AddMinutes(zoneOffset).Date < Server.Servers.Services.Calendar.Now.AddMinutes(zoneOffset).Date,
            "the client does not offer the next day");
        Ann.Do("receiveDailyReward", Day(2));
    }

    [Theory]
    [InlineData(0, 840)]
    [InlineData(840, -600)]
    public void AfterAJourneyTheLeaguesPeriodBeginsAtTheLastMidnightInTheNewZone(int oldZoneOffset, int newZoneOffset)
    {
        Ann.LogIn(oldZoneOffset);
        Server.Skip(hours: 10); // the next day has begun in the east
        Ann.Do("userinfo"); // a client that was suspended on the way asks first whether it has to log in

        // Both rows lead to the same instant: 10:00 UTC is midnight at UTC+14 and also at UTC-10,
        // and the clock stands about an hour later.
        Assert.Equal("2026-03-02T10:00:00.000Z", Ann.LogIn(newZoneOffset).Text("competition.time.started"));
    }

    [Fact]
    public void AServerClockThatWasYearsAheadStopsNothing()
    {
        // Three years in hours, 26,280. Dates saved while the clock was wrong lie far in the
        // future once it is set back, and must not block the rewards of the next true day.
        const int wrong = 3 * 365 * 24;
        Ann.Grant(trained: 1);
        Server.Skip(hours: wrong);
        Ann.LogIn();
        TakeRewards(day: 1, "reqstartboxreward");
        Server.Skip(hours: -wrong);
        Ann.LogIn();

        Server.Skip(hours: 24);

        Assert.True((bool)Ann.LogIn().At("quests.reset"));
        TakeRewards(day: 2, "getboxreward");

        // Claims one of each daily reward. The box request is a parameter because the first box is
        // claimed by a different request than the later ones.
        void TakeRewards(int day, string boxRequest)
        {
            Ann.Do("receiveDailyReward", Day(day));
            Ann.Do("buyShopItem", ShopEntry.All.First(entry => entry.IsFreeGold).PurchaseForm());
            Ann.Do("getfreechargereward", new { free_reward_type = (int)FreeRewardKind.Box, delta_value = 0 });
            Ann.Do(boxRequest, new { line_id = 0 });
        }
    }

    [Fact]
    public void ACalendarThatAWrongClockStartedTooEarlyCanBeClaimedAtOnce()
    {
        for (int day = 1; day <= 7; day++)
        {
            Server.Skip(hours: 24);
            Ann.LogIn();
            Ann.Do("receiveDailyReward", Day(day));
        }
        // The login in this wrong future starts calendar 2. After the clock returns to the day of
        // the last claim, day 1 of that calendar can be claimed without waiting, but day 2 still
        // needs a new day.
        Server.Skip(hours: 48);
        Assert.Equal(2, Ann.LogIn().Int("dailyReward.attendanceIndex"));
        Server.Skip(hours: -48);
        Ann.LogIn();

        Ann.Do("receiveDailyReward", Day(1, calendar: 2));
        AssertRefused(CANNOT_FIND_DAILY_RESET, "receiveDailyReward", Day(2, calendar: 2));
    }

    /// <summary>
    /// Six days earn nothing and give flag -1. 400 days also exceed the 7-day step, yet pay only
    /// their own 30 diamonds and not the 3000 gold as well.
    /// </summary>
    [Theory]
    [InlineData(6, -1, StartGold, StartDiamonds)]
    [InlineData(7, 0, StartGold + 3000, StartDiamonds)]
    [InlineData(400, 2, StartGold, StartDiamonds + 30)]
    public void AReturningPlayerIsPaidOnceForTheLongestAbsencePassed(int days, int flag, int gold, int diamonds)
    {
        Server.Skip(hours: days * 24);

        Assert.Equal(flag, Ann.LogIn().Int("sleep_user_flag"));
        // The login above has ended the absence, so a second one must not pay again.
        Assert.Equal(-1, Ann.LogIn().Int("sleep_user_flag"));
        Assert.Equal((gold, diamonds), Balances());
    }

    [Fact]
    public void AttendancePaysOneDayAtATimeAndThenStartsANewCalendar()
    {
        for (int day = 1; day <= 7; day++)
        {
            Ann.Do("receiveDailyReward", Day(day));
            AssertRefused(CANNOT_FIND_DAILY_RESET, "receiveDailyReward", Day(day + 1));
            // Two days pass between claims, which shows that a missed day delays the calendar but
            // does not use up a reward.
            Server.Skip(hours: 48);
            Ann.LogIn();
        }

        Assert.Equal(StartDiamonds + 37, Balances().Diamonds);
        Assert.Equal(2, Ann.LogIn().Int("dailyReward.attendanceIndex"));
        // A claim names its calendar as well as its day, so day 1 of the finished calendar stays
        // refused while day 1 of the new one is open.
        AssertRefused(CANNOT_FIND_DAILY_RESET, "receiveDailyReward", Day(1));
        Ann.Do("receiveDailyReward", Day(1, calendar: 2));
    }

    [Fact]
    public void ClaimingTheThreeDailyQuestsCompletesTheFourthAndANewDayResetsThem()
    {
        AssertRefused(CANNOT_UPDATE_QUEST, "getquestreward", Quests(20_000));
        Server.Change(Ann, account =>
        {
            account.Quests.Count(QuestType.Win, 5);
            account.Quests.Count(QuestType.WinningStreak, 4);
            // The height total is set to the largest int, so the quests must also cope with a
            // counter at its limit.
            account.Quests.Count(QuestType.AccumHeight, int.MaxValue);
        });
        // Naming a quest twice refuses the whole request. The balances checked below show that
        // nothing was paid for it.
        AssertRefused(CANNOT_UPDATE_QUEST, "getquestreward", Quests(20_000, 20_000));

        var reply = Ann.Do("getquestreward", Quests(20_000, 20_001, 20_002));
        Assert.Equal(
            (1000, 3, 1), (reply.Int("rewardgold"), reply.Int("rewarddiamond"), Quest(reply, 20_003).Int("complete")));
        Ann.Do("getquestreward", Quests(20_003));
        // The first three quests gave 3 diamonds, so the fourth accounts for the other 8.
        Assert.Equal((StartGold + 1000, StartDiamonds + 11), Balances());

        Server.Skip(hours: 24);
        var tomorrow = Ann.LogIn().At("quests");
        Assert.Equal((0, 0), (Quest(tomorrow, 20_002).Int("optional_data"), Quest(tomorrow, 20_002).Int("reward")));
        // The new day clears only the daily quests; this one keeps its completion.
        Assert.Equal(1, Quest(tomorrow, 30_201).Int("complete"));
    }

    [Fact]
    public void AMainQuestCountsOnlyItsMapAndBeginsAgain()
    {
        // Wins on map 3 count for quest 10,003 but leave 10,002 unfinished. Claiming sets the
        // quest back to zero, so that it can be earned again.
        Server.Change(Ann, account => account.Quests.Count(QuestType.Win, 5, map: 3));
        AssertRefused(CANNOT_UPDATE_QUEST, "getquestreward", Quests(10_002));

        var quest = Quest(Ann.Do("getquestreward", Quests(10_003)), 10_003);

        Assert.Equal((0, 0, 0), (quest.Int("current_count"), quest.Int("complete"), quest.Int("reward")));
        Assert.Equal(StartGold + 125, Balances().Gold);
    }

    [Fact]
    public void ALeagueGroupKeepsItsSixMembersAndItsAnnouncedRisesComeTrue()
    {
        var board = Ann.Do("getCompetition").At("list");
        string[] members = [.. Heights(board).Keys];
        Assert.Equal(6, members.Length);
        Assert.Contains(Ann.Id, members);

        // The board announces who rises next, to what height and when. Each round goes to that
        // moment and compares; the loop ends when no further rise is announced.
        while (board["next_push_info"] is { } rise)
        {
            var wait = board.At("next_push_time").GetValue<DateTime>() - Server.Servers.Services.Calendar.Now;
            // The extra .001 hours, 3.6 seconds, puts the clock safely past the announced time.
            // The restart then shows that members and heights do not depend on the server's
            // memory.
            Server.Skip(wait.TotalHours + .001);
            Server.Restart();
            board = Ann.Do("getCompetition").At("list");
            Assert.Equal(members, Heights(board).Keys);
            Assert.Equal(rise.Int("height"), Heights(board)[rise.Text("id")]);
        }
        Assert.Equal(10, board.Int("current_reverse_times"));

        static Dictionary<string, int> Heights(JsonNode board) =>
            board.Items("ranking_list").ToDictionary(user => user.Text("userInfo.ID"), user => user.Int("height"));
    }

    /// <summary>
    /// Rank 1 moves up a grade, rank 4 stays and rank 6 moves down, but grade 7 does not rise
    /// further and grade 1 does not fall. Only the rows with rank 1 carry a prize.
    /// </summary>
    [Theory]
    [InlineData(2, 9999, 1, 3, 20)]
    [InlineData(7, 9999, 1, 7, 200)]
    [InlineData(2, 212, 4, 2, 0)]
    [InlineData(2, 1, 6, 1, 0)]
    [InlineData(1, 1, 6, 1, 0)]
    public void ALeagueResultWaitsUntilItIsClaimed(int grade, int height, int rank, int nextGrade, int prize)
    {
        Server.Change(Ann, account =>
        {
            account.League.Grade = grade;
            account.League.Entries = 1;
            account.League.BestHeight = height;
        });
        Server.Skip(hours: 24);
        Ann.LogIn();
        // Three more days go by without a login, and the unclaimed result has to outlast them.
        Server.Skip(hours: 72);

        var info = Ann.Do("getCompetition").At("info");
        Assert.Equal(
            (nextGrade, grade, rank), (info.Int("current_grade"), info.Int("last_grade"), info.Int("last_ranking")));
        // The list must agree with the rank: for rank 4 with height 212, exactly three members
        // stand higher.
        Assert.Equal(rank - 1, info.Items("last_ranking_list").Count(user => user.Int("height") > height));
        Assert.Equal(0, info.Int("last_received_reward"));

        Assert.Equal(prize, Ann.Do("receiveLastRankReward").Int("adddiamond"));
        // A second claim is accepted but adds nothing, so the total still contains the prize only
        // once.
        Assert.Equal(StartDiamonds + prize, Ann.Do("receiveLastRankReward").Int("diamond"));
        Assert.Equal(1, Ann.Do("getCompetition").Int("info.last_received_reward"));
    }

    private static object Day(int day, int calendar = 1) => new { type = calendar, day_count = day };

    private static object Quests(params int[] quests) => new { quests };

    /// <summary>
    /// Single makes a quest that is missing or listed twice fail the test here.
    /// </summary>
    private static JsonNode Quest(JsonNode reply, int id) =>
        reply.Items("list").Single(quest => quest.Int("quest_id") == id);
}
