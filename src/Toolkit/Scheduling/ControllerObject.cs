using System.Runtime.CompilerServices;

namespace Climbrace.Toolkit;

/// <summary>Gets a new guid whenever it is enabled, so that disabling it breaks the links to it.</summary>
public class ControllerObject : Component, IGuidObject
{
    private static readonly Global<StrongBox<uint>> sGuidGenerator = new(() => new());

    public uint aGuid { get; private set; }

    private bool mIsStarted;

    public virtual void ResetGuid() => aGuid = 0;

    /// <summary>For an owner that updates its controllers itself; false means that this one has finished.</summary>
    public virtual bool OnUpdateController() => true;

    protected virtual void OnNewController()
    {
    }

    protected virtual void OnStartController() => aGuid = ++sGuidGenerator.Value.Value;

    protected virtual void OnStopController() => aGuid = 0;

    protected sealed override void OnCreate() => OnNewController();

    protected sealed override void OnStart()
    {
        mIsStarted = true;
        OnStartController();
    }

    protected sealed override void OnEnable()
    {
        if (mIsStarted)
            OnStartController();
    }

    protected sealed override void OnDisable()
    {
        if (mIsStarted)
            OnStopController();
    }
}
