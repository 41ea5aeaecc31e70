namespace Climbrace.Game.Battle;

/// <summary>What the climber is heard by. The followed one sounds through the scene's own sources.</summary>
public sealed partial class StagePlayer
{
    public AudioSource? vCharacterAudioSource, vItemAudioSource;

    /// <summary>Plays as long as he stands in mud or on a belt. One that is exchanged meanwhile would never hear of the end.</summary>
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

    public AudioClip? vJumpStartAudioClip, vNormalJumpAudioClip, vNormalBoostJumpAudioClip, vSpringJumpAudioClip, vSpringBoostJumpAudioClip;
    public AudioClip? vLandAudioClip, vBeltMoveAudioClip, vMudMoveAudioClip, vDieAudioClip;

    /// <summary>For whom he passes.</summary>
    public AudioClip? vLaughAudioClip;

    /// <summary>In the place of what the source plays; no clip only ends that.</summary>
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

    /// <summary>Over whatever the source plays.</summary>
    public void PlaySoundOneShot(AudioSource? pAudioSource, AudioClip? pAudioClip)
    {
        if (pAudioClip is not null)
            pAudioSource?.PlayOneShot(pAudioClip);
    }

    public void PitchSound(AudioSource? pAudioSource, float pPitch) => pAudioSource?.Pitch = pPitch;

    public void StopPlaySounds() => PlaySound(vPlatformAudioSource, null);
}
