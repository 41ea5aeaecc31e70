namespace Climbrace.Toolkit;

/// <param name="pExtraFrameDelta">The frame length in ms for a repeat task; 0 for a reservation.</param>
public delegate void FrameTaskDelegate(FrameTask pTask, int pExtraFrameDelta);

/// <summary>The scheduler does not order tasks by layer.</summary>
public enum FrameUpdateLayer { Layer0, Layer1 }

/// <summary>The owner of tasks. They die with its guid.</summary>
public interface IFrameObject : IGuidObject
{
    int aUpdateFrameSliceIdx { get; }

    /// <summary>Raised for each new task, lowered each time a reservation leaves the timing wheel.</summary>
    int aTaskCount { get; set; }
}

/// <summary>A scheduled callback. Tasks are pooled: after it has run or died, it may belong to another owner.</summary>
public sealed class FrameTask
{
    internal readonly GuidLink<IFrameObject> mObjectLink = new();
    internal readonly LinkedListNode<FrameTask> mUpdateNode;
    internal FrameTaskDelegate mTaskDelegate = null!;

    /// <summary>The part of the delay, in ms, that is left after the current hop on the wheel.</summary>
    internal int mReservationDelay;

    internal FrameTask() => mUpdateNode = new(this);

    /// <summary>Changes each time the task is handed out.</summary>
    public uint aGuid { get; internal set; }

    /// <summary>Counts the hand-outs. Unlike the guid, it does not start again when the scheduler is reset.</summary>
    internal int aUseCount { get; private set; }

    public void Cancel() => mObjectLink.Reset();

    internal void InitRepeat(IFrameObject pFrameObject, FrameTaskDelegate pDelegate)
    {
        aUseCount++;
        mObjectLink.Set(pFrameObject);
        mTaskDelegate = pDelegate;
        pFrameObject.aTaskCount++;
    }

    internal void InitReservation(IFrameObject pFrameObject, FrameTaskDelegate pDelegate, int pReservationDelay)
    {
        InitRepeat(pFrameObject, pDelegate);
        mReservationDelay = pReservationDelay;
    }
}

/// <summary>Remembers a task without ever cancelling it for a later owner.</summary>
internal readonly struct FrameTaskHandle(FrameTask pTask)
{
    private readonly int mUseCount = pTask.aUseCount;

    public void Cancel()
    {
        if (pTask?.aUseCount == mUseCount)
            pTask.Cancel();
    }
}
