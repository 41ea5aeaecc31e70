namespace Climbrace.Rules.Sim;

// Skill jumps: the body freezes during the cast, rises along a fixed curve with optional pauses, and then falls
// normally. The room must not be rewound during a skill jump.
public sealed partial class VuzaObject
{
    // Timer value meaning that the first step after the cast still has to initialise the rise.
    private const int cRisePending = int.MaxValue;

    private readonly record struct SkillJumpState(
        VuzaSkillSpec? PlayingSkillSpec, bool IsLandingJump, bool IsPositionLock,
        bool IsSafeSkillJumpLanding, int SafeSkillJumpLandingLimit,
        int SkillJumpCount, int SkillJumpUpDistance, int SkillJumpUpDelay, int SkillJumpUpTimer,
        int AccEffectJumpUpDistance,
        int JumpUpIdx, int JumpUpIntervalPositionLockTimer, int JumpUpIntervalPositionUnLockTimer,
        bool UseNetworkingJumpInput, int NetworkingJumpInputCount);

    public VuzaSkillSpec? aPlayingSkillSpec { get; private set; }

    /// <summary>Whether the body is frozen in a pause between two rises.</summary>
    public bool aIsPositionLock { get; private set; }

    /// <summary>
    /// Whether the course guarantees a platform within <see cref="aSafeSkillJumpLandingLimit"/> below a skill jump's
    /// apex.
    /// </summary>
    public bool aIsSafeSkillJumpLanding { get; set; }
    public int aSafeSkillJumpLandingLimit { get; set; }

    /// <summary>
    /// Whether a remote player's tap count is waiting for the next rise. It is part of the snapshot, which is often
    /// taken between the arrival of the taps and the rise.
    /// </summary>
    public bool aUseNetworkingJumpInput { get; private set; }
    public int aNetworkingJumpInputCount { get; private set; }

    public Action<VuzaSkillSpec>? aOnSkillCastingDelegate { get; set; }
    public Action<VuzaSkillSpec>? aOnSkillActivationDelegate { get; set; }

    /// <summary>Supplies a skill's number of rises. If null, the received taps are used, or else the maximum.</summary>
    public Func<VuzaSkillSpec, int>? aOnGetSkillJumpCountDelegate { get; set; }

    /// <summary>Whether a landing skill is playing. Such a skill lasts until its post-landing delay ends.</summary>
    private bool aIsInLandingMovement => aPlayingSkillSpec is { aIsLandingMovement: true };

    // The rise ends exactly on a platform, and that platform's traps are ignored.
    private bool mIsLandingJump;
    private int mSkillJumpCount;
    private int mSkillJumpUpDistance;
    private int mSkillJumpUpDelay;
    private int mSkillJumpUpTimer;
    private int mAccEffectJumpUpDistance;
    private int mJumpUpIdx;
    private int mJumpUpIntervalPositionLockTimer;
    private int mJumpUpIntervalPositionUnLockTimer;

    private SkillJumpState aSkillJumpState
    {
        get => new(
            aPlayingSkillSpec, mIsLandingJump, aIsPositionLock, aIsSafeSkillJumpLanding, aSafeSkillJumpLandingLimit,
            mSkillJumpCount, mSkillJumpUpDistance, mSkillJumpUpDelay, mSkillJumpUpTimer, mAccEffectJumpUpDistance,
            mJumpUpIdx, mJumpUpIntervalPositionLockTimer, mJumpUpIntervalPositionUnLockTimer,
            aUseNetworkingJumpInput, aNetworkingJumpInputCount);
        set => (
            aPlayingSkillSpec, mIsLandingJump, aIsPositionLock, aIsSafeSkillJumpLanding, aSafeSkillJumpLandingLimit,
            mSkillJumpCount, mSkillJumpUpDistance, mSkillJumpUpDelay, mSkillJumpUpTimer, mAccEffectJumpUpDistance,
            mJumpUpIdx, mJumpUpIntervalPositionLockTimer, mJumpUpIntervalPositionUnLockTimer,
            aUseNetworkingJumpInput, aNetworkingJumpInputCount) = value;
    }

    public void ReceiveJumpInput(int pCount)
    {
        aUseNetworkingJumpInput = true;
        aNetworkingJumpInputCount = pCount;
    }

    public void SkillJump(VuzaSkillSpec pSkillSpec)
    {
        mPreLandingJumpTimer = 0;
        mSkillJumpCount = 0;
        _SetHoldMoveTimer(pSkillSpec.aPreActivationDelay, pIsOnPlatform: false);
        // The landing that triggered this skill may have started the previous skill's post-landing hold.
        mIsJumpHoldMoveTimer = false;
        mJumpStartY = mCoord.y;
        aPlayingSkillSpec = pSkillSpec;
        aVelocityY = Math.Max(aVelocityY, 0);
        aJumpState = JumpState.SkillJump;
        aIsBottomLanding = false;
        mSkillJumpUpTimer = cRisePending;
        aRoom.aRewindState = VuzaRoom.RewindState.Prohibit;
        aOnSkillCastingDelegate?.Invoke(pSkillSpec);

        if (pSkillSpec.aActivationType == VuzaSkillActivationType.Combo)
            mAccEffectJumpUpDistance = GetAccOptionEffect(
                pSkillSpec.aVisualHandlerName == "SuperJump"
                    ? VuzaAccSpec.WorkCategory.SkillA
                    : VuzaAccSpec.WorkCategory.SkillB,
                VuzaAccOptionEffect.EffectType.JumpDistance);
    }

    private void _ActivateSkill(VuzaSkillSpec pSkillSpec)
    {
        aOnSkillActivationDelegate?.Invoke(pSkillSpec);
        mJumpUpIdx = 0;
        if (pSkillSpec.aSkillJumpParam is { aIsJumpUpIntervalPositionLock: true } param)
        {
            mJumpUpIntervalPositionLockTimer = param.aJumpUpTime;
            Logger.Log($"mJumpUpIntervalPositionLockTimer={mJumpUpIntervalPositionLockTimer}");
        }
    }

    private void _InitSkillJump(VuzaSkillSpec pSkillSpec, VuzaSkillSpec.SkillJumpParam pParam)
    {
        mSkillJumpCount = _GetSkillJumpCount(pSkillSpec, pParam);
        if (mSkillJumpCount < 1)
        {
            mSkillJumpUpTimer = 0;
            return;
        }

        mSkillJumpUpDistance = _GetSkillJumpUpDistance(pSkillSpec, pParam);
        mSkillJumpUpDelay = mSkillJumpUpTimer = pParam.GetTotalJumpUpTime(mSkillJumpCount);
        mIsLandingJump = pSkillSpec.aIsLandingMovement;
        int apexY = mJumpStartY + mSkillJumpUpDistance;
        if (mIsLandingJump && mMap.SearchNextHighestStaticPlatform(mCoord.x, apexY, mLastBottomPlatform) is { } target)
            mSkillJumpUpDistance = target.aHeightY - mJumpStartY;

        aVelocityY = mSkillJumpUpDistance * 1000 / mSkillJumpUpDelay;
        aJumpUpDistance = mSkillJumpUpDistance;
        aJumpUpExpectationY = mCoord.y + mSkillJumpUpDistance;
        if (aIsSafeSkillJumpLanding)
            mMap.SetSafeSkillJumpLanding(
                mCoord.x, mJumpStartY + mSkillJumpUpDistance, aVelocityX, aSafeSkillJumpLandingLimit);

        _LeavePlatform();
        aOnJumpingDelegate?.Invoke(pSkillSpec, mSkillJumpCount);
    }

    private int _GetSkillJumpCount(VuzaSkillSpec pSkillSpec, VuzaSkillSpec.SkillJumpParam pParam)
    {
        bool hasTaps = pParam.aIsTapped && aUseNetworkingJumpInput;
        int count = aOnGetSkillJumpCountDelegate?.Invoke(pSkillSpec)
            ?? (hasTaps ? aNetworkingJumpInputCount : pParam.aMaxJumpCount);
        if (hasTaps)
            aUseNetworkingJumpInput = false;
        return Math.Min(count, pParam.aMaxJumpCount);
    }

    private int _GetSkillJumpUpDistance(VuzaSkillSpec pSkillSpec, VuzaSkillSpec.SkillJumpParam pParam)
    {
        int baseDistance = pParam.aBaseJumpUpDistance;
        int touchDistance = pParam.aTouchJumpUpDistance;
        int level = aCharacter.GetUpgradeFactor(pSkillSpec);
        if (level != 0 && pSkillSpec.aUpgradeValueSepc is { } upgrade)
            baseDistance = touchDistance = upgrade.aUpgradeValue[Math.Clamp(level - 1, 0, 1)];

        int distance = VuzaSkillSpec.SkillJumpParam.GetJumpUpDistance(mSkillJumpCount, baseDistance, touchDistance);
        if (pSkillSpec.aActivationType == VuzaSkillActivationType.Combo)
        {
            distance += GameConfig.get.GetJumpHeight(mAccEffectJumpUpDistance);
            mAccEffectJumpUpDistance = 0;
        }
        return distance;
    }

    private void _UpdateSkillJumpUp(VuzaSkillSpec pSkillSpec, int pDeltaTime)
    {
        if (mSkillJumpUpTimer == cRisePending)
            _InitSkillJump(pSkillSpec, pSkillSpec.aSkillJumpParam!);
        if (mSkillJumpUpTimer == 0)
            return;

        mSkillJumpUpTimer = Math.Max(mSkillJumpUpTimer - pDeltaTime, 0);
        if (mSkillJumpUpTimer == 0)
            aVelocityY = 0;
        mCoord.y = mJumpStartY + _GetRise(pSkillSpec.aMovementType);
    }

    private int _GetRise(VuzaSkillMovementType pMovementType)
    {
        if (pMovementType is VuzaSkillMovementType.Constant or VuzaSkillMovementType.ConstantLanding)
            return mSkillJumpUpDistance - mSkillJumpUpDistance * mSkillJumpUpTimer / mSkillJumpUpDelay;

        // Quadratic ease-out.
        int timeLeft1000 = mSkillJumpUpTimer * 1000 / mSkillJumpUpDelay;
        return mSkillJumpUpDistance * (1000 - timeLeft1000 * timeLeft1000 / 1000) / 1000;
    }

    /// <summary>Pauses after each rise but the last. The first pause happens even with fewer than two taps.</summary>
    private void _UpdateJumpUpInterval(VuzaSkillSpec.SkillJumpParam pParam, int pDeltaTime)
    {
        if (mJumpUpIntervalPositionLockTimer > 0)
        {
            mJumpUpIntervalPositionLockTimer -= pDeltaTime;
            if (mJumpUpIntervalPositionLockTimer <= 0)
            {
                aIsPositionLock = true;
                mJumpUpIntervalPositionUnLockTimer = pParam.aJumpUpIntervalTimes[mJumpUpIdx];
                mJumpUpIdx++;
            }
        }

        if (aIsPositionLock)
        {
            mJumpUpIntervalPositionUnLockTimer -= pDeltaTime;
            if (mJumpUpIntervalPositionUnLockTimer <= 0)
            {
                aIsPositionLock = false;
                if (mJumpUpIdx < mSkillJumpCount - 1)
                    mJumpUpIntervalPositionLockTimer = pParam.aJumpUpTime;
            }
        }
    }
}
