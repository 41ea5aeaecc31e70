/*
 * Plays matches between two clients, Ann and Bob, and checks what gold, win counts and screens
 * look like afterwards. Each test creates its own Duel and disposes it at the end, so no state
 * passes between tests. Search, StartFriendMatch or PlayToRematchOffer brings both clients to a
 * starting point; from there a test taps buttons, lets a player give up, or disturbs the Lobby and
 * Stage connections. WaitFor calls then move the run on to a matching state or screen before
 * anything is asserted, so their order is part of each scenario. Gold is compared last, mostly
 * through LeaveAndAssertGold.
 */
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Matching.MatchingMgr;
using static Climbrace.Kit.Duel;

namespace Climbrace.Online.Tests;

/// <summary>
/// AssertGold and LeaveAndAssertGold take the change since the start, Ann's first and Bob's second:
/// a lost race is -Stake, a won one Profit, a returned stake 0. The stake is 100, since an account
/// of 2 * Stake - 1 ends at 99 after one defeat.
/// </summary>
public class MatchTests
{
    [Fact]
    public void TwoPlayersRaceAgreeOnARematchAndEndWithTheServersGold()
    {
        using var duel = new Duel();
        var (ann, bob) = (duel.Ann, duel.Bob);
        // The styles decide the first race: the skilled Ann beats the casual Bob, which the signs
        // of the gold and the ranking below depend on.
        ann.RaceStyle = RaceStyle.Skilled;
        bob.RaceStyle = RaceStyle.Casual;
        duel.Search();
        ann.WaitFor(MatchingState.StartEvent);
        ann.Driver.Wait(.5);
        Assert.Equal(("Bob", "200"), (ann.Driver.TextOf("Opponent/Name"), ann.Driver.TextOf("Stakes/Amount")));
        bob.Driver.WaitFor("Seat1/Ready");
        Assert.All([ann, bob], client => Assert.Equal("Ann", client.Driver.TextOf("Seat0/Name")));

        ann.WaitFor(MatchingState.GameEndEvent);
        ann.Driver.Wait(1.5);
        Assert.Equal(("+200", "-100"), (ann.Driver.TextOf("Gold/Amount"), bob.Driver.TextOf("Gold/Amount")));
        Assert.Matches("^Ann [0-9]{3}m$", ann.Driver.TextOf("First"));
        // Both clients must show the same ranking with the same heights, so the two texts are
        // compared across clients and not with fixed numbers.
        Assert.Equal(
            (ann.Driver.TextOf("First"), ann.Driver.TextOf("Second")),
            (bob.Driver.TextOf("First"), bob.Driver.TextOf("Second")));
        duel.WaitForRematchOffers();
        Assert.Equal(("190", "190"), (ann.Driver.TextOf("Own/Gold"), bob.Driver.TextOf("Opponent/Gold")));
        duel.AssertGold(Profit, -Stake);

        // Clearing the records here makes the count below cover only the rematch. Two taps must
        // produce a single "matchtarget" request.
        bob.Lobby.ClearRecords();
        bob.Driver.Tap("Buttons/Rematch");
        bob.Driver.Tap("Buttons/Rematch");
        ann.Driver.WaitFor("Matching_Opponent_Msg_2");
        Assert.Equal(1, bob.Lobby.Count("matchtarget"));
        ann.Driver.Tap("Buttons/Rematch");
        // Ann won the first race, so giving up the second leaves each player with one win and one
        // defeat. That is why both balances end at Profit - Stake.
        ann.GiveUp();
        duel.WaitForRematchOffers();

        Assert.Equal((1, 1), (ann.User.aWinCount, ann.User.aLoseCount));
        Assert.Equal(1, bob.User.GetChannelData(1)!.vWin);
        duel.LeaveAndAssertGold(Profit - Stake, Profit - Stake);
    }

    /// <summary>
    /// Both players keep the same default race style and nobody gives up, so the race ends level.
    /// Each gets the stake of 100 back, which the card shows as "100", and the balance ends where
    /// it began.
    /// </summary>
    [Fact]
    public void ADrawReturnsBothStakes()
    {
        using var duel = new Duel();
        duel.Search();

        duel.Bob.WaitFor(MatchingState.GameEndEvent);
        duel.Ann.Driver.WaitFor("Ui_Match_Draw");
        duel.Bob.Driver.WaitFor("Ui_Match_Draw");
        duel.WaitForRematchOffers();

        Assert.Equal("100", duel.Bob.Driver.TextOf("Own/Gold"));
        Assert.Equal(1, duel.Bob.User.aDrawCount);
        duel.LeaveAndAssertGold(0, 0);
    }

    /// <summary>
    /// Collects Bob's portrait from four places and his opponent's from three, from the lobby to
    /// the final ranking. His own must be portrait_1 throughout; the opponent's may be any of 2 to
    /// 8, but Distinct must leave exactly one.
    /// </summary>
    [Fact]
    public void AGuestHasTheSameFaceOnEveryScreen()
    {
        using var duel = new Duel();
        var bob = duel.Bob; // in the second seat
        List<string> ownFaces = [FaceIn("TopSection")];
        List<string> opponentFaces = [];

        duel.Search();
        bob.WaitFor(MatchingState.BettingEvent);
        AddFaces("Own", "Opponent");
        bob.WaitForRace();
        // Rows follow the seats, and Bob sits second, so he is Row1. After giving up he is also
        // the loser, hence "Second" further down.
        AddFaces("Row1", "Row0");
        bob.GiveUp();
        bob.WaitFor(MatchingState.GameEndEvent);
        bob.Driver.WaitFor("Second");
        AddFaces("Second", "First");

        Assert.All(ownFaces, face => Assert.Equal("portrait_1", face));
        Assert.Matches("^portrait_[2-8]$", Assert.Single(opponentFaces.Distinct()));

        void AddFaces(string own, string opponent)
        {
            ownFaces.Add(FaceIn(own));
            opponentFaces.Add(FaceIn(opponent));
        }

        string FaceIn(string name)
        {
            // Scenes.Find is static and takes no client, so the lookup has to run inside Bob's
            // scope to read his screen and not Ann's.
            using var scope = bob.Enter();
            return Scenes.Find(name)!.InChildren<DownloadProfileImage>()!.vPortrait.Sprite!.Name;
        }
    }

    [Fact]
    public void AResultThatArrivesAgainIsSettledOnce()
    {
        using var duel = new Duel();
        var ann = duel.Ann;
        duel.Search();
        duel.Bob.GiveUp();
        // Received[^1] is the newest frame. Waiting until it is the result lets the next line keep
        // the exact text for replaying.
        ann.Driver.WaitUntil(() => ann.Lobby.Received[^1].Contains("resultinfo"));
        string result = ann.Lobby.Received[^1];

        // The result is repeated at two moments, at once and again during ResultEvent. With the
        // real delivery it arrives three times, yet must count as one win and pay Profit once.
        ann.Lobby.InjectFrame(result);
        ann.WaitFor(MatchingState.ResultEvent);
        ann.Lobby.InjectFrame(result);
        duel.WaitForRematchOffers();

        Assert.Equal(1, ann.User.aWinCount);
        duel.LeaveAndAssertGold(Profit, -Stake);
    }

    /// <summary>
    /// Runs once with a stake and once as a friend match. In both cases the interrupted race must
    /// leave the gold unchanged and add no draw, neither to the player's total nor to the record
    /// kept for a friend.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AServerRestartInMidRaceReturnsTheStakesAndCountsForNobody(bool isFriendMatch)
    {
        using var duel = new Duel();
        duel.Ann.RaceStyle = RaceStyle.Skilled;
        duel.Bob.RaceStyle = RaceStyle.Casual;
        if (isFriendMatch)
            duel.StartFriendMatch();
        else
            duel.Search();
        duel.Ann.WaitForRace();
        duel.World.Run(5);
        // Shows that the stake had really been taken before the restart: 1,000 becomes 900 in a
        // searched match and stays 1,000 between friends. Without this check, the final 0 would
        // not prove a refund.
        Assert.Equal(isFriendMatch ? StartGold : StartGold - Stake, duel.Ann.ReadAccount(account => account.Wallet.Gold));

        duel.World.RestartServers();

        foreach (var client in new[] { duel.Ann, duel.Bob })
        {
            client.Driver.WaitFor("INVALID_PLAY_RESULT", timeoutSeconds: 20);
            client.Driver.Tap("TempPanel_Ok");
            Assert.Equal(0, client.User.aDrawCount);
            Assert.All(client.User.aPlayerFriendList, friend => Assert.Equal(0, friend.vDraw));
        }
        duel.WaitForRematchOffers();
        duel.LeaveAndAssertGold(0, 0);
    }

    [Theory]
    [InlineData("Buttons/Rematch")]
    [InlineData("Buttons/Find")]
    public void LeavingWhileTheOpponentEntersTheNextMatchWaitsForItInTheLobby(string button)
    {
        using var duel = new Duel();
        var (ann, bob) = (duel.Ann, duel.Bob);
        duel.PlayToRematchOffer();
        ann.Driver.Tap(button);
        // Gives Ann's request time to go out before her lobby connection is held. Bob's tap then
        // completes the pairing while Ann hears nothing of it.
        ann.Driver.Wait(2.5);
        ann.Lobby.IsHeld = true;
        bob.Driver.Tap(button);
        bob.Driver.WaitFor("Matching_Ready", timeoutSeconds: 20);

        ann.Driver.Tap("Buttons/Leave");
        ann.Lobby.IsHeld = false;

        ann.Driver.WaitFor("Ui_Result_Wait", timeoutSeconds: 10);
    }

    /// <summary>
    /// The outcome depends on how far Bob got before Ann's cancellation takes effect. If he was
    /// only matched, he goes back to searching and nobody pays; if he had entered, the race counts,
    /// Ann loses her stake and Bob earns Profit.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CancellingJustAsTheOpponentIsFoundCostsNothingUntilHeHasEntered(bool hasEntered)
    {
        using var duel = new Duel();
        var (ann, bob) = (duel.Ann, duel.Bob);
        ann.StartSearch();
        ann.Driver.WaitFor("Buttons/Leave");
        // Held before Bob starts searching, so that Ann still sees a running search and can cancel
        // it although the match has been made.
        ann.Lobby.IsHeld = true;
        bob.StartSearch();
        bob.WaitFor(MatchingState.Matched);
        if (hasEntered)
            bob.Driver.WaitFor("Matching_Ready", timeoutSeconds: 20);

        ann.Driver.Tap("Buttons/Leave");
        ann.Lobby.IsHeld = false;

        if (hasEntered)
        {
            // The race is booked, so Ann's lobby waits until the server has given her up.
            ann.Driver.WaitFor("Ui_Result_Wait", timeoutSeconds: 10);
            bob.WaitForRematchOffer();
            ann.Driver.WaitUntilGone("Ui_Result_Wait");
            ann.DismissLobbyPopups();
        }
        else
        {
            bob.WaitFor(MatchingState.Find);
            bob.Driver.WaitFor("Buttons/Leave");
            ann.WaitForLobby();
        }
        bob.LeaveMatching();
        duel.AssertGold(hasEntered ? -Stake : 0, hasEntered ? Profit : 0);
        // The label must agree with the client's own balance, so a change of gold that reaches the
        // account but not the screen fails here.
        Assert.Equal($"{ann.User.aGold:N0}", ann.Driver.TextOf("GoldField/Amount"));
    }

    /// <summary>On a slow line the client has read its account before the server learns that the player left.</summary>
    [Theory]
    [InlineData("GameTip")]
    [InlineData("BattleLobby")]
    public void ARefundThatArrivesOutsideTheMatchIsShownInTheLobby(string scene)
    {
        using var duel = new Duel();
        var ann = duel.Ann;
        ann.StartSearch();
        ann.Driver.WaitFor("Buttons/Leave");
        ann.Lobby.IsHeld = true;
        duel.Bob.StartSearch();
        duel.Bob.WaitFor(MatchingState.Matched);

        ann.Driver.Tap("Buttons/Leave");
        // Releasing the connection only once Ann is in the given scene decides where the refund
        // reaches her: on the way to the lobby or in the lobby itself.
        ann.Driver.WaitUntil(() => ann.Scene == scene);
        ann.Lobby.IsHeld = false;
        ann.WaitForLobby();
        duel.World.Run(1);

        Assert.Equal((Duel.StartGold, "1,000"), (ann.User.aGold, ann.Driver.TextOf("GoldField/Amount")));
    }

    /// <summary>
    /// Cuts Ann's lobby connection at one moment per case. Bob always gives up, so Ann must win as
    /// if nothing had happened.
    /// </summary>
    [Theory]
    [InlineData(MatchingState.Matched)]
    [InlineData(MatchingState.BettingEvent)]
    [InlineData(MatchingState.StartEvent)]
    [InlineData(null)] // as the race ends, so that the pushed result is lost
    [InlineData(MatchingState.GameEndEvent)]
    [InlineData(MatchingState.ResultEvent)]
    [InlineData(MatchingState.Rematch)]
    public void ALobbyConnectionLostAfterTheSearchChangesNothing(MatchingState? state)
    {
        using var duel = new Duel();
        var ann = duel.Ann;
        duel.Search();

        // Comparing a null state gives false in both directions, so the null case skips both CutIn
        // calls and takes only the cut below. The other cases rely on the enum's order: up to
        // StartEvent the cut comes before the race, later ones after Bob has given up.
        if (state <= MatchingState.StartEvent)
            CutIn(state.Value);
        duel.Bob.WaitForRace();
        // The four seconds begin just before Bob gives up, so the result is sent while Ann is
        // disconnected.
        if (state is null)
            ann.Lobby.Cut(seconds: 4);
        duel.Bob.GiveUp();
        if (state > MatchingState.StartEvent)
            CutIn(state.Value);
        duel.WaitForRematchOffers();

        duel.LeaveAndAssertGold(Profit, -Stake);
        // One connect for the original session and one after the cut: a third would mean that the
        // client reconnected needlessly.
        Assert.Equal(2, ann.Lobby.Count("connectlumoid"));

        void CutIn(MatchingState cutState)
        {
            ann.WaitFor(cutState);
            ann.Lobby.Cut(seconds: 2);
        }
    }

    [Theory]
    [InlineData(false, 12)]
    [InlineData(false, 0)]
    [InlineData(true, 0)]
    public void AChangeOfNetworkDoesNotLoseTheResult(bool isBeforeTheRace, double secondsBeforeTheEnd)
    {
        using var duel = new Duel();
        var ann = duel.Ann;
        duel.Search();
        if (isBeforeTheRace)
            ann.WaitFor(MatchingState.StartEvent);
        else
            duel.Bob.WaitForRace();

        // Silence takes no duration, unlike Cut, and nothing here ends it. Ann's client has to
        // notice the dead connections and recover by itself.
        ann.Stage.Silence();
        ann.Lobby.Silence();
        duel.Bob.WaitForRace();
        duel.World.Run(secondsBeforeTheEnd);
        duel.Bob.GiveUp();
        ann.WaitFor(MatchingState.GameEndEvent);
        duel.World.Run(1);

        duel.AssertGold(Profit, -Stake);
    }

    [Fact]
    public void AServerThatIsUnreachableOverTheEndOfTheRaceStillDeliversTheResult()
    {
        using var duel = new Duel();
        duel.Search();
        duel.Bob.WaitForRace();
        // The outage runs from second 50 to second 110 of the race and hits both connections of
        // both clients, so neither can follow the end live.
        duel.World.Run(50);

        foreach (var client in duel.World.Clients)
        {
            client.Lobby.Cut(seconds: 60);
            client.Stage.Cut(seconds: 60);
        }

        duel.WaitForRematchOffers();
        duel.LeaveAndAssertGold(0, 0);
    }

    /// <summary>Bob is higher, but Ann is out, so the race ends without Bob. The second outage covers that end.</summary>
    [Theory]
    [InlineData(27)]
    [InlineData(75)]
    public void APlayerWhoReturnsTooLateIsNeverShownAsTheWinner(double outage)
    {
        using var duel = new Duel();
        var bob = duel.Bob;
        bob.RaceStyle = RaceStyle.Skilled;
        duel.Search();
        bob.WaitForRace();
        duel.World.Run(5);
        // StageProtocol.main is static, so Ann's scope must be entered to make her fall and not
        // Bob.
        using (duel.Ann.Enter())
            StageProtocol.main!.aControlVuzaPlayer!.SetGameOverState(VuzaPlayer.GameOverState.Falling);

        bob.Lobby.Cut(outage);
        bob.Stage.Cut(outage);

        // The limit grows with the outage, to 32 or 80 seconds, because Bob can't learn the
        // outcome before his connections return.
        bob.Driver.WaitFor("PVPOver/Result/Height", timeoutSeconds: outage + 5);
        Assert.StartsWith("LOSE", bob.Driver.TextOf("PVPOver/Result/Height"));
        bob.WaitFor(MatchingState.GameEndEvent);
    }

    [Fact]
    public void GivingUpWithoutAConnectionToTheRaceStillShowsTheResult()
    {
        using var duel = new Duel();
        var ann = duel.Ann;
        duel.Search();
        ann.WaitForRace();
        duel.World.Run(5);

        // Only the race connection is cut. The lobby connection stays up, and the result must
        // still appear while the 45 seconds may be running.
        ann.Stage.Cut(seconds: 45);
        ann.GiveUp();

        ann.WaitFor(MatchingState.GameEndEvent);
        duel.WaitForRematchOffers();
        duel.LeaveAndAssertGold(-Stake, Profit);
    }

    [Fact]
    public void AnOpponentWhoLeavesIsClearedAndTakesTheRematchButtonAlong()
    {
        using var duel = new Duel();
        var driver = duel.Ann.Driver;
        duel.PlayToRematchOffer();

        duel.Bob.Driver.PressBack();

        driver.WaitUntilGone("Buttons/Rematch");
        Assert.False(driver.IsVisible("Opponent/Card"));
        Assert.True(driver.IsVisible("Buttons/Find"));
    }

    /// <summary>
    /// Bob's game is killed in mid-race. Launching it again must make no difference: he is no
    /// longer in this match, so Ann sees neither his card nor the rematch button.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnOpponentWhoseGameEndedDuringTheRaceIsNotOfferedForARematch(bool isRestarted)
    {
        using var duel = new Duel();
        var driver = duel.Ann.Driver;
        duel.Search();
        duel.Ann.WaitForRace();
        duel.Bob.Kill();
        if (isRestarted)
            duel.Bob.Launch();

        duel.Ann.WaitForRematchOffer();
        driver.WaitUntilGone("Buttons/Rematch");

        Assert.False(driver.IsVisible("Opponent/Card"));
        Assert.True(driver.IsVisible("Buttons/Find"));
    }

    [Fact]
    public void TheOtherButtonsFillThePlaceOfTheRematchButtonUntilTheNextSearch()
    {
        using var duel = new Duel();
        var driver = duel.Ann.Driver;
        duel.PlayToRematchOffer();
        // The position has to be read while the button still exists, because it is tapped later as
        // a bare point on the screen.
        var rematch = driver.PositionOf("Buttons/Rematch");
        duel.Bob.Driver.PressBack();
        driver.WaitUntilGone("Buttons/Rematch");
        driver.Wait(1);

        driver.Tap(rematch - new Vector2(100, 0));
        driver.WaitFor("Buttons/Leave"); // the only button of a search
        // A search must have put the buttons back in place, so this point is now empty. If Leave
        // still lay there, the tap would end the search and the state would not be Find.
        driver.Tap(rematch);
        driver.Wait(.5);

        Assert.Equal(MatchingState.Find, duel.Ann.MatchingState);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADeclinedRematchStartsANewSearchUnlessThePlayerLeaves(bool leaves)
    {
        using var duel = new Duel();
        var ann = duel.Ann;
        duel.PlayToRematchOffer();
        ann.Driver.Tap("Buttons/Rematch");
        ann.Driver.WaitFor("Matching_Opponent_Msg_1");

        // Bob never answers; losing his lobby connection is what Ann sees as a refusal.
        duel.Bob.Lobby.Cut(seconds: 60);
        ann.Driver.WaitFor("Matching_Opponent_Msg_3");
        if (leaves)
        {
            ann.Wire.Next("userinfo", Fault.Delay(4)); // keeps the scene alive past the automatic search
            ann.Driver.Tap("Buttons/Leave");
        }
        // Three seconds are enough for the automatic search to start, but less than the delay of
        // four, so a leaving Ann is still in the scene when her state is read.
        ann.Driver.Wait(3);

        Assert.Equal(leaves ? MatchingState.Exit : MatchingState.Find, ann.MatchingState);
        // The first search accounts for one "match". The rematch request goes out as "matchtarget"
        // and is not counted, so a second one can only be the automatic search.
        Assert.Equal(leaves ? 1 : 2, ann.Lobby.Count("match"));
    }

    [Fact]
    public void ARematchCanBeRequestedAsSoonAsItIsOffered()
    {
        using var duel = new Duel();
        duel.Search();
        duel.Bob.GiveUp();
        // Waits for the bare state and not for WaitForRematchOffer, so the tap comes at the
        // earliest possible moment, before Bob has reached his own offer.
        duel.Ann.WaitFor(MatchingState.Rematch);
        duel.Ann.Driver.Tap("Buttons/Rematch");

        duel.Bob.WaitForRematchOffer();
        duel.Bob.Driver.Tap("Buttons/Rematch");

        duel.Ann.WaitForRace();
    }

    [Fact]
    public void APlayerWhoseConnectionBrokeDuringTheResultSeesThatTheOpponentIsGone()
    {
        using var duel = new Duel();
        duel.PlayToRematchOffer();

        duel.Ann.Lobby.Cut(seconds: 2);

        duel.Ann.Driver.WaitUntilGone("Buttons/Rematch", timeoutSeconds: 10);
    }

    /// <summary>Otherwise the player would wait on the result screen while the opponent wins the race alone.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARematchWhoseStartWasLostWithTheConnectionIsJoinedAfterTheReconnect(bool isLostByTheFirstToAsk)
    {
        using var duel = new Duel();
        duel.PlayToRematchOffer();
        var lobby = (isLostByTheFirstToAsk ? duel.Ann : duel.Bob).Lobby;
        // Discards the frame that announces the rematch for one player only. The connection itself
        // stays up, so that client doesn't know it missed anything until the cut below forces a
        // reconnect.
        lobby.Drops = frame => frame.Contains("matchinfo");
        duel.Ann.Driver.Tap("Buttons/Rematch");
        // Keeps the order of requests fixed, so that Ann is always the first to ask.
        duel.Ann.Driver.Wait(.5);
        duel.Bob.Driver.Tap("Buttons/Rematch");
        duel.World.Run(1);

        lobby.Drops = _ => false;
        lobby.Cut(seconds: 1);

        duel.Ann.WaitForRace();
        duel.Bob.WaitForRace();
    }

    [Fact]
    public void ARematchRequestLostWithTheConnectionEndsInANewSearch()
    {
        using var duel = new Duel();
        var ann = duel.Ann;
        duel.PlayToRematchOffer();
        ann.Driver.Tap("Buttons/Rematch");

        ann.Lobby.Cut(seconds: 2);

        ann.Driver.WaitFor("Matching_Opponent_Msg_3", timeoutSeconds: 10);
        ann.WaitFor(MatchingState.Find);
    }

    [Fact]
    public void ALoserWhoCannotPayAgainIsTakenToTheLobby()
    {
        // One gold short of two stakes: 199 pays for the first race and leaves 99, which is less
        // than the 100 for another.
        using var duel = new Duel(prepareBob: account => account.WithGold(2 * Stake - 1));
        duel.Search();
        duel.Bob.GiveUp();

        duel.Bob.WaitFor(MatchingState.Exit);

        Assert.Equal(2, duel.Bob.User.aSpecialOfferMapSpec?.aSpecNo);
        duel.Bob.Driver.WaitFor("Popup_Insurance", timeoutSeconds: 15);
        Assert.Equal(99, duel.Bob.User.aGold);
    }

    [Fact]
    public void ARaceAfterMidnightStartsTheCountdownOfTheDailyQuestsAgain()
    {
        using var duel = new Duel();
        duel.World.Skip(TimeSpan.FromDays(1));

        duel.PlayToRematchOffer();

        var user = duel.Ann.User;
        // A deadline left over from the day before would lie behind the server's time and give a
        // negative number of hours.
        Assert.InRange((user.aDailyServerTime - user.aServerZoneTime).TotalHours, 0, 24);
    }

    [Fact]
    public void ALoserWithExactlyTheStakeLeftCanPlayARematch()
    {
        // The boundary case: 200 less the lost stake leaves 100, which the rematch takes
        // completely, so the account must read 0.
        using var duel = new Duel(prepareBob: account => account.WithGold(2 * Stake));
        duel.PlayToRematchOffer();

        duel.Ann.Driver.Tap("Buttons/Rematch");
        duel.Bob.Driver.Tap("Buttons/Rematch");

        duel.Bob.WaitForRace();
        Assert.Equal(0, duel.Bob.ReadAccount(account => account.Wallet.Gold));
    }

    [Fact]
    public void AFriendMatchHasNoStakeAndNoOtherOpponent()
    {
        using var duel = new Duel();
        var (ann, bob) = (duel.Ann, duel.Bob);
        duel.StartFriendMatch();
        bob.GiveUp();
        ann.WaitFor(MatchingState.GameEndEvent);
        // After the same wait a match with a stake shows its gold, so finding none here means more
        // than looking too early.
        ann.Driver.Wait(1.5);
        Assert.False(ann.Driver.IsVisible("GameEnd/Gold") || ann.Driver.IsVisible("GameEnd/CoinBurst"));
        ann.WaitFor(MatchingState.ResultEvent);
        ann.Driver.Wait(2.5);
        Assert.False(ann.Driver.IsVisible("Winnings"));
        duel.WaitForRematchOffers();

        // Taps the place and not the button, since the search button must not work between
        // friends. The state staying at Rematch proves that no search began.
        ann.Driver.Tap(ann.Driver.PositionOf("Buttons/Find"));

        Assert.Equal((MatchingState.Rematch, 0), (ann.MatchingState, ann.User.aWinCount));
        duel.LeaveAndAssertGold(0, 0);
    }
}
