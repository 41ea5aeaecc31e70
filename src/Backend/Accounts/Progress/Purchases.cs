namespace Climbrace.Backend.Accounts;

/// <summary>How often a player has bought each shop item, by the "index" of its row.</summary>
public sealed class Purchases
{
    public Dictionary<int, int> Total { get; init; } = [];
    public Dictionary<int, int> Today { get; init; } = [];
    public DateTime LastFreeGold { get; set; } = WireJson.Never;

    /// <summary>The count that the client compares with the item's limit: today's if it has a daily one.</summary>
    public int CountOf(VuzaShopItemSpec item) => (item.aDayLimitCount > 0 ? Today : Total).GetValueOrDefault(item.aIdx);

    /// <exception cref="Refusal">A limit has been reached.</exception>
    public void Count(VuzaShopItemSpec item)
    {
        Increment(Total, item.aIdx, limit: item.aBuyCount);
        Increment(Today, item.aIdx, limit: item.aDayLimitCount);
    }

    public void ClaimFreeGold(DateTime now)
    {
        if (now < LastFreeGold + VuzaShopItemSpec.cFreeGoldInterval)
            throw new Refusal(CANNOT_BUY_FREE_GOLD);
        LastFreeGold = now;
    }

    internal void LimitWaits(PlayerTime time) => LastFreeGold = time.Limit(LastFreeGold);

    internal void StartNewDay() => Today.Clear();

    private static void Increment(Dictionary<int, int> counts, int key, int limit)
    {
        int count = counts.GetValueOrDefault(key);
        if (limit > 0 && count >= limit)
            throw new Refusal(SHOP_ITEM_SOLD_OUT);
        counts[key] = count + 1;
    }
}
