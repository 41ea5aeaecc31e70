namespace Climbrace.Rules.Data;

/// <summary>A map's items from a given height upwards.</summary>
public sealed record VuzaMapItemSpec(int aIdx, VuzaBalanceItemSpec aBalanceSpec) : ICourseSpec
{
    public int aHeight => aBalanceSpec.aHeight;
}

/// <summary>A map's items, taken from the balance rows of its balance number.</summary>
public sealed class VuzaMapItemSpecTable(int pBalanceNo)
{
    public int aBalanceNo { get; } = pBalanceNo;

    public VuzaMapItemSpec[] aSpecs { get; } =
        [.. (VuzaBalanceItemSpecTable.get.GetSpec(pBalanceNo) ?? []).Select((spec, idx) => new VuzaMapItemSpec(idx, spec))];

    public int aLastSpecIdx => aSpecs.Length - 1;
}
