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
        race.Player.UpdateComboCount(10);
        race.Run(1300);
        Assert.Equal(soundCount, race.Host.Sounds.Count);
        var tomb = race.View.Object.InChildren<StagePlayerTombStone>()!;
        Assert.Equal((1, false), (tomb.Transform.Position.X, race.View.vCharacterRoot.Object.Active));
    }

    [Theory]
    [InlineData(0, StagePlayer.USEROUTTYPE.NONE, StagePlayer.USEROUTTYPE.NONE, "Win")]
    [InlineData(1, StagePlayer.USEROUTTYPE.NONE, StagePlayer.USEROUTTYPE.NONE, "Lose")]
    [InlineData(1, StagePlayer.USEROUTTYPE.NONE, StagePlayer.USEROUTTYPE.EXITROOM, "Win")]
    [InlineData(-1, StagePlayer.USEROUTTYPE.DISCONNECT, StagePlayer.USEROUTTYPE.NONE, "Lose")]
    public void TheHigherPlayerWinsUnlessOneLeft(
        int lead, StagePlayer.USEROUTTYPE own, StagePlayer.USEROUTTYPE other, string state)
    {
        using var race = RaceWithView.Start();
        race.Run(160);
        race.View.aUserOutType = own;
        race.View.PlayGameOverEvent(race.Player.aMaxJumpHeight + lead, pIsCutscene: true, other);
        race.Run(32);
        Assert.Equal(state, race.View.vAnimator.CurrentState);
        Assert.True(race.View.vCutscenes[race.View.vTimeUpCutsceneIdx]!.IsPlaying);
    }
}
