/*
 * Plays the accessory draws: payment, the opening sequence, the return to the craft tab, and the
 * offers for players who cannot pay. OpenDraws gives the account an exact balance and opens the
 * draw tab; a draw is then tapped, confirmed in the cost popup, settled, and tapped through by
 * TapThroughOpening. That order matters, because the opening only exists once the reply has been
 * handled.
 */
using Climbrace.Backend.Storage;
using Climbrace.Game.Economy;

namespace Climbrace.Journey.Tests.Economy;

public sealed class AccessoryDrawTests : AccessoryTest
{
    private const string GoldDraw = "GachaPage1/Single/Draw", TenfoldDiamondDraw = "GachaPage2/Multiple/Draw";
    /// <summary>
    /// The gold price buys one accessory, the diamond price ten.
    /// </summary>
    private const int GoldPrice = 3000, DiamondPrice = 280;

    public enum Mishap { None, LostReply, BackKey }

    [Theory]
    [InlineData(Mishap.None)]
    [InlineData(Mishap.LostReply)]
    [InlineData(Mishap.BackKey)]
    public void ADrawIsPaidOnceAndEndsOnTheCraftTabWithItsAccessory(Mishap mishap)
    {
        // The diamonds are not spent here; they keep the special offer from opening over the draw
        // tab.
        OpenDraws(GoldPrice, DiamondPrice);
        Client.Wire.Next("accGacha", mishap == Mishap.LostReply ? Fault.LoseReply : Fault.Delay(.3));

        Driver.Tap(GoldDraw);
        Driver.DoubleTap("Popup_Cost/Ok");
        if (mishap == Mishap.BackKey)
            Driver.PressBack();
        Client.Settle();
        TapThroughOpening();

        // The account had the price of one draw, so 0 gold and a single accessory show that the
        // double tap paid once.
        Assert.Equal("0", Driver.TextOf("GoldField/Amount"));
        Assert.Equal(Assert.Single(User.aAccDic.Values).aAccId, Listed[0]);
        Assert.True(Driver.IsVisible("AccItem/New"));
        Assert.Equal(0, PopUpManager.main!.aStackCount);
        AssertClientAgreesWithServer();
    }

    [Fact]
    public void ADrawnAccessoryIsListedDespiteAFilterThatWasLeftOn()
    {
        OpenMenu(account => account.WithGold(GoldPrice));
        // These filters would hide a ring or another character's necklace, so the draw has to
        // clear them whatever it yields.
        Choose("Filters/Character", "Hopper");
        Choose("Filters/Parts", "Acc_Parts_Necklace");
        Driver.Tap("Tabs/Gacha");

        Driver.Tap(GoldDraw);
        Driver.Tap("Popup_Cost/Ok");
        Client.Settle();
        TapThroughOpening();

        Assert.Equal(Assert.Single(User.aAccDic.Values).aAccId, Listed[0]);
    }

    [Fact]
    public void OnlyTheFirstTenfoldDiamondDrawAsksForARating()
    {
        OpenDraws(gold: 0, 2 * DiamondPrice);

        Draw();
        Driver.WaitFor("Popup_Eval");
        Driver.PressBack();
        // The first draw ended on the craft tab, so the second must go back.
        Driver.Tap("Tabs/Gacha");
        Draw();

        Assert.Equal(0, PopUpManager.main!.aStackCount);
        Assert.Equal(("0", 20), (Driver.TextOf("CashField/Amount"), User.aAccDic.Count));
        AssertClientAgreesWithServer();

        void Draw()
        {
            Driver.Tap(TenfoldDiamondDraw);
            Driver.Tap("Popup_Cost/Ok");
            Client.Settle();
            TapThroughOpening();
        }
    }

    [Fact]
    public void APlayerWhoCannotPayIsOfferedTheMissingCurrency()
    {
        // One short of either price. Too few diamonds open an offer at once, which has to be
        // closed before the gold draw can be tried.
        OpenDraws(GoldPrice - 1, DiamondPrice - 1);
        Driver.WaitFor("Popup_SpecialOffer");
        Driver.PressBack();

        Driver.Tap(GoldDraw);
        Driver.WaitFor("Gold_NotEnough");
        Driver.Tap("TempPanel_Ok");

        Driver.WaitFor("Popup_SpecialOffer");
        Assert.Equal(0, Client.Wire.Count("accGacha"));
    }

    [Fact]
    public void TheDiamondOfferDoesNotInterruptAQuickDraw()
    {
        OpenDraws(GoldPrice, diamonds: 0);
        // Short enough that the offer has not opened yet; the tap below has to win against it.
        Driver.Wait(.05);

        Driver.Tap(Driver.PositionOf(GoldDraw));
        Driver.Wait(.5);

        // The cost popup must still be on top after the time in which the offer could have
        // appeared.
        Assert.IsType<CostPopup>(PopUpManager.main!.PeekItem());
    }

    [Fact]
    public void KoreanPlayersCanReadTheOddsOfEachPage()
    {
        LocalizingTable.get.SetLanguage(LocalizingLanguage.Korean);
        OpenDraws(gold: 0, DiamondPrice);

        Driver.Tap("GachaPage1/Odds");
        Driver.Wait(.6);
        // The odds of a page add up to 100%.
        Assert.Equal("0.1% 0.9% 4% 25% 70%", Driver.TextOf("Table/Odds"));
        Driver.PressBack();
        Driver.Tap("GachaPage2/Odds");
        Driver.Wait(.6);
        Assert.Equal("1.5% 8.5% 30% 60% 0%", Driver.TextOf("Table/Odds"));
    }

    [Fact]
    public void TheTutorialsDrawIsShownAsFreeAndItsButtonGetsItsPriceBack()
    {
        OpenDraws(gold: 0, DiamondPrice);
        Driver.WaitFor(TenfoldDiamondDraw);
        // Child 1 is the second page and its button 1 the tenfold draw, the same button that the
        // path names.
        var page = Scenes.Find("GachaList")!.Transform.Child(1).Object.Get<AccGachaListItem>()!;
        var button = page.vGachaButtons[1];

        button.SettingTutorialMode(true);
        Assert.Equal("Free", Driver.TextOf($"{TenfoldDiamondDraw}/Price"));
        button.OnClickTutorialGacha();
        // The mode ends before the popup is read, so the popup must have kept the free price from
        // the moment of the click.
        button.SettingTutorialMode(false);
        Driver.WaitFor("FREE");
        Driver.PressBack();

        Driver.WaitFor($"{DiamondPrice}");
    }

    private void OpenDraws(int gold, int diamonds)
    {
        OpenMenu(account =>
        {
            // Empties the wallet first, because the diamonds below are added to what is there.
            account.Wallet.Pay(Currency.Diamonds, account.Wallet[Currency.Diamonds], Reason.TestGrant);
            account.WithGold(gold).WithMoreDiamonds(diamonds);
        });
        Driver.Tap("Tabs/Gacha");
    }

    private void TapThroughOpening()
    {
        var opening = Scenes.FindOfType<BoxRewardOpenMgr>()!;
        // The delegate is cleared when the sequence ends. The limit turns a sequence that hangs
        // into a failed test after 100 taps.
        for (int taps = 0; opening.aOnResultDelegate is not null; taps++)
        {
            Assert.True(taps < 100, "the opening sequence does not end");
            Driver.Tap(new Vector2(360, 100));
            Driver.Wait(.4);
        }
        Driver.Wait(.5);
    }
}
