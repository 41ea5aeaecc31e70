using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Data;

/// <summary>How the moving platforms of a course are mixed from one height on, and how fast they are.</summary>
public sealed class VuzaBalanceMovingPlatformSpec(CSVRow pRow) : CSVBalanceSpec<VuzaBalanceMovingPlatformSpec>(pRow)
{
    /// <summary>By <see cref="VuzaMapPlatformType"/>.</summary>
    public Ratios aMovingPlatformRatios { get; } =
        new(Array.ConvertAll(VuzaBalancePlatformSpec.cMovingKindNames, name => pRow.GetIntValue($"{name} 확률")));

    /// <summary>In the same order.</summary>
    public int[] aMovingPlatformSpeeds { get; } =
        Array.ConvertAll(VuzaBalancePlatformSpec.cMovingKindNames, name => pRow.GetMilliIntValue($"{name} 이동 속도"));

    public VuzaMapPlatformType GetRandomMovingPlatformType(SyncRandom pSyncRandom) => (VuzaMapPlatformType)aMovingPlatformRatios.Pick(pSyncRandom);

    internal override string? FindFault()
    {
        if (aMovingPlatformRatios.aSum < 1)
            return "its '확률' must add up to more than 0";

        for (int kind = 0; kind < aMovingPlatformSpeeds.Length; kind++)
            if (aMovingPlatformRatios[kind] > 0 && aMovingPlatformSpeeds[kind] < 1)
                return $"'{VuzaBalancePlatformSpec.cMovingKindNames[kind]} 이동 속도' must be above 0";
        return null;
    }
}

public sealed class VuzaBalanceMovingPlatformSpecTable()
    : CSVBalanceTable<VuzaBalanceMovingPlatformSpecTable, VuzaBalanceMovingPlatformSpec>(cCSVTablePath, static row => new(row))
{
    public const string cCSVTablePath = "BalanceMovingPlatformTableCSV";
}
