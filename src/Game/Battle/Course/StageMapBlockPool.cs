using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>Pool of scenery views.</summary>
public sealed class StageMapBlockPool : Component
{
    // The most blocks of one layer that are visible at once; all of them may use the same template.
    private const int cPreCreateCount = 3;

    private readonly StageViewPool<StageMapBlock> mPool = new();

    /// <summary>Returns null if the block's template is missing.</summary>
    public StageMapBlock? CreateBlock(StageMap pMap, VuzaMapBlock pVuzaMapBlock, Transform pParent)
    {
        var view = mPool.Take(pVuzaMapBlock.aBlockSpec?.aPrefabAssetKey, pParent);
        view?.OnCreateBlock(pMap, pVuzaMapBlock);
        return view;
    }

    public void DestroyBlock(StageMapBlock pStageMapBlock) =>
        DestroyBlock(pStageMapBlock, pStageMapBlock.aAssetKey!.aAssetPath);

    public void DestroyBlock(StageMapBlock pStageMapBlock, string pAssetPath)
    {
        pStageMapBlock.OnDestroyBlock();
        mPool.Return(pStageMapBlock, pAssetPath);
    }

    /// <summary>Creates views in advance for every block that the course can use.</summary>
    public void PreCreateBlock(VuzaMap pVuzaMap, Transform pParent)
    {
        foreach (var environment in pVuzaMap.aMapSpec.aEnvironmentSpecTable.aSpecs)
            foreach (var layer in environment.aBlockSpecTable.aLayerSpecs)
                foreach (var block in layer.aBlockSpecs)
                    mPool.PreCreate(block.aPrefabAssetKey, cPreCreateCount, pParent);
    }
}
