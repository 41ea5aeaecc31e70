/*
 * Lets the flame catch a motionless bot and checks that its death yields one event, one sound and
 * a tombstone in place of the character.
 */
using Climbrace.Game.Battle;
using Climbrace.Game.Match;

namespace Climbrace.Game.Tests.Battle;

public class StagePlayerGameOverTests
{
    [Fact]
    public void ABotDiesOnceAndIsReportedOnce()
    {
        using var race = RaceWithView.Start(
            RaceWithView.Role.Bot, tiles: 5, cells: ("CharacterTableCSV", 0, "기본 이동 속도", "0"));
        race.Player.UpdateComboCount(20);
        race.RunUntil(() => race.View.isDead); // the bot stands still until the flame arrives
        Assert.Equal([(SyncEventType.BotDead, 0)], race.Protocol.Events);
        Assert.Single(race.Host.Sounds, sound => sound.Clip == "RUNNER_DIE");

        int soundCount = race.Host.Sounds.Count;
        // A combo change after death, followed by 1.3 s of simulation, must not make the dead bot
        // heard again.
        race.Player.UpdateComboCount(10);
        race.Run(1300);
        Assert.Equal(soundCount, race.Host.Sounds.Count);
        var tomb = race.View.Object.InChildren<StagePlayerTombStone>()!;
        Assert.Equal((1, false), (tomb.Transform.Position.X, race.View.vCharacterRoot.Object.Active));
    }
}
