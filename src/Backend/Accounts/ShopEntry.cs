namespace Climbrace.Backend.Accounts;

public enum ShopCategory { Recommend, RandomOffer, Package, Character, Gold, Diamond }

public enum ShopItemType { Character, Gold, Diamond, Package, RandomBox }

/// <summary>A tile of the shop. A recommended item has two, which share its limits.</summary>
/// <param name="SortOrder">The position within the category; 0 hides the tile.</param>
public sealed record ShopEntry(VuzaShopItemSpec Spec, ShopCategory Category, int SortOrder)
{
    /// <summary>The shop's stock, in the order of the sheet.</summary>
    public static IEnumerable<ShopEntry> All => VuzaShopItemSpecTable.get.aSpecs.SelectMany(EntriesOf);

    public ShopItemType Type => (ShopItemType)Spec.aItemType;

    public int Price => (int)Spec.aPrice;

    public bool IsFreeGold => Type == ShopItemType.Gold && Price == 0;

    /// <summary>Daily offers expire at midnight and return with the next day's login.</summary>
    public bool IsDailyOffer => Type == ShopItemType.RandomBox && !IsStartPackage;

    private bool IsStartPackage => Type == ShopItemType.RandomBox && Spec.aItemIdx >= VuzaShopItemSpec.cFirstStartPackage;

    /// <summary>The later start packages are listed from the beginning, but sold only once their map is open.</summary>
    public bool IsUnlockedBy(Channels channels) =>
        !IsStartPackage || VuzaShopItemSpec.IsStartPackageUnlocked(Spec.aItemIdx, channels.OpenMaps.LastOrDefault());

    private static IEnumerable<ShopEntry> EntriesOf(VuzaShopItemSpec spec)
    {
        var category = (ShopItemType)spec.aItemType switch
        {
            ShopItemType.Character => ShopCategory.Character,
            ShopItemType.Gold => ShopCategory.Gold,
            ShopItemType.Diamond => ShopCategory.Diamond,
            ShopItemType.Package => ShopCategory.Package,
            _ => ShopCategory.RandomOffer,
        };
        yield return new(spec, category, spec.aDefaultSort);
        if (spec.aItemRecommend > 0)
            yield return new(spec, ShopCategory.Recommend, spec.aItemRecommend);
    }
}
