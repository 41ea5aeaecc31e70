/*
 * Takes gifts from a mailbox one by one or all together, and checks that each pays exactly once,
 * whatever happens to the reply. The constructor fills the mailbox and opens it, so each test
 * begins with the same three gifts on the screen. FinishOpening, TapOrPressBack and the balance
 * check are not defined here but shared with other reward tests.
 */
using Climbrace.Rules.Protocol;

namespace Climbrace.Online.Tests;

/// <summary>The mailbox, which holds gold, diamonds and a box.</summary>
public sealed class GiftTests : RewardTest
{
    /// <summary>
    /// Contains markup that must be shown as plain text, since the first test waits for exactly
    /// this string.
    /// </summary>
    private const string Sender = "<color=#f00>Eve</color>";

    public GiftTests()
    {
        Client.EnterLobby(account =>
        {
            // The order decides the names used below: Gift1 is the gold, Gift2 the diamonds and
            // Gift3 the box.
            account.Mailbox.Add(Sender, message: "<b>Hi</b>", GIFT_TYPE.GOLD, boxId: 0, count: 5000);
            account.Mailbox.Add("Bob", message: "", GIFT_TYPE.DIAMOND, boxId: 0, count: 50);
            account.Mailbox.Add("Cy", message: "", GIFT_TYPE.BOX, boxId: 102, count: 1);
        });
        Driver.Tap("LobbyButtons/MailBox");
    }

    [Fact]
    public void EachKindOfGiftIsTakenOnceAndAnEmptyMailboxLosesItsButton()
    {
        Driver.WaitFor(Sender);
        // Without a reply the client can't know whether it was paid. Together with the double tap
        // this must still add 5,000 once.
        Client.Wire.Next("getgift", Fault.LoseReply);
        Driver.DoubleTap("Gift1/Claim");
        Client.Settle();
        Driver.WaitFor("+5,000");
        Driver.PressBack();
        AssertBalancesMatchServer();

        Driver.Tap("Gift2/Claim");
        Driver.Tap("TempPanel_Ok");
        AssertBalancesMatchServer();

        Driver.Tap("Gift3/Claim");
        FinishOpening();
        Assert.Single(User.aAccDic);
        AssertBalancesMatchServer();

        Driver.Tap("TakeAll");
        Driver.Tap("TempPanel_Ok");
        Driver.Tap("Popup_Gift/Close");
        // With nothing left, taking all ends in a message and sends no request.
        Assert.Equal(0, Client.Wire.Count("getallgift"));
        Assert.False(Lobby.vContents.vButtonMailBox.Active);
        Driver.WaitFor("BottomSection/Matching/Name"); // the mailbox had hidden the tabs
        AssertLobbyResponds();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TakingAllLeavesTheBoxEvenIfThePopupIsClosedMeanwhile(bool isClosed)
    {
        var (gold, diamonds) = (User.aGold, User.aCash);
        // Leaves time to close the popup before the reply arrives.
        Client.Wire.Next("getallgift", Fault.Delay(.5));

        Driver.Tap("TakeAll");
        if (isClosed)
            Driver.PressBack();
        Driver.WaitFor("Gift_Popup_Boxes");
        Driver.Tap("TempPanel_Ok");
        if (isClosed)
            Driver.Tap("LobbyButtons/MailBox");
        Driver.Wait(.5);

        Assert.Equal((gold + 5000, diamonds + 50), (User.aGold, User.aCash));
        Assert.Equal("Cy", Driver.TextOf("Popup_Gift/Sender"));
        // Only the box is left, so the client answers this by itself and the count stays at one.
        Driver.Tap("TakeAll");
        Driver.WaitFor("Gift_Popup_Boxes");
        Assert.Equal(1, Client.Wire.Count("getallgift"));
        AssertBalancesMatchServer();
    }

    [Fact]
    public void ARefusedGiftShowsTheErrorAndStays()
    {
        Client.Wire.Next("getgift", Fault.Refuse((int)ERRCODE.CANNOT_FIND_PVP_GIFT));

        Driver.Tap("Gift1/Claim");

        Driver.WaitFor("Error: 901");
        // A refused gift must not be removed: all three are still listed.
        Assert.Equal(3, User.GetDictGiftCount());
    }
}
