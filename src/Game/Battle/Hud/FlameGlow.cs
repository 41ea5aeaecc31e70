using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// Lights up the lower edge of the screen just before the flame appears there. The gauge hides the flame's first tips.
/// </summary>
internal sealed class FlameGlow(StageUi_UGUI pUi) : Component
{
    private const float cLeadTimeMs = 1200;

    // The glow fades out while the flame rises between these heights, as fractions of the screen's height.
    private const float cFadeStart = .1f;
    private const float cFadeEnd = .25f;

    private const float cPulsesPerSecond = 2;
    private const float cPulseStrength = .25f;

    private readonly CanvasGroup mGroup = new() { Alpha = 0 };

    protected override void OnCreate() => Object.Add(mGroup);

    protected override void OnLateUpdate()
    {
        float pulse = 1 - cPulseStrength * (1 + MathF.Sin(MathF.Tau * cPulsesPerSecond * (float)HostTime.Now)) / 2;
        mGroup.Alpha = Math.Clamp(_GetStrength(), 0, 1) * pulse;
    }

    private float _GetStrength()
    {
        var flame = pUi.vStage.vMap.vBottomFlame;
        var camera = pUi.vStage.vView.aMainCamera;
        if (!pUi.aIsRacing || !camera.Enabled)
            return 0;
        return flame.aVuzaMapBottomFlame?.aScrollState switch
        {
            null or VuzaMapBottomFlame.ScrollState.None => 0,
            VuzaMapBottomFlame.ScrollState.Hide => 1 - flame.aVuzaMapBottomFlame.aHideTimeLeft / cLeadTimeMs,
            _ => (cFadeEnd - camera.WorldToViewport(flame.Transform.Position).Y) / (cFadeEnd - cFadeStart),
        };
    }
}
