/*
 * Plays crafting and dismantling through the real menus and checks that points, accessories and
 * the quest change exactly once. A test prepares the account, opens the popup of one accessory,
 * sets a fault for the next request if needed, and then taps. Driver works the screen, Client.Wire
 * delays, loses, refuses and counts requests, and User holds what the client believes. Tests that
 * reach the server finish by comparing that belief with the server's account.
 */
using System.Text.Json.Nodes;
using Climbrace.Backend.Accounts;
using Climbrace.Game.Economy;
using Climbrace.Game.Tutorial;
using static Climbrace.Kit.AccessoryActions;

namespace Climbrace.Journey.Tests.Economy;

/// <summary>Crafting and dismantling. A new account has 50 craft points, the cost of the lowest grade.</summary>
public sealed class AccessoryCraftTests : AccessoryTest
{
    /// <summary>
    /// The quest whose count rises by one with a craft.
    /// </summary>
    private const int CraftQuest = 30801;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CraftingPaysOnceWhateverThePlayerTapsMeanwhile(bool isReplyLost)
    {
        OpenMenu(account => account.Own(Ring(4)));
        OpenPopup(Ring(0));
        // Ring(0) is not owned yet, so there is nothing to dismantle.
        Assert.False(Scenes.FindOfType<AccCraftDismantlePopup>()!.vDismantleButton.Enabled);
        // The fault applies to the next request of this name, so it must be set before the tap
        // that sends it.
        Client.Wire.Next("accCraft", isReplyLost ? Fault.LoseReply : Fault.Delay(.5));

        Driver.Tap("Popup_AccCraft/Craft");
        Driver.DoubleTap("Popup_Pay/Action");
        if (!isReplyLost)
            Driver.PressBack();
        Client.Settle();
        Driver.PressBack();
        Driver.Wait(1);
        Assert.True(Driver.IsVisible("Workbench"));
        // The reply has arrived, but the quest only counts once the popup with the workbench is
        // gone.
        Assert.Equal(0, User.GetQuest(CraftQuest)!.aCurrentCount);
        Driver.WaitUntilGone("Popup_AccCraft");

        Assert.Equal(1, User.GetQuest(CraftQuest)!.aCurrentCount);
        // The craft took all 50 points; a second one would show as a third accessory.
        Assert.Equal((0, 2), (User.aCraftPoint, User.aAccDic.Count));
        Assert.Equal([Ring(0), Ring(4)], Listed[..2]); // new accessories come first
        Assert.True(Driver.IsVisible("AccItem/New"));
        Assert.Equal(0, PopUpManager.main!.aStackCount);
        AssertClientAgreesWithServer();
    }

    [Fact]
    public void TooFewPointsSendNothingAndARefusalLeavesThePopupUsable()
    {
        OpenMenu();
        OpenPopup(Ring(1));
        Driver.Tap("Popup_AccCraft/Craft");
        Driver.WaitFor("AccCraftPoint_NotEnough");
        Driver.PressBack();
        Driver.Tap("Popup_AccCraft/Close");
        // Counted here because the second half of the test does send a request.
        Assert.Equal(0, Client.Wire.Count("accCraft"));

        OpenPopup(Ring(0));
        Client.Wire.Next("accCraft", Fault.Refuse(3002));
        Driver.Tap("Popup_AccCraft/Craft");
        Driver.Tap("Popup_Pay/Action");
        Client.Settle();

        // The popup must still react after the refusal, and the points must not have been taken on
        // the client alone.
        Driver.Tap("Popup_AccCraft/Close");
        AssertClientAgreesWithServer();
    }

    [Theory]
    [InlineData(2100006, "Runner", 30)]
    [InlineData(2400006, "[Legend]", 800)]
    public void DismantlingWarnsOfWornAndLegendaryAccessoriesAndKeepsTheScrollPosition(int id, string warning, int points)
    {
        OpenMenu(account =>
        {
            account.Dress(Runner, leftRing: Ring(1));
            account.Dress(Hopper, Necklace(Hopper, 4), Ring(3), Ring(3));
            account.Dress(Climber, Necklace(Climber, 4), Ring(3), Ring(3));
            account.Own(Ring(4), Ring(0));
        });
        OpenPopup(id);
        // Read after the popup opened, since reaching the accessory may scroll the grid.
        float position = Client.AccessoryGrid.vContent.AnchoredPosition.Y;

        Driver.Tap("Popup_AccCraft/Dismantle");
        Assert.Contains(warning, Driver.TextOf("Popup_Pay"));
        Driver.DoubleTap("Popup_Pay/Action");
        Driver.WaitFor("Workbench");
        Driver.WaitUntilGone("Popup_AccCraft");

        Assert.Equal(50 + points, User.aCraftPoint);
        // Nine accessories were owned, so eight remain in front. Beyond them the list shows kinds
        // to craft, where this id may return.
        Assert.DoesNotContain(id, Listed[..8]);
        // Without a scrolled grid the comparison below would prove nothing.
        Assert.True(position > 100);
        Assert.Equal(position, Client.AccessoryGrid.vContent.AnchoredPosition.Y, tolerance: 10f);
        AssertClientAgreesWithServer();
    }

    [Fact]
    public void DismantlingManyTakesAtMostFiftyUnwornAccessoriesOfTheTickedGrades()
    {
        OpenMenu(account =>
        {
            account.Dress(Runner, leftRing: Ring(0));
            account.Own([Ring(1), Ring(3), Ring(2), .. Enumerable.Repeat(Ring(0), 52)]);
        });
        OpenPopup(Ring(4));
        Driver.Tap("Popup_AccCraft/DismantleMany");
        // With no grade ticked there is nothing to dismantle.
        Assert.False(Scenes.FindOfType<AccDismantleMultiPopup>()!.vActionBtn.Enabled);
        Driver.Tap("Grade0/Tick");
        Driver.Tap("Grade2/Tick");
        Assert.Equal("+570", Driver.TextOf("Gain/Amount"));
        Client.Wire.Next("accDismantleMulti", Fault.Delay(.5));

        Driver.DoubleTap("Popup_AccDismantleMulti/Dismantle");
        Driver.PressBack();
        Driver.WaitFor("AccDismantleMultiResult");
        // The back key must not take Popup_Pay away before its button is tapped.
        Driver.PressBack();
        Driver.Tap("Popup_Pay/Action");
        Driver.Wait(.3);

        Assert.Equal(1, Client.Wire.Count("accDismantleMulti"));
        // The limit of 50 takes the one Ring(2) and 49 of the 52 unworn Ring(0), which leaves
        // three. The worn Ring(0) and the unticked grades stay, and Necklace(Runner, 4) is the
        // first kind to craft.
        Assert.Equal([Ring(0), Ring(3), Ring(1), Ring(0), Ring(0), Ring(0), Necklace(Runner, 4)], Listed[..7]);
        // The popup was opened from further down the list; afterwards the grid is back at its top.
        Assert.Equal(1, Client.AccessoryGrid.aVerticalNormalizedPosition);
        Assert.Equal(0, PopUpManager.main!.aStackCount);
        AssertClientAgreesWithServer();
    }

    [Fact]
    public void TheTutorialsCraftIsShownAndApplied()
    {
        OpenMenu();
        // The step has to be open on both sides: removed from the server's account here, and from
        // the client by the empty list below.
        Client.ChangeAccount(account => account.Tutorial.Cleared.Remove(TutorialStep.Craft));
        User.OnRecvTutorialList(new() { ["tutorial_list"] = new JsonArray() });
        OpenPopup(Necklace(Runner, 0));
        bool hasContinued = false;

        // The id comes from the open popup, so the popup must be there before the tutorial packet
        // is sent.
        int id = Scenes.FindOfType<AccCraftDismantlePopup>()!.GetCraftSpecID();
        User.SendTutorialPacket(TUTORIAL_ID.FIRST_CRAFT, id, () => hasContinued = true);
        Driver.WaitFor("Workbench");
        Driver.WaitUntilGone("Popup_AccCraft");

        Assert.True(hasContinued);
        Assert.Equal(Necklace(Runner, 0), Listed[0]);
        AssertClientAgreesWithServer();
    }

    private void OpenPopup(int id)
    {
        Client.TapAccessory(id);
        Driver.Tap("AccItemSelect/Craft");
        Driver.WaitFor("Popup_AccCraft");
    }
}
