namespace Climbrace.Game.Presentation;

/// <summary>
/// Scales its object up with an overshoot, to the scale that it was created with, each time it is shown.
/// </summary>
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

    protected override void OnCreate() => mObjectLocalScale = Transform.LocalScale;

    // Not in OnStart: the object would already have been drawn at its full size.
    protected override void OnEnable()
    {
        if (vIsPopUpOnEnable)
            PopUp();
    }

    public void PopUp()
    {
        Stop(_PopUp);
        Run(_PopUp);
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
