/*
 * Reads the sheet rows that set the mix and speeds of moving platforms, and finds them by balance
 * number and height. Ratios and speeds are both read in the order of cMovingKindNames, so one
 * index means the same kind in both. The constructor loads the rows through _LoadSpec, which logs
 * and drops those that FindFault rejects.
 */
using Climbrace.Game.Foundation;
using Climbrace.Game.Match.Sim;

namespace Climbrace.Game.Data;

/// <summary>How the moving platforms of a course are mixed from one height on, and how fast they are.</summary>
public sealed class VuzaBalanceMovingPlatformSpec(CSVRow pRow)
{
    public int aBalanceNo { get; } = pRow.GetIntValue("밸런스");
    public int aHeight { get; } = pRow.GetCourseHeightValue("거리");

    /// <summary>By <see cref="VuzaMapPlatformType"/>.</summary>
    public Ratios aMovingPlatformRatios { get; } =
        new(Array.ConvertAll(VuzaBalancePlatformSpec.cMovingKindNames, name => pRow.GetIntValue($"{name} 확률")));

    /// <summary>In the same order.</summary>
    public int[] aMovingPlatformSpeeds { get; } =
        Array.ConvertAll(VuzaBalancePlatformSpec.cMovingKindNames, name => pRow.GetMilliIntValue($"{name} 이동 속도"));

    /// <summary>
    /// Casts the picked index to the enum, so cMovingKindNames must keep the enum's order.
    /// </summary>
    public VuzaMapPlatformType GetRandomMovingPlatformType(SyncRandom pSyncRandom) => (VuzaMapPlatformType)aMovingPlatformRatios.Pick(pSyncRandom);

    public static string GetKey(int pBalanceNo, int pHeight) => $"VuzaBalanceMovingPlatformSpec<[{pBalanceNo}] Height={pHeight}>";

    public override string ToString() => GetKey(aBalanceNo, aHeight);

    /// <summary>Why no moving platform can be built from the row; none when one can.</summary>
    internal string? FindFault()
    {
        if (aMovingPlatformRatios.aSum < 1)
            return "its '확률' must add up to more than 0";

        // A kind with ratio 0 may leave its speed at 0. With ratios 0 and 5 and speeds 0 and 0,
        // the fault names the second kind.
        for (int kind = 0; kind < aMovingPlatformSpeeds.Length; kind++)
            if (aMovingPlatformRatios[kind] > 0 && aMovingPlatformSpeeds[kind] < 1)
                return $"'{VuzaBalancePlatformSpec.cMovingKindNames[kind]} 이동 속도' must be above 0";
        return null;
    }
}

public sealed class VuzaBalanceMovingPlatformSpecTable : CSVTableSingleton<VuzaBalanceMovingPlatformSpecTable>
{
    public const string cCSVTablePath = "BalanceMovingPlatformTableCSV";

    /// <summary>
    /// The height is the converted value from GetCourseHeightValue, so lookups must convert theirs
    /// the same way. A later row with the same pair replaces the earlier one.
    /// </summary>
    private readonly Dictionary<(int BalanceNo, int Height), VuzaBalanceMovingPlatformSpec> mSpecs = [];

    public VuzaBalanceMovingPlatformSpecTable() => Load(cCSVTablePath, _LoadSpec);

    /// <summary>
    /// Needs an exact height and does not fall back to the nearest lower row; a miss is logged and
    /// gives null.
    /// </summary>
    public VuzaBalanceMovingPlatformSpec? GetSpec(int pBalanceNo, int pHeight)
    {
        if (mSpecs.TryGetValue((pBalanceNo, pHeight), out var spec))
            return spec;

        Logger.LogError($"VuzaBalanceMovingPlatformSpec GetSpec, Spec is null, {VuzaBalanceMovingPlatformSpec.GetKey(pBalanceNo, pHeight)}");
        return null;
    }

    private void _LoadSpec(CSVRow pCSVRow, int pRowIdx)
    {
        var spec = new VuzaBalanceMovingPlatformSpec(pCSVRow);
        if (spec.FindFault() is { } fault)
            Logger.LogError($"{cCSVTablePath}[{pRowIdx}] is left out: {fault} - {spec}");
        else
            mSpecs[(spec.aBalanceNo, spec.aHeight)] = spec;
    }
}
