/*
 * Checks the character animations against the flags and skill data that drive them. One test sets
 * the animator's flags by hand and records the states it passes through, another plays the clips
 * of three controllers on a rig, and the last compares clip lengths with skill timings. The host
 * is shared by the helpers of a test and must exist before Place puts a rig into the scene.
 */
using Climbrace.Game.Battle;
using Climbrace.Game.Characters;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Tests.Characters;

public sealed class CharacterControllerTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so a case gets a fresh host, and Dispose
    /// ends it.
    /// </summary>
    private readonly TestHost _host = TestHost.Start();

    /// <summary>Sets the flags as a race does: a jump, another in the frame of the landing, then a walk.</summary>
    [Theory]
    [InlineData(0, "JumpUp")]
    [InlineData(1, "SpringJump")]
    public void AJumpLeadsThroughTheAirBackToTheGround(int platform, string jump)
    {
        var animator = Place(CharacterControllers.Race);
        animator.SetBool("IsStart", true);
        animator.SetInt("Platform", platform);
        animator.Play("Walk");

        Set(jumping: true, falling: false, landing: false);
        Assert.Equal([jump, "Rise"], StatesIn(.7));
        Set(jumping: true, falling: true, landing: false);
        Assert.Equal(["Top", "Fall", "FallFar"], StatesIn(1));
        Set(jumping: true, falling: true, landing: true);
        Assert.Equal(["PreLand"], StatesIn(.1));
        // The landing flags are cleared again before the character has touched down, so PreLand
        // must lead straight into the next jump without passing through Land or Walk.
        Set(jumping: true, falling: false, landing: false);
        Assert.Equal([jump], StatesIn(.1));
        Set(jumping: true, falling: true, landing: true);
        Assert.Equal(["Top", "PreLand"], StatesIn(.1));
        Set(jumping: false, falling: false, landing: true);
        Assert.Equal(["Land", "Walk"], StatesIn(.5));

        void Set(bool jumping, bool falling, bool landing)
        {
            animator.SetBool("jump", jumping);
            animator.SetBool("MaxHeight", falling);
            animator.SetBool("land", landing);
        }

        // Steps at 60 frames a second and notes a state only when it differs from the last one, so
        // .1 s means six frames. The first entry is the state after the first step, not the one
        // before it.
        List<string> StatesIn(double seconds)
        {
            List<string> states = [];
            for (int frame = 0; frame < seconds * 60; frame++)
            {
                _host.Step();
                if (states.Count == 0 || states[^1] != animator.CurrentState)
                    states.Add(animator.CurrentState);
            }
            return states;
        }
    }

    /// <summary>Also checks that each clip finds its joints and event receivers.</summary>
    [Fact]
    public void EveryClipPlaysOnARig()
    {
        foreach (var controller in (Controller[])[CharacterControllers.Race, CharacterControllers.Lobby,
            CharacterControllers.Matching])
            foreach (var clip in controller.Clips.Distinct())
            {
                // A controller with a single clip plays it from the start, without needing flags
                // to reach it.
                Place(new() { { clip.Name, clip } });
                // The extra .1 s carries playback past the end, so that events on the last frame
                // are raised too.
                _host.Run(clip.Length + .1);
            }
        Assert.DoesNotContain(_host.Lines, line => !line.Text.Contains("is empty - ")); // these rigs have no player
    }

    /// <summary>The body rises when the skill's row says so, so the clips must match that timing.</summary>
    [Fact]
    public void EveryCastClipLastsAsLongAsItsSkillsDelay()
    {
        foreach (var character in VuzaCharacterSpecTable.get.aSpecs)
            foreach (var skill in character.aComboSkillSpecs.OfType<VuzaSkillSpec>())
            {
                var jump = skill.aSkillJumpParam!;
                // The order matters: a tapped jump takes the warp clip before the landing movement
                // and the handler name are looked at, and SkillB is left for the rest.
                var cast = jump.aIsTapped ? RaceClips.WarpCast : skill.aIsLandingMovement ? RaceClips.GateCast
                    : skill.aVisualHandlerName == "SuperJump" ? RaceClips.SkillA : RaceClips.SkillB;
                Assert.Equal(skill.aPreActivationDelay, cast.Length * 1000, 1f);
                // A tapped skill repeats one warp clip per jump, so rise plus rest must equal its
                // length. No jump follows the last one, hence the minus one: three jumps have two
                // rests to check.
                if (jump.aIsTapped)
                    Assert.All(
                        jump.aJumpUpIntervalTimes.Take(jump.aMaxJumpCount - 1),
                        rest => Assert.Equal(jump.aJumpUpTime + rest, RaceClips.Warp.Length * 1000, 1f));
            }
    }

    /// <summary>
    /// The rig carries the event receivers of both race and lobby, because clips from either may be
    /// played on it.
    /// </summary>
    private static Animator Place(Controller controller)
    {
        var rig = CharacterRig.Build("Runner_1");
        rig.With(new StagePlayerEventHandler());
        rig.With(new LobbyPlayerAnimEvent());
        return Scenes.Place(rig.With(new Animator(controller)));
    }

    public void Dispose() => _host.Dispose();
}
