/*
 * Checks that RaceRunner's judging agrees with a race played directly in the simulation.
 * MakeJumpRecord supplies jump times, which are played once through SoloRace and once, as sync
 * events, through Judge; both must reach the same height. Each test starts a TestHost first and
 * disposes it last.
 */
using Climbrace.Backend.Stage;
using Climbrace.Host;
using Climbrace.Rules.Data;
using Climbrace.Rules.Sim;

namespace Climbrace.Backend.Tests.Stage;

public class RaceRunnerTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(6)] // another balance
    public void TheReplayReachesTheHeightOfTheOriginalRun(int map)
    {
        using var host = TestHost.Start();
        var runner = new RaceRunner();
        var race = new Race(map, 4711, [new("ann"), new("bob") { Character = 2001 }]);
        string jumps = runner.MakeJumpRecord(race, seat: 1);
        // The record is a comma-separated list of times that may end in a comma, hence the removal
        // of empty entries.
        var events = jumps.Split(',', StringSplitOptions.RemoveEmptyEntries)
            .Select(time => new SyncEvent(SyncEventKind.Jump, int.Parse(time), new byte[16]))
            .Prepend(new(SyncEventKind.Start, 0, []))
            .ToArray();

        var character = VuzaCharacter.NewIntance(2001);
        // Map, seed, character and seat have to match the race, or the heights could not be
        // compared.
        using var played = new SoloRace(VuzaMapSpecTable.get.FindSpec(map)!, race.Seed, character, pPlayerIdx: 1);
        played.Play([.. events[1..].Select(jump => jump.Time)]);
        Assert.True(played.aPlayer.aRecordHeight > 80);

        var result = runner.Judge(new(race, [new([], 60_000, false), new(events, 60_000, false)]));
        Assert.Equal(("bob", played.aPlayer.aRecordHeight), (result.Winner.Account, result.Winner.Height));
        Assert.InRange(result.Loser.Height, 0, 5);

        // With a JumpRecord the seat is replayed from the record, so its empty event list gives
        // the same result.
        var bot = race with { Players = [race.Players[0], race.Players[1] with { JumpRecord = jumps }] };
        Assert.Equal(result, runner.Judge(new(bot, [new([], 60_000, false), new([], 60_000, false)])));

        // Ending bob's run at 8,000 instead of 60,000 cuts off his later jumps and at least halves
        // his height.
        result = runner.Judge(new(race, [new([], 60_000, false), new(events, 8_000, false)]));
        Assert.InRange(result.Winner.Height, 5, played.aPlayer.aRecordHeight / 2);
    }

    [Fact]
    public void UnknownMapsAndCharactersAreRejected()
    {
        using var host = TestHost.Start();
        var runner = new RaceRunner();
        Assert.Throws<ArgumentException>(() => runner.Validate(new(99, 1, [new("ann"), new("bob")])));
        Assert.Throws<ArgumentException>(
            () => runner.Validate(new(1, 1, [new("ann"), new("bob") { Character = 7 }])));
    }
}
