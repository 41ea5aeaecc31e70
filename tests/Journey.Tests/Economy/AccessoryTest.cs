/*
 * Brings a player into the accessory menu and compares the client's copy of the account with the
 * server's. A test calls OpenMenu before the other helpers, because they need a client that has
 * entered the lobby, and can then act through the interface and check the outcome with WornBy or
 * AssertClientAgreesWithServer.
 */
using Climbrace.Backend.Accounts;
using Climbrace.Backend.Storage;
using static Climbrace.Kit.AccessoryActions;

namespace Climbrace.Journey.Tests.Economy;

/// <summary>A player in the accessory menu whose first character is fully upgraded.</summary>
public abstract class AccessoryTest : LobbyTest
{
    /// <summary>The IDs of the grid's entries.</summary>
    protected int[] Listed => [.. Client.AccessoryGrid.aAccSpecList.Select(spec => spec.aId)];

    protected void OpenMenu(Action<Account>? prepare = null)
    {
        Client.EnterLobby(account =>
        {
            // Dressing comes before the caller's preparation, which can therefore build on the
            // dressed character or change it.
            account.Dress(Runner);
            prepare?.Invoke(account);
        });
        Driver.Tap("BottomSection/Accessory");
        Driver.Wait(.5);
    }

    /// <summary>The IDs in a character's three slots, on the server.</summary>
    protected int[] WornBy(int character) =>
        Client.ReadAccount(account => account.Accessories.IdsWornBy(account.Characters.Get(character)));

    protected void Choose(string dropdown, string option)
    {
        Driver.Tap(dropdown);
        Driver.Tap(option);
    }

    protected void AssertClientAgreesWithServer()
    {
        var user = Client.User;
        var server = Client.ReadAccount(account => account);
        Assert.Equal(
            (server.Wallet[Currency.Gold], server.Wallet[Currency.Diamonds], server.Wallet[Currency.CraftPoints]),
            (user.aGold, user.aCash, user.aCraftPoint));
        Assert.Equal(
            server.Accessories.Owned.Select(acc => ((long)acc.Serial, acc.Id)),
            user.aAccDic.Values.Select(acc => (acc.aAccSN, acc.aAccId)));
        // Empty slots hold 0 and are dropped: slots 12, 0 and 15 of character 1001 give the pairs
        // (12, 1001) and (15, 1001). Both sides are sorted, so the dictionary's order does not
        // matter here, unlike in the comparison of owned accessories above.
        Assert.Equal(
            server.Characters.Owned
                .SelectMany(owned => owned.Slots.Except([0]).Select(serial => ((long)serial, owned.Number))).Order(),
            user.aAccDicEquipped.Select(pair => (pair.Key, pair.Value)).Order());
        foreach (var owned in server.Characters.Owned)
        {
            var character = user.GetUnlockedCharacter(owned.Number)!;
            Assert.Equal(owned.Slots, new[] { character.aAccNecklace, character.aAccLeftRing, character.aAccRightRing });
        }
    }
}
