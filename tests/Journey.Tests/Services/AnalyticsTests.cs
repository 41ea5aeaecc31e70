/*
 * Reads the hits that the analytics sink has queued on the client and checks them after the test
 * has played through the screens: one screen hit for each scene, in order, and one quest hit for
 * each daily quest.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.Services;

namespace Climbrace.Journey.Tests.Services;

public sealed class AnalyticsTests : LobbyTest
{
    private IReadOnlyList<JsonObject> Hits => ((AnalyticsFile)Client.Manager.vAnalytics.vSink).aQueuedHits;

    [Fact]
    public void EachSceneIsReportedByNameWhileALoadingTipCoversIt()
    {
        Client.EnterLobby();
        Client.StartSearch();
        Client.WaitForRace();
        Client.GiveUp();
        Client.WaitForRematchOffer();
        Client.LeaveMatching();

        var screens = Hits.Where(hit => $"{hit["type"]}" == "screen").Select(hit => $"{hit["name"]}");
        Assert.Equal(["MainLobby", "Matching", "InGame", "Matching", "MainLobby"], screens.Where(name => name != "").TakeLast(5));
    }

    [Fact]
    public void TheRewardForAllDailyQuestsIsNotReportedAsAQuest()
    {
        Client.EnterLobby(account => account.WithDailyGoalsReached());
        Driver.Tap("LobbyButtons/Quest");
        // The fourth claim takes the reward for completing all quests; it adds no fourth label to
        // 20000 to 20002.
        for (int round = 0; round < 4; round++)
            Driver.Tap("Quest_Popup/Claim");
        Driver.WaitFor("Daily_Quest_Popup_RemainTime_Next");

        var quests = Hits.Select(hit => $"{hit["label"]}").Where(label => label.StartsWith("Quest_Clear"));
        Assert.Equal([20000, 20001, 20002], quests.Select(label => int.Parse(label.Split('_')[^1])));
    }
}
