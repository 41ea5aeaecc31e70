/*
 * Plays complete races, either from the recorded jumps of the tutorial opponents or with a
 * LookAheadPlayer on two courses. Settings in SimHost.main are made after the host starts and
 * before the race is built. A change to the simulation or the sheets that alters a recorded race
 * shows up as a different height or time.
 */
using Climbrace.Game.Tutorial;
using Climbrace.Host;
using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Tests.Sim;

/// <summary>Whole races on the shipped sheets.</summary>
public class RaceTests
{
    public static TheoryData<TutorialOpponent, bool, int, int> Opponents => new()
    {
        { TutorialOpponent.cGuidedOpponent, true, 92, 34 },
        { TutorialOpponent.cOpponents[0], true, 130, 30 },
        { TutorialOpponent.cOpponents[1], false, 66, 38 },
        { TutorialOpponent.cOpponents[2], false, 127, 50 },
    };

    [Theory, MemberData(nameof(Opponents))]
    public void ATutorialOpponentReplaysToItsRecordedResult(
        TutorialOpponent opponent, bool isFirstTutorial, int height, int seconds)
    {
        using var host = TestHost.Start();
        // The flag differs between the opponents and has to match the one their recording was made
        // for.
        SimHost.main.aIsFirstTutorial = isFirstTutorial;
        var character = VuzaCharacter.NewIntance(opponent.aCharacterNo);
        using var race = new SoloRace(
            VuzaMapSpecTable.get.FindSpec(1)!, opponent.aSeed, character, pPlayerIdx: 1, GameMode.Tutorial);

        // Empty entries are dropped because int.Parse would throw on them, for instance after a
        // trailing comma.
        race.Play([.. opponent.aJumpRecord.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)]);

        // The division cuts off the milliseconds, so 34 stands for 34,000 to 34,999 ms.
        Assert.Equal((height, seconds), (race.aPlayer.aRecordHeight, race.aRoom.aSyncTime / 1000));
    }

    [Theory]
    [InlineData(1), InlineData(6)]
    public void ACasualPlayerPassesEightyMetersOnEveryCourse(int mapNo)
    {
        using var host = TestHost.Start();
        var map = VuzaMapSpecTable.get.FindSpec(mapNo)!;
        // The map supplies the balance number, so it is looked up first, and the number is set
        // before a race reads the tables.
        SimHost.main.aBalanceNo = map.aBalanceNo;

        // Runs through the seeds from 0 to cStateCount - 1. The same seed goes to the course and
        // the player, so the one named in a failure message is enough to repeat that race.
        for (int seed = 0; seed < SyncRandom.cStateCount; seed++)
        {
            using var race = new SoloRace(map, seed, VuzaCharacter.NewIntance(1001));
            new LookAheadPlayer(race, LookAheadPlayer.cCasual, seed).Play();
            Assert.True(race.aPlayer.aRecordHeight >= 80, $"only {race.aPlayer.aRecordHeight} m with seed {seed}");
        }
    }
}
