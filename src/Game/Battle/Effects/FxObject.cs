namespace Climbrace.Game.Battle;

/// <summary>An effect that ends with its animation and tells its maker how it goes.</summary>
public sealed class FxObject : Component
{
    public delegate void OnFxEventDelegate(FxObject pFxObject, float pEventValue);
    public delegate void OnFxUpdateDelegate(FxObject pFxObject);
    public delegate void OnFxEndDelegate(FxObject pFxObject);

    /// <summary>Taken from the own object when the template names none.</summary>
    public ClipPlayer? vAnimation;

    /// <summary>In seconds; that of the animation when it is taken from the own object. 0 never ends.</summary>
    public float vAnimationLength = 5;

    public SceneObject? vMessageObject;

    /// <summary>Callbacks hear the runs that begin after they were set.</summary>
    public OnFxEventDelegate? aOnFxEvent { get; set; }
    public OnFxUpdateDelegate? aOnFxUpdate { get; set; }
    public OnFxEndDelegate? aOnFxEnd { get; set; }

    private bool mIsStarted, mIsEnded;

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

    /// <summary>For clips of the effect's template.</summary>
    public void SetEvent(float pEventValue) => aOnFxEvent?.Invoke(this, pEventValue);
}
