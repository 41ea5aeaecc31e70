namespace Climbrace.Game.Battle;

// Effects that are attached to the player or spawned at its position.
public sealed partial class StagePlayer
{
    /// <summary>
    /// Players share the effect pools, and a later preload reuses pooled instances, so each preloads enough for both.
    /// </summary>
    public const int cPlayersPerPool = 2;

    // A passive skill can fire again before its last effect has ended.
    private const int cSkillFxOverlap = 2;

    // Instances of each effect that a full preload creates.
    private const int cPreloadCount = 5;

    private const float cAccEffectInterval = .5f;

    // Anchors for effects.
    public Transform vCenterFxRoot = null!;
    public Transform vCenterStackFxRoot = null!;
    public Transform vHeadFxRoot = null!;
    public Transform vFootsFxRoot = null!;
    public Transform vTrailFxRoot = null!;
    public Transform vChestFxRoot = null!;

    /// <summary>One anchor for each tap that a touch skill can take.</summary>
    public Transform[] vLinkPointRoots = [];

    public AssetInfo vJumpBoostAssetInfo = _Fx("JumpBoost");
    public AssetInfo vJumpBoostAlarmAssetInfo = _Fx("JumpBoostAlarm");
    public AssetInfo vComboCountAssetInfo = _Fx("ComboCount");
    public AssetInfo vComboBoostAssetInfo = _Fx("ComboBoost");
    public AssetInfo vGetComboAssetInfo = _Fx("GetCombo");
    public AssetInfo vGetComboBoostAssetInfo = _Fx("GetComboBoost");
    public AssetInfo vGetBarrierAssetInfo = _Fx("GetBarrier");
    public AssetInfo vGetJumpBoostAssetInfo = _Fx("GetJumpBoost");
    public AssetInfo vGetSpringAssetInfo = _Fx("GetSpring");
    public AssetInfo vItemGetAssetInfo = _Fx("ItemGet");
    public AssetInfo vJumpDustAssetInfo = _Fx("JumpDust");
    public AssetInfo vBoostJumpEffectAssetInfo = _Fx("BoostJumpEffect");
    public AssetInfo vJumpMudAssetInfo = _Fx("JumpMud");
    public AssetInfo vMoveDustAssetInfo = _Fx("MoveDust");
    public AssetInfo vMoveMudAssetInfo = _Fx("MoveMud");
    public AssetInfo vBarrierAssetInfo = _Fx("Barrier");
    public AssetInfo vBarrierAlarmAssetInfo = _Fx("BarrierAlarm");
    public AssetInfo vAccComboUpAssetInfo = _Fx("Equip_ComboSelectCount");
    public AssetInfo vAccComboBarrierAssetInfo = _Fx("Equip_ComboShield");
    public AssetInfo vAccJumpDistanceAssetInfo = _Fx("Equip_HighSelectCount");
    public AssetInfo vAccJumpSpeedPercentAssetInfo = _Fx("Equip_JumpUp");
    public AssetInfo vAccSupportAssetInfo = _Fx("Equip_Support");

    /// <summary>Effects started by animation events, each at the node with the same index.</summary>
    public AssetInfo[] vEventFxAssetInfos = [];
    public Transform[] vEventFxNodes = [];

    /// <summary>Hidden while a combo skill plays.</summary>
    public SceneObject[] hideVfxOnSkillPlay = [];

    public bool aIsShowCharacter { get; private set; } = true;

    /// <summary>Stays false after the character was hidden, until it next falls.</summary>
    public bool aIsShowBuffEffect { get; private set; } = true;

    private AssetKey? mJumpBoostAssetKey;
    private AssetKey? mJumpBoostAlarmAssetKey;
    private AssetKey? mComboCountAssetKey;
    private AssetKey? mComboBoostAssetKey;
    private AssetKey? mGetComboAssetKey;
    private AssetKey? mGetComboBoostAssetKey;
    private AssetKey? mGetBarrierAssetKey;
    private AssetKey? mGetJumpBoostAssetKey;
    private AssetKey? mGetSpringAssetKey;
    private AssetKey? mItemGetAssetKey;
    private AssetKey? mJumpDustAssetKey;
    private AssetKey? mBoostJumpEffectAssetKey;
    private AssetKey? mJumpMudAssetKey;
    private AssetKey? mMoveDustAssetKey;
    private AssetKey? mMoveMudAssetKey;
    private AssetKey? mBarrierAssetKey;
    private AssetKey? mBarrierAlarmAssetKey;
    private AssetKey? mAccComboUpAssetKey;
    private AssetKey? mAccComboBarrierAssetKey;
    private AssetKey? mAccJumpDistanceAssetKey;
    private AssetKey? mAccJumpSpeedPercentAssetKey;
    private AssetKey? mAccSupportAssetKey;
    private AssetKey?[] mEventFxAssetKeys = [];

    private StageFx? mJumpBoostFx;
    private StageFx? mJumpBoostAlarmFx;
    private StageFx? mComboBoostFx;
    private StageFx? mBarrierFx;
    private StageFx? mBarrierAlarmFx;
    private StageFx?[] mLinkPointFxs = [];

    private readonly Queue<StageFx> mAccEffectQueue = [];
    private float mAccEffectIntervalTimer;

    private static AssetInfo _Fx(string pName) => new("Fxs/Fx_" + pName, "Prefabs0");

    /// <summary>Fills the effect pools before the race, so that nothing is instantiated during it.</summary>
    public void PreCreatePrefabs(bool pFullPreload)
    {
        if (pFullPreload)
            _CreateTomb();
        for (int i = pFullPreload ? cPreloadCount : 1; i > 0; i--)
            _PreloadFxs();
        for (int i = pFullPreload ? cPreloadCount : 0; i > 0; i--)
            _Preload(vMoveDustAssetInfo); // footstep dust overlaps more than any other effect
        PreloadSkill(aVuzaPlayer.aCharacterSpec.aSuperSpringJumpSkillSpec);
        PreloadSkill(aVuzaPlayer.aCharacterSpec.aBarrierJumpSkillSpec);
    }

    /// <summary>Preloads a skill's effects. Combo skills are preloaded by their views.</summary>
    public void PreloadSkill(VuzaSkillSpec? pSkillSpec)
    {
        for (int i = 0; i < cPlayersPerPool * cSkillFxOverlap; i++)
        {
            if (pSkillSpec?.aCastingFxAssetKey is { } casting)
                aStage.vFxManager.ValidateFxAssetKey(casting, pPreLoading: true);
            if (pSkillSpec?.aActivationFxAssetKey is { } activation)
                aStage.vFxManager.ValidateFxAssetKey(activation, pPreLoading: true);
        }
    }

    private void _PreloadFxs()
    {
        mJumpBoostAssetKey = _Preload(vJumpBoostAssetInfo);
        mJumpBoostAlarmAssetKey = _Preload(vJumpBoostAlarmAssetInfo);
        mComboCountAssetKey = _Preload(vComboCountAssetInfo);
        mComboBoostAssetKey = _Preload(vComboBoostAssetInfo);
        mGetComboAssetKey = _Preload(vGetComboAssetInfo);
        mGetComboBoostAssetKey = _Preload(vGetComboBoostAssetInfo);
        mGetBarrierAssetKey = _Preload(vGetBarrierAssetInfo);
        mGetJumpBoostAssetKey = _Preload(vGetJumpBoostAssetInfo);
        mGetSpringAssetKey = _Preload(vGetSpringAssetInfo);
        mItemGetAssetKey = _Preload(vItemGetAssetInfo);
        mJumpDustAssetKey = _Preload(vJumpDustAssetInfo);
        mBoostJumpEffectAssetKey = _Preload(vBoostJumpEffectAssetInfo);
        mJumpMudAssetKey = _Preload(vJumpMudAssetInfo);
        mMoveDustAssetKey = _Preload(vMoveDustAssetInfo);
        mMoveMudAssetKey = _Preload(vMoveMudAssetInfo);
        mBarrierAssetKey = _Preload(vBarrierAssetInfo);
        mBarrierAlarmAssetKey = _Preload(vBarrierAlarmAssetInfo);
        mAccComboUpAssetKey = _Preload(vAccComboUpAssetInfo);
        mAccComboBarrierAssetKey = _Preload(vAccComboBarrierAssetInfo);
        mAccJumpDistanceAssetKey = _Preload(vAccJumpDistanceAssetInfo);
        mAccJumpSpeedPercentAssetKey = _Preload(vAccJumpSpeedPercentAssetInfo);
        mAccSupportAssetKey = _Preload(vAccSupportAssetInfo);
        mEventFxAssetKeys = Array.ConvertAll(vEventFxAssetInfos, info => info.CheckValid() ? _Preload(info) : null);
    }

    private AssetKey? _Preload(AssetInfo pAssetInfo) =>
        aStage.vFxManager.ValidateFxAssetKey(pAssetInfo, pPreLoading: true);

    /// <summary>Plays an effect that ends by itself.</summary>
    private StageFx? _PlayFx(AssetKey? pAssetKey) =>
        pAssetKey is null ? null : aStage.vFxManager.CreatePlayerFx(pAssetKey, this, 0);

    /// <summary>Replaces the lasting effect in a slot. A null key clears the slot.</summary>
    public void SetDurationFx(ref StageFx? pFx, AssetKey? pAssetKey, int pFxLinkPointIdx)
    {
        pFx?.Destroy();
        pFx = pAssetKey is null ? null : aStage.vFxManager.CreatePlayerFx(pAssetKey, this, pFxLinkPointIdx);
        if (pFx is not { vDurationTime: > 0 })
            return;
        Logger.LogError($"duration time is not zero - {pFx}");
        // A timed effect returns to the pool by itself; keeping it would later destroy its next use.
        pFx = null;
    }

    public void SetLinkPointFx(int pLinkPointIdx, AssetKey pAssetKey) =>
        SetDurationFx(ref mLinkPointFxs[pLinkPointIdx], pAssetKey, pLinkPointIdx);

    public void ResetLinkPointFxs()
    {
        for (int i = 0; i < mLinkPointFxs.Length; i++)
            SetDurationFx(ref mLinkPointFxs[i], null, i);
    }

    private void _ClearFxs()
    {
        SetDurationFx(ref mJumpBoostFx, null, 0);
        SetDurationFx(ref mJumpBoostAlarmFx, null, 0);
        SetDurationFx(ref mComboBoostFx, null, 0);
        SetDurationFx(ref mBarrierFx, null, 0);
        SetDurationFx(ref mBarrierAlarmFx, null, 0);
        ResetLinkPointFxs();
    }

    public void ShowCharacter(bool pIsShow)
    {
        aIsShowCharacter = pIsShow;
        foreach (var renderer in vCharacterRenderers)
            if (renderer.Enabled != pIsShow)
                renderer.Enabled = pIsShow;
        ShowBuffEffect(aIsShowBuffEffect && pIsShow);
    }

    public void ShowBuffEffect(bool pIsShow)
    {
        aIsShowBuffEffect = pIsShow;
        bool isShown = pIsShow && aIsShowCharacter;
        mJumpBoostFx?.Show(isShown);
        mComboBoostFx?.Show(isShown);
        mBarrierFx?.Show(isShown);
    }

    /// <summary>Shows queued accessory effects one at a time, so that each can be read.</summary>
    private void _UpdateAccEffectQueue()
    {
        if (mAccEffectIntervalTimer > 0)
        {
            mAccEffectIntervalTimer -= HostTime.Delta;
            return;
        }
        if (!mAccEffectQueue.TryDequeue(out var fx))
            return;
        fx.Show(true);
        mAccEffectIntervalTimer = cAccEffectInterval;
    }
}
