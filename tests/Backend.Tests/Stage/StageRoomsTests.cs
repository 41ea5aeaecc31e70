/*
 * Specifies the life of a stage room, from entering and getting ready through relaying events to
 * the result and the freeing of the room. Tests act through FakeClient, move the clock with
 * StageFixture.Run and compare the received texts, in which a player appears as seat 0 or 1.
 * StartRace leaves the clock 4 seconds in, with the Start events sent and the received lists
 * emptied, so later texts stem from the test itself. Many tests look just before and just after a
 * time limit, so a changed limit in StageRooms shows up here. Event times are in milliseconds and
 * multiples of 16.
 */
using Climbrace.Backend.Stage;
using Climbrace.Game.Match;

namespace Climbrace.Backend.Tests.Stage;

public class StageRoomsTests
{
    [Fact]
    public void EnteringAgainGetsTheSameReplyAndClosesTheOldConnection()
    {
        // A JumpRecord makes a seat a bot, which the reply marks with True and sends along with
        // the record.
        var stage = new StageFixture(new("ann"), new("bot") { JumpRecord = "480,960," });
        var ann = stage.Enter("ann");
        string answer = ann.Received[0];
        Assert.StartsWith("room 77 False {\"lumoid\":\"ann\",", answer);
        Assert.Contains(" True {\"lumoid\":\"bot\",", answer);
        Assert.Contains("\"jump_record\":\"480,960,\"", answer);

        Assert.Equal(answer, stage.Enter("ann").Received[0]);
        Assert.True(ann.IsClosed);
    }

    [Theory]
    [InlineData("ann", "r2", "error InvalidMatchInfo")]
    [InlineData("eve", "r1", "error FailEnterRoom")]
    [InlineData("bot", "r1", "error FailEnterRoom")]
    public void StrangersAreRejectedWithAnErrorCode(string account, string room, string error)
    {
        var stage = new StageFixture(new("ann"), new("bot") { JumpRecord = "" });
        var stranger = new FakeClient(stage.Rooms);
        // The error packet is sent before the exception leaves Receive, so the client still learns
        // the reason.
        Assert.Throws<InvalidDataException>(() => stranger.Enter(account, room));
        Assert.Equal([error], stranger.Received);
    }

    [Fact]
    public void AConnectionThatEntersNoRoomIsClosedAfterTenSeconds()
    {
        var stage = new StageFixture();
        var (ann, eve) = (stage.Enter("ann"), new FakeClient(stage.Rooms));
        // Eve sends keep-alives too, which shows that they do not extend the time for entering.
        stage.Run(9.9, ann, eve);
        Assert.False(eve.IsClosed);
        stage.Run(.2, ann, eve);
        Assert.Equal((false, true), (ann.IsClosed, eve.IsClosed));
    }

    [Fact]
    public void AnUnknownPacketIsSkipped()
    {
        var (ann, bob) = new StageFixture().StartRace();
        // An unknown id is no error: nothing is thrown or relayed, and the jump after it arrives
        // as usual.
        ann.Send((ECLIENTINTER)99, packet => packet.Encode4(1));
        ann.SendEvent(SyncEventKind.Jump, 160, 16);
        Assert.Equal(["0 Jump 160"], bob.Received);
    }

    [Fact]
    public void TheRaceStartsThreeSecondsAfterTheLastPlayerIsReady()
    {
        var stage = new StageFixture();
        var (ann, bob) = (stage.Enter("ann"), stage.Enter("bob"));
        ann.SendReady();
        stage.Run(9, ann, bob);
        // Bob is ready at 9 seconds, so the start is due at 12. It is still missing after exactly
        // 3 seconds and arrives within the next 0.3.
        bob.SendReady();
        stage.Run(3, ann, bob);
        Assert.Equal(["ready 0 True", "ready 1 True"], ann.Received[1..]);
        stage.Run(.3, ann, bob);
        Assert.Equal("start 01:00:12", ann.Received[^1]);
        Assert.Equal("start 01:00:12", bob.Received[^1]);
        // Over the 12.3 seconds this amounts to about one keep-alive request per second.
        Assert.Equal(13, ann.AliveRequests);
    }

    [Fact]
    public void APlayerWhoMissedTheStartGetsItAfterReconnectingUnlessAlreadyRacing()
    {
        var stage = new StageFixture();
        var (ann, bob) = (stage.Enter("ann"), stage.Enter("bob"));
        ann.SendReady();
        ann.Disconnect();
        bob.SendReady();
        stage.Run(5, bob);

        // Her ready from before the disconnect still counts and the 3 seconds are long over, so
        // the start follows at once, at 5 seconds.
        ann = stage.Enter("ann");
        stage.Run(4, ann, bob);
        Assert.Equal(["ready 1 True", "start 01:00:05"], ann.Received[1..]);

        // She returns at 9 seconds. A start that was sent before but not answered by a Start event
        // is repeated after 3 seconds, at 12.
        ann = stage.Enter("ann"); // the start packet itself was lost
        stage.Run(4, ann, bob);
        Assert.Equal(["ready 1 True", "start 01:00:12"], ann.Received[1..]);

        ann = stage.Enter("ann");
        // Her own Start event proves that she is racing, so no further start is sent.
        ann.SendEvent(SyncEventKind.Start, 0);
        stage.Run(4, ann, bob);
        Assert.DoesNotContain(ann.Received, text => text.StartsWith("start"));
    }

    [Theory]
    [InlineData(SyncEventKind.Jump, 16, true)]
    [InlineData(SyncEventKind.Dead, 16, true)]
    [InlineData(SyncEventKind.TouchInput, 4, true)]
    [InlineData(SyncEventKind.Finish, 12, true)]
    [InlineData(SyncEventKind.Record, 12, false)]
    [InlineData(SyncEventKind.HackCombo, 0, false)]
    [InlineData(SyncEventKind.BotRecord, 14, false)]
    [InlineData(SyncEventKind.BotComplete, 14, false)]
    public void OnlyEventsThatAClientCanRunAreRelayed(SyncEventKind type, int size, bool isRelayed)
    {
        // A relayed event goes to the sender as well, as an echo. The other kinds are dropped
        // without an exception.
        var (ann, bob) = new StageFixture().StartRace();
        bob.SendEvent(type, 320, size);
        string[] expected = isRelayed ? [$"1 {type} 320"] : [];
        Assert.Equal(expected, ann.Received);
        Assert.Equal(expected, bob.Received);
    }

    [Fact]
    public void AReconnectedPlayerGetsMissedEventsAndDuplicatesAreOnlyEchoed()
    {
        var stage = new StageFixture();
        var (ann, bob) = stage.StartRace();
        ann.SendEvent(SyncEventKind.Jump, 160, 16);
        ann.Disconnect();
        bob.SendEvent(SyncEventKind.Jump, 320, 16);
        bob.SendEvent(SyncEventKind.Finish, 640, 12);
        bob.Received.Clear();

        ann = stage.Enter("ann");
        ann.Received.Clear();
        // A since of 0 returns the whole list, even the Start at time 0. Otherwise the bound is
        // exclusive: 320 leaves out the jump at 320.
        ann.RequestEvents(player: 1, since: 0);
        ann.RequestEvents(player: 1, since: 320);
        // The jump at 160 was stored before the disconnect, so the repetition is echoed to ann but
        // not relayed to bob again.
        ann.SendEvent(SyncEventKind.Jump, 160, 16);
        ann.SendEvent(SyncEventKind.Jump, 480, 16);
        Assert.Equal(
            ["list 1, 1 Start 0, 1 Jump 320, 1 Finish 640", "list 1, 1 Finish 640", "0 Jump 160", "0 Jump 480"],
            ann.Received);
        Assert.Equal(["0 Jump 480"], bob.Received);
    }

    [Fact]
    public void TheOpponentIsNotifiedOfASilentPlayer()
    {
        var stage = new StageFixture();
        var (ann, bob) = stage.StartRace();
        // After 3.5 seconds without a packet bob is told that ann is silent, and her next
        // keep-alive takes that back.
        stage.Run(3.5, bob);
        ann.Send(ECLIENTINTER.CI_AliveAck);
        stage.Run(.1);
        Assert.Equal(["status 0 True", "status 0 False"], bob.Received);
        Assert.Empty(ann.Received);

        stage.Run(20, bob);
        // The second number of an exit is 3 for a player who is connected but silent, 1 for one
        // without a connection, and 0 once the player is back.
        Assert.Equal("exit 0 3", bob.Received[^1]);
        bob.Disconnect();
        stage.Run(20, ann);
        Assert.Equal("exit 1 1", ann.Received[^1]);

        bob = stage.Enter("bob");
        bob.SendReady();
        stage.Run(.1, ann, bob);
        Assert.Equal(["exit 1 0", "status 1 False"], ann.Received[^2..]);
        Assert.Contains("exit 0 0", bob.Received);
    }

    [Fact]
    public void TheRaceStartsWithoutAPlayerWhoNeverEnters()
    {
        var stage = new StageFixture();
        var ann = stage.Enter("ann");
        ann.SendReady();
        // A player who has not entered within 30 seconds is reported as gone and counted as ready,
        // so the start comes at 30 + 3 = 33 seconds.
        stage.Run(29.9, ann);
        Assert.DoesNotContain("ready 1 True", ann.Received);
        stage.Run(4, ann);
        Assert.Equal(["exit 1 1", "ready 1 True", "start 01:00:33"], ann.Received[^3..]);
    }

    [Fact]
    public void TheRaceStartsWithoutAPlayerWhoNeverGetsReadyButASlowOneCanJoin()
    {
        var stage = new StageFixture();
        // Here each player has a ticket of their own, and both tickets lead to the same room.
        stage.Rooms.Open(new(1, 77, [new("ann"), new("bob")]), ["ann's", "bob's"], _ => { });
        var (ann, bob) = (stage.Enter("ann", "ann's"), stage.Enter("bob", "bob's"));
        ann.SendReady();
        // Bob is connected and merely not ready, so the wait is longer than for an absent player:
        // 55 seconds, then 3 more until the start at 58.
        stage.Run(54, ann, bob);
        Assert.DoesNotContain("ready 1 True", ann.Received);
        stage.Run(5, ann, bob);
        Assert.Equal(["ready 1 True", "start 01:00:58"], ann.Received[^2..]);
        Assert.DoesNotContain(bob.Received, text => text.StartsWith("start"));

        // Bob, who was passed over, is ready at 59 seconds and gets a start of his own at 62.
        bob.SendReady();
        stage.Run(4, ann, bob);
        Assert.Equal("start 01:01:02", bob.Received[^1]);
    }

    [Fact]
    public void LeavingEndsTheRaceForBoth()
    {
        var (ann, bob) = new StageFixture().StartRace();
        // An exit on purpose has the number 2 and is sent at once, to the leaving player too.
        ann.Send(ECLIENTINTER.CI_ExitRoom);
        Assert.Equal(["exit 0 2"], ann.Received);
        Assert.Equal(["exit 0 2"], bob.Received);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APlayerWhoWasLoadingOrDisconnectedLearnsThatTheOpponentHasLeft(bool wasDisconnected)
    {
        var stage = new StageFixture();
        var (ann, bob) = (stage.Enter("ann"), stage.Enter("bob"));
        bob.SendReady();
        if (wasDisconnected)
        {
            ann.SendReady();
            ann.Disconnect();
        }
        bob.Send(ECLIENTINTER.CI_ExitRoom);
        stage.Run(.1, bob);

        if (wasDisconnected)
            ann = stage.Enter("ann");
        // With the list emptied here, the exit must come in answer to her ready, even if she was
        // told before.
        ann.Received.Clear();
        ann.SendReady();

        Assert.Contains("exit 1 2", ann.Received);
    }

    [Fact]
    public void MatchFinishedIsSentEverySecondFromThreeSecondsAfterTheLastDeath()
    {
        var stage = new StageFixture();
        var (ann, bob) = stage.StartRace();
        ann.SendEvent(SyncEventKind.Dead, 320, 16);
        // Nine seconds with one player dead bring no message; the 3 seconds count from the second
        // death.
        stage.Run(9, ann, bob);
        bob.SendEvent(SyncEventKind.Dead, 640, 16);
        bob.Received.Clear();
        stage.Run(2.9, ann, bob);
        Assert.Empty(bob.Received);
        // Five seconds after that death the message has come twice, at about 3 and 4 seconds.
        stage.Run(2.1, ann, bob);
        Assert.Equal(["error MatchFinished", "error MatchFinished"], bob.Received);
    }

    /// <summary>
    /// Bob is gone after 20 s. Ann is dead and learns 3 s later that the match is over, unless Bob returns before that.
    /// </summary>
    [Theory]
    [InlineData(22, SyncEventKind.Dead, SyncEventKind.Jump, false)]
    [InlineData(25, SyncEventKind.Dead, SyncEventKind.Jump, true)]
    [InlineData(22, SyncEventKind.Dead, SyncEventKind.Dead, true)]
    [InlineData(25, SyncEventKind.Jump, SyncEventKind.Jump, false)]
    [InlineData(25, SyncEventKind.Jump, SyncEventKind.Dead, false)]
    public void APlayerWhoReturnsInTimeRacesOn(
        double silence, SyncEventKind annsLast, SyncEventKind bobsLast, bool isMatchFinished)
    {
        // The limit is 20 + 3 = 23 seconds: a jump after 22 keeps the match open, one after 25 is
        // too late. If ann's last event is a jump she is still racing, and bob may return even
        // after 25 seconds.
        var stage = new StageFixture();
        var (ann, bob) = stage.StartRace();
        ann.SendEvent(annsLast, 320, 16);
        stage.Run(silence, ann);
        bob.SendEvent(bobsLast, 320, 16);
        stage.Run(10, ann, bob);

        Assert.Equal(isMatchFinished, bob.Received.Contains("error MatchFinished"));
    }

    /// <summary>A dead bot and an opponent who is gone too wait for nothing. The whole run may arrive at once.</summary>
    [Theory]
    [InlineData(true, 25)]
    [InlineData(true, 62)]
    [InlineData(false, 62)]
    public void WhileNobodyWaitsForTheResultAPlayerMayReturnUntilTheTimeIsUp(bool isAgainstBot, double silence)
    {
        // An empty JumpRecord is a bot that never jumps, while null is a human player. The human
        // bob gets ready and then stays silent.
        var stage = new StageFixture(new("ann"), new("bob") { JumpRecord = isAgainstBot ? "" : null });
        var ann = stage.Enter("ann");
        ann.SendReady();
        if (!isAgainstBot)
            stage.Enter("bob").SendReady();
        stage.Run(4, ann);
        ann.SendEvent(SyncEventKind.BotDead, 320, 18);

        // With the 4 seconds before it, even the longest silence ends at 66 seconds, before the
        // race's time is up at about 71.
        stage.Run(silence);
        Assert.Null(stage.Result);
        ann.SendEvent(SyncEventKind.Jump, 24_000, 16);
        ann.SendEvent(SyncEventKind.Finish, 24_000, 12);
        stage.Run(.1);

        Assert.Equal(("ann", false), (stage.Result!.Winner.Account, stage.Result.Winner.HasLeft));
    }

    [Fact]
    public void AfterTheLastDeathTheResultDoesNotWaitLongForAMissingFinish()
    {
        var stage = new StageFixture();
        var (ann, bob) = stage.StartRace();
        ann.SendEvent(SyncEventKind.Dead, 320, 16);
        bob.SendEvent(SyncEventKind.Dead, 640, 16);
        stage.Run(4, ann, bob);
        ann.SendEvent(SyncEventKind.Finish, 640, 12);
        // Bob never sends his Finish. The result is there 8.5 seconds after the last death at the
        // latest.
        stage.Run(4.5, bob);
        Assert.NotNull(stage.Result);
    }

    [Fact]
    public void TheResultWaitsForBothToFinish()
    {
        var stage = new StageFixture();
        var (ann, bob) = stage.StartRace();
        bob.SendEvent(SyncEventKind.Jump, 320, 16);
        stage.Run(60, ann, bob);
        ann.SendEvent(SyncEventKind.Finish, 60_000, 12);
        stage.Run(1, bob);
        // Ann's Finish alone settles nothing while bob is still connected and racing.
        Assert.Null(stage.Result);

        bob.SendEvent(SyncEventKind.Finish, 59_008, 12);
        stage.Run(.1);
        // Each run ends at its player's own finish time. Bob wins because the fixture's judge
        // counts his three events against ann's two.
        Assert.Equal([60_000, 59_008], stage.Record!.Runs.Select(run => run.End));
        Assert.Equal("bob", stage.Result!.Winner.Account);
    }

    [Theory]
    [InlineData(true, 5)]
    [InlineData(false, 20)]
    public void APlayerWhoLeavesOrDisconnectsLosesWithoutALongWait(bool isGivingUp, double seconds)
    {
        var stage = new StageFixture();
        var (ann, bob) = stage.StartRace();
        // The jump gives both runs two events, so their heights are equal and HasLeft has to tell
        // the players apart.
        ann.SendEvent(SyncEventKind.Jump, 320, 16);
        if (isGivingUp)
            ann.Send(ECLIENTINTER.CI_ExitRoom);
        bob.SendEvent(SyncEventKind.Finish, 640, 12);
        ann.Disconnect();
        // The two runs enclose the limit by 0.2 seconds on either side: about 5 seconds after
        // giving up, about 20 after a mere disconnect.
        stage.Run(seconds - .2);
        Assert.Null(stage.Result);
        stage.Run(.4);
        Assert.Equal(("bob", true), (stage.Result!.Winner.Account, stage.Result.Loser.HasLeft));
    }

    [Fact]
    public void ARaceThatNobodyFinishesEndsAfterItsTime()
    {
        var stage = new StageFixture(new("ann"), new("bot") { JumpRecord = "" });
        var ann = stage.Enter("ann");
        ann.SendReady();
        // The bot needs no ready, so the start comes after 3 seconds. The 60-second race and some
        // 8 seconds for late packets bring the end to just after 71.
        stage.Run(3.2 + 67.8, ann);
        Assert.Null(stage.Result);
        stage.Run(.3, ann);
        // Without a Finish a run counts as lasting the full 60,000 ms.
        Assert.Equal([60_000, 60_000], stage.Record!.Runs.Select(run => run.End));
        Assert.True(stage.Result!.IsDraw);
    }

    [Theory]
    [InlineData(SyncEventKind.Jump, 330, 16)] // between two steps: it would block the opponent's queue forever
    [InlineData(SyncEventKind.Jump, 144, 16)] // before an earlier one
    [InlineData(SyncEventKind.Jump, 16_000, 16)] // in the future
    [InlineData(SyncEventKind.Jump, -16, 16)]
    [InlineData(SyncEventKind.Jump, 320, 15)]
    [InlineData(SyncEventKind.Jump, 320, 17)]
    [InlineData((SyncEventKind)12, 320, 0)]
    public void InvalidEventsAreRejectedAndNotRelayed(SyncEventKind type, int time, int size)
    {
        var (ann, bob) = new StageFixture().StartRace();
        // An accepted event at 160 makes 144 a step back in time. The race is about a second old,
        // so 16,000 lies ahead, while 320 is a valid time and those cases fail by their size or
        // kind.
        ann.SendEvent(SyncEventKind.TouchInput, 160, 4);
        bob.Received.Clear();
        Assert.Throws<InvalidDataException>(() => ann.SendEvent(type, time, size));
        // The seats are 0 and 1, so a request for seat 2 is rejected like an invalid event.
        Assert.Throws<InvalidDataException>(() => ann.RequestEvents(player: 2, since: 0));
        Assert.Empty(bob.Received);
    }

    [Fact]
    public void ATicketAdmitsOnlyItsOwnAccount()
    {
        var stage = new StageFixture();
        stage.Rooms.Open(new(1, 77, [new("ann"), new("bob")]), ["ann's", "bob's"], _ => { });
        var bob = stage.Enter("bob", "bob's");

        // Unlike a proper second entry, a rejected one must not replace bob's existing connection.
        Assert.Throws<InvalidDataException>(() => stage.Enter("bob", "ann's"));
        Assert.False(bob.IsClosed);
    }

    [Fact]
    public void ALateStartOrARepeatedReadyDoesNotMoveTheEnd()
    {
        var stage = new StageFixture();
        var (ann, bob) = (stage.Enter("ann"), stage.Enter("bob"));
        ann.SendReady();
        bob.SendReady();
        stage.Run(3.2, ann, bob);
        ann.SendEvent(SyncEventKind.Start, 0);
        // Bob repeats his ready six times over 60 seconds and never sends a Start; neither may
        // restart the clock.
        for (int i = 0; i < 6; i++)
        {
            bob.SendReady();
            stage.Run(10, ann, bob);
        }
        stage.Run(4.1, ann, bob);
        // At 67.3 seconds the players are told that the match is over, but the result waits for
        // late packets until about 71, as in a race that nobody finishes.
        Assert.Equal(("error MatchFinished", null), (bob.Received[^1], stage.Result));
        stage.Run(4, ann, bob);

        Assert.NotNull(stage.Result);
        // Bob's seven readies reach ann as a single one.
        Assert.Single(ann.Received, "ready 1 True");
    }

    [Fact]
    public void AFrozenServerReadsWaitingPacketsBeforeItTimesPlayersOut()
    {
        var stage = new StageFixture();
        var (ann, bob) = stage.StartRace();
        // The clock jumps by 25 seconds, more than the 20 after which a silent player counts as
        // gone, but no tick happens in between.
        stage.Freeze(25);
        stage.Run(.5);
        ann.SendEvent(SyncEventKind.Jump, 24_000, 16);
        stage.Run(10, ann, bob);

        Assert.Null(stage.Result);
        // Neither a status nor an exit was sent: the frozen time was not held against the players,
        // and the late jump is accepted.
        Assert.Equal(["0 Jump 24000"], bob.Received);
    }

    [Fact]
    public void EventsBeforeTheStartOrAfterTheOwnDeathAreDropped()
    {
        var stage = new StageFixture();
        // Nobody is ready yet, so this jump is ignored without an exception and is missing from
        // the record below.
        stage.Enter("ann").SendEvent(SyncEventKind.Jump, 160, 16);
        var (ann, bob) = stage.StartRace();
        ann.SendEvent(SyncEventKind.Dead, 320, 16);
        ann.SendEvent(SyncEventKind.Jump, 480, 16);
        ann.SendEvent(SyncEventKind.Finish, 640, 12);
        bob.SendEvent(SyncEventKind.Finish, 640, 12);
        stage.Run(.1);

        var run = stage.Record!.Runs[0];
        Assert.Equal([SyncEventKind.Start, SyncEventKind.Dead, SyncEventKind.Finish], run.Events.Select(each => each.Kind));
        // The Finish after the death is kept as an event, but the run ends with the death at 320,
        // not at 640.
        Assert.Equal(320, run.End);
    }

    [Theory]
    [InlineData(59_008, false, 59_008)]
    [InlineData(640, false, 60_000)]
    [InlineData(640, true, 640)]
    public void OnlyAPlausibleFinishStopsTheBot(int finish, bool isGivingUp, int botEnd)
    {
        var stage = new StageFixture(new("ann"), new("bot") { JumpRecord = "" });
        var ann = stage.Enter("ann");
        ann.SendReady();
        // About 59 seconds of the race have passed. A Finish at 59,008 fits that, so the bot stops
        // there too; one at 640 does not, and the bot plays its full 60,000. After an exit the
        // early time is accepted for both.
        stage.Run(62, ann);
        if (isGivingUp)
            ann.Send(ECLIENTINTER.CI_ExitRoom);
        ann.SendEvent(SyncEventKind.Finish, finish, 12);
        stage.Run(.1);

        Assert.Equal([finish, botEnd], stage.Record!.Runs.Select(run => run.End));
    }

    [Fact]
    public void FloodsOfEmoticonsAndListRequestsAreCutShort()
    {
        var (ann, bob) = new StageFixture().StartRace();
        for (int i = 0; i < 1000; i++)
            ann.Send(ECLIENTINTER.CI_Emoticon, packet => packet.Encode4(1));
        // The clock stands still during the loop, so this is the limit for a single moment.
        // Surplus emoticons are dropped silently, whereas too many list requests throw.
        Assert.Equal(5, bob.Received.Count);
        Assert.Empty(ann.Received); // the sender has shown it already

        Assert.Throws<InvalidDataException>(() =>
        {
            for (int i = 0; i < 20; i++)
                ann.RequestEvents(player: 0, since: 0);
        });
    }

    [Fact]
    public void ARoomThatNeverStartsIsVoidNotifiesItsClientsAndIsFreed()
    {
        var stage = new StageFixture();
        RaceResult? result = null;
        stage.Rooms.Open(new(1, 77, [new("ann"), new("bob")]), ["ann's", "bob's"], end => result = end);
        var ann = stage.Enter("ann", "ann's");
        // Nobody gets ready, so instead of a start the room ends as void after about a minute.
        stage.Run(61.1, ann);
        Assert.True(result is { IsVoid: true, IsDraw: true });
        Assert.Equal("error MatchFinished", ann.Received[^1]);

        // The void room can still be entered for a while, and a latecomer is told within about a
        // second that the match is over.
        var bob = stage.Enter("bob", "bob's");
        stage.Run(1.1);
        Assert.Equal("error MatchFinished", bob.Received[^1]);

        stage.Run(90);
        // Freeing the room removes its result and closes the connections that are still open.
        Assert.False(stage.Rooms.TryGetResult("ann's", out _));
        Assert.True(ann.IsClosed && bob.IsClosed);
    }

    [Fact]
    public void TheResultOfARoomOpenedByHandIsFreedAfterTenMinutes()
    {
        var stage = new StageFixture();
        stage.StartRace().Ann.Send(ECLIENTINTER.CI_ExitRoom);
        // A room opened under a single name keeps its result for about 600 seconds: it is there
        // after 590 and gone after 610.
        stage.Run(590);
        Assert.True(stage.Rooms.TryGetResult(StageFixture.Room, out var result) && result is not null);
        stage.Run(20);
        Assert.False(stage.Rooms.TryGetResult(StageFixture.Room, out _));
    }
}
