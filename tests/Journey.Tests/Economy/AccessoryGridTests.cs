/*
 * Checks when the accessory menu is open to the player, how its grid orders and filters entries,
 * and how the grid behaves when it scrolls, resizes or is driven by the tutorial. Listed gives the
 * ids in display order: owned accessories in front, then kinds that can be crafted. The grid
 * recycles its entries, so an item and the menu attached to it last only while that entry stays in
 * view.
 */
using Climbrace.Game.Economy;
using static Climbrace.Kit.AccessoryActions;

namespace Climbrace.Journey.Tests.Economy;

/// <summary>The accessory menu, and what its grid lists.</summary>
public sealed class AccessoryGridTests : AccessoryTest
{
    [Fact]
    public void TheMenuIsClosedUntilACharacterIsFullyUpgradedAndLeadsToItsUpgrades()
    {
        // Lowering a single upgrade factor is enough to close the menu.
        OpenMenu(account => account.Characters.Get(Runner).Factors[0] = 1);
        Assert.False(Driver.IsVisible("Tabs/Gacha"));

        Driver.Tap("ClosedView/Upgrade");

        Driver.WaitUntilGone("ClosedView");
        Assert.True(Driver.IsVisible("CharacterMenu"));
    }

    [Fact]
    public void WornAccessoriesComeFirstThenOwnedOnesThenTheKindsToCraft()
    {
        OpenMenu(account =>
        {
            account.Own(Ring(1, effect: 7), Ring(3), Ring(1), Ring(1));
            account.Dress(Hopper, leftRing: Ring(4));
            account.Dress(Runner, Necklace(Runner, 0), leftRing: Ring(0, effect: 9), rightRing: Ring(2));
        });

        Driver.Tap("Wearer/Next");

        // Runner's own accessories come in slot order whatever their grade, then Hopper's, then
        // the unworn ones by falling grade and, within a grade, by rising effect.
        int[] owned =
            [Necklace(Runner, 0), Ring(0, effect: 9), Ring(2), Ring(4), Ring(3), Ring(1), Ring(1), Ring(1, effect: 7)];
        Assert.Equal([.. owned, Necklace(Runner, 4)], Listed[..9]);
        // Owned kinds are not offered again for crafting, and with Runner chosen neither is
        // Hopper's necklace.
        Assert.Empty(Listed[8..].Intersect([.. owned, Necklace(Hopper, 4)]));
    }

    [Fact]
    public void TheFilterKeepsPartAndEffectConsistentAndAppliesOnlyWhenConfirmed()
    {
        OpenMenu();
        int all = Listed.Length;

        Driver.Tap("Filters/More");
        Choose("AccFilter/Parts", "Acc_Parts_Necklace");
        // This effect belongs to rings, so choosing it changes the part from necklace to ring.
        Choose("AccFilter/Effect", "Ignores mud");
        Assert.Equal("Ring", Driver.TextOf("AccFilter/Parts"));
        Choose("AccFilter/Parts", "AccDropdown_AllParts");
        Assert.Equal("All effects", Driver.TextOf("AccFilter/Effect"));
        Choose("AccFilter/Grade", "[Normal]");
        // Leaving with the back key drops the choices; the filter shows all grades when it is
        // opened again.
        Driver.PressBack();
        Assert.Equal(all, Listed.Length);

        Driver.Tap("Filters/More");
        Assert.Equal("All grades", Driver.TextOf("AccFilter/Grade"));
        Choose("AccFilter/Parts", "Acc_Parts_Ring");
        Choose("AccFilter/Grade", "[Legend]");
        Choose("AccFilter/Condition", "AccDropdown_Condition_4");
        Driver.Tap("AccFilter/Ok");
        Assert.Equal([Ring(4, effect: 6), Ring(4, effect: 8), Ring(4, effect: 9), Ring(4, effect: 10)], Listed);

        // Changing the tab clears the filter.
        Driver.Tap("Tabs/Gacha");
        Driver.Tap("Tabs/Craft");
        Assert.Equal(all, Listed.Length);
    }

    [Fact]
    public void TheGridStaysBelowTheFiltersWhenTheWindowChangesItsShape()
    {
        OpenMenu();
        // Measured in screen pixels from the filter to the first entry, so it shows a grid that
        // moves on its own.
        float distance = DistanceToFilters();

        Screen.Resize(TestClient.ScreenWidth, TestClient.TallHeight);
        Driver.Wait(.1);

        Assert.Equal(distance, DistanceToFilters(), tolerance: 1);

        float DistanceToFilters() =>
            Driver.PositionOf("Filters/Parts").Y - Client.Host.PixelOf(Client.AccessoryGrid.FindRecycleListItem(0)!).Y;
    }

    [Fact]
    public void TheMenuOfABottomEntryScrollsIntoViewAndClosesWhenItsEntryIsRecycled()
    {
        // Sixteen rings make entry 15 the last owned one. It is clicked directly, so that the
        // scrolling comes from its menu.
        OpenMenu(account => account.Own(Enumerable.Repeat(Ring(0), 16)));
        var grid = Client.AccessoryGrid;

        ((AccItem)grid.FindRecycleListItem(15)!).vButton.Click();
        Driver.Wait(.3);
        var menu = grid.Object.InChildren<AccItemSelect>()!;
        Assert.True(menu.vCraftButton.Transform.Rect!.AreaIn(grid.Transform).Bottom >= grid.vViewPort.Area.Bottom);

        // Scrolling this far reuses the entry for another accessory, so its menu must close.
        grid.aVerticalNormalizedPosition = .5f; // as the scroll bar does
        Driver.Wait(.1);
        Assert.False(Driver.IsVisible("AccItemSelect"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheTutorialIsPointedAtAnAccessoryThatANewAccountCanCraft(bool ownsAll)
    {
        OpenMenu(account =>
            account.Own(Enumerable.Range(1, ownsAll ? 5 : 1).Select(effect => Necklace(Runner, 0, effect))));
        Driver.Tap("Wearer/Next");
        Driver.Tap("Wearer/Necklace");
        var grid = Client.AccessoryGrid;

        // The selection runs over several frames, so the result can only be read once it is done.
        var selection = grid.Run(grid.AutoCraftItemSelect());
        Driver.WaitUntil(() => selection.IsDone);

        var item = grid.Object.InChildren<AccItemSelect>()!.aLastSelectedAccItem!;
        // With only effect 1 owned it picks the unowned effect 2; with effects 1 to 5 owned it
        // settles on 4.
        Assert.Equal(Necklace(Runner, 0, effect: ownsAll ? 4 : 2), item.aAccSpec!.aId);
    }
}
