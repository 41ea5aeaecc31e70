/*
 * Checks that movements which ease towards a target cover the same distance in the same time at
 * any of the tested frame rates. A run at 60 frames per second gives the expected values, and each
 * other rate has to match them closely. The distances are measured in two phases, first the
 * cameras and the gate, then the player, the course and the music, each stopped before the target
 * is reached.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class FrameRateTests
{
    [Theory]
    [InlineData(40)]
    [InlineData(80)]
    [InlineData(240)]
    public void CamerasPlayersEffectsAndMusicAreEquallyFastAtEveryFrameRate(int rate)
    {
        var expected = MeasureRemainingDistances(60);
        var actual = MeasureRemainingDistances(rate);

        // Makes sure that things have moved but not arrived. If they all stood still or had
        // reached the target, the comparison of the rates would prove nothing.
        Assert.All(expected, item => Assert.InRange(item.Value, .1f, .7f));
        Assert.All(expected, item => Assert.Equal(item.Value, actual[item.Key], .02f));
    }

    /// <summary>Lets everything approach a target at a distance of 1, and stops on the way.</summary>
    private static Dictionary<string, float> MeasureRemainingDistances(int frameRate)
    {
        using var race = RaceWithView.Start(RaceWithView.Role.Remote);
        var stage = race.Stage;
        var player = race.View.Transform;
        race.Run(1000);

        var closeUp = Scenes.FindOfType<OpponentSkillCam>()!;
        var cutIn = stage.stagePlayerSkillControl;
        var gate = Scenes.Place(new SceneObject("Gate").With(new VFX_ObjDissolveController()));
        var target = player.Position;
        closeUp.TrackingOppPos(player.Object);
        cutIn.ActiveOpponentSkill(player.Object);
        gate.ObjFadeIn();
        // Both cameras start one unit below the player, so the distance that remains is also the
        // share of the way still to go.
        closeUp.Transform.Position = cutIn.oppCam.Position = target - Vector3.UnitY;
        Run(.25f);
        float closeUpDistance = target.Y - closeUp.Transform.Position.Y;
        float cutInDistance = target.Y - cutIn.oppCam.Position.Y;
        float dissolved = gate.DisVol;

        var course = Scenes.Place(new SceneObject("Course")).Transform;
        stage.vView.vScrollObjects = [course];
        float scrollTarget = stage.vView.aScrollHeight + 1;
        player.Position -= Vector3.UnitY;
        PlayTime.get.AccelTime(.25f);
        Run(.05f, () =>
        {
            // Time scale and scrolling are driven by hand after each frame, the scrolling towards
            // a fixed height one unit up.
            stage.UpdatePlayTimeScale();
            stage.vView.UpdateScrollView(scrollTarget, StageView.ScrollDirection.Up, pIsReset: false);
        });
        // Each value is 1 at the start and 0 at the target. The pitch is stretched to that range:
        // .75 becomes .5.
        return new()
        {
            ["close-up"] = closeUpDistance,
            ["cut-in"] = cutInDistance,
            ["gate"] = dissolved,
            ["player"] = target.Y - player.Position.Y,
            ["course"] = scrollTarget - course.Position.Y,
            ["music"] = (stage.vBgmAudioSource.Pitch - .5f) * 2, // the lowest pitch is .5
        };

        void Run(float seconds, Action? afterFrame = null)
        {
            // The durations give whole frames at each rate, .05 s being 2 frames at 40, 3 at 60
            // and 12 at 240, so the runs last equally long.
            for (int frame = 0; frame < seconds * frameRate; frame++)
            {
                race.Host.Step(1f / frameRate);
                afterFrame?.Invoke();
            }
        }
    }
}
