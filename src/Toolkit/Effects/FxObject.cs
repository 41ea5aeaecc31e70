namespace Climbrace.Toolkit;

/// <summary>An effect that ends with its animation and reports its progress through callbacks.</summary>
public sealed class FxObject : Component
{
    public delegate void OnFxEventDelegate(FxObject pFxObject, float pEventValue);
    public delegate void OnFxUpdateDelegate(FxObject pFxObject);
    public delegate void OnFxEndDelegate(FxObject pFxObject);

    /// <summary>Defaults to the clip player on the same object.</summary>
    public ClipPlayer? vAnimation;

    /// <summary>In seconds; 0 never ends. Replaced by the clip's length when the default clip player is used.</summary>
    public float vAnimationLength = 5;

    public SceneObject? vMessageObject;

    /// <summary>A callback only applies to runs that start after it was set.</summary>
    public OnFxEventDelegate? aOnFxEvent { get; set; }
    public OnFxUpdateDelegate? aOnFxUpdate { get; set; }
    public OnFxEndDelegate? aOnFxEnd { get; set; }

    private bool mIsStarted;
    private bool mIsEnded;

    protected override void OnCreate()
    {
        if (vAnimation is null && Object.Get<ClipPlayer>() is { } animation)
            (vAnimation, vAnimationLength) = (animation, animation.Clip.Length);
    }

    protected override void OnStart()
    {
        mIsStarted = true;
        _Begin();
    }

    protected override void OnEnable()
    {
        if (mIsStarted)
            _Begin();
    }

    private void _Begin()
    {
        mIsEnded = false;
        if (aOnFxUpdate is not null)
            Run(_Update());
        if (aOnFxEnd is not null && vAnimationLength > 0)
            Run(_End());
    }

    private IEnumerator _Update()
    {
        while (!mIsEnded)
        {
            aOnFxUpdate?.Invoke(this);
            yield return null;
        }
    }

    private IEnumerator _End()
    {
        yield return new Wait(vAnimationLength);
        mIsEnded = true;
        aOnFxEnd?.Invoke(this);
    }

    /// <summary>Animation event for the effect's clips.</summary>
    public void SetEvent(float pEventValue) => aOnFxEvent?.Invoke(this, pEventValue);
}
