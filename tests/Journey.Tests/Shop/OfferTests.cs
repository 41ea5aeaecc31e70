/*
 * Checks what the lobby sells or gives away: the insurance and gold offer after a loss, the start
 * packages, and coupons. The tests tap through the popups, then compare the settled balances and
 * the number of requests, so that a double tap, the back key or a lost reply can neither charge
 * nor pay twice. The popup chain itself is followed through the host's log, from which
 * StepsAfterInsurance reads the order of steps. OpenStartPackages and ReachGoldOffer set the
 * balances before the lobby is entered, so the expected totals can be exact.
 */
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.Matching;

namespace Climbrace.Journey.Tests.Shop;

public sealed class OfferTests : LobbyTest
{
    private const string Purchase = "buyShopItem";
    private const string FirstOffer = "Popup_SpecialOffer/Offer1/Buy";
    private const string Confirm = "Popup_Cost/Ok";

    /// <summary>
    /// Taken from the spec table, so the expected totals follow the map's data. It is the same map,
    /// at index 2, that the race test loses on.
    /// </summary>
    private static int Insurance => VuzaMapSpecTable.get.aSpecs[2].aInsuranceReward;

    [Fact]
    public void LosingTheLastGoldInARaceBringsTheInsuranceAndTheGoldOffer()
    {
        var map = VuzaMapSpecTable.get.aSpecs[2];
        // The gold is exactly the least that this map admits. Losing the stake leaves
        // aMinBettingEntrance minus aBettingPrice, to which the insurance is added at the end.
        Client.SetBalances(gold: map.aMinBettingEntrance, diamonds: 0);
        Client.EnterLobby(account => TestClient.OpenMaps(account, count: 3));
        Client.SelectStage(map.aSpecNo);
        // An idle racer who then gives up is certain to lose.
        Client.RaceStyle = RaceStyle.Idle;

        Client.StartSearch();
        Client.GiveUp();
        Client.WaitFor(MatchingMgr.MatchingState.Exit);
        Client.DismissLobbyPopups(until: "Popup_Insurance");
        Driver.Tap("Popup_Insurance/Claim");
        Driver.WaitFor("Popup_SpecialOffer");
        Client.DismissLobbyPopups();

        Assert.Equal(map.aMinBettingEntrance - map.aBettingPrice + Insurance, Client.SettledBalances().Gold);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheInsuranceIsPaidOnceAndTheGoldOfferFollows(bool losesReply)
    {
        Client.ArriveWithoutGold(diamonds: 0);
        // Either way the claim stays unanswered for a while, so the second tap and the back key
        // below arrive while it is pending. A second payment would show as twice the insurance.
        World.Wire.Next("getInsurance", losesReply ? Fault.LoseReply : Fault.Delay(.3));

        Driver.DoubleTap("Popup_Insurance/Claim");
        Driver.PressBack();
        Client.Settle();
        Driver.WaitFor("Popup_SpecialOffer");
        Client.DismissLobbyPopups();

        Assert.Equal((Insurance, 0), Client.SettledBalances());
        Assert.False(Client.User.CheckInsurance());
        Assert.Equal(["E_SPECIAL_OFFER", "E_FREE_CHARGE", "E_DAILY_CHALLENGE"], StepsAfterInsurance().Take(3));
        AssertLobbyResponds();

        // Dismissing popups up to the offer would stop at it if it came back, and the next line
        // shows that it did not.
        ReturnToLobby(until: "Popup_SpecialOffer");
        Assert.Null(Scenes.Find("Popup_SpecialOffer")); // it follows a loss, not every arrival
    }

    [Fact]
    public void ARefusedInsuranceStillContinuesTheChain()
    {
        Client.ArriveWithoutGold(diamonds: 0);
        World.Wire.Next("getInsurance", Fault.Refuse(502));

        // The back key on the insurance popup claims it as well: the refusal appears although
        // Claim is never tapped.
        Driver.PressBack();
        Driver.WaitFor("Popup_Insurance_Fail");
        Driver.PressBack();
        Driver.WaitFor("Popup_SpecialOffer");

        Assert.Equal(0, Client.User.aGold);
        // A refused claim is not used up, so the insurance is still due.
        Assert.True(Client.User.CheckInsurance());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABoughtOfferSkipsTheFreeRewardsEvenAfterTheBackKey(bool losesReply)
    {
        ReachGoldOffer(diamonds: 50);
        World.Wire.Next(Purchase, losesReply ? Fault.LoseReply : Fault.Delay(.3));

        Driver.Tap(FirstOffer);
        Driver.DoubleTap(Confirm);
        Driver.PressBack();
        Client.Settle();
        Driver.Tap("Popup_ShopOfferReward/OK");
        Client.DismissLobbyPopups();

        var (gold, diamonds) = Client.SettledBalances();
        // The first offer's gold is checked as a range on top of the insurance, while its price is
        // exact: 50 diamonds less 10 leaves 40.
        Assert.InRange(gold - Insurance, 3_000, 8_000);
        Assert.Equal(40, diamonds);
        // E_FREE_CHARGE, which follows E_SPECIAL_OFFER when nothing is bought, is missing here.
        Assert.Equal(["E_SPECIAL_OFFER", "E_DAILY_CHALLENGE", "E_STAGE_OPEN"], StepsAfterInsurance().Take(3));
        AssertLobbyResponds();
    }

    [Fact]
    public void AnUnaffordableOfferLeadsToTheShopAndEndsTheChain()
    {
        // One diamond short of the offer's price of 10.
        ReachGoldOffer(diamonds: 9);

        Driver.Tap(FirstOffer);
        Driver.Tap("Popup_GoToShop/GoToShop");
        Driver.WaitFor("ShopMenu");

        // The whole remaining list is compared, so E_END must come straight after the offer, with
        // no further popup step.
        Assert.Equal(["E_SPECIAL_OFFER", "E_END"], StepsAfterInsurance());
        Assert.Equal(0, World.Wire.Count(Purchase));
        AssertLobbyResponds();
    }

    [Fact]
    public void ARefusedOfferCanBeRetriedAndAStaleOneCloses()
    {
        ReachGoldOffer(diamonds: 50);

        // The order matters: 8003 leaves the offer open, so the second pass can tap it again,
        // while 8007 closes it and lets the chain move on to E_FREE_CHARGE.
        foreach (var (code, message) in new[] { (8003, "Popup_UnKnown_Error"), (8007, "Popup_Refresh_Shop_Info") })
        {
            World.Wire.Next(Purchase, Fault.Refuse(code));
            Driver.Tap(FirstOffer);
            Driver.Tap(Confirm);
            Driver.WaitFor(message);
            Driver.PressBack();
        }
        Driver.WaitUntil(() => StepsAfterInsurance().Contains("E_FREE_CHARGE"));
        Client.DismissLobbyPopups();

        Assert.Equal((Insurance, 50), Client.SettledBalances());
        AssertLobbyResponds();
    }

    [Fact]
    public void StartPackagesAreListedUpToTheLastOpenMapWithUsedUpOnesLast()
    {
        Client.EnterLobby(account =>
        {
            TestClient.OpenMaps(account, count: 5);
            // Counting the purchases marks 40000 and 40002 as used up. They drop behind 40001,
            // 40003 and 40004, each group stays in index order, and their buttons are disabled.
            account.Purchases.Count(VuzaShopItemSpecTable.get.GetSpec(4, 40000)!);
            account.Purchases.Count(VuzaShopItemSpecTable.get.GetSpec(4, 40002)!);
        });
        // The lobby button shows the reward of the first package still to be had, here 40001 with
        // 5,000 gold.
        Assert.Equal("5,000", Driver.TextOf("StartPackage/Reward"));

        Driver.Tap("LobbyButtons/StartPackage");

        var rows = Scenes.FindOfType<StartPackageNewPopup>()!.Object.AllInChildren<StartPackageItem>();
        Assert.Equal([40001, 40003, 40004, 40000, 40002], rows.Select(row => row.aShopItem.aShopItemIndex));
        Assert.Equal([true, true, true, false, false], rows.Select(row => row.vPurchaseBtn.Enabled));
    }

    [Fact]
    public void BuyingEveryStartPackageRemovesTheLobbyButton()
    {
        // These are the paid packages; 40000 is free and has its own button label. The balance
        // covers all three and leaves 5 diamonds over.
        int[] prices = [PriceOf(40001), PriceOf(40002), PriceOf(40003)];
        OpenStartPackages(diamonds: prices.Sum() + 5);

        World.Wire.Next(Purchase, Fault.Refuse(8003));
        Driver.Tap("Purchase_Price_Free");
        Driver.Tap("TempPanel_Ok");
        World.Wire.Next(Purchase, Fault.Delay(.3));
        Driver.DoubleTap("Purchase_Price_Free");
        Client.Settle();
        foreach (int price in prices)
        {
            Driver.Tap($"{price}");
            Driver.Tap(Confirm);
            Client.Settle();
        }
        Driver.PressBack();

        Assert.Equal((26_500, 5), Client.SettledBalances());
        // One refused and one accepted request for the free package, plus three paid ones. The
        // double tap on the free button adds none.
        Assert.Equal(5, World.Wire.Count(Purchase));
        Assert.False(Driver.IsVisible("LobbyButtons/StartPackage"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AStartPackageIsPaidOnceDespiteTheBackKey(bool losesReply)
    {
        OpenStartPackages(diamonds: 50);
        World.Wire.Next(Purchase, losesReply ? Fault.LoseReply : Fault.Delay(.3));

        // The purchase button is found by its label, the price of package 40001. Buying it once
        // gives 5,000 gold and leaves 40 of the 50 diamonds.
        Driver.Tap("10");
        Driver.DoubleTap(Confirm);
        Driver.PressBack();
        Client.Settle();
        Driver.Tap("Popup_StartPackageList/Close");

        Assert.Equal((5_000, 40), Client.SettledBalances());
        AssertLobbyResponds();
    }

    [Fact]
    public void AStartPackageThatIsTooDearOrAlreadyBoughtCostsNothing()
    {
        OpenStartPackages(diamonds: 10);
        // Changes the account behind the client's back, so its list still offers a package that
        // the server considers bought.
        Client.ChangeAccount(account => account.Purchases.Count(VuzaShopItemSpecTable.get.GetSpec(4, 40001)!));

        // Too dear for 10 diamonds, so the client points to the shop without sending a request.
        // Only the purchase of 40001 below reaches the server, which makes the count 1.
        Driver.Tap($"{PriceOf(40002)}");
        Driver.WaitFor("Popup_GoToShop");
        Driver.PressBack();
        Driver.Tap("10");
        Driver.Tap(Confirm);
        Driver.WaitFor("Popup_Refresh_Shop_Info");
        Driver.Tap("TempPanel_Ok");
        Client.Settle();

        var rows = Scenes.FindOfType<StartPackageNewPopup>()!.Object.AllInChildren<StartPackageItem>();
        // The refusal also refreshes the list: 40001 has moved to the end with its button
        // disabled.
        Assert.Equal((40001, false), (rows[^1].aShopItem.aShopItemIndex, rows[^1].vPurchaseBtn.Enabled));
        Driver.PressBack();
        Assert.Equal((0, 10), Client.SettledBalances());
        Assert.Equal(1, World.Wire.Count(Purchase));
        AssertLobbyResponds();
    }

    [Fact]
    public void TheSinglePackagePopupClosesAfterItsGoldHasArrived()
    {
        Client.SetBalances(gold: 0, diamonds: 0);
        Client.EnterLobby();
        // The popup is created directly with the first unlocked package, as the lobby button opens
        // the list instead.
        ObjectUtil.InstantiateComponentObject<StartPackagePopup>(StartPackagePopup.cPath)!
            .Init(StartPackage.GetUnlockedPackages()[0], PVPLobbyMgr.sMain!);

        Driver.DoubleTap("Popup_StartPackage/Buy");

        Assert.Equal((1_500, 0), Client.SettledBalances());
        // With the first package gone, the lobby button has moved on to the next one's reward.
        Assert.Equal("5,000", Driver.TextOf("StartPackage/Reward"));
        AssertLobbyResponds();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ACouponFillsTheMailboxOnce(bool losesReply)
    {
        Client.EnterLobby();
        Driver.Tap("SelectStage/Enter");
        Driver.WaitFor("SelectCharacter/Enter");

        Driver.Tap("TopSection/Options");
        Driver.Tap("Popup_Option/Coupon");
        Redeem("   ", "Popup_Coupon_FailMsg_Wrong");
        // A code of nothing but spaces is turned down by the client itself, before any request.
        Assert.Equal(0, World.Wire.Count("reqCouponReward"));
        Redeem("nonsuch", "Popup_Coupon_FailMsg_Wrong");
        Assert.Equal("NONSUCH", Driver.TextOf("Popup_Coupon/Code"));
        World.Wire.Next("reqCouponReward", Fault.Refuse(9204));
        Redeem("spring2", "Popup_Coupon_Noti");
        World.Wire.Next("reqCouponReward", losesReply ? Fault.LoseReply : Fault.Delay(.3));
        // Surrounding spaces and lower case do not matter; the code is accepted as WELCOME.
        Redeem(" welcome ", "Popup_Coupon_SuccessMsg");
        Driver.WaitUntil(() => Scenes.FindOfType<CouponPopup>() is null);

        Driver.Tap("Popup_Option/Coupon");
        Driver.WaitFor("Popup_Coupon");
        // Typed without tapping the field first, so the reopened popup must already have the
        // focus.
        Driver.Type("typed at once");
        Assert.Equal("TYPED AT ONCE", Driver.TextOf("Popup_Coupon/Code"));
        Driver.Tap("Popup_Coupon/Code");
        Driver.Press(Key.Return);
        Expect("Popup_Coupon_FailMsg_Wrong");
        Driver.Type("WELCOME");
        Driver.Tap("Popup_Coupon/Redeem");
        // The server knows the code as redeemed even when the reply to the first attempt was lost.
        Expect("Popup_Coupon_FailMsg_Duplicate");
        Driver.Tap("Popup_Coupon/Close");
        Driver.Tap("Popup_Option/Close");
        Assert.False(Driver.IsVisible("MailBox")); // it belongs to the stage selection
        Driver.Tap("SelectCharacter/Back");
        Driver.WaitFor("MailBox");
        Assert.Equal("2", Driver.TextOf("MailBox/New"));

        void Redeem(string code, string message)
        {
            Driver.Type("Popup_Coupon/Code", code);
            Driver.Tap("Popup_Coupon/Redeem");
            Expect(message);
        }

        // Settling first lets the answer to a delayed or lost request arrive before the message is
        // awaited. The tap then closes the message, so the next step finds the popup free.
        void Expect(string message)
        {
            Client.Settle();
            Driver.WaitFor(message);
            Driver.Tap("TempPanel_Ok");
        }
    }

    /// <summary>
    /// The upper bounds belong to the lower tier: 60,000 gold still gives icon 01 and 60,001 gives
    /// 02. For diamonds the same step lies between 1,000 and 1,001, and zero has an icon of its
    /// own.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "00")]
    [InlineData(60_000, 1_000, "01")]
    [InlineData(60_001, 1_001, "02")]
    [InlineData(2_000_001, 1_000_001, "05")]
    public void RewardIconsGrowWithTheAmount(int gold, int diamonds, string tier)
    {
        Client.StartInLobby();

        Assert.Same(Spawner.sGetShopIcon($"item_shop_gold_{tier}"), ShopOfferRewardPopup.GetAmountGoldIcon(gold));
        Assert.Same(Spawner.sGetShopIcon($"item_shop_diamond_{tier}"), ShopOfferRewardPopup.GetAmountDiaIcon(diamonds));
    }

    private static int PriceOf(int startPackage) => (int)VuzaShopItemSpecTable.get.GetSpec(4, startPackage)!.aPrice;

    private void OpenStartPackages(int diamonds)
    {
        Client.SetBalances(gold: 0, diamonds);
        Client.EnterLobby();
        Driver.Tap("LobbyButtons/StartPackage");
    }

    /// <summary>
    /// Claiming the insurance is part of the way here, so the callers start with that much gold and
    /// the given diamonds.
    /// </summary>
    private void ReachGoldOffer(int diamonds)
    {
        Client.ArriveWithoutGold(diamonds);
        Driver.Tap("Popup_Insurance/Claim");
        Driver.WaitFor("Popup_SpecialOffer");
    }

    /// <summary>
    /// A line such as "ExecuteAlarm Popup flow - E_INSURANCE" is split at " - " and yields its
    /// second part. Everything up to and including the first E_INSURANCE is dropped, so the result
    /// starts with the step after it, and is empty if the insurance never ran.
    /// </summary>
    private IEnumerable<string> StepsAfterInsurance() => Client.Host.Lines
        .Where(line => line.Text.StartsWith("ExecuteAlarm Popup flow - ", StringComparison.Ordinal))
        .Select(line => line.Text.Split(" - ")[1])
        .SkipWhile(step => step != "E_INSURANCE")
        .Skip(1);
}
