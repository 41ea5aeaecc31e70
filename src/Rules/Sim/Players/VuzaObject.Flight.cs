namespace Climbrace.Rules.Sim;

// Airborne movement: the normal jump, falling and landing.
public sealed partial class VuzaObject
{
    private readonly record struct FlightState(
        int VelocityY, int SpeedYExtra1000, int GravityAccelExtra1000000,
        int JumpStartY, int JumpUpDistance, int JumpUpExpectationY,
        bool IsBigJump, bool IsTakingOff, bool IsPreLandingInvoked,
        int PreLandingJumpTimer, int PreLandingJumpChargePercent,
        int BuffJumpSpeedScale, int BuffJumpSpeedAdd, int BuffJumpCountAdd);

    /// <summary>The vertical velocity per second; positive is up.</summary>
    public int aVelocityY { get; private set; }

    /// <summary>The expected rise of the current jump. <see cref="aJumpUpExpectationY"/> is its expected apex.</summary>
    public int aJumpUpDistance { get; private set; }
    public int aJumpUpExpectationY { get; private set; }

    /// <summary>Whether the jump rose so high that the camera also follows the descent.</summary>
    public bool aIsBigJump { get; private set; }

    /// <summary>The speed that passive skills add to every normal jump.</summary>
    public int aPassiveJumpSpeedAdd { get; set; }

    /// <summary>The jump speed scale from buffs, in thousandths.</summary>
    public int aBuffJumpSpeedScale { get; set; }
    public int aBuffJumpSpeedAdd { get; set; }

    /// <summary>The extra combo that buffs add to every successful jump.</summary>
    public int aBuffJumpCountAdd { get; set; }

    /// <summary>Raised when a jump starts, with its skill (null for a normal jump) and its number of rises.</summary>
    public Action<VuzaSkillSpec?, int>? aOnJumpingDelegate { get; set; }
    public Action<VuzaSkillSpec?>? aOnTakingOffDelegate { get; set; }
    public Action? aOnFallingDelegate { get; set; }
    public Action? aOnPreLandingDelegate { get; set; }
    public Action<VuzaSkillSpec?>? aOnLandingDelegate { get; set; }

    /// <summary>Raised when the body walks off its platform.</summary>
    public Action? aOnFallDownDelegate { get; set; }

    public Action<int>? aOnUpdateNormalJumpCountDelegate { get; set; }

    /// <summary>
    /// Raised on landing, with the previous platform, the new platform, the jump state, and whether the landing may
    /// increase the combo.
    /// </summary>
    public Action<VuzaMapPlatform, VuzaMapPlatform, JumpState, bool>? aOnBottomPlatformLandingDelegate { get; set; }

    private int mSpeedYExtra1000;
    private int mGravityAccelExtra1000000;
    private int mJumpStartY;
    private bool mIsTakingOff;
    private bool mIsPreLandingInvoked;

    // Input buffer: a jump requested in the air is performed after the landing.
    private int mPreLandingJumpTimer;
    private int mPreLandingJumpChargePercent;

    private FlightState aFlightState
    {
        get => new(
            aVelocityY, mSpeedYExtra1000, mGravityAccelExtra1000000, mJumpStartY, aJumpUpDistance, aJumpUpExpectationY,
            aIsBigJump, mIsTakingOff, mIsPreLandingInvoked, mPreLandingJumpTimer, mPreLandingJumpChargePercent,
            aBuffJumpSpeedScale, aBuffJumpSpeedAdd, aBuffJumpCountAdd);
        set => (
            aVelocityY, mSpeedYExtra1000, mGravityAccelExtra1000000, mJumpStartY, aJumpUpDistance, aJumpUpExpectationY,
            aIsBigJump, mIsTakingOff, mIsPreLandingInvoked, mPreLandingJumpTimer, mPreLandingJumpChargePercent,
            aBuffJumpSpeedScale, aBuffJumpSpeedAdd, aBuffJumpCountAdd) = value;
    }

    public bool CheckIsJumpBoost() => aBuffJumpSpeedScale > 1000 || aBuffJumpSpeedAdd > 0;

    /// <summary>
    /// Starts a jump, or buffers it while airborne. Returns false if it is refused. A forced jump always starts.
    /// </summary>
    public bool NormalJump(int pChargePercent, bool pIsForceJump)
    {
        if (!pIsForceJump && mIsJumpHoldMoveTimer && aIsHoldingMove)
            return false;

        if (!pIsForceJump && !aIsBottomLanding)
        {
            mPreLandingJumpTimer = GameConfig.get.aPreLandingJumpDelay;
            mPreLandingJumpChargePercent = pChargePercent;
            return true;
        }

        aOnUpdateNormalJumpCountDelegate?.Invoke(1);
        mPreLandingJumpTimer = 0;
        aVelocityY = _GetNormalJumpVelocity(pChargePercent);
        aJumpUpDistance = GetJumpUpDistance(aVelocityY);
        aJumpUpExpectationY = mCoord.y + aJumpUpDistance;
        mJumpStartY = mCoord.y;
        _LeavePlatform();
        mIsTakingOff = true;
        mIsLandingJump = false;
        aJumpState = JumpState.NormalJump;

        int delayPercent = GetAccOptionEffect(VuzaAccSpec.WorkCategory.Delay, VuzaAccOptionEffect.EffectType.Delay);
        int delayScale = 1000 - 10 * delayPercent;
        _SetHoldMoveTimer(
            aCharacter.aJumpDelayFactor.aHoldMoveDelayOnJumping * delayScale / 1000,
            aCharacterSpec.aIsPlatformMoveOnJumping);
        aPlayingSkillSpec = null;
        aOnJumpingDelegate?.Invoke(null, 1);
        return true;
    }

    private int _GetNormalJumpVelocity(int pChargePercent)
    {
        bool isSpring = aBottomPlatform.aType == VuzaMapPlatformType.Spring;
        int speed = isSpring ? aCharacter.aSpringJumpSpeed : aCharacter.aNormalJumpSpeed;
        speed += speed * pChargePercent * GameConfig.get.aJumpGaugePercent / 10_000
            + aPassiveJumpSpeedAdd + aBuffJumpSpeedAdd;

        int effectPercent = GetAccOptionEffect(
            VuzaAccSpec.WorkCategory.NormalJump,
            isSpring ? VuzaAccOptionEffect.EffectType.SpringSpeedPercent : VuzaAccOptionEffect.EffectType.JumpSpeedPercent);
        speed = Math.Max(speed * (aBuffJumpSpeedScale + 10 * effectPercent) / 1000, 0);
        return (int)((long)speed * _PassMud(aBottomPlatform.aJumpBonusPercent) / 100);
    }

    /// <summary>The height that the body rises from the given initial velocity.</summary>
    public int GetJumpUpDistance(int pVelocityY)
    {
        if (pVelocityY < 1)
            return 0;

        long accel = (long)aMass * mMap.aGravityAccel / 1000;
        long time = pVelocityY * 1000L / -accel;
        return (int)((pVelocityY * time + accel * time * time / 2000) / 1000);
    }

    private void _LeavePlatform()
    {
        mConveyerXExtra1000 = 0;
        aIsBottomLanding = false;
        if (mLastBottomPlatformTileIdx >= 0)
            aBottomPlatform.aOnObjectJumpTile?.Invoke(mLastBottomPlatformTileIdx);
        _UpdateLastBottomPlatformTileIdx(-1);
    }

    private void _UpdateVerticalFlyingMove(int pDeltaTime)
    {
        if (_IsStoppedFromBelow())
            return;

        if (mCoord.y != aBottomPlatform.aHeightY)
            aBottomPlatform = mMap.SearchNextHighestPlatform(mCoord.y, aBottomPlatform) ?? aBottomPlatform;

        bool wasFalling = aVelocityY < 0;
        if (mSkillJumpUpTimer > 0 && aPlayingSkillSpec is { } skill)
            _UpdateSkillJumpUp(skill, pDeltaTime);
        else
            _UpdateGravity(pDeltaTime);

        if (aVelocityY > 0 && mCoord.y - mJumpStartY >= GameConfig.get.aBigJumpHeightOffset)
            aIsBigJump = true;
        if (aVelocityY >= 0)
            return;

        if (!wasFalling)
            aOnFallingDelegate?.Invoke();
        while (!_IsDescentOver() && _TrySetLowerPlatform())
        {
        }
    }

    private bool _IsStoppedFromBelow()
    {
        if (aPlayingSkillSpec is not null || aMapPlatformTrapEvent != VuzaMapPlatformTrapEvent.None)
            return false;

        var platforms = mMap.aPlatformList;
        int top = mCoord.y + aHeight;
        for (int i = aBottomPlatform.aIdx + 1; i < platforms.Count && platforms[i].aHeightY <= top; i++)
            if (_IsStoppedByTrap(platforms[i]))
                return true;
        return false;
    }

    private bool _IsStoppedByTrap(VuzaMapPlatform pPlatform)
    {
        var trapEvent = pPlatform.CheckTrapEvent(this);
        return trapEvent != VuzaMapPlatformTrapEvent.None && _ProcessTrapEvent(trapEvent, pPlatform);
    }

    private void _UpdateGravity(int pDeltaTime)
    {
        long accel = (long)mMap.aGravityAccel * -pDeltaTime * aMass;
        aVelocityY -= (int)(accel / 1_000_000)
            + Remainder.Carry(ref mGravityAccelExtra1000000, (int)(accel % 1_000_000), 1_000_000);

        int move = Remainder.Travel(ref mSpeedYExtra1000, Math.Abs(aVelocityY), pDeltaTime);
        mCoord.y += aVelocityY < 0 ? -move : move;
    }

    /// <summary>Whether this step's descent ends above or on the bottom platform. False if the body misses it.</summary>
    private bool _IsDescentOver()
    {
        var platform = aBottomPlatform;
        if (!mIsPreLandingInvoked && mCoord.y - aCharacterSpec.aPreLandingDistance <= platform.aHeightY && _IsOver(platform))
        {
            mIsPreLandingInvoked = true;
            aOnPreLandingDelegate?.Invoke();
        }

        if (aIsBigJump)
            mMap.aBottomFlame.PullDownScroll(mCoord.y);
        if (mCoord.y > platform.aHeightY)
            return true;

        if (!mIsLandingJump)
        {
            // A trap that the body is already falling through must neither trigger again nor let it land.
            var trapEvent = platform.CheckTrapEvent(this);
            if (trapEvent != VuzaMapPlatformTrapEvent.None
                && (trapEvent == aMapPlatformTrapEvent || _ProcessTrapEvent(trapEvent, platform)))
                return true;
        }

        if (!_IsOver(platform))
            return false;

        _Land(platform);
        return true;
    }

    private bool _IsOver(VuzaMapPlatform pPlatform) =>
        mCoord.x + aHalfWidth >= pPlatform.aMinX && mCoord.x - aHalfWidth <= pPlatform.aMaxX;

    /// <summary>Selects the next lower platform. Returns false if there is none below.</summary>
    private bool _TrySetLowerPlatform()
    {
        if (mMap.SearchNextHighestPlatform(aBottomPlatform.aHeightY - 1, aBottomPlatform) is not { } lowerPlatform)
            return false;

        aBottomPlatform = lowerPlatform;
        return true;
    }

    private void _Land(VuzaMapPlatform pPlatform)
    {
        var skill = aPlayingSkillSpec;
        var lastJumpState = aJumpState;

        mCoord.y = pPlatform.aHeightY;
        aIsBottomLanding = true;
        mIsLandingJump = false;
        aIsBigJump = false;
        _UpdateLastBottomPlatformTileIdx(pPlatform.GetTileIdx(mCoord.x, aCharacterSpec));
        mIsPreLandingInvoked = false;
        aJumpState = JumpState.None;
        aMapPlatformTrapEvent = VuzaMapPlatformTrapEvent.None;
        _StopVerticalMove();
        // A landing skill that targets a platform below its start lands while its rise timer is still running.
        mSkillJumpUpTimer = 0;
        mJumpUpIntervalPositionLockTimer = 0; // a pause after the landing could outlast the skill and never end

        if (!aIsInLandingMovement)
            pPlatform.aOnObjectLandTile?.Invoke(mLastBottomPlatformTileIdx);
        _SetHoldMoveTimer(
            skill?.aPostActivationDelay ?? aCharacter.aJumpDelayFactor.aHoldMoveDelayOnLanding,
            skill is null && aCharacterSpec.aIsPlatformMoveOnJumping);
        mIsJumpHoldMoveTimer = aIsInLandingMovement;

        bool isRewindDue = aRoom.aRewindState == VuzaRoom.RewindState.Prohibit;
        aRoom.aRewindState = isRewindDue ? VuzaRoom.RewindState.ProcessDelayed : VuzaRoom.RewindState.Allow;
        aOnLandingDelegate?.Invoke(skill);
        if (!aIsInLandingMovement)
            aPlayingSkillSpec = null;
        aOnBottomPlatformLandingDelegate?.Invoke(
            mLastBottomPlatform, pPlatform, lastJumpState, skill?.aIsComboUpJump ?? true);
        mLastBottomPlatform = pPlatform;
    }

    private void _StopVerticalMove()
    {
        aVelocityY = 0;
        mSpeedYExtra1000 = 0;
        mGravityAccelExtra1000000 = 0;
    }
}
