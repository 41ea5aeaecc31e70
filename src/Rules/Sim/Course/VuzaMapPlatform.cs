namespace Climbrace.Rules.Sim;

/// <summary>One row of a course: a strip of tiles that is static or moves back and forth between the walls.</summary>
public sealed partial class VuzaMapPlatform : PoolingObject, IVuzaBackup
{
    /// <summary>Everything that can change after the platform is generated.</summary>
    private readonly record struct Snapshot(
        VuzaMapPlatformType Type, int ChangeCount,
        int ConveyerSpeed, int MoveBonusPercent, int JumpBonusPercent, AssetKey? AssetKey,
        VuzaMapPlatformTrapType TrapType, int TrapMinX, int TrapMaxX,
        int RoundTripTime, int GenerationCenterX, int GenerationMinX, int GenerationMaxX);

    public VuzaMap aMap { get; private set; } = null!;

    /// <summary>The platform's index in <see cref="VuzaMap.aPlatformList"/>.</summary>
    public int aIdx { get; private set; }

    public VuzaMapPlatformType aType { get; private set; }

    /// <summary>A static platform's visual variant, 0 or 1. It also selects the side of an off-centre trap.</summary>
    public int aSubTypeIdx { get; private set; }

    public int aTileCount { get; private set; }
    public int aWidth => aTileCount * GameConfig.get.aPlatformTileWidth;
    public int aHalfWidth { get; private set; }
    public int aHeightY { get; private set; }

    public VuzaMapPlatformSpec aPlatformSpec { get; private set; } = null!;
    public VuzaMapMovingPlatformSpec aMovingPlatformSpec { get; private set; } = null!;

    /// <summary>The duration of one round trip in ms; 0 for a static platform.</summary>
    public int aRoundTripTime { get; private set; }

    public int aRoundTripOffset { get; private set; }

    /// <summary>The centre chosen at generation. For a moving platform see <see cref="aCenterX"/>.</summary>
    public int aGenerationCenterX { get; private set; }

    public bool aIsMoving => aRoundTripTime > 0;

    /// <summary>The current centre. It depends only on the room time, so a rewind has nothing to restore.</summary>
    public int aCenterX => aIsMoving ? _GetMoveCenterX() : aGenerationCenterX;

    public int aMinX => aIsMoving ? _GetMoveCenterX() - aHalfWidth : mGenerationMinX;
    public int aMaxX => aIsMoving ? _GetMoveCenterX() + aHalfWidth : mGenerationMaxX;

    /// <summary>The distance per second that the platform carries a standing body; negative to the left.</summary>
    public int aConveyerSpeed { get; private set; }

    public int aMoveBonusPercent { get; private set; }
    public int aJumpBonusPercent { get; private set; }

    /// <summary>The walking speed scale in thousandths. It increases with height.</summary>
    public int aSpeedScale { get; private set; }

    /// <summary>The platform's template; null if the sheets define none for its type.</summary>
    public AssetKey? aAssetKey { get; private set; }

    public VuzaMapItem? aDropItem { get; set; }

    public Action<int>? aOnObjectEnterTile { get; set; }
    public Action<int>? aOnObjectLeaveTile { get; set; }
    public Action<int>? aOnObjectJumpTile { get; set; }
    public Action<int>? aOnObjectLandTile { get; set; }

    /// <summary>Raised when the trap reacts. The flag is true if an accessory was involved.</summary>
    public Action<VuzaMapPlatformTrapEvent, bool>? aOnTrapEvent { get; set; }

    public Action? aOnUpdatePosition { get; set; }

    private int mGenerationMinX;
    private int mGenerationMaxX;
    private int mMoveCenterMinX;
    private int mMoveLength;
    private VuzaMapPlatformType mRevertType;
    private int mChangeCount;
    private Snapshot mBackup;

    /// <summary>Creates the ground, which spans from wall to wall. Consumes no random numbers.</summary>
    public void OnCreateGroundPlatform(VuzaMap pMap, int pIdx)
    {
        var config = GameConfig.get;
        aMap = pMap;
        aIdx = pIdx;
        aType = VuzaMapPlatformType.Ground;
        aSubTypeIdx = 0;

        int hundredthTiles = (config.aSideWallMaxX - config.aSideWallMinX) * 100 / config.aPlatformTileWidth;
        aTileCount = (hundredthTiles + 50) / 100;
        aHalfWidth = aWidth / 2;
        aGenerationCenterX = config.aCenterX;
        mGenerationMinX = aGenerationCenterX - aHalfWidth;
        mGenerationMaxX = aGenerationCenterX + aHalfWidth;
        _OnCreatePlatform(pIsMoving: false);
    }

    public void OnCreateRandomPlatform(VuzaMap pMap, int pIdx)
    {
        var random = pMap.aRoom.aSyncRandom;
        var balance = pMap.aNextPlatformSpec.aBalanceSpec;
        aMap = pMap;
        aIdx = pIdx;

        bool isMoving = random.CheckProb(balance.aMovingPlatformProb);
        aType = isMoving
            ? pMap.aNextMovingPlatformSpec.aBalanceSpec.GetRandomMovingPlatformType(random)
            : balance.GetRandomStaticPlatformType(random);
        aSubTypeIdx = isMoving ? 0 : random.Range(0, 2);
        aTileCount = balance.GetRandomTileCount(random, aType);
        aHalfWidth = aWidth / 2;

        int step = random.Range(balance.aNextPlatformXDistanceMin, balance.aNextPlatformXDistanceMax);
        _SetGenerationCenterX(pMap.aLastPlatformCoordX + (pMap.aNextPlatformGenerationDirection < 1 ? -step : step));
        _OnCreatePlatform(isMoving);
    }

    /// <summary>
    /// Positions the platform. If it is too close to a wall, it snaps to the wall and the generation direction
    /// reverses.
    /// </summary>
    private void _SetGenerationCenterX(int pCenterX)
    {
        var config = GameConfig.get;
        aGenerationCenterX = pCenterX;
        mGenerationMinX = pCenterX - aHalfWidth;
        mGenerationMaxX = pCenterX + aHalfWidth;

        if (mGenerationMinX < config.aPlatformGenerationMinX)
        {
            mGenerationMinX = config.aSideWallMinX;
            mGenerationMaxX = config.aSideWallMinX + aWidth;
            aMap.aNextPlatformGenerationDirection = 1;
        }
        else if (mGenerationMaxX > config.aPlatformGenerationMaxX)
        {
            mGenerationMinX = config.aSideWallMaxX - aWidth;
            mGenerationMaxX = config.aSideWallMaxX;
            aMap.aNextPlatformGenerationDirection = -1;
        }
        else
        {
            return;
        }
        aGenerationCenterX = (mGenerationMinX + mGenerationMaxX) / 2;
    }

    private void _OnCreatePlatform(bool pIsMoving)
    {
        mRevertType = aType;
        mChangeCount = 0;
        aHeightY = aMap.aNextPlatformHeight;
        aPlatformSpec = aMap.aNextPlatformSpec;
        aMovingPlatformSpec = aMap.aNextMovingPlatformSpec;
        aSpeedScale = aMap.aNextPlatformSpeedScale;
        aDropItem = null;
        aRoundTripTime = aRoundTripOffset = mMoveCenterMinX = mMoveLength = 0;
        aTrapMinX = aTrapMaxX = 0;
        if (pIsMoving)
            _SetSweep();
        _UpdateTypeAttributes();
    }

    private void _SetSweep()
    {
        var config = GameConfig.get;
        int freeWidth = config.aSideWallMaxX - config.aSideWallMinX - (mGenerationMaxX - mGenerationMinX);
        aRoundTripTime = freeWidth * 1000 / aMovingPlatformSpec.aBalanceSpec.aMovingPlatformSpeeds[(int)aType];
        aRoundTripOffset = aMap.aRoom.aSyncRandom.Range(aRoundTripTime);
        mMoveCenterMinX = config.aSideWallMinX + (aGenerationCenterX - mGenerationMinX);
        mMoveLength = config.aSideWallMaxX - (mGenerationMaxX - aGenerationCenterX) - mMoveCenterMinX;
    }

    private int _GetMoveCenterX()
    {
        int halfTime = aRoundTripTime / 2;
        int time = (aRoundTripOffset + aMap.aRoom.aSyncTime) % aRoundTripTime;
        int progress = time <= halfTime ? time : 2 * halfTime - time;
        return mMoveCenterMinX + mMoveLength * progress / halfTime;
    }

    private void _UpdateTypeAttributes()
    {
        var balance = aPlatformSpec.aBalanceSpec;
        aConveyerSpeed = aType switch
        {
            VuzaMapPlatformType.ConveyerLeft => -balance.aConveyerSpeed,
            VuzaMapPlatformType.ConveyerRight => balance.aConveyerSpeed,
            _ => 0,
        };
        aMoveBonusPercent = aType == VuzaMapPlatformType.Mud ? balance.aMudMoveBonusPercent : 100;
        aJumpBonusPercent = aType switch
        {
            VuzaMapPlatformType.Spring => balance.aSpringJumpBonusPercent,
            VuzaMapPlatformType.Mud => balance.aMudJumpBonusPercent,
            _ => 100,
        };

        int tileIdx = aType == VuzaMapPlatformType.Ground ? 0 : aTileCount;
        aAssetKey = aIsMoving
            ? aMovingPlatformSpec.aMovingPlatformAssetKeys[(int)aType, tileIdx]
            : aPlatformSpec.aStaticPlatformAssetKeys[aSubTypeIdx, (int)aType, tileIdx];
        if (aAssetKey is null)
            Logger.LogError($"invalid aAssetKey lPlatformType:{aType} lAssetKeyIdx:{tileIdx}");

        aTrapType = VuzaBalancePlatformSpec.GetTrapType(aType);
        if (aTrapType != VuzaMapPlatformTrapType.None)
            _SetTrapInfo();
    }

    /// <summary>
    /// The index of the tile under a body, or -1 if the body is off the platform. An overhanging body counts as on the
    /// outermost tile.
    /// </summary>
    public int GetTileIdx(int pCoordX, VuzaCharacterSpec pCharacterSpec)
    {
        int minX = aMinX;
        int halfWidth = pCharacterSpec.aColliderHalfWidth;
        if (pCoordX < minX)
            return pCoordX + halfWidth < minX ? -1 : 0;
        if (aMaxX < pCoordX - halfWidth)
            return -1;
        return Math.Min((pCoordX - minX) / GameConfig.get.aPlatformTileWidth, aTileCount - 1);
    }

    /// <summary>Whether the platform is static and covers the x coordinate.</summary>
    public bool CheckIsStaticInRange(int pCoordX) =>
        !aIsMoving && mGenerationMinX <= pCoordX && pCoordX <= mGenerationMaxX;

    /// <summary>Fixes the platform at x and removes a hole trap, so that a skill jump can land on it.</summary>
    public void SetSafeLanding(int pCoordX)
    {
        bool isGround = aIdx == 0;
        if (isGround)
            return;

        aMap.OnChangePlatform(this);
        aRoundTripTime = 0;
        if (aTrapType == VuzaMapPlatformTrapType.Hole)
            ChangeType(VuzaMapPlatformType.Normal);
        _SetGenerationCenterX(pCoordX);
        aOnUpdatePosition?.Invoke();
    }

    /// <summary>
    /// Changes the type temporarily. Changes may overlap, and each needs its own <see cref="RevertType"/>.
    /// </summary>
    public void ChangeType(VuzaMapPlatformType pPlatformType)
    {
        aMap.OnChangePlatform(this);
        mChangeCount++;
        if (aType == pPlatformType)
            return;

        aType = pPlatformType;
        _UpdateTypeAttributes();
    }

    /// <summary>Restores the type immediately, but its attributes only when the last change is reverted.</summary>
    public void RevertType()
    {
        aMap.OnChangePlatform(this);
        mChangeCount--;
        aType = mRevertType;
        if (mChangeCount <= 0)
            _UpdateTypeAttributes();
    }

    protected override void OnPoolingDispose()
    {
        aDropItem = null;
        aOnObjectEnterTile = aOnObjectLeaveTile = aOnObjectJumpTile = aOnObjectLandTile = null;
        aOnTrapEvent = null;
        aOnUpdatePosition = null;
    }

    public void Backup() =>
        mBackup = new(
            aType, mChangeCount, aConveyerSpeed, aMoveBonusPercent, aJumpBonusPercent, aAssetKey,
            aTrapType, aTrapMinX, aTrapMaxX,
            aRoundTripTime, aGenerationCenterX, mGenerationMinX, mGenerationMaxX);

    public void LoadBackup() =>
        (aType, mChangeCount, aConveyerSpeed, aMoveBonusPercent, aJumpBonusPercent, aAssetKey,
            aTrapType, aTrapMinX, aTrapMaxX,
            aRoundTripTime, aGenerationCenterX, mGenerationMinX, mGenerationMaxX) = mBackup;

    public override string ToString() => _ToString(1);

    /// <summary>Like <see cref="ToString"/>, but in world units and seconds.</summary>
    public string ToWorldString() => _ToString(.001);

    private string _ToString(double pScale) =>
        $"VuzaMapPlatform[{aIdx}]<{aType}{aTileCount} X:{aCenterX * pScale:0.00} Y:{aHeightY * pScale:0.00}"
        + (aIsMoving ? $" M:{aRoundTripOffset * pScale:0.00}/{aRoundTripTime * pScale:0.00}>" : ">");
}
