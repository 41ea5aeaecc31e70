namespace Climbrace.Game.Battle;

/// <summary>
/// Smooths a position that changes in simulation steps, of which a frame may have zero, one or two. Interpolates
/// between the last two positions by frame time, at most one step behind.
/// </summary>
internal sealed class StepInterpolator
{
    private const double cToleranceMs = 1; // rounding difference between the frame clock and the simulation

    private (double Time, Vector3 Position) mFrom;
    private (double Time, Vector3 Position) mTo = (double.MaxValue, default);
    private double mDisplayTime;

    /// <summary>
    /// Returns the position to display. Call once per frame with the room's time and the simulated position.
    /// </summary>
    public Vector3 Interpolate(int pSyncTime, Vector3 pPosition)
    {
        if (pSyncTime != mTo.Time)
            mFrom = mTo;
        mTo = (pSyncTime, pPosition);

        mDisplayTime = Math.Min(mDisplayTime + HostTime.Delta * 1000, pSyncTime);
        if (mDisplayTime < mFrom.Time - cToleranceMs)
            mDisplayTime = pSyncTime; // the room skipped ahead
        return mDisplayTime < pSyncTime
            ? Vector3.Lerp(mFrom.Position, pPosition, (float)((mDisplayTime - mFrom.Time) / (pSyncTime - mFrom.Time)))
            : pPosition;
    }
}
