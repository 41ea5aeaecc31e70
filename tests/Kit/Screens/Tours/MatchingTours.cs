/*
 * Follows a match from the search to the result and the rematch offer, with one tour for each
 * outcome and one for a search that drags on. Where the opponent's moves matter, EnterWithOpponent
 * adds bob as a second client and the tour decides when he searches, gives up or leaves. The
 * states of MatchingMgr and named screen elements pace the captures. CaptureResult is the shared
 * ending and expects a race that is going to finish.
 */
using Climbrace.Backend.Accounts;
using static Climbrace.Game.Matching.MatchingMgr;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Kit.Screens;

/// <summary>Tours of the screens before and after a match.</summary>
internal static class MatchingTours
{
    [Tour]
    public static void MatchWon(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        var bob = EnterWithOpponent(tour);
        client.StartSearch();
        driver.Wait(.9);
        tour.CaptureInMotion("Matching-enter");
        driver.WaitFor("Buttons/Leave");
        tour.Capture("Matching-find");
        // Bob searches only now, so that the client could first be captured searching alone.
        bob.StartSearch();
        client.WaitFor(MatchingState.Matched);
        driver.Wait(.9);
        tour.CaptureInMotion("Matching-found");
        client.WaitFor(MatchingState.StartEvent);
        driver.Wait(.5);
        tour.CaptureInMotion("Matching-stakes");
        driver.WaitFor("Matching_Connecting");
        driver.Wait(.15);
        tour.CaptureInMotion("MatchReadyTip");
        driver.WaitFor("Matching_Ready");
        driver.Wait(.25);
        tour.CaptureInMotion("MatchReadyTip-ready");

        bob.GiveUp();
        CaptureResult(tour, "win");
        // Both sides must have reached the offer: bob to be able to tap Rematch, the client to
        // show his request.
        client.WaitForRematchOffer();
        bob.WaitForRematchOffer();
        bob.Driver.Tap("Buttons/Rematch");
        tour.Capture("Matching-rematch");
        driver.Tap("Opponent/League");
        tour.Capture("Matching-details", IssueKind.TextCovered, IssueKind.TextOverlap);
        // Bob takes his request back by leaving, which changes the offer still open on the client.
        bob.Driver.Tap("Buttons/Leave");
        driver.Wait(1);
        tour.Capture("Matching-rematch-left");

        bob.WaitForLobby();
        bob.OpenFriendList();
        bob.SendFriendRequest(client.Id);
        driver.WaitFor("ChooseFriendPopup/Accept");
        tour.Capture("ChooseFriendPopup");
    }

    [Tour]
    public static void MatchLost(Tour tour)
    {
        tour.Client.EnterLobby();
        tour.Client.StartSearch();
        tour.Client.GiveUp();
        CaptureResult(tour, "lose");
        tour.Client.WaitFor(MatchingState.Rematch);
        tour.Capture("Matching-offer");
    }

    [Tour]
    public static void MatchDrawn(Tour tour)
    {
        var bob = EnterWithOpponent(tour);
        tour.Client.StartSearch();
        bob.StartSearch();
        // Both players wear the same items and neither gives up, and the match ends level.
        CaptureResult(tour, "draw");
    }

    [Tour]
    public static void MatchDelayed(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        EnterWithOpponent(tour).StartSearch();
        // Set before the search starts, so that the frames announcing the match are lost. Bob is
        // already searching, yet the client goes on looking until it shows Matching_Finding_More.
        client.Lobby.Drops = frame => frame.Contains("matchinfo");
        client.StartSearch();
        driver.WaitFor("Matching_Finding_More", timeoutSeconds: 15);
        tour.Capture("Matching-find-longer");
    }

    private static TestClient EnterWithOpponent(Tour tour)
    {
        var bob = tour.World.AddClient("bob");
        tour.Client.EnterLobby(Equip);
        bob.EnterLobby(Equip);
        return bob;

        static void Equip(Account account) => account.WithCharacter(1001, 2, 2, 2, 2, 2)
            .Wearing(1001, Parts.Necklace, grade: 3).Wearing(1001, Parts.Ring, grade: 1);
    }

    /// <summary>
    /// Waits for the end of the game and then for the result, in that order. The result text only
    /// names the captures, as in Matching-end-win, and the outcome itself is not checked.
    /// </summary>
    private static void CaptureResult(Tour tour, string result)
    {
        tour.Client.WaitFor(MatchingState.GameEndEvent);
        tour.Driver.Wait(1);
        tour.Capture($"Matching-end-{result}");
        tour.Client.WaitFor(MatchingState.ResultEvent);
        tour.Driver.Wait(2.5);
        tour.CaptureInMotion($"Matching-result-{result}");
    }
}
