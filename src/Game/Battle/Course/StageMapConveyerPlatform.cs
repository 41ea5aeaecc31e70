using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>A conveyor view. Conveyors of one direction share a belt material and a roller rotation.</summary>
public sealed class StageMapConveyerPlatform : StageMapPlatform
{
    /// <summary>The renderers that use the map's belt material.</summary>
    public Renderer[] vRailRenderers = [];
    public Transform[] vRollerTransforms = [];

    // A stopped conveyor is shown as a left one.
    private bool aIsMovingRight => aVuzaMapPlatform!.aConveyerSpeed >= 1;

    public override void OnCreatePlatform(StageMap pMap, VuzaMapPlatform pVuzaMapPlatform)
    {
        base.OnCreatePlatform(pMap, pVuzaMapPlatform);
        var belt = aIsMovingRight ? pMap.aRightConveyerMaterial : pMap.aLeftConveyerMaterial;
        foreach (var rail in vRailRenderers)
            if (rail.SharedMaterial != belt)
                rail.SharedMaterial = belt;
    }

    protected override void OnUpdate()
    {
        if (aMap is null)
            return;
        var rotation = aIsMovingRight ? aMap.aRightConveyerRollerRotation : aMap.aLeftConveyerRollerRotation;
        foreach (var roller in vRollerTransforms)
            roller.Rotation = rotation;
    }
}
