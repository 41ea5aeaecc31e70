using Climbrace.Backend.Stage;
using Climbrace.Game.Match;

namespace Climbrace.Backend.Tests.Stage;

public class StageRoomsTests
{
    [Fact]
    public void EveryEntryGetsTheSameAnswer()
    {
        var table = new StageFixture(new("ann"), new("bot") { JumpRecord = "480,960," });
        var ann = table.Enter("ann");
        string answer = ann.Heard[0];
        Assert.StartsWith("room 77 False {\"lumoid\":\"ann\",", answer);
        Assert.Contains(" True {\"lumoid\":\"bot\",", answer);
        Assert.Contains("\"jump_record\":\"480,960,\"", answer);

        Assert.Equal(answer, table.Enter("ann").Heard[0]);
        Assert.True(ann.IsEnded);
    }

    [Theory]
    [InlineData("ann", "r2", "error InvalidMatchInfo")]
    [InlineData("eve", "r1", "error FailEnterRoom")]
    [InlineData("bot", "r1", "error FailEnterRoom")]
    public void StrangersAreToldWhyAndSentAway(string account, string room, string told)
    {
        var table = new StageFixture(new("ann"), new("bot") { JumpRecord = "" });
        var stranger = new Player(table);
        Assert.Throws<InvalidDataException>(() => stranger.Say(ECLIENTINTER.CI_EnterRoom, packet =>
        {
            packet.EncodeStr(account);
            packet.EncodeStr(room);
        }));
        Assert.Equal([told], stranger.Heard);
    }

    [Fact]
    public void TheRaceStartsThreeSecondsAfterTheLastWordOfReadiness()
    {
        var table = new StageFixture();
        var (ann, bob) = (table.Enter("ann"), table.Enter("bob"));
        ann.SayReady();
        table.Run(9, ann, bob);
        bob.SayReady();
        table.Run(3, ann, bob);
        Assert.Equal(["ready 0 True", "ready 1 True"], ann.Heard[1..]);
        table.Run(.3, ann, bob);
        Assert.Equal("start 01:00:12", ann.Heard[^1]);
        Assert.Equal("start 01:00:12", bob.Heard[^1]);
        Assert.Equal(13, ann.AliveRequests);
    }

    [Fact]
    public void WhoWasAwayAtTheStartIsStartedWhenHeIsBackUnlessHeRacesAlready()
    {
        var table = new StageFixture();
        var (ann, bob) = (table.Enter("ann"), table.Enter("bob"));
        ann.SayReady();
        ann.Lose();
        bob.SayReady();
        table.Run(5, bob);

        ann = table.Enter("ann");
        table.Run(4, ann, bob);
        Assert.Equal(["ready 1 True", "start 01:00:05"], ann.Heard[1..]);

        ann = table.Enter("ann"); // the word itself was lost on the way
        table.Run(4, ann, bob);
        Assert.Equal(["ready 1 True", "start 01:00:12"], ann.Heard[1..]);

        ann = table.Enter("ann");
        ann.Happened(SyncEventKind.Start, 0);
        table.Run(4, ann, bob);
        Assert.DoesNotContain(ann.Heard, words => words.StartsWith("start"));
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
    public void WhatAClientCanRunReachesBothPlayers(SyncEventKind type, int size, bool isRelayed)
    {
        var (ann, bob) = new StageFixture().StartRace();
        bob.Happened(type, 320, size);
        string[] expected = isRelayed ? [$"1 {type} 320"] : [];
        Assert.Equal(expected, ann.Heard);
        Assert.Equal(expected, bob.Heard);
    }

    [Fact]
    public void AReturningPlayerLearnsWhatHeMissedAndRepeatsWhatWasLost()
    {
        var table = new StageFixture();
        var (ann, bob) = table.StartRace();
        ann.Happened(SyncEventKind.Jump, 160, 16);
        ann.Lose();
        bob.Happened(SyncEventKind.Jump, 320, 16);
        bob.Happened(SyncEventKind.Finish, 640, 12);
        bob.Heard.Clear();

        ann = table.Enter("ann");
        ann.Heard.Clear();
        ann.Ask(player: 1, since: 0);
        ann.Ask(player: 1, since: 320);
        ann.Happened(SyncEventKind.Jump, 160, 16);
        ann.Happened(SyncEventKind.Jump, 480, 16);
        Assert.Equal(["list 1, 1 Start 0, 1 Jump 320, 1 Finish 640", "list 1, 1 Finish 640", "0 Jump 160", "0 Jump 480"], ann.Heard);
        Assert.Equal(["0 Jump 480"], bob.Heard);
    }

    [Fact]
    public void SilenceIsToldToTheOtherPlayer()
    {
        var table = new StageFixture();
        var (ann, bob) = table.StartRace();
        table.Run(3.5, bob);
        ann.Say(ECLIENTINTER.CI_AliveAck);
        table.Run(.1);
        Assert.Equal(["status 0 True", "status 0 False"], bob.Heard);
        Assert.Empty(ann.Heard);

        table.Run(20, bob);
        Assert.Equal("exit 0 3", bob.Heard[^1]);
        bob.Lose();
        table.Run(20, ann);
        Assert.Equal("exit 1 1", ann.Heard[^1]);
    }

    [Fact]
    public void NobodyWaitsForAPlayerWhoDoesNotCome()
    {
        var table = new StageFixture();
        var ann = table.Enter("ann");
        ann.SayReady();
        table.Run(29.9, ann);
        Assert.DoesNotContain("ready 1 True", ann.Heard);
        table.Run(4, ann);
        Assert.Equal(["exit 1 1", "ready 1 True", "start 01:00:33"], ann.Heard[^3..]);
    }

    [Fact]
    public void LeavingEndsTheRaceForBoth()
    {
        var (ann, bob) = new StageFixture().StartRace();
        ann.Say(ECLIENTINTER.CI_ExitRoom);
        Assert.Equal(["exit 0 2"], ann.Heard);
        Assert.Equal(["exit 0 2"], bob.Heard);
    }

    [Fact]
    public void WhenAllAreOverTheyAreToldThreeSecondsLaterEachSecond()
    {
        var table = new StageFixture();
        var (ann, bob) = table.StartRace();
        ann.Happened(SyncEventKind.Dead, 320, 16);
        table.Run(9, ann, bob);
        bob.Happened(SyncEventKind.Dead, 640, 16);
        bob.Heard.Clear();
        table.Run(2.9, ann, bob);
        Assert.Empty(bob.Heard);
        table.Run(2.1, ann, bob);
        Assert.Equal(["error MatchFinished", "error MatchFinished"], bob.Heard);
    }

    [Fact]
    public void TheResultWaitsForBothToFinish()
    {
        var table = new StageFixture();
        var (ann, bob) = table.StartRace();
        bob.Happened(SyncEventKind.Jump, 320, 16);
        table.Run(60, ann, bob);
        ann.Happened(SyncEventKind.Finish, 60_000, 12);
        table.Run(1, bob);
        Assert.Null(table.Result);

        bob.Happened(SyncEventKind.Finish, 59_008, 12);
        table.Run(.1);
        Assert.Equal([60_000, 59_008], table.Record!.Runs.Select(run => run.End));
        Assert.Equal("bob", table.Result!.Winner.Account);
    }

    [Theory]
    [InlineData(true, 5)]
    [InlineData(false, 20)]
    public void WhoLeavesOrStaysAwayLosesAndIsNotWaitedForLong(bool isGivingUp, double seconds)
    {
        var table = new StageFixture();
        var (ann, bob) = table.StartRace();
        ann.Happened(SyncEventKind.Jump, 320, 16);
        if (isGivingUp)
            ann.Say(ECLIENTINTER.CI_ExitRoom);
        bob.Happened(SyncEventKind.Finish, 640, 12);
        ann.Lose();
        table.Run(seconds - .2);
        Assert.Null(table.Result);
        table.Run(.4);
        Assert.Equal(("bob", true), (table.Result!.Winner.Account, table.Result.Loser.HasLeft));
    }

    [Fact]
    public void ARaceThatNobodyFinishesEndsAfterItsTime()
    {
        var table = new StageFixture(new("ann"), new("bot") { JumpRecord = "" });
        var ann = table.Enter("ann");
        ann.SayReady();
        table.Run(3.2 + 64.8, ann);
        Assert.Null(table.Result);
        table.Run(.3, ann);
        Assert.Equal([60_000, 60_000], table.Record!.Runs.Select(run => run.End));
        Assert.True(table.Result!.IsDraw);
    }

    [Theory]
    [InlineData(SyncEventKind.Jump, 330, 16)] // between two steps: it would block the other side for ever
    [InlineData(SyncEventKind.Jump, 144, 16)] // before an earlier one
    [InlineData(SyncEventKind.Jump, -16, 16)]
    [InlineData(SyncEventKind.Jump, 320, 15)]
    [InlineData(SyncEventKind.Jump, 320, 17)]
    [InlineData((SyncEventKind)12, 320, 0)]
    public void ImpossibleEventsEndTheConnectionAndReachNobody(SyncEventKind type, int time, int size)
    {
        var (ann, bob) = new StageFixture().StartRace();
        ann.Happened(SyncEventKind.TouchInput, 160, 4);
        bob.Heard.Clear();
        Assert.Throws<InvalidDataException>(() => ann.Happened(type, time, size));
        Assert.Throws<InvalidDataException>(() => ann.Ask(player: 2, since: 0));
        Assert.Empty(bob.Heard);
    }
}
