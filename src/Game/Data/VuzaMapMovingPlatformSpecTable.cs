using Climbrace.Game.Foundation;
using Climbrace.Game.Match.Sim;
using Climbrace.Game.Presentation;

namespace Climbrace.Game.Data;

/// <summary>What the moving platforms of a map look like from one height on, and the balance row that mixes them.</summary>
public sealed class VuzaMapMovingPlatformSpec(CSVRow pRow, int pIdx, VuzaBalanceMovingPlatformSpec pBalanceSpec) : ICourseSpec
{
    public int aIdx { get; } = pIdx;
    public int aBalanceNo => aBalanceSpec.aBalanceNo;
    public int aHeight => aBalanceSpec.aHeight;
    public VuzaBalanceMovingPlatformSpec aBalanceSpec { get; } = pBalanceSpec;

    /// <summary>Templates by <see cref="VuzaMapPlatformType"/> and tile count.</summary>
    public AssetKey?[,] aMovingPlatformAssetKeys { get; } = _ReadAssetKeys(pRow);

    public override string ToString() => $"VuzaMapMovingPlatformSpec<[{aIdx}] Height={aHeight}>";

    private static AssetKey?[,] _ReadAssetKeys(CSVRow pRow)
    {
        string[] kindNames = VuzaBalancePlatformSpec.cMovingKindNames;
        var keys = new AssetKey?[kindNames.Length, GameConfig.get.aPlatformTileCountMax + 1];
        for (int kind = 0; kind < kindNames.Length; kind++)
            for (int count = GameConfig.get.aPlatformTileCountMin; count <= GameConfig.get.aPlatformTileCountMax; count++)
                keys[kind, count] = pRow.GetAssetKeyValue($"{kindNames[kind]} 프리팹 번들", $"{kindNames[kind]} 프리팹 경로", $"{count}");
        return keys;
    }
}

/// <summary>The moving platforms of one map, for its balance number.</summary>
public sealed class VuzaMapMovingPlatformSpecTable
{
    public int aBalanceNo { get; }
    public string aName { get; }
    public IReadOnlyList<VuzaMapMovingPlatformSpec> aSpecs => mSpecs;
    public int aLastSpecIdx => mSpecs.Count - 1;

    private readonly List<VuzaMapMovingPlatformSpec> mSpecs = [];

    public VuzaMapMovingPlatformSpecTable(int pBalanceNo, string pCSVTablePath)
    {
        aBalanceNo = pBalanceNo;
        aName = pCSVTablePath;
        foreach (var row in CSVObject.LoadSheet(pCSVTablePath))
        {
            if (row.GetIntValue("밸런스") != pBalanceNo)
                continue;

            // A course cannot be built without the balance row, so the row is left out.
            if (VuzaBalanceMovingPlatformSpecTable.get.GetSpec(pBalanceNo, row.GetCourseHeightValue("거리")) is { } balanceSpec)
                mSpecs.Add(new(row, mSpecs.Count, balanceSpec));
            else
                Logger.LogError($"{pCSVTablePath}[{row.aRowInfo}] has no row of its 밸런스 and 거리 in {VuzaBalanceMovingPlatformSpecTable.cCSVTablePath}");
        }
    }
}
