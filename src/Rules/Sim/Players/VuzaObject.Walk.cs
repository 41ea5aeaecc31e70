namespace Climbrace.Rules.Sim;

/// <summary>On the platform: walking, being carried and walking off.</summary>
public sealed partial class VuzaObject
{
    private readonly record struct WalkState(
        int VelocityX, int ObjectSpeedX, int SpeedXExtra1000, int ConveyerXExtra1000, int BuffMoveSpeedScale, int BuffMoveSpeedAdd);

    /// <summary>Per second; the sign is the side to which the body faces.</summary>
    public int aVelocityX { get; private set; }

    /// <summary>How fast it walks with all that speeds it up or slows it down, without a sign.</summary>
    public int aObjectSpeedX { get; private set; }

    /// <summary>Thousandths.</summary>
    public int aBuffMoveSpeedScale { get; set; }
    public int aBuffMoveSpeedAdd { get; set; }

    private int mSpeedXExtra1000;
    private int mConveyerXExtra1000;

    private WalkState aWalkState
    {
        get => new(aVelocityX, aObjectSpeedX, mSpeedXExtra1000, mConveyerXExtra1000, aBuffMoveSpeedScale, aBuffMoveSpeedAdd);
        set => (aVelocityX, aObjectSpeedX, mSpeedXExtra1000, mConveyerXExtra1000, aBuffMoveSpeedScale, aBuffMoveSpeedAdd) = value;
    }

    private void _UpdateHorizontalMove(int pDeltaTime)
    {
        // The landing of a skill jump was chosen at the x of its start.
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
        int minX = aCharacterSpec.aMoveMinX, maxX = aCharacterSpec.aMoveMaxX;
        if (aVelocityX > 0 && mCoord.x >= maxX)
            mCoord.x = Math.Max(2 * maxX - mCoord.x, minX);
        else if (aVelocityX < 0 && mCoord.x <= minX)
            mCoord.x = Math.Min(2 * minX - mCoord.x, maxX);
        else
            return;
        aVelocityX = -aVelocityX;
    }

    /// <summary>What is left of a platform's influence on a body whose accessory may not mind mud.</summary>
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
            mCoord.x += Math.Sign(conveyerSpeed) * Remainder.Travel(ref mConveyerXExtra1000, Math.Abs(conveyerSpeed), pDeltaTime);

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
