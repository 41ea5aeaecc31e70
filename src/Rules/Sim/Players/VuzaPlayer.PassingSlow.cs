namespace Climbrace.Rules.Sim;

// Slow motion while the player overtakes the opponent. It uses the wall clock and is presentation only: nothing that
// affects the race result may read this state.
public sealed partial class VuzaPlayer
{
    public enum SlowState { None, Slow, Snap }

    public const int cNormalMilliTimeScale = 1000;

    public SlowState aPassingSlowState { get; private set; }

    /// <summary>The requested time scale, in thousandths.</summary>
    public int aPassingSlowMilliTimeScale { get; private set; } = cNormalMilliTimeScale;

    /// <summary>Raised with the new state and time scale and, in the Snap state, the lower of the two players.</summary>
    public Action<SlowState, int, VuzaPlayer?>? aOnChangeTimeScaleDelegate { get; set; }

    // Whether the current rise has been checked yet, and whether the opponent was on screen when it began.
    private bool mIsPassingSlowCheckStarted;
    private bool mIsVisibleStarting;

    private VuzaPlayer? mTempLowerPlayer;
    private long mPassingSnapTicks;
    private int mLastDistance;

    private void _ResetPassingSlow()
    {
        mIsPassingSlowCheckStarted = false;
        mPassingSnapTicks = 0;
        aPassingSlowState = SlowState.None;
        aPassingSlowMilliTimeScale = cNormalMilliTimeScale;
    }

    /// <summary>
    /// Call once per frame. Slows time as the player approaches the opponent from below, slows it further while
    /// passing, then returns to normal speed.
    /// </summary>
    public void UpdatePassingSlow(
        VuzaPlayer? pOpponent, int pVisibleRange, int pCheckRange, int pSnapInRange, float pSnapDuration)
    {
        if (pOpponent is null)
        {
            aPassingSlowState = SlowState.None;
            aPassingSlowMilliTimeScale = cNormalMilliTimeScale;
        }
        else if (aPassingSlowState == SlowState.None)
        {
            _CheckPassingSlow(pOpponent, pVisibleRange, pCheckRange);
        }
        else if (aVuzaObject.aVelocityY > 0)
        {
            _UpdatePassing(pOpponent, pSnapInRange, pSnapDuration);
        }
    }

    private void _CheckPassingSlow(VuzaPlayer pOpponent, int pVisibleRange, int pCheckRange)
    {
        int opponentHeight = pOpponent.aMaxJumpHeight;
        if (!aIsInComboSkill || pOpponent.aIsInComboSkill || aMaxJumpHeight >= opponentHeight)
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
            mIsVisibleStarting = aVuzaObject.aCoordY >= opponentHeight - pVisibleRange;
        }

        int relativeVelocity = velocityY - Math.Max(pOpponent.aVuzaObject.aVelocityY, 0);
        if (mIsVisibleStarting
            || opponentHeight - aMaxJumpHeight > pCheckRange
            || relativeVelocity <= aCharacterSpec.aPassingSlowStartVelocity
            || aVuzaObject.aJumpUpExpectationY < opponentHeight + pCheckRange)
            return;

        long scale = aCharacterSpec.aPassingSlowStartVelocity * 1_000_000L
            / ((long)velocityY * aCharacterSpec.aPassingSlowScale);
        mTempLowerPlayer = this;
        mPassingSnapTicks = 0;
        mLastDistance = opponentHeight - aMaxJumpHeight;
        // aSlowMax is the strongest slowdown and therefore the lower bound of the scale.
        int clampedScale = (int)Math.Max(GameConfig.get.aSlowMax, Math.Min(GameConfig.get.aSlowMin, scale));
        _SetPassingSlow(SlowState.Slow, clampedScale, null);
    }

    private void _UpdatePassing(VuzaPlayer pOpponent, int pSnapInRange, float pSnapDuration)
    {
        long now = SimHost.main.aUtcTicks;
        if (mPassingSnapTicks != 0 && now - mPassingSnapTicks > pSnapDuration * TimeSpan.TicksPerSecond)
        {
            mIsPassingSlowCheckStarted = false;
            mPassingSnapTicks = 0;
            _SetPassingSlow(SlowState.None, cNormalMilliTimeScale, null);
            return;
        }

        int distance = Math.Abs(pOpponent.aMaxJumpHeight - aMaxJumpHeight);
        if (mPassingSnapTicks == 0 && (distance < pSnapInRange || distance > mLastDistance))
        {
            mPassingSnapTicks = now;
            _SetPassingSlow(SlowState.Snap, GameConfig.get.aSlowSnap, mTempLowerPlayer);
        }
        mLastDistance = distance;
    }

    private void _SetPassingSlow(SlowState pState, int pMilliTimeScale, VuzaPlayer? pLowerPlayer)
    {
        aPassingSlowState = pState;
        aPassingSlowMilliTimeScale = pMilliTimeScale;
        aOnChangeTimeScaleDelegate?.Invoke(pState, pMilliTimeScale, pLowerPlayer);
    }
}
