namespace Climbrace.Game.Battle;

/// <summary>
/// Evens out what moves in the steps of a room: from frame to frame there is now one step, now two, now none. It is seen between its
/// last two places, at most a step behind, and moves on with the time of the frames.
/// </summary>
internal sealed class StepInterpolator
{
    private const double cToleranceMs = 1; // ms, for what the sums of two clocks differ

    private (double Time, Vector3 Place) mFrom, mTo = (double.MaxValue, default);
    private double mDisplayTime;

    /// <summary>Called once a frame with the time of the room and the place there. The result is where to show it.</summary>
    public Vector3 Interpolate(int pSyncTime, Vector3 pPlace)
    {
        if (pSyncTime != mTo.Time)
            mFrom = mTo;
        mTo = (pSyncTime, pPlace);

        mDisplayTime = Math.Min(mDisplayTime + HostTime.Delta * 1000, pSyncTime);
        if (mDisplayTime < mFrom.Time - cToleranceMs)
            mDisplayTime = pSyncTime; // the room has leapt forward
        return mDisplayTime < pSyncTime ? Vector3.Lerp(mFrom.Place, pPlace, (float)((mDisplayTime - mFrom.Time) / (pSyncTime - mFrom.Time))) : pPlace;
    }
}
