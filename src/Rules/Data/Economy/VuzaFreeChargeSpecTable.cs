namespace Climbrace.Rules.Data;

/// <summary>A reward that costs nothing but a visit, a video or a share.</summary>
public sealed class VuzaFreeChargeSpec(CSVRow pRow)
{
    /// <summary>0 is the free box, 1 a video, 2 the offer wall, 3 the login to the social network, 4 sharing there.</summary>
    public int aType { get; } = pRow.GetIntValue("type");

    public GIFT_TYPE aRewardType { get; } = (GIFT_TYPE)pRow.GetIntValue("reward_type");

    /// <summary>An amount; for the free box the number of the box.</summary>
    public int aRewardValue { get; } = pRow.GetIntValue("reward_value");

    public int aTodayLimitCount { get; } = pRow.GetIntValue("today_limit_count");
}

public sealed class VuzaFreeChargeSpecTable : CSVTableSingleton<VuzaFreeChargeSpecTable>
{
    public const string cCSVTablePath = "FreeChargeConfigTableCSV";

    private readonly Dictionary<int, VuzaFreeChargeSpec> mSpecs = [];

    public VuzaFreeChargeSpecTable() => Load(cCSVTablePath, (row, _) =>
    {
        var spec = new VuzaFreeChargeSpec(row);
        if (!mSpecs.TryAdd(spec.aType, spec))
            Logger.LogError("Duplicate FreeCharge Table");
    });

    public VuzaFreeChargeSpec? GetSpec(int pType) => mSpecs.GetValueOrDefault(pType);
}
