using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Data;

/// <summary>A map's static platform templates and balance row from a given height upwards.</summary>
public sealed class VuzaMapPlatformSpec(CSVRow pRow, int pIdx, VuzaBalancePlatformSpec pBalanceSpec) : ICourseSpec
{
    private const int cVariantCount = 2;

    public int aIdx { get; } = pIdx;
    public int aBalanceNo => aBalanceSpec.aBalanceNo;
    public int aHeight => aBalanceSpec.aHeight;
    public VuzaBalancePlatformSpec aBalanceSpec { get; } = pBalanceSpec;

    /// <summary>
    /// Templates indexed by variant, <see cref="VuzaMapPlatformType"/> and tile count. The ground uses tile count 0.
    /// </summary>
    public AssetKey?[,,] aStaticPlatformAssetKeys { get; } = _ReadAssetKeys(pRow);

    private static AssetKey?[,,] _ReadAssetKeys(CSVRow pRow)
    {
        int min = GameConfig.get.aPlatformTileCountMin;
        int max = GameConfig.get.aPlatformTileCountMax;
        var keys = new AssetKey?[cVariantCount, (int)VuzaMapPlatformType.Ground + 1, max + 1];

        for (var kind = VuzaMapPlatformType.Normal; kind < VuzaMapPlatformType.Ground; kind++)
        {
            bool isTrap = VuzaBalancePlatformSpec.GetTrapType(kind) != VuzaMapPlatformTrapType.None;
            string kindName = VuzaBalancePlatformSpec.cKindNames[isTrap ? 0 : (int)kind];
            for (int count = min; count <= max; count++)
            {
                string suffix = isTrap ? $"{count}_{kind}" : $"{count}";
                // A trap covers one tile. An even tile count has no centre tile, so the trap is left (A) or right (B)
                // of the centre.
                bool hasSides = isTrap && count % 2 == 0;
                keys[0, (int)kind, count] = _ReadAssetKey(pRow, kindName, hasSides ? suffix + "A" : suffix);
                keys[1, (int)kind, count] = _ReadAssetKey(pRow, kindName, hasSides ? suffix + "B" : suffix);
            }
        }

        for (int variant = 0; variant < cVariantCount; variant++)
            keys[variant, (int)VuzaMapPlatformType.Ground, 0] = _ReadAssetKey(pRow, "지면", "");
        return keys;
    }

    private static AssetKey? _ReadAssetKey(CSVRow pRow, string pKindName, string pSuffix) =>
        pRow.GetAssetKeyValue($"{pKindName} 프리팹 번들", $"{pKindName} 프리팹 경로", pSuffix);
}

/// <summary>The static platforms of one map, for its balance number.</summary>
public sealed class VuzaMapPlatformSpecTable(int pBalanceNo, string pCSVTablePath)
    : CourseSpecTable<VuzaMapPlatformSpec, VuzaBalancePlatformSpec>(
        pBalanceNo,
        pCSVTablePath,
        VuzaBalancePlatformSpecTable.get.GetSpec,
        static (row, idx, balanceSpec) => new(row, idx, balanceSpec));
