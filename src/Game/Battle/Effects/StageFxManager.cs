/*
 * Takes effects from one stack per asset path and returns them there after use. CreateFx and
 * CreatePlayerFx get an instance from _AllocateFx, place and show it in _CreateFx, then do the
 * same for its sub-effects. The late update ages timed effects, aligns visuals with the camera and
 * sends expired effects to DestroyFx. Preloading takes the same path with mIsPreLoading set, so
 * the instances stay hidden until UpdateDelta pools them.
 */
namespace Climbrace.Game.Battle;

/// <summary>
/// Spawns and pools the race's effects. An effect can be destroyed together with its parent; the pool skips those when
/// it allocates.
/// </summary>
public sealed class StageFxManager : Component
{
    private const string cDisabledForOpponentTag = "isOppDisable";

    private static readonly AssetInfo cTrapAccEffectAssetInfo = new("Fxs/Fx_BlockRectShine", "Prefabs0");

    public Stage vStage = null!;

    // Parents of unattached effects and of preloaded ones.
    public Transform vGlobalFxRoot = null!;
    public Transform vPreLoadingFxRoot = null!;

    /// <summary>Frames until preloaded effects move to their pools.</summary>
    public int vPreLoadingFrameCount = 3;

    public StageView aView { get; private set; } = null!;

    /// <summary>The effect on a trap that an accessory neutralises.</summary>
    public AssetKey? aTrapAccEffectAssetKey { get; private set; }

    /// <summary>
    /// Keyed by the template's asset path. A popped instance belongs to its user until DestroyFx
    /// pushes it back.
    /// </summary>
    private readonly Dictionary<string, Stack<StageFx>> mPoolingStackDictionary = [];
    private readonly LinkedList<StageFx> mUpdateList = [];
    private readonly List<StageFx> mPreLoadingFxList = [];
    private int mPreLoadingFrameIdx;
    private bool mIsPreLoading;

    protected override void OnCreate()
    {
        this.CheckLinks([vStage, vGlobalFxRoot, vPreLoadingFxRoot]);
        // Must precede the preloading below, because _CreateFx reads the camera from aView.
        aView = vStage.vView;
        aTrapAccEffectAssetKey = ValidateFxAssetKey(cTrapAccEffectAssetInfo, pPreLoading: true);
    }

    /// <summary>Returns an effect's key. Preloading also instantiates the effect and its sub-effects.</summary>
    public AssetKey? ValidateFxAssetKey(AssetInfo pAssetInfo, bool pPreLoading, bool pIsSubFx = false) =>
        AssetManager.get.CreateAssetKey(pAssetInfo) is { } key ? ValidateFxAssetKey(key, pPreLoading, pIsSubFx) : null;

    public AssetKey ValidateFxAssetKey(AssetKey pAssetKey, bool pPreLoading, bool pIsSubFx = false)
    {
        // Only the outer call sets and clears the flag. OnNewFx resolves sub-effects in the middle
        // of that call, and these nested calls inherit the flag and ignore pPreLoading.
        if (!pIsSubFx)
            mIsPreLoading = pPreLoading;
        if (mIsPreLoading)
            CreateFx(pAssetKey, vPreLoadingFxRoot.Position, vGlobalFxRoot);
        if (!pIsSubFx)
            mIsPreLoading = false;
        return pAssetKey;
    }

    /// <summary>
    /// Spawns an effect at a world position, following the parent if its template says so. Returns null if the template
    /// is missing.
    /// </summary>
    public StageFx? CreateFx(AssetKey pAssetKey, Vector3 pPosition, Transform? pParentTransform)
    {
        if (_AllocateFx(pAssetKey) is not { } fx)
            return null;
        _CreateFx(fx, pPosition, pParentTransform);
        // The recursion needs templates whose sub-effects form no cycle. The caller gets just the
        // main effect, and destroying that one does not destroy the others.
        foreach (var key in fx.aSubFxAssetKeys)
            if (key is not null)
                CreateFx(key, pPosition, pParentTransform);
        return fx;
    }

    /// <summary>Spawns an effect at its anchor on the player. The index selects the link point.</summary>
    public StageFx? CreatePlayerFx(AssetKey pAssetKey, StagePlayer pPlayer, int pFxLinkPointIdx)
    {
        if (_AllocateFx(pAssetKey) is not { } fx)
            return null;
        _SetVfxLayer(fx, pPlayer);
        // None has no anchor: the effect then appears at the player's own position under the
        // global root and does not follow. The index is read for LinkPoint alone and must be valid
        // there.
        var anchor = fx.vPlayerLinkType switch
        {
            StageFx.PlayerLinkType.Center => pPlayer.vCenterFxRoot,
            StageFx.PlayerLinkType.CenterStack => pPlayer.vCenterStackFxRoot,
            StageFx.PlayerLinkType.Head => pPlayer.vHeadFxRoot,
            StageFx.PlayerLinkType.Foots => pPlayer.vFootsFxRoot,
            StageFx.PlayerLinkType.LinkPoint => pPlayer.vLinkPointRoots[pFxLinkPointIdx],
            StageFx.PlayerLinkType.Trail => pPlayer.vTrailFxRoot,
            StageFx.PlayerLinkType.Chest => pPlayer.vChestFxRoot,
            _ => null,
        };
        _CreateFx(fx, (anchor ?? pPlayer.Transform).Position, anchor);
        foreach (var key in fx.aSubFxAssetKeys)
            if (key is not null)
                CreatePlayerFx(key, pPlayer, pFxLinkPointIdx);
        return fx;
    }

    private StageFx? _AllocateFx(AssetKey pAssetKey)
    {
        // DestroyFx leaves an effect under its last parent, so a pooled one may have died with
        // that parent since. Dead entries are dropped until a live one turns up or the stack is
        // empty.
        if (mPoolingStackDictionary.TryGetValue(pAssetKey.aAssetPath, out var pool))
            while (pool.TryPop(out var pooled))
                if (pooled.Alive() is not null)
                {
                    pooled.aIsPooled = false;
                    return pooled;
                }

        var fx = AssetManager.get.InstantiateComponentObject<StageFx>(pAssetKey);
        fx?.OnNewFx(this, pAssetKey);
        fx?.Show(false);
        return fx;
    }

    /// <summary>Activates the effect last, so that its particles start at the new position.</summary>
    private void _CreateFx(StageFx pFx, Vector3 pPosition, Transform? pParentTransform)
    {
        pFx.OnCreateFx(pPosition, pFx.vIsPlayerParent ? pParentTransform ?? vGlobalFxRoot : vGlobalFxRoot);
        _FollowCamera(pFx);
        if (pFx.vDurationTime > 0 || pFx.vCameraOffset != 0 || pFx.vIsFacingCamera || pFx.vIsRotationLock)
            mUpdateList.AddLast(pFx.aUpdateNode);
        if (mIsPreLoading)
            mPreLoadingFxList.Add(pFx);
        else
            pFx.Show(true);
    }

    private static void _SetVfxLayer(StageFx pFx, StagePlayer pPlayer)
    {
        pFx.Object.Layer = pPlayer.vCharacterRenderers[0].Object.Layer;
        _ShowDetails(pFx.aVfxTransform, pPlayer.aIsControlPlayer);
    }

    private static void _ShowDetails(Transform pTransform, bool pIsShow)
    {
        // Sets the state both ways, since a pooled instance may have served another player before.
        if (pTransform.Object.Tag == cDisabledForOpponentTag)
            pTransform.Object.Active = pIsShow;
        for (int i = 0; i < pTransform.ChildCount; i++)
            _ShowDetails(pTransform.Child(i), pIsShow);
    }

    /// <summary>
    /// Returns an effect to its pool. Ignores one that is already pooled or was destroyed with its parent.
    /// </summary>
    public void DestroyFx(StageFx pFx)
    {
        if (pFx.aManager != this)
        {
            Logger.LogError($"invalid fx - {Object.Name}");
            return;
        }
        if (pFx.aIsPooled)
            return;
        // A destroyed effect must leave the update list too, although it is not pooled afterwards.
        if (pFx.aUpdateNode.List is not null)
            mUpdateList.Remove(pFx.aUpdateNode);
        if (pFx.IsDestroyed)
            return;

        if (!mPoolingStackDictionary.TryGetValue(pFx.aAssetKey.aAssetPath, out var pool))
            mPoolingStackDictionary[pFx.aAssetKey.aAssetPath] = pool = [];
        pool.Push(pFx);
        pFx.aIsPooled = true;
        // Runs while the effect is still shown, because StageEndingFx spawns its end effect only
        // if its object is active. The effect already counts as pooled, so a nested DestroyFx on
        // it returns at once.
        pFx.OnDestroyFx();
        pFx.Show(false);
    }

    protected override void OnLateUpdate() => UpdateDelta(HostTime.Delta);

    public void UpdateDelta(float pDelta)
    {
        for (var node = mUpdateList.First; node is not null;)
        {
            var fx = node.Value;
            // Read before DestroyFx can unlink the node, which would clear its Next.
            node = node.Next;
            // Hidden preloaded effects are not running, so they do not expire by time before the
            // count below ends.
            if (fx.vDurationTime > 0 && fx.aIsRunning)
                fx.aLifeTime += pDelta;
            if (fx.IsDestroyed || fx.aVfxTransform.Object.IsDestroyed
                || fx.vDurationTime > 0 && fx.aLifeTime > fx.vDurationTime)
                DestroyFx(fx);
            else
                _FollowCamera(fx);
        }

        // The counter moves only while preloaded effects wait. With a count of 3, it reads 0, 1
        // and 2 and returns; the fourth update pools them.
        if (mPreLoadingFxList.Count == 0 || mPreLoadingFrameIdx++ < vPreLoadingFrameCount)
            return;
        foreach (var fx in mPreLoadingFxList)
            DestroyFx(fx);
        mPreLoadingFxList.Clear();
    }

    private void _FollowCamera(StageFx pFx)
    {
        var camera = aView.aCameraTransform;
        if (pFx.vIsFacingCamera)
            pFx.aVfxTransform.Rotation = camera.Rotation;
        else if (pFx.vIsRotationLock)
            pFx.aVfxTransform.Rotation = Quaternion.Identity;
        // Starts from the effect's root, not from the visuals' current position, so the shift does
        // not add up over frames. With an unrotated camera and an offset of 2, the visuals' Z is
        // the root's minus 2.
        if (pFx.vCameraOffset != 0)
            pFx.aVfxTransform.Position =
                pFx.aTransform.Position - Vector3.Transform(Vector3.UnitZ, camera.Rotation) * pFx.vCameraOffset;
    }
}
