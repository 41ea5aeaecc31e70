/*
 * Writes a text and, on request, enlarges a transform at once and lets it shrink back to the scale
 * it had at creation.
 */
namespace Climbrace.Toolkit;

/// <summary>A label that can bounce when its text changes.</summary>
public sealed class NotifyLabel : Component
{
    public Text vLabel = null!;

    /// <summary>The transform that bounces.</summary>
    public Transform vNorityTransform = null!;

    public float vNotifyScale = 1.5f;

    /// <summary>The duration of the bounce, in seconds.</summary>
    public float vNotifyDelay = .2f;

    private Vector3 mNotifyBaseScale;

    protected override void OnCreate()
    {
        this.CheckLinks([vLabel, vNorityTransform]);
        mNotifyBaseScale = vNorityTransform?.LocalScale ?? Vector3.One;
    }

    /// <summary>
    /// A bounce cut short by disabling would otherwise leave the transform enlarged.
    /// </summary>
    protected override void OnDisable() => vNorityTransform?.LocalScale = mNotifyBaseScale;

    public void UpdateLabel(string pText, bool pIsNotify)
    {
        vLabel.Write(pText);
        if (!pIsNotify || !Object.ActiveInHierarchy)
            return;
        // Ends a running bounce first, so that two of them do not write the scale in the same
        // frame.
        Stop(_Bounce);
        Run(_Bounce);
    }

    /// <summary>
    /// Scales from the stored base, not the current scale, so quick repeats do not add up. Halfway,
    /// the default factor is 1.25.
    /// </summary>
    private IEnumerator _Bounce() => Sequence.Animate(vNotifyDelay,
        progress => vNorityTransform.LocalScale = mNotifyBaseScale * float.Lerp(vNotifyScale, 1, progress));
}
