/*
 * Feeds hand-made replies straight into GameUserData and GameShopData and checks what the models
 * keep, without sending a request. The builders at the end turn anonymous objects into JSON with
 * the field names that the parsers read, and a test overrides just the values it is about. The
 * models, preferences and clock are shared static state, so the constructor starts a fresh
 * TestHost for each test and Dispose ends it. Time stands at Noon until a test moves _host.Utc or
 * runs the host, so limits can be checked to the second.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using Climbrace.Game.Social;
using Climbrace.Game.Tests.Presentation;
using Climbrace.Game.Tutorial;
using static Climbrace.Game.ServerClient.GameShopData;
using static Climbrace.Game.ServerClient.GameUserData;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Game.Tests.ServerClient;

/// <summary>The rules of the models, on replies that the backend would rarely or never send.</summary>
public sealed class PlayerModelTests : IDisposable
{
    /// <summary>
    /// Stands in the scene as the receiver of quest alarms. Each alarm becomes one array of quest
    /// ids, so a test can see which quests were announced together and in what order.
    /// </summary>
    private sealed class QuestNotices : GameAlarmExecutor
    {
        public List<int[]> Shown { get; } = [];

        public override GameAlarm.ALARM_TYPE aAlarmType => GameAlarm.ALARM_TYPE.Quest_Achievement;

        public override void ExecuteAlarm(IGameAlarmData pAlarmData) =>
            Shown.Add([.. ((QuestNoticeAlarm)pAlarmData).aGameUserQuests.Select(quest => quest.aId)]);
    }

    private static readonly DateTime Noon = new(2026, 3, 2, 12, 0, 0, DateTimeKind.Utc);

    private readonly TestHost _host = TestHost.Start();

    /// <summary>
    /// xUnit creates a new instance for each test, so this runs before each one. The zone is pinned
    /// to UTC so that day limits do not depend on the machine.
    /// </summary>
    public PlayerModelTests()
    {
        _host.Utc = Noon;
        HostTime.Zone = TimeZoneInfo.Utc;
        EmptyScreen.Show();
    }

    private static GameUserData User => GameManager.main.vUserData;
    private static GameShopData Shop => GameManager.main.vGameShopData;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void MissingOptionalKeysResetTheInsuranceAndTheComebackButNotTheCounts()
    {
        // The win count arrives as text and is still read as 4. The insurance date is 23.9 hours
        // old, which makes CheckInsurance false.
        User.SetServerUserData(UserInfo(new { win = "4", sleep_user_flag = 1, insurance = Noon.AddHours(-23.9), gsn = 7 }));
        Assert.Equal(
            (4, 1, false, 2),
            (User.aWinCount, User.aIsSleepUser, User.CheckInsurance(), GameConfig.get.aUseBETutorialVersion2));

        // This reply leaves out the win count, the sleep flag and the insurance. The count stays
        // at 4, while the flag falls back to -1 and the insurance check turns true.
        User.SetServerUserData(UserInfo(new { gsn = 8 }));

        Assert.Equal(
            (4, -1, true, 0),
            (User.aWinCount, User.aIsSleepUser, User.CheckInsurance(), GameConfig.get.aUseBETutorialVersion2));
    }

    [Fact]
    public void AMalformedValueStopsTheParserWhereItIs()
    {
        // The value 300 is refused with an exception and nothing is rolled back: gold is already
        // written, the win count is not. UserInfo appends gold after these keys, so it is the
        // parser's own order that decides, not the order in the reply.
        Assert.Throws<JsonException>(() => User.SetServerUserData(UserInfo(new { tutorial_win_count = 300, win = 4 })));

        Assert.Equal((300, 0), (User.aGold, User.aWinCount));
    }

    [Fact]
    public void PlayTimeCountsFromTheFirstSessionAndSurvivesAnUnreadableDate()
    {
        // The first reply finds a start time it cannot read and starts counting from Noon instead.
        // The second comes 49 hours later, which gives 49 hours and two full days.
        User.SetPrefString("GameStartTime", "2569/03/02 ๑๒:๐๐");
        User.SetServerUserData(UserInfo(new { }));
        _host.Utc += TimeSpan.FromHours(49);

        User.SetServerUserData(UserInfo(new { }));

        Assert.Equal((2, 49), (User.aPlayDay, User.aPlayTime));
    }

    /// <summary>
    /// 300 less 500 stops at 0. In the second row a plain int sum would wrap round to a negative
    /// number, so the limit has to be applied before or without that overflow.
    /// </summary>
    [Theory]
    [InlineData(300, -500, 0)]
    [InlineData(int.MaxValue - 1, 5, int.MaxValue)]
    public void GoldStaysWithinItsRange(int gold, int change, int expected)
    {
        User.aGold = gold;
        User.ChangeGold(change);
        Assert.Equal(expected, User.aGold);
    }

    [Fact]
    public void BothLoseOffersShareOneShowingPerFiveLosses()
    {
        bool At(int losses, Func<bool> check)
        {
            User.aLoseCount = losses;
            return check();
        }

        // The elements are evaluated from left to right and share state. The upgrade offer at 3
        // losses uses up the showing, so the accessory offer is refused at 7 and allowed at 8,
        // five losses later.
        Assert.Equal(
            [true, false, true],
            [At(3, User.CheckNeedCharUpgradeOffer), At(7, User.CheckNeedAccOffer), At(8, User.CheckNeedAccOffer)]);
    }

    [Fact]
    public void AFacebookOfferShowsThreeTimesADayTwoHoursApartForEachAccount()
    {
        User.LoadUserFBData();
        var shownAt = new List<int>();
        // The hours run from noon to midnight. Offers at 0, 2 and 4 use up the day's three, and
        // hour 12 is the first of the next UTC day.
        for (int hour = 0; hour <= 12; hour++)
        {
            _host.Utc = Noon.AddHours(hour);
            if (!User.IsShowLoginView())
                continue;
            // The model counts a showing only when told, so the loop plays the part of the screen
            // that shows the offer.
            User.IncrementLoginViewCount();
            shownAt.Add(hour);
        }
        Assert.Equal([0, 2, 4, 12], shownAt);

        GameManager.main.SetAccountGuid("other");
        User.LoadUserFBData();
        // The key has no account prefix, so the count is shared on the device and loading it for
        // another account must set it to 0.
        Assert.Equal(0, Preferences.GetInt("LoginViewCount"));
    }

    [Fact]
    public void CharactersAreSortedWithoutDuplicatesOrUnknownOnes()
    {
        // The chosen character is not among those received. It stays the current one all the same,
        // but does not count as unlocked.
        User.SetPrefInt("PlayerCharacterNo", 4001);

        // 1001 comes twice and the first entry wins, which the jump factor of 2 shows. 77 is a
        // number the game does not know and is left out.
        User.SetServerCharData(
            ListOf(Character(3001), Character(1001, jump: 2), Character(1001), Character(77), Character(2001)));

        Assert.Equal([1001, 2001, 3001], User.aPlayerCharacterList.Select(record => record.vVuzaCharacter!.aCharNumber));
        Assert.Equal(2, User.GetUnlockedCharacter(1001)!.aJumpFactor);
        Assert.Equal(4001, User.aPlayerCharacter.aCharNumber);
        Assert.Null(User.GetUnlockedCharacter(4001));
    }

    [Fact]
    public void AChannelWithoutAConditionIsOpenAndHasNoRewardWhateverTheServerSays()
    {
        static object Channel(int channel, int open) => new { channel, win = 0, open, recv_reward = 0 };

        // Channel 0 is sent as closed and still ends up open, yet it is not offered for a reward.
        // Channel 2 is open with its reward unclaimed, so both lookups return it.
        User.OnRecvChannelData(ListOf(Channel(0, open: 0), Channel(3, open: 0), Channel(2, open: 1)));

        Assert.Equal(
            (1, 2, 2),
            (User.GetChannelData(0)!.vOpen, User.GetCanRecvRewardChannel()!.vChannel, User.GetLastOpenChannel()!.vChannel));
        // Channel 5 was not in the list. It has a record, but an update for it returns null and
        // leaves it closed.
        Assert.Null(User.UpdateChannelData(ToJson(Channel(5, open: 1))));
        Assert.Equal(0, User.GetChannelData(5)!.vOpen);
    }

    [Fact]
    public void AFriendMatchLeavesTheLobbysMapAlone()
    {
        // The friend match changes the stage's map to 3 and the channel to 2, while the player's
        // own map and its stored name stay as they were.
        User.SetPlayerVuzaMap(VuzaMapSpecTable.get.FindSpec(3), pIsFriendMatch: true);

        Assert.Equal((2, 3), (User.aPVPChannel, User.aStageVuzaMapSpec.aSpecNo));
        Assert.Equal(
            ("GreenValley", "GreenValley"),
            (User.aPlayerVuzaMapSpec.aSpecName, User.GetPrefString("PlayerVuzaMap", "")));
    }

    [Fact]
    public void TheFirstEntryOfAFriendWinsAndRequestsAreListedApart()
    {
        static object Friend(string id, string nickname, string status) => new
        {
            follower_id = id,
            nickname,
            country = "KR",
            platform = "guest",
            platform_id = (string?)null,
            platform_friend = "False",
            win = 0,
            lose = 0,
            draw = 0,
            relation_status = status,
            profile_image_url = "",
            following_date = Noon,
            login_date = "",
        };
        // The second entry for id 1 has another name and status. It is dropped whole, so the
        // friend does not turn up among the requests as well.
        var reply = ListOf(Friend("1", "Ann", "following"), Friend("2", "Bob", "request"), Friend("1", "Twin", "request"));
        // The key is present with a null value, which the parser must treat as no quest updates.
        reply["updateQuests"] = null;

        User.SetFriendData(reply);

        Assert.Equal(["Ann"], User.aPlayerFollowingNotPlatformFriendList.Select(friend => friend.vNickname));
        Assert.Equal(["Bob"], User.aPlayerRequestFriendList.Select(friend => friend.vNickname));
        Assert.Equal(default, User.GetFriendInfo("1")!.vLoginDate);
    }

    [Fact]
    public void AClearedStepThatTheListLackedIsRemembered()
    {
        // The step is marked as cleared on the client only, so the model says that the server must
        // still be told.
        SetTempClearTutorialID(TUTORIAL_ID.TREASURE_BOX_OPEN, true);
        Assert.True(User.IsSendServerTutorialInfo(TUTORIAL_ID.TREASURE_BOX_OPEN));

        // No tutorial list was received, so the update has no entry to change and must add one;
        // otherwise the step would be sent again.
        User.UpdateTutorialData(ToJson(new { tutorial_clear_id = 50, clear_status = 1 }));

        Assert.False(User.IsSendServerTutorialInfo(TUTORIAL_ID.TREASURE_BOX_OPEN));
    }

    /// <summary>
    /// The cost rounds up to whole tens of minutes and is at least 1: 10 minutes cost 1, 10.1 cost
    /// 2 and 25.5 cost 3. A line that is not started neither cools nor is ready, except with one
    /// tutorial win, where it counts as cooling.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 3, false, true, 1)]
    [InlineData(true, .2, 3, true, false, 1)]
    [InlineData(true, 10, 3, true, false, 1)]
    [InlineData(true, 10.1, 3, true, false, 2)]
    [InlineData(false, 25.5, 3, false, false, 3)]
    [InlineData(false, 25.5, 1, true, false, 3)] // the tutorial's box looks started
    public void ABoxLineCoolsUntilItsTimeAndCostsADiamondPerTenMinutes(
        bool isStarted, double minutesLeft, int tutorialWins, bool isCooling, bool isReady, int cost)
    {
        User.SetTutorialWinCount(tutorialWins);

        var line = new GameBoxRewardData(0, 0, (short)(isStarted ? 1 : 0), Noon.AddMinutes(minutesLeft), 0);

        Assert.Equal((isCooling, isReady, cost), (line.aIsCoolTime, line.aCanReceiveReward, line.aSkipCost));
    }

    [Fact]
    public void APayoutTakesItsPriceFromFreeDiamondsBeforeAddingTheReward()
    {
        Shop.RecvGoldDiaReward(pGold: -5, pDiamond: 10, pPayDiamond: 50);

        // The 10 free diamonds less the price of 30 stop at 0, then the reward makes 4; adding
        // first would give 14 less 30 and end at 0. The 50 paid diamonds are not touched. The
        // reply has no gold reward, so gold comes out as 0.
        User.OnRecvBoxRewardUserInfo(ToJson(new { spendValue = 30, reward_diamond = 4 }), out int gold, out int diamonds);

        Assert.Equal((0, 4, 50, 0, 4), (User.aGold, User.aCash, User.aPayCash, gold, diamonds));
    }

    [Fact]
    public void OnlyAGiftThatArrivedSinceTheMailboxWasClosedIsNew()
    {
        bool IsNew(params int[] serials)
        {
            User.OnRecvGiftData(ListOf([.. serials.Select(gsn =>
                new { gsn, sender_nickname = "", gift_msg = "", gift_type = 0, gift_var = 0, gift_count = 1 })]));
            return User.CheckIsNewGift();
        }
        // A saved list that cannot be read counts as empty, so the gifts are new rather than the
        // check failing.
        User.SetPrefString("OldGiftGSN", "[broken");
        Assert.True(IsNew(1, 2));

        User.SaveOldGiftGSN();

        // With 1 and 2 saved, the same gifts or fewer are not new. Gift 3 was not saved, so it
        // makes the mailbox new although 2 is still there.
        Assert.Equal([false, false, true], [IsNew(1, 2), IsNew(2), IsNew(2, 3)]);
    }

    [Fact]
    public void AnAccessoryIsNewForExactlyADay()
    {
        // Both are added as new, but the one with id 1 does not count as such. The other still
        // does at exactly 24 hours and stops one second later.
        User.AddUserAccList(ListOf(Accessory(1, id: 1), Accessory(2, id: 1001004)), pIsNew: true);
        _host.Utc = Noon.AddHours(24);
        Assert.Equal((false, true), (User.IsNewUserAcc(1), User.IsNewUserAcc(2)));

        _host.Utc += TimeSpan.FromSeconds(1);

        Assert.False(User.IsNewUserAcc(2));
        // The stored mark is gone once the day is over, so marks for old accessories do not pile
        // up.
        Assert.False(Preferences.Has("ASN_2"));
    }

    [Fact]
    public void AnUnwornAccessoryFitsItsCharacterAndARingEitherHand()
    {
        // Picks a ring that is not tied to a character from the table itself, so the test relies
        // on no particular id. Its part is Ring, while the questions below ask for one hand.
        var ring =
            VuzaAccSpecTable.get.aAccSpecDic.Values.First(spec => spec is { aPart: VuzaAccSpec.Parts.Ring, aCharNumber: 0 });
        User.SetServerCharData(ListOf(Character(1001)));
        User.OnRecvAccListData(ListOf(Accessory(5, ring.aId), Accessory(6, id: 1001004)));
        Assert.True(User.HasEquippableAcc(VuzaAccSpec.Parts.Ring_Right, 1001));
        Assert.True(User.HasEquippableAcc(VuzaAccSpec.Parts.Necklace, 1001));
        Assert.False(User.HasEquippableAcc(VuzaAccSpec.Parts.Necklace, 2001));

        // The reply puts the ring with serial 5 on character 1001. LoadAccEquipped follows before
        // anything is read, and then no unworn ring is left for that hand.
        User.OnRecvCharacterAcc(ToJson(new { char_number = 1001, parts = 2, acc_sn = 5 }));
        User.LoadAccEquipped();

        Assert.False(User.HasEquippableAcc(VuzaAccSpec.Parts.Ring_Right, 1001));
        Assert.Equal(1001, User.GetCharNumberEquipped(5));
    }

    [Fact]
    public void AnUpdateAnnouncesTheTwoLowestAchievementsAndOnlyAnUnclaimedDailyQuestOpensThePopup()
    {
        // The receiver must be in the scene before the update, or the alarms would find nobody to
        // record them.
        var notices = Scenes.Place(new SceneObject("Notices").With(new QuestNotices()));
        int[] ids =
            [.. VuzaQuestSpecTable.get.GetQuestCategory(QuestCategory.Achievement)!.Select(spec => spec.aId).Order().Take(3)];
        ReceiveQuests([.. ids.Append(20000).Append(20001).Select(id => Quest(id))]);

        // The ids are sent in reverse, so the ascending pair in the notice comes from the model.
        // Quest 20000 is complete but already rewarded, so it does not set aIsReset.
        User.UpdateQuest(
            ArrayOf([.. ids.Reverse().Select(id => Quest(id, complete: 1)), Quest(20000, complete: 1, reward: 1)]));
        Assert.False(User.aIsReset);
        // This daily quest is complete and unclaimed, which sets aIsReset. It also raises a
        // notice, but one with no achievements in it, hence the empty array below.
        User.UpdateQuest(ArrayOf(Quest(20001, complete: 1)));
        _host.Run(.1);

        Assert.True(User.aIsReset);
        Assert.Equal([ids[..2], []], notices.Shown);
        Assert.Equal((20001, 1), (User.GetCurrentDailyQuest()!.aId, User.GetClearDailyQuest()));
    }

    /// <summary>
    /// Three steps are received. With one rewarded, the step at index 1 is shown; with all three
    /// rewarded none is open, so the last one, at index 2, stays.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, 2)]
    public void AnAchievementGroupShowsItsFirstUnrewardedStepOrItsLast(int rewarded, int shown)
    {
        int[] steps = [.. VuzaQuestSpecTable.get.GetQuestCategory(QuestCategory.Achievement)!
            .GroupBy(spec => spec.aGroup, spec => spec.aId).First(group => group.Count() >= 3).Order().Take(3)];

        // Sent in reverse, so the step shown cannot depend on the order of the reply.
        ReceiveQuests([.. steps.Select((id, i) => Quest(id, reward: i < rewarded ? 1 : 0)).Reverse()]);

        Assert.Equal(steps[shown], Assert.Single(User.GetQuests(QuestCategory.Achievement)).aId);
    }

    /// <summary>
    /// AccumHeight reads the optional data: 1500 is cut to the goal of 1200, and a completed quest
    /// shows the full goal even with 10. AccumAchieveHeight writes its number with a thousands
    /// separator. Win does not read the optional data, so 1250 there still gives 0.
    /// </summary>
    [Theory]
    [InlineData(QuestType.AccumHeight, 1500, 0, "1200/<b>1200</color>")]
    [InlineData(QuestType.AccumHeight, 10, 1, "1200/<b>1200</color>")]
    [InlineData(QuestType.AccumAchieveHeight, 1250, 0, "1,250/<b>")]
    [InlineData(QuestType.Win, 1250, 0, "0/<b>")]
    public void QuestProgressIsReadByKindAndNeverExceedsTheGoal(QuestType type, int amount, int complete, string start)
    {
        var spec = Enum.GetValues<QuestCategory>().SelectMany(category => VuzaQuestSpecTable.get.GetQuestCategory(category)!)
            .Last(spec => spec.aType == type);
        var quest = new GameUserQuest(spec) { aOptionalData = amount, aCompleteGoal = 1200, aCompleted = complete };

        Assert.StartsWith(start, GameUserQuest.GetProgressText(quest, "<b>"));
    }

    [Fact]
    public void QuestAndAttendanceDaysEndAtMidnightInTheServersZone()
    {
        static object Day(int day, int received) =>
            new { day_count = day, reward = 3, received, recv_date = "2026-05-01T15:00:00.000Z" };
        // With no attendance list received yet, the day is int.MaxValue rather than 0 or an
        // exception.
        Assert.Equal(int.MaxValue, User.GetRecentDailyRewardDay());

        // 23:30 UTC plus 540 minutes is 08:30 on May 2 in the server's zone, so the day ends as
        // May 3 begins; counted in UTC it would be a day earlier. The reset flag comes as text
        // here and must still be read.
        User.OnRecvQuestListData(
            ToJson(new { reset = "false", servertime = "2026-05-01T23:30:00Z", time_zone_offset = 540, list = ArrayOf() }));
        // The days were received at 15:00 UTC, which is midnight as May 2 begins in the server's
        // zone, so the next check is on May 3.
        User.OnRecvDailyRewardData(
            ToJson(new { attendanceIndex = 1, time_zone_offset = 540, list = ArrayOf(Day(3, 0), Day(1, 1), Day(2, 0)) }));

        Assert.Equal(new(2026, 5, 3), User.aDailyServerTime);
        Assert.Equal(new(2026, 5, 3), User.GetDailyRewardData(1)!.GetNextCheckTime());
        Assert.Equal(3, User.GetRecentDailyRewardDay());
    }

    [Fact]
    public void LeagueRanksAreDenseAndTheNextChangeIsPreviewedOnACopy()
    {
        // The id must be stored before GetPrefInfo is called on the next line, because the login
        // info made there tells the ranking which player is the user.
        Preferences.SetText("member_id", "1");
        GameManager.main.vDuduPlus.aDuduLoginInfo = GameDuduPlus.DuduLoginInfo.GetPrefInfo(new GameGuest());

        // Players 1 and 3 share 900 and rank 1, then 850 takes rank 2 and 700 rank 3. With player
        // 2 raised to 950 the user would drop to rank 2, yet the list itself still shows player 2
        // in third place.
        ReceiveRanking(heights: [900, 700, 900, 850], push: new { id = "2", height = 950 });

        var list = User.aCompetitionList!;
        Assert.Equal((1, 2), (list.GetMyNowRank(), list.GetMyReverseRank()));
        Assert.Equal(
            [("3", 1), ("1", 1), ("4", 2), ("2", 3)],
            list.vCompetitionUsers.Select(user => (user.vID, user.vRank)));
    }

    [Theory]
    [InlineData("same", 6)]
    [InlineData("other account", 0)]
    [InlineData("other group", 0)]
    [InlineData("short list", 0)]
    [InlineData("corrupt", 0)]
    public void ThePreviousRankingIsRestoredOnlyForTheSameAccountAndGroup(string change, int count)
    {
        ReceiveRanking([6, 5, 4, 3, 2, 1]);
        User.SetPrevCompetitionList();
        // The other group differs by having seven players instead of six, and the short list has
        // only two.
        ReceiveRanking(
            change switch { "other group" => [1, 2, 3, 4, 5, 6, 7], "short list" => [2, 1], _ => [1, 2, 3, 4, 5, 6] });
        // Saving a list of two players leaves nothing to restore, not even the six saved before.
        if (change == "short list")
            User.SetPrevCompetitionList();
        if (change == "other account")
            GameManager.main.SetAccountGuid("other");
        // Spoils one stored entry only. The whole list is then given up, so no ranking with a gap
        // is shown.
        if (change == "corrupt")
            Preferences.SetText("PrevCompetitionList_null_0_3", "4,high");

        User.LoadPrevCompetitionList();

        Assert.Equal(
            Enumerable.Range(1, count).Select(i => new PrevCompetitionUser($"{i}", 7 - i, i)),
            User.aPrevCompetitionList);
        // A refused restore must also clear the marker, so that the stored list is not tried
        // again.
        Assert.Equal(count > 0, Preferences.Has("PrevCompetitionList_saved"));
    }

    [Fact]
    public void AShopTabIsSortedAndHidesWhatIsUnlistedExpiredOrSoldOut()
    {
        HostTime.Zone = TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(9), null, null);
        // A limit of 0 means no limit, so 99 purchases do not hide order 5, while 3 of 3 hides
        // order 2. Order 0 is unlisted. An item with a time limit is still shown at the very
        // second it expires and hidden one second later; without a time limit the date is ignored,
        // as order 6 shows.
        var items = ArrayOf(
            Item(order: 5, bought: 99),
            Item(order: 0),
            Item(order: 1, limit: 3, bought: 2),
            Item(order: 2, limit: 3, bought: 3),
            Item(order: 4, timeLimit: 1, secondsLeft: -1),
            Item(order: 3, timeLimit: 1, secondsLeft: 0),
            Item(order: 6, secondsLeft: -1));

        Shop.RecvShopItemInfo(ToJson(new { items, reset = "2026-03-02 10:00:00" }));

        Assert.Equal([1, 3, 5, 6], Shop.GetItemList(E_SHOP_CATEGORY.Recommend).Select(item => item.aSortOrder));
        Assert.Equal(Noon.AddHours(1), Shop.aFreeGoldResetTime);
    }

    [Fact]
    public void ASpecialOfferOwnsOneRangeOfItemsAndRemembersWhenItWasSeen()
    {
        // The indexes lie on both sides of the range limits: 20000 and 29999 belong to the diamond
        // offer, 19999 and 30000 do not. They are sent unsorted.
        var items = ArrayOf([.. new[] { 29999, 19999, 30000, 20000 }.Select(index => Item(order: 1, index: index))]);
        Shop.RecvShopItemInfo(ToJson(new { items, reset = Noon }));

        Shop.GetSpecialOfferView(E_SPECIAL_OFFER_TYPE.Gold)!.SetLastViewDate();
        // Receiving the offers after the view date is set shows that the date outlives this step.
        // The offer that was not viewed has DateTime.MinValue.
        Shop.RecvSpecialOfferInfo();

        Assert.Equal(
            [20000, 29999],
            Shop.GetSpecialOfferItemList(E_SPECIAL_OFFER_TYPE.Diamond).Select(item => item.aShopItemIndex));
        Assert.Equal([Noon, DateTime.MinValue], Shop.aSpecialOfferStatus.Values.Select(view => view.aLastViewDate));
    }

    /// <summary>
    /// Goes through text and the game's own parser, so the models get the same kind of nodes as
    /// from a real reply.
    /// </summary>
    private static JsonObject ToJson(object value) => Json.ParseObject(JsonSerializer.Serialize(value))!;

    private static JsonArray ArrayOf(params object[] elements) => [.. elements.Select(ToJson)];

    private static JsonObject ListOf(params object[] list) => ToJson(new { list });

    /// <summary>
    /// Adds the fields that each user reply here carries. They are written last, so they win over a
    /// value of the same name in the argument, and a test cannot change gold or the nickname this
    /// way.
    /// </summary>
    private static JsonObject UserInfo(object optional)
    {
        var info = ToJson(optional);
        var required =
            ToJson(new { nickname = "Ann", gold = 300, diamond = 0, pay_diamond = 0, craft_point = 0, freebiebox_watchad_flag = 0 });
        // A JSON node can have only one parent, so assigning it without a copy would throw.
        foreach (var (key, value) in required)
            info[key] = value!.DeepClone();
        return info;
    }

    private static object Character(int number, int jump = 0) => new
    {
        char_number = number,
        jump_factor = jump,
        spring_factor = 0,
        skillA_factor = 0,
        skillB_factor = 0,
        delay_factor = 0,
        acc_necklace = 0,
        acc_left_ring = 0,
        acc_right_ring = 0,
    };

    private static object Accessory(int serial, int id) => new { acc_sn = serial, acc_id = id, create_date = Noon };

    private static object Quest(int id, int complete = 0, int reward = 0) =>
        new { quest_id = id, current_count = 0, complete, complete_count = 0, complete_goal = 0, optional_data = 0, reward };

    /// <summary>
    /// By default an item is listed, unlimited and a minute from expiry. The expiry date counts
    /// only if timeLimit is set, and buy_count becomes 1 only if there is a limit.
    /// </summary>
    private static object Item(int order, int index = 1, int limit = 0, int bought = 0, int timeLimit = 0, int secondsLeft = 60) => new
    {
        shop_category = 0,
        item_type = E_SHOP_ITEM_TYPE.RandomBox,
        item_index = index,
        sort_order = order,
        buy_count = Math.Min(limit, 1),
        day_limit_count = limit,
        current_buy_count = bought,
        time_limit = timeLimit,
        expire_date = Noon.AddSeconds(secondsLeft),
        item_name_text_code = "",
        item_text_short_code = "",
        item_text_long_code = "",
        item_kind1_count = 1,
        price = 1,
        display_discount = "",
    };

    /// <summary>
    /// Replaces the quest list with server time at Noon and no offset, so the day in the model
    /// agrees with the test's clock.
    /// </summary>
    private static void ReceiveQuests(object[] list) =>
        User.OnRecvQuestListData(ToJson(new { reset = false, servertime = Noon, time_zone_offset = 0, list }));

    /// <summary>The players have the ids 1, 2, 3 and so on.</summary>
    private static void ReceiveRanking(int[] heights, object? push = null) => User.SetCompetitionList(ToJson(new
    {
        ranking_list = heights.Select((height, i) => new
        {
            userInfo = new { ID = $"{i + 1}", NickName = "", Image = "", Country = "" },
            height,
            charInfo = new { char_no = 1001, acc_necklace = 0, acc_left_ring = 0, acc_right_ring = 0 },
        }),
        current_reverse_times = 0,
        next_reverse_time = Noon,
        next_push_time = Noon,
        next_push_info = push,
    }));
}
