/*
 * Reads the weights and speeds of moving platforms, one spec per sheet row, with a pair of columns
 * for each name in cMovingKindNames. The order of those names fixes the index in both arrays, and
 * a pick casts that index straight to a platform type, so names and enum values must stay in the
 * same order.
 */
using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Data;

/// <summary>The weights and speeds of moving platforms from a given height upwards.</summary>
public sealed class VuzaBalanceMovingPlatformSpec(CSVRow pRow) : CSVBalanceSpec<VuzaBalanceMovingPlatformSpec>(pRow)
{
    /// <summary>Indexed by <see cref="VuzaMapPlatformType"/>.</summary>
    public Ratios aMovingPlatformRatios { get; } =
        new(Array.ConvertAll(VuzaBalancePlatformSpec.cMovingKindNames, name => pRow.GetIntValue($"{name} 확률")));

    /// <summary>Indexed by <see cref="VuzaMapPlatformType"/>.</summary>
    public int[] aMovingPlatformSpeeds { get; } =
        Array.ConvertAll(VuzaBalancePlatformSpec.cMovingKindNames, name => pRow.GetMilliIntValue($"{name} 이동 속도"));

    /// <summary>
    /// With weights 3, 0, 1, 0, 0, a random number of 2 gives index 0 and 3 gives index 2.
    /// </summary>
    public VuzaMapPlatformType GetRandomMovingPlatformType(SyncRandom pSyncRandom) =>
        (VuzaMapPlatformType)aMovingPlatformRatios.Pick(pSyncRandom);

    internal override string? Validate()
    {
        if (aMovingPlatformRatios.aSum < 1)
            return "its '확률' must add up to more than 0";

        // A type with weight 0 may leave its speed at 0, since only weighted types are checked.
        for (int kind = 0; kind < aMovingPlatformSpeeds.Length; kind++)
            if (aMovingPlatformRatios[kind] > 0 && aMovingPlatformSpeeds[kind] < 1)
                return $"'{VuzaBalancePlatformSpec.cMovingKindNames[kind]} 이동 속도' must be above 0";
        return null;
    }
}

public sealed class VuzaBalanceMovingPlatformSpecTable()
    : CSVBalanceTable<VuzaBalanceMovingPlatformSpecTable, VuzaBalanceMovingPlatformSpec>(
        cCSVTablePath, static row => new(row))
{
    public const string cCSVTablePath = "BalanceMovingPlatformTableCSV";
}
