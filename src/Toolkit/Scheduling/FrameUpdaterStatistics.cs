/*
 * Keeps per-update task counts in a ring of 100 reused entries, so that recording allocates
 * nothing after construction. UpdateHistroy opens an entry by advancing the id and clearing the
 * slot which that id maps to. The Increment methods then add to this open entry until the next
 * UpdateHistroy closes it. The two Log methods leave the open entry out, because its counts may
 * still grow.
 */
namespace Climbrace.Toolkit;

/// <summary>Counts the tasks that ran, in a ring of entries. The scheduler's owner begins each entry.</summary>
public sealed class FrameUpdaterStatistics
{
    public sealed class UpdateInfo
    {
        public int mUpdateId;
        public int mItemUpdateCount;
        public int mRepeatTaskUpdateCount;
        public int mReservationTaskUpdateCount;

        public void Reset(int pUpdateId)
        {
            // The slot still holds the counts of an update 100 ids earlier, so the id and all
            // three counts must be replaced together.
            mUpdateId = pUpdateId;
            mItemUpdateCount = 0;
            mRepeatTaskUpdateCount = 0;
            mReservationTaskUpdateCount = 0;
        }

        public override string ToString() => $"UpdateInfo[{mUpdateId}](ItemUpdateCount:{mItemUpdateCount} "
            + $"RepeatTaskUpdateCount:{mRepeatTaskUpdateCount}, ReservationTaskUpdateCount:{mReservationTaskUpdateCount})";
    }

    public const int cHistoryLength = 100;

    public UpdateInfo[] aUpdateInfoHistory { get; } =
        [.. Enumerable.Range(0, cHistoryLength).Select(_ => new UpdateInfo())];

    /// <summary>The ring index of the newest entry, which is still open.</summary>
    public int aHistoryIdx => mLastUpdateId % cHistoryLength;

    private UpdateInfo aNewest => aUpdateInfoHistory[aHistoryIdx];

    private int mLastUpdateId;

    public void Reset()
    {
        // The id must be set first, since aNewest is computed from it. Older slots keep their
        // contents, but LogHistory reads no id below 0 and so ignores them.
        mLastUpdateId = 0;
        aNewest.Reset(0);
    }

    /// <summary>Begins a new entry of the history.</summary>
    public void UpdateHistroy()
    {
        mLastUpdateId++;
        aNewest.Reset(mLastUpdateId);
    }

    public void IncrementItemUpdateCount() => aNewest.mItemUpdateCount++;
    public void IncrementRepeatTaskUpdateCount() => aNewest.mRepeatTaskUpdateCount++;
    public void IncrementReservationTaskUpdateCount() => aNewest.mReservationTaskUpdateCount++;

    /// <summary>Logs the closed entries, oldest first, and their average, minimum and maximum.</summary>
    public void LogHistory()
    {
        // One slot belongs to the open entry, so at most 99 closed ones remain. With a last id of
        // 250 the range is 151 to 249; with 0 it is empty.
        int first = Math.Max(0, mLastUpdateId - (cHistoryLength - 1));
        var entries = Enumerable.Range(first, mLastUpdateId - first)
            .Select(id => aUpdateInfoHistory[id % cHistoryLength]).ToList();
        if (entries.Count == 0)
        {
            Logger.Log("no UpdateInfo");
            return;
        }

        entries.ForEach(entry => Logger.Log(entry));
        Logger.Log($"average ItemUpdateCount:{Summarise(entry => entry.mItemUpdateCount)} "
            + $"RepeatTaskUpdateCount:{Summarise(entry => entry.mRepeatTaskUpdateCount)} "
            + $"ReservationTaskUpdateCount:{Summarise(entry => entry.mReservationTaskUpdateCount)}");

        string Summarise(Func<UpdateInfo, int> count) =>
            $"{entries.Average(count):F1}[{entries.Min(count)}-{entries.Max(count)}]";
    }

    /// <summary>Logs the newest closed entry.</summary>
    public void LogLastHistory() => Logger.Log(aUpdateInfoHistory[(aHistoryIdx + cHistoryLength - 1) % cHistoryLength]);
}
