namespace Climbrace.Game.Battle;

/// <summary>
/// Lowers the volume of an off-screen player's audio sources, so that the opponent's jumps are not mistaken for the
/// local player's.
/// </summary>
internal sealed class DistanceAttenuation(StagePlayer pPlayer, params AudioSource[] pSources) : Component
{
    private const float cNearVolume = .5f;
    private const float cFarVolume = .1f;

    // Vertical distance from the camera, in world units.
    private const float cNearDistance = 1.6f;
    private const float cFarDistance = 4;

    private float mVolume;

    protected override void OnUpdate()
    {
        if (!pPlayer.Enabled)
            return;
        float distance = Math.Abs(pPlayer.Transform.Position.Y - pPlayer.aStage.vView.aCameraTransform.Position.Y);
        float volume = float.Lerp(
            cNearVolume, cFarVolume, Math.Clamp((distance - cNearDistance) / (cFarDistance - cNearDistance), 0, 1));
        if (volume == mVolume)
            return;
        mVolume = volume;
        foreach (var source in pSources)
            source.Volume = volume;
    }
}
