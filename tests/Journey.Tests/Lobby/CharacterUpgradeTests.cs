/*
 * Buys upgrades in the character menu and checks what is paid, what is raised and how the tab
 * presents it. OpenUpgradeTab prepares the account and waits until the tab accepts input;
 * Client.WaitForUpgradeTab does the same after a purchase, whose animation has to end first.
 * Faults are queued on World.Wire before the tap that sends charupgrade. Tests compare the user
 * data, the server's account and the visible labels, since one of them could be right while
 * another is stale.
 */
using Climbrace.Backend.Accounts;
using Climbrace.Game.Lobby;

namespace Climbrace.Journey.Tests.Lobby;

public sealed class CharacterUpgradeTests : LobbyTest
{
    /// <summary>
    /// Indexed by the upgrades already made: Prices[0] is 200, so the first purchase takes 1000
    /// gold to 800, and Prices[1] is shown next.
    /// </summary>
    private static int[] Prices => VuzaUpgradePriceGoldSpecTable.get.FindSpec(1001)!.aGold;

    private int Level => User.aPlayerCharacter.aAllFactor;

    [Fact]
    public void ADoubleTapBuysOneUpgrade()
    {
        OpenUpgradeTab(account => account.WithGold(1000));
        // Taps at a fixed position still reach the screen when the button is covered. The second
        // arrives during the request and the third during the success animation, and neither may
        // buy anything.
        var gold = Driver.PositionOf("Prices/Gold");

        Driver.Tap(gold);
        Driver.Tap(gold);
        Driver.WaitFor("Ui_Upgrade_Success");
        Driver.Tap(gold);
        Driver.PressBack();
        Client.WaitForUpgradeTab();

        Assert.Equal(1, World.Wire.Count("charupgrade"));
        Assert.Equal((1, 800), Client.ReadAccount(account => (account.Characters.Get(1001).Level, account.Wallet.Gold)));
        Assert.Equal((1, "800"), (Level, Driver.TextOf("GoldField")));
        Assert.Equal($"{Prices[1]:N0} 95% chance", Driver.TextOf("Prices/Gold"));
        AssertLobbyResponds();
    }

    [Fact]
    public void AFailedUpgradeCostsItsPriceAndRaisesNothing()
    {
        OpenUpgradeTab(account => account.WithGold(100_000));

        Client.UpgradeUntilItFails();
        Client.WaitForUpgradeTab();

        // Prices[8] is charged for each request, the failed one included, while the level must
        // still be 8.
        int gold = 100_000 - Prices[8] * World.Wire.Count("charupgrade");
        Assert.Equal((8, gold), (Level, User.aGold));
        Assert.Equal($"{gold:N0}", Driver.TextOf("GoldField"));
        AssertLobbyResponds();
    }

    [Fact]
    public void TooLittleGoldOffersTheShopInsteadOfAsking()
    {
        // The gold is one short of the first price, and the diamonds leave a second way to pay,
        // used at the end to show that the tab still works.
        OpenUpgradeTab(account => account.WithGold(Prices[0] - 1).WithMoreDiamonds(10));

        Driver.Tap("Prices/Gold");

        Driver.WaitFor("Ui_GoToShop");
        Assert.Equal(0, World.Wire.Count("charupgrade"));
        Driver.PressBack();
        Assert.True(Client.Upgrade("Diamond"));
    }

    [Fact]
    public void ARefusalShowsItsCodeAndLeavesTheTabUsable()
    {
        OpenUpgradeTab(account => account.WithGold(1000));
        World.Wire.Next("charupgrade", Fault.Refuse(9999));

        Driver.Tap("Prices/Gold");

        Driver.WaitFor("Popup_Common/Message");
        Assert.StartsWith("ERR : CODE : 9999", Driver.TextOf("Popup_Common/Message"));
        Driver.PressBack();
        Assert.True(Client.Upgrade("Gold"));
    }

    [Fact]
    public void AnUpgradeStillCountsIfThePlayerLeavesBeforeTheReply()
    {
        OpenUpgradeTab(account => account.WithGold(1000));
        World.Wire.Next("charupgrade", Fault.Delay(2));

        Driver.Tap("Prices/Gold");
        // The lobby is told directly to change menus while the reply is two seconds away. The
        // reply then arrives without the tab that asked for it, and must still update the level
        // and the gold.
        using (Client.Enter())
            Lobby.PressUnderButton(PvpButton.PvpButtonType.Matching);
        Client.Settle();

        Assert.Equal((1, "800"), (Level, Driver.TextOf("GoldField")));
        AssertLobbyResponds();
    }

    [Fact]
    public void TheTenthUpgradeBringsTheCostumeAndOpensTheSlotsOnce()
    {
        // Four factors with 2 upgrades each make 8, so the two purchases below reach the tenth and
        // fill the last factor.
        OpenUpgradeTab(account => account.WithCharacter(1001, 2, 2, 2, 2, 0).WithCharacter(2001)
            .WithGold(5000).WithMoreDiamonds(100));

        Client.Upgrade("Diamond");
        Client.Upgrade("Diamond");

        Driver.WaitFor("Slots/SlotOpen/Lock", timeoutSeconds: 8);
        Assert.Equal("Super Runner", Driver.TextOf("CharacterMenu/NameTag/Name"));
        Assert.True(Driver.IsVisible("Ui_Char_Max"));
        // The other character is not fully upgraded and still shows its locks. Coming back to the
        // first must show open slots without playing their opening again.
        Driver.Tap("InfoTab/Next");
        Assert.True(Driver.IsVisible("Slots/Locks/Card"));
        Driver.Tap("InfoTab/Previous");
        Driver.Wait(1);
        Assert.False(Driver.IsVisible("Slots/SlotOpen/Lock"));
        Assert.False(Driver.IsVisible("Slots/Locks/Card"));
    }

    [Fact]
    public void TheRaisedGaugeFillsBeforeItsCrownAndRankAppear()
    {
        OpenUpgradeTab(account => account.WithCharacter(1001, 1, 1, 2, 2, 2).WithGold(5000).WithMoreDiamonds(100));
        using var scope = Client.Enter();

        Client.Upgrade("Diamond");
        // Two factors have room for an upgrade, and either may be raised; the one that now stands
        // at 2 is the one to watch.
        string raised = User.aPlayerCharacter.aJumpFactor == 2 ? "Jump" : "Spring";
        var gauge = Scenes.Find($"UpgradeTab/{raised}")!.Get<CharacterFactor>()!;
        var oldRank = gauge.vIconRank!.Sprite;
        Driver.WaitUntilGone("upgradeSuccess/Shade");
        // The user data is already raised at this point, but the gauge has to start from its old
        // fill of .6. It grows to .85 first, and the crown and the new rank follow in that order.
        Assert.Equal((.6f, false), (gauge.vGauge.FillAmount, gauge.vImageMax.Object.Active));
        Driver.WaitUntil(() => gauge.vGauge.FillAmount == .85f);
        Assert.Same(oldRank, gauge.vIconRank.Sprite);
        Driver.WaitUntil(() => gauge.vImageMax.Object.Active);
        Driver.WaitUntil(() => gauge.vIconRank.Sprite != oldRank);
    }

    /// <summary>
    /// The offer needs both conditions: six upgrades made and too little gold for the next. One
    /// missing coin is enough, while exactly the price is not.
    /// </summary>
    [Theory]
    [InlineData(6, 1, true)]
    [InlineData(6, 0, false)]
    [InlineData(5, 1, false)]
    public void GoldIsOfferedFromSixUpgradesOnToAPlayerWhoCannotPay(int upgrades, int missingGold, bool isOffered)
    {
        int gold = Prices[upgrades] - missingGold;
        // Two full factors give 4 upgrades and the third supplies the rest: 2 for six, 1 for five.
        OpenUpgradeTab(account => account.WithCharacter(1001, 2, 2, upgrades - 4).WithGold(gold));
        // The popup gets time to appear, without which the cases that expect none would prove
        // nothing.
        Driver.Wait(.5);

        Assert.Equal(isOffered, Driver.IsVisible("Popup_SpecialOffer/OuterBG"));
    }

    [Fact]
    public void TheBackKeyClosesTheUpgradeTabAndThenTheMenu()
    {
        OpenUpgradeTab();

        Driver.PressBack();
        Driver.WaitFor("InfoTab/Upgrade");
        Driver.PressBack();

        Driver.WaitUntil(() => Lobby.GetCurrentMenuName() == "MainLobby");
    }

    /// <summary>
    /// The fill is multiplied by eight and rounded down: .124 gives 0 and stays at C, .125 gives 1
    /// and reaches CPlus, .874 gives 6 for S, and a full gauge gives 8 for SPlus.
    /// </summary>
    [Theory]
    [InlineData(.124f, VuzaUpgradeUISpec.StatRank.C)]
    [InlineData(.125f, VuzaUpgradeUISpec.StatRank.CPlus)]
    [InlineData(.874f, VuzaUpgradeUISpec.StatRank.S)]
    [InlineData(1, VuzaUpgradeUISpec.StatRank.SPlus)]
    public void ARankCountsTheWholeEighthsOfItsGauge(float fill, VuzaUpgradeUISpec.StatRank rank) =>
        Assert.Equal(rank, new FactorInfo(0, 1, fill).vStatRank);

    private void OpenUpgradeTab(Action<Account>? prepare = null)
    {
        Client.EnterLobby(prepare);
        Driver.Tap("BottomSection/CharacterInfo");
        Driver.Tap("InfoTab/Upgrade");
        Client.WaitForUpgradeTab();
    }
}
