/*
 * Checks how a match ends on the client: by giving up, by a lost connection, by death, by an early
 * end or by the server's result. The tests start an online match, feed it the packets a server
 * would send, let time pass and compare the verdict's text and effect and the last poses. Many
 * steps are timed, so the seconds between the calls are part of what is tested. The verdict is
 * first worked out locally; the official result replaces it when its delegate is called.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Match;
using Climbrace.Game.Services;
using Climbrace.Game.Tests.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tests.Battle;

public class MatchEndTests
{
    private const ushort ExitRoomPacket = 4;

    /// <summary>
    /// A give-up counts once this packet arrives, for the own player as well as for the opponent.
    /// The last value tells why the player left.
    /// </summary>
    private static void ReceiveGiveUp(OnlineMatch match, ushort player) =>
        match.ReceiveGame(ExitRoomPacket, player, (ushort)StagePlayer.USEROUTTYPE.EXITROOM);

    /// <summary>
    /// Ends the match ahead of its time limit without anyone leaving, so the heights reached so far
    /// decide.
    /// </summary>
    private static void EndEarly(OnlineMatch match) =>
        match.Receive(EINTERCLIENT.IC_ErrorCode, (int)StageServerErrorCode.MatchFinished);

    /// <summary>The verdict's text, followed by the effect that goes with it.</summary>
    private static string Verdict(OnlineMatch match)
    {
        // Gives "WIN  0 M, confetti", for example. The text is empty while the height label is
        // hidden, so an empty verdict means that nothing has been shown yet.
        var popup = match.Stage.vUi.vPVPOverPopUp;
        return (popup.vHeight.Object.ActiveInHierarchy ? popup.vHeight.Value.ToString() : "")
            + (popup.vConfetti.ActiveInHierarchy ? ", confetti" : "")
            + (popup.vRainCloud.ActiveInHierarchy ? ", rain" : "");
    }

    /// <summary>
    /// The local player comes first: "Lose, Win" is a lost match.
    /// </summary>
    private static string Poses(OnlineMatch match) =>
        string.Join(", ", match.Stage.aPlayers.Select(view => view!.vAnimator.CurrentState));

    [Theory]
    [InlineData(MatchMode.PvP, "LOSE  0 M, rain")]
    [InlineData(MatchMode.Ranking, "0 M, rain")]
    public void GivingUpShowsItsMessageAndThenTheLoss(MatchMode mode, string verdict)
    {
        using var match = OnlineMatch.Start();
        GameManager.main.aMatchMode = mode;
        var ui = match.Stage.vUi;
        match.Host.Run(.5);
        match.Host.Tap(ui.vPauseButton);
        match.Host.Run(.5);
        match.Host.Tap(Scenes.FindOfType<CommonPopup>()!.vArrButtons[(int)UIPopupState.OK]);
        // The button only sends the request. The loss appears after the packet that follows.
        Assert.Contains("exit", match.Sent);

        ReceiveGiveUp(match, OnlineMatch.Own);
        match.Host.Run(1);
        // The message has the screen to itself after one second. After two it is gone and the
        // verdict is up.
        Assert.True(ui.vGameOverObserverPrevMsg.ActiveInHierarchy);
        Assert.Contains(match.Host.Lines, line => line.Text == "RequestBanner()");
        match.Host.Run(1);
        Assert.Equal((false, verdict), (ui.vGameOverObserverPrevMsg.Active, Verdict(match)));
    }

    [Fact]
    public void AnEarlyEndStopsTheClockAndTheCountdown()
    {
        using var match = OnlineMatch.Start();
        var ui = match.Stage.vUi;
        // Leaves 13 s, so the clock would pass the last ten seconds during the 4 s below and start
        // their sounds if it still ran.
        match.Host.Utc += TimeSpan.FromMilliseconds(GameConfig.get.aTimeAttackModeTimeLimit - 13_000);
        match.Host.Step();
        ReceiveGiveUp(match, OnlineMatch.Opponent);
        match.Host.Run(.1);
        string time = ui.vLapTimeLabel.Value.ToString();

        match.Host.Run(4);
        Assert.StartsWith("012:", time);
        Assert.Equal(time, ui.vLapTimeLabel.Value);
        Assert.DoesNotContain(match.Host.Sounds, sound => sound.Clip.StartsWith("10SEC"));
        Assert.Equal("WIN  0 M, confetti", Verdict(match));
    }

    [Fact]
    public void TheGiveUpBoxClosesWithTheMatch()
    {
        using var match = OnlineMatch.Start();
        match.Host.Press(Key.Escape);
        match.Host.Run(.5);
        Assert.True(match.Stage.vUi.aIsGiveUpBoxOpen);

        ReceiveGiveUp(match, OnlineMatch.Opponent);
        match.Host.Run(.5);
        Assert.Null(Scenes.FindOfType<CommonPopup>());
        // After the end Escape must not open the box again.
        match.Host.Press(Key.Escape);
        Assert.Null(Scenes.FindOfType<CommonPopup>());
    }

    [Fact]
    public void AResultThatArrivesTwiceCountsOnce()
    {
        using var match = OnlineMatch.Start();
        EndEarly(match);
        match.Host.Run(.5);
        var analytics = (AnalyticsFile)GameManager.main.vAnalytics.vSink;

        GameSocketNetwork.main!.aOnResultInfoDelegate!();
        int hits = analytics.aQueuedHits.Count;
        GameSocketNetwork.main.aOnResultInfoDelegate!();

        // Shows that the first call did queue something. Otherwise two results that were both
        // ignored would pass as well.
        Assert.NotEqual(0, hits);
        Assert.Equal(hits, analytics.aQueuedHits.Count);
    }

    /// <summary>Heights are compared in whole metres. Only a tutorial match has to be won.</summary>
    [Theory]
    [InlineData(MatchMode.PvP, GameMode.TimeAttack, 1, "DRAW  0 M", "Win, Win")]
    [InlineData(MatchMode.PvP, GameMode.Tutorial, -1, "LOSE  0 M, rain", "Lose, Win")]
    [InlineData(MatchMode.Ranking, GameMode.TimeAttack, 50_000, "0 M, confetti", "Win, Win")]
    public void TheLastPosesFollowTheVerdict(
        MatchMode match, GameMode game, int opponentLead, string verdict, string poses)
    {
        using var race = OnlineMatch.Start();
        GameManager.main.aMatchMode = match;
        GameManager.main.SetGameMode(game);
        race.Host.Run(1);
        // The opponent's record is set from the own one. A lead of 1 is less than a metre and
        // gives a draw, a tutorial match that is level is lost, and in a ranking match even a lead
        // of 50,000 does not spoil the win.
        race.Protocol.aControlVuzaPlayer!.aMaxJumpHeight += 10;
        race.Stage.aRivalPlayer!.aVuzaPlayer.aMaxJumpHeight =
            race.Protocol.aControlVuzaPlayer.aMaxJumpHeight + opponentLead;
        EndEarly(race);
        race.Host.Run(1);

        Assert.Equal(verdict, Verdict(race));
        Assert.Equal(poses, Poses(race));
    }

    /// <summary>The opponent is higher. A player who has returned races on.</summary>
    [Theory]
    [InlineData(false, "WIN  0 M, confetti", "Win, Lose")]
    [InlineData(true, "LOSE  0 M, rain", "Lose, Win")]
    public void AnOpponentWhoIsGoneHasLostUnlessTheyReturn(bool returns, string verdict, string poses)
    {
        using var match = OnlineMatch.Start();
        match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Start, 0);
        // This jump puts the opponent ahead. If they return, they win by height; if they stay
        // away, their height does not count.
        match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Jump, 320);
        match.Host.Run(1.5);
        match.ReceiveGame(ExitRoomPacket, OnlineMatch.Opponent, (ushort)StagePlayer.USEROUTTYPE.DISCONNECT);
        // Clears the message about the lost connection, so that the last check would notice if the
        // end of the match brought it back.
        match.Stage.vUi.HideBottomMessage();
        if (returns)
            match.ReceiveGame(ExitRoomPacket, OnlineMatch.Opponent, (ushort)StagePlayer.USEROUTTYPE.NONE);
        EndEarly(match);
        match.Host.Run(1);

        Assert.Equal((verdict, poses), (Verdict(match), Poses(match)));
        Assert.False(match.Stage.vUi.vBottomMessageObj.Active);
    }

    /// <summary>The opponent's finish event replays the last moments of the run.</summary>
    [Fact]
    public void AnOpponentWhoDiesJustBeforeTheEndStaysDead()
    {
        using var match = OnlineMatch.Start();
        match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Start, 0);
        match.Host.Run(2);
        int time = match.Stage.aRivalPlayer!.aVuzaRoom.aSyncTime;
        // Reports the death at the opponent's current time in the race.
        match.ReceiveGame(
            6, OnlineMatch.Opponent, (ushort)SyncEventType.Dead, time, 0, 0, 0, (int)VuzaPlayer.GameOverState.FlameTouch);
        match.Host.Run(.1);
        EndEarly(match);
        match.Host.Step();
        // Finishing 160 ms after the death must not replace the death pose, not even with the one
        // for losing.
        match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Finish, time + 160);
        match.Host.Run(.2);

        Assert.Equal("Win, Die", Poses(match));
    }

    /// <summary>The server judges by height, too, if nobody has stayed.</summary>
    [Fact]
    public void GivingUpAfterTheOpponentIsGoneStillWinsByHeight()
    {
        using var match = OnlineMatch.Start();
        match.Host.Run(1);
        // Puts the local player ahead, so the heights speak for the one who gives up.
        match.Protocol.Input_Jump();
        match.Host.Run(1);
        match.ReceiveGame(ExitRoomPacket, OnlineMatch.Opponent, (ushort)StagePlayer.USEROUTTYPE.DISCONNECT);
        match.Stage.vUi.QuitGame();
        ReceiveGiveUp(match, OnlineMatch.Own);
        match.Host.Run(2);

        Assert.StartsWith("WIN", Verdict(match));
        Assert.Equal("Win, Lose", Poses(match));
    }

    /// <summary>The give-up arrives this long after the players are ready; the countdown begins after 0.3 s.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(.4)]
    [InlineData(2)]
    public void LeavingBeforeTheStartStopsTheCountdown(double seconds)
    {
        using var match = OnlineMatch.Start(isStarted: false);
        // Reports the opponent as ready, which lets the countdown begin. The three delays put the
        // give-up before it, shortly after its start and well into it.
        match.ReceiveGame(2, OnlineMatch.Opponent, true);
        match.Host.Run(seconds);
        ReceiveGiveUp(match, OnlineMatch.Opponent);
        match.Host.Run(.5);
        // Sounds up to here may belong to a countdown that had begun. None may be added in the
        // next three seconds.
        int sounds = match.Host.Sounds.Count(sound => sound.Clip.StartsWith("COUNT"));
        match.Host.Run(3);

        Assert.Equal(("WIN  0 M, confetti", "Win, Lose"), (Verdict(match), Poses(match)));
        Assert.False(match.Stage.vUi.vPVPOverPopUp.vGameOver.Object.ActiveInHierarchy);
        Assert.Equal(sounds, match.Host.Sounds.Count(sound => sound.Clip.StartsWith("COUNT")));
        Assert.False(match.Stage.vBgmAudioSource.IsPlaying);
    }

    [Fact]
    public void APlayerWhoIsOutWatchesTheOpponent()
    {
        using var match = OnlineMatch.Start();
        var ui = match.Stage.vUi;
        match.Host.Run(1);
        match.Protocol.aControlVuzaPlayer!.SetGameOverState(VuzaPlayer.GameOverState.Falling);
        match.Host.Run(1);
        // The player's own record is shown first, and three seconds after the fall it has made way
        // for the note about watching.
        Assert.Equal((true, false), (ui.vGameOverRecordObj.Active, ui.vGameOverObserverPrevMsg.Active));

        match.Host.Run(2);
        Assert.Equal((false, true), (ui.vGameOverRecordObj.Active, ui.vNowObserverMsg.Active));
        // The view passes to the opponent but stays with the main camera; the close-up is kept for
        // the end of the match.
        Assert.Same(match.Stage.aRivalPlayer, match.Stage.aViewPlayer);
        Assert.Same(match.Stage.vView.aMainCamera, match.Stage.vView.aActiveCamera);
    }

    [Fact]
    public void TheOpponentsDeathIsShownInItsWindowAndOnTheCourse()
    {
        using var match = OnlineMatch.Start();
        match.Host.Run(1);
        var rival = match.Stage.aRivalPlayer!;
        var window = match.Stage.vUi.vOppPlayerGameOverCamera!.Get<Camera>()!;

        rival.aVuzaPlayer.SetGameOverState(VuzaPlayer.GameOverState.Falling);
        rival.ShowGameOverAction();

        Assert.False(window.IsActiveAndEnabled); // before its first frame it would cover the screen
        match.Host.Run(.5);
        Assert.True(window.IsActiveAndEnabled);
        Assert.InRange(window.Viewport.Width, .1f, .3f);
        // The fall has to be visible twice, in the small window and in the main picture.
        Assert.All([window, match.Stage.vView.aMainCamera], camera =>
            Assert.True(camera.Sees(rival.vCharacterRenderers[0].Object)));
    }

    /// <summary>The opponent's second combo skill carries it past the local player's record.</summary>
    [Theory]
    [InlineData(VuzaPlayer.GameOverState.None, true)]
    [InlineData(VuzaPlayer.GameOverState.Falling, false)]
    public void OnlyAPlayerWhoStillRacesIsOvertakenInSlowMotion(VuzaPlayer.GameOverState own, bool isSlowed)
    {
        using var match = OnlineMatch.Start();
        match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Start, 0);
        match.Host.Run(1);
        // A record that the opponent has not reached yet, so that the skill set off by a combo of
        // 20 carries them past it.
        match.Protocol.aControlVuzaPlayer!.aMaxJumpHeight = 1300;
        match.Protocol.aControlVuzaPlayer.SetGameOverState(own);
        match.Host.Run(.1);

        match.Stage.aRivalPlayer!.aVuzaPlayer.UpdateComboCount(20);
        float slowest = 1;
        for (int i = 0; i < 120; i++)
        {
            match.Host.Step();
            // Keeps the lowest time scale of the 120 frames, because the slow motion is over again
            // at some point. It stays 1 if time was never slowed.
            slowest = Math.Min(slowest, HostTime.Scale);
        }
        Assert.Equal(isSlowed, slowest < 1);
    }

    /// <summary>The tombstone is at the course's centre, where the flame rarely catches anyone.</summary>
    [Theory]
    [InlineData(false, "DRAW  0 M")]
    [InlineData(true, "WIN  5 M")]
    public void OnceBothAreOutTheTombstoneIsShownWithoutACelebration(bool isHigher, string verdict)
    {
        using var match = OnlineMatch.Start();
        match.Host.Run(1);
        match.Stage.aRivalPlayer!.aVuzaPlayer.SetGameOverState(VuzaPlayer.GameOverState.Falling);
        // Jumping after the opponent has fallen makes the difference of 5 m. Without it both are
        // at 0 m and the match is a draw.
        if (isHigher)
            match.Protocol.Input_Jump();
        match.Host.Run(1);
        Die(match.Protocol.aControlVuzaPlayer!);
        // Leaves time for the change to watching, so the close-up has to come back to the own
        // tombstone from there.
        match.Host.Run(4);
        EndEarly(match);
        match.Host.Run(1);

        Assert.Equal(verdict, Verdict(match));
        Assert.False(match.Stage.vUi.vPVPOverPopUp.vRays.Active);
        AssertShownInCloseUp(match, match.Stage.aControlPlayer!.Object.InChildren<StagePlayerTombStone>()!.Transform);
    }

    [Fact]
    public void APlayerWhoIsOutSeesTheOpponentInCloseUpAtTheEnd()
    {
        using var match = OnlineMatch.Start();
        match.Host.Run(1);
        // The jump makes the local player the winner although they are out before the opponent.
        match.Protocol.Input_Jump();
        match.Host.Run(1);
        Die(match.Protocol.aControlVuzaPlayer!);
        match.Host.Run(3);
        EndEarly(match);
        match.Host.Run(1);

        AssertShownInCloseUp(match, match.Stage.aRivalPlayer!.vCharacterRoot);
        Assert.Equal("WIN  5 M", Verdict(match)); // confetti would rain on the loser
    }

    /// <summary>What the simulation does when a player falls off the screen.</summary>
    private static void Die(VuzaPlayer player)
    {
        // The state is set before the delegate is called, so its handlers find the player already
        // out. The delegate has to be assigned by then.
        player.SetGameOverState(VuzaPlayer.GameOverState.Falling);
        player.aOnDieDelegate!();
    }

    private static void AssertShownInCloseUp(OnlineMatch match, Transform subject)
    {
        var view = match.Stage.vView;
        // The close-up has a camera of its own. The subject must be in the middle from left to
        // right and around or a little below or above the middle in height.
        Assert.NotSame(view.aMainCamera, view.aActiveCamera);
        var position = view.aActiveCamera.WorldToViewport(subject.Position);
        Assert.Equal(.5f, position.X, .03f);
        Assert.InRange(position.Y, .3f, .6f);
    }

    [Theory]
    [InlineData(0, 2.3)]
    [InlineData(10, .8)]
    public void TheVerdictStaysInCloseUpUntilTheHandOver(double resultDelay, double remainingSeconds)
    {
        using var match = OnlineMatch.Start();
        match.Host.Run(1);
        ReceiveGiveUp(match, OnlineMatch.Opponent);
        match.Host.Run(resultDelay + .05);
        GameSocketNetwork.main!.aOnResultInfoDelegate!();

        // With an early result the verdict is still up 2.35 s after the give-up, and the scene has
        // changed by 2.75 s. A result that comes after 10 s leaves it up for at least .8 s more,
        // and the change follows within another .4 s.
        match.Host.Run(remainingSeconds);
        Assert.Equal("WIN  0 M, confetti", Verdict(match));
        Assert.NotSame(match.Stage.vView.aMainCamera, match.Stage.vView.aActiveCamera);
        match.Host.Run(.4);
        Assert.Equal(OfflineClient.ResultScene, Scenes.ActiveName);
    }

    [Fact]
    public void TheRainCloudFollowsALoserWhoDropsOutOfAJump()
    {
        using var match = OnlineMatch.Start();
        match.Host.Run(1);
        match.Protocol.Input_Jump();
        match.Host.Run(.3);
        // Makes the local player lose while still in the air.
        match.Stage.aRivalPlayer!.aVuzaPlayer.aMaxJumpHeight = 100_000;
        EndEarly(match);
        match.Host.Run(1.5);

        // The loser has dropped below the place where the root normally rests, and the cloud has
        // to hang in a range that fits this lower position.
        Assert.InRange(match.Stage.aControlPlayer!.vCharacterRoot.LocalPosition.Y, -2, -.05);
        Assert.InRange(match.Stage.vUi.vPVPOverPopUp.vRainCloud.Transform.LocalPosition.Y, 100, 300);
    }

    /// <summary>
    /// The local player is "ann" in these results, as the verdicts expected below show.
    /// </summary>
    private const string Won =
        """{"endtype":0,"win":{"lumoid":"ann","height":268},"lose":{"lumoid":"bob","height":98}}""";
    private const string Lost =
        """{"endtype":0,"win":{"lumoid":"bob","height":268},"lose":{"lumoid":"ann","height":98}}""";
    /// <summary>
    /// An end type of 1 means a draw, although the two players are still listed as winner and
    /// loser.
    /// </summary>
    private const string Drawn =
        """{"endtype":1,"win":{"lumoid":"bob","height":98},"lose":{"lumoid":"ann","height":98}}""";

    /// <summary>
    /// If the opponent gave up a moment earlier, this client may learn it after the result. The text waits longer.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheOfficialResultDecidesThePosesAtOnce(bool isBeforeTheEnd)
    {
        using var match = OnlineMatch.Start();
        // The result names the local player as the winner although they give up, so the poses show
        // whether it was followed.
        GameSocketNetwork.main!.vResultInfo = Won;
        match.Stage.vUi.QuitGame();
        if (isBeforeTheEnd)
            GameSocketNetwork.main.aOnResultInfoDelegate!();
        ReceiveGiveUp(match, OnlineMatch.Own);
        match.Host.Run(.3);
        if (!isBeforeTheEnd)
            GameSocketNetwork.main.aOnResultInfoDelegate!();
        match.Host.Run(.5);

        // Only .8 s have passed since the end, so the text is still held back while the poses are
        // already right.
        Assert.Equal(("", "Win, Lose"), (Verdict(match), Poses(match)));
    }

    /// <summary>The client may still hold the result of an earlier match, and this one's may be malformed.</summary>
    [Theory]
    [InlineData(Won, true, "WIN  268 M, confetti")]
    [InlineData(Lost, true, "LOSE  98 M, rain")]
    [InlineData(Drawn, true, "DRAW  98 M")]
    [InlineData(Won, false, "DRAW  0 M")]
    [InlineData("", true, "DRAW  0 M")]
    [InlineData("""{"win":{}}""", true, "DRAW  0 M")]
    [InlineData("""{"win":{"lumoid":7,"height":"x"},"lose":[]}""", true, "DRAW  0 M")]
    public void TheOfficialResultReplacesTheLocalVerdict(string result, bool hasArrived, string verdict)
    {
        using var match = OnlineMatch.Start();
        // Storing the text alone does not count as an arrival; only the delegate announces it.
        // Without that call the local draw at 0 m stays.
        GameSocketNetwork.main!.vResultInfo = result;
        EndEarly(match);
        match.Host.Run(1);
        // The local verdict is already up at this point. A valid result replaces it within half a
        // second, and one that is empty or malformed leaves it as it is.
        if (hasArrived)
            GameSocketNetwork.main.aOnResultInfoDelegate!();
        match.Host.Run(.5);

        Assert.Equal(verdict, Verdict(match));
    }
}
