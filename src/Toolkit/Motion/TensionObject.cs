namespace Climbrace.Toolkit;

/// <summary>Follows another object as if on a spring.</summary>
public sealed class TensionObject : Component
{
    public Transform vLinkTransform = null!;

    /// <summary>Offset from the linked transform, in its rotated space.</summary>
    public Vector3 vLinkOffset;

    /// <summary>Fraction of the remaining distance covered per second: at 4, a 0.25 s frame covers all of it.</summary>
    public float vTensionStrength = 4;

    public bool vIsUpdateRotation = true;
    public bool vIsAutoUpdate = true;

    private Vector3 mTensionPosition;
    private Quaternion mTentionRotation;

    protected override void OnEnable()
    {
        this.CheckLinks([vLinkTransform]);
        mTensionPosition = Transform.Position;
        mTentionRotation = Transform.Rotation;
    }

    protected override void OnLateUpdate()
    {
        if (vIsAutoUpdate)
            UpdateTension(HostTime.Delta);
    }

    public void UpdateTension(float pUpdateDelay)
    {
        float t = Math.Clamp(vTensionStrength * pUpdateDelay, 0, 1);
        var target = vLinkTransform.Position + Vector3.Transform(vLinkOffset, vLinkTransform.Rotation);
        Transform.Position = mTensionPosition = Vector3.Lerp(mTensionPosition, target, t);
        if (vIsUpdateRotation)
            Transform.Rotation = mTentionRotation = Quaternion.Lerp(mTentionRotation, vLinkTransform.Rotation, t);
    }

    /// <summary>A routine for the owner to run when <see cref="vIsAutoUpdate"/> is off.</summary>
    public IEnumerator _UpdateTension()
    {
        while (true)
        {
            UpdateTension(HostTime.Delta);
            yield return null;
        }
    }
}
