namespace Climbrace.Rules.Sim;

/// <summary>Traps stand on one tile of their platform and watch the way that a body made in the last step.</summary>
public sealed partial class VuzaMapPlatform
{
    public VuzaMapPlatformTrapType aTrapType { get; private set; }
    public int aTrapMinX { get; private set; }
    public int aTrapMaxX { get; private set; }

    private void _SetTrapInfo()
    {
        var config = GameConfig.get;
        int halfWidth = aTrapType switch
        {
            VuzaMapPlatformTrapType.Spring => config.aTrapSpringHalfWidth,
            VuzaMapPlatformTrapType.Hole => config.aTrapHoleHalfWidth,
            _ => config.aTrapBlockHalfWidth,
        };

        // Beside the middle of an even number of tiles, so that the trap covers one tile.
        int center = aGenerationCenterX;
        if (aTileCount % 2 == 0)
            center += aSubTypeIdx == 1 ? config.aPlatformTileHalfWidth : -config.aPlatformTileHalfWidth;
        aTrapMinX = center - halfWidth;
        aTrapMaxX = center + halfWidth;
    }

    public VuzaMapPlatformTrapEvent CheckTrapEvent(VuzaObject pObject) => aTrapType switch
    {
        VuzaMapPlatformTrapType.Block => _CheckBlock(pObject),
        VuzaMapPlatformTrapType.Hole => _CheckHole(pObject),
        VuzaMapPlatformTrapType.Spring when _IsOverTrap(pObject, 0) && pObject.aCoordY == aHeightY => VuzaMapPlatformTrapEvent.SuperJump,
        _ => VuzaMapPlatformTrapEvent.None,
    };

    private bool _IsOverTrap(VuzaObject pObject, int pHalfWidth) =>
        pObject.aMaxMoveCoordX + pHalfWidth >= aTrapMinX && pObject.aMinMoveCoordX - pHalfWidth <= aTrapMaxX;

    private VuzaMapPlatformTrapEvent _CheckBlock(VuzaObject pObject)
    {
        var config = GameConfig.get;
        bool isHit = _IsOverTrap(pObject, pObject.aHalfWidth)
            && pObject.aMaxMoveCoordY + pObject.aHeight >= aHeightY + config.aTrapBlockBottomHeightOffset
            && pObject.aMinMoveCoordY < aHeightY + config.aTrapBlockTopHeightOffset
            && pObject.aCoordY != pObject.aBottomPlatform.aHeightY;
        return isHit ? _Spring(pObject, VuzaAccSpec.WorkCategory.TrapBlock, VuzaAccOptionEffect.EffectType.TrapBlockPass) : VuzaMapPlatformTrapEvent.None;
    }

    private VuzaMapPlatformTrapEvent _CheckHole(VuzaObject pObject)
    {
        if (!_IsOverTrap(pObject, 0))
            return VuzaMapPlatformTrapEvent.None;

        if (pObject.aVelocityY <= 0)
            return pObject.aLastCoord.y >= aHeightY && aHeightY >= pObject.aCoordY
                ? _Spring(pObject, VuzaAccSpec.WorkCategory.TrapHole, VuzaAccOptionEffect.EffectType.TrapHoleFix)
                : VuzaMapPlatformTrapEvent.None;

        // From below the flap gives way; it only turns.
        if (pObject.aMaxMoveCoordY + pObject.aHeight >= aHeightY && pObject.aMinMoveCoordY <= aHeightY)
        {
            _NoticeTile(pObject);
            // Asked whether or not somebody listens, for the question draws from the room's chance.
            int combo = pObject.GetAccOptionEffect(VuzaAccSpec.WorkCategory.TrapHole, VuzaAccOptionEffect.EffectType.Combo);
            aOnTrapEvent?.Invoke(VuzaMapPlatformTrapEvent.Reaction, combo != 0);
        }
        return VuzaMapPlatformTrapEvent.None;
    }

    /// <summary>Drops the body, unless one of its accessories overcomes the trap.</summary>
    private VuzaMapPlatformTrapEvent _Spring(VuzaObject pObject, VuzaAccSpec.WorkCategory pWorkCategory, VuzaAccOptionEffect.EffectType pEffectType)
    {
        _NoticeTile(pObject);
        if (pObject.GetAccOptionEffect(pWorkCategory, pEffectType) == 0)
            return VuzaMapPlatformTrapEvent.Fall;

        aOnTrapEvent?.Invoke(VuzaMapPlatformTrapEvent.Reaction, true);
        return VuzaMapPlatformTrapEvent.None;
    }

    private void _NoticeTile(VuzaObject pObject) =>
        pObject.aOnUpdateLastBottomPlatformTileDelegate?.Invoke(this, GetTileIdx(pObject.aCoordX, pObject.aCharacterSpec));
}
