namespace Climbrace.Rules.Sim;

// Traps. A trap covers one tile of its platform and is tested against the area a body swept in the last step.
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

        // With an even tile count, shift the trap by half a tile so that it covers exactly one tile.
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
        VuzaMapPlatformTrapType.Spring when _IsOverTrap(pObject, 0) && pObject.aCoordY == aHeightY =>
            VuzaMapPlatformTrapEvent.SuperJump,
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
        return isHit
            ? _TriggerTrap(pObject, VuzaAccSpec.WorkCategory.TrapBlock, VuzaAccOptionEffect.EffectType.TrapBlockPass)
            : VuzaMapPlatformTrapEvent.None;
    }

    private VuzaMapPlatformTrapEvent _CheckHole(VuzaObject pObject)
    {
        if (!_IsOverTrap(pObject, 0))
            return VuzaMapPlatformTrapEvent.None;

        if (pObject.aVelocityY <= 0)
            return pObject.aLastCoord.y >= aHeightY && aHeightY >= pObject.aCoordY
                ? _TriggerTrap(pObject, VuzaAccSpec.WorkCategory.TrapHole, VuzaAccOptionEffect.EffectType.TrapHoleFix)
                : VuzaMapPlatformTrapEvent.None;

        // A body that hits the flap from below passes through and only spins it.
        if (pObject.aMaxMoveCoordY + pObject.aHeight >= aHeightY && pObject.aMinMoveCoordY <= aHeightY)
        {
            _NotifyTile(pObject);
            // Query this even without a subscriber: it consumes random numbers, which must stay in sync.
            int combo = pObject.GetAccOptionEffect(VuzaAccSpec.WorkCategory.TrapHole, VuzaAccOptionEffect.EffectType.Combo);
            aOnTrapEvent?.Invoke(VuzaMapPlatformTrapEvent.Reaction, combo != 0);
        }
        return VuzaMapPlatformTrapEvent.None;
    }

    /// <summary>Makes the body fall, unless an accessory protects it from the trap.</summary>
    private VuzaMapPlatformTrapEvent _TriggerTrap(
        VuzaObject pObject, VuzaAccSpec.WorkCategory pWorkCategory, VuzaAccOptionEffect.EffectType pEffectType)
    {
        _NotifyTile(pObject);
        if (pObject.GetAccOptionEffect(pWorkCategory, pEffectType) == 0)
            return VuzaMapPlatformTrapEvent.Fall;

        aOnTrapEvent?.Invoke(VuzaMapPlatformTrapEvent.Reaction, true);
        return VuzaMapPlatformTrapEvent.None;
    }

    private void _NotifyTile(VuzaObject pObject) =>
        pObject.aOnUpdateLastBottomPlatformTileDelegate?.Invoke(this, GetTileIdx(pObject.aCoordX, pObject.aCharacterSpec));
}
