namespace Climbrace.Rules.Sim;

// Movement on a platform: walking, conveyors and walking off the edge.
public sealed partial class VuzaObject
{
    private readonly record struct WalkState(
        int VelocityX, int ObjectSpeedX, int SpeedXExtra1000, int ConveyerXExtra1000,
        int BuffMoveSpeedScale, int BuffMoveSpeedAdd);

    /// <summary>The base walking velocity per second. Its sign is the facing direction.</summary>
    public int aVelocityX { get; private set; }

    /// <summary>The unsigned walking speed, including all modifiers.</summary>
    public int aObjectSpeedX { get; private set; }

    /// <summary>The walking speed scale from buffs, in thousandths.</summary>
    public int aBuffMoveSpeedScale { get; set; }
    public int aBuffMoveSpeedAdd { get; set; }

    private int mSpeedXExtra1000;
    private int mConveyerXExtra1000;

    private WalkState aWalkState
    {
        get => new(aVelocityX, aObjectSpeedX, mSpeedXExtra1000, mConveyerXExtra1000, aBuffMoveSpeedScale, aBuffMoveSpeedAdd);
        set => (aVelocityX, aObjectSpeedX, mSpeedXExtra1000, mConveyerXExtra1000,
            aBuffMoveSpeedScale, aBuffMoveSpeedAdd) = value;
    }

    private void _UpdateHorizontalMove(int pDeltaTime)
    {
        // A skill jump is vertical, because its landing platform was chosen for the starting x.
        if (aJumpState == JumpState.SkillJump)
            return;

        int speed = Math.Max(Math.Abs(aVelocityX) + aBuffMoveSpeedAdd, 0) * aBottomPlatform.aSpeedScale / 1000;
        if (aIsBottomLanding)
            speed = speed * _PassMud(aBottomPlatform.aMoveBonusPercent) / 100;
        aObjectSpeedX = speed * aBuffMoveSpeedScale / 1000;

        int move = Remainder.Travel(ref mSpeedXExtra1000, aObjectSpeedX, pDeltaTime);
        mCoord.x += aVelocityX < 0 ? -move : move;
        _TurnAtWall();
    }

    private void _TurnAtWall()
    {
        int minX = aCharacterSpec.aMoveMinX;
        int maxX = aCharacterSpec.aMoveMaxX;
        if (aVelocityX > 0 && mCoord.x >= maxX)
            mCoord.x = Math.Max(2 * maxX - mCoord.x, minX);
        else if (aVelocityX < 0 && mCoord.x <= minX)
            mCoord.x = Math.Min(2 * minX - mCoord.x, maxX);
        else
            return;
        aVelocityX = -aVelocityX;
    }

    /// <summary>Returns the platform's speed percentage, or 100 if an accessory cancels the effect of mud.</summary>
    private int _PassMud(int pBonusPercent)
    {
        bool isPassed = aBottomPlatform.aType == VuzaMapPlatformType.Mud
            && GetAccOptionEffect(VuzaAccSpec.WorkCategory.Mud, VuzaAccOptionEffect.EffectType.MudPass) != 0;
        return isPassed ? 100 : pBonusPercent;
    }

    private void _UpdateVerticalLandingMove(int pDeltaTime)
    {
        if (aMapPlatformTrapEvent == VuzaMapPlatformTrapEvent.None && _IsStoppedByTrap(aBottomPlatform))
            return;

        int conveyerSpeed = aBottomPlatform.aConveyerSpeed;
        if (conveyerSpeed != 0)
            mCoord.x += Math.Sign(conveyerSpeed)
                * Remainder.Travel(ref mConveyerXExtra1000, Math.Abs(conveyerSpeed), pDeltaTime);

        int tileIdx = aBottomPlatform.GetTileIdx(mCoord.x, aCharacterSpec);
        if (tileIdx != mLastBottomPlatformTileIdx)
            _UpdateLastBottomPlatformTileIdx(tileIdx);
        if (tileIdx < 0)
            _FallDown();

        if (mPreLandingJumpTimer > 0)
            NormalJump(mPreLandingJumpChargePercent, pIsForceJump: false);
    }

    private void _FallDown()
    {
        aIsBottomLanding = false;
        _TrySetLowerPlatform();
        aOnFallDownDelegate?.Invoke();
    }
}
