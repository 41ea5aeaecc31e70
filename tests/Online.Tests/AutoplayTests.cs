using Climbrace.Game.App;

namespace Climbrace.Online.Tests;

public class AutoplayTests
{
    [Fact]
    public void AutoplayTakesANewGuestThroughTheTutorialAndIntoMatches()
    {
        using var world = TestWorld.Start();
        var client = world.Client;
        LaunchOptions.main = new() { aIsAutoplay = true };

        client.Launch();

        client.Driver.WaitUntil(() => GameManager.main?.vUserData.IsClearTutorial() == true, timeoutSeconds: 600);
        client.Driver.WaitUntil(
            () => client.Lobby.Count("match") == 2 && client.IsRacing, timeoutSeconds: 300);
    }
}
