using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>A conveyor. All that run the same way share one belt and one turn of the rollers, so they move in step.</summary>
public sealed class StageMapConveyerPlatform : StageMapPlatform
{
    /// <summary>They take the map's belt.</summary>
    public Renderer[] vRailRenderers = [];
    public Transform[] vRollerTransforms = [];

    // A conveyor that stands still looks like one to the left.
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
