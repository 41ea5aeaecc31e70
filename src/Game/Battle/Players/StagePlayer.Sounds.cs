namespace Climbrace.Game.Battle;

// The player's sounds. The followed player uses the scene's audio sources.
public sealed partial class StagePlayer
{
    public AudioSource? vCharacterAudioSource;
    public AudioSource? vItemAudioSource;

    /// <summary>
    /// Loops while the player is on mud or a conveyor. A replaced source is stopped, since nothing else would stop it.
    /// </summary>
    public AudioSource? vPlatformAudioSource
    {
        get;
        set
        {
            if (field != value)
                field?.Stop();
            field = value;
        }
    }

    public AudioClip? vJumpStartAudioClip;
    public AudioClip? vNormalJumpAudioClip;
    public AudioClip? vNormalBoostJumpAudioClip;
    public AudioClip? vSpringJumpAudioClip;
    public AudioClip? vSpringBoostJumpAudioClip;
    public AudioClip? vLandAudioClip;
    public AudioClip? vBeltMoveAudioClip;
    public AudioClip? vMudMoveAudioClip;
    public AudioClip? vDieAudioClip;

    /// <summary>Played when this player overtakes the opponent.</summary>
    public AudioClip? vLaughAudioClip;

    /// <summary>Replaces what the source is playing. A null clip only stops it.</summary>
    public void PlaySound(AudioSource? pAudioSource, AudioClip? pAudioClip)
    {
        if (pAudioSource is null)
            return;
        if (pAudioSource.IsPlaying)
            pAudioSource.Stop();
        if (pAudioClip is null)
            return;
        pAudioSource.Clip = pAudioClip;
        pAudioSource.Play();
    }

    /// <summary>Plays a clip on top of what the source is playing.</summary>
    public void PlaySoundOneShot(AudioSource? pAudioSource, AudioClip? pAudioClip)
    {
        if (pAudioClip is not null)
            pAudioSource?.PlayOneShot(pAudioClip);
    }

    public void PitchSound(AudioSource? pAudioSource, float pPitch) => pAudioSource?.Pitch = pPitch;

    public void StopPlaySounds() => PlaySound(vPlatformAudioSource, null);
}
