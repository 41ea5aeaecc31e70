using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>A platform on the screen. Between its uses it waits in the pool.</summary>
public abstract class StageMapPlatform : Component
{
    public AssetInfo? vTrapEventSoundAssetInfo;

    /// <summary>Moves the tile "Index" by "Walk" and "Jump".</summary>
    public Animator? blockAnim;

    /// <summary>Shows by "Action" that the trap does something. Platforms without a trap have none.</summary>
    public Animator? EventAnim;

    /// <summary>The length of that animation in seconds.</summary>
    public float eventAnimTime;

    /// <summary>None while the view waits in the pool.</summary>
    public StageMap? aMap { get; private set; }
    public VuzaMapPlatform? aVuzaMapPlatform { get; private set; }

    /// <summary>Its path says where in the pool the view belongs.</summary>
    public AssetKey? aAssetKey { get; private set; }

    /// <summary>What hangs here moves with the platform, and stays when it turns into a spring.</summary>
    public Transform aLinkObjectRoot { get; private set; } = null!;

    private AudioClip? mTrapEventAudioClip;
    private bool mIsSkippedEnteringStep, mIsPlayingTrapEventAnimation;

    protected override void OnCreate() => OnNewPlatform();

    public virtual void OnNewPlatform()
    {
        aLinkObjectRoot = new SceneObject("LinkObjectRoot").Transform;
        aLinkObjectRoot.SetParent(Transform, keepWorld: false);
        foreach (var clip in EventAnim?.Clips ?? [])
            if (clip.Name.Contains("Action"))
                eventAnimTime = clip.Length;
    }

    public virtual void OnCreatePlatform(StageMap pMap, VuzaMapPlatform pVuzaMapPlatform)
    {
        aMap = pMap;
        aVuzaMapPlatform = pVuzaMapPlatform;
        pVuzaMapPlatform.aOnObjectEnterTile = _OnObjectEnterTile;
        pVuzaMapPlatform.aOnObjectJumpTile = _OnObjectJumpTile;
        pVuzaMapPlatform.aOnObjectLandTile = _PlayStep;
        pVuzaMapPlatform.aOnTrapEvent = _OnTrapEvent;
        pVuzaMapPlatform.aOnUpdatePosition = _OnUpdatePosition;
        aAssetKey = pVuzaMapPlatform.aAssetKey;
        if (vTrapEventSoundAssetInfo is { } sound && sound.CheckValid())
            mTrapEventAudioClip = SoundManager.main?.LoadSound(AssetManager.get.CreateAssetKey(sound));
        mIsSkippedEnteringStep = mIsPlayingTrapEventAnimation = false;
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

    /// <summary>Also called when the race stops a moving platform, so that a skill jump can end on it.</summary>
    private void _OnUpdatePosition()
    {
        Transform.Position = CoordXY.ToWorld(new(aVuzaMapPlatform!.aCenterX, aVuzaMapPlatform.aHeightY)) with { Z = aMap!.vPlatformZ };
        if (aVuzaMapPlatform.aIsMoving)
            Run(_Follow());
    }

    private IEnumerator _Follow()
    {
        var glide = new StepInterpolator();
        while (aVuzaMapPlatform is { aIsMoving: true } platform)
        {
            Transform.Position = glide.Interpolate(platform.aMap.aRoom.aSyncTime, Transform.Position with { X = platform.aCenterX * CoordXY.cToWorld });
            yield return null;
        }
    }

    /// <summary>The first report comes with a landing, which has its own.</summary>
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
        if (EventAnim is not null && !(pTrapEvent == VuzaMapPlatformTrapEvent.Reaction && mIsPlayingTrapEventAnimation))
            Run(_PlayTrapEvent(EventAnim, pAccEffect));
    }

    private IEnumerator _PlayTrapEvent(Animator pAnimator, bool pAccEffect)
    {
        mIsPlayingTrapEventAnimation = true;
        if (mTrapEventAudioClip is not null)
            aMap!.vPlatformAudioSource.PlayOneShot(mTrapEventAudioClip);
        pAnimator.SetTrigger("Action");
        yield return null;
        if (pAccEffect)
            _CreateAccEffect(pAnimator.Transform);
        yield return new Wait(eventAnimTime);
        mIsPlayingTrapEventAnimation = false;
    }

    /// <summary>An accessory has overcome the trap.</summary>
    private void _CreateAccEffect(Transform pTrap)
    {
        var manager = aMap!.vStage.vFxManager;
        if (manager.aTrapAccEffectAssetKey is { } key)
            manager.CreateFx(key, pTrap.Position, pTrap)?.Transform.LocalScale = Vector3.One;
    }
}

/// <summary>Stands there to be stood on.</summary>
public sealed class StageMapNormalPlatform : StageMapPlatform;

/// <summary>Lies below the start.</summary>
public sealed class StageMapGroundPlatform : StageMapPlatform;
