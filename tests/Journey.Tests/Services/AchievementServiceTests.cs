/*
 * Checks win-count trophies and the height leaderboard, from the game's score keeping to what the
 * simulated platform shows. Each test starts in the lobby, feeds wins or scores straight into
 * Center, or signs in through the popup or the interface. Restart quits and re-enters, so whatever
 * is asserted after it must have been saved or restored.
 */
using Climbrace.Game.Services;

namespace Climbrace.Journey.Tests.Services;

public sealed class AchievementServiceTests : LobbyTest
{
    private const string ServiceButton = "Popup_Achievement/Platform";

    public AchievementServiceTests() => Client.EnterLobby();

    private GameCenter Center => Client.Manager.vGameCenter;
    private AchievementSimulator Service => (AchievementSimulator)Center.vGoogleLeaderboard.vPlatform;

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 40)]
    [InlineData(95, 150)]
    [InlineData(4000, int.MaxValue)]
    public void TheNextGoalFollowsTheWinsAndSurvivesARestart(int wins, int nextGoal)
    {
        Center.UpdateAchievementWinCount(wins);
        Assert.Equal(nextGoal, Center.aNextAchievementWinCount);

        Restart();

        // The update flag stays set for wins above zero because nobody has signed in to receive
        // them; with 0 wins there is nothing to hand over.
        Assert.Equal((nextGoal, wins > 0), (Center.aNextAchievementWinCount, Center.aIsAchievementUpdated));
    }

    [Fact]
    public void TrophiesEarnedWhileSignedOutAppearAfterTheSignIn()
    {
        Center.UpdateAchievementWinCount(95);

        SignIn("OK");
        Driver.WaitFor("Wins90/Earned");
        Driver.WaitFor("Wins150/Locked");
        // The sign-in has delivered the pending trophies, which clears the flag.
        Assert.False(Center.aIsAchievementUpdated);

        Restart();
        // An accepted sign-in is resumed at start-up, so no panel has to be tapped here.
        Assert.True(Center.aInterface.aIsLogined);
        Center.UpdateAchievementWinCount(150);
        Center.aInterface.ShowAchievementsUi();
        Driver.WaitFor("Wins150/Earned");
    }

    [Fact]
    public void APlayerWhoDeclinedIsAskedAgainOnlyAfterAClick()
    {
        SignIn("Cancel");
        Driver.Wait(1);

        Restart();
        Assert.Null(Scenes.FindOfType<SimulatedPanel>());
        // The log proves that the start-up did try to authenticate and failed without showing a
        // panel.
        Assert.Contains(Client.Host.Lines, line => line.Text.EndsWith("_OnAuthenticate() pIsSuccess=False"));

        SignIn("OK");
        Driver.WaitFor("AchievementShelf");
    }

    [Theory]
    [InlineData(AchievementSimulator.Fault.Refuse)]
    [InlineData(AchievementSimulator.Fault.Silence)]
    public void AFailedSignInCanBeRepeated(AchievementSimulator.Fault fault)
    {
        Service.aFault = fault;
        Driver.Tap("LobbyButtons/Achievement");
        Driver.Tap(ServiceButton);
        Driver.Wait(1);
        Assert.False(Center.aInterface.aIsLogined);

        Service.aFault = AchievementSimulator.Fault.None;
        Driver.Tap(ServiceButton);
        Driver.Tap("AchievementSignIn/OK");
        Driver.WaitFor("AchievementShelf");
    }

    [Fact]
    public void TheLeaderboardKeepsTheBestScoreOfASignedInPlayer()
    {
        Center.aInterface.ReportScore(GameCenter.Leaderboard.BestHeight, 9000);
        Center.aInterface.Login();
        Driver.Tap("AchievementSignIn/OK");
        Driver.WaitUntil(() => Center.aInterface.aIsLogined);

        Center.aInterface.ReportScore(GameCenter.Leaderboard.BestHeight, 1200);
        // The 9000 from before the sign-in is not kept, and 800 is below 1200, so 1,200 m must be
        // shown.
        Center.aInterface.ReportScore(GameCenter.Leaderboard.BestHeight, 800);
        Center.aInterface.ShowLeaderboardUi();

        Driver.WaitFor("1,200 m");
    }

    private void SignIn(string answer)
    {
        Driver.Tap("LobbyButtons/Achievement");
        Driver.Tap(ServiceButton);
        Driver.Tap($"AchievementSignIn/{answer}");
    }

    private void Restart()
    {
        Client.Quit();
        Client.EnterLobby();
        Driver.Wait(1);
    }
}
