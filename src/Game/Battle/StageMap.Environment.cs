/*
 * Tints the picture with an environment's two overlay colours and sets the ambient light from the
 * same spec.
 */
using Climbrace.Game.Data;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The light of the environment.</summary>
public sealed partial class StageMap
{
    /// <summary>Colours over the whole picture.</summary>
    public SpriteRenderer vScreenFxRenderer = null!;
    public Renderer vScreenFx2Renderer = null!;

    private void _ShowEnvironment(VuzaMapEnvironmentSpec pSpec)
    {
        vScreenFxRenderer.Color = _ToColor(pSpec.aScreenFXColors);
        vScreenFx2Renderer.Own.SetColor("_TintColor", _ToColor(pSpec.aScreenFX2Colors));
        RenderSettings.Ambient = new(pSpec.aAmbientColors[0], pSpec.aAmbientColors[1], pSpec.aAmbientColors[2]);
    }

    /// <summary>
    /// Needs four entries, in the order Color takes them. Dividing by 255 maps 0 to 255 onto 0 to
    /// 1, so 51 becomes 0.2.
    /// </summary>
    private static Color _ToColor(int[] pColors) => new(pColors[0] / 255f, pColors[1] / 255f, pColors[2] / 255f, pColors[3] / 255f);
}
