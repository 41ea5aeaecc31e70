/*
 * Plays whole matches through StageVozerProtocol, with OnlineMatch acting as the server. A test
 * starts a match, sends server packets or cuts the connection, lets the host run and then checks
 * the client's packets, the rooms, the stage or the scene. Event times and room clocks are in
 * milliseconds since the race began, while Host.Run takes seconds. A player has a room with its
 * own clock, which allows the opponent's race to be replayed late. Match results come over the
 * lobby connection instead of the stage socket.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Match.StageProtocol;

namespace Climbrace.Game.Tests.Match;

public class StageVozerProtocolTests
{
    [Fact]
    public void JumpsCountOnlyWhileThePlayerRaces()
    {
        using var match = OnlineMatch.Start(isStarted: false);
        Assert.False(match.Protocol.Input_Jump());
        match.ReceiveGame(2, OnlineMatch.Opponent, true);
        match.Host.Run(3.1);
        // The opponent is ready and the countdown has had its time, but the race waits for the
        // server's start message.
        Assert.False(match.Protocol.Input_Jump());

        match.ReceiveGame(5, new DateTime(2000, 1, 1));
        match.Host.Run(.5);
        Assert.True(match.Protocol.Input_Jump());
        // The jump is stamped with the clock of the player's own room, and the start is reported
        // before it.
        Assert.Equal(["Start 0", $"Jump {match.Protocol.aControlVuzaRoom.aSyncTime}"], match.Sent[^2..]);

        match.Protocol.aControlVuzaPlayer!.SetGameOverState(VuzaPlayer.GameOverState.Falling);
        Assert.False(match.Protocol.Input_Jump());
    }

    [Fact]
    public void AfterAReconnectTheClientRequestsMissedEventsAndResendsItsOwn()
    {
        using var match = OnlineMatch.Start();
        // The server's echo confirms the start. The jump below gets no echo, so only the jump is
        // sent again after the reconnect.
        match.ReceiveEvent(OnlineMatch.Own, SyncEventType.Start, 0);
        match.Protocol.Input_Jump();
        string jump = match.Sent[^1];

        match.State = SocketThreadState.Disconnected;
        match.Host.Run(.1);
        // The fake socket reconnects at once. The client then enters, reports ready, asks for the
        // events of player 1 after -1, that is from the beginning, and repeats its jump.
        Assert.Equal(["enter ann r1", "ready True", "list 1 -1", jump], match.Sent[^4..]);

        // Events that arrive before the list are ignored, because the list contains them.
        match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Start, 0);
        match.Host.Run(.5);
        Assert.Equal(-1, match.Protocol.aVuzaRooms[OnlineMatch.Opponent].aSyncTime);
        // The list holds a count and then player, type and time per event. Its start event sets
        // the room going, whose clock stood at -1 until now.
        match.ReceiveGame(7, OnlineMatch.Opponent, 1, OnlineMatch.Opponent, (ushort)SyncEventType.Start, 0);
        match.Host.Run(.5);
        Assert.InRange(match.Protocol.aVuzaRooms[OnlineMatch.Opponent].aSyncTime, 100, 300);
    }

    [Fact]
    public void ALateOrRepeatedEventRunsExactlyOnce()
    {
        using var match = OnlineMatch.Start();
        match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Start, 0);
        match.Host.Run(1.5);
        var room = match.Protocol.aVuzaRooms[OnlineMatch.Opponent];
        var player = room.aPlayers[OnlineMatch.Opponent]!;
        int jumps = 0;
        player.aVuzaObject.aOnUpdateNormalJumpCountDelegate += _ => jumps++;

        // The events belong to 800 ms but first arrive after 1.5 seconds, so the room has to go
        // back to run them. The second and third rounds must change nothing.
        for (int i = 0; i < 3; i++)
        {
            match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Start, 0);
            match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.HackCombo, 800);
            match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Jump, 800);
            match.Host.Run(.5);
        }
        Assert.Equal((1, 2), (jumps, player.aMaxComboCount)); // the landing counts too
        // A room that ran the start again would have a lower clock, because the last repeat came
        // only half a second ago.
        Assert.True(room.aSyncTime > 1500, "the room was restarted");
    }

    /// <summary>
    /// Pairs what happens with the state that must hold one step later. A jump due at 16 s is still
    /// in the queue when the server reports the end, so the match plays on. Giving up ends it at
    /// once, but a disconnected opponent may come back.
    /// </summary>
    private static readonly Dictionary<string, (Action<OnlineMatch> Act, GameState State)> Events = new()
    {
        ["all are out"] = (
            match => match.Receive(EINTERCLIENT.IC_ErrorCode, (int)StageServerErrorCode.MatchFinished), GameState.Finish),
        ["all are out, but events are still queued"] = (match =>
        {
            match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Jump, 16_000);
            match.Receive(EINTERCLIENT.IC_ErrorCode, (int)StageServerErrorCode.MatchFinished);
        }, GameState.Play),
        ["the opponent gives up"] = (
            match => match.ReceiveGame(4, OnlineMatch.Opponent, (ushort)StagePlayer.USEROUTTYPE.EXITROOM),
            GameState.Finish),
        ["the opponent disconnects"] = (
            match => match.ReceiveGame(4, OnlineMatch.Opponent, (ushort)StagePlayer.USEROUTTYPE.DISCONNECT),
            GameState.Play),
        ["the time is up"] = (match => match.Host.Run(60), GameState.Finish),
    };

    /// <summary>
    /// The test data carries only names; the delegates are looked up in Events when the test runs.
    /// </summary>
    public static TheoryData<string> EventNames => [.. Events.Keys];

    [Theory]
    [MemberData(nameof(EventNames))]
    public void TheMatchEndsWhenNobodyIsLeftToRace(string name)
    {
        using var match = OnlineMatch.Start();
        Events[name].Act(match);
        match.Host.Step();
        Assert.Equal(Events[name].State, match.Protocol.aGameState);
        // The last packet has to be the finish report if the match has ended, and must not be one
        // otherwise.
        Assert.Equal(match.Protocol.aGameState == GameState.Finish, match.Sent[^1].StartsWith("Finish"));
    }

    [Fact]
    public void TheOpponentsWarningEndsWhenTheConnectionRecoversOrBreaks()
    {
        using var match = OnlineMatch.Start();
        match.Receive(EINTERCLIENT.IC_NetworkStatus, OnlineMatch.Opponent, true);
        // The warning has no time limit of its own: it still shows after ten seconds. The notice
        // that the rival is out, checked below, is gone after five.
        match.Host.Run(10);
        Assert.Equal("Your rival's connection is unstable", MessageOf(match));
        match.Receive(EINTERCLIENT.IC_NetworkStatus, OnlineMatch.Opponent, false);
        Assert.Null(MessageOf(match));

        match.Receive(EINTERCLIENT.IC_NetworkStatus, OnlineMatch.Opponent, true);
        match.ReceiveGame(4, OnlineMatch.Opponent, (ushort)StagePlayer.USEROUTTYPE.DISCONNECT);
        Assert.Equal("bob is out!", MessageOf(match));
        match.Host.Run(5);
        Assert.Null(MessageOf(match));
    }

    /// <summary>The server repeats the start for a player who reconnects around it.</summary>
    [Fact]
    public void ARepeatedStartDoesNotTurnTheClockBack()
    {
        using var match = OnlineMatch.Start();
        match.Host.Run(5);
        // The repeated message carries a server time five seconds after the first, in line with
        // the race clock. A restarted clock would read about 100 ms instead of about 5200.
        match.ReceiveGame(5, new DateTime(2000, 1, 1, 0, 0, 5));
        match.Host.Run(.1);
        Assert.InRange(match.Stage.aServerPlayTime, 5000, 5500);
    }

    [Fact]
    public void AStartThatComesBeforeThePlayersAreReadyIsNotLost()
    {
        using var match = OnlineMatch.Start(botJumps: "480,", isStarted: false);
        // The client has reported ready, but nothing was received about the opponent, so the start
        // has to be remembered until both rooms can run. With a bot no readiness message follows.
        match.ReceiveGame(5, new DateTime(2000, 1, 1));
        match.Host.Run(1.5);
        Assert.Contains("Start 0", match.Sent);
        Assert.All(match.Protocol.aVuzaRooms, room => Assert.True(room.aSyncTime > 1000));
    }

    [Fact]
    public void ADeadPlayerSpectatesUntilTheFirstResultEndsTheScene()
    {
        using var match = OnlineMatch.Start();
        match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Start, 0);
        match.Host.Run(1.5);
        var stage = match.Stage;
        stage.aControlPlayer!.aVuzaPlayer.SetGameOverState(VuzaPlayer.GameOverState.Falling);
        // The death is reported and the flame shown right away, but the view stays on the dead
        // player. It moves to the rival within the next 2.5 seconds.
        match.Host.Run(.1);
        Assert.StartsWith("Dead ", match.Sent[^1]);
        Assert.True(stage.vFlameTouchGameOverObject.Active);
        Assert.Equal(stage.aControlPlayer, stage.aViewPlayer);
        match.Host.Run(2.5);
        Assert.False(stage.vFlameTouchGameOverObject.Active);
        Assert.Equal(stage.aRivalPlayer, stage.aViewPlayer);

        match.ReceiveGame(4, OnlineMatch.Opponent, (ushort)StagePlayer.USEROUTTYPE.EXITROOM);
        match.Host.Run(.1);
        // The second copy must neither put off the change of scene nor cause another one. The
        // change comes between 2.2 and 2.6 seconds after the result.
        for (int i = 0; i < 2; i++)
            match.Lobby.Inject("resultinfo",
                """{"endtype":0,"win":{"lumoid":"ann","height":12},"lose":{"lumoid":"bob","height":7}}""");
        match.Host.Run(2.2);
        Assert.Equal("BattleStage", Scenes.ActiveName);
        match.Host.Run(.4);
        Assert.Equal((OfflineClient.ResultScene, GamePhase.EndGame), (Scenes.ActiveName, GameManager.main.aGamePhase));
    }

    /// <summary>
    /// A skill carries the opponent past the end of the course as it was at the last event. The next jump arrives late.
    /// </summary>
    [Fact]
    public void AfterARewindTheWatchedPlatformsStillReact()
    {
        using var match = OnlineMatch.Start(opponentCharacter: 6001);
        // The own player has to be out first, so that after three seconds the stage shows the
        // opponent's platforms.
        match.Stage.aControlPlayer!.aVuzaPlayer.SetGameOverState(VuzaPlayer.GameOverState.Falling);
        match.Host.Run(3);
        match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Start, 0);
        var opponent = match.Stage.aRivalPlayer!;
        int skillCombo = opponent.aVuzaPlayer.aCharacterSpec.aComboSkillSpecs[1]!.aComboCount;
        // The combos are 16 ms apart and reach exactly the count that sets off the skill.
        for (int combo = 1; combo <= skillCombo; combo++)
            match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.HackCombo, combo * 16);
        match.Host.RunUntil(() => opponent.aVuzaPlayer.aRecordHeight > 0 && opponent.aVuzaObject.aIsBottomLanding);
        // The jump is dated 16 ms after the present clock but sent half a second later, so the
        // room must go back past what it has already played.
        int jump = opponent.aVuzaRoom.aSyncTime + 16;
        match.Host.Run(.5);
        match.ReceiveEvent(OnlineMatch.Opponent, SyncEventType.Jump, jump);
        match.Host.Step();

        Assert.Same(opponent, match.Stage.aViewPlayer);
        // The views have to be bound to the platforms the room uses after going back, compared by
        // reference, and the handler that shows traps has to be attached to them. Views left on
        // old platforms would stop reacting.
        var shown = match.Stage.vMap.aPlatformList.OfType<StageMapPlatform>().Select(view => view.aVuzaMapPlatform!).ToList();
        Assert.Contains(shown, platform => platform == opponent.aVuzaObject.aBottomPlatform);
        Assert.All(shown, platform => Assert.NotNull(platform.aOnTrapEvent));
    }

    [Theory]
    [InlineData(true, 14)]
    [InlineData(false, 102)]
    public void WithoutAResultTheClientRestarts(bool isLobbyReachable, double seconds)
    {
        using var match = OnlineMatch.Start();
        match.ReceiveGame(4, OnlineMatch.Opponent, (ushort)StagePlayer.USEROUTTYPE.EXITROOM);
        // The scene must still be there half a second before the limit and gone one second after
        // it: 13.5 and 15 s with the lobby, 101.5 and 103 s without.
        Run(seconds - .5);
        Assert.Equal("BattleStage", Scenes.ActiveName);
        Run(1.5);
        Assert.Equal("Loading", Scenes.ActiveName);
        Assert.False(StageProtocol.IsPlayingInRoom());

        void Run(double duration)
        {
            // The lobby only answers while it is stepped, so leaving out its step makes it
            // unreachable. The loop steps the host itself to keep the two in turn.
            for (double end = HostTime.RealSinceStart + duration; HostTime.RealSinceStart < end; match.Host.Step())
                if (isLobbyReachable)
                    match.Lobby.Step();
        }
    }

    [Fact]
    public void APlayerIsWarnedAfterFourSecondsWithoutAKeepAlive()
    {
        using var match = OnlineMatch.Start();
        match.IsSilent = true;
        match.Host.Run(.5); // the client checks once a second, now in the middle between two keep-alives
        match.Receive(EINTERCLIENT.IC_AliveReq);
        // Checks fall about 0.5, 1.5, 2.5, 3.5 and 4.5 seconds after the last keep-alive. At 3.9 s
        // none has seen a gap of four seconds; at 4.9 s the last one has.
        match.Host.Run(3.9);
        Assert.Null(MessageOf(match));
        match.Host.Run(1);
        Assert.Equal("Your connection is unstable", MessageOf(match));

        match.Receive(EINTERCLIENT.IC_AliveReq);
        Assert.Null(MessageOf(match));
    }

    [Fact]
    public void ASilentConnectionIsReplacedAndTheRunIsResent()
    {
        using var match = OnlineMatch.Start();
        match.Host.Run(10);
        match.IsSilent = true;
        match.Protocol.Input_Jump();
        string jump = match.Sent[^1];
        // After this, the jump can only be in the list if it is sent again.
        match.Sent.Clear();

        match.Host.Run(3.9);
        Assert.DoesNotContain("enter ann r1", match.Sent);
        match.Host.Run(1.3);
        // There is one attempt to enter in this time, not one at each check of the connection.
        Assert.Single(match.Sent, "enter ann r1");
        Assert.Contains(jump, match.Sent);
    }

    [Fact]
    public void LeavingWorksWithoutTheServerAndIsResentAfterAReconnect()
    {
        using var match = OnlineMatch.Start();
        match.IsSilent = true;
        match.Protocol.ExitRoom();
        // No answer comes, so the client has to end the match itself within 2.2 seconds.
        match.Host.Run(2.2);
        Assert.Equal(GameState.Finish, match.Protocol.aGameState);

        match.Sent.Clear();
        match.Host.Run(4);
        // The first exit was cleared from the list, so this one was sent after the silent
        // connection had been replaced.
        Assert.Contains("exit", match.Sent);
    }

    [Theory]
    [InlineData(false, true, 20)] // the server dies while the opponent loads
    [InlineData(true, true, 20)] // the server dies during the countdown
    [InlineData(true, false, 70)] // the server lives but never starts the race
    public void TheWaitForTheStartHasATimeLimit(bool isOpponentReady, bool isSilent, double seconds)
    {
        using var match = OnlineMatch.Start(isStarted: false);
        if (isOpponentReady)
            match.ReceiveGame(2, OnlineMatch.Opponent, true);
        // This last keep-alive gives the silence a known beginning.
        match.Receive(EINTERCLIENT.IC_AliveReq);
        match.IsSilent = isSilent;

        match.Host.Run(seconds - 10);
        Assert.False(match.Protocol.aIsPlayStarted);
        // The client has to give up by itself within the next 30 seconds, which means 40 s at the
        // latest for a silent server and 90 s for a living one.
        match.Host.RunUntil(() => !IsPlayingInRoom(), seconds: 30);
    }

    [Fact]
    public void AClosedRoomEndsAMatchThatHasNotStarted()
    {
        using var match = OnlineMatch.Start(isStarted: false);
        // The server closes the room before a start message, and the client still has to send its
        // finish report.
        match.Receive(EINTERCLIENT.IC_ErrorCode, (int)StageServerErrorCode.MatchFinished);
        match.Host.Run(1);
        Assert.StartsWith("Finish", match.Sent[^1]);
    }

    [Fact]
    public void TestNetworkShowsALostConnectionForTenSeconds()
    {
        using var match = OnlineMatch.Start();
        // The keep-alives go on during this test, so the loss is staged by the client's own
        // routine. It has to be visible at 14.5 s and over at 15.5 s.
        match.Protocol.Run(((StageVozerProtocol)match.Protocol).TestNetwork());
        match.Host.Run(14.5);
        Assert.Equal((false, "Your connection is unstable"), (match.Protocol.aIsNetworkOK, MessageOf(match)));
        match.Host.Run(1);
        Assert.Equal((true, null), (match.Protocol.aIsNetworkOK, MessageOf(match)));
    }

    /// <summary>
    /// Gives null while the message is hidden, because the text alone could still hold an earlier
    /// message.
    /// </summary>
    private static string? MessageOf(OnlineMatch match) =>
        match.Stage.vUi.vBottomMessageObj.Active ? match.Stage.vUi.vBottomMessageText.Value.ToString() : null;
}
