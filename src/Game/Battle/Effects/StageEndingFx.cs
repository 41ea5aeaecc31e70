namespace Climbrace.Game.Battle;

/// <summary>An effect that spawns another one when it ends, unless it is hidden at that time.</summary>
public sealed class StageEndingFx : StageFx
{
    public AssetInfo vEndFxAssetInfo = null!;

    private AssetKey? mEndFxAssetKey;

    public override void OnNewFx(StageFxManager pManager, AssetKey pAssetKey)
    {
        base.OnNewFx(pManager, pAssetKey);
        mEndFxAssetKey = pManager.ValidateFxAssetKey(vEndFxAssetInfo, pPreLoading: false, pIsSubFx: true);
    }

    public override void OnDestroyFx()
    {
        if (Object.ActiveInHierarchy && mEndFxAssetKey is not null)
            aManager.CreateFx(mEndFxAssetKey, aTransform.Position, null)?.Object.Layer = Object.Layer;
    }
}
