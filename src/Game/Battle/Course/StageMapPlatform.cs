using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>The pooled view of a platform.</summary>
public abstract class StageMapPlatform : Component
{
    // In the trap's space: the effect is behind a block and in front of a hole.
    private const float cAccEffectDepth = .4f;

    public AssetInfo? vTrapEventSoundAssetInfo;

    /// <summary>Animates the tile "Index" on the triggers "Walk" and "Jump".</summary>
    public Animator? blockAnim;

    /// <summary>Animates the trap on the trigger "Action"; null without a trap.</summary>
    public Animator? EventAnim;

    /// <summary>Length of the trap animation, in seconds.</summary>
    public float eventAnimTime;

    /// <summary>The course view that shows the platform; null while the platform is in the pool.</summary>
    public StageMap? aMap { get; private set; }
    public VuzaMapPlatform? aVuzaMapPlatform { get; private set; }

    /// <summary>The key of the view's template. Its path selects the pool that the view returns to.</summary>
    public AssetKey? aAssetKey { get; private set; }

    /// <summary>Parent for objects that move with the platform and survive its change into a spring.</summary>
    public Transform aLinkObjectRoot { get; private set; } = null!;

    // Created once, because a platform scrolls into view several times a second.
    private readonly Action<int> mOnEnterTile;
    private readonly Action<int> mOnJumpTile;
    private readonly Action<int> mOnLandTile;
    private readonly Action<VuzaMapPlatformTrapEvent, bool> mOnTrapEvent;
    private readonly Action mOnUpdatePosition;

    private AudioClip? mTrapEventAudioClip;
    private bool mIsSkippedEnteringStep;
    private double mTrapEventEndTime;

    protected StageMapPlatform()
    {
        mOnEnterTile = _OnObjectEnterTile;
        mOnJumpTile = _OnObjectJumpTile;
        mOnLandTile = _PlayStep;
        mOnTrapEvent = _OnTrapEvent;
        mOnUpdatePosition = _OnUpdatePosition;
    }

    protected override void OnCreate() => OnNewPlatform();

    public virtual void OnNewPlatform()
    {
        aLinkObjectRoot = new SceneObject("LinkObjectRoot").Transform;
        aLinkObjectRoot.SetParent(Transform, keepWorld: false);
        foreach (var clip in EventAnim?.Clips ?? [])
            if (clip.Name.Contains("Action"))
                eventAnimTime = clip.Length;
        if (vTrapEventSoundAssetInfo is { } sound && sound.CheckValid())
            mTrapEventAudioClip = SoundManager.main?.LoadSound(AssetManager.get.CreateAssetKey(sound));
    }

    public virtual void OnCreatePlatform(StageMap pMap, VuzaMapPlatform pVuzaMapPlatform)
    {
        aMap = pMap;
        aVuzaMapPlatform = pVuzaMapPlatform;
        pVuzaMapPlatform.aOnObjectEnterTile = mOnEnterTile;
        pVuzaMapPlatform.aOnObjectJumpTile = mOnJumpTile;
        pVuzaMapPlatform.aOnObjectLandTile = mOnLandTile;
        pVuzaMapPlatform.aOnTrapEvent = mOnTrapEvent;
        pVuzaMapPlatform.aOnUpdatePosition = mOnUpdatePosition;
        aAssetKey = pVuzaMapPlatform.aAssetKey;
        mIsSkippedEnteringStep = false;
        mTrapEventEndTime = 0;
        _OnUpdatePosition();
    }

    public virtual void OnDestroyPlatform()
    {
        if (aVuzaMapPlatform is { } platform)
        {
            platform.aOnObjectEnterTile = platform.aOnObjectJumpTile = platform.aOnObjectLandTile = null;
            platform.aOnTrapEvent = null;
            platform.aOnUpdatePosition = null;
        }
        aMap = null;
        aVuzaMapPlatform = null;
    }

    /// <summary>Also called when the simulation stops a moving platform for a skill jump to land on.</summary>
    private void _OnUpdatePosition()
    {
        Transform.Position =
            CoordXY.ToWorld(new(aVuzaMapPlatform!.aCenterX, aVuzaMapPlatform.aHeightY)) with { Z = aMap!.vPlatformZ };
        if (aVuzaMapPlatform.aIsMoving)
            Run(_Follow());
    }

    private IEnumerator _Follow()
    {
        var interpolator = new StepInterpolator();
        while (aVuzaMapPlatform is { aIsMoving: true } platform)
        {
            Transform.Position = interpolator.Interpolate(
                platform.aMap.aRoom.aSyncTime, Transform.Position with { X = platform.aCenterX * CoordXY.cToWorld });
            yield return null;
        }
    }

    /// <summary>Skips the first notification: it comes with the landing, which already animates the tile.</summary>
    private void _OnObjectEnterTile(int pTileIdx)
    {
        if (mIsSkippedEnteringStep)
            _PlayStep(pTileIdx);
        mIsSkippedEnteringStep = true;
    }

    private void _OnObjectJumpTile(int pTileIdx)
    {
        mIsSkippedEnteringStep = false;
        _PlayTile(pTileIdx, "Jump");
    }

    private void _PlayStep(int pTileIdx) => _PlayTile(pTileIdx, "Walk");

    private void _PlayTile(int pTileIdx, string pTrigger)
    {
        if (pTileIdx < 0 || pTileIdx >= aVuzaMapPlatform!.aTileCount)
        {
            Logger.LogError($"pTileIdx={pTileIdx}");
            return;
        }
        blockAnim?.SetInt("Index", pTileIdx);
        blockAnim?.SetTrigger(pTrigger);
    }

    private void _OnTrapEvent(VuzaMapPlatformTrapEvent pTrapEvent, bool pAccEffect)
    {
        bool isPlaying = HostTime.Now < mTrapEventEndTime;
        if (EventAnim is null || pTrapEvent == VuzaMapPlatformTrapEvent.Reaction && isPlaying)
            return;
        mTrapEventEndTime = HostTime.Now + eventAnimTime;
        if (mTrapEventAudioClip is not null)
            aMap!.vPlatformAudioSource.PlayOneShot(mTrapEventAudioClip);
        EventAnim.SetTrigger("Action");
        if (pAccEffect)
            Run(_CreateAccEffect(EventAnim.Transform));
    }

    /// <summary>Shows that an accessory has neutralised the trap.</summary>
    private IEnumerator _CreateAccEffect(Transform pTrap)
    {
        yield return null;
        var manager = aMap!.vStage.vFxManager;
        if (manager.aTrapAccEffectAssetKey is not { } key || manager.CreateFx(key, pTrap.Position, pTrap) is not { } fx)
            yield break;
        fx.Transform.LocalScale = Vector3.One;
        if (aVuzaMapPlatform!.aTrapType == VuzaMapPlatformTrapType.Block)
            fx.Transform.LocalPosition = new(0, 0, cAccEffectDepth);
        else if (aVuzaMapPlatform.aTrapType == VuzaMapPlatformTrapType.Hole)
            fx.Transform.LocalPosition = new(0, 0, -cAccEffectDepth);
    }
}

public sealed class StageMapNormalPlatform : StageMapPlatform;

/// <summary>The ground at the start of the course.</summary>
public sealed class StageMapGroundPlatform : StageMapPlatform;
