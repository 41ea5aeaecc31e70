/*
 * Turns the host's callbacks into hooks, so that a subclass can set itself up on each activation
 * and clean up on deactivation.
 */
namespace Climbrace.Toolkit;

/// <summary>A component that is initialised again each time its object is activated.</summary>
public abstract class RecyclingObject : Component
{
    private bool mIsStarted;

    protected virtual void OnNewObject() { }
    protected virtual void OnCreateObject() { }
    protected virtual void OnDestroyObject() { }

    protected override void OnCreate() => OnNewObject();

    protected override void OnStart()
    {
        mIsStarted = true;
        OnCreateObject();
    }

    protected override void OnEnable()
    {
        // Skipped until OnStart has run, which makes the first call itself; otherwise the first
        // activation could initialise twice.
        if (mIsStarted)
            OnCreateObject();
    }

    protected override void OnDisable() => OnDestroyObject();
}
