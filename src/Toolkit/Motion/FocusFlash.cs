namespace Climbrace.Toolkit;

/// <summary>A flash that blinks out and a ring that turns, grows and fades. Deactivates its object afterwards.</summary>
public sealed class FocusFlash : RecyclingObject
{
    public Graphic vFlashSprite = null!;

    /// <summary>The duration of the flash, in seconds.</summary>
    public float vFlashDelay = .25f;

    public Graphic vFocusSprite = null!;

    /// <summary>The duration of the ring's animation, in seconds.</summary>
    public float vFocusDelay = 2;

    public float vFocusSpriteEndRotation = 360;
    public float vFocusSpriteEndScaleFactor = 2;

    /// <summary>Plays each time the object is shown.</summary>
    public bool vIsPopUpAtStart = true;

    private Vector3 mFocusScale;
    private float mFocusAlpha;
    private bool mIsStarted;

    protected override void OnStart()
    {
        this.CheckLinks([vFlashSprite, vFocusSprite]);
        mFocusScale = vFocusSprite.Transform.LocalScale;
        mFocusAlpha = vFocusSprite.Alpha;
        mIsStarted = true;
        base.OnStart();
    }

    protected override void OnCreateObject()
    {
        if (vIsPopUpAtStart)
            PopUp();
    }

    /// <summary>Shows the object and plays the animation from its beginning.</summary>
    public void PopUp()
    {
        Object.Active = true;
        if (!Object.ActiveInHierarchy)
            return;
        Stop(_PopUp);
        Run(_PopUp);
    }

    private IEnumerator _PopUp()
    {
        if (!mIsStarted)
            yield return null;
        float duration = Math.Max(vFlashDelay, vFocusDelay);
        yield return Sequence.Animate(duration, progress => _Show(progress * duration));
        Object.Active = false;
    }

    private void _Show(float pSeconds)
    {
        float flash = pSeconds < vFlashDelay ? pSeconds / vFlashDelay : 1;
        vFlashSprite.Alpha = 1 - flash * flash;

        float focus = pSeconds < vFocusDelay ? pSeconds / vFocusDelay : 1;
        vFocusSprite.Alpha = mFocusAlpha * (1 - focus);
        vFocusSprite.Transform.Euler = new(0, 0, focus * vFocusSpriteEndRotation);
        vFocusSprite.Transform.LocalScale = mFocusScale * float.Lerp(1, vFocusSpriteEndScaleFactor, focus);
    }
}
