namespace Climbrace.Rules.Data;

/// <summary>The client's data for a shop item. Prices, limits and texts come from the server.</summary>
public sealed class VuzaShopItemSpec(CSVRow pRow)
{
    /// <summary>The item index of the beginner's start package, the first of these packages.</summary>
    public const int cFirstStartPackage = 40000;

    /// <summary>The last start package that is sold from the beginning. Each later one is sold with its map.</summary>
    public const int cLastInitialStartPackage = 40003;

    /// <summary>The wait between two claims of the shop's free gold.</summary>
    public static readonly TimeSpan cFreeGoldInterval = TimeSpan.FromHours(12);

    public int aIdx { get; } = pRow.GetIntValue("index");

    /// <summary>The item's type. Together with <see cref="aItemIdx"/> it identifies the item.</summary>
    public int aItemType { get; } = pRow.GetIntValue("item_type");
    public int aItemIdx { get; } = pRow.GetIntValue("item_index");
    public int aItemRecommend { get; } = pRow.GetIntValue("item_recommend");
    public string aItemDesc { get; } = pRow.GetStringValue("item_desc");
    public int aDefaultSort { get; } = pRow.GetIntValue("default_sort");
    public int aBuyCount { get; } = pRow.GetIntValue("buy_count");
    public int aDayLimitCount { get; } = pRow.GetIntValue("day_limit_count");
    public string aItemNameTextCode { get; } = pRow.GetStringValue("item_name_text_code");
    public string aItemTextShortCode { get; } = pRow.GetStringValue("item_text_short_code");
    public string aItemTextLongCode { get; } = pRow.GetStringValue("item_text_long_code");
    public string aItemIconCode { get; } = pRow.GetStringValue("item_icon_code");
    public GIFT_TYPE aItem1Kind { get; } = (GIFT_TYPE)pRow.GetIntValue("item_kind1");
    public int aItem1Count { get; } = pRow.GetIntValue("item_kind1_count");
    public GIFT_TYPE aPayType { get; } = (GIFT_TYPE)pRow.GetIntValue("pay_type");
    public float aPrice { get; } = pRow.GetFloatValue("price");
    public string aDisplayDiscount { get; } = pRow.GetStringValue("display_discount%");
    public string aItemCodeAOS { get; } = pRow.GetStringValue("item_code_AOS");
    public string aItemCodeIOS { get; } = pRow.GetStringValue("item_code_IOS");

    /// <summary>Whether a start package is sold to a player whose last open map is the given one.</summary>
    public static bool IsStartPackageUnlocked(int pItemIdx, VuzaMapSpec? pLastOpenMap) =>
        pItemIdx <= Math.Max(cLastInitialStartPackage, pLastOpenMap?.aStartPackage ?? 0);

    public override string ToString() => $"VuzaShopItemSpec[{aIdx}]<Type={aItemType} Desc={aItemDesc}>";
}

public sealed class VuzaShopItemSpecTable : CSVIndexedTable<VuzaShopItemSpecTable, VuzaShopItemSpec>
{
    public VuzaShopItemSpecTable() : base("FE_CashStoreCSV", "index") => Load();

    public VuzaShopItemSpec? GetSpec(int pItemType, int pItemIndex)
    {
        var spec = aSpecs.FirstOrDefault(item => item.aItemType == pItemType && item.aItemIdx == pItemIndex);
        if (spec is null)
            Logger.LogError($"can't find shop item spec - item type - {pItemType} - item index - {pItemIndex}");
        return spec;
    }

    // Items are looked up by type and index, so a row without an index is skipped.
    protected override VuzaShopItemSpec? _LoadSpec(CSVRow pRow, int pIdx) =>
        pRow.TryIntValue("item_index", out _) ? new(pRow) : null;
}
