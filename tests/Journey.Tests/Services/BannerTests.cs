/*
 * Checks that the ad banner is visible while a match result is shown and gone before the rematch
 * buttons, and that a late banner is dropped.
 */
using Climbrace.Game.Services;
using static Climbrace.Game.Matching.MatchingMgr;

namespace Climbrace.Journey.Tests.Services;

public sealed class BannerTests : LobbyTest
{
    private static bool HasBanner => Scenes.Find("SimulatedBanner") is not null;

    public BannerTests() => Client.EnterLobby();

    [Fact]
    public void TheBannerIsShownWithEachResultAndGoesBeforeItsButtons()
    {
        for (int match = 0; match < 2; match++)
        {
            Client.StartSearch();
            Client.GiveUp();
            Client.WaitFor(MatchingState.ResultEvent);
            Assert.True(Driver.IsVisible("SimulatedBanner"));

            Client.WaitForRematchOffer();
            Assert.False(HasBanner);
            Client.LeaveMatching();
        }
    }

    [Fact]
    public void ABannerThatArrivesAfterTheResultIsNotShown()
    {
        AdEvent? withheld = null;
        Client.AdNetwork.aEventFilter = ad =>
        {
            // Keeps the last event and delivers none, so the match ends without its banner.
            withheld = ad;
            return null;
        };
        Client.PlayBotMatch(wins: false);

        Client.AdNetwork.aEventFilter = _ => withheld;
        Client.Manager.vFyber.VirtualCurrencyRequest(); // its answer is replaced by the banner
        Driver.Wait(1);

        // Proves that the withheld event was an available ad; otherwise the missing banner would
        // mean nothing.
        Assert.IsType<AdEvent.Available>(withheld);
        Assert.False(HasBanner);
    }
}
