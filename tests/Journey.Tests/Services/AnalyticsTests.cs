using Climbrace.Game.Services;

namespace Climbrace.Journey.Tests.Services;

public sealed class AnalyticsTests : LobbyTest
{
    [Fact]
    public void EachSceneIsReportedByNameWhileALoadingTipCoversIt()
    {
        Client.EnterLobby();
        Client.StartSearch();
        Client.WaitForRace();
        Client.GiveUp();
        Client.WaitForRematchOffer();
        Client.LeaveMatching();

        var hits = ((AnalyticsFile)Client.Manager.vAnalytics.vSink).aQueuedHits;
        var screens = hits.Where(hit => $"{hit["type"]}" == "screen").Select(hit => $"{hit["name"]}");
        Assert.Equal(["MainLobby", "Matching", "InGame", "Matching", "MainLobby"], screens.Where(name => name != "").TakeLast(5));
    }
}
