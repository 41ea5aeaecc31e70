/*
 * Runs a training match on a bare TestHost, without a backend world. The constructor places the
 * managers, sets tutorial version, win count and map, and loads the stage; the test then moves
 * time with RunUntil or PlayUntil. The properties look their objects up afresh at each access, so
 * they follow the current scene, and Stage may be null despite its type.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Data;
using Climbrace.Game.Match.Net;
using Climbrace.Game.Match.Sim;
using Climbrace.Game.Presentation;
using Climbrace.Game.Social;
using Climbrace.Host;

namespace Climbrace.Game.Tests.Social;

/// <summary>A training match as a player meets it, from the tip to the result, moved by hand.</summary>
internal sealed class TrainingMatch : IDisposable
{
    public TestHost Host { get; } = TestHost.Start();
    public Stage Stage => Scenes.FindOfType<Stage>()!;
    public StageLocalProtocol Protocol => (StageLocalProtocol)Stage.aVuzaProtocol;
    public VuzaPlayer Player => Protocol.aControlVuzaPlayer!;
    public TutorialUIControl? Tutorial => GameManager.main.vTutorialMgr.aActiveTutorial;

    public TrainingMatch(TutorialVersion version, int wins)
    {
        // Placed first, because the later steps go through GameManager.main. Version, wins and map
        // have to be set before LoadStage.
        Scenes.Place(AppTemplates.GameManager());
        Scenes.Place(PresentationTemplates.SoundManager());
        Scenes.Place(new SceneObject("PopUpManager").With(new PopUpManager()));
        GameConfig.get.SetTutorialABTest((int)version);
        GameManager.main.vUserData.SetTutorialWinCount(wins);
        GameManager.main.vUserData.SetStageVuzaMap(VuzaMapSpecTable.get.FindSpec(1)!);
        GameManager.main.LoadStage();
    }

    public void RunUntil(Func<bool> isReached, double seconds = 20)
    {
        // Counts 60 steps to a second, so the default allows 1,200. The condition is tested before
        // the first step, so one that already holds costs no time.
        for (int frames = (int)(seconds * 60); !isReached(); frames--)
        {
            Assert.True(frames > 0, "it never came to that");
            Host.Step();
        }
    }

    /// <summary>Touches the screen every half second, like somebody who reads little.</summary>
    public void PlayUntil(Func<bool> isReached)
    {
        for (int half = 0; !isReached(); half++)
        {
            // 240 rounds of 30 steps are 7,200 steps, or 120 seconds; a stuck match fails here
            // instead of hanging.
            Assert.True(half < 240, "the match does not end");
            var start = Scenes.FindOfType<TutorialBEPopup>()?.vStartButton;
            // The tutorial popup closes by its button, so that is tapped while visible; otherwise
            // the touch goes to the screen centre.
            if (start is { ActiveInHierarchy: true })
            {
                Host.Tap(start);
            }
            else
            {
                Host.PointerDown(360, 640);
                Host.PointerUp(360, 640);
            }
            // Stops in the very frame the condition holds, so the caller can read the state before
            // it moves on.
            for (int i = 0; i < 30 && !isReached(); i++)
                Host.Step();
        }
    }

    public void Dispose() => Host.Dispose();
}
