/*
 * Plays putting on, exchanging and taking off accessories, from the accessory menu, from a
 * character's slots and from the character selection. A test dresses characters and adds unworn
 * accessories, then Act opens an accessory's menu, presses its upper button and waits for the
 * reply. That button puts an unworn accessory on and takes a worn one off, so a request that
 * counts twice would undo itself. WornBy lists necklace, left ring and right ring, with 0 for an
 * empty slot.
 */
using static Climbrace.Kit.AccessoryActions;

namespace Climbrace.Journey.Tests.Economy;

public sealed class AccessoryEquipTests : AccessoryTest
{
    /// <summary>
    /// Two different rings, so that an expected slot shows which of them ended up there.
    /// </summary>
    private const int Old = 2000007, New = 2200006;

    /// <summary>
    /// A free slot is used first, the left before the right. With both taken the left ring is
    /// replaced, unless a slot was selected, as in the last case.
    /// </summary>
    [Theory]
    [InlineData(0, 0, null, New, 0)]
    [InlineData(Old, 0, null, Old, New)]
    [InlineData(0, Old, null, New, Old)]
    [InlineData(Old, Old, null, New, Old)]
    [InlineData(Old, Old, "Ring_Right", Old, New)]
    public void ARingGoesToTheSelectedSlotOrAFreeOneOrReplacesTheLeftRing(
        int left, int right, string? selectedSlot, int expectedLeft, int expectedRight)
    {
        OpenMenu(account =>
        {
            account.Dress(Runner, leftRing: left, rightRing: right);
            account.Own(New);
        });
        // No wearer is chosen at first; one step forward selects Runner.
        Driver.Tap("Wearer/Next");
        if (selectedSlot is not null)
            Driver.Tap($"Wearer/{selectedSlot}");
        Driver.Wait(.3);

        Act(New);

        Assert.Equal([0, expectedLeft, expectedRight], WornBy(Runner));
        // The menu now offers to take the ring off, so it knows that the ring is worn.
        Driver.WaitFor("Accessory_TakeOff");
        AssertClientAgreesWithServer();
    }

    [Fact]
    public void ARingCanBeWornRightAfterTheNecklaceWasTakenOff()
    {
        OpenMenu(account =>
        {
            account.Dress(Runner, Necklace(Runner, 1));
            account.Own(New);
        });
        Driver.Tap("Wearer/Next");

        Act(Necklace(Runner, 1));
        // The ring must go to the left ring slot and not to the necklace slot that was just
        // emptied.
        Act(New);

        Assert.Equal([0, New, 0], WornBy(Runner));
        AssertClientAgreesWithServer();
    }

    [Fact]
    public void ANecklaceGoesToItsOwnCharacterOnceDespiteADoubleTapAndALostReply()
    {
        OpenMenu(account =>
        {
            account.Dress(Hopper, Necklace(Hopper, 0));
            account.Own(Necklace(Hopper, 2));
        });
        // The server has put the necklace on although the client gets no reply; neither the
        // repeated request nor the second tap may take it off again.
        Client.Wire.Next("charAcc", Fault.LoseReply);
        Client.TapAccessory(Necklace(Hopper, 2));

        Driver.DoubleTap("AccItemSelect/Action");
        Client.Settle();

        Assert.Equal([Necklace(Hopper, 2), 0, 0], WornBy(Hopper));
        // No wearer was chosen, so the menu switched to the necklace's character by itself.
        Assert.Equal("Hopper", Driver.TextOf("Filters/Character"));
        AssertClientAgreesWithServer();
    }

    [Fact]
    public void TakingARingFromAnotherCharacterNeedsAConfirmation()
    {
        OpenMenu(account => account.Dress(Hopper, rightRing: New));
        Driver.Tap("Wearer/Next");

        Act(New);
        // The question names the present wearer first, then the new one.
        Assert.Matches("Hopper.*Runner", Driver.TextOf("Popup_Common"));
        Driver.PressBack();
        Assert.Equal(0, Client.Wire.Count("charAcc"));

        // The accessory's menu is still open after the refusal, so no second TapAccessory is
        // needed.
        Driver.Tap("AccItemSelect/Action");
        Driver.Tap("TempPanel_Ok");
        Client.Settle();
        Assert.Equal([0, New, 0], WornBy(Runner));
        AssertClientAgreesWithServer();
    }

    /// <summary>
    /// The cases are a ring with no wearer chosen, a character without enough upgrades and one not
    /// yet bought. Only the last two offer a button that leads to what is missing.
    /// </summary>
    [Theory]
    [InlineData(New, "Ui_Acc_ChooseCharacter", null, null)]
    [InlineData(1003001, "Acc_Equip_LowUpgrade", "Upgrade_Character", "CharacterMenu")]
    [InlineData(1004001, "Acc_Equip_LockCharacter", "Buy_Character", "Popup_PurchaseChar")]
    public void WithoutAFitWearerThePlayerIsToldWhatIsMissing(int id, string notice, string? button, string? destination)
    {
        OpenMenu(account =>
        {
            account.Characters.Add(Climber);
            account.Own(id);
        });

        Act(id);

        Driver.WaitFor(notice);
        Assert.Equal(0, Client.Wire.Count("charAcc"));
        if (button is null)
            return;
        Driver.Tap(button);
        Driver.WaitFor(destination!);
    }

    [Fact]
    public void TheSlotInventoryListsOnlyWhatIsFreeForItsSlotAndChangesThatSlot()
    {
        OpenMenu(account =>
        {
            account.Dress(Runner, leftRing: Ring(3), rightRing: Old);
            account.Own(New, Necklace(Runner, 4));
        });
        Driver.Tap("BottomSection/CharacterInfo");
        Driver.Wait(.5);
        Driver.Tap("Accessories/Ring_Right");
        // The ring in this slot comes first, then the free one, then the kinds to craft. Ring(3)
        // in the left slot and the necklace are left out.
        Assert.Equal([Old, New, Ring(4)], Listed[..3]);

        Act(New);
        Assert.Equal([0, Ring(3), New], WornBy(Runner));
        Assert.Equal([New, Old], Listed[..2]);
        // The same button now takes the ring off, and only the right slot may change.
        Act(New);
        Assert.Equal([0, Ring(3), 0], WornBy(Runner));
        AssertClientAgreesWithServer();

        Driver.Tap("AccInventoryPanel/Gacha");
        Driver.WaitFor("AccGachaPage_Title_1");
        Assert.False(Driver.IsVisible("AccInventoryPanel"));
    }

    [Fact]
    public void AnAccessoryDismantledInTheSlotInventoryIsGoneFromTheCraftTab()
    {
        OpenMenu(account => account.Own(New));
        Driver.Tap("BottomSection/CharacterInfo");
        Driver.Wait(.5);
        Driver.Tap("Accessories/Ring_Right");
        Client.TapAccessory(New);
        Driver.Tap("AccItemSelect/Craft");
        Driver.Tap("Popup_AccCraft/Dismantle");
        Driver.Tap("Popup_Pay/Action");
        Driver.WaitFor("Workbench");
        Driver.WaitUntilGone("Popup_AccCraft");
        Driver.PressBack();

        Driver.Tap("BottomSection/Accessory");
        Driver.Wait(.5);

        // The craft tab had listed the ring before it was dismantled elsewhere, so it has to
        // refresh its list.
        Assert.NotEqual(New, Listed[0]);
        AssertClientAgreesWithServer();
    }

    [Fact]
    public void AnInventoryClosedBeforeTheReplyStaysClosedAndTheSlotIsFilled()
    {
        OpenMenu(account => account.Own(New));
        Driver.Tap("BottomSection/CharacterInfo");
        Driver.Wait(.5);
        Driver.Tap("Accessories/Ring_Right");
        // Long enough for the back key to close the inventory before the reply arrives.
        Client.Wire.Next("charAcc", Fault.Delay(.5));
        Client.TapAccessory(New);
        Driver.Tap("AccItemSelect/Action");

        Driver.PressBack();
        Client.Settle();

        // The late reply must fill the slot without opening the inventory again.
        Assert.False(Driver.IsVisible("AccInventoryPanel"));
        Assert.True(Driver.IsVisible("Accessories/Ring_Right/AccItem"));
        Driver.Tap("Accessories/Ring_Right");
        Driver.WaitFor("AccInventoryPanel");
    }

    [Theory]
    [InlineData("Ring", "Accessory_TakeOff")]
    [InlineData("Ring_Right", "Accessory_Equip")]
    public void TheSlotsOfTheCharacterSelectionLeadToTheirInventory(string slot, string action)
    {
        Client.EnterLobby(account =>
        {
            account.Dress(Runner, leftRing: Old);
            account.Own(New);
        });
        Driver.Tap("SelectStage/Enter");

        Driver.Tap($"SelectCharacter/Slots/{slot}");
        // A filled slot shows its accessory first; the empty right slot leads straight to the
        // inventory.
        if (slot == "Ring")
            Driver.Tap("AccItemTooltip/Change");

        Driver.WaitFor("AccInventoryPanel");
        // For the left slot the first entry is the worn ring, for the right slot the free one,
        // hence the different actions.
        Client.TapAccessory(Listed[0]);
        Driver.WaitFor(action);
    }

    /// <summary>Presses the upper button of the accessory's menu.</summary>
    private void Act(int id)
    {
        Client.TapAccessory(id);
        Driver.Tap("AccItemSelect/Action");
        Client.Settle();
    }
}
