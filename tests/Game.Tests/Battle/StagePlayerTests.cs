using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tests.Battle;

public class StagePlayerTests
{
    /// <summary>With skills, items and frames of any length: what is seen changes nothing, as long as all taps are made.</summary>
    [Theory]
    [InlineData(1001, 5)]
    [InlineData(2001, 8)]
    [InlineData(5001, 8)]
    public void ASeenRaceEndsAsHighAsAnUnseenOne(int character, int seed)
    {
        using var seen = RaceWithView.OnShippedCourse(character, seed);
        var jumps = RaceWithView.PlanJumps(character, seed);
        using var unseen = new SoloRace(VuzaMapSpecTable.get.FindSpec(1)!, seed, VuzaCharacter.NewIntance(character));
        unseen.Play(jumps);

        seen.Body.aIsSafeSkillJumpLanding = true;
        seen.Body.aSafeSkillJumpLandingLimit = unseen.aPlayer.aVuzaObject.aSafeSkillJumpLandingLimit;
        foreach (int time in jumps)
        {
            while (seen.Room.aSyncTime < time)
                Step(framesPerStep: time % 3);
            seen.Player.Jump();
        }
        while (seen.Player.aGameOverState == VuzaPlayer.GameOverState.None)
            Step(framesPerStep: 1);

        // Whatever a skill asks for, he taps as often as he can.
        void Step(int framesPerStep)
        {
            seen.Run(seen.Room.aFixedSyncDelta, seen.Player.aIsInComboSkill ? 1 : framesPerStep);
            seen.Stage.vUi.vTouchInput.Touch(default);
        }

        Assert.True(seen.Player.aSkillCounts[1] > 0, "no great skill fired: choose another race");
        Assert.Equal(unseen.aPlayer.aMaxJumpHeight, seen.Player.aMaxJumpHeight);
        Assert.DoesNotContain(seen.Host.Lines, line => line.Level >= LogSeverity.Error);
    }

    [Fact]
    public void TheViewStandsWhereTheBodyIsAndGlidesThereInSlowMotion()
    {
        using var race = RaceWithView.Start();
        race.Run(500);
        Assert.True(race.Player.Jump());
        race.Run(300);
        var place = CoordXY.ToWorld(race.Body.aCoord);
        Assert.Equal(place, race.View.Transform.Position);
        Assert.True(place.Y > .2f);

        race.View.Transform.Position = place + new Vector3(0, 2, 0);
        HostTime.Scale = .5f;
        race.Host.Step();
        Assert.Equal(place.Y + 1, race.View.Transform.Position.Y, 5);
        race.Host.Step();
        Assert.Equal(place.Y + .5f, race.View.Transform.Position.Y, 5);
    }

    [Fact]
    public void AClimberLooksWhereHeGoesUnlessAClipTurnsHim()
    {
        using var race = RaceWithView.Start(kind: VuzaMapPlatformType.Normal, cells: [("BalancePlatformTableCSV", 0, "기본 발판 4칸 확률", "1")]);
        float Yaw() => race.View.vCharacterRoot.LocalEuler.Y;

        Assert.Equal(270, Yaw(), 3);
        race.RunUntil(() => race.Body.aVelocityX < 0);
        race.Run(16);
        Assert.Equal((90, "TurnLeft"), (MathF.Round(Yaw()), race.View.vAnimator.CurrentState));

        race.View.SetCharacterView(StagePlayer.CharacterView.Front, .25f);
        race.RunUntil(() => race.Body.aVelocityX > 0);
        Assert.Equal(180, Yaw(), 3);
        race.View.SetCharacterView(StagePlayer.CharacterView.Back, .5f);
        race.View.SetCharacterView(StagePlayer.CharacterView.Side, .25f);
        race.Run(300);
        Assert.Equal(270, Yaw(), 3);
    }

    [Fact]
    public void OnlyThePlayersOwnViewTakesTheCameraAndOthersLieOnTheirLayer()
    {
        using var race = RaceWithView.Start(RaceWithView.Role.Remote);
        race.View.PlayCutscene(race.View.vTimeUpCutsceneIdx);
        Assert.False(race.View.vCutscenes[race.View.vTimeUpCutsceneIdx]!.IsPlaying);
        Assert.Equal(RenderLayer.cOpponent, race.View.vCharacterRenderers[0].Object.Layer);
    }
}
