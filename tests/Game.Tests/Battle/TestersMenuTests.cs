/*
 * Checks that the testers' menu works only when its configuration value is on. Start overrides
 * that value before the race begins and opens the game start pop-up, and the tests then use keys,
 * taps or a direct toggle. Outcomes are read from global state: the time scale, the game manager
 * and the scene.
 */
using Climbrace.Game.App;

namespace Climbrace.Game.Tests.Battle;

public class TestersMenuTests
{
    private static RaceWithView Start(bool isMenuOn)
    {
        const int cheatMenuRow = 115;
        var race = RaceWithView.Start(cells: ("GameConfigTableCSV", cheatMenuRow, "Value0", isMenuOn ? "true" : "false"));
        // Storing the race's own character makes picking that same one count as no change.
        GameManager.main.vUserData.SetPlayerCharacter(race.Player.aCharacter);
        race.Stage.vUi.OpenGameStartPopUp();
        race.Host.Step();
        return race;
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, .1)]
    public void TheSpeedKeysWorkOnlyWithTheMenu(bool isMenuOn, double timeScale)
    {
        using var race = Start(isMenuOn);
        PlayTime.get.AccelTime(false);
        race.Host.KeyDown(Key.S);
        race.Host.Run(.1);
        // The stage sets the time scale anew here, so the slow speed must survive this call and
        // not just the key press.
        race.Stage.UpdatePlayTimeScale(); // as in every frame of a race
        Assert.Equal(timeScale, HostTime.Scale, 3);
    }

    [Fact]
    public void PlayersCannotSwitchTheControlsOn()
    {
        using var race = Start(isMenuOn: false);
        race.Stage.vUi.ToggleTestObjects();
        Assert.False(GameManager.main.vIsTestShowTestObjects);
        Assert.Null(Scenes.Find("TestControls"));
    }

    [Theory]
    [InlineData(1001, GamePhase.None)]
    [InlineData(2001, GamePhase.RetryGame)]
    public void StartingAModeReloadsTheSceneOnlyAfterAChange(int character, GamePhase phase)
    {
        using var race = Start(isMenuOn: true);
        Assert.Null(Scenes.Find("TestControls"));
        // The controls do not exist until the settings button is tapped, and the character buttons
        // are looked up only after that.
        race.Host.Tap(Scenes.Find("settings")!);
        race.Host.Run(.1);
        race.Host.Tap(Scenes.Find($"Character{character}")!);
        race.Host.Tap(Scenes.Find("clock")!);

        Assert.Equal(character, GameManager.main.vUserData.aPlayerCharacter.aCharNumber);
        Assert.Equal(phase, GameManager.main.aGamePhase);
        // Without a change the pop-up closes and the mode starts in place. With a new character it
        // stays open, as the scene is to be reloaded.
        Assert.Equal(phase == GamePhase.RetryGame, race.Stage.aIsPopUp);
    }
}
