using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>Keeps the views of scenery that left the screen.</summary>
public sealed class StageMapBlockPool : Component
{
    // As many blocks of a layer are on the screen at most, and chance may make them all alike.
    private const int cPreCreateCount = 3;

    private readonly StageViewPool<StageMapBlock> mPool = new();

    /// <summary>None when the block's template is missing.</summary>
    public StageMapBlock? CreateBlock(StageMap pMap, VuzaMapBlock pVuzaMapBlock, Transform pParent)
    {
        var view = mPool.Take(pVuzaMapBlock.aBlockSpec?.aPrefabAssetKey, pParent);
        view?.OnCreateBlock(pMap, pVuzaMapBlock);
        return view;
    }

    public void DestroyBlock(StageMapBlock pStageMapBlock) => DestroyBlock(pStageMapBlock, pStageMapBlock.aAssetKey!.aAssetPath);

    public void DestroyBlock(StageMapBlock pStageMapBlock, string pAssetPath)
    {
        pStageMapBlock.OnDestroyBlock();
        mPool.Return(pStageMapBlock, pAssetPath);
    }

    /// <summary>Makes views ahead for all the scenery that the course may get.</summary>
    public void PreCreateBlock(VuzaMap pVuzaMap, Transform pParent)
    {
        foreach (var environment in pVuzaMap.aMapSpec.aEnvironmentSpecTable.aSpecs)
            foreach (var layer in environment.aBlockSpecTable.aLayerSpecs)
                foreach (var block in layer.aBlockSpecs)
                    mPool.PreCreate(block.aPrefabAssetKey, cPreCreateCount, pParent);
    }
}
