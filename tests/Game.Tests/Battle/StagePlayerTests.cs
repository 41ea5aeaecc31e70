/*
 * Runs races with the visible stage attached and checks what the view adds to the simulation. The
 * first test plays one jump plan twice, headless and with a view, and compares the greatest
 * heights reached. The others drive a single race and read the view's position, yaw, cutscene
 * state and render layer. Each race is disposed at the end of its test, because it brings its own
 * host.
 */
using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tests.Battle;

public class StagePlayerTests
{
    /// <summary>
    /// The view never changes the outcome, with any skills, items or frame lengths, provided that all taps are made.
    /// </summary>
    [Theory]
    [InlineData(1001, 5)]
    [InlineData(2001, 8)]
    [InlineData(5001, 8)]
    public void ARaceWithAViewEndsAtTheSameHeightAsAHeadlessOne(int character, int seed)
    {
        using var viewed = RaceWithView.OnShippedCourse(character, seed);
        var jumps = RaceWithView.PlanJumps(character, seed);
        using var headless = new SoloRace(VuzaMapSpecTable.get.FindSpec(1)!, seed, VuzaCharacter.NewIntance(character));
        headless.Play(jumps);

        // The headless race has already been played to its end, so the landing limit it holds now
        // can be handed to the viewed body. Taking the limit before Play would copy an earlier
        // state.
        viewed.Body.aIsSafeSkillJumpLanding = true;
        viewed.Body.aSafeSkillJumpLandingLimit = headless.aPlayer.aVuzaObject.aSafeSkillJumpLandingLimit;
        foreach (int time in jumps)
        {
            // The jump time also picks the frame pattern: time % 3 gives 0, 1 or 2, so the stretch
            // before a jump at 1000 uses 1 and before one at 1001 uses 2.
            while (viewed.Room.aSyncTime < time)
                Step(framesPerStep: time % 3);
            viewed.Player.Jump();
        }
        while (viewed.Player.aGameOverState == VuzaPlayer.GameOverState.None)
            Step(framesPerStep: 1);

        // Taps at every step, so that a touch skill gets its maximum.
        void Step(int framesPerStep)
        {
            viewed.Run(viewed.Room.aFixedSyncDelta, viewed.Player.aIsInComboSkill ? 1 : framesPerStep);
            viewed.Stage.vUi.vTouchInput.Touch(default);
        }

        // Equal heights prove little about skills if none fired, so the character and seed of each
        // case must lead to a hyper skill.
        Assert.True(viewed.Player.aSkillCounts[1] > 0, "no hyper skill fired: choose another race");
        Assert.Equal(headless.aPlayer.aMaxJumpHeight, viewed.Player.aMaxJumpHeight);
        Assert.DoesNotContain(viewed.Host.Lines, line => line.Level >= LogSeverity.Error);
    }

    [Fact]
    public void TheViewFollowsTheBodyAndLagsInSlowMotion()
    {
        using var race = RaceWithView.Start();
        race.Run(500);
        Assert.True(race.Player.Jump());
        race.Run(300);
        var position = CoordXY.ToWorld(race.Body.aCoord);
        Assert.Equal(position, race.View.Transform.Position);
        Assert.True(position.Y > .2f);

        // The view is put 2 above a body that does not move here. At half speed each step closes
        // half of the gap, which leaves 1 and then .5.
        race.View.Transform.Position = position + new Vector3(0, 2, 0);
        HostTime.Scale = .5f;
        race.Host.Step();
        Assert.Equal(position.Y + 1, race.View.Transform.Position.Y, 5);
        race.Host.Step();
        Assert.Equal(position.Y + .5f, race.View.Transform.Position.Y, 5);
    }

    [Fact]
    public void ACharacterFacesItsDirectionUnlessAClipTurnsIt()
    {
        using var race = RaceWithView.Start(
            kind: VuzaMapPlatformType.Normal, cells: [("BalancePlatformTableCSV", 0, "기본 발판 4칸 확률", "1")]);
        float Yaw() => race.View.vCharacterRoot.LocalEuler.Y;

        Assert.Equal(270, Yaw(), 3);
        race.RunUntil(() => race.Body.aVelocityX < 0);
        race.Run(16);
        Assert.Equal((90, "TurnLeft"), (MathF.Round(Yaw()), race.View.vAnimator.CurrentState));

        race.View.SetCharacterView(StagePlayer.CharacterView.Front, .25f);
        // The body turns round in this stretch, yet the front view must hold its 180 degrees.
        race.RunUntil(() => race.Body.aVelocityX > 0);
        Assert.Equal(180, Yaw(), 3);
        race.View.SetCharacterView(StagePlayer.CharacterView.Back, .5f);
        // The later call must replace the turn to the back: the 300 ms that follow outlast its .25
        // s, but not the .5 s of the call before.
        race.View.SetCharacterView(StagePlayer.CharacterView.Side, .25f);
        race.Run(300);
        Assert.Equal(270, Yaw(), 3);
    }

    [Fact]
    public void AnOpponentPlaysNoCutsceneAndUsesTheOpponentLayer()
    {
        using var race = RaceWithView.Start(RaceWithView.Role.Remote);
        race.View.PlayCutscene(race.View.vTimeUpCutsceneIdx);
        Assert.False(race.View.vCutscenes[race.View.vTimeUpCutsceneIdx]!.IsPlaying);
        Assert.Equal(RenderLayer.cOpponent, race.View.vCharacterRenderers[0].Object.Layer);
    }
}
