/*
 * Buys items of each shop type and checks what is paid, what is handed over and when an item may
 * be bought again. `Item` turns a catalogue entry into the form that a client would send, and
 * `Buy` sends it for Ann and returns the `updated` part of the reply. Refusals go through
 * `AssertRefused` with the same form. Limits that depend on time are reached by moving the
 * server's clock.
 */
using System.Text.Json.Nodes;
using Climbrace.Backend.Accounts;
using Climbrace.Kit;
using static Climbrace.Rules.Protocol.ERRCODE;

namespace Climbrace.Backend.Tests.Requests;

public class ShopTests : RequestTests
{
    /// <summary>
    /// Of 30 free diamonds 4 remain, and with 15 paid ones that makes 19, one short of the price.
    /// Ten more paid ones suffice: 4 free and 16 paid are taken, which leaves 0 and 9.
    /// </summary>
    [Fact]
    public void APriceTakesFreeDiamondsBeforePaidOnes()
    {
        Ann.Grant(diamond: -26, paid: 15);
        AssertRefused(NOT_ENOUGH_DIAMOND, "buyShopItem", Item(ShopItemType.Gold, 1));

        Ann.Grant(paid: 10);
        var updated = Buy(ShopItemType.Gold, 1);

        Assert.Equal((5000, 0, 9), (updated.Int("add_gold"), updated.Int("diamond"), updated.Int("pay_diamond")));
        // Compares the names in sequence, so a member that is added, missing or moved fails the
        // test.
        Assert.Equal(
            ["add_gold", "add_diamond", "char_info", "package_reward", "gold", "diamond", "pay_diamond", "shop_item"],
            updated.AsObject().Select(member => member.Key));
    }

    [Fact]
    public void FreeGoldReturnsAfterTwelveHours()
    {
        Buy(ShopItemType.Gold, 0);
        Server.Skip(hours: 11.99);
        AssertRefused(CANNOT_BUY_FREE_GOLD, "buyShopItem", Item(ShopItemType.Gold, 0));

        Server.Skip(hours: .02);
        Assert.Equal(StartGold + 600, Buy(ShopItemType.Gold, 0).Int("gold"));
    }

    /// <summary>
    /// The passing of a day is not enough: the offer 10,001 stays expired until Ann logs in. That
    /// login also resets the daily limit of the diamonds, but not the total limit of item 30,001.
    /// </summary>
    [Fact]
    public void TheNextDaysLoginRenewsOffersAndDailyLimitsButNotTotalOnes()
    {
        Ann.Grant(gold: 100_000, diamond: 100);
        Buy(ShopItemType.Diamond, 2);
        Buy(ShopItemType.RandomBox, 30_001);
        AssertRefused(SHOP_ITEM_SOLD_OUT, "buyShopItem", Item(ShopItemType.Diamond, 2));

        Server.Skip(hours: 24);
        AssertRefused(SHOP_ITEM_EXPIRED, "buyShopItem", Item(ShopItemType.RandomBox, 10_001));

        Ann.LogIn();
        Buy(ShopItemType.RandomBox, 10_001);
        Assert.Equal(1, Buy(ShopItemType.Diamond, 2).Int("shop_item.current_buy_count"));
        AssertRefused(SHOP_ITEM_SOLD_OUT, "buyShopItem", Item(ShopItemType.RandomBox, 30_001));
    }

    [Fact]
    public void OnlyTheFirstPurchaseOfAnOfferIsABargain()
    {
        Ann.Grant(diamond: 1000);

        int[] gold = [.. Enumerable.Range(0, 100).Select(_ => Buy(ShopItemType.RandomBox, 10_001).Int("add_gold"))];

        Assert.Contains(gold[0], new[] { 3000, 5000, 8000 });
        // Leaves out the first purchase and sorts the other 99 by how often each amount came up,
        // so the expected list also states that 2500 is the likeliest.
        var byFrequency = gold[1..].CountBy(amount => amount).OrderByDescending(pair => pair.Value);
        Assert.Equal([2500, 3200, 4500], byFrequency.Select(pair => pair.Key));
    }

    [Fact]
    public void AStartPackageIsSoldOnlyOnceItsMapIsOpen()
    {
        Ann.Grant(diamond: 100);
        AssertRefused(CANNOT_FIND_SHOP_ITEM, "buyShopItem", Item(ShopItemType.RandomBox, 40_004));

        Server.Change(Ann, account => account.Channels.Wins[3] = 20);
        Assert.Equal(20_000, Buy(ShopItemType.RandomBox, 40_004).Int("add_gold"));
    }

    [Fact]
    public void APackageReportsExactlyWhatItCostAndHeld()
    {
        Ann.Grant(diamond: 100);

        var reward = Buy(ShopItemType.Package, 202).At("package_reward");

        // The package costs all 130 diamonds, 30 from the start and 100 granted, so the final
        // balance is exactly the reward.
        Assert.Equal((StartGold + reward.Int("reward_gold"), reward.Int("reward_diamond")), Balances());
        Assert.Equal((130, 3), (reward.Int("spendValue"), reward.Items("list").Length));
        Assert.True(JsonNode.DeepEquals(reward["list"], Ann.Do("acclist")["list"]));
    }

    [Fact]
    public void ACharacterIsSoldOnce()
    {
        AssertRefused(NOT_ENOUGH_GOLD, "buyShopItem", Item(ShopItemType.Character, 3001));
        Ann.Grant(gold: 50_000);

        Assert.Equal(3001, Buy(ShopItemType.Character, 3001).Int("char_info.char_number"));
        AssertRefused(CANNOT_CREATE_PVP_CHARACTER, "buyShopItem", Item(ShopItemType.Character, 3001));
    }

    /// <summary>
    /// Takes price and count from the catalogue, since a form that contradicts it is refused. An
    /// index without an entry throws here, before any request.
    /// </summary>
    private static string Item(ShopItemType type, int index) =>
        ShopEntry.All.First(entry => entry.Type == type && entry.Spec.aItemIdx == index).PurchaseForm();

    private JsonNode Buy(ShopItemType type, int index) => Ann.Do("buyShopItem", Item(type, index)).At("updated");
}
