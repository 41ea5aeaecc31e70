/*
 * Sets the source to the current music volume when enabled, then follows SoundManager's change
 * delegate until disabled.
 */
namespace Climbrace.Game.Presentation;

/// <summary>Applies the player's music volume to an audio source.</summary>
public sealed class BgmSound : Component
{
    public AudioSource vAudioSource = null!;

    protected override void OnCreate()
    {
        vAudioSource ??= Object.Get<AudioSource>()!;
        this.CheckLinks([vAudioSource]);
    }

    protected override void OnEnable()
    {
        if (SoundManager.main is not { } manager)
            return;
        // The delegate reports later changes only, so the current volume has to be read first.
        vAudioSource.Volume = manager.aMusicVolume;
        manager.aOnUpdateMusicVolumeDelegate += _OnUpdateMusicVolume;
    }

    protected override void OnDisable() => SoundManager.main?.aOnUpdateMusicVolumeDelegate -= _OnUpdateMusicVolume;

    private void _OnUpdateMusicVolume(float pVolume) => vAudioSource.Volume = pVolume;
}
