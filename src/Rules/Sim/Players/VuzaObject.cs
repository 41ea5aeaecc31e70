namespace Climbrace.Rules.Sim;

/// <summary>
/// A character's physical body: it walks back and forth on its platform, jumps on request and lands on the platforms
/// below. It uses integer arithmetic only, so that every client computes the same result.
/// </summary>
public sealed partial class VuzaObject : PoolingObject, IVuzaBackup
{
    public enum JumpState { None, NormalJump, SkillJump, Fall }

    private readonly record struct BodyState(
        CoordXY Coord, CoordXY LastCoord, VuzaMapPlatform BottomPlatform, VuzaMapPlatform LastBottomPlatform,
        int LastBottomPlatformTileIdx,
        bool IsBottomLanding, JumpState JumpState, VuzaMapPlatformTrapEvent MapPlatformTrapEvent,
        int HoldMoveTimer, int HoldMovePlatformOffset, bool IsHoldMoveOnPlatform, bool IsJumpHoldMoveTimer);

    public VuzaRoom aRoom { get; private set; } = null!;

    /// <summary>The body's ID within its room.</summary>
    public uint aGuid { get; private set; }

    public VuzaCharacter aCharacter { get; private set; } = null!;
    public VuzaCharacterSpec aCharacterSpec => aCharacter.aVuzaCharacterSpec;

    /// <summary>Whether the body belongs to a remote player.</summary>
    public bool aIsNetworkUpdating { get; private set; }

    public bool aIsBot { get; private set; }

    /// <summary>The position of the bottom centre of the body.</summary>
    public CoordXY aCoord => mCoord;
    public int aCoordX => mCoord.x;
    public int aCoordY => mCoord.y;

    /// <summary>
    /// The position at the start of the current step. The step sweeps the area from here to <see cref="aCoord"/>.
    /// </summary>
    public CoordXY aLastCoord => mLastCoord;
    public int aMinMoveCoordX => Math.Min(mCoord.x, mLastCoord.x);
    public int aMaxMoveCoordX => Math.Max(mCoord.x, mLastCoord.x);
    public int aMinMoveCoordY => Math.Min(mCoord.y, mLastCoord.y);
    public int aMaxMoveCoordY => Math.Max(mCoord.y, mLastCoord.y);

    public int aHalfWidth { get; private set; }
    public int aHeight { get; private set; }
    public int aMass { get; private set; }

    /// <summary>The platform that the body stands on or, while airborne, the highest platform below it.</summary>
    public VuzaMapPlatform aBottomPlatform { get; private set; } = null!;

    public bool aIsBottomLanding { get; private set; }
    public JumpState aJumpState { get; private set; }

    /// <summary>The last trap event; cleared on the next landing.</summary>
    public VuzaMapPlatformTrapEvent aMapPlatformTrapEvent { get; private set; }

    /// <summary>Whether the body is holding still: before a jump, after a landing or while casting a skill.</summary>
    public bool aIsHoldingMove => mHoldMoveTimer > 0;

    public Action<VuzaAccSpec.WorkCategory, VuzaAccOptionEffectAccum, VuzaAccOptionEffect.EffectType, int>?
        aOnAccOptionActivationDelegate
    { get; set; }
    public Func<VuzaAccSpec.WorkCategory, VuzaAccOptionEffectAccum?>? aOnGetAccOptionEffectAccumDelegate { get; set; }
    public Action<VuzaMapPlatform, int>? aOnUpdateLastBottomPlatformTileDelegate { get; set; }

    private VuzaMap mMap = null!;
    private CoordXY mCoord;
    private CoordXY mLastCoord;
    private VuzaMapPlatform mLastBottomPlatform = null!;
    private int mLastBottomPlatformTileIdx;
    private int mHoldMoveTimer;
    private int mHoldMovePlatformOffset;
    private bool mIsHoldMoveOnPlatform;

    // Whether the current hold is the post-landing delay of a landing skill, which ends with the hold.
    private bool mIsJumpHoldMoveTimer;

    private (BodyState, WalkState, FlightState, SkillJumpState) mBackup;

    private BodyState aBodyState
    {
        get => new(
            mCoord, mLastCoord, aBottomPlatform, mLastBottomPlatform, mLastBottomPlatformTileIdx,
            aIsBottomLanding, aJumpState, aMapPlatformTrapEvent,
            mHoldMoveTimer, mHoldMovePlatformOffset, mIsHoldMoveOnPlatform, mIsJumpHoldMoveTimer);
        set => (
            mCoord, mLastCoord, aBottomPlatform, mLastBottomPlatform, mLastBottomPlatformTileIdx,
            aIsBottomLanding, aJumpState, aMapPlatformTrapEvent,
            mHoldMoveTimer, mHoldMovePlatformOffset, mIsHoldMoveOnPlatform, mIsJumpHoldMoveTimer) = value;
    }

    public void OnCreateObject(
        VuzaRoom pRoom, uint pGuid, VuzaCharacter pCharacter, CoordXY pCoord, int pVelocityX,
        bool pIsNetworkUpdating, bool pIsBot)
    {
        aRoom = pRoom;
        aGuid = pGuid;
        mMap = pRoom.aMap;
        aCharacter = pCharacter;
        aIsNetworkUpdating = pIsNetworkUpdating;
        aIsBot = pIsBot;
        aHalfWidth = aCharacterSpec.aColliderHalfWidth;
        aHeight = aCharacterSpec.aColliderHeight;
        aMass = aCharacterSpec.aMass;
        aPassiveJumpSpeedAdd = 0;

        var coord = new CoordXY(pCoord.x, Math.Max(pCoord.y, 0));
        var platform = mMap.SearchHighestPlatform(coord.y)!;
        aBodyState = new()
        {
            Coord = coord,
            LastCoord = coord,
            BottomPlatform = platform,
            LastBottomPlatform = platform,
            LastBottomPlatformTileIdx = -1,
            IsBottomLanding = true,
        };
        aWalkState = new() { VelocityX = pVelocityX, ObjectSpeedX = pVelocityX };
        aFlightState = new() { JumpUpExpectationY = coord.y };
        aSkillJumpState = default;
        ResetBuffStat();
        _UpdateLastBottomPlatformTileIdx(platform.GetTileIdx(coord.x, aCharacterSpec));
    }

    public void Update(int pUpdateDelta)
    {
        mLastCoord = mCoord;
        if (aPlayingSkillSpec?.aSkillJumpParam is { } param)
            _UpdateJumpUpInterval(param, pUpdateDelta);

        if (mHoldMoveTimer > 0)
            _UpdateHoldMove(pUpdateDelta);
        else if (!aIsPositionLock)
            _UpdateMove(pUpdateDelta);

        if (mPreLandingJumpTimer > 0)
            mPreLandingJumpTimer -= pUpdateDelta;
    }

    private void _UpdateMove(int pDeltaTime)
    {
        if (!VuzaBalancePlatformSpec.CheckBlockHorizontalMove(aMapPlatformTrapEvent))
            _UpdateHorizontalMove(pDeltaTime);

        if (aIsBottomLanding)
            _UpdateVerticalLandingMove(pDeltaTime);
        else
            _UpdateVerticalFlyingMove(pDeltaTime);
    }

    private void _SetHoldMoveTimer(int pDelay, bool pIsOnPlatform)
    {
        mHoldMoveTimer = pDelay;
        mHoldMovePlatformOffset = mCoord.x - aBottomPlatform.aCenterX;
        mIsHoldMoveOnPlatform = pIsOnPlatform;
    }

    private void _UpdateHoldMove(int pDeltaTime)
    {
        mHoldMoveTimer -= pDeltaTime;
        if (mHoldMoveTimer > 0)
        {
            if (mIsHoldMoveOnPlatform)
                mCoord.x = aBottomPlatform.aCenterX + mHoldMovePlatformOffset;
            return;
        }

        if (mIsTakingOff)
        {
            mIsTakingOff = false;
            aOnTakingOffDelegate?.Invoke(aPlayingSkillSpec);
        }

        if (mIsJumpHoldMoveTimer)
        {
            mIsJumpHoldMoveTimer = false;
            aPlayingSkillSpec = null;
        }
        else if (aPlayingSkillSpec is { } skill)
        {
            _ActivateSkill(skill);
        }
    }

    /// <summary>
    /// Notifies the platform and the player of the tile that the body is on; -1 when it leaves the platform.
    /// </summary>
    private void _UpdateLastBottomPlatformTileIdx(int pTileIdx)
    {
        if (mLastBottomPlatformTileIdx >= 0)
            aBottomPlatform.aOnObjectLeaveTile?.Invoke(mLastBottomPlatformTileIdx);

        mLastBottomPlatformTileIdx = pTileIdx;
        if (pTileIdx >= 0 && !aIsInLandingMovement)
            aBottomPlatform.aOnObjectEnterTile?.Invoke(pTileIdx);
        aOnUpdateLastBottomPlatformTileDelegate?.Invoke(aBottomPlatform, pTileIdx);
    }

    /// <summary>Applies a trap event. Returns true if the event ends the body's movement for this step.</summary>
    private bool _ProcessTrapEvent(VuzaMapPlatformTrapEvent pTrapEvent, VuzaMapPlatform pPlatform)
    {
        aMapPlatformTrapEvent = pTrapEvent;
        pPlatform.aOnTrapEvent?.Invoke(pTrapEvent, false);
        switch (pTrapEvent)
        {
            case VuzaMapPlatformTrapEvent.SuperJump:
                if (aCharacterSpec.aSuperSpringJumpSkillSpec is { } skill)
                    SkillJump(skill);
                return true;

            case VuzaMapPlatformTrapEvent.Fall:
                aJumpState = JumpState.Fall;
                if (aVelocityY > 0)
                    _StopVerticalMove();
                aIsBottomLanding = false;
                _UpdateLastBottomPlatformTileIdx(-1);
                return true;

            default:
                return false;
        }
    }

    /// <summary>
    /// Rolls the accessories of a category and returns their effects. This consumes random numbers, so the calls must
    /// happen in a fixed order and must not be repeated.
    /// </summary>
    public VuzaAccOptionEffectAccum? GetAccOptionEffect(VuzaAccSpec.WorkCategory pWorkCategory) =>
        aOnGetAccOptionEffectAccumDelegate?.Invoke(pWorkCategory);

    public int GetAccOptionEffect(VuzaAccSpec.WorkCategory pWorkCategory, VuzaAccOptionEffect.EffectType pEffectType)
    {
        if (GetAccOptionEffect(pWorkCategory) is not { } effects)
            return 0;

        int value = effects.Get(pEffectType);
        if (value != 0 && pEffectType != VuzaAccOptionEffect.EffectType.Combo)
            aOnAccOptionActivationDelegate?.Invoke(pWorkCategory, effects, pEffectType, value);
        return value;
    }

    public void ResetBuffStat()
    {
        aBuffMoveSpeedScale = aBuffJumpSpeedScale = 1000;
        aBuffMoveSpeedAdd = aBuffJumpSpeedAdd = aBuffJumpCountAdd = 0;
    }

    protected override void OnPoolingDispose()
    {
        _UpdateLastBottomPlatformTileIdx(-1);
        aRoom.aObjectDictionary.Remove(aGuid);

        aOnJumpingDelegate = null;
        aOnTakingOffDelegate = null;
        aOnFallingDelegate = null;
        aOnPreLandingDelegate = null;
        aOnLandingDelegate = null;
        aOnFallDownDelegate = null;
        aOnBottomPlatformLandingDelegate = null;
        aOnUpdateNormalJumpCountDelegate = null;
        aOnSkillCastingDelegate = null;
        aOnGetSkillJumpCountDelegate = null;
        aOnSkillActivationDelegate = null;
        aOnAccOptionActivationDelegate = null;
        aOnGetAccOptionEffectAccumDelegate = null;
        aOnUpdateLastBottomPlatformTileDelegate = null;
    }

    public void Backup() => mBackup = (aBodyState, aWalkState, aFlightState, aSkillJumpState);

    public void LoadBackup() => (aBodyState, aWalkState, aFlightState, aSkillJumpState) = mBackup;

    public override string ToString() => _ToString(1);

    /// <summary>Like <see cref="ToString"/>, but in world units.</summary>
    public string ToWorldString() => _ToString(.001);

    private string _ToString(double pScale) =>
        $"VuzaObject<Coord:({mCoord.x * pScale:0.00},{mCoord.y * pScale:0.00})"
        + $" Size:({aHalfWidth * 2 * pScale:0.00},{aHeight * pScale:0.00})"
        + $" Velocity:({aVelocityX * pScale:0.00},{aVelocityY * pScale:0.00})>";
}
