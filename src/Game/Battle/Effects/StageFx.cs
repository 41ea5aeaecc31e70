using Climbrace.Game.App;
using Climbrace.Game.Economy;

namespace Climbrace.Game.Battle;

/// <summary>The root of every effect template: where the effect is placed and how long it lives.</summary>
public class StageFx : Component
{
    /// <summary>The place at a climber where an effect appears.</summary>
    public enum PlayerLinkType { Center, CenterStack, Head, Foots, LinkPoint, Trail, None, Chest }

    /// <summary>What is seen. Made once, then kept with the effect.</summary>
    public SceneObject vVfxPrefab = null!;

    /// <summary>Seconds; 0 lasts until its owner ends it.</summary>
    public float vDurationTime = 1;

    /// <summary>How far the picture is moved towards the camera.</summary>
    public float vCameraOffset;

    public bool vIsFacingCamera, vIsRotationLock;
    public PlayerLinkType vPlayerLinkType;

    /// <summary>It goes where its place goes.</summary>
    public bool vIsPlayerParent = true;

    /// <summary>Shown also to players who want no effects.</summary>
    public bool vIsEffectOffForbidden;

    /// <summary>Effects that always come with this one.</summary>
    public AssetInfo[] vSubFxAssetInfos = [];

    public StageFxManager aManager { get; private set; } = null!;

    /// <summary>Its path names the pool.</summary>
    public AssetKey aAssetKey { get; private set; } = null!;

    public Transform aTransform => Transform;
    public Transform aVfxTransform { get; private set; } = null!;
    public AssetKey?[] aSubFxAssetKeys { get; private set; } = [];
    public LinkedListNode<StageFx> aUpdateNode { get; }

    /// <summary>Seconds since it was placed.</summary>
    public float aLifeTime { get; set; }

    /// <summary>It waits for its next use.</summary>
    public bool aIsPooled { get; set; }

    /// <summary>Its time passes: it is shown, or would be if the player wanted effects.</summary>
    public bool aIsRunning => Object.Active || mIsSuppressed;

    private bool mIsSuppressed;
    private TileAnimationParticle? mTileAnimationParticle;
    private AccEffectFx? mAccEffectFx;

    public StageFx() => aUpdateNode = new(this);

    protected override void OnCreate() => this.CheckLinks([vVfxPrefab]);

    /// <summary>Called when it was just made.</summary>
    public virtual void OnNewFx(StageFxManager pManager, AssetKey pAssetKey)
    {
        (aManager, aAssetKey) = (pManager, pAssetKey);
        aVfxTransform = Scenes.Instantiate(vVfxPrefab, aTransform).Transform;
        aVfxTransform.LocalPosition = default;
        aSubFxAssetKeys = Array.ConvertAll(vSubFxAssetInfos, info =>
            info.CheckValid() ? pManager.ValidateFxAssetKey(info, pPreLoading: false, pIsSubFx: true) : null);
    }

    /// <summary>Called at each use, before it is shown. Its size is that of its template, however its place is stretched.</summary>
    public virtual void OnCreateFx(Vector3 pPosition, Transform pParentTransform)
    {
        aTransform.SetParent(pParentTransform, keepWorld: false);
        aTransform.Place(pParentTransform.ToLocal(pPosition), Quaternion.Identity, Vector3.One / pParentTransform.Scale);
        aLifeTime = 0;
    }

    /// <summary>Called at the end of each use.</summary>
    public virtual void OnDestroyFx()
    {
    }

    public void Show(bool pIsShow)
    {
        mIsSuppressed = pIsShow && !vIsEffectOffForbidden && !GameManager.main.aIsEffectOn;
        bool isShown = pIsShow && !mIsSuppressed;
        if (Object.Active != isShown)
            Object.Active = isShown;
    }

    /// <summary>Back to its pool.</summary>
    public void Destroy() => aManager.DestroyFx(this);

    /// <summary>Chooses the tile of the effect's number.</summary>
    public virtual void UpdateTile(int pTileIdx) => _Find(ref mTileAnimationParticle)?.UpdateTile(pTileIdx);

    public virtual void UpdateOtherTile(int pParticleSystemIndex, int pTileIdx) =>
        _Find(ref mTileAnimationParticle)?.UpdateOtherTile(pParticleSystemIndex, pTileIdx);

    /// <summary>Shows which accessory works.</summary>
    public void UpdateEffectFx(VuzaAccSpec pAccSpec) => _Find(ref mAccEffectFx)?.UpdateFx(pAccSpec);

    private T? _Find<T>(ref T? pPart) where T : Component
    {
        pPart ??= aVfxTransform.Object.InChildren<T>(includeInactive: true);
        if (pPart is null)
            Logger.LogError($"can't find {typeof(T).Name} - {Object.Name}");
        return pPart;
    }
}
