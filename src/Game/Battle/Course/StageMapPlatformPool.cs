/*
 * Recycles platform views by template path, so that a platform scrolling into view can reuse an
 * instance. CreatePlatform takes a view and binds it to its simulated platform, and
 * DestroyPlatform unbinds it and puts it back. PreCreatePlatform is a coroutine that fills the
 * same stacks beforehand.
 */
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>Pool of platform views.</summary>
public sealed class StageMapPlatformPool : Component
{
    /// <summary>
    /// Per template, not in total: three tile counts give 45 views for one type and variant.
    /// </summary>
    private const int cPreCreateCount = 15;

    private readonly StageViewPool<StageMapPlatform> mPool = new();

    /// <summary>Returns null if the platform's template is missing.</summary>
    public StageMapPlatform? CreatePlatform(StageMap pMap, VuzaMapPlatform pVuzaMapPlatform, Transform pParent)
    {
        var view = mPool.Take(pVuzaMapPlatform.aAssetKey, pParent);
        view?.OnCreatePlatform(pMap, pVuzaMapPlatform);
        return view;
    }

    public void DestroyPlatform(StageMapPlatform pStageMapPlatform) =>
        DestroyPlatform(pStageMapPlatform, pStageMapPlatform.aAssetKey!.aAssetPath);

    /// <summary>
    /// The path must be that of the view's template, because a later CreatePlatform for this path
    /// can receive the view.
    /// </summary>
    public void DestroyPlatform(StageMapPlatform pStageMapPlatform, string pAssetPath)
    {
        // Unbinding comes first, so that the simulation's callbacks no longer reach a view that
        // lies in the pool.
        pStageMapPlatform.OnDestroyPlatform();
        mPool.Return(pStageMapPlatform, pAssetPath);
    }

    /// <summary>
    /// Creates views in advance, one template per frame. The ground and moving right conveyors are created on demand.
    /// </summary>
    public IEnumerator PreCreatePlatform(VuzaMap pVuzaMap, Transform pParent)
    {
        var (min, max) = (GameConfig.get.aPlatformTileCountMin, GameConfig.get.aPlatformTileCountMax);
        var staticKeys = pVuzaMap.aMapSpec.aPlatformSpecTable.aSpecs[0].aStaticPlatformAssetKeys;
        for (int variant = 0; variant < staticKeys.GetLength(0); variant++)
            for (var type = VuzaMapPlatformType.Normal; type < VuzaMapPlatformType.Ground; type++)
                for (int tileCount = min; tileCount <= max; tileCount++)
                {
                    // The tile count is itself the array index, not an offset from min.
                    mPool.PreCreate(staticKeys[variant, (int)type, tileCount], cPreCreateCount, pParent);
                    yield return null;
                }

        var movingKeys = pVuzaMap.aMapSpec.aMovingPlatformSpecTable.aSpecs[0].aMovingPlatformAssetKeys;
        for (var type = VuzaMapPlatformType.Normal; type < VuzaMapPlatformType.ConveyerRight; type++)
            for (int tileCount = min; tileCount <= max; tileCount++)
            {
                mPool.PreCreate(movingKeys[(int)type, tileCount], cPreCreateCount, pParent);
                yield return null;
            }
    }
}
