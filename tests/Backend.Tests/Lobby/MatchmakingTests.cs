/*
 * Tests the path of a race through the lobby, the stage server and the stored accounts: search,
 * pairing, stake, race, settlement and rematch. Players search through LobbyUser, the "matchinfo"
 * event gives each a ticket, and LobbyFixture.Start uses the tickets to enter the stage. Time
 * passes only in Run, Skip or a direct change of the clock, so each test decides which timeout
 * falls due. Most tests end by comparing gold with StartGold: a win gives 1500 - 100 + 190 = 1590,
 * a loss 1400, and a refund 1500.
 */
using System.Text.Json.Nodes;
using Climbrace.Backend.Lobby;
using Climbrace.Backend.Stage;
using Climbrace.Backend.Storage;
using Climbrace.Game.Match;
using Climbrace.Kit;
using Climbrace.Rules.Data;
using Climbrace.Rules.Sim;
using Microsoft.Data.Sqlite;
using static Climbrace.Backend.Tests.Lobby.LobbyFixture;

namespace Climbrace.Backend.Tests.Lobby;

/// <summary>Channel 1 has a stake of 100 and pays 190.</summary>
public sealed class MatchmakingTests : IDisposable
{
    private readonly LobbyFixture _lobby = new();

    public void Dispose() => _lobby.Dispose();

    [Fact]
    public void TwoSearchersGetTheirOwnTicketsAndPayTheStake()
    {
        var (ann, bob) = (_lobby.Join(), _lobby.Join());
        ann.Search(character: 6001); // not owned
        bob.Search();

        Assert.Equal(["waitmatch", "matchinfo"], bob.EventNames);
        var (forAnn, forBob) = (ann.Take("matchinfo")!, bob.Take("matchinfo")!);
        // The host is the one that the client used for the lobby, as LobbyUser.Host gives it, with
        // the port of the stage server.
        Assert.Equal("game.example:38401", $"{forAnn["stageserver"]}");
        Assert.NotEqual($"{forAnn["roomid"]}", $"{forBob["roomid"]}");
        Assert.Equal((bob.Id, 1), ($"{forAnn["other"]!["lumoid"]}", (int)forAnn["other"]!["startpos"]!));

        var profile = forBob["other"]!["userInfo"]!.AsObject();
        // Ann asked for 6001, so 1001 shows that the server replaced a character she does not own.
        // The profile shows her gold before the stake, 1500, while her account already holds 1400.
        Assert.Equal((1001, StartGold), ((int)profile["char_selection"]!, (int)profile["gold"]!));
        Assert.False(profile.ContainsKey("jump_record"));
        Assert.Equal((StartGold - 100, StartGold - 100), (ann.Gold, bob.Gold));
    }

    [Fact]
    public void TheReplayDecidesTheRaceAndItIsSettledOnce()
    {
        var (ann, bob) = _lobby.Pair();
        // Both accounts start close to a change: Ann has a streak that a loss must break, and Bob
        // has four wins on channel 1, to which this race adds the fifth.
        ann.Update(account => account.Quests.Count(VuzaQuestSpec.QuestType.WinningStreak, 2));
        bob.Update(account => account.Channels.Wins[1] = 4);
        var seats = _lobby.Start(ann, bob);
        // The first packet of the stage carries the seed as its second word. With the same seed,
        // map, character and seat, the local run below climbs exactly as the server's replay does.
        int seed = int.Parse(seats[1].Received[0].Split(' ')[1]);
        using var run = new SoloRace(
            VuzaMapSpecTable.get.FindSpec(2)!, seed, VuzaCharacter.NewIntance(1001), pPlayerIdx: 1);
        var jumps = new LookAheadPlayer(run, LookAheadPlayer.cSkilled, seed).Play();
        // All jumps arrive together after 59 seconds, so the height depends on the times they
        // carry and not on when they were received.
        _lobby.Run(59);
        jumps.ForEach(time => seats[1].SendEvent(SyncEventKind.Jump, time, size: 16));
        _lobby.Finish(seats, time: 60_000);
        _lobby.Run(30);

        var result = bob.Take("resultinfo")!;
        // Take fails on a second result, so the extra 30 seconds show that the race is settled
        // once. Both players get the same text.
        Assert.Equal(result.ToJsonString(), ann.Take("resultinfo")!.ToJsonString());
        // The clients report no height; the server's replay must reach the one that the local run
        // recorded.
        Assert.Equal($$"""{"lumoid":"{{bob.Id}}","height":{{run.aPlayer.aRecordHeight}}}""", result["win"]!.ToJsonString());
        Assert.Equal((0, 100, 190), ((int)result["endtype"]!, (int)result["betgold"]!, (int)result["rewardgold"]!));
        Assert.Equal((StartGold - 100, StartGold + 90), (ann.Gold, bob.Gold));
        Assert.Equal((1, 1), (ann.Account.Progress.Losses, bob.Account.Progress.Wins));

        var channels = result["stats"]!["win"]!["channel"]!.AsArray();
        // The third entry is open after Bob's fifth win, whereas a new account is still refused on
        // channel 2.
        Assert.Equal([1, 1, 1, 0, 0, 0, 0, 0], channels.Select(channel => (int)channel!["open"]!));
        Assert.Equal(1, (int)Quest("win", 10002)["current_count"]!);
        Assert.Equal(run.aPlayer.aRecordHeight, (int)Quest("win", 30301)["optional_data"]!);
        // The quest's count stops at 50, however long the combo was.
        Assert.Equal(Math.Min(50, run.aPlayer.aMaxComboCount), (int)Quest("win", 30403)["current_count"]!);
        Assert.Equal(0, (int)Quest("lose", 20001)["current_count"]!);

        JsonNode Quest(string side, int id) =>
            result["quests"]![side]!["quests"]!.AsArray().Single(quest => (int)quest!["quest_id"]! == id)!;
    }

    [Fact]
    public void ARaceThatEndsWhileTheDiskRefusesWritesIsSettledLater()
    {
        var (ann, bob) = _lobby.Pair();
        var seats = _lobby.Start(ann, bob);
        seats[1].Send(ECLIENTINTER.CI_ExitRoom);
        _lobby.World.Store.Execute("PRAGMA query_only = 1");
        _lobby.Finish(seats, time: 0);
        Assert.DoesNotContain("resultinfo", ann.EventNames);

        _lobby.World.Store.Execute("PRAGMA query_only = 0");
        // The settlement is tried again in later ticks, so no player has to do anything for it.
        _lobby.Run(1);

        ann.Take("resultinfo");
        Assert.Equal((StartGold + 90, StartGold - 100), (ann.Gold, bob.Gold));
        ann.Clear();
        // A search is refused while a race is open, so being allowed to wait proves that this one
        // is closed.
        ann.Search();
        ann.Take("waitmatch");
    }

    [Fact]
    public void ASearchEndsIfItsRaceCannotBeStored()
    {
        var ann = _lobby.Join();
        // Ann is alone, so a bot is due after one second. Its race cannot be stored, and unlike a
        // failed settlement this error leaves Tick.
        ann.Search();
        _lobby.World.Store.Execute("PRAGMA query_only = 1");

        Assert.Throws<SqliteException>(() => _lobby.Run(2));
        _lobby.World.Store.Execute("PRAGMA query_only = 0");

        Assert.True(ann.IsClosed);
        Assert.Equal(StartGold, ann.Gold);
    }

    [Theory]
    [InlineData("draw", 1)]
    [InlineData("nobody enters", 0)]
    public void ADrawOrAVoidRaceRefundsBothStakes(string ending, int draws)
    {
        var (ann, bob) = _lobby.Pair();
        // Two players who finish without a jump reach equal heights, which is a draw. If nobody
        // enters, the room expires after about a minute and the race is void, which refunds too
        // but counts as no draw.
        if (ending == "draw")
            _lobby.Finish(_lobby.Start(ann, bob), time: 0);
        else
            _lobby.Run(60.2);

        var result = ann.Take("resultinfo")!;
        Assert.Equal((1, 0, 0), ((int)result["endtype"]!, (int)result["betgold"]!, (int)result["rewardgold"]!));
        Assert.Equal((StartGold, StartGold, draws), (ann.Gold, bob.Gold, bob.Account.Progress.Draws));
    }

    [Fact]
    public void ARestartInMidRaceRefundsTheStakesAndKeepsTheResultForItsPlayers()
    {
        var (ann, bob) = _lobby.Pair();
        _lobby.Start(ann, bob);
        _lobby.World.RestartServers();
        // The second restart must find nothing left to refund, or the players would end with more
        // than they started with.
        _lobby.World.RestartServers();
        Assert.Equal((StartGold, StartGold), (ann.Gold, bob.Gold));

        var (back, eve) = (_lobby.Join(ann.Login), _lobby.Join());
        back.Emit("matchresultcache", new { roomid = ann.Ticket });
        // Eve knows the ticket but did not race, so she gets no result.
        eve.Emit("matchresultcache", new { roomid = ann.Ticket });
        Assert.Equal(1, (int)back.Take("resultinfo")!["endtype"]!);
        Assert.Empty(eve.Events);
    }

    [Fact]
    public void ARefundAtTheStartHasTheDateOfTheClockOption()
    {
        var date = new DateTime(2031, 5, 6);
        _lobby.Pair();

        // Creating the servers is what refunds the race left open by Pair, one ledger row for each
        // player. The option's date must win over the world's clock.
        _ = new Servers(_lobby.World.Store, _lobby.World.Clock, new Random(1), new() { Clock = date });

        var refunds = _lobby.World.Store.Query(
            "SELECT time FROM ledger WHERE reason = 'Refund'", row => row.GetDateTime(0));
        Assert.Equal([date, date], refunds);
    }

    [Theory]
    [InlineData(6, true, true)]
    [InlineData(8, true, false)]
    [InlineData(6, false, true)]
    [InlineData(8, false, false)]
    public void AResultIsKeptForAWeek(int days, bool hasTime, bool isKept)
    {
        var (ann, _) = _lobby.PairAfterRace();
        if (!hasTime)
            _lobby.World.Store.Execute("UPDATE race SET ended = NULL"); // like the races of earlier versions
        // Played after the UPDATE, so this race and the next keep their end times and the first
        // alone has none. It must still expire between the sixth and the eighth day.
        _lobby.PairAfterRace();

        _lobby.World.Skip(TimeSpan.FromDays(days));
        _lobby.PairAfterRace();
        ann.Emit("matchresultcache", new { roomid = ann.Ticket });

        Assert.Equal(isKept, ann.EventNames.Contains("resultinfo"));
    }

    [Fact]
    public void ALoginDuringARaceMustFetchTheAccountAgainAfterIt()
    {
        var (ann, bob) = _lobby.Pair();
        var seats = _lobby.Start(ann, bob);
        ann.Disconnect();
        // This login reads the account before the race is settled. The first "matchsession" after
        // the race therefore says once that it is not completed, with no time left, and the second
        // says that it is.
        ann.Login.LogIn();
        _lobby.Finish(seats, time: 0);

        ann = _lobby.Join(ann.Login);
        ann.Emit("matchsession");
        ann.Expect("matchsession", new { completed = false, ttl = 0 });
        ann.Emit("matchsession");
        ann.Expect("matchsession", new { completed = true, ttl = 0 });
    }

    [Fact]
    public void APlayerWhoReconnectsDuringARaceFindsItOpenAndGetsTheResult()
    {
        var (ann, bob) = _lobby.Pair();
        var seats = _lobby.Start(ann, bob);
        // Only the lobby socket is lost. The seat on the stage is a separate connection and stays
        // in the race.
        ann.Disconnect();
        _lobby.Run(10);
        ann = _lobby.Join(ann.Login);
        ann.Emit("matchsession");
        ann.Expect("matchsession", new { completed = false, ttl = 58 });

        _lobby.Finish(seats, time: 0);
        // There was no new login here, so the new socket gets the result and the first answer is
        // already "completed".
        ann.Emit("matchsession");
        ann.Take("resultinfo");
        ann.Expect("matchsession", new { completed = true, ttl = 0 });
    }

    [Theory]
    [InlineData("reconnects", true)]
    [InlineData("restarts the game", false)]
    [InlineData("returns to the lobby", false)]
    public void OnlyAnOpponentWhoStillRacesCanBeAskedForARematch(string action, bool canBeAsked)
    {
        var (ann, bob) = _lobby.Pair();
        var seats = _lobby.Start(ann, bob);
        // A restart is a new login followed by a new socket, so this case also runs the Join
        // below. Reconnecting is the Join alone.
        if (action == "restarts the game")
            bob.Login.LogIn();
        if (action == "returns to the lobby")
            bob.Emit("matchsession");
        else
            bob = _lobby.Join(bob.Login);
        _lobby.Finish(seats, time: 0);
        ann.Clear();

        ann.Rematch(bob.Id);

        if (canBeAsked)
            bob.Expect("matchtarget", new { lumoid = ann.Id, state = 1 });
        else
            ann.Expect("matchtarget", new { lumoid = bob.Id, state = 2 });
    }

    [Fact]
    public void ARaceThatBothPlayersHaveLeftForTheLobbyEndsAtOnce()
    {
        var (ann, bob) = _lobby.Pair();
        _lobby.Start(ann, bob);
        // Ann's "matchsession" takes her out of the race, which goes on for Bob. When he sends
        // his, the result arrives without a tick.
        ann.Emit("matchsession");

        bob.Emit("matchsession");

        bob.Expect("matchsession", new { completed = false, ttl = 0 });
        Assert.Contains("resultinfo", ann.EventNames);
    }

    /// <summary>The server reads the packets that waited before it closes the room, and 0 would mean that it has.</summary>
    [Fact]
    public void AfterAFrozenServerARaceThatIsOverdueStillTakesTime()
    {
        var (ann, bob) = _lobby.Pair();
        _lobby.Start(ann, bob);
        // Run would tick every 100 milliseconds; one jump with a single tick imitates a server
        // that stood still. 80 seconds are past the end, since 58 were left ten seconds after the
        // start in the test above.
        _lobby.World.Clock.Advance(TimeSpan.FromSeconds(80));
        _lobby.Servers.Tick();

        ann = _lobby.Join(ann.Login);
        ann.Emit("matchsession");

        ann.Expect("matchsession", new { completed = false, ttl = 3 });
    }

    [Theory]
    [InlineData("closed channel", 2, 0)]
    [InlineData("unknown channel", 99, 0)]
    [InlineData("unknown mode", 1, 1)]
    [InlineData("another league's map", 2, 2)]
    [InlineData("no gold", 1, 0)]
    [InlineData("unfinished tutorial", 1, 0)]
    [InlineData("open race", 1, 0)]
    public void ARefusedSearchClosesTheSocket(string reason, int channel, int mode)
    {
        // The first four cases are refused for their channel or mode alone, so they need no
        // preparation.
        var ann = reason == "open race" ? _lobby.Pair().Ann : _lobby.Join();
        // Leaves 99 gold, one less than the stake of channel 1.
        if (reason == "no gold")
            ann.Update(account => account.Wallet.Pay(Currency.Gold, StartGold - 99, Reason.Shop));
        if (reason == "unfinished tutorial")
            ann.Update(account => account.Tutorial.Wins--);
        // Removes the events of Pair, so that the error must be the one event left.
        ann.Clear();
        ann.Search(channel, mode);

        ann.Expect("ERRCODE", new { ERRCODE = 100004 });
        Assert.Empty(ann.Events);
        Assert.True(ann.IsClosed);
    }

    [Theory]
    [InlineData("cancels")]
    [InlineData("disconnects")]
    [InlineData("spends the stake")]
    public void NobodyIsPairedWithAPlayerWhoNoLongerWaits(string action)
    {
        var (ann, bob, cat) = (_lobby.Join(), _lobby.Join(), _lobby.Join());
        // Ann is first in the queue, so Bob would get her if her place were not given up or
        // checked again.
        ann.Search();
        if (action == "cancels")
            ann.Emit("cancelmatch");
        else if (action == "disconnects")
            ann.Disconnect();
        else
            ann.Update(account => account.Wallet.Pay(Currency.Gold, StartGold, Reason.Shop));
        bob.Search();
        cat.Search();

        Assert.Equal(cat.Id, $"{bob.Take("matchinfo")!["other"]!["lumoid"]}");
        // A player who can no longer pay is found out at the pairing and closed, and Bob goes on
        // waiting for Cat.
        Assert.Equal(action == "spends the stake", ann.IsClosed);
    }

    [Theory]
    [InlineData(true, 1000)]
    [InlineData(false, 5000)]
    public void ABotStepsInAfterTheAnnouncedDelay(bool isAlone, int delay)
    {
        // Another player who is merely online, without searching, raises the wait from one second
        // to five.
        if (!isAlone)
            _lobby.Join();
        var ann = _lobby.Join();
        ann.Search();
        ann.Expect("waitmatch", new { delay });
        // Run rounds up to whole ticks: .85 seconds become 9 ticks, or .9 seconds, and the next
        // Run adds 2. The bot must appear between .9 and 1.1 seconds.
        _lobby.Run(delay / 1000.0 - .15);
        Assert.Empty(ann.Events);
        _lobby.Run(.2);

        var bot = ann.Events.Single()[1]!["other"]!["userInfo"]!;
        Assert.Equal("BOT", $"{bot["platform"]}");
        Assert.NotEqual(1001, (int)bot["char_selection"]!);
        var seats = _lobby.Start(ann);
        Assert.Equal("", $"{bot["jump_record"]}"); // a player who has not entered can still cancel
        // The bot's jumps are sent by the stage once the player has entered, in the first packet.
        Assert.Matches("\"jump_record\":\"[0-9]+,", seats[0].Received[0]);

        _lobby.Finish(seats, time: 0);
        // Ann does not jump, so the bot wins and its height shows that its recorded jumps really
        // climb.
        Assert.InRange((int)ann.Take("resultinfo")!["win"]!["height"]!, 50, 600);
        Assert.Equal(StartGold - 100, ann.Gold);
    }

    [Fact]
    public void EveryMapsBotHasValidEquipmentAndClimbs()
    {
        foreach (var map in VuzaMapSpecTable.get.aSpecs)
        {
            var ann = _lobby.Join();
            // Meets the map's own conditions: the gold for its stake, a further character, and the
            // wins that open its channel.
            ann.Update(account =>
            {
                account.Wallet.Add(Currency.Gold, map.aBettingPrice, Reason.TestGrant);
                account.Characters.Add(2001);
                account.Channels.Wins[map.aOpenConditionChannel] = map.aOpenConditionValue;
            });
            // Channels are numbered one below their maps, so channel 1 is map 2.
            ann.Search(channel: map.aSpecNo - 1);
            // Players of earlier rounds are still connected, so the longer wait of five seconds
            // applies.
            _lobby.Run(5.1);
            var bot = ann.Events[^1][1]!["other"]!["userInfo"]!;
            // An id of 0 means that nothing is worn there, so it is left out of the check.
            int[] worn = [(int)bot["acc_necklace"]!, (int)bot["acc_left_ring"]!, (int)bot["acc_right_ring"]!];
            Assert.All(worn.Where(id => id != 0), id => Assert.NotNull(VuzaAccSpecTable.get.GetSpec(id)));

            _lobby.Finish(_lobby.Start(ann), time: 0);
            Assert.InRange((int)ann.Take("resultinfo")!["win"]!["height"]!, 30, 700);
        }
    }

    [Theory]
    [InlineData("cancelmatch", "bot")]
    [InlineData("cancelmatch", "player")]
    [InlineData("cancelmatch", "player who has entered the room")]
    [InlineData("matchsession", "bot")] // the client has restarted before the race
    public void NotEnteringARaceIsFreeUntilTheOpponentHasEntered(string message, string opponent)
    {
        var (ann, bob) = (_lobby.Join(), _lobby.Join());
        ann.Search();
        if (opponent == "bot")
            _lobby.Run(5.1);
        else
            bob.Search();
        bool isTooLate = opponent.Contains("entered");
        if (isTooLate)
            _lobby.Start(bob);

        ann.Emit(message);
        // If Bob is in the room, Ann's message comes too late: the race runs to its end without
        // her and she loses. Otherwise one tick is enough to see both stakes back.
        _lobby.Run(isTooLate ? 100 : .1);

        Assert.Equal(isTooLate ? (StartGold - 100, StartGold + 90) : (StartGold, StartGold), (ann.Gold, bob.Gold));
        Assert.Equal(isTooLate ? 1 : 0, ann.Account.Progress.Losses);
        // Proves that no race is left open for Ann, which would refuse the search.
        ann.Search();
        Assert.Contains("waitmatch", ann.EventNames);
    }

    [Fact]
    public void APlayerCannotAvoidOneOpponentAfterAnother()
    {
        var (ann, bob) = _lobby.Pair();
        ann.Emit("cancelmatch");
        // The first cancellation was free. A new socket must not make the server forget it.
        ann.Disconnect();
        ann = _lobby.Join(ann.Login);
        ann.Search();
        // Drops the first offer, since Start takes the only "matchinfo" and would fail on two.
        bob.Clear();
        bob.Search();
        // Bob has not entered yet, so this would be free the first time; the second time the race
        // goes on and Ann loses it.
        ann.Emit("cancelmatch");
        _lobby.Start(bob);
        _lobby.Run(100);

        Assert.Equal((StartGold - 100, StartGold + 90), (ann.Gold, bob.Gold));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void EnteringABotsRoomWithoutRacingIsFreeOnlyOnceInTenMinutes(int mode)
    {
        var ann = _lobby.Join();
        // A race in mode 2 costs an entry to the league and no gold: the stake is 100 in mode 0
        // and 0 in mode 2.
        int league = mode == 2 ? 1 : 0;
        int stake = 100 - 100 * league;

        EnterAndDisconnect();
        Assert.Equal((StartGold, 0), (ann.Gold, ann.Account.League.Entries));
        EnterAndDisconnect();
        Assert.Equal((StartGold - stake, league), (ann.Gold, ann.Account.League.Entries));
        // A loss is counted in mode 0 only.
        Assert.Equal(1 - league, ann.Account.Progress.Losses);

        void EnterAndDisconnect()
        {
            ann.Search(mode: mode);
            _lobby.Run(5.1);
            // This client is not made by Start, so Run sends no sign of life for it. It leaves
            // without having reported that it is ready.
            new Stage.FakeClient(_lobby.Servers.Stage).Enter(ann.Id, $"{ann.Take("matchinfo")!["roomid"]}").Disconnect();
            // Long enough for the room to end. Two rounds take about 132 seconds, so the second
            // falls within the ten minutes.
            _lobby.Run(61);
            ann.Clear();
        }
    }

    [Fact]
    public void ARematchNeedsBothAndKeepsTheStake()
    {
        var (ann, bob) = _lobby.PairAfterRace();
        var eve = _lobby.Join();
        // Eve has not raced against Ann, so she is turned down at once and Ann hears nothing.
        eve.Rematch(ann.Id);
        eve.Expect("matchtarget", new { lumoid = ann.Id, state = 2 });
        ann.Rematch(bob.Id);
        // A repeated request must reach Bob once; Expect fails on two.
        ann.Rematch(bob.Id);
        bob.Expect("matchtarget", new { lumoid = ann.Id, state = 1 });
        // After a race the request stays open for 20 seconds, longer than a friend who accepted an
        // invitation waits for the inviter.
        _lobby.Run(20);
        Assert.Empty(ann.Events);

        bob.Rematch(ann.Id);
        Assert.Equal(["matchtarget", "matchinfo"], ann.EventNames);
        _lobby.Race(winner: ann, loser: bob);
        // Two wins give 1500 + 90 + 90. Rematch names channel 7, so these sums show that the stake
        // of channel 1 was kept.
        Assert.Equal((StartGold + 180, StartGold - 200), (ann.Gold, bob.Gold));
    }

    /// <summary>After midnight a client races on until it returns to the lobby, where it logs in.</summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(1, 1)]
    public void AWinCountsForTheDailyQuestsOfItsDay(int daysSinceFirstWin, int winsToday)
    {
        var (ann, bob) = _lobby.PairAfterRace();
        ann.Update(account => account.Quests.Day = default); // an account from before this was stored
        // On the same day the first win still counts, which makes two. A day later the count
        // starts again, and only the new win is in it.
        _lobby.World.Skip(TimeSpan.FromDays(daysSinceFirstWin));
        ann.Rematch(bob.Id);
        bob.Rematch(ann.Id);
        _lobby.Race(winner: ann, loser: bob);

        var quests = ann.Take("resultinfo")!["quests"]!["win"]!["quests"]!.AsArray();
        Assert.Equal(winsToday, DailyWins(quests));
        // The account read at the next login must agree with the count in the result.
        Assert.Equal(winsToday, DailyWins(ann.Login.LogIn().Items("quests.list")));

        static int DailyWins(IEnumerable<JsonNode?> quests) =>
            quests.Single(quest => quest!.Int("quest_id") == 20000)!.Int("current_count");
    }

    [Theory]
    [InlineData("leaves")]
    [InlineData("disconnects")]
    [InlineData("searches")]
    [InlineData("cannot pay")]
    public void APlayerNeverWaitsForAnImpossibleRematch(string action)
    {
        var (ann, bob) = _lobby.PairAfterRace();
        ann.Rematch(bob.Id);
        if (action == "leaves")
            bob.Rematch(ann.Id, state: 2);
        else if (action == "disconnects")
            bob.Disconnect();
        else if (action == "searches")
            bob.Search();
        else
        {
            // Bob agrees but has nothing left for the stake, which must end the request like a
            // refusal.
            bob.Update(account => account.Wallet.Pay(Currency.Gold, account.Wallet.Gold, Reason.Shop));
            bob.Rematch(ann.Id);
        }

        Assert.Equal($$"""["matchtarget",{"lumoid":"{{bob.Id}}","state":2}]""", ann.Events[^1].ToJsonString());
        // No second stake was taken: Ann still has what the first race left her.
        Assert.Equal(StartGold + 90, ann.Gold);
    }

    [Fact]
    public void ALeagueRaceRecordsOnlyTheHeightAndCostsAFeeDuringTheCooldown()
    {
        var ann = _lobby.Join();
        ann.Update(account => account.Wallet.Add(Currency.Diamonds, 15, Reason.TestGrant));
        // Read after the grant, so that the 15 diamonds for the later fee are included.
        int diamonds = ann.Account.Wallet.Diamonds;
        ann.Search(mode: 2);
        Assert.Equal(["waitmatch", "matchinfo"], ann.EventNames);
        var seats = _lobby.Start(ann);
        // One early jump gives Ann a height above 0, which is what the league records even though
        // the bot wins.
        seats[0].SendEvent(SyncEventKind.Jump, 160, size: 16);
        _lobby.Finish(seats, time: 1600);

        int height = (int)ann.Take("resultinfo")!["lose"]!["height"]!;
        Assert.NotEqual(0, height);
        Assert.Equal((height, diamonds, StartGold), (ann.Account.League.BestHeight, ann.Account.Wallet.Diamonds, ann.Gold));
        Assert.Equal(0, ann.Account.Progress.Losses);

        var firstEntry = ann.Account.League.LastEntry;
        // The first entry was free. This one falls into the cooldown and costs 15 diamonds as soon
        // as the race is offered.
        ann.Search(mode: 2);
        Assert.Equal((diamonds - 15, 2), (ann.Account.Wallet.Diamonds, ann.Account.League.Entries));
        _lobby.World.RestartServers();
        var league = ann.Account.League;
        // The restart voids the open race, which gives back the fee and also restores the number
        // of entries and the time of the last one.
        Assert.Equal((diamonds, 1, firstEntry), (ann.Account.Wallet.Diamonds, league.Entries, league.LastEntry));
    }

    [Fact]
    public void ADrawnLeagueRaceKeepsItsFee()
    {
        var ann = _lobby.Join();
        ann.Update(account => account.Wallet.Add(Currency.Diamonds, 15, Reason.TestGrant));
        ann.Search(mode: 2);
        // Uses up the free entry, so that the next search has to pay the fee.
        _lobby.Finish(_lobby.Start(ann), time: 0);
        int diamonds = ann.Account.Wallet.Diamonds;
        ann.Search(mode: 2); // during the cooldown

        // The highest id belongs to the race just offered, which is still open.
        long race = _lobby.World.Store.QueryNumber("SELECT max(id) FROM race")!.Value;
        string bot = $"{ann.Take("matchinfo")!["other"]!["lumoid"]}";
        // Settled by hand with two equal heights, since the climb of the bot cannot be chosen. A
        // drawn race for gold returns its stake, but a drawn league race keeps the fee.
        new RaceBook(_lobby.Servers.Services).Settle(
            race, RaceResult.Of([new(ann.Id, Height: 50, HasLeft: false), new(bot, Height: 50, HasLeft: false)]));

        Assert.Equal(diamonds - 15, ann.Account.Wallet.Diamonds);
    }

    [Fact]
    public void ALeagueRaceThatIsVoidOnlyOnTheNextDayDoesNotEndThePeriod()
    {
        var ann = _lobby.Join();
        ann.Search(mode: 2);
        _lobby.World.Skip(TimeSpan.FromDays(1));
        // The race from the day before is voided at this start, and undoing its entry must not be
        // taken for the end of a league period.
        _lobby.World.RestartServers();

        Assert.Null(ann.Account.League.LastResult);
    }

    [Fact]
    public void TheLeagueIsClosedInTheLastHourOfTheDay()
    {
        var ann = _lobby.Join();
        _lobby.World.Skip(TimeSpan.FromHours(14));
        ann.Search(mode: 2);
        // The error is the only event, so the search never began to wait.
        Assert.Equal(["ERRCODE"], ann.EventNames);
    }

    [Fact]
    public void GivingUpBeforeTheStartLosesTheStake()
    {
        var (ann, bob) = _lobby.Pair();
        // Ann enters and leaves before the start, while Bob has not even entered. Entering is what
        // makes it a loss, as staying away would still be free.
        new Stage.FakeClient(_lobby.Servers.Stage)
            .Enter(ann.Id, $"{ann.Take("matchinfo")!["roomid"]}")
            .Send(ECLIENTINTER.CI_ExitRoom);
        _lobby.Run(.1);
        Assert.Equal((StartGold - 100, StartGold + 90), (ann.Gold, bob.Gold));
    }
}
