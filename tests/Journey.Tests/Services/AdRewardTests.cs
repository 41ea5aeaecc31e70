/*
 * Drives the free-reward popup through its three entries and checks that gold and diamonds are
 * paid once, or not at all when the network, the reply or the player's behaviour gives no right to
 * them. The constructor records the balances to which AssertGained later adds the expected gain.
 * Faults enter at two places: Client.Wire alters the server's reply to a claim, and the ad
 * network's event filter changes or drops advertising events before the game sees them.
 */
using Climbrace.Backend.Accounts;
using Climbrace.Game.Services;
using Climbrace.Rules.Protocol;

namespace Climbrace.Journey.Tests.Services;

/// <summary>The free box, rewarded videos and the offer wall, through the free-reward popup.</summary>
public sealed class AdRewardTests : LobbyTest
{
    private const string Claim = "getfreechargereward";

    private readonly int _gold;
    private readonly int _diamonds;

    public AdRewardTests()
    {
        Client.EnterLobby();
        Client.OpenFreeRewards();
        Client.AdNetwork.aVideoSeconds = .5f;
        _gold = User.aGold;
        _diamonds = User.aTotalCash;
    }

    private static OfferWallPopup Popup => Scenes.FindOfType<OfferWallPopup>()!;
    private static bool IsLoading => Popup.vLoading.Active;
    private static bool IsMusicMuted => SoundManager.main!.vBgmAudio.Mute;

    private VuzaMapSpec Map => User.GetLastOpenChannel()!.vVuzaMapSpec!;

    [Fact]
    public void AWatchedVideoPaysOnceAfterTheServersReplyAndOffersASecondOne()
    {
        Client.Wire.Next(Claim, Fault.Delay(2));
        Driver.Tap("Video/Go");
        Driver.WaitFor("SimulatedVideo");
        Assert.True(IsMusicMuted);
        Driver.WaitUntilGone("SimulatedVideo");
        // One second after the video the reply, delayed by two, is still on its way, so the gold
        // must be unchanged although the music is back.
        Driver.Wait(1);
        Assert.Equal((_gold, false), (User.aGold, IsMusicMuted));

        Driver.WaitFor("Popup_Reward");
        AssertGained(gold: Map.aADSReward0);

        Driver.Tap("Popup_Reward/Ok");
        Driver.Tap("Popup_Reward_Small/Ok");
        Driver.Wait(1);
        AssertGained(gold: Map.aADSReward0 + Map.aADSReward1);
        Assert.Equal(2, Client.Wire.Count(Claim));
    }

    [Theory]
    [InlineData("Popup_Reward/Close")]
    [InlineData(null)]
    public void ClosingTheRewardDeclinesTheSecondVideo(string? button)
    {
        Driver.Tap("Video/Go");
        Driver.WaitFor("Popup_Reward");
        TapOrPressBack(button);
        Driver.Wait(2);

        AssertGained(gold: Map.aADSReward0);
        AssertPopupCloses();
    }

    [Theory]
    [InlineData(15, 14.5, "SimulatedVideo/Close", AdStatus.OK, false)]
    [InlineData(15, 1, null, AdStatus.OK, false)]
    [InlineData(30, 15.1, null, AdStatus.OK, true)] // a longer video pays after 15 s
    [InlineData(30, 15.1, null, AdStatus.Error, false)]
    public void AVideoThatIsClosedEarlyPaysByItsWatchTime(
        float length, double watched, string? button, AdStatus status, bool pays)
    {
        // With 15 s videos, leaving after 14.5 s or 1 s pays nothing; a 30 s video left after 15.1
        // s pays, unless its Finished event carries an error.
        Client.AdNetwork.aVideoSeconds = length;
        Client.AdNetwork.aEventFilter = ad => ad is AdEvent.Finished end ? end with { aStatus = status } : ad;
        Driver.Tap("Video/Go");
        Driver.WaitFor("SimulatedVideo");
        Driver.Wait(watched);
        TapOrPressBack(button);
        Driver.Wait(1);

        AssertGained(gold: pays ? Map.aADSReward0 : 0);
        Assert.False(IsLoading);
    }

    [Theory]
    [InlineData("Video/Go", """{"errcode":100001}""")]
    [InlineData("Video/Go", """{"errcode":0,"addValue":50}""")]
    [InlineData("Offers/Go", """{"errcode":100001}""")]
    public void ARefusedOrMalformedClaimGrantsNothing(string entry, string reply)
    {
        Driver.ExpectedErrors.Add("malformed reply");
        // Errcode 0 with an addValue of 50 is no proof of a valid reply: the gold must still stay
        // as it was.
        Client.Wire.Next(Claim, Fault.Body(reply));
        Driver.Tap(entry);
        if (entry == "Offers/Go")
            CompleteOffersAndLeave(1);
        Driver.WaitUntil(() => !IsLoading);

        Assert.Equal(1, Client.Wire.Count(Claim));
        AssertGained();
        AssertPopupCloses();
    }

    [Theory]
    [InlineData("Video/Go", "silent", "Popup_NoReward_Ads")]
    [InlineData("Video/Go", "unavailable", "Popup_NoReward_Ads")]
    [InlineData("Video/Go", "failed", "Popup_NoReward_Ads")]
    [InlineData("Video/Go", "never ends", "Popup_NoReward_Ads")]
    [InlineData("Offers/Go", "silent", "Ui_FreeCharge_Offline")]
    [InlineData("Offers/Go", "failed", "Ui_FreeCharge_Offline")]
    [InlineData("Offers/Go", "never ends", "PopUp_RewardWanning_Info")]
    public void AFailingNetworkIsReportedOnceAndTheNextAttemptWorks(string entry, string fault, string message)
    {
        Driver.ExpectedErrors.Add("OnRequestError: no fill");
        // Returning null drops an event. "silent" drops them all, while "never ends" lets the
        // video or wall open and only loses the event that reports its end.
        Client.AdNetwork.aEventFilter = ad => (fault, ad) switch
        {
            ("unavailable", AdEvent.Available answer) => new AdEvent.NotAvailable(answer.aFormat),
            ("failed", AdEvent.Available) => new AdEvent.RequestFailed("no fill"),
            ("silent", _) or ("never ends", AdEvent.Finished) => null,
            _ => ad,
        };
        Driver.Tap(entry);
        Driver.Wait(1);
        // The wall stays open until the player leaves it, so the back button ends it here, while a
        // video ends by itself after half a second.
        if (Driver.IsVisible("SimulatedOfferWall"))
            Driver.PressBack();
        // Together with the second above, 9.5 s pass without a message, even when the network
        // refused at once; the message is then due within 2 s more.
        Driver.Wait(8.5);
        Assert.False(Driver.IsVisible(message));

        Driver.WaitFor(message, timeoutSeconds: 2);
        Driver.Tap("Popup_Common/Ok");
        // Longer than the first wait, so that a second timer left running would show its message
        // here.
        Driver.Wait(11);
        Assert.False(Driver.IsVisible("Popup_Common") || IsLoading || IsMusicMuted);

        Client.AdNetwork.aEventFilter = ad => ad;
        Driver.Tap(entry);
        Driver.WaitFor("SimulatedServices/Tape");
    }

    [Fact]
    public void TheFreeBoxOpensAndOneVideoShortensItsWait()
    {
        Driver.Tap("FreeBox/Claim");
        Driver.WaitFor("BoxOpening");
        var opening = Scenes.FindOfType<Game.Economy.BoxRewardOpenMgr>()!;
        while (Driver.IsVisible("BoxOpening"))
        {
            // The loop taps through as many steps as the box has, each only once aCanClick allows
            // it.
            Driver.WaitUntil(() => opening.aCanClick);
            Driver.Tap("BoxOpening/Next");
            Driver.Wait(.5);
        }
        Assert.True(User.aGold > _gold);
        Assert.Equal(Client.ReadAccount(account => account.Wallet.Gold), User.aGold);
        Assert.StartsWith("03:59", Driver.TextOf("FreeBox/Time"));

        Client.Manager.vFyber.aRewardedVideoRewardGold = 5; // unshown gold must not take this video's place
        Driver.Tap("FreeBox/WatchAd");
        Driver.WaitUntil(() => Popup.vIgnoreBackBtn);
        Driver.PressBack(); // ignored during the animation
        Driver.Wait(3);

        // The remaining time must fall from 03:59 to 02:59, so one video is worth an hour, and the
        // button goes away after that single use.
        Assert.StartsWith("02:59", Driver.TextOf("FreeBox/Time"));
        Assert.False(Driver.IsVisible("FreeBox/WatchAd"));
        AssertPopupCloses();
    }

    [Fact]
    public void OfferWallDiamondsAreCreditedOnceAlsoAfterARestart()
    {
        Driver.Tap("Offers/Go");
        Driver.Wait(12); // the time limit does not run while the wall is open
        // Offer 1 brings 2 diamonds, offer 2 brings 3 and offer 3 brings 5, so this visit gives 2
        // + 5 = 7 and the next raises the total to 10.
        CompleteOffersAndLeave(1, 3);
        Driver.Tap("Popup_Reward_Small/Ok");
        AssertGained(diamonds: 7);

        Client.Manager.RestartLoading();
        Driver.Wait(.2);
        World.RunUntil(() => Client.IsInLobby);
        Client.DismissLobbyPopups();
        Client.OpenFreeRewards();
        Driver.Tap("Offers/Go");
        CompleteOffersAndLeave(2);
        Driver.Tap("Popup_Reward_Small/Ok");
        Driver.Wait(1);

        AssertGained(diamonds: 10);
        Assert.Equal(2, Client.Wire.Count(Claim));
    }

    [Fact]
    public void DiamondsThatArriveAfterThePopupHasClosedAreShownAndNotAddedAgainLater()
    {
        Driver.Tap("Offers/Go");
        CompleteOffersAndLeave(1);
        Driver.Wait(.05);
        // Back closes the popup 0.05 s after the wall, before the claimed diamonds have arrived.
        Driver.PressBack();
        Driver.Wait(1);
        AssertGained(diamonds: 2);
        Assert.Equal($"{_diamonds + 2}", Driver.TextOf("CashField/Amount"));

        Client.OpenFreeRewards();
        Driver.Tap("Offers/Go");
        CompleteOffersAndLeave(2);
        Driver.WaitFor("Popup_Reward_Small");
        // This is 2 + 3; a total of 7 would mean that the first 2 had been added again.
        AssertGained(diamonds: 5);
    }

    [Theory]
    [InlineData(7.9, "Diamond", 7)]
    [InlineData(.5, "Diamond", 0)]
    [InlineData(-3, "Diamond", 0)]
    [InlineData(double.NaN, "Diamond", 0)]
    [InlineData(5, "Coin", 0)]
    public void OnlyWholeDiamondsAreClaimed(double delta, string currency, int expected)
    {
        Driver.Wait(.5);
        // The amount is cut to whole diamonds: 7.9 becomes 7, and .5 becomes 0. Negative amounts,
        // NaN and another currency also count as 0.
        Client.AdNetwork.aEventFilter = ad =>
            ad is AdEvent.Currency answer ? answer with { aDelta = delta, aName = currency } : ad;
        Driver.Tap("Offers/Go");
        CompleteOffersAndLeave();
        Driver.WaitUntil(() => !IsLoading);

        AssertGained(diamonds: expected);
        // Math.Sign turns 7 into one expected claim and 0 into none, so an empty result must not
        // reach the server.
        Assert.Equal(Math.Sign(expected), Client.Wire.Count(Claim));
    }

    [Fact]
    public void AFailingCurrencyQueryIsRepeatedTwiceBeforeThePopupIsReleased()
    {
        Driver.Tap("Offers/Go");
        Driver.WaitFor("SimulatedOfferWall");
        int queries = 0;
        // Set only after the wall is open; from then on each currency answer becomes an error and
        // is counted.
        Client.AdNetwork.aEventFilter = ad =>
            ad is AdEvent.Currency ? new AdEvent.CurrencyError("E", $"{++queries}", "") : ad;
        CompleteOffersAndLeave();

        Driver.Wait(19);
        // The popup stays locked for 19 s and is free by 21 s, after the first query and two
        // repeats.
        Assert.True(IsLoading);
        Driver.WaitUntil(() => !IsLoading, timeoutSeconds: 2);
        Assert.Equal(3, queries);
        AssertPopupCloses();
    }

    [Fact]
    public void TheOfferWallWaitsForTheNextDayAfterItsLastClaim()
    {
        int limit = VuzaFreeChargeSpecTable.get.GetSpec((int)FreeRewardKind.OfferWall)!.aTodayLimitCount;
        for (int claim = 0; claim < limit; claim++)
        {
            Driver.Tap("Offers/Go");
            CompleteOffersAndLeave(1);
            Driver.Tap("Popup_Reward_Small/Ok");
        }

        Assert.False(Driver.IsVisible("Offers/Go"));
        Assert.StartsWith("14:59", Driver.TextOf("Offers/Time"));

        // The label shows just under 15 hours, so this skip passes the moment at which the offers
        // return.
        World.Skip(TimeSpan.FromHours(15));
        Driver.Tap("Offers/Go");
        CompleteOffersAndLeave(1);
        Driver.WaitFor("Popup_Reward_Small");
    }

    [Fact]
    public void ARefusedFreeBoxShowsTheErrorCode()
    {
        const ERRCODE error = ERRCODE.INVALID_PVP_USER_FREE_CHARGE_DATE;
        Client.Wire.Next(Claim, Fault.Refuse((int)error));
        Driver.Tap("FreeBox/Claim");

        Driver.WaitFor($"ERR : CODE : {(int)error}   Request_GetFreeGold");
        Driver.Tap("Popup_Common/Ok");
        Driver.WaitFor("FreeBox/Claim");
    }

    /// <summary>
    /// Completes the offers in the given order, then closes the wall; without arguments it only
    /// closes it.
    /// </summary>
    private void CompleteOffersAndLeave(params int[] offers)
    {
        foreach (int offer in offers)
            Driver.Tap($"Offer{offer}/Complete");
        Driver.Tap("SimulatedOfferWall/Close");
    }

    /// <summary>Checks both the client's model and the account on the server.</summary>
    private void AssertGained(int gold = 0, int diamonds = 0)
    {
        var expected = (_gold + gold, _diamonds + diamonds);
        Assert.Equal(expected, (User.aGold, User.aTotalCash));
        Assert.Equal(expected, Client.ReadAccount(account => (account.Wallet.Gold, account.Wallet.Diamonds)));
    }

    /// <summary>
    /// The popup must react to its close button and leave a lobby that responds, so a loading state
    /// that lingers fails here.
    /// </summary>
    private void AssertPopupCloses()
    {
        Driver.Tap("Popup_OfferWall/Close");
        AssertLobbyResponds();
    }
}
