namespace Climbrace.Rules.Data;

/// <summary>A free reward for a visit, a video or a share.</summary>
public sealed class VuzaFreeChargeSpec(CSVRow pRow)
{
    /// <summary>0: free box, 1: video, 2: offer wall, 3: social network login, 4: social network share.</summary>
    public int aType { get; } = pRow.GetIntValue("type");

    public GIFT_TYPE aRewardType { get; } = (GIFT_TYPE)pRow.GetIntValue("reward_type");

    /// <summary>The reward amount, or the box ID for the free box.</summary>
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
