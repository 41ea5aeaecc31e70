/*
 * Lets the game's autoplay steer a client and waits, within a time limit, until it races.
 */
using Climbrace.Game.App;

namespace Climbrace.Online.Tests;

public class AutoplayTests
{
    [Fact]
    public void AutoplayTakesANewGuestThroughTheTutorialAndIntoMatches()
    {
        using var world = TestWorld.Start();
        var client = world.Client;
        // Set before Launch, since nothing later in this test turns autoplay on.
        LaunchOptions.main = new() { aIsAutoplay = true };

        client.Launch();

        client.Driver.WaitUntil(() => GameManager.main?.vUserData.IsClearTutorial() == true, timeoutSeconds: 600);
        // A second match shows that autoplay also found its way out of the first.
        client.Driver.WaitUntil(
            () => client.Lobby.Count("match") == 2 && client.IsRacing, timeoutSeconds: 300);
    }

    /// <summary>The start button is disabled for lack of gold, or because the selected character is locked.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1000, true)]
    public void AutoplayFindsAWayToRace(int gold, bool isCharacterLocked)
    {
        using var world = TestWorld.Start();
        var client = world.Client;
        client.EnterLobby(account => account.WithGold(gold));
        // With 1000 gold the character is the obstacle, so the test moves on to the next one
        // before autoplay is placed in the scene.
        if (isCharacterLocked)
        {
            client.Driver.Tap("SelectStage/Enter");
            client.Driver.Tap("SelectCharacter/Next");
        }

        Scenes.Keep(Scenes.Place(new SceneObject("MenuAutoPlayer").With(new MenuAutoPlayer())).Object);

        client.Driver.WaitUntil(() => client.IsRacing, timeoutSeconds: 60);
    }
}
