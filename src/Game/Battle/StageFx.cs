using Climbrace.Game.Data;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The root of every effect template: where the effect is placed and how long it lives.</summary>
public class StageFx : Component
{
    /// <summary>Seconds; 0 lasts until its owner ends it.</summary>
    public float vDurationTime = 1;

    public void Show(bool pIsShow) => Object.Active = pIsShow;

    /// <summary>Back to its pool.</summary>
    public void Destroy() => Show(false);

    /// <summary>Chooses the tile of the effect's number.</summary>
    public virtual void UpdateTile(int pTileIdx)
    {
    }

    public virtual void UpdateOtherTile(int pParticleSystemIndex, int pTileIdx)
    {
    }

    /// <summary>Shows which accessory works.</summary>
    public void UpdateEffectFx(VuzaAccSpec pAccSpec)
    {
    }
}
