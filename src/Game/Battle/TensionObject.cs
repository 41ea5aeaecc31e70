namespace Climbrace.Game.Battle;

/// <summary>Follows another object as if on a spring.</summary>
public sealed class TensionObject : Component
{
    public Transform vLinkTransform = null!;

    /// <summary>From the anchor, turned with it.</summary>
    public Vector3 vLinkOffset;

    /// <summary>The part of the way that it makes in a second; 4 arrives at once in a frame of a quarter of a second.</summary>
    public float vTensionStrength = 4;

    public bool vIsUpdateRotation = true, vIsAutoUpdate = true;

    private Vector3 mTensionPosition;
    private Quaternion mTentionRotation;

    protected override void OnEnable()
    {
        this.CheckLinks([vLinkTransform]);
        (mTensionPosition, mTentionRotation) = (Transform.Position, Transform.Rotation);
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

    /// <summary>To be run by somebody else when the object does not follow by itself.</summary>
    public IEnumerator _UpdateTension()
    {
        while (true)
        {
            UpdateTension(HostTime.Delta);
            yield return null;
        }
    }
}
