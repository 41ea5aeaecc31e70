namespace Climbrace.Toolkit;

/// <summary>Drops its object from a large scale to its resting scale, like a stamp, each time it is shown.</summary>
public sealed class PopOpaqueObject : Component
{
    /// <summary>Fades in during the drop.</summary>
    public CanvasGroup vPopOpaquePanel = null!;

    public Vector3 vPopOpaqueScale = new(3);

    /// <summary>The duration of the drop, in seconds.</summary>
    public float vPopOpaqueDelay = .3f;

    private Vector3 mObjectLocalScale;
    private bool mIsStarted;

    protected override void OnCreate() => this.CheckLinks([vPopOpaquePanel]);

    protected override void OnEnable()
    {
        if (mIsStarted)
            Run(_Fall());
    }

    // Not at creation: the code that instantiates the object may still scale it.
    protected override void OnStart()
    {
        mObjectLocalScale = Transform.LocalScale;
        mIsStarted = true;
        Run(_Fall());
    }

    private IEnumerator _Fall() => Sequence.Animate(vPopOpaqueDelay, pIsRealTime: true, pApply: t =>
    {
        Transform.LocalScale = Vector3.Lerp(mObjectLocalScale * vPopOpaqueScale, mObjectLocalScale, t);
        vPopOpaquePanel.Alpha = t;
    });
}
