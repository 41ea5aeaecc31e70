using Climbrace.Game.App;
using Climbrace.Game.Economy;

namespace Climbrace.Game.Battle;

/// <summary>The root of every effect template: defines the effect's anchor and lifetime.</summary>
public class StageFx : Component
{
    /// <summary>The anchor on the player at which an effect appears.</summary>
    public enum PlayerLinkType { Center, CenterStack, Head, Foots, LinkPoint, Trail, None, Chest }

    /// <summary>The visuals, instantiated once and pooled with the effect.</summary>
    public SceneObject vVfxPrefab = null!;

    /// <summary>In seconds; 0 lasts until the owner destroys the effect.</summary>
    public float vDurationTime = 1;

    /// <summary>Distance by which the visuals are moved towards the camera.</summary>
    public float vCameraOffset;

    public bool vIsFacingCamera;
    public bool vIsRotationLock;
    public PlayerLinkType vPlayerLinkType;

    /// <summary>Whether the effect follows its anchor.</summary>
    public bool vIsPlayerParent = true;

    /// <summary>Whether the effect is shown even with the effects option off.</summary>
    public bool vIsEffectOffForbidden;

    /// <summary>Effects that are always spawned together with this one.</summary>
    public AssetInfo[] vSubFxAssetInfos = [];

    public StageFxManager aManager { get; private set; } = null!;

    /// <summary>The key of the effect's template. Its path selects the pool that the effect returns to.</summary>
    public AssetKey aAssetKey { get; private set; } = null!;

    public Transform aTransform => Transform;
    public Transform aVfxTransform { get; private set; } = null!;
    public AssetKey?[] aSubFxAssetKeys { get; private set; } = [];
    public LinkedListNode<StageFx> aUpdateNode { get; }

    /// <summary>Seconds since the effect was spawned.</summary>
    public float aLifeTime { get; set; }

    public bool aIsPooled { get; set; }

    /// <summary>Whether the lifetime advances: the effect is shown, or only hidden by the effects option.</summary>
    public bool aIsRunning => Object.Active || mIsSuppressed;

    private bool mIsSuppressed;
    private TileAnimationParticle? mTileAnimationParticle;
    private AccEffectFx? mAccEffectFx;

    public StageFx() => aUpdateNode = new(this);

    protected override void OnCreate() => this.CheckLinks([vVfxPrefab]);

    /// <summary>Called once, after instantiation.</summary>
    public virtual void OnNewFx(StageFxManager pManager, AssetKey pAssetKey)
    {
        aManager = pManager;
        aAssetKey = pAssetKey;
        aVfxTransform = Scenes.Instantiate(vVfxPrefab, aTransform).Transform;
        aVfxTransform.LocalPosition = default;
        aSubFxAssetKeys = Array.ConvertAll(vSubFxAssetInfos, info =>
            info.CheckValid() ? pManager.ValidateFxAssetKey(info, pPreLoading: false, pIsSubFx: true) : null);
    }

    /// <summary>Called on each use, before the effect is shown. Cancels the parent's scale.</summary>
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

    /// <summary>Returns the effect to its pool.</summary>
    public void Destroy() => aManager.DestroyFx(this);

    /// <summary>Selects the tile of the effect's main number.</summary>
    public virtual void UpdateTile(int pTileIdx) => _Find(ref mTileAnimationParticle)?.UpdateTile(pTileIdx);

    public virtual void UpdateOtherTile(int pParticleSystemIndex, int pTileIdx) =>
        _Find(ref mTileAnimationParticle)?.UpdateOtherTile(pParticleSystemIndex, pTileIdx);

    /// <summary>Shows the icon of the accessory that took effect.</summary>
    public void UpdateEffectFx(VuzaAccSpec pAccSpec) => _Find(ref mAccEffectFx)?.UpdateFx(pAccSpec);

    private T? _Find<T>(ref T? pPart) where T : Component
    {
        pPart ??= aVfxTransform.Object.InChildren<T>(includeInactive: true);
        if (pPart is null)
            Logger.LogError($"can't find {typeof(T).Name} - {Object.Name}");
        return pPart;
    }
}
