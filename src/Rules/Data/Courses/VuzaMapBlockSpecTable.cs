namespace Climbrace.Rules.Data;

/// <summary>A piece of the scenery behind a course.</summary>
public sealed class VuzaMapBlockSpec(CSVRow pRow, int pIdx)
{
    public int aIdx { get; } = pIdx;
    public AssetKey? aPrefabAssetKey { get; } = pRow.GetAssetKeyValue("프리팹 번들", "프리팹 경로");

    /// <summary>The sheet gives this height in world units, not in metres.</summary>
    public int aBlockHeight { get; } = pRow.GetMilliIntValue("세로 유니티 길이");
    public int aComponentRatio { get; } = pRow.GetIntValue("등장 비율");
}

/// <summary>One layer of the scenery: a ground block followed by random blocks.</summary>
public sealed class VuzaMapBlockLayerSpec
{
    public VuzaMapBlockSpec[] aBlockSpecs { get; }
    public bool aIsValid => aBlockSpecs.Length > 0;
    public VuzaMapBlockSpec? aGroundBlockSpec => aIsValid ? aBlockSpecs[0] : null;

    private readonly int mStartRandomSpecIdx;
    private readonly Ratios mComponentRatios;

    public VuzaMapBlockLayerSpec(VuzaMapBlockSpec[] pBlockSpecs)
    {
        aBlockSpecs = pBlockSpecs;
        // A first block with no weight is used only as the ground.
        mStartRandomSpecIdx = pBlockSpecs is [{ aComponentRatio: < 1 }, ..] ? 1 : 0;
        mComponentRatios = new([.. pBlockSpecs.Skip(mStartRandomSpecIdx).Select(block => block.aComponentRatio)]);
    }

    /// <summary>
    /// Picks a block without using the room's generator: scenery may differ between clients, but their courses must
    /// not.
    /// </summary>
    public VuzaMapBlockSpec? GetRandomBlockSpec() =>
        aIsValid
            ? aBlockSpecs[mStartRandomSpecIdx + mComponentRatios.Find(HostRandom.Range(0, mComponentRatios.aSum))]
            : null;
}

/// <summary>The scenery of one environment, layer by layer.</summary>
public sealed class VuzaMapBlockSpecTable
{
    public string aName { get; }
    public VuzaMapBlockLayerSpec[] aLayerSpecs { get; }

    /// <summary><paramref name="pName"/> is the name of the environment sheet that refers to this table.</summary>
    public VuzaMapBlockSpecTable(string pName, string pCSVTablePath)
    {
        aName = pName;
        var layers = new List<VuzaMapBlockSpec>[GameConfig.get.aBlockLayerCount];
        for (int i = 0; i < layers.Length; i++)
            layers[i] = [];

        foreach (var row in CSVObject.LoadSheet(pCSVTablePath))
        {
            if (!row.TryIntValue("레이어", out int layer))
                continue;

            if (layer < 0 || layer >= layers.Length)
            {
                Logger.LogError(
                    $"invalid layer:{layer} - VuzaMapBlockSpecTable[{pName}] - {pCSVTablePath}[{row.aRowInfo}] 레이어");
                continue;
            }

            var block = new VuzaMapBlockSpec(row, layers[layer].Count);
            if (block.aBlockHeight > 0)
                layers[layer].Add(block);
            else
                Logger.LogError($"{pCSVTablePath}[{row.aRowInfo}] is left out: "
                    + "'세로 유니티 길이' must be above 0, or the scenery never gains height");
        }
        aLayerSpecs = Array.ConvertAll(layers, blocks => new VuzaMapBlockLayerSpec([.. blocks]));
    }
}
