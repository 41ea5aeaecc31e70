using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>Pool of item views.</summary>
public sealed class StageMapItemPool : Component
{
    // The loaded part of a course can hold more than six combo-up items.
    private const int cPreCreateCount = 10;

    private readonly StageViewPool<StageMapItem> mPool = new();

    private static AssetKey? _GetKey(VuzaMapItemType pType) => GameConfig.get.aItemPrefabAssetKeys[(int)pType];

    /// <summary>Returns null if the item type's template is missing.</summary>
    public StageMapItem? CreateItem(StageMap pMap, VuzaMapItem pVuzaMapItem, Transform pParent)
    {
        var view = mPool.Take(_GetKey(pVuzaMapItem.aType), pParent);
        view?.OnCreateItem(pMap, pVuzaMapItem);
        return view;
    }

    public void DestroyItem(StageMapItem pStageMapItem) =>
        DestroyItem(pStageMapItem, _GetKey(pStageMapItem.aVuzaMapItemType)!.aAssetPath);

    public void DestroyItem(StageMapItem pStageMapItem, string pAssetPath)
    {
        pStageMapItem.OnDestroyItem();
        mPool.Return(pStageMapItem, pAssetPath);
    }

    /// <summary>Creates a few views of each item type in advance.</summary>
    public void PreCreateItem(Transform pParent)
    {
        foreach (var key in GameConfig.get.aItemPrefabAssetKeys)
            mPool.PreCreate(key, cPreCreateCount, pParent);
    }
}
