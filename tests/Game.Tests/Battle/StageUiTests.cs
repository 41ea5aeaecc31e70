/*
 * Checks the stage's on-screen messages over time: the race clock, the start and end countdowns,
 * the give-up dialog, the match result and the text messages. Most tests start a race with a view,
 * call a method of its vUi, let the host run and read labels, active objects or recorded sounds.
 * The result test starts an offline client instead and loads the real battle scene, because it
 * follows a scene change.
 */
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Match;

namespace Climbrace.Game.Tests.Battle;

public class StageUiTests
{
    /// <summary>
    /// UpdateLapTime takes the time elapsed, while the tests think in time left, so they pass Limit
    /// minus the time left.
    /// </summary>
    private static int Limit => GameConfig.get.aTutorialLimitTime;

    /// <summary>Near the end, the clock is red in the second half of each blink cycle.</summary>
    [Theory]
    [InlineData(60_000, "060:00", false)]
    [InlineData(47_655, "047:65", false)]
    [InlineData(30_009, "030:00", false)]
    [InlineData(30_000, "030:00", false)]
    [InlineData(29_999, "029:99", true)]
    [InlineData(0, "000:00", false)]
    [InlineData(-500, "000:00", false)]
    public void TheClockBlinksRedNearTheEnd(int left, string text, bool isRed)
    {
        using var race = RaceWithView.Start();
        var ui = race.Stage.vUi;
        ui.ShowGameMode();
        ui.UpdateLapTime(Limit - left);
        // The label shows seconds in three digits and hundredths cut off, not rounded: 47,655 ms
        // gives 047:65. Negative time shows as zero.
        Assert.Equal(text, ui.vLapTimeLabel.Value);
        Assert.Equal(!isRed, ui.vNormalLabTimeSprite.Object.ActiveInHierarchy);
        Assert.Equal(isRed, ui.vWarningLabTimeSprite.Object.ActiveInHierarchy);
        // The warning music depends on the time alone and includes exactly 30,000, where the clock
        // is not yet red. It also stays on in the halves of the blink cycle without red.
        Assert.Equal(left <= 30_000, ui.IsWarningBgmStatus());
    }

    [Fact]
    public void TheLastTenSecondsAreCountedOnceAndInRealTime()
    {
        using var race = RaceWithView.Start();
        // With game time stopped, the counter can advance only if it runs on real time.
        HostTime.Scale = 0;
        var counter = race.Stage.vUi.stageGameEndCounter;
        List<string> numbers = [];
        // Clock and host move together, 100 ms a pass, from 13,000 down to 100. The counter
        // therefore has three seconds of lead before its first number.
        for (int left = 13_000; left > 0; left -= 100)
        {
            race.Stage.vUi.UpdateLapTime(Limit - left);
            race.Host.Run(.1);
            // The sprites are read only when one more countdown sound has been played, so each
            // entry pairs a sound with the digit shown at that moment. A repeated sound would add
            // a repeated digit.
            if (race.Host.Sounds.Count(sound => sound.Clip.StartsWith("10SEC")) > numbers.Count)
                numbers.Add($"{counter.counterImg[0].Sprite} {counter.counterImg[1].Sprite}");
        }

        Assert.Equal(Enumerable.Range(1, 10).Reverse().Select(number => $"n{number} glow{number}"), numbers);
        string[] sounds =
        [
            "30SEC_ALARM", .. Enumerable.Repeat("10SEC_10_06", 5), .. Enumerable.Repeat("10SEC_05_00", 5), "TIME_OUT",
        ];
        Assert.Equal(sounds, race.Host.Sounds.Where(sound => sound.Source == "Fx").Select(sound => sound.Clip));
    }

    [Fact]
    public void AMatchThatEndsEarlyIsNotCountedOn()
    {
        using var race = RaceWithView.Start();
        race.Stage.vUi.stageGameEndCounter.GameOverCountStart();
        // The match ends in the middle of the countdown. Clearing the records afterwards drops the
        // sounds already played, so that only later ones can fail the test.
        race.Host.Run(3.5);
        race.Stage.vUi.OpenPVPOverPopUp();
        race.Host.ClearRecords();
        race.Host.Run(3);
        Assert.DoesNotContain(race.Host.Sounds, sound => sound.Clip.StartsWith("10SEC"));
    }

    [Fact]
    public void TheCountdownShowsEachNumberAndOpensTheShade()
    {
        using var race = RaceWithView.Start();
        race.Stage.vUi.StartReadyCount();
        var count = race.Stage.vUi.vGameStartCount.Transform;
        List<string> seen = [];
        for (int frame = 0; frame < 170; frame++)
        {
            race.Host.Step();
            var numbers = Enumerable.Range(0, 4).Select(i => count.Child(i).Object);
            // Two numbers visible at once would be joined as n3+n2 and break the expected list.
            // The final empty string stands for all four hidden. A blank first frame would be
            // recorded too, since an empty list yields null, so n3 must show from the first step.
            string shown = string.Join("+", numbers.Where(number => number.ActiveInHierarchy));
            if (seen.LastOrDefault() != shown)
                seen.Add(shown);
        }
        Assert.Equal(["n3", "n2", "n1", "go", ""], seen);
        Assert.Equal("Open", race.Stage.startScreen.CurrentState);
    }

    [Fact]
    public void GivingUpNeedsConfirmationAndHappensOnce()
    {
        using var race = RaceWithView.Start();
        race.Stage.SetViewPlayer(race.View);

        race.Host.Press(Key.Escape);
        Assert.NotNull(Scenes.FindOfType<CommonPopup>());
        // A second Escape closes the dialog without giving up.
        race.Host.Press(Key.Escape);
        Assert.Equal((null, false), (Scenes.FindOfType<CommonPopup>(), race.Stage.aIsGiveUp));

        race.Host.Press(Key.Escape);
        race.Host.Run(.5);
        var leave = Scenes.FindOfType<CommonPopup>()!.vArrButtons[(int)UIPopupState.OK];
        race.Host.Tap(leave);
        Assert.Equal((1, true), (race.Protocol.Exits, race.Stage.aIsGiveUp));
        // The wait shows that the exit is not sent a second time while the dialog closes.
        race.Host.Run(.5);
        Assert.Null(Scenes.FindOfType<CommonPopup>());
        Assert.Equal(1, race.Protocol.Exits);
    }

    /// <summary>The lobby server may repeat the result, even after the scene has changed.</summary>
    [Fact]
    public void AResultThatComesTwiceEndsTheMatchOnce()
    {
        using var host = TestHost.Start();
        OfflineClient.Start(host, room: "r1");
        VozerNetworkManager.aNewSocket = () => new SimulatedConnection(callServer: _ => { }, new(), default, now: 0);
        var manager = GameManager.main;
        Scenes.Load(manager.vBattleStageSceneName);
        host.Run(.1);

        // The delegate is kept in a local so that it can still be called after the field has been
        // cleared, as the last assertion expects. The calls cover a repeat during the change of
        // scene and one after it.
        var arrived = GameSocketNetwork.main!.aOnResultInfoDelegate!;
        arrived();
        host.Run(.5);
        arrived();
        host.Run(.6);
        Assert.Equal((manager.vBattleMatchingSceneName, GamePhase.EndGame), (Scenes.ActiveName, manager.aGamePhase));
        arrived();
        host.Run(2);
        Assert.Equal(manager.vBattleMatchingSceneName, Scenes.ActiveName);
        Assert.Null(GameSocketNetwork.main.aOnResultInfoDelegate);
    }

    [Fact]
    public void ASystemMessageClearsItselfAfterItsDuration()
    {
        using var race = RaceWithView.Start();
        var ui = race.Stage.vUi;
        var backing = ui.vSystemMessageLabel.Transform.Child(0).Object;
        ui.vSystemMessageLabel.SetMessage("first", 1);
        race.Host.Run(.6);
        ui.vSystemMessageLabel.SetMessage("second", 1);
        // By now 1.2 s have passed since the first message, whose second is over, but only .6 s
        // since the second one. The backing must wait for the newer end at 1.6 s.
        race.Host.Run(.6);
        Assert.True(backing.Active);
        race.Host.Run(.6);
        Assert.False(backing.Active);
    }

    [Fact]
    public void OnlyTheLastMessageHidesItself()
    {
        using var race = RaceWithView.Start();
        var ui = race.Stage.vUi;
        ui.ShowBottomMessage("first", pAutoHide: true, 1);
        race.Host.Run(.6);
        ui.ShowBottomMessage("second", pAutoHide: true, 1);
        race.Host.Run(.6);
        // The first message's own hide falls due at 1 s and must not take the second one away at
        // 1.2 s.
        Assert.Equal((true, "second"), (ui.vBottomMessageObj.Active, ui.vBottomMessageText.Value.ToString()));
        race.Host.Run(.6);
        Assert.False(ui.vBottomMessageObj.Active);
    }
}
