/*
 * Follows combo skills from their trigger to the landing and beyond, in the simulation and in the
 * view. A test waits until the body has reached x 800, raises the combo count to one that fires a
 * skill, and then waits for a state or a fixed time. Table cells passed to Start reshape a skill,
 * for instance so that it asks for taps or goes through gates. The outcome is read from the body,
 * the protocol's events, the cameras and the animator.
 */
using Climbrace.Game.Battle;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tests.Battle;

public class StagePlayerSkillTests
{
    private const string Skills = "SkillTableCSV";
    private const int SkillA = 2;
    private const int SkillB = 3; // the runner's, fired by combos of 10 and 20

    // Skill A asks for up to 5 taps, each worth a rise of 2 m, and waits 1.6 s for them.
    private static readonly (string, int, string, string)[] Taps =
    [
        (Skills, SkillA, "효과 수치 1", "2"), (Skills, SkillA, "효과 수치 2", "2"),
        (Skills, SkillA, "효과 수치 3", "5"), (Skills, SkillA, "효과 수치 4", "4"),
        (Skills, SkillA, "효과 시간", "0.2"), (Skills, SkillA, "활성 전 딜레이", "1.6"),
    ];

    /// <summary>
    /// Without a tap the skill still jumps once, three taps give three jumps, and five are held to
    /// four. At 200 per jump the heights are 200, 600 and 800.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(3, 3)]
    [InlineData(5, 4)]
    public void ASkillJumpsAsOftenAsThePlayerTaps(int taps, int jumps)
    {
        using var race = RaceWithView.Start(cells: Taps);
        race.RunUntil(() => race.Body.aCoordX >= 800);
        race.Player.UpdateComboCount(10);
        // The taps go to this panel, so they have to wait until it is open; five taps 48 ms apart
        // take 240 ms, well within the 1.6 s.
        race.RunUntil(() => race.Stage.vUi.vTouchInputPanel.ActiveInHierarchy);
        for (int i = 0; i < taps; i++)
        {
            race.Host.Tap(race.Stage.vUi.vTouchInputPanel);
            race.Run(48);
        }
        race.RunUntil(() => race.Body.aVelocityY > 0);
        Assert.Equal(jumps, race.View.aJumpUpCount);
        race.RunUntil(() => race.Body.aVelocityY < 0);
        // The first step with a downward velocity comes just after the peak, so the height is
        // compared with a tolerance of 20.
        Assert.Equal(jumps * 200, race.Body.aCoordY, 20d);
        // One event carries the final number of jumps, even without a tap; the taps are not sent
        // singly.
        Assert.Equal([(SyncEventType.TouchInput, jumps)], race.Protocol.Events);
    }

    /// <summary>
    /// The tap count is either in the snapshot or replayed later; without it the view would assume the maximum.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARewindKeepsARemotePlayersTapCount(bool isSnapshotWithTaps)
    {
        using var race = RaceWithView.Start(RaceWithView.Role.Remote, cells: Taps);
        race.RunUntil(() => race.Body.aCoordX >= 800);
        race.Player.UpdateComboCount(10);
        race.Run(800);
        // This backup is made before the taps arrive, so the replay has to deliver them again; the
        // other one is made right after them.
        if (!isSnapshotWithTaps)
            race.Room.Backup();
        int tapTime = race.Room.aSyncTime + 320;
        race.Run(320);
        ReceiveTaps();
        if (isSnapshotWithTaps)
            race.Room.Backup();
        race.RunUntil(() => race.Body.aIsBottomLanding);
        int height = race.Player.aMaxJumpHeight;
        Assert.Equal(400, height, 20d);

        // UpdateComboCount adds to the count, so the difference is passed to arrive at exactly 20.
        race.Player.UpdateComboCount(20 - race.Player.aComboCount); // the next skill is a different one
        race.Run(160);
        race.Room.LoadBackup();
        race.Room.aIsRewinding = true;
        while (!race.Body.aIsBottomLanding)
        {
            // The replay advances by the same fixed step as the first run, so the time of the taps
            // is met exactly and an equality test suffices.
            if (!isSnapshotWithTaps && race.Room.aSyncTime == tapTime)
                ReceiveTaps();
            race.Room.RewindPlay(race.Player, race.Room.aFixedSyncDelta);
        }
        // Two taps must again reach the height of about 400; losing them would change it.
        Assert.Equal(height, race.Player.aMaxJumpHeight);

        void ReceiveTaps() => VuzaSyncEventHelper.Run(
            new(SyncEventType.TouchInput, race.Room.aSyncTime) { aData = 2 }, race.Player, race.View);
    }

    [Fact]
    public void AnOpponentsHyperSkillOpensAndClosesTheCutIn()
    {
        using var race = RaceWithView.Start(RaceWithView.Role.Bot);
        var control = race.Stage.stagePlayerSkillControl;
        race.RunUntil(() => race.Body.aCoordX >= 800);
        race.Player.UpdateComboCount(20);
        race.Run(320);
        // The flag and the camera object are checked together, so neither can stay behind when the
        // cut-in opens or closes.
        Assert.Equal((true, true), (control.isTrackOppCam, control.oppCam.Object.ActiveInHierarchy));
        race.RunUntil(() => race.Body.aIsBottomLanding);
        Assert.Equal((false, false), (control.isTrackOppCam, control.oppCam.Object.ActiveInHierarchy));
    }

    [Fact]
    public void TheLocalPlayersSkillHidesTheOpponentUntilItEnds()
    {
        using var race = RaceWithView.Start();
        var camera = race.Stage.vView.aMainCamera;
        // Moves the opponent layer's bit down to the lowest place and tests it; in C# the shift
        // binds tighter than the &.
        bool RendersOpponent() => (camera.CullingMask >> RenderLayer.cOpponent & 1) != 0;
        race.RunUntil(() => race.Body.aCoordX >= 800);
        race.Player.UpdateComboCount(20);
        race.Run(160);
        Assert.False(RendersOpponent());
        race.RunUntil(() => race.Body.aIsBottomLanding);
        Assert.True(RendersOpponent());
        // The cut-in belongs to an opponent's skill, so the local player's own one must not leave
        // it tracking.
        Assert.False(race.Stage.stagePlayerSkillControl.isTrackOppCam);
    }

    /// <summary>The shade covers the whole screen, so one frame of full darkness is seen as a flash.</summary>
    [Fact]
    public void TheLocalPlayersSkillDarkensTheCourseGradually()
    {
        using var race = RaceWithView.Start();
        var shade = race.Stage.stagePlayerSkillControl.fadeScreenPlayer.Object.FindDescendant("Shade")!;
        race.RunUntil(() => race.Body.aCoordX >= 800);
        race.Player.UpdateComboCount(20);
        // Stops at the first step in which the shade is active, so that the sampling below
        // includes its very first darkness.
        race.RunUntil(() => shade.ActiveInHierarchy);
        List<float> darkness = [];
        // The sample is taken before the step, so darkness[0] is the shade as it first appears and
        // 14 steps lie between it and the last one.
        for (int frame = 0; frame < 15; frame++, race.Run(race.Room.aFixedSyncDelta))
            darkness.Add(shade.Get<MeshRenderer>()!.Color.A);
        Assert.InRange(darkness[0], 0, .1f);
        // Comparing with the sorted list requires that the shade never gets lighter; equal
        // neighbours are allowed.
        Assert.Equal(darkness.Order(), darkness);
        Assert.InRange(darkness[^1], .5f, 1);
    }

    /// <summary>The match ends while the skill waits for taps, or between two gates.</summary>
    [Theory]
    [InlineData(2001, 800)]
    [InlineData(5001, 800)]
    [InlineData(5001, 1600)]
    public void TheEndOfTheMatchLeavesNothingOfASkill(int character, int time)
    {
        using var race = RaceWithView.Start(character: character);
        race.RunUntil(() => race.Body.aCoordX >= 800);
        // The combo that fires the second skill is read from the character's own spec, as the
        // cases use different characters.
        race.Player.UpdateComboCount(race.Player.aCharacterSpec.aComboSkillSpecs[1]!.aComboCount);
        race.Run(time);
        race.View.PlayGameOverEvent(pIsCutscene: false);
        race.View.ShowOutcome(pIsWinner: true);
        race.Host.Run(1);
        // Each check is for something an interrupted skill could leave behind: its animation, a
        // hidden character, the open touch panel, and a gate in the map.
        Assert.Equal("Win", race.View.vAnimator.CurrentState);
        Assert.True(race.View.vCharacterRenderers[0].IsActiveAndEnabled);
        Assert.False(race.Stage.vUi.vTouchInputPanel.ActiveInHierarchy);
        Assert.Null(race.Stage.vMap.Object.InChildren<VFX_ObjDissolveController>());
    }

    [Fact]
    public void ASkillCastWhileTheExitGateOpensStillRestoresCameraAndScreen()
    {
        using var race = RaceWithView.Start(cells: [(Skills, SkillA, "이동 타입", "ConstantLanding")]);
        // Taken before any skill, as the place to which the camera must return.
        var home = race.Stage.vView.aCameraTransform.Position;
        race.RunUntil(() => race.Body.aCoordX >= 800);
        race.Player.UpdateComboCount(10);
        race.Run(900);
        // Waits until the view has let go of the first skill, so that the second is cast right
        // after it.
        race.RunUntil(() => race.View.aComboSkill is null);

        race.Player.UpdateComboCount(20 - race.Player.aComboCount);
        // The view has no skill at this moment, so without first waiting for one the next wait
        // would end immediately.
        race.RunUntil(() => race.View.aComboSkill is not null);
        race.RunUntil(() => race.View.aComboSkill is null);

        Assert.Equal(home, race.Stage.vView.aCameraTransform.Position);
        Assert.Equal("Off", race.Stage.stagePlayerSkillControl.fadeScreenPlayer.CurrentState);
    }

    /// <summary>After a lag, an opponent's simulation reaches its death while the view still shows the skill.</summary>
    [Fact]
    public void ACharacterThatDiesBehindAGateDoesNotStepOut()
    {
        using var race = RaceWithView.Start(
            RaceWithView.Role.Bot, cells: [(Skills, SkillA, "이동 타입", "ConstantLanding")]);
        race.RunUntil(() => race.Body.aCoordX >= 800);
        race.Player.UpdateComboCount(10);
        race.Run(900);
        race.RunUntil(() => race.View.aComboSkill is null);

        // Sets the death by hand as soon as the view's skill is over: first the state, then the
        // delegate that tells the view.
        race.Player.SetGameOverState(VuzaPlayer.GameOverState.FlameTouch);
        race.Player.aOnDieDelegate!();
        // Leaves 0.8 s in which a late step out of the gate could replace the death animation.
        race.Host.Run(.8);

        Assert.Equal("Die", race.View.vAnimator.CurrentState);
    }

    [Fact]
    public void ASkillGoesThroughGates()
    {
        using var race = RaceWithView.Start(cells: [(Skills, SkillA, "이동 타입", "ConstantLanding")]);
        var rig = race.View.vCharacterRenderers[0];
        race.RunUntil(() => race.Body.aCoordX >= 800);
        race.Player.UpdateComboCount(10);
        race.Run(900);
        // 900 ms into the skill the character is behind the gate, so its renderer must be off.
        Assert.False(rig.IsActiveAndEnabled);
        race.RunUntil(() => race.Body.aIsBottomLanding);
        race.Run(500);
        Assert.True(rig.IsActiveAndEnabled);
        // The gate is still in the map half a second after the landing, when the character is
        // already visible again.
        Assert.NotNull(race.Stage.vMap.Object.InChildren<VFX_ObjDissolveController>());
        // Another second lets what remains of the gate run on, so errors from that phase would
        // show in the log as well.
        race.Run(1000);
        Assert.DoesNotContain(race.Host.Lines, line => line.Level >= LogSeverity.Error);
    }
}
