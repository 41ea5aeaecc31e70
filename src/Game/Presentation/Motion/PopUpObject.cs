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
            yield return Sequence.Animate(vPopUpDelay, pIsRealTime: true, pApply: t =>
            {
                float centered = 2 * t - 1;
                var factor = new Vector3(t) + vPopUpScale * (1 - centered * centered);
                Transform.LocalScale = Vector3.Max(mObjectLocalScale * factor, vMinScale);
            });
            Transform.LocalScale = mObjectLocalScale;
            if (!vIsLoop)
                yield break;
            yield return new Wait(vLoopDelay);
        }
    }
}
