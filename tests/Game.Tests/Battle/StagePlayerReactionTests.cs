using Climbrace.Game.Battle;
using Climbrace.Game.Match.Sim;

namespace Climbrace.Game.Tests.Battle;

public class StagePlayerReactionTests
{
    [Theory]
    [InlineData(VuzaMapPlatformType.Normal, 1000, "RUNNER_JUMP_NORMAL")]
    [InlineData(VuzaMapPlatformType.Normal, 1001, "RUNNER_JUMP_NORMAL_BOOST")]
    [InlineData(VuzaMapPlatformType.Spring, 1000, "RUNNER_JUMP_SPRING")]
    [InlineData(VuzaMapPlatformType.Spring, 1001, "RUNNER_JUMP_SPRING_BOOST")]
    public void AJumpSoundsLikeItsPlatformAndSpeed(VuzaMapPlatformType kind, int speed, string sound)
    {
        using var race = SeenRace.Start(kind: kind);
        race.Run(320);
        race.Player.Jump();
        race.RunUntil(() => race.Body is { aIsBottomLanding: true, aCoordY: > 0 }); // the ground is always firm
        race.Run(160);
        race.Body.aBuffJumpSpeedScale = speed;
        int heard = race.Host.Sounds.Count;
        race.Player.Jump();
        race.Run(160);
        Assert.Equal(["RUNNER_JUMP_START", sound], race.Host.Sounds.Skip(heard).Select(one => one.Clip));
    }

    [Fact]
    public void MudIsHeardAsLongAsTheClimberWalksInIt()
    {
        using var race = SeenRace.Start(kind: VuzaMapPlatformType.Mud);
        var source = race.View.vPlatformAudioSource!;
        race.Run(320);
        Assert.False(source.IsPlaying);
        race.Player.Jump();
        race.RunUntil(() => race.Body is { aIsBottomLanding: true, aCoordY: > 0 });
        Assert.Equal((true, "RUNNER_MUD_MOVE"), (source.IsPlaying, source.Clip!.Name));
        race.Run(160);
        race.Player.Jump();
        race.Run(160);
        Assert.False(source.IsPlaying);
    }

    // Tiles 0 to 8 are the digits 1 to 9, 9 is 0, 11 the unit, 12 a blank.
    [Theory]
    [InlineData(7, 6, 11, 12, 12)]
    [InlineData(25, 1, 4, 11, 12)]
    [InlineData(140, 0, 3, 9, 11)]
    public void ADistanceIsShownByTiles(int value, params int[] tiles) =>
        Assert.Equal(tiles, Enumerable.Range(0, 4).Select(place => StagePlayer.GetDistanceTile(value, place)));
}
