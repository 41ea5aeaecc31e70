/*
 * Lists the shop's entries and sells them. Buy matches the request to an entry, checks its limits,
 * takes the price from the wallet and has Deliver grant the goods by the entry's type. Deliver
 * returns a Goods record, which Buy merges with the new balances and the refreshed entry. The
 * order in Buy matters: the purchase history is read before it is updated, and payment precedes
 * delivery.
 */
namespace Climbrace.Backend.Requests;

internal static class ShopRequests
{
    /// <summary>The client demands all four members in every reply.</summary>
    private sealed record Goods(
        int add_gold = 0, int add_diamond = 0, object? char_info = null, object? package_reward = null);

    public static object List(Account account) =>
        new { items = ShopEntry.All.Select(entry => Item(account, entry)), reset = account.Purchases.LastFreeGold };

    public static object Buy(Call call)
    {
        var account = call.Account;
        var entry = FindEntry(call);
        if (entry.IsFreeGold)
            account.Purchases.ClaimFreeGold(call.Now);
        // A daily offer ends with the account's login day, not with the current day. A purchase at
        // the exact moment of expiry still passes.
        if (entry.IsDailyOffer && call.Now > ExpiryFor(account))
            throw new Refusal(SHOP_ITEM_EXPIRED);

        // This must be read before the purchase is counted, or a first purchase would no longer be
        // recognized and DrawOffer would pick from the wrong rows.
        bool isFirst = account.Purchases.CountOf(entry.Spec) == 0;
        account.Purchases.Count(entry.Spec);
        // An owned character is refused before payment, so a duplicate costs nothing.
        if (entry.Type == ShopItemType.Character && account.Characters.Find(entry.Spec.aItemIdx) is not null)
            throw new Refusal(CANNOT_CREATE_PVP_CHARACTER);

        // If Pay throws, Deliver is not reached and nothing is granted.
        call.Wallet.Pay(entry.Spec.aPayType, entry.Price, Reason.Shop);
        var goods = Deliver(call, entry, isFirst);
        return new
        {
            reset = account.Purchases.LastFreeGold,
            updated = WireJson.Merge(goods, Replies.Balances(call.Wallet), new { shop_item = Item(account, entry) }),
        };
    }

    // The client's price and amount only prove that it shows the current offer.
    private static ShopEntry FindEntry(Call call)
    {
        // All five values must equal those of one entry, in the same order as in the tuple below.
        // An outdated price therefore finds nothing and is refused, just like an entry that is
        // still locked.
        var wanted = (call.Int("shop_category"), call.Int("item_type"), call.Int("item_index"),
            call.Int("item_kind1_count"), call.Int("price"));
        var found = ShopEntry.All.FirstOrDefault(entry => wanted ==
            ((int)entry.Category, entry.Spec.aItemType, entry.Spec.aItemIdx, entry.Spec.aItem1Count, entry.Price));
        return found is not null && found.IsUnlockedBy(call.Account.Channels)
            ? found
            : throw new Refusal(CANNOT_FIND_SHOP_ITEM);
    }

    /// <summary>
    /// The last arm takes every type not named above it, so a new ShopItemType without an arm of
    /// its own would be treated as a random draw.
    /// </summary>
    private static Goods Deliver(Call call, ShopEntry entry, bool isFirst) => entry.Type switch
    {
        ShopItemType.Character => new(char_info: Replies.Character(call.Account.Characters.Add(entry.Spec.aItemIdx))),
        ShopItemType.Gold => Credit(call.Wallet, gold: entry.Spec.aItem1Count, diamonds: 0),
        ShopItemType.Diamond => Credit(call.Wallet, gold: 0, diamonds: entry.Spec.aItem1Count),
        ShopItemType.Package => OpenPackage(call, entry),
        _ => DrawOffer(call, entry, isFirst),
    };

    private static Goods OpenPackage(Call call, ShopEntry entry)
    {
        var box = VuzaBoxRewardSpecTable.get.GetSpec(entry.Spec.aItemIdx)!;
        var payout = call.Services.Loot.OpenBox(call.Account, box, Reason.Shop);
        // Only a price in diamonds is reported as spent. A package for 500 diamonds gives 500, and
        // one paid in another way gives 0.
        int spentDiamonds = entry.Spec.aPayType == GIFT_TYPE.DIAMOND ? entry.Price : 0;
        return new(package_reward: Replies.Payout(payout, spentDiamonds));
    }

    private static Goods DrawOffer(Call call, ShopEntry entry, bool isFirst)
    {
        // A first purchase draws from the rows whose aPlayCount is 0, a later one from the rest.
        // With play counts 0, 1 and 1, the first purchase can only yield the first row, and later
        // ones choose between the other two by weight.
        var outcomes = VuzaRandomBoxSpecTable.get.aSpecs
            .Where(row => row.aKindBox == entry.Spec.aItemIdx && (row.aPlayCount == 0) == isFirst);
        var outcome = call.Services.Random.PickWeighted([.. outcomes], row => row.aProbability);
        return Credit(call.Wallet, outcome.aGoldCount, outcome.aDiamondCount);
    }

    /// <summary>
    /// Adds both currencies even if one amount is 0, and reports the same amounts as add_gold and
    /// add_diamond.
    /// </summary>
    private static Goods Credit(Wallet wallet, int gold, int diamonds)
    {
        wallet.Add(Currency.Gold, gold, Reason.Shop);
        wallet.Add(Currency.Diamonds, diamonds, Reason.Shop);
        return new(gold, diamonds);
    }

    private static DateTime ExpiryFor(Account account) => account.Time.EndOf(account.Progress.LoginDay);

    private static object Item(Account account, ShopEntry entry) => new
    {
        shop_category = entry.Category,
        item_type = entry.Type,
        item_index = entry.Spec.aItemIdx,
        sort_order = entry.SortOrder,
        buy_count = entry.Spec.aBuyCount,
        day_limit_count = entry.Spec.aDayLimitCount,
        current_buy_count = account.Purchases.CountOf(entry.Spec),
        time_limit = Replies.Flag(entry.IsDailyOffer),
        expire_date = ExpiryFor(account),
        item_name_text_code = entry.Spec.aItemNameTextCode,
        item_text_short_code = entry.Spec.aItemTextShortCode,
        item_text_long_code = entry.Spec.aItemTextLongCode,
        item_kind1_count = entry.Spec.aItem1Count,
        price = entry.Price,
        display_discount = entry.Spec.aDisplayDiscount,
    };
}
