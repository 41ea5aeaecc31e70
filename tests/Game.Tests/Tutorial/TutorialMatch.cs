/*
 * Runs a tutorial match with a complete client and backend from TestWorld. The constructor fixes
 * tutorial version and wins, starts the client and, for later matches, loads the stage itself.
 * Tests then alternate between RunUntil, which lets time pass without input, and PlayUntil, which
 * also taps. Stage and what hangs on it are looked up at each access and exist only while a stage
 * is loaded.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Match;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Match.StageProtocol;

namespace Climbrace.Game.Tests.Tutorial;

/// <summary>A tutorial match from client start-up to the result, stepped by the test.</summary>
internal sealed class TutorialMatch : IDisposable
{
    public TestWorld World { get; } = TestWorld.Start();
    public TestHost Host => World.Client.Host;
    public Stage Stage => Scenes.FindOfType<Stage>()!;
    public StageLocalProtocol Protocol => (StageLocalProtocol)Stage.aVuzaProtocol;
    public VuzaPlayer Player => Protocol.aControlVuzaPlayer!;
    public VuzaPlayer Opponent => Protocol.aVuzaRooms[1].aPlayers[1]!;
    public TutorialUIControl? Tutorial => GameManager.main.vTutorialMgr.aActiveTutorial;

    /// <summary>
    /// False when no tutorial is active, and also while the current phase has not yet shown its
    /// touch object.
    /// </summary>
    public bool IsWaitingForTouch =>
        Tutorial is { } tutorial && tutorial.phaseList[tutorial.aNowIdx].vTouch.ActiveInHierarchy;

    public TutorialMatch(TutorialVersion version, int wins)
    {
        // Version and wins are in place before StartLoading, so the client starts up with them.
        Sheets.ForceTutorial(version);
        World.Client.ChangeAccount(account => account.Tutorial.Wins = wins);
        World.Client.StartLoading();
        // GameManager.main can still be null during start-up, and an empty scene name does not
        // count as reached.
        World.RunUntil(() => GameManager.main?.aNextSceneName is { Length: > 0 });

        // Only the first match starts by itself.
        if (wins > 0)
        {
            GameManager.main.vUserData.SetPlayerVuzaMap(VuzaMapSpecTable.get.GetSpecByIdx(0), pIsFriendMatch: false);
            GameManager.main.LoadStage();
        }
    }

    /// <summary>
    /// Answers false while there is no stage or protocol, so it can be polled across scene changes.
    /// </summary>
    public bool IsIn(GameState state) => Stage is { aVuzaProtocol: { } protocol } && protocol.aGameState == state;

    public void RunUntil(Func<bool> isReached) => World.RunUntil(isReached);

    /// <summary>Touches the screen every half second until the condition holds.</summary>
    public void PlayUntil(Func<bool> isReached)
    {
        int frames = 0;
        World.RunUntil(IsReached, seconds: 120);

        bool IsReached()
        {
            // Tested before touching, so the condition is not disturbed by one tap too many.
            if (isReached())
                return true;
            // The counter starts at 0, so the first check already touches, then the 31st, the 61st
            // and so on.
            if (frames++ % 30 == 0)
                Touch();
            return false;
        }
    }

    public void Touch()
    {
        if (Scenes.FindOfType<TutorialBEPopup>()?.vStartButton is { ActiveInHierarchy: true } start)
        {
            Host.Tap(start);
            return;
        }
        Host.PointerDown(360, 640);
        Host.PointerUp(360, 640);
    }

    public void Dispose() => World.Dispose();
}
