/*
 * Selects a sprite of a particle system by setting its start frame, for one main system and for
 * others addressed by index.
 */
namespace Climbrace.Game.Battle;

/// <summary>Shows numbers and variants by selecting the tiles of particle systems.</summary>
public sealed class TileAnimationParticle : Component
{
    public Particles vParticleSystem = null!;
    public Particles[] vOtherParticleSystems = [];

    protected override void OnCreate()
    {
        if (vParticleSystem is null)
            Logger.Log($"vParticleSystem is empty - {Object.Name}");
    }

    public void UpdateTile(int pTileIdx) => _SetTile(vParticleSystem, pTileIdx);

    /// <summary>
    /// An index past the end is ignored, so callers may address systems that an effect lacks.
    /// </summary>
    public void UpdateOtherTile(int pParticleSystemIndex, int pTileIdx)
    {
        if (pParticleSystemIndex < vOtherParticleSystems.Length)
            _SetTile(vOtherParticleSystems[pParticleSystemIndex], pTileIdx);
    }

    /// <summary>
    /// StartFrame is a fraction of the sheet: tile 3 of 4 x 2 gives .375. The cast prevents integer
    /// division.
    /// </summary>
    private static void _SetTile(Particles pParticles, int pTileIdx) =>
        pParticles.StartFrame = pTileIdx / (float)(pParticles.TilesX * pParticles.TilesY);
}
