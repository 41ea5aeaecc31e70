/*
 * Runs the first tutorial match from loading to its result, once won and once lost, and checks the
 * shown amount, the ranking, both balances and the next screen. The match is settled without a
 * lobby connection, yet client and server must agree on the gold.
 */
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Tutorial;
using static Climbrace.Game.Matching.MatchingMgr;

namespace Climbrace.Online.Tests;

public class TutorialResultTests
{
    /// <summary>This match comes before the first lobby, so there is no lobby-server client yet.</summary>
    [Theory]
    [InlineData(RaceStyle.Skilled, "+200", 100)]
    [InlineData(RaceStyle.Idle, "-100", 0)]
    public void TheFirstTutorialMatchIsSettledLocally(RaceStyle style, string shownGold, int goldChange)
    {
        using var world = TestWorld.Start();
        var (client, driver) = (world.Client, world.Client.Driver);
        Sheets.ForceTutorial(TutorialVersion.Pages);
        client.RaceStyle = style;
        // Read before loading starts, so that the change caused by the match can be measured.
        int startGold = client.ReadAccount(account => account.Wallet.Gold);
        client.StartLoading();
        // The page turner is placed only once the tutorial popup exists.
        world.RunUntil(() => Scenes.FindOfType<TutorialBEPopup>() is not null);
        Scenes.Place(new SceneObject("MenuAutoPlayer").With(new MenuAutoPlayer())); // turns the tutorial's pages

        client.WaitFor(MatchingState.GameEndEvent);
        driver.Wait(1.5);

        Assert.Null(GameSocketNetwork.main);
        // The amount shown is not the balance change: a win shows +200 but adds 100, a loss shows
        // -100 but takes nothing.
        Assert.Equal(shownGold, driver.TextOf("Gold/Amount"));
        Assert.Contains("COM Hopper", driver.TextOf(style == RaceStyle.Idle ? "First" : "Second"));
        Assert.Equal(startGold + goldChange, client.User.aGold);
        Assert.Equal(startGold + goldChange, client.ReadAccount(account => account.Wallet.Gold));
        if (style == RaceStyle.Idle)
            driver.WaitFor("Tuto_1_0", timeoutSeconds: 10);
        else
            driver.WaitUntil(() => client.IsInLobby, timeoutSeconds: 10);
    }
}
