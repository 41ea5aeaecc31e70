namespace Climbrace.Game.Battle;

/// <summary>Makes a climber's own sources quieter while he is out of the picture: nobody shall take the rival's jumps for his own.</summary>
internal sealed class DistanceAttenuation(StagePlayer pPlayer, params AudioSource[] pSources) : Component
{
    private const float cNearVolume = .5f, cFarVolume = .1f;

    // From the middle of the picture, in the world.
    private const float cNearDistance = 1.6f, cFarDistance = 4;

    private float mVolume;

    protected override void OnUpdate()
    {
        if (!pPlayer.Enabled)
            return;
        float distance = Math.Abs(pPlayer.Transform.Position.Y - pPlayer.aStage.vView.aCameraTransform.Position.Y);
        float volume = float.Lerp(cNearVolume, cFarVolume, Math.Clamp((distance - cNearDistance) / (cFarDistance - cNearDistance), 0, 1));
        if (volume == mVolume)
            return;
        mVolume = volume;
        foreach (var source in pSources)
            source.Volume = volume;
    }
}
