/*
 * Gives the owners of tasks their identity and their place in a FrameUpdater. Registration hands
 * out a guid, on which the life of the tasks depends, and a frame slice, in which they run, so it
 * must come before any task is started. A plain object is its own owner, while a component either
 * works for a separate owner or is one itself.
 */
namespace Climbrace.Toolkit;

/// <summary>The base of plain objects that own tasks.</summary>
public abstract class FrameObject : IFrameObject
{
    public uint aGuid { get; private set; }
    public int aUpdateFrameSliceIdx { get; private set; } = -1;
    public int aTaskCount { get; set; }

    /// <summary>The updater that runs the object; null while the object is not registered.</summary>
    public FrameUpdater? aFrameUpdater { get; private set; }

    private FrameUpdater aRegisteredUpdater =>
        aFrameUpdater ?? throw new InvalidOperationException($"{this} is not registered");

    private FrameTaskHandle mOnFrameUpdateTask;

    public void OnCreateObject(FrameUpdater pFrameUpdater)
    {
        aFrameUpdater = pFrameUpdater;
        aGuid = pFrameUpdater.GenerateObjectGuid();
        // Takes the slice with the fewest owners, the first one on a tie: counts of 2, 1, 1 give
        // slice 1 and become 2, 2, 1.
        aUpdateFrameSliceIdx = pFrameUpdater.GenerateFrameSliceIdx();
    }

    public void Destroy() => OnDestroy();

    public virtual void ResetGuid() => aGuid = 0;

    /// <summary>Calls <see cref="OnFrameUpdate"/> once per frame from now on.</summary>
    public void RepeatUpdate()
    {
        // Without this, a second call would leave two tasks running per frame. Before the first
        // call the handle is empty, and cancelling it does nothing.
        StopUpdate();
        mOnFrameUpdateTask = new(aRegisteredUpdater.RepeatTask(this, OnFrameUpdate, FrameUpdateLayer.Layer0));
    }

    public void StopUpdate() => mOnFrameUpdateTask.Cancel();

    public FrameTask ReserveTask(FrameTaskDelegate pTaskDelegate, int pReservationDelay) =>
        aRegisteredUpdater.ReserveTask(this, pTaskDelegate, pReservationDelay);

    protected virtual void OnDestroy()
    {
        aFrameUpdater?.DeleteFrameSliceIdx(aUpdateFrameSliceIdx);
        // With the updater cleared, a second Destroy does not lower the slice's count again.
        aFrameUpdater = null;
        aUpdateFrameSliceIdx = -1;
        // Reservations are not kept in a handle; losing the guid is what ends them.
        aGuid = 0;
        StopUpdate();
    }

    protected virtual void OnFrameUpdate(FrameTask pTask, int pFrameDelta) =>
        Logger.LogWarning($"suspected idle task - {this}");
}

/// <summary>A component that runs one repeat task on behalf of an owner.</summary>
public abstract class FrameUpdateBehaviour : Component
{
    public IFrameObject? aFrameObject { get; private set; }
    public FrameUpdater? aFrameUpdater { get; private set; }

    private FrameTaskHandle mOnFrameUpdateTask;

    public void RepeatUpdate(IFrameObject pFrameObject, FrameUpdater pFrameUpdater, FrameUpdateLayer pFrameUpdateLayer)
    {
        aFrameObject = pFrameObject;
        aFrameUpdater = pFrameUpdater;
        StopUpdate();
        // The task is linked to the given owner, so it runs in that owner's slice and ends with
        // its guid.
        mOnFrameUpdateTask = new(pFrameUpdater.RepeatTask(pFrameObject, OnFrameUpdate, pFrameUpdateLayer));
    }

    public void StopUpdate() => mOnFrameUpdateTask.Cancel();

    protected virtual void OnFrameUpdate(FrameTask pTask, int pFrameDelta)
    {
    }
}

/// <summary>A component that owns its tasks itself.</summary>
public abstract class FrameBehaviour : FrameUpdateBehaviour, IFrameObject
{
    public uint aGuid { get; private set; }
    public int aUpdateFrameSliceIdx { get; private set; }
    public int aTaskCount { get; set; }

    public void GenerateFrameObjectGuid(FrameUpdater pFrameUpdater)
    {
        aGuid = pFrameUpdater.GenerateObjectGuid();
        aUpdateFrameSliceIdx = pFrameUpdater.GenerateFrameSliceIdx();
    }

    public void ResetFrameObjectGuid(FrameUpdater pFrameUpdater)
    {
        // Needs the updater that issued the slice, and one call per registration, because each
        // call lowers the slice's count.
        pFrameUpdater.DeleteFrameSliceIdx(aUpdateFrameSliceIdx);
        aGuid = 0;
    }

    public void RepeatUpdate(FrameUpdater pRepeatUpdater) => RepeatUpdate(this, pRepeatUpdater, FrameUpdateLayer.Layer0);

    public virtual void ResetGuid() => aGuid = 0;
}
