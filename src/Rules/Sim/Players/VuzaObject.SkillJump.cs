namespace Climbrace.Rules.Sim;

/// <summary>
/// Skill jumps: the body freezes while the skill gets ready, rises along a fixed curve, perhaps with pauses, and falls as always.
/// Meanwhile the room may not be rewound.
/// </summary>
public sealed partial class VuzaObject
{
    // The rise is set up by the first step after the skill has got ready.
    private const int cRiseIsDue = int.MaxValue;

    private readonly record struct SkillJumpState(
        VuzaSkillSpec? PlayingSkillSpec, bool IsLandingJump, bool IsPositionLock, bool IsSafeSkillJumpLanding, int SafeSkillJumpLandingLimit,
        int SkillJumpCount, int SkillJumpUpDistance, int SkillJumpUpDelay, int SkillJumpUpTimer, int AccEffectJumpUpDistance,
        int JumpUpIdx, int JumpUpIntervalPositionLockTimer, int JumpUpIntervalPositionUnLockTimer,
        bool UseNetworkingJumpInput, int NetworkingJumpInputCount);

    public VuzaSkillSpec? aPlayingSkillSpec { get; private set; }

    /// <summary>A pause between two rises: the body hangs still.</summary>
    public bool aIsPositionLock { get; private set; }

    /// <summary>Whether the course makes sure that there is a platform at most so far below the top of a skill jump.</summary>
    public bool aIsSafeSkillJumpLanding { get; set; }
    public int aSafeSkillJumpLandingLimit { get; set; }

    /// <summary>
    /// The taps that somebody at another machine gave his skill. They are there until the rise that they decide over, and a snapshot keeps
    /// them, as it is often taken between the two.
    /// </summary>
    public bool aUseNetworkingJumpInput { get; private set; }
    public int aNetworkingJumpInputCount { get; private set; }

    public Action<VuzaSkillSpec>? aOnSkillCastingDelegate { get; set; }
    public Action<VuzaSkillSpec>? aOnSkillActivationDelegate { get; set; }

    /// <summary>How often a skill rises. Without an answer the received taps decide, and without those it rises as often as it can.</summary>
    public Func<VuzaSkillSpec, int>? aOnGetSkillJumpCountDelegate { get; set; }

    /// <summary>Such a skill lasts until the rest after its landing is over.</summary>
    private bool aIsInLandingMovement => aPlayingSkillSpec is { aIsLandingMovement: true };

    // The rise ends exactly on a platform, whose traps therefore do not matter.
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

    public void ReceiveJumpInput(int pCount) => (aUseNetworkingJumpInput, aNetworkingJumpInputCount) = (true, pCount);

    public void SkillJump(VuzaSkillSpec pSkillSpec)
    {
        mPreLandingJumpTimer = 0;
        mSkillJumpCount = 0;
        _SetHoldMoveTimer(pSkillSpec.aPreActivationDelay, pIsOnPlatform: false);
        // The landing that leads to this skill may have begun a hold for the last one.
        mIsJumpHoldMoveTimer = false;
        mJumpStartY = mCoord.y;
        aPlayingSkillSpec = pSkillSpec;
        aVelocityY = Math.Max(aVelocityY, 0);
        aJumpState = JumpState.SkillJump;
        aIsBottomLanding = false;
        mSkillJumpUpTimer = cRiseIsDue;
        aRoom.aRewindState = VuzaRoom.RewindState.Prohibit;
        aOnSkillCastingDelegate?.Invoke(pSkillSpec);

        if (pSkillSpec.aActivationType == VuzaSkillActivationType.Combo)
            mAccEffectJumpUpDistance = GetAccOptionEffect(
                pSkillSpec.aVisualHandlerName == "SuperJump" ? VuzaAccSpec.WorkCategory.SkillA : VuzaAccSpec.WorkCategory.SkillB,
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
        if (mIsLandingJump && mMap.SearchNextHighestStaticPlatform(mCoord.x, mJumpStartY + mSkillJumpUpDistance, mLastBottomPlatform) is { } platform)
            mSkillJumpUpDistance = platform.aHeightY - mJumpStartY;

        aVelocityY = mSkillJumpUpDistance * 1000 / mSkillJumpUpDelay;
        aJumpUpDistance = mSkillJumpUpDistance;
        aJumpUpExpectationY = mCoord.y + mSkillJumpUpDistance;
        if (aIsSafeSkillJumpLanding)
            mMap.SetSafeSkillJumpLanding(mCoord.x, mJumpStartY + mSkillJumpUpDistance, aVelocityX, aSafeSkillJumpLandingLimit);

        _LeavePlatform();
        aOnJumpingDelegate?.Invoke(pSkillSpec, mSkillJumpCount);
    }

    private int _GetSkillJumpCount(VuzaSkillSpec pSkillSpec, VuzaSkillSpec.SkillJumpParam pParam)
    {
        bool hasTaps = pParam.aIsTapped && aUseNetworkingJumpInput;
        int count = aOnGetSkillJumpCountDelegate?.Invoke(pSkillSpec) ?? (hasTaps ? aNetworkingJumpInputCount : pParam.aMaxJumpCount);
        if (hasTaps)
            aUseNetworkingJumpInput = false;
        return Math.Min(count, pParam.aMaxJumpCount);
    }

    private int _GetSkillJumpUpDistance(VuzaSkillSpec pSkillSpec, VuzaSkillSpec.SkillJumpParam pParam)
    {
        int baseDistance = pParam.aBaseJumpUpDistance, touchDistance = pParam.aTouchJumpUpDistance;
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
        if (mSkillJumpUpTimer == cRiseIsDue)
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

        // Fast at first, slower towards the top.
        int timeLeft1000 = mSkillJumpUpTimer * 1000 / mSkillJumpUpDelay;
        return mSkillJumpUpDistance * (1000 - timeLeft1000 * timeLeft1000 / 1000) / 1000;
    }

    /// <summary>Between two of its rises a skill may rest.</summary>
    private void _UpdateJumpUpInterval(VuzaSkillSpec.SkillJumpParam pParam, int pDeltaTime)
    {
        if (mJumpUpIntervalPositionLockTimer > 0)
        {
            mJumpUpIntervalPositionLockTimer -= pDeltaTime;
            if (mJumpUpIntervalPositionLockTimer <= 0 && mJumpUpIdx < mSkillJumpCount - 1)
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
                mJumpUpIntervalPositionLockTimer = pParam.aJumpUpTime;
            }
        }
    }
}
