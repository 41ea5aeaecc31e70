/*
 * Plays the lobby's shop through its user interface and checks what a purchase does to the
 * balances, tiles and popups. A typical test enters the shop with chosen balances, taps objects by
 * path and ends in SettledBalances, which compares the top bar, the client's model and the
 * server's account. Buy makes one purchase under a chosen Trouble and counts the requests it took;
 * after a package, TapThroughBoxOpening has to clear the boxes before the next tap.
 */
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;

namespace Climbrace.Journey.Tests.Shop;

public sealed class ShopTests : LobbyTest
{
    /// <summary>
    /// What Buy does to the request: LostReply drops the first reply, while the others delay it, so
    /// that a second tap or the back key falls into the wait.
    /// </summary>
    public enum Trouble { None, LostReply, DoubleTap, BackKey }

    private const string Purchase = "buyShopItem";
    private const string BuyPack = "Popup_PurchaseGoldDia/Buy";

    /// <summary>
    /// The balances carry over from step to step: 60,000 gold and 200 diamonds, then +5,000 gold
    /// for 20 diamonds, +10 diamonds for 4,500 gold, and a character for 50,000 gold, which leaves
    /// 10,500 and 190. A second payment or delivery under any Trouble would break the next sum.
    /// </summary>
    [Theory]
    [InlineData(Trouble.None)]
    [InlineData(Trouble.LostReply)]
    [InlineData(Trouble.DoubleTap)]
    [InlineData(Trouble.BackKey)]
    public void EveryKindOfItemIsPaidOnceAndDelivered(Trouble trouble)
    {
        Client.EnterShop(gold: 60_000, diamonds: 200);

        Driver.Tap("GoldPacks/Tile1");
        Buy(BuyPack, trouble);
        Assert.Equal((65_000, 180), Client.SettledBalances());
        Assert.Equal(1, Preferences.GetInt("PvPFirstPurchase")); // reported to analytics

        Driver.Tap("DiamondPacks/Tile1");
        Buy(BuyPack, trouble);
        Assert.Equal((60_500, 190), Client.SettledBalances());
        Assert.Equal("Bought 1/3", Driver.TextOf("DiamondPacks/Tile1/Limit"));

        Driver.Tap("Characters/Tile1");
        // The back key is not tried during a character purchase; here it closes the popup that
        // reports the purchase.
        Buy("Popup_PurchaseChar/Buy", trouble == Trouble.BackKey ? Trouble.None : trouble);
        Driver.WaitFor("Popup_Char_Purchased");
        Driver.PressBack();
        Assert.Equal((10_500, 190), Client.SettledBalances());
        Assert.True(Driver.IsVisible("Characters/Tile1/Owned"));

        Driver.Tap("Packages/Tile1");
        Buy("Popup_PurchasePackage/Buy", trouble);
        TapThroughBoxOpening();
        var (gold, diamonds) = Client.SettledBalances();
        // The package's gold may vary from 3,000 to 5,000, on top of the 10,500 left; it costs 45
        // diamonds and gives 5 back.
        Assert.InRange(gold, 13_500, 15_500);
        Assert.Equal(190 - 45 + 5, diamonds);
        Assert.Single(Client.User.aAccDic);
        AssertLobbyResponds();
    }

    [Fact]
    public void PaidDiamondsCountTowardsAPackageAndAreDeducted()
    {
        // Neither kind of diamond covers the price of 45 alone; the 25 paid and the 30 others make
        // 55 together.
        Client.Grant(paidDiamonds: 25);
        Client.EnterShop(gold: 0, diamonds: 30);

        Driver.Tap("Featured/Tile3");
        Driver.WaitFor("Popup_PurchasePackage");
        Driver.Wait(1);
        Assert.Equal("5,000", Driver.TextOf("Popup_PurchasePackage/Gold"));
        Assert.Contains("x1", Driver.TextOf("Popup_PurchasePackage/Accessories"));
        Driver.Tap("Popup_PurchasePackage/Buy");
        TapThroughBoxOpening();

        Assert.Equal(55 - 45 + 5, Client.SettledBalances().Diamonds);
    }

    [Fact]
    public void TooLittleMoneySendsNothing()
    {
        // One short of the lowest price among these tiles in each currency: 4,500 gold for the
        // diamond pack and 10 diamonds for the offer.
        Client.EnterShop(gold: 4_499, diamonds: 9);

        foreach (string tile in (string[])["Offers/Buy", "Characters/Tile1", "Packages/Tile1", "DiamondPacks/Tile1"])
        {
            Driver.Tap(tile);
            // An offer is bought from its tile without a purchase popup, so there is not always
            // one to confirm.
            if (Scenes.FindOfType<PurchasePopup>() is { } popup)
            {
                Assert.Equal(Spawner.sGetFontColor(Spawner.E_FONT_COLOR.E_COIN_RED), popup.vPrice.vTextPrice.Color);
                Driver.Tap($"{popup.Object.Name}/Buy");
            }
            Driver.WaitFor("Popup_GoToShop");
            Driver.PressBack();
        }

        Assert.Equal(0, World.Wire.Count(Purchase));
        AssertLobbyResponds();
    }

    [Theory]
    [InlineData("Offers/Buy", "Popup_GoToShop/GoToShop")]
    [InlineData("GoldField", null)]
    public void InsideTheShopTheWayToMoreMoneyScrollsToGoldAndDiamonds(string button, string? confirmation)
    {
        Client.EnterShop(gold: 0, diamonds: 0);

        Driver.Tap(button);
        if (confirmation is not null)
            Driver.Tap(confirmation);
        Driver.Wait(1);

        Assert.True(Driver.IsVisible("GoldPacks/Title"));
        Assert.True(Driver.IsVisible("DiamondPacks/Tile1"));
    }

    [Fact]
    public void FreeGoldReturnsAfterTwelveHours()
    {
        Client.EnterShop(gold: 0, diamonds: 0);

        Driver.Tap("Featured/Tile1");
        Driver.Tap(BuyPack);
        Assert.Equal((300, 0), Client.SettledBalances());
        // The prefix accepts 11:59:50 to 11:59:59, which leaves room for the wait in
        // SettledBalances.
        Assert.StartsWith("11:59:5", Driver.TextOf("Featured/Tile1/Cooldown"));
        Assert.False(Driver.IsVisible("Featured/Tile1/Price"));
        Driver.Tap("Featured/Tile1");
        Assert.Equal(0, PopUpManager.main!.aStackCount);

        World.Skip(TimeSpan.FromHours(12));
        Driver.WaitUntilGone("Featured/Tile1/Cover");
        Assert.Equal("Free", Driver.TextOf("Featured/Tile1/Price"));
        Driver.Tap("Featured/Tile1");
        Driver.Tap(BuyPack);
        Assert.Equal((600, 0), Client.SettledBalances());
    }

    [Fact]
    public void AnItemSoldOutOnAnotherDeviceReloadsTheShopAndLeavesASpareTile()
    {
        Client.EnterShop(gold: 50_000, diamonds: 0);
        // Only the server's account learns of this purchase, so the client still offers the tile
        // and finds out when it tries to buy.
        Client.ChangeAccount(account => account.Purchases.Count(VuzaShopItemSpecTable.get.GetSpec(2, 2)!));
        // After the reload the category has more tiles than items, which the client logs; the
        // entry has to be there before the tap that leads to it.
        Driver.ExpectedErrors.Add("_InitCategory not matched item count");

        Driver.Tap("DiamondPacks/Tile2");
        Driver.Tap(BuyPack);
        Driver.WaitFor("Popup_Refresh_Shop_Info");
        Driver.PressBack();

        Assert.Equal((50_000, 0), Client.SettledBalances());
        // The next item moves up into the tile of the sold-out one, so the last tile is the spare.
        Assert.Equal("Chest of diamonds", Driver.TextOf("DiamondPacks/Tile2/Name"));
        Assert.False(Driver.IsVisible("DiamondPacks/Tile3"));
        AssertLobbyResponds();
    }

    [Theory]
    [InlineData(Trouble.None)]
    [InlineData(Trouble.LostReply)]
    [InlineData(Trouble.DoubleTap)]
    public void ARandomOfferShowsItsRewardAndThenItsLaterRange(Trouble trouble)
    {
        Client.EnterShop(gold: 0, diamonds: 100);
        Driver.Tap("Offers/Next");
        Driver.Wait(.5);
        Assert.Equal("10,000 ~ 25,000", Driver.TextOf("Offers/Gold"));

        Buy("Offers/Buy", trouble);
        Driver.Wait(1);
        // The gold started at zero, so the whole balance is the reward.
        Assert.Equal($"{Client.User.aGold:N0}", Driver.TextOf("Popup_ShopOfferReward/Gold"));
        Assert.False(Driver.IsVisible("Popup_ShopOfferReward/Diamonds"));
        Driver.Tap("Popup_ShopOfferReward/OK");

        Assert.Equal(70, Client.SettledBalances().Diamonds);
        Assert.Equal("Today's offers 2/5", Driver.TextOf("Offers/Title"));
        Assert.Equal("8,000 ~ 15,000", Driver.TextOf("Offers/Gold"));
    }

    [Theory]
    [InlineData(8002, "Popup_Refresh_Shop_Info")]
    [InlineData(8003, "Popup_UnKnown_Error")]
    public void ARefusedOfferCanBeBoughtAgainAfterTheBackKey(int errorCode, string message)
    {
        Client.EnterShop(gold: 0, diamonds: 100);
        // The fault hits one request, so the second tap reaches the server; 100 - 10 = 90 shows
        // that the refused try cost nothing.
        World.Wire.Next(Purchase, Fault.Refuse(errorCode));

        Driver.Tap("Offers/Buy");
        Driver.WaitFor(message);
        Driver.PressBack();
        Driver.Wait(.5);
        Driver.Tap("Offers/Buy");
        Driver.Tap("Popup_ShopOfferReward/OK");

        Assert.Equal(90, Client.SettledBalances().Diamonds);
    }

    [Fact]
    public void OffersDisappearAtMidnight()
    {
        Client.EnterShop(gold: 0, diamonds: 0);
        // The shop's clock starts at about nine in the morning, 15 hours before midnight, so the
        // skip below goes just past it.
        Assert.StartsWith("14:59:", Driver.TextOf("Offers/TimeLimit"));

        World.Skip(TimeSpan.FromHours(15));
        Driver.WaitUntilGone("Offers/Buy");

        Assert.Equal("Today's offers 0/0", Driver.TextOf("Offers/Title"));
        Assert.False(Driver.IsVisible("Offers/Next"));
    }

    [Fact]
    public void ARefusalAfterTheBackKeyIsReportedAndTheShopStaysUsable()
    {
        Client.EnterShop(gold: 0, diamonds: 200);
        // Changed after the shop is open, so the client still counts on 200 diamonds and sends a
        // purchase that the server has to refuse.
        Client.SetBalances(gold: 0, diamonds: 0);
        World.Wire.Next(Purchase, Fault.Delay(.8));

        Driver.Tap("Featured/Tile2");
        Driver.Tap(BuyPack);
        Driver.PressBack();
        Driver.WaitFor("Popup_UnKnown_Error");
        Driver.PressBack();
        Driver.Tap("Featured/Tile3");

        Driver.WaitFor("Popup_PurchasePackage");
        Assert.Equal(0, Client.User.aGold);
    }

    [Fact]
    public void ABoughtCharacterIsSelectedAndShownInItsMenu()
    {
        Client.EnterShop(gold: 0, diamonds: 300);

        Driver.Tap("Characters/Tile2");
        Driver.Tap("Popup_PurchaseChar/Buy");
        Driver.WaitFor("Popup_Char_Purchased");
        // OK leads on to the character menu, whereas the back key closes this popup and stays in
        // the shop.
        Driver.Tap("TempPanel_Ok");

        Assert.Equal((0, 0), Client.SettledBalances());
        Assert.Equal(4001, Client.User.aPlayerCharacter.aCharNumber);
        Assert.Equal("Character", PVPLobbyMgr.sMain!.GetCurrentMenuName());
    }

    [Fact]
    public void TheCharacterMenuSellsTheCharacterThatItShows()
    {
        // Set before the lobby loads, and exactly the character's price, so both balances end at
        // zero.
        Client.SetBalances(gold: 20_000, diamonds: 0);
        Client.EnterLobby();
        Driver.Tap("BottomSection/CharacterInfo");
        Driver.Tap("CharacterMenu/Next");

        Driver.Tap("Buy_Character");
        Driver.Tap("Popup_PurchaseChar/Buy");
        Driver.Tap("TempPanel_Ok");

        Assert.Equal((0, 0), Client.SettledBalances());
        Assert.Equal(2001, Client.User.aPlayerCharacter.aCharNumber);
        Assert.False(Driver.IsVisible("Buy_Character"));
    }

    [Fact]
    public void CharactersAreNotSoldDuringTheTutorial()
    {
        Client.EnterShop(gold: 50_000, diamonds: 0);
        Client.User.SetTutorialWinCount(1);
        Client.User.OnRecvTutorialList(Json.ParseObject("""{"tutorial_list":[]}""")!);

        Driver.Tap("Characters/Tile1");

        Driver.WaitFor("Popup_Purchase_Char_Except_Msg");
        Assert.Null(Scenes.FindOfType<PurchaseCharPopup>());
    }

    [Fact]
    public void ThePopupOfACharacterThatIsNotSoldClosesAtOnce()
    {
        Client.EnterShop(gold: 0, diamonds: 0);

        PurchaseCharPopup.Create().Init(pCharNumber: 1001, pAfterPurchase: null);
        Driver.Wait(.5);

        AssertLobbyResponds();
    }

    [Fact]
    public void TheFocusOnCharactersLastsForOneVisit()
    {
        Client.EnterLobby();
        // Set once, before the first visit; that visit uses it up, so the second one shows the
        // featured items again.
        Client.Manager.vGameShopData.SetFocusCategory(GameShopData.E_SHOP_CATEGORY.Character);

        Visit();
        Assert.False(Driver.IsVisible("Featured/Tile1"));
        Assert.True(Driver.IsVisible("Characters/Title"));
        Driver.Tap("BottomSection/Matching");
        Driver.Wait(.5);
        Visit();
        Assert.True(Driver.IsVisible("Featured/Title"));

        void Visit()
        {
            Driver.Tap("BottomSection/Shop");
            Driver.Wait(.5);
        }
    }

    private void Buy(string button, Trouble trouble)
    {
        // Drops the calls of earlier purchases, so that the count at the end covers this one
        // alone.
        World.Wire.ClearCalls();
        World.Wire.Next(Purchase, trouble == Trouble.LostReply ? Fault.LoseReply : Fault.Delay(.3));
        if (trouble == Trouble.DoubleTap)
            Driver.DoubleTap(button);
        else
            Driver.Tap(button);
        if (trouble == Trouble.BackKey)
            Driver.PressBack();
        Client.Settle();
        // A client that gets no reply sends the purchase again, hence 2; a double tap must still
        // make only 1.
        Assert.Equal(trouble == Trouble.LostReply ? 2 : 1, World.Wire.Count(Purchase));
    }

    private void TapThroughBoxOpening()
    {
        // Without this wait the loop could end before the boxes appear, as it stops once they are
        // not visible.
        Driver.WaitFor("BoxOpening");
        // The limit of 40 taps keeps the test from hanging on an opening that does not end.
        for (int taps = 0; taps < 40 && Driver.IsVisible("BoxOpening"); taps++)
        {
            Driver.Tap("BoxOpening/Next");
            Driver.Wait(.5);
        }
    }
}
