namespace Climbrace.Rules.Sim;

/// <summary>
/// Slow motion for the moment in which a climber shoots past his rival. It follows the wall clock and is no part of the race:
/// nothing that decides over heights may read it.
/// </summary>
public sealed partial class VuzaPlayer
{
    public enum SlowState { None, Slow, Snap }

    public const int cNormalMilliTimeScale = 1000;

    public SlowState aPassingSlowState { get; private set; }

    /// <summary>How fast game time should run for him, in thousandths.</summary>
    public int aPassingSlowMilliTimeScale { get; private set; } = cNormalMilliTimeScale;

    /// <summary>With the scale, and in the snap the lower of the two players.</summary>
    public Action<SlowState, int, VuzaPlayer?>? aOnChangeTimeScaleDelegate { get; set; }

    // Whether this rise has been looked at, and whether the rival was in the picture then.
    private bool mIsPassingSlowCheckStarted;
    private bool mIsVisibleStarting;

    private VuzaPlayer? mTempLowerPlayer;
    private long mPassingSnapTicks;
    private int mLastDistance;

    private void _ResetPassingSlow()
    {
        mIsPassingSlowCheckStarted = false;
        mPassingSnapTicks = 0;
        (aPassingSlowState, aPassingSlowMilliTimeScale) = (SlowState.None, cNormalMilliTimeScale);
    }

    /// <summary>Once a frame: slow while he comes near his rival from below, slowest in passing, then at once normal again.</summary>
    public void UpdatePassingSlow(VuzaPlayer? pRival, int pVisibleRange, int pCheckRange, int pSnapInRange, float pSnapDuration)
    {
        if (pRival is null)
            (aPassingSlowState, aPassingSlowMilliTimeScale) = (SlowState.None, cNormalMilliTimeScale);
        else if (aPassingSlowState == SlowState.None)
            _CheckPassingSlow(pRival, pVisibleRange, pCheckRange);
        else if (aVuzaObject.aVelocityY > 0)
            _UpdatePassing(pRival, pSnapInRange, pSnapDuration);
    }

    private void _CheckPassingSlow(VuzaPlayer pRival, int pVisibleRange, int pCheckRange)
    {
        int rivalHeight = pRival.aMaxJumpHeight;
        if (!aIsInComboSkill || pRival.aIsInComboSkill || aMaxJumpHeight >= rivalHeight)
            return;

        int velocityY = aVuzaObject.aVelocityY;
        if (velocityY <= 0)
        {
            mIsPassingSlowCheckStarted = false;
            return;
        }
        if (!mIsPassingSlowCheckStarted)
        {
            mIsPassingSlowCheckStarted = true;
            mIsVisibleStarting = aVuzaObject.aCoordY >= rivalHeight - pVisibleRange;
        }

        int relativeVelocity = velocityY - Math.Max(pRival.aVuzaObject.aVelocityY, 0);
        if (mIsVisibleStarting || rivalHeight - aMaxJumpHeight > pCheckRange
            || relativeVelocity <= aCharacterSpec.aPassingSlowStartVelocity || aVuzaObject.aJumpUpExpectationY < rivalHeight + pCheckRange)
            return;

        long scale = aCharacterSpec.aPassingSlowStartVelocity * 1_000_000L / ((long)velocityY * aCharacterSpec.aPassingSlowScale);
        mTempLowerPlayer = this;
        mPassingSnapTicks = 0;
        mLastDistance = rivalHeight - aMaxJumpHeight;
        // The greatest slowness is the smallest scale.
        _SetPassingSlow(SlowState.Slow, (int)Math.Max(GameConfig.get.aSlowMax, Math.Min(GameConfig.get.aSlowMin, scale)), null);
    }

    private void _UpdatePassing(VuzaPlayer pRival, int pSnapInRange, float pSnapDuration)
    {
        long now = SimHost.main.aUtcTicks;
        if (mPassingSnapTicks != 0 && now - mPassingSnapTicks > pSnapDuration * TimeSpan.TicksPerSecond)
        {
            mIsPassingSlowCheckStarted = false;
            mPassingSnapTicks = 0;
            _SetPassingSlow(SlowState.None, cNormalMilliTimeScale, null);
            return;
        }

        int distance = Math.Abs(pRival.aMaxJumpHeight - aMaxJumpHeight);
        if (mPassingSnapTicks == 0 && (distance < pSnapInRange || distance > mLastDistance))
        {
            mPassingSnapTicks = now;
            _SetPassingSlow(SlowState.Snap, GameConfig.get.aSlowSnap, mTempLowerPlayer);
        }
        mLastDistance = distance;
    }

    private void _SetPassingSlow(SlowState pState, int pMilliTimeScale, VuzaPlayer? pLowerPlayer)
    {
        (aPassingSlowState, aPassingSlowMilliTimeScale) = (pState, pMilliTimeScale);
        aOnChangeTimeScaleDelegate?.Invoke(pState, pMilliTimeScale, pLowerPlayer);
    }
}
