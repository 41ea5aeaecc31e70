namespace Climbrace.Toolkit;

/// <summary>Enlarges its object at once and eases it back, to draw the eye. Runs while the game is paused.</summary>
public sealed class NotifyObject : RecyclingObject
{
    /// <summary>The added size, as a fraction of the resting scale.</summary>
    public Vector3 vNotifyScale = new(.2f);

    /// <summary>The time in which the object returns to its size, in seconds.</summary>
    public float vNotifyDelay = .2f;

    /// <summary>Bounces each time the object is shown.</summary>
    public bool vIsNotifyAtStart = true;

    private Vector3 mObjectLocalScale;

    protected override void OnStart()
    {
        mObjectLocalScale = Transform.LocalScale;
        base.OnStart();
    }

    protected override void OnCreateObject()
    {
        if (vIsNotifyAtStart)
            Notify();
    }

    public void Notify()
    {
        if (!Object.ActiveInHierarchy)
            return;
        Stop(_Bounce);
        Run(_Bounce);
    }

    private IEnumerator _Bounce()
    {
        yield return null;
        for (float timer = HostTime.Delta; timer < vNotifyDelay; timer += HostTime.UnscaledDelta)
        {
            float progress = timer / vNotifyDelay;
            Transform.LocalScale = mObjectLocalScale * (Vector3.One + vNotifyScale * (1 - progress * progress));
            yield return null;
        }
        Transform.LocalScale = mObjectLocalScale;
    }
}
