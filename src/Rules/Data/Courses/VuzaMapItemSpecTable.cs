namespace Climbrace.Rules.Data;

/// <summary>The items of a map from one height on.</summary>
public sealed record VuzaMapItemSpec(int aIdx, VuzaBalanceItemSpec aBalanceSpec) : ICourseSpec
{
    public int aHeight => aBalanceSpec.aHeight;
}

/// <summary>The items of one map: those of its balance number.</summary>
public sealed class VuzaMapItemSpecTable(int pBalanceNo)
{
    public int aBalanceNo { get; } = pBalanceNo;

    public VuzaMapItemSpec[] aSpecs { get; } =
        [.. (VuzaBalanceItemSpecTable.get.GetSpec(pBalanceNo) ?? []).Select((spec, idx) => new VuzaMapItemSpec(idx, spec))];

    public int aLastSpecIdx => aSpecs.Length - 1;
}
