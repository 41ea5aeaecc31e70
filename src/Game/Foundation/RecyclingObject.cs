/*
 * Maps the host's callbacks to three hooks: OnNewObject on creation, OnCreateObject on each
 * switch-on and OnDestroyObject on each switch-off.
 */
namespace Climbrace.Game.Foundation;

/// <summary>A component that begins anew each time its object is switched on.</summary>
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
        // The first switch-on is left to OnStart, or OnCreateObject would run twice for it.
        if (mIsStarted)
            OnCreateObject();
    }

    protected override void OnDisable() => OnDestroyObject();
}
