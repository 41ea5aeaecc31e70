/*
 * Joins each moving platform balance row with its template asset keys, read from a row of the
 * map's own sheet. The table only hands its base class a balance lookup and a spec factory. Height
 * and balance number come through the balance row, not the sheet row.
 */
using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Data;

/// <summary>A map's moving platform templates and balance row from a given height upwards.</summary>
public sealed class VuzaMapMovingPlatformSpec(CSVRow pRow, int pIdx, VuzaBalanceMovingPlatformSpec pBalanceSpec)
    : ICourseSpec
{
    public int aIdx { get; } = pIdx;
    public int aBalanceNo => aBalanceSpec.aBalanceNo;
    public int aHeight => aBalanceSpec.aHeight;
    public VuzaBalanceMovingPlatformSpec aBalanceSpec { get; } = pBalanceSpec;

    /// <summary>Templates indexed by <see cref="VuzaMapPlatformType"/> and tile count.</summary>
    public AssetKey?[,] aMovingPlatformAssetKeys { get; } = _ReadAssetKeys(pRow);

    public override string ToString() => $"VuzaMapMovingPlatformSpec<[{aIdx}] Height={aHeight}>";

    private static AssetKey?[,] _ReadAssetKeys(CSVRow pRow)
    {
        // A name's position becomes the first index, and its text starts the column headings.
        string[] kindNames = VuzaBalancePlatformSpec.cMovingKindNames;
        // The tile count itself is the second index, hence the extra slot. With counts from 2 to
        // 4, slots 0 and 1 stay null.
        var keys = new AssetKey?[kindNames.Length, GameConfig.get.aPlatformTileCountMax + 1];
        for (int kind = 0; kind < kindNames.Length; kind++)
            for (int count = GameConfig.get.aPlatformTileCountMin; count <= GameConfig.get.aPlatformTileCountMax; count++)
                keys[kind, count] = pRow.GetAssetKeyValue(
                    $"{kindNames[kind]} 프리팹 번들", $"{kindNames[kind]} 프리팹 경로", $"{count}");
        return keys;
    }
}

/// <summary>The moving platforms of one map, for its balance number.</summary>
public sealed class VuzaMapMovingPlatformSpecTable(int pBalanceNo, string pCSVTablePath)
    : CourseSpecTable<VuzaMapMovingPlatformSpec, VuzaBalanceMovingPlatformSpec>(
        pBalanceNo,
        pCSVTablePath,
        VuzaBalanceMovingPlatformSpecTable.get.GetSpec,
        static (row, idx, balanceSpec) => new(row, idx, balanceSpec));
