using Climbrace.Game.Foundation;
using Climbrace.Game.Presentation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Makes the short effects of a race and keeps them for the next use.</summary>
public sealed class StageFxManager : Component
{
    public Stage vStage = null!;

    /// <summary>Parents of effects that no climber carries, and of those that are made ahead.</summary>
    public Transform vGlobalFxRoot = null!, vPreLoadingFxRoot = null!;

    protected override void OnCreate() => this.CheckLinks([vStage, vGlobalFxRoot, vPreLoadingFxRoot]);

    /// <summary>The key of an effect. Preloading also makes one ahead.</summary>
    public AssetKey? ValidateFxAssetKey(AssetInfo pAssetInfo, bool pPreLoading, bool pIsSubFx = false) => AssetManager.get.CreateAssetKey(pAssetInfo);

    public AssetKey ValidateFxAssetKey(AssetKey pAssetKey, bool pPreLoading, bool pIsSubFx = false) => pAssetKey;

    /// <summary>An effect at the climber's place for its kind. The number chooses among his numbered places.</summary>
    public StageFx? CreatePlayerFx(AssetKey pAssetKey, StagePlayer pPlayer, int pFxLinkPointIdx) => null;

    public StageFx? CreateFx(AssetKey pAssetKey, Vector3 pPosition, Transform? pParentTransform) => null;
}
