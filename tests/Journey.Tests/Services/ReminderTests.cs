/*
 * Checks which local reminders the game schedules, when and with which text. A test moves the
 * world to a local time, prepares the account or the client's model, and usually takes the focus
 * away, which schedules the alarms; getting the focus back removes them. Events such as an
 * overtake or a finished box are therefore set up first. Describe reads the simulated alarms as
 * "id day time text", with the text reduced by NameOf to a short name from Texts.
 */
using System.Text.RegularExpressions;
using Climbrace.Game.Sdk;
using Climbrace.Game.Services;

namespace Climbrace.Journey.Tests.Services;

/// <summary>The sheet has the morning at 8:00, midday at 12:30 and the night at 22:00. Day 3 is a test's today.</summary>
public sealed class ReminderTests
{
    private static readonly DateTime Today = new(2026, 3, 3);

    /// <summary>A short name for the key of each text that the tests expect.</summary>
    private static readonly Dictionary<string, string> Texts = new()
    {
        ["gift-waits"] = "Local_Push_Dormant_User_0",
        ["return-0"] = "Local_Push_Dormant_User_Reward_0",
        ["return-1"] = "Local_Push_Dormant_User_Reward_1",
        ["return-2"] = "Local_Push_Dormant_User_Reward_2",
        ["gift"] = "Local_Push_Attendance_Reward",
        ["quests"] = "Local_Push_DailyQuest_Play",
        ["new-quests"] = "Local_Push_DailyQuest_NotPlay",
        ["box-ready"] = "Local_Push_Box_MissGetReward",
        ["box-idle"] = "Local_Push_Box_MissOpenBox",
        ["box-done"] = "Local_Push_Box_Complete",
        ["box-morning"] = "Local_Push_Morning_Box",
        ["overtaken"] = "LocalPush_Ranking_Reversal",
        ["free-entry"] = "LocalPush_FreeStart_Available",
        ["league-ends"] = "LocalPush_Ranking_NoReward",
        ["league-join"] = "LocalPush_Ranking_NotParticipating",
        ["tally"] = "LocalPush_Ranking_Tally2",
    };

    [Theory]
    [InlineData(0)]
    [InlineData(9)]
    [InlineData(-5.5)]
    public void APlayedAccountGetsItsRemindersInOrderAtLocalTimes(double zoneHours)
    {
        // The custom zone has no daylight saving rules, and the expected local times are the same
        // for each offset, including the half hour of -5.5.
        var zone = TimeZoneInfo.CreateCustomTimeZone("Test", TimeSpan.FromHours(zoneHours), "Test", "Test");
        using var world = StartAt("11:00", new() { Zone = zone });
        world.Client.EnterLobby(account =>
        {
            account.Boxes.Get(1).Start(account.Time.Now);
            // Overrides the box's own duration, so that box-done is due at 11:00 + 3 h = 14:00.
            account.Boxes.Get(1).ReadyAt = account.Time.Now.AddHours(3);
        });
        world.Client.ChangeAccount(account => account.League.Enter(account.Wallet, account.Time));
        // Logging in afresh makes the client load the box and the league entry that were changed
        // on the server.
        world.Client.Kill();
        world.Client.EnterLobby();

        Device.Focus(false);

        // The bots' rises are drawn per account and day, so the overtake has its own test.
        Assert.Equal(
        [
            "1 04 12:30 gift-waits", "2 06 12:30 gift-waits", "3 08 12:30 gift-waits",
            "701 10 12:30 return-0", "703 17 12:30 return-1", "705 02 12:30 return-2",
            "100 03 12:30 *", "300 03 14:00 box-done", "200 03 16:00 free-entry",
            "801 03 20:00 league-ends", "802 04 20:00 league-join", "841 04 10:00 tally",
        ], Describe().Select(line => Regex.Replace(line, @"^(100 \S+ \S+) .*", "$1 *")));

        Device.Focus(true);
        Assert.Empty(Describe());
    }

    // Times are "HH:mm" today or "1.HH:mm" tomorrow; null leaves that event out.
    [Theory]
    [InlineData("11:00", false, null, null, null, "100 03 12:30 gift|300 03 11:30 box-idle")]
    [InlineData("21:40", false, null, null, null, "100 04 12:30 gift")]
    [InlineData("21:40", true, null, "21:00", null, "100 04 12:30 gift|300 03 22:10 box-ready")]
    [InlineData("20:00", false, null, "1.02:00", null, "100 04 12:30 gift|400 04 08:00 box-morning")]
    [InlineData("20:00", false, null, "22:00", null, "100 04 12:30 gift|400 04 08:00 box-morning")]
    [InlineData("20:00", true, null, "1.02:00", null, "100 04 12:30 gift|300 04 02:00 box-done")]
    [InlineData("20:00", false, "22:30", "1.02:00", "23:00", "100 04 12:30 gift|400 04 08:00 overtaken")]
    [InlineData("20:00", false, null, "21:00", "23:00", "100 04 12:30 gift|300 03 21:00 box-done|400 04 08:00 free-entry")]
    [InlineData("21:50", true, "22:30", null, "23:00",
        "100 04 12:30 gift|830 03 22:30 overtaken|300 03 22:20 box-idle|820 03 23:00 free-entry")]
    [InlineData("11:00", false, "12:00", null, "15:00", "100 03 12:30 overtaken|200 03 16:00 overtaken|300 03 11:30 box-idle")]
    [InlineData("11:00", false, "17:00", null, "15:00", "100 03 12:30 gift|300 03 11:30 box-idle|200 03 16:00 free-entry")]
    public void BoxAndLeagueRemindersShareTheSlotsAndRespectTheNight(
        string now, bool allowsNight, string? overtake, string? boxEnd, string? freeEntry, string expected)
    {
        using var world = StartAt(now);
        if (boxEnd is not null)
        {
            world.Client.ChangeAccount(account =>
            {
                account.Boxes.Get(0).Index = 2; // the first that takes six hours
                account.Boxes.Get(0).Start(account.Time.Now);
                // The end may lie before now: 21:00 at a login at 21:40 gives a finished box that
                // still holds its reward, hence box-ready at 22:10.
                account.Boxes.Get(0).ReadyAt = At(boxEnd);
            });
        }
        var reminders = LogIn(world);
        var user = world.Client.User;
        reminders.aIsNightPush = allowsNight;
        reminders.aIsRankingPush = freeEntry is not null;
        // Works back from the wanted moment: try time plus the cooldown from the config gives
        // exactly freeEntry. Without one, now is used and ranking reminders are off.
        user.aCompetitionInfo!.SetTryTime(At(freeEntry ?? now).AddHours(-GameConfig.get.aRankingEntranceCoolTimeHour));
        AnnounceOvertake(world, overtake);

        Device.Focus(false);

        // With night reminders off, a box end, overtake or free entry at night becomes one
        // reminder at 08:00, and the overtake wins when several compete; 22:00 already counts as
        // night. The idle-box reminder, due 30 minutes after leaving, is left out instead. An
        // overtake at 12:00 fills both the 12:30 and the 16:00 slot, but one at 17:00 comes too
        // late for either.
        Assert.Equal(expected.Split('|'), Describe(100, 200, 300, 400, 820, 830));
    }

    [Theory]
    [InlineData("12:29", "100 03 12:30 quests")]
    [InlineData("12:30", "100 04 12:30 new-quests")]
    public void AfterTodaysAttendanceTheMiddayReminderIsAboutQuests(string now, string expected)
    {
        using var world = StartAt(now);
        world.Client.ChangeAccount(account => account.Attendance.Claim(account.Attendance.Index, day: 1, account.Time));
        LogIn(world);
        AnnounceOvertake(world, time: null);

        Device.Focus(false);

        // At 12:29 today's slot is still ahead. At 12:30 it has passed, so the reminder moves to
        // tomorrow and speaks of new quests.
        Assert.Equal([expected], Describe(100));
    }

    [Fact]
    public void NothingIsScheduledBeforeTheLobby()
    {
        using var world = StartAt("11:00");
        world.Client.LogIn();

        Device.Focus(false);

        Assert.Empty(Describe());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADueReminderIsShownOnceWhileTheGameIsInTheBackground(bool isMinimised)
    {
        using var world = StartAt("11:00");
        world.Client.EnterLobby();
        Device.Focus(false);
        // The idle-box reminder is due at 11:30, so 31 minutes take the clock just past it.
        world.Skip(TimeSpan.FromMinutes(31));

        Action tick = isMinimised ? Device.RaiseIdle : () => world.Step();
        tick();
        tick();

        Assert.Equal(["notify Climbrace: Don't forget to start opening a box."], world.Client.Host.ProcessCalls);
    }

    [Fact]
    public void RemindersSurviveTheEndOfAVideoThatThePlayerHasLeft()
    {
        using var world = StartAt("11:00");
        var client = world.Client;
        client.EnterLobby();
        client.OpenFreeRewards();
        client.AdNetwork.aVideoSeconds = .5f;
        client.Driver.Tap("Video/Go");
        client.Driver.WaitFor("SimulatedVideo");

        Device.Focus(false);
        // The reward popup appears while the focus is still away; the end of the video must not be
        // taken for the player's return.
        client.Driver.WaitFor("Popup_Reward");
        Assert.NotEmpty(Describe());

        Device.Focus(true);
        Assert.Empty(Describe());
    }

    [Fact]
    public void RemindersSurviveQuittingButNotTheirTimeOrAnOptOut()
    {
        using var world = StartAt("11:00");
        world.Client.EnterLobby();
        world.Client.Quit();
        world.Skip(TimeSpan.FromHours(2));

        world.Client.EnterLobby();
        // It is 13:00 now: the reminders for 11:30 and 12:30 have expired, and entering must not
        // show them late. The one for tomorrow is still there.
        Assert.Equal(["1 04 12:30 gift-waits"], Describe(1, 100, 300));
        Assert.Empty(world.Client.Host.ProcessCalls);

        world.Client.Driver.Tap("TopSection/Options");
        world.Client.Driver.Tap("Push/Off");
        Device.Focus(false);
        Assert.Empty(Describe());
    }

    [Fact]
    public void UnequalRewardListsCostOnlyTheReminderWithoutAReward()
    {
        using var world = StartAt("11:00");
        LogIn(world);
        // The value list is now one entry short, so the third return reminder, 705, has no reward
        // to name and is left out, while the others stay.
        GameConfig.get.aSleepUserRewardValue.RemoveAt(2);

        Device.Focus(false);

        Assert.Equal(["703 17 12:30 return-1", "801 03 20:00 league-join"], Describe(703, 705, 801));
    }

    [Fact]
    public void EveryLanguageFormatsEveryReminder()
    {
        using var world = StartAt("11:00");
        var reminders = LogIn(world);
        AnnounceOvertake(world, "12:00");

        foreach (var language in Enum.GetValues<LocalizingLanguage>().Take(LocalizingTable.cLocalizingLanguageCount))
        {
            LocalizingTable.get.SetLanguage(language);
            reminders.QuitNotiSetting();
            // Each call must replace the alarms of the previous language, or the count would grow
            // beyond 11.
            Assert.Equal(11, SdkSimulator.get.aAlarms.Count);
            Assert.Equal(language == LocalizingLanguage.Korean ? 21 : 22, reminders.aNightPushHour);
        }
    }

    [Theory]
    [InlineData("", "")]
    [InlineData("a/b.png", "\"noti_bg_image_url\":\"a/b.png\",")]
    public void ThePayloadIsCompactAscii(string image, string imageMember)
    {
        var info = new LocalNotificationInfo { title = "한\"\\", body = "<é>\n\u007f", noti_bg_image_url = image };

        // Non-ASCII and control characters are escaped, null colours are written as null, and the
        // image member is left out when its text is empty.
        Assert.Equal(
            """{"type":"game","title":"\ud55c\"\\","content":"<\u00e9>\n\u007f","title_color":null,"content_color":null,"""
            + $"\"noti_bg_color\":null,{imageMember}\"priority\":\"1\"}}",
            info.LocalNotiInfoToJson());
    }

    /// <summary>
    /// The day part is optional: "1.02:00" parses as one day and two hours, which is day 4 at
    /// 02:00.
    /// </summary>
    private static DateTime At(string time) => DateTime.SpecifyKind(Today + TimeSpan.Parse(time), DateTimeKind.Utc);

    private static TestWorld StartAt(string localTime, ClientSetup? setup = null)
    {
        var world = TestWorld.Start(setup: setup);
        // Subtracting dates ignores their kind, so At's UTC mark does not matter and the result is
        // the span up to the wanted local time.
        world.Skip(At(localTime) - HostTime.LocalNow);
        return world;
    }

    private static LocalNotificationMgr LogIn(TestWorld world)
    {
        world.Client.Grant(trained: true);
        var reminders = world.Client.LogIn().Manager.vLocalNotificationMgr;
        // Set by hand, because these tests stop before the lobby and nothing would be scheduled
        // otherwise.
        reminders.aIsRecvPacket = true;
        return reminders;
    }

    /// <summary>Puts the player first, and lets a bot pass at this time; null announces no change.</summary>
    private static void AnnounceOvertake(TestWorld world, string? time)
    {
        var ranking = world.Client.User.aCompetitionList!;
        var player = ranking.vCompetitionUsers.Single(user => user.vID == world.Client.Id);
        player.vRank = 1;
        player.vHeight = 100_000;
        string rival = ranking.vCompetitionUsers.First(user => user != player).vID;
        // The rival's 200,000 exceeds the player's 100,000, so it passes the leader at the given
        // time; null means no overtake, whatever the time below.
        ranking.vNextPushInfo = time is null ? null : new() { ["id"] = rival, ["height"] = 200_000 };
        ranking.vNextPushTime = At(time ?? "00:00");
    }

    /// <summary>The pending alarms with these ids, or all, as "id day time text" in local time.</summary>
    private static string[] Describe(params int[] ids) =>
    [
        .. from alarm in SdkSimulator.get.aAlarms
           where ids.Length == 0 || ids.Contains(alarm.aId)
           let time = TimeZoneInfo.ConvertTimeFromUtc(alarm.aDueTime, HostTime.Zone).AddMilliseconds(1)
           select $"{alarm.aId} {time:dd HH:mm} {NameOf(Json.ParseObject(alarm.aPayload)!.GetText("content"))}",
    ];

    /// <summary>
    /// Turns each localized text into an anchored pattern in which the {0} placeholder matches one
    /// or more characters. Regex.Escape escapes only the opening brace, hence the search text.
    /// Single demands exactly one match, so two texts that fit the same content fail the test.
    /// </summary>
    private static string NameOf(string content) => Texts.Keys.Single(name =>
        Regex.IsMatch(content, $"^{Regex.Escape(LocalizingTable.get.GetLocalizingText(Texts[name])).Replace(@"\{0}", ".+")}$"));
}
