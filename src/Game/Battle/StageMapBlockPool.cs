using Climbrace.Game.Match.Sim;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Keeps the views of scenery that left the screen.</summary>
public sealed class StageMapBlockPool : Component
{
    private const int cPreCreateCount = 2;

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

    /// <summary>Makes views ahead for each piece of scenery that the course has so far.</summary>
    public void PreCreateBlock(VuzaMap pVuzaMap, Transform pParent)
    {
        foreach (var blocks in pVuzaMap.aBlockLists)
            foreach (var block in blocks)
                mPool.PreCreate(block.aBlockSpec?.aPrefabAssetKey, cPreCreateCount, pParent);
    }
}
