namespace Climbrace.Game.Presentation;

/// <summary>Scales its object up with an overshoot each time it is shown.</summary>
public sealed class PopUpObject : Component
{
    public Vector3 vMinScale = new(.05f);
    public Vector3 vPopUpScale = new(.4f);

    /// <summary>The duration of the growth, in seconds.</summary>
    public float vPopUpDelay = .3f;

    /// <summary>The pause between repetitions, in seconds.</summary>
    public float vLoopDelay = 1;

    public bool vIsPopUpOnEnable = true;
    public bool vIsLoop;

    private Vector3 mObjectLocalScale;
    private bool mIsStarted;

    protected override void OnEnable()
    {
        if (mIsStarted && vIsPopUpOnEnable)
            PopUp();
    }

    // Not at creation: the code that instantiates the object may still scale it.
    protected override void OnStart()
    {
        _TakeRestingScale();
        if (vIsPopUpOnEnable)
            PopUp();
    }

    public void PopUp()
    {
        _TakeRestingScale();
        Stop(_PopUp);
        Run(_PopUp);
    }

    private void _TakeRestingScale()
    {
        if (!mIsStarted)
            mObjectLocalScale = Transform.LocalScale;
        mIsStarted = true;
    }

    private IEnumerator _PopUp()
    {
        Transform.LocalScale = vMinScale;
        yield return null;
        while (true)
        {
            for (float timer = 0; timer < vPopUpDelay; timer += HostTime.UnscaledDelta)
            {
                float progress = timer / vPopUpDelay;
                float centered = 2 * progress - 1;
                var factor = new Vector3(progress) + vPopUpScale * (1 - centered * centered);
                Transform.LocalScale = Vector3.Max(mObjectLocalScale * factor, vMinScale);
                yield return null;
            }
            Transform.LocalScale = mObjectLocalScale;
            if (!vIsLoop)
                yield break;
            yield return new Wait(vLoopDelay);
        }
    }
}
