namespace Climbrace.Game.Battle;

/// <summary>Counts a skill's taps and marks each one. The count resets whenever the panel is shown.</summary>
public sealed class StageTouchInput : Component, IPressable
{
    public SceneObject vTouchPromptObject = null!;

    /// <summary>One marker per tap, used in order.</summary>
    public Transform[] vTouchEffectRoots = [];

    /// <summary>Shown when the tap limit is reached.</summary>
    public SceneObject vMaxTouchObject = null!;

    public AudioSource vTouchAudioSource = null!;

    /// <summary>The number of taps that count, set from the skill before the panel is shown.</summary>
    public int vMaxInputCount = 10;

    public int aTouchCount { get; set; }

    private AudioClip? mTouchAudioClip;

    protected override void OnCreate() => this.CheckLinks([vTouchPromptObject, vMaxTouchObject, vTouchAudioSource]);

    protected override void OnEnable()
    {
        vTouchPromptObject.Active = true;
        foreach (var marker in vTouchEffectRoots)
            marker.Object.Active = false;
        vMaxTouchObject.Active = false;
        mTouchAudioClip = SoundManager.main?.LoadSound(GameConfig.get.aTouchSoundAssetKey);
        aTouchCount = 0;
    }

    public void OnPointerDown(Pointer pPointer)
    {
        if (pPointer.TryIntersect(Transform, out var point))
            Touch(point);
    }

    /// <summary>Registers a tap at a point in the panel's local space.</summary>
    public void Touch(Vector2 pPoint)
    {
        if (aTouchCount >= vMaxInputCount || aTouchCount >= vTouchEffectRoots.Length)
            return;

        var marker = vTouchEffectRoots[aTouchCount];
        marker.Object.Active = true;
        marker.LocalPosition = new(pPoint, 0);
        if (mTouchAudioClip is not null)
            vTouchAudioSource.PlayOneShot(mTouchAudioClip);

        if (++aTouchCount < vMaxInputCount)
            return;
        vTouchPromptObject.Active = false;
        vMaxTouchObject.Active = true;
    }
}
