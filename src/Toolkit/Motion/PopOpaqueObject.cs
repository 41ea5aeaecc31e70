namespace Climbrace.Toolkit;

/// <summary>
/// Drops its object from a large scale to the scale that it was created with, like a stamp, each time it is shown.
/// </summary>
public sealed class PopOpaqueObject : Component
{
    /// <summary>Fades in during the drop.</summary>
    public CanvasGroup vPopOpaquePanel = null!;

    public Vector3 vPopOpaqueScale = new(3);

    /// <summary>The duration of the drop, in seconds.</summary>
    public float vPopOpaqueDelay = .3f;

    private Vector3 mObjectLocalScale;

    protected override void OnCreate()
    {
        this.CheckLinks([vPopOpaquePanel]);
        mObjectLocalScale = Transform.LocalScale;
    }

    protected override void OnEnable() => Run(_Fall());

    private IEnumerator _Fall() => Sequence.Animate(vPopOpaqueDelay, pIsRealTime: true, pApply: t =>
    {
        Transform.LocalScale = Vector3.Lerp(mObjectLocalScale * vPopOpaqueScale, mObjectLocalScale, t);
        vPopOpaquePanel.Alpha = t;
    });
}
