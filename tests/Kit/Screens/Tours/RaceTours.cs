/*
 * Plays whole races between the tour's client and a second client, and photographs the stage when
 * it reaches certain states. Each tour begins with Start, which prepares both clients, matches
 * them and returns the stage whose fields the later conditions read. SetPlaying then switches one
 * client's autopilot off or on, which decides who falls behind and so which states come up.
 * Capture polls those states frame by frame and takes each picture a set time after its state
 * begins. Since a race cannot be rewound, a state must be awaited before it occurs, and the order
 * of the steps matters.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Lobby;

namespace Climbrace.Kit.Screens;

/// <summary>Tours of the race. A race is expensive, so each one serves many designs.</summary>
internal static class RaceTours
{
    private const int Runner = 1001;
    private const int Hopper = 2001;
    private const int Glider = 4001;
    private const int LightMap = 2;
    private const int DarkMap = 8;

    /// <summary>
    /// Limits one call of Capture and not the whole race, because each call counts from zero. It is
    /// game time, added up frame by frame.
    /// </summary>
    private const double MaxRaceSeconds = 70;

    /// <summary>A state that the race reaches in its own time, and the seconds from its start to the capture.</summary>
    private sealed record Moment(string Design, double Delay, Func<bool> HasBegun);

    [Tour]
    public static void RaceWon(Tour tour)
    {
        var driver = tour.Driver;
        var (stage, bob) = Start(tour, LightMap, Runner);
        var ui = stage.vUi;
        Capture(tour, new Moment("countdown", .9, () => ui.vGameStartCount.Active));
        // Bob stands still from the start, so the tour's player gets above him. The rival-away and
        // cutin-below moments further down need that gap.
        SetPlaying(bob, false);
        tour.Client.WaitForRace();
        driver.Wait(2);
        tour.CaptureInMotion("BattleStage-climb");

        driver.Tap("PauseButton");
        driver.Wait(.5);
        tour.CaptureInMotion("BattleStage-give-up");
        // Tap accepts a control only in the foreground, so the popup has to close before the
        // emoticon button can be used.
        driver.Tap("Popup_PVP_GiveUp_Cancel_Button");
        bob.Driver.Tap("Emoticons/Open");
        driver.Tap("Emoticons/Open");
        // Bob's driver steps the shared world, so the tour's client moves on with each of his
        // taps. The half second after this one gives his emoticon time to show up on the other
        // screen.
        bob.Driver.Tap("List/Emoticon4");
        driver.Wait(.5);
        tour.CaptureInMotion("BattleStage-emoticons");
        driver.Tap("Emoticons/Open");

        SetPlaying(bob, true);
        var own = stage.aControlPlayer!;
        // The two skill moments share one condition, so they begin in the same frame and show the
        // same skill .27 s and 1.2 s after its start, .93 s apart. One call holds all six moments
        // because they may overlap or come in a different order from race to race.
        Capture(tour,
            new("skill", .27, () => own.aComboSkill is { aIsHyperSkill: true }),
            new("skill-flight", 1.2, () => own.aComboSkill is { aIsHyperSkill: true }),
            new("rival-away", .3, () => stage.aRivalPlayer!.aIndicator!.vLowerDirectionObject.ActiveInHierarchy),
            new("cutin-below", .5, () => IsCutInOpen(stage) && !stage.CompareHeight(isControl: false)),
            new("last-ten", 4.4, () => ui.isStartEndCount),
            new("result", .8, () => ui.vPVPOverPopUp.vConfetti.Active));
    }

    [Tour]
    public static void RaceLost(Tour tour)
    {
        var (stage, _) = Start(tour, DarkMap, Hopper);
        // The tour's own player pauses before the race begins and for five seconds into it, which
        // gives Bob the lead. Playing on afterwards keeps the race going long enough for the
        // cut-in with the rival above.
        SetPlaying(tour.Client, false);
        tour.Client.WaitForRace();
        tour.Driver.Wait(5);
        SetPlaying(tour.Client, true);
        Capture(tour,
            new("cutin", .5, () => IsCutInOpen(stage) && stage.CompareHeight(isControl: false)),
            new("result-lost", .8, () => stage.vUi.vPVPOverPopUp.vRainCloud.Active));
    }

    [Tour]
    public static void RaceEndedByTheFlame(Tour tour)
    {
        var (stage, _) = Start(tour, DarkMap, Hopper);
        var ui = stage.vUi;
        Capture(tour, new Moment("tap", .02, () => ui.vTouchInputPanel.Active && ui.vTouchInput.aTouchCount >= 3));
        // Tops up the touches that the autopilot has already made, until the panel is full. With
        // three counted, the next taps land at (180, 300), (240, 410) and (300, 520): x grows by
        // 60 each time, while y cycles through three rows.
        for (int i = ui.vTouchInput.aTouchCount; i < ui.vTouchInput.vMaxInputCount; i++)
            tour.Driver.Tap(new Vector2(60 * i, 300 + 110 * (i % 3)));
        Capture(tour, new Moment("tap-full", .15, () => ui.vTouchInput.vMaxTouchObject.ActiveInHierarchy));

        tour.Driver.Wait(5);
        // Without jumps the combo breaks first, then the flame ends the run. Bob plays on, so
        // there is still a race to watch for the last capture.
        SetPlaying(tour.Client, false);
        Capture(tour,
            new("combo-broken", .03, () => stage.aControlPlayer!.aHud.vComboFailGaugeA.Alpha > 0),
            new("fall", .9, () => ui.vGameOverRecordObj.Active),
            new("watching", .6, () => ui.vNowObserverMsg.Active));
    }

    [Tour]
    public static void RaceGivenUp(Tour tour)
    {
        var (stage, _) = Start(tour, LightMap, Runner);
        tour.Client.WaitForRace();
        tour.Driver.Wait(3);
        tour.Client.GiveUp();
        Capture(tour,
            new("gave-up", .6, () => stage.vUi.vGameOverObserverPrevMsg.Active),
            new("gave-up-verdict", .8, () => stage.vUi.vPVPOverPopUp.vRainCloud.Active));
    }

    [Tour]
    public static void RaceWithALateOpponent(Tour tour)
    {
        var (stage, bob) = Start(tour, DarkMap, Hopper);
        // The wait of three seconds and one frame below is shorter than this cut of four seconds,
        // so the waiting panel is captured before the cut ends.
        bob.Stage.Cut(seconds: 4);

        // The loading tip hides the waiting panel; only a scene reloaded from the testers' menu comes without a tip.
        tour.Driver.Wait(3); // the course has loaded by then
        Scenes.FindOfType<AsyncLoadingTip>()!.UnloadLoadingTip(null);
        // One frame lets the removal of the tip reach the screen before the capture.
        tour.Driver.Wait(TestWorld.FrameSeconds);
        tour.CaptureInMotion("BattleStage-waiting");

        tour.Client.WaitForRace();
        tour.Driver.Wait(15);
        // Bob has raced for 15 seconds by now. Once he stops he drops out while the tour's player
        // is still climbing.
        SetPlaying(bob, false);
        Capture(tour, new Moment("rival-out", 1.4, () => stage.vUi.vOppPlayerBottomRight.Active));
    }

    [Tour]
    public static void RaceDrawn(Tour tour)
    {
        // Start gives the style to both clients, so both idle and neither gets ahead.
        var (stage, _) = Start(tour, LightMap, Runner, RaceStyle.Idle);
        Capture(tour, new Moment("result-draw", .8, () => stage.vUi.vPVPOverPopUp.vRays.ActiveInHierarchy));
    }

    /// <summary>Matches the tour's player with Bob and steps until the race loads.</summary>
    private static (Stage Stage, TestClient Bob) Start(
        Tour tour, int map, int character, RaceStyle style = RaceStyle.Skilled)
    {
        var bob = tour.World.AddClient("bob");
        // Both clients are brought as far as the Enter button before either taps it. Preparing Bob
        // takes many frames, which the first client would otherwise spend waiting for an opponent.
        Prepare(tour.Client, map, character, style);
        Prepare(bob, map, Glider, style);
        tour.Driver.Tap("SelectCharacter/Enter");
        bob.Driver.Tap("SelectCharacter/Enter");
        // Waiting for the control player, and not just for the stage, lets the tours read
        // aControlPlayer without a null check.
        tour.Driver.WaitUntil(() => Scenes.FindOfType<Stage>()?.aControlPlayer is not null, timeoutSeconds: 30);
        return (Scenes.FindOfType<Stage>()!, bob);
    }

    private static void Prepare(TestClient client, int map, int character, RaceStyle style)
    {
        client.RaceStyle = style;

        // The account gets just the gold that the map asks as its minimum bet, and the stages up
        // to that map, so that the map can be entered.
        client.EnterLobby(account => account.WithStagesUpTo(map).WithCharacter(character)
            .WithGold(VuzaMapSpecTable.get.FindSpec(map)!.aMinBettingEntrance));
        // Scene lookups go to the client that is entered. Without this scope, the loops below
        // could read the tour's lobby while they tap in Bob's.
        using var scope = client.Enter();
        // The test is "less than" because Next moves towards higher maps. If the lobby already
        // shows the wanted map, nothing is tapped.
        while (Scenes.FindOfType<LobbyMenuStage>()!.aCurrentMapSpec.aSpecNo < map)
            client.Driver.Tap("SelectStage/Next");
        client.Driver.Tap("SelectStage/Enter");
        client.Driver.WaitFor("SelectCharacter/Enter");
        var selection = Scenes.FindOfType<LobbyMenuSelectCharacter>()!;
        while (selection.characters[selection.aCurrentCharacterIndex].aVuzaCharacter.aCharNumber != character)
            client.Driver.Tap("SelectCharacter/Next");
    }

    /// <summary>
    /// True for both cut-ins. The callers add CompareHeight to tell the one above from the one
    /// below.
    /// </summary>
    private static bool IsCutInOpen(Stage stage) => stage.stagePlayerSkillControl.isTrackOppCam;

    /// <summary>A player who stops jumping falls behind, and in the end the flame catches up.</summary>
    private static void SetPlaying(TestClient client, bool isPlaying)
    {
        using var scope = client.Enter();
        Scenes.FindOfType<StageAutoPlayer>()!.Enabled = isPlaying;
    }

    /// <summary>Steps until all moments are captured, in whichever order they come.</summary>
    private static void Capture(Tour tour, params Moment[] moments)
    {
        List<Moment> pending = [.. moments];
        Dictionary<Moment, double> dueTimes = [];
        for (double time = 0; pending.Count > 0; time += TestWorld.FrameSeconds)
        {
            if (time > MaxRaceSeconds || Scenes.FindOfType<Stage>() is null)
                throw new TimeoutException($"the race ended without {string.Join(", ", pending.Select(m => m.Design))}");
            foreach (var moment in pending.ToList())
            {
                // The due time is set once, in the first frame in which the condition holds, and
                // stays even if the condition turns false again. A skill seen at 10 s with a delay
                // of .27 is captured in the first frame at or after 10.27 s.
                if (!dueTimes.ContainsKey(moment) && moment.HasBegun())
                    dueTimes[moment] = time + moment.Delay;
                if (dueTimes.TryGetValue(moment, out double due) && time >= due && pending.Remove(moment))
                    tour.CaptureInMotion($"BattleStage-{moment.Design}");
            }
            // Time moves on after every moment has been checked, so moments that are due together
            // are captured in the same frame.
            tour.Driver.Wait(TestWorld.FrameSeconds);
        }
    }
}
