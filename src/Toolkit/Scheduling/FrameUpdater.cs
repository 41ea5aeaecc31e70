namespace Climbrace.Toolkit;

/// <summary>
/// Runs tasks at a fixed logical frame rate. Each frame is cut into slices and the owners are spread evenly over them,
/// so that a frame's work can be spread over several drawn frames. All times are in ms.
/// </summary>
public sealed class FrameUpdater
{
    public delegate void OnFrameChangeDelegate(int pFrameIdx);

    public delegate void OnFrameSliceChangeDelegate(int pFrameIdx, int pFrameSliceIdx, int pFrameDelta);

    public int aFrameDelta { get; }
    public int aFrameSliceCount { get; }

    /// <summary>The longest delay that one trip around the timing wheel covers.</summary>
    public int aTaskFrameRange { get; }

    public float aFramePerSecond => 1000f / aFrameDelta;
    public bool aIsStopped { get; private set; }

    /// <summary>The number of completed frames.</summary>
    public int aFrameIdx { get; private set; }

    public int aElapsedTime => aFrameIdx * aFrameDelta;
    public OnFrameChangeDelegate? aOnFrameChangeDelegate { get; set; }
    public OnFrameSliceChangeDelegate? aOnFrameSliceChangeDelegate { get; set; }

    /// <summary>The repeat tasks of each slice, in the order in which they joined.</summary>
    public IReadOnlyList<IReadOnlyCollection<FrameTask>> aRepeatTaskList => mRepeatTaskLists;

    public FrameUpdaterStatistics aStatistics { get; } = new();

    private readonly int[] mFrameSlotItemCounts;
    private readonly LinkedList<FrameTask>[] mRepeatTaskLists;
    private readonly Queue<FrameTask> mRepeatTaskAddQueue = [];
    private readonly Queue<FrameTask> mFrameTaskPoolingQueue = [];

    // The timing wheel, indexed by frame modulo its length, then by slice.
    private readonly Queue<FrameTask>[][] mReservationTaskSlots;

    private uint mObjectGuidGenerator;
    private uint mTaskGuidGenerator;
    private bool mIsRequestStopUpdate;
    private int mFrameTimer;
    private int mFrameSliceIdx;

    // A callback may call Reset. The running pass notices by this count and ends.
    private int mResetCount;

    public FrameUpdater(int pFrameDelta, int pFrameSliceCount, int pTaskFrameRange)
    {
        aFrameDelta = pFrameDelta;
        aFrameSliceCount = pFrameSliceCount;
        aTaskFrameRange = pTaskFrameRange;
        mFrameSlotItemCounts = new int[pFrameSliceCount];
        mRepeatTaskLists = _ForEachSlice<LinkedList<FrameTask>>();
        int wheelLength = 1 + _ToFrames(pTaskFrameRange);
        mReservationTaskSlots = [.. Enumerable.Range(0, wheelLength).Select(_ => _ForEachSlice<Queue<FrameTask>>())];
    }

    public uint GenerateObjectGuid() => ++mObjectGuidGenerator;

    /// <summary>Counts one more object on the slice with the fewest, and returns that slice.</summary>
    public int GenerateFrameSliceIdx()
    {
        int slice = Array.IndexOf(mFrameSlotItemCounts, mFrameSlotItemCounts.Min());
        mFrameSlotItemCounts[slice]++;
        return slice;
    }

    public void DeleteFrameSliceIdx(int pFrameSliceIdx) => mFrameSlotItemCounts[pFrameSliceIdx]--;

    /// <summary>Runs the callback once per frame, from the next slice pass on.</summary>
    public FrameTask RepeatTask(IFrameObject pFrameObject, FrameTaskDelegate pDelegate, FrameUpdateLayer pFrameUpdateLayer)
    {
        var task = _TakeTask();
        task.InitRepeat(pFrameObject, pDelegate);
        mRepeatTaskAddQueue.Enqueue(task);
        return task;
    }

    /// <summary>Runs the callback once after the delay, rounded up to frames, and never in the current frame.</summary>
    public FrameTask ReserveTask(IFrameObject pFrameObject, FrameTaskDelegate pDelegate, int pReservationDelay)
    {
        var task = _TakeTask();
        task.InitReservation(pFrameObject, pDelegate, pReservationDelay);
        _AddReservationTask(task, pFrameObject.aUpdateFrameSliceIdx);
        return task;
    }

    /// <summary>Runs as many slices as the elapsed time pays for. No new frame starts at the frame limit.</summary>
    public void UpdateFrameDelta(int pFrameDelta, int pFrameIdxUpdateLimit)
    {
        int sliceDelta = aFrameDelta / aFrameSliceCount;
        mFrameTimer += pFrameDelta;
        while (!aIsStopped && (mFrameSliceIdx > 0 || aFrameIdx < pFrameIdxUpdateLimit))
        {
            if (mFrameTimer < sliceDelta || !_UpdateFrameSlice(mFrameSliceIdx))
                return;
            mFrameTimer -= sliceDelta;
            if (++mFrameSliceIdx < aFrameSliceCount)
                continue;

            mFrameSliceIdx = 0;
            aIsStopped = mIsRequestStopUpdate;
            if (!aIsStopped)
                _UpdateFrameIdx();
        }
        mFrameTimer = 0;
    }

    /// <summary>Runs one whole frame.</summary>
    public void UpdateFrame()
    {
        aIsStopped = mIsRequestStopUpdate;
        if (aIsStopped)
            return;
        for (int slice = 0; slice < aFrameSliceCount; slice++)
            if (!_UpdateFrameSlice(slice))
                return;
        _UpdateFrameIdx();
    }

    /// <summary>A stop takes effect after the current frame; resuming takes effect at once.</summary>
    public void StopUpdate(bool pIsStopUpdate)
    {
        mIsRequestStopUpdate = pIsStopUpdate;
        aIsStopped &= pIsStopUpdate;
    }

    /// <summary>Forgets all tasks, counters and callbacks. Logs an error for each live scheduled task.</summary>
    public void Reset()
    {
        _ResetCounters();
        while (mRepeatTaskAddQueue.TryDequeue(out var task))
            _Recycle(task);
        for (int slice = 0; slice < aFrameSliceCount; slice++)
        {
            foreach (var task in mRepeatTaskLists[slice])
                _Abandon(task, "lRepeatTask");
            mRepeatTaskLists[slice].Clear();
            foreach (var position in mReservationTaskSlots)
                while (position[slice].TryDequeue(out var task))
                    _Abandon(task, "lFrameTask");
        }
        aOnFrameChangeDelegate = null;
        aOnFrameSliceChangeDelegate = null;
    }

    private void _ResetCounters()
    {
        mResetCount++;
        mObjectGuidGenerator = 0;
        mTaskGuidGenerator = 0;
        mFrameTimer = 0;
        mFrameSliceIdx = 0;
        aFrameIdx = 0;
        StopUpdate(false);
        Array.Clear(mFrameSlotItemCounts);
        aStatistics.Reset();
    }

    /// <summary>Returns false if a callback has reset the scheduler.</summary>
    private bool _UpdateFrameSlice(int pFrameSliceIdx)
    {
        int resetCount = mResetCount;
        while (mRepeatTaskAddQueue.TryDequeue(out var task))
            if (task.mObjectLink.Get() is { } owner)
                mRepeatTaskLists[owner.aUpdateFrameSliceIdx].AddLast(task.mUpdateNode);

        for (var node = mRepeatTaskLists[pFrameSliceIdx].First; node is not null && resetCount == mResetCount;)
        {
            var task = node.Value;
            node = node.Next;
            _RunRepeatTask(task);
        }

        var dueTasks = mReservationTaskSlots[aFrameIdx % mReservationTaskSlots.Length][pFrameSliceIdx];
        while (resetCount == mResetCount && dueTasks.TryDequeue(out var task))
            _RunReservationTask(task, pFrameSliceIdx);

        if (resetCount == mResetCount)
            aOnFrameSliceChangeDelegate?.Invoke(aFrameIdx, pFrameSliceIdx, aFrameDelta);
        return resetCount == mResetCount;
    }

    private void _RunRepeatTask(FrameTask pTask)
    {
        if (pTask.mObjectLink.Get() is null)
        {
            pTask.mUpdateNode.List!.Remove(pTask.mUpdateNode);
            _Recycle(pTask);
            return;
        }

        pTask.mTaskDelegate(pTask, aFrameDelta);
        aStatistics.IncrementRepeatTaskUpdateCount();
    }

    private void _RunReservationTask(FrameTask pTask, int pFrameSliceIdx)
    {
        if (pTask.mObjectLink.Get() is { } owner)
        {
            owner.aTaskCount--;
            if (pTask.mReservationDelay > 0)
            {
                _AddReservationTask(pTask, pFrameSliceIdx);
                return;
            }

            pTask.mTaskDelegate(pTask, 0);
            aStatistics.IncrementReservationTaskUpdateCount();
        }
        _Recycle(pTask);
    }

    private void _AddReservationTask(FrameTask pTask, int pFrameSliceIdx)
    {
        int hop = Math.Min(pTask.mReservationDelay, aTaskFrameRange);
        pTask.mReservationDelay -= hop;
        int frame = aFrameIdx + Math.Max(1, _ToFrames(hop));
        mReservationTaskSlots[frame % mReservationTaskSlots.Length][pFrameSliceIdx].Enqueue(pTask);
    }

    private void _UpdateFrameIdx()
    {
        aFrameIdx++;
        aOnFrameChangeDelegate?.Invoke(aFrameIdx);
    }

    private FrameTask _TakeTask()
    {
        var task = mFrameTaskPoolingQueue.TryDequeue(out var spare) ? spare : new();
        task.aGuid = ++mTaskGuidGenerator;
        return task;
    }

    private void _Abandon(FrameTask pTask, string pKind)
    {
        if (pTask.mObjectLink.Get() is { } owner)
            Logger.LogError($"{pKind}.mObjectLink.Get()={owner}");
        _Recycle(pTask);
    }

    private void _Recycle(FrameTask pTask)
    {
        pTask.Cancel();
        mFrameTaskPoolingQueue.Enqueue(pTask);
    }

    private int _ToFrames(int pTime) => (pTime + aFrameDelta - 1) / aFrameDelta;

    private T[] _ForEachSlice<T>() where T : new() => [.. Enumerable.Range(0, aFrameSliceCount).Select(_ => new T())];
}
